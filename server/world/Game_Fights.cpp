/*
 * Carries a fight through its life in world.fights. openFight() turns a troop and whoever defends
 * the cell into two sides with their first orders, playTurn() moves the battle on by a turn and
 * sends it to both players, and endFight() takes the fight out of the world and settles it.
 * Settling runs in a fixed order: experience and honour, wounded and salvage, then losses and
 * conquest, since each step needs what a later one may remove. Quest battles share the turns but
 * branch off early in endFight(), and touch no troops or cities.
 */
#include "server/commands/FightShapes.h"
#include "server/commands/Quests.h"
#include "server/commands/Shapes.h"
#include "server/world/Game.h"

#include "game/data/UserOfficer.h"
#include "game/data/kinds.h"
#include "game/fight/model/experience.h"
#include "game/fight/model/weather.h"
#include "game/net/CommandId.h"

#include <algorithm>

// A fight from the troop's arrival to its report. Its turns are the game's own: fight::playTurn.
namespace server {
namespace {

// The best military value adds to the attack, the best wisdom to the armour, and each brings his skill.
Local_Officer_Data staffOf(Player& player, const std::vector<int64_t>& officers) {
    Local_Officer_Data staff;
    auto skill = staff.skills.begin();
    // An id without an officer takes up no place. Once the skill places are full, further officers
    // count for nothing, not even with their attack or armour.
    for (int64_t id : officers)
        if (const Officer* officer = player.officer(id); officer && skill != staff.skills.end()) {
            // The highest value counts, not the sum: officers with 60 and 80 give 80.
            staff.attack = std::max(staff.attack, officer->milit + officer->amilit);
            staff.armour = std::max(staff.armour, officer->wisdom + officer->awisdom);
            *skill++ = officer->usefulSkill();
        }
    return staff;
}

// Without a player, as with militia, the side has its units but no technologies and no officers.
Local_Side_Data sideOf(Player* player, const std::vector<int64_t>& officers, const Counts& units,
                       const Counts& wall = {}) {
    Local_Side_Data side;
    for (const auto& [unit, count] : units)
        if (count > 0) side.add(unit, count);
    // The last argument marks these as standing on the wall, which sets them apart from the same
    // kind in the field.
    for (const auto& [unit, count] : wall)
        if (count > 0) side.add(unit, count, true);
    if (!player) return side;
    side.technologies = {player->techs.begin(), player->techs.end()};
    side.officer = staffOf(*player, officers);
    return side;
}

// The orders that stand until their commander gives others, as the game shows them. Guns that attack for
// somebody who never will advance, too.
void deploy(const QV7GameDataSys& tables, fight::Battle& battle, bool attackerLeads = true) {
    // Drawing up has to come first, then embarking, as the orders below depend on which slots are
    // filled and which are carried.
    fight::drawUp(tables, battle);
    battle.embark();
    for (int slot = 0; slot < fight::FieldSlots; ++slot) {
        // With attackerLeads false the attacker's waiting arms get no order to stand; the
        // defender's get it in either case.
        if (fight::waitsForAnOrder(battle.at(slot).army) && (attackerLeads || !fight::attacks(slot)))
            battle.order(slot, Local_Slot_Data::Stand);
        // The order goes to the carrier, not to the army it carries.
        if (battle.at(slot).carried) battle.order(battle.carrierOf(slot), Local_Slot_Data::Launch);
    }
}

// Starts from the full distance of the battle, which is also the answer if no enemy stands in the
// line. Armies still carried don't count as enemies.
int distanceToEnemy(const fight::Battle& battle, int slot) {
    int nearest = battle.distance;
    for (int other = 0; other < fight::LineSlots; ++other)
        if (const Local_Slot_Data& enemy = battle.at(other);
            fight::attacks(other) != fight::attacks(slot) && enemy.alive() && !enemy.carried)
            nearest = std::min(nearest, std::abs(enemy.position - battle.at(slot).position));
    return nearest;
}

// Whether a side has armies that advance by themselves, on land or sea, and none is within two moves of the
// enemy yet.
bool isStillComing(const fight::Battle& battle, bool ofAttacker) {
    // One army close to the enemy settles it for the whole side. A side with nothing that walks or
    // sails by itself isn't coming either, so its aircraft are not held back.
    bool comes = false;
    for (int slot = 0; slot < fight::FieldSlots; ++slot) {
        const Local_Slot_Data& army = battle.at(slot);
        if (fight::attacks(slot) != ofAttacker || !army.alive() || army.type == unit::Air ||
            army.stationary || fight::waitsForAnOrder(army.army))
            continue;
        // With range 5 and speed 3, an enemy at 11 or nearer counts as reached.
        if (distanceToEnemy(battle, slot) <= army.range + 2 * army.speed) return false;
        comes = true;
    }
    return comes;
}

// Aircraft reach the enemy in one turn, and alone, so they let the army go first.
void holdAircraft(Fight& fight) {
    // Needs the orders from deploy(), as only aircraft about to advance are held. The slots go
    // into fight.waiting, which tells them from aircraft that stand for another reason.
    for (int slot = 0; slot < fight::FieldSlots; ++slot) {
        const Local_Slot_Data& army = fight.battle.at(slot);
        if (army.type != unit::Air || army.order != Local_Slot_Data::Advance ||
            !isStillComing(fight.battle, fight::attacks(slot)))
            continue;
        fight.battle.order(slot, Local_Slot_Data::Stand);
        fight.waiting.insert(slot);
    }
}

void releaseAircraft(Fight& fight) {
    // A copy, so that giving the order may change fight.waiting during the loop.
    const auto waiting = fight.waiting;
    for (int slot : waiting)
        if (!isStillComing(fight.battle, fight::attacks(slot))) fight.order(slot, Local_Slot_Data::Advance);
}

// The same kind may fill several slots, so the numbers are summed. The member pointer picks which
// number, losses or survivors, and kinds with none get no entry.
Counts byUnit(const Local_Side_Data& side, int Local_Slot_Data::*number) {
    Counts counts;
    for (const Local_Slot_Data& slot : side.slots)
        if (slot.*number > 0) counts[slot.army] += slot.*number;
    return counts;
}

// A place's own men fall before its guests, and what costs nothing before all.
std::vector<Contingent> fallenDefenders(const Fight& fight) {
    // The battle knows losses by kind only, so they are dealt out here to the contingents in the
    // order defenders() listed them. The result is a copy of the defence with the counts replaced
    // by the dead.
    Counts left = byUnit(fight.battle.defender, &Local_Slot_Data::losses);
    std::vector<Contingent> fallen = fight.defence;
    // With 100 dead of a kind, 60 of them held by the city and 50 by a guest, the city loses 60
    // and the guest the other 40.
    for (Contingent& each : fallen)
        for (auto& [unit, count] : each.units) left[unit] -= count = std::min(count, left[unit]);
    return fallen;
}

fight::Experience earnedBy(Game& game, const Player& player, const Fight& fight, bool attacker) {
    const Terrain::Cell& ground = game.terrain(fight.map)[fight.cell];
    return fight::Experience::of(game.rules.tables, fight.startLine(), fight.battle.line(), attacker)
        .onLand(game.rules.tables, game.gridType(fight.map, fight.cell), ground.level, player.design);
}

// Adds in 64 bits and stops at the largest 32-bit value, so that long service can't wrap round to
// a negative number.
void add(int32_t& to, int64_t more) { to = int32_t(std::min<int64_t>(to + more, INT32_MAX)); }

} // namespace

void Game::openFight(Troop& troop) {
    Player& attacker = *player(troop.player);
    const Defenders standing = defenders(troop);
    const City& home = world.cities.at(troop.cid);
    // The weather is that of the defending city, or of the troop's home if there is no city.
    Fight fight{.fid = world.newId(),
                .troop = troop.tid,
                .attacker = attacker.id,
                .aname = attacker.unick,
                .dname = standing.name,
                .acid = home.cityid,
                .acn = home.cname,
                .attackingOfficers = troop.officers,
                .defendingOfficers = standing.officers,
                .defence = standing.contingents,
                .map = troop.mid,
                .cell = troop.cell,
                .weather = (standing.city ? *standing.city : home).weather,
                .stime = now(),
                .officers = fightOfficers(attacker, troop.officers, true)};
    if (standing.player) {
        // Against militia the defender keeps its default, and so does solo.
        fight.defender = standing.player->id;
        fight.solo = attacker.standIn || standing.player->standIn;
        for (const Json::Value& officer : fightOfficers(*standing.player, standing.officers, false))
            fight.officers.append(officer);
    }
    if (troop.tat != Troop::Rob) fight.btype = Fight::Siege; // which to the game is any conquest
    // A city makes it a siege even if the troop came only to rob.
    if (standing.city) {
        fight.btype |= Fight::Siege;
        fight.dcid = standing.city->cityid;
        fight.dcn = standing.city->cname;
    }
    fight.battle.attacker = sideOf(&attacker, troop.officers, troop.army);
    fight.battle.defender = sideOf(standing.player, standing.officers, standing.units, standing.wall);
    deploy(rules.tables, fight.battle, !attacker.standIn);
    // Must follow deploy(), whose orders it looks at.
    holdAircraft(fight);
    // A fight with nobody to fight is due at once; playTurn() then ends it without playing a turn.
    fight.due = now() + (fight.over() ? 0 : Fight::TurnTime); // there may be nobody to fight

    troop.ts = Troop::Fighting;
    setOfficers(troop, Officer::Fighting);
    if (!fight.over()) // else its end follows at once
        for (int64_t side : {fight.attacker, fight.defender})
            if (Player* fighter = player(side)) tellOfBattle(*fighter);
    // The fight is moved away here, so nothing may read it afterwards.
    world.fights.emplace(fight.fid, std::move(fight));
}

// Asking again for a battle that is still open gives back the running fight. A new one needs the
// battle's records, a capital and its quest among the player's tasks; otherwise the answer is
// null.
Fight* Game::openQuestFight(Player& player, int32_t battle) {
    for (auto& [id, fight] : world.fights)
        if (fight.quest && fight.quest == battle && fight.attacker == player.id) return &fight;
    const GameBattle* record = rules.tables.GetGameBattleByID(battle);
    const GameCampaignTroop* troops = rules.tables.GetGameCampaignTroop(battle);
    const City* home = city(player, player.uccid);
    if (!record || !troops || !home || !std::ranges::count(player.tasks, record->task)) return nullptr;

    // It has neither troop nor defender id. The fight is placed at the capital's cell, though
    // nothing there takes part.
    Fight fight{.fid = world.newId(),
                .attacker = player.id,
                .aname = player.unick,
                .dname = troops->name,
                .map = home->map,
                .cell = home->cell,
                .quest = battle,
                .btype = Fight::Campaign | (troops->isForACity() ? Fight::Siege : Fight::Raid),
                .weather = fight::weather::ofCampaign(battle),
                .stime = now(),
                .due = now() + Fight::TurnTime,
                .battle = fight::campaignBattle(rules.tables, *troops)};
    deploy(rules.tables, fight.battle);
    tell(player, Notice::NewIntelligence);
    return &world.fights.emplace(fight.fid, std::move(fight)).first->second;
}

// The first turn may decide a battle, and after its end healing has another price: who is there hears of both
// at once. The news also waits for his next heartbeat, as his line may be dead. It overtakes no lost city:
// the game looks at those it has then, and should know before that one of them fell.
void Game::tellOfBattle(Player& fighter) {
    // Milliseconds: whoever was last seen a minute ago or more counts as away and gets just the
    // waiting notice.
    constexpr int64_t Silence = 60'000;
    tell(fighter, Notice::NewIntelligence);
    const bool isThere = now() - fighter.lastSeen.time < Silence;
    const bool hasLostACity = std::ranges::any_of(fighter.notices, [](const Notice& news) {
        return news.mt == Notice::CityLost || news.mt == Notice::GameOver;
    });
    if (!isThere || hasLostACity) return;
    Json::Value news;
    news["stime"] = Json::Int64(now());
    news["ml"] = toJson(std::vector<Notice>{{Notice::NewIntelligence}});
    outbox.push_back({fighter.id, Channel::Game, cmd::Ping, news});
}

// A side of 0, as with militia or a quest battle, gets nothing.
void Game::tellBothSides(const Fight& fight, int32_t command, const Json::Value& body) {
    for (int64_t side : {fight.attacker, fight.defender})
        if (side) outbox.push_back({side, Channel::Fight, command, body});
}

void Game::playTurn(Fight& fight) {
    // Catches fights that were over when they opened.
    if (fight.over()) return endFight(fight.fid);
    const Turninfo turn = fight::playTurn(rules.tables, fight.battle);
    // A launch is an order for a single turn; left standing, it would be given again on the next.
    for (int slot = 0; slot < fight::FieldSlots; ++slot) // once is enough
        if (fight.battle.at(slot).order == Local_Slot_Data::Launch)
            fight.battle.order(slot, Local_Slot_Data::Advance);
    // After the turn, because the armies have moved and may now be close enough. The released
    // aircraft then show up in the standing orders sent below.
    releaseAircraft(fight);
    fight.turns.append(recordedTurnShape(fight, turn));
    fight.due = now() + Fight::TurnTime;

    Json::Value body = turnShape(turn);
    body["fid"] = Json::Int64(fight.fid);
    body["cturn"] = turn.turn;
    body["ctime"] = Json::Int64(now());
    // Both get the same body but for coslot, which is overwritten for each side before its copy is
    // sent.
    for (int64_t side : {fight.attacker, fight.defender}) {
        if (!side) continue;
        body["coslot"] = standingOrders(fight, side == fight.attacker); // for the turn that begins
        outbox.push_back({side, Channel::Fight, cmd::FinishFightStep, body});
    }
    // Comes after the messages, so that both see the last turn before the end. endFight() removes
    // the fight from the world, so the reference is dead afterwards.
    if (fight.over()) endFight(fight.fid);
}

void Game::endFight(int64_t id) {
    // Taken out of the world first: whatever runs during the settling no longer finds a fight on
    // this cell.
    const Fight fight = std::move(world.fights.extract(id).mapped());
    Json::Value end;
    end["reportid"] = Json::Int64(id);
    tellBothSides(fight, cmd::EndFight, end);

    // Looks up the city anew at each call, because it is asked once before the settling and once
    // after, when the city may have another owner.
    const auto support = [&] { // of a city that is taken, too
        City* city = cityAt(fight.map, fight.cell);
        if (city) rules.produce(*player(city->owner), *city, now());
        return city ? city->psupport : 0;
    };
    Json::Value report = fightReport(fight);
    report["etime"] = Json::Int64(now());
    // Quest battles leave here, before anything that deals with troops, wounded or conquest.
    if (fight.quest) return endQuestFight(fight, report);
    report["gt"] = gridType(fight.map, fight.cell);
    report["fips"] = support();
    // Experience and the helpers' honour come before settleFight(), which may disband the very
    // troops by which helpers are found.
    for (bool attacker : {true, false}) learnFrom(fight, attacker);
    honourHelpers(fight);
    const std::vector<Contingent> fallen = fallenDefenders(fight);
    const auto troop = world.troops.find(fight.troop);
    // Remembered now, as the troop may no longer exist when the reports are written.
    const bool hasHome = troop != world.troops.end(), conquest = hasHome && troop->second.tat != Troop::Rob;
    if (hasHome) bringHome(byUnit(fight.battle.attacker, &Local_Slot_Data::losses), troop->second.cid);
    // A set, so a player with several troops there gets one report. It may hold 0 for militia,
    // which finds no player further down.
    std::set<int64_t> involved{fight.attacker, fight.defender};
    // Wounded and salvage must be booked while guests and city are still there. Steel salvaged for
    // a city that then falls passes to the victor with its stores. Free weapons match neither
    // branch and leave nothing behind.
    for (const auto& [id, units] : fallen)
        if (const auto guest = world.troops.find(id); guest != world.troops.end()) {
            involved.insert(guest->second.player);
            bringHome(units, guest->second.cid);
        } else if (id == Contingent::OwnMen) {
            bringHome(units, fight.dcid);
        }
    const Spoils spoils = settleFight(fight, fallen);
    breakCamps();
    // If support was 40 and the city fell, the new owner's 100 would look like a gain; the smaller
    // value keeps it at 40.
    report["ffps"] = std::min(report["fips"].asInt(), support()); // its new owner begins with 100
    put(spoils.loot, report);
    file(id, report);

    // -1 stands for a fight that neither side won.
    const int64_t winner = fight.won() ? fight.attacker : fight.lost() ? fight.defender : -1;
    for (int64_t side : involved)
        if (Player* fought = player(side)) {
            // After a lost attack everyone on the defending side, helpers included, is named the
            // winner in his own report. The outcome of the conquest goes to the attacker's alone.
            remember(*fought,
                     {.uisi = fight.attacker,
                      .uicid = id,
                      .uitype = conquest ? Intel::ConquestReport : Intel::PlunderReport,
                      .uitar = fight.cell,
                      .uiwinner = fight.lost() && side != fight.attacker ? side : winner,
                      .emg = side == fight.attacker ? spoils.outcome : 0,
                      .ttype = gridType(fight.map, fight.cell)}); // his capital may now lie elsewhere
            tellOfBattle(*fought);
        }
}

// A victory finishes the battle's quest, whose reward the report tells.
void Game::endQuestFight(const Fight& fight, Json::Value report) {
    Player* fought = player(fight.attacker);
    const GameBattle* battle = rules.tables.GetGameBattleByID(fight.quest);
    const GameTask* task = battle ? rules.tables.GetGameTaskByID(battle->task) : nullptr;
    // If the player or the quest is gone, the battle ends without experience or report.
    if (!fought || !task) return;
    learnFrom(fight, true);
    // finishQuest() runs only after a victory, and if it refuses, the report shows no reward.
    const bool rewarded = fight.won() && finishQuest(*this, *fought, *task);
    const GameInfluence reward = rewarded ? rules.effects(task->Reward) : GameInfluence();
    put({double(reward.crop), double(reward.steel), double(reward.oil), double(reward.metal),
         double(reward.gold)},
        report);
    // An item without a number counts as one.
    if (reward.iitem) report["ilist"] = counts({{reward.iitem, std::max(1, reward.iinum)}}, "iindex", "inum");
    file(fight.fid, report);
    // A defeat names 0 as winner, since no player stood on the other side.
    remember(*fought, {.uisi = fought->id,
                       .uicid = fight.fid,
                       .uici = fight.quest,
                       .uitype = Intel::PlunderReport,
                       .uitar = fight.cell,
                       .uiwinner = fight.won()    ? fought->id
                                   : fight.lost() ? 0
                                                  : -1});
}

// A victory also brings skill points, the more the greater it is.
static void countDeeds(Player& player, const Fight& fight, bool attacker) {
    constexpr int PointsAVictory = 200;
    const bool againstPlayer = fight.attacker && fight.defender;
    const auto start = fight.startLine();
    int32_t destroyed = 0;
    // Counts the enemy's units lost between the first line-up and now, not the people in them.
    for (size_t slot = 0; slot < start.size(); ++slot)
        if (fight::attacks(int(slot)) != attacker)
            destroyed += start[slot].count - fight.battle.line()[slot].count;
    // Counted whether he won or lost; everything after the next check is for the winner alone.
    player.did(Deed::EnemyDestroyed, destroyed);
    if (againstPlayer) player.did(Deed::PlayersUnitDestroyed, destroyed);
    if (!(attacker ? fight.won() : fight.lost())) return;
    player.did(Deed::BattleWon);
    if (againstPlayer) player.did(Deed::PlayerBeaten);
    // With 40 units destroyed he gets 240 points, but a victory without a kill brings none.
    if (destroyed) player.uacp += PointsAVictory + destroyed;
}

// What the game's result screen tells him.
void Game::learnFrom(const Fight& fight, bool attacker) {
    // A defender of 0 finds no player, so nobody learns for the militia.
    Player* fought = player(attacker ? fight.attacker : fight.defender);
    if (!fought) return;
    const fight::Experience earned = earnedBy(*this, *fought, fight, attacker);
    add(fought->honer, earned.player);
    // Gathered first, so that the experience is divided by the officers who are still there: 100
    // among three gives 33 each. With none the loop doesn't run and nothing is divided by zero.
    std::vector<Officer*> officers;
    for (int64_t id : attacker ? fight.attackingOfficers : fight.defendingOfficers)
        if (Officer* officer = fought->officer(id)) officers.push_back(officer);
    for (Officer* officer : officers) add(officer->oexp, earned.officers / std::ssize(officers));
    countDeeds(*fought, fight, attacker);
}

// Who camped there for the defender earns by his share of those who stood in the line.
void Game::honourHelpers(const Fight& fight) {
    int everybody = 0;
    std::map<int64_t, int> helpers;
    // Everyone in the defence goes into the total, own men and weapons too. Only troops of other
    // players count as helpers, and several of one player are added together.
    for (const Contingent& each : fight.defence) {
        const int people = rules.population(each.units);
        everybody += people;
        if (const auto troop = world.troops.find(each.troop);
            troop != world.troops.end() && troop->second.player != fight.defender)
            helpers[troop->second.player] += people;
    }
    // With 300 of 1200 people and 800 experience, a helper earns 200. The experience is worked out
    // with his own title. People above zero also mean that everybody isn't zero.
    for (const auto& [id, people] : helpers)
        if (Player* helper = player(id); helper && people)
            add(helper->honer, earnedBy(*this, *helper, fight, false).player * people / everybody);
}

// A fifth of the fallen as wounded, and more with hospitals. A weapon of the wall is only a wreck.
void Game::bringHome(const Counts& fallen, int64_t city) {
    const auto found = world.cities.find(city);
    // A home that is gone gets neither wounded nor steel.
    if (found == world.cities.end()) return;
    City& home = found->second;
    const Player& owner = *player(home.owner);
    rules.produce(owner, home, now());
    const Rules::Effect saved = &GameInfluence::ihwar;
    const formulas::Household house = rules.household(owner, home);
    // Starts at 20 and adds what buildings and famous cities bring; the sum is capped at 100 where
    // it is used, so no more can be saved than fell.
    const int64_t percent = 20 + formulas::ofBuildings(rules.tables, house.techs, saved) +
                            formulas::ofFamousCities(rules.tables, house.famousCities, saved);
    const int64_t salvaged = // percent of their steel
        formulas::ofBuildings(rules.tables, house.techs, &GameInfluence::wdrec);
    // Remainders are dropped: at 35 percent, 50 fallen give 17 wounded, and at 20 percent, 4 give
    // none and make no entry.
    for (const auto& [unit, count] : fallen) {
        if (const int32_t wounded = int32_t(count * std::min<int64_t>(percent, 100) / 100);
            wounded && !rules.isWeapon(unit))
            home.wounded[unit] += wounded;
        // Counts for any kind that cost steel, not just for weapons. Ten units of 200 steel at 10
        // percent bring back 200, and without such buildings nothing.
        if (const GameArmy* wreck = rules.tables.GetGameArmyByID(unit))
            home.stock.steel += double(count) * wreck->bcsteel * salvaged / 100;
    }
}

// The fallen are struck off, and the troop takes what it came for or goes home.
Game::Spoils Game::settleFight(const Fight& fight, const std::vector<Contingent>& fallen) {
    // The dead go first, so that a conquest turns out only the survivors of the guests.
    takeLosses(fight, fallen);
    const auto found = world.troops.find(fight.troop);
    if (found == world.troops.end()) return {}; // its home fell meanwhile
    Troop& troop = found->second;
    // Replaces the army by what is left in the battle. It has to come before conquered(), where
    // plunder() reckons what the troop can carry.
    troop.army = byUnit(fight.battle.attacker, &Local_Slot_Data::count);
    if (fight.won()) return conquered(troop);
    // A beaten troop is dissolved; if neither side won, it goes home with what it has left.
    if (fight.lost())
        disband(troop.tid);
    else
        sendHome(troop);
    return {};
}

} // namespace server
