#pragma once

#include "game/data/formulas/household.h"

class QV7GameDataSys;

namespace formulas {

struct CityEconomy {
    struct Store {
        double hourly = 0, room = 0; // what comes in, and what it holds when it is full
        double after(double hours, double held) const;
    };

    Store crop, steel, oil, metal, gold; // of gold comes in what the salaries leave
    double taxes = 0, salaries = 0;
    double employed = 0, room = 0; // people
    double wanted = 0;             // of them, with the support that there is
    double growth = 0;             // an hour; they leave when more are here than that

    double freeAfter(double hours, double free) const;
};

// Those who work in these buildings.
int64_t employedIn(const QV7GameDataSys& tables, const std::vector<int32_t>& buildings);
CityEconomy economyOf(const QV7GameDataSys& tables, const Household& city);

} // namespace formulas
