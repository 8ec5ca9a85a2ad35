// The list of units, and the page of the chosen one.
#include "game/ui/city/army/TrainingScreen.h"

#include "game/data/formulas/works.h"
#include "game/ui/GraySprite.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/figures/needs.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/steps.h"

#include <algorithm>

namespace {

enum Tile { Ground = 1, Picture, Name, Count, Model };
enum Info { Number = 1, Time, Most = 4, Slider, Pad, Costs = 100, Values = 200, Needs = 300, Bars = 400 };

// In the order of their bars.
constexpr struct {
    // label is the number in the layout; the bar's number is the row's position here, so a new row
    // in the middle moves the later bars.
    int label;
    int32_t GameArmy::*value, GameArmy::*grade;
} values[] = {{1, &GameArmy::ahp, &GameArmy::ahpw},       {2, &GameArmy::attack, &GameArmy::attackw},
              {7, &GameArmy::aarmor, &GameArmy::aarmorw}, {8, &GameArmy::arange, &GameArmy::arangew},
              {9, &GameArmy::aspeed, &GameArmy::aspeedw}, {10, &GameArmy::acap, &GameArmy::acapw},
              {11, &GameArmy::amcc, &GameArmy::amccw},    {12, &GameArmy::amoc, &GameArmy::amocw}};

std::string namesOf(const IdList& units) {
    std::string names;
    // Ids without a record are passed over, and a list that yields no name becomes two dashes.
    for (const int32_t id : units)
        if (const GameArmy* unit = tables().GetGameArmyByID(id))
            names += (names.empty() ? "" : ", ") + unit->aname;
    return names.empty() ? "--" : names;
}

} // namespace

void TrainingScreen::initcontrolls() {
    page = ui[31000];
    tiles = Rows(page[2000], page[2000][100]);
    const View chart = page[2];
    chart.onTap([=] { chart.hide(); });
    page[1].onTap([=] {
        chart.show()["#chart"].picture("buff_" + std::to_string(self().getPlayerFaction()) + ".png");
    });

    const View orders = page[1000];
    running = orders[100];
    running[9].onTap([this] { finishNow(); });
    running[10].onTap([this] {
        // The timer is looked up at the tap, for it may have ended, and its id is copied because
        // the player answers later.
        if (const _timer* timer = trainingIn(managed))
            ask(msg::AskStopTraining, [this, id = timer->id] { DoCancel(id); });
    });
    queue = Rows(orders[10000], orders[200], 0);
    initinfocontrolls();
}

void TrainingScreen::initinfocontrolls() {
    info = page[20000];
    trainButton = page[8];
    // With 250 possible, 33 percent gives 82. 64 bits are needed: 100 times the cap of 100'000'000
    // in mostOf overflows an int.
    info[Slider].onSlide([this](int percent) { setCount(int64_t(percent) * most / 100); });
    info[Pad].onTap([this] {
        if (!chosen) return;
        // offered is what was possible when the pad opened; if that was 0, the number is ignored,
        // but callback_guide still runs.
        const auto heard = [this, offered = most](int64_t typed) {
            if (offered) setCount(typed);
            callback_guide();
        };
        UI_NumberPad::getInstance()->onclicknumberinputcontrolls({}, heard, most, 0);
    });
    trainButton.onTap([this] {
        const GameArmy* unit = tables().GetGameArmyByID(chosen);
        // A locked unit is handled before the count, and a missing research leads to the research
        // instead of a message.
        if (unit && !canTrain(*unit))
            return lacksResearch(*unit) ? goToResearch() : say(msg::TroopsNeedResearch);
        if (count <= 0) return say(msg::ChooseTroops);
        traindefence();
        ResetInfoPage();
    });
    ResetInfoPage();
}

View TrainingScreen::guideWidget(const std::string& step) const {
    return step == step::FirstUnit ? tiles[0] : running[9];
}

void TrainingScreen::refresh() {
    showtrainpage();
    renew();
}

// The order that the player is putting together outlasts all news.
void TrainingScreen::renew() {
    showBuilding();
    showlistpage();
    callback_showinfopage();
}

// -- The list

