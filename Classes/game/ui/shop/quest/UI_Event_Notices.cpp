/*
 * Shows notices in two ways: one by one in a pop-up, the oldest unseen first, and all together in
 * a list on the page of the events' screen. A single stored time tells what the player has seen,
 * so no notice carries a mark of its own. Each tap on the pop-up's button comes back to
 * UI_Event::showNotice(), which moves that time forward and fills the pop-up anew, or closes it
 * when nothing is left.
 */
#include "game/ui/shop/quest/UI_Event.h"

#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"

namespace {

constexpr char LastSeen[] = "recentnoticetime"; // the setting

std::string dayText(int seconds) {
    const tm day = eng::clk::local(seconds);
    // tm_year counts from 1900 and tm_mon from 0, so 124, 2 and 5 become "2024.3.5", without
    // leading zeros.
    return std::to_string(day.tm_year + 1900) + "." + std::to_string(day.tm_mon + 1) + "." +
           std::to_string(day.tm_mday);
}

// The first of equal times; null when all are seen.
const UI_Event::Notice* oldestUnseen(const std::vector<UI_Event::Notice>& notices) {
    const int seen = eng::store::getInt(LastSeen);
    const UI_Event::Notice* oldest = nullptr;
    // The list needn't be sorted. With times 30, 10 and 20 and a stored 10, this finds 20, then
    // 30, then nothing.
    for (const UI_Event::Notice& notice : notices)
        if (notice.time > seen && (!oldest || notice.time < oldest->time)) oldest = &notice;
    return oldest;
}

// Stands over the city or the map, without the screen of the events.
class NoticePopUp : public Single<NoticePopUp>, public Screen {
public:
    NoticePopUp() : Screen("ui_Notice.json", 2600) {}
    using Screen::unload;

    void showNotice(const UI_Event::Notice& notice) {
        show();
        const View panel = ui[Panel];
        panel[10].text(notice.title);
        panel[20].text(notice.signature);
        panel[30].text(dayText(notice.time));
        showLongText(panel[40], panel[40][100], notice.content);
    }

private:
    enum { Panel = 30000 };
    void initcontrols() override { initNotice(); }
    void initNotice() {
        ui[Panel][50].onTap([] { UI_Event::getInstance()->showNotice(); });
        UI_Commonbg::show3rdmenubg(ui[Panel]);
    }
};

} // namespace

// -- New ones, one after the other

void UI_Event::checkNewNotice() { hasNewNotice = hasNewNotice || oldestUnseen(notices); }

void UI_Event::showNotice() {
    if (const Notice* next = oldestUnseen(notices)) {
        // Stored as the notice opens, so the next call looks beyond it; otherwise the same one
        // would come back at every tap.
        eng::store::setInt(LastSeen, next->time);
        return showNoticemenu(*next);
    }
    closeNoticemenu();
    // checkNewNotice() can only raise the flag, so it has to be lowered here.
    hasNewNotice = false;
    View(HUD::getInstance()->control(HUD::Notice)).hide();
}

void UI_Event::showNoticemenu(const Notice& notice) { NoticePopUp::getInstance()->showNotice(notice); }

void UI_Event::closeNoticemenu() { NoticePopUp::getInstance()->unload(); }

// -- All of them, on the second tab

enum { Page = 50000 };

void UI_Event::showannounce() {
    noticeRows.fill(notices, [this](View row, const Notice& notice) {
        row[5873].text(notice.title);
        row.onTap([this, number = row->tag()] { touchannounce(number); });
    });
    fillUp(noticeRows);
    ui[Page][6204].show(!notices.empty());
    // The numbers start at 1. With an empty list this returns before it reads a notice.
    touchannounce(1);
}

void UI_Event::touchannounce(int number) const {
    if (number > std::ssize(notices)) return; // the server has sent fewer since
    light(noticeRows, number);
    ui[Page][6203].text(notices[size_t(number - 1)].title);
    ui[Page][6192].text(notices[size_t(number - 1)].content);
}
