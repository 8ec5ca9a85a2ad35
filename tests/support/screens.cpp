#include "support/screens.h"

#include "engine/engine.h"
#include "engine/ui/TouchRouter.h"
#include "game/map/CMap.h"
#include "game/map/CMiniMap.h"
#include "game/map/MapClouds.h"
#include "game/net/CMainLoop.h"

#include <GLES2/gl2.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <malloc.h>

#ifdef __SANITIZE_ADDRESS__
extern "C" size_t __sanitizer_get_current_allocated_bytes();
#endif

namespace {

constexpr int Rounds = 3, VisitsARound = 3; // after the first visit
// Objects and textures must be exact. The heap takes a step now and then, when a buffer of engine, server or
// graphics driver doubles; with a leak it never stands again where it has stood.
constexpr int64_t HeapInAll = 256 * 1024;
constexpr size_t MostRounds = 24;

#ifdef __SANITIZE_ADDRESS__
constexpr int64_t HeapBlur = 0; // it is counted to the byte
int64_t heapBytes() { return int64_t(__sanitizer_get_current_allocated_bytes()); }
#else
constexpr int64_t HeapBlur = 4 * 1024; // what lies freed in the allocator's caches counts too
int64_t heapBytes() {
    const auto heap = mallinfo2();
    return int64_t(heap.uordblks + heap.hblkhd);
}
#endif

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
    Mix_HaltChannel(-1); // sounds end by the real clock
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

void open(Tour& tour, const ScreenCase& screen) {
    screen.open();
    tour.opens(screen.layout);
    tour.run(0.6);
}

// As Escape presses them, one after the other, and each must go.
bool refuse() { return eng::pressNamed("escape") || eng::pressNamed("back") || eng::pressNamed("close"); }

void expectToCloseByItsCross(Tour& tour, const ScreenCase& screen) {
    constexpr int Deepest = 3;
    open(tour, screen);
    for (int i = 0; i < Deepest && refuse(); ++i) tour.run(0.6);
    EXPECT_FALSE(refuse()) << "a cross that closes nothing";
    screen.close();
    tour.closes(screen.layout);
    tour.closes("ui_loading");
}

void openAndClose(Tour& tour, const ScreenCase& screen) {
    open(tour, screen);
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

// Past the first regular refresh.
void settle(Tour& tour) { tour.run(24); }

void expectNoLeak(Tour& tour, const std::function<void()>& visit) {
    visit();
    const Holdings first = holdingsAtRest(tour);
    Holdings last = first;
    std::vector<int64_t> levels;
    levels.reserve(MostRounds);
    bool hasComeBack = false;
    const auto playRound = [&] {
        levels.push_back(last.bytes);
        for (int i = 0; i < VisitsARound; ++i) visit();
        last = holdingsAtRest(tour);
        for (const int64_t level : levels) hasComeBack |= std::abs(last.bytes - level) <= HeapBlur;
    };
    for (int round = 0; round < Rounds; ++round) playRound();
    EXPECT_EQ(last.objects, first.objects) << "nodes, actions and other objects";
    EXPECT_EQ(last.textures, first.textures);
    EXPECT_LE(last.bytes - first.bytes, HeapInAll);
    while (!hasComeBack && levels.size() < MostRounds) playRound();
    EXPECT_TRUE(hasComeBack) << "the heap, by rounds: " << testing::PrintToString(levels);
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
        expectToCloseByItsCross(tour, screen);
        expectToStayClosed(tour, screen);
        expectToEndWithARestart(tour, screen);
    }
}
