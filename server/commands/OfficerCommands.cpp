#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"

#include <algorithm>

// The officers' club and those who serve.
namespace server {
namespace {

enum Series { Headquarters = 103, Club = 104 };

// Names and portraits stand in one table, told apart by their numbers; the first half of each is of the
// Allies.
int32_t anyOf(const QV7GameDataSys& tables, int32_t first, int32_t last, int32_t faction) {
    const auto& all = tables.All<GameOfficer>();
    std::vector<int32_t> ids;
    for (auto piece = all.lower_bound(first); piece != all.end() && piece->first <= last; ++piece)
        ids.push_back(piece->first);
    const size_t half = ids.size() / 2;
    return half ? ids[lrand48() % half + (faction == 2 ? half : 0)] : 0;
}

int highestStar(const City& city) {
    const int club = city.level(Club);
    return club > 4 ? 3 : club > 2 ? 2 : club > 0 ? 1 : 0;
}

// For each star that the club's level attracts, somebody of each trade.
void inviteOfficers(Game& game, Player& player, const City& city) {
    const auto any = [&](int32_t first, int32_t last) {
        return anyOf(game.rules.tables, first, last, player.faction);
    };
    player.offers.clear();
    for (int star = 1; star <= highestStar(city); ++star)
        for (auto trade : {&Officer::milit, &Officer::wisdom, &Officer::rear}) {
            static constexpr int Strong[] = {40, 70, 130}, Other[] = {10, 30, 50};
            Officer officer{.offiid = game.world.newId()};
            officer.ofname = any(1000, 1999);
            officer.olname = any(2000, 2999);
            officer.oimage = any(1, 999);
            officer.state = Officer::Free;
            officer.star = star;
            officer.rear = officer.milit = officer.wisdom = Other[star - 1];
            officer.*trade = Strong[star - 1];
            player.offers.push_back(officer);
        }
}

Answer clubOfficers(Game& game, Player& player, JsonView body) {
    const City* city = game.city(player, body["cityid"].big());
    if (!city) return Answer::refused();
    if (player.offers.empty()) inviteOfficers(game, player, *city);
    Json::Value out;
    out["cityid"] = Json::Int64(city->cityid);
    out["wofflist"] = toJson(player.offers);
    return out;
}

// The first two drinks of a day are on the house, ten minutes apart.
int drinkPrice(const Timer* last, int32_t drink, int64_t now) {
    constexpr int64_t Day = 86400'000, Break = 600'000;
    if (drink == 2) return 1000;
    if (!last || now / Day > last->tftime / Day) return 0;
    return last->tpara2 == 1 && now >= last->tftime + Break ? 0 : 100;
}

Answer drink(Game& game, Player& player, JsonView body) {
    const City* city = game.city(player, body["cityid"].big());
    const int32_t drink = body["cdtype"].integer();
    if (!city || !city->level(Club) || (drink != 1 && drink != 2)) return Answer::refused();
    auto last = std::ranges::find_if(player.ptlist, [&](const Timer& timer) {
        return timer.ttype == Timer::Drink && timer.tpara1 == drink;
    });
    const bool first = last == player.ptlist.end();
    if (!Game::payDiamonds(player, drinkPrice(first ? nullptr : &*last, drink, game.now())))
        return Answer::refused();
    if (first)
        last = player.ptlist.insert(last,
                                    {.timerid = game.world.newId(), .ttype = Timer::Drink, .tpara1 = drink});
    constexpr int64_t Day = 86400'000;
    last->tpara2 = last->tftime / Day == game.now() / Day ? last->tpara2 + 1 : 1;
    last->tbtime = last->tftime = game.now();

    player.ofriend += drink == 1 ? 10 : 120;
    inviteOfficers(game, player, *city);
    return {"eid", 0};
}

Answer dismiss(Player& player, int64_t id) {
    const Officer* officer = player.officer(id);
    if (!officer || officer->state != Officer::Idle) return Answer::refused();
    for (const Equipment& worn : officer->items) ++player.items[worn.iid];
    std::erase_if(player.officers, [&](const Officer& each) { return each.offiid == id; });
    return {"dismiss", true};
}

void leavePosts(City& city, int64_t officer) {
    for (int64_t* post : {&city.mayorid, &city.mofficer, &city.wofficer, &city.rofficer})
        if (*post == officer) *post = 0;
}

Answer hire(Game& game, Player& player, JsonView body) {
    const int64_t id = body["coid"].big();
    City* city = game.city(player, body["cityid"].big());
    if (body["dismiss"].flag()) {
        Answer answer = dismiss(player, id);
        if (answer.good)
            for (City* served : game.cities(player)) leavePosts(*served, id);
        return answer;
    }
    auto offer = std::ranges::find(player.offers, id, &Officer::offiid);
    if (!city || offer == player.offers.end()) return Answer::refused();
    const GameOfficerStar* star = game.rules.tables.GetGameOfficerStarByID(offer->star);
    const auto serving = std::ranges::count(player.officers, city->cityid, &Officer::cityid);
    if (!star || player.ofriend < star->sgener || serving >= city->level(Headquarters))
        return Answer::refused();
    player.ofriend -= star->sgener;
    Officer officer = *offer;
    officer.state = Officer::Idle;
    officer.cityid = city->cityid;
    officer.playerid = player.id;
    player.officers.push_back(officer);
    player.offers.erase(offer);
    return {};
}

Answer appoint(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    const Officer* officer = player.officer(body["appoffid"].big());
    const int32_t post = body["appoffpos"].integer();
    if (!city || post < 1 || post > 4 || (officer && officer->cityid != city->cityid))
        return Answer::refused();
    int64_t* posts[] = {&city->mayorid, &city->mofficer, &city->wofficer, &city->rofficer};
    if (officer) leavePosts(*city, officer->offiid);
    *posts[post - 1] = officer ? officer->offiid : 0;
    return {};
}

Answer learn(Game& game, Player& player, JsonView body) {
    Officer* officer = player.officer(body["offiid"].big());
    const OfficerSkill* skill = game.rules.tables.GetOfficerSkillByID(body["offlskill"].integer());
    if (!officer || !skill || player.uacp < skill->ptbuy) return Answer::refused();
    player.uacp -= skill->ptbuy;
    officer->skid = skill->skid;
    return {};
}

Answer forget(Game&, Player& player, JsonView body) {
    Officer* officer = player.officer(body["offiid"].big());
    if (!officer) return Answer::refused();
    officer->skid = 0;
    return {};
}

// A promotion takes the items of the next rank; some may be any of a group of twenty.
Answer promote(Game& game, Player& player, JsonView body) {
    constexpr int GroupSize = 20;
    const QV7GameDataSys& tables = game.rules.tables;
    Officer* officer = player.officer(body["offiid"].big());
    const GameOfficerLv* level = officer ? tables.GetGameOfficerLvByID(officer->lv) : nullptr;
    const GameOfficerRank* rank = officer ? tables.GetGameOfficerRankByID(officer->lv + 1) : nullptr;
    if (!level || !rank || officer->state != Officer::Idle || officer->oexp < level->ntexp)
        return Answer::refused();

    Counts items = player.items;
    auto take = [&](int32_t first, int32_t size, int32_t count) {
        for (int32_t item = first; item < first + size && count > 0; ++item) {
            auto held = items.find(item);
            if (held == items.end()) continue;
            const int32_t taken = std::min(count, held->second);
            count -= taken;
            if (!(held->second -= taken)) items.erase(held);
        }
        return count <= 0;
    };
    for (const auto& [item, count] : rank->inid)
        if (!take(item, 1, count)) return Answer::refused();
    for (const auto& [first, count] : rank->itemnid)
        if (!take(first, GroupSize, count)) return Answer::refused();
    player.items = std::move(items);

    officer->oexp -= level->ntexp;
    officer->lv = officer->rankid = officer->lv + 1;
    officer->rear += rank->iid; // here a plain number
    officer->milit += rank->iid;
    officer->wisdom += rank->iid;
    return {};
}

// One officer hands his rank and experience on and leaves.
Answer handOver(Game& game, Player& player, JsonView body) {
    const int64_t from = body["offcoid"].big(), to = body["offctid"].big();
    const Officer* source = player.officer(from);
    Officer* target = player.officer(to);
    if (!source || !target || source == target || source->state != Officer::Idle ||
        target->state != Officer::Idle)
        return Answer::refused();
    target->lv = target->rankid = std::max(target->lv, source->lv);
    target->oexp += source->oexp;
    for (City* city : game.cities(player)) leavePosts(*city, from);
    return dismiss(player, from).good ? Answer() : Answer::refused();
}

Answer practise(Game& game, Player& player, JsonView body) {
    const int32_t hours = body["pc"].integer(), level = body["plv"].integer(), cell = body["pgrid"].integer();
    const GamePractice* record = game.rules.tables.GetGamePracticeByID(level);
    std::vector<Officer*> officers;
    for (JsonView id : body["pol"]) {
        Officer* officer = player.officer(id.big());
        if (!officer || officer->state != Officer::Idle) return Answer::refused();
        officers.push_back(officer);
    }
    constexpr int Longest = 24;
    if (!record || officers.empty() || hours < 1 || hours > Longest ||
        !Game::payDiamonds(player, int64_t(record->money) * hours * int64_t(officers.size())))
        return Answer::refused();
    Practice practice{game.world.newId(),
                      player.id,
                      game.now() + game.rules.scaled(3600.0 * hours),
                      cell,
                      level,
                      hours,
                      {}};
    for (Officer* officer : officers) {
        officer->state = Officer::Practising;
        practice.officers.push_back(officer->offiid);
    }
    game.world.practices[practice.id] = practice;
    return {};
}

} // namespace

CommandTable officerCommands() {
    return {
        {cmd::RefreshClubOfficer, clubOfficers},
        {cmd::OfficerDrink, drink},
        {cmd::HireOfficer, hire},
        {cmd::HireQuickOfficer, done},
        {cmd::AppointOfficer, appoint},
        {cmd::LearnOfficerSkill, learn},
        {cmd::ForgetOfficerSkill, forget},
        {cmd::OfficerUpdate, promote},
        {cmd::OfficerCopy, handOver},
        {cmd::IncreaseOfficerHonest, done},
        {cmd::Practice, practise},
    };
}

} // namespace server
