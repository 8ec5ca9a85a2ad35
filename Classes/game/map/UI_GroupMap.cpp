/*
 * Shows the regions as tinted pictures on one enlarged layer, with cities, links and a pointer
 * over them, and lets fingers pick a place or a region. Pictures, cells and touches are brought to
 * that layer's own coordinates, where they can be compared. showmenu builds the drawing afresh and
 * closemenu drops it. A tap asks for a region's groups, whose rows onRefreshRegionGroup fills
 * later. The sign with the region's name hangs on the head-up display instead, so it doesn't need
 * this screen open.
 */
#include "game/map/UI_GroupMap.h"

#include "game/data/MapRecords.h"
#include "game/data/UserGrid.h"
#include "game/map/CMap.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/UI_Groupinfo.h"
#include "game/ui/kit/kit.h"
#include "game/ui/loading/UI_Loading.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/tutorial/steps.h"

#include <algorithm>
#include <cmath>

using namespace eng::act;
using eng::make;
using eng::Point;

namespace {

constexpr float Scale = 0.683f; // of the pictures
// The whole drawing is enlarged so that the land, whose middle is here, fills the layout's sea.
constexpr float Zoom = 1.62f;
constexpr Point LandMiddle{946, 594}, SeaMiddle{960, 492};
constexpr float MarkerDrop = 5, PointerDrop = 20;
constexpr float DetailSize = 340;
enum Height { Lit = 10000, Borders = 10002, Names, Links, Cities = 10010, Pointer = 10020 };

// The table counts y downwards and the layer upwards, so y is turned over: (276, 1618) comes to
// (260, 0).
Point placeOfPicture(int x, int y) { return {(x - 276) * Scale + 260, (1618 - y) * Scale}; }
// Turns the square grid into a diamond: x - y goes across and x + y goes up. Cell (0, 0) is the
// lowest corner, at about (959.4, 240.6).
Point placeOfCell(int x, int y) {
    return {((x - y) * 1024 / MapWidth + 1024) * Scale + 260, (x + y) * 512 / MapWidth * Scale + 240.608f};
}
// The cell that a pointer stands on.
void cellUnder(Point pointer, int& x, int& y) {
    // Undoes placeOfCell, so that across is x - y and up is x + y. The fixed numbers fit a
    // MapWidth of 600, where 1200 / 2048 equals 600 / 1024 and 1200 / 1024 equals 600 / 512, so
    // they must change together with it.
    const int across = int((pointer.x - 260) / Scale - 1024) * 1200 / 2048;
    const int up = int((pointer.y + PointerDrop - 240.608f) / Scale) * 1200 / 1024;
    // Half the sum gives x and half the difference gives y: up 300 and across 100 make the cell
    // (200, 100). A pointer off the diamond gets a cell on the map's edge.
    x = std::clamp((up + across) / 2, 0, MapWidth - 1);
    y = std::clamp((up - across) / 2, 0, MapWidth - 1);
}

} // namespace

const GameGroupMap* UI_GroupMap::regionOf(int area) {
    for (const auto& [id, region] : tables().All<GameGroupMap>())
        if (region.regionid == area) return &region;
    return nullptr;
}

void UI_GroupMap::initcontrols() {
    const View panel = ui["10000/1500"];
    place.bind(panel[200], panel[300]);
    panel[400].onTap([this] { place.typeX(); });
    panel[500].onTap([this] { place.typeY(); });
    panel[100].onTap([this] {
        place.jump();
        UI_Commonbg::getInstance()->closemenu(0);
    });
    detail = ui[20000];
    holders = Rows(detail[3000], detail["3000/200"], 1);
    detail[1050].onTap([this] { closeDetail(); });

    mapLayer = make<eng::Node>();
    mapLayer->setScale(Zoom);
    // A point p of the layer is seen at the layer's position plus p * Zoom, so this brings
    // LandMiddle onto SeaMiddle: across, 960 - 946 * 1.62 gives -572.52.
    mapLayer->setPos(SeaMiddle - LandMiddle * Zoom);
    ui->skin()->addChild(mapLayer, 1);
    auto* fingers = make<eng::Layout>();
    fingers->setSize({1920, 950});
    fingers->setTouch(true);
    fingers->onTouch(this, &UI_GroupMap::touchmap);
    ui->addChild(fingers, 2);
}

void UI_GroupMap::showmenu() {
    // initMap appends to regions, so a screen that is still open is closed first, or the regions
    // would be there twice.
    if (isLoaded()) closemenu();
    if (!show()) return;
    UI_Commonbg::getInstance()->showmenubg(FrameGroupMap);
    UIMarch::getInstance()->closemarchtools();
    initMap();
    initPlayerCitys();
    initCurrentPosition();
    initTerminal();

    lesson::touched(HUD::getInstance()->control(HUD::Regions), step::RegionsButton);
    lesson::show(step::Regions);
}

void UI_GroupMap::closemenu() {
    // lit points into regions and must go with them.
    regions.clear();
    lit = nullptr;
    unload();
}

// -- The picture

