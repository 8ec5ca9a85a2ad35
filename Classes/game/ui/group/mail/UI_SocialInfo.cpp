/*
 * Shows the world and group chat, and holds the frame that these share with private talks and
 * mail. showSocialInfo builds the screen and refills its rows from the lists that UI_Chat keeps;
 * later lines come in through ReceiveMsg, which hands them to the page of their channel. A line
 * typed by the player goes out through send and stays in unconfirmed until it comes back as a
 * received line. If it is refused or lost instead, takeBack returns its words to the text box.
 */
#include "game/ui/group/mail/UI_SocialInfo.h"

#include "game/intel/IntelSystemUtil.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/group/UI_Playerinfo.h"
#include "game/ui/group/battleLogs.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/group/groups.h"
#include "game/ui/kit/UIUtility.h"
#include "game/ui/kit/kit.h"

using namespace eng::act;
using Line = SocialChatMsgInfo;

enum { ChatArea = 4620, MailArea = 4621, MailTabImage = 40 };
enum { Nick = 4513, Words = 4514, Time = 4515, Post = 4517, GroupName = 4518 }; // of a row

// -- The frame

void UI_SocialInfo::initcontrols() {
    const View pages = ui[SubTabs];
    column = {};
    column.add(ui[ChatTabImage], {pages[135], pages[67], pages[34]});
    column.add(ui[MailTabImage], {pages[2211], pages[2212]});
    tabs = Tabs({{ui[ChatTabImage], [this] { showTalk(); }, ui[Areas][ChatArea]},
                 {ui[MailTabImage], [this] { showMail(); }, ui[Areas][MailArea]}});
    initchat();
    inittalks();
    initmail();
}

void UI_SocialInfo::showSocialInfo(int tab, int page) {
    // A fresh opening starts without a partner; a call while the screen is open leaves the current
    // talk alone.
    if (!isLoaded()) partner.clear();
    show();
    UI_Commonbg::getInstance()->showmenubg(FrameSocialInfo);
    const UI_Chat* bar = UI_Chat::getInstance();
    if (bar->hasMailRemind())
        UI_Remind::getInstance()->showremindbytype(badge::MailTab, ui[MailTabImage].widget());
    // World and group lines that came while the screen was closed were passed over by ReceiveMsg,
    // so the rows are built anew from UI_Chat's lists.
    worldRows.clear();
    groupRows.clear();
    for (const Line& line : bar->getInfoListWorld()) ReceiveMsg(line);
    for (const Line& line : bar->getInfoListClub()) ReceiveMsg(line);
    // The page is chosen before the tab is opened, because showTalk looks at which one is current.
    // Anything but the private page leads to the world page.
    changeTable(tab == ChatTab && page == PrivatePage ? PrivatePage : WorldPage);
    mailTabs.light(0);
    tabs.open(tab == ChatTab ? 0 : 1);
    if (groups::ownId()) hub().DoRefreshClubInfo(groups::ownId(), then::GroupForChat);
}

void UI_SocialInfo::closeSocialInfo() {
    for (int type : {badge::TalksTab, badge::MailTab}) UI_Remind::getInstance()->hideremindbytype(type);
    unload();
}

void UI_SocialInfo::showBoxes(bool shown) {
    textBox.show(shown);
    nickBox.show(shown);
}

void UI_SocialInfo::showTalk() {
    column.unfold(0);
    UI_Chat::getInstance()->HidePrivateRemind();
    showsTalks() ? ShowPrivateChatByNick(partner) : ShowPrivateChatNewStatus();
}

// -- The pages of the chat

View UI_SocialInfo::chatPage(Page page) const {
    return ui[Areas][ChatArea][4669][page == WorldPage ? 4672 : page == GroupPage ? 4668 : 4874];
}

void UI_SocialInfo::initchat() {
    const View pages = ui[SubTabs], world = chatPage(WorldPage), group = chatPage(GroupPage);
    chatTabs = Tabs({{pages[135], {}, world},
                     {pages[67], {}, group},
                     {pages[34],
                      [this] {
                          ShowPrivateChatByNickNewWay();
                          ShowPrivateChatListNewWay();
                      },
                      chatPage(PrivatePage)}},
                    SideTabs);
    // Without a group the player gets a message and the page stays as it is.
    pages[67].onTap([this] { groups::ownId() ? changeTable(GroupPage) : say(msg::NoGroup); });
    for (int unopened : {500, 104}) pages[unopened].onTap([] { say(msg::NotOpenYet); });

    worldRows = Rows(world[1219], world[4873], FirstRow);
    groupRows = Rows(group[1121], group[6290], FirstRow);
    // This empties the rows only. UI_Chat still has the lines, and the next showSocialInfo brings
    // them back.
    world[7].onTap([this] { worldRows.clear(); });
    group[1128].onTap([this] { groupRows.clear(); });
    broadcast = world[4516][4644];
    spareBroadcast = world[4516][4645];

    const View bar = ui[Areas][ChatArea][4511];
    textBox = TextBox(bar[4513][4514]);
    bar[3].onTap([this] { send(); });
}

