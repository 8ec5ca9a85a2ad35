/*
 * Runs the settings screen with its gift code, account box and notification choices. initcontrols
 * finds the widgets and wires them, then showmenu fills them from the stored choices. An account
 * typed in is kept in members while its request runs, and onregistersuccess passes it to the hub
 * and the store. The delegate filters the text as it is typed and has a box judged when it is
 * left.
 */
#include "game/ui/UI_Setting.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/TextBox.h"
#include "game/ui/kit/kit.h"
#include "game/ui/shop/UI_Item.h"
#include "game/ui/start/UI_Login.h"

#include <algorithm>

namespace {

constexpr size_t ShortestInput = 6;
constexpr int NewAccount = 1; // a mode of the account box
enum { MusicBox = 6, SoundBox = 7, AskBox = 12 };

// "1010001" is version 1.0.1; the first one counts as 10000.
std::string versionOf(const std::string& code) {
    constexpr int First = 10000;
    // Text without leading digits gives 0, which is raised to 10000 and reads 1.0.0. In 1010001
    // the first part is 101, of which % 100 leaves 1.
    const int version = std::max(atoi(code.c_str()), First);
    return std::to_string(version / 10000 % 100) + "." + std::to_string(version / 100 % 100) + "." +
           std::to_string(version % 100);
}

} // namespace

// -- The screen

UI_Setting::UI_Setting()
    : Screen("ui_zhanghu.json", 3000), musicOn(eng::store::getBool("audio", true)),
      specialOn(eng::store::getBool("special", true)) {}

void UI_Setting::initcontrols() {
    page = ui[10000];
    list = page[100];
    accountBox = ui[200];
    notifications = ui[400];
    confirm = accountBox[3];
    ui[500].text(versionOf(eng::store::getText("current-version-code")));
    // This has to come after list and accountBox are set, since the text fields are looked up
    // inside them.
    createeditbox();

    list[1].onTap([this] { showaccountbox(NewAccount); });
    list[2].onTap([] { hub().restartGame(false); });
    list[8].onTap([this] { redeemGift(); });
    list[9].onTap([this] { ShowNotification(); });
    list[MusicBox].onToggle([this](bool on) { setAEActive(on); });
    list[SoundBox].onToggle([this](bool on) { setSEActive(on); });
    list[AskBox].onToggle([this](bool on) { SetUseMoneyNeedCheck(on); });
    confirm.onTap([this] { confirmAccount(); });
    accountBox[4].onTap([this] { closeaccountbox(); });
    notifications[3].onTap([this] { CloseNotification(); });
}

// Each box stands in the place of a text field and is as large as the widget beside it says.
void UI_Setting::createeditbox() {
    const auto over = [](View in, int field, int sizeOf, eng::EditBox::Flag flag) {
        const TextBox place(in[field], UI_Setting_Delegate::getInstance(), in[sizeOf]->size());
        auto* box = place.atMost(18).as<eng::EditBox>();
        box->setFont("Helvetica");
        box->setFontColor({223, 223, 223});
        box->setPlaceholderColor({250, 255, 167});
        box->setPlaceholderSize(box->fontSize());
        box->setMode(eng::EditBox::SingleLine);
        box->setFlag(flag);
        return place;
    };
    accountEdit = over(accountBox[10], 1, 5001, eng::EditBox::AllCaps);
    passwordEdit = over(accountBox[20], 1, 5002, eng::EditBox::Password);
    repeatEdit = over(accountBox[30], 1, 5003, eng::EditBox::Password);
    // Tags are looked up within the parent, so this 5002 is the list's own widget, not the one in
    // the account box.
    giftEdit = over(list, 11, 5002, eng::EditBox::AllCaps);
}

void UI_Setting::showmenu() {
    // Tested before load(), because showmenu also refreshes a screen that is already loaded, and
    // that one has its frame.
    if (!ui) UI_Commonbg::getInstance()->showmenubg(FrameSetting);
    if (!load()) return;
    list[MusicBox].lit(musicOn);
    list[SoundBox].lit(specialOn);
    list[AskBox].lit(GetUseMoneyNeedCheck());
    list[1].hide();
    list[2].show();
    list[3].text(eng::store::getText("useraccount", " "));
    const UI_Login::Server* server = UI_Login::getInstance()->getServerByID(loadserverid());
    // Server 7 named North reads "7 -- North"; an id that isn't in the server list reads "--".
    list[5].text(server ? std::to_string(server->id) + " -- " + server->name : std::string("--"));
    accountBox.hide();
    notifications.hide();
    show();
}

void UI_Setting::closemenu() { unload(); }

void UI_Setting::redeemGift() {
    if (giftEdit.typed().empty()) return say(msg::WriteSomething);
    hub().DoGetGift(giftEdit.typed());
}

void UI_Setting::OnGetGift(bool success) { success ? say(msg::GiftInMail, Question) : say(msg::BadGiftCode); }

// -- The account box, for a new account (mode 1) or for logging in

