#pragma once

#include "game/fight/scene/BattleScreen.h"

#include <memory>

// A battle on the fight server. Each turn the player has some seconds for his orders; they are sent, and the
// answer's actions are played one after another. The other kinds of battle replace parts of this.
class FightLayer : public BattleScreen {
public:
    enum Phase { NoReport, Operation, Waiting, Received, Acting };
    enum EndState { Running, EndedByPlayer, EndedByEnemy, DefenderGone, AttackerGone, TurnLimit };

    static FightLayer* getInstance();

    void StartNewFight(int64_t id); // asks the server to open it
    void StartNewCampaignFight(int index);
    virtual void SetFightReport(std::shared_ptr<FightReport> opening) { report = std::move(opening); }
    virtual FightReport* GetFightReport() { return report.get(); }
    virtual void LoadAndSetup();
    virtual void EnterSystem();
    void refreshInformationNotExpectly(); // the server has told anew how the battle stands

    virtual void Run(float dt); // every tick
    virtual void SetAction(Turninfo* answer);
    void ReceiveDiamondend(int64_t payerId);
    virtual void showResult();
    virtual void exitSystem();

    void playSkillAnimationTest(int skill); // shows its panel, to look at

    static void setLabelNumber(View label, int value) { label.text(value); }
    int getMode() const { return withDefences; }
    bool attacking() const { return side == t_side::Attacker; }
    bool won() const { return endState == (attacking() ? DefenderGone : AttackerGone); }
    bool isOver() const; // at least its last turn has come
    bool skillIsActive(t_side of, int skill) const;
    bool receivedSkillIsActive(t_side of, int skill) const;

    int64_t fightId = 0;
    int turn = 0; // the one for which orders are given
    Phase phase = NoReport;
    EndState endState = Running;
    bool forcedEnd = false; // a restart ends it: nobody has won, and the game's data are gone

protected:
    static constexpr float Tick = 0.25f;
    static constexpr float Margin = 250; // between the lists and the line

    FightLayer() = default;

    // -- Building and leaving: FightLayer_Setup.cpp
    virtual void loadView();
    virtual void SetupNewFight(FightReport* opening);
    void takeSides(const FightReport& opening); // who fights, and for whom the player does
    void InitFightInfo(const std::vector<ReportArmyInfo>& now, const std::vector<ReportArmyInfo>& start);
    void InitFightInfoNoUI(const std::vector<ReportArmyInfo>& now, const std::vector<ReportArmyInfo>& start);
    void setInfo(const std::vector<ReportArmyInfo>& now) { line.setInfo(now); }
    void setAttackArmyImgTouchable(bool touchable);
    void setDefenceArmyImgTouchable(bool touchable);
    void setAtkCommandVisible(bool visible);
    void setDefCommandVisible(bool visible);
    void saveCurrentCommands() const;
    void setToInitialState();
    // Forgets the battle, takes it and its result off the screen, and shows the head-up display again.
    void leaveScreen();

    // -- The turn: FightLayer.cpp
    virtual void sendCommand();
    virtual void refreshCountdown();
    void refreshCountdownNoUI();
    void StartNewTurn();
    void announceActing();  // once, when the countdown has run out
    bool examineFightEnd(); // whether a side is gone
    int resultKind() const; // for UI_FightResult
    fight::Orders ownOrders() const { return line.ordersOf(side); }

    // -- Acting: FightLayer_Acting.cpp
    void playSkillAnimation();
    bool isDecided() const; // by the turn that is played
    void playDueActions();  // of one tick; after the last one it draws `actingEnd` forward
    void playAnimation();   // the next action
    void refreshInformation();

    // -- Orders: FightLayer_Orders.cpp
    virtual void TouchMainPanel(eng::Widget* sender, int event);
    virtual void TouchCommandPanel(View button);
    virtual void TouchPanelButton() { exitSystem(); }
    virtual void OnTouchTurnendBtn();
    void MoveShowNewTurn();
    void onOperationEnd();

    // -- Nothing happens at these.
    void TouchOfficerSlot() {}
    void InitArmyimageState() {}
    void ShowDestinations(int) {}
    void showWaiting(bool) {}

    std::shared_ptr<FightReport> report;
    t_side side = t_side::Attacker; // the player's
    bool withDefences = false;
    int64_t attackerId = 0, defenderId = 0; // players, 0 for nobody
    bool solo = false;                      // only one of them gives orders
    int weather = 0;

    // Seconds of the wall clock.
    int64_t operationEnd = 0, nextOperationEnd = 0, actingEnd = 0;
    int secondsLeft = -1;
    bool secondsChanged = false;
    Turninfo lastTurn; // with the actions as they are played

private:
    using Skills = std::array<std::vector<fightSkill>, 2>; // by side

    bool betweenPlayers() const { return attackerId && defenderId; }
    // Who waits for nobody's orders may end a turn early.
    bool hasTwoCommanders() const {
        return betweenPlayers() && !solo && line.anyToCommand(t_side::Attacker) &&
               line.anyToCommand(t_side::Defender);
    }
    void takeTimes(const FightReport& opening);
    void fillLine(const std::vector<ReportArmyInfo>& now, const std::vector<ReportArmyInfo>& start);
    bool showsWall() const;
    void offerDiamondEnd();
    void refreshDiamondendCost();
    void TouchDiamondEndBtn(View button);
    void giveUpDiamondEnd();

    void initializeReceived();
    void takeSkills(const std::vector<int>& inForce);
    void reopenIfOverdue();
    void beginActing();
    void endActing();

    void TouchArmyImage(int slot);
    void TouchLeftArmyButton(int row);
    void TouchRightArmyButton(int row);
    void GetAttackTargetSlot(int slot, int command);
    void SetMutableBG(int slot, bool own) {
        own ? armies.markPicked(slot) : armies.figure(slot).outline(false);
    }
    void RemoveAllMutableBG() { armies.removeOutlines(); }
    void markPicked();
    void showPickedTrail();

    int selected = fight::NoSlot;
    bool endedEarly = false; // this turn, with the button
    float dragFrom = 0;
    int diamondEndCost = 0;
    int64_t reopenFrom = 0;    // not sooner is the server asked again
    int64_t diamondEndDue = 0; // while its answer is awaited

    size_t nextAction = 0;
    float stepTimer = 0;
    Skills activeSkills, receivedSkills;
    std::vector<fightSkill> newSkills, expiredSkills;
};
