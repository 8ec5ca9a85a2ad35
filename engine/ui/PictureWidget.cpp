/*
 * Works on the Picture that is the widget's skin: load() fits the widget to a loaded texture and
 * otherwise only places it.
 */
#include "engine/ui/PictureWidget.h"

namespace eng {

void PictureWidget::initRenderer() { setSkin(make<Picture>()); }

void PictureWidget::load(const std::string& file) {
    picture()->load(file);
    if (picture()->texture())
        fit();
    else
        placed();
}

void PictureWidget::copyTo(Widget* copy) const {
    static_cast<PictureWidget*>(copy)->picture()->copy(*picture());
    Widget::copyTo(copy);
}

} // namespace eng
