/*
 * Logs a client in to a local server with a known world and checks that the client's stores end up
 * holding the same values. someWorld() builds the world, which reaches the server through a file
 * and stays at hand for the comparison. After the login the test runs the client until its data
 * has arrived, then goes through player, cities, officers, group and mails with the expectSame()
 * overloads. These rely on fields(), which turns a record of either side into the same kind of
 * tuple, and on all() and ids(), which make comparable lists of them.
 */
#include "MainScene.h"
#include "engine/core/clock.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserMail.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/UserTroop.h"
#include "game/net/CMainLoop.h"
#include "game/net/LoginPresenter.h"
#include "game/net/NetCalls.h"
#include "game/ui/shop/quest/UI_Quest.h"
#include "game/ui/start/UI_Login.h"
#include "server/Secrets.h"
#include "support/LocalServer.h"
#include "support/TestPeer.h"
#include "support/folders.h"

#include <gmock/gmock.h>

#include <filesystem>

using namespace testing;

namespace {

// The other player is both the enemy in the war timer and a fellow member of the group.
constexpr int64_t me = 1001, other = 1002, home = 2001, fort = 2002, group = 3001;
// In milliseconds, as are the times in the world; the client's clock is set in seconds.
constexpr int64_t now = 1'700'000'000'000;

// Somebody who has been playing for a while, in the middle of everything.
server::World someWorld() {
    server::World world;
    world.now = now;
    world.accounts["Tester"] = {
        .password = server::hidden("secret"), .token = server::digest("T1"), .player = me};
    // Both timers began five seconds ago and have at least ten minutes left, so they are still
    // running when the client gets them. The second one names the other player, from which the
    // client's list of wars has to follow.
    const server::Timer research{71, now - 5000, now + 600'000, TimerResearch, 20702, home};
    const server::Timer war{72, now - 5000, now + 700'000, TimerState, StateWar, other, 0, "Foe"};

    server::Player player;
    player.id = me;
    player.unick = "Tester";
    player.umoney = 30;
    player.bmoney = 12;
    player.uacp = 5;
    player.honer = 6;
    player.design = 30002;
    player.clubid = group;
    player.post = 1;
    player.contribution = 70;
    player.uccid = home;
    player.hinfo = {1, 79};
    player.items = {{300300, 2}, {300305, 1}};
    player.techs = {20701, 20801};
    player.ptlist = {research, war};
    player.policyHours = {{3, 8}};
    // The two mails differ where it matters: the first is unread and carries nothing, the second
    // is read, from the system and has an item.
    player.mails = {
        {.mid = 91, .mlid = 2, .mtime = now - 1, .msender = "Foe", .mrecver = "Tester", .mtitle = "Hi"},
        {.mid = 92, .mtime = now - 2, .read = true, .mtype = server::Mail::System, .items = {300300}}};
    player.finishedTasks = {0, 4};
    // Deliberately not in ascending order: the comparison is by position, so a client that sorted
    // them would fail.
    player.tasks = {13, 3};
    // Within each tuple that expectSame() compares, the numbers set here differ from one another,
    // so two swapped fields show up. The second officer keeps the defaults almost everywhere and
    // sits in the other city.
    player.officers = {{.offiid = 81,
                        .ofname = 1,
                        .osname = 2,
                        .olname = 3,
                        .oimage = 4,
                        .lv = 5,
                        .rankid = 6,
                        .star = 2,
                        .skid = 7,
                        .rear = 8,
                        .milit = 9,
                        .wisdom = 10,
                        .arear = 1,
                        .amilit = 2,
                        .awisdom = 3,
                        .point = 4,
                        .loyal = 90,
                        .oexp = 11,
                        .cityid = home,
                        .playerid = me,
                        .items = {{1, 300401}}},
                       {.offiid = 82, .ofname = 4, .cityid = fort, .playerid = me}};
    world.players[me] = player;
    world.players[other].id = other;
    world.players[other].unick = "Foe";
    world.players[other].clubid = group;
    world.players[other].post = 7;

    server::City city;
    city.cityid = home;
    city.owner = me;
    city.cname = "Home";
    city.tpid = 111;
    city.map = 1;
    // x + y * 600, so the city lies at 300, 300. The fort's cell is 4 more, which puts it at 304,
    // 300.
    city.cell = 300 + 300 * 600;
    city.stock = {.crop = 5000, .steel = 4000, .oil = 3000, .metal = 2000, .gold = 1000};
    city.pnum = 120;
    city.counted = now;
    city.psupport = 95;
    city.tax = 15;
    city.honest = 12;
    city.blist = {{1, 10103, 10, 20}, {2, 11301, 0, 0}, {3, 10702, 1000, 696}, {4, 10501, 880, 636}};
    city.armies = {{30101, 50}, {30201, 7}};
    city.wounded = {{30101, 3}};
    // The building timer names 10502 at 880, 636, the place where building 4 stands as 10501.
    city.tlist = {{4, now - 1000, now + 60'000, TimerBuild, 10502, 880, 636},
                  {73, now, now + 90'000, TimerTrain, 30101, 5, 4}};
    city.wlist = {{74, 30101, 9, 4}};
    city.mayorid = 81;
    city.mofficer = 81;
    // The map takes a copy, after which the same variable is turned into the fort. Whatever isn't
    // changed below, such as stock, armies and the first four buildings, is therefore equal in
    // both cities.
    world.cities[home] = city;
    city.cityid = fort;
    city.cname = "Fort";
    city.ctype = server::City::Base;
    city.cell += 4;
    city.blist.push_back({5, 10301, 1120, 636});
    // Otherwise timers 4, 73 and 74 would exist in both cities under the same ids.
    city.tlist.clear();
    city.wlist.clear();
    // Officer 81 is in the first city and can't hold a post here too.
    city.mayorid = city.mofficer = 0;
    world.cities[fort] = city;

    server::Group eagles;
    eagles.clubid = group;
    eagles.clubname = "Eagles";
    eagles.cbulletin = "To arms";
    eagles.cdesc = "We fly";
    eagles.number = 3;
    eagles.founder = me;
    eagles.cftime = now - 9;
    eagles.flag = 3;
    eagles.stock = {.crop = 10, .steel = 20, .oil = 30, .metal = 40, .gold = 50};
    eagles.honour = 60;
    // Wars and allies are bare ids; the world has no groups 3002 and 3003.
    eagles.wars = {3002};
    eagles.allies = {3003};
    eagles.techs = {1};
    eagles.experience = {{5, 80}};
    world.groups[group] = eagles;
    return world;
}

// The same values of both sides, in one order.
auto fields(const server::Building& b) { return std::tuple(b.buid, b.bid, b.bpx, b.bpy); }
auto fields(const UserBuilding& b) { return std::tuple(b.uniqueId, b.id, b.x, b.y); }
// The order of the values has to match that of the client's timer below, since tuples are compared
// position by position.
auto fields(const server::Timer& t) {
    return std::tuple(t.timerid, t.tbtime, t.tftime, t.ttype, t.tpara1, t.tpara2, t.tpara3, t.timerstr);
}
auto fields(const _timer& t) {
    return std::tuple(t.id, t.begin, t.finish, t.kind, t.para1, t.para2, t.para3, t.text);
}
// The parameters are widened to 64 bits so that the tuple gets the same type as the client's;
// lists of different tuple types couldn't be compared.
auto fields(const server::Wait& w) {
    return std::tuple(w.timerid, int64_t(w.tpara1), int64_t(w.tpara2), w.tpara3);
}
auto fields(const _wait& w) { return std::tuple(w.id, w.para1, w.para2, w.para3); }
// The server keys its counts with 64 bits and the client with 32. Narrowing the key gives both the
// same pair type; the keys used here, such as 300300, fit easily.
auto fields(const std::pair<const int64_t, int32_t>& count) {
    return std::pair(int32_t(count.first), count.second);
}
auto fields(const std::pair<const int32_t, int32_t>& count) { return std::pair(count.first, count.second); }

// Copies numbers of any width into one type and keeps their order, so a different order counts as
// a difference.
std::vector<int64_t> ids(const auto& numbers) { return {numbers.begin(), numbers.end()}; }

// The element type comes from decltype, which never evaluates begin(), so an empty list is fine
// and gives an empty result.
auto all(const auto& records) {
    std::vector<decltype(fields(*records.begin()))> list;
    for (const auto& record : records) list.push_back(fields(record));
    return list;
}

// Compares one city value by value. The trace adds the city's name to a failure, without which the
// two cities couldn't be told apart in the output.
void expectSame(const server::City& city, const UserCity& mirrored) {
    SCOPED_TRACE(city.cname);
    EXPECT_EQ(mirrored.name, city.cname);
    EXPECT_EQ(mirrored.templateId, city.tpid);
    EXPECT_EQ(mirrored.region, city.map);
    // The client keeps x and y apart and puts them together again in cell(), so this checks both
    // at once.
    EXPECT_EQ(mirrored.cell(), city.cell);
    EXPECT_EQ(mirrored.type, city.ctype);
    EXPECT_EQ(mirrored.crop, city.stock.crop);
    EXPECT_EQ(mirrored.steel, city.stock.steel);
    EXPECT_EQ(mirrored.oil, city.stock.oil);
    EXPECT_EQ(mirrored.metal, city.stock.metal);
    EXPECT_EQ(mirrored.gold, city.stock.gold);
    EXPECT_EQ(mirrored.freePopulation, city.pnum);
    EXPECT_EQ(mirrored.support, city.psupport);
    EXPECT_EQ(mirrored.tax, city.tax);
    EXPECT_EQ(mirrored.honest, city.honest);
    EXPECT_EQ(mirrored.weather, city.weather);
    EXPECT_EQ(all(mirrored.buildingList), all(city.blist));
    EXPECT_EQ(all(mirrored.armyMap), all(city.armies));
    EXPECT_EQ(all(mirrored.woundedMap), all(city.wounded));
    EXPECT_EQ(all(mirrored.timerList), all(city.tlist));
    EXPECT_EQ(all(mirrored.waitList), all(city.wlist));
    EXPECT_EQ(mirrored.mayorId, city.mayorid);
    EXPECT_EQ(mirrored.mOfficerId, city.mofficer);
    // These two posts are left at their defaults in both cities, so what is checked is that the
    // client doesn't fill them with somebody.
    EXPECT_EQ(mirrored.wOfficerId, city.wofficer);
    EXPECT_EQ(mirrored.rOfficerId, city.rofficer);
}

// Compares in tuples, so one failure prints a whole group of related values.
void expectSame(const server::Officer& officer, const UserOfficer& mirrored) {
    SCOPED_TRACE(officer.offiid);
    EXPECT_EQ(std::tuple(mirrored.firstName, mirrored.secondName, mirrored.lastName, mirrored.picture),
              std::tuple(officer.ofname, officer.osname, officer.olname, officer.oimage));
    EXPECT_EQ(std::tuple(mirrored.level, mirrored.state, mirrored.rank, mirrored.star, mirrored.skill),
              std::tuple(officer.lv, officer.state, officer.rankid, officer.star, officer.skid));
    EXPECT_EQ(std::tuple(mirrored.rear, mirrored.military, mirrored.wisdom),
              std::tuple(officer.rear, officer.milit, officer.wisdom));
    EXPECT_EQ(std::tuple(mirrored.addedRear, mirrored.addedMilitary, mirrored.addedWisdom),
              std::tuple(officer.arear, officer.amilit, officer.awisdom));
    EXPECT_EQ(
        std::tuple(mirrored.points, mirrored.loyalty, mirrored.experience, mirrored.cityId, mirrored.ownerId),
        std::tuple(officer.point, officer.loyal, officer.oexp, officer.cityid, officer.playerid));
    // Equal sizes and each of the server's items found under its part mean that the client has no
    // extra ones. A missing part makes at() throw, which fails the test.
    EXPECT_EQ(mirrored.items.size(), officer.items.size());
    for (const server::Equipment& item : officer.items) EXPECT_EQ(mirrored.items.at(item.ipart), item.iid);
}

void expectSame(const server::Player& player, const UserSelfInfo& mirrored) {
    EXPECT_EQ(mirrored.getPlayerNick(), player.unick);
    EXPECT_EQ(mirrored.getPlayerMoney(), player.money());
    EXPECT_EQ(mirrored.getPlayerBindingMoney(), player.bmoney);
    EXPECT_EQ(mirrored.getPlayerAccPoint(), player.uacp);
    EXPECT_EQ(mirrored.getPlayerHoner(), player.honer);
    // The client splits the number into a designation and its rank, and this puts them together
    // again: 30002 is 2 + 3 * 10000.
    EXPECT_EQ(mirrored.getPlayerDesignation() + mirrored.getPlayerDesignationRank() * 10000, player.design);
    EXPECT_EQ(mirrored.getPlayerClubID(), player.clubid);
    EXPECT_EQ(mirrored.getClubPos(), player.post);
    EXPECT_EQ(mirrored.capitalCityId, player.uccid);
    EXPECT_EQ(all(mirrored.itemCounts), all(player.items));
    EXPECT_EQ(all(mirrored.upMap), all(player.policyHours));
    EXPECT_EQ(ids(mirrored.techList), ids(player.techs));
    EXPECT_EQ(all(mirrored.timerList), all(player.ptlist));
    // The player on the server has no list of wars; the client has to derive it from the timers.
    // Of the two given, just the war with the other player counts.
    EXPECT_EQ(ids(mirrored.warList), std::vector{other});
}

void expectSame(const server::Group& group, const UserClub& mirrored) {
    EXPECT_EQ(std::tuple(mirrored.id, mirrored.name, mirrored.bulletin, mirrored.description),
              std::tuple(group.clubid, group.clubname, group.cbulletin, group.cdesc));
    // The world sets no designation for the group, so the expected one is a constant.
    EXPECT_EQ(std::tuple(mirrored.designation, mirrored.founderId, mirrored.foundingTime, mirrored.flag),
              std::tuple(32201, group.founder, group.cftime, group.flag));
    // The client's honour is the group's own 60 with that of its first member added, whereas the
    // stocks are taken over unchanged.
    EXPECT_EQ(std::tuple(mirrored.crop, mirrored.steel, mirrored.oil, mirrored.metal, mirrored.gold,
                         mirrored.honour),
              std::tuple(group.stock.crop, group.stock.steel, group.stock.oil, group.stock.metal,
                         group.stock.gold, group.honour + mirrored.members.front().honour));
    EXPECT_EQ(ids(mirrored.warList), ids(group.wars));
    EXPECT_EQ(ids(mirrored.allyList), ids(group.allies));
    EXPECT_EQ(mirrored.finishedTechs, (std::map<int, int>{{1, 1}})); // of the first series the first
    EXPECT_EQ(mirrored.getGroupTechExp(2), std::pair(1, 80));        // on the way to the second of the second
}

void expectSame(const server::Mail& mail, const UserMail& mirrored) {
    EXPECT_EQ(
        std::tuple(mirrored.linkedId, mirrored.time, mirrored.sender, mirrored.receiver, mirrored.title),
        std::tuple(mail.mlid, mail.mtime, mail.msender, mail.mrecver, mail.mtitle));
    // The client keeps no items but a mark: -1 for mail 91, which has none, and 1 for mail 92.
    EXPECT_EQ(std::tuple(mirrored.read, mirrored.kind, mirrored.gift),
              std::tuple(mail.read, mail.mtype, mail.items.empty() ? -1 : 1));
}

} // namespace

// The order matters: the world is written before the server gets the file, and clock, tables and
// server address are in place before the login, which already uses them.
TEST(Mirror, HoldsWhatTheServerHoldsAfterALogIn) {
    char folder[] = "/tmp/mirrorXXXXXX";
    // mkdtemp() writes the real name into the array, so the path of the world file can't be put
    // together earlier.
    eng::files::setWritable(mkdtemp(folder));
    eng::files::setPackage(packageFolder());
    const server::World world = someWorld();
    const std::string file = std::string(folder) + "/world";
    eng::files::write(file, server::writeWorld(world));
    LocalServer server(file);
    eng::clk::fake(now / 1000.);
    QV7GameDataSys& tables = *QV7GameDataSys::GetInstance();
    ASSERT_TRUE(tables.InitArmyData() && tables.InitGameData());

    CMainLoop& hub = *CMainLoop::CreateInstace();
    hub.InitMainLoop();
    // Sends the client to the local server on whatever port it got. The lambda refers to the
    // server, so it may be used just while that exists.
    netCalls.findServer = [&](int, NetCalls::Address& address) {
        address = {"127.0.0.1", server.port()};
        return true;
    };
    MainScene scene;
    g_pMainScene = &scene;
    UI_Login::getInstance()->gameLoaded = true;
    const auto game = hub.game = LoginPresenter::CreatePresenter();
    game->firstRefresh = false;
    // The world holds the digest of this same token, so the two have to be changed together.
    game->token = "T1";
    game->tokenReceived = true;
    ASSERT_EQ(game->Login("Tester", "secret", false), 1);

    QV7UserDataSys& store = *QV7UserDataSys::GetInstance();
    UserSelfInfo& self = *store.GetSelfInfo();
    // Each time the condition is asked, the client first gets a turn with Run(0), since its
    // answers are handled there; waiting alone would change nothing.
    const auto until = [&](auto condition) { return soon([&] { return game->Run(0), condition(); }); };
    // The login has brought its data once a current city is set and the first mail is stored.
    ASSERT_TRUE(until([&] { return self.currentCityId && !store.GetMailMap().empty(); }));
    for (int64_t city : {fort, home}) game->RefreshData(0x7ff, city, 0, 0);
    game->RefreshClubInfo(0, 0);
    // Just the group's bulletin is waited for, so the comparisons below count on the cities,
    // requested earlier, having arrived by then.
    ASSERT_TRUE(until([&] { return !self.heldClub->bulletin.empty(); }));

    expectSame(world.players.at(me), self);
    // The loop goes through the server's cities and would miss one that exists in the client
    // alone; the count catches it.
    EXPECT_EQ(store.GetCityMap().size(), world.cities.size());
    for (const auto& [id, city] : world.cities) {
        // Stops the test here instead of dereferencing null in the next step.
        ASSERT_TRUE(store.GetUserCityByID(id));
        expectSame(city, *store.GetUserCityByID(id));
    }
    for (const server::Officer& officer : world.players.at(me).officers) {
        ASSERT_TRUE(store.GetUserOfficerByID(officer.offiid));
        expectSame(officer, *store.GetUserOfficerByID(officer.offiid));
    }
    ASSERT_TRUE(self.heldClub);
    expectSame(world.groups.at(group), *self.heldClub);
    // Both players of the world belong to the group, and Tester is expected first.
    ASSERT_EQ(self.heldClub->members.size(), 2u);
    EXPECT_EQ(self.heldClub->members.front().name, "Tester");
    EXPECT_EQ(self.heldClub->members.front().contribution, 70);
    EXPECT_EQ(store.GetMailMap().size(), world.players.at(me).mails.size());
    for (const server::Mail& mail : world.players.at(me).mails) {
        ASSERT_TRUE(store.GetUserMailByID(mail.mid));
        expectSame(mail, *store.GetUserMailByID(mail.mid));
    }
    // The client adds one task of its own behind the server's, so 13, 3 becomes 13, 3, 277.
    std::vector<int32_t> tasks = world.players.at(me).tasks;
    tasks.push_back(277); // the first day's reward
    EXPECT_EQ(ids(UI_Quest::getInstance()->currentTasks), ids(tasks));
    EXPECT_EQ(ids(UI_Quest::getInstance()->finishedTasks), ids(world.players.at(me).finishedTasks));
    // The scene is local to this test, so the global pointer must not outlast it.
    g_pMainScene = nullptr;
    hub.game.reset();
    // Stopped before the folder goes, because the server's file lies in it.
    server.stop();
    std::filesystem::remove_all(folder);
}
