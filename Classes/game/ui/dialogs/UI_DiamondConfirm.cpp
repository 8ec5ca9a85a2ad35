#include "game/ui/dialogs/UI_DiamondConfirm.h"

#include "engine/engine.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/say.h"

#include <algorithm>

void UI_DiamondConfirm::initcontrols() {
    bound = root->need<eng::Label>("10000/1000");
    others = root->need<eng::Label>("10000/2000");
    onTap(root->need<eng::Button>("10000/5000"), [this] {
        const auto call = onYes; // the action may ask again
        closemenu();
        if (call) call();
    });
    onTap(root->need<eng::Button>("10000/6000"), [this] {
        onYes = nullptr;
        closemenu();
    });
    root->need<eng::CheckBox>("10000/7000")->onToggle(this, &UI_DiamondConfirm::touchcheckbox);
}

void UI_DiamondConfirm::showConfirm(std::function<void()> call, int cost) {
    constexpr int TooFewDiamonds = 6;
    onYes = nullptr;
    const UserSelfInfo& self = *QV7UserDataSys::GetInstance()->GetSelfInfo();
    if (cost > self.getPlayerMoney()) return say(TooFewDiamonds);
    if (!UI_Setting::getInstance()->GetUseMoneyNeedCheck()) {
        if (call) call();
        return;
    }
    showmenu();
    if (!root) return;
    const int64_t fromBound = std::min<int64_t>(cost, self.getPlayerBindingMoney());
    bound->setText(std::to_string(fromBound));
    others->setText(std::to_string(cost - fromBound));
    onYes = std::move(call);
}

void UI_DiamondConfirm::showmenu() {
    if (show()) UI_Commonbg::show3rdmenubg(root->need<eng::Widget>("10000"));
}

void UI_DiamondConfirm::closemenu() { unload(); }

// "Don't ask again".
void UI_DiamondConfirm::touchcheckbox(eng::Widget*, int event) {
    UI_Setting::getInstance()->SetUseMoneyNeedCheck(event != eng::CheckBox::Selected);
}
