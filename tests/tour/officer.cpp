/*
 * Walks a test player through the pages about officers and takes a named picture at each stop. An
 * area builds an OfficerPlayer on the Tour it is given, changes the player's state on the server,
 * opens a page and taps controls by path. gatherStaff supplies the full staff that four of the
 * areas need, and lookAtOfficer goes on from a headquarters page already open. Each tap acts on
 * what the one before it left on the screen, so the order of steps matters.
 */
#include "support/OfficerPlayer.h"

#include "game/ui/kit/kit.h"
#include "game/ui/officer/UI_Club.h"
#include "game/ui/officer/UI_CommanderInfo.h"
#include "game/ui/officer/UI_PlayerAbilityMap.h"
#include "game/ui/officer/UI_Practice.h"
#include "game/ui/officer/clubMenu.h"
#include "game/ui/officer/silingbuMenu.h"
#include "server/world/Officers.h"

using server::Game, server::Officer, server::Player;
using At = OfficerPlayer;

// As many as a city can hold, of every star; the first has the longest name and all he can wear.
static void gatherStaff(OfficerPlayer& player) {
    const int64_t mayor = player.enlist(4, [](Officer& made) {
        made.ofname = 1020;
        made.olname = 2021;
        made.osname = 1040;
        made.lv = 10;
        made.oexp = 9000;
        made.skid = 1091;
        made.milit = 470;
        made.items = {{1, 200113}, {2, 200122}, {3, 200131}, {4, 200143}, {5, 200152}};
    });
    // Nine more make ten. The stars run 5, 4, 3, 2, 1 and then 5, 4, 3, 2, so with the first
    // officer's 4 no grade is left out.
    for (int i = 0; i < 9; ++i)
        player.enlist(5 - i % 5, [i](Officer& made) {
            // Integer division lowers the level by one every second officer: 6, 6, 5, 5 and so on,
            // down to 2 for i = 8.
            made.lv = 6 - i / 2;
            made.oexp = 140;
            made.state = i == 0 ? Officer::Marching : i == 5 ? Officer::Camping : Officer::Idle;
            made.skid = i == 1 ? 1061 : 0;
        });
    player.build(10, 5);
    // The mayor's id is copied into the lambda, while the game and the player come as references,
    // so the assignments here alter the server's own records.
    player.change([=](Game& game, Player& ada) {
        server::City& city = *game.city(ada, ada.uccid);
        city.mayorid = city.mofficer = mayor;
        ada.honer = 740;
        ada.design = 1103;
        ada.uacp = 5400;
        ada.bmoney = 9000;
        ada.items = {{200111, 2}, {200112, 1}, {200113, 1}, {300300, 3}};
    });
}

// Needs the list of officers open, and a picker with at least two entries, since pick(1) counts
// from 0.
static void lookAtOfficer(Tour& tour, OfficerPlayer& player) {
    player.openOfficer(0);
    tour.shot("officer");
    player.tap(At::Slots + "4478");
    tour.shot("equipment");
    player.tap(At::Gear + "4308");
    player.tap(At::Page + "44612");
    tour.shot("promotion");
    player.tap(At::Page + "4784/5103");
    player.tap(At::Page + "50010");
    tour.shot("transfer");
    player.tap(At::Page + "4785/4788/5131");
    tour.shot("picker");
    player.pick(1);
    tour.shot("transfer-picked");
    player.tap(At::Page + "4785/4807");
    player.tap("silingbu_junguan:4060");
}

