/*
 * Shows one topic and sends the player's vote on it. ShowTopic keeps the topic's id and fills the
 * panel; each ballot button then passes its own request to vote, which looks the topic up again
 * and refuses when its record is already marked as voted.
 */
#include "game/ui/UI_FAQ_Vote.h"

#include "game/data/UserVote.h"
#include "game/ui/UI_FAQ.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"

enum { Panel = 10000, OwnTopic = 100, Ballot = 200 };

void UI_FAQ_Vote::initcontrols() {
    const View panel = ui[Panel];
    panel[1].onTap([this] { closemenu(); });
    panel[OwnTopic][10].onTap([] { say(msg::NotOpenYet); });
    panel[Ballot][10].onTap([this] { vote(&CMainLoop::DoAgreeVote); });
    panel[Ballot][20].onTap([this] { vote(&CMainLoop::DoDisagreeVote); });
    UI_Commonbg::popUp(panel);
}

void UI_FAQ_Vote::ShowTopic(int64_t id) {
    const UserVote* topic = UI_FAQ::topic(id);
    if (!topic) return closemenu();
    topicId = id;
    show();
    const View panel = ui[Panel], ballot = panel[Ballot], window = panel[5];
    // A topic in the general map gets the ballot; one found only among the player's own gets the
    // other part.
    const bool votes = store().GetUserVoteByID(id);
    panel[OwnTopic].show(!votes);
    ballot.show(votes);
    ballot[1].text(topic->agrees);
    ballot[2].text(topic->disagrees);
    panel[2].text(topic->title);
    panel[3].text(topic->sender);
    panel[4].text(dateText(topic->time));
    showLongText(window, window[6], topic->content);
}

bool UI_FAQ_Vote::CheckIsVoted() const {
    const UserVote* topic = UI_FAQ::topic(topicId);
    return topic && topic->voted;
}

void UI_FAQ_Vote::vote(int (CMainLoop::*request)(int64_t)) const {
    if (CheckIsVoted()) return say(msg::AlreadyVoted);
    UserVote* topic = store().GetUserVoteByID(topicId);
    // A request that returns 0 leaves the record unmarked, so the player can try again.
    if ((hub().*request)(topicId) && topic) topic->voted = true; // nor does a second tap count
}
