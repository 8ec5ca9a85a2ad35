#pragma once
#include "server/world/Rules.h"
#include "server/world/Terrain.h"
#include "server/world/World.h"

#include <array>
#include <optional>

namespace server {

enum class Channel { Game, Fight, Chat }; // the connections of one player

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

    std::map<int64_t, std::string> addresses; // where players logged in from since this server started
    std::set<int64_t> chatting;               // players whose chat connection is open
    std::vector<Json::Value> worldLines;      // the last ones said to everybody

    // Lets everything happen that was due until now, in its order.
    void advance(int64_t now);
    int64_t now() const { return world.now; }

    Player* player(int64_t id);
    Player* playerNamed(const std::string& nick);
    Player& newPlayer(const std::string& nick, int32_t faction);

    City* city(const Player& owner, int64_t id); // only one's own; its stores are those of now
    std::vector<City*> cities(const Player& owner);
    City* cityAt(int32_t map, int32_t cell);
    City& found(Player& owner, int32_t map, int32_t cell, int32_t tpid, int32_t type,
                const std::string& name);
    void settle(City& city, int32_t map, int32_t cell); // with the cells around it that are nobody's
    void leaveLands(const City& city);
    void loseCity(Player& owner, City& city);

    const Terrain& terrain(int32_t map) const { return maps[map == Newcomers ? 0 : 1]; }
    Land* land(int32_t map, int32_t cell);
    Land& claim(int32_t map, int32_t cell, const City& city);
    int32_t gridType(int32_t map, int32_t cell);
    // What one player is to another: 0 nobody, 1 the same, 2 friend, 3 foe.
    int32_t colour(const Player& viewer, const Player* other) const;
    bool friendly(const Player& one, const Player* other) const;
    int32_t freePlace() const; // for a newcomer's city, -1 when the map is full

    static bool pay(City& city, const Goods& price);
    static bool payDiamonds(Player& player, int64_t price);
    void give(Player& player, City* city, const GameInfluence& reward);
    void giveItem(Player& player, int32_t item, int32_t count) { player.items[item] += count; }
    static bool takeItem(Player& player, int32_t item, int32_t count);

    Json::Value heartbeat(Player& player); // the time, and what waited to be told
    void tellTime(Player& player) { outbox.push_back({player.id, Channel::Game, 29, heartbeat(player)}); }
    // A state that lasts for days.
    Timer& setState(Player& player, Timer::States state, double days);
    static bool inState(const Player& player, Timer::States state);
    void tell(Player& player, Notice::Kind kind, int64_t value = 0, const std::string& text = "");
    void mail(Player& receiver, Mail mail);

    // Reports: server/world/Game_Reports.cpp
    void file(int64_t id, const Json::Value& report);
    const Json::Value* report(int64_t id) const;
    void remember(Player& player, Intel event); // in his history
    static void markRead(Player& player, int64_t report);
    void reportArrival(Player& owner, const Troop& troop, Intel::Kind kind); // with what it brings
    void reportPractice(Player& owner, const Practice& practice, int64_t officer, const Counts& found = {});

    // The time away: server/world/Game_Absence.cpp
    void see(Player& player); // he is here, and knows what he has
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
    void finish(Player& player, const Timer& timer);

    // Marches: server/Game_Marches.cpp
    struct Costs {
        int64_t time = 0;
        double crop = 0, oil = 0;
    };
    Costs costs(const Player& player, const City& city, const Counts& army,
                const std::vector<int32_t>& route) const;
    void march(Troop& troop, int32_t errand, std::vector<int32_t> route);
    void sendHome(Troop& troop);
    void disband(int64_t troop);

    // Fights: server/Game_Fights.cpp
    void playTurn(Fight& fight);
    void endFight(int64_t id);

    static constexpr int32_t Newcomers = 0, Europe = 1;

private:
    int64_t earliest() const; // of all that is due
    void happen(int64_t time);
    void finishTimers(City& city);
    void finishTimers(Player& player);
    void finishPractice(const Practice& practice);

    void arrive(Troop& troop);
    void arriveAtCity(Troop& troop, City& city, Player& owner);
    void spy(Troop& troop);
    void openFight(Troop& troop);
    void conquered(Troop& troop, const Fight& fight);
    Counts landArmy(const Player& attacker, int32_t map, int32_t cell) const;

    std::array<Terrain, 2> maps;
    std::map<int64_t, Json::Value> offlineReports; // from a player's log-in until he asks for his cities
};

} // namespace server
