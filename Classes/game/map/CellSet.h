#pragma once

#include "game/data/cells.h"

#include <array>
#include <bit>
#include <cstdint>

// Cells of the 600 x 600 map, found column by column and in each from the lowest row up.
class CellSet {
public:
    static constexpr int Side = MapWidth;

    void clear() { *this = {}; }
    void add(int cell) {
        columns[cell % Side].add(cell / Side);
        used.add(cell % Side);
    }
    void remove(int x, int y) {
        columns[x].remove(y);
        if (columns[x].isEmpty()) used.remove(x);
    }
    // The first from the given one on, or `Side`.
    int column(int from) const { return used.next(from); }
    int row(int column, int from) const { return columns[column].next(from); }

private:
    class Line {
    public:
        void add(int i) {
            words[i / 64] |= uint64_t(1) << i % 64;
            filled |= 1u << i / 64;
        }
        void remove(int i) {
            words[i / 64] &= ~(uint64_t(1) << i % 64);
            if (!words[i / 64]) filled &= ~(1u << i / 64);
        }
        bool isEmpty() const { return !filled; }
        int next(int from) const {
            if (from >= Side) return Side;
            if (const uint64_t rest = words[from / 64] >> from % 64) return from + std::countr_zero(rest);
            const uint32_t later = filled & ~0u << (from / 64 + 1);
            if (!later) return Side;
            const int word = std::countr_zero(later);
            return word * 64 + std::countr_zero(words[word]);
        }

    private:
        std::array<uint64_t, (Side + 63) / 64> words{};
        uint32_t filled = 0; // words that aren't 0
    };

    std::array<Line, Side> columns;
    Line used; // columns with a cell
};
