#include "game/data/UserVote.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/UI_FAQ.h"

// The topics that players discuss and vote on.

namespace answers {

static std::unique_ptr<UserVote> readTopic(JsonView row) {
    auto topic = std::make_unique<UserVote>();
    topic->id = row["fid"].big();
    topic->title = row["tt"].text();
    topic->agrees = row["agrees"].integer();
    topic->disagrees = row["disas"].integer();
    topic->time = row["btime"].big();
    topic->content = row["ssn"].text();
    return topic;
}

void voteList(LoginPresenter&, const BaseResponse&, JsonView body) {
    for (JsonView row : objects(body["fdlist"])) store().InsertUserVoteByID(row["fid"].big(), readTopic(row));
    UI_FAQ::getInstance()->OnRefreshVoteList();
}

void ownVoteList(LoginPresenter&, const BaseResponse&, JsonView body) {
    for (JsonView row : objects(body["fdlist"])) store().InsertSelfVoteByID(row["fid"].big(), readTopic(row));
    UI_FAQ::getInstance()->OnRefreshMyVoteList();
}

void voteDetail(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    if (failed(answer)) return;
    UI_FAQ* screen = UI_FAQ::getInstance();
    UserVote* topic = store().GetUserVoteByID(screen->selectedTopic);
    if (!topic) topic = store().GetSelfVoteByID(screen->selectedTopic);
    if (topic) {
        topic->content = body["ct"].text();
        topic->voted = body["done"].flag();
        topic->sender = body["send"].text();
        topic->agrees = body["agrees"].integer();
        topic->disagrees = body["disas"].integer();
    }
    screen->OnRefreshVoteDetail();
}

void voted(LoginPresenter& game, const BaseResponse&, JsonView) {
    game.RefreshVoteDetail(UI_FAQ::getInstance()->selectedTopic);
}

void voteMade(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    if (!failed(answer)) UI_FAQ::getInstance()->HideNewVote();
    game.GetMyVoteList(0);
}

} // namespace answers
