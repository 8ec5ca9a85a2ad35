/*
 * Sorts private chat lines into `talks` by the nick of the other party, and draws the list of
 * talks beside the lines of the one named by `partner`. AddNewPersonalMsg takes in a line, adds a
 * row if its talk is in view, and otherwise may mark the talk as having news. Choosing or closing
 * a talk goes through ShowPrivateChatByNick, which changes `partner` before lines and marks are
 * redrawn. The rows of the list match `talks` by position, so the list is filled anew whenever a
 * talk is added or removed.
 */
#include "engine/core/store.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/figures/colors.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/kit/kit.h"

// The private page of the chat: who has spoken to the player, and the lines of one such talk.

using Line = SocialChatMsgInfo;

void UI_SocialInfo::inittalks() {
    const View page = chatPage(PrivatePage);
    talkRows = Rows(page[4875], page[4876], FirstRow, page["#nobody"]);
    lineRows = Rows(page[4518], page[4873], FirstRow);
    nickBox = TextBox(page[4513][4514]);
    page[8].onTap([this] { CloseCurrentPrivateTalk(); });
}

// The nick need not have a talk yet: the box is filled in with it and the lines are left empty.
void UI_SocialInfo::privateChat(const std::string& nick) {
    if (!isLoaded()) {
        UI_Commonbg::getInstance()->closemenu(true);
        showSocialInfo(ChatTab, WorldPage);
    }
    tabs.open(0);
    changeTable(PrivatePage);
    textBox.text("");
    touchprivatearea(nick);
}

// Null when there is no talk with this nick. The pointer leads into `talks`, so look it up again
// after talks were added or removed.
PersonalChat* UI_SocialInfo::talkWith(const std::string& nick) {
    const auto found = std::ranges::find(talks, nick, &PersonalChat::nick);
    return found == talks.end() ? nullptr : &*found;
}

bool UI_SocialInfo::showsTalks() const {
    return isLoaded() && tabs.current() == 0 && chatPage(PrivatePage).shown();
}

void UI_SocialInfo::AddNewPersonalMsg(const Line& line) {
    const Line::Party& other = line.isOwn() ? line.receiver : line.sender;
    PersonalChat* talk = talkWith(other.nick);
    const bool changed = !talk || (!other.group.empty() && other.group != talk->group);
    // A nick that ClearPrivateMsgData noted as unread gets its mark back here, once, as erase also
    // takes it out of the set.
    if (!talk) talk = &talks.emplace_back(PersonalChat{other.nick, "", 0, unread.erase(other.nick) > 0});
    // A line without a group leaves the known group and post as they are.
    if (!other.group.empty()) std::tie(talk->group, talk->post) = std::tie(other.group, other.post);
    const bool seen = showsTalks() && talk->nick == partner;
    talk->hasNews |= !line.old && !seen && !line.isOwn();
    // What is said right after a log-in may be here first.
    const auto place = line.kept ? std::ranges::find(talk->lines, false, &Line::kept) : talk->lines.end();
    // Kept lines go in before the first live one: with live C present, kept A and then B make A,
    // B, C. The comparison comes before the insert, which may invalidate `place`.
    const bool isLast = place == talk->lines.end();
    talk->lines.insert(place, line);
    if (talk->lines.size() > UI_Chat::KeptLines) talk->lines.pop_front();

    if (seen && isLast) {
        // With 4 lines in 4 rows, a new one makes 5 lines and no row goes. In a full talk the
        // oldest line was just dropped, so the counts are equal and the top row must go too.
        if (size_t(lineRows.size()) == talk->lines.size()) lineRows.removeAt(0);
        showPrivateLine(lineRows.add(), line);
        // Once the top row has gone, the tags are dealt out again so that they run on from
        // FirstRow without a gap.
        for (int tag = FirstRow; const View& row : lineRows) row->setTag(tag++);
        lineRows.arrange();
        lineRows.list.as<eng::ScrollView>()->toBottom();
    }
    changed ? ShowPrivateChatListNewWay() : ShowPrivateChatListStatus();
}

void UI_SocialInfo::onKeptLines() {
    const PersonalChat* talk = talkWith(partner);
    // A kept line that went in before live ones got no row in AddNewPersonalMsg. With 8 lines and
    // 3 rows, say, the whole talk is drawn anew.
    if (showsTalks() && talk && talk->lines.size() != size_t(lineRows.size())) ShowPrivateChatByNickNewWay();
}

