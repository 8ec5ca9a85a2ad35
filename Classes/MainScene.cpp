/*
 * Takes the game from its first frame to a running loop and turns raw touches into events for the
 * hub, the map or the city screen. After init has built the layers, two paths run on: update moves
 * the timers and the hub on at each tick, and visit draws the map below the UI layers. The touch
 * handlers count fingers, then share lastPoint, downPoint and the two timers with update, so a
 * long press or a map refresh happens in a later tick and not in the handler that started it. The
 * layers must exist before initGame, which hands them to the hub.
 */
#include "MainScene.h"

#include "engine/engine.h"
#include "game/fight/scene/FightLayer.h"
#include "game/map/CMap.h"
#include "game/map/CMiniMap.h"
#include "game/net/CMainLoop.h"
#include "game/net/Connection.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/UpdateManager.h"

using eng::files::writable;

MainScene* g_pMainScene = nullptr;

namespace {

constexpr float Tick = 0.25f, HoldTime = 0.5f, RefreshDelay = 0.3f;
constexpr float Rested = 0.1f;    // a finger further than this from where it came down has moved the map
constexpr float SlowFinger = 2;   // units between two events
constexpr float PinchOfOne = 300; // units that change the zoom by 1

bool cityShows() { return UI_City::getInstance()->isShown(); }

} // namespace

eng::Scene* MainScene::createScene() {
    auto* scene = eng::make<eng::Scene>();
    g_pMainScene = eng::make<MainScene>();
    scene->addChild(g_pMainScene);
    return scene;
}

// The order matters at the end: buildLayers fills the pointers that initGame passes on to the hub
// and FightLayer, and initGame alone starts the logo. When Layer::init fails, nothing has been set
// up yet.
bool MainScene::init() {
    if (!Layer::init()) return false;
    every(Tick);
    origin = eng::Stage::visibleOrigin();
    eng::Stage::designSize(1920, 1080);
    eng::store::protect({"useraccount", "userpass"});
    Connection::InitNetwork();
    UpdateManager::beginStart();
    setSearchPaths();
    UI_Setting::getInstance()->PreloadSE();
    buildLayers();
    listenTouches();
    hub().InitMainLoop();
    initGame();
    return true;
}

// What an update brought comes before what the game was shipped with.
void MainScene::setSearchPaths() {
    const char* const folders[] = {"scene", "table", "new scene", "officer", "ui_menu"};
    std::vector<std::string> paths;
    for (const char* folder : folders) paths.push_back(writable() + folder);
    paths.push_back(writable());
    paths.insert(paths.end(), std::begin(folders), std::end(folders)); // of the package
    eng::files::setPaths(paths);
}

// The z values count only among brothers. Under rootLayer they run battle 0, reward 5, dialog
// 20000, top 100000, and rootLayer itself lies at 2000, just above the mini map's 1999. The battle
// layer's visibility is also the switch that visit goes by, so it has to start hidden.
void MainScene::buildLayers() {
    const auto layer = [](eng::Node* parent, int z, int tag = -1) {
        auto* made = eng::make<eng::UiLayer>();
        parent->addChild(made, z, tag);
        return made;
    };
    rootLayer = layer(this, 2000);
    topLayer = layer(rootLayer, 100000, TopLayerTag);
    dialogLayer = layer(rootLayer, 20000);
    rewardLayer = layer(rootLayer, 5);
    battleLayer = layer(rootLayer, 0);
    battleLayer->setVisible(false);
}

void MainScene::initGame() {
    stop(); // what is left of a loading or a logo before a restart
    if (logo) logo->detach();
    logo = nullptr;
    // Set again for each start, so that update reports the finished update to the log-in screen
    // once per start. Clearing sceneBuilt likewise lets InitScene load the map anew.
    updateCheckPending = true;
    sceneBuilt = false;
    isLoading = false;
    hub().rootLayer = rootLayer;
    hub().boxLayer = dialogLayer;
    hub().rewardLayer = rewardLayer;
    FightLayer::layer = battleLayer;
    hub().fightLayer = FightLayer::getInstance();
    UI_Warning::getInstance()->LoadWarning();
    play(eng::act::after(0.5f, [this] { StartCompanyLogo(); }));
}

// True once per start, because the timer cancels itself. With ticks of 0.25 passed goes 0.0001,
// 0.2501, 0.5001, so both HoldTime (0.5) and RefreshDelay (0.3) run out at the second tick after
// the start.
bool MainScene::Timer::ranOut(float dt, float after) {
    if (passed <= 0) return false;
    passed += dt;
    if (passed <= after) return false;
    cancel();
    return true;
}

void MainScene::update(float dt) {
    if (hold.ranOut(dt, HoldTime)) hub().ProcHoldEvent(heldSender, lastPoint);
    // ranOut stands first so that the timer moves on, and is used up, even while there is no map.
    if (mapRefresh.ranOut(dt, RefreshDelay) && hub().map) hub().map->ProcRefreshMapEvent(lastPoint);
    hub().MainLoop(dt);
    if (hub().updateFinished && updateCheckPending) {
        updateCheckPending = false;
        UI_Login::getInstance()->updateSuccess();
    }
}

// The map's root is visited by hand before Layer::visit, which puts it under every UI layer. The
// position of the map is moved on even in a battle, when the map isn't drawn. The grass is looked
// up by its tag each time, since it is a child of the scene and isn't there until InitScene has
// run.
void MainScene::visit() {
    CMap* map = hub().map;
    if (map) map->RunPosition();
    if (eng::Node* grass = parent()->child(GrassTag)) grass->setVisible(!battleLayer->visible());
    if (battleLayer->visible()) { // it covers the map and all screens
        // From back to front, in the order of their z values, as this path goes round the sorting
        // of the parent.
        for (eng::UiLayer* layer : {battleLayer, rewardLayer, dialogLayer, topLayer}) layer->visit();
        return;
    }
    if (map && map->m_pRoot) map->m_pRoot->visit();
    if (hub().miniMap) hub().miniMap->Run(0.1f);
    Layer::visit();
}

