#pragma once

#include "game/ui/kit/Screen.h"

#include <string>
#include <vector>

struct GameEvent;
struct GameEventTask;

// Events with their tasks, and the notices of those who run the game.
class UI_Event : public Single<UI_Event>, public Screen {
public:
    void showmenu();
    void closemenu();

    // The tasks' progress is asked for one by one; this takes each answer.
    void checkEventTasks(int count);
    void onFinishEventTask(int timesPaid); // 0: it was refused

    // -- Notices: UI_Event_Notices.cpp

    struct Notice {
        std::string title, content, signature;
        int time = 0; // seconds
    };
    std::vector<Notice> notices;
    bool hasNewNotice = false;

    void checkNewNotice();
    void showNotice(); // the oldest that the player hasn't seen; after the last, none

private:
    friend class Single<UI_Event>;
    UI_Event() : Screen("ui_huodong.json", 5000) {}
    void initcontrols() override;

    // The column at the left of either tab.
    static void fillUp(Rows& column);
    static void light(const Rows& column, int tag);

    void showevent();
    static bool checkEventTime(const GameEvent* event);
    void touchevent(int id);
    void setEventTime(const GameEvent* event) const;

    std::vector<int> tasksOfEvent() const;
    void showeventdetail(int id);
    void showTasks(const GameEvent& event);
    void showTask(View row, const GameEventTask& task);
    void touchreward(int task);
    void getReward(int task) const;
    static bool checkEventTaskExist(int task); // whether it still runs
    static int getEventTaskProgress(int task);
    static void setEventTaskProgress(int task, int count);

    void showannounce();
    void touchannounce(int number) const;
    static void showNoticemenu(const Notice& notice);
    static void closeNoticemenu();

    Tabs tabs;
    Rows eventRows, taskRows, noticeRows;
    int chosenEvent = 0, chosenTask = 0;
    size_t tasksAsked = 0;
};
