/*
 * Adds a hit test for a diamond at the picture's foot, used instead of the widget's own test when
 * switched on.
 */
#include "engine/ui/ImageView.h"

namespace eng {

void ImageView::setBaseHit(bool on, float band) {
    atFoot = on;
    footBand = band;
}

// An anchor x of 0 falls back to the usual test, as x0 is a divisor below. For 100 by 80, a
// centred anchor and band 0, the corners are (-50, -20), (0, -40), (50, -20) and (0, 0); at x =
// -25 `slant` is -10, so y from -30 to -10 hits.
bool ImageView::publicHitTest(Point world) {
    if (!atFoot || !anchor().x) return Widget::hit(world);
    float w = size().w, h = size().h, x0 = -w * anchor().x, y0 = -h * anchor().y;
    Point at = worldTransform().inverse()(world) - childOrigin();
    float lower = y0 + h * anchor().y * 0.5f, top = y0 + h * anchor().y + footBand;
    if (at.x < x0 || at.x > x0 + w || at.y < y0 || at.y > top) return false;
    float slant = 0.5f * at.x * y0 / x0;
    if (at.x > x0 + w * 0.5f) slant = -slant;
    if (at.y < lower) return at.y >= y0 - slant;
    return at.y <= lower + footBand || at.y <= top + slant;
}

} // namespace eng
