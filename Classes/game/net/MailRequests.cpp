/*
 * Sends the requests about chat, mail, votes, quests and the overlord. Apart from chat, each
 * consists of a struct that names its command and fills the body in its constructor, and of a
 * LoginPresenter method that hands Request the constructor's arguments in the same order. All the
 * methods use Gate::LoggedIn, which needs a connection and a finished log-in but leaves the ready
 * flag alone, so several of these requests may be under way at once.
 */
#include "game/net/ChatCommands.h"
#include "game/net/Requests.h"

int LoginPresenter::Chat(int64_t target, const std::string& text, int channel,
                         const std::string& targetNick) {
    // The text goes before the target here, unlike in Chat's own parameters.
    return Request<ChatCommand>(Gate::LoggedIn, text, target, channel, targetNick);
}

// Adds no body to what PlayerCommand brings; the command number says it all.
struct RefreshMaillistCommand : PlayerCommand {
    RefreshMaillistCommand() : PlayerCommand(cmd::RefreshMaillist) {}
};

int LoginPresenter::RefreshMailList() { return Request<RefreshMaillistCommand>(Gate::LoggedIn); }

struct RefreshMailContentCommand : PlayerCommand {
    explicit RefreshMailContentCommand(int64_t mid) : PlayerCommand(cmd::RefreshMailContent) {
        // The key is part of the message to the server, so it has to stay as it is even if the
        // parameter is renamed.
        AddCommandBody("mid", mid);
    }
};

int LoginPresenter::RefreshMailContent(int64_t mid) {
    return Request<RefreshMailContentCommand>(Gate::LoggedIn, mid);
}

struct SendMailCommand : PlayerCommand {
    // mtype and mlid are both integers, so a call that swaps them still compiles; only the order
    // keeps them apart.
    SendMailCommand(const std::string& mrecver, const std::string& mtitle, const std::string& mcontent,
                    int mtype, int64_t mlid)
        : PlayerCommand(cmd::SendMail) {
        AddCommandBody("mlid", mlid);
        AddCommandBody("mrecver", mrecver);
        AddCommandBody("mtitle", mtitle);
        AddCommandBody("mcontent", mcontent);
        AddCommandBody("mtype", mtype);
    }
};

int LoginPresenter::SendMail(const std::string& mrecver, const std::string& mtitle,
                             const std::string& mcontent, int mtype, int64_t mlid) {
    return Request<SendMailCommand>(Gate::LoggedIn, mrecver, mtitle, mcontent, mtype, mlid);
}

struct DeleteMailCommand : PlayerCommand {
    explicit DeleteMailCommand(int64_t mid) : PlayerCommand(cmd::DeleteMail) { AddCommandBody("mid", mid); }
};

// Nothing is removed on this side: a 1 says that the request went out, not that the mail is gone.
int LoginPresenter::DeleteMail(int64_t mid) { return Request<DeleteMailCommand>(Gate::LoggedIn, mid); }

// Has the same body as the requests for a mail's content and its deletion; the three differ in the
// command number alone.
struct MailGetGiftCommand : PlayerCommand {
    explicit MailGetGiftCommand(int64_t mid) : PlayerCommand(cmd::MailGetGift) { AddCommandBody("mid", mid); }
};

int LoginPresenter::MailGetGift(int64_t mid) { return Request<MailGetGiftCommand>(Gate::LoggedIn, mid); }

struct RefreshVoteListCommand : PlayerCommand {
    explicit RefreshVoteListCommand(int page) : PlayerCommand(cmd::RefreshVoteList) {
        AddCommandBody("page", page);
    }
};

int LoginPresenter::RefreshVoteList(int page) {
    return Request<RefreshVoteListCommand>(Gate::LoggedIn, page);
}

// The body matches that of RefreshVoteListCommand, so only the command number tells the server
// which list is wanted.
struct GetMyVoteListCommand : PlayerCommand {
    explicit GetMyVoteListCommand(int page) : PlayerCommand(cmd::GetMyVoteList) {
        AddCommandBody("page", page);
    }
};

int LoginPresenter::GetMyVoteList(int page) { return Request<GetMyVoteListCommand>(Gate::LoggedIn, page); }

struct RefreshVoteDetailCommand : PlayerCommand {
    explicit RefreshVoteDetailCommand(int64_t fid) : PlayerCommand(cmd::RefreshVoteDetail) {
        AddCommandBody("fid", fid);
    }
};

