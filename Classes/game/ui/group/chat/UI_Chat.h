#pragma once

#include "game/ui/group/chat/SocialChatMsgInfo.h"
#include "game/ui/kit/Single.h"

#include <string>

namespace eng {
class Widget;
}

// The chat bar.
class UI_Chat : public Single<UI_Chat> {
public:
    void Show();
    void hide();
    void OnlyShowCheerMsg();
    void ShowAll();
    void ReceiveMsg(const SocialChatMsgInfo& line);
    void ShowMailRemind();
    void Update();
    eng::Widget* guideWidget(const std::string& step) const;
};
