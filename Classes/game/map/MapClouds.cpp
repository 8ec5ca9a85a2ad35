/*
 * Lets clouds fade in at random places, drift and fade out again, each with a shadow on the
 * ground. Once `load` has made the sprites, `run` does the work of a frame: it starts idle clouds
 * by chance through `rise` and carries the others on. The place kept for a cloud is on the screen,
 * so `move` only shifts that, and the sprites follow with the next `run`.
 */
#include "game/map/MapClouds.h"

#include "engine/action/Actions.h"

#include <cstdlib>

using namespace eng::act;

namespace {

constexpr int AboveMap = 10010;
constexpr int Thickest = 150; // opacity: marches can be made out below
constexpr float Drift = 30;   // units a second

float between(float low, float high) { return low + float(drand48()) * (high - low); }

} // namespace

MapClouds::~MapClouds() {
    for (Cloud& each : clouds)
        if (each.cloud) each.cloud->detach();
}

void MapClouds::load(eng::Node* sky) {
    for (size_t i = 0; i < clouds.size(); ++i) {
        auto& [cloud, shadow, place] = clouds[i];
        const std::string number = std::to_string(i + 1) + ".png";
        cloud = eng::make<eng::Sprite>("cloud" + number);
        shadow = eng::make<eng::Sprite>("cloudshadow" + number);
        cloud->setOpacity(0);
        shadow->setOpacity(0);
        sky->addChild(cloud, AboveMap, 1);
    }
}

void MapClouds::addShadows(eng::Node* ground) const {
    for (const Cloud& each : clouds)
        if (each.shadow) ground->addRenderChild(each.shadow, 0, true);
}

void MapClouds::rise(Cloud& each, float zoom) const {
    constexpr eng::Point centre{960, 540};
    // Scaled around the middle of the screen: at zoom 0.5, x lies between -20 and 1940 instead of
    // -1000 and 2920.
    each.m_ptCloudPos = centre + (eng::Point{between(-1000, 2920), between(-700, 1700)} - centre) * zoom;
    // One stay for both, so that the shadow goes when its cloud does.
    const float stay = between(0, 5);
    for (auto [sprite, tag] : {std::pair{each.cloud.get(), CloudRun}, {each.shadow.get(), ShadowRun}}) {
        sprite->setOpacity(0);
        sprite->play(seq({fadeTo(4, Thickest), wait(stay), fadeOut(4)}), tag);
    }
}

void MapClouds::run(double seconds, float zoom, eng::Point groundPlace) {
    for (Cloud& each : clouds) {
        if (!each.cloud) return;
        if (!each.cloud->running(CloudRun)) {
            // One chance in ten at each call, so that the clouds don't all come up together.
            if (drand48() > 0.9) rise(each, zoom);
            continue;
        }
        each.m_ptCloudPos.x += Drift * float(seconds);
        each.cloud->setPos(each.m_ptCloudPos);
        // The shadow hangs on the ground, so its projected place is taken relative to
        // `groundPlace`.
        each.shadow->setPos(eng::Sprite::project(each.m_ptCloudPos + eng::Point{20, -20}) - groundPlace);
    }
}

void MapClouds::setScale(float scale) {
    for (Cloud& each : clouds) {
        if (!each.cloud) return;
        each.cloud->setScale(scale);
        each.shadow->setScale(scale);
    }
}

void MapClouds::move(eng::Point by) {
    for (Cloud& each : clouds) each.m_ptCloudPos = each.m_ptCloudPos + by;
}
