/*
 * Holds the table of functions that open to a newcomer, and opens them. The player's help
 * information remembers what is open, so open tells the news and shows the way to a building only
 * the first time.
 */
#include "game/ui/tutorial/functions.h"

#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Reward.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/steps.h"

namespace function {

// A function may have several rows, one for each button it brings. Research has the TechCenter
// with a building and the Campaign without one, so opening it shows the way once, to the
// Laboratory. Headquarters has a building but level 0: the way there is shown, though its level
// doesn't open the function.
static constexpr Way ways[] = {
    {Mining, HUD::Mining, "dismantle", "ipad_t_collect"},
    {Items, 0, "item", "ipad_t_item"},
    {War, 0, "war", "ipad_t_battle"},
    {Groups, HUD::Group, "Legion", "ipad_t_guild", series::Embassy, 1, step::GroupButton},
    {TradeAndPolicies, HUD::Trade, "trade", "ipad_t_trade"},
    {TradeAndPolicies, HUD::Policies, "policy", "ipad_t_policy"},
    {SeveralCities, HUD::Cities, "city", "ipad_t_city"},
    {CityWall, HUD::Wall, "citydefence", "ipad_t_citydefence", series::Wall, 2, step::WallButton},
    {Training, HUD::ArmyFactory, "train", "ipa_t_train", series::ArmsFactory, 1, step::FactoryButton},
    {Research, HUD::TechCenter, "research", "ipad_t_research", series::Laboratory, 1, step::ResearchButton},
    {Research, HUD::Campaign, "war", "ipad_t_battle"},
    {Officers, HUD::Headquarters, "officer", "ipad_t_officer", series::Headquarters, 0,
     step::HeadquartersButton},
    {Club, HUD::Club, "bar", "ipad_t_bar", series::Club, 1, step::ClubButton},
    {Quartermaster, HUD::GoldShop, "Arms", "ipad_t_arms", series::Quartermaster, 1,
     step::QuartermasterButton}};

// The table is static, so the span stays valid for as long as the program runs.
std::span<const Way> all() { return ways; }

void open(Function function) {
    // The function's value is its key in the same help information that keeps the tutorial steps
    // by number, so a function and a step must not share a number.
    if (self().checkHelpInfo(function)) return;
    // Recorded before the news is shown, so a further call for the same function ends at the check
    // above.
    self().addHelpInfo(function);
    UI_Reward::getInstance()->ShowFunctionByHelpId(function);
    // Rows with series 0 have no building to lead to. For Items, for example, only the news
    // appears.
    for (const Way& way : ways)
        if (way.function == function && way.series) HUD::getInstance()->showWayTo(way.series);
}

} // namespace function
