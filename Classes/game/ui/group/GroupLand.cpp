/*
 * Lists the cities that the group holds and adds up the gains they bring. Opening the screen
 * orders the data from the server, and nothing is drawn until onRefreshLand gets the cells with
 * their troops. One city is marked at a time, and the button that leads to the map goes to that
 * city.
 */
#include "game/ui/group/GroupLand.h"

#include "game/data/EconomyRecords.h"
#include "game/data/MapRecords.h"
#include "game/map/CMap.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/kit.h"

enum { Go = 50000 };

// Pairs the word for a gain with the field of GameInfluence that holds its percentage, so one loop
// can sum them all. A new kind of gain needs just a line here.
static constexpr struct Gain {
    const char* name;
    int32_t GameInfluence::*percent;
} AllGains[] = {{"grainbuff", &GameInfluence::cropi},  {"steelbuff", &GameInfluence::steeli},
                {"metalbuff", &GameInfluence::metali}, {"oilbuff", &GameInfluence::oili},
                {"woundbuff", &GameInfluence::ihwar},  {"populationbuff", &GameInfluence::pratea},
                {"goldbuff", &GameInfluence::goldi},   {"trainbuff", &GameInfluence::itsa},
                {"techbuff", &GameInfluence::irsa}};

void GroupLand::initcontrols() {
    const View list = ui[30000]["#gains"];
    cities = Rows(ui[10000][3000], ui[10000][100], 0);
    gains = Rows(list, list[2279], 0);
}

void GroupLand::showmenu() {
    load();
    order([] { return hub().DoRefreshGroupLand(); });
}

void GroupLand::onRefreshLand(const std::vector<int>& cells, const std::vector<int>& troops) {
    // Comes before the test for a loaded screen, so that the mask goes away even if the player has
    // closed the screen while the answer was under way.
    UI_Mask::getInstance()->hidemask(1);
    if (!isLoaded()) return;
    show();
    std::vector<const GameInfluence*> effects;
    cities.clear();
    for (size_t i = 0; i < cells.size(); ++i) {
        const GameNpcCity* city = tables().GetGameNpcCityByID(cells[i]);
        // `i` goes on counting over skipped cells, which keeps `troops[i]` with its own city.
        if (!city) continue;
        const View row = cities.add();
        row[20].text(cellText(city->bid));
        row[30].text(text("cityname", city->cname));
        row[40].text(i < troops.size() ? troops[i] : 0);
        row.onTap([this, row, cell = city->bid] { touchland(row, cell); });
        // Marks the first city that got a row. Testing `i == 0` would mark none if the first cell
        // had no record.
        if (cities.size() == 1) touchland(row, city->bid);
        if (const GameInfluence* effect = tables().GetGameInfluenceByID(city->iid)) effects.push_back(effect);
    }
    cities.arrange();
    const bool onAnotherMap = self().capitalRegion == 0;
    ui[Go].show(cities.size() && !onAnotherMap);
    ui["#far"].show(cities.size() && onAnotherMap);

    gains.fill(AllGains, [&](View line, const Gain& gain) {
        // Two cities with 5 and 10 in the same field show "15%"; a gain that no city brings stays
        // in the list as a muted "0%".
        int sum = 0;
        for (const GameInfluence* effect : effects) sum += effect->*gain.percent;
        line[100].text(text("reward", gain.name));
        line[101].text(std::to_string(sum) + "%").color(sum ? EnoughColor : MuteColor);
    });
}

void GroupLand::touchland(View row, int cell) {
    for (const View& each : cities) each.picture(each == row ? "select_roll_bg.png" : "unselect_roll_bg.png");
    // Bound again at each choice, because the button has to carry the cell of the row that is
    // marked now.
    ui[Go].onTap([=] {
        UI_Commonbg::getInstance()->closemenu(true);
        HUD::getInstance()->showmap();
        if (hub().map) hub().map->MovotoTarget(cellX(cell), cellY(cell));
    });
}
