#pragma once

#include "game/fight/scene/Armies.h"
#include "game/ui/kit/Screen.h"

// What every battle shows, live, replayed or scripted: the line, its armies and the panels.
class BattleScreen : public Screen {
public:
    inline static eng::UiLayer* layer = nullptr; // of all battles and their results; hidden while none shows

    float getPositionInView(int position) const { return panel.scale.x(position); }
    float getDistanceInView(int length) const { return panel.scale.length(length); }

    BattleLine line;
    fight::CU_Mainpanel panel;
    fight::Armies armies{panel};

protected:
    BattleScreen() : Screen("ui_combat_field.json", 0) {}

    void buildView(); // anew, in place of the head-up display
    void removeView();

private:
    eng::UiLayer* stage() const override { return layer; }
    void initcontrols() override;
};
