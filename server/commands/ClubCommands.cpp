#include "server/commands/Commands.h"
#include "server/commands/input.h"
#include "server/world/Deeds.h"
#include "server/world/Officers.h"

#include "game/data/UserCity.h"
#include "game/data/formulas/club.h"

#include <algorithm>
#include <utility>

// The officers' club: who sits there, drinks, hiring.
namespace server {
namespace {

// For each star that the club attracts there is always somebody of each strength.
void fillSeats(Game& game, Player& player, const City& city) {
    for (int star = 1; star <= MostStars; ++star)
        for (Ability strength : Abilities) {
            const auto sitsThere = [&](const Officer& officer) {
                return officer.star == star &&
                       officer.*strength == std::max({officer.milit, officer.wisdom, officer.rear});
            };
            if (formulas::clubAttracts(city.level(series::Club), star) &&
                std::ranges::none_of(player.offers, sitsThere))
                player.offers.push_back(newOfficer(game, player, star, strength));
        }
}

template<class Table, class Fits> int32_t anyOf(const Table& table, Fits fits) {
    std::vector<int32_t> ids;
    for (const auto& [id, record] : table)
        if (fits(record)) ids.push_back(id);
    return ids.empty() ? 0 : ids[lrand48() % ids.size()];
}

// Each day brings one guest, of two to four stars and with a skill.
void welcomeGuest(Game& game, Player& player) {
    const int64_t today = dayOf(player, game.now());
    if (player.guestDay == today) return;
    player.guestDay = today;
    player.guest = newOfficer(game, player, 2 + int(lrand48() % 3), Abilities[lrand48() % 3]);
    player.guest.skid = anyOf(game.rules.tables.All<OfficerSkill>(),
                              [](const OfficerSkill& skill) { return skill.sklv == 1; });
}

Answer clubOfficers(Game& game, Player& player, JsonView body) {
    const City* city = game.city(player, body["cityid"].big());
    if (!city) return Answer::refused();
    Json::Value out;
    if (city->level(series::Club)) {
        fillSeats(game, player, *city);
        welcomeGuest(game, player);
        if (player.guest.offiid) out = toJson(player.guest);
    }
    out["cityid"] = Json::Int64(city->cityid);
    out["wofflist"] = toJson(player.offers);
    return out;
}

// The first two beers of a day are on the house, ten minutes apart.
bool isFree(const Player& player, const Timer& last, int64_t now) {
    constexpr int64_t Leeway = 3000; // the game counts in whole seconds of its own clock
    const int64_t since = (now + Leeway - last.tftime) / 1000, leftOfDay = 1; // or any other
    return dayOf(player, now + Leeway) > dayOf(player, last.tftime) ||
           !formulas::freeBeerWait(last.tpara2, since, leftOfDay);
}

// Wine always makes somebody of the player's side speak up, beer every third time.
int32_t saying(const Game& game, const Player& player, int32_t drink) {
    if (drink == formulas::Beer && lrand48() % 3) return 0;
    return anyOf(game.rules.tables.All<GameClubOfficerSaying>(),
                 [&](const GameClubOfficerSaying& said) { return said.faction == player.faction; });
}

Answer drink(Game& game, Player& player, JsonView body) {
    // A diamond buys as much of it here as it saves with the guest of the day, and in the mall's newspapers.
    constexpr int BeerGoodwill = 30, WineGoodwill = 300;
    const int32_t drink = input::oneOf(body["cdtype"], {formulas::Beer, formulas::Wine});
    const City* city = game.city(player, body["cityid"].big());
    auto last = std::ranges::find_if(player.ptlist, [&](const Timer& timer) {
        return timer.ttype == TimerDrink && timer.tpara1 == drink;
    });
    const bool first = last == player.ptlist.end();
    const int price = drink == formulas::Wine                      ? formulas::WinePrice
                      : first || isFree(player, *last, game.now()) ? 0
                                                                   : formulas::BeerPrice;
    // Nobody pays more than he has agreed to.
    if (!city || !city->level(series::Club) || price > body["dkcost"].integer() ||
        !Game::payDiamonds(player, price))
        return Answer::refused();

    if (price == 0) { // who pays keeps his free ones
        if (first)
            last = player.ptlist.insert(
                last, {.timerid = game.world.newId(), .ttype = TimerDrink, .tpara1 = drink});
        last->tpara2 = dayOf(player, last->tftime) == dayOf(player, game.now()) ? last->tpara2 + 1 : 1;
        last->tbtime = last->tftime = game.now();
    }
    player.ofriend += drink == formulas::Beer ? BeerGoodwill : WineGoodwill;
    return {"eid", saying(game, player, drink)};
}

Answer dismiss(Game& game, Player& player, int64_t id) {
    const Officer* officer = player.officer(id);
    const bool free = officer && officer->state == Officer::Idle;
    if (free) discharge(game, player, id);
    Answer answer("dismiss", true); // also when refused: the game then asks for the officers again
    answer.good = free;
    return answer;
}

Answer hire(Game& game, Player& player, JsonView body) {
    if (body["dismiss"].flag()) return dismiss(game, player, body["coid"].big());
    const City* city = game.city(player, body["cityid"].big());
    const auto offer = std::ranges::find(player.offers, body["coid"].big(), &Officer::offiid);
    if (!city || offer == player.offers.end()) return Answer::refused();
    const GameOfficerStar* star = game.rules.tables.GetGameOfficerStarByID(offer->star);
    if (!star || player.ofriend < star->sgener || !hasRoom(player, *city) ||
        !formulas::clubAttracts(city->level(series::Club), offer->star))
        return Answer::refused();
    player.ofriend -= star->sgener;
    enlist(player, *city, *offer);
    player.offers.erase(offer);
    return {};
}

Answer hireGuest(Game& game, Player& player, JsonView body) {
    const City* city = game.city(player, body["cityid"].big());
    const Officer& guest = player.guest;
    if (!city || city->level(series::Club) < formulas::GuestClubLevel || !hasRoom(player, *city) ||
        !guest.offiid || guest.offiid != body["offiid"].big())
        return Answer::refused();
    const auto price = formulas::guestPrice(game.rules.tables, guest.star, guest.skid, player.ofriend);
    if (!Game::payDiamonds(player, price.diamonds)) return Answer::refused();
    player.ofriend -= price.friendship;
    enlist(player, *city, std::exchange(player.guest, {}));
    return {};
}

} // namespace

CommandTable clubCommands() {
    return {
        {cmd::RefreshClubOfficer, clubOfficers},
        {cmd::OfficerDrink, drink},
        {cmd::HireOfficer, hire},
        {cmd::HireQuickOfficer, hireGuest},
    };
}

} // namespace server
