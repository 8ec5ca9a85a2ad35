#include "server/world/market.h"

#include "game/data/formulas/market.h"

#include <algorithm>
#include <ranges>

namespace server::market {

using namespace formulas;

double Goods::*goodsOf(int32_t ware) {
    switch (ware) {
    case WareCrop: return &Goods::crop;
    case WareSteel: return &Goods::steel;
    case WareMetal: return &Goods::metal;
    case WareOil: return &Goods::oil;
    case WareGold: return &Goods::gold;
    }
    return nullptr;
}

// The mean of the last ten deals; the price at which the market opened stands for those that are missing. It
// never leaves what could be asked at the opening: two players could drive it anywhere by deals of their own.
double middlePrice(const World& world, int32_t ware) {
    constexpr int Counted = 10;
    const double opening = ware == WareGold ? 20 : 10;
    double sum = 0;
    int found = 0;
    for (const auto& [id, deal] : world.deals | std::views::reverse) {
        if (deal.restype != ware) continue;
        sum += deal.tprice;
        if (++found == Counted) break;
    }
    const double mean = std::round((sum + opening * (Counted - found)) / Counted * 100) / 100;
    return std::clamp(mean, askingPrice(opening, -PriceSteps), askingPrice(opening, PriceSteps));
}

// With some steps to spare: the middle may have moved since the seller saw it.
bool mayAsk(const World& world, int32_t ware, double price) {
    constexpr int Steps = PriceSteps + 3;
    const double middle = middlePrice(world, ware);
    return price >= askingPrice(middle, -Steps) && price <= askingPrice(middle, Steps);
}

void offer(Game& game, const Player& seller, int32_t ware, int64_t count, double price) {
    constexpr int64_t ThreeDays = 3 * 86'400'000; // of the real clock: other players need time to see it
    const int64_t id = game.world.newId();
    game.world.offers[id] = {id, seller.id, 0, ware, count, price, game.now() + ThreeDays};
    constexpr double TimeToNotice = 600; // seconds
    if (!seller.standIn && price <= middlePrice(game.world, ware) * (1 + PriceError))
        game.world.offers[id].wanted = game.now() + game.rules.scaled(TimeToNotice);
}

bool buy(Game& game, Player& buyer, int64_t offer) {
    Offer deal = game.world.offers.at(offer);
    City* capital = game.city(buyer, buyer.uccid);
    const int64_t lots = deal.rescount / Lot, price = buyerPays(lots, deal.tprice);
    if (!capital || buyer.umoney < price) return false;
    buyer.umoney -= price;
    capital->stock.*goodsOf(deal.restype) += double(deal.rescount);
    if (Player* seller = game.player(deal.seller)) seller->umoney += sellerGets(lots, deal.tprice);
    game.world.offers.erase(offer);

    constexpr size_t Remembered = 1000;
    deal.buyer = buyer.id;
    deal.edate = game.now();
    game.world.deals[game.world.newId()] = deal; // in the order of their closing
    if (game.world.deals.size() > Remembered) game.world.deals.erase(game.world.deals.begin());
    return true;
}

// They take turns, and have the diamonds for it.
void takeFairOffers(Game& game) {
    std::vector<int64_t> due;
    for (auto& [id, offer] : game.world.offers)
        if (offer.wanted && offer.wanted <= game.now()) {
            offer.wanted = 0;
            due.push_back(id);
        }
    if (due.empty()) return;
    std::vector<Player*> buyers;
    for (auto& [id, player] : game.world.players)
        if (player.standIn && game.world.cities.contains(player.uccid)) buyers.push_back(&player);
    if (buyers.empty()) return;
    for (const int64_t id : due) {
        const Offer& offer = game.world.offers.at(id);
        Player& buyer = *buyers[size_t(id) % buyers.size()];
        buyer.umoney = std::max(buyer.umoney, buyerPays(offer.rescount / Lot, offer.tprice));
        buy(game, buyer, id);
    }
}

} // namespace server::market
