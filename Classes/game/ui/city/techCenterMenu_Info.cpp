// The page of the selected technology, and the orders given there.
#include "game/data/kinds.h"
#include "game/ui/city/techCenterMenu.h"

#include "game/data/formulas/haste.h"
#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/city/UI_SpeedUp.h"
#include "game/ui/figures/needs.h"
#include "game/ui/kit/kit.h"

namespace {

// Those without a number count on from the one before: Currency is 2, Cost 3, Clock 4 and Time 7.
enum Tag { About = 1, Currency, Cost, Clock, Name = 6, Time, Order = 400, Cancel = 500 };

// Worked out anew from the time left at each call, so the price shown follows the clock when
// update() calls showHaste.
int priceOfHaste(const _timer& research) {
    return formulas::hastePrice(formulas::Work::Research, rules().remainingSeconds(research.finish));
}

// An earlier level of the technology itself bears its name, so the level is said.
std::vector<Need> needsWithLevels(const GameBuilding& technology) {
    std::vector<Need> needs = needsOf(technology);
    // Walks the two lists side by side, so it counts on needsOf putting the dependencies first and
    // in the order of `bdep`. If 20103 needs 20102 of the same name, that need also gets the text
    // of level 2.
    for (size_t i = 0; const int32_t id : technology.bdep) {
        Need& need = needs[i++];
        if (need.text == technology.bname) need.text += " " + levelText(id % 100);
    }
    return needs;
}

void becomeSource() { UI_Accelerator::getInstance()->source = UI_Accelerator::FromTechnologyCentre; }

} // namespace

void techCenterMenu::showinfopage() {
    const GameBuilding* technology = tables().GetGameBuildingByID(selected);
    const UserCity* city = currentCity();
    if (!technology || !city) return;
    const TechTree::State state = stateOf(selected);
    const bool open = state == TechTree::Open, running = state == TechTree::Running;
    // The technology's column must not lie beyond the centre's level: at level 3, column 4 is out
    // of reach.
    const bool reached = TechTree::columnOf(*technology) <= centre % 100;
    const bool busy = rules().checkcitytechcenterisresearching();

    info["#icon"].picture(technology->bimage);
    info[Name].text(technology->bname);
    info[About].text(technology->bdesc);
    // Needs and price are listed only for a technology that can still be started; otherwise an
    // empty list clears the rows.
    needs.renew(open ? needsWithLevels(*technology) : std::vector<Need>(),
                [](View row, const Need& need) { need.write(row, row[1]); });
    goods.renew(open ? priceOf(*technology, *city) : std::vector<Need>(),
                [](View cell, const Need& need) { need.write(cell, cell[1]); });
    for (const View& part : {goods.list, info[Currency], info[Cost], info[Clock], info[Time]})
        part.show(open || running);
    // The dereference holds because stateOf answers Running only when researchOf has found a
    // timer.
    running ? showHaste(*researchOf(selected)) : showPrice(*technology);

    info["#running"].show(running);
    info["#known"].show(state == TechTree::Known);
    info["#busy"].show(open && reached && busy);
    info[Cancel].show(running);
    // Shown for a running research, to speed it up, or for one that could start now: open, within
    // reach and with the centre idle. A city of type Base never shows it. The button's children 1
    // and 2 are its two faces.
    info[Order].show((running || (open && reached && !busy)) && city->type != city::Base);
    info[Order][1].show(!running);
    info[Order][2].show(running);
}

void techCenterMenu::showPrice(const GameBuilding& technology) const {
    // Counts on showinfopage having made sure that there is a current city.
    const Need gold{"ui_hud/hud_gold.png", std::to_string(technology.bcgold),
                    currentCity()->gold >= technology.bcgold};
    gold.write(info[Currency], info[Cost]);
    info[Time].text(durationText(int64_t(rules().countreserchtime(technology.bid))));
}

void techCenterMenu::showHaste(const _timer& research) const {
    const int price = priceOfHaste(research);
    // A price of 0 is written as "free".
    const Need diamonds{"ui_hud/hud_diamond.png", price ? std::to_string(price) : text("tech", "free"),
                        self().getPlayerMoney() >= price};
    diamonds.write(info[Currency], info[Cost]);
    info[Time].text(durationText(rules().remainingSeconds(research.finish)));
}

void techCenterMenu::researchtech() {
    const GameBuilding* wanted = tables().GetGameBuildingByID(selected);
    // The checks run from the dependencies to the gold and stop at the first that fails; nothing
    // is ordered unless all of them pass.
    if (!wanted || !rules().researchdependencecheck(wanted->bdep) || !rules().cropcheck(wanted->bccrop) ||
        !rules().steelcheck(wanted->bcsteel) || !rules().oilcheck(wanted->bcoil) ||
        !rules().metalcheck(wanted->bcmetal) || !rules().goldcheck(wanted->bcgold))
        return;
    // The id is copied into the order because resetselectblock sets `selected` to 0 right after.
    order([city = currentCityId(), id = selected] { return hub().DoBuildTech(city, id); });
    resetselectblock();
}

void techCenterMenu::speedUp(const _timer& research) const {
    // What costs nothing is ordered at once, without the dialog.
    if (!priceOfHaste(research)) return DiamondConfirmCallback(research);
    // The callback holds its own copy of the timer, so it doesn't depend on the caller's, which is
    // gone by the time the player confirms.
    UI_SpeedUp::getInstance()->ShowMenu(
        UI_SpeedUp::Research, research, [=] { DiamondConfirmCallback(research); }, then::ResearchWork);
}

void techCenterMenu::DiamondConfirmCallback(const _timer& research) {
    becomeSource();
    order([=] { return hub().DoAccelerateTimer(research.id, 0, research.para2, TimerResearch); });
}

void techCenterMenu::DoCancel(int technology) {
    // Looked up only now, after the player's answer: the research may have ended while the
    // question stood, and then there is nothing to cancel.
    const auto research = researchOf(technology);
    if (!research) return;
    becomeSource();
    order([id = research->id] { return hub().DoCancleTime(id); });
}
