#pragma once

#include "game/ui/kit/Screen.h"

#include <deque>
#include <map>
#include <string>
#include <vector>

namespace quest {
struct Holdings;
}

// The player's quests: which are open and done, whether or not their screen shows, and that screen.
class UI_Quest : public Single<UI_Quest>, public Screen {
public:
    // -- The quests: UI_Quest_Judge.cpp

    // Of a day's task, being asked may change the state.
    bool isquestcomplete(int task);
    void questjudge(); // points at the rewards that wait
    void run();        // every second

    bool addquest(int task); // false when it is held or done already
    bool getTaskComplete(int task) const;
    void showreward(int task);
    void RefreshResourceByTask(int task); // the head-up display counts its reward in
    void switchToDoQuest(int) {}
    bool checkNewWild(int cell) const; // whether it lies beyond the current city's own cells

    enum Triggered { NoTrigger, Started, Refused, Held = 4, Finished };
    void triggertask(int kind);
    Triggered triggertask(int dep, int kind);

    // The tasks of a day, and those for days in a row.
    enum DayState { Taken, Open, RewardWaits };
    void SetDayTaskMap();
    int getDayTaskCP(int task) const;
    void SetDayTaskReward(int task);
    void SetLoginTaskToDefault();
    void SetPreLoginTaskToCP(int task); // those before it are taken

    std::vector<int> currentTasks, finishedTasks, battleTasks;
    std::map<int, int> dayTaskProgress; // a DayState each

    // -- The screen: UI_Quest.cpp

    void showquestlayout();
    void closequestlayout();
    bool isopenquestlayout() const; // and waits for its list
    void setquestlist();
    void renew(); // every second while open: how far the chosen one is by now
    void guidemode();
    void onRewarded(int task);
    void onRewardRefused(); // asks for the lists again

    // -- Weather, sound and news: UI_Quest_Effects.cpp

    void ShowWeatherEffect(); // over the city
    void playmusic(const std::string& name);
    void preloadmusic(const std::string& name);
    void stopmusic();
    void newIntelligenceAnimate(int cell); // an envelope flies from there to the panel of news

private:
    friend class Single<UI_Quest>;
    UI_Quest() : Screen("ui_renwu.json", 5000) {}
    void initcontrols() override { initmenu(); }

    quest::Holdings holdings() const;
    bool isComplete(int task, const quest::Holdings& held);
    std::string progressText(int task) const;

    void initmenu();
    void touchtitle(int kind);
    std::vector<int> tasksOfTab();
    void refreshtasklist();
    std::string stampOf(int task, const quest::Holdings& held);
    void show_detail(int rowTag);
    void SetTargetAmount(int task);
    void markTab(int kind);
    void collect();
    void leaveFinishedQuest(int task);
    void fight();

    void removeintelligence();

    int secondsUnjudged = 0;

    bool listPending = false;
    int tab = 0; // a quest::Kind
    std::vector<int> listed;
    int chosen = 0;
    Tabs tabs;
    Rows rows, rewards;

    eng::Weak<eng::Node> weather;
    int sound = 0;
    std::deque<eng::Weak<eng::Node>> envelopes; // oldest first
};