// Both points start out equal, so a tap without a drag has a distance of 0 and asks for no refresh
// when it ends.
void MainScene::press(const eng::Touch& finger, eng::Node* target) {
    hold.start();
    heldSender = target;
    lastPoint = downPoint = finger.at - origin;
    hub().ProcTouchDownEvent(target, lastPoint);
    if (hub().map) hub().map->stopTracking();
}

// The map asks for what came into view only once the finger rests away from where it came down.
void MainScene::drag(const eng::Touch& finger, eng::Node* target) {
    // Even the smallest move ends the long press. The refresh timer starts anew with each slow
    // event and is cancelled by a fast one: 1 unit since the last event and 40 from downPoint
    // starts it, a next event of 5 units stops it. A finger that then lies still sends no more
    // events, and the timer runs out.
    forgetHold();
    lastPoint = finger.at - origin;
    mapRefresh.cancel();
    if (distance(finger.at, finger.before) < SlowFinger && distance(lastPoint, downPoint) > Rested)
        mapRefresh.start();
    hub().ProcDragEvent(target, lastPoint, finger.before - origin);
}

void MainScene::release(const eng::Touch& finger, eng::Node* target) {
    forgetHold();
    // Measured before lastPoint is overwritten, so it tells how far the last drag had come.
    if (distance(lastPoint, downPoint) > Rested) mapRefresh.start();
    lastPoint = finger.at - origin;
    hub().ProcReleaseEvent(target, lastPoint);
}

// A positive value means that the fingers came together. From 500 units apart to 350 gives 150, so
// ZoomIn gets 0.5; the way back gives -150, and ZoomOut gets 0.5. Neither is handed a negative
// amount.
void MainScene::pinch(const eng::Touch& first, const eng::Touch& second) {
    CMap* map = hub().map;
    if (!map) return;
    const float closed = distance(first.before, second.before) - distance(first.at, second.at);
    eng::logLine("multiple touch test: onTouchesMoved %s, length = %f", closed > 0 ? "zoomin" : "zoomout",
                 closed);
    closed > 0 ? map->ZoomIn(closed / PinchOfOne) : map->ZoomOut(-closed / PinchOfOne);
}

void MainScene::forgetHold() {
    hold.cancel();
    heldSender = nullptr;
}

// severalFingers keeps the last finger of a pinch from dragging the map: after two came down and
// one lifted, fingers is 1 again, but the gesture still counts as one of several.
bool MainScene::oneFinger(const std::vector<eng::Touch*>& touches) const {
    return fingers == 1 && touches.size() == 1 && !severalFingers;
}

void MainScene::onTouchesBegan(const std::vector<eng::Touch*>& touches, eng::TouchInfo* info) {
    fingers += int(touches.size());
    if (fingers > 1) severalFingers = true;
    for (const eng::Touch* touch : touches) press(*touch, info->target);
    if (cityShows() && oneFinger(touches)) UI_City::getInstance()->shareTouchBegan(touches[0]->at);
}

void MainScene::onTouchesMoved(const std::vector<eng::Touch*>& touches, eng::TouchInfo* info) {
    // When only one of two fingers moved, the event holds one touch and neither case applies.
    const bool one = oneFinger(touches), two = fingers == 2 && touches.size() == 2;
    if (cityShows()) {
        if (one) UI_City::getInstance()->shareTouchMoved(touches[0]->at);
        if (two) UI_City::getInstance()->shareTouchesMoved(*touches[0], *touches[1]);
    } else if (two) {
        pinch(*touches[0], *touches[1]);
    } else if (one) {
        eng::logLine("multiple touch test: onTouchesMoved single touch");
        drag(*touches[0], info->target);
    }
}

void MainScene::onTouchesEnded(const std::vector<eng::Touch*>& touches, eng::TouchInfo* info) {
    if (cityShows()) {
        if (oneFinger(touches)) UI_City::getInstance()->shareTouchEnded(touches[0]->at);
    } else {
        eng::logLine("multiple touch test: onTouchesEnded %s end", severalFingers ? "multi" : "single");
        if (!severalFingers) release(*touches[0], info->target);
    }
    // Must come last: oneFinger and severalFingers above still need the count with the lifted
    // fingers in it.
    lift(touches.size());
}

void MainScene::onTouchesCancelled(const std::vector<eng::Touch*>& touches, eng::TouchInfo*) {
    if (cityShows() && oneFinger(touches)) UI_City::getInstance()->shareTouchCanceled(touches[0]->at);
    lift(touches.size());
}

// The handlers for a single finger leave fingers and severalFingers alone, so no pinch can arise
// from them.
bool MainScene::onTouchBegan(eng::Touch* finger, eng::TouchInfo* info) {
    press(*finger, info->target);
    return true;
}

void MainScene::onTouchMoved(eng::Touch* finger, eng::TouchInfo* info) { drag(*finger, info->target); }

void MainScene::onTouchEnded(eng::Touch* finger, eng::TouchInfo* info) { release(*finger, info->target); }

void MainScene::onTouchCancelled(eng::Touch*, eng::TouchInfo*) { forgetHold(); }

void MainScene::menuCloseCallback() { eng::Stage::end(); }

void MainScene::lift(size_t count) {
    // Held at 0, for a lift whose beginning wasn't counted would otherwise leave a negative number
    // and spoil the count of the next gesture.
    fingers = std::max(0, fingers - int(count));
    if (!fingers) severalFingers = false;
    forgetHold();
}
