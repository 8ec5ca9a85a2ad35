/*
 * Checks the officer, skill, club, practice and commander screens for a player who has an officer.
 * The setup passed to checkScreens enlists one and keeps the id in a file-level variable, which
 * the opening and refreshing actions read later. The headquarters pages build on one another, so a
 * shared helper opens the way to them.
 */
#include "game/data/vocabulary.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/officer/UIMarch_Jumpout.h"
#include "game/ui/officer/UI_ChooseSkill.h"
#include "game/ui/officer/UI_Club.h"
#include "game/ui/officer/UI_CommanderInfo.h"
#include "game/ui/officer/UI_PlayerAbilityMap.h"
#include "game/ui/officer/UI_Practice.h"
#include "game/ui/officer/UI_inscription.h"
#include "game/ui/officer/clubMenu.h"
#include "game/ui/officer/silingbuMenu.h"
#include "support/OfficerPlayer.h"
#include "support/screens.h"

static void closeFrame() { UI_Commonbg::getInstance()->closemenu(false); }

// Holds 0 until the setup stores a real id. Plain functions and lambdas without captures read it
// when they run, so a value set after the table is built still reaches them.
static int64_t officer = 0;

// Opens the headquarters, then the status page of the enlisted officer, and returns the menu so
// that a row can go on to a deeper page: officersPage()->showEquipDetail(1) does all three steps
// in one expression.
static silingbuMenu* officersPage() {
    silingbuMenu* menu = silingbuMenu::getInstance();
    menu->showsilingbu();
    menu->showofficerstatuspage(officer);
    return menu;
}

// Mixes refresh handlers with calls that switch pages, so the later handlers run while another
// page than the officer's own may be showing. Reordering the calls changes which page each handler
// meets.
static void refreshHeadquarters() {
    silingbuMenu* menu = silingbuMenu::getInstance();
    menu->onRefreshOfficerList();
    menu->showofficerstatuspage(officer);
    menu->showskillpage();
    menu->showAccPoint();
    menu->onAddPoint();
    menu->onChooseCCOfficer(officer);
    menu->OnChooseSkill(1011);
    menu->showWoundedInfo();
    menu->onRecovery(0, 0);
}

static void refreshClub() {
    UI_Club* club = UI_Club::getInstance();
    club->OnRefreshClubOfficer();
    // Looks the officer up in the store by the id from the setup, so this action depends on the
    // enlisting having reached the store.
    club->OnRefreshEventOfficer(store().GetUserOfficerByID(officer));
    club->OnRefreshData();
    club->OnDrink(0, 0, 1);
    club->OnHireOfficer();
    club->showlefttime();
    club->showfreeremind();
}

TEST(Screens, OfTheOfficers) {
    checkScreens(
        {
            {"silingbu_junguan", officersPage, closeFrame, refreshHeadquarters},
            {"ui_zhuangbei", [] { officersPage()->showEquipDetail(1); }, closeFrame},
            {"silingbu_skills", [] { officersPage()->showSkillByIndex(); }, closeFrame},
            {"silingbu_wounded", [] { officersPage()->showWoundedInfo(); }, closeFrame},
            {"ui_officerskill", [] { UI_ChooseSkill::getInstance()->ShowChooseSkillMenu(1, 1); },
             [] { UI_Commonbg::getInstance()->closeAll3rdMenu(); }},
            {"march_jumpout",
             [] { UIMarch_Jumpout::getInstance()->ShowOfficerList(0, UIMarch_Jumpout::CityPost); },
             [] { UI_Commonbg::getInstance()->closeAll3rdMenu(); }},
            {"ui_club", [] { UI_Club::getInstance()->showclubmenu(); }, closeFrame, refreshClub},
            {"club_menu", [] { clubMenu::getInstance()->showclubmenu(); },
             [] { clubMenu::getInstance()->closeclubmenu(); },
             [] {
                 clubMenu::getInstance()->OnRefreshClubOfficer();
                 clubMenu::getInstance()->OnRefreshData();
             }},
            {"ui_practice", [] { UI_Practice::getInstance()->showmenu(currentCity()->cell() + 1); },
             [] { UI_Practice::getInstance()->closemenu(); },
             [] {
                 // PracticeFirst tells the practice screen which choice the officer answers; the
                 // data refresh then runs with that choice made.
                 UI_Practice::getInstance()->OnChooseOfficer(officer, UIMarch_Jumpout::PracticeFirst);
                 UI_Practice::getInstance()->OnDataRefresh();
             }},
            {"ui_inscription",
             [] {
                 // The inscription page is reached through the commander menu, so both calls are
                 // needed, in this order.
                 UI_CommanderInfo::getInstance()->showmenu();
                 UI_CommanderInfo::getInstance()->showinscriptionmenu();
             },
             closeFrame,
             [] {
                 // Leaves the inscription page for the medals before calling the inscription
                 // handlers, so these run while their page is no longer the one last shown.
                 UI_CommanderInfo::getInstance()->showmedalmenu();
                 UI_inscription::getInstance()->createMingke();
                 UI_inscription::getInstance()->ShowPage(0);
             }},
            {"ui_pingjia", [] { UI_PlayerAbilityMap::getInstance()->showmenu(); },
             [] { UI_PlayerAbilityMap::getInstance()->closemenu(); }},
        },
        [](Tour& tour) {
            // The helper lives just for the setup. What outlasts it is the officer id and whatever
            // enlist and build have changed for the player.
            OfficerPlayer player(tour);
            officer = player.enlist(2);
            player.build(3, 3);
        });
}
