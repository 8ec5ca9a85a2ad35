/*
 * Shows a window on an inner area and moves it by finger, by program or in a glide. The place is
 * kept in gone, and innerPos() turns it into the y-up position that the children are drawn from. A
 * finger passes through grab(), drag() and release(): drag() moves by go(), release() springs back
 * or throws by glide(), and each step of a Glide ends in go() again. go() raises events for the
 * player's moves only. A new size passes through resizeInner(), which clamps gone anew.
 */
#include "engine/ui/ScrollView.h"

#include "engine/core/clock.h"
#include "engine/gfx/canvas.h"
#include "engine/scene/Action.h"

#include <algorithm>
#include <cmath>

namespace eng {
namespace {

constexpr int glideTag = -4711;
constexpr float springSeconds = 0.25f, throwSeconds = 0.6f;
constexpr float slowest = 60; // units a second: a finger slower than this throws nothing

// How far a place lies outside 0..end, with its sign: for an end of 100, -30 gives -30, 130 gives
// 30 and 50 gives 0.
float past(float at, float end) { return at < 0 ? at : std::max(at - end, 0.f); }

// Past an end the area follows the finger half as far.
float pulled(float at, float by, float end) {
    // Undoes the halving first to find where the finger is. At -20 with a move of -10 the finger
    // is at -50, and half of that, -25, is the new place.
    float finger = at + past(at, end) + by;
    return finger - past(finger, end) / 2;
}

} // namespace

// Moves the view to a place over time, starting from wherever the view is at the first step.
class ScrollView::Glide : public Action {
public:
    Glide(Point to, float seconds, bool slowDown, bool byPlayer)
        : to(to), seconds(seconds), slowDown(slowDown), byPlayer(byPlayer) {}

