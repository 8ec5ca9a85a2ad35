/*
 * Works out what a planned march needs and can carry, and writes the figures into the panel.
 * onlabelchanged runs the recounts in a chain, where later steps read what earlier ones left in
 * costs, way and capacity. The cargo member leaves out the costs of the way for a new march;
 * carried adds them and carry takes them off.
 */
#include "game/ui/march/UIMarch.h"

#include "game/data/UserTroop.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/kit.h"

static eng::Color plainOrShort(bool fits) { return fits ? eng::Color{255, 255, 255} : ShortColor; }

// A spy errand flies whatever the force is.
bool UIMarch::flies() const { return errand == formulas::Spy || formulas::flies(tables(), force); }

// A troop in camp is backed by its home city, not by the current one. If no city is found the
// backing is empty.
formulas::Backing UIMarch::backing() {
    const UserCity* home = campedTroop() ? store().GetUserCityByID(campedTroop()->cityId) : currentCity();
    if (!home) return {};
    formulas::Backing support = backingOf(*home, officers);
    support.depots = road.depots();
    return support;
}

// Keep this order: speed and distance give the time, time gives the crop, distance gives the oil,
// and both costs enter the load. The army limit is not renewed here.
void UIMarch::onlabelchanged() {
    if (!isShown()) return;
    advice.as<eng::ScrollView>()->toTop();
    recountmarchspeed();
    recountmarchdistance();
    recountmarchtime();
    recountmarchoilcost();
    recountmarchcropcost();
    recountmarchcapacity();
}

void UIMarch::recountmarcharmymax() {
    armyLimit = formulas::armyLimit(tables(), backing());
    figures[6].text("/" + std::to_string(armyLimit));
}

void UIMarch::recountmarchspeed() { costs.speed = formulas::marchSpeed(tables(), backing(), force); }

void UIMarch::recountmarchdistance() { way = road.way(flies()); }

void UIMarch::recountmarchtime() {
    costs.seconds = formulas::marchSeconds(way, costs.speed);
    figures[3].text(durationText(int64_t(costs.seconds)));
}

void UIMarch::recountmarchoilcost() {
    costs.oil = formulas::marchOil(tables(), backing(), force, way);
    figures[5].text(costs.oil);
    const int64_t people = formulas::people(tables(), force);
    figures[1].text(people).color(plainOrShort(people <= armyLimit));
}

void UIMarch::recountmarchcropcost() {
    costs.crop = formulas::marchCrop(tables(), backing(), force, costs.seconds);
    figures[4].text(costs.crop);
    // The crop is dropped, not trimmed: with 1000 in the city, 800 loaded and 300 for the way, the
    // load becomes 0.
    if (!remarching && currentCity() && currentCity()->crop < cargo.crop + costs.crop) cargo.crop = 0;
}

void UIMarch::recountmarchcapacity() {
    capacity = formulas::capacity(tables(), backing(), force);
    figures[7].text(carried().sum()).color(plainOrShort(carried().sum() <= capacity));
    figures[8].text("/" + std::to_string(capacity));
}

// A troop in camp pays its way from what it has.
UIMarch::Cargo UIMarch::carried() const {
    if (remarching) return cargo;
    return {cargo.crop + costs.crop, cargo.steel, cargo.oil + costs.oil, cargo.metal, cargo.gold};
}

// Expects a load that includes the costs: 500 crop with 120 for the way stores 380, and 100 stores
// 0.
void UIMarch::carry(Cargo withCosts) {
    cargo = withCosts;
    cargo.crop = std::max<int64_t>(cargo.crop - costs.crop, 0);
    cargo.oil = std::max<int64_t>(cargo.oil - costs.oil, 0);
    onlabelchanged();
}
