/*
 * Turns the server's mail answers into records of the store and then has the mail screens redraw.
 * The list builds the records without their text; the content answer fills in the text and items
 * of a record that is already there, so the list has to come first. Sending and deleting bring no
 * data to store. Each handler but the one for gifts ends with release(game), whatever the outcome.
 */
#include "base/bounded.h"
#include "game/data/LangTable.h"
#include "game/data/UserMail.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/group/mail/mailMenu.h"
#include "game/ui/group/mail/mails.h"
#include "game/ui/kit/say.h"

namespace answers {

using namespace mails;

// The texts of the welcome come with the game.
static std::string systemText(const char* id) { return LangTable::getInstance()->getString("officer", id); }

static std::unique_ptr<UserMail> readMail(JsonView row) {
    auto mail = std::make_unique<UserMail>();
    mail->id = row["mid"].big();
    mail->linkedId = row["mlid"].big();
    mail->time = bounded(row["mtime"]);
    mail->kind = row["mtype"].integer();
    mail->sender = mail->kind == Welcome ? systemText("mailsystem") : nameOf(row["msender"]);
    mail->title = mail->kind == Welcome ? systemText("mailnewbee") : nameOf(row["mtitle"]);
    mail->receiver = nameOf(row["mrecver"]);
    mail->read = row["read"].flag();
    mail->addedContent = row["addContent"].text();
    // The key itself carries meaning: without "get" the mail has no gift, false is a gift still
    // waiting, true one already taken.
    mail->gift = !row.has("get") ? NoGift : row["get"].flag() ? GiftTaken : GiftWaiting;
    return mail;
}

static bool deservesBadge(const UserMail& mail) {
    return !mail.read &&
           (mail.kind == System || mail.kind == Group || mail.kind == GroupNotice || mail.kind == Welcome);
}

void mailList(LoginPresenter& game, const BaseResponse&, JsonView body) {
    bool hasNews = false;
    // An answer without the array keeps the stored mails, while an empty array clears them.
    if (body["maillist"].isArray()) store().ClearMaillist();
    for (JsonView row : objects(body["maillist"])) {
        auto mail = readMail(row);
        hasNews |= deservesBadge(*mail);
        store().InsertUserMailByID(mail->id, std::move(mail));
    }
    release(game);
    UI_SocialInfo* screen = UI_SocialInfo::getInstance();
    screen->onRefreshMail();
    mailMenu::getInstance()->onRefreshMail();
    // One reminder does for any number of unread mails, and none is shown while the mail screen is
    // loaded.
    if (hasNews && !screen->isLoaded()) UI_Chat::getInstance()->ShowMailRemind();
}

void mailContent(LoginPresenter& game, const BaseResponse&, JsonView body) {
    // A mail that is not in the store is passed over, but the release below still happens.
    if (UserMail* mail = store().GetUserMailByID(body["mid"].big())) {
        mail->content = mail->kind == Welcome ? systemText("mailcontentnewbee") : body["mcontent"].text();
        // Relies on the gift state that readMail set from the list.
        if (mail->gift != NoGift) mail->items = numbers<std::list<int32_t>>(body["ilist"]);
        mailMenu::getInstance()->onShowDetail();
        UI_SocialInfo::getInstance()->onRefreshMailContent();
    }
    release(game);
}

void mailSent(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    failed(answer) ? say(msg::Failed) : mailMenu::getInstance()->onSendOK();
    release(game);
}

void mailDeleted(LoginPresenter& game, const BaseResponse&, JsonView) {
    // Takes no mail out of the store itself; mailList does that when a new list comes in.
    game.RefreshMailList();
    release(game);
}

void mailGift(LoginPresenter&, const BaseResponse& answer, JsonView) {
    if (failed(answer)) return say(msg::GiftsNotTaken);
    UI_SocialInfo::getInstance()->OnGetMailGift();
    say(msg::GiftsTaken);
}

} // namespace answers