void UI_SocialInfo::changeTable(Page page) {
    // Pages count from 1 and tabs from 0, so GroupPage opens tab 1.
    chatTabs.open(page - WorldPage);
    ShowPrivateChatNewStatus();
}

void UI_SocialInfo::onRefreshClub() {
    if (const UserClub* group = groups::own())
        chatPage(GroupPage)[4644].text(text("group", "groupboard") + oneLine(group->bulletin));
}

void UI_SocialInfo::onRefreshWorldBroadcast(const Line& line) {
    constexpr float Rise = 72, Rest = 36;
    // Two labels take turns: the new line rises from -36 to 36 while the previous one goes on to
    // 108.
    std::swap(broadcast, spareBroadcast);
    broadcast.parent().show();
    broadcast.text(line.tickerText())->setPos({0, Rest - Rise});
    broadcast->play(moveTo(0.5f, {0, Rest}));
    spareBroadcast->play(moveTo(0.5f, {0, Rest + Rise}));
}

// -- Lines

void UI_SocialInfo::ReceiveMsg(const Line& line) {
    // The player's own line coming back on the same channel proves that it arrived. Stored lines
    // sent again do not count.
    if (line.isOwn() && !line.kept && line.channel == unconfirmed.channel) unconfirmed = {};
    // This stands before the check for a loaded screen, because private talks are kept while it is
    // closed.
    if (line.channel == Line::Private) return AddNewPersonalMsg(line);
    if (!isLoaded()) return;
    if (line.channel == Line::Backlog || line.channel == Line::World) AddNewWorldMsg(line);
    if (line.channel == Line::Group) AddNewClubMsg(line);
}

static void touchchats(const std::string& shareLine) {
    openReport(IntelSystemUtil::ParseShareCmdReportID(shareLine),
               IntelSystemUtil::ParseShareCmdType(shareLine));
}

// A shared report is underlined as far as its words go.
static void makeLink(View words, const std::string& shareLine) {
    auto* label = words.as<eng::Label>();
    // The label shrinks to its words, so that underline and tap end with them: in a label 400
    // wide, words of 150 leave 151. The text must therefore be set before this is called.
    label->setFits(false);
    label->setArea({std::min(label->size().w,
                             eng::fonts::measure(label->text(), label->font(), label->fontSize()).w + 1),
                    label->size().h});
    UIUtility::AddUnderline(label);
    words.onTap([=] { touchchats(shareLine); });
}

void UI_SocialInfo::showLine(View row, const Line& line) {
    constexpr eng::Color OwnWords{250, 255, 167};
    row[Nick].text(line.isOwn() ? text("reward", "i") : oneLine(line.sender.nick, Line::LongestNick));
    row[Time].text(CommmonOp::TimeToString(line.time, 3));
    row[Words].text(line.shownText());
    if (line.isOwn()) row[Words].color(OwnWords);
    // The link gets the raw line, since the report's id and type are read from it and not from the
    // shown description.
    if (IntelSystemUtil::isCommand(line.text, IntelSystemUtil::ShareTag)) makeLink(row[Words], line.text);
    row->onTouch(
        [id = line.sender.id](eng::Widget* touched, int event) { touchuserinfo(touched, event, id); });
}

void UI_SocialInfo::touchuserinfo(View row, int event, int64_t speaker) {
    // A move leaves the picture alone, and any event other than the beginning puts the plain one
    // back. A tap on an own line opens no menu.
    if (event != eng::Moved)
        row.picture(event == eng::Began ? "select_roll1_bg.png" : "unselect_roll3_bg.png");
    if (event == eng::Ended && speaker != self().getPlayerID())
        UI_Playerinfo::getInstance()->showmenu(speaker, 0);
}

std::string UI_SocialInfo::groupText(const std::string& group) {
    if (group.empty()) return text("officer", "nogroup");
    return "[" + text("officer", "grouptitle") + "] " + oneLine(group, Line::LongestNick);
}

