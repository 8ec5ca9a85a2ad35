#pragma once

#include "game/ui/kit/Single.h"

// The group's officers and its warehouse.
class UI_Logistics : public Single<UI_Logistics> {
public:
    void showjunguan();
    void showziyuancangku();
    void OnChooseOfficer(int64_t officerId);
    void OnDonateChanged();
    void closeLogistics();
};
