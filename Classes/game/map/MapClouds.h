#pragma once

#include "engine/scene/Sprite.h"

#include <array>

// Clouds that come up, drift and go, each with its shadow on the ground.
class MapClouds {
public:
    static constexpr int CloudRun = 10000, ShadowRun = 20000; // tags of their actions

    ~MapClouds();
    void load(eng::Node* sky);
    void addShadows(eng::Node* ground) const; // to its render children
    void run(double seconds, float zoom, eng::Point groundPlace);
    void setScale(float scale);
    void move(eng::Point by); // with the ground

private:
    struct Cloud {
        eng::Ptr<eng::Sprite> cloud, shadow;
        eng::Point m_ptCloudPos; // on the screen
    };
    void rise(Cloud& cloud, float zoom) const;

    std::array<Cloud, 15> clouds;
};
