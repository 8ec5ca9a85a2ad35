/*
 * Checks the node tree without looking at a pixel: placing, drawing order, look-ups, schedules,
 * actions, touches and quad buffers. Small nodes and actions write down what is called on them,
 * and the tests compare these notes with what is expected. Time passes only through frames(),
 * which hands Stage a step of chosen length, so ticks and actions can be counted exactly. Much of
 * it is about lifetime: what a Ptr holds stays, while nodes may be detached or deleted in the
 * middle of a frame.
 */
#include "engine/engine.h"

#include <gtest/gtest.h>

using namespace eng;

namespace {

std::string trail; // what was drawn or called

struct Mark : Node {
    using Node::init;
    bool init(const std::string& name, int z = 0) {
        setName(name);
        setZ(z);
        return true;
    }
    void draw() override { trail += name(); }
};

// Leaves the trail empty, so one drawing never runs into the next.
std::string drawn(Node* root) {
    trail.clear();
    root->visit();
    return std::exchange(trail, "");
}

void frames(int n, double dt = 1 / 60.) {
    for (int i = 0; i < n; ++i) Stage::frame(dt, 0, 0);
}

// Wraps a function as an action: it goes on while the function returns Action::Running and is over
// when it returns 0.
struct Step : Action {
    std::function<float(float)> does;
    bool init(std::function<float(float)> f) {
        does = std::move(f);
        return true;
    }
    float step(float dt) override { return does(dt); }
};
struct Ticker : Node {
    std::function<void(float)> does;
    void due(float dt) override { does(dt); }
};

TEST(Scene, NodesTurnAndScaleAboutTheirAnchor) {
    Ptr<Node> panel = make<Node>(), item = make<Node>();
    panel->setSize({200, 100});
    panel->setPos({500, 300}); // its corner at (400, 250)
    panel->addChild(item);
    item->setSize({20, 10});
    item->setPos({50, 20});
    EXPECT_EQ(item->worldPos(), (Point{450, 270}));
    // The item's anchor is its middle, so its corner lies half its size, (10, 5), from (450, 270).
    // Scaled by 2 and 3 that becomes (20, 15), which gives (430, 255).
    EXPECT_EQ(item->toWorld({0, 0}), (Point{440, 265}));
    item->setScale(2, 3);
    EXPECT_EQ(item->toWorld({0, 0}), (Point{430, 255}));
    item->setRotation(90); // clockwise: right goes down
    // This is the middle of the right edge, 10 from the anchor and 20 once scaled. Turned
    // clockwise it points down, from y = 270 to 250.
    Point corner = item->toWorld({20, 5});
    EXPECT_NEAR(corner.x, 450, 1e-3);
    EXPECT_NEAR(corner.y, 250, 1e-3);
    EXPECT_NEAR(item->toLocal(corner).x, 20, 1e-3);
    panel->setSize({400, 100}); // moves no child within it
    // The panel keeps its middle at 500, so with a width of 400 its corner moves to 300, and the
    // item at 50 from there to 350.
    EXPECT_EQ(item->worldPos(), (Point{350, 270}));
    // Positions alone, whatever the anchors and scales.
    EXPECT_EQ(item->toWorldPosition({1, 2}), (Point{551, 322}));
    // These two add or take away positions only: 500 + 50 + 1 = 551 and 300 + 20 + 2 = 322.
    EXPECT_EQ(item->toNodePosition({551, 322}), (Point{1, 2}));
}

TEST(Scene, DrawingFollowsZThenArrival) {
    Ptr<Node> root = make<Mark>("R");
    Ptr<Node> a = make<Mark>("a"), b = make<Mark>("b", -1), c = make<Mark>("c"), d = make<Mark>("d", 5);
    for (Node* n : {a.get(), d.get(), b.get(), c.get()}) root->addChild(n);
    // Children below zero come before the parent's own drawing, the others after it; equal ones
    // follow in order of arrival.
    EXPECT_EQ(drawn(root), "bRacd");
    a->setZ(5); // joins its equals as the last
    EXPECT_EQ(drawn(root), "bRcda");
    root->addChild(make<Mark>("e"), 5, 77);
    d->setVisible(false);
    EXPECT_EQ(drawn(root), "bRcae");
    EXPECT_EQ(root->children()[1], d.get()); // in order of adding
    root->removeChild(77);
    // No child has this tag, and c is detached twice; neither may do harm.
    root->removeChild(78);
    c->detach();
    c->detach();
    EXPECT_EQ(drawn(root), "bRa");
}

TEST(Scene, RenderChildrenAreDrawnLastAddedFirstAndKnownToNobodyElse) {
    Ptr<Node> root = make<Mark>("R");
    root->addChild(make<Mark>("k"));
    Ptr<Node> a = make<Mark>("a", 9), b = make<Mark>("b");
    root->addRenderChild(a, 0, false);
    EXPECT_EQ(drawn(root), "Rk");
    root->addRenderChild(a, 0, true);
    root->addRenderChild(b, 0, true);
    // Drawn render children take the place of the node's own drawing and of its children, until
    // m_bVisitChildren brings both back in front of them. The z of 9 given to a plays no part.
    EXPECT_EQ(drawn(root), "ba");
    root->m_bVisitChildren = true;
    EXPECT_EQ(drawn(root), "Rkba");
    EXPECT_EQ(a->parent(), root.get());
    EXPECT_EQ(root->children().size(), 1u);
    a->detach();
    root->removeChildren();
    // Neither detach() nor removeChildren() takes out a render child; only the calls made for them
    // do.
    EXPECT_EQ(drawn(root), "Rba");
    root->removeAllRenderChild();
    EXPECT_EQ(drawn(root), "R");
    root = nullptr;
    Ref::freeUnheld();
    // The test still holds a after its parent is gone, so the pointer to the parent must have been
    // cleared.
    EXPECT_EQ(a->parent(), nullptr);
}

TEST(Scene, LookUpsKnowTheirLevel) {
    Ptr<Node> root = make<Node>();
    auto* panel = make<Node>();
    auto* row = make<ColorLayer>(Color{}, Size{10, 10});
    root->addChild(panel, 0, 1);
    panel->addChild(row, 0, 2);
    panel->addChild(make<Node>(), 0, 2);
    row->addChild(make<Node>(), 0, 1);
    row->setName("row");
    EXPECT_EQ(root->child(2), nullptr);
    EXPECT_EQ(root->find(2), row);
    // The node inside row has tag 1 too, but the nearer one wins.
    EXPECT_EQ(root->find(1), panel);
    EXPECT_EQ(panel->find("row"), row);
    EXPECT_EQ(root->need<ColorLayer>("1/2"), row);
    EXPECT_EQ(root->at("1/#row/1"), row->child(1));
    int lines = 0;
    readLog([&lines](const std::string&) { ++lines; });
    EXPECT_EQ(panel->child<Sprite>(2), nullptr);   // another kind: one line
    EXPECT_NE(root->need<Sprite>("1/3"), nullptr); // a stray one, and a line
    EXPECT_EQ(root->child<Sprite>(9), nullptr);    // absent: no line
    readLog(nullptr);
    EXPECT_EQ(lines, 2);

    row->setTemplate(true);
    // A template is no longer counted among the children and survives removeChildren(), yet it can
    // still be found by its tag. Adding it somewhere makes it a plain child again.
    EXPECT_EQ(panel->children().size(), 1u);
    panel->removeChildren();
    EXPECT_EQ(panel->child(2), row);
    root->addChild(row);
    EXPECT_FALSE(row->isTemplate());
}

TEST(Scene, SchedulesTickOnTheQuarterAndNeverTwiceAFrame) {
    Ptr<Ticker> node = make<Ticker>();
    std::vector<float> ticks;
    node->does = [&ticks](float dt) { ticks.push_back(dt); };
    node->every(0.25f);
    // A quarter of a second is 15 frames of 1/60, so 14 bring no tick and the next one does. A
    // single frame of 3 seconds gives one tick with the whole time, not twelve.
    frames(14);
    EXPECT_TRUE(ticks.empty());
    frames(1);
    ASSERT_EQ(ticks.size(), 1u);
    EXPECT_NEAR(ticks[0], 0.25, 1e-4);
    frames(1, 3); // tables were loading
    ASSERT_EQ(ticks.size(), 2u);
    EXPECT_NEAR(ticks[1], 3, 1e-4);
    Stage::halt();
    frames(1, 60);
    Stage::resume();
    frames(1, 60); // counts as one frame
    // Time spent halted is not counted, and the long frame after resume() counts as one. With
    // these 13 that makes 14, so the tick comes with the next.
    frames(13);
    EXPECT_EQ(ticks.size(), 2u);
    frames(1);
    EXPECT_EQ(ticks.size(), 3u);
    node->never();
    frames(30);
    EXPECT_EQ(ticks.size(), 3u);
}

TEST(Scene, ActionsBeginWithTheNextFrameAndCountFromThere) {
    Ptr<Node> node = make<Node>();
    std::vector<float> steps;
    auto record = [&steps](float dt) {
        steps.push_back(dt);
        return steps.size() == 3 ? 0 : Action::Running;
    };
    onMain([&] { node->play(make<Step>(record), 4); }); // in a frame that takes long
    frames(1, 5);
    EXPECT_TRUE(steps.empty());
    EXPECT_TRUE(node->running(4) && node->running() && !node->running(5));
    // The running action adds a holder to the node beside the Ptr here, and gives it up at its
    // end.
    EXPECT_EQ(node->holders(), 2);
    frames(1, 5);
    frames(5, 0.5);
    // The first step gets 0 even though its frame lasted 5 seconds, so a slow frame skips no part
    // of the action. The third step ends it, and the other three frames add nothing.
    EXPECT_EQ(steps, (std::vector<float>{0, 0.5, 0.5}));
    EXPECT_FALSE(node->running());
    EXPECT_EQ(node->holders(), 1);
}

TEST(Scene, AnythingMayGoInTheMiddleOfATick) {
    // A tree that takes itself apart: from an action, a schedule and by a plain delete.
    Ptr<Node> root = make<Node>();
    auto* panel = make<Node>();
    root->addChild(panel);
    std::string calls;
    for (char name : {'a', 'b', 'c'}) {
        auto* node = make<Node>();
        panel->addChild(node);
        node->play(make<Step>([&, name](float) {
            calls += name;
            if (name == 'b') panel->detach(); // with itself, before the others had their step
            return Action::Running;
        }));
    }
    frames(3);
    EXPECT_EQ(calls, "ab");

    auto *first = new Ticker, *second = new Ticker;
    first->does = [&](float) {
        calls += "1";
        delete second;
        // This destroys the very function that is running, so it has to come last; nothing
        // captured may be used after it.
        delete first;
    };
    second->does = [&](float) { calls += "2"; };
    first->every(0);
    second->every(0);
    second->play(make<Step>([](float) { return Action::Running; }));
    frames(3);
    EXPECT_EQ(calls, "ab1");
}

TEST(Scene, ChildrenMoveWithTheirActionsAndStopWhenTakenOut) {
    Ptr<Node> one = make<Node>(), two = make<Node>();
    Ptr<Node> child = make<Node>(), grandchild = make<Node>();
    child->addChild(grandchild);
    grandchild->play(make<Step>([](float) { return Action::Running; }));
    one->addChild(child);
    two->addChild(child);
    EXPECT_TRUE(one->children().empty());
    EXPECT_EQ(child->parent(), two.get());
    // Going straight to another parent stops nothing, nor does detach(false). A plain detach()
    // stops actions all the way down the tree.
    EXPECT_TRUE(grandchild->running());
    child->detach(false);
    EXPECT_TRUE(grandchild->running());
    two->addChild(child);
    child->detach();
    EXPECT_FALSE(grandchild->running());
}

struct Fingers : Layer {
    std::string seen;
    // Writes the phase, then id(now<before) for each finger, with x alone.
    void note(char phase, const std::vector<Touch*>& touches) {
        seen += phase;
        for (Touch* t : touches)
            seen += std::to_string(t->id) + "(" + std::to_string(int(t->at.x)) + "<" +
                    std::to_string(int(t->before.x)) + ")";
    }
    void onTouchesBegan(const std::vector<Touch*>& t, TouchInfo*) override { note('b', t); }
    void onTouchesMoved(const std::vector<Touch*>& t, TouchInfo*) override { note('m', t); }
    void onTouchesEnded(const std::vector<Touch*>& t, TouchInfo*) override { note('e', t); }
    void onTouchesCancelled(const std::vector<Touch*>& t, TouchInfo*) override { note('c', t); }
};

TEST(Scene, LayersHearOfTheFingersNoWidgetTook) {
    auto* scene = make<Scene>();
    auto* layer = make<Fingers>();
    scene->addChild(layer);
    Stage::run(scene);
    layer->listenTouches();
    // Static, so the function given to route() can reach it without a capture and it outlives this
    // test.
    static std::string routed;
    routed.clear();
    input::route([](int event, Touch& t) {
        if (t.start.x >= 900) routed += std::to_string(event);
        return t.start.x >= 900;
    });
    input::finger(Began, 1, {10, 0});
    input::finger(Began, 2, {20, 0});
    input::finger(Began, 3, {900, 0});
    frames(1);
    EXPECT_EQ(std::exchange(layer->seen, ""), "b1(10<10)2(20<20)");
    input::finger(Moved, 1, {11, 0});
    input::finger(Moved, 1, {15, 0});
    input::finger(Moved, 3, {5, 0}); // stays the widget's
    frames(1);
    // Two moves in one frame arrive as one, from where the finger was in the last frame: 15 from
    // 10, not from 11. The third finger is now at 5, but its start at 900 decides who gets it.
    EXPECT_EQ(std::exchange(layer->seen, ""), "m1(15<10)2(20<20)"); // the resting finger too
    input::finger(Ended, 1, {15, 0});
    input::finger(Cancelled, 2, {20, 0});
    input::finger(Ended, 3, {5, 0});
    frames(1);
    EXPECT_EQ(std::exchange(layer->seen, ""), "e1(15<15)c2(20<20)");
    EXPECT_EQ(routed, "012");
    input::finger(Ended, 1, {0, 0}); // never came
    frames(1);
    EXPECT_EQ(layer->seen, "");
}

TEST(Scene, QuadBuffersAppendUpToTheirCapacity) {
    QuadBuffer buffer(3);
    Quad quad;
    auto put = [&](float x) {
        quad.tl.x = x;
        buffer.updateQuad(quad);
    };
    int refused = 0;
    readLog(
        [&refused](const std::string& line) { refused += line == "updateQuadWithTexture: Invalid index"; });
    // The fourth finds no room: it is refused with a line in the log, and the three before it
    // stay.
    for (float x : {1, 2, 3, 4}) put(x);
    readLog(nullptr);
    EXPECT_EQ(refused, 1);
    EXPECT_EQ(buffer.count(), 3);
    buffer.erase(0);
    // The quad still holds 4 from the refused call. After the erase the buffer is 2, 3 and now
    // becomes 2, 4, 3.
    buffer.insert(quad, 1);
    EXPECT_EQ(buffer.data()[0].tl.x, 2);
    EXPECT_EQ(buffer.data()[2].tl.x, 3);
    buffer.clear();
    put(8);
    EXPECT_EQ(buffer.count(), 1);
    EXPECT_EQ(buffer.data()[0].tl.x, 8);
}

TEST(Scene, TheMapRecedesTowardsItsVanishingPoint) {
    // The results fit a scale of 7000 / (7000 + y) about x = 960. At y = 1000 that is 0.875, so
    // 1000 to the right becomes 875; at y = 0 nothing moves; at y = 7000 the distance is halved,
    // from 960 to 480.
    EXPECT_EQ(Sprite::project({1960, 1000}), (Point{1835, 875}));
    EXPECT_EQ(Sprite::project({300, 0}).x, 300);
    EXPECT_EQ(Sprite::project({0, 7000}).x, 480);
}

} // namespace
