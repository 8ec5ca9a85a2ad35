#include "game/ui/city/UI_Accelerator.h"

#include "engine/engine.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UI_DataSimulate.h"
#include "game/data/UserSelfInfo.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/figures/needs.h"
#include "game/ui/kit/CommmonOp.h"
#include "game/ui/kit/say.h"

#include <algorithm>

// Buttons of the panel.
enum { Upgrade = 4, Close = 6 };

void UI_Accelerator::initcontrols() {
    panel = root->need<eng::Widget>("10000");
    content = panel->need<eng::Widget>("1000");
    for (const char* button : {"4", "6", "8"})
        content->need<eng::Button>(button)->onTouch(this, &UI_Accelerator::touchbutton);
}

void UI_Accelerator::showupgradelayout(int buildingId) {
    const GameBuilding* next = QV7GameDataSys::GetInstance()->GetGameBuildingByID(buildingId + 1);
    const UserCity* city = QV7UserDataSys::GetInstance()->GetCurrentCity();
    unload();
    if (!next || !city || !show()) return;
    nextId = next->bid;
    content->need<eng::ImageView>("1")->load("building/1-" + std::to_string(next->series) + ".png");
    content->need<eng::Label>("2")->setText(nameOf(*next));
    content->need<eng::Label>("3")->setText(next->bdesc);
    const auto buildTime = int64_t(UI_DataSimulate::getInstance()->countbuildtime(nextId));
    content->need<eng::Label>("7")->setText(CommmonOp::LeftTimeToString(buildTime));
    showHaste(buildTime);
    showCells(*next, *city);
    UI_Commonbg::show3rdmenubg(panel).onTap([this] { closemenu(); });
}

// Five minutes are free, each three more cost a diamond.
void UI_Accelerator::showHaste(int64_t buildTime) {
    const int64_t paid = (buildTime + 59) / 60 - 5;
    price = paid > 0 ? int((paid + 2) / 3) : 0;
    const eng::Widget* button = content->need<eng::Widget>("8");
    auto* label = button->need<eng::Label>("2");
    label->setText(std::to_string(price));
    label->setColor(isTooDear() ? ShortColor : eng::Color::Yellow);
    label->setVisible(price > 0);
    button->need<eng::Widget>("1")->setVisible(price == 0);
}

bool UI_Accelerator::isTooDear() const {
    return price > QV7UserDataSys::GetInstance()->GetSelfInfo()->getPlayerMoney();
}

// Two cells a row: what must stand first, then on a new row the price.
void UI_Accelerator::showCells(const GameBuilding& next, const UserCity& city) {
    const eng::Widget* cells = content->need<eng::Widget>("100");
    const int count = int(cells->children().size());
    const auto cell = [&](int number) { return cells->need<eng::ImageView>(std::to_string(number).c_str()); };
    for (int i = 1; i <= count; ++i) cell(i)->setVisible(false);
    int used = 0;
    const auto write = [&](const std::vector<Need>& needs) {
        used += used % 2;
        for (const Need& need : needs) {
            if (used == count) return;
            eng::ImageView* icon = cell(++used);
            icon->setVisible(true);
            need.write(icon, icon->need<eng::Label>("101"));
        }
    };
    constexpr int MilitaryBase = 2;
    if (city.type != MilitaryBase) write(needsOf(next));
    write(priceOf(next, city));

    // The layout has room for all cells; the panel is only as high as it must be.
    const float spare = cell(used)->pos().y - cell(count)->pos().y;
    panel->setSize({panel->size().w, panel->size().h - spare});
    panel->setPos(panel->pos() - eng::Point{0, spare / 2});
    for (const char* tag : {"4", "8"}) {
        auto* button = content->need<eng::Widget>(tag);
        button->setPos(button->pos() + eng::Point{0, spare});
    }
}

eng::Widget* UI_Accelerator::getupgradebutton() const {
    return root ? content->need<eng::Widget>("4") : nullptr;
}

void UI_Accelerator::closemenu() {
    if (!root) return;
    unload();
    UI_City::getInstance()->selectedBuilding = nullptr;
}

bool UI_Accelerator::mayUpgrade() const {
    constexpr int Town = 1, ProtectedGovernment = 170, HighestClub = 171;
    const UI_DataSimulate* rules = UI_DataSimulate::getInstance();
    const GameBuilding* next = QV7GameDataSys::GetInstance()->GetGameBuildingByID(nextId);
    const UserCity* city = QV7UserDataSys::GetInstance()->GetCurrentCity();
    if (!next || !city) return false;
    const auto cost = [&](Resource_Type resource) { return rules->getBuildResourceCost(next, resource); };
    if (!rules->cropcheck(cost(ResCrop)) || !rules->steelcheck(cost(ResSteel)) ||
        !rules->oilcheck(cost(ResOil)) || !rules->metalcheck(cost(ResMetal)))
        return false;
    if (city->type == Town && !rules->upgradedependencecheck(next->bdep)) return false;
    if (next->series == series::Government && next->blv >= 4 && rules->CheckIsInNewbie())
        return say(ProtectedGovernment), false;
    if (next->series == series::Club && next->blv > 5) return say(HighestClub), false;
    return true;
}

void UI_Accelerator::touchbutton(eng::Widget* sender, int event) {
    if (event != eng::Ended) return;
    constexpr int TooFewDiamonds = 6;
    if (sender->tag() == Close) return closemenu();
    if (!mayUpgrade()) return;
    if (sender->tag() == Upgrade) {
        UI_City::getInstance()->buildupgrade(false);
        closemenu();
    } else if (isTooDear()) {
        say(TooFewDiamonds, Question);
    } else if (price == 0) {
        DiamondConfirmCallback();
    } else {
        UI_DiamondConfirm::getInstance()->showConfirm([this] { DiamondConfirmCallback(); }, price);
    }
}

void UI_Accelerator::DiamondConfirmCallback() {
    UI_City::getInstance()->buildupgrade(true);
    closemenu();
}
