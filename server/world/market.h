#pragma once
#include "server/world/Game.h"

// Offers and deals. A ware is one of the five goods as the market numbers them.
namespace server::market {

double Goods::*goodsOf(int32_t ware); // null for a number that names none
double middlePrice(const World& world, int32_t ware);
bool mayAsk(const World& world, int32_t ware, double price);

// The goods have left the seller's stores already.
void offer(Game& game, const Player& seller, int32_t ware, int64_t count, double price);
// False when the buyer can't pay.
bool buy(Game& game, Player& buyer, int64_t offer);
// The world's own commanders buy what costs no more than the middle price, a while after it was offered.
void takeFairOffers(Game& game);

} // namespace server::market
