/*
 * Answers what players ask of their group: giving goods and taking them, lending an officer,
 * researching, buying in the shop and listing battles. Nearly all handlers run behind inGroup,
 * which finds the group first and refuses a player who has none. Contribution links them:
 * contribute and research earn it through groups::credit, while takeFromStores and buy spend it.
 * Where something is paid, the payment is the last condition tested, so that a request refused for
 * another reason has cost nothing.
 */
#include "game/data/formulas/groups.h"
#include "game/data/formulas/shops.h"
#include "server/commands/Commands.h"
#include "server/commands/Groups.h"
#include "server/commands/Shapes.h"
#include "server/commands/input.h"
#include "server/world/Deeds.h"

#include <algorithm>
#include <random>
#include <utility>

// What members do together: stores, officers, technologies, the shop, and the log of their battles.
namespace server {
namespace {

// A command for members only.
template<Answer (*Command)(Game&, Player&, Group&, JsonView)>
Answer inGroup(Game& game, Player& player, JsonView body) {
    // The group comes from the player's own clubid and not from the request, so a member can act
    // only on the group he belongs to.
    Group* group = groups::find(game, player.clubid);
    return group ? Command(game, player, *group, body) : Answer::refused();
}

// -- Stores and officers

Goods goodsOf(JsonView line) {
    // The order gives crtype its meaning, counted from 1: a 2 leads to index 1, steel. Moving an
    // entry changes what requests stand for.
    static constexpr double Goods::*kinds[] = {&Goods::crop, &Goods::steel, &Goods::oil, &Goods::metal,
                                               &Goods::gold};
    constexpr int64_t Most = 1'000'000'000;
    Goods goods;
    // The bound on cres holds for one line. A gift of several lines may add up to more.
    goods.*kinds[input::within(line["crtype"], 1, std::ssize(kinds)) - 1] =
        double(input::within(line["cres"], 0, Most));
    return goods;
}

// As much as the same goods bring when they are spent on research.
double merit(const Goods& goods) { return goods.sum() / 200; }

Answer contribute(Game& game, Player& player, Group& group, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    Goods given;
    // Lines of the same kind simply add up, and the city pays for the whole gift at once. An empty
    // list leaves a sum of 0, which is refused below.
    for (JsonView gift : body["gdonareso"]) given += goodsOf(gift);
    if (!city || given.sum() <= 0 || !Game::pay(*city, given)) return Answer::refused();
    group.stock += given;
    // Cut to a whole number: a sum of 8,000 earns 40, one of 199 earns nothing.
    groups::credit(player, group, int64_t(merit(given)));
    return {};
}

Answer takeFromStores(Game& game, Player& player, Group& group, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    const Goods taken = goodsOf(body);
    // Rounded up, where contribute rounds down. A sum of 250 has a merit of 1.25: giving it earns
    // 1, taking it costs 2, so nobody gains by moving goods in and out.
    const auto price = int64_t(std::ceil(merit(taken)));
    if (!city || !group.stock.covers(taken) || player.contribution < price) return Answer::refused();
    player.contribution -= price;
    // The group's honour falls with the member's contribution. As groups::title is worked out from
    // honour, taking goods can cost the group its title.
    group.honour -= price;
    group.stock += -taken;
    city->stock += taken;
    return {};
}

// Each member lends one at most.
Answer lendOfficer(Game& game, Player& player, Group&, JsonView body) {
    using enum membership::Loan;
    const membership::Loan way = input::oneOf(body["coop"], {Lend, Recall});
    // The same test as in groups::leave, which sends these officers back to Idle. States from
    // IdleInGroup upward count as serving, so the order of the enum matters.
    const auto serves = [](const Officer& officer) { return officer.state >= Officer::IdleInGroup; };
    Officer* officer = player.officer(body["offiid"].big());
    if (!officer) return Answer::refused();
    const bool free = officer->state == Officer::Idle && std::ranges::none_of(player.officers, serves);
    if (way == Lend ? !free : !serves(*officer)) return Answer::refused();
    // Has to come before the change of state, so that the time until now is counted with the
    // officer as he was.
    game.countStores(player); // who serves the group costs no salary
    officer->state = way == Lend ? Officer::IdleInGroup : Officer::Idle;
    return {};
}

// -- Technologies

// The game asks every 20 seconds, also without a group.
Answer technologies(Game& game, Player& player, JsonView) {
    // Looks for the group itself instead of going through inGroup, because a player without one
    // gets an empty answer here and no refusal.
    const Group* group = groups::find(game, player.clubid);
    return group ? Answer(researchShape(game, player, *group)) : Answer();
}

// Diamonds are the player's, goods come from his capital: r2cbn of each of the first four kinds
// and none of the fifth. With r2cbn at 500 that makes 2,000 in all.
bool payResearch(Game& game, Player& player, const GameGroupDesignation& title, bool withDiamonds) {
    if (withDiamonds) return Game::payDiamonds(player, title.d2cbn);
    City* capital = game.city(player, player.uccid);
    const double each = title.r2cbn;
    return capital && Game::pay(*capital, {each, each, each, each, 0});
}

Answer research(Game& game, Player& player, Group& group, JsonView body) {
    using enum membership::Payment;
    const bool withDiamonds = input::oneOf(body["cct"], {WithGoods, WithDiamonds}) == WithDiamonds;
    const GameGroupTech* tech = game.rules.tables.GetGameGroupTechByID(body["cti"].integer());
    if (!tech) return Answer::refused();
    // What the group has in this series so far, null before the first level.
    const GameGroupTech* before = game.rules.groupTech(group, tech->series);
    const GameGroupDesignation& title = groups::title(game, group);
    // A series is climbed one level at a time: after level 3 only a technology with lv 4 passes,
    // and with nothing reached only lv 1. Payment stands last because it is the one condition that
    // takes something.
    if (tech->lv != (before ? before->lv : 0) + 1 || groups::level(title) < tech->glv ||
        !groups::researchesLeft(game, player, group, withDiamonds) ||
        !payResearch(game, player, title, withDiamonds))
        return Answer::refused();

    // The counts are brought to today before one is raised, just as researchesLeft reads them.
    player.researches = player.researches.on(dayOf(player, game.now()));
    ++(withDiamonds ? player.researches.withDiamonds : player.researches.withGoods);
    const int32_t gain = withDiamonds ? title.d2cb : title.r2cb;
    groups::credit(player, group, gain);
    // Experience is kept under the id of the level being researched, but what it needs stands in
    // the record before it, as nextcb; a first level has its own needcb. With 950 stored, a gain
    // of 100 and 1,000 needed, over is 50 and the level is reached.
    const int32_t over = (group.experience[tech->id] += gain) - (before ? before->nextcb : tech->needcb);
    if (over < 0) return {};
    // The members' stores are counted before the technology goes in, so that it has no effect on
    // the time already past.
    for (const Player* member : members(game, group.clubid)) game.countStores(*member);
    group.experience.erase(tech->id);
    group.techs.insert(tech->id);
    // The surplus, 50 in the example above, starts off the next level, which takes the levels of a
    // series to have consecutive ids. Where nextcb is 0 it is dropped.
    if (over && tech->nextcb) group.experience[tech->id + 1] = over;
    return {};
}

// -- The shop

// Its days begin at nine in the evening.
int64_t shopDay(const Player& player, int64_t time) { return dayOf(player, time + 3 * 3600'000); }

// All members are offered the same on a day, from what a quartermaster has at twice the group's level.
Shop shelves(const Game& game, const Group& group, int64_t day) {
    constexpr size_t Slots = 8;
    std::vector<int32_t> goods;
    for (const auto& [level, shop] : game.rules.tables.All<GameGoldShop>())
        if (level <= 2 * groups::level(groups::title(game, group)))
            goods.insert(goods.end(), shop.itemadd.begin(), shop.itemadd.end());
    // The seed depends on group and day alone, so nothing has to be stored with the group: group 7
    // on day 42 starts from 7042. The shuffle and the counts below draw from the same dice, so
    // their order is part of the result.
    std::mt19937 dice(uint32_t(group.clubid * 1000 + day));
    std::ranges::shuffle(goods, dice);
    Shop shop{.lut = game.now()};
    // Each slot holds 1 to 3 pieces: a draw of 7 leaves 1 and makes 2. With fewer than eight goods
    // there are fewer slots.
    for (int32_t item : goods | std::views::take(Slots)) shop.sl.push_back({item, int32_t(1 + dice() % 3)});
    return shop;
}

Answer showShop(Game& game, Player& player, Group& group, JsonView) {
    const int64_t day = shopDay(player, game.now());
    // The player's own copy is replaced only when its lut lies on another shop day. Until then it
    // stays, and with it the slots he has emptied.
    if (shopDay(player, player.groupShop.lut) != day) player.groupShop = shelves(game, group, day);
    return toJson(player.groupShop);
}

// A slot is sold whole.
Answer buy(Game& game, Player& player, Group& group, JsonView body) {
    Shop::Slot& slot = player.groupShop.sl[input::within(body["si"], 1, std::ssize(player.groupShop.sl)) - 1];
    const GameItem* item = game.rules.tables.GetGameItemByID(slot.ski);
    if (!item || slot.skn < 1) return Answer::refused();
    const GameGroupTech* discount = game.rules.groupTech(group, help::ShopPrice);
    // The price of one piece is made whole before it is multiplied: at 40 each, a slot of 3 costs
    // 120. Without the technology the discount is 0.
    const int64_t price =
        int64_t(formulas::groupShopPrice(item->sellpr, discount ? discount->spinf : 0)) * slot.skn;
    if (player.contribution < price) return Answer::refused();
    // Unlike takeFromStores, this leaves the group's honour as it is.
    player.contribution -= price;
    // Empties the slot and hands over its former count in one step. The slot stays in the list
    // with 0 pieces, which the check above refuses.
    game.giveItem(player, item->id, std::exchange(slot.skn, 0));
    return {};
}

// -- Battles

// Null for a report that is forgotten, or none of a battle: a practice is filed among them, without a kind.
Json::Value battleShape(Game& game, int64_t id) {
    constexpr int32_t OfBattle = 1;
    const auto filed = game.report(id);
    const JsonView report = filed ? JsonView(*filed) : JsonView();
    Json::Value line;
    if (report["rtype"].integer() != OfBattle || !report["btype"].integer()) return line;
    // The group is the one the fighter belongs to now, while the names beside it come from the
    // report. Someone who has changed groups since the battle appears with his new one.
    const auto groupOf = [&](JsonView fighter) {
        const Player* player = game.player(fighter.big());
        return groupName(game, player ? player->clubid : 0);
    };
    const int32_t result = report["brr"].integer();
    line["rid"] = Json::Int64(id);
    line["cran"] = report["aname"].text();
    line["cracn"] = groupOf(report["aid"]);
    line["crdn"] = report["dname"].text();
    line["crdcn"] = groupOf(report["did"]);
    // A result above 0 names aname as the winner, one below 0 dname, and 0 nobody.
    line["rwin"] = result ? report[result > 0 ? "aname" : "dname"].text() : "";
    // The line's rtype carries the report's btype; the report's own rtype has served only for the
    // test above.
    line["rtype"] = report["btype"].integer();
    line["rtime"] = Json::Int64(report["etime"].big());
    line["rpos"] = report["posx"].integer() + report["posy"].integer() * Terrain::Side;
    return line;
}

// The game shows these in their order: the newest first.
Json::Value memberBattles(Game& game, const Group& group) {
    constexpr Json::ArrayIndex Most = 30;
    // The set runs from the highest id down, which stands for newest first, and keeps a battle
    // between two members from being listed twice.
    std::set<int64_t, std::greater<>> ids;
    for (const Player* member : members(game, group.clubid))
        for (const Intel& event : member->past) ids.insert(event.uicid);
    Json::Value list(Json::arrayValue);
    // The limit counts finished lines, not ids, so reports that give no line don't use up any of
    // the 30.
    for (auto id = ids.begin(); id != ids.end() && list.size() < Most; ++id)
        if (Json::Value line = battleShape(game, *id)) list.append(std::move(line));
    return list;
}

// And these from the end.
Json::Value sharedBattles(Game& game, const Group& group) {
    // The order is that of group.shared, where groups::share appends, so the latest comes last.
    Json::Value list(Json::arrayValue);
    for (const SharedReport& report : group.shared)
        if (Json::Value line = battleShape(game, report.rid)) {
            line["sender"] = report.sender;
            line["rc"] = report.rc;
            list.append(std::move(line));
        }
    return list;
}

Answer battles(Game& game, Player&, Group& group, JsonView body) {
    return body["eshared"].flag() ? Answer("csreportlist", sharedBattles(game, group))
                                  : Answer("creportlist", memberBattles(game, group));
}

} // namespace

CommandTable groupWorkCommands() {
    return {
        {cmd::ClubContribute, inGroup<contribute>},
        {cmd::ClubBuy, inGroup<takeFromStores>},
        {cmd::ClubOfficerOP, inGroup<lendOfficer>},
        {cmd::RefreshGroupTech, technologies},
        {cmd::ResearchGroupTech, inGroup<research>},
        {cmd::RefreshGroupShop, inGroup<showShop>},
        {cmd::BuyGroupShop, inGroup<buy>},
        {cmd::RefreshClubBattleRecord, inGroup<battles>},
        {cmd::ClubBuildArmy, done}, // no screen sends these two
        {cmd::RefreshClubLog, done},
    };
}

} // namespace server
