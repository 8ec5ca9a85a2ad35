/*
 * Keeps the lists of quests, event tasks, campaign battles and notices in step with the server and
 * hands rewards on to their screens. taskLists splits the server's finished and current tasks by
 * number and type: numbers above lastQuest are event tasks, campaign tasks become battles with a
 * state, and the rest are plain quests. The lists live in the UI_Quest and UI_Event singletons and
 * in the player's own data. Rewards are not added up here; refreshRewards asks the server for the
 * new amounts.
 */
#include "base/bounded.h"
#include "game/data/QV7GameDataSys.h"
#include "game/net/Section.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/kit/say.h"
#include "game/ui/shop/quest/UI_Event.h"
#include "game/ui/shop/quest/UI_Overlord.h"
#include "game/ui/shop/quest/UI_Quest.h"

#include <ranges>

// Quests, events, missions and notices.

namespace answers {

// The limit itself is still a quest: 9999 goes to the quests, 10000 to the event tasks.
static constexpr int lastQuest = 9999; // event tasks come after it
enum TaskType { CampaignTask = 4, LoginTask = 6 };
enum BattleState { BattleOpen = 2, BattlePassed = 3 };

// A task without a record gives 0, which matches neither TaskType, so readCurrent treats it as a
// plain quest.
static int typeOf(int task) {
    const GameTask* record = QV7GameDataSys::GetInstance()->GetGameTaskByID(task);
    return record ? record->TaskTypes : 0;
}

static void SetSelfInfoValue(int battle, BattleState state) { self().setBattleState(battle, state); }

// Call it only for a task whose record exists, since the record is used unchecked. Both callers
// make sure of that by finding CampaignTask through typeOf first. The battle whose state is set is
// the record's ConditionType, not the task number.
static void addBattle(int task, BattleState state) {
    UI_Quest::getInstance()->battleTasks.push_back(task);
    SetSelfInfoValue(QV7GameDataSys::GetInstance()->GetGameTaskByID(task)->ConditionType, state);
}

static void readFinished(JsonView list, UI_Quest& quests) {
    constexpr int firstLogin = 277;
    quests.finishedTasks.clear();
    quests.battleTasks.clear();
    for (int task : numbers<std::vector<int>>(list)) {
        // Finished event tasks are not kept; readCurrent gathers only the open ones.
        if (task > lastQuest) continue;
        quests.finishedTasks.push_back(task);
        if (typeOf(task) == CampaignTask) addBattle(task, BattlePassed);
        // With 277 finished, the pre-login task becomes 278. A log-in task among the current ones
        // sets it again in readCurrent, which runs later.
        if (task == firstLogin) quests.SetPreLoginTaskToCP(firstLogin + 1);
    }
}

static void readCurrent(JsonView list, UI_Quest& quests) {
    quests.currentTasks.clear();
    self().eventTaskList.clear();
    for (int task : numbers<std::vector<int>>(list)) {
        if (task > lastQuest) {
            self().eventTaskList.push_back(task);
        } else if (typeOf(task) == CampaignTask) {
            // Campaign tasks go to battleTasks alone, so they don't show up in currentTasks.
            addBattle(task, BattleOpen);
        } else {
            if (typeOf(task) == LoginTask) quests.SetPreLoginTaskToCP(task);
            quests.currentTasks.push_back(task);
        }
    }
    // The list is drawn again only while its layout is open.
    if (quests.isopenquestlayout()) quests.setquestlist();
}

void taskLists(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    if (failed(answer)) return;
    UI_Quest* quests = UI_Quest::getInstance();
    // The finished list must come first: readFinished empties battleTasks, and readCurrent then
    // adds the open battles to the passed ones. The other way round, the open ones would be lost.
    // A list that is missing from the answer leaves its old contents in place.
    if (body["ftasks"].isArray()) readFinished(body["ftasks"], *quests);
    if (body["rtasks"].isArray()) readCurrent(body["rtasks"], *quests);
    hideMask();
    for (int task : quests->dayTaskProgress | std::views::keys) // a log-in has begun them anew
        quests->isquestcomplete(task);
}

static void refreshRewards(LoginPresenter& game) {
    game.RefreshData(section::CityState, currentCityId(), then::CityAndTroops, self().getPlayerID());
    game.RefreshData(0, 0, then::Resources, self().getPlayerID());
}

void taskFinished(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    hideMask();
    if (failed(answer)) return UI_Quest::getInstance()->onRewardRefused();
    refreshRewards(game);
    // An answer without an integer tindex doesn't say which task it was, so game.finishedTask is
    // used instead.
    const bool isNamed = body["tindex"].raw().isInt();
    UI_Quest::getInstance()->onRewarded(isNamed ? body["tindex"].integer() : game.finishedTask);
}

void taskTaken(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    if (!failed(answer) && body["tindex"].raw().isInt())
        UI_Quest::getInstance()->currentTasks.push_back(body["tindex"].integer());
}

void eventTaskFinished(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    // Zero tells the screen of a failure, so a success is raised to at least 1: tn 0 gives 1, tn 3
    // stays 3.
    UI_Event::getInstance()->onFinishEventTask(failed(answer) ? 0 : std::max(body["tn"].integer(), 1));
    if (!failed(answer)) refreshRewards(game);
}

void eventTaskStatus(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    UI_Event::getInstance()->checkEventTasks(failed(answer) ? 0 : body["dtcn"].integer());
}

void medalShown(LoginPresenter&, const BaseResponse& answer, JsonView) {
    if (!failed(answer)) say(msg::MedalWorn);
}

static UI_Event::Notice readNotice(JsonView row) {
    // The server's milliseconds become seconds, which fit an int: 1700000000000 gives 1700000000.
    return {row["bt"].text(), row["bc"].text(), row["bs"].text(), int(bounded(row["btime"]) / 1000)};
}

void notices(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    constexpr int all = 1, additions = 2;
    const int kind = body["uiindex"].integer();
    const bool isList = body["bl"].isArray();
    // A full list counts only if bl really is an array; otherwise the known notices would be
    // cleared with nothing to replace them.
    if (failed(answer) || !(kind == additions || (kind == all && isList))) return;
    UI_Event* screen = UI_Event::getInstance();
    if (kind == all) screen->notices.clear();
    for (JsonView row : objects(body["bl"])) {
        const UI_Event::Notice notice = readNotice(row);
        // The server may push the same one twice.
        const auto isSame = [&](const UI_Event::Notice& known) {
            // Only the minute is compared: 125 and 179 seconds both give 2 and count as the same,
            // 180 gives 3.
            return known.time / 60 == notice.time / 60;
        };
        // A full list is taken as it comes. An addition is checked against the notices already
        // there, including those added earlier in this loop.
        if (kind == all || std::ranges::none_of(screen->notices, isSame)) screen->notices.push_back(notice);
    }
    screen->checkNewNotice();
}

void overlord(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    if (failed(answer)) return hideMask();
    auto finished = numbers<std::vector<int>>(body["gfmq"]),
         rewarded = numbers<std::vector<int>>(body["grmq"]);
    std::ranges::sort(finished);
    std::ranges::sort(rewarded);
    const int screen = body["uiindex"].integer();
    // Both lists go to one of two views by uiindex; with any other value nothing is shown. A
    // missing gmqn is passed as Untold, so that the screen can tell it from a real number.
    if (screen == then::Overlord)
        UI_Overlord::getInstance()->onRefreshOverlord(
            finished, rewarded, body.has("gmqn") ? body["gmqn"].integer() : UI_Overlord::Untold);
    if (screen == then::OverlordNews) UI_Overlord::getInstance()->onRefreshOverlordRemind(finished, rewarded);
}

void overlordReward(LoginPresenter&, const BaseResponse& answer, JsonView) {
    if (failed(answer)) return hideMask();
    UI_Overlord::getInstance()->onRewardOverlord();
}

} // namespace answers
