#pragma once

#include "game/ui/Single.h"

#include <string>

namespace eng {
class Widget;
}

// The log-in screen, the start menu, and the list of servers.
class UI_Login : public Single<UI_Login> {
public:
    // An entry of the server list.
    struct Server {
        int id = 0;
        std::string name;
        std::string ip, fip, cip; // game, fight and chat server
        int port = 0, fport = 0, cport = 0;
        int state = 0; // 1 normal, 2 new, 3 busy, 4 closed
        int pn = 0;
    };
    // A notice shown beside the log-in.
    struct LoginNotice {
        std::string title, content;
    };

    void showmenu();
    void endmenu();
    void run();
    void runstartmenu();
    void enterGame();
    void loginsuccess();
    void updateSuccess();
    void hideLoginLayout();
    void newusercallback();
    const Server* getServerByID(int id) const;
    void addServerList(const Server& server);
    void addLoginNoticeList(const LoginNotice& notice);
    void refreshServerListSuccess();
    void refreshLoginNoticeListSuccess();
    void setaccountexistflag();
    bool getaccountexistflag() const;

    bool logInPending = false;
    bool gameLoaded = false;
    int selectedServer = 0;
    int state = 0; // 12 and 13 are sign-ins through the host
    eng::Widget* root = nullptr;
};
