/*
 * Drives the game frame by frame and handles the changes of a session around it: pause, resume,
 * log-in, lost connections and the return to the start. MainLoop serves the log-in screens first
 * and then, unless paused, the map, the presenters, the fights and finally the watch over the
 * mask. The presenters game, fight and chat can be null, so the methods test them or go through
 * made(). Releases and drags are offered to the mini map before the map. Answers from the fight
 * server enter here and go on to FightSysManager, depending on its current mode.
 */
#include "game/net/CMainLoop.h"

#include "MainScene.h"
#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/core/store.h"
#include "engine/gfx/Texture.h"
#include "engine/scene/Node.h"
#include "engine/scene/Stage.h"
#include "game/data/DataCalls.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserGrid.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/cells.h"
#include "game/fight/FightPresenter.h"
#include "game/fight/FightSysManager.h"
#include "game/fight/model/FightReport.h"
#include "game/fight/scene/FightLayer.h"
#include "game/fight/scene/TutorialFightLayer.h"
#include "game/map/CMap.h"
#include "game/map/CMiniMap.h"
#include "game/net/LoginPresenter.h"
#include "game/net/then.h"
#include "game/ui/HUD.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/city/army/UI_CityDefence.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/group/chat/ChatPresenter.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/kit/CommmonOp.h"
#include "game/ui/kit/say.h"
#include "game/ui/kit/turn.h"
#include "game/ui/loading/UI_Loading.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/UI_NewUser.h"
#include "game/ui/start/UI_Register.h"
#include "game/ui/start/wayIn.h"
#include "game/ui/tutorial/UI_NewGuide.h"

namespace {

// Compared with the sum of dt, and must be exceeded: a sum of exactly 5 still waits.
constexpr float MaskPatience = 5;
// The result of getGridType for which DoClickGrid refreshes the map instead of sending the click.
constexpr int CityCell = 1;

// A tap on the map that met another request or a log-in follows its answer, before the screens ask for more.
void sendWaitingTap() {
    UIMarch* march = UIMarch::existing();
    // Both flags are needed, because DoClickGrid would put the tap back into waitingTap while
    // either is missing.
    if (!march || !hub().game || !hub().game->ready || !hub().game->loggedIn) return;
    // Emptied before the call, since DoClickGrid may store the cell again; clearing it afterwards
    // would lose that tap.
    const int cell = std::exchange(march->waitingTap, UIMarch::NoCell);
    if (cell != UIMarch::NoCell) hub().DoClickGrid(cell);
}

} // namespace

int CMainLoop::MainLoop(float dt) {
    UI_Login::getInstance()->runstartmenu();
    wayIn::run(dt);
    UI_Register* registration = UI_Register::getInstance();
    // Stands before the test of paused, so the countdown goes on during a pause.
    if (registration->countsDown) registration->runGetCode();
    if (paused) return 0;

    if (map) map->Run(dt);
    if (game) game->Run(dt);
    // Follows game->Run, so that a change of ready or loggedIn made there counts in the same
    // frame.
    sendWaitingTap();
    if (fight) fight->Run(dt);
    if (chat) chat->Run(dt);
    if (hud) hud->Run(dt);
    if (TutorialFightLayer* tutorial = TutorialFightLayer::existing()) tutorial->Run(dt);
    UI_Loading::getInstance()->update();
    FightSysManager::Mainloop(dt);
    // Comes last, so a mask taken down earlier in this frame no longer adds to the waiting time.
    CheckReconnectByMask(dt);
    return 0;
}

// Closes the connections but keeps the presenters, which resume can then reconnect.
int CMainLoop::pause() {
    paused = true;
    if (game) game->Disconnect();
    if (fight) fight->Disconnect();
    if (chat) chat->Disconnect();
    return 1;
}

int CMainLoop::resume() {
    paused = false;
    // A presenter that isn't logged in has no session to resume, and 0 tells the caller so.
    if (game && !game->loggedIn) return 0;
    made(game).Reconnect(true);
    made(fight).Reconnect(true);
    return 1;
}

void CMainLoop::OnVideoEnd() {
    CommmonOp::FinishOpeningAnimation();
    UI_Login::getInstance()->showmenu();
}

