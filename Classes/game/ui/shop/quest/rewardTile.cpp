/*
 * Turns an influence record into a list of rewards and draws each on a tile. rewardsOf() builds
 * the list in display order, and showRewardTile() picks the picture by the reward's kind.
 */
#include "game/ui/shop/quest/rewardTile.h"

#include "game/data/vocabulary.h"
#include "game/ui/figures/item.h"
#include "game/ui/figures/unit.h"

// Tags of the tile's children, counted from 1.
enum { Frame = 1, Glow, Picture, Mark, Amount };

std::vector<Reward> rewardsOf(int influence) {
    const GameInfluence* gives = tables().GetGameInfluenceByID(influence);
    if (!gives) return {};
    const auto good = [](UI_Reward::Good which, int amount) {
        return Reward{Reward::Resource, which, amount};
    };
    std::vector<Reward> all = {
        good(UI_Reward::Crop, gives->crop),         good(UI_Reward::Steel, gives->steel),
        good(UI_Reward::Oil, gives->oil),           good(UI_Reward::Metal, gives->metal),
        good(UI_Reward::Gold, gives->gold),         good(UI_Reward::Diamond, gives->money),
        {Reward::Army, gives->iarmy, gives->ianum}, good(UI_Reward::Honour, gives->ihonor),
        good(UI_Reward::Favour, gives->icc),        good(UI_Reward::Population, gives->cpeople),
        {Reward::Item, gives->iitem, gives->iinum}};
    // The list above has a fixed set of entries, so those that give nothing are taken out here: an
    // army with ianum 0 goes, and so does an item with id 0.
    std::erase_if(all, [](const Reward& reward) { return !reward.id || !reward.amount; });
    return all;
}

void showRewardPicture(View tile, const std::string& picture, int amount) {
    tile[Picture].picture(picture);
    tile[Amount].text(amount);
}

void showRewardTile(View tile, const Reward& reward) {
    if (reward.kind == Reward::Item)
        showItem({.picture = tile[Picture],
                  .frame = tile[Frame],
                  .glow = tile[Glow],
                  .mark = tile[Mark],
                  .count = tile[Amount]},
                 reward.id, reward.amount);
    else if (reward.kind == Reward::Army)
        showRewardPicture(tile, unitIcon(reward.id + self().getPlayerFaction()), reward.amount);
    else
        showRewardPicture(tile, UI_Reward::iconOf(reward.id), reward.amount);
}
