#pragma once

#include "game/ui/kit/Screen.h"
#include "game/ui/kit/Single.h"

#include <array>
#include <cstdint>
#include <string>

class UserCity;
namespace eng {
class Slider;
}

// A sheet that slides out from under the resource bar, with the figures of one good.
class HUDResourceBlock {
public:
    void bind(eng::Widget* root, const char* model, const char* name, float x);
    void SlideDown();
    void SlideUp();
    void write(int label, const std::string& text) const;
    void write(int label, int64_t number) const { write(label, std::to_string(number)); }
    eng::Widget* button() const; // trade or tax, null where there is none

private:
    void SetPosition(float x);

    eng::Widget *window = nullptr, *sheet = nullptr;
    bool isDown = false;
};

// Where the player sets the tax of the current city.
class HUDResourceTaxChangeDialogue {
public:
    void bind(eng::Widget* panel);
    void setVisible(bool visible) const;
    bool isShown() const;
    void SetRate(int percent) const;
    void OnLabelChanged() const; // the number pad is done with the rate

private:
    void TouchTaxChangeApplyButton() const;
    void TouchTaxChangeInput(eng::Widget* sender, int event) const;

    eng::Widget* panel = nullptr;
    eng::Slider* slider = nullptr;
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
