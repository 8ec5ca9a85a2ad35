/*
 * Fills the one list that the tabs share. The caller clears it, adds a row for each entry or
 * troop, then calls finishList, which arranges the rows, lights the matching filter button and
 * shows a hint when the list is empty. Each added row also pushes a Subject with the id of its
 * entry or troop. Ticks and clocks are handled later by walking subjects and rows with one index,
 * so the two must grow and empty together.
 */
#include "game/intel/CU_IntelligenceSystem.h"

#include "game/data/UserTroop.h"
#include "game/intel/common.h"

using namespace intel;

namespace {

constexpr int EntryRow = 1000, TroopRow = 1100;
constexpr int Icon = 2, Clock = 4; // in both

// "" for a kind that has none.
std::string timeOf(const UserIntelligence* entry) {
    // Fights show when they began, marches and warnings what is left, and the results listed below
    // a full date.
    if (entry->isFight()) return Util::StartTimeString(entry);
    if (entry->isMarch() || entry->isWarning()) return timeLeft(entry);
    const bool dated = Util::IsEvent(entry) || Util::IsTransportReport(entry) ||
                       Util::IsPracticeReport(entry) || Util::IsGarrisonReport(entry);
    return dated ? Util::StartTimeWithDateString(entry) : "";
}

int outcomeOf(const UserIntelligence& event) {
    constexpr int64_t Nobody = -1;
    // 0 when nobody won, 1 when the player did, -1 when someone else did.
    return event.winnerId == Nobody ? 0 : Util::PlayerIsWinner(&event) ? 1 : -1;
}

// "" keeps the word of the layout.
std::string stateOf(const UserTroop& troop, const UserIntelligence* march) {
    if (isInCamp(troop)) return text("officer", "camp");
    if (troop.state == UserTroop::Fighting) return text("officer", "fight");
    if (troop.state == UserTroop::Practising) return text("officer", "practice");
    // IsMarch is false for null, so a marching troop whose entry is not found keeps the layout's
    // word.
    return troop.state == UserTroop::Marching && Util::IsMarch(march) ? Util::GetSubtypeString(march) : "";
}

std::string placeOf(int x, int y, const char* whenLost) {
    const int cell = cellAt(x, y);
    // A cell that the store does not know has no ground to name, so the caller's text stands in
    // for it.
    return store().GetUserGridByID(cell) ? groundName(cell) + " " + placeText(x, y, 3)
                                         : text("intel", whenLost);
}

} // namespace

CU_ArmyStatusMenu::CU_ArmyStatusMenu(View bar) : FilterBar{bar, {{bar[2], Fights}, {bar[1], Marches}}} {}

CU_EventHistoryMenu::CU_EventHistoryMenu(View bar)
    : FilterBar{bar, {{bar[1], BattleReports}, {bar[2], SpyReports}}, true} {}

CU_IntelligenceSystemMenu::CU_IntelligenceSystemMenu(View page)
    : page(page), armyTab(page[300]), enemyTab(page[500]), historyTab(page[400]), warningBadge(enemyTab[10]),
      refreshButton(page[10]), filterBar(page[600]), historyBar(page[800]), listArea(page[900]) {
    // Set here and not in the initialiser list: rows is declared before listArea, which would
    // still be empty when rows was built from it.
    rows = Rows(listArea["#list"], listArea[EntryRow], 0);
}

void CU_IntelligenceSystemMenu::clear() {
    rows.clear();
    subjects.clear();
    showHint("");
}

void CU_IntelligenceSystemMenu::showHint(const char* which) const {
    // An empty string matches none of the three names and so hides them all, as clear needs.
    for (const char* hint : {"#noTroops", "#noThreats", "#noReports"})
        listArea[hint].show(std::string_view(hint) == which);
}

