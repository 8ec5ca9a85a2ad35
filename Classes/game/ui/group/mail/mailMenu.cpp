/*
 * Runs a mail box of five tabs, with a pop-up for reading and a form for writing. The tab handlers
 * end in showMails, which rebuilds `rows`, `listed` and `ticked` for the open tab; onRefreshMail
 * gets there by reopening that tab. A tap on a row notes `mailId` and asks for the content, and
 * onShowDetail then chooses between the letter, the locked form and a battle report. Deleting
 * marks the mail through mails::remove and redraws.
 */
#include "game/ui/group/mail/mailMenu.h"

#include "game/data/InviteInfo.h"
#include "game/intel/IntelSystemUtil.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/battleLogs.h"
#include "game/ui/group/groups.h"
#include "game/ui/group/mail/mails.h"
#include "game/ui/kit/kit.h"

enum { Reply = 126, Send = 54 };

// By tab.
static constexpr mails::Page Pages[] = {mails::InboxPage, mails::OutboxPage, mails::SystemPage,
                                        mails::BattlePage, mails::GroupPage};

// One after the other from the left, as far as they are in sight.
static void flyIn(const Rows& rows) {
    using namespace eng::act;
    constexpr int InSight = 10;
    constexpr float Way = 750;
    for (int i = 0; i < std::min(rows.size(), InSight); ++i) {
        // The place is read before the row is shifted, as it is the goal of the move. Row 3 starts
        // after 0.15 s; the tenth starts after 0.45 s and is fully visible at 1.25 s. Further rows
        // simply stand where they are.
        const eng::Point place = rows[i]->pos();
        rows[i]->setPos({place.x - Way, place.y});
        rows[i]->setOpacity(0);
        rows[i]->play(seq({eng::act::wait(0.05f * float(i)), both({fadeIn(0.8f), moveTo(0.4f, place)})}));
    }
}

// The layout is the chat's, too, whose parts are hidden.
void mailMenu::initcontrols() {
    for (const char* ofChat : {"42", "40", "4596", "4441/4620"}) ui[ofChat].hide();
    area = ui[4441][4621].show();
    const View box = ui["#box"].show();
    const auto list = [this] {
        showMails();
        flyIn(rows);
    };
    tabs = Tabs({{box[135], list, area["#inbox"]},
                 {box[67], list, area["#outbox"]},
                 {box[34], list, area["#system"]},
                 {box[104], list, area["#battles"]},
                 {box[500], [this] { showgroup(); }, area["#group"]}},
                SideTabs);
    box[7].onTap([this] { tickAll(); });
    box[1].onTap([this] { deleteTicked(); });
    box[53].onTap([this] { showForm(""); });

    letter = area[132];
    letter[125].onTap([this] { letter.hide(); });
    letter[123].onTap([this] {
        letter.hide();
        mails::remove(mailId);
        onRefreshMail();
    });
    initform();
}

void mailMenu::showMailMenu() {
    show();
    UI_Commonbg::getInstance()->showmenubg(FrameMail);
    // Draws what the store already holds, so that there is something to see before the fresh list
    // comes.
    showinbox();
    hub().DoRefreshMailList();
}

// -- Lists

void mailMenu::onRefreshMail() {
    // Reopening runs the tab's handler, which also drops the ticks set so far.
    if (isLoaded()) tabs.open(tabs.current());
}

void mailMenu::showMails() {
    // The tab number is the index, so Pages, enum Tab and the list of tabs in initcontrols must
    // keep the same order.
    const mails::Page& page = Pages[tabs.current()];
    // All tabs share `rows`, so the old rows are cleared before it is bound to the list of another
    // page.
    rows.clear();
    listed.clear();
    ticked.clear();
    rows = page.rows(area);
    mails::list(page, rows, [&](View row, const UserMail& mail) {
        const int64_t id = mail.id;
        row[page.time].text(dateText(mail.time));
        row.onTap([=, this] { show_detail(id); });
        // A page with tick 0, such as the group's, has no boxes; its mails stay out of `listed`,
        // and so tickAll and deleteTicked pass them by.
        if (!page.tick) return;
        listed.push_back(id);
        row[page.tick].show().onToggle(
            [=, this](bool on) { on ? void(ticked.insert(id)) : void(ticked.erase(id)); });
    });
}