static const Area headquarters("headquarters", 35, [](Tour& tour) {
    OfficerPlayer player(tour);
    player.build(1, 1);
    player.openHeadquarters();
    tour.shot("no-officers");
    player.enlist(1);
    // He was enlisted with the page open, so it is closed and built again before the officer at
    // index 0 is asked for.
    player.closeFrame();
    player.openHeadquarters();
    player.openOfficer(0);
    tour.shot("new-officer");
    player.tap(At::Slots + "4476");
    tour.shot("no-equipment");
    player.tap(At::Gear + "4308");
    player.tap(At::Skill + "44601/44645");
    player.tap("ui_officerskill:10000/1000/1011");
    tour.shot("skills");
    player.tap("ui_officerskill:10000/1000/1121/40");
    tour.shot("skill-grades");
    player.tap("ui_officerskill:60000/45660");
    player.tap("ui_officerskill:10000/9030");
    player.closeFrame();

    // Without this the newcomer would stay beside the ten that gatherStaff adds, one more than a
    // city is meant to hold.
    player.change([](Game&, Player& ada) { ada.officers.clear(); });
    gatherStaff(player);
    player.openHeadquarters();
    tour.shot("officers");
    View(tour.at("silingbu:192/139")).as<eng::ScrollView>()->toBottom();
    tour.run(0.1);
    tour.shot("last-officers");
    player.tap("silingbu:100");
    lookAtOfficer(tour, player);
});

static const Area club("club", 36, [](Tour& tour) {
    OfficerPlayer player(tour);
    player.build(3, 1);
    player.openClub();
    tour.shot("bar");
    player.tap(At::Bar + "3959");
    tour.shot("drinks");
    player.tap(At::Drinks + "5343");
    player.tap(At::Bar + "3960");
    tour.shot("hiring");
    // With the club built as (3, 1) this choice is refused. The second half builds it as (3, 5)
    // and gives money before it goes for five stars.
    player.tap(At::Hiring + "100/103");
    tour.hears(msg::ClubTooSmall);
    player.closeFrame();

    player.build(3, 5);
    player.change([](Game&, Player& ada) { ada.bmoney = 30000, ada.ofriend = 5000; });
    player.openClub();
    player.tap(At::Bar + "3960");
    player.tap(At::Hiring + "100/105");
    tour.shot("five-stars");
    player.tap(At::Hiring + "600/203");
    // The hire waits on a question box, so the answer comes first and the time to run after it.
    tour.answerBox(true);
    tour.run(0.7);
    tour.shot("hired");
    player.tap("ui_club:3000/700/70");
    player.tap(At::Hiring + "200");
    player.tap(At::Bar + "3959");
    player.tap(At::Drinks + "600/5379/233/6802");
    tour.shot("guests-skill");
    player.tap("ui_officerskill:60000/45660");
    player.tap(At::Drinks + "600/5379/223");
    player.payDiamonds();
    player.tap("ui_club:3000/700/70");
    player.tap(At::Drinks + "500/222");
    player.payDiamonds();
    tour.run(0.3);
    tour.shot("wine");
});

static const Area practice("practice", 37, [](Tour& tour) {
    OfficerPlayer player(tour);
    tour.goToMap();
    UI_Practice::getInstance()->showmenu(player.wildLand());
    player.tap(At::Practice + "3000/200");
    tour.shot("nobody-to-pick");
    player.tap(At::Picker + "4");
    tour.shot("practice");
    // The staff arrive only now, because the picker had to be seen empty first.
    gatherStaff(player);
    for (const char* seat : {"3000/200", "3000/300", "3000/400"}) {
        player.tap(At::Practice + seat);
        player.pick(0);
    }
    player.tap(At::Practice + "4000/600");
    tour.shot("three-pupils");
    player.tap(At::Practice + "8000");
    player.payDiamonds();
    tour.hears(msg::PracticeBegun);
    UI_Practice::getInstance()->showmenu(player.wildLand());
    tour.run(1);
    tour.shot("practising");
});

