#pragma once

#include "game/ui/kit/TextBox.h"

// The pop-up of "ui_founding.json", on which a group gets its name and is paid for.
class FoundingPanel {
public:
    FoundingPanel() = default;
    explicit FoundingPanel(View panel);

    void open() const; // unless the player has left a group too lately
    static void showPrices(View form);

private:
    View panel;
    TextBox name;
};
