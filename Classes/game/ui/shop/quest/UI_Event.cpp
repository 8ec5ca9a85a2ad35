/*
 * Shows the open events and the announcements on two tabs, and over them a panel with the tasks of
 * the chosen event. Before the panel opens, the server is asked for the progress of the tasks one
 * by one: checkEventTasks both starts this round and takes each answer, with tasksAsked as its
 * place. Progress and running tasks are kept in the player's data, so a paid reward is entered
 * there first and the rows are drawn from it again. Answers are matched to what was tapped through
 * chosenEvent and chosenTask.
 */
#include "game/ui/shop/quest/UI_Event.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/kit.h"
#include "game/ui/shop/quest/rewardTile.h"

#include <algorithm>

namespace {

enum { EventsPage = 60000, Column = 5879, Caption = 5873, Picture = 6227, Period = 6000, ToTasks = 20 };
constexpr char TaskPanel[] = "5757/20000";
// Passed in place of a count by the tap that starts the round, so that nothing is stored before
// the first answer.
constexpr int NoAnswerYet = -1;

using Bonus = GameEventTask::Bonus;

std::string monthAndDay(int64_t milliseconds) {
    // The dates come in milliseconds and the clock takes seconds. Months count from 0 in tm, so
    // the 5th of March has month 2 and is written 3.5.
    const tm day = eng::clk::local(milliseconds / 1000);
    return std::to_string(day.tm_mon + 1) + "." + std::to_string(day.tm_mday);
}

// An officer is no such reward.
std::vector<Reward> rewardsOf(const Bonus& bonus) {
    switch (bonus.type) {
    // The :: is needed, because the function of the same name in this namespace hides the global
    // one.
    case Bonus::Influence: return ::rewardsOf(bonus.id);
    case Bonus::SkillPoints: return {{Reward::Resource, UI_Reward::SkillPoint, bonus.amount}};
    case Bonus::PolicyHours: return {{Reward::Resource, UI_Reward::PolicyHours, bonus.amount}};
    case Bonus::Item: return {{Reward::Item, bonus.id, bonus.amount}};
    }
    return {};
}

void showBonuses(Rows tiles, const GameEventTask& task) {
    constexpr int Room = 4;
    // One bonus may bring several rewards, and each takes a tile. What comes after the fourth tile
    // is left out.
    for (const Bonus& bonus : task.bonuses()) {
        if (bonus.type == Bonus::Officer && tiles.size() < Room)
            showRewardPicture(tiles.add(),
                              bonus.id > 1 ? "reward/officer_star2.png" : "reward/officer_star1.png", 1);
        for (const Reward& reward : rewardsOf(bonus))
            if (tiles.size() < Room) showRewardTile(tiles.add(), reward);
    }
    tiles.arrange();
}

// One entry stands for each bonus: goods before an item, an item before soldiers.
std::vector<Reward> received(const GameEventTask& task, int times) {
    std::vector<Reward> entries;
    for (const Bonus& bonus : task.bonuses()) {
        std::vector<Reward> all = rewardsOf(bonus);
        // Favour has to go before the choice below, or it could be picked to stand for the whole
        // bonus. A bonus that has nothing else gets no entry.
        std::erase_if(all, [](const Reward& one) {
            return one.kind == Reward::Resource && one.id == UI_Reward::Favour;
        });
        if (!all.empty()) entries.push_back(std::ranges::min(all, {}, &Reward::kind));
    }
    // A task paid 3 times with 50 of something is shown as one entry of 150.
    for (Reward& entry : entries) entry.amount *= times;
    return entries;
}

} // namespace

void UI_Event::initcontrols() {
    const View events = ui[EventsPage], announcements = ui[50000], panel = ui[TaskPanel];
    tabs =
        Tabs({{ui[5], [this] { showevent(); }, events}, {ui[6], [this] { showannounce(); }, announcements}});
    eventRows = Rows(events[Column], events[Column][100], -1, events[1]);
    noticeRows = Rows(announcements[Column], announcements[Column][100], 1, announcements[1]);
    taskRows = Rows(panel[5905], panel[5905][100]);
    events[ToTasks].onTap([this] {
        UI_Mask::getInstance()->showbigmask();
        // The round must start from 0, as checkEventTasks goes on from wherever this stands. The
        // mask stays up until that method ends the round.
        tasksAsked = 0;
        checkEventTasks(NoAnswerYet);
    });
    panel[9000].onTap([this] { getReward(chosenTask); });
    panel[9001].onTap([=] { panel.hide(); });
}

