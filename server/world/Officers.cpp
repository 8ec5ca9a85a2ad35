/*
 * Creates officers and takes them through a player's service. newOfficer draws a face and names
 * and sets the abilities by stars, enlist places him in a city, raise lifts him, and discharge
 * removes him. The officers themselves are in player.officers, while a city knows them only by id
 * in its posts, so leavePosts must run whenever one goes.
 */
#include "server/world/Officers.h"

#include "game/data/UserCity.h"

#include <algorithm>

namespace server {
namespace {

// Portraits, first names and family names stand in one table, a thousand numbers apart. Of each, 11 to 30
// are of the Axis.
enum Pieces { Portraits = 0, FirstNames = 1000, FamilyNames = 2000 };

// 1011 to 1030 give 2, while 1010 and 1031 give 1.
int32_t sideOf(int32_t piece) { return piece % 1000 > 10 && piece % 1000 <= 30 ? 2 : 1; }

// Picks at random among the pieces used least, or returns 0 if the side has none. Pairs compare
// officers in service first, then offers and the guest: a piece seen in two offers still beats one
// that a serving officer bears.
int32_t leastKnown(const QV7GameDataSys& tables, const Player& player, Pieces kind, int32_t Officer::*piece) {
    const auto uses = [&](int32_t id) {
        return std::pair(std::ranges::count(player.officers, id, piece),
                         std::ranges::count(player.offers, id, piece) + (player.guest.*piece == id));
    };
    std::vector<int32_t> best;
    for (const auto& [id, record] : tables.All<GameOfficer>()) {
        if (id / 1000 != kind / 1000 || sideOf(id) != (player.faction == 2 ? 2 : 1)) continue;
        // best holds pieces with equal use; a rarer one throws them all out.
        if (!best.empty() && uses(id) < uses(best.front())) best.clear();
        if (best.empty() || uses(id) == uses(best.front())) best.push_back(id);
    }
    return best.empty() ? 0 : best[lrand48() % best.size()];
}

} // namespace

Officer newOfficer(Game& game, const Player& player, int32_t star, Ability strength) {
    static constexpr int Strong[MostStars] = {40, 70, 130, 200, 260},
                         Other[MostStars] = {10, 30, 50, 90, 120};
    const QV7GameDataSys& tables = game.rules.tables;
    Officer officer{.offiid = game.world.newId()};
    officer.ofname = leastKnown(tables, player, FirstNames, &Officer::ofname);
    officer.olname = leastKnown(tables, player, FamilyNames, &Officer::olname);
    officer.oimage = leastKnown(tables, player, Portraits, &Officer::oimage);
    officer.state = Officer::Free;
    // The clamp keeps the index within both tables. Three stars give 130 in the strong ability and
    // 50 in the others.
    officer.star = std::clamp(star, 1, MostStars);
    for (Ability ability : Abilities)
        officer.*ability = (ability == strength ? Strong : Other)[officer.star - 1];
    return officer;
}

// At level 4, three serving officers leave room and four don't. States from IdleInGroup on take no
// place.
bool hasRoom(const Player& player, const City& city) {
    const auto serves = [&](const Officer& officer) {
        return officer.cityid == city.cityid && officer.state < Officer::IdleInGroup;
    };
    return std::ranges::count_if(player.officers, serves) < city.level(series::Headquarters);
}

void enlist(Player& player, const City& city, Officer officer) {
    officer.state = Officer::Idle;
    officer.cityid = city.cityid;
    officer.playerid = player.id;
    player.officers.push_back(std::move(officer));
    player.did(Deed::OfficerHired);
}

void discharge(Game& game, Player& player, int64_t id) {
    for (City* city : game.cities(player)) {
        game.rules.produce(player, *city, game.now()); // while he still counts
        leavePosts(*city, id);
    }
    // His items are handed back before he is erased, since they go with him. The id must be one of
    // the player's officers.
    for (const Equipment& worn : player.officer(id)->items) game.giveItem(player, worn.iid, 1);
    std::erase_if(player.officers, [&](const Officer& each) { return each.offiid == id; });
}

void leavePosts(City& city, int64_t officer) {
    for (int64_t* post : {&city.mayorid, &city.mofficer, &city.wofficer, &city.rofficer})
        if (*post == officer) *post = 0;
}

void raise(Officer& officer, int32_t rank, int32_t gain) {
    officer.lv = officer.rankid = rank;
    for (Ability ability : Abilities) officer.*ability += gain;
}

} // namespace server
