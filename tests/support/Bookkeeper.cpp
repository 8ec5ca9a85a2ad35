/*
 * Compares what the client shows and stores about its player with the server's world, and reports
 * each difference as a fault of the tour. Three tables drive it: amounts on the bar that may be
 * slightly off, words on the bar that must match exactly, and records turned into lines of text,
 * one set from the client and one from the server. balance() walks the tables inside one call into
 * the server. Apart from that, the constructor hooks into the handling of answers to catch orders
 * that were refused.
 */
#include "support/Bookkeeper.h"

#include "game/data/UserOfficer.h"
#include "game/data/UserTroop.h"
#include "game/net/NetCalls.h"
#include "game/net/OpenOrders.h"
#include "game/ui/kit/kit.h"
#include "server/world/Standing.h"

#include <algorithm>
#include <set>
#include <sstream>

using namespace server;

namespace {

// Holds references only, so it may not outlive the call into the server in which balance() makes
// it.
struct Truth {
    Game& game;
    const server::Player& player;
    const City& city; // that he looks at
};

// -- On the bar

std::string onBar(Tour& tour, const std::string& place) { // in sight or not
    // A widget that is no label gives an empty text. amount() reads that as 0, so it shows up as a
    // difference once the real amount is beyond the tolerance.
    const auto* label = dynamic_cast<eng::Label*>(tour.at("ui_hud:1030/" + place));
    return label ? label->text() : "";
}

// The functions in these tables capture nothing, which lets them be plain pointers in a constant
// table. A new amount needs only a row with its label's tag.
struct Amount {
    const char* thing;
    int label;
    double (*real)(const Truth&);
};
constexpr Amount Amounts[] = {
    {"crop", 10312, [](const Truth& truth) { return truth.city.stock.crop; }},
    {"steel", 10322, [](const Truth& truth) { return truth.city.stock.steel; }},
    {"oil", 10332, [](const Truth& truth) { return truth.city.stock.oil; }},
    {"metal", 10342, [](const Truth& truth) { return truth.city.stock.metal; }},
    {"gold", 10352, [](const Truth& truth) { return truth.city.stock.gold; }},
    {"people", 10362, [](const Truth& truth) { return truth.city.pnum; }},
    {"diamonds", 10372, [](const Truth& truth) { return double(truth.player.money()); }},
};

// Unlike an Amount, this is compared letter for letter, so real() must build the text just as the
// bar writes it.
struct Words {
    const char* thing;
    const char* place;
    std::string (*real)(const Truth&);
};
constexpr Words Standing[] = {
    {"honour", "200/2", [](const Truth& truth) { return std::to_string(truth.player.honer); }},
    {"lands", "200/3",
     [](const Truth& truth) {
         // Counts his lands whether or not a city stands on them; the record of wild lands further
         // down leaves the cities out.
         const auto held = std::ranges::count_if(
             truth.game.world.lands, [&](const auto& land) { return land.second.owner == truth.player.id; });
         return shareText(held, truth.game.rules.landLimit(truth.player, truth.game.world.cities));
     }},
    {"group", "200/4",
     [](const Truth& truth) {
         // A clubid without a group at the server must appear as "-".
         const auto group = truth.game.world.groups.find(truth.player.clubid);
         return group == truth.game.world.groups.end() ? "-" : group->second.clubname;
     }},
};

// "1.23M" as the bar writes it.
double amount(const std::string& shown) {
    // strtod leaves unit at the first character it can't read: "1.23M" gives 1.23 and 'M', hence
    // 1230000. Without B or M the number stands as it is, and an empty text gives 0.
    char* unit = nullptr;
    const double number = std::strtod(shown.c_str(), &unit);
    return number * (*unit == 'B' ? 1e9 : *unit == 'M' ? 1e6 : 1);
}

// A number of the bar is cut, and its last report some seconds old.
bool isNear(double shown, double real) { return std::abs(shown - real) <= 5 + real / 1000; }

// -- Behind it: records, a line each

using Lines = std::multiset<std::string>;

std::string line(const auto&... facts) {
    std::ostringstream out;
    // The first fact gets the empty gap and the later ones a space, as exchange hands out the old
    // value and stores the new: line(7, 2) is "7 2".
    const char* gap = "";
    ((out << std::exchange(gap, " ") << facts), ...);
    return out.str();
}

// An empty line means "leave this record out", and erase removes every copy of it. The multiset
// makes order irrelevant but keeps duplicates, so a record held twice on one side is still a
// difference.
Lines each(const auto& records, const auto& line) {
    Lines lines;
    for (const auto& record : records) lines.insert(line(record));
    lines.erase("");
    return lines;
}

// A count of 0 is dropped, so an entry that was used up equals one that doesn't exist.
const auto pair = [](const auto& entry) { return entry.second ? line(entry.first, entry.second) : ""; };
const auto itself = [](const auto& value) { return line(value); };

// Of a player's timers those that change what he can do.
std::string state(int kind, int64_t what, int64_t of) {
    // Other kinds give an empty line, which each() drops. The callers pass the sum of two
    // parameters, so it doesn't matter which of the two carries the value.
    const bool counts =
        kind == TimerResearch || kind == TimerWarDeclared || kind == TimerPolicy || kind == TimerState;
    return counts ? line(kind, what, of) : "";
}

// Both functions must write the same facts in the same order, because only the finished lines are
// compared.
struct Row {
    const char* thing;
    Lines (*shown)(const UserCity&);
    Lines (*real)(const Truth&);
};
// Rows that ignore the UserCity argument compare what belongs to the whole player; the others
// cover just the city on the screen.
const Row Records[] = {
    {"cities",
     [](const UserCity&) {
         return each(self().cityList, [](const _citydata& own) {
             const UserCity* city = store().GetUserCityByID(own.id);
             // A city that is listed but not in the store gives its id alone. That can't equal the
             // server's longer line, so the gap is reported instead of a null pointer being
             // followed. Officers and troops are treated likewise.
             return city ? line(own.id, city->name, city->type, cellAt(own.x, own.y)) : line(own.id);
         });
     },
     [](const Truth& truth) {
         return each(truth.game.cities(truth.player), [](const City* city) {
             return line(city->cityid, city->cname, city->ctype, city->cell);
         });
     }},
    {"buildings",
     [](const UserCity& city) {
         return each(city.buildingList, [](const UserBuilding& b) { return line(b.uniqueId, b.id); });
     },
     [](const Truth& truth) {
         return each(truth.city.blist, [](const Building& b) { return line(b.buid, b.bid); });
     }},
    {"units", [](const UserCity& city) { return each(city.armyMap, pair); },
     [](const Truth& truth) { return each(truth.city.armies, pair); }},
    {"wounded", [](const UserCity& city) { return each(city.woundedMap, pair); },
     [](const Truth& truth) { return each(truth.city.wounded, pair); }},
    {"work in the city",
     [](const UserCity& city) {
         return each(city.timerList, [](const _timer& t) {
             // Mine timers are left out on the client's side only; the server's tlist is taken
             // whole.
             return t.kind == TimerMine ? "" : line(t.id, t.para1, t.finish);
         });
     },
     [](const Truth& truth) {
         return each(truth.city.tlist, [](const Timer& t) { return line(t.timerid, t.tpara1, t.tftime); });
     }},
    {"work that waits",
     [](const UserCity& city) {
         return each(city.waitList, [](const _wait& w) { return line(w.id, w.para1, w.para2, w.para3); });
     },
     [](const Truth& truth) {
         return each(truth.city.wlist,
                     [](const Wait& w) { return line(w.timerid, w.tpara1, w.tpara2, w.tpara3); });
     }},
    {"items", [](const UserCity&) { return each(self().itemCounts, pair); },
     [](const Truth& truth) { return each(truth.player.items, pair); }},
    {"posts",
     [](const UserCity& city) {
         // One line for the four posts, so a single wrong holder shows the whole set. The order is
         // mayor, m, w, r on both sides.
         return Lines{line(city.mayorId, city.mOfficerId, city.wOfficerId, city.rOfficerId)};
     },
     [](const Truth& truth) {
         return Lines{
             line(truth.city.mayorid, truth.city.mofficer, truth.city.wofficer, truth.city.rofficer)};
     }},
    {"officers",
     [](const UserCity& city) {
         return each(city.officerIdList, [](int64_t id) {
             const UserOfficer* officer = store().GetUserOfficerByID(id);
             return officer ? line(id, officer->level, officer->state) : line(id);
         });
     },
     [](const Truth& truth) {
         return each(truth.player.officers, [&](const Officer& officer) {
             // The server keeps the officers with the player, the client by city. Only those of
             // this city with a state below IdleInGroup are expected in the client's list.
             const bool serves = officer.cityid == truth.city.cityid && officer.state < Officer::IdleInGroup;
             return serves ? line(officer.offiid, officer.lv, officer.state) : "";
         });
     }},
    {"troops",
     [](const UserCity&) {
         return each(self().troopIdList, [](int64_t id) {
             const UserTroop* troop = store().GetUserTroopByID(id);
             return troop ? line(id, troop->state) : line(id);
         });
     },
     [](const Truth& truth) {
         return each(truth.game.world.troops, [&](const auto& entry) {
             const Troop& troop = entry.second;
             // The world's troops belong to many players, so those of others become empty lines
             // and drop out.
             return troop.player == truth.player.id ? line(troop.tid, troop.ts) : "";
         });
     }},
    {"wild lands", [](const UserCity&) { return each(self().wildGridList, itself); },
     [](const Truth& truth) {
         return each(truth.game.world.lands, [&](const auto& entry) {
             const Land& land = entry.second;
             // Land under a city is not wild, though he owns it.
             const bool isWild = land.owner == truth.player.id && !truth.game.cityAt(land.map, land.cell);
             return isWild ? line(land.cell) : "";
         });
     }},
    {"technologies", [](const UserCity&) { return each(self().techList, itself); },
     [](const Truth& truth) { return each(truth.player.techs, itself); }},
    {"policies, wars and research",
     [](const UserCity&) {
         return each(self().timerList,
                     [](const _timer& t) { return state(t.kind, t.para1, t.para2 + t.para3); });
     },
     [](const Truth& truth) {
         return each(truth.player.ptlist,
                     [](const Timer& t) { return state(t.ttype, t.tpara1, t.tpara2 + t.tpara3); });
     }},
    {"technologies of the group",
     [](const UserCity&) {
         // Without a group the client's side is empty, as is the server's when the clubid finds no
         // group.
         const auto none = std::map<int32_t, int32_t>();
         return each(self().heldClub ? self().heldClub->finishedTechs : none, pair);
     },
     [](const Truth& truth) {
         // The server lists finished technologies one by one, while the client keeps one id for a
         // series. Only the highest id of a series is kept: if 1, 2 and 3 share one, 3 remains.
         // Ids that the tables don't know are skipped.
         std::map<int32_t, int32_t> best;
         if (const auto group = truth.game.world.groups.find(truth.player.clubid);
             group != truth.game.world.groups.end())
             for (int32_t id : group->second.techs)
                 if (const auto* tech = truth.game.rules.tables.GetGameGroupTechByID(id))
                     best[tech->series] = std::max(best[tech->series], id);
         return each(best, pair);
     }},
};

// set_difference needs sorted input, which a multiset gives. It respects duplicates: two equal
// lines against one leave one over.
std::string onlyIn(const Lines& one, const Lines& other) {
    Lines rest;
    std::ranges::set_difference(one, other, std::inserter(rest, rest.end()));
    std::string text;
    for (const std::string& line : rest) text += (text.empty() ? "" : ", ") + line;
    return text.empty() ? "nothing" : text;
}

} // namespace

