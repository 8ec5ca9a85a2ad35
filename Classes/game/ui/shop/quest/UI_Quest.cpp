/*
 * Shows the quests of the chosen tab, the details of one of them and the way to its reward.
 * setquestlist() is the hub: it rebuilds `listed` from the quests' state, draws the rows and opens
 * the first, and both a change of tab and a paid reward end there. collect() merely sends the
 * request; the state changes in onRewarded(), which may also open the quests and battles that
 * follow. `listPending` stands from the opening, or from a refusal, until the list is drawn.
 */
#include "game/ui/shop/quest/UI_Quest.h"

#include "game/data/formulas/quests.h"
#include "game/fight/campaign/UI_Battle.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/kit/kit.h"
#include "game/ui/shop/quest/rewardTile.h"
#include "game/ui/tutorial/UI_NewGuide.h"
#include "game/ui/tutorial/steps.h"

#include <algorithm>

using namespace eng::act;

namespace {

// The tabs bear their quest::Kind as their tag.
enum { Page = 4434, Detail = 4446, Collect = 4494, FirstRow = 10000 };

constexpr char DoneStamp[] = "ui_hud/finish.png", TakenStamp[] = "ui_hud/rewarded.png";

void hideBadges(std::initializer_list<badge::Badge> badges) {
    for (badge::Badge type : badges) UI_Remind::getInstance()->hideremindbytype(type);
}

// Takes the widget's present place as the end of the move: it jumps `from` to the left, then
// travels the same distance back. So the widget must be at rest when this is called.
void slideIn(View widget, float from, float delay, float moving, float fading) {
    widget->setPos(widget->pos() - eng::Point{from, 0});
    widget->setOpacity(0);
    widget->play(seq({wait(delay), both({moveBy(moving, {from, 0}), fadeIn(fading)})}));
}

} // namespace

void UI_Quest::initmenu() {
    const View list = ui[Page][4444], detail = ui[Page][Detail];
    rows = Rows(list, list[4446], FirstRow);
    rewards = Rows(detail[4468], detail[4468][4901], 30000);
    std::vector<Tabs::Tab> all;
    for (int kind : {quest::FirstSteps, quest::Career, quest::Daily, quest::Campaign})
        all.push_back({ui[kind], [=, this] { touchtitle(kind); }});
    tabs = Tabs(all);
    tabs.light(0);
    // Has to match the tab lit above, the first in the list. It is set directly because
    // touchtitle() would also build the list, which is still to come from the server.
    tab = quest::FirstSteps;
    detail[Collect].onTap([this] { collect(); });
    detail[4496].onTap([this] { fight(); });
}

// The list follows with the server's answer.
void UI_Quest::showquestlayout() {
    UI_Mask::getInstance()->hidemask(1);
    listPending = true;
    show();
    const View button = HUD::getInstance()->control(HUD::Quests);
    lesson::touched(button, step::QuestsButton);
    UI_NewGuide::getInstance()->withdrawGuideArrow(button, step::QuestsAgain); // back until he has his reward
    UI_Commonbg::getInstance()->showmenubg(FrameQuest);
}

void UI_Quest::closequestlayout() {
    hideBadges({badge::FirstSteps, badge::Career, badge::EveryDay});
    unload();
}

bool UI_Quest::isopenquestlayout() const { return listPending; }

void UI_Quest::guidemode() {}

void UI_Quest::touchtitle(int kind) {
    tab = kind;
    if (tab == quest::Daily) {
        lesson::touched(ui[quest::Daily], step::DailyTab);
        // Takes back the raised order that setquestlist() gave this tab for the sake of the arrow.
        ui[quest::Daily]->setZ(0);
        lesson::show(step::DailyQuests);
    }
    setquestlist();
}

void UI_Quest::markTab(int kind) {
    if (!isLoaded()) return;
    UI_Remind* badges = UI_Remind::getInstance();
    if (kind == quest::FirstSteps) badges->showremindbytype(badge::FirstSteps, ui[kind].widget());
    if (kind == quest::Career) badges->showremindbytype(badge::Career, ui[kind].widget());
    // Tasks for days in a row have no tab of their own, so their badge goes on the daily one.
    if (kind == quest::Daily || kind == quest::LogIn)
        badges->showremindbytype(badge::EveryDay, ui[quest::Daily].widget());
}