void UI_SocialInfo::touchprivatearea(const std::string& nick) {
    nickBox.text(nick);
    ShowPrivateChatByNick(nick);
}

void UI_SocialInfo::ShowPrivateChatByNick(const std::string& nick) {
    partner = nick;
    // Drawing the lines clears hasNews, so it comes before the marks are redrawn; otherwise the
    // talk just opened would still bear one.
    ShowPrivateChatByNickNewWay();
    ShowPrivateChatListStatus();
}

// The setting that holds when its last line was said. The server gives back what it has kept of it.
static std::string closedTalk(const std::string& nick) {
    return std::to_string(self().getPlayerID()) + "ClosedTalk" + nick;
}

bool UI_SocialInfo::isClosed(const Line& line) {
    const std::string& nick = (line.isOwn() ? line.receiver : line.sender).nick;
    const int64_t closed = std::strtoll(eng::store::getText(closedTalk(nick).c_str()).c_str(), nullptr, 10);
    // If the talk was closed at 1000, lines said at 900 or 1000 belong to the closed part and one
    // said at 1001 does not. Zero means that no closing is known.
    return closed && line.said <= closed;
}

void UI_SocialInfo::CloseCurrentPrivateTalk() {
    // The time comes from the talk's last line, so it is saved before the talk is erased. A talk
    // is created together with its first line, so there is a last one.
    if (const PersonalChat* talk = talkWith(partner))
        eng::store::setText(closedTalk(partner).c_str(), std::to_string(talk->lines.back().said));
    std::erase_if(talks, [this](const PersonalChat& talk) { return talk.nick == partner; });
    ShowPrivateChatListNewWay();
    nickBox.text("");
    ShowPrivateChatByNick("");
}

void UI_SocialInfo::ClearPrivateMsgData() {
    for (const PersonalChat& talk : talks)
        if (talk.hasNews) unread.insert(talk.nick);
    talks.clear();
    lineRows.clear();
    ShowPrivateChatListNewWay();
}

void UI_SocialInfo::ShowPrivateChatListNewWay() {
    talkRows.fill(talks, [this](View row, const PersonalChat& talk) {
        row[4878].text(oneLine(talk.nick, Line::LongestNick));
        row[4879].text(groupText(talk.group));
        row[4880].text(talk.group.empty() ? " " : postText(talk.post));
        row.onTap([this, nick = talk.nick] { touchprivatearea(nick); });
    });
    ShowPrivateChatListStatus();
}

void UI_SocialInfo::ShowPrivateChatListStatus() {
    chatPage(PrivatePage)[8].usable(talkWith(partner));
    for (int index = 0; const PersonalChat& talk : talks) {
        // Row and talk are paired by their position, so talkRows must have been filled from
        // `talks` as they are now.
        const View row = talkRows[index++];
        row.picture(talk.nick == partner ? "select_roll1_bg.png" : "unselect_roll3_bg.png");
        row[4877].show(talk.hasNews);
    }
    ShowPrivateChatNewStatus();
}

// While the mails show, the page of the talks is folded away and the chat's own tab bears the mark.
void UI_SocialInfo::ShowPrivateChatNewStatus() {
    UI_Remind::getInstance()->hideremindbytype(badge::TalksTab);
    if (isLoaded() && std::ranges::any_of(talks, &PersonalChat::hasNews))
        UI_Remind::getInstance()->showremindbytype(badge::TalksTab,
                                                   tabs.current() == 0 ? ui[SubTabs][34] : ui[ChatTabImage]);
}

void UI_SocialInfo::ShowPrivateChatByNickNewWay() {
    PersonalChat* talk = talkWith(partner);
    if (!talk) return lineRows.clear();
    talk->hasNews = false;
    lineRows.fill(talk->lines, [this](View row, const Line& line) { showPrivateLine(row, line); });
    lineRows.list.as<eng::ScrollView>()->toBottom();
}

void UI_SocialInfo::showPrivateLine(View row, const Line& line) {
    showLine(row, line);
    const View nick = row[4513];
    nick.color(line.sender.id == self().getPlayerID() ? eng::Color{255, 255, 255} : WarningColor);
    nick.onTap([this] { touchnick(); });
}

void UI_SocialInfo::touchnick() {
    // The nick taken is the partner's, even when the player taps his own name on a line.
    nickBox.text(partner);
    textBox.text("");
}
