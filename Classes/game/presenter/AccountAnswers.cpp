/*
 * Takes in the server's answers about logging in, making a player, listing servers and
 * registering, and passes each outcome to the screen that waits for it. A login answer ends in one
 * of several ways: refused, already in the game, no player yet, or a full load of the player's
 * data into self(). The full load sets loggedIn, fills in the player, remembers the server and
 * group, and then asks for the rest. playerMade is reached from its own answer and also from
 * login. Both share loggedIn on the presenter, while loginRefused counts its attempts in
 * refusedLogins.
 */
#include "MainScene.h"
#include "base/bounded.h"
#include "engine/scene/Node.h"
#include "game/data/refusals.h"
#include "game/map/CMap.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/HUD.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/city/army/UI_CityDefence.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/group/UI_Group_Government.h"
#include "game/ui/kit/say.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/UI_NewUser.h"
#include "game/ui/start/UI_Register.h"

// Accounts, servers and the way into the game.

namespace answers {

// A refusal without a known reason gets one silent second try. The first raises refusedLogins from
// 0 to 1, which is below 2, so OnConnected runs again; the second makes it 2, and the code goes on
// to give up and reset the count.
static void loginRefused(LoginPresenter& game, int reason) {
    const bool forGood = reason == refusal::SignInAgain, forNow = reason == refusal::ServerClosed;
    const bool mayPass = !forGood && !forNow;
    // The count rises only when mayPass is true, because && stops before the increment otherwise.
    // The two known reasons are therefore reported at once.
    if (mayPass && ++game.refusedLogins < 2) return game.OnConnected();
    game.refusedLogins = 0;
    if (forGood) return say(msg::LoginRefused, Information); // restarts the game
    // With a running HUD the player is asked and the game restarts from the callback. Without one,
    // control falls through to the log-in screen.
    if (hub().hud && hub().hud->isRunning)                   // there is no log-in screen to give back
        return ask(
            forNow ? msg::ServerClosed : msg::LoginRefused, [] { hub().restartGame(false); }, Information);
    if (forNow) say(msg::ServerClosed);
    UI_Login::getInstance()->enterGame();
}

static void rememberServer() {
    UI_Setting* settings = UI_Setting::getInstance();
    UI_Login::getInstance()->setaccountexistflag();
    // A server id already stored is kept; the selected one is saved only when loadserverid() gives
    // zero.
    if (!settings->loadserverid()) settings->saveserverid(UI_Login::getInstance()->selectedServer);
}

// It tells less than is known already, which stays when it is surely of the same group.
static void readOwnGroup(JsonView body) {
    const int64_t id = body["clubid"].big();
    // A group with another id is replaced as a whole, so that no field of the old one mixes with
    // the new. The same group keeps what this shorter answer leaves out.
    if (!self().heldClub || self().heldClub->id != id) self().ReplaceHeldClub(std::make_unique<UserClub>());
    UserClub& group = *self().heldClub;
    // The id is written only together with a member list. A new group without one keeps the id it
    // was constructed with.
    if (body["cmlist"].isArray()) {
        group.members = readAll(body["cmlist"], readMember);
        // The player's own post is found by nick here, so login has to call readPlayer before
        // this.
        for (const _clubmenber& member : group.members)
            if (member.name == self().getPlayerNick()) self().setClubPos(member.post);
        group.honour = bounded(body["chonor"]);
        group.id = id;
        group.name = nameOf(body["cname"]);
    }
    group.warList = numbers<std::list<int64_t>>(body["cwarlist"]);
    group.allyList = numbers<std::list<int64_t>>(body["callylist"]);
}

void login(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    UI_Login* screen = UI_Login::getInstance();
    // Cleared before the status is looked at, so that a refusal ends the waiting too.
    screen->logInPending = false;
    if (failed(answer)) return loginRefused(game, body["ecode"].integer());
    game.refusedLogins = 0;
    // Takes back warnings that an earlier attempt may have left open, now that the log-in has
    // passed.
    for (int refusal : {msg::LoginRefused, msg::ServerClosed}) UI_Warning::getInstance()->withdraw(refusal);
    freeCity();
    UI_Setting::getInstance()->onregistersuccess();
    const bool isLoading = g_pMainScene && g_pMainScene->isLoading;
    const bool isIntroduced = !UI_NewUser::getInstance()->isIdle;
    // The introduction is running, no player id is known here, yet the server has a player: the
    // creation worked, so this answer is used in place of the missing one.
    if (isIntroduced && !self().getPlayerID() && body["aexist"].flag())
        return playerMade(game, answer, body); // whose own answer was lost
    // A repeated log-in during play, loading or the introduction only sets the flag. The data is
    // not read again, so what those steps are working on stays as it is.
    if (game.loggedIn || isLoading || isIntroduced) {
        game.loggedIn = true;
        return;
    }
    // An account without a player goes to the introduction, and loggedIn remains false until
    // playerMade sets it.
    if (!body["aexist"].flag()) {
        if (hub().map && hub().map->m_pRoot) hub().map->m_pRoot->setVisible(false);
        self().setPlayerID(0); // of another account, whose log-in broke off
        return screen->newusercallback();
    }
    game.reconnects = false;
    game.loggedIn = true;
    readPlayer(body, self());
    self().sid = body["sid"].integer();
    self().capitalCityId = body["uccid"].big();
    rememberServer();
    readOwnGroup(body);
    game.RefreshPlayerInfo(then::Nothing);
    game.RefreshNotice();
    // existing() may give null, so a page that was never opened is passed over.
    if (UI_CityDefence* page = UI_CityDefence::existing()) page->askIfUnknown();
    if (UI_Group_Government* hall = UI_Group_Government::existing()) hall->askForNews();
}

// The server has forgotten the player.
void loginAgain(LoginPresenter& game, const BaseResponse&, JsonView) {
    if (game.connection) game.connection->ClearPipe();
    game.OnConnected();
    UI_Mask::getInstance()->showbigmask();
}

void nameChecked(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    // The aexist field decides when it is sent, whatever the status. Without it, a failed answer
    // counts as a taken name.
    const bool isTaken = body.has("aexist") ? body["aexist"].flag() : failed(answer);
    UI_NewUser::getInstance()->checkNameCallback(isTaken);
}

void playerMade(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    UI_NewUser* introduction = UI_NewUser::getInstance();
    // Stricter than login: a status other than 1 counts as not made, not just status 2.
    if (!succeeded(answer)) return introduction->newUserCallback(false);
    game.loggedIn = true;
    readPlayer(body, self());
    self().setPlayerBindingMoney(bounded(body["bmoney"])); // may come without the other kind
    rememberServer();
    // Comes last, so that the introduction goes on with the player read and the server remembered.
    introduction->newUserCallback(true);
}

void accountKept(LoginPresenter&, const BaseResponse& answer, JsonView) {
    if (!failed(answer)) UI_Setting::getInstance()->onregistersuccess();
}

void serverList(LoginPresenter&, const BaseResponse&, JsonView body) {
    // Without an array the list shown so far stays, since clearing comes after this test.
    if (!body["sl"].isArray()) return;
    UI_Login* screen = UI_Login::getInstance();
    screen->clearServerList();
    for (JsonView row : objects(body["sl"]))
        screen->addServerList({.id = row["id"].integer(),
                               .name = nameOf(row["name"]),
                               .ip = row["ip"].text(),
                               .fip = row["fip"].text(),
                               .cip = row["cip"].text(),
                               .port = row["port"].integer(),
                               .fport = row["fport"].integer(),
                               .cport = row["cport"].integer(),
                               .state = row["state"].integer(),
                               .pn = row["pn"].integer()});
    screen->refreshServerListSuccess();
}

void loginNotices(LoginPresenter&, const BaseResponse&, JsonView body) {
    if (!body["bl"].isArray()) return;
    UI_Login* screen = UI_Login::getInstance();
    screen->clearLoginNoticeList();
    // Raised before use, so the notices are numbered 1, 2, 3 in the order they arrive.
    int number = 0;
    for (JsonView row : objects(body["bl"]))
        screen->addLoginNoticeList({++number, row["bt"].text(), row["bc"].text()});
    screen->refreshLoginNoticeListSuccess();
}

void codeSent(LoginPresenter&, const BaseResponse& answer, JsonView) {
    UI_Register::getInstance()->requestVerifacitonCallback(!failed(answer));
}

void accountRegistered(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    int reason = failed(answer) ? body["ecode"].integer() : 0;
    // The callback takes 0 for success. A failure whose ecode reads as 0 must get another number,
    // or it would pass for a registration that worked.
    if (failed(answer) && !reason) reason = refusal::OtherReason;
    UI_Register::getInstance()->registerNewuserCallback(reason);
}

void passwordReset(LoginPresenter&, const BaseResponse& answer, JsonView) {
    UI_Register::getInstance()->resetPasswordCallback(!failed(answer));
}

void loginToken(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    UI_Register* screen = UI_Register::getInstance();
    if (!screen->isRequesting) return; // too late
    // Stored before the callback runs. After a failure the previous token stays.
    if (!failed(answer)) game.token = body["lt"].text();
    screen->getTokenCallback(!failed(answer));
}

} // namespace answers