void UI_Event::showmenu() {
    show();
    UI_Commonbg::getInstance()->showmenubg(FrameEvent);
    tabs.open(0);
}

void UI_Event::closemenu() { unload(); }

void UI_Event::fillUp(Rows& column) {
    // With 3 events, two blank rows are added. They can't be touched, and light knows them by this
    // and leaves their picture alone.
    constexpr int Least = 5;
    if (column.size() == 0) return; // a text says why
    while (column.size() < Least) column.add().picture("huodong/huodongx3.png").usable(false)[Caption].hide();
    column.arrange();
}

void UI_Event::light(const Rows& column, int tag) {
    for (const View& row : column)
        if (row->touch()) row.picture(row->tag() == tag ? "huodong/huodongx2.png" : "huodong/huodongx.png");
}

// -- Events

bool UI_Event::checkEventTime(const GameEvent* event) { return event->isOpenAt(rules().serverTime() * 1000); }

void UI_Event::showevent() {
    std::vector<int> open;
    // The walk stops at the first id that the table lacks, so a gap would cut off the events
    // behind it.
    for (int id = 1; const GameEvent* event = tables().GetGameEventByID(id); ++id)
        if (checkEventTime(event)) open.push_back(id);
    eventRows.fill(open, [this](View row, int id) {
        row->setTag(id);
        row[Caption].text(tables().GetGameEventByID(id)->name);
        row.onTap([=, this] { touchevent(id); });
    });
    fillUp(eventRows);
    // Must come before touchevent, which hides the way to the tasks again for an event that has
    // none.
    for (int tag : {Period, ToTasks}) ui[EventsPage][tag].show(!open.empty());
    if (!open.empty()) touchevent(open.front());
}

void UI_Event::touchevent(int id) {
    constexpr int WithoutTasks = 2;
    // The record is used untested; the ids passed here come from the walk in showevent.
    const GameEvent* event = tables().GetGameEventByID(id);
    const View page = ui[EventsPage];
    chosenEvent = id;
    light(eventRows, id);
    page[2].text(event->name);
    page[Picture].picture(event->pic);
    page[ToTasks].show(event->type != WithoutTasks);
    setEventTime(event);
}

void UI_Event::setEventTime(const GameEvent* event) const {
    // An end date of 0 means that the event has no end, and a text says so in place of the dates.
    ui[EventsPage][Period].text(event->enddate
                                    ? monthAndDay(event->startdate) + " - " + monthAndDay(event->enddate)
                                    : text("quest", "noendtime"));
}

// -- Their tasks

bool UI_Event::checkEventTaskExist(int task) { return std::ranges::count(self().eventTaskList, task) > 0; }

int UI_Event::getEventTaskProgress(int task) {
    const auto found = self().eventTaskProgress.find(task);
    return found == self().eventTaskProgress.end() ? 0 : found->second;
}

void UI_Event::setEventTaskProgress(int task, int count) { self().eventTaskProgress[task] = count; }

std::vector<int> UI_Event::tasksOfEvent() const {
    const GameEvent* event = tables().GetGameEventByID(chosenEvent);
    return event ? event->tasklist : std::vector<int>();
}

void UI_Event::checkEventTasks(int count) {
    const std::vector<int> tasks = tasksOfEvent();
    // The count belongs to the task asked last, at tasksAsked - 1. With two tasks, the tap asks
    // for the first, its answer is stored and the second asked for, and after that answer 2 is no
    // longer below 2, so the panel opens.
    if (count != NoAnswerYet && tasksAsked > 0 && tasksAsked <= tasks.size())
        setEventTaskProgress(tasks[tasksAsked - 1], count);
    // When the screen is closed midway, no more is asked and the mask still comes off below.
    if (isLoaded() && tasksAsked < tasks.size()) {
        hub().DoGetEventTaskStatus(tasks[tasksAsked++]);
        return;
    }
    UI_Mask::getInstance()->hidemask(1);
    showeventdetail(chosenEvent);
}

