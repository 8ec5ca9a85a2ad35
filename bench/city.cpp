/*
 * Times one frame of the city screen against a peer that copies the same pictures to the same
 * rectangles. A made-up city goes into the user data, is shown with one building selected, and
 * runs for 30 frames. Then the widget tree is walked once into a flat list of files and places,
 * which the peer replays on each of its runs. The list is not taken again later, so the peer's
 * work stays the same throughout.
 */
#include "bench/Bench.h"
#include "bench/Peer.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/ui/city/UI_City.h"
#include "support/Shell.h"

#include <numeric>

namespace {

constexpr int Buildings = 60;

struct Shown {
    std::string file;
    eng::Rect place; // y from above, as the peer counts
};

// Maps two opposite corners and turns y over: a picture reaching from y 100 to y 300 gets the top
// 1080 - 300 = 780 and the height 200. Two corners are enough for shifts and positive scales, not
// for a turned widget.
eng::Rect onScreen(const eng::Affine& at, const eng::Point& corner, const eng::Size& size) {
    const eng::Point low = at(corner), high = at(corner + eng::Point{size.w, size.h});
    return {low.x, 1080 - high.y, high.x - low.x, high.y - low.y};
}

// All pictures of the city in the order of their drawing.
void collect(const eng::Widget* widget, std::vector<Shown>& all) {
    if (!widget->drawn()) return;
    // Children with a negative z go into the list before the widget's own picture and the others
    // after it, hence the two calls around that picture.
    const auto below = [&](bool behind) {
        for (eng::Node* child : widget->drawingOrder())
            if (auto* part = dynamic_cast<eng::Widget*>(child); part && (part->z() < 0) == behind)
                collect(part, all);
    };
    below(true);
    if (auto* picture = dynamic_cast<const eng::PictureWidget*>(widget); picture && picture->file() != "")
        all.push_back({picture->file(), onScreen(widget->worldTransform(), {}, widget->size())});
    // The quads are local to their batch, so they go through its transform and not the widget's.
    // They are all listed under the one picture of the places.
    for (eng::Node* worn : widget->skin()->children())
        if (auto* places = dynamic_cast<eng::SpriteBatch*>(worn); places && places->visible())
            for (int i = 0; i < places->quads().count(); ++i) {
                const eng::Quad& quad = places->quads().data()[i];
                all.push_back({"background/web_military.png",
                               onScreen(places->worldTransform(), {quad.bl.x, quad.bl.y},
                                        {quad.tr.x - quad.bl.x, quad.tr.y - quad.bl.y})});
            }
    below(false);
}

void fillCity() {
    constexpr int64_t Id = 1;
    UserSelfInfo& self = *QV7UserDataSys::GetInstance()->GetSelfInfo();
    std::set<int32_t> lessons;
    for (int page = 1; page <= 300; ++page) lessons.insert(page);
    self.takeHelpInfo(lessons);
    self.currentCityId = Id;
    auto city = std::make_unique<UserCity>();
    city->id = Id;
    city->type = 1;
    // Building 13 becomes {10404, 740, 440, 14}: (102 + 2) * 100 + 1 + 3, 260 + 3 * 160, 300 + 1 *
    // 140.
    for (int i = 0; i < Buildings; ++i)
        city->buildingList.push_back(
            {(102 + i % 11) * 100 + 1 + i % 10, 260 + i % 10 * 160, 300 + i / 10 * 140, i + 1});
    QV7UserDataSys::GetInstance()->InsertUserCityByID(Id, std::move(city));
}

} // namespace

int main() {
    Shell shell;
    shell.rig->drawAll();
    fillCity();
    UI_City& city = *UI_City::getInstance();
    city.loadbuildingdata();
    city.showcity();
    // 10202 exists exactly once in the made-up city: i = 11 gives (102 + 0) * 100 + 1 + 1.
    // Changing the formula in fillCity can remove it.
    city.buildmanager(city.placedBuilding(10202));
    const auto frame = [&] {
        shell.rig->step();
        // Waits until OpenGL has carried out the frame, so that the time covers the drawing and
        // not just the queueing of commands.
        glFinish();
    };
    for (int i = 0; i < 30; ++i) frame(); // the selected building has popped

    std::vector<Shown> shown;
    collect(city.widgets().widget(), shown);
    Peer peer;
    std::map<std::string, SDL_Texture*> pictures;
    for (const Shown& each : shown)
        if (!pictures.contains(each.file)) pictures[each.file] = peer.picture(each.file);
    return bench::run({
        {"a city of 60 buildings with its places / SDL's renderer", 0.8, frame,
         [&] {
             peer.frame([&] {
                 for (const Shown& each : shown) peer.copy(pictures[each.file], each.place);
             });
         }},
    });
}
