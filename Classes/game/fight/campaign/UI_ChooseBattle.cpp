/*
 * Shows the campaign's chapters and battles from the battle table, coloured by the player's state
 * in each battle. setBattleList steps through the chapters by their first battle, showChapter
 * fills a panel with a row for each stage, and a tap on a row goes through touchbattle to the
 * detail view. chosenBattle carries the choice from the row to the detail and on to UI_Battle. The
 * list is rebuilt when showmenu brings up the screen, so progress made in a fight appears then.
 */
#include "game/fight/campaign/UI_ChooseBattle.h"

#include "game/data/formulas/quests.h"
#include "game/fight/campaign/UI_Battle.h"
#include "game/fight/campaign/UI_InviteFight.h"
#include "game/fight/campaign/progress.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/figures/colors.h"
#include "game/ui/figures/item.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"

using namespace campaign;

namespace {

enum { Chapters = 10000, Chapter = 1000, Closing = 3000, DetailFrame = 5757, Detail = 20000 };
constexpr char RowPicture[] = "zhanyi/zhanyixuanx.png";

// From this one on, for as long as the table has them.
std::vector<int> battlesFrom(int first, int step) {
    // Stops at the first number the table lacks: with 201, 202 and 203 but no 204, a step of 1
    // gives three battles. A step of battleId(1, 0, 0) goes from chapter to chapter instead. If
    // the first is missing the list is empty.
    std::vector<int> battles;
    for (int id = first; tables().GetGameBattleByID(id); id += step) battles.push_back(id);
    return battles;
}

struct Reward {
    int amount;
    std::string icon; // none for an item
    int item = 0;
};

std::vector<Reward> rewardsOf(const GameBattle& battle) {
    // The way goes from the battle to its task and from the task to the influence that it gives;
    // if either is missing there are no rewards.
    const GameTask* task = tables().GetGameTaskByID(battle.task);
    const GameInfluence* given = task ? tables().GetGameInfluenceByID(task->Reward) : nullptr;
    if (!given) return {};
    std::vector<Reward> rewards = {
        {given->crop, "ui_hud/hud_grain.png"},
        {given->steel, "ui_hud/hud_steel.png"},
        {given->oil, "ui_hud/hud_oil.png"},
        {given->metal, "ui_hud/hud_metal.png"},
        {given->gold, "ui_hud/hud_gold.png"},
        {given->money, "ui_hud/hud_diamond_yellow.png"},
        {given->iarmy ? given->ianum : 0, unitIcon(given->iarmy + self().getPlayerFaction())},
        {given->ihonor, "ui_hud/honor.png"},
        {given->icc, "club/4.png"},
        {given->iitem ? given->iinum : 0, "", given->iitem},
    };
    // The list above names all kinds of reward, with 0 for those not given. Units and items also
    // count as 0 when no kind is set, so the icon worked out for such a unit goes with its entry.
    std::erase_if(rewards, [](const Reward& reward) { return reward.amount == 0; });
    return rewards;
}

int stateOf(int battle) { return self().getBattleState(battle); }

// What a locked chapter opens with.
std::string keyTo(int firstBattle) {
    // The same stage one chapter earlier. If the table has no battle there, the first loop has
    // nothing to check.
    const int before = firstBattle - battleId(1, 0, 0);
    for (int battle : battlesFrom(before, 1))
        if (stateOf(battle) != Passed)
            return text("quest", "chapterafter") + std::to_string(chapterOf(before));
    // Reached only when no battle before is left to pass; then the chapter waits for its opening
    // quest, which is named if the table knows it.
    for (const quest::Chapter& chapter : quest::chaptersOf(self().getPlayerFaction()))
        if (const GameTask* opener = tables().GetGameTaskByID(chapter.opener);
            opener && chapter.battle == firstBattle)
            return text("quest", "chapterquest") + opener->TaskName;
    return "";
}

// A chapter's story is that of its first battle.
void touchinfo(int firstBattle) {
    if (const GameBattle* battle = tables().GetGameBattleByID(firstBattle))
        UI_Info::getInstance()->showinfo(battle->helpid);
}

} // namespace

void UI_ChooseBattle::initcontrols() {
    const View detail = ui[DetailFrame][Detail];
    // Chapter and entry serve as patterns for the rows, so both sets must be ready before
    // setBattleList or setBattleDetail fills them.
    chapters = Rows(ui[Chapters], ui[Chapter], 1);
    rewards = Rows(detail, detail[1010], 10000);
    detail[3000].onTap([detail] { detail.hide(); });
    detail[9000].onTap([this] {
        UI_Commonbg::getInstance()->closemenu(false);
        UI_Battle::getInstance()->beginbattle(chosenBattle);
    });
}

void UI_ChooseBattle::showmenu() {
    if (!show()) return;
    UI_Commonbg::getInstance()->showmenubg(FrameChooseBattle);
    UI_Remind::getInstance()->hideremindbytype(badge::Campaign);
    setBattleList();
}

void UI_ChooseBattle::closemenu() { unload(); }

