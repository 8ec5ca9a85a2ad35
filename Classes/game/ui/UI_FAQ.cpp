/*
 * Runs a board of player topics: it opens the screen, asks the server for lists, fills the rows
 * from the user-data store and sends in new topics. Requests go out through hub() and the answers
 * come back as the OnRefresh calls, which draw from the store again, so no list is kept here. The
 * open list decides what is redrawn and which page is asked for next. While the player types, the
 * delegate works on the form's own boxes and label.
 */
#include "game/ui/UI_FAQ.h"

#include "game/data/UserVote.h"
#include "game/ui/UI_FAQ_Vote.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"

#include <algorithm>

enum { TopicsButton = 1010, ContactButton = 2010, NewButton = 100, HotButton = 200, MyButton = 300 };

static constexpr int FirstPage = 0, HonourNeeded = 100000;
static constexpr char ContentLabel[] = "10000/2"; // of the form

// The general map is searched first; the player's own topics are only the fallback.
const UserVote* UI_FAQ::topic(int64_t id) {
    const UserVote* found = store().GetUserVoteByID(id);
    return found ? found : store().GetSelfVoteByID(id);
}

// -- The screen

void UI_FAQ::initcontrols() {
    const View board = ui[10000];
    // The entries stand in the order of enum Tab, and those of lists in the order of enum List,
    // because open() and current() use these values.
    tabs = Tabs({{ui[TopicsButton], [this] { showTopics(); }, board},
                 {ui[ContactButton], [this] { showContact(); }, ui[20000]}});
    lists = Tabs({{ui[NewButton], [this] { loadNewTopics(); }},
                  {ui[HotButton], [this] { loadHotTopics(); }},
                  {ui[MyButton], [this] {
                       // The rows are filled at once from what is stored, and again by
                       // OnRefreshMyVoteList when the answer comes.
                       hub().DoGetMyVoteList(FirstPage);
                       loadMyTopics();
                   }}});
    entries = Rows(board[1000], board[2000], 1);
    entries.onPulledEnd([this] { askNextPage(); });
    // This reflects the honour at the time the controls are built, so showNewVote tests it again
    // at the tap.
    board[500].ready(self().getPlayerHoner() >= HonourNeeded).onTap([this] { showNewVote(); });

    form = board[3000];
    form[10].onTap([this] { publish(); });
    form[20].onTap([this] { HideNewVote(); });
    InitEditBox();
}

void UI_FAQ::InitEditBox() {
    const auto over = [](View field, int maxLength, View opener) {
        const TextBox box = TextBox(field, UI_FAQ_Delegate::getInstance()).atMost(maxLength);
        opener.onTap([box] { box.openKeyboard(); });
        return box;
    };
    titleBox = over(form[1], 30, form[2]);
    // The content box stays hidden. The player sees and taps the label, which opens the box's
    // keyboard and gets its text from the delegate.
    contentBox = over(form["10000/1"], 300, form[ContentLabel]).hide();
}

void UI_FAQ::showFAQ() {
    if (!show()) return;
    tabs.open(ContactTab);
    hub().DoRefreshVoteList(FirstPage);
    lists.open(NewTopics);
    UI_Commonbg::getInstance()->showmenubg(FrameFAQ);
}

void UI_FAQ::closeFAQ() {
    unload();
    unfolded = NoTab;
    selectedTopic = 0;
}

void UI_FAQ::unfold(Tab tab) {
    // std::exchange hands over the tab that was open before, NoTab the first time after closing,
    // and records the new one in the same step.
    CommmonOp::ChangeTabInWideScreen({ui[TopicsButton], ui[ContactButton]},
                                     {ui[NewButton], ui[HotButton], ui[MyButton]}, {3, 0}, tab,
                                     std::exchange(unfolded, tab));
    // What was typed stays in the form; only HideNewVote clears it.
    form.hide();
}

// -- The lists

static std::vector<const UserVote*> allOf(const QV7UserDataSys::Records<UserVote>& topics) {
    std::vector<const UserVote*> all;
    for (const auto& [id, topic] : topics) all.push_back(topic.get());
    return all;
}

void UI_FAQ::loadNewTopics() {
    auto topics = allOf(store().GetVoteMap());
    // Newest first; topics of the same time keep the map's order.
    std::ranges::stable_sort(topics, std::greater{}, &UserVote::time);
    fill(topics);
}