eng::Sprite* UI_GroupMap::put(const std::string& picture, Point at, int z) {
    auto* sprite = make<eng::Sprite>("groupmap/" + picture + ".png");
    sprite->setPos(at);
    mapLayer->addChild(sprite, z);
    return sprite;
}

static std::string pictureOf(const GameGroupMap& region) {
    return "groupmap/" + std::to_string(region.regionid) + ".png";
}

int UI_GroupMap::getRegionStatus(int regionid) const {
    constexpr int Quiet = 6;
    const auto found = regionStates.find(regionid);
    // A region without a state counts as quiet, and a state outside 1 to 6 is drawn as the nearest
    // one: 9 as 6, 0 as 1.
    return found == regionStates.end() ? Quiet : std::clamp(found->second, 1, Quiet);
}

eng::Sprite* UI_GroupMap::tint(const Region& region, bool isLit) const {
    const int state = getRegionStatus(region.record->regionid);
    return make<eng::Sprite>("groupmap/status" + std::to_string(state) + (isLit ? "_type2.png" : ".png"));
}

void UI_GroupMap::initMap() {
    for (const auto& [id, record] : tables().All<GameGroupMap>()) {
        auto* picture = make<eng::Image>();
        picture->load(pictureOf(record));
        const Point corner = placeOfPicture(record.posx, record.posy);
        // The middle lies to the right of the corner and below it, hence the minus: for a picture
        // of 200 by 100 it is 68.3 across and 34.15 down.
        const Point half = Point{float(picture->width()), -float(picture->height())} * (Scale / 2);
        regions.push_back({&record, picture, corner, corner + half});
    }
    for (const Region& region : regions) {
        put(std::to_string(region.record->regionid), region.middle, 0)->setScale(Scale);
        if (!region.record->open) continue;
        auto* shape = make<eng::ClipNode>(make<eng::Sprite>(pictureOf(*region.record)));
        shape->setThreshold(0.5f);
        shape->setScale(Scale);
        shape->setPos(region.middle);
        shape->addChild(tint(region, false));
        mapLayer->addChild(shape);
    }
    highlight = make<eng::ClipNode>();
    highlight->setThreshold(0.5f);
    highlight->setScale(Scale);
    // Above the regions and their tints, but below the borders, names and markers.
    mapLayer->addChild(highlight, Lit);

    if (regions.empty()) return;
    // Both sheets hang by their upper left corner from the first region's upper edge, so the order
    // of the records matters here.
    const Point corner{259, regions[0].corner.y};
    for (const auto& [picture, z] : {std::pair{"groupmapline", Borders}, {"groupmaptext", Names}}) {
        eng::Sprite* sheet = put(picture, corner, z);
        sheet->setAnchor({0, 1});
        sheet->setScale(Scale);
    }
}

void UI_GroupMap::initPlayerCitys() {
    for (const _citydata& city : self().cityList)
        put("city_2", placeOfCell(city.x, city.y) - Point{0, MarkerDrop}, Cities)->setScale(0.5f);
}

void UI_GroupMap::initTerminal() {
    if (!hub().map) return;
    for (const auto& link : hub().map->m_vecTerminals) {
        // A link is marked at its first cell, so one without cells has no place to show.
        if (link->cells.empty()) continue;
        const int cell = link->cells[0];
        put("normal_aikou", placeOfCell(cellX(cell), cellY(cell)) - Point{0, MarkerDrop}, Links);
    }
}

void UI_GroupMap::initCurrentPosition() {
    const Point centre = hub().map ? hub().map->m_ptViewCentre : Point{};
    const int x = int(centre.x), y = int(centre.y);
    place.show(x, y);
    pointer = put("Pointer", placeOfCell(x, y) - Point{0, PointerDrop}, Pointer);
    pointer->setAnchor({0.5f, 0});
    pointer->setScale(0.5f);
}

// -- Fingers on the map

const UI_GroupMap::Region* UI_GroupMap::checkTouchingInMap(Point at) const {
    for (const Region& region : regions) {
        // From the layer to pixels of the picture, with rows counted down from the top: a touch
        // 68.3 right of the corner and 34.15 below it is column 100, row 50.
        const float column = (at.x - region.corner.x) / Scale, row = (region.corner.y - at.y) / Scale;
        const eng::Image& picture = *region.picture;
        const bool isInside = column >= 1 && row >= 1 && column <= picture.width() && row <= picture.height();
        // The pictures' rectangles may overlap, so a pixel counts only when its top byte holds
        // something; otherwise the search goes on to the next region.
        if (isInside && picture.colorAt(column, row) > 0xFFFFFF) return &region;
    }
    return nullptr;
}

void UI_GroupMap::light(const Region* region) {
    if (region == lit) return;
    // A region that isn't open is remembered too, though it isn't lit up, so a tap still opens its
    // detail.
    lit = region;
    highlight->removeChildren();
    if (!region || !region->record->open) return;
    highlight->setStencil(make<eng::Sprite>(pictureOf(*region->record)));
    highlight->setPos(region->middle);
    highlight->addChild(tint(*region, true));
}

