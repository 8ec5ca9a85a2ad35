/*
 * Turns the player's city actions into requests: building, troops, research, timers, policies,
 * defence and transport between cities. A command struct fills its body in the constructor, and
 * the LoginPresenter method next to it names that struct and a Gate in a call to Request, whose
 * int result goes back to the caller. Apart from AutoTransport, which looks up both cities and a
 * route first, the methods test nothing themselves and pass their values on as given. Arguments
 * after the Gate must follow the order of the command's constructor, which often differs from the
 * order of the method.
 */
#include "game/data/DataCalls.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/vocabulary.h"
#include "game/net/NetCalls.h"
#include "game/net/Requests.h"

struct BuildBuildingCommand : PlayerCommand {
    BuildBuildingCommand(int64_t cityid, int bid, int bpx, int bpy, int btpx, int btpy, bool ba)
        : PlayerCommand(cmd::BuildBuilding) {
        AddCommandBody("bid", bid);
        AddCommandBody("bpx", bpx);
        AddCommandBody("bpy", bpy);
        AddCommandBody("btpx", btpx);
        AddCommandBody("btpy", btpy);
        AddCommandBody("cityid", cityid);
        AddCommandBody("ba", ba);
    }
};

// Uses Gate::OneAtATime, as do the demolition, troop, research and timer requests below. The other
// methods use Gate::LoggedIn, so choose the gate on purpose when adding a request.
int LoginPresenter::BuildBuilding(int64_t cityid, int bid, int bpx, int bpy, int btpx, int btpy, bool ba) {
    return Request<BuildBuildingCommand>(Gate::OneAtATime, cityid, bid, bpx, bpy, btpx, btpy, ba);
}

struct DegradeBuildingCommand : PlayerCommand {
    DegradeBuildingCommand(int bid, int64_t cityid, int bpx, int bpy, int btpx, int btpy, bool btolv1)
        : PlayerCommand(cmd::DegradeBuilding) {
        AddCommandBody("bid", bid);
        AddCommandBody("bpx", bpx);
        AddCommandBody("bpy", bpy);
        AddCommandBody("btpx", btpx);
        AddCommandBody("btpy", btpy);
        AddCommandBody("btolv1", btolv1);
        AddCommandBody("cityid", cityid);
    }
};

// The method takes cityid first, but the command wants bid first, so the two are swapped in the
// call below. Both are integers, and a wrong order could still compile through implicit
// conversion.
int LoginPresenter::DegradeBuilding(int64_t cityid, int bid, int bpx, int bpy, int btpx, int btpy,
                                    bool btolv1) {
    return Request<DegradeBuildingCommand>(Gate::OneAtATime, bid, cityid, bpx, bpy, btpx, btpy, btolv1);
}

struct MoveBuildingCommand : PlayerCommand {
    // The building is named by its 64-bit buid, so only one pair of coordinates is sent, without
    // the bid and the bpx and bpy that building and demolition need.
    MoveBuildingCommand(int64_t cityid, int64_t buid, int btpx, int btpy) : PlayerCommand(cmd::MoveBuilding) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("buid", buid);
        AddCommandBody("btpx", btpx);
        AddCommandBody("btpy", btpy);
    }
};

int LoginPresenter::MoveBuilding(int64_t cityid, int64_t buid, int btpx, int btpy) {
    return Request<MoveBuildingCommand>(Gate::LoggedIn, cityid, buid, btpx, btpy);
}

// Derives from BaseCommand and not from PlayerCommand, so the constructor has to add the player id
// itself.
struct BuildArmyCommand : BaseCommand {
    BuildArmyCommand(int64_t cityid, const std::vector<int64_t>& buid, int aid, int anum)
        : BaseCommand(cmd::BuildArmy) {
        // This test must stay ahead of AddPlayerId: with an empty buid the constructor adds
        // nothing at all, not even the player id. With one or more entries all five parts are
        // added.
        if (buid.empty()) return;
        AddPlayerId();
        AddCommandBody("aid", aid);
        AddCommandBody("buid", buid);
        AddCommandBody("anum", anum);
        AddCommandBody("cityid", cityid);
    }
};

