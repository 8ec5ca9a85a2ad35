/*
 * Picks the mails of a page out of the store, draws their rows by the page's tags and fills the
 * pop-up in which one is read. Both listing and the check for unread mails go through isOn, so
 * they agree on what belongs to a page. Rows and pop-up take title and party from the same
 * helpers. Removing only flags the mail in the store, which is enough to keep it out of the next
 * listing.
 */
#include "game/ui/group/mail/mails.h"

#include "base/JsonView.h"
#include "game/data/formulas/groups.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/kit/kit.h"

#include <algorithm>

namespace mails {
namespace {

std::string titleOf(const UserMail& mail) {
    return mail.kind == GroupNotice ? text("officer", "topicsystem") : oneLine(mail.title);
}

// The party is whoever stands at the other end: the receiver of a sent mail, otherwise the sender.
std::string partyOf(const UserMail& mail) {
    if (mail.kind == GroupNotice) return text("officer", "sendersystem");
    return oneLine(mail.kind == Outbox ? mail.receiver : mail.sender);
}

void showArea(const Page& page, View row, const UserMail& mail) {
    constexpr int Longest = 10;
    const std::string title = titleOf(mail);
    const bool gamesOwn = mail.kind == GroupNotice || mail.kind == Welcome; // such a title stays whole
    // A title of 10 characters is shown whole; one of 11 goes through oneLine with a limit of 9.
    const bool whole = gamesOwn || CommmonOp::getRealCharacterNumInString(title) <= Longest;
    row[page.title].text(whole ? title : oneLine(title, Longest - 1));
    row[page.party].text(partyOf(mail));
    row[page.time].text(CommmonOp::TimeToString(mail.time, 3));
    row[page.read].show(mail.read);
    row[page.unread].show(!mail.read);
}

// News of diplomacy come as {"type": step, "target": group}.
std::string noticeText(const std::string& content) {
    using namespace diplomacy;
    static const std::map<int, const char*> steps = {{War, "groupwar"},
                                                     {AskPeace, "groupaskforstopwar"},
                                                     {MakePeace, "groupnetualfromwar"},
                                                     {EndAlliance, "groupnetualfromally"},
                                                     {AskAlliance, "groupaskforally"},
                                                     {MakeAlliance, "groupally"}};
    Json::Value parsed;
    parseJson(content, parsed);
    const JsonView notice(parsed);
    // Content that does not have this form is shown as it came.
    if (!notice["type"].raw().isInt() || !notice["target"].raw().isString()) return content;
    const auto step = steps.find(notice["type"].integer());
    // For an unknown step the pattern is the bare "%s", so the target's name alone is shown.
    std::string words = step == steps.end() ? "%s" : text("officer", step->second);
    CommmonOp::string_replace(words, "%s", notice["target"].text());
    return words;
}

bool isOn(const Page& page, const UserMail& mail) {
    // A page for one kind names it twice; the system page also takes welcome mails, and the group
    // page notices.
    return !mail.deleted && (mail.kind == page.kind || mail.kind == page.otherKind);
}

} // namespace

Rows Page::rows(View area) const { return Rows(area[place][list], area[place][row], firstRow); }

void list(const Page& page, Rows& rows, const std::function<void(View, const UserMail&)>& more) {
    constexpr size_t Most = 500;
    std::vector<const UserMail*> listed;
    // The limit counts mails that belong to the page, not those passed over, and cuts off whatever
    // comes later in the map.
    for (const auto& [id, mail] : store().GetMailMap())
        if (isOn(page, *mail) && listed.size() < Most) listed.push_back(mail.get());
    rows.renew(listed, [&](View row, const UserMail* mail) {
        showArea(page, row, *mail);
        // Called after the common parts are drawn, so it may overwrite them, as mailMenu does with
        // the time.
        more(row, *mail);
    });
}

bool anyUnread(const Page& page) {
    return std::ranges::any_of(store().GetMailMap(), [&](const auto& entry) {
        return isOn(page, *entry.second) && !entry.second->read;
    });
}

void remove(int64_t id) {
    // The flag is set without waiting for the server, so a redraw right after this call already
    // leaves the mail out.
    if (UserMail* mail = store().GetUserMailByID(id)) mail->deleted = true;
    hub().DoDeleteMail(id);
}

void show(View letter, const UserMail& mail, Paper paper) {
    constexpr size_t LongestBytes = 8000;
    letter[124].text(titleOf(mail));
    letter[128].text(partyOf(mail));
    letter[127].text(CommmonOp::TimeToString(mail.time, 3));
    for (Paper each : {PlainPaper, GiftPaper}) letter[each].show(each == paper);
    const std::string words = mail.kind == GroupNotice ? noticeText(mail.content) : mail.content;
    const View window = letter[paper][5247];
    // The limit is in bytes: of characters that take three bytes in UTF-8, some 2666 fit.
    showLongText(window, window[5248], eng::fonts::clean(words.substr(0, LongestBytes)));
}

} // namespace mails
