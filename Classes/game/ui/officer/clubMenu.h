#pragma once

#include "game/ui/kit/Screen.h"

#include <array>
#include <map>

// The older club: a card for each officer, and three drinks that grow dearer through the day. UI_Club has
// taken its place, and its answers.
class clubMenu : public Single<clubMenu>, public Screen {
public:
    // Diamonds, after so many of the same kind that day.
    struct DrinkCost {
        int32_t time = 0, drink1 = 0, drink2 = 0, drink3 = 0;
    };

    void showclubmenu();
    void closeclubmenu() { unload(); }
    void showlefttime();

    void OnRefreshData();
    void OnRefreshClubOfficer();
    // `talks`: officer to the OfficerEvent that he says. `texts`: officer to the two words that go into it.
    void OnDrink(int, int, const std::map<int64_t, int32_t>& talks,
                 const std::map<int64_t, std::array<std::string, 2>>& texts);
    void OnOfficerEvent() {}

private:
    friend class Single<clubMenu>;
    clubMenu();
    void initcontrols() override;
    void insertCostlist(const DrinkCost& cost) { costs[cost.time] = cost; }
    int costOf(int drink) const;
    static int64_t lefttime(int drink); // when it is free again, in seconds of the clock
    void DoHireOfficer(int cardTag) const;

    std::map<int32_t, DrinkCost> costs;
    Rows cards;
    std::vector<int64_t> officers; // by card
};
