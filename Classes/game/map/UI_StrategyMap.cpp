#include "game/map/UI_StrategyMap.h"

#include "engine/engine.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserCity.h"
#include "game/map/CMap.h"
#include "game/map/CMiniMap.h"
#include "game/net/CMainLoop.h"
#include "game/ui/HUD.h"
#include "game/ui/kit/CommmonOp.h"

using namespace eng::act;

void UI_StrategyMap::initcontrols() {
    place = {root->need<eng::Label>("1/100"), root->need<eng::Label>("2/100")};
    clock = root->need<eng::Label>("5");
    wars = root->need<eng::Widget>("1000");
    groups = root->need<eng::Widget>("2000");
    onTap(root->need<eng::Widget>("1"), [this] { place.type(place.x); });
    onTap(root->need<eng::Widget>("2"), [this] { place.type(place.y); });
    onTap(root->need<eng::Widget>("3"), [this] { showjuntuanfengbu(); });
    onTap(root->need<eng::Widget>("4"), [this] { showzhanshifengbu(); });
    onTap(root->need<eng::Widget>("6"), [this] { place.jump(); });
    onTap(root->need<eng::Widget>("7"), [this] { closemenu(); });
}

void UI_StrategyMap::showstrategymap() {
    if (!show()) return;
    const UserCity* city = QV7UserDataSys::GetInstance()->GetCurrentCity();
    if (!city) return;
    place.show(city->x, city->y);
    update();
    root->play(forever(after(1, [this] { update(); })));
    setWorldVisible(false);
    if (hub().miniMap) hub().miniMap->SwitchState(true, root->skin());
}

void UI_StrategyMap::update() { clock->setText(CommmonOp::TimeToString(eng::clk::ms(), 1)); }

void UI_StrategyMap::showjuntuanfengbu() { toggle(groups, wars); }
void UI_StrategyMap::showzhanshifengbu() { toggle(wars, groups); }

void UI_StrategyMap::toggle(eng::Widget* list, eng::Widget* other) {
    list->setVisible(!list->visible());
    other->setVisible(false);
}

void UI_StrategyMap::closemenu() {
    if (!isLoaded()) return;
    if (hub().miniMap) hub().miniMap->SwitchState(false, nullptr);
    unload();
    setWorldVisible(true);
}

void UI_StrategyMap::setWorldVisible(bool visible) {
    if (hub().map) hub().map->root->setVisible(visible);
    if (HUD::existing() && HUD::existing()->root) HUD::existing()->root->setVisible(visible);
}
