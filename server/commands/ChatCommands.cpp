#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"

#include <algorithm>

// The chat connection. Private lines wait for those who are away.
namespace server {
namespace {

Answer logIn(Game& game, Player& player, JsonView) {
    game.chatting.insert(player.id);
    std::set<int64_t> senders;
    for (const ChatLine& line : game.world.kept)
        if (line.rid == player.id) senders.insert(line.sid);
    Json::Value out;
    out["mlist"] = out["gmlist"] = Json::arrayValue;
    for (int64_t sender : senders) {
        Json::Value& line = out["mlist"].append(Json::objectValue);
        line["sid"] = Json::Int64(sender);
    }
    for (const Json::Value& line : game.worldLines) out["gmlist"].append(line);
    return out;
}

void keepWorldLine(Game& game, const Player& player, const std::string& text) {
    Json::Value line;
    line["sname"] = player.unick;
    line["mc"] = text;
    line["mt"] = Json::Int64(game.now());
    line["cname"] = groupName(game, player.clubid);
    line["sid"] = Json::Int64(player.id);
    line["cid"] = Json::Int64(player.clubid);
    line["cpos"] = player.post;
    constexpr size_t Most = 20;
    if (game.worldLines.size() >= Most) game.worldLines.erase(game.worldLines.begin());
    game.worldLines.push_back(line);
}

Answer say(Game& game, Player& player, JsonView body) {
    enum To { Everybody = 1, World = 2, Group = 3, One = 4, Cheer = 5 };
    const std::string text = body["cmsg"].text();
    const int32_t channel = body["cchan"].integer();
    constexpr size_t Longest = 4000;
    if (text.empty() || text.size() > Longest) return Answer::refused();

    Json::Value line;
    line["cmsg"] = text;
    line["cchan"] = channel;
    line["PLAYER_ID"] = Json::Int64(player.id);
    line["unick"] = player.unick;
    line["tar"] = "";
    line["t"] = Json::Int64(game.now());
    line["cname"] = groupName(game, player.clubid);
    line["cpos"] = player.post;

    std::set<int64_t> receivers;
    if (channel == One) {
        const Player* target =
            body["cmtar"].big() ? game.player(body["cmtar"].big()) : game.playerNamed(body["ctnick"].text());
        if (!target) return Answer::refused();
        line["tar"] = target->unick;
        receivers = {target->id};
        constexpr size_t Most = 1000;
        if (!game.chatting.contains(target->id) && game.world.kept.size() < Most)
            game.world.kept.push_back({player.id, target->id, text, game.now()});
    } else if (channel == Group) {
        if (!player.clubid) return Answer::refused();
        for (const Player* member : members(game, player.clubid)) receivers.insert(member->id);
    } else if (channel == Everybody || channel == World || channel == Cheer) {
        receivers = game.chatting;
        if (channel != Cheer) keepWorldLine(game, player, text);
    } else {
        return Answer::refused();
    }
    receivers.erase(player.id); // whose copy is the answer
    for (int64_t receiver : receivers) game.outbox.push_back({receiver, Channel::Chat, cmd::Chat, line});
    return line;
}

Answer keptLines(Game& game, Player& player, JsonView body) {
    const int64_t sender = body["sid"].big();
    Json::Value out;
    auto side = [&](const Player* who, const char* id, const char* name, const char* group,
                    const char* groupName, const char* post) {
        out[id] = Json::Int64(who ? who->id : 0);
        out[name] = who ? who->unick : "";
        out[group] = Json::Int64(who ? who->clubid : 0);
        out[groupName] = who ? server::groupName(game, who->clubid) : "";
        out[post] = who ? who->post : 0;
    };
    side(game.player(sender), "sid", "sname", "cid", "cname", "cpos");
    side(&player, "rid", "rname", "rcid", "rcname", "rcpos");
    out["clist"] = Json::arrayValue;
    auto mine = [&](const ChatLine& line) { return line.sid == sender && line.rid == player.id; };
    for (const ChatLine& kept : game.world.kept)
        if (mine(kept)) {
            Json::Value& line = out["clist"].append(Json::objectValue);
            line["sid"] = Json::Int64(kept.sid);
            line["mc"] = kept.mc;
            line["mt"] = Json::Int64(kept.mt);
        }
    std::erase_if(game.world.kept, mine);
    return out;
}

Answer leave(Game& game, Player& player, JsonView) {
    game.chatting.erase(player.id);
    return {};
}

// Brings a player back whose chat connection outlived the server or came before his log-in.
Answer ping(Game& game, Player& player, JsonView) {
    game.chatting.insert(player.id);
    return {};
}

} // namespace

CommandTable chatCommands() {
    return {
        {cmd::LoginChat, logIn},   {cmd::Chat, say},      {cmd::GetOfflineChatContent, keptLines},
        {cmd::ChatOffline, leave}, {cmd::ChatPing, ping},
    };
}

} // namespace server
