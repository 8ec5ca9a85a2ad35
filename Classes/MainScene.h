#pragma once

#include "engine/scene/Layer.h"

#include <json/forwards.h>

// The one layer in which the game runs.
class MainScene : public eng::Layer {
public:
    static eng::Scene* createScene();

    void initGame();  // to the company's logo, at the start and after a restart
    void LoadGameResources(const Json::Value& playerInfo);
    void ProcessRefreshPlayerinfo(const Json::Value& playerInfo);

    bool isLoading = false;  // from the first player information until the game stands
};

extern MainScene* g_pMainScene;  // null until the scene is made
