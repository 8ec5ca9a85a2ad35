/*
 * Passes purchases, notifications and web pages to the host through callHost and keeps the game's
 * side of them. Purchase reports either refresh the player's data at once or set rechargeDone, on
 * which runCheckRecharge acts later. Orders waiting for the game server live in pendingOrders,
 * which is stored again at each addition and removal, read back by loadCheckingOrder and sent
 * repeatedly by runCheckOrder. Notifications are not tracked here: each reset removes them and
 * plans new ones from the current timers.
 */
#include "base/JsonView.h"
#include "engine/engine.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UI_DataSimulate.h"
#include "game/data/UserIntelligence.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/vocabulary.h"
#include "game/net/CMainLoop.h"
#include "game/net/Encryptor.h"
#include "game/net/LoginPresenter.h"
#include "game/net/Section.h"
#include "game/net/then.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/kit/callHost.h"
#include "game/ui/kit/say.h"

// What the program around the game does for it: purchases, notifications and web pages.

namespace {

// Renaming this key would lose the orders already stored under it.
constexpr char PendingOrders[] = "langtable"; // the setting

std::string ownId() { return std::to_string(self().getPlayerID()); }

} // namespace

// -- Purchases

void UI_Setting::buyProduct(const std::string& product, const std::string& user, const std::string& price,
                            const std::string& name) {
    eng::logLine("pid = %s", product.c_str());
    eng::logLine("userid = %s", user.c_str());
    eng::logLine("price = %s", price.c_str());
    eng::logLine("pname = %s", name.c_str());
    // The signature declares four strings and no result, so the list has to hold four values in
    // the order the host expects.
    callHost("pay", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V",
             {product, user, price, name});
}

// The host's screen had paused the game. The rest follows when the player is logged in again.
void UI_Setting::buyProductSuccessCallBackAndroid() {
    hub().resume();
    eng::logLine("buy test 1111111");
    rechargeDone = true;
}

void UI_Setting::googleRechargeCallback(const std::string& order, const std::string& data) {
    rechargeOrder = order;
    rechargeData = data;
    rechargeDone = true;
}

void UI_Setting::runCheckRecharge() {
    constexpr int Thanks = 96;
    // While the player is logged out the flag stays set, so the thanks and the refresh come late
    // rather than not at all. Clearing it next makes them come once.
    if (!rechargeDone || !hub().game || !hub().game->loggedIn) return;
    rechargeDone = false;
    say(Thanks, Information);
    refreshAfterPurchase();
}

void UI_Setting::buyProductSuccessCallBack() {
    eng::logLine("buy test 222222222");
    refreshAfterPurchase();
}

void UI_Setting::refreshAfterPurchase() {
    hub().DoRefreshData(section::CityState | section::PlayerTimers, self().currentCityId, then::Mall, 0);
}

// -- Orders that wait for the game server's word

void UI_Setting::runCheckOrder() {
    constexpr int Interval = 6;
    // With one call a second, the orders go out at the 6th, the 12th and so on, every six seconds.
    if (++orderCheckCalls % Interval == 0) sendOrders();
}

// An order's data reads "player|offer|...".
void UI_Setting::sendOrders() const {
    // In "5|42|x" the number is read after the first bar and ends at the next, giving offer 42.
    // Orders of another player, or without a bar, stay in the map but are not sent.
    for (const auto& [id, order] : pendingOrders)
        if (const size_t bar = order.data.find('|'); order.player == ownId() && bar != std::string::npos)
            hub().DoBuyMoney(order.sign, std::atoi(order.data.c_str() + bar + 1), id);
}

void UI_Setting::loadCheckingOrder() {
    Json::Value stored;
    parseJson(b64_decode(eng::store::getText(PendingOrders)), stored);
    // Orders are keyed by id, so loading twice doesn't double them. An entry without a playerid is
    // counted as the current player's, whose id must therefore be known by now.
    for (JsonView order : JsonView(stored))
        pendingOrders[order["orderid"].text()] = {order["data"].text(), order["sign"].text(),
                                                  order.has("playerid") ? order["playerid"].text() : ownId()};
}

