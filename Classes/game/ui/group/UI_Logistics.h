#pragma once

#include "game/ui/kit/Screen.h"

#include <array>

class UserOfficer;

// The warehouse of the group, to which members donate, and the officer that each may lend it. No button leads
// here.
class UI_Logistics : public Single<UI_Logistics>, public Screen {
public:
    void showLogistics();
    void closeLogistics() { unload(); }
    void showziyuancangku(); // the warehouse
    void showjunguan();      // the officer
    void OnChooseOfficer(int64_t officerId);
    void onRefresheClub() { showziyuancangku(); }

    // Pop-ups of the open screen that none of its controls leads to. Goods count from 0, as their rows do.
    void showDonation(size_t good);
    void showPurchase(size_t good);                     // from the warehouse, for contribution
    void showpaiqiandetail(const UserOfficer& officer); // of the city, before he is dispatched

private:
    friend class Single<UI_Logistics>;
    UI_Logistics() : Screen("ui_houqin.json", 5000) {}
    void initcontrols() override;
    View rowOf(size_t good) const;
    void touchDonateInput(size_t good);
    void OnDonateChangedBySlider(size_t good, int percent);
    void OnDonateChanged(size_t good, int64_t lots);
    void choose(size_t good, int64_t lots);
    void SureDonate() const;
    void showpaiqian() const;
    void showcangku() const { tabs.open(0); }
    void askAmount(View panel, int field);
    static void OfficerOperation(int64_t officerId, int operation);

    Tabs tabs;
    std::array<int64_t, 5> chosen{}; // lots of each good
    int64_t typedAmount = 0;         // in a pop-up
};
