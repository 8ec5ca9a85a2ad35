/*
 * Fills a screen's widgets for one item: showItem() looks the record up, picks the set of quality
 * pictures by its title, and falls back to a plain, nameless look when the table has no such id.
 */
#include "game/ui/figures/item.h"

#include "game/data/vocabulary.h"

namespace {

// Plain, three rising, and broken.
constexpr struct {
    const char *frame, *mark, *glow;
} qualities[] = {
    {"intelligence/k1_136.png", "", ""},
    {"intelligence/k1_136.png", "intelligence/lv1.png", "intelligence/lv1bg.png"},
    {"intelligence/k2_136.png", "intelligence/lv2.png", "intelligence/lv2bg.png"},
    {"intelligence/k3_136.png", "intelligence/lv3.png", "intelligence/lv3bg.png"},
    {"intelligence/k1_136.png", "intelligence/lv0.png", "intelligence/lv1bg.png"},
};

// Tables may still name a picture by its older ending.
std::string pictureOf(const GameItem& item) {
    const std::string file = item.getItemImage();
    return file.ends_with(".jpg") ? file.substr(0, file.size() - 4) + ".png" : file;
}

} // namespace

void showItem(const ItemViews& views, int itemId, int64_t count) {
    const GameItem* item = tables().GetGameItemByID(itemId);
    // As size_t a negative title becomes huge, so it ends at index 0 like one above 4. Title 4
    // gives the broken look.
    const auto& quality = qualities[item && size_t(item->title) < std::size(qualities) ? item->title : 0];
    views.picture.picture(item ? pictureOf(*item) : "");
    views.frame.picture(quality.frame);
    views.glow.picture(quality.glow);
    views.mark.picture(quality.mark);
    views.name.text(item ? item->name : " ");
    // A count of 0 is written; a negative one leaves the widget as it was.
    if (count >= 0) views.count.text(count);
}

std::string itemsText(const GameItem& item, int64_t count) {
    return item.name + " * " + std::to_string(count);
}
