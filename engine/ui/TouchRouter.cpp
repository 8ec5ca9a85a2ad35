/*
 * Finds the widget that a finger or the wheel acts on and tells it what happens. routeTouch()
 * picks the topmost widget at Began and notes it under the touch's id; later events go there
 * wherever the finger is, until a list takes over or the widget is hidden or leaves the scene.
 * Handlers may change the scene at any time, so widgets are held by Ptr and their standing is
 * looked up again. The other functions serve presses by name and the wheel with the same search.
 */
#include "engine/ui/TouchRouter.h"

#include "engine/scene/ClipNode.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Stage.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextEntry.h"
#include "engine/ui/UiLayer.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace eng {
namespace {

constexpr float scrollStart = 10; // a finger that went further than this scrolls
constexpr float wheelStep = 90;

struct Finger {
    Ptr<Widget> widget;                  // null: dropped
    Ptr<ScrollView> scroll;              // once it scrolls
    bool overtaken = false;              // by the tap of another, which may have changed the screen
    std::vector<Ptr<ScrollView>> held{}; // all that stopped under it, whatever becomes of the widget
};
// Never freed, so that no widget is released from here while the program exits.
std::map<int, Finger>& fingers = *new std::map<int, Finger>;

// Without a stencil a plain clip lets nothing through and an inverted one everything. A turned
// stencil counts with the box around it.
bool opens(ClipNode* clip, Point at) {
    Node* shape = clip->stencil();
    if (!shape) return clip->inverted();
    return shape->worldTransform().box({0, 0, shape->size().w, shape->size().h}).contains(at) !=
           clip->inverted();
}

// Searches from front to back: children with z of 0 or more, then the node itself, then those
// below 0. Widgets count only under a UiLayer, and what a list or clip cuts off can't be hit.
Widget* topmost(Node* node, Point at, bool inUi) {
    if (!node->drawn()) return nullptr;
    auto* widget = dynamic_cast<Widget*>(node);
    if (dynamic_cast<ScrollView*>(node) && !widget->Widget::hit(at)) return nullptr;
    if (auto* clip = dynamic_cast<ClipNode*>(node); clip && !opens(clip, at)) return nullptr;
    inUi = inUi || dynamic_cast<UiLayer*>(node);

    std::vector<Node*> order = node->drawingOrder();
    if (widget) {
        const auto& worn = widget->skin()->drawingOrder();
        // The skin's nodes go in first and the sort is stable, so at equal z they lie beneath the
        // children.
        order.insert(order.begin(), worn.begin(), worn.end());
        if (!worn.empty())
            std::stable_sort(order.begin(), order.end(), [](Node* a, Node* b) { return a->z() < b->z(); });
    }
    size_t i = order.size();
    for (; i > 0 && order[i - 1]->z() >= 0; --i)
        if (Widget* found = topmost(order[i - 1], at, inUi)) return found;
    if (inUi && widget && widget->touchable() && widget->hit(at)) return widget;
    for (; i > 0; --i)
        if (Widget* found = topmost(order[i - 1], at, inUi)) return found;
    return nullptr;
}

enum class Standing { Shown, Hidden, Gone };
// Climbs to the current scene; a null node, or one that never gets there, is Gone.
Standing standing(Node* node) {
    bool shown = true;
    for (; node; node = node->parent()) {
        if (node == Stage::scene()) return shown ? Standing::Shown : Standing::Hidden;
        shown = shown && node->drawn();
    }
    return Standing::Gone;
}

// Turns y round: at a design height of 640, 100 from the top becomes 540 from the bottom.
Point toDesign(Point view) { return {view.x, Stage::designSize().h - view.y}; }

// Goes from the inside out until call returns true.
template<class F> void eachScroll(Node* from, F call) {
    for (Node* node = from; node; node = node->parent())
        if (auto* scroll = dynamic_cast<ScrollView*>(node))
            if (call(scroll)) return;
}

void begin(Touch& touch, Widget* widget) {
    bool taken =
        std::any_of(fingers.begin(), fingers.end(), [&](auto& f) { return f.second.widget == widget; });
    // A second finger on the same widget is noted without one, so its later events reach nobody.
    Finger& finger = fingers[touch.id] = {taken ? nullptr : widget, nullptr};
    if (taken) return;
    eachScroll(widget, [&finger](ScrollView* scroll) {
        // Touching stops the lists around the widget, even if the finger never scrolls; end()
        // releases them.
        scroll->grab();
        finger.held.emplace_back(scroll);
        return false;
    });
    widget->deliver(Began, toDesign(touch.at));
}

// A finger that goes far enough belongs to the list around the widget from then on.
bool startScroll(Finger& finger, Touch& touch) {
    Point way{touch.at.x - touch.start.x, touch.start.y - touch.at.y};
    // A slider keeps its finger, or dragging the knob would scroll the list around it.
    if (std::hypot(way.x, way.y) <= scrollStart || dynamic_cast<Slider*>(finger.widget.get())) return false;
    eachScroll(finger.widget, [&](ScrollView* scroll) {
        if (scroll->scrollsBy(way)) finger.scroll = scroll;
        return finger.scroll != nullptr;
    });
    return finger.scroll;
}

void move(Touch& touch) {
    Finger& finger = fingers[touch.id];
    Ptr<Widget> widget = finger.widget;
    if (!widget) return;
    Point at = toDesign(touch.at), by = at - toDesign(touch.before);
    if (finger.scroll) return finger.scroll->drag(by);
    Standing now = standing(widget);
    if (now != Standing::Shown) {
        // Cleared first, so that end() doesn't tell the widget a second time.
        finger.widget = nullptr;
        if (now == Standing::Hidden) widget->deliver(Cancelled, at);
    } else if (startScroll(finger, touch)) {
        Ptr<ScrollView> scroll = finger.scroll;
        widget->deliver(Cancelled, at);
        scroll->drag(by);
    } else {
        widget->deliver(Moved, at);
    }
}

void end(Touch& touch, bool lifted) {
    // Taken out of the map before anything is called, so that handlers don't find this finger
    // there.
    Finger finger = std::move(fingers[touch.id]);
    fingers.erase(touch.id);
    Standing now =
        finger.scroll ? Standing::Gone : standing(finger.widget); // a scrolled widget has been told
    Point at = toDesign(touch.at);
    bool good = lifted && !finger.overtaken && now == Standing::Shown && finger.widget->touchable() &&
                finger.widget->Widget::hit(at);
    // Marks the other fingers before the tap is delivered; they will end as Cancelled.
    for (auto& [id, other] : fingers) other.overtaken |= good;
    for (ScrollView* scroll : finger.held)
        if (standing(scroll) != Standing::Gone) scroll->release();
    if (now != Standing::Gone) finger.widget->deliver(good ? Ended : Cancelled, at);
}

} // namespace

