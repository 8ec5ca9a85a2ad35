#pragma once

#include "game/ui/Single.h"

// Registration and password reset.
class UI_Register : public Single<UI_Register> {
public:
    void showMenu();
    void closeMenu();
    void run();
    void runGetCode();
    void loginFailed();
    void setrequestingflag(bool requesting);
    void getTokenCallback(bool success);
    void requestVerifacitonCallback(bool success);
    void registerNewuserCallback(int error);
    void resetPasswordCallback(bool success);

    bool isRequesting = false;
    bool countsDown = false; // until another code may be asked for
    int tokenSource = 0;
};
