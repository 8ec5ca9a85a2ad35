#include "game/ui/UI_FAQ.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "support/screens.h"

static void closeFrame() { UI_Commonbg::getInstance()->closemenu(false); }

TEST(Screens, OfTheShell) {
    checkScreens({
        {"ui_FAQ_0", [] { UI_FAQ::getInstance()->showFAQ(); }, closeFrame,
         [] {
             UI_FAQ::getInstance()->OnRefreshVoteList();
             UI_FAQ::getInstance()->OnRefreshMyVoteList();
             UI_FAQ::getInstance()->OnRefreshVoteDetail();
             UI_FAQ::getInstance()->HideNewVote();
         }},
        {"ui_numberpad", [] { UI_NumberPad::getInstance()->onclicknumberinputcontrolls({}, nullptr, 9, 0); },
         [] { UI_NumberPad::getInstance()->closenumberpadlayout(); }},
    });
}