void TrainingScreen::showlistpage() {
    const UserCity* city = currentCity();
    if (!city) return;
    // The tiles stay, for the tutorial's arrow may stand on one.
    if (tiles.size() == 0)
        tiles.fill(kind.units, [this](View tile, int i) {
            // The tile's tag is the unit's full id, which the other loops read back: with
            // firstUnit 201, the second tile and faction 3 it is 202 * 100 + 3 = 20203.
            const int unit = (kind.firstUnit + i) * 100 + self().getPlayerFaction();
            tile->setTag(unit);
            if (i == 0) tile->setZ(1); // the arrow reaches over its neighbours
            tile[Ground].onTap([=, this] {
                // A second tap on the chosen tile takes the choice back.
                choose(unit == chosen ? 0 : unit);
                tileTouched(tile);
            });
        });
    for (const View& tile : tiles) {
        const int unit = tile->tag();
        showUnit({.name = tile[Name], .model = tile[Model], .count = tile[Count]}, unit,
                 countOf(city->armyMap, unit));
        showUnitTile(tile, unit);
    }
    CheckAllTrainDependence();
}

bool TrainingScreen::canTrain(const GameArmy& unit) const {
    return rules().traindependencecheck(unit.adep) && CheckCurrentBuilding(unit);
}

bool TrainingScreen::lacksResearch(const GameArmy& unit) {
    return std::ranges::any_of(unit.adep, [](int32_t id) {
        // Each dependence is checked by itself, to tell a missing research from a missing
        // building.
        return !formulas::isBuilding(id) && !rules().traindependencecheck({id});
    });
}

void TrainingScreen::CheckAllTrainDependence() {
    for (const View& tile : tiles) {
        const GameArmy* unit = tables().GetGameArmyByID(tile->tag());
        const bool grey = unit && !canTrain(*unit);
        showPicture(tile[Ground], unitGround(self().getPlayerFaction(), tile->tag() == chosen), grey);
        showPicture(tile[Picture], unit ? unitPicture(unit->aid) : "", grey);
    }
}

void TrainingScreen::choose(int unit) {
    chosen = unit;
    wanted = unit ? 1 : 0;
    CheckAllTrainDependence();
    callback_showinfopage();
}

void TrainingScreen::itemsanimation(bool down) const {
    if (!chosen) return;
    // Tiles in the chosen row, and those with a lower y, make room by the height of the info page.
    // The moves are relative, so a way down must be followed by a way up with the same unit
    // chosen, or the tiles stay displaced.
    const float way = info->size().h, row = tiles.list.optional(chosen)->pos().y;
    for (const View& tile : tiles)
        if (tile->pos().y <= row) tile->play(eng::act::moveBy(down ? 0.2f : 0.1f, {0, down ? -way : way}));
}

void TrainingScreen::SetAllItemTouchEnable(bool enabled) const {
    for (const View& tile : tiles) tile[Ground].usable(enabled);
}

// -- The chosen unit

void TrainingScreen::callback_showinfopage() {
    // Sets most, which callback_showdeps reads, so the order matters.
    showinfopage(tables().GetGameArmyByID(chosen));
    callback_showdeps();
}

void TrainingScreen::showinfopage(const GameArmy* unit) {
    most = unit ? mostOf(*unit) : 0;
    info["#hint"].show(!unit);
    // Without a unit an empty record clears the labels and bars.
    showValues(unit ? *unit : GameArmy());
    ShowBufflist(unit);
    info[Most].text("/" + std::to_string(most));
    showCount();
}

void TrainingScreen::callback_showdeps() const {
    const GameArmy* unit = tables().GetGameArmyByID(chosen);
    const bool locked = unit && !canTrain(*unit);
    info[Slider].usable(most > 0 && !locked);
    info[Needs].show(locked);
    if (locked) showdeps(*unit);
    const bool unknown = locked && lacksResearch(*unit);
    // The button stays live when research is lacking, since its tap then leads there. With only a
    // building lacking it is shown but not ready, and for an unlocked unit that can't be paid or
    // housed it is hidden.
    trainButton.show(locked || most > 0).ready(!locked || unknown);
    trainButton[1].show(!unknown);
    trainButton[2].show(unknown); // the way to research
}

