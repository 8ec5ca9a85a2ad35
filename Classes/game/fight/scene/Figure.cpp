/*
 * Shows what befalls a figure on the battlefield: outlines, hits, losses in red digits, death and
 * its undoing. The methods do not wait but queue timed actions on the views and return, with
 * delays counted from the call. Moving, Fading and Showing mark running actions, so that a later
 * call can find or stop them.
 */
#include "game/fight/scene/Figure.h"

#include "engine/engine.h"
#include "game/fight/scene/Weapon.h"
#include "game/ui/UI_Setting.h"

using namespace eng::act;

void SetColorNumber(View label, int number) {
    const std::string signs = "-" + std::to_string(number);
    label->skin()->removeChildren();
    for (size_t k = 0; k < signs.size(); ++k) {
        auto* sign = eng::make<eng::Sprite>(std::string("numbers/r") + signs[k] + ".png");
        const float step = sign->size().w, width = step * float(signs.size());
        // Centres the row of signs. On a label 100 wide, "-45" in digits 20 wide takes 60, so the
        // signs stand at 30, 50 and 70.
        sign->setPos({(label->size().w - width + step) / 2 + step * float(k), label->size().h / 2});
        label->skin()->addChild(sign);
        label["#plate"]->setSize({width + step, label["#plate"]->size().h});
    }
}

namespace fight {

void Effect::playOn(eng::Node* ground) const {
    eng::Animation* animation = name ? eng::animations::get(name) : nullptr;
    // A missing animation ends here, before a sprite is made that would have nothing to play and
    // no moment to detach.
    if (!animation) return;
    auto* sprite = eng::make<eng::Sprite>();
    sprite->setPos(at);
    sprite->setScale(scale);
    sprite->setFlipX(mirrored);
    sprite->setRotation(rotation);
    sprite->play(
        seq({wait(delay), eng::act::times(times, animate(animation)), call([sprite] { sprite->detach(); })}));
    ground->addChild(sprite, 1000);
}

void Figure::outline(bool own) {
    constexpr eng::Color Own{0, 225, 0}, Target{235, 4, 1};
    removeOutline();
    eng::Sprite* sprite = picture.as<eng::ImageView>()->sprite();
    eng::RenderTexture* stroke = eng::RenderTexture::outline(sprite, 4, own ? Own : Target);
    if (!stroke) return;
    stroke->setPos({sprite->size().w / 2, sprite->size().h / 2});
    stroke->play(forever(seq({fadeTo(0.5f, 128), fadeTo(0.5f, 255)})));
    sprite->addChild(stroke, -5, OutlineTag);
}

void Figure::removeOutline() { picture->skin()->removeChild(OutlineTag); }

void Figure::burst(const char* animation) const {
    Effect{animation, {view->size().w / 2, view->size().h / 2}, HitTime - 0.1f, 1.4f}.playOn(view->skin());
}

void Figure::sound(float delay, const std::string& file) const {
    view->play(after(delay, [file] { UI_Setting::getInstance()->PlaySE(file); }));
}

void Figure::suffer(float delay, int kind, int damage, View label, eng::Point at) {
    static constexpr const char* byKind[] = {nullptr, "beiqiangji", "beihongzha", "beipaoji"};
    if (damage <= 0) return;
    if (kind >= Land && kind <= Navy) Effect{byKind[kind], at, delay, 1.3f}.playOn(view->skin());
    // The call holds a plain `this`, so the Figure must stay where it is until the delay is over.
    // The loss is written even if the kind has no effect.
    label->play(after(delay, [this, label, damage] { showLoss(label, damage); }));
}

// Losses that follow each other faster than they can be read add up.
void Figure::showLoss(View label, int damage) {
    // A hit of 30 while a loss of 50 is still showing writes 80; after the label has faded it
    // writes 30. So the question whether Showing runs must come before the stop below.
    lossShown = (label->running(Showing) ? lossShown : 0) + damage;
    SetColorNumber(label, lossShown);
    if (!label->running(Moving)) label->play(jumpBy(0.3f, {}, 30, 1), Moving);
    label->stop(Showing);
    label->play(seq({fadeIn(0.1f), wait(1.1f), fadeOut(0.2f)}), Showing);
}

void Figure::die(float delay, float fadeDelay, int type, eng::Point at) {
    const char* name = type == Air ? "xiaomiekongjun" : type == Navy ? "xiaomiehaijun" : "xiaomielujun";
    Effect{name, at, delay, 1.8f}.playOn(view->skin());
    if (weapon) sound(delay, weapon->defeatSound());
    dying = true;
    // Played under Fading so that revive can break it off halfway.
    view->play(seq({wait(fadeDelay), fadeOut(0.2f), hide()}), Fading);
}

void Figure::revive() {
    dying = false;
    view->stop(Fading);
    // Stopping a fade leaves the opacity where it had got to, so it is set back to full.
    view->setOpacity(255);
}

void Figure::flash(float delay, AttackOrder order, View attacked, View hit) {
    if (order == AttackOrder::None) return;
    (order == AttackOrder::Attacked ? attacked : hit)->play(seq({wait(delay), fadeIn(0.3f), fadeOut(0.3f)}));
}

} // namespace fight
