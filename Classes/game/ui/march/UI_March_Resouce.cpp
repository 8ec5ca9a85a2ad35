/*
 * Lets the player set how much of five resources a march carries. The planner holds the amounts:
 * an entry on the number pad changes one field of its cargo and hands the whole back, and the
 * labels are then drawn again from the planner and the current city.
 */
#include "game/ui/march/UI_March_Resouce.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"

namespace {

using Cargo = UIMarch::Cargo;
// Each entry ties a row's tag to the matching fields of cargo and city, so one index serves
// button, pad and labels.
constexpr struct {
    int row;
    int64_t Cargo::*carried;
    int64_t UserCity::*stock;
} kinds[] = {{10, &Cargo::crop, &UserCity::crop},
             {20, &Cargo::steel, &UserCity::steel},
             {30, &Cargo::oil, &UserCity::oil},
             {40, &Cargo::metal, &UserCity::metal},
             {50, &Cargo::gold, &UserCity::gold}};

UIMarch& planner() { return *UIMarch::getInstance(); }

int64_t stockOf(int64_t UserCity::*stock) { return currentCity() ? currentCity()->*stock : 0; }

// An amount equal to its limit still counts as covered: 500 of 500 keeps TextColor, 501 turns to
// ShortColor.
void showShare(View row, int64_t amount, int64_t of) {
    row[2].text(amount).color(amount <= of ? TextColor : ShortColor);
    row[3].text("/" + std::to_string(of));
}

} // namespace

void UI_March_Resouce::initcontrols() {
    panel = ui[10000];
    for (int done : {200, 300}) panel[done].onTap([this] { closemenu(); });
    for (size_t kind = 0; kind < std::size(kinds); ++kind)
        panel[4][kinds[kind].row][4].onTap([=, this] { touchcarryinput(kind); });
}

void UI_March_Resouce::showmenu(int) {
    if (planner().isRemarching() || !show()) return;
    OnLabelChanged();
    UI_Commonbg::show3rdmenubg(panel);
}

// What the way costs is carried in any case.
void UI_March_Resouce::touchcarryinput(size_t kind) {
    const Cargo least{.crop = planner().marchCosts().crop, .oil = planner().marchCosts().oil};
    const auto heard = [=, this](int64_t amount) {
        // The cargo is read when the number comes in, not when the pad opens, so the other kinds
        // keep their latest amounts.
        Cargo cargo = planner().carried();
        cargo.*kinds[kind].carried = amount;
        planner().carry(cargo);
        OnLabelChanged();
    };
    UI_NumberPad::getInstance()->onclicknumberinputcontrolls({}, heard, stockOf(kinds[kind].stock),
                                                             least.*kinds[kind].carried);
}

void UI_March_Resouce::OnLabelChanged() {
    const Cargo cargo = planner().carried();
    for (const auto& kind : kinds) showShare(panel[4][kind.row], cargo.*kind.carried, stockOf(kind.stock));
    showShare(panel[60], cargo.sum(), planner().marchCapacity());
}

void UI_March_Resouce::closemenu() { unload(); }
