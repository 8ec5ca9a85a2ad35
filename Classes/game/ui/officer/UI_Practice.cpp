/*
 * Lets the player choose up to three officers and one to eight hours for a practice on a map cell,
 * and shows the time left while one runs there. The choice lives in `slots` and `hours`, and
 * showTerms works out gains and cost from them after each change. seat fills or empties a slot,
 * both for the player's choice and for the officers of a running practice. start asks for
 * confirmation, DiamondConfirmCallback sends the order, and OnPracticeSuccess closes the screen.
 */
#include "game/ui/officer/UI_Practice.h"

#include "game/data/UserGrid.h"
#include "game/data/UserIntelligence.h"
#include "game/data/UserOfficer.h"
#include "game/intel/IntelSystemUtil.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/UIMarch_Jumpout.h"

namespace {

enum { Panel = 10000, Land = 2000, Seats = 3000, Hours = 4000, Running = 11000, Cancel = 7000, Start = 8000 };
constexpr int MostHours = 8;

} // namespace

void UI_Practice::initcontrols() {
    const View panel = ui[Panel], seats = panel[Seats];
    for (View closer : {UI_Commonbg::show3rdmenubg(ui), panel[Cancel], panel[9002]})
        closer.onTap([this] { closemenu(); });
    panel[Start].onTap([this] { start(); });
    panel[Hours][600].onTap([this] { changeHours(+1); });
    panel[Hours][700].onTap([this] { changeHours(-1); });

    slots = {{{seats[200], seats[100], seats[700], seats[800]},
              {seats[300], seats[101], seats[600], seats[900]},
              {seats[400], seats[102], seats[500], seats[905]}}};
    // The slots get consecutive openers, so OnChooseOfficer can find the slot by subtraction:
    // PracticeFirst + 1 is slots[1].
    int opener = UIMarch_Jumpout::PracticeFirst;
    for (Slot& slot : slots) {
        slot.place.onTap([this, opener = opener++] { touchofficerbg(opener); });
        // The slot is held by reference. That works because `slots` is a member of fixed size,
        // whose elements keep their place even when closemenu clears them.
        slot.portrait.onTap([this, &slot] { touchofficer(slot); });
    }
}

void UI_Practice::touchofficerbg(int opener) const {
    const std::vector<int64_t> seated = chosen();
    UIMarch_Jumpout::getInstance()->ShowSpareOfficerList({seated.begin(), seated.end()}, opener);
}

void UI_Practice::showmenu(int onCell) {
    // Closing resets the cell, the hours and the slots, so it must come before the new cell is
    // stored.
    closemenu();
    cell = onCell;
    // Without terms the screen stays closed. showLand relies on this check.
    if (!terms()) return;
    show();
    showLand();
    showTerms();
    CommmonOp::ShowSmallLayoutCommon(ui[Panel]);
    order([] { return refreshCity(section::PlayerTimers | section::CityOfficers, then::Practice); });
}

void UI_Practice::closemenu() {
    unload();
    slots = {};
    cell = 0;
    hours = 1;
    showsRunning = false;
}

// Null when the cell is not in the store, its type is unknown or its level has no practice.
const GamePractice* UI_Practice::terms() const {
    const UserGrid* grid = store().GetUserGridByID(cell);
    return grid && tables().GetGameGridInfoByType(grid->type) ? tables().GetGamePracticeByID(grid->level)
                                                              : nullptr;
}

void UI_Practice::showLand() {
    // The pointers are followed unchecked, because terms() has already found the grid, its type
    // and the practice in showmenu.
    const UserGrid& grid = *store().GetUserGridByID(cell);
    const GameGridInfo& ground = *tables().GetGameGridInfoByType(grid.type);
    const View land = ui[Panel][Land];
    land[100].text(ground.grname);
    land[905].picture(UI_DataSimulate::GetMapImageByType(ground.grtype));
    for (int label : {200, 500}) land[label].text(levelText(grid.level));
    land[300].text(cellText(cell, 3));
    land[400].text(terms()->name);
}

// -- Choosing

std::vector<int64_t> UI_Practice::chosen() const {
    std::vector<int64_t> officers;
    for (const Slot& slot : slots)
        if (slot.officer) officers.push_back(slot.officer);
    return officers;
}

