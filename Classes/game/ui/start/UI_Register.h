#pragma once

#include "game/ui/kit/Screen.h"
#include "game/ui/kit/TextBox.h"

#include <string>

// The account: log-in, registration and password reset, two forms that slide into each other.
class UI_Register : public Single<UI_Register>, public Screen {
public:
    static constexpr bool OfOnePlayer = false;

    void showMenu();
    void closeMenu();
    void loginFailed();
    void offerCode() { codeButton.usable(true); }
    void initrule(); // fills the panel of the rules
    // Lets the host sign the player in (UI_Login::SignIn); it answers by the hub's sdkLoginCallback.
    void sdkLogin(int kind);
    void setrequestingflag(bool requesting);

    // every tick: while a log-in token is asked for, and while the code button counts down
    void run();
    void runGetCode();

    // the account server's answers
    void requestVerifacitonCallback(bool success);
    void registerNewuserCallback(int error); // 0 none, 1 wrong code, 2 number known already, 3 other
    void resetPasswordCallback(bool success);
    void getTokenCallback(bool success);

    bool isRequesting = false;
    bool countsDown = false; // until another code may be asked for
    bool rulesShown = false;
    int tokenSource = 0; // the form that asked for the token: 1 log-in, 2 registration

private:
    enum Purpose { Registration = 1, PasswordReset = 2 };
    enum { LoginForm = 1, SecondForm = 2 };

    friend class Single<UI_Register>;
    UI_Register() : Screen("ui_register.json", 50000) {}
    void initcontrols() override;
    View createEditBox(const char* area, int maxLength, bool password = false);

    void login();
    void getCode();
    void submit();
    void requestToken(const std::string& account, const std::string& password, int source);
    void getTokenSuccess();

    void openSecondForm(Purpose purpose);
    void switchLayout(View from, View to);
    void switchLayoutCallback();
    void showMenuCallback();
    void leave(View form);
    void editboxEnable(bool enable);
    void showPanel(View panel);
    void closePanel(View panel);
    void showError(const char* key);

    Purpose purpose = Registration;
    int retries = 0, retryTicks = 0, countdownTicks = 0;

    View blocker, loginForm, secondForm, terms, errorPanel, donePanel, sparePanel, codeButton, account,
        password, mobile, newPassword, confirmation, code;
};

// Hears the boxes of the forms. What was typed is read when a button asks for it.
class UI_Register_Delegate : public Single<UI_Register_Delegate>, public eng::EditBoxDelegate {};
