#pragma once

#include "engine/scene/Node.h"
#include "game/ui/kit/Single.h"

#include <map>
#include <vector>

// Quests and the judge that finds them done.
class UI_Quest : public Single<UI_Quest> {
public:
    void showquestlayout();
    void closequestlayout();
    bool isopenquestlayout() const;
    void setquestlist();
    void SetPreLoginTaskToCP(int task);
    void SetLoginTaskToDefault();
    void SetDayTaskMap();
    bool isquestcomplete(int task) const;
    bool getTaskComplete(int task) const;
    bool checkNewWild(int cell) const;
    void addquest(int task);
    void showreward(int task);
    void guidemode();
    void run();
    void ShowWeatherEffect(); // over the city
    void stopmusic();

    std::vector<int> currentTasks, finishedTasks, battleTasks;
    std::map<int, int> dayTaskProgress;

private:
    eng::Weak<eng::Node> weather;
};
