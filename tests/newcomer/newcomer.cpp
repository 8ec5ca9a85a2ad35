// A new player's first hours, by touches alone. Only the clock is moved for her; the server's world is looked
// at, to find a land and to see what came of an order, and never changed. PICTURES names a folder for
// pictures of her way.
#include "newcomer/Pupil.h"

#include "game/data/GridType.h"
#include "game/data/UserGrid.h"
#include "game/data/cells.h"
#include "game/data/formulas/quests.h"
#include "game/net/NetCalls.h"
#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/start/UI_Login.h"
#include "support/CampaignPlayer.h"
#include "support/CityPlayer.h"
#include "support/MarchPlayer.h"
#include "support/OfficerPlayer.h"
#include "support/opening.h"

#include <gtest/gtest.h>

namespace {

using At = OfficerPlayer;
enum Tab { Works = 1, Military, Services }; // of the build menu
// Task ids as the game's tables know them. Those without a number follow the one before:
// HouseOfGovernment is 9, SecondCompany 20 and FriendsAbroad 24.
enum Quest {
    FirstCompany = 1,
    RicherGround = 8,
    HouseOfGovernment,
    APlaceAtTheBar = 19,
    SecondCompany,
    ASeatInEurope = 23,
    FriendsAbroad
};

// One game on one server, played in chapters that build on what the earlier ones left: soldiers,
// officers, buildings. The parameter picks the side. tour comes first among the players because
// they are all constructed from it.
struct Newcomer : testing::TestWithParam<int> { // her side
    static std::string pictures() { return getenv("PICTURES") ? getenv("PICTURES") : ""; }
    Tour tour{{.pictures = pictures(), .speed = 1}};
    Pupil erika{tour};
    CityPlayer town{tour};
    MarchPlayer map{tour};
    // The next lot to try. It only goes up, so a lot that was used or refused is not tried again
    // in the same test.
    int lots = 0;

    // A fault ends the game: all that follows would fail too.
    struct Stuck {};
    // Also stops the game when what is asked holds but something before it has failed: Pupil and
    // Tour merely note a fault, and the next check() throws.
    void check(bool holds, const std::string& what) {
        if (!holds) tour.fail("not so: " + what);
        if (!tour.faults()) return;
        tour.shot("stuck");
        throw Stuck();
    }
    // The answer is carried out of the callback through seen, so look must return a value that can
    // be default constructed, not void.
    template<class Look> auto onServer(Look look) {
        std::invoke_result_t<Look, server::Game&, server::Player&> seen{};
        tour.server.with("Erika", [&](server::Game& game, server::Player& me) { seen = look(game, me); });
        return seen;
    }
    // The unit's id depends on the side: faction 1 gives 30101.
    static int riflemen() { return 30100 + self().getPlayerFaction(); }

    // -- What she does again and again

