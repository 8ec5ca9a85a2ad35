#pragma once

#include "game/data/SocialChatMsgInfo.h"
#include "game/ui/group/TabColumn.h"
#include "game/ui/kit/Screen.h"
#include "game/ui/kit/TextBox.h"

#include <deque>
#include <set>

class InviteInfo;
class UserMail;

// The player's talk with one other commander.
struct PersonalChat {
    std::string nick, group;
    int post = 0;
    bool hasNews = false;
    std::deque<SocialChatMsgInfo> lines{}; // oldest first
};

// Chat and mail. Private talks are kept here, also while the screen is closed.
class UI_SocialInfo : public Single<UI_SocialInfo>, public Screen {
public:
    enum Tab { ChatTab = 1, MailTab };
    enum Page { WorldPage = 1, GroupPage, PrivatePage };

    void showSocialInfo(int tab, int page);
    void privateChat(const std::string& nick);
    void closeSocialInfo();
    void ShowEditBoxs() { showBoxes(true); }
    void HideEditBoxs() { showBoxes(false); }

    // Chat
    void ReceiveMsg(const SocialChatMsgInfo& line);
    void onLineRefused(); // the own last one
    void onLineLost();    // no chat server could be reached
    void clearWorldPage() { worldRows.clear(); }
    void ClearPrivateMsgData();
    static bool isClosed(const SocialChatMsgInfo& line); // with the talk that it belonged to
    void onKeptLines();                                  // of one talk, which are all received now
    void ShowPrivateChatList() { ShowPrivateChatListNewWay(); }
    void onRefreshClub();
    void onRefreshWorldBroadcast(const SocialChatMsgInfo& line);

    // Mail
    void onRefreshMail();
    void onRefreshMailContent();
    void showbatlogs(); // its page has no tab
    void OnGetMailGift();
    void deleteGroupInviteMail(const std::vector<InviteInfo>& invitations);

private:
    friend class Single<UI_SocialInfo>;
    UI_SocialInfo() : Screen("ui_mail.json", 3000) {}
    void initcontrols() override;
    void showBoxes(bool shown);
    void showTalk();

    // World and group: UI_SocialInfo.cpp
    void initchat();
    View chatPage(Page page) const;
    void changeTable(Page page);
    void AddNewWorldMsg(const SocialChatMsgInfo& line);
    void AddNewClubMsg(const SocialChatMsgInfo& line);
    static void showLine(View row, const SocialChatMsgInfo& line);
    static std::string groupText(const std::string& group);
    static void touchuserinfo(View row, int event, int64_t speaker);
    void send();
    bool takeBack(); // false when none is unconfirmed

    // Private talks: UI_SocialInfo_Talks.cpp
    void inittalks();
    PersonalChat* talkWith(const std::string& nick);
    bool showsTalks() const;
    void AddNewPersonalMsg(const SocialChatMsgInfo& line);
    void touchprivatearea(const std::string& nick);
    void touchnick();
    void ShowPrivateChatByNick(const std::string& nick);
    void ShowPrivateChatListNewWay();
    void ShowPrivateChatByNickNewWay();
    void showPrivateLine(View row, const SocialChatMsgInfo& line);
    void ShowPrivateChatListStatus();
    void ShowPrivateChatNewStatus();
    void CloseCurrentPrivateTalk();

    // Mail: UI_SocialInfo_Mail.cpp
    void initmail();
    void showMail();
    void showsystemmails();
    void showgroupmails();
    void touchmail(int64_t id);
    void showGifts(const UserMail& mail);
    void touchmailcontent();
    void deleteMail();

    enum { FirstRow = 100000, Areas = 4441, SubTabs = 4596, ChatTabImage = 42 };

    TabColumn column;
    Tabs tabs, chatTabs, mailTabs;
    Rows worldRows, groupRows, talkRows, lineRows, systemRows, groupMailRows, battleRows, giftRows;
    TextBox textBox, nickBox;
    View letter, broadcast, spareBroadcast;

    std::vector<PersonalChat> talks;   // in the order of their first lines
    std::set<std::string> unread;      // whose talks had news before a log-in to the chat
    std::string partner;               // whose talk is shown
    SocialChatMsgInfo unconfirmed;     // sent, and not come back yet
    int64_t lastWorldLine = 0;         // when it was sent, seconds
    int64_t mailId = 0;                // that is open
    int64_t giftMailId = 0;            // whose gifts were asked for; another may be open by the answer
    std::set<int64_t> refusedInviters; // whose mails were deleted
};
