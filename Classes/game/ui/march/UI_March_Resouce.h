#pragma once

#include "game/ui/kit/Single.h"

// The resources that a march carries.
class UI_March_Resouce : public Single<UI_March_Resouce> {
public:
    void OnLabelChanged();
    void closemenu();
};