void mailMenu::showgroup() {
    if (!isLoaded()) return;
    // This is the tab's own handler, so it lights the tab rather than opening it, which would call
    // it again.
    tabs.light(Group);
    showMails();
    flyIn(rows);
    // Invitations are fetched just for a player without a group. onRefreshGroupInvite then puts
    // them in place of the mails if this tab is still open.
    if (!groups::ownId()) refreshCity(section::Invitations, then::InvitationMail);
}

void mailMenu::showgroupmail() { onRefreshMail(); }

void mailMenu::onJoinClub() { onRefreshMail(); }

void mailMenu::onRefreshGroupInvite() {
    if (isLoaded() && tabs.current() == Group) showgroupinvitemails();
}

void mailMenu::showgroupinvitemails() {
    constexpr int FirstRow = 50000;
    const View page = area[mails::GroupPage.place];
    rows.clear();
    rows = Rows(page[mails::GroupPage.list], page["#invitation"], FirstRow);
    for (const auto& [id, invitation] : store().GetInviteMap())
        if (invitation->kind == groups::Invitation) rows.add()[94].text(invitation->inviterName);
    rows.arrange();
}

void mailMenu::tickAll() {
    // The set is filled directly besides lighting the boxes, since deleteTicked goes by the set
    // and not by what is lit.
    ticked.insert(listed.begin(), listed.end());
    for (const View& row : rows) row.optional(Pages[tabs.current()].tick).lit(true);
}

void mailMenu::deleteTicked() {
    // The ticks are moved out first, so the loop does not run over the set that showMails clears.
    for (int64_t id : std::exchange(ticked, {})) mails::remove(id);
    onRefreshMail();
}

// -- Reading

void mailMenu::show_detail(int64_t id) {
    mailId = id;
    hub().DoRefreshMailContent(id);
}

void mailMenu::onShowDetail() {
    UserMail* mail = store().GetUserMailByID(mailId);
    if (!isLoaded() || !mail) return;
    mail->read = true;
    // Redraws the rows without reopening the tab, so they do not fly in again and no invitations
    // are asked for. The mail is marked as read before, for its row to show it.
    showMails();
    if (mail->kind == mails::Outbox) return showForm(mail->receiver, mail);
    // A battle log whose words are a share command opens the report it names; other battle logs
    // are read as plain letters.
    if (mail->kind == mails::BattleLog &&
        IntelSystemUtil::isCommand(mail->content, IntelSystemUtil::ShareTag))
        return openReport(IntelSystemUtil::ParseShareCmdReportID(mail->content),
                          IntelSystemUtil::ParseShareCmdType(mail->content));
    mails::show(letter, *mail, mails::PlainPaper);
    letter[Reply].show(mail->kind == mails::Inbox).onTap([this, sender = mail->sender] { showForm(sender); });
    UI_Commonbg::popUp(letter);
}

// -- Writing

void mailMenu::initform() {
    form = area["#form"];
    for (auto [box, tag] : {std::pair(&receiver, 5000), std::pair(&title, 5001), std::pair(&body, 5002)})
        *box = TextBox(form[tag][1]);
    form[61].onTap([this] { form.hide(); });
    form[Send].onTap([this] { send(); });
}

void mailMenu::showForm(const std::string& to, const UserMail* sent) {
    letter.hide();
    // One form serves for writing and for looking at a sent mail, so each field is locked or
    // unlocked anew every time.
    receiver.text(to).usable(!sent);
    title.text(sent ? sent->title : "").usable(!sent);
    body.text(sent ? sent->content : "").usable(!sent);
    form[Send].show(!sent);
    UI_Commonbg::popUp(form);
}

// Without a receiver it is a note to oneself.
void mailMenu::send() const {
    std::string to = receiver.typed();
    // Spaces go wherever they stand: " Red Fox " becomes "RedFox", and a field of nothing but
    // spaces counts as empty.
    std::erase(to, ' ');
    hub().DoSendMail(to.empty() ? self().getPlayerNick() : to, title.typedOrBlank(), body.typedOrBlank(), 0,
                     0);
}

void mailMenu::onSendOK() {
    if (!isLoaded()) return;
    // The form closes here and not in send, so the words are still there if the sending fails.
    form.hide();
    hub().DoRefreshMailList();
}
