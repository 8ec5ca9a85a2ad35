/*
 * Handles the answers about land given up, group capitals, the group map, famous cities and the
 * cities of a group. Giving up land changes the stored cell and the player's own lists at once and
 * then asks for fresh data, while the others unpack rows for one screen or the mini map. npcCity
 * also puts a record in the store, where its screen finds it by cell. Except for groupCapitals,
 * each handler checks the outcome before it changes any data.
 */
#include "base/bounded.h"
#include "game/data/NpcCityInfo.h"
#include "game/data/UserGrid.h"
#include "game/data/refusals.h"
#include "game/map/CMap.h"
#include "game/map/CMiniMap.h"
#include "game/map/UI_GroupMap.h"
#include "game/net/Section.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/group/GroupLand.h"
#include "game/ui/kit/say.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/march/UI_NPCCity.h"

// Lands given up, and those of the groups.

namespace answers {

// Removes one entry at most; without a match the list stays as it is.
template<class List, class Same> static void eraseFirst(List& list, Same same) {
    const auto found = std::ranges::find_if(list, same);
    if (found != list.end()) list.erase(found);
}

static void sayWhyNotGivenUp(int reason) {
    using enum refusal::GivingUp;
    // Relies on NotOwn being the lowest reason and LastCity the highest. A code outside that range
    // says nothing, and one inside it without words of its own, such as NotOwn, gets the general
    // message.
    if (reason < NotOwn || reason > LastCity) return;
    say(reason == BattleThere   ? msg::CannotGiveUpInBattle
        : reason == TroopsThere ? msg::RecallTroopsFirst
        : reason == Capital     ? msg::CapitalStays
        : reason == LastCity    ? msg::KeepOneCity
                                : msg::CannotGiveUp);
}

void gridAbandoned(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    if (failed(answer)) return sayWhyNotGivenUp(body["ecode"].integer());
    // The answer is not asked which cell it was: actionGrid must still hold the one that was given
    // up.
    const int cell = game.actionGrid;
    refreshMap(game, cell, 2);
    if (UserGrid* grid = store().GetUserGridByID(cell)) {
        // Only the ties to city, troop and group are cut here; owner, colour and type keep their
        // values.
        grid->belong = 0;
        grid->cityId = grid->troopId = grid->groupId = 0;
        grid->cityName = grid->groupName = "";
        if (hub().map) hub().map->RemoveGridIcon(cell % MapWidth, cell / MapWidth, CampIcon);
    }
    eraseFirst(self().wildGridList, [&](int32_t land) { return land == cell; });
    // For plain land the work ends here. The march screen knows whether it was a city that was
    // given up.
    if (!UIMarch::getInstance()->abandonsCity) return;
    // Puts the cell number together again from the place: with a MapWidth of 600, x 5 and y 2 give
    // 1205.
    eraseFirst(self().cityList, [&](const _citydata& city) { return city.x + city.y * MapWidth == cell; });
    refreshCity(game, section::CityList | section::WildLands, then::Resources); // its lands went with it
}

void groupCapitals(LoginPresenter&, const BaseResponse&, JsonView body) {
    CMiniMap* miniMap = hub().miniMap;
    if (!miniMap) return;
    // Both lists are added to an emptied map, or capitals from an earlier answer would stay. The
    // last argument is true for rows of "cwlist" and false for those of "calist".
    miniMap->ClearClubCapital();
    for (const char* list : {"cwlist", "calist"})
        for (JsonView row : objects(body[list]))
            miniMap->AddClubCapital(readPlace(row["cpx"]), readPlace(row["cpy"]), nameOf(row["clubname"]),
                                    list == std::string_view("cwlist"));
}

// The regions, or the groups of one region.
void groupMap(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    if (failed(answer)) return;
    UI_GroupMap* screen = UI_GroupMap::getInstance();
    if (body["rlist"].isArray()) {
        // States are written by region number, so a region missing from the list keeps its former
        // state.
        for (JsonView row : objects(body["rlist"]))
            screen->regionStates[row["rid"].integer()] = row["rs"].integer();
        screen->showmenu();
        hideMask();
    } else if (!body.has("rlist") && body["mclist"].isArray()) {
        // Groups are replaced as a whole, and an empty list leaves none.
        screen->groups.clear();
        for (JsonView row : objects(body["mclist"]))
            screen->groups.push_back(
                {row["mcid"].big(), nameOf(row["mcname"]), modest(row["mccn"]), row["gmcd"].integer()});
        screen->onRefreshRegionGroup();
    }
}

// The place in the list is the rank: the size is taken before the row is added, so the first row
// gets 0 + 1.
static std::list<_npccityrank> readRanking(JsonView list) {
    std::list<_npccityrank> ranking;
    for (JsonView row : objects(list))
        ranking.push_back({int32_t(ranking.size()) + 1, nameOf(row["fcdn"]), row["fcdd"].integer()});
    return ranking;
}

void npcCity(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    // Comes before the checks, so that a failed answer does not leave the mask up.
    hideMask();
    const int cell = body["fcgid"].integer();
    if (!succeeded(answer) || !isCell(cell)) return;
    auto city = std::make_unique<NpcCityInfo>();
    city->cell = cell;
    city->groupId = body["fcbc"].big();
    city->groupName = body.has("fcbcn") ? nameOf(body["fcbcn"]) : "null";
    city->periodStart = bounded(body["fcnt"]);
    // Only the group that holds it sees each troop.
    if (self().getPlayerClubID() && self().getPlayerClubID() == city->groupId) {
        // Number, name and count of a troop stand at the same index of three lists; the list of
        // numbers decides how many are read.
        const JsonView ids = body["fctl"];
        for (int i = 0; ids.isArray() && i < ids.size(); ++i)
            city->troops.push_back({ids[i].big(), nameOf(body["fctol"][i]), body["fctal"][i].integer()});
        city->troopCount = int32_t(city->troops.size());
    } else {
        // Everybody else gets the bare number, and the list of troops stays empty.
        city->troopCount = body["fctn"].integer();
    }
    city->ranking1 = readRanking(body["fccdl"]);
    city->ranking2 = readRanking(body["fcdl"]);
    // Has to be stored before the screen is called, which is given the cell and not the record.
    store().InsertNpcCityInfoByID(cell, std::move(city));
    UI_NPCCity::getInstance()->onRefreshNpcCityInfo(cell);
}

void groupLand(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    const JsonView list = body["cfl"];
    if (failed(answer)) return;
    std::vector<int> cities, counts;
    for (int i = 0; i < list.size(); ++i) {
        // A bad cell is left out of both lists, so they stay in step: with the second of three
        // cells bad, counts 3, 4, 5 become 3, 5.
        if (!isCell(list[i].big())) continue;
        cities.push_back(list[i].integer());
        counts.push_back(body["cftn"][i].integer());
    }
    // The group's record changes only if the list came, but an open page is refreshed in any case,
    // if need be with empty lists.
    if (self().heldClub && list.isArray()) self().heldClub->famousCities.assign(cities.begin(), cities.end());
    if (GroupLand* page = GroupLand::existing()) page->onRefreshLand(cities, counts);
}

} // namespace answers
