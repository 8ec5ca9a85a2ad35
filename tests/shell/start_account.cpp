/*
 * Works the sign-in and registration forms while nothing answers, and plays the server's part by
 * calling the screen's callbacks directly. The fixture finds widgets by their paths in the Shell,
 * fills and taps them, and reads an error back as its language key. Time passes in two ways:
 * shell.run lets the interface move on, while tick calls one method of the screen an exact number
 * of times, so that a limit can be checked to the tick. The log-in screen, the mask and the
 * warnings are shared instances that the tests examine together with the form.
 */
#include "engine/host/host.h"
#include "game/data/LangTable.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/UI_Register.h"
#include "support/Shell.h"

#include <gtest/gtest.h>

namespace {

// Paths below ui_register: those starting with 20000 lie on the registration form, those with
// 30000 on the sign-in form.
constexpr char Mobile[] = "20000/500/40", Password[] = "20000/500/30", Again[] = "20000/500/20",
               Code[] = "20000/500/50", Account[] = "30000/200/20", AccountPassword[] = "30000/200/10";

// The account's forms, while no server answers.
class AccountForms : public testing::Test {
protected:
    AccountForms() {
        UI_Warning::getInstance()->LoadWarning();
        screen.showMenu();
        shell.run(1);
    }

    void write(const char* area, const std::string& text) {
        // The path names only the area around the box, so the box is found by its type among the
        // children. FAIL returns from the function without a value, which is why write has to stay
        // void.
        for (eng::Node* child : shell.at(std::string("ui_register:") + area)->children())
            if (auto* box = dynamic_cast<eng::EditBox*>(child)) return box->setText(text);
        FAIL() << "nothing to write in at " << area;
    }
    void tap(const char* place) {
        EXPECT_TRUE(shell.tap(std::string("ui_register:") + place)) << place;
        shell.run(0.1);
    }
    // The key of the error that stands, "" for none; closes it.
    std::string error() {
        if (!shell.shows("ui_register:40000")) return "";
        // The text has to be read before the tap below closes the message.
        const std::string text = shell.text("ui_register:40000/5407");
        tap("40000/10");
        // Looks the shown text up key by key, so that the tests depend on keys and not on wording.
        // If two keys had the same text, the earlier one would be returned.
        for (const char* key :
             {"inputmobile", "mobileerror", "inputpassword", "inputconfirm", "inputcode", "confirmerror",
              "passworderror", "mobilereged", "codeerror", "unknownerror", "loginerror"})
            if (LangTable::getInstance()->getString("newuser", key) == text) return key;
        // A text that fits no key is returned as it is, so the failed comparison prints what
        // really stood there.
        return text;
    }
    // The method is passed in because the request's time limit (run) and the countdown on the code
    // button (runGetCode) are advanced separately.
    void tick(int ticks, void (UI_Register::*work)()) {
        for (int i = 0; i < ticks; ++i) (screen.*work)();
    }

    Shell shell;
    // Declared after shell, so the screen is first asked for when the Shell already exists.
    UI_Register& screen = *UI_Register::getInstance();
};

} // namespace

TEST_F(AccountForms, SignInAsksOnlyWithSoundInput) {
    // The account is judged before the password: 5 digits, 13 digits and a space are refused,
    // while the 11 digits of the last row get as far as the empty password.
    const struct {
        const char *account, *password, *error;
    } inputs[] = {{"", "secret", "inputmobile"},
                  {"12345", "secret", "mobileerror"},
                  {"1234567890123", "secret", "mobileerror"},
                  {"with space", "secret", "mobileerror"},
                  {"13800138000", "", "inputpassword"}};
    for (const auto& input : inputs) {
        write(Account, input.account);
        write(AccountPassword, input.password);
        tap("30000/300");
        EXPECT_EQ(error(), input.error) << input.account;
        EXPECT_FALSE(screen.isRequesting) << input.account;
    }
    // The last row left a sound account and an empty password, so sending the form fails here and
    // succeeds once "x" is written.
    EXPECT_FALSE(eng::TextEntry::sendForm());
    // Set to another kind beforehand, so that OwnAccount further down can only come from sending
    // the form.
    UI_Login::getInstance()->signInKind = UI_Login::GoogleSignIn;
    write(AccountPassword, "x");
    EXPECT_TRUE(eng::TextEntry::sendForm());
    EXPECT_TRUE(screen.isRequesting);
    EXPECT_TRUE(UI_Mask::getInstance()->isShown());
    EXPECT_EQ(UI_Login::getInstance()->signInKind, UI_Login::OwnAccount);
    EXPECT_EQ(eng::store::getText("useraccount"), "13800138000");
    screen.getTokenCallback(false);
    EXPECT_EQ(error(), "loginerror");
}

