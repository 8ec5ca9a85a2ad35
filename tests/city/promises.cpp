/*
 * Checks that the numbers in the texts of skills, policies, technologies, items and buildings come
 * true, at the server and in the game. promisesOf turns a text into named amounts, figures holds
 * for each name how to measure it on either side, and keeps measures before and after a thing is
 * given and compares the gains. The fixture sets up one player with two cities. Every change is
 * made in the server's world first and then fetched by hear(), since the game's figures are out of
 * date until then. Some of them are read from screens through the global played, which the fixture
 * sets.
 */
#include "support/OfficerPlayer.h"

#include "engine/engine.h"
#include "game/data/ResourceDataUtil.h"
#include "game/data/RuleInputs.h"
#include "game/data/UserOfficer.h"
#include "game/data/formulas/shops.h"
#include "game/data/formulas/works.h"
#include "game/net/CMainLoop.h"
#include "game/ui/city/army/UI_Garrison.h"
#include "game/ui/city/techCenterMenu.h"
#include "game/ui/figures/officer.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/marching.h"
#include "server/commands/Groups.h"
#include "server/world/Officers.h"

#include <cmath>
#include <gtest/gtest.h>
#include <ranges>
#include <regex>

// What the text of a thing promises is what the game reckons with, and what the server does.
using namespace server;

namespace {

// The last two digits of a unit's id are its faction, so these belong to faction 1 and Riflemen +
// 1 belongs to another.
constexpr int Riflemen = 30101, LightTanks = 30401, HeavyTanks = 30601, Fighters = 30901;
const formulas::Force column{{Riflemen, 5000}}, tanks{{LightTanks, 1000}}, wing{{Fighters, 1000}};
// The length doesn't matter, as oil is only compared with itself over the same way.
const formulas::Way way{1e6F, 1e6F};
constexpr int64_t Work = 77;     // a timer
constexpr int32_t Dear = 200113; // an item

// -- What the server does

struct World {
    // These refer to the server's live state, so a figure may change what it measures. done() puts
    // the player and the city back afterwards, but nothing else of the game.
    Game& game;
    Player& player;
    City& city;

    // The fixture enlists its officer last, and the tests change this same one. There must be at
    // least one officer.
    Officer& officer() const { return player.officers.back(); }
    formulas::CityEconomy economy() const { return game.rules.economy(player, city); }
    // Only describes a troop and doesn't enter it into the world. It stands on the city's own cell
    // to conquer, and callers change the cell or the task where they need another.
    Troop troop(const formulas::Force& army) const {
        return {.player = player.id,
                .cid = city.cityid,
                .officers = {officer().offiid},
                .mid = city.map,
                .cell = city.cell,
                .tat = Troop::Conquer,
                .army = {army.begin(), army.end()}};
    }
    Game::Costs march(const formulas::Force& army) const {
        // The target is always equally far off, so two marches of the same army differ only by
        // what speeds them up or saves supplies.
        return game.costs(troop(army), {city.cell, city.cell + 40 * Terrain::Side});
    }
    int canTrain() const {
        // Counts the units of the player's faction whose needs are met, so opening one more raises
        // the number by exactly 1.
        return int(std::ranges::count_if(tables().All<GameArmy>(), [&](const auto& unit) {
            return unit.first % 100 == player.faction && game.rules.meets(player, city, unit.second.adep);
        }));
    }
};

// The time of a march falls with the root of its speed.
double speed(const Game::Costs& march) { return std::pow(1e9 / double(march.time), 2); }

// The player has two, whose lands meet.
City& otherCity(Game& game, const Player& player, const City& city) {
    const std::vector<City*> both = game.cities(player);
    // The comparison serves as the index: if the city is the first, true picks place 1, otherwise
    // false picks place 0. The city must be a reference into the game, as addresses are compared.
    return *both[both[0] == &city];
}

// An army of a fight that the player begins, all of which falls, and what comes home of a hundred. The
// weakest show best what a percent is worth, as the game reckons in whole numbers.
struct Fallen {
    Local_Slot_Data army;
    double wounded = 0, steel = 0;

    // Opens a fight, declares the whole first slot fallen, ends the fight and sees what the city
    // has gained. The troop and the fight go through the real world of the server, so all bonuses
    // of the player take part.
    explicit Fallen(const World& world, const formulas::Force& force = tanks) {
        auto& [game, player, city] = world;
        Troop& troop = game.world.troops[1] = world.troop(force);
        troop.tid = 1;
        troop.cell += 3 * Terrain::Side;
        game.openFight(troop);
        // The fight with the highest key is taken as the one just opened.
        Fight& fight = game.world.fights.rbegin()->second;
        Local_Slot_Data& slot = fight.battle.attacker.slots[0];
        // A copy, because the slot is emptied below and belongs to the fight, which is over when
        // the shares are worked out.
        army = slot;
        // Moves the count into the losses in one go and leaves nobody standing.
        slot.losses = std::exchange(slot.count, 0);
        const double before = city.stock.steel;
        game.endFight(fight.fid);
        wounded = 100.0 * city.wounded[army.army] / army.count;
        // The steel that came home as a percentage of what the fallen had cost. If a unit costs
        // 200 and 1000 fall, 20,000 more in the store gives 100 * 20,000 / 1000 / 200 = 10.
        steel = 100 * (city.stock.steel - before) / army.count / tables().GetGameArmyByID(army.army)->bcsteel;
    }
};

// How much more a skill makes riflemen destroy, and for how many turns.
struct FirstTurns {
    double percent = 0;
    // Counters are added up over both battles. Without a skill the plain battle counts twice, with
    // one it counts once beside the skilled battle, so the gain between the two is just what the
    // skill adds.
    int attacks = 0, counters = 0;

