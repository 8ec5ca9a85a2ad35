/*
 * Lets the player share a cached battle or spy report in the world chat, the group chat or, with a
 * comment, in the group's own list. showmenu fetches the report and holds it while the panel is
 * open; the summary and the sending both read it from there, so they need a showmenu that went
 * through. Sending ends in closemenu, which lets the report go. The comment's box has a delegate
 * that shortens overlong text by its measured width.
 */
#include "game/intel/reports/UI_ShareReport.h"

#include "game/data/GridType.h"
#include "game/data/UserGrid.h"
#include "game/fight/LocalReportCache.h"
#include "game/fight/model/InvestResultReport.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/intel/common.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/groups.h"

using namespace intel;

namespace {

constexpr const char* CommentFont = "Helvetica";

// The entry that leads to the report knows the place even where the map hasn't shown it.
std::string placeOf(const FightReport& report) {
    for (const auto& [id, entry] : store().GetIntelMap())
        if (entry->isReport() && entry->subjectId == report.getID())
            return Util::TargetGridString(entry.get());
    // A spy report keeps the place it looked at in fields of its own; other reports give theirs in
    // x and y.
    const auto* spied = dynamic_cast<const InvestResultReport*>(&report);
    const int x = spied ? spied->spiedX : report.x, y = spied ? spied->spiedY : report.y;
    // The map is square, so one side bounds both numbers. A place outside it, like one whose grid
    // isn't known, is told by its coordinates alone.
    const bool onMap = x >= 0 && y >= 0 && x < MapWidth && y < MapWidth;
    const UserGrid* grid = onMap ? store().GetUserGridByID(cellAt(x, y)) : nullptr;
    if (!grid) return placeText(x, y, 3);
    const bool settled = grid->type == ground::City || grid->type == ground::Base;
    return CommmonOp::Trim(tables().GetGameGridInfoByType(grid->type)->grname) +
           (settled ? " " : " Lv." + std::to_string(grid->level) + " ") + placeText(x, y, 3);
}

} // namespace

void UI_ShareReport::initcontrols() {
    constexpr int LongestComment = 30;
    panel = ui[10000];
    comment = TextBox(panel[2][1], UI_ShareReport_Delegate::getInstance(), {810, 50}).atMost(LongestComment);
    // editBoxReturn measures in this same font; with another one here its cut would no longer
    // match what is seen.
    comment.as<eng::EditBox>()->setFont(CommentFont);

    panel[9000].onTap([this] { closemenu(); });
    panel[4000].onTap([this] { send(); });
    UI_Commonbg::popUp(panel).onTap([this] { closemenu(); });
}

void UI_ShareReport::showmenu(int64_t reportId) {
    report = LocalReportCache::getInstance()->find<FightReport>(reportId);
    if (!report || !Util::IsShareable(report->getType())) {
        // closemenu also drops the report assigned above, so one of a kind that can't be shared
        // isn't kept.
        closemenu();
        if (IntelligenceSystem* pages = IntelligenceSystem::GetInstance()) pages->ReShowBattlefieldReport();
        return;
    }
    if (!show()) return;
    showSummary();
    for (int waysToGroup : {200, 300, 500, 600}) panel[1000][waysToGroup].show(groups::ownId());
}

void UI_ShareReport::closemenu() {
    unload();
    report.reset();
}

void UI_ShareReport::showSummary() const {
    const View summary = panel[1050];
    summary[1000].picture(Util::GetIconFileReport(report->battleType));
    summary[900].text(Util::GetSubtypeStringReport(report->battleType));
    summary[500].text(placeOf(*report));
    summary[600].text(momentText(report->startTime));
    summary[100].text(orUnknown(report->attackerName));
    summary[200].text(report->attackerCityName);
    summary[700].picture(outcomePicture(report->outcome));
    summary[300].text(orUnknown(report->defenderName));
    summary[400].text(report->defenderCityName);
    // The outcome is told from the attacker's side, so the defender gets it reversed: 1 becomes
    // -1, -1 becomes 1 and 0 stays 0.
    summary[800].picture(outcomePicture(report->outcome > 0 ? -1 : report->outcome < 0));
}

bool UI_ShareReport::post(const ReportBase& report, Channel channel) {
    return hub().DoChat(0, Util::buildShareLine(report), channel, "");
}

void UI_ShareReport::send() {
    constexpr int WithComment = 4;
    const std::string words = comment.as<eng::EditBox>()->text();
    // A comment is required even when only a chat is ticked. The panel stays open so that it can
    // be written.
    if (words.empty()) return say(msg::WriteComment);

    const auto ticked = [this](int option) { return panel[1000][option].as<eng::CheckBox>()->selected(); };
    bool tried = false;
    if (ticked(100)) tried |= post(*report, WorldChat);
    if (ticked(200)) tried |= post(*report, GroupChat);
    if (ticked(300)) {
        // No result is read from the call, so the counter is compared before and after to learn
        // whether anything went out.
        const int64_t before = Connection::sent;
        hub().DoShareReport(report->getID(), WithComment, words); // says so when it can't go out
        tried |= Connection::sent != before;
    }
    if (tried) say(msg::ReportShared);
    closemenu();
}

// -- The comment

void UI_ShareReport_Delegate::editBoxReturn(eng::EditBox* box) {
    constexpr float Room = 800, Letters = 40;
    const std::string words = box->text();
    const float width = eng::fonts::measure(words, CommentFont, Letters).w;
    if (width <= Room) return;
    // In UTF-8 the bytes 10xxxxxx continue a character, so counting the others counts characters,
    // not bytes.
    const auto characters = std::ranges::count_if(words, [](char byte) { return (byte & 0xc0) != 0x80; });
    // Keeps as large a part of the characters as the room is of the width: 25 characters that
    // measure 1000 leave 25 * 800 / 1000 = 20.
    box->setText(utf8_substr(words, 0, size_t(float(characters) * Room / width)));
}

std::string UI_ShareReport_Delegate::utf8_substr(const std::string& text, size_t start, size_t count) {
    return CommmonOp::utf8_substr(text, start, count);
}
