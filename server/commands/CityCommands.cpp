/*
 * Turns a player's orders for his cities into payments, changed fields and timers. A handler looks
 * up what the request names, refuses while nothing has changed yet, and pays as its last check,
 * because paying both tests and takes. Work that lasts becomes a Timer: building and training
 * stand in the city's tlist, research and policies in the player's ptlist, and Game finishes them.
 * The small helpers read those lists to tell what is busy, so a new timer must fill its fields the
 * way they expect.
 */
#include "game/data/UserCity.h"
#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"
#include "server/commands/input.h"

#include "game/data/formulas/haste.h"
#include "game/data/formulas/land.h"
#include "game/data/formulas/policies.h"
#include "game/data/formulas/works.h"

#include <algorithm>

// What a player orders in his cities: buildings, research, taxes, policies.
namespace server {
namespace {

using enum series::Series;

// The client names a building by the place it last heard of, or by where it stands on the screen.
Building* standing(City& city, int32_t bid, JsonView body) {
    auto at = [&](const char* x, const char* y) {
        return std::ranges::find_if(city.blist, [&](const Building& building) {
            return building.bid == bid && building.bpx == body[x].integer() &&
                   building.bpy == body[y].integer();
        });
    };
    // The place last heard of goes first, then the one on the screen. Only a building of a fixed
    // series may be found by its bid alone, since others can stand in a city several times.
    auto found = at("bpx", "bpy");
    if (found == city.blist.end()) found = at("btpx", "btpy");
    if (found == city.blist.end() && formulas::isFixed(bid / 100))
        found = std::ranges::find(city.blist, bid, &Building::bid);
    // The pointer leads into blist itself, so it must not be used after anything is added to or
    // erased from that list.
    return found == city.blist.end() ? nullptr : &*found;
}

int works(const City& city, TimerKind kind) {
    return int(std::ranges::count(city.tlist, kind, &Timer::ttype));
}

// An upgrade's timer carries the buid of its building as timerid, which is why looking for that
// number among the timers is enough.
bool isBuilt(const City& city, int64_t building) {
    return std::ranges::count(city.tlist, building, &Timer::timerid) > 0;
}

// Training has a timerid of its own and names its building in tpara3, so it needs a second look.
bool busy(const City& city, int64_t building) {
    return isBuilt(city, building) || std::ranges::any_of(city.tlist, [&](const Timer& timer) {
               return timer.ttype == TimerTrain && timer.tpara3 == building;
           });
}

bool mayPlace(const City& city, const formulas::Household& house, int series) {
    return city.ctype == City::Town && !formulas::isFixed(series) && !formulas::isFull(house) &&
           formulas::countOf(house, series) < formulas::mostOf(series);
}

// Whom a level employs beyond those of the one before.
int32_t newWorkers(const Game& game, const GameBuilding& building) {
    // bhpopu counts everybody employed up to that level. With 30 at the level before and 45 at
    // this one, 15 are new; without a record before it, the whole number is.
    const GameBuilding* before = game.rules.tables.GetGameBuildingByID(building.bid - 1);
    return building.bhpopu - (before ? before->bhpopu : 0);
}

Answer build(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    const int32_t bid = body["bid"].integer();
    const GameBuilding* record = game.rules.tables.GetGameBuildingByID(bid);
    // Buildings and techs share one table: numbers below 20000 are built here, those from 20000 on
    // belong to research.
    if (!city || !record || bid >= 20000) return Answer::refused();
    if (works(*city, TimerBuild) >= formulas::worksAtOnce(Rules::policies(player))) return Answer::refused();

    // The last two digits are the level, the rest is the series. So 1201 is a new building of
    // series 12, while 1204 needs a 1203 that already stands.
    const bool fresh = bid % 100 == 1;
    const Building* old = fresh ? nullptr : standing(*city, bid - 1, body);
    if (fresh ? !mayPlace(*city, game.rules.household(player, *city), bid / 100)
              : !old || isBuilt(*city, old->buid))
        return Answer::refused();
    // A base lacks what most buildings need.
    if (city->ctype == City::Town && !game.rules.meets(player, *city, record->bdep)) return Answer::refused();

    const int64_t time = game.rules.buildTime(player, *city, *record);
    // The game shows the price by the time of the tables, whatever the speed of this world.
    const auto seconds = int64_t(double(time) * game.rules.speed / 1000);
    // Should 60000 milliseconds remain at a speed of 10, the haste is priced for 600 seconds.
    const int64_t haste = body["ba"].flag() ? formulas::hastePrice(formulas::Work::Building, seconds) : 0;
    // The diamonds are only counted here and taken after the goods are paid, so a lack of either
    // leaves both untouched.
    if (player.money() < haste || !Game::pay(*city, game.rules.price(player, *city, *record)))
        return Answer::refused();
    Game::payDiamonds(player, haste);

    Timer work{.tbtime = game.now(), .ttype = TimerBuild, .tpara1 = bid};
    const int32_t workers = newWorkers(game, *record);
    // Too few people don't stop the work. With 15 needed and 10 free, 10 are hired and 5 noted as
    // lacking; cancel and demolish rely on these numbers to give back no more than was taken.
    work.hired = std::min(workers, int32_t(city->pnum));
    work.lacking = workers - work.hired;
    city->pnum -= work.hired;
    // An upgrade borrows the buid of its building, which is what isBuilt looks for; a new building
    // gets its number now.
    work.timerid = old ? old->buid : game.world.newId();
    work.tpara2 = old ? old->bpx : body["btpx"].integer();
    work.tpara3 = old ? old->bpy : body["btpy"].integer();
    // Hastened work ends now and is finished directly, without ever entering tlist. The same
    // happens when the build time comes out as zero.
    work.tftime = body["ba"].flag() ? game.now() : game.now() + time;
    if (work.tftime <= game.now())
        game.finish(*city, work);
    else
        city->tlist.push_back(work);
    return {};
}

Answer demolish(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    const Building* building = city ? standing(*city, body["bid"].integer(), body) : nullptr;
    if (!building || city->ctype != City::Town || formulas::isFixed(building->series()) ||
        busy(*city, building->buid))
        return Answer::refused();
    // The record's bhpopu covers all levels so far, so one demolition frees everybody: 45 employed
    // with 5 lacking gives 40 back.
    if (const GameBuilding* record = game.rules.tables.GetGameBuildingByID(building->bid))
        city->pnum += record->bhpopu - building->lacking;
    // The pointer is turned into an index and then into an iterator, as erase needs one. From here
    // on building points to nothing usable.
    city->blist.erase(city->blist.begin() + (building - city->blist.data()));
    return {};
}

Answer moveBuilding(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    if (!city) return Answer::refused();
    auto building = std::ranges::find(city->blist, body["buid"].big(), &Building::buid);
    if (building == city->blist.end()) return Answer::refused();
    building->bpx = body["btpx"].integer();
    building->bpy = body["btpy"].integer();
    return {};
}

Answer research(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    const int32_t tech = body["bid"].integer();
    const GameBuilding* record = game.rules.tables.GetGameBuildingByID(tech);
    if (!city || !record || tech < 20000 || player.techs.contains(tech)) return Answer::refused();
    // A city does one research at a time, and no two cities work on the same tech. The player's
    // list holds the timers of all his cities, so tpara2 tells whose each is.
    const bool taken = std::ranges::any_of(player.ptlist, [&](const Timer& timer) {
        return timer.ttype == TimerResearch && (timer.tpara1 == tech || timer.tpara2 == city->cityid);
    });
    if (taken || !game.rules.meets(player, *city, record->bdep) || !Game::pay(*city, Rules::price(*record)))
        return Answer::refused();
    Timer work{.timerid = game.world.newId(), .tbtime = game.now(), .ttype = TimerResearch, .tpara1 = tech};
    work.tftime = game.now() + game.rules.researchTime(player, *city, *record);
    work.tpara2 = city->cityid;
    player.ptlist.push_back(work);
    return {};
}

Answer cancel(Game& game, Player& player, JsonView body) {
    auto work = game.findWork(player, body["timerid"].big());
    if (!work || !work->city) return Answer::refused();
    // Copied, because erasing the entry ends the life of what work->timer points to, and the
    // refund still needs its fields.
    const Timer timer = *work->timer;
    work->list->erase(work->timer);
    constexpr double Back = 0.5;
    if (timer.ttype == TimerTrain) {
        if (const GameArmy* unit = game.rules.tables.GetGameArmyByID(int32_t(timer.tpara1))) {
            // Half of the goods come back, but all of the people: for 200 units that is the price
            // of 100 and the recruits of 200.
            work->city->stock += Rules::price(*unit) * (Back * double(timer.tpara2));
            work->city->pnum += double(Rules::recruits(*unit) * timer.tpara2);
        }
        // The cancelled timer has left the list by now, so the next training of that building can
        // take its turn.
        game.trainNext(*work->city, timer.tpara3);
    } else if (const GameBuilding* record = game.rules.tables.GetGameBuildingByID(int32_t(timer.tpara1))) {
        work->city->stock += game.rules.price(player, *work->city, *record) * Back;
        // Only those who were really hired return; the lacking ones never left the city's people.
        work->city->pnum += timer.hired;
    }
    return {};
}

Answer speedUp(Game& game, Player& player, JsonView body) {
    auto work = game.findWork(player, body["timerid"].big());
    if (!work) return {}; // over already, so there is nothing to pay for
    const Timer& timer = *work->timer;
    using formulas::Work;
    const Work kind = timer.ttype == TimerTrain      ? Work::Training
                      : timer.ttype == TimerResearch ? Work::Research
                                                     : Work::Building;
    // Both times are cut to whole seconds before they are subtracted. An end at 90500 and a now of
    // 30900 give 90 - 30 = 60 seconds, not the 59 of the bare difference.
    if (!Game::payDiamonds(player, formulas::hastePrice(kind, timer.tftime / 1000 - game.now() / 1000)))
        return Answer::refused();
    game.finishNow(player, *work);
    return {};
}

Answer setTax(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    if (!city) return Answer::refused();
    city->tax = int32_t(input::within(body["tax"], 0, 100));
    return {};
}

Answer usePolicy(Game& game, Player& player, JsonView body) {
    const int32_t id = body["pindex"].integer(), hours = body["ptime"].integer();
    const GamePolicy* policy = game.rules.tables.GetGamePolicyByID(id);
    // Any running policy blocks a new one, whichever it is, while a cooldown blocks only the
    // policy it was set for.
    const bool taken = std::ranges::any_of(player.ptlist, [&](const Timer& timer) {
        return timer.policy() ||
               (timer.ttype == TimerPolicy && timer.tpara1 == PolicyCooldown && timer.tpara2 == id);
    });
    if (!policy || hours <= 0 || hours > formulas::LongestPolicy || taken) return Answer::refused();
    // Policies without a price need no hours. For the others the hours are held by type, so
    // policies of one type draw on the same store.
    if (policy->price > 0) {
        int32_t& held = player.policyHours[policy->type];
        if (held < hours) return Answer::refused();
        held -= hours;
    }
    // Hours become seconds before scaling: 2 hours are 7200.
    game.enact(player, id, game.rules.scaled(3600.0 * hours));
    return {};
}

Answer endPolicy(Game& game, Player& player, JsonView body) {
    const int32_t policy = body["pindex"].integer();
    auto timer = std::ranges::find(player.ptlist, policy, &Timer::policy);
    // Timers of other kinds have no policy number, so a request for 0 would match one of them and
    // has to be refused.
    if (!policy || timer == player.ptlist.end()) return Answer::refused();
    // Moving the end to now lets the policy run out like any other, with whatever follows from
    // that. The list may change in advance, so timer must not be used after it.
    timer->tftime = game.now();
    game.advance(game.now()); // and it ends
    return {};
}

Answer buyPolicy(Game& game, Player& player, JsonView body) {
    const int32_t product = body["pindex"].integer(), hours = body["ptime"].integer();
    if (!product) return {}; // the types without a price need no hours
    const GameEmall* offer = game.rules.tables.GetGameEmallByID(product);
    // In hours: 30 days of 24.
    constexpr int Month = 720;
    if (!offer || offer->policy.empty() || hours <= 0 || hours > Month) return Answer::refused();
    const int32_t type = offer->policy.begin()->first;
    // The first policy of the offered type sets the price per hour, and the hours are credited to
    // the type. The product is widened first so that it can't overflow 32 bits.
    for (const auto& [id, policy] : game.rules.tables.All<GamePolicy>())
        if (policy.type == type) {
            if (!Game::payDiamonds(player, int64_t(policy.price) * hours)) return Answer::refused();
            player.policyHours[type] += hours;
            return {};
        }
    return Answer::refused();
}

Answer rename(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    const std::string name = input::filled(body["cname"], 12);
    if (!city) return Answer::refused();
    city->cname = name;
    return {};
}

Answer changeCapital(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    constexpr int Days = 7;
    // Paying stands last, so a refusal for any other reason costs nothing. The state set below
    // then bars another move while it lasts.
    if (!city || city->ctype != City::Town || city->cityid == player.uccid ||
        Game::inState(player, StateCapitalMoved) || !Game::payDiamonds(player, formulas::CapitalChangePrice))
        return Answer::refused();
    player.uccid = city->cityid;
    game.setState(player, StateCapitalMoved, Days);
    return {};
}

// At once, but only over friendly land.
Answer transport(Game& game, Player& player, JsonView body) {
    City* from = game.city(player, body["fcid"].big());
    City* to = game.city(player, body["cityid"].big());
    Goods goods;
    fromJson(body, goods);
    // A negative amount would draw goods out of the receiving city, and an empty load would still
    // count as a deed. Payment comes last, once all else is settled.
    if (!from || !to || from == to || from->map != to->map || !game.linked(player, *from, *to) ||
        goods.negative() || !goods.sum() || !Game::pay(*from, goods))
        return Answer::refused();
    to->stock += goods;
    player.did(Deed::TransportDone);
    return {};
}

} // namespace

CommandTable cityCommands() {
    return {
        {cmd::BuildBuilding, build},
        {cmd::DegradeBuilding, demolish},
        {cmd::MoveBuilding, moveBuilding},
        {cmd::BuildTech, research},
        {cmd::TimerFinish, done},
        {cmd::CancelTimer, cancel},
        {cmd::AccelerateTimer, speedUp},
        {cmd::AccelerateTimerByItem, done},
        {cmd::SetCityTax, setTax},
        {cmd::IncreaseCitySupport, done},
        {cmd::UseNewPolicy, usePolicy},
        {cmd::CancelPolicy, endPolicy},
        {cmd::BuyPolicy, buyPolicy},
        {cmd::ChangeCityName, rename},
        {cmd::ChangeCapital, changeCapital},
        {cmd::CommitAutoTransport, transport},
    };
}

} // namespace server
