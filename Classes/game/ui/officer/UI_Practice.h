#pragma once

#include "game/ui/kit/PopUp.h"

#include <array>

struct GamePractice;
class UserIntelligence;

// Up to three officers go to practise on a piece of land; while they do, the time that is left.
class UI_Practice : public PopUp<UI_Practice> {
public:
    void showmenu(int cell);
    void closemenu();

    void OnChooseOfficer(int64_t officerId, int opener); // the picker's answer
    void OnDataRefresh();
    void OnPracticeSuccess();
    void update(); // each second

private:
    struct Slot {
        View place, portrait, name, experience;
        int64_t officer = 0;
    };

    friend class Single<UI_Practice>;
    UI_Practice() : PopUp("ui_practice.json", 6000) {}
    void initcontrols() override;
    void touchofficerbg(int opener) const; // a place
    void touchofficer(Slot& slot) { seat(slot, 0); }
    void showLand();
    void showTerms();
    void seat(Slot& slot, int64_t officerId);
    void changeHours(int by);
    void start();
    void DiamondConfirmCallback();

    std::vector<int64_t> chosen() const;
    const GamePractice* terms() const;       // of the land's level
    const UserIntelligence* running() const; // on this land

    std::array<Slot, 3> slots;
    int cell = 0;
    int hours = 1;
    bool showsRunning = false;
};
