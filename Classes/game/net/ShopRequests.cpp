/*
 * Builds and sends the requests about trade, items, the gold shop, payments and gifts. Each method
 * passes its arguments to Request, which creates the matching PlayerCommand; the command's
 * constructor fills the body, and Send gets it together with the gate. All need a log-in except
 * GoogleBilling, which needs only a connection. Two methods ask Pass beforehand, because they
 * change something on the player's side that should happen only if the request may go out.
 */
#include "engine/core/log.h"
#include "game/net/NetCalls.h"
#include "game/net/Requests.h"

struct RefreshTradeInfoCommand : PlayerCommand {
    RefreshTradeInfoCommand(int restype, int64_t btime, int64_t etime)
        : PlayerCommand(cmd::RefreshTradeInfo) {
        AddCommandBody("restype", restype);
        AddCommandBody("btime", btime);
        AddCommandBody("etime", etime);
    }
};

int LoginPresenter::RefreshTradeInfo(int restype, int64_t btime, int64_t etime) {
    // The mask goes up only if the gate is open, so a refused request does not cover the screen.
    // Asking twice suits LoggedIn; a OneAtATime gate would clear its ready flag on this first
    // question and then refuse the request itself.
    if (Pass(Gate::LoggedIn)) netCalls.showBigMask();
    return Request<RefreshTradeInfoCommand>(Gate::LoggedIn, restype, btime, etime);
}

struct RefreshTradeLogCommand : PlayerCommand {
    RefreshTradeLogCommand(int64_t btime, int64_t etime) : PlayerCommand(cmd::RefreshTradeLog) {
        AddCommandBody("btime", btime);
        AddCommandBody("etime", etime);
    }
};

// Takes the same time bounds as RefreshTradeInfo but no restype, and shows no mask.
int LoginPresenter::RefreshTradeLog(int64_t btime, int64_t etime) {
    return Request<RefreshTradeLogCommand>(Gate::LoggedIn, btime, etime);
}

struct NewTradeCommand : PlayerCommand {
    NewTradeCommand(int restype, int rescount, float tprice) : PlayerCommand(cmd::NewTrade) {
        AddCommandBody("restype", restype);
        AddCommandBody("rescount", rescount);
        AddCommandBody("tprice", tprice);
    }
};

int LoginPresenter::NewTrade(int restype, int rescount, float tprice) {
    return Request<NewTradeCommand>(Gate::LoggedIn, restype, rescount, tprice);
}

struct DealTradeCommand : PlayerCommand {
    explicit DealTradeCommand(int64_t tid) : PlayerCommand(cmd::DealTrade) { AddCommandBody("tid", tid); }
};

// DealTrade and CancelTrade send the same body, a single tid; only the command number tells them
// apart.
int LoginPresenter::DealTrade(int64_t tid) { return Request<DealTradeCommand>(Gate::LoggedIn, tid); }

struct CancelTradeCommand : PlayerCommand {
    explicit CancelTradeCommand(int64_t tid) : PlayerCommand(cmd::CancelTrade) { AddCommandBody("tid", tid); }
};

int LoginPresenter::CancelTrade(int64_t tid) { return Request<CancelTradeCommand>(Gate::LoggedIn, tid); }

struct BuyItemCommand : PlayerCommand {
    BuyItemCommand(int iindex, int inum) : PlayerCommand(cmd::BuyItem) {
        AddCommandBody("iindex", iindex);
        AddCommandBody("inum", inum);
    }
};

// Buying and selling likewise share one body, iindex and inum, and differ by command alone.
int LoginPresenter::BuyItem(int iindex, int inum) {
    return Request<BuyItemCommand>(Gate::LoggedIn, iindex, inum);
}

struct SaleItemCommand : PlayerCommand {
    SaleItemCommand(int iindex, int inum) : PlayerCommand(cmd::SaleItem) {
        AddCommandBody("iindex", iindex);
        AddCommandBody("inum", inum);
    }
};

int LoginPresenter::SaleItem(int iindex, int inum) {
    return Request<SaleItemCommand>(Gate::LoggedIn, iindex, inum);
}

// The constructors build on one another and are chosen by the number of arguments: three give the
// common part, four add the city, five also gmid, seven the timer. A new variant with one of these
// counts would compete with an existing one. iindex comes first in the arguments but second in the
// body; both it and uiindex are int, so a swap would compile.
struct UseItemCommand : PlayerCommand {
    UseItemCommand(int iindex, int uiindex, int64_t ipara) : PlayerCommand(cmd::UseItem) {
        AddCommandBody("uiindex", uiindex);
        AddCommandBody("iindex", iindex);
        AddCommandBody("ipara", ipara);
    }
    UseItemCommand(int iindex, int uiindex, int64_t cityid, int64_t ipara)
        : UseItemCommand(iindex, uiindex, ipara) {
        AddCommandBody("cityid", cityid);
    }
    // Moves a city; ipara is the cell.
    UseItemCommand(int iindex, int uiindex, int64_t cityid, int ipara, int gmid)
        : UseItemCommand(iindex, uiindex, cityid, ipara) {
        AddCommandBody("gmid", gmid);
    }
    // Speeds up a timer. Research (2) belongs to no city.
    UseItemCommand(int iindex, int uiindex, int64_t cityid, int64_t ipara, int64_t timerid, int ttype,
                   int inum)
        : UseItemCommand(iindex, uiindex, ipara) {
        // This is why the constructor starts from the three-argument one, which writes no city.
        // With ttype 2 the cityid given is ignored; with ttype 1, say, it is sent.
        if (ttype != 2) AddCommandBody("cityid", cityid);
        AddCommandBody("timerid", timerid);
        AddCommandBody("ttype", ttype);
        AddCommandBody("inum", inum);
    }
};