    bool isDone(int task) {
        // Asks the server, so a reward that only the screen believes in does not count.
        return onServer([=](auto&, server::Player& me) { return me.finishedTasks.contains(task); });
    }
    // The rewards that wait stand first in their list.
    void collect(int task) {
        // The quest must be fulfilled already. Career quests lie behind another tab, which has to
        // be opened first. Other rewards may wait ahead of this one, so up to five are taken, and
        // the check is then for this task alone.
        erika.tap(HUD::Quests);
        if (tables().GetGameTaskByID(task)->TaskTypes == quest::Career) erika.tap("ui_renwu:3");
        const std::string button = "ui_renwu:4434/4446/4494";
        for (int i = 0; i < 5 && tour.shows(button); ++i) erika.tap(button);
        check(isDone(task), "paid is " + tables().GetGameTaskByID(task)->TaskName);
        erika.closeFrame();
    }
    // The tools come back when the new building can stand where it is dropped.
    void place() {
        constexpr int Lots = 20;
        // Drags at least once and goes on to the next lot while the drop is refused. The 20 lots
        // are shared by all buildings of a test.
        do {
            town.drag(CityPlayer::lot(lots++));
            town.drop();
        } while (!tour.shows("ui_hud:100") && lots < Lots);
        town.useTool(HUD::UpgradeTool);
        erika.listen();
    }
    // Leaves the building under construction, for those who want to do something before it is
    // finished. build() goes on to wait for it.
    void begin(Tab tab, int id) {
        town.choose(tab, id);
        place();
    }
    void build(Tab tab, int id) {
        begin(tab, id);
        erika.wait(20);
        check(town.stands(id), std::to_string(id) + " stands");
    }
    // A building's id rises by one with its level, so 10101 must become 10102. The old id is noted
    // first, since the city has only the new one afterwards. The clock jump of 120 seconds must
    // cover the work.
    void raise(int kind) {
        const int id = currentCity()->findBuilding(kind)->id;
        town.tap(town.city().placedBuilding(id)->pos());
        town.useTool(HUD::UpgradeTool);
        erika.listen();
        tour.tap(UI_Accelerator::getInstance()->getupgradebutton().widget(), "the upgrade button");
        erika.listen();
        erika.wait(120);
        check(town.stands(id + 1), std::to_string(id) + " has grown");
    }
    // Expects the factory to be open with the riflemen chosen: train() gets there by plain
    // touches, firstCompany() by the arrows.
    void orderRiflemen(int count) {
        tour.enterNumber("ui_armsfactory:31000/20000/6", count);
        erika.tap("ui_armsfactory:31000/8");
    }
    // Allows ten seconds for each man, so 40 men make the clock jump 400 seconds.
    void train(int count) {
        erika.tap(HUD::ArmyFactory);
        erika.tap("ui_armsfactory:31000/2000/" + std::to_string(riflemen()) + "/1");
        orderRiflemen(count);
        erika.closeFrame();
        erika.wait(count * 10);
    }
    // Counts the riflemen standing in her current city. Those on the march are missing until
    // awaitReturn() has seen them home.
    int garrison() {
        return onServer([](server::Game& game, server::Player& me) {
            return game.city(me, me.uccid)->armies[riflemen()];
        });
    }
    // A free land of this level; a site may be of a lower one.
    int nearest(bool (*kind)(int32_t), int level) {
        return onServer([=](server::Game& game, server::Player& me) {
            const server::City& home = *game.city(me, me.uccid);
            // Searches ring by ring, so the first hit is the nearest. A ring holds the cells where
            // |dx| + |dy| equals away: for away 3 and dy -1, dx is -2 and then 2. At the tips both
            // values are 0 and the same cell is tried twice, which does no harm.
            for (int away = 3; away <= 14; ++away)
                for (int dy = -away; dy <= away; ++dy)
                    for (int dx : {std::abs(dy) - away, away - std::abs(dy)}) {
                        const int cell = home.cell + cellAt(dx, dy);
                        const auto& ground = game.terrain(home.map)[cell];
                        if (ground.level <= level && (ground.level == level || kind == ground::isSite) &&
                            kind(ground.type) && !game.land(home.map, cell))
                            return cell;
                    }
            // 0 tells that no fitting land is free between the rings 3 and 14.
            return 0;
        });
    }
    void sendAllAgainst(int cell) {
        map.tapCell(cell);
        erika.listen();
        map.use(tool::Conquer);
        erika.listen();
        erika.tap("march_menu:50002/200/1/105");
        map.pickOfficer();
        // The whole garrison goes, so the next attack has to wait for its return.
        map.choose(riflemen(), garrison());
        tour.shot("planner");
        map.confirm();
        erika.listen();
        check(!tour.shows("march_menu"), "the troop sets out");
    }
    // Gives the march and the fight 40 jumps of 15 seconds at most, 600 in all, and stops at the
    // first sight of the land in her list. Afterwards the list and the land's own record must
    // agree on the owner.
    void awaitConquest(int cell) {
        const auto isHers = [=] { return std::ranges::count(self().wildGridList, cell) > 0; };
        for (int i = 0; i < 40 && !isHers(); ++i) erika.wait(15);
        erika.listen(); // the news may have come this moment
        tour.shot("conquered");
        check(isHers() && store().GetUserGridByID(cell)->ownerId == self().getPlayerID(), "the land is hers");
    }
    // Looks for any troop of hers in the server's world, for up to 20 jumps of 30 seconds.
    void awaitReturn() {
        const auto isOut = [this] {
            return onServer([](server::Game& game, server::Player& me) {
                return std::ranges::any_of(game.world.troops,
                                           [&](auto& each) { return each.second.player == me.id; });
            });
        };
        for (int i = 0; i < 20 && isOut(); ++i) erika.wait(30);
        check(!isOut(), "the troop is home");
    }
    // Ends in the city with the troop at home, so that the next chapter can touch buildings and
    // garrison() counts everybody again.
    void conquer(int cell) {
        sendAllAgainst(cell);
        awaitConquest(cell);
        awaitReturn();
        erika.tap(HUD::ToCity);
    }