static const Area commander("commander", 38, [](Tour& tour) {
    OfficerPlayer player(tour);
    player.openCommander();
    tour.shot("standing");
    player.tap("ui_commanderinfo:300");
    tour.shot("no-medals");
    player.tap("ui_inscription:2000/5575");
    tour.hears(msg::ChooseMedal);
    player.closeFrame();

    gatherStaff(player);
    // The client is a temporary that is gone after this line, but its entry leaves a player named
    // Rival on the server. beginWar below dereferences the lookup of that name, so this must come
    // first.
    Client(tour.server).enter("Rival");
    player.change([](Game& game, Player& ada) {
        ada.did(server::Deed::BattleWon, 62);
        ada.did(server::Deed::LandConquered, 14);
        ada.did(server::Deed::OfficerHired, 2);
        // Takes the first group of the map; the world must hold at least one, or begin() would
        // point at nothing.
        ada.clubid = game.world.groups.begin()->first;
        ada.post = 7;
        ada.contribution = 1250;
        game.beginWar(ada, *game.playerNamed("Rival"));
    });
    player.openCommander();
    tour.shot("at-war");
    player.tap("ui_commanderinfo:200");
    tour.run(1);
    tour.shot("deeds");
    player.tap("ui_commanderinfo:300");
    player.tap("ui_inscription:2000/100/2");
    tour.shot("medals");
    player.tap("ui_commanderinfo:600");
    tour.shot("power");
    // The page is fed by hand here, an empty list first and then eight values from 100 to 250,
    // with no change to the player himself.
    UI_PlayerAbilityMap::getInstance()->showPowers({});
    tour.run(0.1);
    tour.shot("no-power");
    UI_PlayerAbilityMap::getInstance()->showPowers({100, 140, 100, 100, 120, 100, 100, 250});
    tour.run(0.1);
    tour.shot("all-power");
    UI_CommanderInfo::getInstance()->showtitlemenu();
    tour.run(0.6);
    tour.shot("titles");
});

// Pages to which no control leads.
static const Area backRooms("backrooms", 39, [](Tour& tour) {
    OfficerPlayer player(tour);
    gatherStaff(player);
    player.change([](Game& game, Player& ada) {
        game.city(ada, ada.uccid)->wounded = {{30101, 75}, {30401, 9}, {30201, 20}};
    });
    player.openHeadquarters();
    silingbuMenu* headquarters = silingbuMenu::getInstance();
    headquarters->showSkillByIndex();
    // A finger drags 400 units to the left, from x = 1200 to 800. Time runs between the touches so
    // that press and move are handled as separate steps.
    tour.rig->down(0, {1200, 500});
    tour.run(0.1);
    tour.rig->move(0, {800, 500});
    tour.run(0.1);
    tour.rig->up(0);
    // Waits for the counter to read the second of nine, instead of trusting a fixed time for the
    // card to slide in.
    tour.until([&] { return tour.text("silingbu_skills:20") == "2/9"; }, "the next card comes");
    tour.shot("skill-cards");
    headquarters->showWoundedInfo();
    tour.run(0.1);
    tour.shot("wounded");
    player.tap("silingbu_wounded:4118");
    tour.until([] { return currentCity()->woundedMap.empty(); }, "all are healed");
    headquarters->onRecovery(0, 0);
    tour.run(0.1);
    tour.shot("healed");
    player.tap("silingbu_wounded:20/5");
    player.closeFrame();

    player.openClub();
    UI_Club::getInstance()->showDocuments();
    player.tap("ui_club:3000/4500/102");
    tour.shot("files");
    UI_Club::getInstance()->hideDocuBg();
    player.tap(At::Bar + "3959");
    UI_Club::getInstance()->GetReward(300601, 2);
    tour.run(0.3);
    tour.shot("club-reward");
    player.closeFrame();

    clubMenu* older = clubMenu::getInstance();
    older->showclubmenu();
    tour.run(0.6);
    older->OnRefreshClubOfficer();
    older->OnRefreshData();
    // front() needs at least one officer for hire in the city. The same id goes into both lists
    // below, so they speak of the same officer.
    const int64_t speaker = currentCity()->hireableOfficerIdList.front();
    older->OnDrink(0, 0, {{speaker, 1}}, {{speaker, {"The major", "Ada"}}});
    tour.run(0.1);
    tour.shot("older-club");
    player.tap("club_menu:600");
});
