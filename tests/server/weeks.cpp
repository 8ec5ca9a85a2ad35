/*
 * Plays a commander through weeks of simulated days and checks that the game keeps giving him
 * quests to finish and enemies to fear. A day consists of visits; each refreshes his view of the
 * game, follows his quests, orders building, research and training, and sends an army out if none
 * is away. Quests reach the same ordering methods through workOn. The conquering player differs
 * only in where his army goes: against cities if one is weak enough, else after land like the
 * other. The tests at the end read his daily counts of raids and finished quests.
 */
#include "Newcomer.h"

#include "game/data/GridType.h"
#include "game/data/UserCity.h"
#include "game/data/formulas/healing.h"
#include "game/data/formulas/quests.h"
#include "server/world/Deeds.h"

#include <gmock/gmock.h>

using namespace testing;
using namespace server;

namespace {

// A plain, sensible player of some weeks. He comes three times a day for a quarter of an hour: does what his
// quests say, builds and researches what is cheapest, trains the best that he can, takes the richest land
// that he is strong enough for, and wins a battle of the campaign. He spends diamonds only on officers.
class Commander : public Newcomer {
public:
    using Newcomer::Newcomer;

    // Plays exactly 24 hours: the pauses of 5, 7 and 12 hours add up to that, and the 900 seconds
    // of each stay (30 looks of 30 seconds) are taken off the pause after it. The counts are made
    // at the end, after a last look(), so that they include what happened in the night.
    void playDay() {
        const int64_t morning = server.now;
        for (int pause : {5, 7, 12}) {
            // The counter hides the method look() inside this loop.
            for (int look = 0; look < 30; ++look) {
                visit(look == 0);
                server.pass(30);
            }
            server.pass(pause * 3600 - 900);
        }
        look();
        raids = std::ranges::count_if(me.past, [&](const Intel& event) {
            return event.uitype == Intel::PlunderReport && event.uisi != me.id && event.uitime >= morning;
        });
        const auto ofCareer = [this](int32_t id) {
            return tables().GetGameTaskByID(id)->TaskTypes == quest::Career;
        };
        careerQuests = std::ranges::count_if(me.finishedTasks, ofCareer);
    }

    // Counted afresh each day from the reports since morning; careerQuests below is the total
    // since he began.
    int64_t raids = 0;        // that he suffered today
    int64_t careerQuests = 0; // that he has done

protected:
    // The richest land that he is strong enough for; once he holds as much as he may, he plunders.
    virtual void expand() {
        // Tries level 10 first and goes down to 1, until conquer() has sent an army, which shows
        // in a changed count of marches. A level he is too weak for leaves the count as it was.
        for (int level = 10, before = marches; level > 0 && marches == before; --level) conquer(level, 0);
    }

    // All that can march, as far as the officer can lead it.
    Counts army(Game& game) {
        Troop troop{.player = me.id, .cid = city.cityid, .mid = city.map, .cell = city.cell};
        if (!me.officers.empty()) troop.officers = {officer()};
        int32_t room = game.armyLimit(troop);
        for (int32_t kind : {306, 305, 304, 303, 302, 301}) {
            const GameArmy& unit = *game.rules.tables.GetGameArmyByID(kind * 100 + me.faction);
            const int32_t count = std::min(city.armies[unit.aid], room / unit.bcpopu);
            if (count > 0) troop.army[unit.aid] = count;
            room -= count * unit.bcpopu;
        }
        return troop.army;
    }

private:
    const QV7GameDataSys* known = nullptr;

    // The view must be fresh before anything is decided. The quests come first, so that they have
    // the first call on the stock; an army goes out only if none was away at that look.
    void visit(bool first) {
        ask(cmd::Ping, {});
        look();
        if (first) arrive();
        followQuests();
        develop();
        research();
        recruit();
        if (troops.empty()) expand();
    }

