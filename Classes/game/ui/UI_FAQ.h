#pragma once

#include "game/ui/kit/Screen.h"
#include "game/ui/kit/TextBox.h"

#include <cstdint>
#include <string>
#include <vector>

class UserVote;

// The players' board: topics that each may agree or disagree with once, and the form for a new one.
class UI_FAQ : public Single<UI_FAQ>, public Screen {
public:
    void showFAQ();
    void closeFAQ();
    void HideNewVote();

    // What the server answers.
    void OnRefreshVoteList();
    void OnRefreshMyVoteList();
    void OnRefreshVoteDetail();

    static const UserVote* topic(int64_t id); // among all or the player's own, or null

    int64_t selectedTopic = 0; // whose detail was last asked for

private:
    friend class Single<UI_FAQ>;
    friend class UI_FAQ_Delegate;
    enum List { NewTopics, HotTopics, MyTopics };
    enum Tab { TopicsTab, ContactTab, NoTab };

    UI_FAQ() : Screen("ui_FAQ_0.json", 3000) {}
    void initcontrols() override;
    void InitEditBox();
    void showTopics() { unfold(TopicsTab); }
    void showContact() { unfold(ContactTab); }
    void unfold(Tab tab);
    void loadNewTopics();
    void loadHotTopics();
    void loadMyTopics();
    void fill(std::vector<const UserVote*> topics);
    void askNextPage();
    void showTopic(int64_t id);
    void showNewVote();
    void publish() const;

    Tabs tabs, lists;
    Rows entries;
    View form, titleBox, contentBox;
    Tab unfolded = NoTab;
    bool moreAllowed = true; // until the next page is here
};

// Hears what is typed into the form. The content box only feeds the label, which wraps its lines.
class UI_FAQ_Delegate : public Single<UI_FAQ_Delegate>, public eng::EditBoxDelegate {
public:
    void editBoxEditingDidBegin(eng::EditBox* box) override;
    void editBoxEditingDidEnd(eng::EditBox*) override {}
    void editBoxTextChanged(eng::EditBox* box, const std::string& text) override;
    void editBoxReturn(eng::EditBox* box) override;
};
