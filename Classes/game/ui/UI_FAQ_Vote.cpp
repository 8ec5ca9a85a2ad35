#include "game/ui/UI_FAQ_Vote.h"

#include "engine/engine.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserVote.h"
#include "game/net/CMainLoop.h"
#include "game/ui/UI_FAQ.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/CommmonOp.h"
#include "game/ui/kit/fitText.h"
#include "game/ui/kit/say.h"

void UI_FAQ_Vote::initcontrols() {
    const auto* panel = root->need<eng::Widget>("10000");
    onTap(panel->need<eng::Widget>("1"), [this] { closemenu(); });
    onTap(panel->need<eng::Widget>("100/10"), [] { say(67); });
    onTap(panel->need<eng::Widget>("200/10"), [this] { vote(&CMainLoop::DoAgreeVote); });
    onTap(panel->need<eng::Widget>("200/20"), [this] { vote(&CMainLoop::DoDisagreeVote); });
}

void UI_FAQ_Vote::ShowTopic(int64_t id) {
    const UserVote* topic = UI_FAQ::topic(id);
    if (!topic) return closemenu();
    const bool opens = !isShown();
    if (!show()) return;
    topicId = id;
    auto* panel = root->need<eng::Widget>("10000");
    if (opens) {
        UI_Commonbg::show3rdmenubg(panel);
        CommmonOp::ShowSmallLayoutCommon(panel);
    }
    const bool votes = QV7UserDataSys::GetInstance()->GetUserVoteByID(id);
    panel->need<eng::Widget>("100")->setVisible(!votes);
    panel->need<eng::Widget>("200")->setVisible(votes);
    panel->need<eng::Label>("200/1")->setText(std::to_string(topic->agrees));
    panel->need<eng::Label>("200/2")->setText(std::to_string(topic->disagrees));
    fitText(panel->need<eng::Label>("2"), topic->title, 46);
    panel->need<eng::Button>("3")->setTitle(topic->sender);
    panel->need<eng::Label>("4")->setText(UI_FAQ::dateOf(*topic));

    auto* window = panel->need<eng::ScrollView>("5");
    auto* words = window->need<eng::Label>("6");
    words->setArea({window->size().w, 0});
    words->setText(topic->content);
    window->setInnerSize({window->size().w, words->size().h});
    words->setPos({0, window->innerSize().h});
    window->toTop();
}

bool UI_FAQ_Vote::CheckIsVoted() const {
    const UserVote* topic = UI_FAQ::topic(topicId);
    return topic && topic->voted;
}

void UI_FAQ_Vote::vote(int (CMainLoop::*request)(int64_t)) const {
    CheckIsVoted() ? say(134) : void((hub().*request)(topicId));
}

void UI_FAQ_Vote::closemenu() { unload(); }
