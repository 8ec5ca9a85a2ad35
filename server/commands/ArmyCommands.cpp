#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"

#include <algorithm>

// Training, the wounded and the defence of a city.
namespace server {
namespace {

Answer train(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    const int32_t id = body["aid"].integer(), count = body["anum"].integer();
    const GameArmy* unit = game.rules.tables.GetGameArmyByID(id);
    constexpr int Most = 1'000'000;
    if (!city || !unit || id % 100 != player.faction || count <= 0 || count > Most) return Answer::refused();

    std::vector<int64_t> places;
    constexpr int Waiting = 5;
    for (JsonView place : body["buid"]) {
        const int64_t building = place.big();
        const bool here = std::ranges::count(city->blist, building, &Building::buid) > 0;
        if (here && std::ranges::count(places, building) == 0 &&
            std::ranges::count(city->wlist, building, &Wait::tpara3) < Waiting)
            places.push_back(building);
    }
    const double people = double(unit->bcpopu) * count;
    if (places.empty() || !game.rules.meets(player, *city, unit->adep) || city->pnum < people ||
        !Game::pay(*city, Rules::price(*unit) * count))
        return Answer::refused();
    city->pnum -= people;

    const int share = count / int(places.size());
    int rest = count - share * int(places.size());
    for (int64_t building : places) {
        const int part = share + rest;
        rest = 0;
        if (part) city->wlist.push_back({game.world.newId(), id, part, building});
        game.trainNext(*city, building);
    }
    return {};
}

Answer cancelWaiting(Game& game, Player& player, JsonView body) {
    for (City* city : game.cities(player)) {
        auto wait = std::ranges::find(city->wlist, body["timerid"].big(), &Wait::timerid);
        if (wait == city->wlist.end()) continue;
        game.city(player, city->cityid);
        if (const GameArmy* unit = game.rules.tables.GetGameArmyByID(wait->tpara1)) {
            city->stock += Rules::price(*unit) * wait->tpara2;
            city->pnum += double(unit->bcpopu) * wait->tpara2;
        }
        city->wlist.erase(wait);
        return {};
    }
    return Answer::refused();
}

// Gold heals half of each kind, rounded up; diamonds pay for the same at 500 gold each.
Answer heal(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    if (!city) return Answer::refused();
    enum { WithGold = 1, WithDiamonds };
    const int32_t way = body["healtype"].integer();
    Counts healed;
    double gold = 0;
    for (const auto& [unit, count] : city->wounded)
        if (const GameArmy* record = game.rules.tables.GetGameArmyByID(int32_t(unit))) {
            healed[unit] = (count + 1) / 2;
            gold += double(record->ahcost) * healed[unit];
        }
    const bool paid = way == WithDiamonds
                          ? Game::payDiamonds(player, gold < 1 ? 0 : std::max(1, int(gold / 500)))
                          : way == WithGold && Game::pay(*city, {.gold = gold});
    if (!paid) return Answer::refused();
    for (const auto& [unit, count] : healed) {
        city->armies[unit] += count;
        if (!(city->wounded[unit] -= count)) city->wounded.erase(unit);
    }
    return {};
}

Answer setDefence(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    if (!city) return Answer::refused();
    city->defence.clear();
    constexpr size_t Most = 64;
    for (JsonView unit : body["adl"])
        if (city->defence.size() < Most) city->defence.push_back(unit.integer());
    return {};
}

Answer defence(Game& game, Player& player, JsonView body) {
    const City* city = game.city(player, body["cityid"].big());
    return {"adl", city ? toJson(city->defence) : Json::arrayValue};
}

// Friends' troops that stay in the city.
Answer garrison(Game& game, Player&, JsonView body) {
    auto city = game.world.cities.find(body["cityid"].big());
    if (city == game.world.cities.end()) return Answer::refused();
    constexpr int Embassy = 109;
    Counts guests;
    for (const auto& [id, troop] : game.world.troops)
        if (troop.ts == Troop::Camp && troop.mid == city->second.map && troop.cell == city->second.cell)
            for (const auto& [unit, count] : troop.army) guests[unit] += count;
    Json::Value out;
    out["cclv"] = city->second.level(Embassy);
    out["adl"] = counts(guests, "aid", "anum");
    return out;
}

} // namespace

CommandTable armyCommands() {
    return {
        {cmd::BuildArmy, train},
        {cmd::CancelWait, cancelWaiting},
        {cmd::DismissArmy, done},
        {cmd::HealWounded, heal},
        {cmd::SetCityDefenceList, setDefence},
        {cmd::GetCityDefenceList, defence},
        {cmd::RefreshGarrison, garrison},
    };
}

} // namespace server