// While nobody is chosen, those for one officer.
void UI_Practice::showTerms() {
    const GamePractice* anHour = terms();
    if (!anHour) return;
    // Honour and money count for each officer and hour, experience for the hours alone, since each
    // officer gains it himself. Two officers for three hours give 6 times the honour and money but
    // 3 times the experience.
    const int officerHours = std::max(1, int(chosen().size())) * hours;
    const View panel = ui[Panel];
    panel[Land][600].text(gainText(hours * anHour->exp));
    panel[Land][910].text(gainText(officerHours * anHour->honor));
    panel[Hours][200].text(officerHours * anHour->money);
    panel[Hours][300].text(std::to_string(hours) + " " + text("tech", "hour"));
    panel[Start].usable(!chosen().empty());
    for (const Slot& slot : slots) slot.experience.text(slot.officer ? gainText(hours * anHour->exp) : "0");
}

void UI_Practice::OnChooseOfficer(int64_t officerId, int opener) {
    // An opener below PracticeFirst turns into a huge unsigned number, so the single comparison
    // below rejects both ends.
    const size_t slot = size_t(opener - UIMarch_Jumpout::PracticeFirst);
    if (isLoaded() && slot < slots.size()) seat(slots[slot], officerId);
}

void UI_Practice::seat(Slot& slot, int64_t officerId) {
    const UserOfficer* officer = store().GetUserOfficerByID(officerId);
    // An id that is not in the store, 0 among them, empties the slot.
    slot.officer = officer ? officerId : 0;
    slot.portrait.show(officer);
    if (officer)
        showOfficer({.head = slot.portrait[5902],
                     .ground = slot.portrait,
                     .frame = slot.portrait[5900],
                     .name = slot.name},
                    faceOf(*officer));
    else
        slot.name.text("--").color(MuteColor);
    showTerms();
}

void UI_Practice::changeHours(int by) {
    // The hours cannot be changed until somebody is chosen.
    if (chosen().empty()) return;
    hours = std::clamp(hours + by, 1, MostHours);
    showTerms();
}

void UI_Practice::start() {
    if (chosen().empty() || !terms()) return;
    const int anHour = int(chosen().size()) * terms()->money;
    if (!rules().moneycheck(anHour)) return;
    UI_DiamondConfirm::getInstance()->showConfirm([this] { DiamondConfirmCallback(); }, anHour * hours);
}

void UI_Practice::DiamondConfirmCallback() {
    // Checked again, because the choice or the cell may have changed while the question was open.
    if (chosen().empty() || !terms()) return;
    // The order takes its own copies, so closing the screen afterwards does not alter what is
    // sent.
    order([hours = hours, officers = chosen(), cell = cell, level = terms()->gridlv] {
        return hub().DoPracticeOfficer(hours, officers, cell, level);
    });
}

void UI_Practice::OnPracticeSuccess() {
    closemenu();
    if (!UI_Warning::getInstance()->isShowing(msg::PracticeBegun)) say(msg::PracticeBegun);
    // running() looks for the practice among the intelligence entries, so these are asked for
    // anew.
    hub().DoRequestIntel();
}

// -- While they practise

const UserIntelligence* UI_Practice::running() const {
    for (const auto& [id, entry] : store().GetIntelMap())
        if (entry->kind == intel::Practising && entry->targetCell == cell) return entry.get();
    return nullptr;
}

void UI_Practice::OnDataRefresh() { update(); }

// The time left is written on every call, the rest only when a practice begins or ends. Without
// that early return, each call would empty the slots the player is still filling.
void UI_Practice::update() {
    const UserIntelligence* practice = isLoaded() ? running() : nullptr;
    const View panel = ui[Panel];
    if (practice)
        panel[Running][300].text(IntelSystemUtil::RemainTimeString(practice, HUD::getInstance()->timeOffset));
    if (showsRunning == bool(practice)) return;

    showsRunning = practice;
    panel[Running].show(showsRunning);
    for (int choosing : {Hours, Cancel, Start}) panel[choosing].show(!showsRunning);
    // A running practice brings its own hours, kept within 1 to 8. When it ends, the choice starts
    // again at 1.
    hours = practice ? std::clamp(practice->hours, 1, MostHours) : 1;
    std::vector<int64_t> pupils;
    // An entry without a list of officers stands for its subject alone.
    if (practice) pupils = practice->officers.empty() ? std::vector{practice->subjectId} : practice->officers;
    // Missing places are filled with 0, which seat takes as empty, and officers beyond the third
    // are dropped. A single pupil 17 becomes 17, 0, 0.
    pupils.resize(slots.size());
    for (size_t i = 0; i < slots.size(); ++i) {
        // While a practice runs, the seats only show who is there and cannot be tapped.
        slots[i].place.usable(!showsRunning);
        slots[i].portrait.usable(!showsRunning);
        seat(slots[i], pupils[i]);
    }
}
