#pragma once

#include "game/ui/kit/Screen.h"

#include <cstdint>
#include <initializer_list>

class UserCity;

// A sheet that slides out from under the resource bar, with the figures of one good.
class HUDResourceBlock {
public:
    void bind(View model, const char* name, float x);
    void SlideDown();
    void SlideUp();
    View button() const { return sheet.optional(6); } // trade or tax

protected:
    void fill(std::initializer_list<int64_t> numbers) const; // the labels from 1 on
    void markFull(int64_t stock, int64_t room) const;

    View sheet;

private:
    void SetPosition(float x);

    View window;
    bool isDown = false;
};

// Steel, oil or metal.
class HUDResourceBlockGeneral : public HUDResourceBlock {
public:
    void setTotal(int64_t stock) const { sheet[1].text(stock); }
    void setMax(int64_t room) const { sheet[2].text(room); }
    void setProduce(int64_t hourly) const { sheet[3].text(hourly); }
    void show(int64_t stock, int64_t room, int64_t hourly) const;
};

class HUDResourceBlockCrop : public HUDResourceBlock {
public:
    void show(const UserCity& city, int64_t room, int64_t hourly) const;
};

class HUDResourceBlockGold : public HUDResourceBlock {
public:
    void show(const UserCity& city, int64_t room) const;
};

class HUDResourceBlockPopulation : public HUDResourceBlock {
public:
    void show(const UserCity& city) const;

private:
    void setTend(int64_t change) const;
    void setSupportTend(const UserCity& city) const;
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
    void onSliderChanged(int percent) { SetRate(percent); }
    void TouchTaxChangeApplyButton() const;
    void TouchTaxChangeInput(eng::Widget* sender, int event);

    View panel;
    int rate = 0;
};

// The economy of the current city, a sheet for each good and one for the people.
class HUDResourceBlockLayer : public Single<HUDResourceBlockLayer>, public Screen {
public:
    void ShowCropBlock() { showOnly(&crop); }
    void ShowSteelBlock() { showOnly(&steel); }
    void ShowOilBlock() { showOnly(&oil); }
    void ShowMetalBlock() { showOnly(&metal); }
    void ShowGoldBlock() { showOnly(&gold); }
    void ShowPopulationBlock() { showOnly(&population); }
    void HideAll();
    void RefreshInformation();

    HUDResourceTaxChangeDialogue tax;

private:
    friend class Single<HUDResourceBlockLayer>;
    HUDResourceBlockLayer() : Screen("ui_hud_resource_block.json", 2100) {}
    void initcontrols() override;
    void showOnly(const HUDResourceBlock* block); // null: none
    void TouchLayout() { HideAll(); }
    void TouchTaxChangeButton() const { tax.setVisible(true); }
    void TouchTradeButton();

    HUDResourceBlockCrop crop;
    HUDResourceBlockGeneral steel, oil, metal;
    HUDResourceBlockGold gold;
    HUDResourceBlockPopulation population;
};
