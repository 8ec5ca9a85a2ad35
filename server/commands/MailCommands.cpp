/*
 * Serves a player's mailbox, where a mail is addressed by its mid. The list carries only the
 * heads; read brings the text and the items and marks the mail as read. Sending files the mail
 * with the receiver, may bring an answer from one of the world's own commanders, and leaves a copy
 * with the sender if it was personal.
 */
#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"
#include "server/commands/input.h"
#include "server/world/words.h"

#include <algorithm>

namespace server {
namespace {

// The pointer leads into player.mails, so use it before mails are added or removed.
Mail* find(Player& player, JsonView body) {
    auto found = std::ranges::find(player.mails, body["mid"].big(), &Mail::mid);
    return found == player.mails.end() ? nullptr : &*found;
}

Answer list(Game&, Player& player, JsonView) {
    Json::Value out;
    // Set before the loop, so that an empty mailbox gives an empty array and not a missing field.
    out["maillist"] = Json::arrayValue;
    for (const Mail& mail : player.mails) {
        Json::Value& line = out["maillist"].append(Json::objectValue);
        line["mid"] = Json::Int64(mail.mid);
        line["mlid"] = Json::Int64(mail.mlid);
        line["mtime"] = Json::Int64(mail.mtime);
        line["msender"] = mail.msender;
        line["mrecver"] = mail.mrecver;
        line["mtitle"] = mail.mtitle;
        line["read"] = mail.read;
        line["mtype"] = mail.mtype;
        line["addContent"] = "";
        // Only mails with items have this field: false until they are taken, true afterwards.
        if (!mail.items.empty()) line["get"] = mail.taken;
    }
    return out;
}

Answer read(Game&, Player& player, JsonView body) {
    Mail* mail = find(player, body);
    if (!mail) return Answer::refused();
    mail->read = true;
    Json::Value out;
    out["mid"] = Json::Int64(mail->mid);
    out["mcontent"] = mail->mcontent;
    if (!mail->items.empty()) out["ilist"] = toJson(mail->items);
    return out;
}

// Of the world's own commanders each answers a mail to himself, and the first of a group one to all.
bool answers(Game& game, const Player& receiver, Mail::Kind kind) {
    const auto fellows = members(game, receiver.clubid);
    // The test of standIn comes first for a reason: it means that the search among the fellows
    // finds at least the receiver, so its result can be dereferenced.
    return receiver.standIn &&
           (kind != Mail::Group || *std::ranges::find_if(fellows, &Player::standIn) == &receiver);
}

// A mail to the group comes as one request for each member.
Answer send(Game& game, Player& player, JsonView body) {
    enum Way { Personal = 0, ToGroup = Mail::Group };
    const Mail::Kind kind =
        input::oneOf(body["mtype"], {Personal, ToGroup}) == ToGroup ? Mail::Group : Mail::Inbox;
    Mail mail{.msender = player.unick,
              .mtitle = input::line(body["mtitle"], 20),
              .mcontent = input::prose(body["mcontent"], 200),
              .mtype = kind};
    Player* receiver = game.playerNamed(body["mrecver"].text());
    // Players without a group all have clubid 0. Without the test for that, two of them would pass
    // as members of the same group.
    if (!receiver || (kind == Mail::Group && (!player.clubid || receiver->clubid != player.clubid)))
        return Answer::refused();
    game.showReport(player, mail.mcontent);
    game.mail(*receiver, mail);
    if (answers(game, *receiver, kind))
        game.mail(player, {.msender = receiver->unick,
                           .mtitle = words("re", mail.mtitle),
                           .mcontent = replyTo(player.unick, game.world.lastId),
                           .mtype = kind});
    // A group mail leaves no copy, since it arrives as one request for each member: with 30
    // members the sender would find 30 of them.
    if (kind == Mail::Inbox) {
        mail.mrecver = receiver->unick;
        mail.mtype = Mail::Outbox;
        mail.read = true;
        game.mail(player, mail);
    }
    return {};
}

Answer remove(Game&, Player& player, JsonView body) {
    // The number of mails erased decides: 0 means an unknown mid and is refused. Items not yet
    // taken go with the mail.
    return std::erase_if(player.mails, [id = body["mid"].big()](const Mail& mail) { return mail.mid == id; })
               ? Answer()
               : Answer::refused();
}

Answer takeItems(Game& game, Player& player, JsonView body) {
    Mail* mail = find(player, body);
    // The mail and its items stay after the taking, so taken is what keeps them from being given
    // twice.
    if (!mail || mail->items.empty() || mail->taken) return Answer::refused();
    for (int32_t item : mail->items) game.giveItem(player, item, 1);
    mail->taken = true;
    return {};
}

} // namespace

CommandTable mailCommands() {
    return {
        {cmd::RefreshMaillist, list}, {cmd::RefreshMailContent, read}, {cmd::SendMail, send},
        {cmd::DeleteMail, remove},    {cmd::MailGetGift, takeItems},
    };
}

} // namespace server
