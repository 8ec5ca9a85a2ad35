#pragma once
#include "game/net/CommandId.h"
#include "server/world/Presence.h"
#include "server/world/Rules.h"
#include "server/world/Terrain.h"
#include "server/world/World.h"

#include <array>
#include <optional>

namespace server {

// The world as it moves: time, marches and fights. It knows no sockets; what it has to say unasked waits in
// the outbox for whoever runs it.
class Game {
public:
    Game(const QV7GameDataSys& tables, double speed);
    bool loadMaps();

    World world;
    const Rules rules;

    struct Push {
        int64_t player;
        Channel channel;
        int32_t command;
        Json::Value body;
    };
    std::vector<Push> outbox;

    Presence present;

    // Lets everything happen that was due until now, in its order.
    void advance(int64_t now);
    int64_t now() const { return world.now; }

    Player* player(int64_t id);
    Player* playerNamed(const std::string& nick);
    Player& newPlayer(const std::string& nick, int32_t faction);

    City* city(const Player& owner, int64_t id); // only one's own; its stores are those of now
    std::vector<City*> cities(const Player& owner);
    void countStores(const Player& owner); // in all of them, before their rates change
    City* cityAt(int32_t map, int32_t cell);
    City& found(Player& owner, int32_t map, int32_t cell, int32_t tpid, int32_t type,
                const std::string& name);
    Building headquartersOfBase(); // troops can't leave without one, and nobody builds it there
    void settle(City& city, int32_t map, int32_t cell); // with the cells around it that are nobody's
    void leaveLands(const City& city);
    void loseCity(Player& owner, City& city);

    const Terrain& terrain(int32_t map) const { return maps[map == Newcomers ? 0 : 1]; }
    Land* land(int32_t map, int32_t cell);
    // Whether marches can't cross the cell: it is blocked, or a pass that neither the player nor a friend
    // holds.
    bool isBarred(const Player& player, int32_t map, int32_t cell) const;
    Land& claim(int32_t map, int32_t cell, const City& city);
    int32_t gridType(int32_t map, int32_t cell);
    int32_t colour(const Player& viewer, const Player* other) const; // what one player is to another
    bool friendly(const Player& one, const Player* other) const;
    int32_t freePlace() const;    // for a newcomer's city, -1 when the map is full
    int32_t landingPlace() const; // the same in Europe, where the lands round it are weakly guarded

    static bool pay(City& city, const Goods& price);
    static bool payDiamonds(Player& player, int64_t price);
    void give(Player& player, City* city, const GameInfluence& reward);
    void giveItem(Player& player, int32_t item, int32_t count) { player.items[item] += count; }
    static bool takeItem(Player& player, int32_t item, int32_t count);

    Json::Value heartbeat(Player& player); // the time, and what waited to be told
    void tellTime(Player& player) {
        outbox.push_back({player.id, Channel::Game, cmd::Ping, heartbeat(player)});
    }
    void enact(Player& player, int32_t policy, int64_t time); // for milliseconds
    // A state that lasts for days.
    Timer& setState(Player& player, TimerStateKind state, double days);
    static bool inState(const Player& player, TimerStateKind state);
    void tell(Player& player, Notice::Kind kind, int64_t value = 0, const std::string& text = "");
    void mail(Player& receiver, Mail mail);

    // Reports: server/world/Game_Reports.cpp
    void file(int64_t id, const Json::Value& report);
    std::optional<Json::Value> report(int64_t id) const;
    bool mayRead(const Player& player, int64_t report) const;
    void showReport(const Player& speaker, const std::string& line); // when that is what the line does
    void remember(Player& player, Intel event);                      // in his history
    static void markRead(Player& player, int64_t report);
    void reportArrival(Player& owner, const Troop& troop, Intel::Kind kind); // with what it brings
    void reportPractice(Player& owner, const Practice& practice, int64_t officer, const Counts& found = {});

    // The time away: server/world/Game_Absence.cpp
    void see(Player& player);  // he is here, and knows what he has
    void hear(Player& player); // the same, unless he was attacked, of which only a heartbeat tells him
    void welcomeBack(Player& player);
    Json::Value takeOfflineReport(Player& player); // empty unless he has just come back after long

    // Building, training and research stand in different lists.
    struct Work {
        City* city; // where it happens or was paid, perhaps lost by now
        std::vector<Timer>* list;
        std::vector<Timer>::iterator timer;
    };
    std::optional<Work> findWork(Player& player, int64_t timer);
    void finishNow(Player& player, Work work);

    // Starts the first of a building's waiting orders when the building is free.
    void trainNext(City& city, int64_t building);
    void finish(City& city, const Timer& timer);

