/*
 * Runs the clock of the world and the changes to players, cities, lands and troops that come with
 * it. advance goes from one due moment to the next by way of earliest and happen, so things fall
 * due in the order of time however seldom it is called; the finish methods turn a timer that is
 * over into its building, soldiers or technology. Records refer to each other by id and are looked
 * up in world. Stores are counted only when needed, so whatever changes their growth must first
 * bring them up to now with countStores or rules.produce.
 */
#include "server/world/Game.h"

#include "game/data/GridType.h"
#include "game/data/UserCity.h"
#include "game/data/formulas/defenders.h"
#include "game/data/formulas/land.h"
#include "game/data/formulas/policies.h"
#include "server/world/Standing.h"
#include "server/world/market.h"

#include <algorithm>
#include <limits>

namespace server {
namespace {

// Later than any real time: with nothing left to wait for, earliest answers this and the loop in
// advance ends.
constexpr int64_t Never = std::numeric_limits<int64_t>::max();
constexpr int64_t Hour = 3600'000;

// Copies the chosen elements before it erases them, so the caller can work through them while the
// list itself grows again. The test is asked twice for an element and must answer the same both
// times.
template<class T> void takeOut(std::vector<T>& list, auto&& belongs, std::vector<T>& out) {
    for (T& element : list)
        if (belongs(element)) out.push_back(element);
    std::erase_if(list, belongs);
}

} // namespace

Game::Game(const QV7GameDataSys& tables, double speed) : rules(tables, world, speed) {}

bool Game::loadMaps() { return maps[0].load("newbie.scn") && maps[1].load("europe.scn"); }

void Game::advance(int64_t now) {
    // From 400 with things due at 500 and 700, an advance to 1000 stops at both on the way.
    // Something overdue happens now, as the clock never goes back. Whatever earliest reports has
    // to be removed or put off by happen, or this loop wouldn't end.
    for (int64_t next = earliest(); next <= now; next = earliest()) happen(std::max(next, world.now));
    world.now = std::max(world.now, now);
    for (auto& [id, player] : world.players) promote(player);
}

int64_t Game::earliest() const {
    // Every kind of thing that happen deals with by its time must be looked at here too, or it
    // would wait until something else falls due.
    int64_t next = Never;
    auto due = [&](int64_t time) { next = std::min(next, time); };
    auto timers = [&](const std::vector<Timer>& list) {
        for (const Timer& timer : list)
            if (timer.counting()) due(timer.tftime);
    };
    for (const auto& [id, city] : world.cities) timers(city.tlist);
    for (const auto& [id, player] : world.players) timers(player.ptlist);
    for (const auto& [id, troop] : world.troops)
        if (troop.ts == Troop::Marching) due(troop.tftime);
    for (const auto& [id, fight] : world.fights) due(fight.due);
    for (const auto& [id, practice] : world.practices) due(practice.ends);
    // An offer with wanted at 0 waits for nothing.
    for (const auto& [id, offer] : world.offers)
        if (offer.wanted) due(offer.wanted);
    return next;
}

void Game::happen(int64_t time) {
    world.now = time;
    for (auto& [id, city] : world.cities) finishTimers(city);
    for (auto& [id, player] : world.players) finishTimers(player);
    market::takeFairOffers(*this);

    // These end by leaving their lists, so their ids are gathered first.
    std::vector<int64_t> arrived, fought, practised;
    for (const auto& [id, troop] : world.troops)
        if (troop.ts == Troop::Marching && troop.tftime <= time) arrived.push_back(id);
    for (const auto& [id, fight] : world.fights)
        if (fight.due <= time) fought.push_back(id);
    for (const auto& [id, practice] : world.practices)
        if (practice.ends <= time) practised.push_back(id);
    for (int64_t id : arrived) // one that arrives may put an end to another
        if (auto troop = world.troops.find(id); troop != world.troops.end() && troop->second.tftime <= time)
            arrive(troop->second);
    // Fights were gathered before the troops arrived, so one that begins with an arrival isn't
    // played in this pass. An id in the list must still have its fight, since at throws otherwise.
    for (int64_t id : fought) playTurn(world.fights.at(id));
    // Taken out of the world first, so it can't fall due again; the extracted entry lives until
    // the call is done.
    for (int64_t id : practised) finishPractice(world.practices.extract(id).mapped());
}

void Game::finishTimers(City& city) {
    // The timers leave the city's list before they are finished, because trainNext may put a new
    // one into that same list.
    std::vector<Timer> over;
    takeOut(
        city.tlist, [&](const Timer& timer) { return timer.counting() && timer.tftime <= now(); }, over);
    for (const Timer& timer : over) finish(city, timer);
}

void Game::finishTimers(Player& player) {
    const auto isOver = [&](const Timer& timer) { return timer.counting() && timer.tftime <= now(); };
    // Most calls find nothing to do, and this spares them counting the stores of all his cities.
    if (std::ranges::none_of(player.ptlist, isOver)) return;
    countStores(player); // while a policy that ends still counts
    std::vector<Timer> over;
    takeOut(player.ptlist, isOver, over);
    for (const Timer& timer : over) finish(player, timer);
}

void Game::finish(City& city, const Timer& timer) {
    // The stores are counted first, with the buildings and soldiers as they were until now.
    if (const Player* owner = player(city.owner)) rules.produce(*owner, city, now());
    if (timer.ttype == TimerBuild) {
        // The timer of a building carries the building's own id. If the city has none with that id
        // it is a new one, placed at the spot in tpara2 and tpara3; either way it then becomes the
        // kind in tpara1.
        auto building = std::ranges::find(city.blist, timer.timerid, &Building::buid);
        if (building == city.blist.end())
            building =
                city.blist.insert(building, {timer.timerid, 0, int32_t(timer.tpara2), int32_t(timer.tpara3)});
        building->bid = int32_t(timer.tpara1);
        building->lacking += timer.lacking;
    } else if (timer.ttype == TimerTrain) {
        city.armies[timer.tpara1] += int32_t(timer.tpara2);
        if (Player* owner = player(city.owner)) owner->did(Deed::SoldierTrained, int32_t(timer.tpara2));
        // Comes after the timer has left the list, else the building would still look busy.
        trainNext(city, timer.tpara3);
    }
}

void Game::finish(Player& player, const Timer& timer) {
    if (timer.ttype == TimerResearch) player.techs.insert(int32_t(timer.tpara1));
    // In a research timer tpara2 is a city and not an enemy, so the kind of timer has to be tested
    // as well.
    if (const Player* enemy = this->player(timer.tpara2); enemy && timer.ttype == TimerWarDeclared)
        beginWar(player, *enemy);
    const GamePolicy* policy = rules.tables.GetGamePolicyByID(timer.policy());
    if (!policy) return;
    // In hours of game time: a policy that ran for 2 real hours at speed 5 counts as 10.
    const double hours = double(timer.tftime - timer.tbtime) / Hour * rules.speed;
    // The copy keeps the id and the kind. A policy in force is named in tpara3, one that cools
    // down in tpara2, so the number moves over.
    Timer cooling = timer;
    cooling.tpara1 = PolicyCooldown;
    cooling.tpara2 = timer.tpara3;
    cooling.tpara3 = 0;
    cooling.tbtime = now();
    cooling.tftime = now() + rules.scaled(formulas::coolDown(*policy, hours));
    player.ptlist.push_back(cooling);
}

std::optional<Game::Work> Game::findWork(Player& player, int64_t id) {
    // The city is fetched once more through city, which brings its stores up to now. The iterator
    // in the answer holds only until the list changes.
    for (City* held : cities(player))
        if (auto timer = std::ranges::find(held->tlist, id, &Timer::timerid); timer != held->tlist.end())
            return Work{city(player, held->cityid), &held->tlist, timer};
    auto timer = std::ranges::find(player.ptlist, id, &Timer::timerid);
    // Of the player's own timers only research is work; policies, states and wars can't be hurried
    // this way.
    if (timer == player.ptlist.end() || timer->ttype != TimerResearch) return {};
    // The city is null if the one that the research belongs to is no longer his.
    return Work{city(player, timer->tpara2), &player.ptlist, timer};
}

void Game::finishNow(Player& player, Work work) {
    countStores(player);
    // A copy, since erasing makes the iterator invalid. Research is finished for the player alone,
    // so its city may be null here; work from a city's list has one.
    const Timer timer = *work.timer;
    work.list->erase(work.timer);
    if (timer.ttype == TimerResearch)
        finish(player, timer);
    else
        finish(*work.city, timer);
}

void Game::trainNext(City& city, int64_t building) {
    // A building trains one batch at a time; the others wait in wlist, and the first one there for
    // this building is next.
    const bool busy = std::ranges::any_of(city.tlist, [&](const Timer& timer) {
        return timer.ttype == TimerTrain && timer.tpara3 == building;
    });
    auto wait = std::ranges::find(city.wlist, building, &Wait::tpara3);
    const Player* owner = player(city.owner);
    if (busy || !owner || wait == city.wlist.end()) return;
    // A batch of an unknown unit is dropped from the queue without any training. Otherwise the
    // timer takes over the id that the batch had while it waited, and its time begins now.
    if (const GameArmy* unit = rules.tables.GetGameArmyByID(wait->tpara1)) {
        Timer timer{.timerid = wait->timerid, .tbtime = now(), .ttype = TimerTrain};
        timer.tftime = now() + rules.trainTime(*owner, city, *unit, wait->tpara2);
        timer.tpara1 = wait->tpara1;
        timer.tpara2 = wait->tpara2;
        timer.tpara3 = building;
        city.tlist.push_back(timer);
    }
    city.wlist.erase(wait);
}

void Game::finishPractice(const Practice& practice) {
    Player* owner = player(practice.player);
    const GamePractice* gain = rules.tables.GetGamePracticeByID(practice.level);
    if (!owner || !gain) return;
    for (int64_t id : practice.officers)
        if (Officer* officer = owner->officer(id)) {
            officer->state = Officer::Idle;
            officer->oexp += gain->exp * practice.hours;
        }
    constexpr int PointsAnExperience = 10;
    // 3 officers for 8 hours make 24 officer hours. With an exp of 5 each officer gains 40, and
    // the player gets 10 * 5 * 24 = 1200 points.
    const int officerHours = practice.hours * int(practice.officers.size());
    owner->honer += gain->honor * officerHours;
    owner->uacp += PointsAnExperience * gain->exp * officerHours;
    for (int64_t id : practice.officers) reportPractice(*owner, practice, id);
}

Player* Game::player(int64_t id) {
    // Null for an id that no player has. Callers count on that for cities and lands without an
    // owner.
    auto found = world.players.find(id);
    return found == world.players.end() ? nullptr : &found->second;
}

Player* Game::playerNamed(const std::string& nick) {
    for (auto& [id, player] : world.players)
        if (player.unick == nick) return &player;
    return nullptr;
}

Player& Game::newPlayer(const std::string& nick, int32_t faction) {
    const int64_t id = world.newId();
    Player& player = world.players[id];
    player.id = id;
    player.unick = nick;
    player.faction = faction;
    player.uthum = faction;
    player.bmoney = 500;
    player.ofriend = 120;
    player.design = 1101;
    player.items = {{300401, 5}}; // speed-ups
    player.tasks = {0};
    // Has to follow the line that sets the items, which would wipe out the order that is added
    // here.
    giveFirstCity(player);
    mail(player, {.msender = "", .mtitle = "", .mtype = Mail::Welcome});
    return player;
}

// Among the newcomers, with the order to leave for Europe; at once there when their map is full.
void Game::giveFirstCity(Player& player) {
    const int32_t faction = player.faction, place = freePlace();
    const GameCity* start = rules.tables.GetGameCityByID(faction == 2 ? 121 : 111);
    // Below 0 means that the newcomers' map is full. The city is also given to a player who has
    // just lost his last one.
    City& city = found(player, place < 0 ? Europe : Newcomers, place < 0 ? landingPlace() : place,
                       faction == 2 ? 121 : 111, City::Town, start ? start->cityname : "");
    city.stock = {5000, 5000, 5000, 5000, 5000};
    city.pnum = 200;
    player.uccid = city.cityid;
    // Set to one and not added, so a second start doesn't pile them up.
    if (city.map == Newcomers) player.items[formulas::TransferOrder] = 1; // his way out again
    constexpr double ProtectedDays = 3;
    setState(player, StateNewbie, ProtectedDays);
}

// Null if there is no such city or it isn't his. The stores are counted up to now, so the caller
// can spend from them at once; the pointers that cities gives come without that.
City* Game::city(const Player& owner, int64_t id) {
    auto found = world.cities.find(id);
    if (found == world.cities.end() || found->second.owner != owner.id) return nullptr;
    rules.produce(owner, found->second, now());
    return &found->second;
}

std::vector<City*> Game::cities(const Player& owner) {
    std::vector<City*> list;
    for (auto& [id, city] : world.cities)
        if (city.owner == owner.id) list.push_back(&city);
    return list;
}

void Game::countStores(const Player& owner) {
    for (City* city : cities(owner)) rules.produce(owner, *city, now());
}

City* Game::cityAt(int32_t map, int32_t cell) {
    for (auto& [id, city] : world.cities)
        if (city.map == map && city.cell == cell) return &city;
    return nullptr;
}

City& Game::found(Player& owner, int32_t map, int32_t cell, int32_t tpid, int32_t type,
                  const std::string& name) {
    const int64_t id = world.newId();
    City& city = world.cities[id];
    city.cityid = id;
    city.owner = owner.id;
    city.cname = name;
    city.tpid = tpid;
    city.ctype = type;
    // Set before settle, because claim counts the stores of all the owner's cities, this one
    // included, and needs to know since when.
    city.counted = now();
    city.defence = formulas::usualDefenders(owner.faction);
    city.blist.push_back({world.newId(), 10101, 1000, 696});
    city.blist.push_back(type == City::Town ? Building{world.newId(), 11301} : headquartersOfBase());
    settle(city, map, cell);
    return city;
}

Building Game::headquartersOfBase() { return {world.newId(), series::Headquarters * 100 + 1, 1240, 816}; }

void Game::settle(City& city, int32_t map, int32_t cell) {
    city.map = map;
    city.cell = cell;
    // The city's own cell is taken whoever held it. The loop meets it again but leaves it alone,
    // since it has an owner by then.
    claim(map, cell, city);
    for (int dy = -1; dy <= 1; ++dy)
        for (int dx = -1; dx <= 1; ++dx) {
            // Worked out as column and row, so that a city at the left edge doesn't get the last
            // cell of the row above.
            const int x = cell % Terrain::Side + dx, y = cell / Terrain::Side + dy;
            if (x < 0 || y < 0 || x >= Terrain::Side || y >= Terrain::Side) continue;
            const int32_t near = x + y * Terrain::Side;
            const Land* held = land(map, near);
            const Terrain::Cell& below = terrain(map)[near];
            // Around the city only free ground is taken; what anybody holds already, the owner
            // included, stays as it is.
            if (!below.blocked && below.type != ground::FamousCity && !(held && held->owner))
                claim(map, near, city);
        }
}

void Game::leaveLands(const City& city) {
    // The entries stay in the world without an owner, which is the same as free for isTaken and
    // settle.
    for (auto& [key, land] : world.lands)
        if (land.city == city.cityid) land.owner = land.city = 0;
    breakCamps();
}

// Whoever begins anew has no enemies, and nobody is at war with the place that was his.
static void endWars(World& world, const Player& beaten) {
    for (auto& [id, player] : world.players)
        std::erase_if(player.ptlist, [&, own = id == beaten.id](const Timer& timer) {
            const bool war =
                timer.ttype == TimerWarDeclared || (timer.ttype == TimerState && timer.tpara1 == StateWar);
            // The beaten player loses all his wars, the others only those whose tpara2 names him.
            return war && (own || timer.tpara2 == beaten.id);
        });
}

void Game::loseCity(Player& owner, City& city) {
    const int64_t id = city.cityid;
    for (Troop* guest : campedAt(city.map, city.cell)) turnOut(*guest);
    // The city is out of the world from here on, so cities no longer finds it, yet it lives on in
    // lost until its lands are given up at the end.
    const auto lost = world.cities.extract(id);

    if (const auto left = cities(owner); left.empty()) {
        giveFirstCity(owner); // its old place isn't free yet
        endWars(world, owner);
    } else if (owner.uccid == id) {
        owner.uccid = (*std::ranges::min_element(left, {}, &City::ctype))->cityid; // a town before a base
    }
    // Officers and armies go to the capital, so uccid must name a city that is still there by now.
    for (Officer& officer : owner.officers)
        if (officer.cityid == id) officer.cityid = owner.uccid;
    rehome(owner, id);
    leaveLands(lost.mapped());
}

// An army that is out belongs to the capital from now on, if it can walk there.
void Game::rehome(const Player& owner, int64_t lostCity) {
    const City& capital = world.cities.at(owner.uccid);
    // Gathered first, because troops can't leave the list while the loop goes through it.
    std::vector<int64_t> stranded;
    for (auto& [id, troop] : world.troops) {
        if (troop.cid != lostCity) continue;
        troop.cid = capital.cityid;
        // Another map or no road leaves the army stranded. One that was already on its way back is
        // sent off anew, as its home lies elsewhere now.
        if (troop.mid != capital.map || road(troop, capital.cell).empty())
            stranded.push_back(id);
        else if (troop.tat == Troop::Withdraw)
            sendHome(troop);
    }
    for (int64_t id : stranded) disband(id);
}

Land* Game::land(int32_t map, int32_t cell) {
    // Null means that nobody has claimed the cell yet; a land that was given up is found, with
    // owner 0.
    auto found = world.lands.find(Land::key(map, cell));
    return found == world.lands.end() ? nullptr : &found->second;
}

bool Game::isBarred(const Player& player, int32_t map, int32_t cell) const {
    const Terrain::Cell& ground = terrain(map)[cell];
    // Blocked ground bars everybody, and other ground bars nobody unless it is a pass.
    if (ground.blocked || !ground::isPass(ground.type)) return ground.blocked;
    const auto held = world.lands.find(Land::key(map, cell));
    const auto holder = world.players.find(held == world.lands.end() ? 0 : held->second.owner);
    // A pass without a holder is open, and a held one lets its holder and his friends through.
    return holder != world.players.end() && !friendly(player, &holder->second);
}

Land& Game::claim(int32_t map, int32_t cell, const City& city) {
    Land& land = world.lands[Land::key(map, cell)];
    // Both the old and the new holder are counted before the land changes hands, so that each is
    // credited up to now with what he had.
    for (const int64_t id : {land.owner, city.owner})
        if (const Player* holder = player(id)) countStores(*holder); // their people grow with their lands
    land.map = map;
    land.cell = cell;
    land.owner = city.owner;
    land.city = city.cityid;
    // Each claim starts these afresh, even when the owner stays the same.
    land.mined = land.robbed = 0;
    return land;
}

int32_t Game::gridType(int32_t map, int32_t cell) {
    // A city hides the ground that it stands on.
    if (const City* city = cityAt(map, cell)) return city->ctype == City::Base ? ground::Base : ground::City;
    return terrain(map)[cell].type;
}

int32_t Game::colour(const Player& viewer, const Player* other) const {
    using enum colour::Colour;
    if (!other) return Nobody;
    if (other->id == viewer.id) return Own;
    auto group = world.groups.find(viewer.clubid);
    // The test for 0 matters: two players without a group would otherwise be friends. Friendship
    // is settled before war, so an ally stays friendly even while a war with him runs.
    if (viewer.clubid && viewer.clubid == other->clubid) return Friendly;
    if (group != world.groups.end() && group->second.allies.contains(other->clubid)) return Friendly;
    // Only the viewer's own timers are searched, so the other must have one of his own to see an
    // enemy too.
    const bool atWar = std::ranges::any_of(viewer.ptlist, [&](const Timer& timer) {
        return timer.ttype == TimerState && timer.tpara1 == StateWar && timer.tpara2 == other->id;
    });
    if (atWar || (group != world.groups.end() && group->second.wars.contains(other->clubid))) return Enemy;
    return Nobody;
}

bool Game::friendly(const Player& one, const Player* other) const {
    // Nobody, given as null, isn't a friend.
    const int32_t relation = colour(one, other);
    return relation == colour::Own || relation == colour::Friendly;
}

static bool isTaken(const Game& game, int32_t map, int32_t cell) {
    const auto land = game.world.lands.find(Land::key(map, cell));
    // A cell with a fight on it counts as taken although it has no owner.
    return (land != game.world.lands.end() && land->second.owner) || game.fightAt(map, cell);
}

// The free one nearest to the middle of the map among those of the lowest level.
static int32_t easiestPlace(const Game& game, int32_t map) {
    constexpr int Easy = 2;
    int32_t best = -1;
    // Levels 1 and 2 count alike, so of two such places the first in the list is kept even if the
    // later one is of level 1. Places of level 0 are left out, and -1 means that none is free.
    const auto level = [&](int32_t cell) { return std::max<int>(game.terrain(map)[cell].level, Easy); };
    for (int32_t cell : game.terrain(map).places())
        if (!isTaken(game, map, cell) && game.terrain(map)[cell].level > 0 &&
            (best < 0 || level(cell) < level(best)))
            best = cell;
    return best;
}

int32_t Game::freePlace() const { return easiestPlace(*this, Newcomers); }

// When all places are taken, somewhere between them.
int32_t Game::landingPlace() const {
    const int32_t best = easiestPlace(*this, Europe);
    // Runs only if no regular place was found, and takes the first free site from the top of the
    // map. If there is none either, the answer is -1.
    for (int32_t cell = 0; best < 0 && cell < Terrain::Cells; ++cell) {
        const Terrain::Cell& below = terrain(Europe)[cell];
        if (!below.blocked && ground::isSite(below.type) && !isTaken(*this, Europe, cell)) return cell;
    }
    return best;
}

bool Game::pay(City& city, const Goods& price) {
    // All or nothing: a price that isn't covered changes nothing. The stock must have been counted
    // up to now, as city does, or goods already earned are missed.
    if (!city.stock.covers(price)) return false;
    city.stock += -price;
    return true;
}

// Given diamonds go first: only bought ones pay on the market.
bool Game::payDiamonds(Player& player, int64_t price) {
    // A price below 0 would hand out diamonds.
    if (price < 0 || player.money() < price) return false;
    // With 20 given and 50 bought diamonds, a price of 30 takes all 20 and then 10 of the bought
    // ones.
    const int64_t given = std::min(price, player.bmoney);
    player.bmoney -= given;
    player.umoney -= price - given;
    return true;
}

void Game::give(Player& player, City* city, const GameInfluence& reward) {
    // Without a city the goods, people and soldiers of the reward are left out, while the rest
    // still goes to the player.
    if (city) {
        city->stock += {double(reward.crop), double(reward.steel), double(reward.oil), double(reward.metal),
                        double(reward.gold)};
        city->pnum += reward.cpeople;
        // The reward names the unit without its faction: 30100 becomes 30102 for faction 2.
        if (reward.iarmy) city->armies[reward.iarmy + player.faction] += reward.ianum;
    }
    player.bmoney += reward.money;
    player.honer += reward.ihonor;
    player.ofriend += reward.icc;
    // A reward that names an item but no number gives one.
    if (reward.iitem) giveItem(player, reward.iitem, std::max(1, reward.iinum));
}

bool Game::takeItem(Player& player, int32_t item, int32_t count) {
    auto held = player.items.find(item);
    // A count below 0 would add items. On failure nothing is taken.
    if (count <= 0 || held == player.items.end() || held->second < count) return false;
    // An entry that reaches 0 is removed, so the map doesn't fill up with empty ones.
    if (!(held->second -= count)) player.items.erase(held);
    return true;
}

Json::Value Game::heartbeat(Player& player) {
    // Done before the notices are written out, so that anything told on the way still goes with
    // this answer. Clearing them afterwards means each notice is sent once.
    awardMedals(*this, player);
    see(player);
    Json::Value out;
    out["stime"] = Json::Int64(now());
    out["ml"] = toJson(player.notices);
    player.notices.clear();
    return out;
}

void Game::enact(Player& player, int32_t policy, int64_t time) {
    // The stores are counted before the policy is in force, or it would also work on the time
    // behind it.
    countStores(player);
    player.ptlist.push_back({.timerid = world.newId(),
                             .tbtime = now(),
                             .tftime = now() + time,
                             .ttype = TimerPolicy,
                             .tpara1 = PolicyActive,
                             .tpara3 = policy});
}

Timer& Game::setState(Player& player, TimerStateKind state, double days) {
    Timer timer{.timerid = world.newId(), .tbtime = now(), .ttype = TimerState, .tpara1 = state};
    // Days of game time, handed over in seconds: 3 days are 259200.
    timer.tftime = now() + rules.scaled(days * 86400);
    // The reference is there for the caller to add more, such as the enemy of a war in tpara2. It
    // holds only until the list changes.
    return player.ptlist.emplace_back(std::move(timer));
}

bool Game::inState(const Player& player, TimerStateKind state) {
    // A timer counts as long as it is in the list, whatever its end; finishTimers takes it out
    // when it is over.
    return std::ranges::any_of(player.ptlist, [=](const Timer& timer) {
        return timer.ttype == TimerState && timer.tpara1 == state;
    });
}

void Game::tell(Player& player, Notice::Kind kind, int64_t value, const std::string& text) {
    // One notice of new intelligence is enough until the player has fetched it.
    const bool waits =
        kind == Notice::NewIntelligence && std::ranges::count(player.notices, kind, &Notice::mt);
    if (!waits && !player.standIn) player.notices.push_back({kind, value, text});
}

// A full box drops the oldest mail of whoever fills it most, so that nobody crowds out the others. No gift is
// lost.
static void makeRoom(std::vector<Mail>& mails) {
    constexpr size_t Most = 100;
    if (mails.size() < Most) return;
    std::map<std::string, int> senders;
    const auto mayGo = [](const Mail& mail) { return mail.items.empty() || mail.taken; };
    // Gifts that haven't been taken don't count against their sender.
    for (const Mail& mail : mails) senders[mail.msender] += mayGo(mail);
    const auto crowd = [&](const Mail& mail) { return mayGo(mail) ? senders[mail.msender] : 0; };
    // The first of equals is found, which is the oldest, since mail is added at the end. With 60
    // mails from one sender and 40 from another, the oldest of the 60 goes.
    const auto oldest = std::ranges::max_element(mails, {}, crowd);
    // When the box holds nothing but gifts not yet taken, nothing may go and it grows past its
    // limit.
    if (crowd(*oldest)) mails.erase(oldest);
}

void Game::mail(Player& receiver, Mail mail) {
    mail.mid = world.newId();
    mail.mtime = now();
    const bool own = mail.mtype == Mail::Outbox;
    // The copy in the sender's outbox keeps the receiver that it came with, and it raises no
    // notice.
    if (!own) mail.mrecver = receiver.unick;
    // Room is made before the new mail is added, so that it can't be the one to go.
    makeRoom(receiver.mails);
    receiver.mails.push_back(std::move(mail));
    if (!own && !std::ranges::count(receiver.notices, Notice::NewMail, &Notice::mt))
        tell(receiver, Notice::NewMail);
}

} // namespace server
