#include "game/map/UI_Mapmove.h"

#include "engine/engine.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserCity.h"
#include "game/map/CMap.h"
#include "game/net/CMainLoop.h"
#include "game/ui/CommmonOp.h"
#include "game/ui/HUD.h"
#include "game/ui/UI_Commonbg.h"
#include "game/ui/UI_NumberPad.h"

#include <cstdlib>

void UI_Mapmove::initcontrols() {
    auto* panel = root->need<eng::Widget>("10000");
    x = panel->need<eng::Label>("1");
    y = panel->need<eng::Label>("2");
    for (const auto& [widget, number] :
         {std::pair<const char*, eng::Label*>{"1", x}, {"11", x}, {"2", y}, {"12", y}})
        onTap(panel->need<eng::Widget>(widget), [number = number] {
            UI_NumberPad::getInstance()->onclicknumberinputcontrolls(number, UI_NumberPad::ForMap, 599, 0);
        });
    onTap(panel->need<eng::Widget>("3"), [this] { jump(); });
    onTap(panel->need<eng::Widget>("4"), [this] { closemenu(); });
    onTap(root, [this] { closemenu(); });
}

void UI_Mapmove::startmapmove() {
    if (!show()) return;
    const UserCity* city = QV7UserDataSys::GetInstance()->GetCurrentCity();
    if (!city) return;
    x->setText(std::to_string(city->x));
    y->setText(std::to_string(city->y));
    auto* panel = root->need<eng::Widget>("10000");
    UI_Commonbg::show3rdmenubg(panel);
    CommmonOp::ShowSmallLayoutCommon(panel);
}

void UI_Mapmove::jump() {
    if (hub().map) hub().map->MovotoTarget(std::atoi(x->text().c_str()), std::atoi(y->text().c_str()));
    HUD::getInstance()->showmap();
    closemenu();
}

void UI_Mapmove::closemenu() { unload(); }
