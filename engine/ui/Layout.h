#pragma once

#include "engine/ui/PictureWidget.h"

namespace eng {

// A panel: a picture, a filled rectangle, or nothing but a place for others.
class Layout : public PictureWidget {
public:
    Layout() { Node::setAnchor({0, 0}); }
    std::string description() override { return "Layout"; }

protected:
    Widget* blank() const override { return new Layout; }
};

} // namespace eng
