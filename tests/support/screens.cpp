#include "support/screens.h"

#include "engine/engine.h"
#include "game/net/CMainLoop.h"

static std::string layoutsBelow(const eng::Node* node) {
    const auto* widget = dynamic_cast<const eng::Widget*>(node);
    if (widget && !widget->layoutFile().empty()) return widget->layoutFile() + " ";
    std::string all;
    for (const eng::Node* child : node->children()) all += layoutsBelow(child);
    return all;
}

void checkScreens(const std::vector<ScreenCase>& screens, const std::function<void(Tour&)>& prepare) {
    Tour tour({});
    tour.enterGame();
    if (prepare) prepare(tour);
    for (const ScreenCase& screen : screens) {
        SCOPED_TRACE(screen.layout);
        screen.open();
        tour.opens(screen.layout);
        tour.run(0.6);
        screen.close();
        tour.closes(screen.layout);
        tour.run(0.1);
        screen.refresh();
        tour.run(1.1);
        EXPECT_FALSE(tour.shows(screen.layout)) << "came back by itself";

        screen.open();
        tour.opens(screen.layout);
        hub().restartGame(false);
        tour.run(0.3);
        EXPECT_EQ(layoutsBelow(eng::Stage::scene()), "") << "outlived the restart";
        tour.takeUp();
    }
}
