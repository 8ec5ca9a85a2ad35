/*
 * Lets a player open a fight, give orders for his own side, end it for diamonds and fetch its
 * report. Handlers that act on a running fight find it through fightOf(), which admits the two
 * sides alone. Several of them answer with silence, because what the players hear comes from the
 * turn or from a message to both sides instead.
 */
#include "server/commands/Commands.h"
#include "server/commands/FightShapes.h"

#include "game/fight/model/FightSysUtil.h"

// The fight connection: battles as they run, and the reports of those that are over.
namespace server {
namespace {

// An unknown fid and a fight between others both give null, so the handlers refuse the two cases
// alike.
Fight* fightOf(Game& game, const Player& player, JsonView body) {
    auto found = game.world.fights.find(body["fid"].big());
    if (found == game.world.fights.end()) return nullptr;
    Fight& fight = found->second;
    if (fight.attacker != player.id && fight.defender != player.id) return nullptr;
    return &fight;
}

Answer open(Game& game, Player& player, JsonView body) {
    const Fight* fight =
        body.has("sfi") ? game.openQuestFight(player, body["sfi"].integer()) : fightOf(game, player, body);
    if (!fight) return Answer::refused();
    return openingShape(*fight, player, game.now());
}

// The turn itself is what answers, when it is played.
Answer orders(Game& game, Player& player, JsonView body) {
    Fight* fight = fightOf(game, player, body);
    if (!fight) return Answer::refused();
    using enum Local_Slot_Data::Order;
    // A slot is taken only if it belongs to the player's side: attacks() must be true for the
    // attacker and false for the defender. Other slots are skipped without refusing the rest.
    for (auto [list, order] :
         {std::pair("slist", Stand), {"alist", Advance}, {"rlist", Back}, {"aclist", Launch}})
        for (JsonView slot : body[list])
            if (fight::attacks(slot.integer()) == (fight->attacker == player.id))
                fight->order(slot.integer(), order);
    // With two commanders one side cannot hurry the turn; its orders are just kept.
    if (body["st"].flag() && !fight->hasTwoCommanders()) game.playTurn(*fight);
    return Answer::silence();
}

// Both sides part as they stand, and hear it on each of their devices.
Answer endForDiamonds(Game& game, Player& player, JsonView body) {
    Fight* fight = fightOf(game, player, body);
    if (!fight) return Answer::refused();
    // The price follows the attacker's people, whichever side pays: 200 of a unit with bcpopu 4
    // add 800. The widening comes before the product, so large armies do not overflow an int.
    int64_t people = 0;
    for (const Local_Slot_Data& slot : fight->battle.attacker.slots)
        if (const GameArmy* unit = game.rules.tables.GetGameArmyByID(slot.army))
            people += int64_t(unit->bcpopu) * slot.count;
    if (!Game::payDiamonds(player, FightSysUtil::calcDiamondEndCost(people))) return Answer::refused();
    Json::Value out;
    out["fid"] = Json::Int64(fight->fid);
    out["PLAYER_ID"] = Json::Int64(player.id);
    // The message is built from the fight, so it goes out before endFight(); the pointer is not
    // used after that.
    game.tellBothSides(*fight, cmd::EndFightDiamond, out);
    game.endFight(fight->fid);
    return Answer::silence();
}

Answer end(Game&, Player&, JsonView) { return Answer::silence(); } // it was told when the fight ended

Answer report(Game& game, Player& player, JsonView body) {
    const int64_t id = body["reportid"].big();
    const auto found = game.report(id);
    const bool readable = found && game.mayRead(player, id);
    // A refusal still carries the reportid, so the game can tell which request failed.
    Json::Value out = readable ? *found : Json::objectValue;
    out["reportid"] = Json::Int64(id);
    if (!readable) return Answer::refused(out);
    Game::markRead(player, id);
    return out;
}

Answer replay(Game& game, Player& player, JsonView body) {
    // Going through report() keeps the same right to read and marks it as read too.
    Answer answer = report(game, player, body);
    answer.body.removeMember("tturn"); // the turns come with it
    return answer;
}

} // namespace

CommandTable fightCommands() {
    return {
        {cmd::OpenFight, open},
        {cmd::FinishFightStep, orders},
        {cmd::EndFightDiamond, endForDiamonds},
        {cmd::EndFight, end},
        {cmd::DownloadReport, report},
        {cmd::DownloadFightResult, report},
        {cmd::DownloadFightReport, replay},
        {cmd::DownloadReplay, replay},
    };
}

} // namespace server
