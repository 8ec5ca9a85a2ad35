#include "game/ui/start/UI_Register.h"

#include "NetSettings.h"
#include "engine/engine.h"
#include "game/data/LangTable.h"
#include "game/net/CMainLoop.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/kit/CommmonOp.h"
#include "game/ui/kit/say.h"
#include "game/ui/start/UI_Login.h"

#include <json/value.h>

using namespace eng::act;

namespace {

constexpr char Account[] = "useraccount", Password[] = "userpass"; // settings
constexpr int AccountInput = 7, PasswordInput = 2;                 // kinds of typed text
constexpr int RetryTicks = 12, Retries = 2;
constexpr int TicksOfSecond = 4, CodeSeconds = 60;

std::string text(const char* key) { return LangTable::getInstance()->getString("newuser", key); }

bool isAccount(const std::string& typed) { return CommmonOp::checkInputValidity(typed, AccountInput, 12); }

} // namespace

// -- Life of the screen

void UI_Register::initcontrols() {
    blocker = root->need<eng::Widget>("5407");
    loginForm = root->need<eng::Widget>("30000");
    secondForm = root->need<eng::Widget>("20000");
    rules = root->need<eng::Widget>("10000");
    errorPanel = root->need<eng::Widget>("40000");
    donePanel = root->need<eng::Widget>("50000");
    sparePanel = root->need<eng::Widget>("60000");
    codeButton = secondForm->need<eng::Button>("500/10");

    account = createEditBox("30000/200/20", 30);
    password = createEditBox("30000/200/10", 12, true);
    mobile = createEditBox("20000/500/40", 30);
    newPassword = createEditBox("20000/500/30", 12, true);
    confirmation = createEditBox("20000/500/20", 12, true);
    code = createEditBox("20000/500/50", 6);

    const std::pair<const char*, std::function<void()>> taps[] = {
        {"30000/300", [this] { login(); }},
        {"30000/200/50", [] { UI_Setting::getInstance()->showUrl(PrivacyPage); }},
        {"30000/200/40", [this] { openSecondForm(Registration); }},
        {"30000/200/30", [this] { openSecondForm(PasswordReset); }},
        {"20000/300", [this] { switchLayout(secondForm, loginForm); }},
        {"20000/400", [this] { submit(); }},
        {"20000/500/10", [this] { getCode(); }},
        {"10000/3000", [this] { switchLayout(rules, loginForm); }},
        {"60000/10", [this] { closePanel(sparePanel); }},
        {"50000/10", [this] { closePanel(donePanel); }},
        {"40000/10", [this] { closePanel(errorPanel); }}};
    for (const auto& [path, call] : taps) onTap(root->need<eng::Widget>(path), call);
    root->need<eng::Widget>("30000/200/50")->setVisible(*PrivacyPage);
    retries = retryTicks = countdownTicks = 0;
}

// Lays the box in which the player types over the text field that the layout has in this place.
eng::EditBox* UI_Register::createEditBox(const char* area, int maxLength, bool secret) {
    auto* place = root->need<eng::Widget>(area);
    auto* box = eng::EditBox::over(place->need<eng::TextField>("1"), 10000, 1);
    box->setMaxLength(maxLength);
    box->setFlag(secret ? eng::EditBox::Password : eng::EditBox::Plain);
    place->onTouch([box](eng::Widget*, int event) {
        if (event == eng::Ended) box->OpenKeyBoard();
    });
    return box;
}

void UI_Register::showMenu() {
    if (!show()) return;
    UI_Login::getInstance()->hideLoginLayout();
    for (eng::Widget* other : {blocker, secondForm, rules, errorPanel, donePanel, sparePanel})
        other->setVisible(false);
    editboxEnable(true);
    loginForm->stop();
    loginForm->setVisible(true);
    loginForm->setPos({960, 540});
    loginForm->setOpacity(0);
    loginForm->play(seq({wait(0.1f), fadeIn(0.5f)}));

    const std::string user = eng::store::getText(Account), pass = eng::store::getText(Password);
    if (!user.empty() && !pass.empty()) {
        account->setText(user);
        password->setText(pass);
    }
    eng::store::setBool("googlelogin", false);
    eng::store::setBool("facebooklogin", false);
}

void UI_Register::closeMenu() { unload(); }

void UI_Register::loginFailed() {
    play(after(0.1f, [this] { showMenu(); }));
}

// -- Forms

void UI_Register::openSecondForm(Purpose wanted) {
    purpose = wanted;
    secondForm->need<eng::Widget>("100")->setVisible(purpose == PasswordReset);
    secondForm->need<eng::Widget>("200")->setVisible(purpose == Registration);
    codeButton->setUsable(!countsDown); // a request that got no answer may be made again
    switchLayout(loginForm, secondForm);
}

void UI_Register::switchLayout(eng::Widget* from, eng::Widget* to) {
    leave(from);
    to->setVisible(true);
    to->setPos({960, 1620});
    to->play(seq({wait(1.5f), sineOut(backOut(moveTo(1, {960, 540}))), call([this] {
                      blocker->setVisible(false);
                      editboxEnable(true);
                  })}));
}

