/*
 * Shows the public `entries` in a recycled list, with a marker for the scroll position. The
 * entries must be there before the draft is shown, because the list takes its length from them at
 * that moment. Scrolling turns the window block by block and writes the entries into the rows that
 * were freed.
 */
#include "game/ui/group/old/UI_Draft.h"

#include "game/ui/group/UI_Group_Government.h"
#include "game/ui/kit/kit.h"

enum { Panel = 108, Window = 59, Detail = 107 };

void UI_Draft::initcontrols() {
    const View panel = ui[Panel], list = panel[Window][58];
    rows = RecycledRows(list, list[110], 200);
    list.as<eng::ScrollView>()->onScroll([this](eng::Widget*, int) { scrollmove(); });
    panel[11][10].onTap([this] { closeDraft(); });
    panel[Detail][77].onTap([=] { panel[Detail].hide(); });
    panel[17][15].onTap([help = panel[7]] { help.show(!help.shown()); });
    panel[17][14].onTap([this] {
        closeDraft();
        UI_Group_Government::getInstance()->showGovernment();
    });
}

void UI_Draft::showDraft() {
    unload();
    show();
    rows.resize(int(entries.size()));
    showSlots(0, RecycledRows::Slots);
}

void UI_Draft::initdata() {
    entries.resize(48);
    for (int index = 0; TopInfo & entry : entries) {
        entry.name = "Name_" + std::to_string(index);
        entry.value = 100000 * index;
        // The index goes up here, after its last use: entry 3 gets Name_3, 300000 and 30003.
        entry.value1 = 10001 * index++;
    }
}

static void showClubInfo(View row, const TopInfo& entry) {
    row[57].text(entry.value);
    row[53].text(entry.value1);
    row[52].text(entry.name);
}

void UI_Draft::showDetail(const TopInfo& entry) const { showClubInfo(ui[Panel][Detail].show(), entry); }

void UI_Draft::showSlots(int from, int count) const {
    for (int slot = from; slot < from + count; ++slot)
        if (const auto entry = size_t(rows.first() + slot); entry < entries.size())
            showClubInfo(rows[slot], entries[entry]);
}

void UI_Draft::nextPage() {
    // With 48 entries and the window at 20, 8 are due: the window moves to 28 and slots 12 to 19
    // get entries 40 to 47.
    const int count = rows.dueBelow();
    rows.upmoveArea(count);
    showSlots(RecycledRows::Slots - count, count);
}

void UI_Draft::upPage() {
    const int count = rows.dueAbove();
    rows.downmoveArea(count);
    showSlots(0, count);
}

// The marker runs along the list's edge.
void UI_Draft::scrollmove() {
    while (rows.dueAbove()) upPage();
    while (rows.dueBelow()) nextPage();
    const auto* list = rows.list.as<eng::ScrollView>();
    const View marker = ui[Panel][Window][111];
    // At least 1, so that a list that fits its view doesn't divide by 0.
    const float hidden = std::max(list->innerSize().h - list->size().h, 1.f);
    // 1 at the top of the list and 0 at its end, as the marker's height also counts from the
    // bottom.
    const float below = std::clamp(-list->innerPos().y / hidden, 0.f, 1.f);
    marker->setPos({marker->pos().x, below * (list->size().h - marker->size().h)});
}
