#include "game/map/UI_Mapmove.h"

#include "engine/engine.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserCity.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/CommmonOp.h"

void UI_Mapmove::initcontrols() {
    auto* panel = root->need<eng::Widget>("10000");
    place = {panel->need<eng::Label>("1"), panel->need<eng::Label>("2")};
    for (const char* field : {"1", "11"})
        onTap(panel->need<eng::Widget>(field), [this] { place.type(place.x); });
    for (const char* field : {"2", "12"})
        onTap(panel->need<eng::Widget>(field), [this] { place.type(place.y); });
    onTap(panel->need<eng::Widget>("3"), [this] {
        place.jump();
        HUD::getInstance()->showmap();
        closemenu();
    });
    onTap(panel->need<eng::Widget>("4"), [this] { closemenu(); });
    onTap(root, [this] { closemenu(); });
}

void UI_Mapmove::startmapmove() {
    if (!show()) return;
    const UserCity* city = QV7UserDataSys::GetInstance()->GetCurrentCity();
    if (!city) return;
    place.show(city->x, city->y);
    auto* panel = root->need<eng::Widget>("10000");
    UI_Commonbg::show3rdmenubg(panel);
    CommmonOp::ShowSmallLayoutCommon(panel);
}

void UI_Mapmove::closemenu() { unload(); }
