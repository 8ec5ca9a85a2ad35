/*
 * Builds the requests about clubs and groups. Each presenter method hands its arguments to Request
 * together with Gate::LoggedIn and a command type, and returns what Request returns. The command's
 * constructor gives its command constant to PlayerCommand and adds the fields under the keys of
 * the protocol. Arguments are matched by position, so a method's call and the constructor have to
 * agree in their order. Fields go out with whatever value they have, except for a few that are
 * left out when empty or zero.
 */
#include "game/net/Requests.h"

// The fields are added in another order than the parameters, with cityid first though it is the
// fifth. Calls have to follow the parameters; three ints stand side by side there, and the
// compiler wouldn't notice two of them swapped.
struct CreateClubCommand : PlayerCommand {
    CreateClubCommand(const std::string& clubname, int flagindex, int ccposx, int ccposy, int64_t cityid,
                      int cctype)
        : PlayerCommand(cmd::CreateClub) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("clubname", clubname);
        AddCommandBody("flagindex", flagindex);
        AddCommandBody("ccposx", ccposx);
        AddCommandBody("ccposy", ccposy);
        AddCommandBody("cctype", cctype);
    }
};

int LoginPresenter::CreateClub(const std::string& clubname, int flagindex, int ccposx, int ccposy,
                               int64_t cityid, int cctype) {
    return Request<CreateClubCommand>(Gate::LoggedIn, clubname, flagindex, ccposx, ccposy, cityid, cctype);
}

struct TopClubCommand : PlayerCommand {
    TopClubCommand(int page, int uiindex, int tt) : PlayerCommand(cmd::TopClub) {
        AddCommandBody("uiindex", uiindex);
        // The one key here that is not named like its parameter. Renaming the parameter is
        // harmless, but changing the key changes the request.
        AddCommandBody("TOPTEN_PAGE", page);
        AddCommandBody("tt", tt);
    }
};

int LoginPresenter::RefreshClub(int page, int uiindex, int tt) {
    return Request<TopClubCommand>(Gate::LoggedIn, page, uiindex, tt);
}

struct RefreshClubInfoCommand : PlayerCommand {
    // The id comes first among the parameters but second in the body. Given the wrong way round,
    // the 64-bit id would be narrowed to an int.
    RefreshClubInfoCommand(int64_t clubid, int uiindex) : PlayerCommand(cmd::RefreshClubInfo) {
        AddCommandBody("uiindex", uiindex);
        AddCommandBody("clubid", clubid);
    }
};

int LoginPresenter::RefreshClubInfo(int64_t clubid, int uiindex) {
    return Request<RefreshClubInfoCommand>(Gate::LoggedIn, clubid, uiindex);
}

struct RefreshClubListCommand : PlayerCommand {
    RefreshClubListCommand(const std::vector<int64_t>& clubid, int uiindex)
        : PlayerCommand(cmd::RefreshClubList) {
        AddCommandBody("uiindex", uiindex);
        // The key is the same as in RefreshClubInfoCommand, but here it carries a list of ids
        // instead of a single one. An empty list is added like any other.
        AddCommandBody("clubid", clubid);
    }
};

int LoginPresenter::RefreshClubList(const std::vector<int64_t>& clubid, int uiindex) {
    return Request<RefreshClubListCommand>(Gate::LoggedIn, clubid, uiindex);
}

struct InviteClubCommand : PlayerCommand {
    InviteClubCommand(int64_t ibeginid, int64_t itargetid, int itype, const std::string& istring,
                      const std::string& itname)
        : PlayerCommand(cmd::InviteClub) {
        AddCommandBody("ibeginid", ibeginid);
        AddCommandBody("itargetid", itargetid);
        AddCommandBody("itype", itype);
        AddCommandBody("istring", istring);
        // Only this field may be missing. An empty istring is still sent, so the two strings at
        // the end aren't interchangeable.
        if (!itname.empty()) AddCommandBody("itname", itname);
    }
};

int LoginPresenter::InviteClub(int64_t ibeginid, int64_t itargetid, int itype, const std::string& istring,
                               const std::string& itname) {
    return Request<InviteClubCommand>(Gate::LoggedIn, ibeginid, itargetid, itype, istring, itname);
}

struct JoinClubCommand : PlayerCommand {
    // The operation and uiindex are both ints in neighbouring places, so their order in the call
    // needs care.
    JoinClubCommand(int64_t inviteid, int inviteop, int uiindex) : PlayerCommand(cmd::JoinClub) {
        AddCommandBody("inviteid", inviteid);
        AddCommandBody("inviteop", inviteop);
        AddCommandBody("uiindex", uiindex);
    }
};

int LoginPresenter::JoinClub(int64_t inviteid, int inviteop, int uiindex) {
    return Request<JoinClubCommand>(Gate::LoggedIn, inviteid, inviteop, uiindex);
}

