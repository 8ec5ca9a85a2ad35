/*
 * Fills the blocks of a report with rows and officers and hangs them one below the other. The rows
 * have to be in before fitRows sets the height of their block, and stack comes last, since it adds
 * up those heights. Positions grow upwards, so what hangs lower has the smaller y.
 */
#include "game/intel/reports/sheet.h"

#include "game/data/UserOfficer.h"
#include "game/fight/model/ReplayReport.h"
#include "game/ui/kit/kit.h"

namespace intel::sheet {

static constexpr float Gap = 12;

Inlay::Inlay(View page, const char* layout) : root(eng::ui::load(layout)) {
    if (root) page->addChild(root.widget());
}

View addLine(Rows& rows, const std::string& picture, const std::string& name, const std::string& value) {
    const View row = rows.add();
    row["#picture"].picture(picture);
    row[1].text(name);
    row[2].text(value);
    return row;
}

void addItems(Rows& rows, const ReplayReport& report) {
    const int64_t reader = self().getPlayerID();
    // Only the side that lost is kept from the list; with any other result, or for a reader who is
    // neither of the two, the items follow.
    if (reader == report.attackerId && report.getResult() == ReplayReport::DefenderWon) return;
    if (reader == report.defenderId && report.getResult() == ReplayReport::AttackerWon) return;
    for (const auto& [id, count] : report.items)
        if (const GameItem* item = tables().GetGameItemByID(id))
            addLine(rows, item->getItemImage(), item->name, std::to_string(count));
}

// A place without an officer isn't to be seen.
static void showPlace(View block, int tags, bool taken) {
    for (int part = 1; part <= 5; ++part) block[tags + part].show(taken);
}

void showLeader(View block, int slot, const Face& face, int level, StarLook look) {
    // Slot 2 owns the tags 21 to 25: head, name, rank, frame and ground.
    const int tags = 10 * slot;
    showPlace(block, tags, true);
    showOfficer({.head = block[tags + 1],
                 .ground = block[tags + 5],
                 .frame = block[tags + 4],
                 .name = block[tags + 2]},
                face, look);
    block[tags + 3].text(rankName(level));
}

void clearLeaders(View block) {
    for (int tags : {10, 20, 30}) {
        block[tags + 1].picture("skill_bg.png");
        block[tags + 2].text("--").color({255, 255, 255});
        block[tags + 3].text("--");
        block[tags + 4].picture("officerlv/BK-green-136x136.png");
        block[tags + 5].picture("skill_bg.png");
        showPlace(block, tags, false);
    }
}

Face faceInReport(const UserOfficer& officer) {
    return faceOf(officer.picture, officer.star, {officer.lastName});
}

void fitRows(View block, const Rows& rows) {
    rows.arrange();
    const View last = rows[rows.size() - 1];
    // A last row at y -200 that is 60 high ends 260 below the list's origin. With the list at -40
    // the block becomes 260 + 40 + 12 = 312 high. Without a last row the list's own height counts.
    const float length = last ? last->size().h - last->pos().y : rows.list->size().h;
    block->setSize({block->size().w, length - rows.list->pos().y + Gap});
}

void stack(View holder, std::initializer_list<View> blocks) {
    // Starts one gap short because gaps lie only between blocks: heights of 100 and 50 give -12 +
    // 112 + 62 = 162.
    float length = -Gap;
    for (const View& block : blocks)
        if (block.shown()) length += block->size().h + Gap;

    float top = 0;
    if (auto* scroll = dynamic_cast<eng::ScrollView*>(holder.widget())) {
        scroll->setInnerSize({0, length + Gap});
        scroll->toTop();
        // The blocks hang from the top of the inner area here, but from 0 in a plain holder.
        top = scroll->innerSize().h;
    } else {
        holder->setSize({holder->size().w, length});
    }
    for (const View& block : blocks) {
        // A hidden block is placed too, but it doesn't push the next one down.
        block->setPos({0, top});
        if (block.shown()) top -= block->size().h + Gap;
    }
}

} // namespace intel::sheet