void UI_Event::showeventdetail(int id) {
    const GameEvent* event = tables().GetGameEventByID(id);
    if (!event || !isLoaded()) return;
    const View panel = ui[TaskPanel].show();
    UI_Commonbg::popUp(panel);
    panel[1].text(event->name);
    showTasks(*event);
    taskRows.rewind();
    panel[9000].show(taskRows.size());
    // The first task is chosen at once, so that the reward button has one to go by.
    if (taskRows.size()) touchreward(taskRows[0]->tag());
}

void UI_Event::showTasks(const GameEvent& event) {
    std::vector<int> tasks = event.tasklist;
    // Tasks without a record are taken out first, because the filling below uses each record
    // untested.
    std::erase_if(tasks, [](int task) { return !tables().GetGameEventTaskByID(task); });
    taskRows.fill(tasks, [this](View row, int task) { showTask(row, *tables().GetGameEventTaskByID(task)); });
}

void UI_Event::showTask(View row, const GameEventTask& task) {
    const bool runs = checkEventTaskExist(task.taskid);
    // A task that no longer runs is drawn as full, whatever its stored count. For one that runs
    // the count is capped: 7 done of 5 needed reads as 5 of 5.
    const int done =
        runs ? std::min(getEventTaskProgress(task.taskid), task.conditionnum) : task.conditionnum;
    // Only a running task counts as finished, which are the same terms on which getReward sends
    // its order.
    const bool finished = runs && done == task.conditionnum;
    row->setTag(task.taskid);
    row.onTap([this, id = task.taskid] { touchreward(id); });
    row[60].text(task.conditiondes);
    row[50].text("(" + shareText(done, task.conditionnum) + ")");
    row[40].text(text("quest", finished ? "finish" : runs ? "eventing" : "cp"));
    row[40].color(finished ? EnoughColor : runs ? TextColor : MuteColor);
    showBonuses(Rows(row, row[10], -1, {}), task);
}

void UI_Event::touchreward(int task) {
    chosenTask = task;
    for (const View& row : taskRows)
        row[80].picture(row->tag() == task ? "huodong/bg_type2.png" : "huodong/bg_type1.png");
}

void UI_Event::getReward(int task) const {
    const GameEventTask* record = tables().GetGameEventTaskByID(task);
    // Whether the task runs is tested before its progress, so that one already paid for gets its
    // own message and not the one for unfinished work.
    if (!record || !checkEventTaskExist(task)) return say(msg::RewardAlreadyTaken);
    if (getEventTaskProgress(task) < record->conditionnum) return say(msg::TaskUnfinished);
    order([=] { return hub().DoFinishEventTask(task); });
}

// The page stays open: more may wait there.
void UI_Event::onFinishEventTask(int timesPaid) {
    UI_Mask::getInstance()->hidemask(1);
    // The answer carries how often the reward was paid, and 0 means that it failed.
    if (!timesPaid) return say(msg::RewardFailed);
    const GameEventTask* task = tables().GetGameEventTaskByID(chosenTask);
    const GameEvent* event = tables().GetGameEventByID(chosenEvent);
    if (!task || !event || !isLoaded()) return;
    // A task that comes again keeps what went beyond the goal: 7 done of 5 needed leaves 7 % 5 =
    // 2. The max keeps a goal of 0 from dividing by zero. Any other task leaves the list, and
    // showTask then draws it as no longer running.
    if (task->comesAgain())
        setEventTaskProgress(chosenTask, getEventTaskProgress(chosenTask) % std::max(task->conditionnum, 1));
    else
        self().eventTaskList.remove(chosenTask);
    showTasks(*event);
    // The rows have just been filled again, so the mark on the chosen one has to be set anew.
    touchreward(chosenTask);
    if (const auto entries = received(*task, timesPaid); !entries.empty())
        UI_Reward::getInstance()->ShowResourceAndEquipReward(entries);
}
