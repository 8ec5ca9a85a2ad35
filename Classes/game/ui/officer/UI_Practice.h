#pragma once

#include "game/ui/kit/Single.h"

// Officers in practice.
class UI_Practice : public Single<UI_Practice> {
public:
    void showmenu(int cell);
    void OnPracticeSuccess();
    void OnDataRefresh();
    void update();
    void closemenu();
};
