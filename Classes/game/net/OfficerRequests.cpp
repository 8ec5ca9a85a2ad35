/*
 * Builds and sends the requests about officers. Each pairs a PlayerCommand, whose constructor
 * writes the body value by value under its key, with a LoginPresenter method that hands the
 * arguments to Request; that creates the command and passes it to Send with a gate, and Send's
 * result goes back to the caller. The three OneAtATimeConnected requests share one ready flag, so
 * sending one uses up the turn of the others until a heartbeat's answer sets the flag again. The
 * LoggedIn ones do not wait for that flag.
 */
#include "game/net/NetCalls.h"
#include "game/net/Requests.h"

struct RefreshClubOfficerCommand : PlayerCommand {
    RefreshClubOfficerCommand(int64_t cityid, int uiindex) : PlayerCommand(cmd::RefreshClubOfficer) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("uiindex", uiindex);
    }
};

// Called right after Drink or HireOfficer, this is refused, since they have cleared the flag it
// needs. isOrder does not list its command, so an unanswered refresh alone does not make
// OpenOrders::any true.
int LoginPresenter::RefreshClubOfficer(int64_t cityid, int uiindex) {
    return Request<RefreshClubOfficerCommand>(Gate::OneAtATimeConnected, cityid, uiindex);
}

struct OfficerDrinkCommand : PlayerCommand {
    OfficerDrinkCommand(int64_t cityid, int cdtype, int dkcost) : PlayerCommand(cmd::OfficerDrink) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("cdtype", cdtype);
        AddCommandBody("dkcost", dkcost);
    }
};

int LoginPresenter::Drink(int64_t cityid, int cdtype, int dkcost) {
    return Request<OfficerDrinkCommand>(Gate::OneAtATimeConnected, cityid, cdtype, dkcost);
}

struct HireOfficerCommand : PlayerCommand {
    HireOfficerCommand(int64_t cityid, int64_t coid, int otype, bool dismiss)
        : PlayerCommand(cmd::HireOfficer) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("coid", coid);
        AddCommandBody("otype", otype);
        // The key is added only when it is true: with dismiss false this constructor writes
        // cityid, coid and otype and nothing about dismissal.
        if (dismiss) AddCommandBody("dismiss", true);
    }
};

int LoginPresenter::HireOfficer(int64_t cityid, int64_t coid, int otype, bool dismiss) {
    return Request<HireOfficerCommand>(Gate::OneAtATimeConnected, cityid, coid, otype, dismiss);
}

struct HireQuickOfficerCommand : PlayerCommand {
    HireQuickOfficerCommand(int64_t cityid, int64_t offiid) : PlayerCommand(cmd::HireQuickOfficer) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("offiid", offiid);
    }
};

// Does not take the ready flag, so a HireOfficer just sent does not hold it back; in return it
// needs a log-in, where HireOfficer needs a connection.
int LoginPresenter::HireQuickOfficer(int64_t cityid, int64_t offiid) {
    return Request<HireQuickOfficerCommand>(Gate::LoggedIn, cityid, offiid);
}

struct AppointOfficerCommand : PlayerCommand {
    AppointOfficerCommand(int64_t cityid, int64_t appoffid, int appoffpos)
        : PlayerCommand(cmd::AppointOfficer) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("appoffid", appoffid);
        AddCommandBody("appoffpos", appoffpos);
    }
};

int LoginPresenter::AppointOfficer(int64_t cityid, int64_t appoffid, int appoffpos) {
    netCalls.showBigMask();
    return Request<AppointOfficerCommand>(Gate::LoggedIn, cityid, appoffid, appoffpos);
}

struct LearnOfficerSkillCommand : PlayerCommand {
    LearnOfficerSkillCommand(int64_t offiid, int offlskill, int offltype)
        : PlayerCommand(cmd::LearnOfficerSkill) {
        AddCommandBody("offiid", offiid);
        AddCommandBody("offlskill", offlskill);
        AddCommandBody("offltype", offltype);
    }
};

