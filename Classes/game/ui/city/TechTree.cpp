/*
 * Lays out technologies as a grid of blocks, one row for each series and one column for each level
 * needed of the centre. build creates the blocks, and their tags carry both technology and column,
 * so the other methods find a block or its needed level from the tag alone. showState, showLeft,
 * showReach and showLocks repaint blocks that exist already. drawrelationline adds lines made of
 * thin rectangles, which stay until they are cleared.
 */
#include "game/ui/city/TechTree.h"

#include "game/ui/GraySprite.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/kit.h"

namespace {

enum Block { Icon = 1, Name, Ground = 4, Needed = 10000 };

const char* GetBlockStatus(TechTree::State state) {
    return state == TechTree::Known     ? "techcomplete_bg"
           : state == TechTree::Running ? "technew_bg"
                                        : "techlock_bg";
}

} // namespace

int TechTree::columnOf(const GameBuilding& technology) {
    // Needs are building ids, series * 100 + level. The first one for the laboratory decides:
    // level 7 gives column 7, a level above Columns gives 0.
    for (const int32_t need : technology.bdep)
        if (need / 100 == series::Laboratory) return need % 100 <= Columns ? need % 100 : 0;
    return 0;
}

TechTree::TechTree(View area, View blockModel, View lineModel, const Series& series)
    : blocks(area, blockModel), lines(area, lineModel), series(series) {}

void TechTree::build(int centre, const std::function<void(int)>& onTap) {
    blocks.clear();
    for (int row = 0; row < int(series.size()); ++row)
        for (int level = 1; level <= Columns; ++level) {
            const int id = series[size_t(row)] * 100 + level;
            const GameBuilding* technology = tables().GetGameBuildingByID(id);
            // A technology in column 0 gets no block. The lambda copies onTap and id, so it can
            // outlive this call.
            if (technology && columnOf(*technology)) addBlock(*technology, row, [=] { onTap(id); });
        }
    showLocks(centre);
}

// The template stands in the first column of the first row.
void TechTree::addBlock(const GameBuilding& technology, int row, std::function<void()> onTap) {
    const int column = columnOf(technology);
    const View added = blocks.add().onTap(std::move(onTap));
    const eng::Point step = eng::Point{added->size().w, added->size().h} + added->apart();
    // Rows go downwards, hence the minus. A step is the block's size plus the gap between blocks.
    added->setPos(added->pos() + eng::Point{step.x * float(column - 1), -step.y * float(row)});
    // Technology 3104 in column 7 gets the tag 310407; tag / 100 gives the technology back and tag
    // % 100 the column. block() must build the tag the same way.
    added->setTag(technology.bid * 100 + column);
    added[Name].text(technology.bname);
}

void TechTree::showLocks(int centre) const {
    for (const View& each : blocks) {
        // Compares whole ids: with the laboratory at level 5, a block in column 7 is locked and
        // one in column 5 is not.
        const bool locked = centre < series::Laboratory * 100 + each->tag() % 100;
        showPicture(each[Icon], tables().GetGameBuildingByID(each->tag() / 100)->bimage, locked);
        each[Name].color(locked ? MuteColor : TextColor);
    }
}

std::vector<int> TechTree::technologies() const {
    std::vector<int> ids;
    for (const View& each : blocks) ids.push_back(each->tag() / 100);
    return ids;
}

View TechTree::block(int technology) const {
    const GameBuilding* record = tables().GetGameBuildingByID(technology);
    return record ? blocks.list.optional(technology * 100 + columnOf(*record)) : View();
}

void TechTree::showState(int technology, State state, bool selected) const {
    const View shown = block(technology);
    shown[Ground].picture(std::string("ui_new/tech/") + GetBlockStatus(state) +
                          (selected ? "2.png" : ".png"));
    shown["#timermask"].show(state == Running);
}

void TechTree::showLeft(int technology, int64_t percent) const {
    block(technology)["#timermask"].percent(percent);
}

void TechTree::markNeeded(int technology) const { block(technology)[Needed].show(); }

void TechTree::showReach(int centre) const {
    // Paints the same Ground picture as showState, so the later call of the two is the one seen.
    for (const View& each : blocks)
        each[Ground].picture(each->tag() % 100 <= centre % 100 ? "block/default.png" : "block/locked.png");
}

// From the right end of one block to the left end of the other, through the lanes between the blocks.
void TechTree::drawrelationline(int from, int to) {
    const View start = block(from), end = block(to);
    if (!start || !end) return;
    const eng::Size size = start->size();
    const eng::Point lane = {start->apart().x / 2, start->apart().y / 2};
    const eng::Point a = start->pos() + eng::Point{size.w, size.h / 2},
                     b = end->pos() + eng::Point{0, size.h / 2};
    if (a.y == b.y) return drawThrough({a, b});
    const float out = a.x + lane.x, in = b.x - lane.x;
    // In the same column the line leaves on the right, runs along the lane and comes back to the
    // right end of the other block.
    if (start->pos().x == end->pos().x) return drawThrough({a, {out, a.y}, {out, b.y}, {a.x, b.y}});
    // The height of the lane next to the start's row, on the side of the end. With blocks of 100 x
    // 60, gaps of 20 x 40 and a start at (0, 0), a.y is 30; for an end further down this gives 30
    // - (30 + 20) = -20, the middle of the gap from -40 to 0.
    const float across = a.y + (b.y > a.y ? 1.f : -1.f) * (size.h / 2 + lane.y);
    drawThrough({a, {out, a.y}, {out, across}, {in, across}, {in, b.y}, b});
}

void TechTree::drawThrough(const std::vector<eng::Point>& corners) {
    constexpr float Thick = 8;
    for (size_t i = 1; i < corners.size(); ++i) {
        const eng::Point a = corners[i - 1], b = corners[i];
        const View line = lines.add();
        // Half the thickness is added at both ends, so that two pieces overlap at their corner and
        // leave no notch: from x 100 to 110 the piece starts at 96 and is 18 wide.
        line->setPos({std::min(a.x, b.x) - Thick / 2, std::min(a.y, b.y) - Thick / 2});
        line->setSize({std::abs(a.x - b.x) + Thick, std::abs(a.y - b.y) + Thick});
    }
}
