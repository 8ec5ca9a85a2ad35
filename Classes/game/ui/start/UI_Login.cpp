/*
 * Runs the way from the start menu to the request to enter the game. runstartmenu() builds the
 * menu once, updateSuccess() adds the start button, and its tap asks the account server for a
 * token or opens the registration. The server list and the notices arrive separately; when both
 * are in, enterGame() shows the buttons. Button 20 leads through DoLogin() and two short delays to
 * the connection, while run() repeats the request and at last gives the buttons back. The saved
 * server id links the list, findServer() and the display.
 */
#include "game/ui/start/UI_Login.h"

#include "game/fight/campaign/UI_Battle.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/kit.h"
#include "game/ui/loading/UI_Loading.h"
#include "game/ui/shop/quest/UI_Quest.h"
#include "game/ui/start/UI_NewUser.h"
#include "game/ui/start/UI_Register.h"
#include "game/ui/start/UpdateManager.h"
#include "game/ui/start/wayIn.h"

#include <algorithm>

using namespace eng::act;

namespace {

constexpr char Row[] = "unselect_roll1_bg.png", ChosenRow[] = "select_roll1_bg.png";
constexpr int ClosedServer = 4;
constexpr char MissedKey[] = "missedserverid"; // the setting
// run() acts on every 13th call, as it lets 12 pass first. Calls 13 and 26 send the log-in again,
// call 39 gives up.
constexpr int RetryTicks = 12, Retries = 2;

// Grows once by a tenth and comes back.
eng::Action* pulse(View node) {
    // Reads the scale when the action is built, so set the scale first: 1.4 grows to 1.54 and
    // returns to 1.4.
    return sineOut(seq({scaleTo(1, node->scale() * 1.1f), scaleTo(1, node->scale())}));
}

eng::ImageView* addPicture(View to, const char* file, eng::Point at, float scale, int opacity = 255) {
    auto* picture = eng::make<eng::ImageView>();
    picture->load(file);
    picture->setPos(at);
    picture->setScale(scale);
    picture->setOpacity(opacity);
    to->addChild(picture);
    return picture;
}

void fadeTo(View widget, bool in, float seconds = 0.5f) {
    // Stops what is playing, so that an earlier fade can't work against this one. Other actions
    // for the widget have to be started after this call.
    widget->stop();
    widget->play(in ? fadeIn(seconds) : fadeOut(seconds));
}

} // namespace

// -- Life of the screen

void UI_Login::initcontrols() {
    panel = ui[57];
    bar = panel[10];
    busy = panel[5219];
    enter = panel[20];
    account = panel[30];
    server = panel[40];
    news = panel[50];
    serverPanel = panel[53];
    serverList = Rows(serverPanel["4445/51"], serverPanel["4445/50"]);
    noticePanel = panel[30000];
    ground = addPicture(panel, "background/login_map.png", {960, 540}, 1.4f);
    ground->setZ(-1);

    // Hidden until enterGame() has both lists to show.
    for (const View& button : {enter, account, server, news}) button.hide();
    // The first two are the confirm button of the server list and the button of the notice panel;
    // touchbutton() tells all six apart.
    for (const char* path : {"53/4720", "30000/50", "20", "30", "40", "50"})
        panel[path]->onTouch(this, &UI_Login::touchbutton);

    // The object outlives its layout, so each new layout has to start from cleared flags.
    logInPending = gameLoaded = startMenuShown = serversReady = noticesReady = false;
    retries = retryTicks = 0;
}

void UI_Login::showmenu() { show(); }

void UI_Login::endmenu() {
    unload();
    eng::textures::dropUnused();
}

void UI_Login::loginsuccess() {
    unload();
    eng::textures::drop("background/login_map.png");
    eng::textures::dropUnused();
}

void UI_Login::newusercallback() {
    load();
    // Empties the handle as well as removing the widget, so that later checks of startMenu see
    // that it is gone.
    std::exchange(startMenu, {}).remove();
    UI_NewUser::getInstance()->playnewuser();
}

void UI_Login::reconnectmode() {
    // existing() is asked rather than getInstance(), and the screens are closed just when they are
    // loaded.
    if (UI_Quest* quests = UI_Quest::existing(); quests && quests->isLoaded()) quests->closequestlayout();
    if (UI_Battle* battle = UI_Battle::existing(); battle && battle->isLoaded()) battle->closebattlelayout();
    UI_Loading::getInstance()->showmenu(true);
}

// -- Start menu

