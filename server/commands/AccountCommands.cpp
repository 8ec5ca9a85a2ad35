/*
 * Takes a connection from an unknown caller to a player in the world. signIn checks the password
 * and gives a token, of which the account keeps only the digest; logIn and createPlayer then ask
 * for that token through holder. An account may exist without a player: logIn says so, and
 * createPlayer adds one. The Caller carries the token and the time zone from one request of a
 * connection to the next.
 */
#include "base/bounded.h"
#include "engine/core/clock.h"
#include "game/data/formulas/names.h"
#include "game/data/refusals.h"
#include "server/Secrets.h"
#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"
#include "server/commands/input.h"
#include "server/settlers.h"
#include "server/world/Deeds.h"

#include <algorithm>

// Before anybody plays: accounts, the list of servers, log-in and the first steps of a newcomer.
namespace server {
namespace {

// Whoever holds the token that the account's last sign-in gave.
Account* holder(Game& game, JsonView body) {
    // Null for an unknown name and for a wrong token alike. An account whose token is empty has no
    // holder until the next signIn.
    auto found = game.world.accounts.find(body["uname"].text());
    if (found == game.world.accounts.end()) return nullptr;
    return opens(body["lt"].text(), found->second.token) ? &found->second : nullptr;
}

// No message can be sent from here, so every code is good, and only this machine may reset a password with
// it.
Answer sendCode(Game&, Caller&, JsonView) { return {}; }

Answer registerAccount(Game& game, Caller&, JsonView body) {
    const std::string name = body["uname"].text(), password = body["upwd"].text();
    if (name.empty() || password.empty()) return Answer::refused("ecode", refusal::OtherReason);
    if (game.world.accounts.contains(name)) return Answer::refused("ecode", refusal::AccountKnown);
    // The account begins with a password alone; the player comes with createPlayer, after a
    // sign-in.
    game.world.accounts[name].password = hidden(password);
    return {};
}

Answer resetPassword(Game& game, Caller& caller, JsonView body) {
    auto found = game.world.accounts.find(body["uname"].text());
    const std::string password = body["upwd"].text();
    if (!caller.local || found == game.world.accounts.end() || password.empty())
        return Answer::refused("ecode", refusal::WrongCode);
    found->second.password = hidden(password);
    // Ends the former sign-in: no token opens an empty digest, so whoever held the old one has to
    // sign in with the new password.
    found->second.token.clear();
    return {};
}

// A player who began without an account of his own gives it a name and a password.
Answer renameAccount(Game& game, Player& player, JsonView body) {
    const std::string name = body["nuname"].text(), password = body["nupwd"].text();
    auto old = game.world.accounts.find(body["uname"].text());
    // Everything is tested before the account is touched. The account must belong to the player
    // who asks, and upwd is its present password. Keeping the old name is allowed and changes only
    // the password.
    if (name.empty() || password.empty() || old == game.world.accounts.end() ||
        old->second.player != player.id || !matches(body["upwd"].text(), old->second.password) ||
        (name != old->first && game.world.accounts.contains(name)))
        return Answer::refused();
    // Moves the entry itself to its new key, so the player and the token stay with it. The insert
    // can't meet another entry of that name, as this was ruled out above.
    auto account = game.world.accounts.extract(old);
    account.key() = name;
    account.mapped().password = hidden(password);
    game.world.accounts.insert(std::move(account));
    return {};
}

// Who asks twice, because the first answer is slow, gets the same token: games use the first.
Answer signIn(Game& game, Caller& caller, JsonView body) {
    auto found = game.world.accounts.find(body["uname"].text());
    if (found == game.world.accounts.end() || !matches(body["upwd"].text(), found->second.password))
        return Answer::refused();
    // The caller's token is kept in plain form only for its connection. Asking again there finds
    // that token A still opens the account and gets A once more. Another connection doesn't have
    // A, so it gets a token B, whose digest replaces the old one; from then on holder refuses A.
    if (!opens(caller.token, found->second.token)) {
        caller.token = newToken();
        found->second.token = digest(caller.token);
    }
    return {"lt", caller.token};
}

Answer servers(Game&, Caller& caller, JsonView) {
    Json::Value self;
    self["id"] = 1;
    self["name"] = "Local";
    // Names the address and port by which this caller reached the server, so they are right for
    // that caller whichever of the machine's addresses it used. All three pairs are the same,
    // since one port serves everything.
    for (const char* host : {"ip", "fip", "cip"}) self[host] = caller.host;
    for (const char* port : {"port", "fport", "cport"}) self[port] = caller.port;
    self["state"] = 1;
    self["pn"] = 0;
    Json::Value out;
    out["sl"].append(self);
    return out;
}

Answer loginNotices(Game& game, Caller&, JsonView) { return {"bl", toJson(game.world.bulletins)}; }

// A game that doesn't tell its zone has this machine's.
int32_t zoneOf(const Game& game, JsonView body) {
    // Zones are seconds east of UTC, as in tm_gmtoff, so the farthest is 50400 either way.
    constexpr int32_t Farthest = 14 * 3600;
    if (!body.has("zone")) return int32_t(eng::clk::local(game.now() / 1000).tm_gmtoff);
    return int32_t(input::within(body["zone"], -Farthest, Farthest));
}

Answer logIn(Game& game, Caller& caller, JsonView body) {
    const Account* account = holder(game, body);
    if (!account) return Answer::refused("ecode", refusal::SignInAgain);
    // Set even when there is no player yet, because createPlayer takes the zone from the caller.
    caller.zone = zoneOf(game, body);
    Player* player = game.player(account->player);
    Json::Value out;
    out["aexist"] = player != nullptr;
    if (!player) return out;

    game.present.enter(caller, player->id);
    game.welcomeBack(*player);
    ++player->lcount;
    moveTo(game, *player, caller.zone);
    countDay(game, *player);
    // Made after the visit, the zone and the day are counted, so that the answer shows them. It
    // replaces the whole of out, which is why aexist is set a second time.
    out = playerShape(game, *player);
    out["aexist"] = true;
    out["sid"] = 1;
    out["uccid"] = Json::Int64(player->uccid);
    out["chonor"] = 0;
    // Empty lists and no honour stand for a player without a group, so the answer has the same
    // keys either way.
    out["cmlist"] = out["cwarlist"] = out["callylist"] = Json::arrayValue;
    if (auto group = game.world.groups.find(player->clubid); group != game.world.groups.end()) {
        out["chonor"] = group->second.honour;
        for (const Player* member : members(game, player->clubid)) out["cmlist"].append(memberShape(*member));
        out["cwarlist"] = toJson(group->second.wars);
        out["callylist"] = toJson(group->second.allies);
    }
    return out;
}

// Nobody can pass for another.
bool isTaken(const Game& game, const std::string& nick) {
    return std::ranges::any_of(
        game.world.players, [&](const auto& each) { return formulas::looksLike(each.second.unick, nick); });
}

Answer checkNick(Game& game, Caller&, JsonView body) {
    // Reserves nothing: another may take the name in the meantime, so createPlayer asks isTaken
    // again.
    return {"aexist", isTaken(game, nameOf(body["uname"]))};
}

Answer createPlayer(Game& game, Caller& caller, JsonView body) {
    Account* account = holder(game, body);
    const std::string nick = input::name(body["unick"]);
    const int32_t faction = body["faction"].integer();
    // One player for each account, faction 1 or 2, and a free place on the map. All of this comes
    // before newPlayer, so a refusal leaves no half-made player behind.
    if (!account || game.player(account->player) || (faction != 1 && faction != 2) || isTaken(game, nick) ||
        game.freePlace() < 0)
        return Answer::refused();
    Player& player = game.newPlayer(nick, faction);
    account->player = player.id;
    settlers::welcome(game, player);
    moveTo(game, player, caller.zone);
    countDay(game, player);
    game.present.enter(caller, player.id);
    return playerShape(game, player);
}

Answer nothing(Game&, Caller&, JsonView) { return {}; }

} // namespace

// renameAccount takes a Player where the others take a Caller, for it alone needs somebody who is
// playing already.
CommandTable accountCommands() {
    return {
        {cmd::RequestVerification, sendCode},
        {cmd::RegisterNewuser, registerAccount},
        {cmd::ResetPassword, resetPassword},
        {cmd::NewVister, nothing},
        {cmd::RegisterUser, renameAccount},
        {cmd::RequestLoginToken, signIn},
        {cmd::RefreshServerList, servers},
        {cmd::RefreshLoginNotice, loginNotices},
        {cmd::Login, logIn},
        {cmd::CheckUsername, checkNick},
        {cmd::NewUser, createPlayer},
    };
}

} // namespace server
