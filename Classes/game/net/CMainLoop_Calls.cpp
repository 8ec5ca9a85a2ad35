/*
 * Fills dataCalls and netCalls, the tables of functions by which the data and net layers reach the
 * screens, the map and the hub. InitMainLoop fills both, and must do so before anything calls
 * through them. The lambdas stored there capture nothing and look up the hub or a screen anew at
 * each call, so they stay valid when restartGame deletes the map. Questions about the map get a
 * default while there is none.
 */
#include "MainScene.h"
#include "game/data/DataCalls.h"
#include "game/data/cells.h"
#include "game/map/CMap.h"
#include "game/map/SearchRoad.h"
#include "game/net/CMainLoop.h"
#include "game/net/NetCalls.h"
#include "game/net/then.h"
#include "game/presenter/Answers.h"
#include "game/ui/HUD.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/order.h"
#include "game/ui/kit/say.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/UI_NewUser.h"

// What the floors below ask of the screens, the map and the hub.

static void fillDataCalls() {
    dataCalls.showMessage = [](int message, int kind) { say(message, kind); };
    dataCalls.askToGiveUp = [](int message, int cell) {
        // message and cell are copied, since the player may answer after this function has
        // returned. giveUp gets true for AskGiveUpCity and false for other messages.
        ask(message, [=] { UIMarch::getInstance()->giveUp(cell, message == msg::AskGiveUpCity); });
    };
    dataCalls.rememberHire = [](int64_t officer, int32_t ability) {
        UI_Warning::getInstance()->paramLong1 = officer;
        UI_Warning::getInstance()->paramLong2 = ability;
    };
    dataCalls.drink = [](int64_t city, int kind, int cost) {
        UI_Warning::getInstance()->paramInt1 = cost;
        UI_Warning::getInstance()->paramInt2 = kind;
        // The values are copied because an order can wait for its turn. Its result is what DoDrink
        // returns.
        order([=] { return hub().DoDrink(city, kind, cost); });
    };
    dataCalls.playSound = [](const char* file) { UI_Setting::getInstance()->PlaySE(file); };
    dataCalls.hideMask = [](int kind) { UI_Mask::getInstance()->hidemask(kind); };
    dataCalls.mapCell = [](int id) {
        const MapCell* cell = hub().map ? hub().map->cell(id) : nullptr;
        // Without a map, or when the map has no such cell, the caller gets a default GridGround
        // and needs no null test.
        if (!cell) return GridGround();
        return GridGround{cell->nLevel, cell->nArea, cell->nBlock != 0, hub().map->getGridType(id)};
    };
    // A width of 0 counts as unknown too, and MapWidth stands in for it.
    dataCalls.mapWidth = [] { return hub().map && hub().map->m_nWidth ? hub().map->m_nWidth : MapWidth; };
    dataCalls.timeOffset = [] { return HUD::getInstance()->timeOffset; };
    dataCalls.sendHelpInfo = [](const std::list<int>& ids) { hub().DoSetHelpInfo({ids.begin(), ids.end()}); };
    dataCalls.setLogoutTime = [](int64_t seconds) { hub().DosetLogoutTime(seconds); };
    dataCalls.refreshPlayerInfo = [] { hub().DoRefreshPlayerInfo(then::Nothing); };
}

static void fillNetCalls() {
    netCalls.handleAnswer = handleAnswer;
    netCalls.sayOffline = [] { hub().DoOffline(); };
    netCalls.selectedServer = [] { return UI_Login::getInstance()->selectedServer; };
    netCalls.findServer = [](int id, NetCalls::Address& address) {
        const UI_Login::Server* server = UI_Login::getInstance()->getServerByID(id);
        // For an unknown id the address stays untouched, so callers must look at the result first.
        if (server) address = {server->ip, server->port};
        return server != nullptr;
    };
    netCalls.enterGame = [] { UI_Login::getInstance()->enterGame(); };
    netCalls.isLoading = [] { return g_pMainScene && g_pMainScene->isLoading; };
    netCalls.isInIntroduction = [] { return !UI_NewUser::getInstance()->isIdle; };
    netCalls.closeMenu = [] { UI_Commonbg::getInstance()->closemenu(false); };
    netCalls.showBigMask = [] { UI_Mask::getInstance()->showbigmask(); };
    netCalls.orderLost = [](bool wentOut) {
        if (hub().hud) sayNoAnswer(wentOut); // not to one who has left the game
    };
    netCalls.focusCell = [](int x, int y) {
        if (hub().map) hub().map->ShowFocusOnPos(x, y);
    };
    // Gives 0 while there is no map.
    netCalls.mapStamp = [] { return hub().map ? hub().map->refreshStamp : 0; };
    netCalls.routeByGroup = [](int x1, int y1, int x2, int y2) {
        return SearchRoad::getInstance()->getGridsByGroup(x1, y1, x2, y2);
    };
    netCalls.routeByEnemy = [](int x1, int y1, int x2, int y2) {
        return SearchRoad::getInstance()->getGridsByEnemy(x1, y1, x2, y2, 1);
    };
    netCalls.routeByPlane = [](int x1, int y1, int x2, int y2) {
        return SearchRoad::getInstance()->getGridsByPlane(x1, y1, x2, y2);
    };
}

int CMainLoop::InitMainLoop() {
    // Both tables are filled before the result 0 is returned; nothing here depends on the map or
    // the HUD being there yet.
    fillDataCalls();
    fillNetCalls();
    return 0;
}
