#pragma once

#include <array>
#include <boost/shared_ptr.hpp>
#include <cstdint>
#include <ctime>
#include <string>

// The player and the time of his log-in.
class GameContext {
public:
    // Who is logged in, as the protocol sees him. The game itself reads UserSelfInfo.
    struct Player {
        int64_t id = 0;
        int64_t number = 0;
        std::array<std::string, 19> texts;
    };

    static GameContext& GetInstance();

    boost::shared_ptr<Player> GetPlayer() const { return player; }
    void SetServerTime(const std::tm& time) { serverTime = time; }
    std::string GetServerTimestamp() const;  // "1944-06-06 06:30:00"
    std::string GetEncryptTimestamp() const; // the player's id, "-" and the same; "" without a player

    boost::shared_ptr<Player> player;

private:
    std::string timeText() const;

    std::tm serverTime{};
};
