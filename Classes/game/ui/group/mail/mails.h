#pragma once

#include "game/data/UserMail.h"
#include "game/data/kinds.h"
#include "game/ui/kit/Rows.h"

// How mails are listed and read, in the chat's screen and in the mail box alike.
namespace mails {

// One list of the layout "ui_mail.json": the mails that it takes, and the tags of its widgets.
struct Page {
    const char* place;
    Kind kind, otherKind;
    int list, row, firstRow;
    int title, party, time, read, unread, tick; // in a row; no tick: 0

    Rows rows(View area) const;
};
constexpr Page InboxPage{"#inbox/102", Inbox, Inbox, 100, 88, 10000, 93, 94, 95, 99, 98, 117};
constexpr Page OutboxPage{"#outbox/102", Outbox, Outbox, 100, 88, 20000, 93, 94, 95, 99, 98, 47};
constexpr Page SystemPage{"#system", System, Welcome, 30, 27, 30000, 24, 2424, 25, 28, 2002, 26};
constexpr Page BattlePage{"#battles/102", BattleLog, BattleLog, 100, 97, 40000, 93, 94, 95, 98, 99, 96};
constexpr Page GroupPage{"#group/102", Group, GroupNotice, 100, 88, 60000, 93, 94, 95, 99, 98, 0};

// The player's mails of a page, the oldest first. `more` may add to each row.
void list(const Page& page, Rows& rows, const std::function<void(View row, const UserMail&)>& more);

bool anyUnread(const Page& page);
void remove(int64_t id);

// The pop-up in which one is read: its head, and its words on the paper given.
enum Paper { PlainPaper = 4951, GiftPaper = 5251 };
void show(View letter, const UserMail& mail, Paper paper);

} // namespace mails
