/*
 * Declares the calls that play the introduction's parts and the callbacks for the name, the user
 * and the fight.
 */
#pragma once

#include "game/ui/Single.h"

#include <string>

// The introduction of a new player.
class UI_NewUser : public Single<UI_NewUser> {
public:
    void playnewuser();
    void playact3();
    void playNextTalk();
    void checkNameCallback(bool taken);
    void newUserCallback(bool success);
    void fightEnd();
    void closemenu();

    bool isIdle = true;
    int side = 0;
    std::string nick;
};
