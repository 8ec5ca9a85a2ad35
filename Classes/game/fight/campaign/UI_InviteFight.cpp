/*
 * Lets the player put together both sides of a practice battle and starts it. The side tab picks
 * whose data the controls edit, and the mode tab settles who attacks and who may have defences.
 * Changes go into the data first, and showArmyinfo then redraws the view from it, so the widgets
 * hold nothing of their own that counts. The enemy can also be taken from a spy report. start
 * passes both sides to the local fight centre before the fight begins.
 */
#include "game/fight/campaign/UI_InviteFight.h"

#include "game/data/UserIntelligence.h"
#include "game/fight/LocalReportCache.h"
#include "game/fight/model/InvestResultReport.h"
#include "game/intel/IntelSystemUtil.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/figures/colors.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"

namespace InviteFight {

using enum Local_Fight_Type;

constexpr int MostUnits = 300000;
constexpr size_t MostReports = 50;

void UI_InviteFight::initcontrols() {
    const auto showSide = [this] { showArmyinfo(); };
    // One action serves both tabs, since showArmyinfo asks which of them is current.
    sideTabs = Tabs({{ui[60], showSide}, {ui[62], showSide}});
    const auto modeTab = [this](int tag, Local_Fight_Type type) {
        return Tabs::Tab{ui[tag], [=, this] { setMode(type); }};
    };
    modeTabs = Tabs(
        {modeTab(5149, Attack), modeTab(5150, Defend), modeTab(5151, AttackCity), modeTab(5152, DefendCity)});
    ui[70].onTap([] { say(msg::NotOpenYet, Information); });

    armies = Rows(ui[142], ui[142][102], 1000);
    // A card's place in the rows is its kind, which is how armies[kind] finds it later.
    armies.fill(FightData::Kinds,
                [this](View card, int kind) { card[4984].onTap([=, this] { editCount(kind); }); });
    for (int place : {0, 1, 2}) ui[Staff][4031 + place][4100].onTap([=, this] { openChooser(place); });
    ui[4881].onTap([this] { changeTechnology(-1); });
    ui[4882].onTap([this] { changeTechnology(+1); });
    ui[64].onTap([this] { useLocalTech(); });
    ui[66].onTap([this] { showSpyReport(); });
    ui[67].onTap([this] { start(); });

    const View list = ui[SpyReports];
    reports = Rows(list[201], list[201][202], 2000);
    list[206].onTap([list] { list.hide(); });
    list[90012].onTap([this] { showSpyReportArmy(chosenReport); });
    initChooser();
    // Comes last, for opening the mode tab draws the army and needs the tabs and cards made above.
    initdata();
}

void UI_InviteFight::initdata() {
    const int side = self().getPlayerFaction();
    // The enemy takes the other of the two factions: 1 % 2 + 1 = 2, and 2 % 2 + 1 = 1.
    sides = {FightData(side), FightData(side % 2 + 1)};
    chosenOfficer = 0;
    modeTabs.open(0);
}

void UI_InviteFight::showMenu() {
    if (!show()) return;
    sideTabs.open(Own);
    UI_Commonbg::getInstance()->showmenubg(FrameInviteFight);
}

void UI_InviteFight::closeMenu() { unload(); }

// -- The sides

bool UI_InviteFight::attacks() const { return mode == Attack || mode == AttackCity; }

// Defences belong to the side whose city is attacked: the player's in DefendCity, the enemy's in
// AttackCity, nobody's in the field.
bool UI_InviteFight::hasDefences(int side) const { return mode == (side == Own ? DefendCity : AttackCity); }

void UI_InviteFight::setMode(Local_Fight_Type type) {
    // Must be set before the loop, as hasDefences reads it. Going from AttackCity to Attack thus
    // clears the enemy's defences, which would otherwise still be in the data given to the fight.
    mode = type;
    for (int side : {Own, Enemy})
        if (!hasDefences(side)) sides[side].clearDefences();
    showArmyinfo();
}

void UI_InviteFight::showArmyinfo() {
    const FightData& side = edited();
    for (int kind = 0; kind < FightData::Kinds; ++kind) {
        const View card = armies[kind];
        const auto [id, count] = side.armies[kind];
        showUnit({.picture = card[4985], .name = card[4986], .model = card[5011], .count = card[1]}, id,
                 count);
        card[4984].picture(unitGround(side.side, count > 0));
        card[1].color(count > 0 ? TextColor : MuteColor);
        // Kinds 13 to 15 are the defences; the lock lies over them when the current side has none
        // in this mode.
        card["#locked"].show(kind >= FightData::FirstDefence && !hasDefences(sideTabs.current()));
    }
    for (int place : {0, 1, 2}) showOfficerInfo(place);
    ui[4879].text(text("officer", "techcenter") + " " + levelText(side.technology));
    // useLocalTech reads the player's own city and writes to the own side, so the button is of use
    // only there.
    ui[64].show(sideTabs.current() == Own);
    ui[67].ready(!isArmyNull());
}

void UI_InviteFight::showOfficerInfo(int place) {
    const FightData::Officer& officer = edited().officers[place];
    const bool filled = !officer.face.name.empty();
    const View slot = ui[Staff][4031 + place], head = slot[140].show(filled);
    showOfficer({.head = head[141], .ground = head[5489], .frame = head[139]}, officer.face);
    head[150].text(rankName(officer.level));
    slot["#vacant"].show(!filled);
    // A vacant place may still hold a skill in its data, so 0 is shown instead.
    const int skill = filled ? officer.skill : 0;
    slot[4041].picture(skillPicture(skill))[4023].text(skillName(skill, " "));

    // The highest of each ability over the whole side, not this officer's; worked out again here
    // so that it stays right when a single place is redrawn.
    const FightData::Officer best = edited().getMaxPara();
    ui[Staff][130].text(best.military);
    ui[Staff][131].text(best.wisdom);
}

void UI_InviteFight::editCount(int kind) {
    // Both refusals come before the number pad opens. A kind already in the army can be changed
    // even when ten kinds are there.
    if (!edited().hasRoomFor(kind)) return say(msg::TenKindsInArmy, Information);
    if (kind >= FightData::FirstDefence && !hasDefences(sideTabs.current()))
        return say(msg::NoDefencesOnThisSide);
    // The limit of 300000 keeps the count well within an int, so the cast loses nothing.
    UI_NumberPad::getInstance()->onclicknumberinputcontrolls(
        armies[kind][1], [=, this](int64_t count) { onLabelchanged(kind, int(count)); }, MostUnits, 0);
}

void UI_InviteFight::onLabelchanged(int kind, int count) {
    edited().armies[kind].count = count;
    showArmyinfo();
}

void UI_InviteFight::changeTechnology(int step) {
    // At the ends a step changes nothing: 10 + 1 stays 10, and 0 - 1 stays 0.
    edited().technology = std::clamp(edited().technology + step, 0, FightData::HighestTechnology);
    showArmyinfo();
}

void UI_InviteFight::useLocalTech() {
    // Without a city or a laboratory the level becomes 0.
    const UserBuilding* centre = currentCity() ? currentCity()->findBuilding(series::Laboratory) : nullptr;
    sides[Own].technology = centre ? centre->level() : 0;
    showArmyinfo();
}

// -- The enemy from a spy report

void UI_InviteFight::showSpyReport() {
    std::vector<const UserIntelligence*> spied;
    // Takes the first 50 spy reports in the order of the map, which need not be the newest.
    for (const auto& [id, entry] : store().GetIntelMap())
        if (IntelSystemUtil::IsInvestReport(entry.get()) && spied.size() < MostReports)
            spied.push_back(entry.get());
    reports.fill(spied, [this](View row, const UserIntelligence* entry) {
        row[204].text(IntelSystemUtil::StartTimeWithDateString(entry));
        row[205].text(IntelSystemUtil::TargetGridString(entry));
        // The tap keeps the report's number, not the pointer to the entry, so it does not depend
        // on the entry's staying in the store.
        row.onTap([this, row, report = entry->subjectId] {
            chosenReport = report;
            showChoosedSpyReport(row);
        });
    });
    chosenReport = 0;
    // An empty View matches no row: all are drawn as not chosen and the button is off until a row
    // is tapped.
    showChoosedSpyReport({});
    UI_Commonbg::popUp(ui[SpyReports].show());
}

void UI_InviteFight::showChoosedSpyReport(View chosen) {
    for (const View& row : reports)
        row.picture(row == chosen ? "select_roll1_bg.png" : "unselect_roll2_bg.png");
    ui[SpyReports][90012].usable(bool(chosen));
}

void UI_InviteFight::showSpyReportArmy(int64_t reportId) {
    if (reportId <= 0 || !isShown()) return;
    // Before the lookup, so the enemy's tab is open even if the report can't be had.
    sideTabs.open(Enemy);
    // This holds the report while spied points into it. The cast gives null for a missing report
    // as well as for one of another type.
    const auto report = LocalReportCache::getInstance()->getReport(reportId, ReportBase::Spy);
    const auto* spied = dynamic_cast<const InvestResultReport*>(report.get());
    if (!spied) return;
    sides[Enemy].takeFrom(*spied);
    // The report may bring defences that the present mode does not allow.
    if (!hasDefences(Enemy)) sides[Enemy].clearDefences();
    ui[SpyReports].hide();
    showArmyinfo();
}

// -- The battle

void UI_InviteFight::setFightCenterMyData() const {
    // The flag says whether this is the attacker. The enemy is set with its opposite, so the two
    // can't land in the same place.
    Local_Fight_Center::getInstance()->setSide(attacks(), sides[Own].toSide());
}

void UI_InviteFight::setFightCenterEnemyData() const {
    Local_Fight_Center::getInstance()->setSide(!attacks(), sides[Enemy].toSide());
}

void UI_InviteFight::start() {
    // An empty side ends here with a message, before anything is handed over or closed.
    if (isArmyNull()) return say(msg::BothSidesNeedTroops, Information);
    setFightCenterMyData();
    setFightCenterEnemyData();
    UI_Commonbg::getInstance()->closemenu(false); // first, for it brings back the display that a battle hides
    Local_Fight_Center::getInstance()->initiallocalfight(mode, Local_Fight_Initial_Type::Practice);
}

} // namespace InviteFight
