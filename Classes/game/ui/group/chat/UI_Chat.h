#pragma once

#include "game/data/SocialChatMsgInfo.h"
#include "game/ui/group/chat/RingArray.h"
#include "game/ui/kit/Screen.h"

// The chat bar: the newest line, the way to chat and mail, and the strip on which cheers pass by. It keeps
// the last lines of each channel for the screen that shows them all.
class UI_Chat : public Single<UI_Chat>, public Screen {
public:
    using Lines = std::deque<SocialChatMsgInfo>;
    static constexpr size_t KeptLines = 100;

    void Show() { show(); }
    void Hide() { ui.hide(); }
    void OnlyShowCheerMsg() { showControls(false); }
    void ShowAll() { showControls(true); }
    void Update(); // once a second
    eng::Widget* guideWidget(const std::string& step) const;

    void ShowPrivateRemind();
    void HidePrivateRemind();
    void ShowMailRemind();
    void HideMailRemind();
    bool hasMailRemind() const { return mailWaits; }

    void ReceiveMsg(const SocialChatMsgInfo& line);
    const Lines& getInfoListWorld() const { return world; }
    const Lines& getInfoListClub() const { return group; }
    const Lines& getInfoListPrivate() const { return talks; }
    void clearInfoListWorld() { world.clear(); }
    void clearInfoListClub() { group.clear(); }

    // In a cheer, what stands between two # is marked.
    void ReceiveCheerMsg(const std::string& cheer);
    void ReceiveCheerMsg(int sayingId, const std::string& name);
    // Takes the next stretch that is all marked or all plain. False when it was the last.
    static bool GetNextString(std::string& source, std::string& segment, bool& marked);

private:
    friend class Single<UI_Chat>;
    UI_Chat() : Screen("ui_chat.json", 2500) {}
    void initcontrols() override;
    void showControls(bool shown);
    void scrollReceivedInfo(const SocialChatMsgInfo& line);
    void CheckReceivedMsg();
    void CheckCheerMsg();
    void ShowCheerMsg(std::string cheer);

    static constexpr int Showings = 3; // of each of the last cheers

    Lines world, group, talks;
    RingArray cheers;
    View shownLabel, spareLabel;           // of the ticker
    eng::Point stripPlace;                 // above the map
    int64_t lastScroll = 0, nextCheer = 0; // seconds
    int showingsLeft = Showings;
    bool mailWaits = false;
};
