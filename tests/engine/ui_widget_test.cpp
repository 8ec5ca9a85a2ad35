#include "support/folders.h"
#include "ui_fixture.h"

#include <gtest/gtest.h>

using namespace eng;

static void expectAt(Node* node, Point world, const char* what) {
    EXPECT_NEAR(node->worldPos().x, world.x, 0.01) << what;
    EXPECT_NEAR(node->worldPos().y, world.y, 0.01) << what;
}

// Children of a widget stand from its anchor point, those of its skin from the corner of its box, rows of a
// scroll view from the corner of the inner area.
TEST(Widget, HasTwoChildSpaces) {
    auto* image = make<ImageView>();
    image->setSize({200, 100});
    image->setPos({1000, 500}); // its box: from (900, 450)
    auto *child = make<Node>(), *worn = make<Node>();
    image->addChild(child);
    image->skin()->addChild(worn);
    child->setPos({10, 20});
    worn->setPos({10, 20});
    expectAt(child, {1010, 520}, "child");
    expectAt(worn, {910, 470}, "in the skin");
    image->setAnchor({0, 0}); // the box moves, the anchor point stays
    expectAt(child, {1010, 520}, "child");
    expectAt(worn, {1010, 520}, "in the skin");
    image->setSize({400, 100});
    expectAt(worn, {1010, 520}, "in the skin");
    image->removeChildren();
    EXPECT_EQ(worn->parent(), image->skin());

    auto* list = make<ScrollView>();
    list->setPos({100, 100});
    list->setSize({300, 200});
    list->setInnerSize({300, 1000});
    auto* row = make<Widget>();
    list->addChild(row);
    row->setPos({0, 1000});
    expectAt(row, {100, 300}, "the top row");
    EXPECT_EQ(row->parent(), list);
    list->toBottom();
    expectAt(row, {100, 1100}, "scrolled to the bottom");
}

// Row formulas count from the inner size, so short lists must hang from the top.
TEST(ScrollView, IsNeverSmallerInsideThanOutside) {
    auto* list = make<ScrollView>();
    list->setSize({300, 200});
    list->setInnerSize({300, 80});
    EXPECT_EQ(list->innerSize(), (Size{300, 200}));
    EXPECT_EQ(list->askedInnerSize(), (Size{300, 80}));
    list->setInnerSize({300, 1000});
    EXPECT_EQ(list->innerPos().y, -800);
    list->toPercent(25);
    EXPECT_EQ(list->innerPos().y, -600);
    list->setInnerSize({300, 1500}); // more rows below: what is in sight stays
    EXPECT_EQ(list->innerPos().y, -1100);
    list->setInnerSize({300, 250});
    EXPECT_EQ(list->innerPos().y, 0);
}

// Lists place their rows at once; templates live among them unseen.
TEST(ListView, StacksAtOnceAndSparesTemplates) {
    auto* list = make<ListView>();
    list->setSize({300, 100});
    list->setGap(10);
    auto* row = make<Layout>();
    row->setTag(100);
    row->setSize({200, 50});
    row->setVisible(false);
    list->addChild(row);
    row->setTemplate(true);
    EXPECT_EQ(list->count(), 0);
    for (int i = 0; i < 3; ++i) {
        Widget* own = list->child<Widget>(100)->clone();
        own->setTag(i);
        list->push(own);
    }
    EXPECT_EQ(list->innerSize().h, 170);
    EXPECT_EQ(list->item(0)->pos(), (Point{0, 120}));
    EXPECT_EQ(list->item(2)->pos(), (Point{0, 0}));
    list->item(1)->setSize({200, 80});
    EXPECT_EQ(list->item(0)->pos(), (Point{0, 150}));
    list->removeItem(1);
    EXPECT_EQ(list->item(0)->pos(), (Point{0, 60}));
    list->removeChildren();
    EXPECT_EQ(list->count(), 0);
    EXPECT_EQ(list->child(100), row);
}

// Texts and pictures give their size in the same call, unless the layout or the code has given one.
TEST(Label, IsAsLargeAsItsTextAtOnce) {
    files::setPackage(packageFolder());
    auto* label = make<Label>();
    label->setText("short");
    Size brief = label->size();
    label->setText("much longer");
    EXPECT_GT(label->size().w, brief.w);
    EXPECT_GT(brief.w, 0);
    label->setArea({300, 200});
    label->setText("x");
    EXPECT_EQ(label->size(), (Size{300, 200}));
    label->setArea({});
    EXPECT_LT(label->size().w, brief.w);
}

TEST(Widget, ClonesDeeplyButNotItsOwner) {
    auto* panel = make<Layout>();
    panel->setVisible(false);
    panel->setSize({50, 60});
    panel->setName("panel");
    auto* list = make<ListView>();
    list->setTag(1);
    list->setSize({40, 40});
    panel->addChild(list);
    auto* row = make<Label>();
    row->setTag(2);
    row->setText("row");
    list->addChild(row);
    row->setTemplate(true);
    Heard heard;
    panel->onTouch(heard.handler());
    panel->skin()->addChild(make<Node>());

    Widget* copy = panel->clone();
    EXPECT_FALSE(copy->visible());
    EXPECT_EQ(copy->size(), panel->size());
    EXPECT_EQ(copy->name(), "panel");
    EXPECT_EQ(copy->parent(), nullptr);
    EXPECT_TRUE(copy->skin()->children().empty());
    auto* copiedRow = copy->need<Label>("1/2");
    EXPECT_NE(copiedRow, row);
    EXPECT_EQ(copiedRow->text(), "row");
    EXPECT_TRUE(copiedRow->isTemplate()); // the copied list can be filled like the first
    EXPECT_FALSE(row->clone()->isTemplate());
    copy->deliver(Ended, {});
    EXPECT_EQ(heard.events, "");
}

// Code that sets a value must not hear itself.
TEST(Widget, SettersRaiseNoEvent) {
    Heard heard;
    auto* box = make<CheckBox>();
    box->onToggle(heard.handler());
    box->setSelected(true);
    auto* slider = make<Slider>();
    slider->onSlide(heard.handler());
    slider->setPercent(150);
    auto* list = make<ScrollView>();
    list->onScroll(heard.handler());
    list->setSize({10, 10});
    list->setInnerSize({10, 100});
    list->toBottom();
    auto* field = make<TextField>();
    field->onEdit(heard.handler());
    field->setText("typed by code");
    EXPECT_EQ(heard.events, "");
    EXPECT_EQ(slider->percent(), 100);
}

// Buildings in a city overlap: only their foot is touched. Picture 200 x 100, anchor in the middle, band 16.
TEST(ImageView, IsHitAtItsFoot) {
    auto* image = make<ImageView>();
    image->setSize({200, 100});
    struct {
        Point at;
        bool plain, foot;
    } const cases[] = {
        {{0, 0}, true, true},     {{0, -49}, true, true},    {{90, 45}, true, false},
        {{0, 49}, true, false},   {{-95, -45}, true, false}, {{95, -45}, true, false},
        {{-95, -20}, true, true}, {{0, 60}, false, false},
    };
    for (const auto& c : cases) {
        image->setBaseHit(false, 0);
        EXPECT_EQ(image->publicHitTest(c.at), c.plain) << c.at.x << " " << c.at.y;
        image->setBaseHit(true, 16);
        EXPECT_EQ(image->publicHitTest(c.at), c.foot) << c.at.x << " " << c.at.y;
    }
}
