/*
 * Declares one screen whose three tabs share a single object, so choices made on a page stay in
 * its fields until an order is sent or an answer comes. The marked post waits for an officer to be
 * picked from a list, and the tax waits for its button. The wounded last shown, with the cure last
 * chosen, are what the result of a healing is worked out from.
 */
#pragma once

#include "game/data/formulas/healing.h"
#include "game/ui/kit/Screen.h"

#include <map>

struct GameInfluence;
class UserOfficer;

// The government house: the city's figures and its tax, the four officers who serve it, and its wounded.
class UI_Government : public Single<UI_Government>, public Screen {
public:
    void showMenu();
    void closeMenu();
    View guideWidget(const std::string& step) const;

    void OnTaxChanged();
    void ShowCityOfficer();
    void OnChooseOfficer(int64_t officerId); // for the marked post
    void ShowWoundDetail();
    void onRecovery(int, int);

private:
    enum Page { CityPage, OfficersPage, WoundedPage };
    // The values go out with the appointment. They also run in step with the blocks on the page,
    // so a new post can't just be put in between.
    enum Post { Mayor = 1, ForSoldiers, ForScience, ForSupply };
    using Wounded = std::map<int32_t, int32_t>;

    friend class Single<UI_Government>;
    UI_Government() : Screen("ui_shizheng_0.json", 3000) {}
    void initcontrols() override;

    void initCityPage();
    void ShowCityInfo() const;
    void ShowTaxMenu();
    void showTaxPanel(bool shown) const;
    void OnLabelChanged(int64_t percent);

    void initOfficersPage();
    void markPost(Post marked);
    void showMayor(const UserOfficer* mayor) const;
    void showAdditions(const std::vector<const UserOfficer*>& staff, const GameInfluence& skill) const;

    void initWoundedPage();
    void ShowWound();
    void heal(formulas::Cure way);
    void RecoveryByDiamondSure(formulas::Cure way, int64_t city, const Wounded& asked);

    View figures, taxPanel, posts, ward, result;
    Tabs tabs;
    Rows beds, recovered;
    int tax = 0; // on the pop-up
    Post post = Mayor;
    formulas::Cure cure = formulas::WithGold;
    Wounded wounded; // as they were shown
};