    // Done once at the start of each stay. Most requests are sent without asking whether they are
    // due, and their answers are ignored, so a refusal doesn't stop the rest.
    void arrive() {
        for (int32_t id : me.tasks)
            if (tables().GetGameTaskByID(id)->TaskTypes == quest::Campaign) {
                ask(cmd::FinishTask, {{"tindex", id}}); // the game has fought it
                // One battle a stay is enough.
                break;
            }
        ask(cmd::FinishTask, {{"tindex", quest::DailyOrders}});
        ask(cmd::GetTaskInfo, {});
        for (int day = 277; day <= 283; ++day) ask(cmd::FinishTask, {{"tindex", day}});
        for (int task = 10000; task <= 10004; ++task) ask(cmd::FinishEventTask, {{"tindex", task}});
        ask(cmd::RefreshOverlord, {});
        for (int mission = 1; mission <= 14; ++mission) ask(cmd::OverlordReward, {{"mqin", mission}});
        ask(cmd::GainMining, {{"mgrid", 0}});
        ask(cmd::HealWounded, {{"healtype", formulas::WithGold}});
        ask(cmd::OfficerDrink, {{"cdtype", 1}, {"dkcost", 0}});
        for (const Officer& officer : me.officers) promote(officer);
        if (!me.officers.empty() && !city.mayorid)
            ask(cmd::AppointOfficer, {{"appoffid", officer()}, {"appoffpos", 1}});
    }

    // Asks the server for the tables once and keeps the pointer, so the server must outlive this
    // player.
    const QV7GameDataSys& tables() {
        if (!known) server.with([this](Game& game) { known = &game.rules.tables; });
        return *known;
    }

    // Sends a quest to the method that serves its condition and leaves the others to Newcomer. For
    // soldiers, ConditionType lacks the side: 30300 with faction 2 means unit 30302. Whatever the
    // unit needs is ordered first, and recruit() declines until that is there.
    void workOn(const GameTask& task) override {
        if (task.CompleteCondition == quest::Building || task.CompleteCondition == quest::Technology)
            return need(task.ConditionType);
        if (task.CompleteCondition == quest::Soldiers && task.ConditionType != 30100) {
            need(tables().GetGameArmyByID(task.ConditionType + me.faction)->adep);
            recruit(task.ConditionType + me.faction, task.Amount);
            return;
        }
        if (task.CompleteCondition == quest::OfficersOfStar) return woo(task.ConditionType);
        if (task.CompleteCondition == quest::ResourceLands &&
            me.finishedTasks.contains(quest::LeaveTrainingArea))
            return conquer(task.ConditionType, 0);
        Newcomer::workOn(task);
    }

    // -- The city

    bool has(int32_t id) const {
        // Ids below 20000 are buildings, series and level in one: 10403 asks for level 3 of series
        // 104, and a higher level will do too. The others are technologies.
        return id < 20000 ? city.level(id / 100) >= id % 100 : me.techs.contains(id);
    }
    bool has(const IdList& all) const {
        return std::ranges::all_of(all, [this](int32_t id) { return has(id); });
    }
    void need(const IdList& all) {
        // Orders for the first missing thing alone; the rest gets its turn at later looks.
        for (int32_t id : all)
            if (!has(id)) return need(id);
    }
    // Orders a building or a technology, or the first thing that it lacks.
    void need(int32_t id) {
        if (has(id)) return;
        // Levels are built one at a time: if 10405 is wanted and level 2 stands, this gives 10403.
        // The recursion then goes down through what that lacks until something can be ordered, so
        // one call orders at most one thing.
        const int32_t next = id < 20000 ? id / 100 * 100 + city.level(id / 100) + 1 : id;
        const IdList& before = tables().GetGameBuildingByID(next)->bdep;
        if (!has(before)) return need(before);
        // The cast gives both branches the type void.
        next < 20000 ? build(next) : void(ask(cmd::BuildTech, {{"bid", next}}));
    }