TEST_F(AccountForms, RegistrationNamesTheFirstMistake) {
    tap("30000/200/40");
    shell.run(3);
    // The rows follow the order of the checks: mobile, password, repetition and code must be
    // filled in before the two passwords are compared. That is why "secret1" against "Secret1"
    // still yields inputcode while the code is empty. "short" agrees with its repetition and fails
    // only the last check.
    const struct {
        const char *mobile, *password, *again, *code, *error;
    } inputs[] = {{"", "", "", "", "inputmobile"},
                  {"12345", "", "", "", "mobileerror"},
                  {"13800138000", "", "", "", "inputpassword"},
                  {"13800138000", "secret1", "", "", "inputconfirm"},
                  {"13800138000", "secret1", "Secret1", "", "inputcode"},
                  {"13800138000", "secret1", "Secret1", "1234", "confirmerror"},
                  {"13800138000", "short", "short", "1234", "passworderror"}};
    for (const auto& input : inputs) {
        write(Mobile, input.mobile);
        write(Password, input.password);
        write(Again, input.again);
        write(Code, input.code);
        tap("20000/400");
        EXPECT_EQ(error(), input.error);
        EXPECT_FALSE(UI_Mask::getInstance()->isShown()) << input.error;
    }
    // Indexed by the code of the answer. Code 0 is success and has no text, so the loop starts at
    // 1.
    const char* refusals[] = {nullptr, "codeerror", "mobilereged", "unknownerror"};
    for (int code : {1, 2, 3}) {
        screen.registerNewuserCallback(code);
        EXPECT_EQ(error(), refusals[code]);
    }
    // The last row left "short" in the box; the password stored after success is the one written
    // here.
    write(Password, "secret1");
    screen.registerNewuserCallback(0);
    EXPECT_TRUE(screen.isRequesting);
    EXPECT_EQ(eng::store::getText("userpass"), "secret1");
}

TEST_F(AccountForms, CodeIsAskedForOnceAMinute) {
    tap("30000/200/40");
    shell.run(3);
    auto* button = dynamic_cast<eng::Button*>(shell.at("ui_register:20000/500/10"));
    write(Mobile, "13800138000");
    tap("20000/500/10");
    EXPECT_FALSE(button->usable());
    // Leaving the form gives the button back although neither a refusal nor a consent has come;
    // otherwise a lost answer would lock it for good.
    tap("20000/300"); // no answer: back, and once more
    shell.run(3);
    tap("30000/200/40");
    shell.run(3);
    EXPECT_TRUE(button->usable());
    tap("20000/500/10");
    EXPECT_FALSE(button->usable());
    // A refusal frees the button at once, without a countdown.
    screen.requestVerifacitonCallback(false);
    EXPECT_EQ(error(), "mobilereged");
    EXPECT_TRUE(button->usable());

    tap("20000/500/10");
    screen.requestVerifacitonCallback(true);
    // Four ticks make a second. The first tick shows 60, 240 more bring it down to 0, and the
    // button stays locked while 0 is shown; 4 further ticks restore the title and the button, 245
    // in all.
    tick(1, &UI_Register::runGetCode);
    EXPECT_EQ(button->title(), "60");
    tick(4 * 60, &UI_Register::runGetCode);
    EXPECT_EQ(button->title(), "0");
    EXPECT_FALSE(button->usable());
    tick(4, &UI_Register::runGetCode);
    EXPECT_EQ(button->title(), LangTable::getInstance()->getString("newuser", "getcode"));
    EXPECT_TRUE(button->usable());
    EXPECT_FALSE(screen.countsDown);
}

