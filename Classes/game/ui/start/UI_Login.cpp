#include "game/ui/start/UI_Login.h"

#include "engine/engine.h"
#include "game/data/LangTable.h"
#include "game/data/QV7GameDataSys.h"
#include "game/net/CMainLoop.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/CommmonOp.h"
#include "game/ui/kit/say.h"
#include "game/ui/start/UI_NewUser.h"
#include "game/ui/start/UI_Register.h"
#include "game/ui/start/UpdateManager.h"

#include <algorithm>

using namespace eng::act;

namespace {

constexpr char Row[] = "unselect_roll1_bg.png", ChosenRow[] = "select_roll1_bg.png";
constexpr float RowHeight = 120, ListWidth = 1200;
constexpr int ClosedServer = 4;
constexpr int RetryTicks = 12, Retries = 2;

std::string text(const char* key) { return LangTable::getInstance()->getString("quest", key); }

// Grows once by a tenth and comes back.
eng::Action* pulse(const eng::Node* node) {
    return sineOut(seq({scaleTo(1, node->scale() * 1.1f), scaleTo(1, node->scale())}));
}

eng::ImageView* addPicture(eng::Widget* to, const char* file, eng::Point at, float scale, int opacity = 255) {
    auto* picture = eng::make<eng::ImageView>();
    picture->load(file);
    picture->setPos(at);
    picture->setScale(scale);
    picture->setOpacity(opacity);
    to->addChild(picture);
    return picture;
}

void fadeTo(eng::Widget* widget, bool in, float seconds = 0.5f) {
    widget->stop();
    widget->play(in ? fadeIn(seconds) : fadeOut(seconds));
}

} // namespace

// -- Life of the screen

void UI_Login::initcontrols() {
    panel = root->need<eng::Widget>("57");
    bar = panel->need<eng::LoadingBar>("10");
    busy = panel->need<eng::Widget>("5219");
    enter = panel->need<eng::Button>("20");
    account = panel->need<eng::Button>("30");
    server = panel->need<eng::Button>("40");
    news = panel->need<eng::Button>("50");
    serverPanel = panel->need<eng::Widget>("53");
    serverList = serverPanel->need<eng::ScrollView>("4445/51");
    entry = serverPanel->need<eng::Button>("4445/50");
    noticePanel = panel->need<eng::Widget>("30000");
    ground = addPicture(panel, "background/login_map.png", {960, 540}, 1.4f);
    ground->setZ(-1);

    entry->setVisible(false);
    for (eng::Widget* button : {enter, account, server, news}) button->setVisible(false);
    for (const char* path : {"53/4720", "30000/50", "20", "30", "40", "50"})
        panel->need<eng::Button>(path)->onTouch(this, &UI_Login::touchbutton);

    startMenu = nullptr;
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
    if (startMenu) startMenu->detach();
    startMenu = nullptr;
    UI_NewUser::getInstance()->playnewuser();
}

// -- Start menu

void UI_Login::runstartmenu() {
    if (!root || startMenuShown || !CommmonOp::getInstance()->openingFinished) return;
    startMenuShown = true;
    showstartmenu();
}

void UI_Login::showstartmenu() {
    UI_Setting::getInstance()->ChangeBGM(1);
    startMenu = eng::make<eng::ImageView>();
    startMenu->setName("startmenu");
    panel->addChild(startMenu);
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
    const auto glow = [] { return forever(seq({fadeIn(0.75f), eng::act::fadeTo(0.75f, 150)})); };
    addPicture(startMenu, "loading/line.png", {960, 410.4f}, 0.8f, 0)->play(glow());
    auto* light = addPicture(startMenu, "loading/light.png", {960, 410.4f}, 0.8f, 0);
    light->play(glow());
    light->play(forever(rotateBy(1.5f, 10)));
    UpdateManager::getInstance()->checkCompleteResources();
}