// The pointer stands 15 below the finger and cellUnder adds PointerDrop again, so the fields name
// the cell 5 above the finger.
void UI_GroupMap::movePointer(Point finger) {
    constexpr Point above{0, -15};
    int x, y;
    pointer->setPos(finger + above);
    cellUnder(pointer->pos(), x, y);
    place.show(x, y);
}

void UI_GroupMap::touchmap(eng::Widget* sender, int event) {
    constexpr float Steady = 20;
    const Point start = sender->touchStart(), now = sender->touchNow();
    if (event == eng::Began) {
        isMoved = false;
        checkTouchingSprite(mapLayer->toLocal(start));
    } else if (event == eng::Moved) {
        // Once moved, a touch stays so until the next one begins. 12 across and 9 up make 21 and
        // count as a move; 10 and 10 don't.
        isMoved |= std::abs(now.x - start.x) + std::abs(now.y - start.y) > Steady;
        if (!isMoved) return;
        light(nullptr);
        if (const Point finger = mapLayer->toLocal(now); checkTouchingInMap(finger)) movePointer(finger);
    } else {
        // Has to come before light(nullptr), which clears lit. A touch that finishes with another
        // event than Ended opens nothing.
        if (event == eng::Ended && lit && !isMoved) showDetail(*lit->record);
        light(nullptr);
    }
}

// -- A region and its groups

void UI_GroupMap::showDetail(const GameGroupMap& region) {
    UI_Commonbg::show3rdmenubg(detail);
    detail.show();
    detail[1000].text(region.name);
    const View picture = detail[5743];
    picture.picture(pictureOf(region));
    // The longer side becomes DetailSize: 680 by 400 is scaled by 0.5 to 340 by 200.
    picture->setScale(DetailSize / std::max(picture->size().w, picture->size().h));
    hub().DoRefreshGroupMap(region.regionid);
}

void UI_GroupMap::closeDetail() {
    detail.hide();
    holders.clear();
}

void UI_GroupMap::onRefreshRegionGroup() {
    static constexpr struct {
        const char* text;
        eng::Color colour;
    } relations[] = {{"mygroup", {84, 175, 99}},
                     {"ally", {84, 175, 99}},
                     {"enemy", {244, 55, 58}},
                     {"neutral", {255, 160, 0}}};
    holders.fill(groups, [](View row, const RegionGroup& group) {
        // Keeps the index inside relations; a number above 3 is shown as neutral.
        const auto& relation = relations[std::clamp(group.relation, 0, 3)];
        row[10].text(text("group", relation.text)).color(relation.colour);
        row[20].text(group.name);
        row[40].text(group.cities);
        row->setTouch(true);
        row->onTouch([id = group.id](eng::Widget* row, int event) { touchgroup(row, event, id); });
    });
}

void UI_GroupMap::touchgroup(View row, int event, int64_t group) {
    if (event == eng::Moved) return;
    const bool isPressed = event == eng::Began;
    row[30].picture(isPressed ? "groupmap/bg_type2.png" : "groupmap/bg_type1.png");
    if (event != eng::Ended) return;
    hub().DoRefreshClubInfo(self().getPlayerClubID(), then::Nothing);
    UI_Groupinfo::getInstance()->showgroupmenubyid(group);
    hub().DoRefreshClubInfo(group, then::GroupCard);
}

// -- The region's name over the world map

constexpr int AreaName = 7043; // on the head-up display, and gone with it

void UI_GroupMap::showAreaName(bool force) {
    const View display = HUD::existing() ? HUD::existing()->widgets() : View();
    if (!display || !HUD::existing()->showsMap || !hub().map || !self().capitalRegion ||
        display->child(AreaName))
        return;
    const Point centre = hub().map->m_ptViewCentre;
    const UserGrid* grid = store().GetUserGridByID(cellAt(int(centre.x), int(centre.y)));
    if (!grid || (!force && grid->areaId == lastArea)) return;
    const GameGroupMap* region = regionOf(grid->areaId);
    if (!region) return;
    // Noted after the region is found, so an area without one doesn't count as the last.
    lastArea = grid->areaId;

    auto* sign = make<eng::Node>();
    sign->setPos({960, 771.4286f});
    sign->setOpacity(0);
    const auto write = [&](eng::Color colour) {
        auto* label = make<eng::Label>();
        label->setFontSize(70);
        label->setText(region->name);
        label->setColor(colour);
        sign->addChild(label);
        return label;
    };
    UI_Loading::DoMutalbe(write(eng::Color::Black), eng::Image::Centre);
    write(eng::Color::White);
    display->addChild(sign, 2000, AreaName);
    sign->play(seq({fadeIn(1), wait(3), fadeOut(1), call([=, this] { showAreaNameCallback(sign); })}));
}

void UI_GroupMap::dropAreaName() {
    const View display = HUD::existing() ? HUD::existing()->widgets() : View();
    if (eng::Node* sign = display ? display->child(AreaName) : nullptr) sign->detach();
}

void UI_GroupMap::showAreaNameCallback(eng::Node* sign) {
    // The old sign has to go first, because showAreaName gives up while one is there.
    sign->detach();
    showAreaName(false); // where the map has come meanwhile
}
