#include "ui_fixture.h"

#include <gtest/gtest.h>

using namespace eng;

static void step(double dt = 0.1, int frames = 1) {
    while (frames-- > 0) Stage::frame(dt, 0, 0);
}

// The first step after a slow load counts nothing; what is left over goes to the next member.
TEST(Action, RunsInSequenceWithoutLosingTime) {
    Ptr<Node> node = make<Node>();
    std::string log;
    auto note = [&log](const char* what) { return act::call([&log, what] { log += what; }); };
    node->play(
        act::seq({note("a"), act::moveTo(0.25f, {100, 0}), note("b"),
                  act::both({act::moveBy(0.2f, {0, 10}), act::scaleTo(0.1f, 2), note("c")}), note("d")}));
    step(5);
    EXPECT_EQ(log, "a");
    EXPECT_EQ(node->pos(), (Point{0, 0}));
    step(0.1);
    EXPECT_FLOAT_EQ(node->pos().x, 40);
    step(0.2); // 0.05 of it are for the second half
    EXPECT_EQ(log, "abc");
    EXPECT_FLOAT_EQ(node->pos().x, 100);
    EXPECT_NEAR(node->pos().y, 2.5, 1e-3);
    step(0.2);
    EXPECT_EQ(log, "abcd");
    EXPECT_EQ(node->pos(), (Point{100, 10}));
    EXPECT_EQ(node->scale(), 2);
    EXPECT_FALSE(node->running());
}

// Stopping, removing or freeing the node inside a call ends what waits behind the call.
TEST(Action, StopsWithItsNode) {
    struct {
        void (*end)(Node*);
        bool inTree;
    } const cases[] = {
        {[](Node* n) { n->stop(); }, false},
        {[](Node* n) { n->detach(); }, true},
        {[](Node* n) { delete n; }, false},
    };
    for (const auto& c : cases) {
        Ptr<Node> parent = make<Node>();
        auto* node = new Node;
        if (c.inTree) parent->addChild(node);
        std::string log;
        node->play(
            act::seq({act::call([&] { log += "end", c.end(node); }), act::call([&] { log += " late"; })}));
        step(0.1, 3);
        EXPECT_EQ(log, "end");
    }
}

TEST(Action, RepeatsEasesAndEndsExactly) {
    auto* node = make<Node>();
    Ptr<Node> alive(node);
    int rounds = 0;
    node->play(act::times(3, act::seq({act::wait(0.1f), act::call([&] { ++rounds; })})));
    node->play(act::forever(act::rotateBy(1, 90)), 7);
    node->play(act::backOut(act::moveTo(0.5f, {100, 0})));
    node->play(act::fadeIn(0.4f));
    step(0.1);
    step(0.1);
    step(0.2);
    EXPECT_EQ(rounds, 3);
    EXPECT_GT(node->pos().x, 100); // overshoots
    EXPECT_NEAR(node->opacity(), 191, 1);
    step(0.3);
    EXPECT_EQ(node->pos(), (Point{100, 0}));
    EXPECT_EQ(node->opacity(), 255);
    step(1.9); // 2.5 in all
    EXPECT_NEAR(node->rotation(), 225, 0.01);
    EXPECT_TRUE(node->running(7));
    node->stop(7);
    EXPECT_FALSE(node->running());

    int pulses = 0;
    node->play(act::forever(act::call([&] { ++pulses; }))); // a round without length: once a frame
    step(0.1, 4);
    EXPECT_EQ(pulses, 4);
    node->stop();
}