    // Marches: server/world/Game_Marches.cpp
    using Route = formulas::Route;
    struct Costs {
        int64_t time = 0;
        double crop = 0, oil = 0;
    };
    Costs costs(const Troop& troop, const Route& route);
    // Whether the lands of the player and his friends join two cities.
    bool linked(const Player& player, const City& from, const City& to);
    int64_t capacity(const Troop& troop);
    int32_t armyLimit(const Troop& troop);
    Route road(const Troop& troop, int32_t to) const; // empty when there is none
    // Makes a troop of a draft that names home, errand, army, officers and cargo. The army leaves the city;
    // nothing is checked or paid.
    Troop& setOut(Troop draft, Route route);
    void march(Troop& troop, int32_t errand, Route route);
    Player* threatened(const Troop& troop); // null when it comes to nobody as an enemy
    void sendHome(Troop& troop);
    void turnOut(Troop& camp);           // sends it home, and tells its player
    void join(Troop& troop, City& city); // and is no troop any more
    void disband(int64_t troop);
    std::vector<Troop*> campedAt(int32_t map, int32_t cell);
    // Who camps where he has no friends any more goes home, but nobody leaves a battle.
    void breakCamps();
    void rehome(const Player& owner, int64_t lostCity); // its troops, to the capital
    const Fight* fightAt(int32_t map, int32_t cell) const;
    Counts engaged(const City& city) const;  // of its own men, in a battle before its wall
    int64_t roomForGuests(const City& city); // in people

    // Wars, and who holds what: server/world/Game_Conquest.cpp
    struct Defenders {
        Player* player = nullptr; // null for those who hold a land that is nobody's
        City* city = nullptr;
        std::string name{};
        std::vector<Contingent> contingents{};
        Counts units{}, wall{};          // of them all
        std::vector<int64_t> officers{}; // of the player
    };
    Defenders defenders(const Troop& attacker); // of the cell that it stands on
    void takeLosses(const Fight& fight, const std::vector<Contingent>& fallen);
    struct Spoils {
        enum Outcome : int32_t { Raided, Taken, NotTaken };
        Goods loot{};
        Outcome outcome = Raided;
    };
    Spoils conquered(Troop& victor); // which then camps or goes home
    bool atWar(const Player& one, const Player& other) const { return colour(one, &other) == colour::Enemy; }
    static bool isNeutral(const Player& player);
    static bool isDeclared(const Player& player, const Player& enemy); // a war that is yet to begin
    void declareWar(Player& one, Player& other);
    void beginWar(Player& player, const Player& enemy);             // for this side
    const GameNpcCity* famousCity(int32_t map, int32_t cell) const; // that covers the cell
    int64_t holderOf(const GameNpcCity& city) const;                // a group, or 0
    bool inTruce(const GameNpcCity& city) const;
    const GameGridInfo* mineAt(const Land& land) const; // null where nothing is mined
    void collect(Land& land);                           // what its mine has yielded, into the capital
    void collect(const City& city);                     // the same from all its lands
    bool roomForLand(const Player& player) const;
    bool roomForCity(const Player& player, int32_t type);
    bool isSite(const Player& player, int32_t map, int32_t cell); // for a city or a base of his
    void moveCity(City& city, int32_t map, int32_t cell);         // its lands stay behind

    // Fights: server/world/Game_Fights.cpp
    void openFight(Troop& troop); // for the cell that it stands on
    // Or the one that he has left running. Null unless this battle of the campaign is his next.
    Fight* openQuestFight(Player& player, int32_t battle);
    void playTurn(Fight& fight);
    void endFight(int64_t id); // where it stands
    void tellBothSides(const Fight& fight, int32_t command, const Json::Value& body);

    static constexpr int32_t Newcomers = 0, Europe = 1;

private:
    int64_t earliest() const; // of all that is due
    void happen(int64_t time);
    void finishTimers(City& city);
    void finishTimers(Player& player);
    void finish(Player& player, const Timer& timer); // whose stores are counted
    void finishPractice(const Practice& practice);

    formulas::Backing backing(const Troop& troop);
    void setOfficers(const Troop& troop, Officer::State state);
    void arrive(Troop& troop);
    void arriveAtCity(Troop& troop, City& city, Player& owner);
    bool mayAttack(const Troop& troop);
    bool mayCamp(const Troop& troop);
    void camp(Troop& troop);
    void spy(Troop& troop);

    void tellOfBattle(Player& fighter);
    void learnFrom(const Fight& fight, bool attacker);
    void honourHelpers(const Fight& fight);
    void bringHome(const Counts& fallen, int64_t city);
    Spoils settleFight(const Fight& fight, const std::vector<Contingent>& fallen);
    void endQuestFight(const Fight& fight, Json::Value report);

    Counts militia(const Troop& attacker);
    bool hasRallied(const Stronghold& state) const;
    Goods plunder(Troop& troop);
    bool takeCity(Troop& troop, City& city);
    bool takeFamousCity(Troop& troop, const GameNpcCity& city);
    bool takeLand(Troop& troop);
    void giveFirstCity(Player& player);
    void promote(Player& player);

    std::array<Terrain, 2> maps;
    std::map<int64_t, Json::Value> offlineReports; // from a player's log-in until he asks for his cities
};

} // namespace server