void UI_Login::setLoadingProgress(int percent) {
    if (!root) return;
    bar->setVisible(true);
    bar->setPercent(percent);
    auto* marker = bar->need<eng::Widget>("2");
    marker->setPos({std::min(float(percent) / 100 - 0.48f, 0.5f) * bar->size().w, marker->pos().y});
    bar->need<eng::Label>("5803")->setText(std::to_string(percent) + "%");
}

void UI_Login::showUpdateState(const std::string& state, bool withProgress) {
    if (!root) return;
    bar->need<eng::Label>("5803")->setVisible(withProgress);
    bar->need<eng::Label>("5334")->setText(state);
}

void UI_Login::updateSuccess() {
    if (!startMenu) return;
    bar->setVisible(false);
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
    QV7GameDataSys* data = QV7GameDataSys::GetInstance();
    if (accountServer.second) {
        GameServer server;
        server.svip = accountServer.first;
        server.svport = accountServer.second;
        data->Insert(0, server); // the table leaves what is there
    }
    data->InitServerData();
    data->InitArmyData();
    sender->setTouch(false);
    CallLoginSystem();
}

void UI_Login::CallLoginSystem() {
    const std::string user = eng::store::getText("useraccount"), pass = eng::store::getText("userpass");
    if (user.empty() || pass.empty()) return UI_Register::getInstance()->showMenu();
    hub().DoRequestLoginToken(user, pass);
    UI_Register::getInstance()->setrequestingflag(true);
}

// -- What the account server tells

const UI_Login::Server* UI_Login::getServerByID(int id) const {
    const auto found = servers.find(id);
    return found == servers.end() ? nullptr : &found->second;
}

void UI_Login::addServerList(const Server& server) { servers.emplace(server.id, server); }
void UI_Login::addLoginNoticeList(const LoginNotice& notice) { notices.emplace(notice.number, notice); }

void UI_Login::refreshServerListSuccess() {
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
    if (!root) return;

    if (startMenu) {
        if (startMenu->opacity() < 255) fadeTo(startMenu, true);
        if (auto* start = startMenu->child("startgame")) start->setVisible(false);
    }
    busy->setVisible(false);
    for (eng::Button* button : {enter, account, server, news}) {
        button->setVisible(button != news || !notices.empty());
        button->setTouch(true);
        button->setUsable(true);
        button->setOpacity(0);
        fadeTo(button, true);
    }

    UI_Setting* settings = UI_Setting::getInstance();
    if (!settings->loadserverid()) settings->saveserverid(servers.empty() ? 0 : servers.rbegin()->first);
    if (const Server* chosen = getServerByID(settings->loadserverid())) {
        describe(*chosen, server);
        enter->setUsable(chosen->state != ClosedServer);
    }
}

// Button 40 and the entries of the list say the same of a server.
void UI_Login::describe(const Server& server, eng::Button* on) const {
    static const struct {
        const char* key;
        eng::Color color;
    } states[] = {{"new", eng::Color::Yellow}, {"hot", eng::Color::Red}, {"close", eng::Color::Grey}};

    on->need<eng::Label>("48")->setText(std::to_string(server.id) + text("server"));
    on->setTitle(server.name);
    auto* state = on->need<eng::Label>("49");
    state->setText(" ");
    if (server.state >= 2 && server.state <= ClosedServer) {
        state->setText(text(states[server.state - 2].key));
        state->setColor(states[server.state - 2].color);
    }
    on->need<eng::Widget>("4719")->setVisible(server.pn != 0);
}

void UI_Login::hideLoginLayout() {
    if (!root) return;
    if (startMenu) fadeTo(startMenu, false);
    for (eng::Button* button : {enter, account, server, news}) {
        fadeTo(button, false);
        button->setTouch(false);
    }
}

void UI_Login::touchbutton(eng::Widget* sender, int event) {
    if (event != eng::Ended) return;
    if (sender == enter) {
        hideLoginLayout();
        root->play(after(0.5f, [this] { DoLogin(); }));
    } else if (sender == account) {
        UI_Register::getInstance()->showMenu();
    } else if (sender == server) {
        showserverlists();
    } else if (sender == news) {
        showNotice(1);
        UI_Commonbg::getInstance()->show3rdmenubg(noticePanel);
        hideLoginLayout();
    } else if (sender->parent() == noticePanel) {
        showNotice(noticeShown + 1);
    } else {
        confirmServer();
    }
}

