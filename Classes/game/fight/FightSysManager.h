#pragma once

#include <cstdint>
#include <memory>

class FightLayer;
class FightReport;
class ReplayReport;
struct Turninfo;

// Which battle is on the screen. It starts it, shows the loading screen first, hands it what the server or
// the local engine sends, and runs it.
class FightSysManager {
public:
    enum Mode { NoFight, Normal, Quest, Simulated, Replaying = 5 };
    enum State { Idle, Loading, Running = 3 };

    static void StartNormalFight(int64_t fightId);
    static void StartQuest(int index);
    static void StartSimulateFight(std::shared_ptr<FightReport> report);
    static void StartReplay(std::shared_ptr<ReplayReport> report); // its frames are prepared

    static void HandleFightBeginResponse(std::shared_ptr<FightReport> report);
    static void HandleFinishFightStepResponse(Turninfo* turn);
    static void Mainloop(float dt);
    static bool showsFight(int64_t fightId);

    static void Exit();            // the battle's layer has left
    static void EndFromFightsys(); // the game restarts

    static void SetOpeningQuestFight(bool opening) { QuestFlag = opening; }
    static bool GetOpeningQuestFight() { return QuestFlag; }
    static void SetQuestIndex(int index) { QuestIndex = index; }
    static int GetQuestIndex() { return QuestIndex; }

    inline static Mode curmode = NoFight;
    inline static State curstate = Idle;
    inline static FightLayer* curFightlayer = nullptr;

private:
    static void start(Mode mode, FightLayer* layer);
    static void beginLoading();
    static void finishLoading();

    inline static float f_timer = 0; // of the loading
    inline static bool QuestFlag = false;
    inline static int QuestIndex = 0;
    inline static bool NeedChangeBGM = true;
};