// -- The list

void UI_Quest::setquestlist() {
    if (!isLoaded()) return;
    listPending = false;
    // Cleared before questjudge() points at the rewards that still wait; the other way round, its
    // badges would vanish at once.
    hideBadges({badge::FirstSteps, badge::Career, badge::EveryDay, badge::Quests});
    // Called for its effect, not its answer: asking may change the state of a day's task, and the
    // list below is built from that state.
    isquestcomplete(quest::DailyOrders);
    listed = tasksOfTab();
    refreshtasklist();
    if (lesson::isDone(step::CollectButton) && !lesson::isDone(step::DailyTab)) {
        ui[quest::Daily]->setZ(100); // its arrow lies over the other tabs
        lesson::pointAt(ui[quest::Daily], step::DailyTab);
    }
    questjudge();
    if (listed.empty()) ui[Page][Detail].hide();
    // With an empty list this finds no quest and returns, so the panel hidden above stays hidden.
    show_detail(FirstRow);
}

// Those whose reward waits come first.
std::vector<int> UI_Quest::tasksOfTab() {
    const quest::Holdings held = holdings();
    std::vector<int> tasks;
    if (tab == quest::Campaign) {
        tasks = battleTasks;
        std::ranges::sort(tasks);
    } else if (tab == quest::Daily) {
        for (const auto& [task, state] : dayTaskProgress) {
            // The answer is dropped here too. The call brings the task's state up to date before
            // stampOf() reads it for the row.
            isComplete(task, held);
            tasks.push_back(task);
        }
    } else {
        // Completed quests go in at the front and the others at the end, so the completed ones
        // come out in reverse: from 2, 3, 4, 5 with 3 and 5 complete, the list is 5, 3, 2, 4.
        for (int task : currentTasks)
            if (const GameTask* record = tables().GetGameTaskByID(task); record && record->TaskTypes == tab)
                tasks.insert(isComplete(task, held) ? tasks.begin() : tasks.end(), task);
    }
    return tasks;
}

// More than a picture: renew() offers the Collect button only where this gives DoneStamp. On the
// campaign tab it never does, so the button stays away there. An empty string means no stamp.
std::string UI_Quest::stampOf(int task, const quest::Holdings& held) {
    if (tab == quest::Campaign) return getTaskComplete(task) ? TakenStamp : "";
    if (tab != quest::Daily) return isComplete(task, held) ? DoneStamp : "";
    const int state = getDayTaskCP(task);
    return state == RewardWaits ? DoneStamp : state == Taken ? TakenStamp : "";
}

void UI_Quest::refreshtasklist() {
    const quest::Holdings held = holdings();
    rows.fill(listed, [&](View row, int task) {
        const std::string stamp = stampOf(task, held);
        row[4447].text(tables().GetGameTaskByID(task)->TaskName);
        row[4491].picture(stamp).show(!stamp.empty());
        row.onTap([this, tag = row->tag()] { show_detail(tag); });
        if (task == quest::First && stamp == DoneStamp && lesson::isDone(step::QuestsButton))
            lesson::show(step::RewardWaits);
    });
    rows.rewind();
    // Each row starts 0.05 seconds after the one above it, so the third sets off after 0.1
    // seconds.
    for (int i = 0; i < rows.size(); ++i) slideIn(rows[i], 750, 0.05f * float(i), 0.4f, 0.8f);
}

// -- The chosen quest

