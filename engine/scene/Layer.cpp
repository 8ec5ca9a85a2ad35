/*
 * Fills a layer's rectangle, from its own origin to its size, with its color.
 */
#include "engine/scene/Layer.h"

#include "engine/gfx/canvas.h"

namespace eng {

bool ColorLayer::init(Color color, Size size) {
    setColor(color);
    setSize(size);
    return true;
}

void ColorLayer::draw() { canvas::fill(Rect{0, 0, size().w, size().h}, color()); }

} // namespace eng