void TrainingScreen::showValues(const GameArmy& unit) const {
    constexpr double PercentOfAGrade = 14.3;
    const View labels = info[Values];
    info["#name"].text(unit.aname);
    info["#about"].text(unit.adesc);
    for (int bar = 1; const auto& [label, value, grade] : values) {
        labels[label].text(unit.*value);
        // Seven grades fill the bar: 7 * 14.3 = 100.1, cut to 100; 3 gives 42.
        info[Bars][bar++].percent(int(unit.*grade * PercentOfAGrade));
    }
    labels[13].text(unit.*kind.takes);
    labels[15].text(namesOf({unit.acbl})).show(unit.acbl);
}

void TrainingScreen::ShowBufflist(const GameArmy* unit) const {
    const View strong = page[5000].show(unit), weak = page[6000].show(unit);
    if (!unit) return;
    strong["#names"].text(namesOf(unit->abuff));
    weak["#names"].text(namesOf(unit->adebuff));
}

void TrainingScreen::showdeps(const GameArmy& unit) const {
    constexpr size_t Labels = 6;
    std::vector<Need> needs = needsOf(unit);
    // The front is taken for the building's need, so needsOf must list it first and return at
    // least one.
    if (!CheckCurrentBuilding(unit)) needs.front().met = false; // another factory may have the level
    for (size_t i = 0; i < Labels; ++i) {
        // Labels beyond the needs are hidden, and needs beyond the sixth are not shown.
        const View label = info[Needs][int(i) + 1].show(i < needs.size());
        if (i < needs.size()) needs[i].write({}, label);
    }
}

int TrainingScreen::mostOf(const GameArmy& unit) const {
    const UserCity* city = currentCity();
    if (!city) return 0;
    // The scarcest stock decides: 1000 crop at 30 gives 33, 200 steel at 10 gives 20, so 20. Costs
    // of 0 are skipped, which avoids dividing by them; the starting value keeps the result within
    // an int even for a unit that costs nothing.
    int64_t possible = 100'000'000;
    for (const auto& [stock, cost] : {std::pair{city->crop, unit.bccrop},
                                      {city->steel, unit.bcsteel},
                                      {city->oil, unit.bcoil},
                                      {city->metal, unit.bcmetal},
                                      {room(), unit.*kind.takes}})
        if (cost > 0) possible = std::min(possible, stock / cost);
    // A stock or room below 0 must not become a negative count.
    return int(std::max<int64_t>(possible, 0));
}

void TrainingScreen::setCount(int64_t number) {
    // wanted is kept uncut and showCount cuts it: with 50 wanted, a limit that falls to 20 and
    // then rises to 80 shows 20 and then 50.
    wanted = number;
    showCount();
}

void TrainingScreen::showCount() {
    count = int(std::clamp<int64_t>(wanted, 0, most));
    info[Number].text(count);
    info[Slider].percent(most > 0 ? int64_t(count) * 100 / most : 0);
    recounttimeandresources();
}

// With no number set, the price is that of one.
void TrainingScreen::recounttimeandresources() const {
    const GameArmy* unit = tables().GetGameArmyByID(chosen);
    const UserCity* city = currentCity();
    const int64_t units = std::max(count, 1);
    // The buildings that share an order work at the same time.
    const int64_t places = unit ? std::max<int64_t>(std::ssize(buildingsFor(*unit)), 1) : 1;
    // Rounded up, since the fullest building ends last: 10 units in 3 places give 12 / 3 = 4.
    const int64_t inOne = (units + places - 1) / places;
    info[Time].text(durationText(int64_t(double(rules().counttraintime(chosen)) * double(inOne))));
    if (!unit || !city) {
        for (int label = 1; label <= 5; ++label) info[Costs][label].text(0);
        return;
    }
    std::vector<Need> price = priceOf(*unit, units, *city);
    // Room goes in front, so it takes label 1 and the prices follow.
    price.insert(price.begin(), shareOf(unit->*kind.takes * units, room()));
    for (int label = 1; const Need& need : price) info[Costs][label++].text(need.text);
}
