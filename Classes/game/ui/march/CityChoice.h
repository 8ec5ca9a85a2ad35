#pragma once

#include "game/ui/kit/Screen.h"

class UserCity;

// A pop-up about one of the player's cities, with a list that unfolds to choose another.
class CityChoice : public Screen {
public:
    int64_t chosenCity = 0;

protected:
    explicit CityChoice(const char* layout) : Screen(layout, 6000) {}
    void initcontrols() override;
    void offer(int64_t first, const std::function<bool(const UserCity&)>& listed);
    void showWait(int64_t seconds) const;
    virtual void onChosen() = 0;
    virtual void confirm() = 0;

    View panel;

private:
    void touchcityitem(int64_t cityId);

    Rows cities;
};
