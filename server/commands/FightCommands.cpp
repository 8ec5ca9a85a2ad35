#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"
#include "server/world/Battle.h"

// The fight connection: battles as they run, and the reports of those that are over.
namespace server {
namespace {

Fight* fightOf(Game& game, const Player& player, JsonView body) {
    auto found = game.world.fights.find(body["fid"].big());
    if (found == game.world.fights.end()) return nullptr;
    Fight& fight = found->second;
    return fight.attacker == player.id || fight.defender == player.id ? &fight : nullptr;
}

Answer open(Game& game, Player& player, JsonView body) {
    const Fight* fight = fightOf(game, player, body);
    if (!fight) return Answer::refused();
    const Json::Value report = fightReport(*fight);
    Json::Value out;
    out["fid"] = Json::Int64(fight->fid);
    out["START_TIME"] = out["ctime"] = Json::Int64(game.now());
    out["cturn"] = fight->turn + 1;
    out["stime"] = Json::Int64(fight->due - Fight::TurnTime * (fight->turn + 1));
    out["acid"] = Json::Int64(fight->acid);
    out["dcid"] = Json::Int64(fight->dcid);
    for (const char* key :
         {"bdis", "btype", "bwth", "aid", "did", "aname", "dname", "folist", "iaslot", "inslot"})
        out[key] = report[key];
    putSlots(*fight, out);
    return out;
}

// The turn itself is what answers, when it is played.
Answer orders(Game& game, Player& player, JsonView body) {
    Fight* fight = fightOf(game, player, body);
    if (!fight) return Answer::refused();
    const int first = fight->attacker == player.id ? 0 : Fight::Side;
    for (auto [list, order] : {std::pair("slist", Slot::Stand),
                               {"alist", Slot::Advance},
                               {"rlist", Slot::Back},
                               {"aclist", Slot::Launch}})
        for (JsonView slot : body[list]) {
            const int32_t number = slot.integer();
            if (number < first || number >= first + Fight::Side || fight->slots[number].fixed) continue;
            fight->slots[number].order = order;
        }
    const bool alone = !fight->attacker || !fight->defender;
    if (body["st"].flag() && alone) game.playTurn(*fight);
    return Answer::silence();
}

Answer endForDiamonds(Game& game, Player& player, JsonView body) {
    Fight* fight = fightOf(game, player, body);
    if (!fight) return Answer::refused();
    int people = 0;
    for (int slot = 0; slot < Fight::Side; ++slot)
        if (const GameArmy* unit = game.rules.tables.GetGameArmyByID(fight->slots[slot].unit))
            people += unit->bcpopu * fight->slots[slot].count;
    if (!Game::payDiamonds(player, people / 1000 + 50)) return Answer::refused();
    Json::Value out;
    out["fid"] = Json::Int64(fight->fid);
    out["PLAYER_ID"] = Json::Int64(player.id);
    const int64_t other = fight->attacker == player.id ? fight->defender : fight->attacker;
    if (other) game.outbox.push_back({other, Channel::Fight, cmd::EndFightDiamond, out});
    while (!isOver(*fight)) playTurn(game.rules, *fight);
    game.endFight(fight->fid);
    return out;
}

Answer end(Game&, Player&, JsonView) { return Answer::silence(); } // it was told when the fight ended

Answer report(Game& game, Player& player, JsonView body) {
    const int64_t id = body["reportid"].big();
    const Json::Value* found = game.report(id);
    Json::Value out = found ? *found : Json::objectValue;
    if (!found) return Answer::refused(out);
    Game::markRead(player, id);
    out["reportid"] = Json::Int64(id);
    return out;
}

Answer replay(Game& game, Player& player, JsonView body) {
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
        {cmd::ShareReport, done},
    };
}

} // namespace server
