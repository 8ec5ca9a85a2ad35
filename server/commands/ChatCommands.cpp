#include "game/data/SocialChatMsgInfo.h"
#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"
#include "server/commands/input.h"
#include "server/world/words.h"

#include <algorithm>

// The chat connection. A game forgets its private talks at each chat log-in, so they are kept here.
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

// With whom he talks in this line, 0 when it isn't his.
int64_t partnerIn(const ChatLine& line, const Player& player) {
    return line.sid == player.id ? line.rid : line.rid == player.id ? line.sid : 0;
}

// What is said from now on he hears; all that was said before waits until his game asks for it.
Answer logIn(Game& game, Player& player, Caller& caller, JsonView) {
    std::vector<int64_t> partners; // in the order of their first lines
    caller.untold.clear();
    for (const ChatLine& line : game.world.kept)
        if (const int64_t partner = partnerIn(line, player)) {
            caller.untold.push_back(line);
            if (!std::ranges::count(partners, partner)) partners.push_back(partner);
        }
    Json::Value out;
    out["mlist"] = out["gmlist"] = Json::arrayValue;
    for (int64_t partner : partners) out["mlist"].append(Json::objectValue)["sid"] = Json::Int64(partner);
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
void whisper(Game& game, const Player& speaker, const Player& target, const std::string& text) {
    constexpr ptrdiff_t MostKept = 100;
    Json::Value line = lineShape(game, speaker, Chat::Private, text);
    line["tar"] = target.unick;
    for (int64_t side : {speaker.id, target.id})
        game.outbox.push_back({side, Channel::Chat, cmd::Chat, line});
    remember(game.world.kept, {speaker.id, target.id, text, game.now()}, MostKept);
    if (target.standIn && !speaker.standIn)
        whisper(game, target, speaker, replyTo(speaker.unick, target.id + std::ssize(text)));
}

// The line itself is what answers. All devices of the speaker get it, too.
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
        if (!target || target == &player) return Answer::refused();
        whisper(game, player, *target, text);
        return Answer::silence();
    }
    const Json::Value line = lineShape(game, player, channel, text);
    for (int64_t id : game.present.listeners(Channel::Chat))
        if (channel != Chat::Group || game.player(id)->clubid == player.clubid)
            game.outbox.push_back({id, Channel::Chat, cmd::Chat, line});
    if (channel <= Chat::World) remember(game.world.said, {player.id, 0, text, game.now()}, Backlog);
    return Answer::silence();
}

Answer keptLines(Game& game, Player& player, Caller& caller, JsonView body) {
    const int64_t partner = body["sid"].big();
    const auto wanted = [&](const ChatLine& line) { return partnerIn(line, player) == partner; };
    Json::Value out;
    putSide(game, partner, Sender, out);
    putSide(game, player.id, Receiver, out);
    out["clist"] = Json::arrayValue;
    for (const ChatLine& line : caller.untold | std::views::filter(wanted)) out["clist"].append(toJson(line));
    std::erase_if(caller.untold, wanted);
    return out;
}

Answer leave(Game& game, Player& player, Caller& caller, JsonView) {
    game.present.vacate(caller, Channel::Chat, player.id);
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
