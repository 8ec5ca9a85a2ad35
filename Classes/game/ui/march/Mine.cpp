/*
 * Works out what a mined land holds ready: the gain since its timer's time, less what was robbed.
 */
#include "game/ui/march/Mine.h"

#include "game/data/UserGrid.h"
#include "game/data/formulas/land.h"
#include "game/ui/kit/kit.h"

#include <algorithm>

// A mine's timer ends when its count began, and says how much robbers have taken since.
std::optional<Mine> Mine::on(int cell, int64_t cityId) {
    const UserCity* city = store().GetUserCityByID(cityId);
    const UserGrid* grid = store().GetUserGridByID(cell);
    if (!city || !grid) return {};
    const auto timer = std::ranges::find_if(city->timerList, [=](const _timer& each) {
        // A timer without a finish time doesn't count as mining.
        return each.kind == TimerMine && each.para1 == cell && each.finish;
    });
    if (timer == city->timerList.end()) return {};
    const int64_t seconds = rules().serverTime() - timer->finish / 1000;
    const int64_t gain = formulas::mined(*tables().GetGameGridInfoByType(grid->type), grid->level, seconds);
    // With 500 mined and 120 robbed, 380 wait; if more was robbed than mined, it stops at 0.
    return Mine{.waiting = std::max<int64_t>(gain - timer->para3, 0), .robbed = timer->para3};
}
