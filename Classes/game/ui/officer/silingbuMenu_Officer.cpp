/*
 * Shows the page of the officer named by selectedOfficer and runs his promotion, the copying from
 * another officer and his dismissal. showofficerstatuspage() builds the page on first use, closes
 * its popups and redraws it, while initsubcontrols() ties the buttons to the actions. Promotion,
 * copying and dismissal start from selectedIfReady(), which looks the officer up afresh. Orders
 * carry ids instead of record pointers, and no record is changed here: a promotion's result comes
 * back through onUpdateOfficer(), which fetches officers and items again.
 */
#include "game/data/kinds.h"
#include "game/ui/officer/silingbuMenu.h"

#include "game/data/formulas/officers.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/figures/officer.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/UIMarch_Jumpout.h"
#include "game/ui/officer/staff.h"
#include "game/ui/tutorial/UI_Guide.h"

// The page of one officer: who he is, his promotion, taking over from another, his dismissal.
namespace {

enum { Promotion = 4784, Copy = 4785, CopyButton = 50010, Source = 4788, Picked = 4640, Pick = 5131 };

// What a rank asks for of one kind of item.
struct Need {
    std::string picture, name;
    int owned, needed;
};

// Lists the single items first, then the groups. Items without a record in the tables are skipped,
// so they can't hold up a promotion, and a rank without a record asks for nothing.
std::vector<Need> needsOf(const GameOfficerRank* rank) {
    constexpr int GroupSize = 20;
    const auto owned = [](int first, int last, auto counts) {
        int sum = 0;
        for (auto [id, count] : self().itemCounts)
            if (const GameItem* item = tables().GetGameItemByID(id); item && id >= first && id <= last)
                sum += counts(*item) ? count : 0;
        return sum;
    };
    std::vector<Need> needs;
    if (!rank) return needs;
    for (auto [id, count] : rank->inid)
        if (const GameItem* item = tables().GetGameItemByID(id))
            needs.push_back(
                {item->getItemImage(), item->name, owned(id, id, [](auto&) { return true; }), count});
    // A group is the 20 ids from first on, of which only materials count: with first at 101, the
    // items 101 to 120 are added up. An id below 1 ends the list.
    for (auto [first, count] : rank->itemnid) {
        if (first < 1) break;
        const auto counts = [](const GameItem& item) { return item.type == item::Material; };
        needs.push_back(
            {"sale/subitem.png", rank->iname, owned(first, first + GroupSize - 1, counts), count});
    }
    return needs;
}

// A level without a record asks for no experience, so the answer is false then.
bool lacksExperience(int experience, int level) {
    const GameOfficerLv* mark = tables().GetGameOfficerLvByID(level);
    return mark && experience < mark->ntexp;
}

void showExperience(View line, const UserOfficer& officer) {
    line[44621].text(std::max(officer.experience, 0));
    const GameOfficerLv* next = tables().GetGameOfficerLvByID(std::max(officer.level, 1) + 1);
    if (!next) return;
    line[44622].text(" " + std::to_string(next->ntexp));
    // Whole percent, but at least 1: 30 of 4000 gives 3000 / 4000 = 0 and is shown as 1. The
    // product is taken in 64 bits, as experience times 100 could overflow an int, and a need of 0
    // counts as full instead of being divided by.
    line[44562].percent(
        next->ntexp > 0 ? std::max<int64_t>(officer.experience * int64_t(100) / next->ntexp, 1) : 100);
}

// Abilities above 450 are cut to a full bar. An ability of 90 is 20 percent, which
// CompressionNumber() raises to 36.
void showAbilities(View block, const UserOfficer& officer) {
    constexpr int FullBar = 450;
    AbilityViews{block[400], block[500], block[600]}.show(officer);
    const AbilityViews bars{block[100], block[200], block[300]};
    for (Ability ability : {Ability::Military, Ability::Wisdom, Ability::Rear})
        bars[ability].percent(silingbuMenu::CompressionNumber(
            2, std::min(abilityOf(officer, ability), FullBar) * 100 / FullBar));
}

void showCopyGain(View panel, const std::string& rank, int gain) {
    panel[4891].text(rank);
    for (int ability : {4894, 4893, 4892}) panel[ability].text(gainText(gain));
}

} // namespace

// Bends a percentage upwards for x above 1 and leaves 0 and 100 where they are, so that low values
// show better on a bar. With x = 2, 50 becomes 50 * (50 + 100) / 100 = 75; x = 1 changes nothing.
int silingbuMenu::CompressionNumber(float x, int percent) {
    return int(percent * ((x - 1.0) * (100 - percent) + 100) / 100);
}

