#pragma once

#include <cstdint>
#include <vector>

class QV7GameDataSys;

namespace formulas {

// All that a city lives on. Ids are those of the tables.
struct Household {
    std::vector<int32_t> buildings{};
    std::vector<int32_t> techs{};        // that work in the city
    std::vector<int32_t> policies{};     // in effect
    std::vector<int32_t> famousCities{}; // that its commander's group holds
    int32_t growthTech = 0;              // of that group
    int32_t mayorSkill = 0;
    int32_t rear = 0;   // of the best officer with a post here
    int32_t levels = 0; // of all officers who are paid here
    int32_t cells = 0;  // that the commander holds anywhere
    int32_t tax = 0, support = 0;
    double free = 0; // people without work
};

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
