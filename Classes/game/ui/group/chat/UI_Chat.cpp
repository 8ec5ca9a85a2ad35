/*
 * Runs the chat bar. Arriving lines enter through ReceiveMsg, which files them by channel and
 * sends new ones to the two-label ticker, while cheers join a queue. Update then clears a ticker
 * line that has stood too long and moves the queue on. A cheer travels as one string with # around
 * its marked words; ShowCheerMsg cuts it up with GetNextString and lays it out for the strip to
 * scroll. The ticker labels and the strip's place are taken in initcontrols, so the entry points
 * that need them check isLoaded first.
 */
#include "game/ui/group/chat/UI_Chat.h"

#include "game/data/OfficerRecords.h"
#include "game/map/UI_Mapmove.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/figures/colors.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/kit/StyledTextLabel.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/tutorial/steps.h"

using namespace eng::act;
using Line = SocialChatMsgInfo;

enum { Ground = 5372, Ticker = 4566, Mail = 5368, Talks = 5366, Jump = 5367, Strip = 6809, Marquee = 6818 };
void UI_Chat::initcontrols() {
    // Whatever a button opens, the march tools close after it.
    const auto onTap = [this](int tag, auto call) {
        ui[tag].onTap([=] {
            call();
            UIMarch::getInstance()->closemarchtools();
        });
    };
    using Social = UI_SocialInfo;
    onTap(Ticker, [] { Social::getInstance()->showSocialInfo(Social::ChatTab, Social::WorldPage); });
    onTap(Talks, [] { Social::getInstance()->showSocialInfo(Social::ChatTab, Social::PrivatePage); });
    onTap(Mail, [] { Social::getInstance()->showSocialInfo(Social::MailTab, Social::WorldPage); });
    onTap(Jump, [this] {
        UI_Mapmove::getInstance()->startmapmove();
        lesson::touched(ui[Jump], step::JumpButton);
        lesson::show(step::Coordinates);
    });
    stripPlace = ui[Strip]->pos();
    shownLabel = ui[Ticker][4];
    spareLabel = ui[Ticker][5];
}

// The strip passes where the bar was, and covers nothing of the screen that sent the bar away.
void UI_Chat::showControls(bool shown) {
    if (!isLoaded()) return;
    constexpr eng::Point MiddleOfBar{960, 45};
    for (int tag : {Ground, Ticker, Mail, Talks, Jump}) ui[tag].show(shown);
    ui[Strip]->setPos(shown ? stripPlace : MiddleOfBar);
}

eng::Widget* UI_Chat::guideWidget(const std::string&) const { return ui[Jump].widget(); }

void UI_Chat::Update() {
    if (!isLoaded()) return;
    CheckReceivedMsg();
    CheckCheerMsg();
}

// -- Badges

void UI_Chat::ShowPrivateRemind() {
    UI_Remind::getInstance()->showremindbytype(badge::Talks, ui[Talks].widget());
}

void UI_Chat::HidePrivateRemind() { UI_Remind::getInstance()->hideremindbytype(badge::Talks); }

void UI_Chat::ShowMailRemind() {
    // Set only while the bar is loaded; UI_SocialInfo reads it when it opens, to put a badge on
    // its mail tab.
    mailWaits = isLoaded();
    UI_Remind::getInstance()->showremindbytype(badge::Mail, ui[Mail].widget());
}

void UI_Chat::HideMailRemind() {
    mailWaits = false;
    UI_Remind::getInstance()->hideremindbytype(badge::Mail);
}

// -- Lines

void UI_Chat::ReceiveMsg(const Line& line) {
    if (!isLoaded() || line.channel < Line::Backlog || line.channel > Line::Cheer) return;
    // Backlog and World share a list. What is neither of these nor private, cheer lines included,
    // goes to the group's list.
    Lines& kept = line.channel <= Line::World ? world : line.channel == Line::Private ? talks : group;
    kept.push_back(line);
    if (kept.size() > KeptLines) kept.pop_front();

    if (line.channel == Line::Cheer) {
        std::string nick = oneLine(line.sender.nick, Line::LongestNick);
        // A # in the nick would end the marked stretch early and turn the colours of the rest
        // around.
        std::erase(nick, '#');
        return ReceiveCheerMsg("#" + nick + "#" + line.text);
    }
    // Old lines are kept for the chat screen but neither raise a badge nor run through the ticker.
    if (line.old) return;
    if (line.channel == Line::Private && !line.isOwn() && !UI_SocialInfo::getInstance()->isLoaded())
        ShowPrivateRemind();
    scrollReceivedInfo(line);
}

