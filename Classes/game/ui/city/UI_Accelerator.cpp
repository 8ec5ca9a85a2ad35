/*
 * Shows what the next level of a building needs and costs, and starts it either in the normal way
 * or at once for diamonds. showupgradelayout sets nextId, from which the time, the price and the
 * cells are worked out. Both buttons pass mayUpgrade first; then upgrade and finishNow call
 * buildupgrade in UI_City with false or true and close the panel. refresh and renew keep an open
 * panel up to date.
 */
#include "game/ui/city/UI_Accelerator.h"

#include "game/data/formulas/haste.h"
#include "game/data/kinds.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/figures/needs.h"
#include "game/ui/kit/kit.h"

enum { UpgradeButton = 4, FinishButton = 8 };

void UI_Accelerator::initcontrols() {
    panel = ui[10000];
    content = panel[1000];
    content[6].onTap([this] { closemenu(); });
    content[UpgradeButton].onTap([this] { upgrade(); });
    content[FinishButton].onTap([this] { finishNow(); });
}

void UI_Accelerator::showupgradelayout(int buildingId) {
    const GameBuilding* next = tables().GetGameBuildingByID(buildingId + 1);
    unload();
    if (!next || !currentCity() || !show()) return;
    // Set before showHaste and showCells, which both read it.
    nextId = next->bid;
    content[1].picture("building/1-" + std::to_string(next->series) + ".png");
    content[2].text(nameOf(*next));
    content[3].text(next->bdesc);
    showHaste();
    cells = Rows(content[100], content["100/#cell"], 1);
    showCells();
    // Once per loaded layout and after showCells: it counts the cells and adds to the present
    // size, so a second call would stretch the panel again.
    makeRoom();
    UI_Commonbg::show3rdmenubg(panel).onTap([this] { closemenu(); });
}

void UI_Accelerator::showHaste() {
    const auto buildTime = int64_t(rules().countbuildtime(nextId));
    content[7].text(durationText(buildTime));
    price = formulas::hastePrice(formulas::Work::Building, buildTime);
    const View button = content[FinishButton];
    button[2].text(price).color(isTooDear() ? ShortColor : eng::Color::Yellow).show(price > 0);
    button[1].show(price == 0); // "free"
}

bool UI_Accelerator::isTooDear() const { return price > self().getPlayerMoney(); }

void UI_Accelerator::showCells() {
    // Expects nextId to name an existing record and a current city to be there.
    const GameBuilding& next = *tables().GetGameBuildingByID(nextId);
    const UserCity& city = *currentCity();
    showNeeds(cells, 101, city.type == city::Base ? std::vector<Need>() : needsOf(next), priceOf(next, city));
}

// The panel is as high as its cells make it.
void UI_Accelerator::makeRoom() {
    const View model = content["100/#cell"];
    // Two cells stand in a row, and an odd one takes a row of its own: 5 cells make (5 + 1) / 2 =
    // 3 rows.
    const float more = (model->size().h + model->apart().y) * float((cells.size() + 1) / 2);
    panel->setSize({panel->size().w, panel->size().h + more});
    panel->setPos(panel->pos() + eng::Point{0, more / 2});
    for (const View& button : {content[UpgradeButton], content[FinishButton]})
        button->setPos(button->pos() - eng::Point{0, more});
}

View UI_Accelerator::getupgradebutton() const { return ui ? content[UpgradeButton] : View(); }

void UI_Accelerator::closemenu() {
    // Without an open panel the selection in UI_City must stay as it is.
    if (!isLoaded()) return;
    unload();
    UI_City::getInstance()->selectedBuilding = nullptr;
}

void UI_Accelerator::refresh() {
    if (!isLoaded()) return;
    const UserBuilding* building = UI_City::getInstance()->getmanagebuilding();
    // Opened for building 1203, nextId is 1204; once the building itself is 1204, 1205 no longer
    // matches and the panel closes.
    if (!building || building->id + 1 != nextId) return closemenu();
    showHaste();
    showCells();
}

void UI_Accelerator::renew() {
    if (currentCity()) showCells();
}

// Stops at the first thing that is missing, so the player hears one reason at a time.
bool UI_Accelerator::mayUpgrade() const {
    const GameBuilding* next = tables().GetGameBuildingByID(nextId);
    if (!next || !currentCity()) return false;
    const auto cost = [&](Resource_Type resource) { return rules().getBuildResourceCost(next, resource); };
    if (!rules().cropcheck(cost(ResCrop)) || !rules().steelcheck(cost(ResSteel)) ||
        !rules().oilcheck(cost(ResOil)) || !rules().metalcheck(cost(ResMetal)))
        return false;
    if (currentCity()->type == city::Town && !rules().upgradedependencecheck(next->bdep)) return false;
    // blv is the level to be reached: a protected player can still go to 3, but not to 4.
    if (next->series == series::Government && next->blv >= 4 && rules().CheckIsInNewbie())
        return say(msg::GovernmentLimitWhileProtected), false;
    if (next->series == series::Club && next->blv > 5) return say(msg::HighestClub), false;
    return true;
}

void UI_Accelerator::upgrade() {
    if (!mayUpgrade()) return;
    UI_City::getInstance()->buildupgrade(false);
    closemenu();
}

void UI_Accelerator::finishNow() {
    if (!mayUpgrade()) return;
    if (!rules().CheckCityBuildList()) return closemenu(); // before he agrees to the price
    // The price on the screen, kept because showHaste overwrites it.
    const int read = price;
    showHaste(); // a policy may have run out
    if (isTooDear()) return say(msg::NoDiamonds, Question);
    if (price == 0) return DiamondConfirmCallback();
    if (price > read && !UI_Setting::getInstance()->GetUseMoneyNeedCheck()) return; // he reads it here first
    const auto pay = [this, agreed = price] {
        showHaste();
        // Time may have passed at the question, so the price is worked out anew; the same or a
        // lower one is covered by the agreement.
        if (price <= agreed) return DiamondConfirmCallback();
        // finishNow takes `price` for what the player has read. If he agreed to 20 and it is now
        // 25, it starts from 20, finds the rise and does not charge 25 unasked.
        price = agreed;
        finishNow();
    };
    UI_DiamondConfirm::getInstance()->showConfirm(pay, price);
}

void UI_Accelerator::DiamondConfirmCallback() {
    UI_City::getInstance()->buildupgrade(true);
    closemenu();
}
