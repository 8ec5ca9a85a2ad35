#pragma once

#include "engine/scene/Layer.h"

#include <json/value.h>

namespace eng {
class ImageView;
class UiLayer;
} // namespace eng

// The one layer in which the game runs: it builds the stack of UI layers, drives the game's tick and hands
// the fingers that no widget took to the map or the city.
class MainScene : public eng::Layer {
public:
    static eng::Scene* createScene();

    bool init() override;
    void update(float dt); // every 0.25 s
    void due(float dt) override { update(dt); }
    void visit() override;
    void onTouchesBegan(const std::vector<eng::Touch*>&, eng::TouchInfo*) override;
    void onTouchesMoved(const std::vector<eng::Touch*>&, eng::TouchInfo*) override;
    void onTouchesEnded(const std::vector<eng::Touch*>&, eng::TouchInfo*) override;
    void onTouchesCancelled(const std::vector<eng::Touch*>&, eng::TouchInfo*) override;
    // For a layer that listens to each finger by itself; these know the map only.
    bool onTouchBegan(eng::Touch*, eng::TouchInfo*) override;
    void onTouchMoved(eng::Touch*, eng::TouchInfo*) override;
    void onTouchEnded(eng::Touch*, eng::TouchInfo*) override;
    void onTouchCancelled(eng::Touch*, eng::TouchInfo*) override;
    void menuCloseCallback(); // ends the program

    void StartCompanyLogo2(); // a second logo, on the first one's panel
    void initGame();          // to the company's logo, at the start and after a restart
    void LoadGameResources(const Json::Value& playerInfo);
    void ProcessRefreshPlayerinfo(const Json::Value& playerInfo);

    // The highest layer, of the logo and the loading screen, by its tag in the root UI layer.
    static constexpr int TopLayerTag = 11111;
    static constexpr int GrassTag = 6070809; // in the scene, below the map

    bool isLoading = false; // from the first player information until the game stands

private:
    // Runs while above 0; the start makes up for ticks that come a little early.
    struct Timer {
        float passed = -0.0001f;
        void start() { passed = 0.0001f; }
        void cancel() { passed = -0.0001f; }
        bool ranOut(float dt, float after);
    };

    void setSearchPaths();
    void buildLayers();

    bool oneFinger(const std::vector<eng::Touch*>& touches) const;
    void press(const eng::Touch& finger, eng::Node* target);
    void drag(const eng::Touch& finger, eng::Node* target);
    void release(const eng::Touch& finger, eng::Node* target);
    void pinch(const eng::Touch& first, const eng::Touch& second);
    void lift(size_t fingers);
    void forgetHold();

    void StartCompanyLogo();
    eng::ImageView* playLogo(const char* picture);
    void ShowLoading();
    void HideLogo();
    void HideLogo2();

    void LoginProcess();
    void load(int step); // 1 to 10; the steps that have work do it here:
    void per20();
    void per30();
    void per40();
    void per50();
    void per90();
    void per100();
    void finishloading();
    void InitScene(bool newbie);

    Json::Value keptPlayerInfo; // while the game loads
    eng::Node* heldSender = nullptr;
    Timer hold;
    Timer mapRefresh;            // after a drag
    bool severalFingers = false; // until the last one lifts
    int fingers = 0;
    eng::Point lastPoint, downPoint;
    eng::Point origin;

    bool updateCheckPending = false;
    bool sceneBuilt = false;
    bool spriteLibraryLoaded = false;

    eng::ImageView* logo = nullptr;
    eng::UiLayer *rootLayer = nullptr, *topLayer = nullptr, *dialogLayer = nullptr, *rewardLayer = nullptr,
                 *battleLayer = nullptr;
};

extern MainScene* g_pMainScene; // null until the scene is made
