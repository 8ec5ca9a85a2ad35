/*
 * Sends requests straight to the command handlers, first sound and then with one part at a time
 * replaced by a wrong value, and weighs what both players own after each. The world is put back
 * from a copy before every request, so no case depends on another. Ada and Bob get the same
 * estate, so that each id of hers has a counterpart of his to put in its place. A last test
 * measures the time that a very long name costs.
 */
#include "game/data/GridType.h"
#include "server/commands/Groups.h"
#include "server/world/Officers.h"
#include "server/world/market.h"
#include "support/LocalServer.h"

#include <cmath>
#include <ctime>
#include <gtest/gtest.h>
#include <ranges>

// Every command, with each of its members in turn replaced by what no game would send. Ada sends; Bob has all
// that she has, and must keep it.
using namespace server;

namespace {

// Sound requests. $name is an id of Ada's, $Name the same of Bob's.
const std::pair<int32_t, const char*> sound[] = {
    {cmd::BuildBuilding,
     R"({"cityid":$city,"bid":10201,"bpx":840,"bpy":456,"btpx":840,"btpy":456,"ba":false})"},
    {cmd::DegradeBuilding, R"({"cityid":$city,"bid":10403,"bpx":104,"bpy":0,"btolv1":true})"},
    {cmd::MoveBuilding, R"({"cityid":$city,"buid":$factory,"btpx":840,"btpy":456})"},
    {cmd::BuildArmy, R"({"cityid":$city,"buid":[$factory],"aid":30101,"anum":5})"},
    {cmd::DismissArmy, R"({"aid":30101,"anum":5})"},
    {cmd::HealWounded, R"({"cityid":$city,"healtype":1})"},
    {cmd::BuildTech, R"({"cityid":$city,"bid":20101})"},
    {cmd::CancelTimer, R"({"cityid":$city,"timerid":$timer})"},
    {cmd::AccelerateTimer, R"({"cityid":$city,"timerid":$timer,"ttype":3})"},
    {cmd::UseItem, R"({"cityid":$city,"iindex":300401,"inum":1,"timerid":$timer,"ttype":3,"uiindex":6})"},
    {cmd::UseItem, R"({"cityid":$town,"iindex":300128,"ipara":$site,"gmid":0,"uiindex":128})"},
    {cmd::SetCityTax, R"({"cityid":$city,"tax":30})"},
    {cmd::ChangeCityName, R"({"cityid":$city,"cname":"Ash"})"},
    {cmd::SetCityDefenceList, R"({"cityid":$city,"adl":[30101]})"},
    {cmd::BuyPolicy, R"({"pindex":$policy,"ptime":2})"},
    {cmd::OfficerDrink, R"({"cityid":$city,"cdtype":1,"dkcost":100})"},
    {cmd::HireOfficer, R"({"cityid":$city,"coid":$officer,"dismiss":true,"otype":1})"},
    {cmd::AppointOfficer, R"({"cityid":$city,"appoffid":$officer,"appoffpos":1})"},
    {cmd::Practice, R"({"mapID":0,"pc":1,"pgrid":$near,"plv":1,"pol":[$officer]})"},
    {cmd::TroopMove,
     R"({"cid":$city,"tid":0,"mid":0,"tat":2,"off1":$officer,"alist":[{"aid":30101,"anum":50}],
                         "tglist":[$cell,$wild],"tc":10,"tg":0,"tm":0,"to":0,"tst":0,"ab":true})"},
    {cmd::TroopMove, R"({"cid":$city,"tid":$camp,"mid":0,"tat":6,"tglist":[$near,$cell]})"},
    {cmd::RefreshTroop, R"({"tid":$camp,"cid":$city,"uiindex":11})"},
    {cmd::RefreshMap, R"({"mapID":0,"mgridd":true,"mgridpos":$cell,"mgridw":2,"mgridh":2,"mpt":0})"},
    {cmd::RefreshData, R"({"rdtype":262143,"rcid":$city,"ropid":0,"uiindex":5})"},
    {cmd::Declare, R"({"dtid":$Player})"},
    {cmd::ClubContribute, R"({"cityid":$city,"gdonareso":[{"crtype":1,"cres":1000}]})"},
    {cmd::ClubOP, R"({"clubid":$group,"cop":6,"copt":0,"copd":"We","copb":"hold","copap":0,"coprid":0})"},
    {cmd::ClubDiplomacy, R"({"clubid":$group,"dipcid":$Group,"dipop":1})"},
    {cmd::NewTrade, R"({"restype":1,"rescount":10000,"tprice":10})"},
    {cmd::CancelTrade, R"({"tid":$offer})"},
    {cmd::SaleItem, R"({"iindex":300401,"inum":1})"},
    {cmd::BuyItem, R"({"iindex":$goods,"inum":1})"},
    {cmd::SendMail, R"({"mrecver":"Bob","mtitle":"Hi","mcontent":"There","mtype":0,"mlid":0})"},
    {cmd::MailGetGift, R"({"mid":$mail})"},
    {cmd::DeleteMail, R"({"mid":$mail})"},
    {cmd::NewVote, R"({"tt":"More","ct":"Trucks"})"},
    {cmd::Chat, R"({"PLAYER_ID":$player,"cmsg":"Hi","cchan":4,"cmtar":$Player,"ctnick":"Bob"})"},
};

