/*
 * Runs the log-in form and a second form that serves both registration and password reset. A tap
 * checks the typed text and either shows the first error found or sends a request through the hub;
 * the answer comes back to one of the callbacks, which may find the screen already unloaded. A
 * successful registration goes on by itself to the token request that the log-in form also makes,
 * and the token leads to the server list. The ticks repeat an unanswered token request and count
 * down the code button. While forms slide, a blocker lies over them and the boxes take no touches.
 */
#include "game/ui/start/UI_Register.h"

#include "NetSettings.h"
#include "game/data/refusals.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/kit/callHost.h"
#include "game/ui/kit/kit.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/wayIn.h"

#include <json/value.h>

using namespace eng::act;

namespace {

constexpr char Account[] = "useraccount", Password[] = "userpass"; // settings
constexpr int AccountInput = 7, PasswordInput = 2;                 // kinds of typed text
// RetryTicks calls of run() pass idly before one acts, so a token request is repeated at ticks 13
// and 26, and tick 39 gives up.
constexpr int RetryTicks = 12, Retries = 2;
constexpr int TicksOfSecond = 4, CodeSeconds = 60;

bool isAccount(const std::string& typed) { return CommmonOp::checkInputValidity(typed, AccountInput, 12); }

} // namespace

// -- Life of the screen

void UI_Register::initcontrols() {
    blocker = ui[5407];
    loginForm = ui[30000];
    secondForm = ui[20000];
    terms = ui[10000];
    errorPanel = ui[40000];
    donePanel = ui[50000];
    sparePanel = ui[60000];
    codeButton = secondForm["500/10"];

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
        {"10000/3000", [this] { switchLayout(terms, loginForm); }},
        {"60000/10", [this] { closePanel(sparePanel); }},
        {"50000/10", [this] { closePanel(donePanel); }},
        {"40000/10", [this] { closePanel(errorPanel); }}};
    for (const auto& [path, call] : taps) ui[path].onTap(call);
    // An empty address begins with a zero character, which counts as false and hides the link.
    ui["30000/200/50"].show(*PrivacyPage);
    // runGetCode stops counting when the screen is gone but leaves its ticks as they are, so a
    // freshly loaded form has to start again from 0.
    retries = retryTicks = countdownTicks = 0;
}

// Lays the box in which the player types over the text field that the layout has in this place.
View UI_Register::createEditBox(const char* area, int maxLength, bool secret) {
    const View place = ui[area];
    const TextBox box = TextBox(place[1], UI_Register_Delegate::getInstance()).atMost(maxLength);
    box.as<eng::EditBox>()->setFlag(secret ? eng::EditBox::Password : eng::EditBox::Plain);
    // The whole area opens the keyboard, not just the box; the lambda keeps its own copy of the
    // view.
    place.onTap([box] { box.openKeyboard(); });
    return box;
}

void UI_Register::showMenu() {
    if (!show()) return;
    UI_Login::getInstance()->hideLoginLayout();
    for (const View& other : {blocker, secondForm, terms, errorPanel, donePanel, sparePanel}) other.hide();
    editboxEnable(true);
    // A slide that is still under way would go on moving the form after it has been put in the
    // middle.
    loginForm->stop();
    loginForm.show();
    loginForm->setPos({960, 540});
    // Invisible until showMenuCallback fades it in, 0.1 seconds later.
    loginForm->setOpacity(0);
    loginForm->play(after(0.1f, [this] { showMenuCallback(); }));

    const std::string user = eng::store::getText(Account), pass = eng::store::getText(Password);
    // Half a pair isn't filled in: both have to be stored.
    if (!user.empty() && !pass.empty()) {
        account.text(user);
        password.text(pass);
    }
    // Opening this form forgets an earlier sign-in through the host; sdkLogin sets the chosen one
    // again.
    eng::store::setBool("googlelogin", false);
    eng::store::setBool("facebooklogin", false);
}

void UI_Register::showMenuCallback() { loginForm->play(fadeIn(0.5f)); }

void UI_Register::closeMenu() {
    unload();
    // The filled panel goes with the screen, so the next one has to be filled anew.
    rulesShown = false;
}

void UI_Register::loginFailed() {
    play(after(0.1f, [this] { showMenu(); }));
}

// -- Forms

