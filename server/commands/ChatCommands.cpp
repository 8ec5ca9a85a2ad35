#include "game/data/SocialChatMsgInfo.h"
#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"
#include "server/commands/input.h"
#include "server/world/words.h"

#include <algorithm>

// The chat connection. Private lines wait for those who are away.
namespace server {
namespace {

using Chat = SocialChatMsgInfo;

// The keys under which one side of a talk is named.
struct SideKeys {
    const char *id, *name, *group, *groupName, *post;
};
constexpr SideKeys Sender{"sid", "sname", "cid", "cname", "cpos"},
    Receiver{"rid", "rname", "rcid", "rcname", "rcpos"};

void putSide(Game& game, int64_t id, const SideKeys& keys, Json::Value& out) {
    const Player* player = game.player(id);
    if (!player) return;
    out[keys.id] = Json::Int64(id);
    out[keys.name] = player->unick;
    out[keys.group] = Json::Int64(player->clubid);
    out[keys.groupName] = groupName(game, player->clubid);
    out[keys.post] = player->post;
}

// The oldest lines go: of what one has said to another, or of what everybody has to everybody.
void remember(std::vector<ChatLine>& lines, ChatLine line, ptrdiff_t most) {
    const auto isSameTalk = [&](const ChatLine& each) {
        return each.rid == line.rid && (!line.rid || each.sid == line.sid);
    };
    if (std::ranges::count_if(lines, isSameTalk) >= most)
        lines.erase(std::ranges::find_if(lines, isSameTalk));
    lines.push_back(std::move(line));
}

Answer logIn(Game& game, Player& player, JsonView) {
    std::set<int64_t> senders;
    for (const ChatLine& line : game.world.kept)
        if (line.rid == player.id) senders.insert(line.sid);
    Json::Value out;
    out["mlist"] = out["gmlist"] = Json::arrayValue;
    for (int64_t sender : senders) out["mlist"].append(Json::objectValue)["sid"] = Json::Int64(sender);
    for (const ChatLine& line : game.world.said)
        putSide(game, line.sid, Sender, out["gmlist"].append(toJson(line)));
    return out;
}

Json::Value lineShape(const Game& game, const Player& speaker, Chat::Channel channel,
                      const std::string& text) {
    Json::Value line;
    line["cmsg"] = text;
    line["cchan"] = channel;
    line["PLAYER_ID"] = Json::Int64(speaker.id);
    line["unick"] = speaker.unick;
    line["t"] = Json::Int64(game.now());
    line["cname"] = groupName(game, speaker.clubid);
    line["cpos"] = speaker.post;
    return line;
}

// The world's own commanders answer at once.
Json::Value whisper(Game& game, const Player& speaker, const Player& target, const std::string& text) {
    constexpr ptrdiff_t MostKept = 100;
    Json::Value line = lineShape(game, speaker, Chat::Private, text);
    line["tar"] = target.unick;
    if (target.standIn && !speaker.standIn)
        whisper(game, target, speaker, replyTo(speaker.unick, target.id + std::ssize(text)));
    else if (game.present.listens(Channel::Chat, target.id))
        game.outbox.push_back({target.id, Channel::Chat, cmd::Chat, line});
    else
        remember(game.world.kept, {speaker.id, target.id, text, game.now()}, MostKept);
    return line;
}

// The speaker's own copy is the answer.
Answer say(Game& game, Player& player, JsonView body) {
    constexpr size_t Longest = 300; // a shared report and a cheer are longer than what can be typed
    constexpr ptrdiff_t Backlog = 20;
    const auto channel = Chat::Channel(input::within(body["cchan"], Chat::Backlog, Chat::Cheer));
    // A shared report may end in a line feed.
    const std::string text = input::prose(body["cmsg"], Longest);
    if (text.empty() || (channel == Chat::Group && !player.clubid)) return Answer::refused();
    game.showReport(player, text);
    if (channel == Chat::Private) {
        const int64_t id = body["cmtar"].big();
        const Player* target = id ? game.player(id) : game.playerNamed(body["ctnick"].text());
        return target && target != &player ? whisper(game, player, *target, text) : Answer::refused();
    }
    const Json::Value line = lineShape(game, player, channel, text);
    for (int64_t id : game.present.listeners(Channel::Chat))
        if (id != player.id && (channel != Chat::Group || game.player(id)->clubid == player.clubid))
            game.outbox.push_back({id, Channel::Chat, cmd::Chat, line});
    if (channel <= Chat::World) remember(game.world.said, {player.id, 0, text, game.now()}, Backlog);
    return line;
}

Answer keptLines(Game& game, Player& player, JsonView body) {
    const int64_t sender = body["sid"].big();
    const auto wanted = [&](const ChatLine& line) { return line.sid == sender && line.rid == player.id; };
    Json::Value out;
    putSide(game, sender, Sender, out);
    putSide(game, player.id, Receiver, out);
    out["clist"] = Json::arrayValue;
    for (const ChatLine& line : game.world.kept | std::views::filter(wanted))
        out["clist"].append(toJson(line));
    std::erase_if(game.world.kept, wanted);
    return out;
}

Answer leave(Game& game, Player& player, JsonView) {
    game.present.vacate(Channel::Chat, player.id);
    return {};
}

} // namespace

CommandTable chatCommands() {
    return {
        {cmd::LoginChat, logIn},   {cmd::Chat, say},      {cmd::GetOfflineChatContent, keptLines},
        {cmd::ChatOffline, leave}, {cmd::ChatPing, done},
    };
}

} // namespace server
