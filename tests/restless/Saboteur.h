#pragma once

#include "game/net/BaseResponse.h"
#include "support/Tour.h"

#include <random>

// Stands between the servers and the game while he lives. He spoils every third answer, and now and then lets
// an old one come again, when its screen has long closed.
class Saboteur {
public:
    Saboteur(Tour& tour, unsigned seed);
    ~Saboteur() { tour.afterFrame = nullptr; }

    std::string tally() const; // of the spoiled answers, by server

private:
    using Answer = boost::shared_ptr<BaseResponse>;
    struct Line {
        std::vector<Answer> past;
        int spoiled = 0;
    };

    template<class Presenter> void handOver(Presenter& presenter);
    Answer spoiled(const BaseResponse& answer);
    void spoil(Json::Value& holder);
    void inflate(Json::Value& holder, const Json::Value& extreme);
    Json::Value oddValue();
    size_t roll(size_t sides) { return dice() % sides; }

    Tour& tour;
    std::mt19937 dice;
    Line game, fight, chat;
};