void UI_Register::initrule() {
    constexpr int Rules = 5, FirstTag = 101;
    constexpr float Apart = 44;
    // The screen is tested first: without it the flag stays false, and a later call can still fill
    // the panel.
    if (!ui || std::exchange(rulesShown, true)) return;
    const View window = terms["1000/100"];
    auto* scroll = window.as<eng::ScrollView>();
    window[20].hide();
    float height = 0;
    for (int i = 0; i < Rules; ++i) {
        std::string rule;
        eng::files::read("rule" + std::to_string(i + 1) + ".txt", rule);
        auto* label = eng::make<eng::Label>();
        label->setFontSize(33);
        label->setSize({scroll->size().w, 0});
        label->setAnchor({0, 1});
        label->setText(rule);
        // The total height isn't known yet, so the labels hang downward from 0. If the first rule
        // is 100 high, the second has its top at -144.
        label->setPos({0, -height});
        window->addChild(label, 0, FirstTag + i);
        height += label->size().h + Apart;
    }
    scroll->setInnerSize({scroll->size().w, height});
    // Lifts the whole stack by the inner height: with 700, tops at 0 and -144 come to 700 and 556.
    for (int i = 0; i < Rules; ++i) {
        const View label = window[FirstTag + i];
        label->setPos(label->pos() + eng::Point{0, scroll->innerSize().h});
    }
    scroll->toTop();
}

void UI_Register::openSecondForm(Purpose wanted) {
    purpose = wanted;
    secondForm[100].show(purpose == PasswordReset);
    secondForm[200].show(purpose == Registration);
    codeButton.usable(!countsDown); // a request that got no answer may be made again
    switchLayout(loginForm, secondForm);
}

// The old form is gone after 1 second. The new one waits 1.5 seconds outside, then slides in for
// 1, so input comes back after 2.5 seconds.
void UI_Register::switchLayout(View from, View to) {
    leave(from);
    to.show();
    to->setPos({960, 1620});
    to->play(
        seq({wait(1.5f), sineOut(backOut(moveTo(1, {960, 540}))), call([this] { switchLayoutCallback(); })}));
}

void UI_Register::switchLayoutCallback() {
    blocker.hide();
    editboxEnable(true);
}

// Leaves all input blocked. The caller has to end that, through switchLayoutCallback or by
// unloading the screen as getTokenSuccess does.
void UI_Register::leave(View form) {
    blocker.show();
    editboxEnable(false);
    form->play(sineIn(backIn(moveTo(1, {960, -540}))));
}

void UI_Register::editboxEnable(bool enable) {
    for (const View& box : {account, password, mobile, newPassword, confirmation, code})
        box->setTouch(enable);
}

void UI_Register::showPanel(View panel) {
    panel.show();
    editboxEnable(false);
}

void UI_Register::closePanel(View panel) {
    panel.hide();
    editboxEnable(true);
}

void UI_Register::showError(const char* key) {
    errorPanel[5407].text(text("newuser", key));
    showPanel(errorPanel);
}

// -- What the player asks for

void UI_Register::login() {
    if (account.typed().empty()) return showError("inputmobile");
    if (!isAccount(account.typed())) return showError("mobileerror");
    if (password.typed().empty()) return showError("inputpassword");
    // The source tells getTokenCallback which form has to slide out.
    requestToken(account.typed(), password.typed(), LoginForm);
}

// Another kind is ignored before anything is stored.
void UI_Register::sdkLogin(int kind) {
    const bool google = kind == UI_Login::GoogleSignIn;
    if (!google && kind != UI_Login::FacebookSignIn) return;
    if (google) eng::logLine("google login!!!");
    UI_Login::getInstance()->signInKind = kind;
    eng::store::setBool(google ? "googlelogin" : "facebooklogin", true);
    callHost(google ? "googlesdkLogin" : "facebooksdkLogin", "()V", {});
}

void UI_Register::requestToken(const std::string& user, const std::string& pass, int source) {
    wayIn::stopWaiting(); // for a code that he no longer wants
    hub().DoRequestLoginToken(user, pass);
    // Stored before the answer is known, because run() reads the pair back when it repeats the
    // request.
    eng::store::setText(Account, user);
    eng::store::setText(Password, pass);
    hub().account = user;
    hub().password = pass;
    setrequestingflag(true);
    UI_Mask::getInstance()->showbigmask();
    tokenSource = source;
    UI_Login::getInstance()->signInKind = UI_Login::OwnAccount;
}

// Clearing the counts both ways gives the next request its full two repeats.
void UI_Register::setrequestingflag(bool requesting) {
    isRequesting = requesting;
    retries = retryTicks = 0;
}

