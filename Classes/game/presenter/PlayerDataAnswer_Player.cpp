/*
 * Updates the player's own record, and the troops and invitations in the shared store, from an
 * answer, and then the screens that show them. Absent lists are not all alike: wild lands, records
 * and achievements then stay as they were, while technologies are emptied. War timers come by two
 * ways, with the commander and with the player's timers, and both rebuild warList along with
 * timerList so that the two agree.
 */
#include "base/bounded.h"
#include "engine/core/clock.h"
#include "game/data/GridType.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/UserGrid.h"
#include "game/data/kinds.h"
#include "game/fight/FightSysManager.h"
#include "game/net/Section.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/PlayerDataAnswer.h"
#include "game/presenter/Readers.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/dialogs/UI_Reward.h"
#include "game/ui/group/UI_Groupinfo.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/kit/lesson.h"
#include "game/ui/kit/order.h"
#include "game/ui/officer/UI_CommanderInfo.h"
#include "game/ui/officer/UI_inscription.h"
#include "game/ui/shop/quest/UI_Quest.h"
#include "game/ui/tutorial/UI_NewGuide.h"
#include "game/ui/tutorial/steps.h"

#include <algorithm>

// What is about the player as a whole.

namespace answers {

static bool isWar(const _timer& timer) { return timer.kind == TimerState && timer.para1 == StateWar; }

void readCommander(JsonView body) {
    UserSelfInfo& player = self();
    player.setPlayerNick(nameOf(body["unick"]));
    readDesignation(body, player);
    player.setPlayerHoner(body["honer"].integer());
    player.setCityNum(modest(body["citynum"]));
    readMedal(body["aa"]);
    player.setClubName(nameOf(body["cname"]));
    player.setClubPos(body["cpos"].integer());
    // The designation just below is written into the held club, so an empty one is put there when
    // the player has none.
    if (!player.heldClub) player.ReplaceHeldClub(std::make_unique<UserClub>());
    player.heldClub->designation = body["cdesination"].integer();
    player.groupContribution = bounded(body["cmembercon"]);
    player.ronum = body["ronum"].integer();

    // Of the timers only wars and their declarations come here.
    if (body["ptlist"].isArray()) {
        const auto belongsHere = [](const _timer& timer) {
            return timer.kind == TimerWarDeclared || isWar(timer);
        };
        // Takes out just the kinds that are put back below, so research and the other timers
        // survive an answer that is silent about them.
        player.timerList.remove_if(belongsHere);
        player.warList.clear();
        for (const _timer& timer : readAll(body["ptlist"], readTimer)) {
            if (isWar(timer)) player.warList.push_back(timer.para2);
            if (belongsHere(timer)) player.timerList.push_back(timer);
        }
    }

    hideMask();
    UI_CommanderInfo::getInstance()->showmenu();
    HUD* hud = hub().hud;
    if (!hud) return;
    hud->refreshresource();
    UI_NewGuide* tutorial = UI_NewGuide::getInstance();
    if (tutorial->getMGuideFlag(step::Commander)) return;
    tutorial->GuideArrowIsClicked(hud->commanderButton(), step::CommanderButton);
    tutorial->showNewGuide(step::Commander);
}

// The first wild land that yields something is explained, but over no battle: who leaves one asks again.
static void explainWildLands() {
    if (FightSysManager::curmode != FightSysManager::NoFight) return;
    const bool guided = UI_NewGuide::getInstance()->getMGuideFlag(step::MiningButton);
    const bool rewarded = self().checkHelpInfo(function::Mining);
    // Two separate marks: the lesson seen and the function announced. Both must be set to stop
    // here; with only the lesson outstanding, the reward is not shown again.
    if (guided && rewarded) return;
    const auto yields = [](int32_t cell) {
        const GameGridInfo* ground =
            QV7GameDataSys::GetInstance()->GetGameGridInfoByType(store().GetUserGridByID(cell)->type);
        return UI_Quest::getInstance()->checkNewWild(cell) && ground && ground->gobase;
    };
    if (std::ranges::none_of(self().wildGridList, yields)) return;
    lesson::show(step::GoodsToFetch);
    if (rewarded) return;
    // Marked before it is shown, so that the next list of wild lands does not announce it again.
    self().addHelpInfo(function::Mining);
    UI_Reward::getInstance()->ShowFunctionByHelpId(function::Mining);
}

void readWildLands(JsonView list) {
    if (!list.isArray()) return;
    self().wildGridList = cells<std::list<int32_t>>(list);
    self().wildGridListByType.clear();
    for (int32_t cell : self().wildGridList)
        if (ground::yieldsResource(store().GetUserGridByID(cell)->type))
            self().wildGridListByType.push_back(cell);
    explainWildLands();
}

void readTroops(JsonView list) {
    self().troopIdList.clear();
    if (!list.isArray()) return;
    // Every city in the store is emptied, also those without a troop in the answer, or troops that
    // are gone would stay listed there.
    for (const auto& [id, city] : store().GetCityMap()) city->troopIdList.clear();
    for (JsonView row : objects(list)) {
        auto troop = readTroop(row);
        // Taken now, because the troop is moved into the store at the end of the loop and the
        // pointer is then null.
        const int64_t id = troop->id;
        if (UserCity* home = store().GetUserCityByID(troop->cityId)) home->troopIdList.push_back(id);
        self().troopIdList.push_back(id);
        store().InsertUserTroopByID(id, std::move(troop));
    }
}

// Done today by the clocks of server and player both.
static bool isDoneToday(int64_t seconds) {
    constexpr int64_t day = 86400;
    // Neither test is enough alone. At 8:00, a task done at 23:00 the evening before is 9 hours
    // old but has another day of the year; one done on this date a year ago has the same day but
    // fails the 24 hours.
    return serverSeconds() - seconds < day &&
           eng::clk::local(seconds).tm_yday == eng::clk::local(eng::clk::sec()).tm_yday;
}

void readDayTasks(LoginPresenter& game, JsonView data, int screen) {
    UI_Quest* quests = UI_Quest::getInstance();
    quests->SetDayTaskMap();
    // Only a real integer is taken: an absent streak would read as 0 and set the login task back
    // to its default.
    if (data["plstreak"].raw().isInt()) {
        self().loginStreak = modest(data["plstreak"]);
        if (!self().loginStreak) quests->SetLoginTaskToDefault();
    }
    for (JsonView row : objects(data["pdtask"])) {
        const int32_t task = row["rdtid"].integer();
        const int64_t time = bounded(row["rdttime"]);
        self().dayTaskTimes.emplace(task, time);
        const auto progress = quests->dayTaskProgress.find(task);
        // The times come in milliseconds and are compared in seconds: 90000 becomes 90.
        if (progress != quests->dayTaskProgress.end() && isDoneToday(time / 1000)) progress->second = 0;
    }
    game.GetTaskInfo();
    if (screen == then::Quests) quests->showquestlayout();
}

void readRecords(JsonView list) {
    if (!list.isArray()) return;
    for (JsonView row : objects(list))
        self().userRecords[row["rtype"].integer()] = {bounded(row["revalue"]), bounded(row["rpvalue"])};
    UI_inscription::getInstance()->createMingke();
    hideMask();
}

void readAchievements(JsonView list) {
    if (!list.isArray()) return;
    // merge leaves the dates already known as they are and adds only achievements not yet listed.
    self().achievements.merge(readAchievementDates(list));
    UI_inscription::getInstance()->ShowPage(0);
    hideMask();
}

void readInvitations(JsonView list, int screen) {
    std::vector<InviteInfo> invitations;
    for (JsonView row : objects(list)) invitations.push_back(readInvitation(row));
    // These two screens get the list directly and leave the store as it is; otherwise the store's
    // invitations are replaced by it, even by an empty one.
    if (screen == then::CardsInvitations)
        return UI_Groupinfo::getInstance()->onrefreshinvitelist(invitations);
    if (screen == then::RefuseInvitations)
        return UI_SocialInfo::getInstance()->deleteGroupInviteMail(invitations);
    store().ClearGroupInvite();
    for (const InviteInfo& each : invitations)
        store().InsertGroupInviteByID(each.id, std::make_unique<InviteInfo>(each));
}

void readTechnologies(JsonView list) {
    self().techList = numbers<std::list<int32_t>>(list);
    for (const _citydata& entry : self().cityList)
        if (UserCity* city = store().GetUserCityByID(entry.id)) city->ApplyUserTech(self().techList);
}

static std::ptrdiff_t warsDeclared() {
    return std::ranges::count(self().timerList, TimerWarDeclared, &_timer::kind);
}

void readPlayerTimers(JsonView list) {
    if (list.isArray()) {
        // Counted before the list is replaced, as the reminder below is due only when there are
        // more declarations than before.
        const auto known = warsDeclared();
        self().timerList = readAll(list, readTimer);
        self().warList.clear();
        std::list<_timer> research;
        for (const _timer& timer : self().timerList) {
            if (timer.kind == TimerResearch) research.push_back(timer);
            if (isWar(timer)) self().warList.push_back(timer.para2);
        }
        // Compared before setTechTimerList overwrites the old ones: two researches before and one
        // now mean that one has ended, so the technologies are asked for anew.
        const bool hasEnded = research.size() < self().getTechTimerList().size();
        self().setTechTimerList(research);
        if (hasEnded) ::refreshCity(section::Technologies);
        if (warsDeclared() > known && hub().hud)
            UI_Remind::getInstance()->showremindbytype(badge::Commander, hub().hud->commanderButton());
    }
    refreshHud(section::Troops | section::PlayerTimers); // the month card is one of them
}

} // namespace answers
