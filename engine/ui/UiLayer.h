#pragma once

#include "engine/scene/Layer.h"

namespace eng {

class Widget;

// Its widgets are ordered among themselves in one panel at z 0. Child layers lie under or over that panel as
// a whole, so that a box on a higher layer covers every widget here.
class UiLayer : public Layer {
public:
    bool init() override;
    void addWidget(Widget* widget);
    void removeChildren() override; // the widgets and the layers
    Widget* widget(int tag) const;  // null when there is none

private:
    Node* panel = nullptr;
};

} // namespace eng
