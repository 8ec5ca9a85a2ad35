/*
 * Turns requirements and prices into Need entries and lays them out in two columns. needsOf() and
 * priceOf() pair a text with a flag that tells whether the need is met, showNeeds() arranges the
 * entries, and Need::write() puts one into its cell, coloured by that flag.
 */
#include "game/ui/figures/needs.h"

#include "game/data/QV7GameDataSys.h"
#include "game/data/UI_DataSimulate.h"
#include "game/data/UserCity.h"
#include "game/data/formulas/works.h"

using formulas::isBuilding;

std::string nameOf(const GameBuilding& building) {
    return isBuilding(building.bid) ? building.bname + " Lv." + std::to_string(building.blv) : building.bname;
}

void Need::write(View icon, View label) const {
    icon.picture(picture);
    label.text(text).color(enoughOrShort(met));
}

static std::vector<Need> needsOf(const IdList& ids) {
    std::vector<Need> needs;
    for (const int32_t id : ids) {
        const GameBuilding* needed = QV7GameDataSys::GetInstance()->GetGameBuildingByID(id);
        // The last two digits of a building's id don't count for its picture: 1203 would give
        // building/1-12.png, while a technology's file has the whole id. A missing record leaves
        // the name blank but keeps the entry.
        needs.push_back({isBuilding(id) ? "building/1-" + std::to_string(id / 100) + ".png"
                                        : "tech/" + std::to_string(id) + ".png",
                         needed ? nameOf(*needed) : " ",
                         UI_DataSimulate::getInstance()->traindependencecheck({id})});
    }
    return needs;
}

std::vector<Need> needsOf(const GameBuilding& building) { return needsOf(building.bdep); }

std::vector<Need> needsOf(const GameArmy& unit) { return needsOf(unit.adep); }

Need shareOf(int64_t needed, int64_t held) {
    // The full numbers are compared, so the shortening of the held amount doesn't affect the
    // colour.
    return {"", std::to_string(needed) + "/" + UI_DataSimulate::showscientificnotation(held), held >= needed};
}

std::vector<Need> priceOf(const GameArmy& unit, int64_t count, const UserCity& city) {
    return {shareOf(unit.bccrop * count, city.crop), shareOf(unit.bcsteel * count, city.steel),
            shareOf(unit.bcoil * count, city.oil), shareOf(unit.bcmetal * count, city.metal)};
}

std::vector<Need> priceOf(const GameBuilding& building, const UserCity& city) {
    const auto need = [&](const char* icon, Resource_Type resource, int64_t stock) {
        const int32_t cost = UI_DataSimulate::getInstance()->getBuildResourceCost(&building, resource);
        return Need{icon, std::to_string(cost), stock >= cost};
    };
    return {need("ui_hud/hud_grain.png", ResCrop, city.crop),
            need("ui_hud/hud_steel.png", ResSteel, city.steel), need("ui_hud/hud_oil.png", ResOil, city.oil),
            need("ui_hud/hud_metal.png", ResMetal, city.metal)};
}

void showNeeds(Rows& cells, int label, const std::vector<Need>& needs, const std::vector<Need>& price) {
    std::vector<const Need*> places; // null: the rest of a row
    const auto endRow = [&] {
        // A lone entry on the left gets an empty neighbour. With three needs and four prices,
        // place 3 stays empty and the price starts at place 4, the third row; without needs it
        // starts at the top.
        if (places.size() % 2) places.push_back(nullptr);
    };
    for (const auto* part : {&needs, &price}) {
        endRow();
        for (const Need& need : *part) {
            if (need.ownRow) endRow();
            places.push_back(&need);
            if (need.ownRow) endRow();
        }
    }
    cells.renew(places, [=](View cell, const Need* need) {
        cell.show(need);
        // The cell itself serves as the icon, and its child with the tag `label` takes the text.
        if (need) need->write(cell, cell[label]);
    });
}
