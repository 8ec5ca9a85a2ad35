/*
 * Draws the hub of the group in steps, as the answers of the server come in. showCapital() asks
 * for the group's record; onRefreshClub() draws the facts and the research from it and then asks
 * for the other groups and the battles, which have refresh methods of their own. These read the
 * stored group, not arguments, so the record has to be up to date before they are called. Doors
 * lead on to the buildings' screens.
 */
#include "game/ui/group/UI_Capital.h"

#include "game/intel/IntelKind.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/GroupResearch.h"
#include "game/ui/group/GroupTech.h"
#include "game/ui/group/UI_GroupShop.h"
#include "game/ui/group/UI_Group_Government.h"
#include "game/ui/group/UI_Groupinfo.h"
#include "game/ui/group/UI_Headquarters.h"
#include "game/ui/group/UI_Playerinfo.h"
#include "game/ui/group/battleLogs.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/group/groups.h"
#include "game/ui/kit/kit.h"

enum { Government = 1, Headquarters = 2, Research = 4 };
enum { Diplomacy = 60, AllyRow = 2000, EnemyRow = 1000, OwnBattles = 50, SharedBattles = 60 };

// Takes the opening method as a pointer to member, so one function serves all doors. The
// building's instance is fetched at the tap, and the present menu is closed before the new one
// opens.
template<class Building> static void leadsTo(View door, void (Building::*open)()) {
    door.onTap([=] {
        UI_Commonbg::getInstance()->closemenu(false);
        (Building::getInstance()->*open)();
    });
}

void UI_Capital::initcontrols() {
    leadsTo(ui[Government][30], &UI_Group_Government::showGovernment);
    leadsTo(ui[Headquarters][30], &UI_Headquarters::showHeadquarters);
    leadsTo(ui[Research][2000], &UI_GroupShop::showMenu);
    leadsTo(ui[Research][4000], &GroupTech::showmenu);
    const View diplomacy = ui[Government][Diplomacy];
    const View own = ui[Headquarters][OwnBattles][100], shared = ui[Headquarters][SharedBattles][200];
    // The row of the allies is the usual model here; onRefreshOtherGroup() names the model for
    // each row itself, as enemies have another.
    otherGroups = Rows(diplomacy[100], diplomacy[AllyRow], 0);
    battles = Rows(own, own[1000], 0);
    sharedBattles = Rows(shared, shared[4828], 0);
    technologies = Rows(ui[Research][6000], ui[Research][100]);
}

void UI_Capital::showCapital() {
    // Without a group there is nothing to ask the server for, and the screen isn't even loaded.
    if (!groups::ownId()) return;
    show();
    UI_Commonbg::getInstance()->showmenubg(FrameCapital);
    hub().DoRefreshClubInfo(groups::ownId(), then::GroupHub);
}

void UI_Capital::onRefreshClub() {
    const UserClub* group = groups::own();
    // The answer can arrive after the screen was closed or the group left.
    if (!isLoaded() || !group) return;
    const View facts = ui[Government][70];
    facts[100].text(group->name);
    facts[400].text(groupTitleText(group->designation));
    facts[200].text(group->leaderName);
    // Ranks are stored from 0, so the first group shows 1. The sum is made in 64 bits.
    facts[500].text(int64_t(group->rank) + 1);
    facts[300].text(group->honour);
    facts[600].text(oneLine(group->bulletin));
    // A bulletin of nothing but blanks counts as empty, too.
    facts["#blank"].show(CommmonOp::Trim(group->bulletin).empty());
    ui[Research][1000].text(groups::contribution());
    showWaijiao(*group);
    showTech();
    askBattles(false);
}

void UI_Capital::touchmember(int64_t memberId) { UI_Playerinfo::getInstance()->showmenu(memberId, 0); }

void UI_Capital::showWaijiao(const UserClub& group) {
    // Allies and enemies go into one request, so a single answer is enough to draw both.
    std::list<int64_t> others = group.allyList;
    others.insert(others.end(), group.warList.begin(), group.warList.end());
    // If askAbout() returns false, the list is drawn at once from what is known.
    if (!groups::askAbout(others, then::OtherGroupsHub)) onRefreshOtherGroup();
}

static void touchothergroup(int64_t groupId) { UI_Groupinfo::getInstance()->showgroupmenubyid(groupId); }

void UI_Capital::onRefreshOtherGroup() {
    const UserClub* group = groups::own();
    if (!isLoaded() || !group) return;
    otherGroups.clear();
    // Walks through the allies first and then the enemies, each with the layout's row for its
    // kind, so both stand in one list.
    for (const auto& [ids, model] :
         {std::pair(&group->allyList, AllyRow), std::pair(&group->warList, EnemyRow)})
        for (const TopInfo* other : groups::known(*ids)) {
            const View row = otherGroups.add(ui[Government][Diplomacy][model]);
            row[20000].text(other->name);
            // The id is copied into the tap; the record behind `other` belongs to the store and
            // isn't held on to.
            row.onTap([id = other->rankedId] { touchothergroup(id); });
        }
    otherGroups.arrange();
}

void UI_Capital::showTech() {
    technologies.fill(GroupResearch::all(), [](View row, const GroupResearch& series) {
        // Locked series are dimmed here as in the screen of the technologies.
        row["#icon"].picture(series.first->icon)->setOpacity(series.locked ? 90 : 255);
        row[10].text(series.first->name);
        row[20].show(!series.locked).text(series.levelText());
        row[21].show(series.locked);
        row[30].part(series.experience, series.target());
        // A finished series has no next target, so its share is hidden.
        row[40].show(!series.finished()).text(shareText(series.experience, series.target()));
    });
}

static void touchmemberbatlog(int64_t reportId) { openReport(reportId, intel::BattleRequest, FrameCapital); }

static void showBatlog(View row, const _battlereport& battle) {
    showBattle({.attacker = {row[50000], row[40000], row[10000]},
                .defender = {row[90000], row[80000], row[30000]},
                .kind = row[70000],
                .place = row[60000]},
               battle);
    // The time of the battle is in milliseconds and that of the server in seconds: 90000 becomes
    // 90 before the subtraction.
    row[20000].text(ageText(rules().serverTime() - battle.time / 1000));
    row.onTap([id = battle.id] { touchmemberbatlog(id); });
}

void UI_Capital::onRefreshBatlog() {
    constexpr int Most = 50;
    if (const UserClub* group = groups::own())
        battles.fill(std::vector(group->reports.rbegin(),
                                 std::ranges::next(group->reports.rbegin(), Most, group->reports.rend())),
                     showBatlog);
}

void UI_Capital::onRefreshSharedBatlog() {
    if (!groups::own()) return;
    // Both kinds of battles take the same place, so one has to go before the other shows.
    ui[Headquarters][OwnBattles].hide();
    ui[Headquarters][SharedBattles].show();
    sharedBattles.fill(groups::own()->sharedReports, [](View row, const _sharedbattlereport& battle) {
        row[4830].text(oneLine(battle.comment));
        row.onTap([id = battle.id] { touchmemberbatlog(id); });
    });
}