void CMainLoop::restartGame(bool forgetAccount) {
    // Has to come first: DoOffline reads the player's id, which is gone once QV7UserDataSys is
    // destroyed below.
    DoOffline();
    if (forgetAccount) {
        eng::store::setText("useraccount", "");
        eng::store::setText("userpass", "");
        eng::store::setInt("serverid", 0);
    }
    UI_Commonbg::getInstance()->closemenu(false);
    QV7GameDataSys::GetInstance()->cleanGameData();
    if (HUD::existing() && HUD::existing()->isLoaded()) {
        if (map) map->cleanMap();
        if (miniMap) {
            miniMap->Pause(true);
            miniMap->rebuildAfterJump = false;
        }
    }
    if (UI_Login::existing() && UI_Login::existing()->isLoaded()) UI_Login::existing()->endmenu();
    UI_NewUser::getInstance()->closemenu();
    UI_NewGuide::getInstance()->closemenu();
    UI_Register::getInstance()->closeMenu();
    FightSysManager::EndFromFightsys();
    Screen::endAll();
    wayIn::beginAnew();
    reconnectsByMask = false;
    QV7UserDataSys::Destroy();
    // The member is null before the destructor runs, so code called from there that looks at
    // hub().map finds no half-destroyed map.
    delete std::exchange(map, nullptr);
    // Only the pointer is dropped. Its being null also keeps netCalls.orderLost silent after the
    // player has left.
    hud = nullptr;
    updateFinished = false;
    citiesToRefresh.clear();
    // This presenter stays and is put back to its state before a first log-in; a false loggedIn
    // also makes resume do nothing.
    if (game) {
        game->Disconnect();
        game->loggedIn = game->tokenReceived = false;
        game->firstRefresh = game->firstLogin = true;
        game->logoutTime = 0;
    }
    // These two speak for the player who has left.
    if (fight) std::exchange(fight, {})->Disconnect();
    // The member is empty before Disconnect begins, while the temporary keeps the presenter alive
    // until the end of the statement.
    if (chat) std::exchange(chat, {})->Disconnect();
    eng::textures::dropUnused();
    if (g_pMainScene) g_pMainScene->initGame();
    if (eng::Stage::scene()) eng::Stage::scene()->removeChild(MainScene::GrassTag);
}

int CMainLoop::ProcTouchDownEvent(eng::Node* sender, eng::Point at) {
    if (map) map->ProcTouchDownEvent(sender, at);
    return 0;
}

int CMainLoop::ProcHoldEvent(eng::Node* sender, eng::Point at) {
    if (map) map->ProcHoldEvent(sender, at);
    return 0;
}

int CMainLoop::ProcReleaseEvent(eng::Node* sender, eng::Point at) {
    // A result other than 0 means that the mini map took the touch, and the map must not react to
    // it too.
    if (const int taken = miniMap ? miniMap->ProcReleaseEvent(sender, at) : 0) return taken;
    if (map) map->ProcReleaseEvent(sender, at);
    return 0;
}

int CMainLoop::ProcDragEvent(eng::Node* sender, eng::Point at, eng::Point before) {
    if (const int taken = miniMap ? miniMap->ProcDragEvent(sender, at, before) : 0) return taken;
    if (map) map->ProcDragEvent(sender, at, before, 0);
    return 0;
}

int CMainLoop::DoLogin(const std::string& account, const std::string& password) {
    return made(game).Login(account, password, false);
}

int CMainLoop::DoLogin() { return DoLogin(account, password); }

int CMainLoop::DoReconnet(bool flag) { return made(game).Reconnect(flag); }

void CMainLoop::DoReconnectByMask() {
    // A result other than 0 means an attempt is under way, which CheckReconnectByMask settles in a
    // later frame.
    reconnectsByMask = DoReconnet(true);
    if (!reconnectsByMask) ReconnectedByMask(); // no server is known
}

// Gives the player the screen back, or asks him what to do when it wasn't the first time.
void CMainLoop::ReconnectedByMask() {
    UI_Mask* mask = UI_Mask::getInstance();
    reconnectsByMask = false;
    if (!game->connection || !game->connection->IsUsable()) {
        // The first failure stays silent: failures goes from 0 to 1 and the mask stays up. The
        // next one finds 1 and asks the player.
        if (mask->failures++) say(msg::AskReconnect, Question);
        return;
    }
    mask->hidemask(1);
    mask->failures = 0;
    if (hud && hud->isRunning) UI_City::getInstance()->requestPending = false;
}

// A mask that stays up means that an answer is missing: try once by ourselves, then ask the player. An order
// that waits for its turn has no answer to miss yet, and gives up by itself.
void CMainLoop::CheckReconnectByMask(float dt) {
    // Waits while the connection is still opening; after that the attempt has either succeeded or
    // failed.
    if (reconnectsByMask && !(game->connection && game->connection->IsOpening())) ReconnectedByMask();
    UI_Mask* mask = UI_Mask::getInstance();
    const bool waits = mask->isShown() && !orderWaits() && !wayIn::holdsThePlayer() && !reconnectsByMask;
    // Only an unbroken wait counts: after 4 on the sum, one frame in which an order waits for its
    // turn sets it back to 0.
    mask->waited = waits ? mask->waited + dt : 0;
    if (mask->waited <= MaskPatience) return;
    // Without this the question would come again in the next frame.
    mask->waited = 0;
    if (mask->failures > 0) return say(msg::AskReconnect, Question);
    DosetLogoutTime(eng::clk::sec());
    DoReconnectByMask();
}

