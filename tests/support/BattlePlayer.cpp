/*
 * Sets up sieges directly in the server's world and compares the line that the client shows with
 * the server's. A siege is built inside one call into the server; after it the client fetches the
 * map and its intelligence, so that it knows of the fight before a test enters it.
 */
#include "support/BattlePlayer.h"

#include "game/net/CMainLoop.h"
#include "game/net/then.h"
#include "server/commands/FightShapes.h"
#include "server/world/Game.h"

using namespace server;

// Returns ids, not references, since a further emplace_back may move the officers. A count of 0
// gives an empty list, and the three skills repeat from the fourth officer on.
static std::vector<int64_t> enlist(Game& game, Player& player, int count) {
    constexpr int Skills[] = {1011, 1021, 1121};
    std::vector<int64_t> ids;
    for (int i = 0; i < count; ++i) {
        Officer& officer = player.officers.emplace_back();
        ids.push_back(officer.offiid = game.world.newId());
        officer.ofname = 1001 + i;
        officer.olname = 2001 + i;
        officer.oimage = int(ids.back() % 30) + 1;
        officer.skid = Skills[i % 3];
        officer.cityid = player.uccid;
        officer.playerid = player.id;
    }
    return ids;
}

// Both commanders need a city and the attacker must exist; only Bob is created on demand. The
// garrison replaces whatever army the city had.
int64_t BattlePlayer::besiege(const Siege& siege) {
    int64_t fight = 0;
    int cell = 0;
    tour.server.with([&](Game& game) {
        if (!game.playerNamed("Bob")) game.newPlayer("Bob", 2);
        Player &attacker = *game.playerNamed(siege.attacker), &defender = *game.playerNamed(siege.defender);
        City& city = *game.cities(defender).front();
        city.armies = siege.garrison;
        const int64_t id = game.world.newId();
        Troop& troop = game.world.troops[id];
        troop.tid = id;
        troop.player = attacker.id;
        troop.cid = attacker.uccid;
        troop.officers = enlist(game, attacker, siege.officers);
        troop.mid = city.map;
        troop.cell = cell = city.cell;
        troop.ts = Troop::Marching;
        troop.tat = Troop::Conquer;
        troop.army = siege.army;
        const std::vector<int64_t> staff = enlist(game, defender, siege.officers);
        // The three posts are filled only if there are exactly three officers; otherwise they stay
        // as they were.
        if (staff.size() == 3)
            std::tie(city.mofficer, city.rofficer, city.wofficer) = std::tuple(staff[0], staff[1], staff[2]);
        razeWall(city);
        game.openFight(troop);
        // The highest key is taken for the fight just opened, which relies on ids that grow.
        fight = game.world.fights.rbegin()->first;
    });
    hub().DoRefreshMapInfo(Game::Newcomers, cell, 0, true, then::Nothing);
    hub().DoRefreshIntelligence(then::Intelligence);
    tour.run(0.6);
    return fight;
}

// The attacker brings 2 + 13 = 15 kinds and the garrison 5 + 13 = 18, together the 33 slots.
// Numbers fall with the kind: the attacker has 24000 of 30101 but 24000 / 13 = 1846 of 31301. The
// loop's keys don't meet those set before it, so nothing is overwritten.
BattlePlayer::Siege BattlePlayer::fullSiege() {
    Siege siege;
    siege.officers = 3;
    siege.army = {{30102, 120'000}, {30402, 900}}; // two kinds of the other side fill the line
    siege.garrison = {{30101, 90'000}, {30401, 700}, {31502, 4000}, {31602, 900}, {31702, 900}};
    for (int kind = 301; kind <= 313; ++kind) {
        siege.army[kind * 100 + 1] = 24'000 / (kind - 300);
        siege.garrison[kind * 100 + 2] = 20'000 / (kind - 300);
    }
    return siege;
}

// An empty slot is compared by its count alone, as its position means nothing. Orders are compared
// only in the Operation phase, and slots that the player has commanded himself are passed over.
void BattlePlayer::expectTheServersLine(int64_t fight) {
    tour.server.with([&](Game& game) {
        const Fight& there = game.world.fights.at(fight);
        const std::vector<ReportArmyInfo> truth = there.battle.line();
        const Json::Value orders = standingOrders(there, battle().attacking());
        for (int slot = 0; slot < fight::LineSlots; ++slot) {
            const fightArmyinfo& shown = battle().line.slots[slot];
            expect(shown.count == truth[slot].count &&
                       (!shown.count || shown.position == truth[slot].position),
                   "slot " + std::to_string(slot) + " stands as on the server");
            const int order = isIn(FightLayer::Operation) ? orders[slot].asInt() : 0;
            expect(!order || !shown.count || shown.commanded || shown.command == order,
                   "slot " + std::to_string(slot) + " shows what it will do");
        }
    });
}
