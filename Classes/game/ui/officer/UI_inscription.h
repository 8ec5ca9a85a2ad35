#pragma once

#include "game/ui/kit/Single.h"

// Inscriptions, medals and titles.
class UI_inscription : public Single<UI_inscription> {
public:
    void createMingke();
    void ShowPage(int page);
};