    // -- Her way

    void firstHouse() {
        // The opening's talk must be over before the first arrow can be looked for.
        erika.listen();
        erika.follow(HUD::Build);
        erika.follow("ui_buildmenu");
        place();
        erika.wait(10);
        erika.follow(HUD::Quests);
        erika.follow("ui_renwu:4434");
        erika.follow("ui_renwu:1");
        check(isDone(quest::First), "the first quest is paid");
        erika.closeFrame();
    }
    void worksAndHouses() {
        // Uses begin() and not build(), because the lesson on haste needs a farm that is still
        // being built. No time is passed before the check, so only the haste can have finished it.
        begin(Works, 11501);
        erika.follow("bg_city");
        town.useTool(HUD::SpeedUp);
        erika.listen();
        check(town.stands(11501), "the farm is finished at once");
        for (int id : {11601, 11701, 11801}) build(Works, id);
        collect(quest::FourWorks);
        // Four here, and the house from firstHouse() is the fifth.
        for (int i = 0; i < 4; ++i) build(Works, 10201);
        collect(quest::FiveDwellings);
        build(Military, 10301);
        build(Military, 10501);
        collect(quest::HeadquartersAndFactory);
    }
    void firstOfficer() {
        // Enters the headquarters while she has no officers yet, to see how the empty screen
        // looks.
        town.tap(town.city().placedBuilding(10301)->pos());
        town.useTool(HUD::EnterTool);
        erika.listen();
        tour.shot("no-officers");
        erika.closeFrame();
        build(Military, 10401);
        tour.shot("club-built");
        // Looks for the arrow as a child of the government's button. It must come only later,
        // after she has hired somebody and been led to the headquarters.
        check(!tour.shows("ui_hud:4600/3900/" + std::to_string(HUD::Government) + "/#guidearrow"),
              "nothing is to be done there without an officer");
        collect(APlaceAtTheBar);
        erika.follow(HUD::Club);
        erika.follow("ui_club");
        erika.tap(At::Drinks + "5343");
        erika.follow("ui_club");
        erika.tap(At::Hiring + "400/201");
        // Hiring asks a question, and listen() leaves questions open, so it is answered here.
        tour.answerBox(true);
        erika.listen();
        erika.tap("ui_club:3000/700/70");
        erika.tap("ui_club:20");
        erika.follow(HUD::Headquarters);
        erika.leaveAndReturn(); // before she is led on
        erika.listen();
        erika.tap(HUD::ToCity);
        erika.follow(HUD::Government);
        erika.follow("ui_shizheng_0"); // to the posts
        erika.follow("ui_shizheng_0"); // to the mayor's
        map.pickOfficer();
        erika.listen();
        tour.shot("mayor");
        erika.closeFrame();
        collect(quest::AnOfficer);
        // The quest collected next wants a grown government house.
        raise(series::Government);
        collect(HouseOfGovernment);
    }
    void firstCompany() {
        erika.follow(HUD::ArmyFactory);
        erika.follow("ui_armsfactory:31000/2000");
        // Orders directly instead of through train(), which would wait until the men are ready and
        // leave nothing for the lesson on haste.
        orderRiflemen(50);
        erika.listen();
        erika.leaveAndReturn(); // before she finishes them at once
        erika.listen();
        erika.tap(HUD::ToCity);
        erika.tap(HUD::ArmyFactory);
        erika.follow("ui_armsfactory");
        tour.shot("haste");
        erika.tap("ui_speedup:10000/6000");
        erika.closeFrame();
        // 50 men at ten seconds each, the same measure as in train(), so the company is complete
        // however much the haste has saved.
        erika.wait(500);
        collect(FirstCompany);
    }
    void firstLand() {
        erika.tap(HUD::ToMap);
        erika.follow("ui_chat");
        erika.tap("ui_mapmove:10000/4");
        // The land must be exactly of level 1, since it is no site. The cell is kept, because the
        // conquest is awaited only after she has left and come back.
        const int land = nearest(ground::yieldsResource, 1);
        sendAllAgainst(land);
        erika.leaveAndReturn(); // before she follows her troop
        erika.follow("IntelligenceSystem_Small");
        awaitConquest(land);
        check(tour.text("ui_hud:1030/200/3") == "10/11", "her lands are counted");
        erika.follow(HUD::Mining);
        // Mining is closed by its own button and not by closeFrame(), which touches the common
        // frame.
        erika.tap("ui_mining:10000/#close");
        awaitReturn();
        // The window that followed the troop may still be open or may have gone by now, so it is
        // touched only when it shows.
        if (tour.shows("IntelligenceSystem_Small:2000")) erika.tap("IntelligenceSystem_Small:1000");
        erika.tap(HUD::ToCity);
        collect(quest::AWildLand);

        erika.tap(HUD::Headquarters);
        for (const std::string& place : {At::List + "50000", At::Page + "44612", At::Page + "4784/5102"})
            erika.tap(place);
        tour.shot("promoted");
        erika.tap("silingbu_junguan:4060");
        erika.closeFrame();
        collect(quest::APromotion);
        // Fills up to 150 riflemen whatever the first fight has cost: with 47 left, 103 are
        // ordered and the clock jumps 1030 seconds. With 150 or more nothing is ordered.
        if (garrison() < 150) train(150 - garrison());
        collect(SecondCompany);
        // Comes after the training, so that the full garrison marches against the stronger land.
        conquer(nearest(ground::yieldsResource, 2));
        collect(RicherGround);
    }
    void campaign() {
        build(Military, 10701);
        collect(quest::OpensCampaign);
        erika.follow(HUD::TechCenter);
        erika.closeFrame();
        CampaignPlayer commander(tour);
        // The first chapter differs with the side, so the battle is looked up and not written
        // down.
        const int battle = quest::chaptersOf(self().getPlayerFaction()).front().battle;
        commander.brief(battle);
        tour.until([&] { return tour.shows("ui_battle:3883/6/#guidearrow"); }, "the target is shown", 30);
        tour.shot("briefing");
        // Touched through the tour and not through erika, whose listen() would try to deal with
        // the speakers that hearThemOut() is about to hear.
        tour.tap("ui_battle:3883/6");
        commander.hearThemOut();
        commander.fightToTheEnd();
        check(commander.battle().won(), "the campaign's first battle is won");
        erika.listen();
        tour.tap("ui_combat_report:40");
        tour.run(2);
        erika.listen();
        tour.shot("after-battle");
        // Either screen may be left after the battle, so each is closed only if it stands.
        if (tour.shows("ui_battle")) erika.tap("ui_battle:3883/7");
        if (tour.shows("ui_zhanyi")) erika.closeFrame();
        erika.follow(HUD::Commander);
        tour.shot("commander");
        erika.closeFrame();
    }
    void europe() {
        erika.tap(HUD::Items);
        erika.tap("ui_item:4079");
        tour.shot("items");
        erika.tap("ui_item:28/24/22/600");
        erika.tap("ui_item:28/24/18/15/14");
        erika.tap("ui_transferorder:6124/7000");
        // The move loads a new scene. She listens only when the loading screen has gone.
        tour.closes("ui_loading");
        erika.listen();
        check(self().capitalRegion != 0, "she is in Europe");
        erika.follow(HUD::Regions);
        tour.shot("regions");
        erika.closeFrame();
        erika.tap(HUD::ToCity);
        collect(quest::LeaveTrainingArea);
    }
    void group() {
        // The second growth of the house after the one in firstOfficer(), say from 10102 to 10103,
        // since raise() starts from the id it finds.
        raise(series::Government);
        collect(ASeatInEurope);
        build(Services, 10901);
        collect(FriendsAbroad);
        erika.follow(HUD::Group);
        tour.shot("groups");
        erika.tap("ui_guildpanel:167/84/500");
        tour.shot("card");
        erika.tap("ui_gdinfo:166/136/132/131");
        // The group has to take her in first. The server's clubid tells whether it did, 0 meaning
        // no group.
        erika.wait(120);
        tour.shot("joined");
        check(onServer([](auto&, server::Player& me) { return me.clubid; }) != 0, "a group has taken her in");
        // One or two frames may lie over the city, so it closes what is there and stops when none
        // shows.
        for (int i = 0; i < 2 && tour.shows("ui_menu_bg:10000/2"); ++i) erika.closeFrame();
    }
    // What no quest leads to.
    void lookRound() {
        build(Military, 10601);
        erika.follow(HUD::GoldShop);
        erika.closeFrame();
        raise(series::Wall);
        erika.follow(HUD::Wall);
        erika.closeFrame();
        erika.tap(HUD::Government);
        erika.tap("ui_shizheng_0:70000");
        erika.closeFrame();
        // These two screens are only opened and closed again, without an arrow to lead her.
        for (HUD::Control screen : {HUD::Trade, HUD::Policies}) {
            erika.tap(screen);
            erika.closeFrame();
        }
        erika.tap(HUD::ToMap);
        // Both conditions matter: the city must belong to somebody else and lie on the map of her
        // home, for a cell number means a place only together with its map. At least one such city
        // has to exist, as the result is used directly.
        map.tapCell(onServer([](server::Game& game, server::Player& me) {
            const auto isForeign = [&](auto& each) {
                return each.second.owner != me.id && each.second.map == game.city(me, me.uccid)->map;
            };
            return std::ranges::find_if(game.world.cities, isForeign)->second.cell;
        }));
        erika.listen();
    }
    // Those that have words, and that she was never told.
    static std::set<int> unheardLessons(int first, int last) {
        // Both ends belong to the range. A step without words comes back from text() as a single
        // space and is left out, so only lessons that could have been told are reported.
        std::set<int> unheard;
        for (int step = first; step <= last; ++step)
            if (text("guide", "guide" + std::to_string(step) + "-1") != " " && !self().checkHelpInfo(step))
                unheard.insert(step);
        return unheard;
    }
    void secondCity() {
        // A site of level 1 or 2 will do, whichever lies nearer.
        const int site = nearest(ground::isSite, 2);
        sendAllAgainst(site);
        awaitConquest(site);
        // Only land that is already hers can be founded on, hence the conquest first.
        map.use(site, tool::FoundCity);
        erika.listen();
        tour.type("ui_Buildcity:40000/20000", "Lowick");
        tour.shot("founding");
        erika.tap("ui_Buildcity:40000/4000");
        erika.wait(1);
        check(self().cityList.size() == 2, "she has a second city");
        tour.shot("second-city");
    }
    void leaveInEachLesson(double away);
};

} // namespace

