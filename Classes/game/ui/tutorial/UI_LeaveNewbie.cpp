#include "game/ui/tutorial/UI_LeaveNewbie.h"

#include "engine/engine.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/CommmonOp.h"
#include "game/ui/kit/say.h"
#include "game/ui/tutorial/UI_Newbie.h"

void UI_LeaveNewbie::initcontrols() {
    constexpr int AskLeave = 161, AskStay = 162;
    onTap(root->need<eng::Widget>("6124/7000"), [] { say(AskLeave, Information); });
    onTap(root->need<eng::Widget>("6124/7111"), [] { say(AskStay, Information); });
}

void UI_LeaveNewbie::showmenu() {
    if (QV7UserDataSys::GetInstance()->GetSelfInfo()->capitalRegion)
        return say(msg::AlreadyLeftIsland); // left already
    if (!show()) return;
    UI_Commonbg::show3rdmenubg(root->need<eng::Widget>("6124"));
    update();
}

void UI_LeaveNewbie::update() {
    if (!root) return;
    if (const int64_t left = UI_Newbie::secondsLeft(); left > 0)
        root->need<eng::Label>("6124/20000")->setText(CommmonOp::LeftTimeToString(left));
}

void UI_LeaveNewbie::closemenu() { unload(); }