void silingbuMenu::initsubcontrols() {
    constexpr int AboutOfficers = 41;
    officerPage = attach(ui, "silingbu_junguan.json").hide();
    officerPage[4060].onTap([this] { showOfficerListHead(); });
    const View sheet = officerPage[Sheet], promotion = sheet[Promotion], transfer = sheet[Copy];
    sheet[6762].onTap([] { UI_Info::getInstance()->showinfo(AboutOfficers); });
    sheet[50086].onTap([this] { askDismissal(); });

    sheet[44612].onTap([this] { checkOfficerLevelUpCondition(); });
    promotion[5102].onTap([this] { promote(); });
    promotion[5103].onTap([promotion] { promotion.hide(); });

    sheet[CopyButton].onTap([this] { openCopy(); });
    transfer[Source][Pick].onTap([this] {
        UIMarch_Jumpout::getInstance()->ShowOfficerList(selectedOfficer, UIMarch_Jumpout::OfficerCopy);
    });
    transfer[4806].onTap([this] { copy(); });
    transfer[4807].onTap([transfer] { transfer.hide(); });
    // Looks its buttons up in officerPage, so it has to come after the page is attached.
    initSkillControls();
}

const UserOfficer* silingbuMenu::selected() const { return staff::find(selectedOfficer); }

// Null in two cases: he has left the city, which passes silently, or he isn't idle, which the
// player is told. Callers can simply return.
const UserOfficer* silingbuMenu::selectedIfReady() const {
    const UserOfficer* officer = selected();
    if (!officer || officer->state == UserOfficer::Idle) return officer;
    say(msg::OfficerOnDuty, Information);
    return nullptr;
}

// An id of 0 redraws the officer chosen before, as onAddPoint() wants. A new id is kept even while
// the screen isn't loaded. If he has left the city, the officer list is refreshed instead.
void silingbuMenu::showofficerstatuspage(int64_t officerId) {
    if (officerId > 0) selectedOfficer = officerId;
    if (!isLoaded() || selectedOfficer <= 0) return;
    const UserOfficer* officer = selected();
    if (!officer) return onRefreshOfficerList();
    if (!officerPage) initsubcontrols();
    showOnly(officerPage);
    const View sheet = officerPage[Sheet], half = sheet[4044][4479], facts = sheet[4022];
    // Popups and unsent points may belong to the officer shown before, so they are dropped ahead
    // of the redraw.
    for (const View& popup : {sheet[Promotion], sheet[Copy], equipment}) popup.hide();
    pendingPoints = {};

    showOfficer({.half = half, .ground = sheet[4044], .frame = half[44791], .name = sheet[450]},
                faceOf(*officer, Named::InFull));
    sheet[4461][44611].text(rankName(officer->level));
    facts[44712][44711].text(stateText(officer->state));
    facts[4454][44542].text(staff::salaryOf(*officer));
    showExperience(facts[4462], *officer);
    showAbilities(sheet[6666], *officer);
    const bool mayCopy = staff::titleAllows(staff::OfficerCopy);
    sheet[CopyButton].usable(mayCopy)[5011].show(!mayCopy);
    showOfficerEquip();
    showskillpage();

    if (UI_Guide* guide = UI_Guide::getInstance(); guide->isguiding() && guide->getguideid() == 44) {
        guide->finishguide();
        guide->showguide(half.widget());
    }
}

void silingbuMenu::onAddPoint() {
    if (officerPage.shown()) showofficerstatuspage(0);
}

// Bit 2 << i says that entry i has points, and amounts holds the positive values in the same order
// without gaps. Pending points of 3, 0 and 5 give kinds 2 | 8 = 10 and amounts {3, 5}. Bit 1 is
// left out, since promote() sends it for a promotion.
void silingbuMenu::updateOfficerPoint() {
    std::vector<int> amounts;
    int kinds = 0;
    for (size_t i = 0; i < pendingPoints.size(); ++i) {
        if (pendingPoints[i] <= 0) continue;
        amounts.push_back(pendingPoints[i]);
        kinds |= 2 << i;
    }
    if (kinds) hub().DoOfficerUpdate(currentCityId(), selectedOfficer, kinds, amounts);
}

// -- Promotion

void silingbuMenu::checkOfficerLevelUpCondition() {
    const UserOfficer* officer = selectedIfReady();
    if (!officer) return;
    if (officer->level >= formulas::HighestRank) return say(msg::HighestRank, Information);
    const int next = officer->level + 1;
    const GameOfficerRank* rank = tables().GetGameOfficerRankByID(next);
    const View panel = officerPage[Sheet][Promotion], conditions = panel[5104];
    panel[5101].text(rankName(officer->level));
    panel[5100].text(rankName(next));
    for (int ability : {5201, 5202, 5203}) panel[5200][ability].text(gainText(rank ? rank->iid : 0));

    const std::vector<Need> needs = needsOf(rank);
    // Four slots, 9000 to 9003. Those past the last need are hidden explicitly, because an earlier
    // rank may have filled them.
    for (size_t i = 0; i < 4; ++i) {
        const View slot = conditions[9000 + int(i)].show(i < needs.size());
        if (i >= needs.size()) continue;
        slot.picture(needs[i].picture);
        slot[4796].text(needs[i].name);
        slot[4803].text("(" + shareText(needs[i].owned, needs[i].needed) + ")");
        slot[4797].show(needs[i].owned < needs[i].needed);
    }

    const GameOfficerLv* mark = tables().GetGameOfficerLvByID(next);
    const View experience = conditions[5015];
    experience[5016].text(std::to_string(officer->experience) + "/" +
                          (mark ? std::to_string(mark->ntexp) : "~"));
    experience[5017].show(lacksExperience(officer->experience, next));
    UI_Commonbg::popUp(panel);
}