void UI_Login::runstartmenu() {
    // Called every tick, so startMenuShown lets the menu be built once for each layout, and not
    // before the opening has finished.
    if (!ui || startMenuShown || !CommmonOp::getInstance()->openingFinished) return;
    startMenuShown = true;
    showstartmenu();
}

void UI_Login::showstartmenu() {
    UI_Setting::getInstance()->ChangeBGM(1);
    startMenu = eng::make<eng::ImageView>();
    startMenu->setName("startmenu");
    panel->addChild(startMenu.widget());
    // The rest of the menu follows when the pulse of the background has ended.
    ground->play(seq({pulse(ground), call([this] { startmenucallback1(); })}));
    auto* title = addPicture(startMenu, "loading/logo.png", {960, 540}, 1.4f);
    title->play(pulse(title));
    addPicture(startMenu, "loading/flash.png", {1024, 600}, 3, 0)->play(seq({fadeIn(0.2f), fadeOut(0.2f)}));
    for (const char* file : {"effect/start1.plist", "effect/start2.plist"})
        if (auto* particles = eng::make<eng::Particles>(file)) {
            particles->setPos({1024, 768});
            startMenu->skin()->addChild(particles);
        }
}

void UI_Login::startmenucallback1() {
    if (!startMenu) return;
    // Builds a new action for each picture that glows. The fadeTo of eng::act is named in full
    // because this file has its own.
    const auto glow = [] { return forever(seq({fadeIn(0.75f), eng::act::fadeTo(0.75f, 150)})); };
    addPicture(startMenu, "loading/line.png", {960, 410.4f}, 0.8f, 0)->play(glow());
    auto* light = addPicture(startMenu, "loading/light.png", {960, 410.4f}, 0.8f, 0);
    light->play(glow());
    light->play(forever(rotateBy(1.5f, 10)));
    // The resource check waits until the menu stands, as its progress is shown there.
    UpdateManager::getInstance()->checkCompleteResources();
}

void UI_Login::setLoadingProgress(int percent) {
    bar.show();
    UI_Loading::fill(bar, percent);
    bar[5803].text(std::to_string(percent) + "%");
}

void UI_Login::showUpdateState(const std::string& state, bool withProgress) {
    bar[5803].show(withProgress);
    bar[5334].text(state);
}

void UI_Login::CallUpdateManager() { UpdateManager::getInstance()->UpdateResources(); }

void UI_Login::updateSuccess() {
    if (!startMenu) return;
    bar.hide();
    // giveButtonsBack() comes here again, and the old button no longer takes touches after its
    // tap; it is replaced, not doubled.
    if (auto* before = startMenu->child("startgame")) before->detach();
    auto* start = eng::make<eng::Button>();
    start->setName("startgame");
    start->load("loading/startgame.png", "loading/startgame2.png");
    start->setPos({960, 172.8f});
    start->setOpacity(0);
    start->play(fadeIn(0.2f));
    start->onTouch(this, &UI_Login::touchstart);
    startMenu->addChild(start);
}

void UI_Login::touchstart(eng::Widget* sender, int event) {
    if (event != eng::Ended) return;
    // One tap is enough: a second would start the log-in twice.
    sender->setTouch(false);
    touchstartcallback();
}

void UI_Login::touchstartcallback() {
    QV7GameDataSys* data = QV7GameDataSys::GetInstance();
    // Port 0 means that no other account server is set. The entry goes in ahead of
    // InitServerData(), so that it is there first.
    if (accountServer.second) {
        GameServer server;
        server.svip = accountServer.first;
        server.svport = accountServer.second;
        data->InsertGameServerByID(0, server); // the table leaves what is there
    }
    data->InitServerData();
    data->InitArmyData();
    CallLoginSystem();
}

void UI_Login::CallLoginSystem() {
    const std::string user = eng::store::getText("useraccount"), pass = eng::store::getText("userpass");
    // Without a stored account and password the player has to register or sign in. Otherwise the
    // mask stays up until enterGame() takes it away.
    if (user.empty() || pass.empty()) return UI_Register::getInstance()->showMenu();
    hub().DoRequestLoginToken(user, pass);
    UI_Register::getInstance()->setrequestingflag(true);
    UI_Mask::getInstance()->showbigmask();
}

// -- What the account server tells

const UI_Login::Server* UI_Login::getServerByID(int id) const {
    const auto found = servers.find(id);
    return found == servers.end() ? nullptr : &found->second;
}