int LoginPresenter::UseItem(int iindex, int uiindex, int64_t cityid, int64_t ipara) {
    return Request<UseItemCommand>(Gate::LoggedIn, iindex, uiindex, cityid, ipara);
}

int LoginPresenter::UseItem(int iindex, int uiindex, int64_t cityid, int ipara, int gmid) {
    // Keeps the target cell in the presenter before the request leaves. If the gate refuses,
    // actionGrid keeps its former value.
    if (Pass(Gate::LoggedIn)) actionGrid = ipara;
    return Request<UseItemCommand>(Gate::LoggedIn, iindex, uiindex, cityid, ipara, gmid);
}

// The caller passes cityid even for research; the command decides whether to send it.
int LoginPresenter::UseItem(int iindex, int uiindex, int64_t cityid, int64_t ipara, int64_t timerid,
                            int ttype, int inum) {
    return Request<UseItemCommand>(Gate::LoggedIn, iindex, uiindex, cityid, ipara, timerid, ttype, inum);
}

// Has no values of its own: the command number says it all, as with the other constructors here
// that take no arguments.
struct GetGoldShopInfoCommand : PlayerCommand {
    GetGoldShopInfoCommand() : PlayerCommand(cmd::GetGoldShopInfo) {}
};

int LoginPresenter::GetGoldShopInfo() { return Request<GetGoldShopInfoCommand>(Gate::LoggedIn); }

struct RefreshGoldShopCommand : PlayerCommand {
    RefreshGoldShopCommand() : PlayerCommand(cmd::RefreshGoldShop) {}
};

// Despite its name this counts as an order in isOrder, unlike GetGoldShopInfo, so while it is open
// OpenOrders::any answers true.
int LoginPresenter::RefreshGoldShop() { return Request<RefreshGoldShopCommand>(Gate::LoggedIn); }

struct BuyGoldShopSKUCommand : PlayerCommand {
    BuyGoldShopSKUCommand(int si, int64_t cityid) : PlayerCommand(cmd::BuyGoldShopSKU) {
        AddCommandBody("si", si);
        AddCommandBody("cityid", cityid);
    }
};

int LoginPresenter::BuyGoldShopSKU(int si, int64_t cityid) {
    return Request<BuyGoldShopSKUCommand>(Gate::LoggedIn, si, cityid);
}

struct RefreshFirstChargeCommand : PlayerCommand {
    RefreshFirstChargeCommand() : PlayerCommand(cmd::RefreshFirstCharge) {}
};

int LoginPresenter::RefreshFirstCharge() { return Request<RefreshFirstChargeCommand>(Gate::LoggedIn); }

struct GetMonthCardAwardCommand : PlayerCommand {
    GetMonthCardAwardCommand() : PlayerCommand(cmd::GetMonthCardAward) {}
};

int LoginPresenter::GetMonthCardAward() { return Request<GetMonthCardAwardCommand>(Gate::LoggedIn); }

struct BuyMoneyCommand : PlayerCommand {
    // asp and ctid are both strings, with eid between them in the arguments but last in the body;
    // swapping the two strings would compile and exchange their keys.
    BuyMoneyCommand(const std::string& asp, int eid, const std::string& ctid) : PlayerCommand(cmd::BuyMoney) {
        AddCommandBody("asp", asp);
        AddCommandBody("ctid", ctid);
        AddCommandBody("eid", eid);
    }
};

int LoginPresenter::BuyMoney(const std::string& asp, int eid, const std::string& ctid) {
    return Request<BuyMoneyCommand>(Gate::LoggedIn, asp, eid, ctid);
}

struct GoogleBillingCommand : PlayerCommand {
    GoogleBillingCommand(const std::string& gdata, const std::string& gsign)
        : PlayerCommand(cmd::GoogleBilling) {
        AddCommandBody("gdata", gdata);
        AddCommandBody("gsign", gsign);
    }
};

int LoginPresenter::GoogleBilling(const std::string& gdata, const std::string& gsign) {
    // Written before the gate is asked, so the line appears in the log even when the request is
    // then refused.
    eng::logLine("DoGoogleBilling2");
    // Connected rather than LoggedIn: this can go out on a line where the log-in is not done yet.
    return Request<GoogleBillingCommand>(Gate::Connected, gdata, gsign);
}

struct GetGiftCommand : PlayerCommand {
    explicit GetGiftCommand(const std::string& gn) : PlayerCommand(cmd::GetGift) { AddCommandBody("gn", gn); }
};

int LoginPresenter::GetGift(const std::string& gn) { return Request<GetGiftCommand>(Gate::LoggedIn, gn); }