void UI_Register::leave(eng::Widget* form) {
    blocker->setVisible(true);
    editboxEnable(false);
    form->play(sineIn(backIn(moveTo(1, {960, -540}))));
}

void UI_Register::editboxEnable(bool enable) {
    for (eng::EditBox* box : {account, password, mobile, newPassword, confirmation, code})
        box->setTouch(enable);
}

void UI_Register::showPanel(eng::Widget* panel) {
    panel->setVisible(true);
    editboxEnable(false);
}

void UI_Register::closePanel(eng::Widget* panel) {
    panel->setVisible(false);
    editboxEnable(true);
}

void UI_Register::showError(const char* key) {
    errorPanel->need<eng::Label>("5407")->setText(text(key));
    showPanel(errorPanel);
}

// -- What the player asks for

void UI_Register::login() {
    if (account->text().empty()) return showError("inputmobile");
    if (!isAccount(account->text())) return showError("mobileerror");
    if (password->text().empty()) return showError("inputpassword");
    requestToken(account->text(), password->text(), LoginForm);
}

void UI_Register::requestToken(const std::string& user, const std::string& pass, int source) {
    hub().DoRequestLoginToken(user, pass);
    eng::store::setText(Account, user);
    eng::store::setText(Password, pass);
    hub().account = user;
    hub().password = pass;
    isRequesting = true;
    UI_Mask::getInstance()->showbigmask();
    tokenSource = source;
}

void UI_Register::getCode() {
    if (mobile->text().empty()) return showError("inputmobile");
    if (!isAccount(mobile->text())) return showError("mobileerror");
    codeButton->setUsable(false);
    hub().DoRequestVerification(mobile->text(), purpose);
}

void UI_Register::submit() {
    if (mobile->text().empty()) return showError("inputmobile");
    if (!isAccount(mobile->text())) return showError("mobileerror");
    if (newPassword->text().empty()) return showError("inputpassword");
    if (confirmation->text().empty()) return showError("inputconfirm");
    if (code->text().empty()) return showError("inputcode");
    if (newPassword->text() != confirmation->text()) return showError("confirmerror");
    if (!CommmonOp::checkInputValidity(newPassword->text(), PasswordInput, 16))
        return showError("passworderror");
    UI_Mask::getInstance()->showbigmask();
    if (purpose == PasswordReset) {
        hub().DoResetPassword(mobile->text(), newPassword->text(), code->text());
        return;
    }
    Json::Value from;
    from.append(1);
    from.append(2);
    hub().DoRegisterNewuser(mobile->text(), newPassword->text(), code->text(), from);
}

// -- What the account server answers. The screen may be closed meanwhile.

void UI_Register::requestVerifacitonCallback(bool success) {
    if (!root) return;
    countsDown = success;
    if (success) return;
    codeButton->setUsable(true);
    showError("mobilereged");
}

void UI_Register::registerNewuserCallback(int error) {
    UI_Mask::getInstance()->hidemask(1);
    if (!root) return;
    static constexpr const char* errors[] = {nullptr, "codeerror", "mobilereged", "unknownerror"};
    if (error == 0)
        requestToken(mobile->text(), newPassword->text(), SecondForm);
    else if (error > 0 && error <= 3)
        showError(errors[error]);
}

void UI_Register::resetPasswordCallback(bool success) {
    UI_Mask::getInstance()->hidemask(1);
    if (!root) return;
    success ? showPanel(donePanel) : showError("codeerror");
}

void UI_Register::getTokenCallback(bool success) {
    if (!isRequesting) return;
    isRequesting = false;
    retries = retryTicks = 0;
    UI_Mask::getInstance()->hidemask(1);
    if (!success) return root ? showError("loginerror") : say(msg::AccountUnreachable, Information);
    hub().DosetGetTokenSuccess(true);
    if (!root) return getTokenSuccess();
    leave(tokenSource == SecondForm ? secondForm : loginForm);
    root->play(after(1.5f, [this] { getTokenSuccess(); }));
}

void UI_Register::getTokenSuccess() {
    unload();
    hub().DoRefreshServerList();
    hub().DoRefreshLoginNotice();
}

// -- Ticks

void UI_Register::run() {
    if (retryTicks++ < RetryTicks) return;
    retryTicks = 0;
    if (retries++ < Retries) {
        hub().DoRequestLoginToken(eng::store::getText(Account), eng::store::getText(Password));
        return;
    }
    say(msg::AccountUnreachable, Information);
    isRequesting = false;
    retries = 0;
    UI_Mask::getInstance()->hidemask(1);
    hub().resume();
}

void UI_Register::runGetCode() {
    if (!root) {
        countsDown = false;
        return;
    }
    const int seconds = countdownTicks / TicksOfSecond;
    if (countdownTicks++ % TicksOfSecond) return;
    codeButton->setTitle(std::to_string(CodeSeconds - seconds));
    if (seconds <= CodeSeconds) return;
    countsDown = false;
    countdownTicks = 0;
    codeButton->setTitle(text("getcode"));
    codeButton->setUsable(true);
}
