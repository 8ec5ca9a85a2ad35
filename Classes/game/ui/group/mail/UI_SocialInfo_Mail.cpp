/*
 * Fills the three mail lists from the store and shows one mail at a time in the pop-up `letter`. A
 * tap on a system or group mail notes its id in `mailId`, clears the pop-up and asks for the
 * content; onRefreshMailContent then fills it in by looking that id up again. Deleting, following
 * a link to a group and redrawing after a gift rest on the same id. Changes are made to the
 * store's own mail first, and onRefreshMail redraws the open tab from there.
 */
#include "game/data/InviteInfo.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/figures/item.h"
#include "game/ui/group/UI_Groupinfo.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/group/groups.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/group/mail/mails.h"
#include "game/ui/kit/kit.h"

// The mail tab: three lists, and the pop-up in which a mail is read.

enum { Delete = 123, TakeGifts = 130, ViewGroup = 5466 };

void UI_SocialInfo::initmail() {
    const View area = ui[Areas][4621], pages = ui[SubTabs];
    systemRows = mails::SystemPage.rows(area);
    groupMailRows = mails::GroupPage.rows(area);
    battleRows = mails::BattlePage.rows(area);
    mailTabs = Tabs({{pages[2211], [this] { showsystemmails(); }, area["#system"]},
                     {pages[2212], [this] { showgroupmails(); }, area["#group"]},
                     {pages[2213], [this] { showbatlogs(); }, area["#battles"]}},
                    SideTabs);

    letter = area[132];
    giftRows = Rows(letter[mails::GiftPaper][5252], letter[mails::GiftPaper][5252][5242], FirstRow);
    letter[125].onTap([this] { letter.hide(); });
    letter[Delete].onTap([this] { deleteMail(); });
    letter[TakeGifts].onTap([this] {
        letter.hide();
        // The id is kept apart from `mailId`, because the player may open another mail before
        // OnGetMailGift is called.
        hub().DoMailGetGift(giftMailId = mailId);
    });
    // Tag 5247 is the window into which mails::show puts the words, so a tap on the text works
    // like the button.
    for (int tag : {int(ViewGroup), 5247})
        letter[mails::PlainPaper][tag].onTap([this] { touchmailcontent(); });
}

void UI_SocialInfo::showMail() {
    column.unfold(1);
    ShowPrivateChatNewStatus();
    UI_Chat::getInstance()->HideMailRemind();
    UI_Remind::getInstance()->hideremindbytype(badge::MailTab);
    hub().DoRefreshMailList();
}

void UI_SocialInfo::onRefreshMail() {
    if (!isLoaded()) return;
    if (mails::anyUnread(mails::GroupPage)) // behind the second tab, where nobody looks unasked
        UI_Remind::getInstance()->showremindbytype(badge::MailTab, ui[SubTabs][2212]);
    // The mark is set before the tab is reopened, so that showgroupmails can take it off again
    // when the group tab is the open one.
    mailTabs.open(mailTabs.current());
}

void UI_SocialInfo::showsystemmails() {
    mails::list(mails::SystemPage, systemRows, [this](View row, const UserMail& mail) {
        row.onTap([this, id = mail.id] { touchmail(id); });
    });
}

void UI_SocialInfo::showgroupmails() {
    UI_Remind::getInstance()->hideremindbytype(badge::MailTab);
    mails::list(mails::GroupPage, groupMailRows, [this](View row, const UserMail& mail) {
        row.onTap([this, id = mail.id] { touchmail(id); });
    });
}

void UI_SocialInfo::showbatlogs() {
    // Lights the tab without opening it, since opening would run this method again as the tab's
    // handler.
    mailTabs.light(2);
    mails::list(mails::BattlePage, battleRows, [](View, const UserMail&) {});
}

// -- One mail

