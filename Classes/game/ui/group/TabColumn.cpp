/*
 * Keeps the pages of all tabs in one flat list, cut up by the number of pages per tab.
 */
#include "game/ui/group/TabColumn.h"

#include "game/ui/kit/CommmonOp.h"

#include <utility>

void TabColumn::add(View tab, const std::vector<View>& itsPages) {
    tabs.push_back(tab);
    pages.insert(pages.end(), itsPages.begin(), itsPages.end());
    pagesPerTab.push_back(int(itsPages.size()));
}

void TabColumn::unfold(int tab) {
    // Hands over the new tab and the one left behind while storing the new one: going from 0 to 2
    // passes 2, then 0.
    CommmonOp::ChangeTabInWideScreen(tabs, pages, pagesPerTab, tab, std::exchange(unfolded, tab));
}
