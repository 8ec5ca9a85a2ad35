/*
 * Hands its percentage to the picture as a share just before drawing: 25 becomes 0.25 of the
 * width.
 */
#include "engine/ui/LoadingBar.h"

#include <algorithm>

namespace eng {

void LoadingBar::setPercent(int percent) { part = std::clamp(percent, 0, 100); }

void LoadingBar::drawSkin() {
    picture()->setShownPart(part / 100.f);
    PictureWidget::drawSkin();
}

void LoadingBar::copyTo(Widget* copy) const {
    static_cast<LoadingBar*>(copy)->part = part;
    PictureWidget::copyTo(copy);
}

} // namespace eng