    float step(float dt) override {
        auto* view = static_cast<ScrollView*>(target);
        if (passed == 0) {
            from = view->gone;
            springsBack = from != view->inside(from);
        }
        passed += dt;
        float part = std::min(passed / seconds, 1.f);
        // Fast at first, then slowing: after half the time 7/8 of the way is done.
        if (slowDown) part = 1 - (1 - part) * (1 - part) * (1 - part);
        const Point end = view->inside(to), next = part == 1 ? end : from + (end - from) * part;
        // A glide that starts past an end must stay unclamped, or the area would jump to the end
        // instead of springing back.
        view->go(springsBack ? next : view->inside(next), byPlayer); // the area may have shrunk meanwhile
        return passed >= seconds ? passed - seconds : Running;
    }

private:
    Point from, to;
    float seconds, passed = 0;
    bool slowDown, byPlayer, springsBack = false;
};

ScrollView::ScrollView() {
    setTouch(true);
    Node::setAnchor({0, 0});
}

void ScrollView::setDir(Dir dir) {
    way = dir;
    if (stacks) stack();
}

void ScrollView::setFlow(bool flow) {
    stacks = flow;
    if (flow) stack();
}

// --- the inner area ---

void ScrollView::setInnerSize(Size size) {
    resizeInner(size);
    if (stacks) stack();
}

void ScrollView::resizeInner(Size wanted) {
    // The wish is kept apart from the result. 300 asked in a view 500 high gives an inner height
    // of 500; if the view shrinks to 200, placed() comes back to 300.
    asked = wanted;
    inner = {std::max(wanted.w, size().w), std::max(wanted.h, size().h)};
    gone = inside(gone);
}

void ScrollView::placed() {
    Widget::placed();
    setInnerSize(asked);
}

// In a view 100 high with an inner height of 300, the top (gone.y 0) gives y -200 and the bottom
// (gone.y 200) gives 0.
Point ScrollView::innerPos() const { return {-gone.x, size().h - inner.h + gone.y}; }

void ScrollView::setInnerPos(Point pos) {
    stop(glideTag);
    gone = inside({-pos.x, pos.y - size().h + inner.h});
}

Point ScrollView::room() const { return {inner.w - size().w, inner.h - size().h}; }

// std::clamp needs a room that isn't negative, which resizeInner() ensures by never making inner
// smaller than the view.
Point ScrollView::inside(Point way) const {
    return {std::clamp(way.x, 0.f, room().x), std::clamp(way.y, 0.f, room().y)};
}

void ScrollView::toTop(float seconds) { glide({gone.x, 0}, seconds, true, false); }
void ScrollView::toBottom(float seconds) { glide({gone.x, room().y}, seconds, true, false); }
void ScrollView::toLeft(float seconds) { glide({0, gone.y}, seconds, true, false); }
void ScrollView::toRight(float seconds, bool slowDown) {
    glide({room().x, gone.y}, seconds, slowDown, false);
}

void ScrollView::toPercent(float percent, float seconds) {
    float part = std::clamp(percent, 0.f, 100.f) / 100;
    Point to = way == Horizontal ? Point{room().x * part, gone.y} : Point{gone.x, room().y * part};
    glide(to, seconds, true, false);
}

void ScrollView::setBounceMargin(float left, float right) {
    marginLeft = left;
    marginRight = right;
}

// Replaces a running glide, as all share one tag. Without a duration the move happens at once.
void ScrollView::glide(Point to, float seconds, bool slowDown, bool byPlayer) {
    stop(glideTag);
    if (seconds <= 0) return go(to, byPlayer);
    auto* glide = new Glide(to, seconds, slowDown, byPlayer);
    glide->drop();
    play(glide, glideTag);
}

// An end is reported when it is reached, not while the view rests there: from 5 to 0 reports Top,
// from 0 to -5 doesn't. The Ptr holds the view while handlers run.
void ScrollView::go(Point to, bool byPlayer) {
    Point from = std::exchange(gone, to);
    if (!byPlayer || to == from) return;
    Ptr<ScrollView> alive(this);
    report(Scrolling);
    Point end = room();
    if (from.y > 0 && to.y <= 0) report(Top);
    if (from.y < end.y && to.y >= end.y) report(Bottom);
    if (from.x > 0 && to.x <= 0) report(Left);
    if (from.x < end.x && to.x >= end.x) report(Right);
}

void ScrollView::report(int event) {
    // Calls a copy, so that a handler may set another one while it runs.
    if (Handler call = scrollCall) call(this, event);
}

// --- the finger ---

bool ScrollView::scrollsBy(Point by) const {
    if (!touch() || way == None) return false;
    // An exact diagonal counts as upright. With Both, the stronger direction decides which room is
    // looked at.
    bool upright = std::abs(by.y) >= std::abs(by.x);
    if (way != Both && upright != (way == Vertical)) return false;
    return springs || (upright ? room().y : room().x) > 0;
}

void ScrollView::grab() {
    stop(glideTag);
    speed = {};
    clk::now(movedAt);
}

void ScrollView::drag(Point by) {
    stop(glideTag); // begun under the finger, by the program or by another finger's release
    if (way == Vertical) by.x = 0;
    if (way == Horizontal) by.y = 0;
    double now = movedAt;
    clk::now(now);
    // Smooths the speed: 0.4 of the old and 0.6 of the new. From rest, 10 units in 0.02 seconds
    // give 300. Without time passed the speed stays, which avoids a division by zero.
    if (float dt = float(now - std::exchange(movedAt, now)); dt > 0) speed = speed * 0.4f + by * (0.6f / dt);

    if (!springs) return go(inside({gone.x - by.x, gone.y + by.y}), true);
    // The area follows the finger, so a finger going right lessens gone.x and one going up raises
    // gone.y.
    Point end = room(), to{pulled(gone.x, -by.x, end.x), pulled(gone.y, by.y, end.y)};
    // A negative margin stands for half the width of the view.
    float left = marginLeft < 0 ? size().w / 2 : marginLeft,
          right = marginRight < 0 ? size().w / 2 : marginRight;
    go({std::clamp(to.x, -left, end.x + right), std::clamp(to.y, -size().h / 2, end.y + size().h / 2)}, true);
}

void ScrollView::release() {
    Ptr<ScrollView> alive(this);
    Point end = room(), pull{past(gone.x, end.x), past(gone.y, end.y)};
    if (pull.y) report(pull.y < 0 ? PulledTop : PulledBottom);
    if (pull.x) report(pull.x < 0 ? PulledLeft : PulledRight);
    if (gone != inside(gone)) return glide(inside(gone), springSeconds, true, true);
    double now = movedAt;
    clk::now(now);
    // A finger that lay still for more than a tenth of a second before lifting throws nothing.
    bool rested = now - movedAt > 0.1;
    // The slowing curve starts at three times its average speed, so a third of speed times
    // duration lets the area leave at the finger's speed: 600 units a second go 120 far.
    if (!rested && std::hypot(speed.x, speed.y) > slowest)
        glide(inside({gone.x - speed.x * throwSeconds / 3, gone.y + speed.y * throwSeconds / 3}),
              throwSeconds, true, true);
}

// --- rows ---

void ScrollView::childrenChanged() {
    if (stacks) stack();
}

void ScrollView::stack() {
    float x = 0, y = inner.h;
    for (Node* row : children()) {
        Size s{row->size().w * row->scaleX(), row->size().h * row->scaleY()};
        // The position is that of the anchor. With y at 300, a row 40 high and anchored in its
        // middle goes to 280, and the next starts at 260.
        row->setPos({x + row->anchor().x * s.w, y - (1 - row->anchor().y) * s.h});
        (way == Horizontal ? x : y) += way == Horizontal ? s.w : -s.h;
    }
}

// Long lists cost no more than short ones: rows out of sight are left out. What stands out of a row's box is
// still seen as far as the row's own size.
const std::vector<Node*>& ScrollView::shownChildren() {
    inView.clear();
    Point low = innerPos();
    for (Node* row : drawingOrder()) {
        float w = row->size().w * std::abs(row->scaleX()), h = row->size().h * std::abs(row->scaleY());
        float x = row->pos().x + low.x, y = row->pos().y + low.y;
        // The box of a row without size, or of a turned one, doesn't tell what it covers, so such
        // rows are kept.
        bool sure = !w || !h || row->rotation() != 0;
        if (sure || (x > -2 * w && x < size().w + 2 * w && y > -2 * h && y < size().h + 2 * h))
            inView.push_back(row);
    }
    return inView;
}

void ScrollView::visitInside() {
    canvas::clip({0, 0, size().w, size().h});
    Widget::visitInside();
    canvas::unclip();
}

void ScrollView::copyTo(Widget* copy) const {
    auto* other = static_cast<ScrollView*>(copy);
    other->way = way;
    other->springs = springs;
    other->stacks = stacks;
    other->marginLeft = marginLeft;
    other->marginRight = marginRight;
    other->asked = asked;
    Widget::copyTo(copy);
    // Comes last, because a placed() on the copy before this would clamp it to the room of that
    // moment.
    other->gone = gone;
}

} // namespace eng
