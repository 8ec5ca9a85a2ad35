#pragma once

#include "server/world/Records.h"
#include "support/IntelPlayer.h"

// A small war in the server's world around the player "Ada", who has a neighbour "Bob" and a second city.
class Theatre : public IntelPlayer {
public:
    static constexpr int Riflemen = 30101, Tanks = 30501, Scouts = 30701;

    struct March {
        int32_t errand;
        int32_t target;
        server::Counts army{{Riflemen, 200}};
        int officers = 1;
        server::Goods cargo{};
        double seconds = 600;
        std::string commander = "Ada";
    };

    explicit Theatre(Tour& tour);

    // -- What happens in the world. Each lets the game hear of it.
    int64_t send(const March& march); // the troop's id
    void arrive(int64_t troop);
    void fightOut();                 // all running battles
    void happen(const March& march); // sets out, arrives, fights, and comes home
    void practise(int hours, bool toTheEnd);
    void tellNews();
    int32_t wildLand(int number) const { return wild.at(size_t(number)); }

    int32_t home = 0, secondCity = 0, bobsCity = 0; // cells

private:
    std::vector<int32_t> wild;
};
