/*
 * Turns each request to the fight server into a command and sends it without waiting. The public
 * methods pass their arguments to Request, which sees to the connection first, then builds the
 * command and hands it over. What the server says comes back later through ProcessCommand, which
 * knows the asker only by what the answer repeats, such as uiindex. The two share the member
 * reopened, which FightOpen sets before it sends.
 */
#include "game/fight/FightPresenter.h"

#include "engine/core/log.h"
#include "game/net/BaseCommand.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/start/UI_Login.h"

#include <algorithm>
#include <boost/make_shared.hpp>

namespace {

using Slots = std::vector<int>;
constexpr char Silently[] = "", Round[] = "Sending Round Command!";

struct OpenFightCommand : PlayerCommand {
    explicit OpenFightCommand(int64_t fid) : PlayerCommand(cmd::OpenFight) { AddCommandBody("fid", fid); }
};

struct CampainFightOpenCommand : PlayerCommand {
    explicit CampainFightOpenCommand(int sfi) : PlayerCommand(cmd::OpenFight) { AddCommandBody("sfi", sfi); }
};

struct FinishFightStepCommand : PlayerCommand {
    FinishFightStepCommand(int64_t fid, const Slots& slist, const Slots& alist, const Slots& rlist)
        : PlayerCommand(cmd::FinishFightStep) {
        AddCommandBody("fid", fid);
        addSlots("slist", slist);
        addSlots("alist", alist);
        addSlots("rlist", rlist);
    }
    // Builds on the shorter form, so a step sent without launches and the early flag lacks both
    // "aclist" and "st" altogether.
    FinishFightStepCommand(int64_t fid, const Slots& slist, const Slots& alist, const Slots& rlist,
                           const Slots& aclist, bool st)
        : FinishFightStepCommand(fid, slist, alist, rlist) {
        addSlots("aclist", aclist);
        AddCommandBody("st", st);
    }

    // Slots are sent up to the first negative: 3, 5, -1, 7 goes out as 3, 5. A list with nothing
    // before that leaves its key out of the command instead of sending an empty one.
    void addSlots(const char* key, const Slots& list) {
        const Slots slots(list.begin(), std::ranges::find_if(list, [](int slot) { return slot < 0; }));
        if (!slots.empty()) AddCommandBody(key, slots);
    }
};

// The payer is named by the caller, and ProcessCommand reads both numbers back from the answer.
struct EndFightDiamondCommand : BaseCommand {
    EndFightDiamondCommand(int64_t fid, int64_t payer) : BaseCommand(cmd::EndFightDiamond) {
        AddCommandBody("PLAYER_ID", payer);
        AddCommandBody("fid", fid);
    }
};

struct EndFightCommand : PlayerCommand {
    explicit EndFightCommand(int64_t fid) : PlayerCommand(cmd::EndFight) { AddCommandBody("fid", fid); }
};

// The command id is a template parameter so that each download is a type of its own, which Request
// can be given.
template<_CMD_ID Id> struct DownloadCommand : PlayerCommand {
    DownloadCommand(int64_t reportid, int rtype, int uiindex) : PlayerCommand(Id) {
        AddCommandBody("reportid", reportid);
        AddCommandBody("rtype", rtype);
        AddCommandBody("uiindex", uiindex);
    }
    DownloadCommand(int64_t reportid, int rtype, int uiindex, int64_t uiid)
        : DownloadCommand(reportid, rtype, uiindex) {
        AddCommandBody("uiid", uiid);
    }
};
using DownloadReportCommand = DownloadCommand<cmd::DownloadReport>;
using DownloadFightResultCommand = DownloadCommand<cmd::DownloadFightResult>;
using DownloadFightReportCommand = DownloadCommand<cmd::DownloadFightReport>;
using DownloadReplayCommand = DownloadCommand<cmd::DownloadReplay>;

} // namespace