void UI_FAQ::loadHotTopics() { fill(allOf(store().GetVoteMap())); }

void UI_FAQ::loadMyTopics() { fill(allOf(store().GetSelfVoteMap())); }

void UI_FAQ::fill(std::vector<const UserVote*> topics) {
    entries.fill(topics, [this](View entry, const UserVote* topic) {
        entry[1].text(topic->title);
        entry[2].text(topic->agrees);
        entry[3].text(topic->disagrees);
        entry[4].text(dateText(topic->time));
        // The tap keeps the id, not the pointer, so it doesn't depend on the record still being
        // there.
        entry.onTap([this, id = topic->id] { showTopic(id); });
    });
}

void UI_FAQ::OnRefreshVoteList() {
    moreAllowed = true;
    if (lists.current() != MyTopics) lists.open(lists.current());
}

void UI_FAQ::OnRefreshMyVoteList() {
    moreAllowed = true;
    // Only light the button here: opening the list would run its action, which asks the server
    // again, and each answer would cause another request.
    lists.light(MyTopics);
    loadMyTopics();
}

void UI_FAQ::askNextPage() {
    constexpr size_t PageSize = 20;
    // Reading the flag also clears it, so pulling again does nothing until one of the list answers
    // sets it.
    if (!std::exchange(moreAllowed, false)) return;
    if (lists.current() == MyTopics)
        hub().DoGetMyVoteList(int(store().GetSelfVoteMap().size() / PageSize) + 1);
    else
        hub().DoRefreshVoteList(int(store().GetVoteMap().size() / PageSize));
}

void UI_FAQ::showTopic(int64_t id) {
    selectedTopic = id;
    order([=] { return hub().DoRefreshVoteDetail(id); }); // the answer doesn't say whose it is
}

void UI_FAQ::OnRefreshVoteDetail() {
    if (!isLoaded()) return; // nobody waits for the topic any more
    UI_FAQ_Vote::getInstance()->ShowTopic(selectedTopic);
    lists.current() == MyTopics ? loadMyTopics() : lists.open(lists.current()); // its votes may be new
}

// -- A new topic

void UI_FAQ::showNewVote() {
    if (self().getPlayerHoner() < HonourNeeded) return say(msg::TopicNeedsHonour, Information);
    UI_Commonbg::popUp(form);
}

void UI_FAQ::publish() const {
    auto* title = titleBox.as<eng::EditBox>();
    // Without a title nothing is sent and the keyboard opens on it instead. Empty content is sent
    // as a single space.
    if (title->text().empty()) return title->OpenKeyBoard();
    const std::string& content = contentBox.as<eng::EditBox>()->text();
    hub().DoNewVote(title->text(), content.empty() ? " " : content);
}

void UI_FAQ::HideNewVote() {
    form.hide();
    // The label is cleared along with the boxes, or it could still show the old content when the
    // form is next opened.
    for (const View& words : {titleBox, contentBox, form[ContentLabel]}) words.text("");
}

void UI_FAQ_Delegate::editBoxEditingDidBegin(eng::EditBox* box) { editBoxTextChanged(box, box->text()); }

void UI_FAQ_Delegate::editBoxTextChanged(eng::EditBox* box, const std::string& text) {
    const UI_FAQ* screen = UI_FAQ::getInstance();
    if (screen->contentBox == box) screen->form[ContentLabel].text(text);
}

// A title that is too wide is cut in proportion to its measured width: 30 characters measuring 600
// keep 30 * 480 / 600 = 24. It counts characters, not bytes, so that no UTF-8 sequence is split.
void UI_FAQ_Delegate::editBoxReturn(eng::EditBox* box) {
    constexpr float TitleWidth = 480; // at 40 units
    if (UI_FAQ::getInstance()->titleBox != box) return;
    const float width = eng::fonts::measure(box->text(), "Helvetica", 40, {}).w;
    if (width <= TitleWidth) return;
    const auto characters = float(CommmonOp::getRealCharacterNumInString(box->text()));
    box->setText(CommmonOp::utf8_substr(box->text(), 0, (unsigned long)(characters * TitleWidth / width)));
}