void UI_ChooseBattle::setBattleList() {
    // Panels are added one by one below, so those of an earlier call have to go first.
    chapters.clear();
    for (int first : battlesFrom(battleId(1, self().getPlayerFaction(), 1), battleId(1, 0, 0)))
        showChapter(chapters.add(), first);
    chapters.add(ui[Closing])["#practice"].onTap([] {
        UI_Commonbg::getInstance()->closemenu(true);
        UI_InviteFight::getInstance()->showMenu();
    });
    // Only now are all panels in, with the closing one last.
    chapters.arrange();
}

void UI_ChooseBattle::showChapter(View panel, int firstBattle) {
    panel[300].text(chapterOf(firstBattle));
    panel[5667].picture("level/choose" + std::to_string(firstBattle / 100) + ".png");
    panel[800].onTap([firstBattle] { touchinfo(firstBattle); });

    const std::vector<int> battles = battlesFrom(firstBattle, 1);
    Rows(panel[400], panel[10]).fill(battles, [this](View row, int battle) { showStage(row, battle); });

    // The first open battle of the chapter, or the end when there is none.
    const auto next = std::ranges::find(battles, Open, stateOf);
    // States of passed, open and locked make the chapter open but not passed; all passed makes it
    // passed, and that is asked first for the title. With neither it shows as not yet open.
    const bool passed = std::ranges::count(battles, Passed, stateOf) == std::ssize(battles),
               open = next != battles.end();
    // The first battle stands for the chapter: while it is locked, the panel says what opens it.
    panel["#waits"].show(stateOf(firstBattle) == Locked)[1].text(keyTo(firstBattle));
    panel.picture(open ? "zhanyi/zhanyi_bg2.png" : "zhanyi/zhanyi_bg.png");
    panel[100].picture(passed ? "zhanyi/zytgword.png" : open ? "zhanyi/zywqtgword.png" : "zhanyi/zywkf.png");
    panel[200].picture(passed ? "zhanyi/zytg.png" : "zhanyi/zywqtg.png");
    // The share of the way to the last row: the third of five battles gives 100 * 2 / 4 = 50. A
    // single battle is left out, as it would divide by 0.
    if (open && battles.size() > 1) // brings it into sight
        panel[400].as<eng::ScrollView>()->toPercent(100.f * float(next - battles.begin()) /
                                                    float(battles.size() - 1));
}

void UI_ChooseBattle::showStage(View row, int battle) {
    const int state = stateOf(battle);
    row->setTag(battle);
    row[1].show(state == Passed);
    row[2].picture(state == Passed ? "zhanyi/boxon.png"
                   : state == Open ? "zhanyi/boxoff.png"
                                   : "zhanyi/locking.png");
    // Needs no check, since battlesFrom lists only battles that the table has.
    row[3].text(tables().GetGameBattleByID(battle)->subname);
    row[4].text(std::to_string(chapterOf(battle)) + "-" + std::to_string(stageOf(battle)));
    row.picture(state == Locked ? "zhanyi/zhanyixuanx3.png" : RowPicture).usable(state != Locked);
    if (state == Locked)
        for (int words : {3, 4}) row[words].color(MuteColor);
    row->onTouch([this, row, battle](eng::Widget*, int event) {
        // Moving keeps the pressed picture; an end or a cancel brings back the normal one. Locked
        // rows have another picture, but they are not usable.
        if (event != eng::Moved) row.picture(event == eng::Began ? "zhanyi/zhanyixuanx2.png" : RowPicture);
        if (event == eng::Ended) touchbattle(battle);
    });
}

void UI_ChooseBattle::touchbattle(int battle) {
    // Set first, because setBattleDetail and the button that begins the battle both read it.
    chosenBattle = battle;
    UI_Commonbg::show3rdmenubg(ui[DetailFrame][Detail].show());
    CommmonOp::ShowSmallLayoutCommon(ui[DetailFrame]);
    setBattleDetail();
}

void UI_ChooseBattle::setBattleDetail() {
    const GameBattle* battle = tables().GetGameBattleByID(chosenBattle);
    if (!battle) return;
    const View detail = ui[DetailFrame][Detail];
    detail[10].text(battle->name);
    detail[2].text(battle->time);
    detail[4].text(battle->subname);
    detail[5639].text(battle->hasTarget() ? battle->target : " ");
    detail[200].picture("level/" + std::to_string(chosenBattle / 100) + ".png");
    rewards.fill(rewardsOf(*battle), [](View entry, const Reward& reward) {
        entry[2].text(reward.amount);
        // An item has no icon of its own here; showItem below draws it into the same place.
        entry[1].picture(reward.icon);
        if (reward.item)
            showItem({.picture = entry[1], .frame = entry[4], .glow = entry[3], .mark = entry[5]},
                     reward.item);
    });
    // Asked after the fill, so that the background suits the entries now shown: up to four take
    // one picture, five or more the other.
    detail[201].picture(rewards.size() < 5 ? "zhanyi/jiangli2.png" : "zhanyi/jiangli1.png");
}
