#pragma once

#include "game/ui/kit/Screen.h"

#include <map>
#include <string>

// The start menu and the log-in, and the keeper of the list of servers, which every connection reads.
class UI_Login : public Single<UI_Login>, public Screen {
public:
    static constexpr bool OfOnePlayer = false;

    // An entry of the server list.
    struct Server {
        int id = 0;
        std::string name;
        std::string ip, fip, cip; // game, fight and chat server
        int port = 0, fport = 0, cport = 0;
        int state = 0; // 1 normal, 2 new, 3 busy, 4 closed
        int pn = 0;    // not 0: marked in the list
    };
    // A notice shown beside the log-in.
    struct LoginNotice {
        int number = 0; // from 1
        std::string title, text;
    };

    // life of the screen
    void showmenu();
    void runstartmenu(); // every tick
    void loginsuccess(); // the game stands
    void endmenu();
    void newusercallback();
    void reconnectmode(); // the loading screen, while the game connects anew

    // start menu and resource update
    void setLoadingProgress(int percent);
    void showUpdateState(const std::string& text, bool withProgress);
    void updateSuccess();
    void CallUpdateManager(); // starts the download

    // log-in
    void enterGame();
    void hideLoginLayout();
    void giveButtonsBack(); // when no server has answered
    void run();             // every tick while a log-in is pending

    // What the account server tells.
    const std::map<int, Server>& getServers() const { return servers; }
    const Server* getServerByID(int id) const; // null when there is none
    void clearServerList() { servers.clear(); }
    void addServerList(const Server& server);
    void refreshServerListSuccess();
    void clearLoginNoticeList() { notices.clear(); }
    void addLoginNoticeList(const LoginNotice& notice);
    void refreshLoginNoticeListSuccess();

    // Whether the account is known to have a player.
    void setaccountexistflag() { accountExists = true; }
    bool getaccountexistflag() const { return accountExists; }

    enum SignIn { OwnAccount = 0, FacebookSignIn = 12, GoogleSignIn = 13 };
    int signInKind = OwnAccount;
    bool logInPending = false;
    bool gameLoaded = false;                   // until then later answers about the player aren't applied
    bool mapReloadPending = false;             // the next player information reloads the map
    int selectedServer = 1;                    // last confirmed in the list
    std::pair<std::string, int> accountServer; // host and port, when it isn't the shipped one

private:
    friend class Single<UI_Login>;
    UI_Login() : Screen("ui_login.json", 29000) {}
    void initcontrols() override;

    void showstartmenu();
    void startmenucallback1();
    void touchstart(eng::Widget* sender, int event);
    void touchstartcallback();
    void CallLoginSystem();

    void touchbutton(eng::Widget* sender, int event);
    void touchserver(eng::Widget* sender, int event);
    void showserverlists();
    void initserverlist();
    void showloginlayout();
    void confirmServer();
    void findServer();
    void choose(int server);
    void describe(const Server& server, View on) const;
    void showNotice(int number); // behind the last one comes the log-in again
    void DoLogin();
    void loginDelay();
    void loginDelay2();

    std::map<int, Server> servers;
    std::map<int, LoginNotice> notices;
    bool accountExists = false;
    bool serversReady = false, noticesReady = false;
    bool startMenuShown = false;
    int retries = 0, retryTicks = 0;

    View panel, ground, startMenu, bar, busy, enter, account, server, news, serverPanel, noticePanel;
    Rows serverList;
    int chosenServer = 0; // in the list, 0 for none
    int noticeShown = 0;
};
