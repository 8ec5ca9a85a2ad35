#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"

#include <cmath>

// The market: goods for bought diamonds, priced by ten thousand.
namespace server {
namespace {

constexpr int Lot = 10000;
enum Market : int32_t { Crop = 1, Steel = 2, Metal = 4, Oil = 8, Gold = 16, Own = 63 };

double Goods::*kindOf(int32_t restype) {
    switch (restype) {
    case Crop: return &Goods::crop;
    case Steel: return &Goods::steel;
    case Metal: return &Goods::metal;
    case Oil: return &Goods::oil;
    case Gold: return &Goods::gold;
    }
    return nullptr;
}

Answer offers(Game& game, Player& player, JsonView body) {
    const int32_t asked = body["restype"].integer();
    Json::Value out;
    out["self"] = asked == Own;
    out["tralist"] = Json::arrayValue;
    for (const auto& [id, offer] : game.world.offers) {
        const bool own = offer.seller == player.id;
        if (asked == Own ? !own : own || offer.restype != asked) continue;
        Json::Value& line = out["tralist"].append(Json::objectValue);
        line["tid"] = Json::Int64(id);
        line["restype"] = offer.restype;
        line["rescount"] = Json::Int64(offer.rescount / Lot);
        line["edate"] = Json::Int64(offer.edate);
        line["tprice"] = offer.tprice;
    }
    for (const char* price : {"cmp", "smp", "mmp", "omp"}) out[price] = 10.0;
    out["gmp"] = 20.0;
    return out;
}

Answer buy(Game& game, Player& player, JsonView body) {
    enum Reason { Gone = 1, TooDear, OwnOffer };
    auto found = game.world.offers.find(body["tid"].big());
    if (found == game.world.offers.end()) return Answer::refused("ecode", Gone);
    Offer offer = found->second;
    Player* seller = game.player(offer.seller);
    City* capital = game.city(player, player.uccid);
    const auto price = int64_t(std::ceil(offer.tprice * double(offer.rescount) / Lot));
    if (seller == &player) return Answer::refused("ecode", OwnOffer);
    if (!capital || player.umoney < price) return Answer::refused("ecode", TooDear);
    player.umoney -= price;
    if (seller) seller->umoney += price;
    capital->stock.*kindOf(offer.restype) += double(offer.rescount);
    game.world.offers.erase(found);
    offer.buyer = player.id;
    offer.edate = game.now();
    game.world.deals[offer.tid] = offer;
    return {"tid", Json::Int64(offer.tid)};
}

Answer sell(Game& game, Player& player, JsonView body) {
    City* capital = game.city(player, player.uccid);
    auto kind = kindOf(body["restype"].integer());
    const int64_t count = body["rescount"].big();
    const double price = body["tprice"].real();
    constexpr double Dearest = 1e6;
    if (!capital || !kind || count < Lot || count > 1'000'000'000 || !(price > 0 && price <= Dearest))
        return Answer::refused();
    Goods goods;
    goods.*kind = double(count);
    if (!Game::pay(*capital, goods)) return Answer::refused();
    const int64_t id = game.world.newId();
    game.world.offers[id] = {id, player.id, 0, body["restype"].integer(), count, price, game.now()};
    return {};
}

Answer withdraw(Game& game, Player& player, JsonView body) {
    auto found = game.world.offers.find(body["tid"].big());
    City* capital = game.city(player, player.uccid);
    if (found == game.world.offers.end() || found->second.seller != player.id || !capital)
        return Answer::refused();
    capital->stock.*kindOf(found->second.restype) += double(found->second.rescount);
    game.world.offers.erase(found);
    return {};
}

Answer deals(Game& game, Player&, JsonView body) {
    Json::Value out;
    out["tralist"] = Json::arrayValue;
    auto nick = [&](int64_t id) {
        const Player* player = game.player(id);
        return player ? player->unick : "";
    };
    for (const auto& [id, deal] : game.world.deals) {
        if (deal.edate < body["btime"].big() || deal.edate > body["etime"].big()) continue;
        Json::Value& line = out["tralist"].append(Json::objectValue);
        line["edate"] = Json::Int64(deal.edate);
        line["rescount"] = Json::Int64(deal.rescount);
        line["restype"] = deal.restype;
        line["tprice"] = deal.tprice;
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
