#pragma once

#include "game/ui/kit/View.h"

#include <vector>

// Tabs one below the other, from behind each of which its pages slide out. The layout has the first unfolded.
class TabColumn {
public:
    void add(View tab, const std::vector<View>& itsPages);
    void unfold(int tab); // they count from 0

private:
    std::vector<View> tabs, pages;
    std::vector<int> pagesPerTab;
    int unfolded = 0;
};