void UI_Chat::scrollReceivedInfo(const Line& line) {
    lastScroll = eng::clk::sec();
    // The label that was out of sight brings the new line: it starts at 120 and sinks to 40, while
    // the previous one sinks from 40 to -40.
    std::swap(shownLabel, spareLabel);
    shownLabel.text(line.tickerText());
    shownLabel->setPos({80, 120});
    for (const auto& [label, y] : {std::pair(shownLabel, 40.f), std::pair(spareLabel, -40.f)}) {
        // Lines can come faster than the half second of a move, so a move still under way is ended
        // first.
        label->stop();
        label->play(moveTo(0.5f, {80, y}));
    }
}

void UI_Chat::CheckReceivedMsg() {
    constexpr int Stays = 5;
    if (!lastScroll) lastScroll = eng::clk::sec();
    // An empty line has no nick, so the ticker shows a blank. scrollReceivedInfo sets lastScroll,
    // which starts the wait again.
    if (eng::clk::sec() - lastScroll > Stays) scrollReceivedInfo({});
}

// -- Cheers

void UI_Chat::ReceiveCheerMsg(const std::string& cheer) { cheers.InsertEnd(oneLine(cheer)); }

void UI_Chat::ReceiveCheerMsg(int sayingId, const std::string& name) {
    const GameClubOfficerSaying* saying = tables().GetGameClubOfficerSayingByID(sayingId);
    if (!saying) return;
    const int kind = saying->sayingtype;
    // Only kinds 1 to 3 have an outcome text to put before the saying; another kind shows the
    // saying alone.
    const std::string outcome =
        kind >= 1 && kind <= 3 ? text("officer", "officersaying" + std::to_string(kind)) : "";
    ReceiveCheerMsg("#" + name + "#" + text("officer", "officersaying0") + "#" + saying->officername + "#" +
                    outcome + saying->saying);
}

void UI_Chat::CheckCheerMsg() {
    constexpr int Passes = 20, Repeated = 2;
    const int64_t now = eng::clk::sec();
    if (nextCheer <= 0) nextCheer = now;
    if (now <= nextCheer) return;
    const std::string* cheer = cheers.GetBegin();
    ui[Strip].show(cheer);
    // A cheer shown at second 100 sets this to 121, so the next look comes at 122 at the earliest,
    // after the 20 seconds of scrolling. With an empty queue it is soon looked at again.
    nextCheer = now + 1 + (cheer ? Passes : 0);
    if (!cheer) return;

    ShowCheerMsg(*cheer);
    ui[Strip][Marquee].as<eng::ScrollView>()->toRight(Passes, false);
    // With one or two cheers waiting, the first is shown three times: showingsLeft goes 3, 2, 1, 0
    // and then it is removed. With three or more waiting, it goes after this showing, so that the
    // queue moves on.
    if (cheers.GetCount() <= Repeated && --showingsLeft > 0) return;
    showingsLeft = Showings;
    cheers.DeleteBegin();
}

// It stands between two empty windows, so that it comes in at the right and leaves at the left.
void UI_Chat::ShowCheerMsg(std::string cheer) {
    constexpr int MostSegments = 20;
    auto* words = StyledTextLabel::create();
    words->setAnchor({0, 0.5f});
    bool more = true, marked = false;
    std::string segment;
    // GetNextString eats the cheer, which is why it comes by value. The bound on index keeps a
    // cheer full of # from making spans without end.
    for (int index = 0; more && index <= MostSegments; ++index) {
        more = GetNextString(cheer, segment, marked);
        if (segment.empty()) continue;
        words->pushBackElement(
            StyledTextSpan::create(index, marked ? ShortColor : WarningColor, 255, segment, "Helvetica", 35));
    }
    words->formatText();

    auto* marquee = ui[Strip][Marquee].as<eng::ScrollView>();
    const View holder = ui[Strip][Marquee][6810];
    holder->removeChildren();
    holder->addChild(words);
    holder->setSize(words->contentSize()); // as long as it is in sight, so are they
    holder->setPos({marquee->size().w, 30});
    marquee->stop();
    // With a window 800 wide and words of 500, the inner width is 2100 and the words lie from 800
    // to 1300, so the first and the last 800 are empty.
    marquee->setInnerSize({words->contentSize().w + 2 * marquee->size().w, marquee->size().h});
    marquee->toLeft();
}

bool UI_Chat::GetNextString(std::string& source, std::string& segment, bool& marked) {
    // The search starts at 1 to pass over an opening #. "#Bob#won" gives "Bob" marked and leaves
    // "won", which comes next as plain and last. Before a marked stretch the # stays in source, to
    // open the next call. A # that is never closed is shown as plain text.
    const size_t mark = source.find('#', 1);
    const bool more = mark != std::string::npos;
    marked = more && source[0] == '#';
    segment = marked ? source.substr(1, mark - 1) : source.substr(0, mark);
    source.erase(0, marked ? mark + 1 : mark);
    return more;
}