// It is blank until the server has sent its words.
void UI_SocialInfo::touchmail(int64_t id) {
    // onRefreshMailContent gets no id and fills in whichever mail is named here, so this is set
    // before the request goes out.
    mailId = id;
    UI_Commonbg::show3rdmenubg(letter.show());
    for (int label : {124, 127, 128}) letter[label].text(" ");
    // Which of these belong to the mail depends on its kind and its gift, so they stay hidden
    // until onRefreshMailContent chooses.
    for (int tag : {int(Delete), int(TakeGifts), int(mails::PlainPaper), int(mails::GiftPaper)})
        letter[tag].hide();
    hub().DoRefreshMailContent(id);
}

void UI_SocialInfo::onRefreshMailContent() {
    UserMail* mail = store().GetUserMailByID(mailId);
    if (!isLoaded() || !mail) return void(letter.hide());
    const bool ofSystem = mail->kind == mails::System || mail->kind == mails::Welcome;
    const bool giftWaits = ofSystem && mail->gift == mails::GiftWaiting;
    mails::show(letter, *mail, ofSystem ? mails::GiftPaper : mails::PlainPaper);
    if (ofSystem) showGifts(*mail);
    // While a gift waits, the button to take it replaces Delete; once OnGetMailGift has marked it
    // as taken, the same two lines swap them.
    letter[TakeGifts].show(giftWaits);
    letter[Delete].show(!giftWaits);
    letter[mails::PlainPaper][ViewGroup].show(mail->kind == mails::GroupNotice && mail->linkedId > 0);
    // Set before the lists are redrawn, so that the row turns to read and anyUnread no longer
    // counts this mail.
    mail->read = true;
    onRefreshMail();
}

void UI_SocialInfo::showGifts(const UserMail& mail) {
    letter[mails::GiftPaper][5244].text(text("item", "attachment" + std::to_string(std::max(mail.gift, 0))));
    // Equal items share a cell and empty slots are left out: items 7, 7, 0, 9 give 7 with "x2" and
    // 9 with "x1".
    std::map<int32_t, int> counts;
    for (int32_t item : mail.items)
        if (item) ++counts[item];
    giftRows.fill(counts, [](View cell, const auto& gift) {
        showItem({.picture = cell}, gift.first);
        cell[5243].text("x" + std::to_string(gift.second));
    });
}

void UI_SocialInfo::OnGetMailGift() {
    if (UserMail* mail = store().GetUserMailByID(giftMailId)) mail->gift = mails::GiftTaken;
    if (giftMailId == mailId) onRefreshMailContent();
}

void UI_SocialInfo::touchmailcontent() {
    const UserMail* mail = store().GetUserMailByID(mailId);
    if (!mail || mail->kind != mails::GroupNotice || mail->linkedId <= 0) return;
    letter.hide();
    UI_Groupinfo::getInstance()->showgroupmenubyid(mail->linkedId);
}

// An open invitation came with the last mail about its group.
static bool isLastAboutGroup(const UserMail& mail) {
    // Of mails 5 and 9 about one group, 9 is the last. Mails marked as deleted still count while
    // the store holds them.
    return mail.linkedId > 0 && std::ranges::none_of(store().GetMailMap(), [&](const auto& each) {
               return each.second->linkedId == mail.linkedId && each.second->id > mail.id;
           });
}

// To delete an invitation is to refuse it.
void UI_SocialInfo::deleteMail() {
    const UserMail* mail = store().GetUserMailByID(mailId);
    letter.hide();
    mails::remove(mailId);
    onRefreshMail();
    if (!mail || !isLastAboutGroup(*mail)) return;
    // Refusing needs the invitation's id, but the mail has just the group's. So the group is noted
    // here, and deleteGroupInviteMail finds its invitation in the list.
    refusedInviters.insert(mail->linkedId);
    refreshCity(section::Invitations, then::RefuseInvitations);
}

void UI_SocialInfo::deleteGroupInviteMail(const std::vector<InviteInfo>& invitations) {
    for (const InviteInfo& invitation : invitations)
        if (refusedInviters.contains(invitation.inviterId))
            hub().DoJoinClub(invitation.id, groups::Refuse, then::Nothing);
    // Emptied after one pass, so that a later invitation from the same group is not refused
    // unasked.
    refusedInviters.clear();
}