// Group and post stand before the nick, as far as the row has them.
static void showSpeaker(View row, const Line& line, const std::string& group) {
    constexpr float Gap = 12;
    const bool hasPost = !line.isOwn() && !line.sender.group.empty();
    // Starts where the post label stands and moves right past each label that has words. From 100,
    // a group 60 wide puts the post at 172, and a post 50 wide puts the nick at 234. On own lines
    // both are empty and the nick stands at 100.
    float x = row[Post]->pos().x;
    for (const auto& [label, words] : {std::pair(row.optional(GroupName), line.isOwn() ? "" : group),
                                       std::pair(row[Post], hasPost ? postText(line.sender.post) : "")}) {
        if (!label || words.empty()) continue;
        label.text(words)->setPos({x, label->pos().y});
        x += label->size().w + Gap;
    }
    row[Nick]->setPos({x, row[Nick]->pos().y});
}

// A full page loses its oldest fifth.
static void makeRoom(Rows& rows, int firstTag) {
    constexpr int Dropped = 20;
    // The 101st row takes the count down to 81. The remaining rows are then numbered from firstTag
    // again, without a gap.
    if (size_t(rows.size()) > UI_Chat::KeptLines) {
        for (int i = 0; i < Dropped; ++i) rows.removeAt(0);
        for (const View& row : rows) row->setTag(firstTag++);
    }
    rows.arrange();
}

// Who has scrolled back to read is left there.
void UI_SocialInfo::AddNewWorldMsg(const Line& line) {
    constexpr float NearTheEnd = 40;
    auto* list = worldRows.list.as<eng::ScrollView>();
    // Measured before the row is added, since a longer list changes how far the view is from its
    // end.
    const bool follows = list->innerPos().y > -NearTheEnd;
    const View row = worldRows.add();
    showLine(row, line);
    showSpeaker(row, line, groupText(line.sender.group));
    makeRoom(worldRows, FirstRow);
    if (follows) list->toBottom();
}

void UI_SocialInfo::AddNewClubMsg(const Line& line) {
    const View row = groupRows.add();
    showLine(row, line);
    // No group name is passed, as the speakers here share one. Unlike the world page, this one
    // jumps to the newest line even when the player has scrolled back.
    showSpeaker(row, line, "");
    makeRoom(groupRows, FirstRow);
    groupRows.list.as<eng::ScrollView>()->toBottom();
}

void UI_SocialInfo::send() {
    constexpr int64_t WorldPause = 5;
    constexpr size_t LongestBytes = 60;
    // In the order of the chat tabs, whose index picks the channel.
    constexpr Line::Channel channels[] = {Line::World, Line::Group, Line::Private};
    const Line::Channel channel = channels[chatTabs.current()];
    const std::string words = CommmonOp::Trim(textBox.typed());
    // After a world line at second 100, one at 104 is refused and one at 105 goes out.
    if (channel == Line::World && eng::clk::sec() - lastWorldLine < WorldPause) return say(msg::SpeakLater);
    // Bytes are counted, so 60 hold just 20 characters of three bytes each.
    if (words.size() > LongestBytes) return say(msg::LineTooLong, Information);
    if (words.empty()) return say(msg::WriteSomething, Information);

    // The talk with the typed nick is opened first, because the request below names partner as the
    // receiver.
    if (channel == Line::Private) ShowPrivateChatByNick(CommmonOp::Trim(nickBox.typed()));
    // On failure the words stay in the box, nothing is left unconfirmed and the pause does not
    // start.
    if (!hub().DoChat(0, words, channel, channel == Line::Private ? partner : "")) return say(msg::NoAnswer);
    textBox.text("");
    // There is room for one line, so a second one sent before the first returns takes its place.
    unconfirmed.text = words;
    unconfirmed.channel = channel;
    if (channel == Line::World) lastWorldLine = eng::clk::sec();
}

void UI_SocialInfo::onLineRefused() {
    // Read before takeBack, which empties unconfirmed.
    const bool isPrivate = unconfirmed.channel == Line::Private;
    if (takeBack()) say(msg::Failed, Notice, isPrivate ? text("group", "nosuchcommander") : "");
}

// Of the loss itself he has heard, as of any order's.
void UI_SocialInfo::onLineLost() { takeBack(); }

// The words of a line that reached nobody return to the box.
bool UI_SocialInfo::takeBack() {
    // The exchange leaves nothing behind, so a second report about the same line finds no words
    // and returns false. What the player has typed since is not overwritten, yet the answer is
    // still true.
    const std::string words = std::exchange(unconfirmed, {}).text;
    if (!words.empty() && textBox.typed().empty()) textBox.text(words);
    return !words.empty();
}
