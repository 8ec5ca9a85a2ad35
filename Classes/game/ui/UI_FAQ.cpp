#include "game/ui/UI_FAQ.h"

#include "engine/engine.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/UserVote.h"
#include "game/net/CMainLoop.h"
#include "game/ui/UI_FAQ_Vote.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/CommmonOp.h"
#include "game/ui/kit/fitText.h"
#include "game/ui/kit/say.h"

#include <algorithm>

enum Control { TopicsButton = 1010, ContactButton = 2010, NewButton = 100, HotButton = 200, MyButton = 300 };
enum FormControl { WriteTopic = 500, Submit = 10, Cancel = 20 };

static constexpr int FirstPage = 0;

static QV7UserDataSys& store() { return *QV7UserDataSys::GetInstance(); }

const UserVote* UI_FAQ::topic(int64_t id) {
    const UserVote* found = store().GetUserVoteByID(id);
    return found ? found : store().GetSelfVoteByID(id);
}

std::string UI_FAQ::dateOf(const UserVote& topic) {
    const tm date = eng::clk::local(topic.time / 1000);
    char text[32];
    snprintf(text, sizeof text, "%d-%02d-%02d", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday);
    return text;
}

// -- The screen

void UI_FAQ::initcontrols() {
    topicsPanel = root->need<eng::Widget>("10000");
    contactPanel = root->need<eng::Widget>("20000");
    form = topicsPanel->need<eng::Widget>("3000");
    content = form->need<eng::Label>("10000/2");
    for (const char* place :
         {"1010", "2010", "100", "200", "300", "10000/500", "10000/3000/10", "10000/3000/20"})
        root->need<eng::Button>(place)->onTouch(this, &UI_FAQ::touchbutton);
    topicsPanel->need<eng::ScrollView>("1000")->onScroll(this, &UI_FAQ::touchscroll);
    form->setVisible(false);
    InitEditBox();
}

void UI_FAQ::InitEditBox() {
    const auto over = [](eng::Widget* field, int maxLength) {
        auto* box = eng::EditBox::over(field, 10000, -1);
        box->setMaxLength(maxLength);
        box->setDelegate(UI_FAQ_Delegate::getInstance());
        return box;
    };
    titleBox = over(form->need<eng::TextField>("1"), 30);
    contentBox = over(form->need<eng::TextField>("10000/1"), 300);
    contentBox->setVisible(false);
    onTap(form->need<eng::Widget>("2"), [this] { titleBox->OpenKeyBoard(); });
    onTap(content, [this] { contentBox->OpenKeyBoard(); });
}

void UI_FAQ::showFAQ() {
    if (!load()) return;
    showContact();
    hub().DoRefreshVoteList(FirstPage);
    loadNewTopics();
    root->setVisible(true);
    UI_Commonbg::getInstance()->showmenubg(FrameFAQ);
}

void UI_FAQ::closeFAQ() {
    unload();
    entries.clear();
    currentList = NoList;
    previousTab = NoTab;
    selectedTopic = 0;
}

void UI_FAQ::openTab(Tab tab) {
    auto *topics = root->need<eng::Button>("1010"), *contact = root->need<eng::Button>("2010");
    CommmonOp::ChangeTabInWideScreen(
        {topics, contact},
        {root->need<eng::Widget>("100"), root->need<eng::Widget>("200"), root->need<eng::Widget>("300")},
        {3, 0}, tab, previousTab);
    previousTab = tab;
    const bool onTopics = tab == TopicsTab;
    topicsPanel->setVisible(onTopics);
    contactPanel->setVisible(!onTopics);
    form->setVisible(false);
    topics->setLook(onTopics ? eng::Button::Bright : eng::Button::Normal);
    contact->setLook(onTopics ? eng::Button::Normal : eng::Button::Bright);
}

void UI_FAQ::touchbutton(eng::Widget* sender, int event) {
    if (event != eng::Ended) return;
    switch (sender->tag()) {
    case TopicsButton: return showTopics();
    case ContactButton: return showContact();
    case NewButton: return loadNewTopics();
    case HotButton: return loadHotTopics();
    case MyButton: hub().DoGetMyVoteList(FirstPage); return loadMyTopics();
    case WriteTopic: return showNewVote();
    case Submit:
        if (titleBox->text().empty()) return titleBox->OpenKeyBoard();
        hub().DoNewVote(titleBox->text(), content->text());
        return;
    case Cancel: return HideNewVote();
    }
}

// -- The lists

// Lights the list's button. True when the list has to be filled.
bool UI_FAQ::choose(List list) {
    for (List each : {NewTopics, HotTopics, MyTopics})
        root->need<eng::Button>(std::to_string(each * 100).c_str())
            ->setLook(each == list ? eng::Button::Bright : eng::Button::Normal);
    return std::exchange(currentList, list) != list;
}

