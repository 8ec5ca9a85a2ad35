#pragma once

#include "game/ui/kit/Screen.h"

#include <array>
#include <cstdint>
#include <string>

class UserCity;

// A sheet that slides out from under the resource bar, with the figures of one good.
class HUDResourceBlock {
public:
    void bind(View model, const char* name, float x);
    void SlideDown();
    void SlideUp();
    View operator[](int label) const { return sheet[label]; }
    View button() const { return sheet.optional(6); } // trade or tax

private:
    void SetPosition(float x);

    View window, sheet;
    bool isDown = false;
};

// Where the player sets the tax of the current city.
class HUDResourceTaxChangeDialogue {
public:
    void bind(View panel);
    void setVisible(bool visible) const { panel.show(visible); }
    bool isShown() const { return panel.shown(); }
    void SetRate(int percent);
    void OnLabelChanged() { SetRate(rate); } // the number pad is done with the rate

private:
    void TouchTaxChangeApplyButton() const;
    void TouchTaxChangeInput(eng::Widget* sender, int event);

    View panel;
    int rate = 0;
};

// The economy of the current city, a sheet for each good and one for the people.
class HUDResourceBlockLayer : public Single<HUDResourceBlockLayer>, public Screen {
public:
    void ShowCropBlock() { showOnly(Crop); }
    void ShowSteelBlock() { showOnly(Steel); }
    void ShowOilBlock() { showOnly(Oil); }
    void ShowMetalBlock() { showOnly(Metal); }
    void ShowGoldBlock() { showOnly(Gold); }
    void ShowPopulationBlock() { showOnly(Population); }
    void HideAll();
    void RefreshInformation();

    HUDResourceTaxChangeDialogue tax;

private:
    enum Good { Crop, Steel, Oil, Metal, Gold, Population, None };

    friend class Single<HUDResourceBlockLayer>;
    HUDResourceBlockLayer() : Screen("ui_hud_resource_block.json", 2100) {}
    void initcontrols() override;
    void showOnly(Good good);
    void showPeople(const UserCity& city) const;

    std::array<HUDResourceBlock, None> blocks;
};
