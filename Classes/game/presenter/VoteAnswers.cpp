/*
 * Stores the discussion topics and tells the FAQ screen to redraw. Lists go to two maps, one for
 * the general topics and one for the player's own, and build each topic anew; voteDetail then
 * fills in the topic that the screen has selected. A vote is marked at once and followed by a
 * request for the detail.
 */
#include "base/bounded.h"
#include "game/data/UserVote.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/UI_FAQ.h"

// The topics that players discuss and vote on.

namespace answers {

static std::unique_ptr<UserVote> readTopic(JsonView row, const UserVote* known) {
    auto topic = std::make_unique<UserVote>();
    topic->id = row["fid"].big();
    topic->title = nameOf(row["tt"]);
    topic->agrees = headcount(row["agrees"]);
    topic->disagrees = headcount(row["disas"]);
    topic->time = bounded(row["btime"]);
    topic->content = row["ssn"].text();
    // The new topic replaces the old one, so the vote must be carried over or each list would wipe
    // it. The sender isn't carried over; voteDetail sets it again.
    if (known) topic->voted = known->voted; // a list doesn't tell
    return topic;
}

void voteList(LoginPresenter&, const BaseResponse&, JsonView body) {
    for (JsonView row : objects(body["fdlist"])) {
        const int64_t id = row["fid"].big();
        store().InsertUserVoteByID(id, readTopic(row, store().GetUserVoteByID(id)));
    }
    UI_FAQ::getInstance()->OnRefreshVoteList();
}

void ownVoteList(LoginPresenter&, const BaseResponse&, JsonView body) {
    for (JsonView row : objects(body["fdlist"])) {
        const int64_t id = row["fid"].big();
        store().InsertSelfVoteByID(id, readTopic(row, store().GetSelfVoteByID(id)));
    }
    UI_FAQ::getInstance()->OnRefreshMyVoteList();
}

// The general topics are searched first, so they win when both maps hold the id. The result is
// null when neither does, and callers must check for that.
static UserVote* shownTopic() {
    const int64_t id = UI_FAQ::getInstance()->selectedTopic;
    UserVote* topic = store().GetUserVoteByID(id);
    return topic ? topic : store().GetSelfVoteByID(id);
}

void voteDetail(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    hideMask();
    if (failed(answer)) return;
    if (UserVote* topic = shownTopic()) {
        topic->content = body["ct"].text();
        topic->voted = body["done"].flag();
        topic->sender = nameOf(body["send"]);
        topic->agrees = headcount(body["agrees"]);
        topic->disagrees = headcount(body["disas"]);
    }
    UI_FAQ::getInstance()->OnRefreshVoteDetail();
}

void voted(LoginPresenter& game, const BaseResponse&, JsonView) {
    if (UserVote* topic = shownTopic()) topic->voted = true;
    // The detail's answer overwrites the flag set above with the server's own. A selected topic of
    // 0 means none, so nothing is asked.
    if (const int64_t topic = UI_FAQ::getInstance()->selectedTopic) game.RefreshVoteDetail(topic);
}

void voteMade(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    // After a failure the form stays open; the own list is asked for either way.
    if (!failed(answer)) UI_FAQ::getInstance()->HideNewVote();
    game.GetMyVoteList(0);
}

} // namespace answers
