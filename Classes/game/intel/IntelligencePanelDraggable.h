#pragma once

namespace eng {
class Widget;
}

// The small panel of news that the player may drag about.
class IntelligencePanelDraggable {
public:
    void ShowTroop();
    void refreshTimer();

    eng::Widget* root = nullptr;
};
