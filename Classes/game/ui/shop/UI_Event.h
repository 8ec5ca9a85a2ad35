/*
 * Declares the single object for events and notices; its list of notices and the flag for a new
 * one are public, so other code can set them directly.
 */
#pragma once

#include "game/ui/kit/Single.h"

#include <string>
#include <vector>

// Events and notices.
class UI_Event : public Single<UI_Event> {
public:
    void showmenu();
    void showNotice();
    void onFinishEventTask(bool success);
    void checkEventTasks(int count);
    void checkNewNotice();
    void closemenu();
    struct Notice {
        std::string title, content, signature;
        int time = 0;
    };

    std::vector<Notice> notices;
    bool hasNewNotice = false;
};
