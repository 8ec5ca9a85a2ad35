/*
 * Sends the requests about accounts, logging in and the player's own data. A presenter method
 * passes its arguments to Request together with a Gate and the command's type, and the command's
 * constructor puts them into the body under fixed keys. Commands built on PlayerCommand also carry
 * PLAYER_ID; those built directly on BaseCommand don't. The arguments must stand in the
 * constructor's order, and between neighbouring strings the compiler won't notice a swap.
 */
#include "game/net/Requests.h"

// Built on BaseCommand, so the body names no player. The key "mobile" makes holdsSecret keep the
// request out of the log.
struct RequestVerificationCommand : BaseCommand {
    RequestVerificationCommand(const std::string& mobile, int verifiedType)
        : BaseCommand(cmd::RequestVerification) {
        AddCommandBody("mobile", mobile);
        AddCommandBody("VERIFIED_TYPE", verifiedType);
    }
};

int LoginPresenter::RequestVerification(const std::string& mobile, int verifiedType) {
    return Request<RequestVerificationCommand>(Gate::AccountServer, mobile, verifiedType);
}

// from is a Json::Value and goes into the body in whatever shape the caller gave it. Both upwd and
// mvalid are keys that keep the request out of the log.
struct RegisterNewuserCommand : BaseCommand {
    RegisterNewuserCommand(const std::string& uname, const std::string& upwd, const std::string& mvalid,
                           const Json::Value& from)
        : BaseCommand(cmd::RegisterNewuser) {
        AddCommandBody("uname", uname);
        AddCommandBody("upwd", upwd);
        AddCommandBody("mvalid", mvalid);
        AddCommandBody("FROM", from);
    }
};

int LoginPresenter::RegisterNewuser(const std::string& uname, const std::string& upwd,
                                    const std::string& mvalid, const Json::Value& from) {
    return Request<RegisterNewuserCommand>(Gate::AccountServer, uname, upwd, mvalid, from);
}

struct ResetPasswordCommand : BaseCommand {
    ResetPasswordCommand(const std::string& uname, const std::string& upwd, const std::string& mvalid)
        : BaseCommand(cmd::ResetPassword) {
        AddCommandBody("uname", uname);
        AddCommandBody("upwd", upwd);
        AddCommandBody("mvalid", mvalid);
    }
};

int LoginPresenter::ResetPassword(const std::string& uname, const std::string& upwd,
                                  const std::string& mvalid) {
    return Request<ResetPasswordCommand>(Gate::AccountServer, uname, upwd, mvalid);
}

// Adds nothing, so the body is still a null value and CMD_BODY is written as null.
struct NewVisterCommand : BaseCommand {
    NewVisterCommand() : BaseCommand(cmd::NewVister) {}
};

int LoginPresenter::NewVister() { return Request<NewVisterCommand>(Gate::AccountServer); }

struct RequestLoginTokenCommand : BaseCommand {
    RequestLoginTokenCommand(const std::string& uname, const std::string& upwd)
        : BaseCommand(cmd::RequestLoginToken) {
        AddCommandBody("uname", uname);
        AddCommandBody("upwd", upwd);
    }
};

int LoginPresenter::RequestLoginToken(const std::string& uname, const std::string& upwd) {
    return Request<RequestLoginTokenCommand>(Gate::AccountServer, uname, upwd);
}

// Goes without a player, and uiindex is fixed at 0, unlike in RefreshPlayerInfoCommand, where the
// caller chooses it.
struct RefreshServerListCommand : BaseCommand {
    RefreshServerListCommand() : BaseCommand(cmd::RefreshServerList) { AddCommandBody("uiindex", 0); }
};

int LoginPresenter::RefreshServerList() { return Request<RefreshServerListCommand>(Gate::Connected); }

struct RefreshLoginNoticeCommand : BaseCommand {
    RefreshLoginNoticeCommand() : BaseCommand(cmd::RefreshLoginNotice) { AddCommandBody("uiindex", 0); }
};

int LoginPresenter::RefreshLoginNotice() { return Request<RefreshLoginNoticeCommand>(Gate::Connected); }

// A PlayerCommand that asks for Gate::Connected, not LoggedIn: PLAYER_ID is whatever id the
// player's data hold when the command is made.
struct CheckUsernameCommand : PlayerCommand {
    explicit CheckUsernameCommand(const std::string& uname) : PlayerCommand(cmd::CheckUsername) {
        AddCommandBody("uname", uname);
    }
};

int LoginPresenter::CheckUsername(const std::string& uname) {
    return Request<CheckUsernameCommand>(Gate::Connected, uname);
}

