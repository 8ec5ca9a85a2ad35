#pragma once

#include "game/ui/kit/Rows.h"

#include <array>
#include <cstdint>

struct GameBuilding;

// The blocks of six series of technologies, each in the column of the level that it needs of the centre.
class TechTree {
public:
    using Series = std::array<int, 6>;
    enum State { Open, Running, Known };
    static constexpr int Columns = 10;
    static int columnOf(const GameBuilding& technology); // 0 when it has none

    TechTree() = default;
    TechTree(View area, View blockModel, View lineModel, const Series& series);

    bool isBuilt() const { return blocks.size() > 0; }
    // `centre` is the building's id; what needs a higher one is grey.
    void build(int centre, const std::function<void(int technology)>& onTap);
    void showLocks(int centre) const; // once it has grown
    std::vector<int> technologies() const;
    View block(int technology) const; // nothing when it isn't here

    void showState(int technology, State state, bool selected) const;
    void showLeft(int technology, int64_t percent) const; // of a running research
    void markNeeded(int technology) const;
    void showReach(int centre) const;
    void drawrelationline(int from, int to);
    void hiderelationline() { lines.clear(); }

private:
    void addBlock(const GameBuilding& technology, int row, std::function<void()> onTap);
    void drawThrough(const std::vector<eng::Point>& corners);

    Rows blocks, lines;
    Series series{};
};