    explicit FirstTurns(int skillOfOfficer) {
        // Plays thirty turns between equal sides and returns what the attacker destroyed in each.
        const auto destroyed = [&](int skill) {
            fight::Battle battle;
            battle.attacker.add(Riflemen, 1'000'000);
            battle.defender.add(Riflemen + 1, 1'000'000);
            battle.attacker.officer.skills = {skill};
            fight::drawUp(tables(), battle, {}, {});
            battle.at(fight::SideSlots).position = 0;
            std::vector<int> lost;
            for (int turn = 1; turn <= 30; ++turn) {
                // Both sides are filled up again before every turn, so a loss depends on the skill
                // and not on how many are left from earlier turns.
                for (int slot : {0, fight::SideSlots}) battle.at(slot).count = 1'000'000;
                const Turninfo played = fight::playTurn(tables(), battle);
                lost.push_back(1'000'000 - battle.at(fight::SideSlots).count);
                counters += std::ranges::count_if(played.actions, &ReplayArmyAction::counter);
            }
            return lost;
        };
        const auto plain = destroyed(0), skilled = destroyed(skillOfOfficer);
        // Only the first turn is compared, as the skill works from the start and ends after some
        // turns.
        percent = 100.0 * skilled[0] / plain[0] - 100;
        // Counts the turns in which more was destroyed than without the skill. One that lasts five
        // turns gives 5.
        for (size_t turn = 0; turn < plain.size(); ++turn) attacks += skilled[turn] > plain[turn];
    }
};

// -- What the game reckons with

const UserOfficer& officer() { return *store().GetUserOfficerByID(currentCity()->officerIdList.back()); }
formulas::Backing backing() { return backingOf(*currentCity(), {officer().id}); }
formulas::Backing betweenCities() {
    formulas::Backing all = backing();
    const std::vector<const UserCity*> cities = inputs::ownCities();
    // Adds the depots on the road between the first and the last city. The player has two, so
    // these are the ends of the march.
    all.depots = MarchRoad(cities.front()->cell(), cities.back()->cell(), true).depots();
    return all;
}
int canTrain() {
    return int(std::ranges::count_if(tables().All<GameArmy>(), [](const auto& unit) {
        return unit.first % 100 == self().getPlayerFaction() &&
               rules().traindependencecheck(unit.second.adep);
    }));
}
double harvest(size_t kind) {
    // The four goods come back in the order crop, steel, oil, metal, and kind is the place in it.
    int64_t goods[4];
    ResourceDataUtil::CalcResourceProduceRate(currentCity(), goods[0], goods[1], goods[2], goods[3]);
    return double(goods[kind]);
}

// It never says how many troops may be out, only whether one more may.
double troopsAllowed() {
    auto& out = store().GetCurrentCity()->troopIdList;
    // The list is emptied first, so the count starts from nothing whatever troops are out.
    const auto before = std::exchange(out, {});
    while (rules().checktroopmax()) out.push_back(std::ssize(out) + 1);
    const auto most = double(out.size());
    // The list belongs to the store and now holds made-up ids, so it must be put back before
    // anything else reads it.
    out = before;
    return most;
}

// Research runs among the player's timers and other work among the city's, so both lists are
// searched. The figure takes the finish with a minus sign, so an earlier end counts as more.
int64_t finishOfWork() {
    for (const auto& timers : {currentCity()->timerList, self().timerList})
        for (const _timer& timer : timers)
            if (timer.id == Work) return timer.finish;
    return 0;
}

// -- Both. More is better: a time or a price counts by its inverse.

struct Figure {
    // Both functions give a number that grows when things get better. A time of 100 that falls to
    // 80 goes from 1/100 to 1/80, which is a gain of 25 percent.
    std::function<double(const World&)> server;
    std::function<double()> game; // none where it only tells what the server has reckoned
    // Percent compares by ratio, so any constant factor drops out. Plain takes the difference, so
    // both sides must use the unit of the promise.
    enum Kind { Percent, Plain } kind = Percent;
};

using Economy = formulas::CityEconomy;

// The server's figure is picked by a member of its economy and the game's by its place among five
// results. The two must name the same good.
Figure storage(Economy::Store Economy::*kind, size_t place) {
    return {[=](const World& w) { return (w.economy().*kind).room; },
            [=] {
                int64_t most[5];
                ResourceDataUtil::CalcCityMaxResource(currentCity(), most[0], most[1], most[2], most[3],
                                                      most[4]);
                return double(most[place]);
            },
            Figure::Plain};
}

Tour* played = nullptr; // for what only a screen tells
std::string onScreen(const std::string& place) {
    // The cast is to a reference, so a node that isn't a label throws instead of giving an empty
    // text.
    return dynamic_cast<eng::Label&>(*played->at(place)).text();
}

// What the screen of the technology centre sums up for these series.
std::function<double()> summary(const std::vector<int>& series) {
    return [=] {
        auto* screen = techCenterMenu::getInstance();
        // The screen is opened afresh for each reading, so it sums up the technologies as they are
        // now.
        screen->showmanagemenu(1);
        // Starts at 100 so that a bonus reads as a ratio: from 100 to 110 is a gain of 10 percent.
        // For Plain figures the 100 drops out of the difference.
        double percent = 100;
        for (int each : series)
            percent += std::stod(onScreen("TechCenter_1:10000/500/100/" + std::to_string(each)));
        screen->closemenu();
        return percent;
    };
}

Figure ofSkill(auto FirstTurns::*what) {
    // Both sides play the same battle. What differs is where the skill comes from: the server's
    // officer or the one the game knows.
    return {[=](const World& w) { return double(FirstTurns(w.officer().usefulSkill()).*what); },
            [=] { return double(FirstTurns(officer().getOfficerUsefulSkillID()).*what); }, Figure::Plain};
}

double sumOf(const auto& counts) {
    double sum = 0;
    for (const auto& [id, count] : counts) sum += count;
    return sum;
}

const std::map<std::string, Figure> figures{
    {"building",
     {[](const World& w) {
          // The factor only keeps the number handy and drops out of the percentage.
          return 1e6 / double(w.game.rules.buildTime(w.player, w.city, *tables().GetGameBuildingByID(10310)));
      },
      [] { return 1 / rules().countbuildtime(10310); }}},
    {"research",
     {[](const World& w) {
          return 1e6 /
                 double(w.game.rules.researchTime(w.player, w.city, *tables().GetGameBuildingByID(21705)));
      },
      [] { return 1 / rules().countreserchtime(21705); }}},
    {"training",
     {[](const World& w) {
          return 1e6 /
                 double(w.game.rules.trainTime(w.player, w.city, *tables().GetGameArmyByID(Riflemen), 100));
      },
      [] { return 1 / rules().counttraintime(Riflemen); }}},
    {"crop", {[](const World& w) { return w.economy().crop.hourly; }, [] { return harvest(0); }}},
    {"steel", {[](const World& w) { return w.economy().steel.hourly; }, [] { return harvest(1); }}},
    {"oil", {[](const World& w) { return w.economy().oil.hourly; }, [] { return harvest(2); }}},
    {"metal", {[](const World& w) { return w.economy().metal.hourly; }, [] { return harvest(3); }}},
    {"gold",
     {[](const World& w) {
          // Pay doesn't grow with the taxes, so left in it would distort the percentage. done()
          // brings the officers back.
          w.player.officers.clear(); // who are paid from it
          return w.economy().gold.hourly;
      },
      [] { return double(ResourceDataUtil::CalcCityTotalTaxes(currentCity())); }}},
    {"births",
     {[](const World& w) { return w.economy().growth; },
      [] { return double(rules().calculatePopulationAddtion()); }}},
    {"people an hour", // without the percent that each land adds
     {[](const World& w) {
          // Each land adds one percent to the growth, and dividing by that leaves the bare number:
          // with five lands the growth is divided by 1.05.
          const auto lands =
              std::ranges::count(w.game.world.lands | std::views::values, w.player.id, &Land::owner);
          return w.economy().growth / (1 + double(lands) / 100);
      },
      [] {
          return rules().economyOf(*currentCity()).growth /
                 (1 + rules().calculatepopulationadditionbywild() / 100.0);
      },
      Figure::Plain}},
    {"goods for a building",
     {[](const World& w) {
          // Goods that go 25% further mean a price divided by 1.25, so the inverse of the price
          // grows by those 25 percent.
          return 1 / w.game.rules.price(w.player, w.city, *tables().GetGameBuildingByID(10310)).steel;
      },
      [] { return 1.0 / rules().getBuildResourceCost(tables().GetGameBuildingByID(10310), ResSteel); }}},
    {"contribution",
     {[](const World& w) {
          // There is no such technology until the group has learned one, and then the reduction is
          // 0.
          const GameGroupTech* trade = w.game.rules.groupTech(w.player, help::ShopPrice);
          return 1.0 /
                 formulas::groupShopPrice(tables().GetGameItemByID(Dear)->sellpr, trade ? trade->spinf : 0);
      },
      [] { return 1.0 / rules().countgroupshopsellprice(Dear); }}},
    {"speed",
     {[](const World& w) { return speed(w.march(column)); },
      [] { return double(formulas::marchSpeed(tables(), backing(), column)); }}},
    {"air speed",
     {[](const World& w) { return speed(w.march(wing)); },
      [] { return double(formulas::marchSpeed(tables(), backing(), wing)); }}},
    {"speed between cities",
     {[](const World& w) {
          return speed(
              w.game.costs(w.troop(column), {w.city.cell, otherCity(w.game, w.player, w.city).cell}));
      },
      [] { return double(formulas::marchSpeed(tables(), betweenCities(), column)); }}},
    {"speed home from another city",
     {[](const World& w) {
          // The server reckons each direction by itself, while the game has one and the same
          // figure for both.
          return speed(
              w.game.costs(w.troop(column), {otherCity(w.game, w.player, w.city).cell, w.city.cell}));
      },
      [] { return double(formulas::marchSpeed(tables(), betweenCities(), column)); }}},
    {"road of a barrel",
     {[](const World& w) { return 1 / w.march(wing).oil; },
      [] { return 1 / double(formulas::marchOil(tables(), backing(), wing, way)); }}},
    {"days of a ration",
     {[](const World& w) { return 1 / w.march(column).crop; },
      [] { return 1 / double(formulas::marchCrop(tables(), backing(), column, 1e6F)); }}},
    {"load",
     {[](const World& w) { return double(w.game.capacity(w.troop(column))); },
      [] { return double(formulas::capacity(tables(), backing(), column)); }}},
    {"army",
     {[](const World& w) { return double(w.game.armyLimit(w.troop(column))); },
      [] { return double(formulas::armyLimit(tables(), backing())); }}},
    {"wall",
     {[](const World& w) { return double(w.game.rules.wallSpaceLeft(w.player, w.city)); },
      [] { return double(rules().CountCityMaxDefenceSpace()); }}},
    {"troops",
     {[](const World& w) { return double(w.game.rules.troopsOut(w.player, w.city)); }, troopsAllowed,
      Figure::Plain}},
    {"crews",
     {[](const World& w) { return double(formulas::worksAtOnce(Rules::policies(w.player))); },
      [] { return double(rules().GetCityBuildListNum()); }, Figure::Plain}},
    {"people",
     {[](const World& w) { return w.economy().room; },
      [] { return double(ResourceDataUtil::CalcCityMaxPopulation(currentCity())); }, Figure::Plain}},
    {"lands",
     {[](const World& w) { return w.game.rules.landLimit(w.player, w.game.world.cities); },
      [] { return double(rules().landLimit()); }, Figure::Plain}},
    {"guests",
     {[](const World& w) { return double(w.game.roomForGuests(w.city)); },
      [] {
          UI_Garrison::getInstance()->showmanagemenu();
          // The label reads as a number of guests and the room for them with a slash between, and
          // only the part behind the slash is wanted.
          const std::string share = onScreen("ui_garrison:41000/3000/300");
          UI_Garrison::getInstance()->closemenu();
          return std::stod(share.substr(share.find('/') + 1));
      },
      Figure::Plain}},
    {"held back",
     {[](const World& w) {
          // The same troop, but out to rob and standing on the city's cell, so the server names
          // the units that would defend the city against robbers.
          Troop robbers = w.troop(column);
          robbers.tat = Troop::Rob;
          return w.game.rules.population(w.game.defenders(robbers).units);
      },
      [] { return double(rules().CountCityAntiRobMaxArmy(currentCityId())); }, Figure::Plain}},
    {"crop storage", storage(&Economy::crop, 0)},
    {"steel storage", storage(&Economy::steel, 1)},
    {"oil storage", storage(&Economy::oil, 2)},
    {"metal storage", storage(&Economy::metal, 3)},
    {"gold storage", storage(&Economy::gold, 4)},
    {"attack", {[](const World& w) { return Fallen(w, column).army.attack; }, summary({203})}},
    {"armour", {[](const World& w) { return Fallen(w).army.armour; }, summary({204})}},
    {"range", {[](const World& w) { return Fallen(w, column).army.range; }, summary({205})}},
    {"hit points", {[](const World& w) { return Fallen(w, column).army.hitPoints; }, summary({216})}},
    {"wounded", {[](const World& w) { return Fallen(w).wounded; }, summary({210, 217}), Figure::Plain}},
    {"wrecks", {[](const World& w) { return Fallen(w).steel; }, summary({213}), Figure::Plain}},
    {"first attacks", ofSkill(&FirstTurns::percent)},
    {"turns of attack", ofSkill(&FirstTurns::attacks)},
    {"turns of defence", ofSkill(&FirstTurns::counters)},
    {"units to train",
     {[](const World& w) { return w.canTrain(); }, [] { return canTrain(); }, Figure::Plain}},
    {"nursed a day",
     {[](const World& w) {
          constexpr int64_t Day = 86400'000;
          w.city.wounded = {{Riflemen, 1000}};
          // Lets one whole day pass from the moment up to which the city has been counted. Of 1000
          // wounded, 900 left means 100 - 90 = 10 percent healed.
          w.game.rules.produce(w.player, w.city, w.city.counted + Day);
          return 100 - w.city.wounded[Riflemen] / 10.0;
      },
      {},
      Figure::Plain}},
    {"things",
     {[](const World& w) { return sumOf(w.player.items); }, [] { return sumOf(self().itemCounts); },
      Figure::Plain}},
    {"work done",
     {[](const World& w) { return -double(w.game.findWork(w.player, Work)->timer->tftime) / 1000; },
      [] { return -double(finishOfWork()) / 1000; }, Figure::Plain}},
    {"military",
     {[](const World& w) { return w.officer().milit + w.officer().amilit; },
      [] { return double(abilityOf(officer(), ::Ability::Military)); }, Figure::Plain}},
    {"wisdom",
     {[](const World& w) { return w.officer().wisdom + w.officer().awisdom; },
      [] { return double(abilityOf(officer(), ::Ability::Wisdom)); }, Figure::Plain}},
    {"supply",
     {[](const World& w) { return w.officer().rear + w.officer().arear; },
      [] { return double(abilityOf(officer(), ::Ability::Rear)); }, Figure::Plain}},
    {"crop in store",
     {[](const World& w) { return w.city.stock.crop; }, [] { return double(currentCity()->crop); },
      Figure::Plain}},
    {"steel in store",
     {[](const World& w) { return w.city.stock.steel; }, [] { return double(currentCity()->steel); },
      Figure::Plain}},
    {"oil in store",
     {[](const World& w) { return w.city.stock.oil; }, [] { return double(currentCity()->oil); },
      Figure::Plain}},
    {"metal in store",
     {[](const World& w) { return w.city.stock.metal; }, [] { return double(currentCity()->metal); },
      Figure::Plain}},
    {"gold in store",
     {[](const World& w) { return w.city.stock.gold; }, [] { return double(currentCity()->gold); },
      Figure::Plain}},
    {"goodwill",
     {[](const World& w) { return w.player.ofriend; }, [] { return double(self().getOfficerFriendShip()); },
      Figure::Plain}},
    {"diamonds",
     {[](const World& w) { return double(w.player.money()); }, [] { return double(self().getPlayerMoney()); },
      Figure::Plain}},
};

// Words of a promise, and what must grow by each number in them; one number may stand for several things.
struct Phrase {
    std::regex words;
    // The first name takes the first number, the second the second, and when the numbers run out
    // the last one serves for the rest.
    std::vector<std::string> grows;
    // For phrases without digits. Zero means that the amount is read from the text.
    double said = 0; // in words
};
// They are tried in this order and each is looked for once in a text. Case counts unless a phrase
// says otherwise, and this keeps "Attack" of the first turns apart from the plain "attack".
const Phrase phrases[] = {
    {std::regex("building and research are (\\d+)% faster", std::regex::icase), {"building", "research"}},
    {std::regex("training and research are (\\d+)% faster", std::regex::icase), {"training", "research"}},
    {std::regex("building is (\\d+)% faster", std::regex::icase), {"building"}},
    {std::regex("research is (\\d+)% faster", std::regex::icase), {"research"}},
    {std::regex("training is (\\d+)% faster", std::regex::icase), {"training"}},
    {std::regex("all works bring in (\\d+)% more"), {"crop", "steel", "oil", "metal"}},
    {std::regex("bring in (\\d+)% more crop"), {"crop"}},
    {std::regex("bring in (\\d+)% more steel and metal"), {"steel", "metal"}},
    {std::regex("bring in (\\d+)% more oil"), {"oil"}},
    {std::regex("bring in (\\d+)% more gold"), {"gold"}},
    {std::regex("(\\d+)% more from every ration"), {"days of a ration"}},
    {std::regex("(\\d+)% more road from every barrel"), {"road of a barrel"}},
    {std::regex("speed of aircraft \\+(\\d+)%"), {"air speed"}},
    {std::regex("speed (?:on the march |of all marches )?\\+(\\d+)%", std::regex::icase),
     {"speed", "air speed"}},
    {std::regex("carr(?:y|ies) (\\d+)% more"), {"load"}},
    {std::regex("armies may be (\\d+)% larger"), {"army"}},
    {std::regex("(\\d+)% more room on the wall"), {"wall"}},
    {std::regex("One more troop may be out"), {"troops"}, 1},
    {std::regex("One more building can go up"), {"crews"}, 1},
    {std::regex("Attack \\+(\\d+)% in the first (\\d+) turns"), {"first attacks", "turns of attack"}},
    {std::regex("strikes back when it is attacked in the first (\\d+) turns"), {"turns of defence"}},
    {std::regex("attack \\+(\\d+)%"), {"attack"}},
    {std::regex("armour \\+(\\d+)%"), {"armour"}},
    {std::regex("range \\+(\\d+)%"), {"range"}},
    {std::regex("hit points \\+(\\d+)%"), {"hit points"}},
    {std::regex("(\\d+)% more of the fallen come home as wounded"), {"wounded"}},
    {std::regex("(\\d+)% of their steel comes home"), {"wrecks"}},
    {std::regex("five minutes off"), {"work done"}, 5 * 60},
    {std::regex("fifteen minutes off"), {"work done"}, 15 * 60},
    {std::regex("an hour off"), {"work done"}, 3600},
    {std::regex("grow (\\d+)% faster"), {"births"}},
    {std::regex("goods go (\\d+)% further", std::regex::icase), {"goods for a building"}},
    {std::regex("build what the capital has (\\d+)% faster"), {"building"}},
    {std::regex("buys (\\d+)% more in the group shop"), {"contribution"}},
    {std::regex("train their soldiers (\\d+)% faster"), {"training"}},
    {std::regex("get (\\d+)% further on their oil"), {"road of a barrel"}},
    {std::regex("(\\d+) more people an hour"), {"people an hour"}},
    {std::regex("(\\d+)% of the wounded get back on their feet"), {"nursed a day"}},
    {std::regex("Opens the [A-Z]"), {"units to train"}, 1},
    {std::regex("Two items are inside"), {"things"}, 2 - 1}, // without the box
    {std::regex("two hours off"), {"work done"}, 2 * 3600},
    {std::regex("Military \\+ (\\d+)"), {"military"}},
    {std::regex("Wisdom \\+ (\\d+)"), {"wisdom"}},
    {std::regex("(?:Rear|Supply) \\+ (\\d+)"), {"supply"}},
    {std::regex("(\\d+) crop"), {"crop in store"}},
    {std::regex("(\\d+) steel"), {"steel in store"}},
    {std::regex("(\\d+) oil"), {"oil in store"}},
    {std::regex("(\\d+) metal"), {"metal in store"}},
    {std::regex("(\\d+) gold"), {"gold in store"}},
    {std::regex("Wins (\\d+) of their goodwill"), {"goodwill"}},
    {std::regex("worth (\\d+) earned diamonds"), {"diamonds"}},
};

struct Promise {
    std::string figure;
    double amount = 0;
    // Looked up by the name above, which must therefore be set first, and a name that isn't in
    // figures throws. A promise may also bring its own kind, as those from the table of buildings
    // do.
    Figure::Kind kind = figures.at(figure).kind;
};

// Every number of the text must be a promise that is known here.
std::vector<Promise> promisesOf(std::string text) {
    std::vector<Promise> all;
    for (const Phrase& phrase : phrases) {
        std::smatch found;
        if (!std::regex_search(text, found, phrase.words)) continue;
        // "Building and research are 10% faster" has one number, so both get 10. "Attack +10% in
        // the first 5 turns" has two, so the percentage gets 10 and the turns get 5.
        for (size_t i = 0; i < phrase.grows.size(); ++i)
            all.push_back({phrase.grows[i],
                           phrase.said ? phrase.said : std::stod(found[std::min(i + 1, found.size() - 1)])});
        // What was understood is cut out, so that no later phrase reads it again and the digits
        // left at the end are those nobody knows. The match points into the text, so it is of no
        // use after this line.
        text = found.prefix().str() + found.suffix().str();
    }
    EXPECT_FALSE(std::regex_search(text, std::regex("\\d"))) << "not looked after: " << text;
    return all;
}

struct Promises : testing::Test {
    Tour tour{{.speed = 1, .peopled = false}};
    // Set at the first visit to the server and kept, so it still means this city after another has
    // become the capital.
    int64_t home = 0; // the city that the game shows
    using Change = std::function<void(Game&, Player&, City&)>;

