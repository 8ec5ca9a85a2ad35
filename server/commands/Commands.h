#pragma once
#include "server/world/Game.h"

#include "game/net/CommandId.h"

#include <variant>

namespace server {

// What goes back for a request.
struct Answer {
    Answer(Json::Value body = Json::objectValue) : body(std::move(body)) {}
    Answer(const char* key, const Json::Value& value) { body[key] = value; }
    // Without a reason the game takes the failure as the command's own and frees what waits for it.
    static Answer refused(Json::Value reason = Json::objectValue);
    static Answer refused(const char* reason, int32_t code);
    static Answer silence();

    Json::Value body;
    bool good = true, silent = false;
};

using PlayerCommand = Answer (*)(Game&, Player&, JsonView);
using CallerCommand = Answer (*)(Game&, Player&, Caller&, JsonView); // minds by which connection he asks
using OpenCommand = Answer (*)(Game&, Caller&, JsonView);            // needs no player
using CommandTable = std::map<int32_t, std::variant<PlayerCommand, CallerCommand, OpenCommand>>;

// By subject; each file ends in its table.
CommandTable accountCommands(), playerCommands(), cityCommands(), armyCommands(), officerCommands(),
    clubCommands(), mapCommands(), marchCommands(), intelCommands(), groupCommands(), diplomacyCommands(),
    groupWorkCommands(), mailCommands(), tradeCommands(), shopCommands(), questCommands(), eventCommands(),
    fightCommands(), chatCommands();
const CommandTable& allCommands();

// Does what a request asks and answers it, whatever it is. The world is that of now.
Answer perform(Game& game, Caller& caller, int32_t command, JsonView body);

Answer relocate(Game&, Player&, JsonView); // the use of a relocation order
Answer done(Game&, Player&, JsonView);     // for requests that only want to be heard

} // namespace server