void UI_Register::getCode() {
    if (mobile.typed().empty()) return showError("inputmobile");
    if (!isAccount(mobile.typed())) return showError("mobileerror");
    // Stays unusable until the request is refused or given up, the countdown ends, or the form is
    // opened again with no countdown running.
    codeButton.usable(false);
    wayIn::await(wayIn::Code);
    hub().DoRequestVerification(mobile.typed(), purpose);
}

void UI_Register::submit() {
    // Gaps are reported from the first box to the last, and only then are the two passwords
    // compared and checked, so the player sees one error at a time.
    if (mobile.typed().empty()) return showError("inputmobile");
    if (!isAccount(mobile.typed())) return showError("mobileerror");
    if (newPassword.typed().empty()) return showError("inputpassword");
    if (confirmation.typed().empty()) return showError("inputconfirm");
    if (code.typed().empty()) return showError("inputcode");
    if (newPassword.typed() != confirmation.typed()) return showError("confirmerror");
    if (!CommmonOp::checkInputValidity(newPassword.typed(), PasswordInput, 16))
        return showError("passworderror");
    UI_Mask::getInstance()->showbigmask();
    wayIn::await(wayIn::Account);
    if (purpose == PasswordReset) {
        hub().DoResetPassword(mobile.typed(), newPassword.typed(), code.typed());
        return;
    }
    Json::Value from;
    from.append(1);
    from.append(2);
    hub().DoRegisterNewuser(mobile.typed(), newPassword.typed(), code.typed(), from);
}

// -- What the account server answers. The screen may be closed meanwhile.

void UI_Register::requestVerifacitonCallback(bool success) {
    wayIn::stopWaiting();
    if (!ui) return;
    // After a success the button stays unusable and runGetCode takes over; after a refusal it is
    // given back at once.
    countsDown = success;
    if (success) return;
    codeButton.usable(true);
    showError("mobilereged");
}

void UI_Register::registerNewuserCallback(int error) {
    wayIn::stopWaiting();
    UI_Mask::getInstance()->hidemask(1);
    if (!ui) return;
    // The boxes still hold what was registered, so the new player is logged in without typing it
    // again.
    if (error == 0)
        requestToken(mobile.typed(), newPassword.typed(), SecondForm);
    else if (error == refusal::WrongCode)
        showError("codeerror");
    else if (error == refusal::AccountKnown)
        showError("mobilereged");
    else if (error == refusal::OtherReason)
        showError("unknownerror");
}

void UI_Register::resetPasswordCallback(bool success) {
    wayIn::stopWaiting();
    UI_Mask::getInstance()->hidemask(1);
    if (!ui) return;
    success ? showPanel(donePanel) : showError("codeerror");
}

void UI_Register::getTokenCallback(bool success) {
    // An answer that comes after run() has given up, or a second one to a repeated request, is
    // dropped here.
    if (!isRequesting) return;
    setrequestingflag(false);
    UI_Mask::getInstance()->hidemask(1);
    if (!success) return ui ? showError("loginerror") : say(msg::AccountUnreachable, Information);
    hub().DosetGetTokenSuccess(true);
    // Without a screen there is no form to slide out. Otherwise the next step waits 1.5 seconds,
    // since it unloads the screen and the slide takes 1.
    if (!ui) return getTokenSuccess();
    leave(tokenSource == SecondForm ? secondForm : loginForm);
    later(1.5f, [this] { getTokenSuccess(); });
}

void UI_Register::getTokenSuccess() {
    closeMenu();
    UI_Mask::getInstance()->showbigmask();
    // If the list doesn't come within the patience of wayIn, the line is hung up and the log-in
    // screen gets its buttons back.
    wayIn::await(wayIn::Servers);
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
    // Ends the calls of run() and makes a late token count for nothing.
    setrequestingflag(false);
    UI_Mask::getInstance()->hidemask(1);
    hub().dodisconnect();
    hub().resume();
}

void UI_Register::runGetCode() {
    if (!ui) {
        countsDown = false;
        return;
    }
    // Four ticks make a second, and only the first of them changes the text: tick 0 writes 60,
    // tick 4 writes 59, tick 240 writes 0.
    const int seconds = countdownTicks / TicksOfSecond;
    if (countdownTicks++ % TicksOfSecond) return;
    codeButton.text(CodeSeconds - seconds);
    // Reached at tick 244, so the 0 stays for a full second; the -1 just written is replaced
    // below.
    if (seconds <= CodeSeconds) return;
    countsDown = false;
    countdownTicks = 0;
    codeButton.text(text("newuser", "getcode"));
    codeButton.usable(true);
}
