#pragma once

#include "game/ui/kit/PopUp.h"

// The notice that the capital has fallen.
class UI_LostCapital : public PopUp<UI_LostCapital> {
public:
    void onCapitalLost(); // it is still the current city
    void showmenu(int64_t cityId, const std::string& text);
    void update();
    void closemenu();

private:
    friend class Single<UI_LostCapital>;
    UI_LostCapital() : PopUp("ui_capitalfall.json", 6000) {}
    void initcontrols() override;
    void announce(const std::string& city, const std::string& words);

    View panel;
};