// A server that is not in the list gives 0 and leaves the connection as it was.
int FightPresenter::open(int server) {
    const UI_Login::Server* entry = UI_Login::getInstance()->getServerByID(server);
    if (!entry) return 0;
    connection = Connection::GetConnection(entry->fip, entry->fport, 1);
    return connection->OpenAsync();
}

int FightPresenter::Connect2Fight() {
    if (!connection) return open(UI_Setting::getInstance()->loadserverid());
    // The result of Reconnect is passed over here, so 1 doesn't prove that there is a connection;
    // Request looks for itself.
    if (!connection->IsUsable()) Reconnect(true);
    return 1;
}

int FightPresenter::Reconnect(bool) {
    // Disconnect needs the pointer, so it goes before the reset. After the reset a connection
    // exists only if open has made a new one; with server id 0 none is tried.
    Disconnect();
    connection.reset();
    const int server = UI_Setting::getInstance()->loadserveridForAndroid();
    const int opened = server ? open(server) : 0;
    if (connection) OnConnected();
    return opened;
}

int FightPresenter::Disconnect() {
    if (connection) connection->Disconnect(false);
    return 0;
}

// Defined here and not in the header, so it can be used only in this file. The second test catches
// a Reconnect that dropped the old connection and found no server for a new one.
template<class Command> int FightPresenter::Request(const char* logLine, const auto&... arguments) {
    if (!Connect2Fight() || !connection) return 0;
    if (*logLine) eng::logLine("%s", logLine);
    return connection->SendCommandAsync(boost::make_shared<Command>(arguments...));
}

int FightPresenter::FightOpen(int64_t fightId) {
    // ProcessCommand drops the opening of a fight that is already on screen. Remembering the id
    // lets one such answer through; asking for a fight that isn't open clears it.
    reopened = isOpen(fightId) ? fightId : 0;
    return Request<OpenFightCommand>(Silently, fightId);
}

int FightPresenter::FightCampaignOpen(int campaign) {
    return Request<CampainFightOpenCommand>(Silently, campaign);
}

int FightPresenter::FinishFightStep(int64_t fightId, const Slots& stay, const Slots& attack,
                                    const Slots& retreat, const Slots& launch, bool early) {
    return Request<FinishFightStepCommand>(Round, fightId, stay, attack, retreat, launch, early);
}

int FightPresenter::FinishFightStep(int64_t fightId, const Slots& stay, const Slots& attack,
                                    const Slots& retreat) {
    return Request<FinishFightStepCommand>(Round, fightId, stay, attack, retreat);
}

// The cost, the last argument, is not sent.
int FightPresenter::FightDiamondEnd(int64_t fightId, int64_t payer, int) {
    return Request<EndFightDiamondCommand>(Silently, fightId, payer);
}

int FightPresenter::FightEnd(int64_t fightId) { return Request<EndFightCommand>(Silently, fightId); }

// The entry id changes places with uiindex on the way, since DownloadCommand takes uiindex first.
// Both are integers, so the compiler wouldn't notice a mix-up.
int FightPresenter::DownloadReport(int64_t reportId, int kind, int64_t entryId, int uiindex) {
    return Request<DownloadReportCommand>(Round, reportId, kind, uiindex, entryId);
}

int FightPresenter::DownloadReplay(int64_t reportId, int kind, int64_t entryId, int uiindex) {
    return Request<DownloadReplayCommand>("Sending Replay Command!", reportId, kind, uiindex, entryId);
}

// Without an entry id the shorter constructor is chosen, and the command carries no "uiid".
int FightPresenter::DownloadFightResult(int64_t reportId, int kind, int uiindex) {
    return Request<DownloadFightResultCommand>(Round, reportId, kind, uiindex);
}

int FightPresenter::DownloadFightReport(int64_t reportId, int kind, int uiindex) {
    return Request<DownloadFightReportCommand>(Round, reportId, kind, uiindex);
}