// One call covers several buildings: the whole buid list travels in a single request, together
// with one aid and one anum.
int LoginPresenter::BuildArmy(int64_t cityid, const std::vector<int64_t>& buid, int aid, int anum) {
    return Request<BuildArmyCommand>(Gate::OneAtATime, cityid, buid, aid, anum);
}

struct DismissArmyCommand : PlayerCommand {
    // No city id is sent, unlike with BuildArmyCommand, so the caller has no way to name a city
    // here.
    DismissArmyCommand(int aid, int anum) : PlayerCommand(cmd::DismissArmy) {
        AddCommandBody("aid", aid);
        AddCommandBody("anum", anum);
    }
};

int LoginPresenter::DismissArmy(int aid, int anum) {
    return Request<DismissArmyCommand>(Gate::OneAtATime, aid, anum);
}

struct HealWoundedCommand : PlayerCommand {
    HealWoundedCommand(int64_t cityid, int healtype) : PlayerCommand(cmd::HealWounded) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("healtype", healtype);
    }
};

int LoginPresenter::HealWounded(int64_t cityid, int healtype) {
    return Request<HealWoundedCommand>(Gate::LoggedIn, cityid, healtype);
}

struct BuildTechCommand : PlayerCommand {
    BuildTechCommand(int64_t cityid, int bid) : PlayerCommand(cmd::BuildTech) {
        AddCommandBody("bid", bid);
        AddCommandBody("cityid", cityid);
    }
};

int LoginPresenter::BuildTech(int64_t cityid, int bid) {
    return Request<BuildTechCommand>(Gate::OneAtATime, cityid, bid);
}

struct TimerFinishCommand : PlayerCommand {
    TimerFinishCommand(int64_t cityid, int64_t timerid) : PlayerCommand(cmd::TimerFinish) {
        AddCommandBody("timerid", timerid);
        AddCommandBody("cityid", cityid);
    }
};

// Both ids are int64_t, so the compiler can't notice if they change places. Here the city comes
// first, while the cancel and accelerate commands below put the timer first.
int LoginPresenter::TimerFinish(int64_t cityid, int64_t timerid) {
    return Request<TimerFinishCommand>(Gate::OneAtATime, cityid, timerid);
}

struct CancelTimerCommand : PlayerCommand {
    explicit CancelTimerCommand(int64_t timerid) : PlayerCommand(cmd::CancelTimer) {
        // The caller gives only the timer; the city is read at the moment the command is built.
        // Its id therefore follows the current city, not a city the caller had in mind.
        AddCommandBody("cityid", currentCityId());
        AddCommandBody("timerid", timerid);
    }
};

int LoginPresenter::CancleTime(int64_t timerid) {
    return Request<CancelTimerCommand>(Gate::OneAtATime, timerid);
}

struct CancelWaitCommand : PlayerCommand {
    CancelWaitCommand(int64_t timerid, int64_t cityid) : PlayerCommand(cmd::CancelWait) {
        AddCommandBody("timerid", timerid);
        AddCommandBody("cityid", cityid);
    }
};

int LoginPresenter::CancleWait(int64_t timerid) {
    // Here the current city is read in the argument list, so before Request runs and looks at the
    // gate. CancelTimerCommand reads it inside its constructor instead.
    return Request<CancelWaitCommand>(Gate::OneAtATime, timerid, currentCityId());
}

struct AccelerateTimerCommand : PlayerCommand {
    AccelerateTimerCommand(int64_t timerid, int64_t cityid, int ttype) : PlayerCommand(cmd::AccelerateTimer) {
        AddCommandBody("timerid", timerid);
        AddCommandBody("cityid", cityid);
        AddCommandBody("ttype", ttype);
    }
};

int LoginPresenter::AccelerateTimer(int64_t timerid, int, int64_t cityid, int ttype) {
    return Request<AccelerateTimerCommand>(Gate::OneAtATime, timerid, cityid, ttype);
}

// Sends the same three fields as AccelerateTimerCommand, plus iindex and inum, under a command id
// of its own.
struct AccelerateTimerByItemCommand : PlayerCommand {
    AccelerateTimerByItemCommand(int64_t timerid, int64_t cityid, int ttype, int iindex, int inum)
        : PlayerCommand(cmd::AccelerateTimerByItem) {
        AddCommandBody("timerid", timerid);
        AddCommandBody("cityid", cityid);
        AddCommandBody("ttype", ttype);
        AddCommandBody("iindex", iindex);
        AddCommandBody("inum", inum);
    }
};