TEST_P(Newcomer, FollowsAdviserAndQuestsToASecondCity) {
    playOpening(tour, GetParam());
    // Must be asked now: the first leaving comes in firstOfficer(), and these lessons would then
    // count as unheard.
    EXPECT_EQ(unheardLessons(101, 119), std::set<int>()) << "of the first battle, forgotten when she leaves";
    try {
        // The order is part of the test. firstLand(), for one, marches with the riflemen of
        // firstCompany(), and group() needs the move made in europe(). The first Stuck skips the
        // remaining chapters and the final counts.
        for (auto chapter :
             {&Newcomer::firstHouse, &Newcomer::worksAndHouses, &Newcomer::firstOfficer,
              &Newcomer::firstCompany, &Newcomer::firstLand, &Newcomer::campaign, &Newcomer::europe,
              &Newcomer::group, &Newcomer::lookRound, &Newcomer::secondCity})
            (this->*chapter)();
        EXPECT_EQ(erika.arrows(), 0) << "an arrow was never followed";
        // She commands no battle on the map (16 and 17), and has no scouts to send (43). Step 60 waits for an
        // arrow that no screen shows.
        EXPECT_EQ(unheardLessons(1, 100), std::set<int>({16, 17, 43, 60}));
        EXPECT_EQ(unheardLessons(120, 150), std::set<int>());
    } catch (const Stuck&) { // the tour has told why
    }
}

