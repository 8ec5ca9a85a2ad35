/*
 * Queues what the host reports of fingers, text and keys, and hands it out in order when deliver()
 * is called. Neighbouring pointer events of one kind go out as one batch through began(), moved()
 * or lifted(). A new finger is offered to the router first; if that declines, the finger goes to
 * the listening layers, each of which keeps the ids it follows. The Touch pointers handed out
 * point into `fingers`, so an entry stays there until the calls about its end are over.
 */
#include "engine/scene/touch.h"

#include "engine/scene/Layer.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <map>
#include <set>

namespace eng {

struct Listener {
    // Weak, so listening doesn't keep a layer alive; callLayers() sweeps out entries whose layer
    // is gone.
    Weak<Layer> layer;
    bool allAtOnce;
    std::set<int> fingers; // that it answered true for
};
struct Finger {
    Touch touch;
    bool routed = false; // a widget's
};
// `kind` tells which fields count: event, id and at for Pointer, text for Text, key for Press.
struct Event {
    enum Kind { Pointer, Text, Press } kind;
    int event = 0, id = 0;
    Point at;
    std::string text;
    Key key{};
};

static std::vector<Listener>& listeners = *new std::vector<Listener>;
// A map, because its elements keep their addresses while other fingers come and go.
static std::map<int, Finger>& fingers = *new std::map<int, Finger>;
static std::vector<Event>& waiting = *new std::vector<Event>;
static input::Router router = nullptr;
static input::Typing* typing = nullptr;

// A layer is listed once; a second call only changes its mode and keeps the fingers it follows.
void Layer::listenTouches(bool allAtOnce) {
    for (Listener& l : listeners)
        if (l.layer.get() == this) {
            l.allAtOnce = allAtOnce;
            return;
        }
    listeners.push_back({this, allAtOnce, {}});
}

// Climbs the parents: one hidden ancestor, or a chain that never reaches the running scene, gives
// false.
static bool onStage(const Node* node) {
    for (; node; node = node->parent()) {
        if (!node->visible()) return false;
        if (node == Stage::scene()) return true;
    }
    return false;
}

// Gets no `Began`; callLayer() has already asked onTouchBegan() by then.
static void callSingle(Listener& own, int event, Touch* touch, TouchInfo* info) {
    Layer* layer = own.layer;
    if (event == Moved) return layer->onTouchMoved(touch, info);
    event == Ended ? layer->onTouchEnded(touch, info) : layer->onTouchCancelled(touch, info);
}

// A layer hears of a finger to its end once it heard of its coming, also when it was hidden meanwhile.
static void callLayer(size_t index, int event, std::vector<Touch*> touches) {
    // Indexed by the event, so the order must match Began = 0 to Cancelled = 3.
    static constexpr void (Layer::*together[])(const std::vector<Touch*>&, TouchInfo*) = {
        &Layer::onTouchesBegan, &Layer::onTouchesMoved, &Layer::onTouchesEnded, &Layer::onTouchesCancelled};
    Layer* layer = listeners[index].layer;
    if (!layer || (event == Began && !onStage(layer))) return;
    TouchInfo info{layer};
    bool allAtOnce = listeners[index].allAtOnce;
    if (event == Began) {
        for (Touch* touch : touches)
            if (listeners[index].layer && (allAtOnce || layer->onTouchBegan(touch, &info)))
                listeners[index].fingers.insert(touch->id);
    } else {
        std::set<int>& own = listeners[index].fingers;
        // `touches` is this call's own copy, so leaving out fingers the layer never took doesn't
        // affect the next layer.
        std::erase_if(touches, [&own](Touch* t) { return !own.count(t->id); });
        // Forgotten before the handlers run, as `own` refers into a list that they may grow.
        if (event != Moved)
            for (Touch* touch : touches) own.erase(touch->id);
    }
    if (touches.empty()) return;
    if (const auto call = together[event]; allAtOnce) return (layer->*call)(touches, &info);
    for (Touch* touch : touches)
        if (event != Began && listeners[index].layer) callSingle(listeners[index], event, touch, &info);
}

static void callLayers(int event, const std::vector<Touch*>& touches) {
    if (touches.empty()) return;
    std::erase_if(listeners, [](const Listener& l) { return !l.layer; });
    // `n` is fixed: a layer that starts to listen inside a handler first hears the next batch.
    // Dead entries are removed before the loop, where no index is in use.
    for (size_t i = 0, n = listeners.size(); i < n; ++i) callLayer(i, event, touches);
}

static void began(const std::vector<Event>& run) {
    std::vector<Touch*> fresh;
    for (const Event& e : run) {
        auto [it, isNew] = fingers.try_emplace(e.id);
        // A second `Began` for a finger that is still down is ignored.
        if (!isNew) continue;
        Finger& finger = it->second;
        finger.touch = {e.id, e.at, e.at, e.at};
        finger.routed = router && router(Began, finger.touch);
        if (!finger.routed) fresh.push_back(&finger.touch);
    }
    callLayers(Began, fresh);
}

// Several moves of one finger in a batch become one: from (4, 0) through (10, 0) to (14, 0) gives
// `before` (4, 0) and `at` (14, 0).
static void moved(const std::vector<Event>& run) {
    std::map<int, Point> ways;
    for (const Event& e : run) ways[e.id] = e.at;
    std::vector<Touch*> down;
    bool any = false;
    for (auto& [id, finger] : fingers) {
        Touch& touch = finger.touch;
        // Done for resting fingers too. They are passed along with the moving ones, and equal
        // places show that they stood still.
        touch.before = touch.at;
        auto way = ways.find(id);
        if (way != ways.end()) touch.at = way->second;
        if (!finger.routed) {
            down.push_back(&touch);
            any = any || way != ways.end();
        } else if (way != ways.end() && router) {
            router(Moved, touch);
        }
    }
    // Layers aren't called when only routed fingers moved.
    if (any) callLayers(Moved, down);
}

static void lifted(int event, const std::vector<Event>& run) {
    std::vector<Touch*> gone;
    for (const Event& e : run) {
        auto it = fingers.find(e.id);
        if (it == fingers.end()) continue;
        Touch& touch = it->second.touch;
        touch.before = touch.at;
        touch.at = e.at;
        if (!it->second.routed)
            gone.push_back(&touch);
        else if (router)
            router(event, touch);
    }
    callLayers(event, gone);
    // Erased after the calls, since `gone` points into the map. Inside the handlers isTouched()
    // therefore still counts the finger.
    for (const Event& e : run) fingers.erase(e.id);
}

void input::route(Router r) { router = r; }
void input::typeAt(Typing* t) { typing = t; }
input::Typing* input::typedAt() { return typing; }

void input::finger(int event, int id, Point view) {
    waiting.push_back({Event::Pointer, event, id, view, "", {}});
}

// The newest queued place wins over the delivered one; an unknown finger gives Point{}.
Point input::lastPlace(int finger) {
    for (size_t i = waiting.size(); i-- > 0;)
        if (waiting[i].kind == Event::Pointer && waiting[i].id == finger) return waiting[i].at;
    auto it = fingers.find(finger);
    return it == fingers.end() ? Point{} : it->second.touch.at;
}

bool input::isTouched() { return !fingers.empty(); }

void input::text(const std::string& utf8) { waiting.push_back({Event::Text, 0, 0, {}, utf8, {}}); }
void input::key(Key key) { waiting.push_back({Event::Press, 0, 0, {}, "", key}); }

void input::deliver() {
    // The queue is emptied first, so input added by a handler waits for the next delivery.
    std::vector<Event> all = std::exchange(waiting, {});
    for (size_t i = 0; i < all.size();) {
        const Event& first = all[i];
        if (first.kind != Event::Pointer) {
            input::Typing now = typing ? *typing : input::Typing(); // the call may end the typing
            if (first.kind == Event::Text && now.text) now.text(first.text);
            if (first.kind == Event::Press && now.key) now.key(first.key);
            ++i;
            continue;
        }
        std::vector<Event> run;
        // Began 1, Began 2, Moved 1 becomes two batches, {1, 2} and {1}; a change of kind ends a
        // batch, which keeps the order.
        for (; i < all.size() && all[i].kind == Event::Pointer && all[i].event == first.event; ++i)
            run.push_back(all[i]);
        if (first.event == Began)
            began(run);
        else if (first.event == Moved)
            moved(run);
        else
            lifted(first.event, run);
    }
}

} // namespace eng