void UI_Setting::showaccountbox(int mode) {
    const bool isNew = mode == NewAccount;
    // Widget 1 has to follow isNew: confirmAccount and onregistersuccess tell the mode by whether
    // it is shown. The length warning 7 starts visible, like 11 below, until changelabelstate
    // judges the text.
    for (int tag : {1, 9, 30, 7}) accountBox[tag].show(isNew);
    for (int tag : {40, 5, 8, 6}) accountBox[tag].hide();
    accountBox[2].show(!isNew);
    if (isNew) accountBox[11].show();
    accountBox.show();
    UI_Commonbg::show3rdmenubg(accountBox);
}

void UI_Setting::closeaccountbox() { accountBox.hide(); }

void UI_Setting::confirmAccount() {
    // Both are kept in members because the answer comes later, when the boxes may hold something
    // else or be gone.
    accountText = accountEdit.typed();
    passwordText = passwordEdit.typed();
    if (accountText.empty() || passwordText.empty()) return;
    if (!accountBox[1].shown()) {
        hub().DosetbFirst(true);
        hub().DoLogin(accountText, passwordText);
    } else if (!repeatEdit.typed().empty()) {
        // The account in use goes along with the new one; the hub takes over the new pair only in
        // onregistersuccess.
        hub().DoRegisterUser(hub().account, hub().password, accountText, passwordText);
    }
}

// The box that was left says whether the account can be confirmed.
void UI_Setting::changelabelstate(eng::EditBox* box) {
    const auto judge = [this](int warning, bool good) {
        accountBox[warning].show(!good);
        confirm.usable(good);
    };
    // The size is in bytes, which equals characters here because the delegate lets only ASCII
    // letters and digits stay. Five are too few, six will do.
    if (accountEdit == box) judge(11, box->text().size() >= ShortestInput);
    if (passwordEdit == box) judge(7, box->text().size() >= ShortestInput);
    if (repeatEdit == box) judge(6, box->text() == passwordEdit.typed());
}

void UI_Setting::onregistersuccess() {
    // If nothing was typed here, the hub keeps the account it has.
    if (!accountText.empty() && !passwordText.empty()) {
        hub().account = accountText;
        hub().password = passwordText;
        eng::store::setText("useraccount", accountText);
    }
    if (!ui) {
        // The flag is cleared as it is read, so the map is reloaded once for each time it was set.
        if (std::exchange(reloadMapPending, false)) UI_Item::getInstance()->onReloadMap();
    } else if (accountBox[1].shown()) {
        closeaccountbox();
        // showmenu would show the new account name but also hide the notification box, so it has
        // to wait while that is open.
        if (!notifications.shown()) showmenu(); // the line may have broken while he chooses them
    } else {
        hub().resume();
        // The reload is left to the next success that finds this screen closed.
        reloadMapPending = true;
    }
}

// Letters and digits only.
void UI_Setting_Delegate::editBoxTextChanged(eng::EditBox* box, const std::string& text) {
    const auto taken = [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
    };
    const auto end = std::find_if_not(text.begin(), text.end(), taken);
    // Everything from the first other character on is dropped: "ab-cd" becomes "ab". Text that
    // passes is not set again.
    if (end != text.end()) box->setText({text.begin(), end});
}

void UI_Setting_Delegate::editBoxReturn(eng::EditBox* box) {
    UI_Setting::getInstance()->changelabelstate(box);
}

// -- The notifications the player wants

void UI_Setting::ShowNotification() {
    // A kind that was never stored counts as wanted.
    for (int kind = 0; kind < NotificationKinds; ++kind)
        notificationBox(kind).lit(eng::store::getBool(notificationKey(kind).c_str(), true));
    notifications.show();
    UI_Commonbg::show3rdmenubg(notifications);
}

// The ticks are written to the store only here, so a choice counts once the box is closed.
void UI_Setting::CloseNotification() {
    notifications.hide();
    for (int kind = 0; kind < NotificationKinds; ++kind)
        eng::store::setBool(notificationKey(kind).c_str(),
                            notificationBox(kind).as<eng::CheckBox>()->selected());
}

// Kinds run from 0 to 7 in the keys, while the check boxes are tagged from 1, so kind 0 belongs to
// box 1.
std::string UI_Setting::notificationKey(int kind) { return "local_notification_" + std::to_string(kind); }

View UI_Setting::notificationBox(int kind) const { return notifications[1000][kind + 1]; }

// -- Stored choices

bool UI_Setting::GetUseMoneyNeedCheck() const { return eng::store::getBool("usemoneyneedcheck", true); }
void UI_Setting::SetUseMoneyNeedCheck(bool ask) { eng::store::setBool("usemoneyneedcheck", ask); }

void UI_Setting::saveserverid(int id) {
    serverIdCopy = id;
    eng::store::setInt("serverid", id);
}
// Loading also refreshes the copy that loadserveridForAndroid returns; before the first save or
// load that copy is 0.
int UI_Setting::loadserverid() { return serverIdCopy = eng::store::getInt("serverid"); }

void UI_Setting::saveguardid(int step) { eng::store::setInt("guardid", step); }
// A player with nothing stored is at step 1.
int UI_Setting::loadguardid() const { return eng::store::getInt("guardid", 1); }