// The parameters come in another order than the lines that fill the body. That makes no difference
// to the request, whose values are found by key.
struct NewUserCommand : PlayerCommand {
    NewUserCommand(const std::string& uname, const std::string& lt, const std::string& unick, int faction,
                   int image)
        : PlayerCommand(cmd::NewUser) {
        AddCommandBody("unick", unick);
        AddCommandBody("faction", faction);
        AddCommandBody("image", image);
        AddCommandBody("uname", uname);
        AddCommandBody("lt", lt);
        AddCommandBody("FORCE", 0);
        // A vector picks the list overload of AddCommandBody, so this is written as the array
        // [1,2].
        AddCommandBody("FROM", std::vector{1, 2});
    }
};

int LoginPresenter::NewUser(const std::string& unick, int faction, int image) {
    // account and token are the presenter's own and not the caller's, so they must be set before
    // this is called.
    return Request<NewUserCommand>(Gate::Connected, account, token, unick, faction, image);
}

// Four strings in a row: uname and upwd, then nuname and nupwd. Exchanging the pairs would compile
// and send the values under the wrong keys.
struct RegisterUserCommand : PlayerCommand {
    RegisterUserCommand(const std::string& uname, const std::string& upwd, const std::string& nuname,
                        const std::string& nupwd)
        : PlayerCommand(cmd::RegisterUser) {
        AddCommandBody("uname", uname);
        AddCommandBody("upwd", upwd);
        AddCommandBody("nuname", nuname);
        AddCommandBody("nupwd", nupwd);
    }
};

int LoginPresenter::RegisterUser(const std::string& uname, const std::string& upwd, const std::string& nuname,
                                 const std::string& nupwd) {
    return Request<RegisterUserCommand>(Gate::LoggedIn, uname, upwd, nuname, nupwd);
}

struct RefreshPlayerInfoCommand : PlayerCommand {
    explicit RefreshPlayerInfoCommand(int uiindex) : PlayerCommand(cmd::RefreshPlayerInfo) {
        AddCommandBody("uiindex", uiindex);
    }
};

int LoginPresenter::RefreshPlayerInfo(int uiindex) {
    return Request<RefreshPlayerInfoCommand>(Gate::LoggedIn, uiindex);
}

// The constructor takes uiindex before ropid. Both are whole numbers that convert silently, so a
// swap would go unnoticed.
struct DoRefreshDataCommand : PlayerCommand {
    DoRefreshDataCommand(int rdtype, int64_t rcid, int uiindex, int64_t ropid)
        : PlayerCommand(cmd::RefreshData) {
        AddCommandBody("rdtype", rdtype);
        AddCommandBody("rcid", rcid);
        AddCommandBody("ropid", ropid);
        AddCommandBody("uiindex", uiindex);
    }
};

int LoginPresenter::RefreshData(int rdtype, int64_t rcid, int uiindex, int64_t ropid) {
    return Request<DoRefreshDataCommand>(Gate::LoggedIn, rdtype, rcid, uiindex, ropid);
}

// The same command as in RefreshData, but with Gate::Connected instead of LoggedIn, and with ropid
// fixed at 0.
int LoginPresenter::RefreshDataDirectly(int rdtype, int64_t rcid, int uiindex) {
    return Request<DoRefreshDataCommand>(Gate::Connected, rdtype, rcid, uiindex, 0);
}

// The body holds PLAYER_ID and nothing else, as in the notice and offline commands below.
struct ModifyProfileCommand : PlayerCommand {
    ModifyProfileCommand() : PlayerCommand(cmd::ModifyProfile) {}
};

int LoginPresenter::ModifyProfile() { return Request<ModifyProfileCommand>(Gate::LoggedIn); }

struct SetHelpInfoCommand : PlayerCommand {
    explicit SetHelpInfoCommand(const std::vector<int>& hinfo) : PlayerCommand(cmd::SetHelpInfo) {
        // An empty list leaves the key out; handed on, it would be written as null.
        if (!hinfo.empty()) AddCommandBody("hinfo", hinfo);
    }
};

int LoginPresenter::SetHelpInfo(const std::vector<int>& hinfo) {
    return Request<SetHelpInfoCommand>(Gate::LoggedIn, hinfo);
}

struct ShowMedalCommand : PlayerCommand {
    explicit ShowMedalCommand(int aa) : PlayerCommand(cmd::ShowMedal) { AddCommandBody("aa", aa); }
};

int LoginPresenter::ShowMedal(int aa) { return Request<ShowMedalCommand>(Gate::LoggedIn, aa); }

struct RefreshNoticeCommand : PlayerCommand {
    RefreshNoticeCommand() : PlayerCommand(cmd::RefreshNotice) {}
};

int LoginPresenter::RefreshNotice() { return Request<RefreshNoticeCommand>(Gate::LoggedIn); }

struct OfflineCommand : PlayerCommand {
    OfflineCommand() : PlayerCommand(cmd::Offline) {}
};

int LoginPresenter::Offline() { return Request<OfflineCommand>(Gate::LoggedIn); }
