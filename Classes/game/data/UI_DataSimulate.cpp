/*
 * Replays a city's stores and free population between two reports of the server. A stock getter
 * goes through countCurrent, which has countOn bring the current city up to date and then reads
 * one stock. countOn writes its result back into the city, together with the time and the
 * fractions left over, so the next call continues from there.
 */
#include "game/data/UI_DataSimulate.h"

#include "engine/core/clock.h"
#include "game/data/DataCalls.h"
#include "game/data/RuleInputs.h"

using namespace inputs;

UI_DataSimulate* UI_DataSimulate::getInstance() {
    static UI_DataSimulate instance;
    return &instance;
}

// The offset is local time minus server time: at local second 1000 with an offset of 30 the server
// is at 970, and a finish of 1000500 ms leaves 30 seconds.
int64_t UI_DataSimulate::serverTime() { return eng::clk::sec() - dataCalls.timeOffset(); }
int64_t UI_DataSimulate::remainingSeconds(int64_t finish) { return finish / 1000 - serverTime(); }

formulas::CityEconomy UI_DataSimulate::economyOf(const UserCity& city) const {
    return formulas::economyOf(tables(), householdOf(city));
}

void UI_DataSimulate::countOn(UserCity& city) const {
    constexpr double Hour = 3600'000;
    const int64_t now = eng::clk::ms(), since = city.counted;
    // Set before the early return, so a first count or a clock set back changes no stock and just
    // starts a new span.
    city.counted = now;
    if (!since || now <= since) return; // the player may have set his clock back
    const double hours = double(now - since) / Hour;
    const formulas::CityEconomy economy = economyOf(city);
    double* part = city.parts.data();
    // The stocks are whole numbers, so the fraction waits in city.parts. If 100 and a part of 0.6
    // grow to 103.9, the stock becomes 103 and the part 0.9; without it, frequent calls would lose
    // slow growth.
    const auto keep = [&](auto& whole, auto&& change) {
        const double held = change(double(whole) + *part);
        whole = std::remove_reference_t<decltype(whole)>(held);
        *part++ = held - double(whole);
    };
    const auto fill = [&](int64_t& stock, const formulas::CityEconomy::Store& store) {
        keep(stock, [&](double held) { return store.after(hours, held); });
    };
    // Each call takes the next slot of city.parts, so this order, with free population last, must
    // stay fixed.
    fill(city.crop, economy.crop);
    fill(city.steel, economy.steel);
    fill(city.oil, economy.oil);
    fill(city.metal, economy.metal);
    fill(city.gold, economy.gold);
    keep(city.freePopulation, [&](double free) { return economy.freeAfter(hours, free); });
}

int64_t UI_DataSimulate::countCurrent(int64_t UserCity::*stock) const {
    auto city = currentCity();
    if (!city) return 0;
    countOn(*city);
    return city->*stock;
}

int64_t UI_DataSimulate::countcitycurrentcrop() { return countCurrent(&UserCity::crop); }
int64_t UI_DataSimulate::countcitycurrentsteel() { return countCurrent(&UserCity::steel); }
int64_t UI_DataSimulate::countcitycurrentoil() { return countCurrent(&UserCity::oil); }
int64_t UI_DataSimulate::countcitycurrentmetal() { return countCurrent(&UserCity::metal); }
int64_t UI_DataSimulate::countcitycurrentgold() { return countCurrent(&UserCity::gold); }