static std::vector<const UserVote*> allOf(const QV7UserDataSys::Records<UserVote>& topics) {
    std::vector<const UserVote*> all;
    for (const auto& [id, topic] : topics) all.push_back(topic.get());
    return all;
}

void UI_FAQ::loadNewTopics() {
    if (!choose(NewTopics)) return;
    auto topics = allOf(store().GetVoteMap());
    std::ranges::stable_sort(topics, std::greater{}, &UserVote::time);
    fill(topics);
}

void UI_FAQ::loadHotTopics() {
    if (choose(HotTopics)) fill(allOf(store().GetVoteMap()));
}

void UI_FAQ::loadMyTopics() {
    if (choose(MyTopics)) fill(allOf(store().GetSelfVoteMap()));
}

static void writeVotes(const eng::Widget* entry, const UserVote& topic) {
    entry->need<eng::Label>("2")->setText(std::to_string(topic.agrees));
    entry->need<eng::Label>("3")->setText(std::to_string(topic.disagrees));
}

void UI_FAQ::fill(const std::vector<const UserVote*>& topics) {
    entries.clear();
    topicsPanel->need<eng::Widget>("#empty")->setVisible(topics.empty());
    fillRows(topicsPanel->need<eng::ScrollView>("1000"), topicsPanel->need<eng::Widget>("2000"),
             int(topics.size()), [&](eng::Widget* entry, int i) {
                 const UserVote& topic = *topics[size_t(i)];
                 fitText(entry->need<eng::Label>("1"), topic.title, 46);
                 entry->need<eng::Label>("4")->setText(dateOf(topic));
                 writeVotes(entry, topic);
                 onTap(entry, [this, id = topic.id] { showTopic(id); });
                 entries[topic.id] = entry;
             });
}

void UI_FAQ::OnRefreshVoteList() {
    moreAllowed = true;
    if (!root || (currentList != NewTopics && currentList != HotTopics)) return;
    std::exchange(currentList, NoList) == NewTopics ? loadNewTopics() : loadHotTopics();
}

void UI_FAQ::OnRefreshMyVoteList() {
    moreAllowed = true;
    if (!root) return;
    currentList = NoList;
    loadMyTopics();
}

void UI_FAQ::touchscroll(eng::Widget*, int event) {
    constexpr size_t PageSize = 20;
    if (event != eng::ScrollView::PulledBottom || !moreAllowed || currentList == NoList) return;
    moreAllowed = false;
    if (currentList == MyTopics)
        hub().DoGetMyVoteList(int(store().GetSelfVoteMap().size() / PageSize) + 1);
    else
        hub().DoRefreshVoteList(int(store().GetVoteMap().size() / PageSize));
}

void UI_FAQ::showTopic(int64_t id) {
    selectedTopic = id;
    hub().DoRefreshVoteDetail(id);
}

void UI_FAQ::OnRefreshVoteDetail() {
    if (!root) return;
    UI_FAQ_Vote::getInstance()->ShowTopic(selectedTopic);
    const auto entry = entries.find(selectedTopic);
    const UserVote* shown = topic(selectedTopic);
    if (entry != entries.end() && shown) writeVotes(entry->second, *shown);
}

// -- A new topic

void UI_FAQ::showNewVote() {
    constexpr int HonourNeeded = 100000;
    if (store().GetSelfInfo()->getPlayerHoner() < HonourNeeded) return say(130, UI_Warning::Information);
    UI_Commonbg::show3rdmenubg(form);
    CommmonOp::ShowSmallLayoutCommon(form);
}

void UI_FAQ::HideNewVote() {
    if (!root) return;
    form->setVisible(false);
    content->setText(" ");
    for (eng::EditBox* box : {titleBox, contentBox}) box->setText("");
}

void UI_FAQ_Delegate::editBoxEditingDidBegin(eng::EditBox* box) { editBoxTextChanged(box, box->text()); }

void UI_FAQ_Delegate::editBoxTextChanged(eng::EditBox* box, const std::string& text) {
    const UI_FAQ* screen = UI_FAQ::getInstance();
    if (box != screen->titleBox) screen->content->setText(text.empty() ? " " : text);
}

void UI_FAQ_Delegate::editBoxReturn(eng::EditBox* box) {
    constexpr float TitleWidth = 480; // at 40 units
    if (box != UI_FAQ::getInstance()->titleBox) return;
    const float width = eng::fonts::measure(box->text(), "Helvetica", 40, {}).w;
    if (width <= TitleWidth) return;
    const auto characters = float(CommmonOp::getRealCharacterNumInString(box->text()));
    box->setText(CommmonOp::utf8_substr(box->text(), 0, (unsigned long)(characters * TitleWidth / width)));
}
