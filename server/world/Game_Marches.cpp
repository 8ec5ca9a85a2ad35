/*
 * Carries troops across a map from leaving a city to the end of their errand. setOut takes the men
 * out of the city, and march stamps the troop with errand, route and times. At the goal, arrive
 * decides by the errand and by who holds the cell whether it fights, spies, unloads, camps, joins
 * a city or goes back through sendHome, which is another march. A troop lives in world.troops
 * until disband erases it. Its state, its officers' states and the mark it leaves on a land belong
 * together, so march, camp and disband change them together.
 */
#include "server/world/Game.h"

#include "game/data/GridType.h"
#include "game/data/UserCity.h"
#include "server/commands/Shapes.h"
#include "server/world/Officers.h"

#include <algorithm>
#include <cmath>
#include <utility>

// Troops on their way, and what they do where they arrive.
namespace server {
namespace {

formulas::Force forceOf(const Troop& troop) { return {troop.army.begin(), troop.army.end()}; }

// The part of its route that a troop has behind it.
Game::Route travelled(const Troop& troop, double share, bool flies) {
    constexpr int Side = Terrain::Side;
    const int32_t from = troop.tglist.front(), to = troop.tglist.back();
    auto between = [&](int a, int b) { return int(std::lround(std::lerp(a, b, share))); };
    // A cell is x + y * Side, so a flight is interpolated in each coordinate by itself: from (10,
    // 20) to (20, 40), a share of 0.3 gives (13, 26).
    if (flies) return {from, between(from % Side, to % Side) + between(from / Side, to / Side) * Side};

    // On the ground the share is counted in cells entered. With legs of 4 and 6 cells and half the
    // time gone, left is 5: the first leg uses up 4, the second gives its first cell, and the
    // route ends just past the corner. A share near 0 leaves only the starting cell.
    auto left = size_t(between(0, int(formulas::cellsEntered(troop.tglist).size())));
    Game::Route route{from};
    for (size_t i = 1; i < troop.tglist.size() && left > 0; ++i) {
        const std::vector<int> leg = formulas::cellsEntered({route.back(), troop.tglist[i]});
        const size_t steps = std::min(left, leg.size());
        if (steps > 0) route.push_back(leg[steps - 1]);
        left -= steps;
    }
    return route;
}

} // namespace

// Gathers what the formulas need to know about the troop's owner, officers and home city. Both the
// owner and the home must still exist, as neither lookup is checked.
formulas::Backing Game::backing(const Troop& troop) {
    Player& owner = *player(troop.player);
    const City& home = world.cities.at(troop.cid);
    formulas::Backing backing{.title = owner.design, .amongNewcomers = home.map == Newcomers};
    for (size_t place = 0; place < std::min(troop.officers.size(), backing.officers.size()); ++place)
        if (const Officer* officer = owner.officer(troop.officers[place])) {
            // The place in the troop's list picks the ability: the first officer brings milit, the
            // second wisdom, the third rear. An id without an officer leaves its place as it was
            // and doesn't move the others up.
            const int32_t abilities[] = {officer->milit + officer->amilit, officer->wisdom + officer->awisdom,
                                         officer->rear + officer->arear};
            backing.officers[place] = {abilities[place], officer->usefulSkill()};
        }
    if (const GameGroupTech* pool = rules.groupTech(owner, help::MarchOil)) backing.groupFuelTech = pool->id;
    if (const Officer* mayor = owner.officer(home.mayorid)) backing.mayorSkill = mayor->usefulSkill();
    if (const Building* headquarters = home.best(series::Headquarters))
        backing.headquarters = headquarters->bid;

    backing.technologies = rules.techsIn(owner, home);
    backing.policies = Rules::policies(owner);
    // The errand changes the result, so march has to set tat before it asks for the costs.
    return troop.tat == Troop::Station ? formulas::forGarrison(rules.tables, backing) : backing;
}

// Floods outward from one city over neighbouring lands held by the owner or his friends, until it
// touches the other. The goal's own holder isn't looked at, and cities side by side are linked at
// once.
bool Game::linked(const Player& owner, const City& from, const City& to) {
    std::set<int32_t> seen{from.cell};
    for (std::vector<int32_t> open{from.cell}; !open.empty();) {
        const int32_t cell = open.back();
        open.pop_back();
        for (int32_t next : Terrain::neighbours(cell)) {
            if (next == to.cell) return true;
            const Land* held = land(from.map, next);
            // Only cells that are new to seen are opened; otherwise two neighbouring lands would
            // send the search back and forth for ever.
            if (held && friendly(owner, player(held->owner)) && seen.insert(next).second)
                open.push_back(next);
        }
    }
    return false;
}

Game::Costs Game::costs(const Troop& troop, const Route& route) {
    if (route.empty()) return {};
    formulas::Backing support = backing(troop);
    const City *start = cityAt(troop.mid, route.front()), *goal = cityAt(troop.mid, route.back());
    // Depots count only between two cities joined by friendly land, and not for a garrison. Of the
    // two ends, only a city of the troop's own player lends its buildings.
    if (start && goal && troop.tat != Troop::Station && linked(*player(troop.player), *start, *goal))
        for (const City* end : {start, goal})
            if (end->owner == troop.player)
                for (const Building& building : end->blist) support.depots.push_back(building.bid);

    const formulas::Force force = forceOf(troop);
    // A flight is measured from the first cell to the last, whatever lies between; a march
    // overland depends on the ground along its route.
    const formulas::Way way =
        formulas::flies(rules.tables, force)
            ? formulas::flight(route.front(), route.back())
            : formulas::overland(rules.tables, route, [&](int cell) { return gridType(troop.mid, cell); });
    const formulas::MarchCosts figures = formulas::marchCosts(rules.tables, support, force, way);
    // Only the time follows the speed of the world; crop and oil stay as reckoned.
    return {rules.scaled(figures.seconds), double(figures.crop), double(figures.oil)};
}

int64_t Game::capacity(const Troop& troop) {
    return formulas::capacity(rules.tables, backing(troop), forceOf(troop));
}

int32_t Game::armyLimit(const Troop& troop) { return formulas::armyLimit(rules.tables, backing(troop)); }

// Nobody stops a troop on its way home.
Game::Route Game::road(const Troop& troop, int32_t to) const {
    if (formulas::flies(rules.tables, forceOf(troop))) return {troop.cell, to};
    const City& home = world.cities.at(troop.cid);
    // The road starts at troop.cell, so whoever turns a troop round must move it there first.
    return Terrain::road(troop.cell, to, [&](int32_t cell) {
        return to == home.cell ? terrain(troop.mid)[cell].blocked
                               : isBarred(world.players.at(home.owner), troop.mid, cell);
    });
}

// The draft brings home city, army, errand and officers; the rest is filled in here. Only the men
// are taken from the city: cargo isn't deducted from its stock.
Troop& Game::setOut(Troop draft, Route route) {
    City& home = world.cities.at(draft.cid);
    // A unit with nothing left is erased, so that no empty entry stays behind.
    for (const auto& [unit, count] : draft.army)
        if ((home.armies[unit] -= count) <= 0) home.armies.erase(unit);
    draft.tid = world.newId();
    draft.player = home.owner;
    draft.mid = home.map;
    draft.cell = home.cell;
    // march works on the stored troop and reads its player, map and cell, so these are set before.
    Troop& troop = world.troops[draft.tid] = draft;
    march(troop, troop.tat, std::move(route));
    return troop;
}

void Game::setOfficers(const Troop& troop, Officer::State state) {
    if (Player* owner = player(troop.player))
        for (int64_t id : troop.officers)
            if (Officer* officer = owner->officer(id)) officer->state = state;
}

// Only a marching attack or spy threatens anybody. For any other troop, and for land without a
// holder, the lookup is made with 0.
Player* Game::threatened(const Troop& troop) {
    const bool hostile = troop.ts == Troop::Marching && (troop.attacks() || troop.tat == Troop::Spy);
    const Land* target = hostile ? land(troop.mid, troop.target()) : nullptr;
    return player(target ? target->owner : 0);
}

// A threat has come up, or is about to end.
static void alarm(Game& game, const Troop& troop) {
    if (Player* host = game.threatened(troop)) game.tell(*host, Notice::NewIntelligence);
}

void Game::march(Troop& troop, int32_t errand, Route route) {
    // Told twice: here the host of the old target learns that the threat ends, and after the
    // change the host of the new one learns that it begins.
    alarm(*this, troop);
    // The mark may belong to another troop that camps here, so only its own is cleared.
    if (Land* left = land(troop.mid, troop.cell); left && left->troop == troop.tid) left->troop = 0;
    troop.tat = errand;
    troop.ts = Troop::Marching;
    troop.from = troop.cell;
    troop.tglist = std::move(route);
    troop.tbtime = now();
    troop.tftime = now() + costs(troop, troop.tglist).time;
    setOfficers(troop, Officer::Marching);
    alarm(*this, troop);
}

// One that is on its way turns round where it is.
void Game::sendHome(Troop& troop) {
    const int32_t home = world.cities.at(troop.cid).cell;
    // A troop that is camping or already due isn't turned on the way. For one that is, the check
    // also keeps the share below 1.
    const bool turns = troop.ts == Troop::Marching && now() < troop.tftime && !troop.tglist.empty();
    const int64_t gone = now() - troop.tbtime;
    Route back = troop.tglist;
    if (turns) {
        const double share = double(gone) / double(troop.tftime - troop.tbtime);
        back = travelled(troop, share, formulas::flies(rules.tables, forceOf(troop)));
        // tglist stays untouched until march replaces it, so that the first alarm there still
        // finds the old target.
        troop.cell = back.back();
    }
    std::ranges::reverse(back);
    // The way out can be walked backwards only if it starts at home. A troop that had set off from
    // a camp, or had turned before, needs a new road.
    const bool sameWay = !back.empty() && back.front() == troop.cell && back.back() == home;
    if (!sameWay) back = road(troop, home);
    // A route needs two ends. A troop recalled at once has only its starting cell behind it.
    if (back.size() < 2) back = {troop.cell, home};
    march(troop, Troop::Withdraw, std::move(back));
    // Replaces the time that march reckoned: whoever turns after ten minutes is home in ten.
    if (turns && sameWay) troop.tftime = now() + gone;
}

void Game::turnOut(Troop& camp) {
    sendHome(camp);
    if (Player* owner = player(camp.player)) tell(*owner, Notice::NewIntelligence);
}

// The troop is erased last, because the steps before still read it. Callers must not touch their
// reference afterwards.
void Game::disband(int64_t id) {
    auto found = world.troops.find(id);
    if (found == world.troops.end()) return;
    const Troop& troop = found->second;
    if (Land* stood = land(troop.mid, troop.cell); stood && stood->troop == id) stood->troop = 0;
    setOfficers(troop, Officer::Idle);
    alarm(*this, troop);
    world.troops.erase(found);
}

std::vector<Troop*> Game::campedAt(int32_t map, int32_t cell) {
    std::vector<Troop*> camped;
    for (auto& [id, troop] : world.troops)
        if (troop.ts == Troop::Camping && troop.mid == map && troop.cell == cell) camped.push_back(&troop);
    return camped;
}

void Game::breakCamps() {
    const auto isWelcome = [&](const Troop& camp) {
        const Player& owner = *player(camp.player);
        if (const GameNpcCity* famous = famousCity(camp.mid, camp.cell))
            return owner.clubid && holderOf(*famous) == owner.clubid;
        const Land* place = land(camp.mid, camp.cell);
        return place && friendly(owner, player(place->owner));
    };
    // turnOut changes a troop in place, which the loop allows; erasing one here would not be. A
    // camp with a fight on its cell stays until a later call.
    for (auto& [id, troop] : world.troops)
        if (troop.ts == Troop::Camping && !isWelcome(troop) && !fightAt(troop.mid, troop.cell))
            turnOut(troop);
}

const Fight* Game::fightAt(int32_t map, int32_t cell) const {
    for (const auto& [id, fight] : world.fights)
        if (!fight.quest && fight.map == map && fight.cell == cell) return &fight;
    return nullptr;
}

// The city's own men who stand in a running fight, without its guests; empty if there is no fight.
Counts Game::engaged(const City& city) const {
    if (const Fight* fight = fightAt(city.map, city.cell))
        for (const Contingent& each : fight->defence)
            if (each.troop == Contingent::OwnMen) return each.units;
    return {};
}

// Guests count by population, not by heads: with room for 500 and two guests of 300 and 150, 50 is
// left.
int64_t Game::roomForGuests(const City& city) {
    int64_t room = rules.ofBuildings(city, &GameInfluence::matroop);
    for (const Troop* guest : campedAt(city.map, city.cell)) room -= rules.population(guest->army);
    return room;
}

void Game::arrive(Troop& troop) {
    Player* owner = player(troop.player);
    if (!owner || !world.cities.contains(troop.cid)) return disband(troop.tid);
    if (const Fight* running = troop.attacks() ? fightAt(troop.mid, troop.target()) : nullptr) {
        // One past the fight's due time, and later than now in any case: at 1000, with the fight
        // due at 1500, it comes back at 1501.
        troop.tftime = std::max(now(), running->due) + 1; // it waits its turn
        return;
    }
    // From here on the troop stands at its goal; mayAttack, mayCamp and the reports go by cell.
    troop.cell = troop.target();

    City* there = cityAt(troop.mid, troop.cell);
    if (there && there->owner == owner->id) return arriveAtCity(troop, *there, *owner);
    // Its home lies on another map, or is another's: sent home once more, it would arrive here for ever.
    if (City& home = world.cities.at(troop.cid); troop.tat == Troop::Withdraw && troop.cell == home.cell)
        return home.owner == owner->id ? arriveAtCity(troop, home, *owner) : disband(troop.tid);
    if (troop.tat == Troop::Spy) return spy(troop);
    if (troop.attacks() && mayAttack(troop)) return openFight(troop);
    if (troop.attacks()) reportArrival(*owner, troop, Intel::FleeReport);
    if (troop.tat == Troop::Transport && there && friendly(*owner, player(there->owner))) {
        // Production is brought up to now before the stock changes.
        rules.produce(*player(there->owner), *there, now());
        reportArrival(*owner, troop, Intel::TransportResult);
        owner->did(Deed::TransportDone);
        // The report above copies the troop with its cargo, so it comes first. Emptying the cargo
        // keeps it from being unloaded again at home; mayCamp then refuses a transport, which
        // sends it back.
        there->stock += std::exchange(troop.cargo, {});
        tell(*player(there->owner), Notice::NewIntelligence);
    }
    if (!mayCamp(troop)) return sendHome(troop);
    camp(troop);
    reportArrival(*owner, troop, troop.tat == Troop::Station ? Intel::GarrisonResult : Intel::DispatchResult);
}

// While the troop was on its way the place may have changed hands, or peace have come.
bool Game::mayAttack(const Troop& troop) {
    const Player& attacker = *player(troop.player);
    if (isNeutral(attacker)) return false;
    if (const GameNpcCity* famous = famousCity(troop.mid, troop.cell)) {
        const auto holders = members(*this, holderOf(*famous));
        // The first member speaks for the whole group that holds the city. With no holders, only a
        // truce protects it.
        return attacker.clubid && (holders.empty() || !friendly(attacker, holders.front())) &&
               !inTruce(*famous);
    }
    const Land* place = land(troop.mid, troop.cell);
    const Player* host = player(place ? place->owner : 0);
    if (!host) return true;
    // A city can be attacked only in war; for other land it is enough that the host is neither a
    // friend nor a newcomer.
    if (cityAt(troop.mid, troop.cell) && (isNeutral(*host) || !atWar(attacker, *host))) return false;
    return !friendly(attacker, host) && !inState(*host, StateNewbie);
}

bool Game::mayCamp(const Troop& troop) {
    const Player& owner = *player(troop.player);
    const Land* place = land(troop.mid, troop.cell);
    const City* city = cityAt(troop.mid, troop.cell);
    const GameNpcCity* famous = famousCity(troop.mid, troop.cell);
    switch (troop.tat) {
    case Troop::Dispatch: return place && place->owner == owner.id && !place->troop;
    case Troop::DispatchTown: return famous && owner.clubid && holderOf(*famous) == owner.clubid;
    case Troop::Station:
        // arrive asks while the troop is still marching, so it isn't yet among the guests counted.
        // With room for 50, a population of 50 may stay and 51 may not.
        return city && friendly(owner, player(city->owner)) &&
               rules.population(troop.army) <= roomForGuests(*city);
    default: return false;
    }
}

void Game::camp(Troop& troop) {
    troop.ts = Troop::Camping;
    // Only open land bears the mark, one troop to each. Guests in a city can be several and are
    // found through campedAt.
    if (Land* place = land(troop.mid, troop.cell); place && !cityAt(troop.mid, troop.cell))
        place->troop = troop.tid;
    setOfficers(troop, Officer::Camping);
}

void Game::arriveAtCity(Troop& troop, City& city, Player& owner) {
    rules.produce(owner, city, now());
    // Only a transport to another of the player's cities goes back; one that reaches its own home
    // is dissolved there like the rest.
    const bool stays = troop.tat != Troop::Transport || city.cityid == troop.cid;
    if (troop.tat != Troop::Withdraw)
        reportArrival(owner, troop, stays ? Intel::DispatchResult : Intel::TransportResult);
    city.stock += std::exchange(troop.cargo, {});
    if (!stays) {
        owner.did(Deed::TransportDone);
        return sendHome(troop);
    }
    // The troop no longer exists after this.
    join(troop, city);
    tell(owner, Notice::NewIntelligence);
}

void Game::join(Troop& troop, City& city) {
    city.stock += troop.cargo;
    for (const auto& [unit, count] : troop.army) city.armies[unit] += count;
    Player& owner = *player(troop.player);
    // An officer who comes from another city gives up his posts there, so that no city keeps a
    // mayor who serves elsewhere.
    for (int64_t id : troop.officers)
        if (Officer* officer = owner.officer(id); officer && officer->cityid != city.cityid) {
            if (City* old = this->city(owner, officer->cityid)) leavePosts(*old, id);
            officer->cityid = city.cityid;
        }
    disband(troop.tid);
}

} // namespace server
