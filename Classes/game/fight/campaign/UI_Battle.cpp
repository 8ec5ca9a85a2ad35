/*
 * Takes one campaign battle from its briefing to the booking of its result. beginbattle sets
 * battleId and loads the layout, the taps lead through the dialogue to the key point,
 * startbattlefight hands the troops to the local fight centre, and finishBattleFight records the
 * outcome. battleId outlives the layout: the fight, the booking and the step to the next battle
 * still read it after the widgets are unloaded.
 */
#include "game/fight/campaign/UI_Battle.h"

#include "engine/core/store.h"
#include "game/data/formulas/quests.h"
#include "game/fight/Local_Fight_Center.h"
#include "game/fight/campaign/progress.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/map/CMap.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/kit/kit.h"
#include "game/ui/shop/quest/UI_Quest.h"
#include "game/ui/tutorial/UI_LeaveNewbie.h"
#include "game/ui/tutorial/steps.h"

using namespace campaign;

namespace {

std::string foughtKey(int battle) { return "battle" + std::to_string(battle); }

// The HUD and the intelligence system may be absent, hence the checks on both.
void showSurroundings(bool shown) {
    if (HUD* hud = HUD::existing()) hud->widgets().show(shown);
    shown ? UI_Chat::getInstance()->Show() : UI_Chat::getInstance()->Hide();
    if (IntelligenceSystem* intelligence = IntelligenceSystem::GetInstance())
        shown ? intelligence->ShowIntelligenceSmallMenu() : intelligence->HideIntelligenceSmallMenu();
}

} // namespace

const GameBattle* UI_Battle::battle() const { return tables().GetGameBattleByID(battleId); }

void UI_Battle::initcontrols() {
    ui[Cover][Target].onTap([this] {
        ui[Cover][Shortcut].usable(false);
        lesson::touched(ui[Cover][Target], step::BattleTarget);
        beginDialogue();
    });
    ui[Cover][Shortcut].onTap([this] { showFightKeyPoint(); });
    ui[Cover][7].onTap([this] {
        // Closing is what completes a story; for other battles it only takes the layout away.
        if (const GameBattle* shown = battle(); shown && shown->isStory()) finishStory(*shown);
        closebattlelayout();
    });
}

void UI_Battle::beginbattle(int id) {
    opening = false;
    if (id == LastBattle && !lastBattleId) return say(msg::NoCampaignBattle);
    closebattlelayout();
    // LastBattle stands for the remembered number, which was checked above for 0, meaning none
    // known. An id without a table entry ends at the next check but one, with the old briefing
    // already closed.
    battleId = id == LastBattle ? lastBattleId : id;
    if (HUD* hud = HUD::existing()) hud->showcity();
    if (!battle() || !show()) return;
    if (hub().map) hub().map->setZoom(1);
    showSurroundings(false);
    playBriefing(*battle());

    // The shortcut to the key point is offered only for a battle fought before, won or lost, and
    // fades in after four seconds.
    if (battle()->isStory() || !eng::store::getBool(foughtKey(battleId).c_str())) return;
    const View shortcut = ui[Cover][Shortcut];
    later(4, [shortcut] {
        shortcut.show()->setOpacity(0);
        shortcut->play(eng::act::fadeIn(0.5f));
    });
}

void UI_Battle::closebattlelayout() {
    // startbattlefight also comes here with no layout loaded, after a defeat; the surroundings are
    // then left as they are.
    if (!isLoaded()) return;
    unload();
    showSurroundings(true);
    eng::textures::dropUnused();
}

void UI_Battle::openbattlelayout() {
    // Stays set while the server's answer is awaited, until beginbattle clears it.
    opening = true;
    order([] { return hub().DoGetTaskInfo(); });
}

// Takes the number after the highest battle among the completed tasks: with ConditionType 101 and
// 102 done it gives 103. A result other than 0 is kept and returned from then on, until
// setnowbattleid replaces it.
int UI_Battle::getnowbattleid() {
    if (lastBattleId) return lastBattleId;
    for (int id : UI_Quest::getInstance()->battleTasks)
        if (const GameTask* task = tables().GetGameTaskByID(id);
            task && UI_Quest::getInstance()->getTaskComplete(id))
            lastBattleId = std::max(lastBattleId, task->ConditionType + 1);
    return lastBattleId;
}

// -- From the talk to the fight

void UI_Battle::beginDialogue() {
    nextLine = 0;
    showDialogue();
}

void UI_Battle::showDialogue() {
    if (!isLoaded() || !battle()) return;
    const IdList& lines = battle()->dialogue;
    // nextLine moves on even when the table lacks the line, so gaps are skipped. Of three lines
    // with the second missing, two calls show the first and third, and the next call goes past the
    // loop.
    while (nextLine < lines.size())
        if (const GameDialogue* line = tables().GetGameDialogueByID(*std::next(lines.begin(), nextLine++)))
            return UI_Warning::getInstance()->showMessageBox(msg::CampaignTalk, Information, line->dia,
                                                             line->name, line->img);
    endsFirstChapter(battleId) ? UI_LeaveNewbie::getInstance()->showmenu() : showFightKeyPoint();
}

void UI_Battle::showFightKeyPoint() const {
    if (battle())
        UI_Warning::getInstance()->showMessageBox(msg::CampaignKeyPoint, Information, battle()->key,
                                                  text("quest", "keypoint"), "nocommander.png");
}

void UI_Battle::startbattlefight() {
    const GameCampaignTroop* troop = tables().GetGameCampaignTroop(battleId);
    closebattlelayout();
    if (!troop || !(troop->isInTheField() || troop->isForACity())) return;
    Local_Fight_Center* center = Local_Fight_Center::getInstance();
    const fight::Battle sides = fight::campaignBattle(tables(), *troop);
    // The sides must be set first, since the call that starts the fight passes only its kind,
    // origin and weather.
    center->setSides(sides.attacker, sides.defender);
    center->initiallocalfight(troop->isForACity() ? Local_Fight_Type::AttackCity : Local_Fight_Type::Attack,
                              Local_Fight_Initial_Type::Campaign, fight::weather::ofCampaign(battleId));
}

// -- The outcome

void UI_Battle::finishBattleFight(bool won) {
    if (!battle()) return;
    // Noted before the result is looked at, so that a defeat counts as fought too.
    eng::store::setBool(foughtKey(battleId).c_str(), true);
    // Only an open battle is booked; winning a passed one again brings no second reward.
    if (!won || self().getBattleState(battleId) != Open) return;
    hub().DoFinishTask(battle()->task);
    UI_Quest::getInstance()->showreward(battle()->task);
    self().setBattleState(battleId, Passed);
    if (tables().GetGameBattleByID(battleId + 1)) self().setBattleState(battleId + 1, Open);
    if (HUD* hud = HUD::existing()) lesson::pointAt(hud->control(HUD::Commander), step::CommanderButton);
}

void UI_Battle::showBattleEnding() {
    if (battle() && battle()->leadsOn()) beginbattle(battleId + 1);
}

void UI_Battle::finishStory(const GameBattle& story) {
    UI_Quest* quests = UI_Quest::getInstance();
    if (quests->getTaskComplete(story.task) || self().getBattleState(battleId) == Passed) return;
    hub().DoFinishTask(story.task);
    self().setBattleState(battleId, Passed);

    for (const quest::Chapter& next : quest::chaptersOf(self().getPlayerFaction())) {
        // A chapter opens when it follows this story and its opening quest is complete as well.
        if (next.previous != story.task || !quests->getTaskComplete(next.opener)) continue;
        quests->addquest(next.quest);
        self().setBattleState(next.battle, Open);
    }
}
