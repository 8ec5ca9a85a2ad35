/*
 * Plays a tank attack on a city through a local server and checks what both players see, win and
 * lose. Siege logs in Ada and Bob, and begin() puts the armies and officers straight into the
 * world before it opens the fight, whose id all later requests carry. The clock moves when a test
 * calls pass(), so a test decides whether turns run by themselves or wait. Requests go over
 * separate connections for the game and the fight, while server.with() reaches into the world to
 * arrange or inspect what no request shows. Results are held against a second battle, a filed
 * report or a written copy.
 */
#include "game/fight/model/readReports.h"
#include "support/LocalServer.h"

#include <gtest/gtest.h>

using namespace server;

namespace {

// Ada's tanks stand before Bob's city. Both lead their side.
struct Siege : testing::Test {
    enum { Rifles = 30101, Tanks = 30401, Bunkers = 31501, Guns = 31601, Flak = 31701 };
    enum { SteadyFire = 1011, Ambush = 1121 };

    // The fight connections never enter a name. They borrow the player id that enter() gave the
    // game connection, so both logins must come first.
    Siege() {
        for (auto [client, name] : {std::pair(&ada, "Ada"), {&bob, "Bob"}}) client->enter(name);
        adaFights.player = ada.player;
        bobFights.player = bob.player;
    }

    // Opens one fight and keeps its id in the field fight, which report() and the requests need.
    // prepare runs after the officers are in place but before the fight opens, so technologies
    // given there count from the first turn. The id is read from the first fight in the world, so
    // an earlier one must have ended before begin() is called again.
    void begin(const std::function<void(Player& attacker)>& prepare = [](Player&) {}) {
        server.with("Ada", [&](Game& game, Player& attacker) {
            Player& defender = *game.playerNamed("Bob");
            City& city = *game.cities(defender).front();
            city.armies = {{Rifles, 1000}, {Bunkers, 10}};
            defender.officers.push_back({.offiid = 902, .skid = Ambush, .wisdom = 20, .cityid = city.cityid});
            defender.officers.back().lv = 12;
            // Bob's officer needs both ties, his cityid and the city's mofficer. Ada's is tied
            // through the troop's list of officers.
            city.mofficer = 902;
            attacker.officers.push_back({.offiid = 901, .lv = 2, .skid = SteadyFire, .milit = 50});
            prepare(attacker);
            const int64_t id = game.world.newId();
            Troop& troop = game.world.troops[id];
            troop = {.tid = id,
                     .player = attacker.id,
                     .cid = attacker.uccid,
                     .officers = {901},
                     .cell = city.cell};
            troop.ts = Troop::Marching;
            troop.tat = Troop::Conquer;
            troop.army = {{Tanks, 400}};
            game.openFight(troop);
            fight = object({{"fid", Json::Int64(game.world.fights.begin()->first)}});
        });
    }
    // The report goes by the id of the fight, so this works with the id that begin() left behind
    // once the fight is over.
    std::shared_ptr<ReplayReport> report() {
        const Json::Value body =
            adaFights.get(cmd::DownloadReport, object({{"reportid", fight["fid"]}, {"rtype", 1}}));
        return fight::readBattleReport(body);
    }

