/*
 * Takes the place of the game's app in tests of single screens. It builds a bare scene with the
 * layers that hub() hands to the screens, and passes lookups, touches, time and pictures on to its
 * rig. The package folder is set before the rig is made, and launched() derives its search paths
 * from that folder. No server or login is set up here.
 */
#pragma once

#include "MainScene.h"
#include "engine/engine.h"
#include "engine/host/Rig.h"
#include "game/fight/scene/BattleScreen.h"
#include "game/net/CMainLoop.h"
#include "support/complete.h"
#include "support/folders.h"

// The layers on which screens open, with a finger and a clock but without the game around them.
class Shell : public eng::App {
public:
    Shell() {
        eng::files::setPackage(packageFolder());
        rig = std::make_unique<eng::Rig>(this);
    }

    // This body runs before the members are destroyed, so the rig is still there to be asked.
    ~Shell() override { expectNothingMissing(rig.get()); }

    bool launched() override {
        std::vector<std::string> paths;
        for (const char* folder : {"scene", "table", "new scene", "officer", "ui_menu"})
            paths.push_back(eng::files::package() + folder);
        eng::files::setPaths(paths);
        eng::Stage::designSize(1920, 1080);
        auto* scene = eng::make<eng::Scene>();
        const auto layer = [](eng::Node* parent, int z) {
            auto* made = eng::make<eng::UiLayer>();
            parent->addChild(made, z);
            return made;
        };
        // Within the root layer the battle has z 0, rewards 5, boxes 20000 and the tagged top
        // layer 100000, so a box covers a reward and the top layer covers both.
        hub().rootLayer = layer(scene, 2000);
        hub().boxLayer = layer(hub().rootLayer, 20000);
        hub().rewardLayer = layer(hub().rootLayer, 5);
        layer(hub().rootLayer, 100000)->setTag(MainScene::TopLayerTag);
        (BattleScreen::layer = layer(hub().rootLayer, 0))->setVisible(false);
        eng::Stage::run(scene);
        return true;
    }

    eng::Widget* at(const std::string& place) { return rig->at(place); }
    eng::Label* label(const std::string& place) { return dynamic_cast<eng::Label*>(at(place)); }
    // A widget that is no label gives "(none)" just like a place that doesn't exist, because the
    // cast yields null for both.
    std::string text(const std::string& place) { return label(place) ? label(place)->text() : "(none)"; }
    // Whether the player sees it.
    bool shows(const std::string& place) {
        // An undrawn or fully transparent ancestor hides the widget too, so the walk goes up to
        // the scene.
        const eng::Node* node = at(place);
        if (!node) return false;
        for (; node; node = node->parent())
            if (!node->drawn() || !node->opacity()) return false;
        return true;
    }
    bool tap(const std::string& place) { return rig->tap(at(place)); }
    void run(double seconds) { rig->run(seconds); }
    // For the eye, when SHOTS names a folder.
    void shot(const std::string& name) {
        if (const char* folder = getenv("SHOTS")) rig->shot(std::string(folder) + "/" + name + ".png");
    }

    std::unique_ptr<eng::Rig> rig;
};
