#pragma once

#include "game/fight/model/FightReport.h"

struct InvestArmyinfo {
    int army = 0;
    std::string count; // as the scouts put it
};

// What scouts have seen. -1 stands for what they haven't.
class InvestResultReport : public FightReport {
public:
    InvestResultReport() : FightReport(Spy) {}

    int spiedX = -1, spiedY = -1, spiedWeather = -1;
    std::vector<InvestArmyinfo> armies;
    std::vector<InvestArmyinfo> defences; // no server fills it
    std::vector<int> buildings, technologies;
    std::vector<int> officerLevels, officerStars; // in step: military, rear, wisdom, as far as there are any
    ReportAmounts amounts;
    int64_t population = -1;
    int support = -1;
    std::string note;
};
