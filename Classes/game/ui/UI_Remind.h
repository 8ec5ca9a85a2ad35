/*
 * Keys badges by type: showing one needs a widget, hiding it only the type.
 */
#pragma once

#include "game/ui/Single.h"

namespace eng {
class Widget;
}

// The badges that mark news.
class UI_Remind : public Single<UI_Remind> {
public:
    void showremindbytype(int type, eng::Widget* widget);
    void hideremindbytype(int type);
    void checkManageRemind();
    void ReleaseRemindMap();
};
