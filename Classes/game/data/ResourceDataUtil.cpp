/*
 * Hands out figures of the city economy that UI_DataSimulate works out, cast to whole numbers,
 * which drops any fraction. Functions with several results ask for the economy once and fill them
 * all from that one answer.
 */
#include "game/data/ResourceDataUtil.h"

#include "game/data/RuleInputs.h"

// The city is dereferenced here, so callers must not pass null.
static formulas::CityEconomy economyOf(const UserCity* city) {
    return UI_DataSimulate::getInstance()->economyOf(*city);
}

int64_t ResourceDataUtil::CalcCropConsumeRate(const UserCity* city) { return 0; }
int64_t ResourceDataUtil::CalcCityTotalTaxes(const UserCity* city) { return int64_t(economyOf(city).taxes); }
int64_t ResourceDataUtil::CalcCityTotalSalary(const UserCity* city) {
    return int64_t(economyOf(city).salaries);
}
// The room is the number of people that the city can hold, not how many live there.
int64_t ResourceDataUtil::CalcCityMaxPopulation(const UserCity* city) {
    return int64_t(economyOf(city).room);
}

void ResourceDataUtil::CalcResourceProduceRate(const UserCity* city, int64_t& crop, int64_t& steel,
                                               int64_t& oil, int64_t& metal) {
    const formulas::CityEconomy economy = economyOf(city);
    crop = int64_t(economy.crop.hourly);
    steel = int64_t(economy.steel.hourly);
    oil = int64_t(economy.oil.hourly);
    metal = int64_t(economy.metal.hourly);
}

// These are storage limits, not stocks. Gold has one too, though it has no rate in
// CalcResourceProduceRate.
void ResourceDataUtil::CalcCityMaxResource(const UserCity* city, int64_t& crop, int64_t& steel, int64_t& oil,
                                           int64_t& metal, int64_t& gold) {
    const formulas::CityEconomy economy = economyOf(city);
    crop = int64_t(economy.crop.room);
    steel = int64_t(economy.steel.room);
    oil = int64_t(economy.oil.room);
    metal = int64_t(economy.metal.room);
    gold = int64_t(economy.gold.room);
}
