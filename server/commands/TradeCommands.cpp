/*
 * Lists, makes, buys and takes back market offers, which live in game.world.offers under their id.
 * sell takes the goods out of the capital's stock before the offer exists, so from then on the
 * offer holds them, until market::buy deals with it or withdraw puts them back. deals only reads
 * the log of finished trades.
 */
#include "server/commands/Commands.h"
#include "server/world/market.h"

#include "game/data/formulas/market.h"
#include "game/data/refusals.h"

#include <algorithm>
#include <ranges>

// The market: goods of the capital for bought diamonds.
namespace server {
namespace {

using namespace formulas;

// The count comes separately because offers shows it in lots, while deals passes on the recorded
// figure.
Json::Value lineOf(const Offer& offer, int64_t count) {
    Json::Value line;
    line["restype"] = offer.restype;
    line["rescount"] = Json::Int64(count);
    line["edate"] = Json::Int64(offer.edate);
    line["tprice"] = offer.tprice;
    return line;
}

// An offer that has run out is seen only by its seller, until he takes the goods back.
Answer offers(Game& game, Player& player, JsonView body) {
    const int32_t asked = body["restype"].integer();
    Json::Value out;
    out["self"] = asked == OwnOffers;
    out["tralist"] = Json::arrayValue;
    for (const auto& [id, offer] : game.world.offers) {
        const bool own = offer.seller == player.id;
        // When OwnOffers is asked for, ownership alone decides; when a ware is asked for, the
        // player's own are left out. append returns the line stored in the list, so tid is set
        // there and not on a copy.
        if (asked == OwnOffers ? own : !own && offer.restype == asked && offer.edate > game.now())
            out["tralist"].append(lineOf(offer, offer.rescount / Lot))["tid"] = Json::Int64(id);
    }
    for (const auto& [key, ware] : {std::pair("cmp", WareCrop),
                                    {"smp", WareSteel},
                                    {"mmp", WareMetal},
                                    {"omp", WareOil},
                                    {"gmp", WareGold}})
        out[key] = market::middlePrice(game.world, ware);
    return out;
}

Answer buy(Game& game, Player& player, JsonView body) {
    const int64_t id = body["tid"].big();
    auto offer = game.world.offers.find(id);
    // An offer whose edate equals the present moment has ended, just as in the list that offers
    // sends.
    if (offer == game.world.offers.end() || offer->second.edate <= game.now())
        return Answer::refused("ecode", refusal::OfferGone);
    if (offer->second.seller == player.id) return Answer::refused("ecode", refusal::OwnOffer);
    if (!market::buy(game, player, id)) return Answer::refused("ecode", refusal::OfferTooDear);
    return {"tid", Json::Int64(id)};
}

Answer sell(Game& game, Player& player, JsonView body) {
    constexpr int MostOffers = 100;
    City* capital = game.city(player, player.uccid);
    const int32_t ware = body["restype"].integer();
    const int64_t count = body["rescount"].big();
    const double price = body["tprice"].real();
    const auto kind = market::goodsOf(ware);
    // Only whole lots are taken: with a Lot of 1000, 2500 would be refused and 3000 accepted. The
    // limit on offers also counts those that have run out, since they stay in the map until
    // withdrawn.
    if (!capital || !kind || count < Lot || count % Lot || !market::mayAsk(game.world, ware, price) ||
        std::ranges::count(game.world.offers | std::views::values, player.id, &Offer::seller) >= MostOffers)
        return Answer::refused();
    Goods goods;
    // goodsOf gives a pointer to a member of Goods, tested for null above, so one line serves
    // whichever ware was chosen.
    goods.*kind = double(count);
    if (!Game::pay(*capital, goods)) return Answer::refused();
    market::offer(game, player, ware, count, price);
    return {};
}

Answer withdraw(Game& game, Player& player, JsonView body) {
    auto found = game.world.offers.find(body["tid"].big());
    City* capital = game.city(player, player.uccid);
    if (found == game.world.offers.end() || found->second.seller != player.id || !capital)
        return Answer::refused();
    // The goods go to the present capital, even if another city paid for them. They must be booked
    // before the erase, which makes found invalid.
    capital->stock.*market::goodsOf(found->second.restype) += double(found->second.rescount);
    game.world.offers.erase(found);
    return {};
}

// The player's own, the newest first. The game names the span in whole seconds.
Answer deals(Game& game, Player& player, JsonView body) {
    Json::Value out;
    out["tralist"] = Json::arrayValue;
    auto nick = [&](int64_t id) {
        const Player* trader = game.player(id);
        return trader ? trader->unick : "";
    };
    for (const auto& [id, deal] : game.world.deals | std::views::reverse) {
        if (deal.seller != player.id && deal.buyer != player.id) continue;
        // The start is compared in milliseconds, the end in seconds: a deal at 5,400 still counts
        // for an etime of 5,000, as both fall in second 5.
        if (deal.edate < body["btime"].big() || deal.edate / 1000 > body["etime"].big() / 1000) continue;
        Json::Value& line = out["tralist"].append(lineOf(deal, deal.rescount));
        line["sname"] = nick(deal.seller);
        line["bname"] = nick(deal.buyer);
    }
    return out;
}

} // namespace

CommandTable tradeCommands() {
    return {
        {cmd::RefreshTradeInfo, offers}, {cmd::DealTrade, buy},         {cmd::NewTrade, sell},
        {cmd::CancelTrade, withdraw},    {cmd::RefreshTradeLog, deals},
    };
}

} // namespace server