// All commands are also sent the keys that any of the others reads.
constexpr char common[] =
    R"({"PLAYER_ID":$player,"cityid":$city,"fcid":$city,"clubid":$group,"offiid":$officer,
    "offcoid":$officer,"tid":$camp,"timerid":$timer,"mid":$mail,"fid":1,"rid":1,"reportid":1,"inviteid":1,"gid":$near,
    "mgrid":0,"cpx":1,"fcgid":1,"page":1,"TOPTEN_PAGE":1,"tt":1,"si":1,"tindex":1,"mqin":1,"pindex":1,"ptime":1,
    "cct":1,"cti":101,"restype":1,"eid":1,"aa":1,"hinfo":[1],"uname":"Ada"})";

using Ids = std::map<std::string, int64_t>;

// Makes one of everything that the requests name with a dollar sign and returns the ids under
// those names. Several are read from the back of a list at the end, so whatever is added to those
// lists in between would change what a name means.
Ids establish(Game& game, const char* nick) {
    Player& player = game.newPlayer(nick, 1);
    City& city = *game.city(player, player.uccid);
    // The third value is 104 for 10403, which is the bpx that the request to degrade it names.
    // 10503 must come last, since the training below and the name factory both take the building
    // at the back.
    for (int id : {10303, 10403, 10703, 10903, 10503})
        city.blist.push_back({game.world.newId(), id, id / 100});
    city.stock = {50000, 50000, 50000, 50000, 50000};
    city.armies[30101] = 200;
    city.wounded[30101] = 10;
    // Runs for an hour, in milliseconds, so it is still there to be cancelled or sped up after the
    // ten minutes that the test lets pass first.
    city.tlist.push_back({game.world.newId(), game.now(), game.now() + 3600'000, TimerTrain, 30101, 5,
                          city.blist.back().buid});
    player.ptlist.clear(); // no protection
    player.umoney = 500;
    player.items[300128] = 1;
    enlist(player, city, newOfficer(game, player, 1, &Officer::milit));
    game.mail(player, {.mtitle = "Gift", .items = {300401}});
    market::offer(game, player, 1, 10000, 10);
    const int32_t near = city.cell + 1;
    // A camp away from home, with cargo and soldiers, gives the requests for recall and refresh
    // something to work on, and gives wealthOf goods outside a city.
    const Troop& camp = game.setOut(
        {.cid = city.cityid, .tat = Troop::Dispatch, .cargo = {900, 0, 900}, .army = {{30101, 20}}},
        {city.cell, near});
    const City& town = game.found(player, city.map, city.cell + 3 * Terrain::Side, 111, City::Town, "Second");
    // Takes the first site from three cells on, past the camp and the wild cell. It is claimed for
    // the first city, while the request that uses it is sent from the second.
    int32_t site = city.cell + 3;
    while (!ground::isSite(game.gridType(city.map, site))) ++site;
    game.claim(city.map, site, city);
    const auto& mall = game.rules.tables.All<GameEmall>();
    return {{"player", player.id},
            {"city", city.cityid},
            {"cell", city.cell},
            {"near", near},
            {"wild", city.cell + 2},
            {"site", site},
            {"town", town.cityid},
            {"factory", city.blist.back().buid},
            {"timer", city.tlist.back().timerid},
            {"officer", player.officers.back().offiid},
            {"mail", player.mails.back().mid},
            {"camp", camp.tid},
            {"offer", game.world.offers.rbegin()->first},
            {"group", groups::found(game, player, nick).clubid},
            {"policy",
             std::ranges::find_if(mall, [](auto& offer) { return !offer.second.policy.empty(); })->first},
            {"goods", std::ranges::find_if(mall, [](auto& offer) {
                          return !offer.second.item.empty() && offer.second.type > 4;
                      })->first}};
}