    // Keeps up to two buildings in work. The choice falls on the lowest summed price among the
    // next levels of what stands and the first levels of what is missing; at equal price the
    // upgrade wins, since it is considered first.
    void develop() {
        if (std::ranges::count(city.tlist, TimerBuild, &Timer::ttype) > 1) return;
        const GameBuilding* cheapest = nullptr;
        const Building* grows = nullptr;
        const auto consider = [&](int32_t bid, const Building* old) {
            // Null beyond a building's highest level, where bid + 1 has no record; such a building
            // drops out.
            const GameBuilding* record = tables().GetGameBuildingByID(bid);
            const auto price = [](const GameBuilding& of) { return Rules::price(of).sum(); };
            if (record && has(record->bdep) && (!cheapest || price(*record) < price(*cheapest)))
                cheapest = record, grows = old;
        };
        // A building already in work has a timer under its own id and is passed over.
        for (const Building& each : city.blist)
            if (!std::ranges::count(city.tlist, each.buid, &Timer::timerid)) consider(each.bid + 1, &each);
        for (const auto& [bid, record] : tables().All<GameBuilding>())
            if (record.btype == 1 && record.blv == 1 && record.series != series::Dockyard &&
                !city.best(record.series))
                consider(bid, nullptr);
        // An upgrade has to name the place of the building that grows.
        if (cheapest && grows)
            ask(cmd::BuildBuilding, {{"bid", cheapest->bid}, {"btpx", grows->bpx}, {"btpy", grows->bpy}});
        else if (cheapest)
            build(cheapest->bid);
    }

    // One technology at a time, chosen by its price in gold alone.
    void research() {
        if (std::ranges::count(me.ptlist, TimerResearch, &Timer::ttype)) return;
        const GameBuilding* cheapest = nullptr;
        for (const auto& [id, record] : tables().All<GameBuilding>())
            if (id > 20000 && !has(id) && has(record.bdep) && (!cheapest || record.bcgold < cheapest->bcgold))
                cheapest = &record;
        if (cheapest) ask(cmd::BuildTech, {{"bid", cheapest->bid}});
    }

    // -- Officers

    void promote(const Officer& officer) {
        constexpr int32_t TenCommendations = 17;
        const GameOfficerLv* next = tables().GetGameOfficerLvByID(officer.lv + 1);
        if (!next || officer.oexp < next->ntexp) return;
        const auto rise = [&] {
            return ask(cmd::OfficerUpdate, {{"offiid", Json::Int64(officer.offiid)}, {"offuotype", 1}});
        };
        if (!rise() && ask(cmd::BuyItem, {{"iindex", TenCommendations}, {"inum", 1}})) rise();
    }

    // Orders the building that this star needs, buys goodwill if he can pay for all that is
    // missing, and hires the first officer of that star whom the game lets him have. The star must
    // be from 1 to 5, since it is an index into the list.
    void woo(int star) {
        need(std::array{10401, 10403, 10405, 10404, 10405}[size_t(star - 1)]);
        constexpr int32_t Newspapers = 29, Newspaper = 300601;
        const int priceOfTen = int(tables().GetGameEmallByID(Newspapers)->cost);
        const int32_t goodwill = tables().GetGameOfficerStarByID(star)->sgener;
        if (me.ofriend < goodwill && me.money() >= (goodwill - me.ofriend + 99) / 100 * priceOfTen) {
            // Rounded up to whole packs: with 250 goodwill missing, (250 + 99) / 100 gives 3 packs
            // of ten newspapers.
            for (int tens = (goodwill - me.ofriend + 99) / 100; tens > 0; --tens) {
                ask(cmd::BuyItem, {{"iindex", Newspapers}, {"inum", 1}});
                for (int each = 0; each < 10; ++each) ask(cmd::UseItem, {{"iindex", Newspaper}});
            }
            // Refreshes the goodwill that the next check relies on.
            look();
        }
        if (me.ofriend < goodwill) return;
        const Json::Value offers =
            client.get(cmd::RefreshClubOfficer, object({{"cityid", Json::Int64(city.cityid)}}))["wofflist"];
        for (const Json::Value& each : offers)
            if (each["star"] == star && ask(cmd::HireOfficer, {{"coid", each["offiid"]}})) return;
    }