    Promises() {
        played = &tour;
        // The player must exist at the server before atServer can look her up by name.
        Client(tour.server).enter("Ada");
        atServer([](Game& game, Player& player, City& city) {
            game.moveCity(city, Game::Europe, game.landingPlace()); // newcomers march twice as fast
            const int32_t nearby = city.cell + 3;                   // their lands meet
            game.found(player, city.map, nearby, city.tpid, City::Town, "Dover");
            player.ptlist.clear();
            // A building's id is its series times 100 plus its level, so this raises all of them
            // to level 10.
            for (Building& building : city.blist) building.bid = building.series() * 100 + 10;
            for (int series : {103, 105, 107, 115, 116, 117, 118, 102, 102, 102, 102})
                city.blist.push_back({game.world.newId(), series * 100 + 10});
            city.armies = {{Riflemen, 5000}, {HeavyTanks, 1000}, {Fighters, 1000}};
            city.stock = {10'000, 10'000, 10'000, 10'000, 10'000};
            Officer made = newOfficer(game, player, 1, &Officer::milit);
            // With no abilities of his own the officer adds nothing that could hide or distort
            // what a skill or an item brings.
            made.milit = made.wisdom = made.rear = 0;
            enlist(player, city, made);
            city.mayorid = made.offiid;
        });
        // The game enters only now, so it starts from the world as it was changed above.
        tour.enterGame();
        // The lands around the city aren't among the sections that hear() refreshes, so the map is
        // fetched here.
        hub().DoRefreshMapInfo(Game::Europe, currentCity()->cell(), 0, true, then::Nothing);
        hear();
    }

    void atServer(const Change& call) {
        tour.server.with("Ada", [&](Game& game, Player& player) {
            // Only the first visit looks up the city, as a test may change uccid later.
            if (!home) home = player.uccid;
            call(game, player, *game.city(player, home));
        });
    }
    void hear() {
        using namespace section;
        // Asks for all that the figures of the game read from the city and the player. Something
        // new that they depend on must be added here, or the game is measured with old values.
        refreshCity(CityState | CityTimers | CityOfficers | Buildings | Armies | WildLands | Technologies |
                    PlayerTimers);
        // The answers need a little time to arrive.
        tour.run(0.3);
    }
    void change(const Change& call) {
        atServer(call);
        hear();
    }

    // Measuring changes nothing.
    double done(const std::string& name) {
        double value = 0;
        atServer([&](Game& game, Player& player, City& city) {
            // Copies both, since a figure may heal the wounded, clear the officers or end a fight
            // in the city it measures.
            const std::pair before(player, city);
            value = figures.at(name).server({game, player, city});
            std::tie(player, city) = before;
        });
        return value;
    }
    // A figure that only the server has gives 0 here, and keeps() doesn't compare it.
    double shown(const std::string& name) {
        const auto& game = figures.at(name).game;
        return game ? game() : 0;
    }

    void keeps(const std::string& thing, const std::vector<Promise>& promises,
               const std::function<void()>& give) {
        // Holds the value at the server and the one in the game for each promise, in the same
        // order.
        std::vector<std::pair<double, double>> before;
        for (const Promise& promise : promises)
            before.emplace_back(done(promise.figure), shown(promise.figure));
        // The thing must have reached both sides when this returns, so every caller ends it with
        // hear(), directly or through change().
        give();
        for (size_t i = 0; i < promises.size(); ++i) {
            const auto& [name, amount, kind] = promises[i];
            const Figure& figure = figures.at(name);
            const auto gain = [&](double now, double then) {
                // From 1/100 to 1/80 the ratio is 1.25 and the gain 25 percent. From 3 troops to 4
                // the plain gain is 1.
                return kind == Figure::Percent ? 100 * now / then - 100 : now - then;
            };
            // Leaves room for rounding to whole numbers, yet a plain promise of 1 that isn't kept
            // is off by 1 and fails.
            const double tolerance = 0.6;
            EXPECT_NEAR(gain(done(name), before[i].first), amount, tolerance)
                << thing << " at the server: " << name;
            if (!figure.game) continue;
            EXPECT_NEAR(gain(shown(name), before[i].second), amount, tolerance)
                << thing << " in the game: " << name;
        }
    }
};

} // namespace

TEST_F(Promises, OfOfficersSkillsInEveryGrade) {
    // The rank from which each grade of a skill counts, the first at rank 1 and the fifth at rank
    // 12.
    constexpr int Opens[] = {1, 2, 5, 8, 12};
    for (const auto& [id, skill] : tables().All<OfficerSkill>()) {
        // The officer gets the skill in its first grade, and the rank decides which grade is in
        // force. For grade 3 that is the id less 2 and rank 5, so the rise through the grades is
        // tested too.
        const auto learn = [&](int known, int rank) {
            change([=](Game&, Player& player, City&) {
                player.officers.back().skid = known;
                player.officers.back().lv = rank;
            });
        };
        // The first measurement needs an officer without a skill, or the one from the round before
        // would count in it.
        learn(0, 1);
        keeps(skill.name + " " + std::to_string(skill.sklv), promisesOf(skill.desc),
              [&, id = id] { learn(id - skill.sklv + 1, Opens[skill.sklv - 1]); });
    }
}

TEST_F(Promises, OfPolicies) {
    constexpr int Armistice = 13, OpenBorders = 15; // these two aren't offered
    for (const auto& [id, policy] : tables().All<GamePolicy>()) {
        if (id == Armistice || id == OpenBorders) continue;
        // The policy of the round before must be gone before the first measurement.
        change([](Game&, Player& player, City&) { player.ptlist.clear(); });
        keeps(policy.name, promisesOf(policy.desc), [&, id = id] {
            change([=](Game& game, Player& player, City&) { game.enact(player, id, 3600'000); });
        });
    }
}

TEST_F(Promises, OfTechnologiesInEveryLevel) {
    for (const auto& [id, technology] : tables().All<GameBuilding>()) {
        // Buildings and technologies share one table, and the technologies start at 20000.
        if (id < 20000) continue;
        change([](Game&, Player& player, City&) { player.techs.clear(); });
        std::vector<Promise> promises = promisesOf(technology.bdesc);
        // Such a text gives the number for a single level. At level 3 a promise of 5% must come to
        // 15%, and levels 1 to 3 are all learned. Otherwise the number is the whole effect, and
        // only the one level is put in.
        const bool addsUp = technology.bdesc.find("with each level") != std::string::npos;
        for (Promise& promise : promises) promise.amount *= addsUp ? technology.blv : 1;
        keeps(technology.bname + " " + std::to_string(technology.blv), promises, [&, id = id] {
            change([=](Game&, Player& player, City&) {
                for (int level = addsUp ? id / 100 * 100 + 1 : id; level <= id; ++level)
                    player.techs.insert(level);
            });
        });
    }
}

TEST_F(Promises, OfItems) {
    enum { Equipment = 2, ForTraining = 11, ForResearch };
    for (const auto& [id, item] : tables().All<GameItem>()) {
        // A hundred are given and one is used. A box with two things inside then leaves 99 + 2 =
        // 101, which is the gain of 1 that its phrase expects.
        change([=](Game& game, Player& player, City& city) {
            player.items = {{id, 100}};
            Officer& officer = player.officers.back();
            // Takes off what an earlier round put on, together with the abilities it gave.
            officer.items.clear();
            officer.amilit = officer.awisdom = officer.arear = 0;
            // The work has ten hours to go, longer than any speed-up promised here, so the whole
            // of it can be taken off.
            Timer work{.timerid = Work, .tftime = game.now() + 36'000'000, .ttype = TimerBuild};
            if (item.type == ForTraining) work.ttype = TimerTrain;
            if (item.type == ForResearch) work.ttype = TimerResearch;
            work.tpara2 = city.cityid;
            player.ptlist.clear();
            // The work goes into exactly one of the two lists, so nothing from the round before
            // has its id.
            city.tlist.clear();
            (work.ttype == TimerResearch ? player.ptlist : city.tlist).push_back(work);
        });
        const std::vector<Promise> promises = promisesOf(item.desc);
        keeps(item.name, promises, [&, id = id] {
            // An item that promises nothing here isn't used at all.
            if (promises.empty()) return;
            // Speed-ups are aimed at the timer, equipment at the officer, and other items are
            // simply used in the city.
            if (promises[0].figure == "work done")
                hub().DoUseItem(id, then::Nothing, currentCityId(), 0, Work, 1, 1);
            else if (item.type == Equipment)
                hub().DoUseItem(id, then::ItemEquipped, currentCityId(), officer().id);
            else
                hub().DoUseItem(id, then::ItemUsed, currentCityId(), int64_t(0));
            tour.run(0.5);
            hear();
        });
    }
}

// They help the other cities with what the capital has, so this one isn't it.
TEST_F(Promises, OfGroupTechnologiesInEveryLevel) {
    change([](Game& game, Player& player, City& city) {
        City& capital = otherCity(game, player, city);
        // The capital gets the same buildings, since one of these technologies speeds up only what
        // the capital already has.
        capital.blist = city.blist;
        // Both sides must agree on the capital, so the game's own record is changed along with the
        // server's.
        self().capitalCityId = player.uccid = capital.cityid;
        groups::found(game, player, "Eagles");
    });
    // hear() refreshes only the city on show, so the buildings of the capital are fetched
    // separately.
    hub().DoRefreshData(section::CityState | section::Buildings, self().capitalCityId, then::Nothing, 0);
    tour.run(0.3);
    for (const auto& [id, technology] : tables().All<GameGroupTech>()) {
        if (std::set{help::Defence, help::Watch, help::Members}.contains(help::Series(technology.series)))
            continue; // not open yet, and for the group itself
        // Makes the given set the group's only technologies and brings the game up to date.
        const auto know = [&](std::set<int32_t> known) {
            atServer(
                [&](Game& game, Player& player, City&) { game.world.groups[player.clubid].techs = known; });
            // The game holds no group before the first fetch.
            if (self().heldClub) self().heldClub->finishedTechs.clear(); // a group forgets nothing
            hub().DoRefreshClubInfo(self().getPlayerClubID(), then::Nothing);
            hear();
        };
        // Starts each round from a group that knows nothing, so the gain belongs to the one
        // technology.
        know({});
        keeps(technology.name + " " + std::to_string(technology.lv), promisesOf(technology.desc),
              [&, id = id] { know({id}); });
    }
}

// Most of their texts have no numbers; the table has.
TEST_F(Promises, OfBuildingsInEveryLevel) {
    using I = GameInfluence;
    // Pairs each column of the table with the figure that must grow by it. A column of 0 promises
    // nothing.
    static const std::pair<int32_t I::*, const char*> effects[] = {
        {&I::mpeople, "people"},     {&I::mwres, "lands"},          {&I::mtroops, "troops"},
        {&I::moffunit, "army"},      {&I::matroop, "guests"},       {&I::mwdspace, "wall"},
        {&I::mdefunit, "held back"}, {&I::mcrop, "crop storage"},   {&I::msteel, "steel storage"},
        {&I::moil, "oil storage"},   {&I::mmetal, "metal storage"}, {&I::mgout, "gold storage"},
        {&I::cropi, "crop"},         {&I::steeli, "steel"},         {&I::oili, "oil"},
        {&I::metali, "metal"},
    };
    for (const auto& [id, building] : tables().All<GameBuilding>()) {
        if (id >= 20000) continue;
        // Replaces all buildings of this series by a single one of the given level. Level 0 is the
        // state before, so the gain is the whole effect of the level and not just the step from
        // the one below.
        const auto stand = [&](int level) {
            change([&](Game& game, Player&, City& city) {
                std::erase_if(city.blist,
                              [&](const Building& each) { return each.series() == building.series; });
                city.blist.push_back({game.world.newId(), building.series * 100 + level, 400, 600});
            });
        };
        std::vector<Promise> promises = promisesOf(building.bdesc);
        for (Promise& promise : promises) promise.amount *= building.blv; // "for each level"
        const I& has = *tables().GetGameInfluenceByID(building.iid);
        // The columns hold amounts and not percentages, so Plain overrides the kind of figures
        // such as "crop".
        for (const auto& [effect, figure] : effects)
            if (has.*effect) promises.push_back({figure, double(has.*effect), Figure::Plain});
        // This column is a percentage, so the figures keep their own kind, and it must hold in
        // both directions.
        for (const char* way : {"speed between cities", "speed home from another city"})
            if (has.mspeed) promises.push_back({way, double(has.mspeed)});
        // The column counts tenths, so 25 means 2.5 people an hour.
        if (has.pratea) promises.push_back({"people an hour", has.pratea / 10.0});
        stand(0);
        keeps(building.bname + " " + std::to_string(building.blv), promises, [&] { stand(building.blv); });
        if (has.mspeed) stand(0); // those of the others add to it
    }
}
