#pragma once

#include "game/ui/kit/Screen.h"

#include <array>

struct GamePolicy;

// Policies: effects that the player puts in force for some hours, one at a time.
class UI_Policy : public Single<UI_Policy>, public Screen {
public:
    void showmenubytype(int type); // 1 to 5
    void showPage(int type);       // the same, in the frame that is open
    void onrefreshtimer();
    void update(); // every second
    void DoUseAfterBuy();
    void DoCancelPolicy();
    void closemenu();
    void touchreturn(eng::Widget* sender, int event); // for a button that leads to the town hall

    // What the answers are about.
    int chosenPolicy = 0;
    int currentPolicy = 0;     // the one last asked to end
    bool usesAfterBuy = false; // hours are being bought for the chosen one

private:
    friend class Single<UI_Policy>;
    UI_Policy() : Screen("ui_policy.json", 5000) {}
    void initcontrols() override;
    View card(size_t slot) const { return panel[200 + 100 * int(slot)]; }
    void showcontainerbytype(int type);
    void touchchoose(int id);
    void showchoosepolicybyid(int id);
    void showchoosetimebyid(int id) const; // its hours, and what can be done with it
    void showcurrentpolicybyid(int id, int64_t finish) const;
    void setHours(int hours);
    void showState() const;
    void showCard(View card, int id) const;
    int hoursToBuy(const GamePolicy& policy) const;
    void use();
    void DiamondConfirmCallback(int missing); // hours

    View panel, hoursPanel, actions;
    Tabs tabs;
    std::array<int, 3> shown{}; // the policies on the cards
    int hours = 0;
};
