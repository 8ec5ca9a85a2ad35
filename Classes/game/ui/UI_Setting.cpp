#include "game/ui/UI_Setting.h"

#include "engine/engine.h"
#include "game/net/CMainLoop.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/fitText.h"
#include "game/ui/kit/say.h"
#include "game/ui/shop/UI_Item.h"
#include "game/ui/start/UI_Login.h"

#include <algorithm>

namespace {

constexpr size_t ShortestInput = 6;

// "1010001" is version 1.0.1; the first one counts as 10000.
std::string versionOf(const std::string& code) {
    constexpr int First = 10000;
    const int version = std::max(atoi(code.c_str()), First);
    return std::to_string(version / 10000 % 100) + "." + std::to_string(version / 100 % 100) + "." +
           std::to_string(version % 100);
}

} // namespace

// -- The screen

void UI_Setting::initcontrols() {
    page = root->need<eng::Widget>("10000");
    list = page->need<eng::Widget>("100");
    accountBox = root->need<eng::Widget>("200");
    notifications = root->need<eng::Widget>("400");
    confirm = accountBox->need<eng::Button>("3");
    root->need<eng::Label>("500")->setText(versionOf(eng::store::getText("current-version-code")));
    createeditbox();

    const std::pair<eng::Widget*, std::function<void()>> taps[] = {
        {list->need<eng::Button>("1"), [this] { showaccountbox(1); }},
        {list->need<eng::Button>("2"), [] { hub().restartGame(false); }},
        {list->need<eng::Button>("8"), [this] { redeemGift(); }},
        {list->need<eng::Button>("9"), [this] { ShowNotification(); }},
        {confirm, [this] { confirmAccount(); }},
        {accountBox->need<eng::Button>("4"), [this] { closeaccountbox(); }},
        {notifications->need<eng::Button>("3"), [this] { CloseNotification(); }}};
    for (const auto& [widget, call] : taps) onTap(widget, call);

    const auto onSwitch = [this](const char* tag, void (UI_Setting::*set)(bool)) {
        list->need<eng::CheckBox>(tag)->onToggle(
            [this, set](eng::Widget*, int event) { (this->*set)(event == eng::CheckBox::Selected); });
    };
    onSwitch("6", &UI_Setting::setAEActive);
    onSwitch("7", &UI_Setting::setSEActive);
    onSwitch("12", &UI_Setting::SetUseMoneyNeedCheck);
}

// Each box stands in the place of a text field and is as large as the widget beside it says.
void UI_Setting::createeditbox() {
    const auto over = [](eng::Widget* in, const char* field, const char* sizeOf, eng::EditBox::Flag flag) {
        auto* box = eng::EditBox::over(in->need<eng::TextField>(field), 20000, -1,
                                       in->need<eng::Widget>(sizeOf)->size());
        if (!box) return box;
        box->setFont("Helvetica");
        box->setFontColor({223, 223, 223});
        box->setPlaceholderColor({250, 255, 167});
        box->setPlaceholderSize(box->fontSize());
        box->setMaxLength(18);
        box->setMode(eng::EditBox::SingleLine);
        box->setFlag(flag);
        box->setDelegate(UI_Setting_Delegate::getInstance());
        return box;
    };
    const auto container = [this](const char* tag) { return accountBox->need<eng::Widget>(tag); };
    accountEdit = over(container("10"), "1", "5001", eng::EditBox::AllCaps);
    passwordEdit = over(container("20"), "1", "5002", eng::EditBox::Password);
    repeatEdit = over(container("30"), "1", "5003", eng::EditBox::Password);
    giftEdit = over(list, "11", "5002", eng::EditBox::AllCaps);
}

void UI_Setting::showmenu() {
    if (!root) UI_Commonbg::getInstance()->showmenubg(FrameSetting);
    if (!load()) return;
    list->need<eng::CheckBox>("6")->setSelected(eng::store::getBool("audio", true));
    list->need<eng::CheckBox>("7")->setSelected(eng::store::getBool("special", true));
    list->need<eng::CheckBox>("12")->setSelected(GetUseMoneyNeedCheck());
    list->need<eng::Button>("1")->setVisible(false);
    list->need<eng::Button>("2")->setVisible(true);
    fitText(list->need<eng::Label>("3"), eng::store::getText("useraccount", " "), 38);
    const UI_Login::Server* server = UI_Login::getInstance()->getServerByID(loadserverid());
    fitText(list->need<eng::Label>("5"),
            server ? std::to_string(server->id) + " -- " + server->name : std::string("--"), 38);
    accountBox->setVisible(false);
    notifications->setVisible(false);
    show();
}