TEST_F(AccountForms, SilentServerIsAskedThreeTimes) {
    write(Account, "13800138000");
    write(AccountPassword, "secret");
    tap("30000/300");
    // Three rounds of 13 ticks make 39. After 38 the request still stands; the next tick gives it
    // up, takes the mask away and raises the warning.
    tick(3 * 13 - 1, &UI_Register::run);
    EXPECT_TRUE(screen.isRequesting);
    tick(1, &UI_Register::run);
    EXPECT_FALSE(screen.isRequesting);
    EXPECT_FALSE(UI_Mask::getInstance()->isShown());
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(235));

    // A success that arrives after giving up must not carry the player on, so the screen has to
    // stay loaded.
    screen.getTokenCallback(true); // too late
    EXPECT_TRUE(screen.isLoaded());
    // Closed by hand, so that the form seen at the end can only have been brought back by reading
    // the warning.
    screen.closeMenu();
    shell.run(0.5);
    ASSERT_TRUE(shell.tap("ui_questwarning:4111/5218/12"));
    shell.run(1);
    EXPECT_TRUE(shell.shows("ui_register:30000")); // reading it leads back to the form
}

TEST_F(AccountForms, HaveAllFiveRules) {
    screen.initrule();
    // The last part of the path is 10 with the rule's number after it: rule 3 is node 103, and its
    // text must start with "3".
    for (int rule = 1; rule <= 5; ++rule)
        EXPECT_TRUE(shell.text("ui_register:10000/1000/100/10" + std::to_string(rule))
                        .starts_with(std::to_string(rule)))
            << rule;
}

TEST_F(AccountForms, LetTheHostSignIn) {
    std::string called;
    eng::host::offer("facebooksdkLogin", [&](const auto&) { called += "12 "; });
    eng::host::offer("googlesdkLogin", [&](const auto&) { called += "13 "; });
    // 12 and 13 each reach their own handler; 5 must call neither, so nothing follows "13 " in the
    // record.
    for (int kind : {12, 13, 5}) screen.sdkLogin(kind);
    EXPECT_EQ(called, "12 13 ");
    hub().sdkLoginCallback("user", "access");
    EXPECT_EQ(screen.tokenSource, 1);
    // The handlers above hold a reference to the local variable called, so they are replaced
    // before it goes out of scope.
    for (const char* method : {"facebooksdkLogin", "googlesdkLogin"})
        eng::host::offer(method, [](const auto&) {});
}

TEST_F(AccountForms, TabGoesOnToThePasswordAndRoundAgain) {
    const auto box = [this](const char* area) {
        return shell.at(std::string("ui_register:") + area)->children().back();
    };
    const auto typed = [&](const char* area) { return dynamic_cast<eng::EditBox&>(*box(area)).text(); };
    dynamic_cast<eng::EditBox&>(*box(Account)).OpenKeyBoard();
    // Each word is typed into whichever box has the focus, and Tab then moves on. The third word
    // lands in the account again, behind what was there, which gives "tester1".
    for (const char* words : {"tester", "secret", "1"}) {
        shell.rig->type(words);
        eng::input::key(eng::Key::Tab);
        shell.run(0.1);
    }
    EXPECT_EQ(typed(Account), "tester1");
    EXPECT_EQ(typed(AccountPassword), "secret");
}

TEST_F(AccountForms, EnterGoesOnToThePasswordAndThenSignsIn) {
    shell.rig->tap(
        dynamic_cast<eng::Widget*>(shell.at(std::string("ui_register:") + Account)->children().back()));
    shell.rig->type("tester");
    shell.rig->enter();
    // The first Enter only moves the focus to the password; it is the second that sends the form.
    EXPECT_FALSE(screen.isRequesting);
    shell.rig->type("secret");
    shell.rig->enter();
    EXPECT_TRUE(screen.isRequesting);
    EXPECT_EQ(hub().account, "tester");
    EXPECT_EQ(hub().password, "secret");
}
