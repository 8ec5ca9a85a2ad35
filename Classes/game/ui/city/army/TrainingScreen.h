#pragma once

#include "game/ui/kit/Screen.h"

#include <cstdint>

struct _timer;
struct GameArmy;

// What the arms factory and the wall have in common: the kinds of units to the left, the chosen one with its
// price to the right, and at the foot what the building trains and what waits.
class TrainingScreen : public Screen {
public:
    void update(); // every second, also while closed
    void renew();  // every second while open: what can be had by now
    View guideWidget(const std::string& step) const;

    // For a page that opens below the chosen tile's row.
    void itemsanimation(bool down) const;
    void SetAllItemTouchEnable(bool enabled = true) const;
    void SetAllItemTouchNotEnable() const { SetAllItemTouchEnable(false); }

protected:
    // How the two differ in numbers.
    struct Kind {
        int firstUnit, units;     // the class of the first, and how many follow it
        int32_t GameArmy::*takes; // of the room
        int source, speedUp, screen;
    };
    TrainingScreen(const char* layout, Kind kind) : Screen(layout, 3000), kind(kind) {}

    virtual void showBuilding() = 0;  // how large it is
    virtual int64_t room() const = 0; // free people, or space on the wall
    virtual bool CheckCurrentBuilding(const GameArmy& unit) const { return true; }
    virtual std::vector<int64_t> buildingsFor(const GameArmy& unit) const = 0; // that take the order
    virtual void showUnitTile(View tile, int unit) const {}
    virtual void tileTouched(View tile) {}
    virtual void tick() {}
    virtual void callback_guide() const {} // the numbered tutorial goes on

    void initcontrolls();
    void refresh();
    void showtrainpage();
    void CheckAllTrainDependence();
    void recounttimeandresources() const;
    const _timer* trainingIn(int64_t building) const;

    View page, info, running, trainButton;
    Rows tiles;
    int64_t managed = 0; // the building's unique id
    int count = 0;       // to be trained

private:
    void initinfocontrolls();
    void showlistpage();
    void choose(int unit); // 0: none
    bool canTrain(const GameArmy& unit) const;
    static bool lacksResearch(const GameArmy& unit); // a larger building won't help

    void callback_showinfopage();            // of the chosen unit
    void callback_showdeps() const;          // the button trains, or leads to what the unit needs
    void showinfopage(const GameArmy* unit); // null empties it
    void ResetInfoPage() { choose(0); }
    void showValues(const GameArmy& unit) const;
    void ShowBufflist(const GameArmy* unit) const;
    void showdeps(const GameArmy& unit) const;
    int mostOf(const GameArmy& unit) const;
    void setCount(int64_t number);
    void showCount();

    void traindefence() const;
    void goToResearch() const;
    void showRunning(const _timer& timer) const;
    void insertarmywaittimerlist(View icon, int64_t waitId) const; // a touch takes that order back
    void finishNow();
    void DiamondConfirmCallback(int64_t timer) const;
    void DoCancel(int64_t timer);
    void becomeSource() const;

    const Kind kind;
    Rows queue;
    int chosen = 0; // unit
    int most = 0;
    int64_t wanted = 0; // of which the stores may allow only `most`
};
