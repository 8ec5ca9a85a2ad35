#include "game/data/formulas/officers.h"
#include "server/commands/Commands.h"
#include "server/commands/input.h"
#include "server/world/Officers.h"

#include <algorithm>

// What a player does with the officers who serve him.
namespace server {
namespace {

// Only an officer who is ready can be changed. His city has produced until now by what he was.
Officer* ready(Game& game, Player& player, JsonView id) {
    Officer* officer = player.officer(id.big());
    if (!officer || officer->state != Officer::Idle) return nullptr;
    game.countStores(player);
    return officer;
}

// Nobody, 0, leaves the post vacant.
Answer appoint(Game& game, Player& player, JsonView body) {
    const int64_t id = body["appoffid"].big(), post = input::within(body["appoffpos"], 1, 4);
    City* city = game.city(player, body["cityid"].big());
    const Officer* officer = player.officer(id);
    const bool serves =
        city && officer && officer->cityid == city->cityid && officer->state < Officer::IdleInGroup;
    if (!city || (id && !serves)) return Answer::refused();
    int64_t* posts[] = {&city->mayorid, &city->mofficer, &city->wofficer, &city->rofficer};
    if (post > 1) { // the mayor may hold one of the staff's posts besides
        const int64_t mayor = city->mayorid;
        leavePosts(*city, id);
        city->mayorid = mayor;
    }
    *posts[post - 1] = id;
    return {};
}

// A skill is bought at its first grade and grows with the officer.
Answer learn(Game& game, Player& player, JsonView body) {
    Officer* officer = ready(game, player, body["offiid"]);
    const OfficerSkill* skill = game.rules.tables.GetOfficerSkillByID(body["offlskill"].integer());
    if (!officer || !skill || skill->sklv != 1 || player.uacp < skill->ptbuy) return Answer::refused();
    player.uacp -= skill->ptbuy;
    officer->skid = skill->skid;
    return {};
}

Answer forget(Game& game, Player& player, JsonView body) {
    Officer* officer = ready(game, player, body["offiid"]);
    if (!officer) return Answer::refused();
    officer->skid = 0;
    return {};
}

// Takes the items that a rank asks for, all or none; some may be any of a group of twenty.
bool payForRank(Player& player, const GameOfficerRank& rank) {
    constexpr int GroupSize = 20;
    Counts items = player.items;
    const auto take = [&](int32_t first, int32_t size, int32_t count) {
        for (int32_t item = first; item < first + size && count > 0; ++item) {
            auto held = items.find(item);
            if (held == items.end()) continue;
            const int32_t taken = std::min(count, held->second);
            count -= taken;
            if (!(held->second -= taken)) items.erase(held);
        }
        return count <= 0;
    };
    for (const auto& [item, count] : rank.inid)
        if (!take(item, 1, count)) return false;
    for (const auto& [first, count] : rank.itemnid)
        if (!take(first, GroupSize, count)) return false;
    player.items = std::move(items);
    return true;
}

// A rank costs the experience of its own level, and brings the player skill points.
Answer promote(Game& game, Player& player, JsonView body) {
    constexpr int Promotion = 1, PointsARank = 1000;
    input::oneOf(body["offuotype"], {Promotion});
    Officer* officer = ready(game, player, body["offiid"]);
    if (!officer || officer->lv >= formulas::HighestRank) return Answer::refused();
    const GameOfficerLv* level = game.rules.tables.GetGameOfficerLvByID(officer->lv + 1);
    const GameOfficerRank* rank = game.rules.tables.GetGameOfficerRankByID(officer->lv + 1);
    if (!level || !rank || officer->oexp < level->ntexp || !payForRank(player, *rank))
        return Answer::refused();
    player.uacp += PointsARank * officer->lv;
    officer->oexp -= level->ntexp;
    raise(*officer, rank->rankid, rank->iid);
    return {};
}

// One officer hands his rank and experience on and leaves.
Answer handOver(Game& game, Player& player, JsonView body) {
    constexpr int LowestTitle = 2;
    const QV7GameDataSys& tables = game.rules.tables;
    const Officer* giver = ready(game, player, body["offcoid"]);
    Officer* heir = ready(game, player, body["offctid"]);
    const GameDesignation* title = tables.GetGameDesignationByID(player.design);
    if (!giver || !heir || giver == heir || giver->cityid != heir->cityid || !title ||
        title->dlv < LowestTitle)
        return Answer::refused();

    const auto after = formulas::succeed(tables, {giver->lv, giver->oexp}, {heir->lv, heir->oexp});
    raise(*heir, after.heir.rank, after.gain);
    heir->oexp = after.heir.experience;
    discharge(game, player, giver->offiid);
    return {};
}

// On a wild land of the player's, where nobody practises yet. The land's level says what it costs and brings.
Answer practise(Game& game, Player& player, JsonView body) {
    constexpr int Longest = 8, MostOfficers = 3;
    Practice practice{.player = player.id};
    practice.hours = input::within(body["pc"], 1, Longest);
    practice.cell = input::within(body["pgrid"], 0, Terrain::Cells - 1);
    for (JsonView id : body["pol"]) {
        if (!ready(game, player, id) || std::ranges::count(practice.officers, id.big()))
            return Answer::refused();
        practice.officers.push_back(id.big());
    }
    if (practice.officers.empty() || practice.officers.size() > MostOfficers) return Answer::refused();

    const City* home = game.city(player, player.officer(practice.officers.front())->cityid);
    const Land* land = home ? game.land(home->map, practice.cell) : nullptr;
    const bool taken = std::ranges::any_of(game.world.practices, [&](const auto& other) {
        return other.second.player == player.id && other.second.cell == practice.cell;
    });
    if (!land || land->owner != player.id || game.cityAt(land->map, land->cell) || taken)
        return Answer::refused();
    practice.level = game.terrain(land->map)[land->cell].level;
    const GamePractice* terms = game.rules.tables.GetGamePracticeByID(practice.level);
    if (!terms || !Game::payDiamonds(player, terms->money * practice.hours * std::ssize(practice.officers)))
        return Answer::refused();

    practice.id = game.world.newId();
    practice.ends = game.now() + game.rules.scaled(3600.0 * practice.hours);
    for (int64_t id : practice.officers) player.officer(id)->state = Officer::Practising;
    game.world.practices[practice.id] = practice;
    return {};
}

} // namespace

CommandTable officerCommands() {
    return {
        {cmd::AppointOfficer, appoint}, {cmd::LearnOfficerSkill, learn}, {cmd::ForgetOfficerSkill, forget},
        {cmd::OfficerUpdate, promote},  {cmd::OfficerCopy, handOver},    {cmd::IncreaseOfficerHonest, done},
        {cmd::Practice, practise},
    };
}

} // namespace server