// emplace keeps the first entry under an id, here and for the notices, so clear the list before
// filling it with newer data.
void UI_Login::addServerList(const Server& server) { servers.emplace(server.id, server); }
void UI_Login::addLoginNoticeList(const LoginNotice& notice) { notices.emplace(notice.number, notice); }

void UI_Login::refreshServerListSuccess() {
    // The two answers may come in either order; the later one opens the log-in. enterGame() clears
    // both flags, so the next refresh needs both again.
    serversReady = true;
    if (noticesReady) enterGame();
}

void UI_Login::refreshLoginNoticeListSuccess() {
    noticesReady = true;
    if (serversReady) enterGame();
}

// -- The layout of the log-in

void UI_Login::enterGame() {
    UI_Mask::getInstance()->hidemask(1);
    hub().DoSetLoginSuccess(false);
    serversReady = noticesReady = false;
    wayIn::stopWaiting();
    // The steps above also count without a layout: mask, flags and waiting are settled even if
    // there is nothing to draw.
    if (!ui) return;

    if (startMenu) {
        // hideLoginLayout() fades the start menu too, so it is brought back here if it isn't fully
        // visible.
        if (startMenu->opacity() < 255) fadeTo(startMenu, true);
        if (auto* start = startMenu->child("startgame")) start->setVisible(false);
    }
    busy.hide();
    for (const View& button : {enter, account, server, news}) {
        button.show(button != news || !notices.empty());
        button->setTouch(true);
        button.usable(true);
        button->setOpacity(0);
        fadeTo(button, true);
    }

    // Has to come before the saved id is read below, since it may change that id.
    findServer();
    if (const Server* chosen = getServerByID(UI_Setting::getInstance()->loadserverid())) {
        describe(*chosen, server);
        // A closed server can be shown but not entered.
        enter.usable(chosen->state != ClosedServer);
    }
}

// The newest stands in for a server that has left the list, until that is back.
void UI_Login::findServer() {
    UI_Setting* settings = UI_Setting::getInstance();
    // Say 7 is saved and the list has 5 and 9: 9 is saved and 7 noted as missed. When 7 is back it
    // is saved again and the note cleared. If 9 goes too, the note stays 7. With nothing chosen
    // yet, the note is 0.
    const int chosen = settings->loadserverid(), missed = chosen ? eng::store::getInt(MissedKey) : 0;
    if (missed && getServerByID(missed)) {
        settings->saveserverid(missed);
        eng::store::setInt(MissedKey, 0);
    } else if (!servers.empty() && !getServerByID(chosen)) {
        // The map is sorted by id, so the last entry has the highest one.
        settings->saveserverid(servers.rbegin()->first);
        eng::store::setInt(MissedKey, missed ? missed : chosen);
    }
}

// Button 40 and the entries of the list say the same of a server.
void UI_Login::describe(const Server& server, View on) const {
    static const struct {
        const char* key;
        eng::Color color;
    } states[] = {{"new", eng::Color::Yellow}, {"hot", eng::Color::Red}, {"close", eng::Color::Grey}};

    on[48].text(std::to_string(server.id) + text("quest", "server"));
    on.text(server.name);
    const View state = on[49];
    // Clears what the view showed for another server; state 1 leaves it blank.
    state.text(" ");
    // The table starts at state 2, so state 3 reads entry 1, "hot". The range check keeps other
    // states from indexing outside it.
    if (server.state >= 2 && server.state <= ClosedServer) {
        state.text(text("quest", states[server.state - 2].key));
        state.color(states[server.state - 2].color);
    }
    on[4719].show(server.pn != 0);
}

void UI_Login::hideLoginLayout() {
    fadeTo(startMenu, false);
    for (const View& button : {enter, account, server, news}) {
        fadeTo(button, false);
        // Off during the fade, so that no second button can be tapped; enterGame() turns touch on
        // again.
        button->setTouch(false);
    }
}

void UI_Login::touchbutton(eng::Widget* sender, int event) {
    if (event != eng::Ended) return;
    if (enter == sender) {
        hideLoginLayout();
        // Waits as long as the fade lasts, 0.5 seconds by default.
        later(0.5f, [this] { DoLogin(); });
    } else if (account == sender) {
        UI_Register::getInstance()->showMenu();
    } else if (server == sender) {
        showserverlists();
    } else if (news == sender) {
        showNotice(1);
        UI_Commonbg::getInstance()->show3rdmenubg(noticePanel);
        hideLoginLayout();
    } else if (sender->parent() == noticePanel.widget()) {
        showNotice(noticeShown + 1);
    } else {
        confirmServer();
    }
}

