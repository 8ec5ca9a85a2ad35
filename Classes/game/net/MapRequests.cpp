/*
 * Sends the requests about the map, troops, reports and mining. A cell is one number, y * MapWidth
 * + x, which the methods split or put together as a command needs it. For a recalled troop and for
 * mining the route is worked out here and sent along in tglist. BuildCity, DestroyGrid and
 * TroopMove note the cell they act on in actionGrid, but only after a gate has let them through.
 * Methods that ask a gate themselves still send through Gate::LoggedIn, which changes nothing and
 * so can be asked twice.
 */
#include "game/data/ArmyRecords.h"
#include "game/data/DataCalls.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserCity.h"
#include "game/data/UserTroop.h"
#include "game/data/cells.h"
#include "game/data/kinds.h"
#include "game/net/NetCalls.h"
#include "game/net/Requests.h"

#include <algorithm>

// When the client last fetched the squares at the window: the server leaves out what is known.
static std::vector<Json::Value> knownSquares(int window) {
    // The window is given by the number of its top left cell, the same one that is sent as
    // mgridpos.
    std::vector<Json::Value> squares;
    for (const int32_t square : QV7UserDataSys::SquaresOfWindow(window)) {
        // The reference points into the vector and holds only until the next emplace_back, so both
        // values are filled in at once.
        Json::Value& known = squares.emplace_back();
        known["mgrsi"] = square;
        known["mgrst"] = QV7UserDataSys::GetInstance()->GetUserSquareByIndex(square);
    }
    return squares;
}

struct RefreshMapCommand : PlayerCommand {
    RefreshMapCommand(int mapID, int mgridpos, int mgridw, int mgridh, bool mgridd, int64_t mpt, int uiindex)
        : PlayerCommand(cmd::RefreshMap) {
        AddCommandBody("mapID", mapID);
        AddCommandBody("mgridd", mgridd);
        AddCommandBody("mpt", mpt);
        AddCommandBody("uiindex", uiindex);
        AddCommandBody("mgridpos", mgridpos);
        AddCommandBody("mgridw", mgridw);
        AddCommandBody("mgridh", mgridh);
        // With mgridd set the list is left out, so the server isn't told what is known already.
        if (!mgridd) AddCommandBody("mgrsis", knownSquares(mgridpos));
    }
};

int LoginPresenter::RefreshMapInfo(int mapID, int centre, int range, bool mgridd, int uiindex) {
    // The column of the centre less half the range, but not beyond the edge: with range 11, column
    // 100 gives 95 and column 3 gives 0. The row below works the same way.
    const int left = std::max(centre % MapWidth - range / 2, 0);
    const int top = std::max(centre / MapWidth - range / 2, 0);
    // Twice the range, at most 20: range 8 gives 16, range 15 gives 20.
    const int size = 2 * std::min(range, 10);
    return Request<RefreshMapCommand>(Gate::LoggedIn, mapID, top * MapWidth + left, size, size, mgridd,
                                      netCalls.mapStamp(), uiindex);
}

int LoginPresenter::ClickGrid(int grid) {
    // A click while another request is under way is dropped here, before the view moves.
    if (!std::exchange(ready, false)) return 0;
    netCalls.focusCell(grid % MapWidth, grid / MapWidth);
    const UserCity* city = QV7UserDataSys::GetInstance()->GetCurrentCity();
    // Size and stamp are 0 and mgridd is true, so the clicked cell goes out without a list of
    // known squares. Without a current city the region is 0.
    return Request<RefreshMapCommand>(Gate::LoggedIn, city ? city->region : 0, grid, 0, 0, true, 0, 145);
}

struct BuildCityCommand : PlayerCommand {
    BuildCityCommand(int tpid, int cpx, int cpy, int ctype, const std::string& cname)
        : PlayerCommand(cmd::BuildCity) {
        AddCommandBody("tpid", tpid);
        AddCommandBody("cpx", cpx);
        AddCommandBody("cpy", cpy);
        AddCommandBody("ctype", ctype);
        AddCommandBody("cname", cname);
    }
};