    // -- War

    std::vector<int64_t> leaders() const override {
        std::vector<int64_t> idle;
        for (const Officer& each : me.officers)
            if (each.state == Officer::Idle && idle.size() < 3) idle.push_back(each.offiid);
        return idle;
    }

    // As many as half of what there is pays for.
    bool recruit(int32_t id, int most) {
        const GameArmy& unit = *tables().GetGameArmyByID(id);
        int count = std::min(most - city.armies[id], int(city.pnum / unit.bcpopu));
        if (count < 1 || std::ranges::count(city.tlist, TimerTrain, &Timer::ttype) || !has(unit.adep))
            return false;
        Json::Value factories;
        for (const Building& each : city.blist)
            if (each.series() == series::ArmsFactory) factories.append(Json::Int64(each.buid));
        while (count && !(city.stock * 0.5).covers(Rules::price(unit) * count)) count = count * 2 / 3;
        return count && ask(cmd::BuildArmy, {{"aid", id}, {"anum", count}, {"buid", factories}});
    }

    // The best unit whose needs are met, for half of what there is.
    void recruit() {
        // Waits until the army is home and the last training is done.
        if (!troops.empty() || std::ranges::count(city.tlist, TimerTrain, &Timer::ttype)) return;
        for (int32_t kind : {306, 305, 304, 301})
            if (recruit(kind * 100 + me.faction, 1'000'000)) return;
    }

    // Marches only with a force of at least 8/5 of the garrison's people: 1600 against 1000. If he
    // may hold no more land, he gives up his poorest for a richer one, or plunders when his
    // poorest is as good as the goal.
    void conquer(int level, int) override {
        if (!troops.empty() || me.officers.empty()) return;
        Counts force;
        int32_t goal = -1, given = 0, errand = Troop::Conquer;
        server.with("Ada", [&](Game& game, Player& player) {
            force = army(game);
            if (game.rules.population(force) < game.rules.tables.GetGameGridPopulation(level) * 8 / 5) return;
            goal = nearestLand(game, level);
            if (goal < 0 || game.roomForLand(player)) return;
            given = poorestLand(game, player);
            if (!given || game.terrain(city.map)[given].level >= level) errand = Troop::Rob;
        });
        if (goal < 0) return;
        // The old land must go before the army does, to make room for the new one.
        if (given && errand == Troop::Conquer) ask(cmd::DestroyGrid, {{"mapID", city.map}, {"gid", given}});
        attack(goal, force, errand);
    }

    // Leaves out land on other maps and land where a troop stands. Returns 0 if none remains,
    // which conquer() takes as nothing to give up.
    int32_t poorestLand(Game& game, const Player& player) const {
        const auto level = [&](const Land* land) { return game.terrain(land->map)[land->cell].level; };
        std::vector<const Land*> lands = wildLands(game, player);
        std::erase_if(lands, [&](const Land* land) { return land->map != city.map || land->troop; });
        return lands.empty() ? 0 : (*std::ranges::min_element(lands, {}, level))->cell;
    }
};

// He also takes the cities of the world's own commanders: those whom he hasn't beaten yet come first, and the
// weakest of them. When his title allows no further city he gives one up.
class Conqueror : public Commander {
public:
    using Commander::Commander;

    std::set<int64_t> beaten;

private:
    // The order of the members is the order of choice, as the comparison goes through them from
    // the top: owners not yet beaten first, then the fewest people. Moving a member changes whom
    // he attacks.
    struct Goal {
        bool known;
        int people;
        int32_t cell;
        int64_t owner;
        auto operator<=>(const Goal&) const = default;
    };

