#pragma once

#include "game/ui/kit/Screen.h"
#include "game/ui/kit/TextBox.h"

#include <set>

class UserMail;

// The mail box with a tab for each kind of mail, and a form for writing to anybody. No button leads here.
class mailMenu : public Single<mailMenu>, public Screen {
public:
    void showMailMenu();
    void closeMailMenu() { unload(); }

    void onRefreshMail();
    void onShowDetail();
    void onSendOK();
    void onJoinClub();
    void onRefreshGroupInvite();

    void showinbox() const { tabs.open(Inbox); }
    void showoutbox() const { tabs.open(Outbox); }
    void showsystemmail() const { tabs.open(System); }
    void showbatlog() const { tabs.open(Battles); }
    void showgroup();
    void showgroupmail();

private:
    enum Tab { Inbox, Outbox, System, Battles, Group };

    friend class Single<mailMenu>;
    mailMenu() : Screen("ui_mail.json", 3000) {}
    void initcontrols() override;
    void initform();
    void showMails();
    void showgroupinvitemails();
    void tickAll();
    void deleteTicked();
    void show_detail(int64_t id);
    void showForm(const std::string& to,
                  const UserMail* sent = nullptr); // one that was sent can only be read
    void send() const;

    Tabs tabs;
    Rows rows;
    View area, letter, form;
    TextBox receiver, title, body;
    std::vector<int64_t> listed;
    std::set<int64_t> ticked;
    int64_t mailId = 0; // that is open
};
