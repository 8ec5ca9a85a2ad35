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

private:
    friend class Single<UI_Logistics>;
    UI_Logistics() : Screen("ui_houqin.json", 5000) {}
    void initcontrols() override;
    View rowOf(size_t good) const;
    void OnDonateChangedBySlider(size_t good, int percent);
    void OnDonateChanged(size_t good, int64_t lots);
    void choose(size_t good, int64_t lots);
    void SureDonate() const;
    void showpaiqian() const;
    void showpaiqiandetail(const UserOfficer& officer);
    static void OfficerOperation(int64_t officerId, int operation);

    Tabs tabs;
    std::array<int64_t, 5> chosen{}; // lots of each good
};