int LoginPresenter::RefreshVoteDetail(int64_t fid) {
    return Request<RefreshVoteDetailCommand>(Gate::LoggedIn, fid);
}

// Agreeing and disagreeing send the same body: the choice lies in the command number, not in a
// value.
struct AgreeVoteCommand : PlayerCommand {
    explicit AgreeVoteCommand(int64_t fid) : PlayerCommand(cmd::AgreeVote) { AddCommandBody("fid", fid); }
};

int LoginPresenter::AgreeVote(int64_t fid) { return Request<AgreeVoteCommand>(Gate::LoggedIn, fid); }

struct DisAgreeVoteCommand : PlayerCommand {
    explicit DisAgreeVoteCommand(int64_t fid) : PlayerCommand(cmd::DisagreeVote) {
        AddCommandBody("fid", fid);
    }
};

int LoginPresenter::DisagreeVote(int64_t fid) { return Request<DisAgreeVoteCommand>(Gate::LoggedIn, fid); }

struct NewVoteCommand : PlayerCommand {
    // Both are strings, so the compiler won't notice if a caller swaps them.
    NewVoteCommand(const std::string& tt, const std::string& ct) : PlayerCommand(cmd::NewVote) {
        AddCommandBody("tt", tt);
        AddCommandBody("ct", ct);
    }
};

int LoginPresenter::NewVote(const std::string& tt, const std::string& ct) {
    return Request<NewVoteCommand>(Gate::LoggedIn, tt, ct);
}

// Takes no index, whereas the state of an event task is asked for one tindex at a time.
struct GetTaskInfoCommand : PlayerCommand {
    GetTaskInfoCommand() : PlayerCommand(cmd::GetTaskInfo) {}
};

int LoginPresenter::GetTaskInfo() { return Request<GetTaskInfoCommand>(Gate::LoggedIn); }

struct NewTaskCommand : PlayerCommand {
    explicit NewTaskCommand(int tindex) : PlayerCommand(cmd::NewTask) { AddCommandBody("tindex", tindex); }
};

int LoginPresenter::NewTask(int tindex) { return Request<NewTaskCommand>(Gate::LoggedIn, tindex); }

struct FinishTaskCommand : PlayerCommand {
    explicit FinishTaskCommand(int tindex) : PlayerCommand(cmd::FinishTask) {
        AddCommandBody("tindex", tindex);
    }
};

int LoginPresenter::FinishTask(int tindex) {
    // Noted before the gate is tried, so it changes even when nothing is sent and 0 comes back.
    // After FinishTask(5) and FinishTask(6) it is 6, whether or not the first has been answered.
    finishedTask = tindex;
    return Request<FinishTaskCommand>(Gate::LoggedIn, tindex);
}

struct GetEventTaskStatusCommand : PlayerCommand {
    explicit GetEventTaskStatusCommand(int tindex) : PlayerCommand(cmd::GetEventTaskStatus) {
        AddCommandBody("tindex", tindex);
    }
};

int LoginPresenter::GetEventTaskStatus(int tindex) {
    return Request<GetEventTaskStatusCommand>(Gate::LoggedIn, tindex);
}

struct FinishEventTaskCommand : PlayerCommand {
    explicit FinishEventTaskCommand(int tindex) : PlayerCommand(cmd::FinishEventTask) {
        AddCommandBody("tindex", tindex);
    }
};

// Leaves finishedTask alone, which goes on naming the task of the last FinishTask.
int LoginPresenter::FinishEventTask(int tindex) {
    return Request<FinishEventTaskCommand>(Gate::LoggedIn, tindex);
}

struct RefreshOverlordCommand : PlayerCommand {
    // uiindex travels in the body and isn't kept on this side.
    explicit RefreshOverlordCommand(int uiindex) : PlayerCommand(cmd::RefreshOverlord) {
        AddCommandBody("uiindex", uiindex);
    }
};

int LoginPresenter::RefreshOverlord(int uiindex) {
    return Request<RefreshOverlordCommand>(Gate::LoggedIn, uiindex);
}

struct OverlordRewardCommand : PlayerCommand {
    explicit OverlordRewardCommand(int mqin) : PlayerCommand(cmd::OverlordReward) {
        AddCommandBody("mqin", mqin);
    }
};

// As with the others, a 1 means that the reward was asked for, not that it was granted.
int LoginPresenter::OverlordReward(int mqin) { return Request<OverlordRewardCommand>(Gate::LoggedIn, mqin); }