// -- Orders

// What the game can't foresee: others were faster, or the server alone has the answer.
static bool mayBeRefused(int command) {
    using namespace cmd;
    // A refusal of these commands is no fault. A command belongs here only if the screen had no
    // means of knowing the answer beforehand.
    return std::ranges::count(
        std::array{TroopMove, Declare, DealTrade, JoinClub, InviteClub, ClubDiplomacy, CreateClub, GetGift},
        command);
}

// The handler in place is copied into the new one before being replaced, so the game goes on
// getting its answers. The new handler holds this object's address, so the object must live as
// long as answers can arrive.
Bookkeeper::Bookkeeper(Tour& tour, std::string nick) : tour(tour), nick(std::move(nick)) {
    netCalls.handleAnswer = [this, handleAnswer = netCalls.handleAnswer](LoginPresenter& game,
                                                                         const BaseResponse& answer) {
        // The game handles the answer first, so a refusal is reported after the client has taken
        // it in.
        handleAnswer(game, answer);
        const int command = answer.GetCommandId();
        // Status 2 is the refusal; other commands than orders may return it without a fault.
        if (answer.GetCommandStatus() == 2 && isOrder(command) && !mayBeRefused(command))
            this->tour.fail("order " + std::to_string(command) + " was offered and refused");
    };
}

