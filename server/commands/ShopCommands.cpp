/*
 * Handles buying, using, wearing and selling items, together with the gold shop, diamond orders
 * and the month card. useItem sends a request on to equip, relocate, speedUp or use, depending on
 * the screen it came from and the fields it carries. Where something is paid or used up, that is
 * the last condition tested, so an earlier refusal takes nothing from the player. The gold shop
 * functions share player.shop: showing it stocks it for the day, refreshing restocks it for
 * diamonds, and buying empties one slot. The month card is a timer in player.ptlist, which the
 * daily reward and the shop's refresh limit both look for.
 */
#include "game/data/UserCity.h"
#include "game/data/formulas/shops.h"
#include "game/data/kinds.h"
#include "game/net/then.h"
#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"
#include "server/commands/input.h"
#include "server/world/Deeds.h"
#include "server/world/words.h"

#include <algorithm>

// Items: buying, using and selling them.
namespace server {
namespace {

// In milliseconds, like game.now(). The 64-bit type matters for products: 30 days are
// 2,592,000,000, too much for 32 bits.
constexpr int64_t Day = 86400'000;

Answer buyItem(Game& game, Player& player, JsonView body) {
    const GameEmall* offer = game.rules.tables.GetGameEmallByID(body["iindex"].integer());
    const int32_t count = body["inum"].integer();
    constexpr int Most = 1000;
    // Month cards and diamond packs are refused here because they go through buyDiamonds. The
    // count is checked before the cost is worked out, as a negative one would turn the price
    // around, and payDiamonds stands last because it takes the diamonds at once.
    if (!offer || offer->type == offer::MonthCard || offer->type == offer::DiamondPack || count < 1 ||
        count > Most || !Game::payDiamonds(player, int64_t(double(offer->cost) * count)))
        return Answer::refused();
    for (const auto& [item, number] : offer->item) game.giveItem(player, item, number * count);
    for (const auto& [type, hours] : offer->policy) player.policyHours[type] += hours * count;
    player.bmoney += int64_t(offer->diamond) * count;
    player.uacp += int64_t(offer->skillpd) * count;
    return {};
}

// sign is 1 for putting on and -1 for taking off. Both have to use the same effects, or the
// officer would keep a remainder.
void wear(const GameInfluence& gain, Officer& officer, int sign) {
    officer.arear += sign * gain.irear;
    officer.amilit += sign * gain.imilit;
    officer.awisdom += sign * gain.iwis;
}

Answer equip(Game& game, Player& player, int32_t item, int64_t officerId) {
    Officer* officer = player.officer(officerId);
    // The sign of item tells the direction: positive puts the item on, negative takes it off. The
    // table knows only the positive id.
    const GameItem* record = game.rules.tables.GetGameItemByID(std::abs(item));
    if (!officer || officer->state != Officer::Idle || !record || record->type != item::Equipment)
        return Answer::refused();
    // An officer wears one piece for each part of the body, so worn is what the new piece would
    // replace.
    auto worn = std::ranges::find(officer->items, record->eqpart, &server::Equipment::ipart);
    // Taking off works only for the very piece that is worn, not for another of the same part.
    if (item < 0 && (worn == officer->items.end() || worn->iid != record->id)) return Answer::refused();
    if (item > 0 && !Game::takeItem(player, item, 1)) return Answer::refused();
    game.countStores(player);
    // Runs both for taking off and for replacing: swapping a piece of 5 imilit for one of 8 takes
    // 5 away here and adds 8 below. The old piece is given back before the erase, which makes worn
    // invalid.
    if (worn != officer->items.end()) {
        if (const GameItem* old = game.rules.tables.GetGameItemByID(worn->iid))
            wear(game.rules.effects(old->iid), *officer, -1);
        game.giveItem(player, worn->iid, 1);
        officer->items.erase(worn);
    }
    if (item > 0) {
        officer->items.push_back({record->eqpart, record->id});
        wear(game.rules.effects(record->iid), *officer, 1);
    }
    return {};
}

Answer speedUp(Game& game, Player& player, const GameItem& item, int64_t timer, int32_t count) {
    using enum item::Type;
    auto work = game.findWork(player, timer);
    if (!work || count < 1) return Answer::refused();
    const int32_t kind = work->timer->ttype;
    // AnySpeedUp suits every kind of work, the other three only their own. This is settled before
    // takeItem, so an unsuitable item is not used up.
    const bool fits = item.type == AnySpeedUp || (item.type == TrainingSpeedUp && kind == TimerTrain) ||
                      (item.type == ResearchSpeedUp && kind == TimerResearch) ||
                      (item.type == BuildingSpeedUp && kind == TimerBuild);
    if (!fits || !Game::takeItem(player, item.id, count)) return Answer::refused();
    // For these items iid is the number of seconds saved by each piece: 300 with a count of 2
    // moves the end forward by 600,000 milliseconds. The cast comes first so that the product is
    // worked out in 64 bits.
    work->timer->tftime -= int64_t(item.iid) * 1000 * count;
    // Work whose end now lies in the past is completed at once.
    if (work->timer->tftime <= game.now()) game.finishNow(player, *work);
    return {};
}

bool leaveForEurope(Game& game, Player& player) {
    const auto isOut = [&](const auto& troop) { return troop.second.player == player.id; };
    // One city that is already off the Newcomers map, or that has a fight going on, holds back the
    // whole move, as does any troop that is out.
    const auto stays = [&](const City* city) {
        return city->map != Game::Newcomers || game.fightAt(city->map, city->cell);
    };
    if (std::ranges::any_of(game.world.troops, isOut) || std::ranges::any_of(game.cities(player), stays))
        return false;
    for (City* city : game.cities(player)) {
        const int32_t place = game.landingPlace();
        if (place < 0) return false;
        game.moveCity(*city, Game::Europe, place);
    }
    // Dropped only after every city has moved, so a refused move leaves the StateNewbie timer in
    // place.
    std::erase_if(player.ptlist, [](const Timer& timer) {
        return timer.ttype == TimerState && timer.tpara1 == StateNewbie;
    });
    return true;
}

std::vector<int32_t> boxContents(const Game& game) {
    constexpr int Pieces = 2, Dearest = 600;
    std::vector<int32_t> all, given;
    // Items without a price, those above 600 and boxes themselves are left out, so a box never
    // yields another box.
    for (const auto& [id, item] : game.rules.tables.All<GameItem>())
        if (item.sellpr > 0 && item.sellpr <= Dearest && item.type != item::Box) all.push_back(id);
    // Draws without removing, so both pieces can be the same item. If nothing qualifies the list
    // stays empty.
    for (int i = 0; i < Pieces && !all.empty(); ++i) given.push_back(all[lrand48() % all.size()]);
    return given;
}

Answer use(Game& game, Player& player, const GameItem& item, City* city) {
    using enum item::Type;
    const int32_t pieces = item.type == ByTheHundred ? 100 : 1;
    // Types that have no effect here are turned away before takeItem, so they are not lost. A
    // crate also needs a city to be emptied into.
    const bool useful = item.type == Box || item.type == UsedUp || item.type == Crate ||
                        item.type == TransferOrder || item.type == Letter || item.type == ByTheHundred;
    if (!useful || (item.type == Crate && !city)) return Answer::refused();
    // Possession is tested before leaveForEurope, or a player without the order would be moved all
    // the same. The order itself is taken further down, so a failed move does not cost it.
    if (item.type == TransferOrder && (!player.items.contains(item.id) || !leaveForEurope(game, player)))
        return Answer::refused();
    if (!Game::takeItem(player, item.id, pieces)) return Answer::refused();
    Json::Value out;
    out["itemlist"] = Json::arrayValue;
    if (item.type == Box)
        for (int32_t given : boxContents(game)) {
            game.giveItem(player, given, 1);
            out["itemlist"].append(given);
        }
    if (item.type == Letter) // the letter goes to the mail, with what lay in it
        game.mail(player, gifts(item.name, words("letter"), boxContents(game)));
    // One bmoney for each piece taken, so 100 at a time.
    if (item.type == ByTheHundred) player.bmoney += pieces;
    if (item.type == UsedUp || item.type == Crate) game.give(player, city, game.rules.effects(item.iid));
    return out;
}

Answer useItem(Game& game, Player& player, JsonView body) {
    const int32_t screen = body["uiindex"].integer(), id = body["iindex"].integer();
    const GameItem* item = game.rules.tables.GetGameItemByID(id);
    City* city = game.city(player, body["cityid"].big());
    // Equipping is decided before the check for a missing item, because taking a piece off sends a
    // negative id that the table does not hold. The capital stands in for a missing city only in
    // use.
    return screen == then::ItemEquipped ? equip(game, player, id, body["ipara"].big())
           : !item                      ? Answer::refused()
           : screen == then::CityMoved  ? relocate(game, player, body)
           : body.has("timerid") ? speedUp(game, player, *item, body["timerid"].big(), body["inum"].integer())
                                 : use(game, player, *item, city ? city : game.city(player, player.uccid));
}

Answer sellItem(Game& game, Player& player, JsonView body) {
    const GameItem* item = game.rules.tables.GetGameItemByID(body["iindex"].integer());
    const int32_t count = body["inum"].integer();
    City* capital = game.city(player, player.uccid);
    // Without a capital nothing is sold, as the gold would have nowhere to go.
    if (!item || !capital || !Game::takeItem(player, item->id, count)) return Answer::refused();
    capital->stock.gold += double(item->sellpr) * count;
    return {};
}

Answer giftCode(Game& game, Player& player, JsonView body) {
    const std::string code = body["gn"].text();
    // The code is compared before the insert, so only a valid one is remembered. insert reports
    // false for a code the player has already used, which makes it good once.
    if (code != "WELCOME" || !player.gifts.insert(code).second) return Answer::refused();
    constexpr int SupplyChest = 300603;
    game.mail(player, gifts(words("gifttitle"), words("gift"), {SupplyChest}));
    return {};
}

// Shops: their goods change every day and for diamonds.

const GameGoldShop* goldShop(Game& game, const Player& player) {
    int level = 0;
    // The best Quartermaster among all the player's cities sets the level. The result is null if
    // the table has no shop for that level, so callers have to check it.
    for (const City* city : game.cities(player)) level = std::max(level, city->level(series::Quartermaster));
    return game.rules.tables.GetGameGoldShopByID(level);
}

void stockUp(const Game& game, const GameGoldShop& level, Shop& shop) {
    std::vector<int32_t> goods;
    // A higher level keeps the goods of all lower ones: level 3 draws from the lists of 1, 2 and
    // 3.
    for (const auto& [id, record] : game.rules.tables.All<GameGoldShop>())
        if (id <= level.id) goods.insert(goods.end(), record.itemadd.begin(), record.itemadd.end());
    shop.sl.clear();
    for (int i = 0; i < level.slot && !goods.empty(); ++i) {
        const size_t chosen = lrand48() % goods.size();
        // A slot is sold whole: of dear things it holds few, or no city's stores could pay for it.
        const int most =
            std::clamp(500 / std::max(1, game.rules.tables.GetGameItemByID(goods[chosen])->sellpr), 1, 5);
        // The number in the slot runs from 1 to most: a price of 120 allows up to 4, one of 700
        // only 1, and cheap goods stop at 5.
        shop.sl.push_back({goods[chosen], int32_t(1 + lrand48() % most)});
        // Taken out of the pool so that one entry fills one slot. Goods that several levels list
        // have several entries and can still come up again.
        goods.erase(goods.begin() + chosen);
    }
    shop.lut = game.now();
}

bool isFromBefore(const Game& game, const Player& player) {
    // An empty shop counts as old, which covers the first visit. Sold slots stay in the list, so a
    // shop that is bought out waits for the next day.
    return player.shop.sl.empty() || dayOf(player, game.now()) != dayOf(player, player.shop.lut);
}

Answer showGoldShop(Game& game, Player& player, JsonView) {
    const GameGoldShop* level = goldShop(game, player);
    Shop& shop = player.shop;
    if (level && isFromBefore(game, player)) {
        stockUp(game, *level, shop);
        // A new day's goods bring back the full number of refreshes; stockUp leaves uts alone, as
        // refreshGoldShop calls it too and counts there.
        shop.uts = 0;
    }
    return toJson(shop);
}

Answer refreshGoldShop(Game& game, Player& player, JsonView body) {
    const GameGoldShop* level = goldShop(game, player);
    // The day's free change goes first, so nobody pays to replace goods that were due to change
    // anyway.
    if (level && isFromBefore(game, player)) return showGoldShop(game, player, body); // for nothing
    // The level's limit plus tpara2 of a month card: 2 and 1 allow three refreshes, and the fourth
    // is refused when uts has reached 3.
    int64_t refreshes = level ? level->lref : 0;
    for (const Timer& timer : player.ptlist)
        if (timer.ttype == TimerMonthCard) refreshes += timer.tpara2;
    if (!level || player.shop.uts >= refreshes || !Game::payDiamonds(player, level->pref))
        return Answer::refused();
    stockUp(game, *level, player.shop);
    ++player.shop.uts;
    return toJson(player.shop);
}

Shop::Slot* slot(Shop& shop, JsonView body) {
    const int32_t number = body["si"].integer();
    // Slots are numbered from 1 in the request, so si 1 means sl[0]. The range is tested before
    // the list is read, and a sold slot counts as none.
    return number >= 1 && number <= int32_t(shop.sl.size()) && shop.sl[number - 1].skn > 0
               ? &shop.sl[number - 1]
               : nullptr;
}

Answer buyForGold(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    Shop::Slot* goods = slot(player.shop, body);
    const GameItem* item = goods ? game.rules.tables.GetGameItemByID(goods->ski) : nullptr;
    // The price covers the whole slot and comes out of the chosen city's stock, not the capital's.
    if (!city || !item || !Game::pay(*city, {.gold = double(formulas::depotPrice(item->sellpr, goods->skn))}))
        return Answer::refused();
    game.giveItem(player, item->id, goods->skn);
    // Marks the slot as sold but keeps it, so the numbers of the others do not shift. It follows
    // giveItem, which still needs the count.
    goods->skn = 0;
    return {};
}

Answer monthCard(Game& game, Player& player, JsonView) {
    const int64_t day = dayOf(player, game.now());
    const GameEmall* card = game.rules.tables.GetGameEmallByID(1);
    // One reward a day, and only while a month card timer is in ptlist. Comparing with >= also
    // refuses when the day number has not moved on.
    if (!card || player.dayReward >= day || !std::ranges::count(player.ptlist, TimerMonthCard, &Timer::ttype))
        return Answer::refused();
    player.dayReward = day;
    player.bmoney += card->diamondpd;
    return {};
}

Answer firstCharges(Game& game, Player& player, JsonView) {
    Json::Value out;
    out["psl"] = Json::arrayValue;
    for (const auto& [id, offer] : game.rules.tables.All<GameEmall>()) {
        if (offer.type != offer::DiamondPack) continue;
        Json::Value& line = out["psl"].append(Json::objectValue);
        line["pf"] = offer.diamond;
        // True once a pack of this size has been bought, so its doubling is spent. Offers of the
        // same size share that mark.
        line["pr"] = player.charged.contains(offer.diamond);
    }
    return out;
}

// A card that still runs is prolonged.
void issueCard(Game& game, Player& player, const GameEmall& offer) {
    auto card = std::ranges::find(player.ptlist, TimerMonthCard, &Timer::ttype);
    // A new card starts out ending now and gets its days from the line after the insert, the same
    // one that prolongs an old card: 5 days left and 30 more make 35.
    if (card == player.ptlist.end())
        card = player.ptlist.insert(card, {.timerid = game.world.newId(),
                                           .tbtime = game.now(),
                                           .tftime = game.now(),
                                           .ttype = TimerMonthCard,
                                           .tpara2 = 1}); // one more change of the gold shop's goods
    card->tftime += offer.date * Day;
}

// Nobody takes money here: what the host orders is booked as it comes, each order once. The first pack of a
// size counts twice.
Answer buyDiamonds(Game& game, Player& player, JsonView body) {
    const std::string order = input::filled(body["ctid"], 64);
    const GameEmall* offer = game.rules.tables.GetGameEmallByID(body["eid"].integer());
    Answer answer("ctid", order);
    // The order is entered last, so one that names an unknown or unsuitable offer is not marked as
    // used. A repeated order makes insert report false and books nothing.
    answer.good = offer && (offer->type == offer::DiamondPack || offer->type == offer::MonthCard) &&
                  player.orders.insert(order).second;
    if (!answer.good) return answer;
    // For packs, insert both checks and marks the size: the first pack of 100 gives 200 diamonds,
    // the next one 100.
    if (offer->type == offer::MonthCard)
        issueCard(game, player, *offer);
    else
        player.umoney += offer->diamond * (player.charged.insert(offer->diamond).second ? 2 : 1);
    return answer;
}

} // namespace

CommandTable shopCommands() {
    return {
        {cmd::BuyItem, buyItem},
        {cmd::UseItem, useItem},
        {cmd::SaleItem, sellItem},
        {cmd::GetGift, giftCode},
        {cmd::BuyMoney, buyDiamonds},
        {cmd::GoogleBilling, done},
        {cmd::RefreshFirstCharge, firstCharges},
        {cmd::GetMonthCardAward, monthCard},
        {cmd::GetGoldShopInfo, showGoldShop},
        {cmd::RefreshGoldShop, refreshGoldShop},
        {cmd::BuyGoldShopSKU, buyForGold},
    };
}

} // namespace server
