#include "engine/host/Rig.h"
#include "support/folders.h"
#include "ui_fixture.h"

#include <gtest/gtest.h>

using namespace eng;

// What lies over what, and what a window cuts off.
TEST(Widget, DrawsSkinAndChildrenInOneOrder) {
    App nobody;
    Rig rig(&nobody);
    Stage::run(make<Scene>());
    auto* ui = make<UiLayer>();
    Stage::scene()->addChild(ui);
    auto* panel = place<Layout>(ui, {100, 100}, {400, 400});
    panel->setFill({100, 100, 100});
    auto layer = [&](Color color, int z) {
        auto* box = make<ColorLayer>(color, Size{200, 200});
        panel->skin()->addChild(box, z);
        return box;
    };
    layer(Color::Yellow, -10)->setPos({-100, 0}); // stands out of the panel to the left
    layer(Color::Red, 0);
    layer(Color::White, 10)->setPos({0, 150});
    place<Layout>(panel, {0, 100}, {100, 300})->setFill(Color::Green);
    auto* window = place<ScrollView>(panel, {200, 0}, {200, 100});
    place<Layout>(window, {0, 0}, {200, 300})->setFill({0, 0, 255});
    window->setOpacity(0);

    auto at = [&](float x, float y) { return rig.pixel(eng::inView({x, y})); };
    rig.step(2);
    EXPECT_EQ(at(50, 150), Color::Yellow);
    EXPECT_EQ(at(150, 150), Color::Red);             // above the panel's own ground and what is behind it
    EXPECT_EQ(at(150, 220), Color::Green);           // a child widget above the skin's at the same z
    EXPECT_EQ(at(150, 300), Color::White);           // the skin's higher child above all
    EXPECT_EQ(at(350, 150), (Color{100, 100, 100})); // opacity counts for everything below
    window->setOpacity(255);
    rig.step();
    EXPECT_EQ(at(350, 150), (Color{0, 0, 255}));
    EXPECT_EQ(at(350, 250), (Color{100, 100, 100})); // cut off
}

// A whole screen with all that the engine draws, for people to look at: build/demo.png. Here only what can be
// said of single points.
TEST(Demo, DrawsAScreen) {
    struct Program : App {
        bool launched() override {
            files::setPackage(packageFolder());
            files::setPaths({testsFolder() + "/engine/demo", "scene", "ui_menu"});
            Stage::run(make<Scene>());
            return true;
        }
    } program;
    Rig rig(&program);
    auto* ui = make<UiLayer>();
    Stage::scene()->addChild(ui);
    Widget* root = ui::load("ui_officers.json");
    ASSERT_TRUE(root);
    ui->addWidget(root);

    auto* list = root->need<ScrollView>("1");
    const char* names[] = {"Samuel Corwith",       "张自忠将军 Zhang", "محمد نجيب",
                           "Göran Łukasz Дмитрий", "Tom Harwick",      "Below the edge"};
    list->setInnerSize({list->size().w, 200.f * std::size(names)});
    for (int i = 0; i < int(std::size(names)); ++i) {
        Widget* row = list->child<Widget>(100)->clone();
        row->setVisible(true);
        row->need<Label>("1/3")->setText(names[i]);
        row->need<ImageView>("1/2")->load("officer/officer0" + std::to_string(i + 1) + "_head.png");
        row->need<Widget>("1")->setOpacity(i == 3 ? 110 : 255);
        list->addChild(row);
    }
    root->need<Button>("2/3")->setLook(Button::Bright);
    auto* sparks = make<Particles>("effect/reward.plist");
    ASSERT_TRUE(sparks);
    sparks->setPos({1600, 500});
    root->addChild(sparks, 10);

    auto* window = make<ClipNode>(make<TextNode>("CLIPPED", "head", 200.f));
    auto* flag = make<Sprite>("background/login_map.png");
    window->stencil()->setPos({1250, 300});
    flag->setPos({1250, 300});
    window->addChild(flag);
    root->addChild(window, 11);

    rig.step(20, 0.05);
    EXPECT_TRUE(rig.shot(packageFolder() + "/../demo.png"));
    for (const auto& line : rig.log()) ADD_FAILURE() << line;
}
