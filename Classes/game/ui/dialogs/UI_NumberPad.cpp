#include "game/ui/dialogs/UI_NumberPad.h"

#include "engine/engine.h"
#include "game/fight/campaign/UI_InviteFight.h"
#include "game/ui/HUD.h"
#include "game/ui/city/MenuCityinfo.h"
#include "game/ui/city/UI_Government.h"
#include "game/ui/city/UI_SpeedUp.h"
#include "game/ui/city/UI_Trade.h"
#include "game/ui/city/army/UI_ArmyFactory.h"
#include "game/ui/city/army/UI_Wall.h"
#include "game/ui/group/UI_Capital.h"
#include "game/ui/group/UI_Logistics.h"
#include "game/ui/kit/fitText.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/march/UI_March_Resouce.h"
#include "game/ui/march/UI_Zhushou.h"
#include "game/ui/tutorial/UI_Guide.h"

#include <algorithm>

using namespace eng::act;

namespace {

// The keys by their tags; 1 to 9 are the digits.
enum Key { Zero = 10, Delete, Confirm, Most, Clear, Thousand, Million, KeyCount = 16 };

constexpr float DisplaySize = 64;
constexpr int KeysStep = 56; // of the numbered tutorial

} // namespace

void UI_NumberPad::initcontrols() {
    pad = root->need<eng::Widget>("10000");
    display = pad->need<eng::Label>("20000/2");
    closeArea = root->need<eng::Widget>("3");
    closeImage = closeArea->need<eng::ImageView>("1");
    closeImage->setTouchBeginNeedAE(true);
    onTap(closeImage, [this] { closenumberpadlayout(); });
    for (int key = 1; key <= KeyCount; ++key)
        pad->need<eng::Button>(std::to_string(key).c_str())->onTouch(this, &UI_NumberPad::touchbutton);
}

void UI_NumberPad::onclicknumberinputcontrolls(eng::Label* label, int opener, int64_t most, int64_t least) {
    unload(); // one that is still closing
    if (!show()) return;
    target = label;
    caller = opener;
    max = most;
    value = min = least;
    showValue();
    for (eng::Widget* part : {pad, closeArea}) part->setOpacity(0);
    closeArea->play(fadeIn(0.2f));
    pad->setScale(0.7f);
    pad->play(seq(
        {both({scaleTo(0.2f, 1.1f), fadeIn(0.2f)}), scaleTo(0.05f, 1), call([this] { callback_guide(); })}));
}

void UI_NumberPad::showValue() { fitText(display, std::to_string(value), DisplaySize); }

void UI_NumberPad::touchbutton(eng::Widget* sender, int event) {
    if (event != eng::Ended) return;
    const int key = sender->tag();
    const auto append = [this](int64_t factor, int digit = 0) {
        value = value > (INT64_MAX - digit) / factor ? max : value * factor + digit;
    };
    switch (key) {
    case Zero: append(10); break;
    case Delete: value /= 10; break;
    case Confirm: closenumberpadlayout(); break;
    case Most: value = max; break;
    case Clear: value = 0; break;
    case Thousand: append(1000); break;
    case Million: append(1000000); break;
    default: append(10, key);
    }
    value = std::min(value, max);
    showValue();

    UI_Guide* guide = UI_Guide::existing();
    if (!guide || guide->getguideid() != KeysStep) return;
    if (key == 1) guide->showguide(pad->need<eng::Button>("10"));
    if (key == Zero) {
        guide->finishguide();
        guide->showguide(pad->need<eng::Button>("12"));
    }
}

void UI_NumberPad::closenumberpadlayout() {
    for (int key = 1; key <= KeyCount; ++key)
        pad->need<eng::Button>(std::to_string(key).c_str())->setTouch(false);
    closeImage->setTouch(false);
    closeArea->play(fadeOut(0.2f));
    pad->play(both({fadeOut(0.2f), scaleTo(0.2f, 0.7f)}));
    root->play(after(0.25f, [this] { callfuncclose(); }));
}

void UI_NumberPad::callfuncclose() {
    if (!root) return;
    root->setVisible(false);
    value = std::max(value, min);
    if (target) target->setText(std::to_string(value));
    callback_guide();
    const eng::Ptr<eng::Label> typedInto = std::exchange(target, nullptr);
    unload(); // whoever hears of the number may open the pad again
    dolabelchanged(typedInto);
}

void UI_NumberPad::dolabelchanged(eng::Label* label) {
    switch (caller) {
    case ForMarch: return UIMarch::getInstance()->onlabelchanged();
    case ForArmyFactory: return UI_ArmyFactory::getInstance()->recounttimeandresources();
    case ForWall: return UI_Wall::getInstance()->recounttimeandresources();
    case ForInviteFight: return UI_InviteFight::getInstance()->onLabelchanged(label, int(value));
    case ForTrade: return UI_Trade::getInstance()->OnSaleAmountChanged();
    case ForDonation: return UI_Logistics::getInstance()->OnDonateChanged();
    case ForTax: return HUD::getInstance()->OnTaxLabelChanged();
    case ForTransport:
        if (MenuCityinfo* info = HUD::getInstance()->cityInfo) info->transport.OnLabelChanged();
        return;
    case ForCapital: return UI_Capital::getInstance()->onChangedDonateReso();
    case ForMarchResources: return UI_March_Resouce::getInstance()->OnLabelChanged();
    case ForGovernment: return UI_Government::getInstance()->OnLabelChanged();
    case ForAssistant: return UI_Zhushou::getInstance()->OnLabelChanged();
    case ForSpeedUp: return UI_SpeedUp::getInstance()->OnChoosedItemAmountChanged();
    }
}

void UI_NumberPad::callback_guide() {
    UI_Guide* guide = UI_Guide::existing();
    if (!guide) return;
    if (guide->getguideid() == KeysStep) guide->showguide(pad->need<eng::Button>("1"));
    if (guide->getguideid() == KeysStep + 1) guide->finishguide();
}

void UI_NumberPad::closemenu() {
    unload();
    target = nullptr;
    caller = ForMap;
    value = min = max = 0;
}
