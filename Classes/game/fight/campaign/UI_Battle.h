#pragma once

#include "game/ui/kit/PopUp.h"

struct GameBattle;
struct GameBattleArrow;

// One battle of the campaign: the briefing over its map, what the officers say, the start of the local
// battle, and the booking of its outcome. A story has no fight, and is done when its briefing is closed.
class UI_Battle : public PopUp<UI_Battle> {
public:
    static constexpr int LastBattle = -1;

    void beginbattle(int id);
    void closebattlelayout();
    void refresh() { closebattlelayout(); }
    bool battlelayoutopen() const { return isLoaded(); }

    void showDialogue(); // the next line; after the last the key point
    void showFightKeyPoint() const;
    void startbattlefight(); // also again, after a defeat
    void finishBattleFight(bool won);
    void showBattleEnding(); // after a victory, where the next battle follows at once
    void wingame(int = 0) {}
    void BattleNameAnimate(); // types the battle's name; the briefing doesn't by itself

    // The way in by the server's list of tasks.
    void openbattlelayout();
    bool isopenbattle() const { return opening; }
    void setnowbattleid(int id) { lastBattleId = id; }
    int getnowbattleid();

private:
    friend class Single<UI_Battle>;
    UI_Battle() : PopUp(&UI_Battle::closebattlelayout, "ui_battle.json", 25000) {}
    void initcontrols() override;
    const GameBattle* battle() const;
    void beginDialogue();
    void finishStory(const GameBattle& story);

    // -- UI_Battle_Briefing.cpp
    void playBriefing(const GameBattle& battle);
    eng::Node* scene() const; // behind the layout's widgets
    void BattleMapAnimate();
    void BattleLogoAnimate(const GameBattle& battle);
    void BattleTimeAnimate(const GameBattle& battle);
    void FightNameAnimate(const GameBattle& battle);
    void FightTargetAnimate(const GameBattle& battle);
    void BattleTopicAnimate(const GameBattle& battle, float start);
    void BattleArrowAnimate(float start);
    void drawArrow(const GameBattleArrow& arrow, float start);
    void showTarget();
    void showBattleComplete();

    enum { Cover = 3883, Target = 6, Shortcut = 5215 };
    int battleId = 0, lastBattleId = 0;
    size_t nextLine = 0;
    bool opening = false;
};
