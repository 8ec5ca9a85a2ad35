/*
 * Draws a mark over a picture and shows or hides it with `ticked`. A finished touch flips the
 * state and then tells the handler; setSelected() alone tells nobody.
 */
#include "engine/ui/CheckBox.h"

namespace eng {

CheckBox::~CheckBox() {
    if (mark) dropPart(mark);
}

void CheckBox::initRenderer() {
    mark = make<Picture>();
    adoptPart(mark);
    PictureWidget::initRenderer();
    setSelected(false);
}

void CheckBox::loadMark(const std::string& file) { mark->load(file); }

void CheckBox::setSelected(bool selected) {
    ticked = selected;
    mark->setVisible(selected);
}

void CheckBox::placed() {
    PictureWidget::placed();
    mark->setSize(size());
    mark->setPos({size().w / 2, size().h / 2});
}

void CheckBox::drawSkin() {
    PictureWidget::drawSkin();
    mark->visit();
}

void CheckBox::fingered(int event) {
    if (event != Ended) return;
    setSelected(!ticked);
    // Called through a copy, so the handler may replace `toggleCall` while it runs.
    if (Handler call = toggleCall) call(this, ticked ? Selected : Unselected);
}

// The toggle handler isn't copied; a clone needs its own.
void CheckBox::copyTo(Widget* copy) const {
    auto* other = static_cast<CheckBox*>(copy);
    other->mark->copy(*mark);
    other->setSelected(ticked);
    PictureWidget::copyTo(copy);
}

} // namespace eng
