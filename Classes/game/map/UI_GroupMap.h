#pragma once

#include "engine/gfx/Image.h"
#include "game/map/PlaceFields.h"
#include "game/ui/kit/Screen.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace eng {
class ClipNode;
class Sprite;
} // namespace eng
struct GameGroupMap;

// A group that holds land in a region.
struct RegionGroup {
    int64_t id = 0;
    std::string name;
    int cities = 0;
    int relation = 0; // to the player's group: 0 the same, 1 ally, 2 enemy, 3 neutral
};

// The map of Europe's regions, tinted by who holds them. The player picks a place to jump to, or a region to
// see its groups. It also announces the region that the world map has come to.
class UI_GroupMap : public Single<UI_GroupMap>, public Screen {
public:
    void showmenu();
    void closemenu();
    void onRefreshRegionGroup(); // the groups have come
    // Over the world map; unforced only when it is another region than last time.
    void showAreaName(bool force);
    static void dropAreaName();

    // The region that a land area of the map belongs to, or null.
    static const GameGroupMap* regionOf(int area);

    std::map<int, int> regionStates; // 1 to 6, by region
    std::vector<RegionGroup> groups;

private:
    struct Region {
        const GameGroupMap* record;
        eng::Ptr<eng::Image> picture;
        eng::Point corner, middle; // the corner is the upper left one
    };

    friend class Single<UI_GroupMap>;
    UI_GroupMap() : Screen("ui_groupmap.json", 5000) {}
    void initcontrols() override;

    void initMap();
    void initPlayerCitys();
    void initTerminal();
    void initCurrentPosition();
    eng::Sprite* put(const std::string& picture, eng::Point at, int z);
    eng::Sprite* tint(const Region& region, bool isLit) const;

    int getRegionStatus(int regionid) const;
    void showAreaNameCallback(eng::Node* sign);

    const Region* checkTouchingInMap(eng::Point at) const;
    void checkTouchingSprite(eng::Point at) { light(checkTouchingInMap(at)); }
    void light(const Region* region);
    void movePointer(eng::Point finger);
    void touchmap(eng::Widget* sender, int event);
    void showDetail(const GameGroupMap& region);
    void closeDetail();
    static void touchgroup(View row, int event, int64_t group);

    PlaceFields place;
    View detail;
    Rows holders;
    eng::Node* mapLayer = nullptr;
    eng::Sprite* pointer = nullptr;
    std::vector<Region> regions;
    const Region* lit = nullptr;
    eng::ClipNode* highlight = nullptr;
    bool isMoved = false; // the finger that is down
    int lastArea = 0;
};