// Wherever she leaves the game, her lessons go on when she comes back, at once or the next day.
void Newcomer::leaveInEachLesson(double away) {
    playOpening(tour, GetParam());
    // Every leaveAndReturn() below uses this: 0 comes straight back, 700 passes the limit of 600
    // and has to deal with the report as well.
    erika.away = away;
    try {
        constexpr int LinesToTheFirstArrow = 4;
        // She leaves before each of the four lines and hears just one each time. A further line
        // before the arrow would make this number wrong.
        for (int line = 0; line < LinesToTheFirstArrow; ++line) {
            erika.leaveAndReturn();
            erika.hearOneLine();
        }
        erika.leaveAndReturn();
        erika.listen();
        erika.follow(HUD::Build);
        erika.leaveAndReturn(); // before she has chosen a house
        // The same arrow for the second time: she touched it already but left before choosing, so
        // it must be there again.
        erika.follow(HUD::Build);
        erika.follow("ui_buildmenu");
        erika.leaveAndReturn(); // before the work on it has begun
        // Another building must not count as the lesson, so the arrow has to stand at the build
        // button once more.
        build(Works, 11601);    // not what she was shown
        erika.follow(HUD::Build);
        erika.follow("ui_buildmenu");
        place();
        erika.wait(10);
        // A fixed time, whatever away is, so that the report is expected in both tests and can be
        // checked by hand here.
        tour.leave(4000); // before she sees her quests
        tour.opens("ui_denglubaogao");
        check(!tour.shows("ui_guide:4533"), "no lesson stands over the report");
        erika.closeFrame();
        // Opening the quests without taking the reward must not use up the arrow: it is followed
        // here twice, and a third time below.
        for (int i = 0; i < 2; ++i) {
            erika.follow(HUD::Quests);
            erika.leaveAndReturn(); // before she takes the reward
        }
        erika.follow(HUD::Quests);
        // The client drops the answer to this one request, as if the game had ended just then: the
        // server has paid, but she has heard nothing. The handler is global, so it is put back
        // before check(), which may throw.
        const auto handleAnswer = std::exchange(netCalls.handleAnswer, [](auto&, auto&) {});
        tour.tap("ui_renwu:4434/4446/4494");
        tour.run(1);
        netCalls.handleAnswer = handleAnswer;
        check(isDone(quest::First), "the first quest is paid");
        erika.leaveAndReturn(); // before she hears of it, and sees the quests of the day
        erika.listen();
        erika.follow("ui_chat");
        erika.tap("ui_mapmove:10000/4");
        erika.tap(HUD::ToCity);
        erika.tap(HUD::Quests);
        erika.follow("ui_renwu:1");
        erika.closeFrame();
        for (int id : {11501, 10301, 10501}) { // each on the free place where it comes
            // The farm is on the first tab, the headquarters and the factory on the second. The
            // upgrade tool confirms the place without any dragging, so place() and its lots are
            // not used.
            town.choose(id == 11501 ? Works : Military, id);
            town.useTool(HUD::UpgradeTool);
            erika.listen();
            erika.wait(20);
            check(town.stands(id), std::to_string(id) + " stands");
        }
        erika.leaveAndReturn(); // before she enters the factory
        erika.tap(HUD::ToCity);
        erika.follow(HUD::ArmyFactory);
        erika.leaveAndReturn(); // before she has chosen a unit
        erika.tap(HUD::ToCity);
        erika.follow(HUD::ArmyFactory);
        erika.follow("ui_armsfactory:31000/2000");
    } catch (const Stuck&) {
    }
}

TEST_P(Newcomer, LeavesInEachOfHerFirstLessons) { leaveInEachLesson(0); }
// 700 seconds are more than the 600 after which leaveAndReturn() expects the report.
TEST_P(Newcomer, SleepsOverEachOfHerFirstLessons) { leaveInEachLesson(700); }

// The parameter is the side given to playOpening(), and the name appears at the end of each test's
// name.
INSTANTIATE_TEST_SUITE_P(OnEitherSide, Newcomer, testing::Values(1, 2),
                         [](const auto& side) { return side.param == 1 ? "Allies" : "Axis"; });
