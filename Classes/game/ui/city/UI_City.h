#pragma once

#include "engine/scene/Frames.h"
#include "game/data/CityGround.h"
#include "game/data/UserCity.h"
#include "game/ui/kit/Screen.h"

#include <cstdint>
#include <functional>
#include <map>
#include <utility>
#include <vector>

namespace eng {
class ImageView;
class Label;
struct Touch;
} // namespace eng

// The player's city: the ground with its buildings. He pans and zooms it, selects a building, drags it to
// another place, and orders what the head-up display's tools offer. Once loaded it stays until the game
// starts anew.
class UI_City : public Single<UI_City>, public Screen {
public:
    void showcity();
    void hidecity();

    // -- What answers change. While a building is selected the view stays as it is.
    void loadbuildingdata(); // the buildings of the current city
    void showupgradelist();  // the work on them
    void SmartTimerFinish(); // the work that `update` found over
    void update();           // every second

    // -- The selected building
    void buildmanager(eng::ImageView* building); // selects it
    void buildnewbuilding(int id);               // puts it down, to be dragged to its place and ordered
    bool buildupgrade(bool atOnce);
    // Those that the player was asked about: he may have selected another since.
    void dodegradebuilding(int64_t uniqueId);
    void stoptimer(int64_t id);
    void doaccelerate();
    void docancel(); // takes away a new one
    // Ends its moving. False when it can't stand there; then it goes back.
    bool resetstatus();
    void TouchHUDToCloseBuildMode();
    UserBuilding* getmanagebuilding() const; // null for one that doesn't stand yet
    const _timer* selectedTimer() const;     // of the work on it, or null

    eng::ImageView* placedBuilding(int id) const; // the first with this id, or null

    // -- Fingers that no widget took, in view points
    void shareTouchBegan(const eng::Point& point);
    void shareTouchMoved(const eng::Point& point);
    void shareTouchEnded(const eng::Point& point);
    void shareTouchCanceled(const eng::Point& point);
    void shareTouchesMoved(const eng::Touch& first, const eng::Touch& second); // a pinch
    // A pinch that is known by its beginning and its end only.
    void shareTouchesBegan(const eng::Point& first, const eng::Point& second);
    void shareTouchesEnded(const eng::Point& first, const eng::Point& second);
    void shareTouchesCanceled(const eng::Point& first, const eng::Point& second);

    eng::ImageView* selectedBuilding = nullptr;
    int selectedId = 0;          // series x 100 + level
    bool requestPending = false; // a speed-up, or the question about finished work, is under way

private:
    struct Work {
        int64_t timer = 0; // 0: ordered just now
        eng::Label* countdown = nullptr;
    };

    friend class Single<UI_City>;
    UI_City() : Screen("bg_city.json", 1) {}
    void initcontrols() override;
    void load_military_web(const char* path) { lots.load(path); }
    void initialmengban();

    // The data behind the view; null when there is none.
    UserCity* shownCity() const;
    const _timer* GetTimerByID(int64_t id) const;
    UserBuilding* GetUserBuildingByID(int64_t uniqueId) const;
    UserBuilding* buildingOf(eng::ImageView* image) const;
    eng::ImageView* imageOf(int64_t uniqueId) const;
    int idOf(eng::ImageView* image) const; // 0 when its work has ended
    const _timer* timerOf(eng::ImageView* image) const;
    int64_t secondsLeft(eng::ImageView* image) const;

    // The images on the ground. Their parts are found by their own tags.
    static eng::ImageView* badge(const eng::ImageView* image); // the level; hidden until the building stands
    static eng::ImageView* marker(const eng::ImageView* image);
    bool isFixed(const eng::ImageView* image) const { return image == government || image == wall; }
    bool isNew(eng::ImageView* image) const;     // neither placed nor ordered
    std::vector<eng::ImageView*> images() const; // the nearest first
    eng::ImageView* addImage(int id, eng::Point place);
    void remove(eng::ImageView* image);
    void leaveCity();
    eng::ImageView* imageOfBuilding(const UserBuilding& building,
                                    const std::map<eng::ImageView*, int64_t>& before);
    eng::ImageView* imageOfWork(const _timer& timer, const std::map<eng::ImageView*, Work>& before);
    void showBuilding(eng::ImageView* image, const UserBuilding& building);
    void explain(const UserBuilding& building) const;
    void reset_building_zorder();
    void insertbuilding(eng::ImageView* image, const UserBuilding& building);
    void inserttimer(eng::ImageView* image, const _timer* timer); // null: ordered just now
    void insertitem(eng::Label* label, eng::ImageView* image);    // the countdown of its work
    void beginWork(eng::ImageView* image, const _timer& timer);
    void endWork(eng::ImageView* image);
    void InitialAnimation();
    void RunBuildingAnimation(eng::ImageView* image);

    // Selecting and moving
    bool isSelecting() const;
    void buildmanagershowbg();
    void offerTools();
    void showHaste(int64_t secondsLeft) const;
    void showName();
    void calm(eng::ImageView* image);
    void keepPlace(eng::ImageView* image);
    void endMoving();
    bool builddependence_check(int id) const;

    // Fingers
    void touchbuilding(eng::ImageView* image);
    void touchimage();
    void pan();
    void zoom(float scale);
    void placeGround(eng::Point place, float scale);
    void snap(eng::ImageView* image);
    void drag();
    void building_move_by_block();
    void building_area_check();
    bool isTaken(const eng::ImageView* image, eng::Point place) const; // by the lot of another

    // The view is never closed, and what stands on the ground lasts as long as this object.
    View ground;
    eng::Node* places = nullptr; // where one can build; they show while a building is selected
    eng::ImageView *government = nullptr, *wall = nullptr, *slot = nullptr;
    eng::Label *nameLabel = nullptr, *countdown = nullptr;
    eng::Ptr<eng::Animation> scaffold;

    int64_t cityId = 0;
    std::map<eng::ImageView*, int64_t> buildings; // those that stand, with their unique ids
    std::map<eng::ImageView*, Work> works;
    std::vector<int64_t> finished; // timers whose end the server was asked about
    CityGround lots;
    int newId = 0; // the building that was put down last

    bool fits = true;      // the selected building can stand where it is
    eng::Point startPlace; // where it stood when it was selected
    eng::Point lastValid;  // where it could stand before
    eng::Point reached;    // how much of the finger's way it has followed
    bool touching = false, panning = false;
    eng::ImageView* began = nullptr; // what the finger came down on, null for the ground
    eng::Point fingerStart, finger, panned;
    float pinchDistance = 0, pinchScale = 1; // when the pinch began; 0: none has
};
