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

#include <algorithm>
#include <cmath>

using namespace eng::act;
using eng::make;
using eng::Point;

namespace {

// The land's own units are those in which its pictures are drawn (data/map/regions.mjs); the layout says
// where the land lies in the sea, and how large.
constexpr int Land = 5000;
constexpr Point FirstCell{1300, -1265.7f};
constexpr float SheetLeft = 274, MarkerDrop = 7, MarkerSize = 0.73f, LinkSize = 1.46f, PointerDrop = 29.3f;
constexpr float DetailSize = 340;
enum Height { Lit = 10000, Borders = 10002, Names, Links, Cities = 10010, Pointer = 10020 };

Point placeOfCell(int x, int y) {
    return FirstCell + Point{float((x - y) * 1024 / MapWidth), float((x + y) * 512 / MapWidth)};
}
// The cell that a pointer stands on.
void cellUnder(Point pointer, int& x, int& y) {
    const Point way = pointer + Point{0, PointerDrop} - FirstCell;
    const int across = int(way.x) * MapWidth / 1024, up = int(way.y) * MapWidth / 512;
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

    land = ui[Land].widget();
    auto* fingers = make<eng::Layout>();
    fingers->setSize({1920, 950});
    fingers->setTouch(true);
    fingers->onTouch(this, &UI_GroupMap::touchmap);
    ui->addChild(fingers, 2);
}

void UI_GroupMap::showmenu() {
    if (isLoaded()) closemenu();
    if (!show()) return;
    UI_Commonbg::getInstance()->showmenubg(FrameGroupMap);
    UIMarch::getInstance()->closemarchtools();
    initMap();
    initPlayerCitys();
    initCurrentPosition();
    initTerminal();

    lesson::touched(HUD::getInstance()->control(HUD::Regions), "guide133");
    lesson::show("guide134");
}

void UI_GroupMap::closemenu() {
    regions.clear();
    lit = nullptr;
    unload();
}

// -- The picture

eng::Sprite* UI_GroupMap::put(const std::string& picture, Point at, int z) {
    auto* sprite = make<eng::Sprite>("groupmap/" + picture + ".png");
    sprite->setPos(at);
    land->addChild(sprite, z);
    return sprite;
}

static std::string pictureOf(const GameGroupMap& region) {
    return "groupmap/" + std::to_string(region.regionid) + ".png";
}

int UI_GroupMap::getRegionStatus(int regionid) const {
    constexpr int Quiet = 6;
    const auto found = regionStates.find(regionid);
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
        const Point corner{float(record.posx), -float(record.posy)};
        const Point size{float(picture->width()), -float(picture->height())};
        regions.push_back({&record, picture, corner, corner + size * 0.5f});
    }
    for (const Region& region : regions) {
        put(std::to_string(region.record->regionid), region.middle, 0);
        if (!region.record->open) continue;
        auto* shape = make<eng::ClipNode>(make<eng::Sprite>(pictureOf(*region.record)));
        shape->setThreshold(0.5f);
        shape->setPos(region.middle);
        shape->addChild(tint(region, false));
        land->addChild(shape);
    }
    highlight = make<eng::ClipNode>();
    highlight->setThreshold(0.5f);
    land->addChild(highlight, Lit);

    if (regions.empty()) return;
    const Point corner{SheetLeft, regions[0].corner.y};
    for (const auto& [picture, z] : {std::pair{"groupmapline", Borders}, {"groupmaptext", Names}})
        put(picture, corner, z)->setAnchor({0, 1});
}

void UI_GroupMap::initPlayerCitys() {
    for (const _citydata& city : self().cityList)
        put("city_2", placeOfCell(city.x, city.y) - Point{0, MarkerDrop}, Cities)->setScale(MarkerSize);
}

void UI_GroupMap::initTerminal() {
    if (!hub().map) return;
    for (const auto& link : hub().map->m_vecTerminals) {
        if (link->cells.empty()) continue;
        const int cell = link->cells[0];
        put("normal_aikou", placeOfCell(cellX(cell), cellY(cell)) - Point{0, MarkerDrop}, Links)
            ->setScale(LinkSize);
    }
}

void UI_GroupMap::initCurrentPosition() {
    const Point centre = hub().map ? hub().map->m_ptViewCentre : Point{};
    const int x = int(centre.x), y = int(centre.y);
    place.show(x, y);
    pointer = put("Pointer", placeOfCell(x, y) - Point{0, PointerDrop}, Pointer);
    pointer->setAnchor({0.5f, 0});
    pointer->setScale(MarkerSize);
}

// -- Fingers on the map

const UI_GroupMap::Region* UI_GroupMap::checkTouchingInMap(Point at) const {
    for (const Region& region : regions) {
        const float column = at.x - region.corner.x, row = region.corner.y - at.y;
        const eng::Image& picture = *region.picture;
        const bool isInside = column >= 1 && row >= 1 && column <= picture.width() && row <= picture.height();
        if (isInside && picture.colorAt(column, row) > 0xFFFFFF) return &region;
    }
    return nullptr;
}

void UI_GroupMap::light(const Region* region) {
    if (region == lit) return;
    lit = region;
    highlight->removeChildren();
    if (!region || !region->record->open) return;
    highlight->setStencil(make<eng::Sprite>(pictureOf(*region->record)));
    highlight->setPos(region->middle);
    highlight->addChild(tint(*region, true));
}

void UI_GroupMap::movePointer(Point finger) {
    constexpr Point above{0, -22};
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
        checkTouchingSprite(land->toLocal(start));
    } else if (event == eng::Moved) {
        isMoved |= std::abs(now.x - start.x) + std::abs(now.y - start.y) > Steady;
        if (!isMoved) return;
        light(nullptr);
        if (const Point finger = land->toLocal(now); checkTouchingInMap(finger)) movePointer(finger);
    } else {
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
    sign->detach();
    showAreaName(false); // where the map has come meanwhile
}
