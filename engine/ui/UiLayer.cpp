/*
 * Keeps the widgets in one inner panel, apart from child layers, and has finger input go to
 * routeTouch.
 */
#include "engine/ui/UiLayer.h"

#include "engine/ui/TouchRouter.h"
#include "engine/ui/Widget.h"

namespace eng {

bool UiLayer::init() {
    input::route(routeTouch);
    panel = make<Layer>();
    addChild(panel);
    return true;
}

void UiLayer::addWidget(Widget* widget) { panel->addChild(widget); }

void UiLayer::removeChildren() {
    panel->removeChildren();
    // Walks a copy, since detaching changes the list.
    for (Node* child : std::vector<Node*>(children()))
        if (child != panel) child->detach();
}

Widget* UiLayer::widget(int tag) const { return panel->child<Widget>(tag); }

} // namespace eng
