#include "game/ui/tutorial/UI_Newbie.h"

#include "engine/engine.h"
#include "game/data/LangTable.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UI_DataSimulate.h"
#include "game/data/UserSelfInfo.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/CommmonOp.h"

bool UI_Newbie::isProtection(const _timer& timer) {
    return timer.kind == TimerState && timer.para1 == StateNewbie;
}

int64_t UI_Newbie::secondsLeft() {
    for (const _timer& timer : QV7UserDataSys::GetInstance()->GetSelfInfo()->timerList)
        if (isProtection(timer)) return UI_DataSimulate::remainingSeconds(timer.finish);
    return 0;
}

std::string UI_Newbie::timeText(int64_t seconds) {
    constexpr int64_t Day = 86400;
    if (seconds < Day) return CommmonOp::LeftTimeToString(seconds);
    return std::to_string(seconds / Day) + " " + LangTable::getInstance()->getString("officer", "day");
}

void UI_Newbie::initcontrols() {
    for (const char* place : {"30000/7000", "30000/5000"})
        onTap(root->need<eng::Widget>(place), [this] { closemenu(); });
    onTap(root, [this] { closemenu(); });
}

void UI_Newbie::showmenu() {
    if (!load()) return;
    update();
    auto* panel = root->need<eng::Widget>("30000");
    CommmonOp::ShowSmallLayoutCommon(panel);
    UI_Commonbg::show3rdmenubg(root)->setTouch(false); // the root takes them
    root->setVisible(true);
}

void UI_Newbie::update() {
    if (!root) return;
    if (const int64_t left = secondsLeft(); left > 0)
        root->need<eng::Label>("30000/20000")->setText(timeText(left));
}

void UI_Newbie::closemenu() { unload(); }