int LoginPresenter::BuildCity(int tpid, int cpx, int cpy, int ctype, const std::string& cname) {
    // This clears ready, which is why the Request below asks only for LoggedIn: a second
    // OneAtATime would find ready false and send nothing.
    if (!Pass(Gate::OneAtATime)) return 0;
    // Set after the gate, so that a dropped request doesn't overwrite the cell of the one under
    // way. Column 3 in row 2 is 2 * MapWidth + 3.
    actionGrid = cpy * MapWidth + cpx;
    return Request<BuildCityCommand>(Gate::LoggedIn, tpid, cpx, cpy, ctype, cname);
}

struct DestroyGridCommand : PlayerCommand {
    DestroyGridCommand(int gid, int mapID, bool dcity) : PlayerCommand(cmd::DestroyGrid) {
        AddCommandBody("gid", gid);
        AddCommandBody("mapID", mapID);
        AddCommandBody("dcity", dcity);
    }
};

int LoginPresenter::DestroyGrid(int gid, int mapID, bool dcity) {
    // When the gate is shut the earlier cell stays; the Request is still made, so that its own
    // gate deals with the failure.
    if (Pass(Gate::LoggedIn)) actionGrid = gid;
    return Request<DestroyGridCommand>(Gate::LoggedIn, gid, mapID, dcity);
}

struct TroopMoveCommand : PlayerCommand {
    TroopMoveCommand(const UserTroop& troop, const std::vector<int>& tglist, int64_t cid, bool ab)
        : PlayerCommand(cmd::TroopMove) {
        AddCommandBody("tid", troop.id);
        AddCommandBody("tat", troop.action);
        AddCommandBody("off1", troop.officer1);
        AddCommandBody("off2", troop.officer2);
        AddCommandBody("off3", troop.officer3);
        AddCommandBody("tg", troop.gold);
        AddCommandBody("tc", troop.crop);
        AddCommandBody("tst", troop.steel);
        AddCommandBody("tm", troop.metal);
        AddCommandBody("to", troop.oil);
        AddCommandBody("cid", cid);
        AddCommandBody("mid", troop.mapId);
        AddCommandBody("posx", troop.x);
        AddCommandBody("posy", troop.y);
        AddCommandBody("tglist", tglist);
        // The parentheses matter: braces would make a vector of the two iterators instead of the
        // elements between them.
        AddCommandBody("til", std::vector(troop.til.begin(), troop.til.end()));
        std::vector<Json::Value> units;
        for (const TroopArmyInfo& unit : troop.armyList) {
            Json::Value& line = units.emplace_back();
            line["aid"] = unit.armyId;
            line["anum"] = unit.count;
            line["astat"] = unit.state;
        }
        AddCommandBody("alist", units);
        AddCommandBody("btype", 1);
        AddCommandBody("ab", ab);
    }
};

// The way back of a troop: straight if all of it flies, else over friendly land, else over any.
static NetCalls::Route recallRoute(const UserTroop& troop, int goal) {
    const int x = goal % MapWidth, y = goal / MapWidth;
    // A single unit of another type makes this false. An army id without a record doesn't count
    // against flying, and an empty list counts as flying, because all_of is true for it.
    const bool flies =
        std::all_of(troop.armyList.begin(), troop.armyList.end(), [](const TroopArmyInfo& unit) {
            const GameArmy* army = QV7GameDataSys::GetInstance()->GetGameArmyByID(unit.armyId);
            return !army || army->atype == unit::Air;
        });
    if (flies) return netCalls.routeByPlane(troop.x, troop.y, x, y);
    const NetCalls::Route friendly = netCalls.routeByGroup(troop.x, troop.y, x, y);
    // An empty route means that there is no way, so the result can still be empty and the caller
    // has to test it.
    return friendly.empty() ? netCalls.routeByEnemy(troop.x, troop.y, x, y) : friendly;
}