void CU_IntelligenceSystemMenu::finishList(uint32_t filter) {
    rows.arrange();
    // The badge looks at the whole store, not at the rows, so a warning shows whichever filter is
    // on.
    warningBadge.show(std::ranges::any_of(store().GetIntelMap(),
                                          [](const auto& each) { return each.second->isWarning(); }));
    if (rows.size() == 0) showHint(!filter ? "#noTroops" : filter & History ? "#noReports" : "#noThreats");
    // The bars are of two derived types, so the list must name their common base. A button is lit
    // only on an equal mask: a wider one such as History lights neither of its bar's buttons.
    for (const FilterBar* bar : std::initializer_list<const FilterBar*>{&filterBar, &historyBar})
        for (const auto& [button, mask] : bar->filters) button.lit(mask == filter);
}

View CU_IntelligenceSystemMenu::AddListItem(const UserIntelligence& entry) {
    const View row = rows.add();
    subjects.push_back({.entryId = entry.id});
    const std::string time = timeOf(&entry);
    row[Icon].picture(Util::GetIconFile(&entry));
    row[3].text(Util::GetTypeString(&entry));
    row[6].text(Util::GetSubtypeString(&entry));
    row[5].text(Util::TargetGridString(&entry));
    row[Clock].text(time);
    row["#clock"].show(!time.empty());
    row["#more"].show(!time.empty() && !entry.isWarning());
    row["#unread"].show(!entry.read);
    if (Util::IsEvent(&entry)) row[8].picture(outcomePicture(outcomeOf(entry))).show();
    checkBoxOf(row).parent().show(entry.isMarch());
    return row;
}

View CU_IntelligenceSystemMenu::AddListArmyItem(const UserTroop& troop) {
    const View row = rows.add(listArea[TroopRow]);
    subjects.push_back({.troopId = troop.id});
    // A troop in camp gets no entry, and the null then hides its clock and makes the target line
    // show where the troop stands.
    const UserIntelligence* march = isInCamp(troop) ? nullptr : Util::GetIntelByTroopID(troop.id);
    if (const std::string state = stateOf(troop, march); !state.empty()) row[6].text(state);
    row[Icon].picture(troopIcon(troop));
    row[3].text(rules().CalculateTroopArmyPopulation(troop.id));
    row[7].text(placeOf(troop.originX, troop.originY, "no_start"));
    row[5].text(march ? targetName(*march) + " " + cellText(march->targetCell, 3)
                      : placeOf(troop.x, troop.y, "no_target"));
    row[Clock].text(timeLeft(march)).show(march);
    row[1300].show(march);
    return row;
}

void CU_IntelligenceSystemMenu::showTicks(const std::list<int64_t>& entryIds) const {
    // The row is taken in the if's first part so that the index also moves on past troop rows,
    // which have entryId 0.
    for (int i = 0; const Subject& subject : subjects)
        if (const View row = rows[i++]; subject.entryId)
            checkBoxOf(row).lit(std::ranges::count(entryIds, subject.entryId));
}

std::vector<int64_t> CU_IntelligenceSystemMenu::tickedMarches() const {
    std::vector<int64_t> ids;
    for (int i = 0; const Subject& subject : subjects) {
        const View row = rows[i++];
        // The entry is looked up again, and one that is no longer found counts as no march, so its
        // tick is dropped.
        if (Util::IsMarch(store().GetIntelByID(subject.entryId)) &&
            checkBoxOf(row).as<eng::CheckBox>()->selected())
            ids.push_back(subject.entryId);
    }
    return ids;
}

void CU_IntelligenceSystemMenu::eachClock(
    const std::function<void(View, const UserIntelligence&)>& call) const {
    for (int i = 0; const auto& [entryId, troopId] : subjects) {
        const View row = rows[i++];
        // Looked up at each call, since the list may outlive an entry. Both tests below are false
        // for null, so the callback always gets a real one.
        const UserIntelligence* entry =
            troopId ? Util::GetIntelByTroopID(troopId) : store().GetIntelByID(entryId);
        if (Util::IsMarch(entry) || Util::IsWarning(entry)) call(row[Clock], *entry);
    }
}