int LoginPresenter::AccelerateTimerByItem(int64_t timerid, int64_t cityid, int ttype, int iindex, int inum) {
    return Request<AccelerateTimerByItemCommand>(Gate::OneAtATime, timerid, cityid, ttype, iindex, inum);
}

struct SetCityTaxCommand : PlayerCommand {
    SetCityTaxCommand(int64_t cityid, int tax) : PlayerCommand(cmd::SetCityTax) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("tax", tax);
    }
};

int LoginPresenter::SetCityTax(int64_t cityid, int tax) {
    return Request<SetCityTaxCommand>(Gate::LoggedIn, cityid, tax);
}

struct IncreaseCitySupportCommand : PlayerCommand {
    IncreaseCitySupportCommand(int64_t cityid, int psupport) : PlayerCommand(cmd::IncreaseCitySupport) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("psupport", psupport);
    }
};

int LoginPresenter::IncreaseCitySupport(int64_t cityid, int psupport) {
    return Request<IncreaseCitySupportCommand>(Gate::LoggedIn, cityid, psupport);
}

struct ChangeCityNameCommand : PlayerCommand {
    // The name comes first in both the command and the method, unlike the city requests above that
    // lead with cityid. The text is passed on unchanged, with no test for length or emptiness.
    ChangeCityNameCommand(const std::string& cname, int64_t cityid) : PlayerCommand(cmd::ChangeCityName) {
        AddCommandBody("cname", cname);
        AddCommandBody("cityid", cityid);
    }
};

int LoginPresenter::ChangeCityName(const std::string& cname, int64_t cityid) {
    return Request<ChangeCityNameCommand>(Gate::LoggedIn, cname, cityid);
}

struct ChangeCapitalCommand : PlayerCommand {
    explicit ChangeCapitalCommand(int64_t cityid) : PlayerCommand(cmd::ChangeCapital) {
        AddCommandBody("cityid", cityid);
    }
};

int LoginPresenter::ChangeCapital(int64_t cityid) {
    return Request<ChangeCapitalCommand>(Gate::LoggedIn, cityid);
}

struct ChangeToCityCommand : PlayerCommand {
    explicit ChangeToCityCommand(int64_t cityid) : PlayerCommand(cmd::ChangeToCity) {
        AddCommandBody("cityid", cityid);
    }
};

// Sets no local state in this method; it only passes the request on. Code that depends on
// currentCityId(), such as CancleTime and CancleWait, reads that value at its own call.
int LoginPresenter::ChangeToCity(int64_t cityid) {
    return Request<ChangeToCityCommand>(Gate::LoggedIn, cityid);
}

// Policy requests carry no city id. This one and BuyPolicyCommand have the same two fields, so
// only the command id tells them apart.
struct UseNewPolicyCommand : PlayerCommand {
    UseNewPolicyCommand(int pindex, int ptime) : PlayerCommand(cmd::UseNewPolicy) {
        AddCommandBody("pindex", pindex);
        AddCommandBody("ptime", ptime);
    }
};

int LoginPresenter::UseNewPolicy(int pindex, int ptime) {
    return Request<UseNewPolicyCommand>(Gate::LoggedIn, pindex, ptime);
}

struct CancelPolicyCommand : PlayerCommand {
    explicit CancelPolicyCommand(int pindex) : PlayerCommand(cmd::CancelPolicy) {
        AddCommandBody("pindex", pindex);
    }
};

int LoginPresenter::CancelPolicy(int pindex) { return Request<CancelPolicyCommand>(Gate::LoggedIn, pindex); }

struct BuyPolicyCommand : PlayerCommand {
    BuyPolicyCommand(int pindex, int ptime) : PlayerCommand(cmd::BuyPolicy) {
        AddCommandBody("pindex", pindex);
        AddCommandBody("ptime", ptime);
    }
};

int LoginPresenter::BuyPolicy(int pindex, int ptime) {
    return Request<BuyPolicyCommand>(Gate::LoggedIn, pindex, ptime);
}

