#include "engine/host/Rig.h"
#include "ui_fixture.h"

#include <gtest/gtest.h>

using namespace eng;

// A whole screen with all that the engine draws, for people to look at: build/demo.png. Here only what can be
// said of single points.
TEST(Demo, DrawsAScreen) {
    struct Program : App {
        bool launched() override {
            files::setPackage(PACKAGE);
            files::setPaths({TESTS "/engine/demo", "scene", "ui_menu"});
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
    EXPECT_TRUE(rig.shot(PACKAGE "/../demo.png"));
    for (const auto& line : rig.log()) ADD_FAILURE() << line;
}
