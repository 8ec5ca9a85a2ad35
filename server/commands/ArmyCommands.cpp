/*
 * Changes the troops of a player's cities: orders for training, their cancelling, healing, and the
 * order of defence. An order waits in the city's wlist as a unit, a count and a building; train
 * writes these fields, and placesFor and cancelWaiting rely on their meaning. Requests are checked
 * before anything is paid or changed, so a refused one leaves the city as it was.
 */
#include "game/data/UserCity.h"
#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"
#include "server/commands/input.h"

#include "game/data/formulas/healing.h"

#include <algorithm>

// Training, the wounded and the defence of a city.
namespace server {
namespace {

// Defences are built on the wall, all else in a factory of the level that the unit needs.
bool trains(const Building& building, const GameArmy& unit) {
    // A need is the building's series times 100 plus a level. If a unit needs 503, a building of
    // series 5 with bid 502 falls short, while 503 and 504 will do. Needs of other series are
    // passed over here; train checks the full list with meets.
    if (building.series() != (unit.ahdef ? series::Wall : series::ArmsFactory)) return false;
    return std::ranges::none_of(
        unit.adep, [&](int32_t need) { return need / 100 == building.series() && need > building.bid; });
}

// Those of the buildings named that can take the order.
std::vector<int64_t> placesFor(const City& city, const GameArmy& unit, JsonView named) {
    constexpr int Waiting = 5;
    std::vector<int64_t> places;
    for (JsonView place : named) {
        const auto building = std::ranges::find(city.blist, place.big(), &Building::buid);
        // Unfit buildings are left out without a refusal, and one that is named twice counts once,
        // or it would get two shares. With four orders waiting a building takes a fifth, with five
        // no more.
        if (building != city.blist.end() && trains(*building, unit) &&
            std::ranges::count(places, building->buid) == 0 &&
            std::ranges::count(city.wlist, building->buid, &Wait::tpara3) < Waiting)
            places.push_back(building->buid);
    }
    return places;
}

// The buildings share the order.
Answer train(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    const int32_t id = body["aid"].integer(), count = body["anum"].integer();
    const GameArmy* unit = game.rules.tables.GetGameArmyByID(id);
    constexpr int Most = 1'000'000;
    // The last two digits of a unit's id are its faction.
    if (!city || !unit || id % 100 != player.faction || count <= 0 || count > Most) return Answer::refused();

    const std::vector<int64_t> places = placesFor(*city, *unit, body["buid"]);
    const double people = double(Rules::recruits(*unit)) * count;
    const bool room = city->pnum >= people && game.rules.wallSpaceLeft(player, *city) >= unit->ahdef * count;
    // Paying stands last in the condition, so that nothing is taken when another test fails.
    if (places.empty() || !room || !game.rules.meets(player, *city, unit->adep) ||
        !Game::pay(*city, Rules::price(*unit) * count))
        return Answer::refused();
    city->pnum -= people;

    // The first buildings take one more each until the remainder is used up: 10 units in 3
    // buildings make 4, 3 and 3. With 2 units in 3 buildings the shares are 1, 1 and 0, and the
    // last gets no order. places isn't empty here, so the division holds.
    const int share = count / int(places.size());
    int rest = count % int(places.size());
    for (int64_t building : places) {
        const int part = share + (rest-- > 0);
        if (part) city->wlist.push_back({game.world.newId(), id, part, building});
        game.trainNext(*city, building);
    }
    return {};
}

Answer cancelWaiting(Game& game, Player& player, JsonView body) {
    // The request names only the timer, so each city of the player is searched.
    for (City* city : game.cities(player)) {
        auto wait = std::ranges::find(city->wlist, body["timerid"].big(), &Wait::timerid);
        if (wait == city->wlist.end()) continue;
        game.countStores(player);
        // Gives back the full price and the recruits of the whole count, by the same rules as
        // train took them. A unit that the tables don't know gives nothing back, but its order
        // still goes.
        if (const GameArmy* unit = game.rules.tables.GetGameArmyByID(wait->tpara1)) {
            city->stock += Rules::price(*unit) * wait->tpara2;
            city->pnum += double(Rules::recruits(*unit)) * wait->tpara2;
        }
        city->wlist.erase(wait);
        return {};
    }
    return Answer::refused();
}

Answer heal(Game& game, Player& player, JsonView body) {
    using namespace formulas;
    City* city = game.city(player, body["cityid"].big());
    const auto cure = input::oneOf(body["healtype"], {WithGold, WithDiamonds});
    if (!city) return Answer::refused();
    const int64_t price = healingPrice(cure, city->wounded, game.rules.tables);
    // Gold comes from the city's stock, diamonds from the player. The price is for all the wounded
    // of the city, so it is worked out before the counts change.
    if (cure == WithGold ? !Game::pay(*city, {.gold = double(price)}) : !Game::payDiamonds(player, price))
        return Answer::refused();
    for (auto& [unit, count] : city->wounded) {
        // Both calls of healed must see the same count, so the army grows before the wounded are
        // lessened; as many join as leave.
        city->armies[unit] += healed(cure, count);
        count -= healed(cure, count);
    }
    std::erase_if(city->wounded, [](const auto& kind) { return kind.second <= 0; });
    return {};
}

Answer setDefence(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    if (!city) return Answer::refused();
    // Built aside and stored only when every unit has passed: known, no wall defence, of the
    // player's faction and not named before. An empty list passes too and clears the order.
    std::vector<int32_t> order;
    for (JsonView named : body["adl"]) {
        const GameArmy* unit = game.rules.tables.GetGameArmyByID(named.integer());
        if (!unit || unit->ahdef || unit->aid % 100 != player.faction || std::ranges::count(order, unit->aid))
            return Answer::refused();
        order.push_back(unit->aid);
    }
    city->defence = order;
    return {};
}

Answer defence(Game& game, Player& player, JsonView body) {
    const City* city = game.city(player, body["cityid"].big());
    // A city that isn't found gives an empty list and no refusal.
    return {"adl", city ? toJson(city->defence) : Json::arrayValue};
}

} // namespace

CommandTable armyCommands() {
    return {
        {cmd::BuildArmy, train},  {cmd::CancelWait, cancelWaiting},      {cmd::DismissArmy, done},
        {cmd::HealWounded, heal}, {cmd::SetCityDefenceList, setDefence}, {cmd::GetCityDefenceList, defence},
    };
}

} // namespace server
