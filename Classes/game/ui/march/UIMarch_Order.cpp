/*
 * Checks a finished plan and sends the troop off. touchmclimage brings the road and figures up to
 * date, tests them with canAfford, then goes to confirm for a new march or confirmRemarch for a
 * troop in camp. Both paths hand DoTroopMove a route from the road, and an empty route ends in
 * SearchRoadError instead.
 */
#include "game/ui/march/UIMarch.h"

#include "game/data/UserGrid.h"
#include "game/data/UserTroop.h"
#include "game/map/SearchRoad.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_Guide.h"

using namespace eng::act;

// A blink may cut into an earlier one, so that is stopped and the widget made opaque before the
// new one starts.
static void blink(View widget, int count = 1) {
    widget->stop();
    widget->setOpacity(255);
    widget->play(times(count, seq({fadeOut(0.2f), fadeIn(0.2f)})));
}

// More than the checks' numbers can say is more than any city has.
static int32_t capped(int64_t amount) { return int32_t(std::min<int64_t>(amount, INT32_MAX)); }

// At step 68 of the guide no troop is sent; the menu closes and the guide goes on. Otherwise the
// road is searched before the recount, which takes its distance from it.
void UIMarch::touchmclimage() {
    constexpr int RobLesson = 68;
    if (errand == formulas::Rob && UI_Guide::getInstance()->getguideid() == RobLesson) {
        UI_Commonbg::getInstance()->closemenu(false);
        say(msg::MarchBegun);
        UI_Guide::getInstance()->finishguide();
        return HUD::getInstance()->doinguidemode();
    }
    road.searchAgainIfNone();
    onlabelchanged();
    if (!canAfford()) return pointAtFigures();
    remarching ? confirmRemarch() : confirm();
}

// The advice ends with a word on a refused march, which stays until the plan is changed.
void UIMarch::pointAtFigures() const {
    advice.as<eng::ScrollView>()->toBottom(0.3f);
    blink(figures);
}

// The first check that fails ends the test. Oil is looked at first for a spy and crop first for
// the rest. The load limit holds for each march, the army limit only for a new one.
bool UIMarch::canAfford() const {
    const auto hasCrop = [this] { return rules().cropcheck(capped(costs.crop)); };
    const auto hasOil = [this] { return rules().oilcheck(capped(costs.oil)); };
    if (errand == formulas::Spy ? !hasOil() || !hasCrop() : !hasCrop() || !hasOil()) return false;
    // For a new march the costs take up room too: 900 loaded and 150 for the way are too much for
    // a capacity of 1000.
    if (carried().sum() > capacity) {
        say(msg::LoadTooHeavy);
        return false;
    }
    return remarching || rules().checkmaxarmy(buildarmylist(force), armyLimit);
}

void UIMarch::confirm() {
    // A conquest by a flying force is not sent from here: it is refused at an NPC city, and
    // elsewhere the player is asked first.
    if (errand == formulas::Conquer && flies())
        return tables().GetGameNpcCityByID(selectedGrid) ? say(msg::AircraftCannotConquer, Information)
                                                         : say(msg::AskOnlyAircraft, Question);
    if (road.route(flies()).empty()) return SearchRoadError(road);
    // Too small a garrison for a famous city sends nothing and only makes a part of the panel
    // blink.
    if (errand == formulas::Dispatch && famousCityOn(selectedGrid) &&
        formulas::people(tables(), force) < formulas::LeastFamousGarrison)
        return blink(panel[72], 3);
    send();
}

// The panel may have closed before the question is answered.
void UIMarch::onDoSureOnlyFlightMarch() {
    if (isShown()) send();
}

// A famous city turns the errand into its town kind, but only in the troop that is sent; the
// errand member stays as chosen.
void UIMarch::send() {
    if (!currentCity() || !selected()) return;
    const bool toFamousCity = famousCityOn(selectedGrid);
    const int kind = toFamousCity && errand == formulas::Conquer    ? formulas::ConquerTown
                     : toFamousCity && errand == formulas::Dispatch ? formulas::DispatchTown
                                                                    : errand;
    const UserTroop troop = createtroop(kind, currentCity()->region);
    hub().DoTroopMove(&troop, road.route(flies()), currentCityId(), relationTo(*selected()), comesHome());
}

// The crop travels with what the way costs, the oil without.
UserTroop UIMarch::createtroop(int kind, int mapId) const {
    UserTroop troop = newTroop(kind, force, mapId);
    // The elements of officers fill the three fields in order; any other number of them would not
    // compile.
    std::tie(troop.officer1, troop.officer2, troop.officer3) = std::tuple_cat(officers);
    // With 500 crop loaded and 120 for the way this is 620, while loaded oil stays 500 and its
    // cost goes into oilCost alone.
    troop.crop = carried().crop;
    troop.steel = cargo.steel;
    troop.oil = cargo.oil;
    troop.metal = cargo.metal;
    troop.gold = cargo.gold;
    troop.cropCost = capped(costs.crop);
    troop.oilCost = capped(costs.oil);
    troop.speed = int32_t(costs.speed);
    return troop;
}

bool UIMarch::comesHome() const { return option.shown() && option[1].as<eng::CheckBox>()->selected(); }

// A lack of crop stops the march once, then warnedOfCrop lets the next touch through. A lack of
// oil stops it each time.
void UIMarch::confirmRemarch() {
    constexpr int FromTheTroop = 2;
    if (!campedTroop() || !selected()) return;
    if (!warnedOfCrop && !rules().marchcropcheck(capped(costs.crop), FromTheTroop, cargo.crop)) {
        warnedOfCrop = true;
        return pointAtFigures();
    }
    if (costs.oil > cargo.oil) {
        say(msg::TroopLacksOil);
        return pointAtFigures();
    }
    if (road.route(flies()).empty()) return SearchRoadError(road);
    // The errand is written into a copy, so the stored troop keeps its own action.
    UserTroop troop = *campedTroop();
    troop.action = errand;
    hub().DoTroopMove(&troop, road.route(flies()), troop.cityId, relationTo(*selected()), comesHome());
}

// An error other than these three is passed over without a message, but the mask is lifted in
// every case.
void UIMarch::SearchRoadError(const MarchRoad& road) {
    const int error = road.error();
    if (error == SearchRoad::NoLink) say(msg::RegionsNotJoined);
    if (error == SearchRoad::NoRoad) say(msg::NoWay);
    if (error == SearchRoad::LinkBlocked)
        say(msg::PassBlocked, Notice,
            UI_Warning::getInstance()->getWarningText(msg::PassBlocked) + " " + cellText(road.pass()));
    UI_Mask::getInstance()->hidemask(1);
}