void UI_Login::showNotice(int number) {
    const auto notice = notices.find(number);
    noticePanel->setVisible(notice != notices.end());
    if (notice == notices.end()) return enterGame();
    noticeShown = number;
    noticePanel->need<eng::Label>("10")->setText(notice->second.title);
    auto* list = noticePanel->need<eng::ScrollView>("40");
    auto* label = list->need<eng::Label>("100");
    const float width = 672, view = 440;
    const float height =
        eng::fonts::measure(notice->second.text, label->font(), label->fontSize(), {width, 0}).h;
    label->setText(notice->second.text);
    label->setArea({width, std::max(view, height)});
    list->setInnerSize(label->size());
    label->setPos({label->anchor().x * width, label->anchor().y * label->size().h});
    list->toTop();
}

// -- The list of servers

void UI_Login::showserverlists() {
    initserverlist();
    hideLoginLayout();
    root->play(after(0.5f, [this] { showloginlayout(); }));
}

void UI_Login::initserverlist() {
    serverList->removeChildren();
    serverList->setInnerSize({ListWidth, RowHeight * float(servers.size()) + 20});
    chosenServer = 0;
    float y = serverList->innerSize().h + 40;
    for (const auto& [id, server] : servers) {
        auto* row = static_cast<eng::Button*>(entry->clone());
        describe(server, row);
        row->setTag(id);
        row->setVisible(true);
        row->setPos({ListWidth / 2, y -= RowHeight});
        row->onTouch(this, &UI_Login::touchserver);
        serverList->addChild(row);
    }
    choose(UI_Setting::getInstance()->loadserverid());
}

void UI_Login::showloginlayout() {
    auto* frame = serverPanel->need<eng::Widget>("4445");
    frame->setScaleX(0);
    frame->play(scaleTo(0.3f, 1));
    serverPanel->setVisible(true);
    for (int i = 1; auto* row = serverList->child<eng::Button>(i); ++i) { // they slide in one after another
        const float y = serverList->innerSize().h - RowHeight * float(i) + 40;
        row->setOpacity(0);
        row->setPos({-150, y});
        row->play(after(0.3f + 0.05f * float(i), [=] {
            row->play(fadeIn(0.8f));
            row->play(moveTo(0.4f, {ListWidth / 2, y}));
        }));
    }
}

void UI_Login::touchserver(eng::Widget* sender, int event) {
    if (event == eng::Ended) choose(sender->tag());
}

void UI_Login::choose(int id) {
    if (auto* before = serverList->child<eng::Button>(chosenServer)) before->load(Row);
    auto* row = serverList->child<eng::Button>(id);
    chosenServer = row ? id : 0;
    if (row) row->load(ChosenRow);
}

void UI_Login::confirmServer() {
    serverPanel->setVisible(false);
    if (getServerByID(chosenServer)) {
        selectedServer = chosenServer;
        UI_Setting::getInstance()->saveserverid(chosenServer);
    }
    enterGame();
}

// -- The log-in itself

void UI_Login::DoLogin() {
    logInPending = true;
    busy->setVisible(true);
    busy->setOpacity(0);
    fadeTo(busy, true);
    busy->play(forever(rotateBy(2, 360)));
    hub().account = eng::store::getText("useraccount");
    hub().password = eng::store::getText("userpass");
    root->play(seq({wait(0.1f), call([] { hub().dodisconnect(); }), // from the account server
                    wait(0.1f), call([] { hub().DoLogin(); })}));
}

void UI_Login::run() {
    if (retryTicks++ < RetryTicks) return;
    retryTicks = 0;
    if (retries++ < Retries) {
        hub().DoLogin();
        return;
    }
    retries = 0;
    logInPending = false;
    enterGame();
    say(msg::NoAnswer);
}
