// Questions about the player's state.
#include "engine/core/clock.h"
#include "engine/core/store.h"
#include "game/data/DataCalls.h"
#include "game/data/GridType.h"
#include "game/data/RuleInputs.h"
#include "game/data/UserGrid.h"
#include "game/data/UserIntelligence.h"
#include "game/data/cells.h"
#include "game/data/formulas/works.h"

#include <algorithm>

using namespace inputs;

static const _timer* monthCard() {
    return playerTimer([](auto& timer) { return timer.kind == TimerMonthCard; });
}

// The finish is in milliseconds and is cut to whole seconds before the comparison: 10,999 becomes
// 10, so the answer turns false once the clock reads 10. No such timer also gives false.
bool UI_DataSimulate::CheckIsInNewbie() const {
    auto timer = playerTimer([](auto& t) { return t.kind == TimerState && t.para1 == StateNewbie; });
    return timer && timer->finish / 1000 > eng::clk::sec(); // on the device's clock, as the server grants it
}

// Finding the timer is not enough, its finish must still lie ahead.
bool UI_DataSimulate::CheckHasMonthCard() const {
    auto card = monthCard();
    return card && remainingSeconds(card->finish) > 0;
}

bool UI_DataSimulate::CheckHasGetMonthCard() const {
    // Without a card there is nothing to collect, which counts as already taken.
    if (!monthCard()) return true;
    // The player's id begins the key, so players on one device keep separate dates: id 42 reads
    // "42LastGetMonthTime".
    std::string key = std::to_string(self().getPlayerID()) + "LastGetMonthTime";
    tm taken = eng::clk::local(eng::store::getInt(key.c_str()));
    tm today = eng::clk::local(serverTime());
    // Days are compared, not spans of 24 hours. Taken on 31 December and asked on 1 January, the
    // year test fails and the answer is false.
    return taken.tm_year >= today.tm_year && taken.tm_yday >= today.tm_yday;
}

int32_t UI_DataSimulate::GetPlayerAddGoldShopRefreshTimes() const {
    int32_t times = 0;
    // Several cards add up: para2 of 3 and 5 gives 8.
    for (auto& timer : self().timerList)
        if (timer.kind == TimerMonthCard) times += int32_t(timer.para2);
    return times;
}

int64_t UI_DataSimulate::GetMoveCityCD(int64_t cityId) const {
    auto timer = playerTimer(
        [&](auto& t) { return t.kind == TimerState && t.para1 == StateCityMoved && t.para2 == cityId; });
    return timer ? remainingSeconds(timer->finish) : 0;
}

int32_t UI_DataSimulate::GetCityBuildListNum() const { return formulas::worksAtOnce(activePolicies()); }

bool UI_DataSimulate::checkcitytechcenterisresearching() const {
    // Both iterators below must come from one list, so the result is held in a local.
    auto timers = self().getTechTimerList();
    return std::any_of(timers.begin(), timers.end(), [](auto& timer) {
        // para2 names the city, so research going on in another city does not count.
        return timer.kind == TimerResearch && timer.para2 == self().currentCityId;
    });
}

bool UI_DataSimulate::isSelfHegemony() const { return policyActive(13); }
bool UI_DataSimulate::isSelfIsolated() const { return policyActive(15); }

// Takes null as "no", so lookups can be passed in unchecked.
static bool isCityOrBase(const UserGrid* grid) {
    return grid && (grid->type == ground::City || grid->type == ground::Base);
}

bool UI_DataSimulate::CheckCityNearby(int32_t cell) const {
    // A cell's id is x + y * width, so these steps reach the neighbours in the row and the column.
    // Diagonal cells do not count here, unlike in CheckGridIsBelongToCity.
    for (int32_t step : {1, -1, MapWidth, -MapWidth})
        if (isCityOrBase(store().GetUserGridByID(cell + step))) return true;
    return false;
}

bool UI_DataSimulate::CheckGridIsBelongToCity(int32_t cell) const {
    auto grid = store().GetUserGridByID(cell);
    if (!grid || grid->belong == 0) return false;
    int32_t row = dataCalls.mapWidth();
    // All eight neighbours: with a row of 600, cell 1205 looks at 604 to 606, 1204, 1206 and 1804
    // to 1806.
    for (int32_t step : {1, -1, row, -row, row + 1, row - 1, -row + 1, -row - 1}) {
        auto city = store().GetUserGridByID(cell + step);
        // Either link is enough, the same holding city or the same owner.
        if (isCityOrBase(city) && (city->belong == grid->belong || city->ownerId == grid->ownerId))
            return true;
    }
    return false;
}

// Gives the first fight in the map's order. The store keeps ownership, so the pointer is good only
// while the entry stays there.
static const UserIntelligence* fightAt(int32_t cell) {
    for (auto& [id, entry] : store().GetIntelMap())
        if (entry->targetCell == cell && entry->isFight()) return entry.get();
    return nullptr;
}

bool UI_DataSimulate::CheckGridHasFight(int32_t cell) const { return fightAt(cell); }

int64_t UI_DataSimulate::GetFightIDByGridID(int32_t cell) const {
    auto fight = fightAt(cell);
    // The fight's id is subjectId, not the id of the feed entry; 0 means no fight.
    return fight ? fight->subjectId : 0;
}

bool UI_DataSimulate::CheckIsCityConquerFight(int64_t fightId) const {
    // No fight, like one absent from the feed, counts as a city fight. Only a known entry whose
    // cell is no city, or has no grid, gives false.
    if (fightId == 0) return true;
    for (auto& [id, entry] : store().GetIntelMap()) {
        if (entry->subjectId != fightId) continue;
        auto grid = store().GetUserGridByID(entry->targetCell);
        return grid && grid->type == ground::City;
    }
    return true;
}

int64_t UI_DataSimulate::GetBuildingUniqueIDbySeries(int32_t series) const {
    if (auto city = currentCity())
        for (auto& own : city->buildingList) {
            auto building = tables().GetGameBuildingByID(own.id); // none while it is first built
            // The series comes from the building table here, not from the id as in
            // UserBuilding::series.
            if (building && building->series == series) return own.uniqueId;
        }
    return 0;
}

std::string UI_DataSimulate::GetMapImageByType(int32_t type) {
    static const std::map<int32_t, const char*> pictures = {
        {2, "plain1.png"},       {9, "plain1.png"},  {4, "almine5.png"},
        {5, "farm6.png"},        {6, "mine1.png"},   {16, "swamp3.png"},
        {23, "traincross1.png"}, {24, "cross1.png"}, {28, "forest16.png"}};
    auto found = pictures.find(type);
    // An unknown type gives a single space, not an empty string, so a test with empty() will not
    // catch it.
    return found == pictures.end() ? " " : found->second;
}
