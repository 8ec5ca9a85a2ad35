#pragma once

#include "game/data/UserOfficer.h"
#include "game/data/formulas/club.h"
#include "game/ui/kit/Screen.h"

#include <optional>

// The officers' club: drinks win the officers' friendship, and hiring spends it.
class UI_Club : public Single<UI_Club>, public Screen {
public:
    void showclubmenu();
    void closeclubmenu();
    void OnRefreshData();
    eng::Widget* guideWidget(const std::string& step) const;

    // -- Drinks
    void OnDrink(int, int, int eventId);
    void showlefttime();                    // each second
    void showfreeremind();                  // the same, also while the club is closed
    static int64_t NextDrinkFreeWaitTime(); // seconds until the next beer on the house
    static bool IsDrinkFree() { return NextDrinkFreeWaitTime() <= 0; }
    void GetReward(int itemId, int count);

    // -- Hiring: UI_Club_Hiring.cpp
    void OnRefreshClubOfficer();
    void OnHireOfficer();
    static bool IsOfficerCountMax();
    // The first six who can be hired, as files to choose from.
    void showDocuments();
    void hideDocuBg();

    // -- The guest of the day: UI_Club_Guest.cpp
    void OnRefreshEventOfficer(const UserOfficer* officer);

private:
    enum Part {
        Room = 3000,
        Bar = 3963,
        Drinks = 5000,
        Hiring = 4773,
        DrinkButton = 3959,
        HireButton = 3960
    };

    friend class Single<UI_Club>;
    UI_Club() : Screen("ui_club.json", 2400) {}
    void initcontrols() override;
    void turnTo(Part panel);
    static void askForPurse(); // with the timers of the drinks and the city's officers
    static int clubLevel();
    static int64_t secondsLeftToday();

    static int64_t lefttime(int drink, int& count); // when it was drunk last, and how often that day
    void buy(formulas::Drink drink);
    void DrinkSure();
    void serve(int price);
    void showGain(int gain) const;
    void ShowRandomWaiterTalk();
    void OnOfficerEvent(int eventId);
    void SendCheerMsg(int eventId);

    void initHiring();
    void chooseStar(int star);
    void showChooseOfficerStar();
    const UserOfficer* offered(int type) const;
    View firstOffer() const; // its button
    void DoHireOfficerByType(int type);
    void offerToHire(int64_t officerId);
    void showHired(const UserOfficer& officer);
    static void openHeadquartersOnce();
    void DoHireOfficer(int tag);
    void DoHireOfficerSure();
    void showMengban();
    void closeMengban();
    void closeMengbanCallBack();

    void initGuest();
    void ShowEventOfficer();
    void ShowNextEventOfficerTime();
    formulas::GuestPrice CountQuickOfficerCost() const;
    void askQuickHire();
    void hireQuickOfficer(int64_t id);

    formulas::Drink drinkType = formulas::Beer;
    bool hasDrunk = false; // and the gain is still to be shown
    int shownFriendship = 0;
    int waiterTalk = 0;

    int chosenStar = 1;
    int64_t hiredOfficer = 0;
    Rows documents;
    std::vector<int64_t> filed; // by document
    int64_t chosenDocument = 0;

    std::optional<UserOfficer> guest;
};
