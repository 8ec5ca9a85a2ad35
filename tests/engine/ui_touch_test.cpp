#include "engine/ui/TouchRouter.h"
#include "ui_fixture.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace eng;

// One widget gets the finger, the topmost that wants it; nothing below hears of it.
TEST(Touch, GoesToTheTopmostWidgetAlone) {
    UiStage stage;
    Heard low, high, row, box;
    auto* panel = place<Layout>(stage.ui, {0, 0}, {500, 500}, 5);
    panel->onTouch(low.handler());
    auto* button = place<Button>(panel, {100, 100}, {100, 100});
    button->onTouch(high.handler());

    stage.tap({150, 150});
    EXPECT_EQ(high.take() + "|" + low.take(), "0 2|");
    stage.tap({50, 50});
    EXPECT_EQ(high.take() + "|" + low.take(), "|0 2");
    using Switch = void (Button::*)(bool);
    const Switch switches[] = {&Button::setTouch, &Button::setEnabled, &Button::setVisible,
                               &Button::setUsable};
    for (Switch off : switches) {
        (button->*off)(false);
        stage.tap({150, 150});
        EXPECT_EQ(high.take() + "|" + low.take(), "|0 2");
        (button->*off)(true);
    }
    button->setOpacity(0);
    stage.tap({150, 150});
    EXPECT_EQ(high.take(), "0 2");

    // Whatever its z, a widget of this layer lies below the layers above it.
    auto* mask = place<Layout>(stage.ui, {0, 0}, {1920, 1080}, 100000);
    auto* dialogs = make<UiLayer>();
    stage.ui->addChild(dialogs, 20000);
    auto* message = place<Layout>(dialogs, {0, 0}, {300, 300});
    message->onTouch(box.handler());
    stage.tap({150, 150});
    EXPECT_EQ(high.take() + "|" + box.take(), "|0 2");
    EXPECT_TRUE(mask->visible());
}

// Where the finger leaves decides: ended inside, cancelled outside or when the widget went out of sight.
TEST(Touch, EndsOrIsCancelled) {
    UiStage stage;
    Heard heard;
    auto* button = place<Button>(stage.ui, {100, 100}, {100, 100});
    button->onTouch(heard.handler());
    stage.finger(Began, {150, 150});
    EXPECT_EQ(button->look(), Button::Bright);
    stage.finger(Began, {160, 160}, 1); // a second finger on it is nobody's
    stage.finger(Ended, {160, 160}, 1);
    stage.finger(Moved, {300, 150});
    EXPECT_EQ(button->touchNow(), (Point{300, 150}));
    stage.finger(Ended, {300, 150});
    EXPECT_EQ(heard.take(), "0 1 3");
    stage.finger(Began, {150, 150});
    button->setVisible(false);
    stage.finger(Ended, {150, 150});
    EXPECT_EQ(heard.take(), "0 3");
    button->setVisible(true);
    stage.finger(Began, {150, 150});
    button->setUsable(false); // an answer of the server took away what it costs
    stage.finger(Ended, {150, 150});
    EXPECT_EQ(heard.take(), "0 3");
    EXPECT_EQ(button->look(), Button::Off);
    button->setUsable(true);
    button->setRest(Button::Off); // says why not
    stage.tap({150, 150});
    EXPECT_EQ(heard.take(), "0 2");
    EXPECT_EQ(button->look(), Button::Off);
    button->setRest(Button::Normal);

    // The button looks normal again before its handler, which may choose another look.
    button->onTouch([](Widget* sender, int event) {
        auto* self = static_cast<Button*>(sender);
        if (event != Ended) return;
        EXPECT_EQ(self->look(), Button::Normal);
        self->setLook(Button::Bright);
    });
    stage.tap({150, 150});
    EXPECT_EQ(button->look(), Button::Bright);
}

// Nearly every close button removes its own window, and some free the whole screen.
TEST(Touch, HandlersMayFreeTheirSender) {
    UiStage stage;
    auto* window = place<Layout>(stage.ui, {0, 0}, {500, 500});
    auto* button = place<Button>(window, {100, 100}, {100, 100});
    Weak<Widget> watched = button;
    button->onTouch([window](Widget* sender, int event) {
        window->detach();
        Ref::freeUnheld();
        sender->setTag(event);
    });
    stage.finger(Began, {150, 150});
    stage.finger(Ended, {150, 150});
    stage.step();
    EXPECT_FALSE(watched.get());
}