void UI_Setting::saveOrders() const {
    Json::Value list(Json::arrayValue);
    for (const auto& [id, order] : pendingOrders) {
        Json::Value& entry = list.append(Json::objectValue);
        entry["orderid"] = id;
        entry["data"] = order.data;
        entry["sign"] = order.sign;
        entry["playerid"] = order.player;
    }
    // The list is JSON inside Base64; loadCheckingOrder undoes both and reads the same four keys,
    // so the two have to change together.
    eng::store::setText(PendingOrders, b64_encode(list.toStyledString()));
}

void UI_Setting::addCheckingOrder(const std::string& order, const std::string& data,
                                  const std::string& sign) {
    // An order with a known id replaces the earlier one. It is stored at once, so that it outlasts
    // the running game.
    pendingOrders[order] = {data, sign, ownId()};
    saveOrders();
}

void UI_Setting::removeCheckingOrder(const std::string& order) {
    pendingOrders.erase(order);
    saveOrders();
}

// -- Notifications for what ends while the game is away

void UI_Setting::ResetAllLocalNotification() {
    const UserCity* city = QV7UserDataSys::GetInstance()->GetCurrentCity();
    // Without a city the notifications planned earlier stay, because the removal comes further
    // down.
    if (!city) return;
    // The host's numbers start at 1 and the setting keys at 0, hence the notification - 1 in plan.
    enum { Construction = 1, Training, Attack, War, Research, Drinks, PolicyEnd };
    // The first run switches every kind on and notes that it did, so later runs keep what the
    // player chose.
    if (!eng::store::getBool("local_notification_init")) {
        for (int kind = 0; kind < NotificationKinds; ++kind)
            eng::store::setBool(notificationKey(kind).c_str(), true);
        eng::store::setBool("local_notification_init", true);
    }
    // Removing comes before planning, or each reset would add to the notifications of the last
    // one.
    callHost("removeAllNotify", "()V", {});

    // The shift moves the notice away from the timer's end, and what would come in under 10
    // seconds is dropped. An attack 60 seconds away is announced after 50; one 15 seconds away
    // would leave 5 and gets none.
    const auto plan = [&](int notification, int64_t finish, int64_t shift = 0) {
        constexpr int64_t Soonest = 10;
        const int64_t seconds = UI_DataSimulate::remainingSeconds(finish) + shift;
        const bool wanted =
            eng::store::getBool(notificationKey(notification - 1).c_str(), notification == Drinks);
        if (wanted && seconds >= Soonest) AddNewLocalNotification(notification, int(seconds));
    };
    for (const _timer& timer : city->timerList) {
        if (timer.kind == TimerBuild) plan(Construction, timer.finish);
        if (timer.kind == TimerTrain) plan(Training, timer.finish);
    }
    for (const _timer& timer : self().getTechTimerList()) plan(Research, timer.finish);
    for (const _timer& timer : self().timerList) {
        if (timer.para1 == PolicyActive) plan(PolicyEnd, timer.finish);
        if (timer.kind == TimerWarDeclared) plan(War, timer.finish);
        // The notice comes ten minutes after the timer ends, so even a drink with 5 seconds left
        // is planned, at 605.
        if (timer.kind == TimerDrink && timer.para2 <= 1) plan(Drinks, timer.finish, 600);
    }
    for (const auto& [id, entry] : QV7UserDataSys::GetInstance()->GetIntelMap())
        if (entry->isFight()) plan(Attack, entry->time, -10);
}

void UI_Setting::AddNewLocalNotification(int kind, int seconds) {
    // The signature declares two ints, though both values are handed to callHost as text.
    callHost("addNotify", "(II)V", {std::to_string(kind), std::to_string(seconds)});
}

// -- Web pages

void UI_Setting::showUrl(const std::string& url) { callHost("openURL", "(Ljava/lang/String;)V", {url}); }