struct SetCityDefenceListCommand : PlayerCommand {
    SetCityDefenceListCommand(int64_t cityid, const std::vector<int>& adl)
        : PlayerCommand(cmd::SetCityDefenceList) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("adl", Json::Value(Json::arrayValue)); // an empty list is no null here
        // An empty adl skips this line and leaves the empty array set above, so the key is still
        // present. A list such as {3, 5} is added here under the same key.
        if (!adl.empty()) AddCommandBody("adl", adl);
    }
};

int LoginPresenter::SetCityDefenceList(int64_t cityid, const std::vector<int>& adl) {
    return Request<SetCityDefenceListCommand>(Gate::LoggedIn, cityid, adl);
}

struct GetCityDefenceListCommand : PlayerCommand {
    explicit GetCityDefenceListCommand(int64_t cityid) : PlayerCommand(cmd::GetCityDefenceList) {
        AddCommandBody("cityid", cityid);
    }
};

// The int returned is the result of Request, so the defence list itself doesn't come back through
// this call.
int LoginPresenter::GetCityDefenceList(int64_t cityid) {
    return Request<GetCityDefenceListCommand>(Gate::LoggedIn, cityid);
}

struct RefreshGarrisonCommand : PlayerCommand {
    explicit RefreshGarrisonCommand(int64_t cityid) : PlayerCommand(cmd::RefreshGarrison) {
        AddCommandBody("cityid", cityid);
    }
};

int LoginPresenter::RefreshGarrison(int64_t cityid) {
    return Request<RefreshGarrisonCommand>(Gate::LoggedIn, cityid);
}

struct CommitAutoTransportCommand : PlayerCommand {
    CommitAutoTransportCommand(int64_t cityid, int64_t fcid, int64_t crop, int64_t steel, int64_t metal,
                               int64_t oil, int64_t gold, const std::vector<int>& tglist)
        : PlayerCommand(cmd::CommitAutoTransport) {
        // An amount of zero leaves its key out of the body. For example, crop 500, oil 20 and zero
        // for the rest sends only crop and oil, next to the two city ids and the list.
        if (crop) AddCommandBody("crop", crop);
        if (steel) AddCommandBody("steel", steel);
        if (metal) AddCommandBody("metal", metal);
        if (oil) AddCommandBody("oil", oil);
        if (gold) AddCommandBody("gold", gold);
        AddCommandBody("cityid", cityid);
        AddCommandBody("fcid", fcid);
        // Holds the route that AutoTransport found. That method returns early on an empty route,
        // so the list has at least one entry here.
        AddCommandBody("tglist", tglist);
    }
};

// Sends goods from cityid to fcid along a route worked out on the client. Three outcomes stop it
// before Request: a closed gate gives the result of NotSent, an unusable city gives 0 silently,
// and a missing route gives 0 with a message.
int LoginPresenter::AutoTransport(int64_t cityid, int64_t fcid, int64_t crop, int64_t steel, int64_t metal,
                                  int64_t oil, int64_t gold) {
    // Tested ahead of the lookups so that a refused gate ends in NotSent and the player sees no
    // message about roads. Request gets the same gate again at the end.
    if (!Pass(Gate::LoggedIn)) return NotSent(cmd::CommitAutoTransport);
    const UserCity* from = QV7UserDataSys::GetInstance()->GetUserCityByID(cityid);
    const UserCity* to = QV7UserDataSys::GetInstance()->GetUserCityByID(fcid);
    // The null tests must come first, since the minimum reads through both pointers. One negative
    // coordinate is enough to stop: from (10, 4) to (-1, 7) has a minimum of -1, while 0 is still
    // accepted.
    if (!from || !to || std::min({from->x, from->y, to->x, to->y}) < 0) return 0;
    const NetCalls::Route route = netCalls.routeByGroup(from->x, from->y, to->x, to->y);
    if (route.empty()) {
        dataCalls.showMessage(msg::NoRoadBetweenCities, 2);
        return 0;
    }
    // The amounts go on in the order crop, steel, metal, oil, gold. All five are int64_t, so a
    // swapped pair would compile and send the wrong goods.
    return Request<CommitAutoTransportCommand>(Gate::LoggedIn, cityid, fcid, crop, steel, metal, oil, gold,
                                               route);
}