void UI_Login::showNotice(int number) {
    const auto notice = notices.find(number);
    noticePanel.show(notice != notices.end());
    // A number that isn't there ends the reading. With notices 1 and 2, the tap on the second asks
    // for 3, the panel closes and the log-in returns. They must be numbered without gaps, or those
    // behind a gap stay unread.
    if (notice == notices.end()) return enterGame();
    noticeShown = number;
    noticePanel[10].text(notice->second.title);
    showLongText(noticePanel[40], noticePanel["40/100"], notice->second.text);
}

// -- The list of servers

void UI_Login::showserverlists() {
    initserverlist();
    hideLoginLayout();
    later(0.5f, [this] { showloginlayout(); });
}

void UI_Login::initserverlist() {
    serverList.fill(servers, [this](View row, const auto& entry) {
        describe(entry.second, row);
        // The tag carries the server's id to touchserver() and choose().
        row->setTag(entry.first);
        row->onTouch(this, &UI_Login::touchserver);
    });
    // Comes after the filling, as it sets the picture of each row.
    choose(UI_Setting::getInstance()->loadserverid());
}

void UI_Login::showloginlayout() {
    const View frame = serverPanel[4445];
    frame->setScaleX(0);
    frame->play(scaleTo(0.3f, 1));
    serverPanel.show();
    for (float delay = 0.3f; const View& row : serverList) { // they slide in one after another
        // The final place is noted before the row is moved out to the left. The first row starts
        // after 0.35 seconds, the second after 0.4, when the frame has opened.
        const eng::Point place = row->pos();
        row->setOpacity(0);
        row->setPos({-150, place.y});
        row->play(seq({wait(delay += 0.05f), both({fadeIn(0.8f), moveTo(0.4f, place)})}));
    }
}

void UI_Login::touchserver(eng::Widget* sender, int event) {
    if (event == eng::Ended) choose(sender->tag());
}

void UI_Login::choose(int id) {
    // An id that isn't in the list becomes 0, and confirmServer() then leaves the saved server as
    // it is.
    chosenServer = getServerByID(id) ? id : 0;
    for (const View& row : serverList) row.picture(row->tag() == id ? ChosenRow : Row);
}

void UI_Login::confirmServer() {
    serverPanel.hide();
    if (getServerByID(chosenServer)) {
        selectedServer = chosenServer;
        UI_Setting::getInstance()->saveserverid(chosenServer);
        // The player's own choice ends the wait for a missed server; otherwise findServer() would
        // switch back to that one on its return.
        eng::store::setInt(MissedKey, 0);
    }
    enterGame();
}

// -- The log-in itself

void UI_Login::giveButtonsBack() {
    logInPending = false;
    retries = retryTicks = 0;
    // With a server list the log-in buttons come back; without one the player has to begin at the
    // start button.
    if (!servers.empty()) return enterGame();
    fadeTo(startMenu, true);
    updateSuccess(); // a new start button
}

// The tries may end before the first one goes out: those of a refused log-in count on.
void UI_Login::DoLogin() {
    wayIn::await(wayIn::Player);
    logInPending = true;
    busy.show();
    busy->setOpacity(0);
    // Has to come before the rotation, because fadeTo() stops what the widget is playing.
    fadeTo(busy, true);
    busy->play(forever(rotateBy(2, 360)));
    hub().account = eng::store::getText("useraccount");
    hub().password = eng::store::getText("userpass");
    later(0.1f, [this] {
        // giveButtonsBack() may have run in the meantime; a log-in that has been given up must not
        // touch the connection.
        if (logInPending) loginDelay();
    });
}

void UI_Login::loginDelay() {
    hub().dodisconnect(); // from the account server
    // The game server is called a moment after the disconnect, and again just if the log-in is
    // still pending.
    later(0.1f, [this] {
        if (logInPending) loginDelay2();
    });
}

void UI_Login::loginDelay2() { hub().DoLogin(); }

void UI_Login::run() {
    if (retryTicks++ < RetryTicks) return;
    retryTicks = 0;
    // retries isn't set back by a successful send; giveButtonsBack() and a new layout do that.
    if (retries++ < Retries) {
        hub().DoLogin();
        return;
    }
    hub().dodisconnect(); // a late answer would begin the game
    giveButtonsBack();
    say(msg::NoAnswer);
}