int LoginPresenter::TroopMove(const UserTroop* troop, const std::vector<int>& route, int64_t cid, int kind,
                              bool ab) {
    constexpr int Recall = 4;
    // Asked here because the route, the messages and the mask come before the Request; NotSent
    // then does what Send would do for a lost order.
    if (!Pass(Gate::LoggedIn)) return NotSent(cmd::TroopMove);
    NetCalls::Route way = route;
    // For a recall only the last cell of the given route counts: it is the goal, and the way there
    // is worked out anew from where the troop stands.
    if (troop && !route.empty() && kind == Recall) {
        // A negative coordinate means that there is no cell to start from. The way is then empty
        // and the recall ends below without the message.
        const bool placed = troop->x >= 0 && troop->y >= 0;
        way = placed ? recallRoute(*troop, route.back()) : NetCalls::Route();
        if (placed && way.empty()) dataCalls.showMessage(msg::NoWay, 2);
    }
    // Reached with no troop, with an empty route from the caller or with a recall that found no
    // way. The mask is taken down, since no answer will come to do it.
    if (!troop || way.empty()) {
        dataCalls.hideMask(1);
        return 0;
    }
    netCalls.showBigMask();
    // The cell where the troop stands, not its goal.
    actionGrid = troop->y * MapWidth + troop->x;
    return Request<TroopMoveCommand>(Gate::LoggedIn, *troop, way, cid, ab);
}

struct RefreshTroopCommand : PlayerCommand {
    RefreshTroopCommand(int64_t tid, int uiindex, int64_t cid) : PlayerCommand(cmd::RefreshTroop) {
        AddCommandBody("tid", tid);
        AddCommandBody("uiindex", uiindex);
        // A cid of 0 is left out, so the server sees no key rather than a 0.
        if (cid) AddCommandBody("cid", cid);
    }
};

int LoginPresenter::RefreshTroop(int64_t tid, int uiindex, int64_t cid) {
    // While another request is under way this one shows the big mask and is dropped, not put off
    // until later.
    return Request<RefreshTroopCommand>(Gate::OneAtATimeMasked, tid, uiindex, cid);
}

struct RefreshTroopTrackCommand : PlayerCommand {
    // tid is a list here, though RefreshTroopCommand sends a single number under the same key.
    explicit RefreshTroopTrackCommand(const std::vector<int64_t>& tid)
        : PlayerCommand(cmd::RefreshTroopTrack) {
        AddCommandBody("tid", tid);
    }
};

int LoginPresenter::RefreshTroopTrackInfo(const std::vector<int64_t>& tid) {
    return Request<RefreshTroopTrackCommand>(Gate::LoggedIn, tid);
}

struct RefreshNoFightReportCommand : PlayerCommand {
    RefreshNoFightReportCommand(int64_t tid, int uiindex) : PlayerCommand(cmd::RefreshNoFightReport) {
        AddCommandBody("tid", tid);
        AddCommandBody("uiindex", uiindex);
    }
};

int LoginPresenter::RefreshNoFightReport(int64_t tid, int uiindex) {
    return Request<RefreshNoFightReportCommand>(Gate::OneAtATimeMasked, tid, uiindex);
}

struct RequestIntelligenceCommmand : PlayerCommand {
    explicit RequestIntelligenceCommmand(int uiindex) : PlayerCommand(cmd::RequestIntelligence) {
        AddCommandBody("uiindex", uiindex);
    }
};

// The same command as in RefreshIntelligence, but with a fixed uiindex and a gate that leaves
// ready alone, so it can go out while another request is under way.
int LoginPresenter::RequestIntel() { return Request<RequestIntelligenceCommmand>(Gate::LoggedIn, 27); }

int LoginPresenter::RefreshIntelligence(int uiindex) {
    return Request<RequestIntelligenceCommmand>(Gate::OneAtATime, uiindex);
}

struct GetFightResultListCommand : PlayerCommand {
    GetFightResultListCommand(int64_t rt, int uiindex) : PlayerCommand(cmd::GetFightResultList) {
        AddCommandBody("rt", rt);
        AddCommandBody("uiindex", uiindex);
    }
};

