/*
 * Takes a request from its command number to its answer. perform calls act, which finds the
 * handler in the joined table, settles who is asking and calls the handler by its kind; perform
 * then adds what the game expects around the answer. Refusals are ordinary answers with good
 * unset, so they pass through the same steps.
 */
#include "server/commands/Commands.h"

#include "server/commands/input.h"

namespace server {
namespace {

// Chat is tested by itself, so it counts as chat wherever its number lies. The chat range must be
// tested before the fight range, which has no upper end of its own.
Channel channelOf(int32_t command) {
    if (command == cmd::Chat || command >= cmd::LoginChat) return Channel::Chat;
    return command >= cmd::OpenFight ? Channel::Fight : Channel::Game;
}

// The game connection has its player from the log-in, the others name theirs.
Player* identify(Game& game, Caller& caller, int32_t command, JsonView body) {
    const Channel channel = channelOf(command);
    // On the chat and fight connections admit must accept the named player before he is looked up
    // among the caller's players.
    if (channel != Channel::Game && !game.present.admit(caller, channel, body["PLAYER_ID"].big()))
        return nullptr;
    const auto speaker = caller.players.find(channel);
    return speaker == caller.players.end() ? nullptr : game.player(speaker->second);
}

// Open commands run before any player is sought. Input that throws OutOfBounds, even inside a
// handler, ends as a plain refusal.
Answer act(Game& game, Caller& caller, int32_t command, JsonView body) try {
    auto found = allCommands().find(command);
    if (found == allCommands().end()) return Answer::refused();
    if (auto open = std::get_if<OpenCommand>(&found->second)) return (*open)(game, caller, body);
    Player* player = identify(game, caller, command, body);
    if (!player) return Answer::refused();
    const auto ofCaller = std::get_if<CallerCommand>(&found->second);
    Answer answer = ofCaller ? (*ofCaller)(game, *player, caller, body)
                             : std::get<PlayerCommand>(found->second)(game, *player, body);
    if (channelOf(command) == Channel::Game) game.hear(*player); // it may be his game's last word
    return answer;
} catch (const input::OutOfBounds&) {
    return Answer::refused();
}

} // namespace

Answer Answer::refused(Json::Value reason) {
    Answer answer(std::move(reason));
    answer.good = false;
    return answer;
}

Answer Answer::refused(const char* reason, int32_t code) {
    Json::Value body;
    body[reason] = code;
    return refused(std::move(body));
}

Answer Answer::silence() {
    Answer answer;
    answer.silent = true;
    return answer;
}

Answer done(Game&, Player&, JsonView) { return {}; }

const CommandTable& allCommands() {
    static const CommandTable all = [] {
        CommandTable table;
        // merge keeps the entry already there, so if two subjects listed the same command, the
        // earlier one would answer it.
        for (auto subject : {accountCommands, playerCommands, cityCommands, armyCommands, officerCommands,
                             clubCommands, mapCommands, marchCommands, intelCommands, groupCommands,
                             diplomacyCommands, groupWorkCommands, mailCommands, tradeCommands, shopCommands,
                             questCommands, eventCommands, fightCommands, chatCommands})
            table.merge(subject());
        return table;
    }();
    return all;
}

Answer perform(Game& game, Caller& caller, int32_t command, JsonView body) {
    Answer answer = act(game, caller, command, body);
    // It tells the game which of its screens has asked.
    if (body.has("uiindex") && !answer.body.isMember("uiindex"))
        answer.body["uiindex"] = body["uiindex"].integer();
    // These two tell their failures apart by what else the body holds.
    if (!answer.good && command != cmd::Login && command != cmd::DownloadReport)
        answer.body["invalidcid"] = command;
    // Done once per caller, and only after a good answer, when the game connection is sure to have
    // its player.
    if (command == cmd::RefreshData && answer.good && !caller.clockTold) {
        // Until the first heartbeat the game's countdowns would run by its own clock.
        caller.clockTold = true;
        game.tellTime(*game.player(caller.players[Channel::Game]));
    }
    return answer;
}

} // namespace server
