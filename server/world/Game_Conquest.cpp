/*
 * Works out who stands on a cell when a troop arrives, and afterwards applies the losses and the
 * change of owner. Before a fight defenders() gathers the contingents; after it takeLosses()
 * strikes off the fallen, and conquered() then robs the place or takes it through takeFamousCity,
 * takeCity or takeLand. A famous city's state lives in world.strongholds: the fight writes it, and
 * militia(), holderOf() and inTruce() read it. Further down are the rules of holding things:
 * declared wars, mines, limits on lands and cities, moving a city, and titles.
 */
#include "server/world/Game.h"

#include "game/data/GridType.h"
#include "game/data/formulas/land.h"
#include "game/data/kinds.h"
#include "server/world/words.h"

#include <algorithm>
#include <utility>

// Who defends a place, and what its conquest brings.
namespace server {
namespace {

constexpr int32_t PassLevel = 5; // a pass without a level is held like a land of this one
constexpr double RallyHours = 24;

// A kind that drops to zero or below is erased, not kept at zero: 10 held less 12 fallen leaves no
// entry. takeLosses() relies on that when it takes an empty army for a dead troop.
void strikeOff(Counts& army, const Counts& fallen) {
    for (const auto& [unit, count] : fallen)
        if (const auto held = army.find(unit); held != army.end() && (held->second -= count) <= 0)
            army.erase(held);
}

// Against robbers a city sends out only the kinds on its list, in that order, and only so many. Its wall
// always fights.
Counts againstRobbers(const Rules& rules, const Player& owner, const City& city) {
    // Room is counted in people, not in units; buildings and the owner's title add up.
    const Rules::Effect most = &GameInfluence::mdefunit;
    int32_t room = rules.ofBuildings(city, most) + rules.ofTitle(owner, most);
    Counts chosen = city.armies;
    // Weapons are kept whole and use up no room; the list below then adds the men.
    std::erase_if(chosen, [&](const auto& unit) { return !rules.isWeapon(unit.first); });
    for (int32_t unit : city.defence) {
        const auto held = city.armies.find(unit);
        const int32_t each = rules.population({{unit, 1}});
        // A kind too big for the room left is passed over, yet a smaller one later in the list may
        // still fit. The check of chosen keeps a kind listed twice from using room twice, and each
        // <= 0 guards the division below.
        if (held == city.armies.end() || each <= 0 || each > room || chosen.contains(unit)) continue;
        // With room for 100 people, 50 units held and 3 people a unit, 33 go out and room for 1
        // person is left.
        chosen[unit] = std::min(held->second, room / each);
        room -= chosen[unit] * each;
    }
    return chosen;
}

} // namespace

// Who holds a place that is nobody's: riflemen, with engineers and tanks beside them on the richer lands, and
// all arms in a famous city.
Counts Game::militia(const Troop& attacker) {
    // The percentages divide the people, not the units, so a kind that needs more people a unit
    // turns up in smaller numbers.
    struct Share {
        int32_t kind, percent;
    };
    static constexpr Share poor[] = {{301, 100}}, fair[] = {{301, 70}, {302, 30}},
                           rich[] = {{301, 50}, {302, 20}, {304, 30}},
                           urban[] = {{301, 30}, {302, 20}, {303, 10}, {304, 20}, {305, 10}, {309, 10}};
    constexpr int32_t PeoplePerSize = 4000;
    const Terrain::Cell& ground = terrain(attacker.mid)[attacker.cell];
    const GameNpcCity* famous = famousCity(attacker.mid, attacker.cell);
    // A pass of level 0 counts as level 5, which makes it fair land in the choice below.
    const int level = ground::isPass(ground.type) && !ground.level ? PassLevel : ground.level;
    const std::span<const Share> shares[] = {poor, fair, rich};
    // A famous city's people grow with the square of stype: 3 gives 4000 * 3 * 3 = 36000.
    const int people =
        famous ? PeoplePerSize * famous->stype * famous->stype : rules.tables.GetGameGridPopulation(level);
    // All who come to a famous city meet the same militia; elsewhere it is of the other side.
    const int32_t side = famous || player(attacker.player)->faction == 1 ? 2 : 1;
    Counts army;
    // Levels 0 to 2 are poor, 3 to 5 fair, and from 6 on rich. The army's id is the kind times 100
    // plus the side, so 301 for side 2 is 30102. Kinds without a table entry or without people are
    // left out, and the division drops any remainder.
    for (const Share& share : famous ? urban : shares[std::min(level / 3, 2)])
        if (const GameArmy* unit = rules.tables.GetGameArmyByID(share.kind * 100 + side);
            unit && unit->bcpopu > 0)
            army[unit->aid] = people * share.percent / 100 / unit->bcpopu;

    // The militia is worked out afresh for every fight, so what earlier fights killed has to be
    // taken off again until the city has rallied.
    const auto state = famous ? world.strongholds.find(famous->bid) : world.strongholds.end();
    if (state != world.strongholds.end() && !hasRallied(state->second)) strikeOff(army, state->second.fallen);
    return army;
}

// takeLosses() sets struck anew after each fight at the city, so a steady run of attacks keeps the
// losses standing; the full day has to pass without a fight.
bool Game::hasRallied(const Stronghold& state) const {
    return now() >= state.struck + rules.scaled(RallyHours * 3600);
}

// Gathers the contingents in the order in which they will bear losses: free weapons, own men, then
// camping troops. fallenDefenders() goes through them in just this order, so a change here shifts
// who dies first.
Game::Defenders Game::defenders(const Troop& attacker) {
    const Land* place = land(attacker.mid, attacker.cell);
    Defenders standing{.player = player(place ? place->owner : 0),
                       .city = cityAt(attacker.mid, attacker.cell)};
    if (standing.player) standing.name = standing.player->unick;
    if (const GameNpcCity* famous = famousCity(attacker.mid, attacker.cell)) standing.name = famous->cname;

    std::vector<Contingent>& all = standing.contingents;
    if (const City* city = standing.city) {
        // A city's cell must also be a land with a living owner, since the player is looked up
        // through the land and not through the city.
        const Player& owner = *standing.player;
        all.push_back({Contingent::FreeWeapons, rules.freeWeapons(owner, *city)});
        all.push_back({Contingent::OwnMen,
                       attacker.tat == Troop::Rob ? againstRobbers(rules, owner, *city) : city->armies});
        // Of the three posts only officers who are idle take part; one who is away or already
        // fighting doesn't defend.
        for (int64_t id : {city->mofficer, city->wofficer, city->rofficer})
            if (const Officer* officer = standing.player->officer(id);
                officer && officer->state == Officer::Idle)
                standing.officers.push_back(id);
    } else if (!standing.player) {
        // Militia stands only where nobody owns the place. An owned land without campers has no
        // defenders at all, and its fight is over as soon as it opens.
        all.push_back({Contingent::OwnMen, militia(attacker)});
    }
    for (const Troop* troop : campedAt(attacker.mid, attacker.cell)) {
        // A camping troop goes in under its own id, by which its losses and wounded find their way
        // back to it.
        all.push_back({troop->tid, troop->army});
        if (place && place->troop == troop->tid) standing.officers = troop->officers;
    }
    // Contingents are merged by kind here, with weapons on the wall and all else in the field. Who
    // sent what is kept only in contingents.
    for (const Contingent& each : all)
        for (const auto& [unit, count] : each.units)
            if (count > 0) (rules.isWeapon(unit) ? standing.wall : standing.units)[unit] += count;
    return standing;
}

// Must run before the place changes hands, as it looks up the city and the stronghold as they
// stood in the fight. Losses of free weapons are struck off nowhere, since they belong neither to
// the city's armies nor to a troop.
void Game::takeLosses(const Fight& fight, const std::vector<Contingent>& fallen) {
    City* city = cityAt(fight.map, fight.cell);
    const GameNpcCity* famous = famousCity(fight.map, fight.cell);
    Stronghold* state = famous ? &world.strongholds[famous->bid] : nullptr;
    // After a rally the dead and the tallies start again from nothing, while the holder and the
    // time of taking stay. This has to come before the new losses are added, or they would be
    // wiped as well.
    if (state && hasRallied(*state)) *state = {state->group, state->since};
    for (const auto& [id, units] : fallen) {
        // The attacker and his group are credited with the people killed, from whichever
        // contingent they came.
        if (state) {
            state->byGroups[player(fight.attacker)->clubid] += rules.population(units);
            state->byPlayers[fight.attacker] += rules.population(units);
        }
        if (id == Contingent::OwnMen && city) strikeOff(city->armies, units);
        if (id == Contingent::OwnMen && state)
            for (const auto& [unit, count] : units) state->fallen[unit] += count;
        // The ids of own men and free weapons find no troop here and are skipped.
        const auto guest = world.troops.find(id);
        if (guest == world.troops.end()) continue;
        strikeOff(guest->second.army, units);
        if (guest->second.army.empty()) disband(id);
    }
    // Set last, because hasRallied() above still needs the time of the fight before.
    if (state) state->struck = now();
}

// Called for a troop that has won, with its army already cut to the survivors. A robber never
// takes the place, only goods.
Game::Spoils Game::conquered(Troop& troop) {
    City* city = cityAt(troop.mid, troop.cell);
    const GameNpcCity* famous = famousCity(troop.mid, troop.cell);
    if (troop.tat == Troop::Rob) {
        const Goods loot = plunder(troop);
        sendHome(troop);
        return {loot};
    }
    const bool taken = famous ? takeFamousCity(troop, *famous)
                       : city ? takeCity(troop, *city)
                              : takeLand(troop);
    // A victor without room for another city plunders it instead. The city pointer may be used
    // only if the taking failed, because takeCity() gives up the old city.
    const Goods loot = city && !taken ? plunder(troop) : Goods();
    // With ab set the troop goes home even from a place it has taken.
    if (!taken || troop.ab)
        sendHome(troop);
    else if (City* won = cityAt(troop.mid, troop.cell))
        join(troop, *won);
    else
        camp(troop);
    return {loot, taken ? Spoils::Taken : Spoils::NotTaken};
}

// Half of a city's stores, or what a land yields in an hour, as far as the troop can carry it.
Goods Game::plunder(Troop& troop) {
    City* city = cityAt(troop.mid, troop.cell);
    // Brings the stores up to the present first, so that the half is taken from what is really
    // there.
    if (city) rules.produce(*player(city->owner), *city, now());
    const Terrain::Cell& below = terrain(troop.mid)[troop.cell];
    const GameGridInfo& ground = *rules.tables.GetGameGridInfoByType(below.type);
    Goods loot =
        city ? city->stock * 0.5 : Goods::of(ground.gotype, formulas::hourlyYield(ground, below.level));
    // Cargo already aboard counts against the capacity, and an overloaded troop gets room 0, not a
    // negative one.
    const double room = std::max(0.0, double(capacity(troop)) - troop.cargo.sum());
    // All goods shrink by the same factor: loot of 1000 with room for 250 leaves a quarter of
    // each. Empty loot never gets here, so there is no division by zero.
    if (loot.sum() > room) loot = loot * (room / loot.sum());
    if (city) city->stock += -loot;
    // What is robbed from a mined land is noted, and collect() takes it off the owner's next
    // yield.
    if (Land* mine = land(troop.mid, troop.cell); mine && mine->mined && mineAt(*mine))
        mine->robbed += int64_t(loot.sum());
    troop.cargo += loot;
    return loot;
}

// The victor gets buildings and stores, if his title allows him one more.
bool Game::takeCity(Troop& troop, City& city) {
    Player &victor = *player(troop.player), &loser = *player(city.owner);
    // The flag is cleared before the check for room, so the finds are handed out once, even if the
    // victor can't keep the city.
    if (std::exchange(city.deserted, false))
        for (const auto& [item, count] : formulas::DesertedCityFinds) giveItem(victor, item, count);
    if (!roomForCity(victor, city.ctype)) return false;
    // Done while the city still belongs to the loser.
    countStores(loser);
    // A copy, because loseCity() gives up the city behind the reference and all that follows still
    // needs its data.
    const City fallen = city;
    // Counted before the loss: one city now means none afterwards.
    if (cities(loser).size() == 1)
        tell(loser, Notice::GameOver, now(), words("gameover", victor.unick));
    else
        tell(loser, Notice::CityLost, fallen.cityid, fallen.cname);
    loseCity(loser, city);

    // Only the list, the stores and pnum pass to the new city, with a template of the victor's
    // side. Armies and wounded aren't carried over.
    City& won = found(victor, fallen.map, fallen.cell, formulas::ofSide(fallen.tpid, victor.faction),
                      fallen.ctype, fallen.cname);
    won.blist = fallen.blist;
    won.stock = fallen.stock;
    won.pnum = fallen.pnum;
    return true;
}

// Every member of the group gets what is found there, but for those who never open their mail.
bool Game::takeFamousCity(Troop& troop, const GameNpcCity& city) {
    const int64_t group = player(troop.player)->clubid;
    if (!group || group == holderOf(city)) return false; // he may have changed sides meanwhile
    // Survivors of the defence who still camp there have to leave before the place changes hands.
    for (Troop* beaten : campedAt(troop.mid, troop.cell)) turnOut(*beaten);
    Stronghold& state = world.strongholds[city.bid];
    // Both the new and the former holders are settled before state.group changes; afterwards the
    // former ones could no longer be told from the rest.
    for (const auto& [id, member] : world.players)
        if (member.clubid == group || member.clubid == state.group) countStores(member);
    state.group = group;
    state.since = now();
    player(troop.player)->did(Deed::FamousCityTaken);
    for (auto& [id, member] : world.players)
        if (member.clubid == group && !member.standIn)
            mail(member,
                 gifts(city.cname, words("spoils", city.cname), {city.itemid.begin(), city.itemid.end()}));
    return true;
}

// A conquered land is mined from that day on. Those that come with a city wait for a troop to open them.
bool Game::takeLand(Troop& troop) {
    Player& victor = *player(troop.player);
    if (!roomForLand(victor)) return false;
    for (Troop* beaten : campedAt(troop.mid, troop.cell)) turnOut(*beaten);
    // The land is tied to the troop's home city, which must still exist, as at() throws otherwise.
    claim(troop.mid, troop.cell, world.cities.at(troop.cid)).mined = now();
    victor.did(Deed::LandConquered);
    if (ground::isPass(gridType(troop.mid, troop.cell))) victor.did(Deed::PassTaken);
    return true;
}

bool Game::isNeutral(const Player& player) {
    return std::ranges::count(Rules::policies(player), policy::Neutrality) > 0;
}

// Looks at one player's timers only. That is enough, as declareWar() gives both sides a timer
// naming the other.
bool Game::isDeclared(const Player& player, const Player& enemy) {
    return std::ranges::any_of(player.ptlist, [&](const Timer& timer) {
        return timer.ttype == TimerWarDeclared && timer.tpara2 == enemy.id;
    });
}

void Game::declareWar(Player& one, Player& other) {
    constexpr double Warning = 600; // seconds
    // Runs once for each side with the roles swapped. Both capitals must exist, or at() throws.
    // The timer runs ten minutes, scaled by the rules.
    for (auto [side, enemy] : {std::pair(&one, &other), std::pair(&other, &one)})
        side->ptlist.push_back({.timerid = world.newId(),
                                .tbtime = now(),
                                .tftime = now() + rules.scaled(Warning),
                                .ttype = TimerWarDeclared,
                                .tpara2 = enemy->id,
                                .tpara3 = world.cities.at(enemy->uccid).cell,
                                .timerstr = enemy->unick});
    tell(other, Notice::NewIntelligence);
}

// Sets the state of one player only, so a war between two takes a call for each.
void Game::beginWar(Player& player, const Player& enemy) {
    constexpr double Days = 3;
    Timer& war = setState(player, StateWar, Days);
    war.tpara2 = enemy.id;
    war.tpara3 = world.cities.at(enemy.uccid).cell;
    war.timerstr = enemy.unick;
}

// A famous city covers a square around its middle cell, reaching stype - 1 cells each way: stype 1
// is one cell, stype 2 is 3 by 3. A cell number is row times Side plus column, hence the remainder
// and the quotient.
const GameNpcCity* Game::famousCity(int32_t map, int32_t cell) const {
    constexpr int Side = Terrain::Side;
    if (map != Europe || terrain(map)[cell].type != ground::FamousCity) return nullptr;
    for (const auto& [middle, city] : rules.tables.All<GameNpcCity>())
        if (std::max(std::abs(cell % Side - middle % Side), std::abs(cell / Side - middle / Side)) <
            city.stype)
            return &city;
    return nullptr;
}

// Gives 0 for a city never taken, and also when the group that took it is gone, though the
// stronghold still carries its id.
int64_t Game::holderOf(const GameNpcCity& city) const {
    const auto state = world.strongholds.find(city.bid);
    return state != world.strongholds.end() && world.groups.contains(state->second.group)
               ? state->second.group
               : 0;
}

bool Game::inTruce(const GameNpcCity& city) const {
    // A holder implies an entry in strongholds, so at() can't throw here.
    return holderOf(city) &&
           now() < world.strongholds.at(city.bid).since + rules.scaled(formulas::FamousCityTruce);
}

// The ground a land is mined for, or null if its city is gone, if it is the cell the city itself
// stands on, or if the ground yields no goods.
const GameGridInfo* Game::mineAt(const Land& land) const {
    const auto holder = world.cities.find(land.city);
    if (holder == world.cities.end() || holder->second.cell == land.cell) return nullptr;
    const GameGridInfo* ground = rules.tables.GetGameGridInfoByType(terrain(land.map)[land.cell].type);
    return ground->gotype ? ground : nullptr;
}

// The yield goes to the owner's capital, not to the city the land is tied to. Without a capital it
// returns early and the clock isn't reset, so nothing is lost.
void Game::collect(Land& land) {
    const GameGridInfo* mine = land.mined ? mineAt(land) : nullptr;
    const Player* owner = player(land.owner);
    City* capital = owner ? city(*owner, owner->uccid) : nullptr;
    if (!mine || !capital) return;
    // Times are in milliseconds. An hour at speed 10 counts as 36000 seconds.
    const auto seconds = int64_t(double(now() - land.mined) / 1000 * rules.speed);
    const int64_t gain = formulas::mined(*mine, terrain(land.map)[land.cell].level, seconds);
    // If robbers took more than was mined the owner gets nothing, but he owes nothing either.
    capital->stock += Goods::of(mine->gotype, double(std::max<int64_t>(gain - land.robbed, 0)));
    land.mined = now();
    land.robbed = 0;
}

void Game::collect(const City& city) {
    for (auto& [key, land] : world.lands)
        if (land.city == city.cityid) collect(land);
}

bool Game::roomForLand(const Player& player) const {
    const auto held =
        std::ranges::count_if(world.lands, [&](const auto& land) { return land.second.owner == player.id; });
    return held < rules.landLimit(player, world.cities);
}

// The limit holds for each kind of city by itself, and depends on the title.
bool Game::roomForCity(const Player& player, int32_t type) {
    return std::ranges::count(cities(player), type, &City::ctype) <
           formulas::cityLimit(rules.tables, player.design);
}

bool Game::isSite(const Player& player, int32_t map, int32_t cell) {
    const Land* place = land(map, cell);
    return place && place->owner == player.id && ground::isSite(gridType(map, cell)) && !fightAt(map, cell) &&
           std::ranges::none_of(Terrain::neighbours(cell), [&](int32_t near) { return cityAt(map, near); });
}

void Game::moveCity(City& city, int32_t map, int32_t cell) {
    countStores(*player(city.owner));
    // The ids are gathered first, so that join() may change world.troops without upsetting the
    // loop.
    std::vector<int64_t> out;
    for (const auto& [id, troop] : world.troops)
        if (troop.cid == city.cityid) out.push_back(id);
    for (int64_t id : out) join(world.troops.at(id), city);
    // Guests are looked up at the old place, so they must leave before settle() changes it.
    for (Troop* guest : campedAt(city.map, city.cell)) turnOut(*guest);
    // The mines have to pay out before leaveLands(), because collect() finds them by the city they
    // are tied to.
    collect(city);
    leaveLands(city);
    // A result of 0 leaves the city's template as it was.
    if (const int32_t look = formulas::cityTemplate(gridType(map, cell), player(city.owner)->faction))
        city.tpid = look; // only by the water a dockyard can be built
    settle(city, map, cell);
}

// Honour earns titles; none is ever taken back.
void Game::promote(Player& player) {
    // Several titles may come at once, as honour is compared and not spent: with thresholds of
    // 100, 300 and 900, honour of 500 earns the first two. It ends at the last title in the table.
    while (const GameDesignation* next = rules.tables.GetGameDesignationByID(player.design + 1)) {
        if (player.honer < next->honor) return;
        player.design = next->did;
    }
}

} // namespace server