void UI_Quest::show_detail(int rowTag) {
    // Row tags count from FirstRow, so 10002 is index 2. A smaller tag turns into a huge unsigned
    // number and fails the same bounds check as one past the end.
    const size_t index = size_t(rowTag - FirstRow);
    const GameTask* task = index < listed.size() ? tables().GetGameTaskByID(listed[index]) : nullptr;
    if (!task) return;
    chosen = task->TaskID;
    for (const View& row : rows)
        row.picture(row->tag() == rowTag ? "select_roll1_bg.png" : "unselect_roll2_bg.png");

    const View detail = ui[Page][Detail];
    // Slides in only when it was hidden. With the panel already open, choosing another row just
    // changes its contents.
    if (!detail.shown()) slideIn(detail.show(), 50, 0, 0.2f, 0.2f);
    detail[1].text(task->TaskName);
    detail[4458][4449].text(task->description);
    detail[4455].text(sideText(task->target));
    renew();
    detail["#to"].show(self().cityList.size() > 1);

    const bool isQuest = tab == quest::FirstSteps || tab == quest::Career;
    detail[4496].show(tab == quest::Campaign);
    if (isQuest && chosen == quest::First) lesson::pointAt(detail[Collect], step::CollectButton);

    constexpr size_t Slots = 8;
    std::vector<Reward> gives = rewardsOf(task->Reward);
    gives.resize(std::min(gives.size(), Slots));
    rewards.fill(gives, showRewardTile);
}

// The list stays as the player reads it, until he turns to another tab or collects.
void UI_Quest::renew() {
    SetTargetAmount(chosen);
    // Asked afresh each time, so the button appears while the player is reading if the quest is
    // completed meanwhile.
    ui[Page][Detail][Collect].show(stampOf(chosen, holdings()) == DoneStamp);
}

void UI_Quest::SetTargetAmount(int task) { ui[Page][Detail][4456].text(progressText(task)); }

void UI_Quest::collect() {
    // The task is fixed at the tap, so choosing another row before the request goes out doesn't
    // change which reward is asked for.
    order([this, task = chosen] {
        const int sent = hub().DoFinishTask(task);
        // The answer may get lost.
        if (sent && tab != quest::Daily) lesson::touched(ui[Page][Detail][Collect], step::CollectButton);
        return sent;
    });
}

void UI_Quest::onRewarded(int task) {
    const GameTask* record = tables().GetGameTaskByID(task);
    if (!record) return;
    if (record->TaskTypes == quest::Campaign)
        return finishedTasks.push_back(task); // its battle tells the rest
    if (record->TaskTypes == quest::Daily || record->TaskTypes == quest::LogIn) {
        // The state has to be changed before setquestlist() below, which reads it for the stamps;
        // a row drawn earlier would still offer the reward.
        dayTaskProgress[task] = Taken;
        if (record->TaskTypes == quest::LogIn)
            SetPreLoginTaskToCP(task); // days that were left lying are paid with it
    } else {
        leaveFinishedQuest(task);
    }
    showreward(task);
    setquestlist();
}

void UI_Quest::onRewardRefused() {
    if (isLoaded()) say(msg::RewardFailed);
    // Marks the open screen as waiting for its list once more, since the lists are asked for again
    // below. With the screen closed nothing waits.
    listPending = isLoaded();
    refreshCity(section::DayTasks); // and with them all others
}

// What follows a quest begins: other quests, or a chapter of the campaign.
void UI_Quest::leaveFinishedQuest(int task) {
    constexpr int BattleOpen = 2;
    for (const quest::Chapter& chapter : quest::chaptersOf(self().getPlayerFaction())) {
        // A chapter opens when its opener is the quest just finished and the quest named as
        // `previous`, if there is one, is done as well.
        if (chapter.opener != task || (chapter.previous && !getTaskComplete(*chapter.previous))) continue;
        if (!addquest(chapter.quest)) continue; // a battle that is won stays won
        self().setBattleState(chapter.battle, BattleOpen);
        UI_Remind::getInstance()->showremindbytype(badge::Campaign,
                                                   HUD::getInstance()->control(HUD::Campaign));
    }
    std::erase(currentTasks, task);
    finishedTasks.push_back(task);
    // addquest() turns down quests that are held or done, so one that follows from two others
    // isn't added twice.
    for (int next : tables().GetGameTaskByID(task)->PostTaskID) addquest(next);
}

void UI_Quest::fight() {
    // For a campaign quest ConditionType is the number of its battle. The button that leads here
    // shows on the campaign tab alone, so the chosen quest is of that kind.
    const int battle = tables().GetGameTaskByID(chosen)->ConditionType;
    UI_Commonbg::getInstance()->closemenu(false);
    UI_Battle::getInstance()->beginbattle(battle);
}
