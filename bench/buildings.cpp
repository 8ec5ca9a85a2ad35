/*
 * Measures two screens. The market is filled with many offers and with few, to see that the cost
 * grows no faster than the number of rows. Then the technology tree is scrolled and compared with
 * SDL drawing the same places: a likeness of each place is recorded beforehand, so the peer pays
 * for drawing alone. The exit status joins both results.
 */
#include "bench/Bench.h"
#include "bench/Peer.h"
#include "engine/engine.h"
#include "game/data/UserTrade.h"
#include "game/data/vocabulary.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_Trade.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "support/Governor.h"

namespace {

// What the peer draws of a screen: each picture in one piece, and each text as a picture of its size.
class Likeness {
public:
    explicit Likeness(Peer& peer) : peer(peer) {}
    void addFrame(eng::Widget* screen) {
        // Each frame starts with the background and the rail, which lie under all that collect()
        // adds.
        frames.emplace_back();
        add("background/commonbg.png", {0, 0, 1920, 1080});
        add("ui_kit/rail.png", {0, 0, 1920, 104});
        collect(screen, {0, 0, 1920, 1080});
    }
    void draw(size_t frame) const {
        peer.frame([&] {
            for (const auto& [picture, place] : frames[frame]) peer.copy(picture, place);
        });
    }

private:
    static eng::Rect placeOf(const eng::Node* node) {
        // The upper left corner, as y counts from below in the engine and from above in the peer:
        // a corner at 1000 lands at 80. The size is taken as it is, without any scale.
        const eng::Point corner = node->worldTransform()({0, node->size().h});
        return {corner.x, 1080 - corner.y, node->size().w, node->size().h};
    }

    // What sticks out of the window is cut off, in width alone.
    void collect(eng::Widget* widget, eng::Rect window) {
        if (!widget->drawn()) return;
        eng::Rect place = placeOf(widget);
        // A scroll view sets the window for itself and all below it; widgets beside it keep the
        // former one.
        if (dynamic_cast<eng::ScrollView*>(widget)) window = place;
        std::string file;
        if (auto* picture = dynamic_cast<eng::PictureWidget*>(widget)) file = picture->file();
        // Takes the place of the widget's own picture, if it has one.
        if (!widget->skin()->children().empty()) file = "tech/20101.png"; // in grey
        if (auto* label = dynamic_cast<eng::Label*>(widget)) {
            // Measured twice: broken at the label's width for the height, and in one line for the
            // width. The narrower width counts, so a short text doesn't fill its label.
            const eng::Size letters =
                eng::fonts::measure(label->text(), label->font(), label->fontSize(), {label->size().w, 0});
            const float line = eng::fonts::measure(label->text(), label->font(), label->fontSize()).w;
            place = {place.x, place.y, std::min(letters.w, line), letters.h};
            file = "ui_text/ipad_t_research.png";
        }
        // With a window from 100 to 600, a picture from 50 to 150 keeps 100 to 150. One wholly
        // outside ends up with left >= right and isn't added.
        const float left = std::max(place.x, window.x),
                    right = std::min(place.x + place.w, window.x + window.w);
        if (!file.empty() && left < right) add(file, {left, place.y, right - left, place.h});
        for (eng::Node* child : widget->drawingOrder())
            if (auto* part = dynamic_cast<eng::Widget*>(child)) collect(part, window);
    }

    void add(const std::string& file, eng::Rect place) {
        // Loaded on first use and shared by all frames, so draw() never loads.
        if (!pictures.contains(file)) pictures[file] = peer.picture(file);
        frames.back().emplace_back(pictures[file], place);
    }

    Peer& peer;
    std::map<std::string, SDL_Texture*> pictures;
    std::vector<std::vector<std::pair<SDL_Texture*, eng::Rect>>> frames;
};

// One turn of the market's life: fill the store, build the rows, empty it and take the rows away.
// It leaves the store empty, so the next turn starts alike.
void fillMarket(int offers) {
    store().ClearTradeMap();
    for (int id = 1; id <= offers; ++id) {
        auto offer = std::make_unique<UserTrade>();
        offer->id = id;
        offer->resourceKind = 1;
        offer->amount = 1 + id % 60;
        // Prices run from 8 to 12 in steps of 0.2, and amounts from 1 to 60, so the rows differ.
        offer->price = 8 + float(id % 21) / 5;
        offer->endDate = (rules().serverTime() + 600 * id) * 1000;
        store().InsertUserTradeByID(id, std::move(offer));
    }
    UI_Trade::getInstance()->OnRefreshTrade();
    store().ClearTradeMap();
    UI_Trade::getInstance()->OnRefreshTrade(); // so that each side pays for the end of its own rows
    // Frees the dropped rows now, within the turn that made them.
    eng::Ref::freeUnheld();
}

} // namespace

int main() {
    Tour tour({});
    Governor ada(tour);
    ada.tap("ui_hud:1100");
    // Ten times the offers may take 11 times as long. Work that grew with the square of the rows
    // would come near 100 and miss.
    const int market = bench::run({{"the market is filled with 500 offers / with 50", 11,
                                    [] { fillMarket(500); }, [] { fillMarket(50); }}});
    ada.leave();

    ada.enter(HUD::TechCenter);
    tour.rig->drawAll();
    auto* tree = static_cast<eng::ScrollView*>(tour.at("TechCenter_1:10000/1000"));
    // Both sides go through the same places, in strides that reach all of the tree within a few frames.
    constexpr size_t Places = 100, Stride = 37;
    Peer peer;
    Likeness likeness(peer);
    for (size_t place = 0; place < Places; ++place) {
        // The tree must be moved before its frame is recorded, as the likeness takes the places of
        // that moment.
        tree->toPercent(float(place));
        likeness.addFrame(tour.at("TechCenter_1"));
    }
    size_t place = 0;
    const auto scroll = [&] {
        // 37 and 100 share no factor, so all 100 places are visited before one comes again: 37,
        // 74, 11, 48 and so on.
        place = (place + Stride) % Places;
        tree->toPercent(float(place));
        tour.rig->step();
        glFinish();
    };
    // The peer reads the place that scroll() has just set, which works because bench::run calls
    // ours before the peer in every turn. The | keeps a miss of the market in the exit status.
    return market | bench::run({{"the technology tree scrolls / SDL's renderer", 0.8, scroll,
                                 [&] { likeness.draw(place); }}});
}
