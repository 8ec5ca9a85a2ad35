#pragma once

#include "game/ui/kit/PopUp.h"

struct _timer;

// Declaring war on a player, or how long until it begins or ends.
class UI_March_Declare : public PopUp<UI_March_Declare> {
public:
    void showmenu(int64_t playerId);
    void update();
    void closemenu();

private:
    friend class Single<UI_March_Declare>;
    UI_March_Declare() : PopUp("ui_xuanzhan.json", 6000) {}
    void initcontrols() override;
    void showWar(const _timer& war);
    void declare();

    View panel;
    int64_t enemy = 0;
    int64_t ends = 0; // the countdown, in the server's milliseconds; 0 in peace
};