int LoginPresenter::GetFightResultList(int64_t rt, int uiindex) {
    // Doesn't touch ready either, unlike RefreshNoFightReport, which waits its turn behind the
    // mask.
    return Request<GetFightResultListCommand>(Gate::LoggedIn, rt, uiindex);
}

struct ShareReportCommand : PlayerCommand {
    ShareReportCommand(int64_t rid, int rtype, const std::string& rc) : PlayerCommand(cmd::ShareReport) {
        AddCommandBody("rid", rid);
        AddCommandBody("rtype", rtype);
        AddCommandBody("rc", rc);
    }
};

int LoginPresenter::ShareReport(int64_t rid, int rtype, const std::string& rc) {
    return Request<ShareReportCommand>(Gate::LoggedIn, rid, rtype, rc);
}

struct DeclareCommand : PlayerCommand {
    explicit DeclareCommand(int64_t dtid) : PlayerCommand(cmd::Declare) { AddCommandBody("dtid", dtid); }
};

int LoginPresenter::Decalre(int64_t dtid) { return Request<DeclareCommand>(Gate::LoggedIn, dtid); }

struct StartMiningCommand : PlayerCommand {
    StartMiningCommand(int64_t cityid, int mgrid, int mtime, int mtype, const std::vector<int>& tglist)
        : PlayerCommand(cmd::StartMining) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("mgrid", mgrid);
        AddCommandBody("mtime", mtime);
        AddCommandBody("mtype", mtype);
        AddCommandBody("tglist", tglist);
    }
};

int LoginPresenter::StartMining(int64_t cityid, int mgrid, int mtime, int mtype) {
    const UserCity* city = QV7UserDataSys::GetInstance()->GetUserCityByID(cityid);
    // Comes before the checks on city and cell, so that a missing line is dealt with first,
    // whatever the arguments are.
    if (!Pass(Gate::LoggedIn)) return NotSent(cmd::StartMining);
    // Negative numbers have to go before the division: -1 % MapWidth is -1 in C++, which is no
    // column.
    if (!city || city->x < 0 || city->y < 0 || mgrid < 0) return 0;
    // Only the way over friendly land is tried, without the second attempt that recallRoute makes.
    // If there is none, nothing is sent and the caller gets 0 without a message.
    const NetCalls::Route route = netCalls.routeByGroup(city->x, city->y, mgrid % MapWidth, mgrid / MapWidth);
    if (route.empty()) return 0;
    return Request<StartMiningCommand>(Gate::LoggedIn, cityid, mgrid, mtime, mtype, route);
}

struct GainMiningCommand : PlayerCommand {
    GainMiningCommand(int64_t cityid, int mgrid) : PlayerCommand(cmd::GainMining) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("mgrid", mgrid);
    }
};

// Needs no route, unlike StartMining: the city and the cell are enough.
int LoginPresenter::GainMining(int64_t cityid, int mgrid) {
    return Request<GainMiningCommand>(Gate::LoggedIn, cityid, mgrid);
}

struct RefreshNpcCityInfoCommand : PlayerCommand {
    explicit RefreshNpcCityInfoCommand(int fcgid) : PlayerCommand(cmd::RefreshNpcCityInfo) {
        AddCommandBody("fcgid", fcgid);
    }
};

int LoginPresenter::RefreshNpcCityInfo(int fcgid) {
    return Request<RefreshNpcCityInfoCommand>(Gate::LoggedIn, fcgid);
}

struct RecallNpccityTroopCommand : PlayerCommand {
    RecallNpccityTroopCommand(int64_t tid, int fcgid) : PlayerCommand(cmd::RecallNpccityTroop) {
        AddCommandBody("tid", tid);
        AddCommandBody("fcgid", fcgid);
    }
};

// No route is worked out on this side, unlike for a recall through TroopMove; the server gets just
// the two numbers.
int LoginPresenter::RecallNpccityTroop(int64_t tid, int fcgid) {
    return Request<RecallNpccityTroopCommand>(Gate::LoggedIn, tid, fcgid);
}
