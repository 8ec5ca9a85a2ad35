#pragma once

#include "game/fight/model/InvestResultReport.h"
#include "game/fight/model/ReplayReport.h"

#include <memory>

class JsonView;

// The bodies of the fight server's answers as records. What is missing reads as 0, false or nothing.
namespace fight {

// `clockAhead`: seconds to add to the server's times.
std::shared_ptr<FightReport> readOpening(JsonView body, int64_t clockAhead);
Turninfo readTurn(JsonView body);

std::shared_ptr<ReplayReport> readBattleReport(JsonView body); // a QuestReport when it is the campaign's
std::shared_ptr<InvestResultReport> readSpyReport(JsonView body);
std::shared_ptr<ReplayReport> readResult(JsonView body); // without turns
void readReplay(JsonView body, ReplayReport& report);    // in place of the officers and turns it has

} // namespace fight
