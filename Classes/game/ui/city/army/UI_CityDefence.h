#pragma once

#include "game/ui/kit/Screen.h"

#include <cstdint>
#include <vector>

// Which units meet a raid, and in which order. The list is the server's: it is changed here and sent back
// when the player leaves the page, or the game.
class UI_CityDefence : public Single<UI_CityDefence>, public Screen {
public:
    void ShowMenu();
    void OnGetCityDefence(const std::vector<int>& armies);
    void askIfUnknown(); // the line that was to bring it may have broken
    void leaveGame();
    void HideMenu();
    void CloseMenu();

private:
    friend class Single<UI_CityDefence>;
    UI_CityDefence() : Screen("ui_citydefence.json", 3001) {}
    void initcontrols() override;
    void TouchWait(int unit);    // one of those below
    void TouchDefence(int unit); // one of the chosen
    void AddDefence(int unit);
    void DelDefence(int unit) { std::erase(chosen, unit); }
    void ClearDefence() { change({}); }
    void change(std::vector<int> units);
    void forget();
    void save();
    void showList();

    Rows row, candidates;
    std::vector<int> chosen;
    int64_t cityId = 0;
    bool known = false; // from the server or the player; else `chosen` says nothing
};
