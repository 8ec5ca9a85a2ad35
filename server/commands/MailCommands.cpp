#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"

#include <algorithm>

namespace server {
namespace {

Mail* find(Player& player, JsonView body) {
    auto found = std::ranges::find(player.mails, body["mid"].big(), &Mail::mid);
    return found == player.mails.end() ? nullptr : &*found;
}

Answer list(Game&, Player& player, JsonView) {
    Json::Value out;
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

Answer send(Game& game, Player& player, JsonView body) {
    constexpr size_t Longest = 4000;
    Mail mail{.msender = player.unick, .mtitle = body["mtitle"].text(), .mcontent = body["mcontent"].text()};
    if (mail.mtitle.size() > Longest || mail.mcontent.size() > Longest) return Answer::refused();
    if (body["mtype"].integer() == Mail::Group) {
        mail.mtype = Mail::Group;
        for (Player* member : members(game, player.clubid)) game.mail(*member, mail);
        return player.clubid ? Answer() : Answer::refused();
    }
    Player* receiver = game.playerNamed(body["mrecver"].text());
    if (!receiver) return Answer::refused();
    game.mail(*receiver, mail);
    return {};
}

Answer remove(Game&, Player& player, JsonView body) {
    return std::erase_if(player.mails, [id = body["mid"].big()](const Mail& mail) { return mail.mid == id; })
               ? Answer()
               : Answer::refused();
}

Answer takeItems(Game& game, Player& player, JsonView body) {
    Mail* mail = find(player, body);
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
