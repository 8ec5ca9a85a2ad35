#pragma once

#include "game/ui/Single.h"

class UserBuilding;
struct _timer;
namespace eng {
struct Touch;
struct Point;
class Widget;
} // namespace eng

// The player's city with its buildings.
class UI_City : public Single<UI_City> {
public:
    virtual ~UI_City() = default;
    void showcity();
    void hidecity();
    bool isShown() const;
    void update();
    void loadbuildingdata();
    void showupgradelist();
    void SmartTimerFinish();
    void buildmanager(eng::Widget* building);
    void buildupgrade(bool byDiamonds);
    void doaccelerate();
    void docancel();
    void dodegradebuilding();
    void stoptimer();
    bool resetstatus();
    void TouchHUDToCloseBuildMode();
    UserBuilding* getmanagebuilding() const;
    const _timer* selectedTimer() const;       // of the work on the selected building, or null
    eng::Widget* placedBuilding(int id) const; // the first with this id, or null
    void shareTouchBegan(const eng::Point& point);
    void shareTouchMoved(const eng::Point& point);
    void shareTouchEnded(const eng::Point& point);
    void shareTouchCanceled(const eng::Point& point);
    void shareTouchesMoved(const eng::Touch& first, const eng::Touch& second);

    eng::Widget* root = nullptr;
    eng::Widget* selectedBuilding = nullptr;
    int selectedId = 0;          // series x 100 + level
    bool requestPending = false; // a speed-up, or the refresh after a timer's end, is under way
};