void UI_Setting::closemenu() { unload(); }

void UI_Setting::redeemGift() {
    if (!giftEdit->text().empty()) hub().DoGetGift(giftEdit->text());
}

void UI_Setting::OnGetGift(bool success) { success ? say(msg::GiftInMail, Question) : say(msg::BadGiftCode); }

// -- The account box, for a new account (mode 1) or for logging in

void UI_Setting::showaccountbox(int mode) {
    const bool isNew = mode == 1;
    for (const auto& [tag, shown] : {std::pair{"1", isNew},
                                     {"2", !isNew},
                                     {"9", isNew},
                                     {"30", isNew},
                                     {"7", isNew},
                                     {"40", false},
                                     {"5", false},
                                     {"8", false},
                                     {"6", false}})
        accountBox->need<eng::Widget>(tag)->setVisible(shown);
    if (isNew) accountBox->need<eng::Widget>("11")->setVisible(true);
    accountBox->setVisible(true);
    UI_Commonbg::show3rdmenubg(accountBox);
}

void UI_Setting::closeaccountbox() { accountBox->setVisible(false); }

void UI_Setting::confirmAccount() {
    accountText = accountEdit->text();
    passwordText = passwordEdit->text();
    if (accountText.empty() || passwordText.empty()) return;
    if (!accountBox->need<eng::Widget>("1")->visible()) {
        hub().DosetbFirst(true);
        hub().DoLogin(accountText, passwordText);
    } else if (!repeatEdit->text().empty()) {
        hub().DoRegisterUser(hub().account, hub().password, accountText, passwordText);
    }
}

// The box that was left says whether the account can be confirmed.
void UI_Setting::changelabelstate(eng::EditBox* box) {
    if (!root) return;
    const auto judge = [this](const char* warning, bool good) {
        accountBox->need<eng::Widget>(warning)->setVisible(!good);
        confirm->setUsable(good);
    };
    if (box == accountEdit) judge("11", box->text().size() >= ShortestInput);
    if (box == passwordEdit) judge("7", box->text().size() >= ShortestInput);
    if (box == repeatEdit) judge("6", box->text() == passwordEdit->text());
}

void UI_Setting::onregistersuccess() {
    if (!accountText.empty() && !passwordText.empty()) {
        hub().account = accountText;
        hub().password = passwordText;
        eng::store::setText("useraccount", accountText);
    }
    if (!root) {
        if (std::exchange(reloadMapPending, false)) UI_Item::getInstance()->onReloadMap();
    } else if (accountBox->need<eng::Widget>("1")->visible()) {
        closeaccountbox();
        showmenu();
    } else {
        hub().resume();
        reloadMapPending = true;
    }
}

// Letters and digits only.
void UI_Setting_Delegate::editBoxTextChanged(eng::EditBox* box, const std::string& text) {
    const auto taken = [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
    };
    const auto end = std::find_if_not(text.begin(), text.end(), taken);
    if (end != text.end()) box->setText({text.begin(), end});
}

void UI_Setting_Delegate::editBoxReturn(eng::EditBox* box) {
    UI_Setting::getInstance()->changelabelstate(box);
}

// -- The notifications the player wants

void UI_Setting::ShowNotification() {
    for (int kind = 0; kind < NotificationKinds; ++kind)
        notificationBox(kind)->setSelected(eng::store::getBool(notificationKey(kind).c_str(), true));
    notifications->setVisible(true);
    UI_Commonbg::show3rdmenubg(notifications);
}

void UI_Setting::CloseNotification() {
    notifications->setVisible(false);
    for (int kind = 0; kind < NotificationKinds; ++kind)
        eng::store::setBool(notificationKey(kind).c_str(), notificationBox(kind)->selected());
}

std::string UI_Setting::notificationKey(int kind) { return "local_notification_" + std::to_string(kind); }

eng::CheckBox* UI_Setting::notificationBox(int kind) const {
    return notifications->need<eng::CheckBox>(("1000/" + std::to_string(kind + 1)).c_str());
}

// -- Stored choices

bool UI_Setting::GetUseMoneyNeedCheck() const { return eng::store::getBool("usemoneyneedcheck", true); }
void UI_Setting::SetUseMoneyNeedCheck(bool ask) { eng::store::setBool("usemoneyneedcheck", ask); }

void UI_Setting::saveserverid(int id) {
    serverId = id;
    eng::store::setInt("serverid", id);
}
int UI_Setting::loadserverid() { return serverId = eng::store::getInt("serverid"); }

void UI_Setting::saveguardid(int step) { eng::store::setInt("guardid", step); }
int UI_Setting::loadguardid() const { return eng::store::getInt("guardid", 1); }
