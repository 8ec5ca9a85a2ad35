/*
 * Turns a finger's place along the width into a whole percentage and moves the knob there. Program
 * and finger both go through setPercent(), but only fingered() calls the handler, and only when
 * the number has changed.
 */
#include "engine/ui/Slider.h"

#include <algorithm>
#include <cmath>

namespace eng {

Slider::~Slider() {
    if (knob) dropPart(knob);
}

void Slider::initRenderer() {
    // The knob has to exist before the base class sets the skin, since placed() uses it.
    knob = make<Picture>();
    adoptPart(knob);
    PictureWidget::initRenderer();
}

void Slider::loadKnob(const std::string& file) {
    knob->load(file);
    knob->setSize(knob->pictureSize());
}

void Slider::setPercent(int percent) {
    part = std::clamp(percent, 0, 100);
    placed();
}

void Slider::placed() {
    PictureWidget::placed();
    knob->setPos({size().w * part / 100, size().h / 2});
}

void Slider::drawSkin() {
    PictureWidget::drawSkin();
    knob->visit();
}

bool Slider::hit(Point world) {
    Point at = worldTransform().inverse()(world);
    Size reach = knob->size();
    return Widget::hit(world) ||
           (std::abs(at.x - knob->pos().x) <= reach.w / 2 && std::abs(at.y - knob->pos().y) <= reach.h / 2);
}

void Slider::fingered(int event) {
    if (event == Cancelled || !size().w) return;
    int before = part;
    // At 150 of a width of 200 this gives 75; a finger beyond an end is cut to 0 or 100.
    setPercent(int(std::lround(worldTransform().inverse()(touchNow()).x / size().w * 100)));
    if (part == before) return;
    if (Handler call = slideCall) call(this, PercentChanged);
}

void Slider::copyTo(Widget* copy) const {
    auto* other = static_cast<Slider*>(copy);
    other->knob->copy(*knob);
    other->knob->setSize(knob->size());
    other->part = part;
    PictureWidget::copyTo(copy);
}

} // namespace eng