struct ClubOPCommand : PlayerCommand {
    ClubOPCommand(int64_t clubid, int cop, int64_t copt, const std::string& copd, const std::string& copb,
                  int copap, int64_t coprid, int uiindex)
        : PlayerCommand(cmd::ClubOP) {
        AddCommandBody("clubid", clubid);
        AddCommandBody("cop", cop);
        AddCommandBody("copt", copt);
        // The optional fields begin here: strings are left out when empty, numbers when not above
        // zero. With copd empty, copb "x", copap 0 and coprid 7, the body gets clubid, cop, copt,
        // copb, coprid and uiindex.
        if (!copd.empty()) AddCommandBody("copd", copd);
        if (!copb.empty()) AddCommandBody("copb", copb);
        if (copap > 0) AddCommandBody("copap", copap);
        if (coprid > 0) AddCommandBody("coprid", coprid);
        // Sent whatever its value, like the first three: a zero here doesn't mean that it is
        // missing.
        AddCommandBody("uiindex", uiindex);
    }
};

int LoginPresenter::ClubOP(int64_t clubid, int cop, int64_t copt, const std::string& copd,
                           const std::string& copb, int copap, int64_t coprid, int uiindex) {
    // Eight arguments go by position. An optional one that isn't wanted must still be passed, as
    // an empty string or a zero, to keep the later ones in their places.
    return Request<ClubOPCommand>(Gate::LoggedIn, clubid, cop, copt, copd, copb, copap, coprid, uiindex);
}

struct ClubOfficerOPCommand : PlayerCommand {
    // Both ids have 64 bits, so swapping them would compile and name the wrong things to the
    // server.
    ClubOfficerOPCommand(int64_t cityid, int64_t offiid, int coop) : PlayerCommand(cmd::ClubOfficerOP) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("offiid", offiid);
        AddCommandBody("coop", coop);
    }
};

int LoginPresenter::ClubOfficerOP(int64_t cityid, int64_t offiid, int coop) {
    return Request<ClubOfficerOPCommand>(Gate::LoggedIn, cityid, offiid, coop);
}

struct ClubDiplomacyCommand : PlayerCommand {
    // Two 64-bit ids are followed by two ints; within either pair only the order tells them apart.
    ClubDiplomacyCommand(int64_t clubid, int64_t dipcid, int dipop, int uiindex)
        : PlayerCommand(cmd::ClubDiplomacy) {
        AddCommandBody("clubid", clubid);
        AddCommandBody("dipcid", dipcid);
        AddCommandBody("dipop", dipop);
        AddCommandBody("uiindex", uiindex);
    }
};

int LoginPresenter::ClubDiplomacy(int64_t clubid, int64_t dipcid, int dipop, int uiindex) {
    return Request<ClubDiplomacyCommand>(Gate::LoggedIn, clubid, dipcid, dipop, uiindex);
}

struct ClubContributeCommand : PlayerCommand {
    ClubContributeCommand(int64_t cityid, const std::vector<std::pair<int, int64_t>>& gdonareso)
        : PlayerCommand(cmd::ClubContribute) {
        AddCommandBody("cityid", cityid);
        // Becomes a list with one object for each pair, in the order given: {1, 500} and {3, 20}
        // give [{"crtype": 1, "cres": 500}, {"crtype": 3, "cres": 20}]. Pairs of the same crtype
        // aren't added up, and no pairs give an empty list.
        std::vector<Json::Value> gifts;
        for (const auto& [crtype, cres] : gdonareso) {
            // The reference holds only until the next emplace_back, which may move the elements,
            // so it is taken anew for each pair. The new value is null and turns into an object
            // with its first key.
            Json::Value& gift = gifts.emplace_back();
            gift["crtype"] = crtype;
            gift["cres"] = cres;
        }
        AddCommandBody("gdonareso", gifts);
    }
};

int LoginPresenter::ClubContribute(int64_t cityid, const std::vector<std::pair<int, int64_t>>& gdonareso) {
    return Request<ClubContributeCommand>(Gate::LoggedIn, cityid, gdonareso);
}

struct ClubBuyCommand : PlayerCommand {
    // Carries the same two keys as an element of gdonareso, but directly in the body, so one
    // request covers one crtype. The amount has 64 bits and is added before the type, against the
    // order of the parameters.
    ClubBuyCommand(int64_t cityid, int crtype, int64_t cres) : PlayerCommand(cmd::ClubBuy) {
        AddCommandBody("cityid", cityid);
        AddCommandBody("cres", cres);
        AddCommandBody("crtype", crtype);
    }
};

int LoginPresenter::ClubBuy(int64_t cityid, int crtype, int64_t cres) {
    return Request<ClubBuyCommand>(Gate::LoggedIn, cityid, crtype, cres);
}

