#pragma once

#include "game/ui/kit/Screen.h"

#include <array>
#include <list>
#include <map>

class UserOfficer;

// The headquarters: the officers of the current city, and the page of one of them.
class silingbuMenu : public Single<silingbuMenu>, public Screen {
public:
    // -- The list
    void showsilingbu();
    void closesilingbu();
    void refreshPlayerInfo(); // asks for the city's officers
    void onRefreshOfficerList();
    int showOfficerListHead(); // answers the number of rows
    // Those with a post first, then by their stars.
    static std::list<int64_t> sortOfficer(const std::list<int64_t>& ids);
    // The first thirty who are ready, the fittest for a post first.
    static std::list<int64_t> sort(int post, const std::list<int64_t>& ids);
    void AppointOfficer(int64_t officerId, int post);
    eng::Widget* guideWidget(const std::string& step) const;

    // -- One officer: silingbuMenu_Officer.cpp
    void showofficerstatuspage(int64_t officerId); // 0: the one who is selected
    void onAddPoint();
    void onUpdateOfficer(bool success);
    void onChooseCCOfficer(int64_t officerId);
    void updateOfficerPoint();
    void promoteAtOnce();
    // Stretches the lower end of a percentage; the more, the further `x` lies above 1.
    static int CompressionNumber(float x, int percent);

    // -- His equipment: silingbuMenu_Equipment.cpp
    void showEquipDetail(int part);
    void checkOfficerCanDressEquip(); // a badge on each empty part for which there is something

    // -- His skill: silingbuMenu_Skill.cpp
    void showskillpage();
    void showAccPoint();
    void OnChooseSkill(int skillId);
    void showSkillByIndex(); // all skills as cards to leaf through

    // -- The city's wounded: silingbuMenu_Wounded.cpp
    void showWoundedInfo();
    void onRecovery(int, int);

    int page = 0; // 1 while the skill page is up
    int64_t selectedOfficer = 0;
    std::array<int, 3> pendingPoints{}; // for his abilities, until they are sent

private:
    enum Post { Mayor = 1, MilitaryPost, WisdomPost, RearPost };
    enum { ListPanel = 192, Sheet = 40000 };

    friend class Single<silingbuMenu>;
    silingbuMenu() : Screen("silingbu.json", 5000) {}
    void initcontrols() override;
    static View attach(View parent, const char* layout, int z = 0);
    void showOnly(View shown); // of the list and the pages
    void showtitleinfo();
    void showOfficerInfoPage();
    void showRow(View row, const UserOfficer& officer);
    static void insert_sortOfficer(int64_t id, std::list<int64_t>& ids);

    void initsubcontrols();
    const UserOfficer* selected() const;        // null when he is gone
    const UserOfficer* selectedIfReady() const; // else the adviser says why not
    void checkOfficerLevelUpCondition();
    void promote();
    void openCopy();
    void copy();
    void askDismissal();

    void initequipcontrols();
    void showOfficerEquip();
    void showEquipSingleDetail(int itemId);
    void showEquipSingleDetailByItemID(int itemId);
    void wear(int itemId);

    void initSkillControls();
    void showexchangeskill(int);
    void askForgetting();
    void showSkillInfoByID(View card, int skillId) const;
    void showSkillByIndexDetail(View card, int skillId) const;
    void touchskilllayout(eng::Widget* cards, int event);
    void skillCCAction(int step);
    void skillCCCallback(int step);

    void initWoundedControls();
    void heal(int cure);

    Rows rows;
    View officerPage, equipment, skillCards, woundedPage; // each loaded when it is first needed

    int64_t copySource = 0;

    Rows items;
    int chosenItem = 0, shownItem = 0;

    std::vector<int> skills;
    size_t skillIndex = 0;

    Rows woundedRows, healedRows;
    std::map<int32_t, int32_t> wounded; // as the page shows them
    int healKind = 0;
};