Widget* widgetAt(Point world) { return Stage::scene() ? topmost(Stage::scene(), world, false) : nullptr; }

static Point middleOf(const Widget* widget) {
    return widget->toWorld({widget->size().w / 2, widget->size().h / 2});
}

bool isReachable(const Widget* widget) {
    const Point at = middleOf(widget);
    const Size screen = Stage::designSize();
    // The middle must be on the screen and not covered, not even by a touchable child.
    return Rect{0, 0, screen.w, screen.h}.contains(at) && widgetAt(at) == widget;
}

static Widget* findReachable(Node* node, const std::string& name) {
    if (!node || !node->drawn()) return nullptr;
    auto* widget = dynamic_cast<Widget*>(node);
    if (widget && widget->name() == name && isReachable(widget)) return widget;
    for (Node* child : node->children())
        if (Widget* found = findReachable(child, name)) return found;
    return nullptr;
}

bool pressNamed(const std::string& name) {
    // Holds the widget between the two events, as the first may remove it.
    const Ptr<Widget> widget(findReachable(Stage::scene(), name));
    if (!widget) return false;
    for (int event : {Began, Ended}) widget->deliver(event, middleOf(widget));
    return true;
}

bool routeTouch(int event, Touch& touch) {
    if (event == Began) {
        Widget* widget = widgetAt(toDesign(touch.at));
        // Ends other typing before the touched widget hears of the finger.
        TextEntry::leaveFor(widget);
        if (widget) begin(touch, widget);
        return widget;
    }
    if (event == Moved)
        move(touch);
    else
        end(touch, event == Ended);
    return true;
}

bool routeWheel(Point view, float steps) {
    Widget* widget = widgetAt(toDesign(view));
    eachScroll(widget, [steps](ScrollView* scroll) {
        float by = steps * wheelStep;
        // Plays a finger: one step up or down is a drag of 90 units. A list that can't scroll that
        // way leaves it to the one around it.
        Point way = scroll->dir() == ScrollView::Horizontal ? Point{by, 0} : Point{0, -by};
        if (!scroll->scrollsBy(way)) return false;
        Ptr<ScrollView> alive(scroll);
        scroll->grab();
        scroll->drag(way);
        // Clears the speed that drag() measured; release() then only springs back if the list is
        // past an end.
        scroll->grab(); // it isn't thrown on
        scroll->release();
        return true;
    });
    return widget;
}

} // namespace eng
