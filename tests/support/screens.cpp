#include "support/screens.h"

#include "engine/engine.h"
#include "game/map/CMap.h"
#include "game/map/CMiniMap.h"
#include "game/map/MapClouds.h"
#include "game/net/CMainLoop.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <malloc.h>
#include <utility>

#ifdef __SANITIZE_ADDRESS__
extern "C" size_t __sanitizer_get_current_allocated_bytes();
#endif

namespace {

constexpr int Rounds = 3, VisitsARound = 3; // after the first visit
// Objects and textures must be exact. The heap takes a step now and then, when a buffer of engine, server or
// graphics driver doubles; a leak shows in every round.
constexpr int64_t HeapInAll = 256 * 1024, HeapInEveryRound = 8 * 1024;

int64_t heapBytes() {
#ifdef __SANITIZE_ADDRESS__
    return int64_t(__sanitizer_get_current_allocated_bytes());
#else
    const auto heap = mallinfo2();
    return int64_t(heap.uordblks + heap.hblkhd);
#endif
}

struct Holdings {
    int objects, textures;
    int64_t bytes;
};

// They come and go by chance.
void stopClouds() {
    for (eng::Node* node : hub().miniMap->m_pNode->children()) node->stop(MapClouds::CloudRun);
    for (eng::Node* node : *hub().map->m_pRoot->m_pRenderChildren) node->stop(MapClouds::ShadowRun);
}

// Without what the rig has noted, and without pictures that only wait in the cache.
Holdings holdings(Tour& tour) {
    tour.readLog();
    tour.rig->sounds();
    tour.rig->hostCalls();
    stopClouds();
    eng::textures::dropUnused();
    eng::Ref::freeUnheld();
    glFinish();
    return {eng::Ref::living(), eng::Texture::living(), heapBytes()};
}

// The least of a second: the chat line and the talk with the server go on meanwhile.
Holdings holdingsAtRest(Tour& tour) {
    Holdings least = holdings(tour);
    for (int i = 0; i < 4; ++i) {
        tour.run(0.25);
        const Holdings now = holdings(tour);
        least = {std::min(least.objects, now.objects), std::min(least.textures, now.textures),
                 std::min(least.bytes, now.bytes)};
    }
    return least;
}

std::string layoutsBelow(const eng::Node* node) {
    const auto* widget = dynamic_cast<const eng::Widget*>(node);
    if (widget && !widget->layoutFile().empty()) return widget->layoutFile() + " ";
    std::string all;
    for (const eng::Node* child : node->children()) all += layoutsBelow(child);
    return all;
}

void openAndClose(Tour& tour, const ScreenCase& screen) {
    screen.open();
    tour.opens(screen.layout);
    tour.run(0.6);
    screen.close();
    tour.closes(screen.layout);
    tour.closes("ui_loading"); // of a battle that was left at once
    tour.run(0.1);
}

void expectToStayClosed(Tour& tour, const ScreenCase& screen) {
    screen.refresh();
    tour.run(1.1);
    EXPECT_FALSE(tour.shows(screen.layout)) << "came back by itself";
}

void expectToEndWithARestart(Tour& tour, const ScreenCase& screen) {
    screen.open();
    tour.opens(screen.layout);
    hub().restartGame(false);
    tour.run(0.3);
    EXPECT_EQ(layoutsBelow(eng::Stage::scene()), "") << "outlived the restart";
    tour.takeUp();
}

} // namespace

void settle(Tour& tour) { tour.run(16); }

void expectNoLeak(Tour& tour, const std::function<void()>& visit) {
    visit();
    const Holdings first = holdingsAtRest(tour);
    Holdings last = first;
    int64_t leastGrowth = INT64_MAX;
    for (int round = 0; round < Rounds; ++round) {
        for (int i = 0; i < VisitsARound; ++i) visit();
        const Holdings before = std::exchange(last, holdingsAtRest(tour));
        leastGrowth = std::min(leastGrowth, last.bytes - before.bytes);
    }
    EXPECT_EQ(last.objects, first.objects) << "nodes, actions and other objects";
    EXPECT_EQ(last.textures, first.textures);
    EXPECT_LE(last.bytes - first.bytes, HeapInAll);
    EXPECT_LE(leastGrowth, HeapInEveryRound);
}

void checkScreens(const std::vector<ScreenCase>& screens, const std::function<void(Tour&)>& prepare) {
    Tour tour({.saved = false});
    tour.enterGame();
    if (prepare) prepare(tour);
    settle(tour);
    for (const ScreenCase& screen : screens) { // all before the first restart, which would unsettle the game
        SCOPED_TRACE(screen.layout);
        expectNoLeak(tour, [&] { openAndClose(tour, screen); });
    }
    for (const ScreenCase& screen : screens) {
        SCOPED_TRACE(screen.layout);
        openAndClose(tour, screen);
        expectToStayClosed(tour, screen);
        expectToEndWithARestart(tour, screen);
    }
}
