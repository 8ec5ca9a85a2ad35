#pragma once

#include "game/ui/kit/Screen.h"
#include "game/ui/kit/TextBox.h"

#include <string>

// The introduction of a new player: a story, the choice of a side, a name, and the first battle.
class UI_NewUser : public Single<UI_NewUser>, public Screen {
public:
    void playnewuser();
    void playact3(); // also takes up an introduction that was interrupted before its battle
    void playNextTalk();
    void fightEnd();
    void closemenu();

    // the game server's answers
    void checkNameCallback(bool taken);
    void newUserCallback(bool success);

    bool isIdle = true;
    int side = 0; // 1 Allies, 2 Axis
    std::string nick;

private:
    friend class Single<UI_NewUser>;
    UI_NewUser() : Screen("ui_NewUser.json", 30000) {}
    void initcontrols() override;

    void playact2();
    void act2callback1();
    void act2callback2();
    void act2callback3();
    void act3Callback1();
    void playCloseGateEffect();
    void playSetName();
    void playFight();

    void showSides();
    void chooseSide(int chosen);
    void cancelSide();
    void confirmSide();
    void confirmName();
    void talk(const char* text, const std::string& speaker, const std::string& portrait);
    void generalTalks(const char* text);
    void adviserTalks(const char* text);

    bool playing = false;
    int act = 1;

    View story, scene;
    View figures[2], speeches[2]; // the side's figure and what it says
    View sides[2], sideQuestion, namePanel, nameCard, nameBox;
};

// Hears the box of the name. What was typed is read when a button asks for it.
class UI_NewUser_Delegate : public Single<UI_NewUser_Delegate>, public eng::EditBoxDelegate {};