struct ClubBuildArmyCommand : PlayerCommand {
    // Neither number is checked here; zero and negative values of anum go into the body as well.
    ClubBuildArmyCommand(int64_t clubid, int aid, int anum) : PlayerCommand(cmd::ClubBuildArmy) {
        AddCommandBody("clubid", clubid);
        AddCommandBody("aid", aid);
        AddCommandBody("anum", anum);
    }
};

int LoginPresenter::ClubBuildArmy(int64_t clubid, int aid, int anum) {
    return Request<ClubBuildArmyCommand>(Gate::LoggedIn, clubid, aid, anum);
}

struct RefreshClubCapitalCommand : PlayerCommand {
    RefreshClubCapitalCommand(int64_t clubid, int64_t cutime) : PlayerCommand(cmd::RefreshClubCapital) {
        AddCommandBody("clubid", clubid);
        AddCommandBody("cutime", cutime);
    }
};

int LoginPresenter::RefreshClubCapital(int64_t clubid) {
    // The constructor takes any cutime, but this call, the only one here, fixes it at 0, so
    // callers of the presenter can't choose it.
    return Request<RefreshClubCapitalCommand>(Gate::LoggedIn, clubid, 0);
}

struct RefreshClubLogCommand : PlayerCommand {
    explicit RefreshClubLogCommand(int64_t clubid) : PlayerCommand(cmd::RefreshClubLog) {
        AddCommandBody("clubid", clubid);
    }
};

int LoginPresenter::RefreshClubLog(int64_t clubid) {
    return Request<RefreshClubLogCommand>(Gate::LoggedIn, clubid);
}

struct RefreshClubBattleRecordCommand : PlayerCommand {
    // Both indexes go out as they are given; they aren't compared with each other, nor held to a
    // range.
    RefreshClubBattleRecordCommand(int64_t clubid, int bindex, int eindex, bool eshared)
        : PlayerCommand(cmd::RefreshClubBattleRecord) {
        AddCommandBody("clubid", clubid);
        AddCommandBody("bindex", bindex);
        AddCommandBody("eindex", eindex);
        AddCommandBody("eshared", eshared);
    }
};

int LoginPresenter::RefreshClubBattleRecord(int64_t clubid, int bindex, int eindex, bool eshared) {
    return Request<RefreshClubBattleRecordCommand>(Gate::LoggedIn, clubid, bindex, eindex, eshared);
}

struct RefreshGroupMapCommand : PlayerCommand {
    explicit RefreshGroupMapCommand(int rid) : PlayerCommand(cmd::RefreshGroupMap) {
        // Zero means that no rid is given, and the field is left out rather than sent as 0. A
        // negative one is sent, unlike the optional numbers of ClubOPCommand.
        if (rid) AddCommandBody("rid", rid);
    }
};

int LoginPresenter::RefreshGroupMap(int rid) { return Request<RefreshGroupMapCommand>(Gate::LoggedIn, rid); }

struct RefreshGroupLandCommand : PlayerCommand {
    // Adds no fields of its own: the command constant and what PlayerCommand contributes are the
    // whole request.
    RefreshGroupLandCommand() : PlayerCommand(cmd::RefreshGroupLand) {}
};

// Without further arguments, Request needs the command to have a constructor that takes none.
int LoginPresenter::RefreshGroupLand() { return Request<RefreshGroupLandCommand>(Gate::LoggedIn); }

struct RefreshGroupTechCommand : PlayerCommand {
    explicit RefreshGroupTechCommand(int uiindex) : PlayerCommand(cmd::RefreshGroupTech) {
        AddCommandBody("uiindex", uiindex);
    }
};

int LoginPresenter::RefreshGroupTech(int uiindex) {
    return Request<RefreshGroupTechCommand>(Gate::LoggedIn, uiindex);
}

struct ResearchGroupTechCommand : PlayerCommand {
    // Two ints with names alike, added in the order of the parameters; keep that order in the
    // call, too.
    ResearchGroupTechCommand(int cti, int cct) : PlayerCommand(cmd::ResearchGroupTech) {
        AddCommandBody("cti", cti);
        AddCommandBody("cct", cct);
    }
};

int LoginPresenter::ResearchGroupTech(int cti, int cct) {
    return Request<ResearchGroupTechCommand>(Gate::LoggedIn, cti, cct);
}

struct RefreshGroupShopCommand : PlayerCommand {
    RefreshGroupShopCommand() : PlayerCommand(cmd::RefreshGroupShop) {}
};

int LoginPresenter::RefreshGroupShop() { return Request<RefreshGroupShopCommand>(Gate::LoggedIn); }

struct BuyGroupShopCommand : PlayerCommand {
    // Added even when it is 0, unlike the rid of RefreshGroupMapCommand, so 0 reaches the server
    // as a value.
    explicit BuyGroupShopCommand(int si) : PlayerCommand(cmd::BuyGroupShop) { AddCommandBody("si", si); }
};

int LoginPresenter::BuyGroupShop(int si) { return Request<BuyGroupShopCommand>(Gate::LoggedIn, si); }
