#pragma once

#include "support/Shopper.h"

#include "game/ui/dialogs/UI_Warning.h"

#include <gmock/gmock.h>

using server::City, server::Game, server::Player;

// A new player in the game, against the local server.
class Shopping : public testing::Test {
protected:
    Shopping() { tour.enterGame(); }

    Player onServer() {
        Player copy;
        tour.server.with("Ada", [&](Game&, Player& player) { copy = player; });
        return copy;
    }
    // Back from there, he puts away the report of his absence.
    void stayAway(int days) {
        tour.leave(days * 86400);
        tour.opens("ui_denglubaogao");
        ada.close();
    }

    Tour tour{{.home = "", .pictures = "", .speed = 1}};
    Shopper ada{tour};
};