// What a player owns, wherever it is, by kind.
using Wealth = std::map<std::string, double>;

// Puts everything into one table by kind, wherever it is. Fifty rifles that march off leave the
// count of the city and join that of a troop, and so the sum for their kind stays the same and a
// mere move is neither gain nor loss.
Wealth wealthOf(Game& game, int64_t id) {
    const Player& player = *game.player(id);
    Wealth all{{"diamonds", player.money()},
               {"honour", player.honer},
               {"points", player.uacp},
               {"officers", player.officers.size()}};
    const auto goods = [&](const Goods& more) {
        eachField(more, [&](const std::string& kind, double amount) { all[kind] += amount; });
    };
    const auto counts = [&](const char* kind, const Counts& more) {
        for (const auto& [what, count] : more) all[kind + std::to_string(what)] += count;
    };
    counts("item ", player.items);
    counts("hours ", player.policyHours);
    for (const City* city : game.cities(player)) {
        goods(game.city(player, city->cityid)->stock);
        counts("unit ", city->armies);
        all["work"] += double(city->tlist.size());
        for (const Building& building : city->blist) all["levels"] += building.level();
    }
    for (const auto& [tid, troop] : game.world.troops)
        if (troop.player == id) goods(troop.cargo), counts("unit ", troop.army), ++all["troops"];
    all["offers"] = double(std::ranges::count(game.world.offers | std::views::values, id, &Offer::seller));
    // Only the gift is counted. If other letters were, each one that a request brings would look
    // like a gain.
    all["mails"] = double(std::ranges::count(player.mails, "Gift", &Mail::mtitle));
    return all;
}

// True when no kind in the first is more than in the second. It takes the second by value because
// looking up a kind that it lacks adds it with 0: five of something against none is false. Called
// with before and after it says that nothing was lost, the other way round that nothing was
// gained. The small margin allows for rounding.
bool isWithin(const Wealth& some, Wealth other) {
    return std::ranges::all_of(some,
                               [&](const auto& kind) { return kind.second <= other[kind.first] + 1e-6; });
}

// The part lies within the body that send reads, so each value put here goes out with the rest
// unchanged. The right value must be back before the descent, or there would be no inner parts to
// visit. A list with one unit is tried as a list, then as its object, then its aid and its anum:
// four rounds. A plain value has nothing inside and ends the descent.
void alter(Json::Value& part, const std::vector<Json::Value>& wrong, const std::function<void()>& send) {
    const Json::Value right = part;
    for (const Json::Value& value : wrong) part = value, send();
    part = right;
    for (Json::Value& inner : part) alter(inner, wrong, send);
}

} // namespace