    // Looks for cities that he outnumbers by more than half: 1000 defenders call for over 1500
    // people. War has to be declared first, so the first visit may do no more than that, and the
    // attack follows at a later one when the war is on.
    void expand() override {
        Counts force;
        std::set<Goal> goals;
        int32_t spare = -1;
        bool atWar = false;
        server.with("Ada", [&](Game& game, Player& player) {
            force = army(game);
            for (const auto& [id, each] : game.world.cities) {
                const Player& owner = *game.player(each.owner);
                const int people = defenders(game, each);
                if (each.map != Game::Europe || city.map != each.map || Game::inState(owner, StateNewbie))
                    continue;
                if (owner.standIn && people * 3 / 2 < game.rules.population(force))
                    goals.insert({beaten.contains(owner.id), people, each.cell, owner.id});
                // Set only when there is no room for another city, and the one at uccid is spared.
                if (owner.id == me.id && id != me.uccid && !game.roomForCity(player, City::Town))
                    spare = each.cell;
            }
            atWar = !goals.empty() && game.atWar(player, *game.player(goals.begin()->owner));
        });
        if (goals.empty()) return Commander::expand();
        const Goal& next = *goals.begin();
        if (!atWar) return void(ask(cmd::Declare, {{"dtid", Json::Int64(next.owner)}}));
        // Makes room before the army sets out.
        if (spare >= 0) ask(cmd::DestroyGrid, {{"mapID", city.map}, {"gid", spare}});
        // The owner isn't struck off for good; further cities of his just come after those of
        // owners not yet in the set.
        if (attack(next.cell, force)) beaten.insert(next.owner);
    }

    // Adds the men and the weapons of the wall, these counted threefold: 500 people and a wall of
    // 100 make 800.
    int defenders(Game& game, const City& of) const {
        constexpr int AWeapon = 3; // is as strong as so many men
        const Game::Defenders all =
            game.defenders({.player = me.id, .mid = of.map, .cell = of.cell, .tat = Troop::Conquer});
        return game.rules.population(all.units) + AWeapon * game.rules.population(all.wall);
    }
};

// The parameter is the side on which the commander plays.
struct Weeks : TestWithParam<int> {};

} // namespace

TEST_P(Weeks, EveryDayHasAQuestToWorkForAndAnEnemyToFear) {
    LocalServer server("", 1, true, true); // among the world's own commanders
    Commander ada(server, GetParam());
    size_t tenth = 10;
    int64_t done = 0;
    int lastDone = 0; // the day
    for (int day = 1; day <= 21; ++day) {
        ada.playDay();
        for (; tenth <= ada.me.finishedTasks.size(); tenth += 10)
            std::printf("quest %zu on day %d\n", tenth, day);
        EXPECT_TRUE(std::ranges::any_of(ada.tasks,
                                        [](const GameTask& task) { return task.TaskTypes == quest::Career; }))
            << "day " << day;
        // Puts today's total in place of yesterday's and compares the two in one step.
        if (std::exchange(done, ada.careerQuests) < ada.careerQuests) lastDone = day;
        // After a quest done on day 4, the next must be done by day 8 at the latest, or the check
        // fails on that day; days 5 to 7 may go without.
        EXPECT_LE(day - lastDone, 3) << "he sees no end of any";
        EXPECT_GT(ada.raids, 0) << "day " << day;
    }
    std::printf("honour %d\n", ada.me.honer);
}

TEST(Conquest, LeavesAnEnemyToFearToTheLastDay) {
    LocalServer server("", 1, true, true);
    Conqueror ada(server, 1);
    for (int day = 1, quiet = 0; day <= 42; ++day) {
        ada.playDay();
        // One day without a raid is let pass; a second in a row fails.
        quiet = ada.raids ? 0 : quiet + 1; // he may have taken the robbers' city while they were on their way
        EXPECT_LT(quiet, 2) << "day " << day;
    }
    EXPECT_GE(ada.beaten.size(), 12u) << "half of them";
}

INSTANTIATE_TEST_SUITE_P(Sides, Weeks, Values(1, 2));
