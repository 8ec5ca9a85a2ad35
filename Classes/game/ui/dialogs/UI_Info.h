#pragma once

#include "game/ui/kit/PopUp.h"

// Explains the player's diamonds, the city's production or a page of the handbook. A touch closes it.
class UI_Info : public PopUp<UI_Info> {
public:
    enum Info_Type { Diamonds = 1000, Production = 1001 }; // all others: ids of "table/wiki.bct"

    void showinfo(int kind);
    void closemenu();

private:
    friend class Single<UI_Info>;
    UI_Info() : PopUp("ui_info.json", 100000) {}
    void initcontrols() override;
    void showText(const std::string& text);
    void showDiamondInfo();
    void showProduceInfo();
    void showOnly(View panel);

    View textPanel, diamondPanel, productionPanel;
};