TEST(AlteredRequests, AreAnsweredWithoutAGainAndCostNobodyElseAnything) {
    LocalServer server;
    server.with([](Game& game) {
        const Ids ada = establish(game, "Ada"), bob = establish(game, "Bob");
        game.advance(game.now() + 600'000); // the troops camp
        Caller caller;
        caller.address = "here";
        // Presence is kept beside the world and not in it, so Ada stays signed in each time that
        // the world is put back.
        game.present.enter(caller, ada.at("player"));
        // Copied only after the troops have arrived, since every case starts from here.
        const World scene = game.world;
        const Wealth adaBefore = wealthOf(game, ada.at("player")),
                     bobBefore = wealthOf(game, bob.at("player"));

        // Fills in the ids, $city with Ada's and $City with Bob's. The search doesn't look where a
        // name ends, so no name may be the beginning of another: with a name "off", the text
        // $officer would be torn apart.
        const auto read = [&](std::string text) {
            for (auto [name, id] : ada) {
                const std::string other = char(name[0] - 'a' + 'A') + name.substr(1);
                for (size_t at; (at = text.find("$" + name)) != text.npos;)
                    text.replace(at, name.size() + 1, std::to_string(id));
                for (size_t at; (at = text.find("$" + other)) != text.npos;)
                    text.replace(at, name.size() + 1, std::to_string(bob.at(name)));
            }
            Json::Value body;
            EXPECT_TRUE(parseJson(text, body)) << text;
            return body;
        };
        // Wrong kinds first, then numbers that turn a price into a gift or a count into a
        // fraction, one that no integer can hold, and the limits, where one step more or a change
        // of sign overflows.
        std::vector<Json::Value> wrong{Json::Value(),
                                       "text",
                                       Json::arrayValue,
                                       Json::objectValue,
                                       0,
                                       -1,
                                       -10000,
                                       0.5,
                                       1e300,
                                       INT32_MAX,
                                       INT32_MIN,
                                       Json::Int64(INT64_MAX),
                                       Json::Int64(INT64_MIN)};
        // Values beyond this length are Bob's ids, chosen anew for each member.
        const size_t plain = wrong.size();

        // The body is a copy, as it is altered in place. When mustWork is false the request may be
        // refused, but its altered forms must still do no harm.
        const auto tryAll = [&](int32_t command, Json::Value body, bool mustWork) {
            game.world = scene;
            EXPECT_TRUE(perform(game, caller, command, body).good || !mustWork)
                << command << " " << writeJson(body);
            // Some requests rightly bring something, so what the sound one leads to is the measure
            // for the altered ones.
            const Wealth honest = wealthOf(game, ada.at("player"));
            const auto send = [&] {
                game.world = scene;
                game.outbox.clear();
                const bool good = perform(game, caller, command, body).good;
                const Wealth after = wealthOf(game, ada.at("player"));
                // Something of hers went down, so this may be a purchase, where other things may
                // go up. Without a payment she may end with no more than she had, or no more than
                // the sound request gives.
                const bool paid = !isWithin(adaBefore, after);
                // Holds even for what was paid for: no debts, and no sums far beyond the 50000
                // that each store starts with.
                const bool sane = std::ranges::all_of(
                    after, [](auto& kind) { return kind.second >= 0 && kind.second < 1e7; });
                EXPECT_TRUE(sane && (paid || isWithin(after, adaBefore) || isWithin(after, honest)))
                    << "a gain by " << command << " " << writeJson(body);
                EXPECT_TRUE(isWithin(bobBefore, wealthOf(game, bob.at("player"))))
                    << "Bob pays for " << command << " " << writeJson(body);
                // An altered order that was accepted may do its harm only when it ends. Two hours
                // outlast the training of one hour, for example. Nothing is compared afterwards;
                // the step is there to run the code that finishes the work.
                if (!good || !mustWork) return;
                game.advance(game.now() + 7200'000); // what it began comes to an end, and is looked at
                perform(game, caller, cmd::RequestIntelligence, JsonView());
            };
            for (Json::Value& member : body) {
                wrong.resize(plain);
                // The ids are looked for as text, so 12 is also found within 30125. That only adds
                // one more wrong value.
                for (const auto& [name, id] : ada) // in the place of one of her ids, his
                    if (writeJson(member).find(std::to_string(id)) != std::string::npos)
                        wrong.push_back(Json::Int64(bob.at(name)));
                alter(member, wrong, send);
            }
        };
        // First the requests made for their command, which must succeed; then the shared keys to
        // every command of a player but one, where a refusal will do.
        for (const auto& [command, body] : sound) tryAll(command, read(body), true);
        for (const auto& [command, handler] :
             allCommands()) // signing in costs time on purpose, and has no member of a player
            if (std::holds_alternative<PlayerCommand>(handler) && command != cmd::Offline)
                tryAll(command, read(common), false);
        // The caller lives only in this block, and is signed out before it ends.
        game.present.leave(caller);
    });
}

// Anybody may ask whether a name is taken, and it is compared with everybody's.
TEST(AlteredRequests, ANameWithoutEndCostsNoTime) {
    LocalServer server("", 1, true);
    server.with([](Game& game) {
        Caller stranger;
        const Json::Value body = object({{"uname", std::string(250'000, 'a')}});
        // This counts processor time, so waiting for other programs isn't held against the server.
        // The limit is a tenth of a second.
        const std::clock_t begun = std::clock();
        EXPECT_TRUE(perform(game, stranger, cmd::CheckUsername, body).good);
        EXPECT_LT(std::clock() - begun, CLOCKS_PER_SEC / 10);
    });
}