// Meant for a moment when nothing is under way, since an answer still travelling would look like a
// difference.
void Bookkeeper::balance() {
    tour.server.with(nick, [this](Game& game, server::Player& player) {
        const UserCity* shown = currentCity();
        // Null if the city on the screen isn't this player's. Nothing else could be compared then,
        // so it ends with that one fault.
        const City* city = shown ? game.city(player, shown->id) : nullptr;
        if (!city) return tour.fail("the city on the screen is none of his");
        const Truth truth{game, player, *city};
        // Reports without returning, so one pass names the differences in all the tables.
        const auto differ = [this](const char* thing, const std::string& seen, const std::string& real) {
            tour.fail(line(thing, "shown:", seen + ";", "at the server:", real));
        };
        // The tolerance is 5 plus a thousandth of the real amount: for 5000 gold that is 10, so
        // 4990 passes and 4989 doesn't.
        for (const auto& [thing, place, real] : Amounts)
            if (const std::string seen = onBar(tour, std::to_string(place));
                !isNear(amount(seen), real(truth)))
                differ(thing, seen, std::to_string(int64_t(real(truth))));
        for (const auto& [thing, place, real] : Standing)
            if (const std::string seen = onBar(tour, place); seen != real(truth))
                differ(thing, seen, real(truth));
        // Both sides use the same formula, so a difference comes from the abilities put into it
        // and not from the sum.
        const float seen = formulas::totalPower(rules().getPlayerAbilities()) * 100,
                    real = formulas::totalPower(powersOf(game, player)) * 100;
        if (!isNear(seen, real)) differ("power", std::to_string(int(seen)), std::to_string(int(real)));
        // The difference is taken in both directions: what only the client has and what only the
        // server has. A changed record therefore appears on both sides of the message.
        for (const Row& row : Records)
            if (const Lines left = row.shown(*shown), right = row.real(truth); left != right)
                differ(row.thing, onlyIn(left, right), onlyIn(right, left));
    });
}