    // The server must be declared before the clients: they are built with a reference to it, and
    // members are destroyed in reverse order.
    LocalServer server;
    Client ada{server}, bob{server}, adaFights{server}, bobFights{server};
    Json::Value fight;
};

TEST_F(Siege, ATurnEndsAtOnceWhenTheOtherSideIsOneOfTheWorldsOwnCommanders) {
    // The flag is set before the fight opens, and readOpening then shows it as solo. Ada's own st
    // is enough to end the turn, with no time passed.
    server.with("Bob", [](Game&, Player& defender) { defender.standIn = true; });
    begin();
    const Json::Value opening = adaFights.get(cmd::OpenFight, fight);
    EXPECT_TRUE(fight::readOpening(opening, 0)->solo);
    Json::Value orders = fight;
    orders["st"] = true;
    adaFights.send(cmd::FinishFightStep, orders);
    adaFights.get(cmd::OpenFight, fight); // the orders have arrived before
    server.with([](Game& game) { EXPECT_EQ(game.world.fights.begin()->second.battle.turn, 1); });
}

// Bob's line may be dead: his news waits until he speaks. Ada's letter can wait, too.
TEST_F(Siege, WhoIsThereHearsOfItAtOnce) {
    using News = std::vector<int>;
    // Takes the kinds of notice out of a heartbeat in the order they came, so the comparisons
    // below check order and duplicates too.
    const auto newsIn = [](const Json::Value& heartbeat) {
        News kinds;
        for (const Json::Value& each : heartbeat["ml"]) kinds.push_back(each["mt"].asInt());
        return kinds;
    };
    const auto tellAda = [&](Notice::Kind kind) {
        server.with("Ada", [=](Game& game, Player& player) { game.tell(player, kind); });
    };
    // Both have spoken, then 61 seconds go by and Ada alone speaks again. That leaves Bob silent
    // for longer than a minute when the fight opens.
    for (Client* each : {&ada, &bob}) each->get(cmd::Ping);
    server.pass(61);
    ada.get(cmd::Ping);
    tellAda(Notice::NewMail);
    begin();
    // The request is a marker: its answer would be the next message if nothing had been pushed. So
    // next() can tell pushed news from silence without waiting for a timeout.
    ada.send(cmd::RefreshMaillist);
    const auto alarm = ada.next();
    EXPECT_EQ(alarm->GetCommandId(), cmd::Ping);
    EXPECT_EQ(newsIn(alarm->GetCommandBody()), News{Notice::NewIntelligence});
    // The pushed alarm does not use up the notice. Ada's own heartbeat brings it again, behind the
    // mail that was waiting.
    EXPECT_EQ(newsIn(ada.get(cmd::Ping)), (News{Notice::NewMail, Notice::NewIntelligence}))
        << "it may not have come";
    bob.send(cmd::RefreshMaillist);
    EXPECT_EQ(bob.next()->GetCommandId(), cmd::RefreshMaillist);
    EXPECT_EQ(newsIn(bob.get(cmd::Ping)), News{Notice::NewIntelligence});

    // So does each of their devices hear of its end. But a lost city comes first, also the last one.
    Client laptop(server, "127.0.0.2");
    laptop.enter("Ada");
    const auto end = [&] { server.with([&](Game& game) { game.endFight(fight["fid"].asInt64()); }); };
    // Same marker as above. If the alarm came first, the answer to the marker is still on its way
    // and has to be taken off the line, or the next check would read it as its own.
    const auto hasHeard = [](Client& client) {
        client.send(cmd::RefreshMaillist);
        const bool heard = client.next()->GetCommandId() == cmd::Ping;
        if (heard) client.await(cmd::RefreshMaillist);
        return heard;
    };
    end();
    for (Client* each : {&ada, &laptop, &bob}) EXPECT_TRUE(hasHeard(*each));
    for (const Notice::Kind loss : {Notice::CityLost, Notice::GameOver}) {
        // Fetches what has piled up, so that the loss told next is the unheard notice that holds
        // back the alarms of both the beginning and the end.
        ada.get(cmd::Ping);
        tellAda(loss);
        begin();
        EXPECT_FALSE(hasHeard(ada)) << loss;
        end();
        EXPECT_FALSE(hasHeard(ada)) << loss;
    }
}

TEST_F(Siege, BothHearTheTurnsOfTheGamesOwnRulesAndTheReplayRepeatsThem) {
    begin([](Player& attacker) { attacker.techs = {20301, 20302}; });
    const Json::Value opening = adaFights.get(cmd::OpenFight, fight);
    const auto opened = fight::readOpening(opening, 0);
    ASSERT_TRUE(opened->isAvailableFightReport());
    EXPECT_EQ(opened->officers.size(), 2u);
    bobFights.get(cmd::OpenFight, fight);
    Json::Value orders = fight;
    orders["st"] = true; // between two players nobody ends a turn
    // Slot 15 is Bob's and shall stand, slot 0 is Ada's. The battle below gets the order for 15
    // alone, so the turns match only if the server ignores the other.
    orders["slist"].append(15);
    orders["rlist"].append(0);
    bobFights.send(cmd::FinishFightStep, orders);
    server.settle();

    // The same battle, built by hand without the server. Officer 901 with milit 50 and level 2
    // becomes attack 50 and skill 1012; officer 902 with wisdom 20 and level 12 becomes armour 20
    // and skill 1125.
    fight::Battle own{
        .attacker = {.officer = {.attack = 50, .skills = {SteadyFire + 1}}, .slots = {{{Tanks, 400}}}},
        .defender = {.officer = {.armour = 20, .skills = {Ambush + 4}}, .slots = {{{Rifles, 1000}}}}};
    own.defender.add(Bunkers, 10 + 7, true); // with what the wall has for nothing
    own.defender.add(Guns, 3, true);
    own.defender.add(Flak, 2, true);
    std::vector<Turninfo> expected;
    server.with([&](Game& game) {
        // The attack of 8 stands for Ada's two technologies. Bob has none, so his bonus is empty.
        // The order must be given before the first turn, as on the server.
        fight::drawUp(game.rules.tables, own, {.attack = 8}, {});
        own.order(15, Local_Slot_Data::Stand);
        while (own.anyLeft(false)) expected.push_back(fight::playTurn(game.rules.tables, own));
    });
    // Guards the test itself: without a counter in some turn, the comparison below would say
    // nothing about them.
    EXPECT_TRUE(std::ranges::any_of(expected, [](auto& turn) {
        return std::ranges::count(turn.actions, true, &ReplayArmyAction::counter);
    }));

    server.pass(3600);
    for (Client* side : {&adaFights, &bobFights}) {
        for (const Turninfo& turn : expected) {
            const Turninfo told = fight::readTurn(side->await(cmd::FinishFightStep)->GetCommandBody());
            EXPECT_EQ(told.actions, turn.actions) << turn.turn;
            EXPECT_EQ(told.attackerSkills, turn.attackerSkills) << turn.turn;
            EXPECT_EQ(told.defenderSkills, turn.defenderSkills) << turn.turn;
        }
        // After the expected turns the very next message is the end, so the server played not one
        // turn more.
        EXPECT_EQ(side->next()->GetCommandId(), cmd::EndFight);
    }
    const auto filed = report();
    ASSERT_TRUE(filed->PrepareFrames());
    EXPECT_EQ(filed->getResult(), ReplayReport::AttackerWon);
    // The replay is computed anew from the filed report and must arrive at the same last state as
    // the battle played by hand.
    EXPECT_EQ(filed->frames.back().slots[0], own.line()[0]);

    server.with("Ada", [&](Game&, Player& attacker) {
        // 1000 rifles count 1 each and the 17 + 3 + 2 = 22 defences 4 each, which makes 1000 + 88
        // = 1088. Ada's honer gets the same sum.
        EXPECT_EQ(attacker.officer(901)->oexp, 1000 * 1 + 22 * 4);
        EXPECT_EQ(attacker.honer, 1088);
    });
    server.with("Bob", [&](Game&, Player& defender) { EXPECT_EQ(defender.honer, own.at(0).losses * 8); });
}

TEST_F(Siege, WorkshopsBringMoreOfTheFallenHomeAndSalvageTheirSteel) {
    // 10.4 steel for a fallen tank, so 50 of them bring 520.
    constexpr double SteelOfAWreck = 260 * 0.04;
    begin([](Player& attacker) { attacker.techs = {21001, 21301}; });
    server.with("Ada", [](Game& game, Player& attacker) {
        City& home = *game.cities(attacker).front();
        for (const int32_t bid : {10702, 10802}) home.blist.push_back({game.world.newId(), bid});
        home.counted -= 3 * 86400'000;            // nobody looked, and the hospital had nobody to heal
        // Steel and crop start equal and gain the same loot, so their difference at the end is the
        // salvage alone.
        home.stock.steel = home.stock.crop = 1e6; // the loot adds as much to both
        game.cities(*game.playerNamed("Bob")).front()->stock = {};
    });
    server.pass(3600);
    const auto filed = report();
    ASSERT_TRUE(filed->PrepareFrames());
    const int fallen = 400 - filed->frames.back().slots[0].count;
    ASSERT_GT(fallen, 10);
    server.with("Ada", [&](Game& game, Player& attacker) {
        const City& home = *game.city(attacker, attacker.uccid);
        // Whole numbers round down: of 50 fallen, 1150 / 100 leaves 11 wounded. If the three days
        // before the battle counted as healing time, fewer would be left.
        EXPECT_EQ(home.wounded, (Counts{{Tanks, fallen * 23 / 100}}));
        EXPECT_NEAR(home.stock.steel - home.stock.crop, fallen * SteelOfAWreck, 0.01);
    });
}

TEST_F(Siege, BoughtOffItEndsWhereItStands) {
    begin();
    server.with("Bob", [](Game&, Player& defender) {
        // One short of the price, all of it in umoney. The refusal must cost nothing, since a
        // single coin more then pays the bill and leaves exactly 0.
        std::tie(defender.umoney, defender.bmoney) = std::pair(51, 0);
    });
    EXPECT_EQ(bobFights.ask(cmd::EndFightDiamond, fight)->GetCommandStatus(), 2) << "400 tanks make it 52";
    server.with("Bob", [](Game&, Player& defender) { ++defender.umoney; });
    // The temporary client is gone at the end of this statement, so a device that has closed its
    // line comes between Bob's first login and the laptop's.
    Client(server, "127.0.0.3").enter("Bob"); // on a tablet, which he puts away again
    Client laptop(server, "127.0.0.2"), onLaptop(server, "127.0.0.2");
    laptop.enter("Bob");
    onLaptop.player = bob.player;
    for (Client* device : {&adaFights, &onLaptop}) device->get(cmd::OpenFight, fight);
    bobFights.get(cmd::EndFightDiamond, fight);
    for (Client* device : {&adaFights, &onLaptop})
        EXPECT_EQ(device->next()->GetCommandBody()["PLAYER_ID"].asInt64(), bob.player);
    EXPECT_EQ(report()->outcome, 0);
    server.with("Bob", [](Game& game, Player& defender) {
        EXPECT_EQ(defender.money(), 0);
        // No time has passed since the fight opened, so no turn was played and the rifles are all
        // there.
        EXPECT_EQ(game.cities(defender).front()->armies.at(Rifles), 1000);
        EXPECT_EQ(game.world.troops.begin()->second.tat, Troop::Withdraw);
    });
}

TEST_F(Siege, GoesOnAfterTheWorldWasWrittenAndRead) {
    begin();
    server.pass(200);
    server.with([](Game& game) {
        World copy;
        ASSERT_TRUE(readWorld(writeWorld(game.world), copy));
        // Both battles are copies, so playing them on leaves the world's own fight as it was.
        fight::Battle running = game.world.fights.begin()->second.battle,
                      read = copy.fights.begin()->second.battle;
        // Makes sure the fight is well under way when it is written. The next five turns agree
        // only if whatever they depend on was written along with the battle.
        ASSERT_GT(running.turn, 5);
        for (int turn = 0; turn < 5; ++turn)
            EXPECT_EQ(fight::playTurn(game.rules.tables, read).actions,
                      fight::playTurn(game.rules.tables, running).actions);
    });
}

} // namespace