// The first argument is dropped: the body names the officer by offiid and holds no city.
int LoginPresenter::LearOfficerSkill(int64_t, int64_t offiid, int offlskill, bool flag) {
    // The flag travels as a number, offltype: true becomes 1 and false becomes 2, so 0 is not sent
    // from here.
    return Request<LearnOfficerSkillCommand>(Gate::LoggedIn, offiid, offlskill, flag ? 1 : 2);
}

struct ForgetOfficerSkillCommand : PlayerCommand {
    ForgetOfficerSkillCommand(int64_t offiid, int offlskill) : PlayerCommand(cmd::ForgetOfficerSkill) {
        AddCommandBody("offiid", offiid);
        AddCommandBody("offlskill", offlskill);
    }
};

// Keeps the argument order of LearOfficerSkill, with the first one dropped here too.
int LoginPresenter::ForgetOfficerSkill(int64_t, int64_t offiid, int offlskill) {
    return Request<ForgetOfficerSkillCommand>(Gate::LoggedIn, offiid, offlskill);
}

struct OfficerUpdateCommand : PlayerCommand {
    OfficerUpdateCommand(int64_t cityid, int64_t offiid, int offuotype, const std::vector<int>& offuoid)
        : PlayerCommand(cmd::OfficerUpdate) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("offiid", offiid);
        AddCommandBody("offuotype", offuotype);
        AddCommandBody("offuoid", offuoid);
    }
};

// The whole list goes out under the single key offuoid, even when it is empty, unlike pol in
// PracticeCommand.
int LoginPresenter::OfficerUpdate(int64_t cityid, int64_t offiid, int offuotype,
                                  const std::vector<int>& offuoid) {
    return Request<OfficerUpdateCommand>(Gate::LoggedIn, cityid, offiid, offuotype, offuoid);
}

struct OfficerCopyCommand : PlayerCommand {
    OfficerCopyCommand(int64_t offcoid, int64_t offctid) : PlayerCommand(cmd::OfficerCopy) {
        AddCommandBody("offcoid", offcoid);
        AddCommandBody("offctid", offctid);
    }
};

// Only the two middle arguments reach the body. Both are int64_t, so swapping offcoid and offctid
// would compile and exchange their keys.
int LoginPresenter::OfficerCopy(int64_t, int64_t offcoid, int64_t offctid, int) {
    return Request<OfficerCopyCommand>(Gate::LoggedIn, offcoid, offctid);
}

struct IncreaseOfficerHonestCommand : PlayerCommand {
    IncreaseOfficerHonestCommand(int64_t offiid, int ohonest) : PlayerCommand(cmd::IncreaseOfficerHonest) {
        AddCommandBody("offiid", offiid);
        AddCommandBody("ohonest", ohonest);
    }
};

int LoginPresenter::IncreaseOfficerHonest(int64_t offiid, int ohonest) {
    return Request<IncreaseOfficerHonestCommand>(Gate::LoggedIn, offiid, ohonest);
}

struct PracticeCommand : PlayerCommand {
    PracticeCommand(int pc, const std::vector<int64_t>& pol, int pgrid, int plv)
        : PlayerCommand(cmd::Practice) {
        // The same for each practice: callers cannot choose it.
        AddCommandBody("mapID", 1);
        AddCommandBody("pc", pc);
        AddCommandBody("pgrid", pgrid);
        AddCommandBody("plv", plv);
        // An empty list leaves the key out altogether instead of sending an empty array.
        if (!pol.empty()) AddCommandBody("pol", pol);
    }
};

int LoginPresenter::PracticeOfficer(int pc, const std::vector<int64_t>& pol, int pgrid, int plv) {
    return Request<PracticeCommand>(Gate::LoggedIn, pc, pol, pgrid, plv);
}
