/*
 * Interface of the one chat bar, which takes in chat lines and hands out its widgets by the name
 * of a step.
 */
#pragma once

#include "game/ui/Single.h"
#include "game/ui/group/SocialChatMsgInfo.h"

#include <string>

namespace eng {
class Widget;
}

// The chat bar.
class UI_Chat : public Single<UI_Chat> {
public:
    void Show();
    void hide();
    void ReceiveMsg(const SocialChatMsgInfo& line);
    void ShowMailRemind();
    void Update();
    eng::Widget* guideWidget(const std::string& step) const;
};
