/*
 * Seats at most one officer at a table and lets the player hire him at once for diamonds.
 * OnRefreshEventOfficer replaces the copy in `guest` and redraws the table, either taken or empty.
 * A tap on the button goes through askQuickHire and a confirmation to hireQuickOfficer, which
 * sends the order.
 */
#include "game/ui/officer/UI_Club.h"

#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/figures/colors.h"
#include "game/ui/figures/officer.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/UI_ChooseSkill.h"

// The guest of the day, who can be hired at once.
namespace {

enum { Table = 600, Empty = 5380, Taken = 5379, HireNow = 223, Skill = 233 };

} // namespace

void UI_Club::initGuest() {
    const View taken = ui[Room][Drinks][Table][Taken], button = taken[HireNow];
    for (int part : {6802, 6868})
        taken[Skill][part].onTap([this] {
            if (guest) UI_ChooseSkill::getInstance()->ShowSkillInfo(guest->skill);
        });
    // Below the needed club level the button cannot be used, and part 6806 stands where the prices
    // would be.
    const bool open = clubLevel() >= formulas::GuestClubLevel;
    button.onTap([this] { askQuickHire(); }).usable(open);
    for (int price : {10, 20, 4771, 5721, 7333}) button[price].show(open);
    button[6806].show(!open);
}

void UI_Club::OnRefreshEventOfficer(const UserOfficer* officer) {
    // The officer is copied, so the caller's pointer need not outlive this call. Null leaves the
    // table empty.
    guest.reset();
    if (officer) guest.emplace(*officer);
    ShowEventOfficer();
}

void UI_Club::ShowEventOfficer() {
    const View table = ui[Room][Drinks][Table], taken = table[Taken].show(guest.has_value());
    table[Empty].show(!guest);
    if (!guest) return;
    const View who = taken[5760], half = who[5759];
    showOfficer({.half = half, .ground = half[6816], .frame = half[6817], .name = who[5758]}, faceOf(*guest));
    AbilityViews{who[5319][5330], who[5320][5330], who[5321][5330]}.show(*guest, strongestOf(*guest),
                                                                         WarningColor);
    taken[Skill][6802].picture(skillPicture(guest->skill));
    taken[Skill][6866].text(skillName(guest->skill));
    const formulas::GuestPrice price = CountQuickOfficerCost();
    taken[HireNow][10].text(price.friendship);
    taken[HireNow][5721].text(price.diamonds);
}

void UI_Club::ShowNextEventOfficerTime() {
    ui[Room][Drinks][Table][Empty][5586].text(durationText(secondsLeftToday()));
}

// It reads `guest` without a check, so a caller must make sure first that there is one.
formulas::GuestPrice UI_Club::CountQuickOfficerCost() const {
    return formulas::guestPrice(tables(), guest->star, guest->skill, self().getOfficerFriendShip());
}

void UI_Club::askQuickHire() {
    if (!guest) return;
    if (IsOfficerCountMax()) return say(msg::NoRoomForOfficer);
    // Only the id goes into the callback, because the guest may change while the question is open.
    UI_DiamondConfirm::getInstance()->showConfirm([this, id = guest->id] { hireQuickOfficer(id); },
                                                  CountQuickOfficerCost().diamonds);
}

// The price was agreed for him, not for one who has taken his table meanwhile.
void UI_Club::hireQuickOfficer(int64_t id) {
    if (!guest || guest->id != id) return;
    // OnHireOfficer finds the new officer by this id, so it is set before the order goes out.
    hiredOfficer = id;
    orderUnmasked([id, city = currentCityId()] { return hub().DoHireQuickOfficer(city, id); });
}