int CMainLoop::DoLoginChat() {
    // The result is 1 even when the chat can't be reached, so callers learn nothing from it.
    if (!made(chat).Connect2Chat()) return 1;
    const UserSelfInfo& self = *QV7UserDataSys::GetInstance()->GetSelfInfo();
    const int server = UI_Setting::getInstance()->loadserverid();
    if (self.heldClub && self.getPlayerClubID() > 0)
        chat->LoginChat(server, self.getPlayerNick(), self.getPlayerClubID(), self.getClubName(), hostToken,
                        self.getClubPos());
    else
        chat->LoginChat(server, self.getPlayerNick(), 0, "", hostToken, 1);
    return 1;
}

int CMainLoop::DoOffline() {
    // An id of 0 means that no player is loaded, so there is nobody to sign off.
    if (!QV7UserDataSys::GetInstance()->GetSelfInfo()->getPlayerID()) return 0;
    if (UI_CityDefence* page = UI_CityDefence::existing()) page->leaveGame();
    if (game) game->Offline();
    if (chat) chat->ChatOffline();
    return 0;
}

void CMainLoop::dodisconnect() {
    if (game) game->Disconnect();
}

void CMainLoop::sdkLoginCallback(const std::string& user, const std::string& access) {
    eng::logLine("uid = %s", user.c_str());
    account = user;
    password = access;
    DoRequestLoginToken(user, access);
    UI_Register* registration = UI_Register::getInstance();
    registration->setrequestingflag(true);
    const int kind = UI_Login::getInstance()->signInKind;
    if (kind == UI_Login::FacebookSignIn || kind == UI_Login::GoogleSignIn) registration->tokenSource = 1;
}

void CMainLoop::sdkLoginFailed() { UI_Register::getInstance()->loginFailed(); }

int CMainLoop::DoClickGrid(int cell) {
    UserGrid* grid = QV7UserDataSys::GetInstance()->GetUserGridByID(cell);
    UIMarch* march = UIMarch::getInstance();
    march->onclickgrid();
    if (game && !game->loggedIn) march->waitingTap = cell;
    if (grid && map) {
        // The type is taken from the map before it is tested, so the choice below doesn't rest on
        // an older value.
        grid->type = map->getGridType(cell);
        if (grid->type == CityCell) {
            map->ShowFocusOnPos(cellX(cell), cellY(cell));
            const UserCity* city = QV7UserDataSys::GetInstance()->GetCurrentCity();
            // Without a current city the region is 0.
            return DoRefreshMapInfo(city ? city->region : 0, cell, 0, true, then::TappedCell);
        }
    }
    if (game && !game->ready) march->waitingTap = cell;
    return game ? game->ClickGrid(cell) : 0;
}

int CMainLoop::DoBuildCity(int kind, int x, int y, const std::string& name, int other) {
    if (!game) return 1;
    // The presenter wants other before name, the reverse of this method. The map is brushed below
    // without looking at the result.
    game->BuildCity(kind, x, y, other, name);
    if (map) map->BrushWithSingleIndex(101, x, y, 1, 0, 4);
    return 1;
}

int CMainLoop::onFightBeginResponse(std::shared_ptr<FightReport> report) {
    if (report->isAvailableFightReport()) {
        FightSysManager::SetOpeningQuestFight(false);
        FightSysManager::HandleFightBeginResponse(report);
        return 1;
    }
    if (FightSysManager::curmode == FightSysManager::Simulated ||
        FightSysManager::curmode == FightSysManager::Replaying)
        return 0; // the player has turned to another battle meanwhile
    // An unusable report for an opening quest asks for the same campaign again, by the index that
    // DoFightCampaignOpen stored.
    if (FightSysManager::GetOpeningQuestFight()) {
        DoFightCampaignOpen(FightSysManager::GetQuestIndex());
        return 1;
    }
    say(msg::BattleCannotOpen, Information);
    // Back to Idle with the loading screen and the mask closed, or the player would stay locked
    // behind them.
    FightSysManager::curstate = FightSysManager::Idle;
    DoRefreshIntelligence(then::Intelligence);
    UI_Loading::getInstance()->closemenu();
    UI_Mask::getInstance()->closeanymenu(0);
    return 0;
}

int CMainLoop::onFinishFightStepResopnse(Turninfo* turn) {
    // In other modes the turn is ignored, as it doesn't belong to the battle on the screen; the
    // result is 1 all the same.
    if (FightSysManager::curmode == FightSysManager::Normal ||
        FightSysManager::curmode == FightSysManager::Quest)
        FightSysManager::HandleFinishFightStepResponse(turn);
    return 1;
}

int CMainLoop::onDiamondEnd(int64_t fightId, int64_t value) {
    // An answer for another battle than the one shown is dropped.
    if (fightLayer && fightLayer->fightId == fightId) fightLayer->ReceiveDiamondend(value);
    return 1;
}

void CMainLoop::DoBuyProductSuccess() { UI_Setting::getInstance()->buyProductSuccessCallBack(); }
