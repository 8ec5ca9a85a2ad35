#pragma once

#include "game/ui/kit/PopUp.h"

#include <cstdint>
#include <functional>

struct _timer;

// Shortens a running timer, by the player's items or by his diamonds.
class UI_SpeedUp : public PopUp<UI_SpeedUp> {
public:
    enum Accelerate_Type { Building = 1, Research, Army, Defence, OtherBuilding };

    // `onPaid` sends the opener's request to finish the timer; answers name `caller`, the opener's number.
    void ShowMenu(int kind, const _timer& timer, std::function<void()> onPaid, int caller);
    void RefreshItems();
    void OnAccByItem(bool success);
    void OnChoosedItemAmountChanged(); // by the number pad
    void Update();                     // every second
    void CloseMenu();                  // in a moment
    void CloseMenuNow();

private:
    friend class Single<UI_SpeedUp>;
    UI_SpeedUp() : PopUp(&UI_SpeedUp::CloseMenuNow, "ui_speedup.json", 9000) {}
    void initcontrols() override;
    void ShowMenu(int kind, int64_t left, int64_t total, int64_t timerId);
    void InitShow();
    void touchitem(int item, View cell);
    void typeAmount();
    void useItems();
    void payDiamonds();
    void OnCostSure();

    static int64_t GetItemDecTime(int item); // seconds
    static int GetItemCountByID(int item);   // that the player has

    void RefreshTime();
    void ShowCost();
    int mostOf(int item) const; // as many as the player has, and no more than the work can use
    void ShowItemByID(int id);
    void ShowChoosedItem();
    void setAmount(int amount);
    int64_t saved() const;             // seconds that the chosen items take off
    int percentOf(int64_t time) const; // of the whole work

    void PlayExtraLoadingBarAnimation();
    bool ExtraLoadingBarAnimationLoop(int target); // a step; false at the target
    void showExtra(int percent);
    void flash(bool on);
    void PlayCurLoadingBarAnimation(int target);
    bool CurLoadingBarAnimationLoop(int target); // false once the bar is there
    void finishCurLoadingBar();
    void step(std::function<bool()> more); // a hundred times a second while there is more

    View panel, items, progress, bar, extra;
    Rows cells;

    int kind = 0, caller = 0;
    int64_t left = 0, total = 0, timerId = 0; // seconds
    int64_t end = 0;                          // on the server's clock
    int64_t ordered = 0; // that the items take off whose use was ordered; others may be chosen by its answer
    int chosenItem = -1, amount = 0, most = 0, cost = 0;
    int barPercent = 0, extraPercent = 0; // as shown
    std::function<void()> onPaid;
    bool busy = false;   // a bar moves
    bool closed = false; // goes in a moment
};
