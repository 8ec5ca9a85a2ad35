/*
 * Keeps the one current battle layer with its mode and state in static fields, and takes a battle
 * from loading to running to idle. A start function picks the layer; once an opening report has
 * come, the layer is set up behind the loading screen, which the timer in Mainloop later takes
 * away. Turns are handed on only if they fit the mode and the fight. Exit clears layer, mode and
 * state together, so an answer that comes late finds no battle to act on.
 */
#include "game/fight/FightSysManager.h"

#include "game/fight/FightSimulator.h"
#include "game/fight/Local_Fight_Center.h"
#include "game/fight/scene/FightQuest.h"
#include "game/fight/scene/FightReplayer.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/kit/kit.h"
#include "game/ui/loading/UI_Loading.h"
#include "game/ui/tutorial/UI_NewGuide.h"
#include "game/ui/tutorial/steps.h"

namespace {

constexpr float LoadingTime = 2.5f, Tick = 0.25f, LongestTick = 0.3f;
constexpr int NormalMusic = 1;

} // namespace

// -- Starting

void FightSysManager::start(Mode mode, FightLayer* layer) {
    curmode = mode;
    curFightlayer = layer;
}

void FightSysManager::StartNormalFight(int64_t fightId) {
    start(Normal, FightLayer::getInstance());
    curFightlayer->StartNewFight(fightId);
}

void FightSysManager::StartQuest(int index) {
    QuestFlag = true;
    start(Quest, FightQuest::GetInstance());
    FightQuest::GetInstance()->StartNewQuest(index);
}

void FightSysManager::StartSimulateFight(std::shared_ptr<FightReport> report) {
    start(Simulated, FightSimulator::getInstance());
    curFightlayer->SetFightReport(std::move(report));
    beginLoading();
    curFightlayer->LoadAndSetup();
}

void FightSysManager::StartReplay(std::shared_ptr<ReplayReport> report) {
    FightReplayer* replayer = FightReplayer::getInstance();
    start(Replaying, replayer);
    replayer->EnterSystem();
    replayer->SetUp(std::move(report));
}

// -- What arrives

void FightSysManager::HandleFightBeginResponse(std::shared_ptr<FightReport> report) {
    if (curmode != Normal && curmode != Quest) return; // the player has left meanwhile
    // Worked out before the report is moved into the layer, because the pointer can't be read
    // after that and the layer's fightId may be a new one.
    const bool isOnScreen = curstate == Running && report->fightId == curFightlayer->fightId;
    curFightlayer->SetFightReport(std::move(report));
    if (isOnScreen) return curFightlayer->refreshInformationNotExpectly();
    curFightlayer->LoadAndSetup();
    beginLoading();
}

void FightSysManager::HandleFinishFightStepResponse(Turninfo* turn) {
    const bool fromServer = curmode == Normal || curmode == Quest;
    // A local turn is taken without comparing ids; a server's turn must bear the id of the fight
    // in hand.
    if (curmode == Simulated || (fromServer && turn->fightId == curFightlayer->fightId))
        curFightlayer->SetAction(turn);
}

// Also behind the loading screen: a battle may end there.
bool FightSysManager::showsFight(int64_t fightId) {
    return curFightlayer && curFightlayer->isLoaded() && curFightlayer->fightId == fightId;
}

// -- Running

void FightSysManager::Mainloop(float dt) {
    // The layer also runs while it loads, so a battle can go on behind the loading screen.
    if (curFightlayer && curmode != Replaying && curstate != Idle) curFightlayer->Run(dt);
    if (curstate != Loading) return;
    // A frame over 0.3 s counts as 0.25 s, so one long halt can't use up the loading time: ten
    // such frames make exactly 2.5, and the eleventh ends it.
    f_timer += dt > LongestTick ? Tick : dt;
    if (f_timer > LoadingTime) finishLoading();
}

void FightSysManager::beginLoading() {
    UI_Loading::getInstance()->showmenu(true);
    curstate = Loading;
    f_timer = 0;
}

void FightSysManager::finishLoading() {
    if (curmode == Normal) lesson::show(step::Battlefield);
    if (curmode == Normal || curmode == Simulated) FightLayer::layer->setVisible(true);
    if (curmode == Simulated &&
        Local_Fight_Center::getInstance()->initialType == Local_Fight_Initial_Type::FirstBattle)
        UI_NewGuide::getInstance()->showNewGuide(step::FirstBattle);
    UI_Loading::getInstance()->closemenu();
    curstate = Running;
}

// -- Ending

void FightSysManager::Exit() {
    start(NoFight, nullptr);
    curstate = Idle;
    // The flag holds back the music for one Exit only: the exchange sets it to true again.
    if (std::exchange(NeedChangeBGM, true)) UI_Setting::getInstance()->ChangeBGM(NormalMusic);
    eng::textures::dropUnused();
}

void FightSysManager::EndFromFightsys() {
    QuestFlag = false;
    if (FightLayer::layer) FightLayer::layer->setVisible(false); // the tutorial's battle has no mode
    if (!curFightlayer) return;
    // Both are set before exitSystem, since curFightlayer may be null once the layer has left.
    curFightlayer->endState = FightLayer::DefenderGone;
    curFightlayer->forcedEnd = true;
    NeedChangeBGM = false;
    curFightlayer->exitSystem();
}