// A drag that starts on a row scrolls the list, and the row hears that it lost the finger.
TEST(Touch, ADragOnARowScrolls) {
    UiStage stage;
    Heard row, scroll;
    clk::fake(1000);
    auto* list = place<ScrollView>(stage.ui, {0, 0}, {300, 200});
    list->setInnerSize({300, 1000});
    list->setBounce(true);
    list->onScroll(scroll.handler());
    place<Layout>(list, {0, 900}, {300, 100})->onTouch(row.handler());
    stage.tap({100, 150});
    EXPECT_EQ(row.take(), "0 2");
    stage.finger(Began, {100, 150});
    stage.finger(Moved, {100, 155});
    stage.finger(Moved, {100, 250});
    EXPECT_EQ(row.take(), "0 1 3");
    EXPECT_EQ(list->innerPos().y, -705);
    stage.finger(Moved, {100, 50}); // 105 past the top: half as far
    EXPECT_EQ(list->innerPos().y, -852.5f);
    scroll.take();
    stage.finger(Moved, {100, 0});
    EXPECT_EQ(list->innerPos().y, -877.5f);
    EXPECT_EQ(scroll.take(), "4");
    float pull = 0;
    list->onScroll([&](Widget*, int event) {
        if (event == ScrollView::PulledTop) pull = list->innerPos().y;
    });
    stage.finger(Ended, {100, 0});
    EXPECT_LT(pull, -800); // heard before it springs back
    stage.step(30);
    EXPECT_EQ(list->innerPos().y, -800);

    // What is scrolled out of the window can't be touched.
    stage.tap({100, 250});
    EXPECT_EQ(row.take(), "");
    clk::real();
}

// Rows may go while the list still runs on from a throw, and the finger is stronger than what moves it.
TEST(ScrollView, GlidesNoFurtherThanItsRowsAndNotAgainstTheFinger) {
    UiStage stage;
    auto* list = place<ScrollView>(stage.ui, {0, 0}, {300, 200});
    for (bool upwards : {false, true}) {
        list->setInnerSize({300, 2000});
        upwards ? list->toBottom() : list->toTop();
        upwards ? list->toTop(0.6f) : list->toBottom(0.6f);
        stage.step(5);
        list->setInnerSize({300, 300});
        for (int frame = 0; frame < 40; ++frame) {
            stage.step();
            EXPECT_EQ(std::clamp(list->innerPos().y, -100.f, 0.f), list->innerPos().y) << frame;
        }
        EXPECT_EQ(list->innerPos().y, upwards ? -100 : 0);
    }

    list->setInnerSize({300, 2000});
    list->toTop();
    stage.finger(Began, {100, 50});
    stage.finger(Moved, {100, 100});
    list->toBottom(0.3f);
    stage.finger(Moved, {100, 110});
    const float place = list->innerPos().y;
    stage.step(30);
    EXPECT_EQ(list->innerPos().y, place);
}

// A finger stops every list around its widget, and scrolls one of them at most.
TEST(ScrollView, SpringsBackAfterAnyFingerThatStoppedIt) {
    for (bool rowGoes : {false, true}) {
        UiStage stage;
        auto* list = place<ScrollView>(stage.ui, {0, 0}, {300, 200});
        list->setInnerSize({300, 1000});
        list->setBounce(true);
        auto* strip = place<ScrollView>(list, {0, 800}, {300, 200});
        strip->setDir(ScrollView::Horizontal);
        strip->setInnerSize({900, 200});
        auto* row = place<Layout>(strip, {0, 0}, {900, 200});
        stage.finger(Began, {100, 150});
        stage.finger(Moved, {100, 50});
        stage.finger(Ended, {100, 50});
        stage.step(3);
        stage.finger(Began, {100, 50});
        EXPECT_LT(list->innerPos().y, -800);
        if (rowGoes) row->detach();
        stage.finger(Moved, {50, 50});
        stage.finger(Ended, {50, 50});
        stage.step(30);
        EXPECT_EQ(list->innerPos().y, -800) << rowGoes;
    }
}

TEST(Touch, TheWheelScrollsTheListUnderThePointer) {
    UiStage stage;
    Heard row;
    auto* list = place<ScrollView>(stage.ui, {0, 0}, {300, 200});
    list->setInnerSize({300, 1000});
    place<Layout>(list, {0, 0}, {300, 1000})->onTouch(row.handler());
    EXPECT_TRUE(routeWheel({100, 1000}, -2));
    EXPECT_EQ(list->innerPos().y, -620);
    stage.step(30);
    EXPECT_EQ(list->innerPos().y, -620);
    EXPECT_EQ(row.take(), "");
    EXPECT_FALSE(routeWheel({500, 500}, -1));
}

// Fingers that no widget wants reach the layers.
TEST(Touch, LeavesTheRestToTheLayers) {
    struct Map : Layer {
        std::string heard;
        void onTouchesBegan(const std::vector<Touch*>&, TouchInfo*) override { heard += "b"; }
        void onTouchesMoved(const std::vector<Touch*>& all, TouchInfo*) override {
            heard += std::to_string(all.size());
        }
        void onTouchesEnded(const std::vector<Touch*>&, TouchInfo*) override { heard += "e"; }
    };
    UiStage stage;
    auto* map = make<Map>();
    stage.scene->addChild(map, -1);
    map->listenTouches();
    place<Button>(stage.ui, {100, 100}, {100, 100});
    stage.finger(Began, {150, 150}, 7);
    stage.finger(Began, {500, 500}, 0);
    stage.finger(Began, {600, 500}, 1);
    stage.finger(Moved, {650, 500}, 1);
    stage.finger(Moved, {150, 160}, 7);
    stage.finger(Ended, {500, 500}, 0);
    EXPECT_EQ(map->heard, "bb2e");
}