// Checks for itself instead of relying on the panel, as the items and the officer's state can
// change while it is open.
void silingbuMenu::promote() {
    const UserOfficer* officer = selectedIfReady();
    if (!officer) return;
    if (lacksExperience(officer->experience, officer->level))
        return say(msg::OfficerNeedsExperience, Information);
    for (const Need& need : needsOf(tables().GetGameOfficerRankByID(officer->level + 1)))
        if (need.owned < need.needed) return say(msg::PromotionNeedsItems, Information);
    order([city = currentCityId(), id = officer->id] { return hub().DoOfficerUpdate(city, id, 1, {}); });
}

// Sends the promotion without order() and without looking at the items. The list holds the rank
// aimed at, where promote() leaves it empty.
void silingbuMenu::promoteAtOnce() {
    const UserOfficer* officer = selectedIfReady();
    if (officer && !lacksExperience(officer->experience, officer->level))
        hub().DoOfficerUpdate(currentCityId(), officer->id, 1, {officer->level + 1});
}

void silingbuMenu::onUpdateOfficer(bool success) {
    if (!success) return say(msg::OfficerNeedsExperience, Information);
    say(msg::OfficerPromoted);
    hub().DoRefreshData(section::CityOfficers, currentCityId(), then::OfficerStatus, self().getPlayerID());
    refreshPlayer(then::Items);
}

// -- Taking over from another officer

void silingbuMenu::openCopy() {
    if (!selectedIfReady()) return;
    // Drops the source of the last time, so that copy() can't use him for another heir. The button
    // 4806 stays unusable until onChooseCCOfficer() accepts a new one.
    copySource = 0;
    const View panel = officerPage[Sheet][Copy];
    showCopyGain(panel, "--", 0);
    panel[Source][Picked].hide();
    panel[Source][Pick].show();
    panel[4806].usable(false);
    UI_Commonbg::popUp(panel);
}

// Both officers must still serve in the current city. copySource is set after the checks, so a
// refused pick leaves the earlier choice standing.
void silingbuMenu::onChooseCCOfficer(int64_t officerId) {
    const UserOfficer *source = staff::find(officerId), *heir = selected();
    if (!officerPage || !source || !heir) return;
    if (source->state != UserOfficer::Idle) return say(msg::OfficerOnDuty, Information);
    copySource = officerId;
    const View panel = officerPage[Sheet][Copy], picked = panel[Source][Picked].show();
    panel[Source][Pick].hide();
    panel[4806].usable(true);
    showOfficer({.head = picked[6], .ground = picked[7], .frame = picked[8], .name = picked[2]},
                faceOf(*source));
    picked[4].text(source->experience);
    picked[5].text(rankName(source->level));
    picked["#post"].text(staff::postOf(officerId)); // which he leaves, too

    // A preview from source and heir, in this order, each as rank and experience. The records
    // themselves stay as they are.
    const auto after =
        formulas::succeed(tables(), {source->level, source->experience}, {heir->level, heir->experience});
    showCopyGain(panel, rankName(after.heir.rank), after.gain);
}

void silingbuMenu::copy() {
    if (!selectedIfReady() || !staff::find(copySource)) return;
    order([city = currentCityId(), source = copySource, heir = selectedOfficer] {
        return hub().DoOfficerCopy(city, source, heir, 1);
    });
}

// -- Dismissal

void silingbuMenu::askDismissal() {
    const UserOfficer* officer = selectedIfReady();
    if (!officer) return;
    if (!officer->items.empty()) return say(msg::UnequipFirst, Information);
    const std::string post = staff::postOf(officer->id); // which he leaves, too
    const std::string question = UI_Warning::getInstance()->getWarningText(msg::AskDismiss);
    // The order sits inside the question's callback, so it waits for the answer. An officer with a
    // post has it added in brackets, which tells the player what falls vacant.
    ask(
        msg::AskDismiss,
        [city = currentCityId(), id = officer->id] {
            order([=] { return hub().DoHireOfficer(city, id, 1, true); });
        },
        Question, post.empty() ? "" : question + " (" + post + ")");
}
