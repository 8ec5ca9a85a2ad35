/*
 * Shows the player what changed while they were away: time, attacks, goods, technologies and
 * armies. showLoginReport clears away other menus, loads the page into the common frame and fills
 * it from the report held by the player's own data. The helpers above it colour the amounts and
 * sum up units. Its two buttons lead on to the battle history or the commander's page. Closing it
 * lets the new guide back in and may open the newcomers' menu.
 */
#include "game/intel/UI_LoginReport.h"

#include "game/intel/IntelligenceSystem.h"
#include "game/intel/common.h"
#include "game/map/UI_GroupMap.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/figures/unit.h"
#include "game/ui/tutorial/UI_NewGuide.h"
#include "game/ui/tutorial/UI_Newbie.h"

using namespace intel;

namespace {

constexpr eng::Color Red{255, 0, 0}, White{255, 255, 255};
constexpr int Amount = 4495, Model = 4405;

// The layout has gains in green and losses in red.
void showGain(View label, int64_t amount) {
    label.text(amount);
    // Only a negative gain changes colour; zero stays as the layout has it.
    if (amount < 0) label.color(Red);
}

void showLoss(View label, int64_t amount) {
    label.text(amount);
    // A loss of zero is no bad news, so it loses its red.
    if (amount <= 0) label.color(White);
}

int64_t sumOf(const std::map<int32_t, int32_t>& counts) {
    int64_t sum = 0;
    // Negative counts add nothing: 5, -3 and 2 make 7. The sum has 64 bits, so many large counts
    // still fit.
    for (const auto& [unit, count] : counts) sum += std::max(count, 0);
    return sum;
}

void openHistory() {
    // Has to come first, because TurnToEventHistory puts the reports menu into the same frame and
    // a later close would take it away again.
    closeFrame();
    if (IntelligenceSystem* reports = IntelligenceSystem::GetInstance()) reports->TurnToEventHistory();
}

// The answer opens the commander's page.
void openStanding() {
    hub().DoRefreshData(section::Commander, 0, then::CommandersGroup, self().getPlayerID());
    closeFrame();
}

} // namespace

void UI_LoginReport::initcontrols() {
    panel = ui[4434];
    panel[4616].onTap(openHistory);
    panel[4621].onTap(openStanding);
    technologies = Rows(panel[4639], panel[4639][Model], 5000, panel["#noResearch"]);
    armies = Rows(panel[4624], panel[4624][Model], 6000, panel["#noForces"]);
}

void UI_LoginReport::showLoginReport() {
    if (isShown()) return;
    // The reports menu may be what the frame closes next. With 0 here it has no earlier menu to
    // name as the one to return to.
    if (IntelligenceSystem* reports = IntelligenceSystem::GetInstance()) reports->returnMenu = 0;
    UI_Commonbg* frame = UI_Commonbg::getInstance();
    frame->closemenu(true);
    frame->closeAll3rdMenu();
    if (!show()) return;
    frame->showmenubg(FrameLoginReport);
    // Paired with the call in closeLoginReport that passes false.
    UI_NewGuide::getInstance()->standAside(true);
    showDetail();
}

void UI_LoginReport::closeLoginReport() {
    // The frame may close a page that was never loaded; the steps below belong only to one that
    // was.
    if (!isLoaded()) return;
    unload();
    UI_GroupMap::getInstance()->showAreaName(true);
    UI_NewGuide::getInstance()->standAside(false);
    // Without a current city the answer is no, and the newcomers' menu stays closed.
    const bool amongNewcomers = currentCity() && currentCity()->region == 0;
    if (amongNewcomers && hub().DogetLogoutTime() == 0 && UI_Newbie::secondsLeft() > 0)
        UI_Newbie::getInstance()->showmenu();
}

void UI_LoginReport::showDetail() {
    const LoginReport* report = self().loginReport.get();
    if (!report) return;
    ui[4640][4641].text(durationText(report->time / 1000));
    panel[4622].text(report->attacks);
    showLoss(panel[4620], report->defences);
    showGoods(*report);
    showTechnologies(*report);
    showArmies(*report);
}

void UI_LoginReport::showGoods(const LoginReport& report) const {
    const std::pair<int, int64_t> gains[] = {
        {4628, report.crop},       {4629, report.steel},  {4630, report.oil},    {4631, report.metal},
        {4632, report.population}, {4633, report.gold},   {4494, report.rwCrop}, {4625, report.rwSteel},
        {4626, report.rwOil},      {4627, report.rwMetal}};
    const std::pair<int, int64_t> losses[] = {
        {4634, report.rrwCrop}, {4635, report.rrwSteel}, {4636, report.rrwOil}, {4637, report.rrwMetal}};
    for (const auto& [tag, amount] : gains) showGain(panel[tag][Amount], amount);
    int64_t lost = 0;
    for (const auto& [tag, amount] : losses) {
        showLoss(panel[tag][Amount], amount);
        // Each of the four losses is held between 0 and a quarter of the largest value, so their
        // sum cannot overflow and a negative one does not lower it.
        lost += std::clamp<int64_t>(amount, 0, INT64_MAX / 4);
    }
    showLoss(panel[4617], lost);
}

void UI_LoginReport::showTechnologies(const LoginReport& report) {
    technologies.clear();
    for (int32_t id : report.techs)
        if (const GameBuilding* known = tables().GetGameBuildingByID(id))
            technologies.add().picture(known->bimage)[4406].text(known->bname);
    technologies.arrange();
    panel[4618].text(technologies.size());
}

void UI_LoginReport::showArmies(const LoginReport& report) {
    armies.clear();
    for (const auto& [unit, count] : report.armies) {
        if (count <= 0) continue;
        const View row = armies.add().picture(unitIcon(unit));
        // Pads to two digits: 7 becomes 07, while 12 stays 12.
        row[4406].text((count < 10 ? "0" : "") + std::to_string(count));
        showWoundedArmyByID(unit, row[4407]);
    }
    armies.arrange();
    panel[4619].text(sumOf(report.armies));
    showLoss(panel[4644], sumOf(report.wounded));
}

void UI_LoginReport::showWoundedArmyByID(int armyId, View label) {
    // Read from the player's own report and not from a parameter, so it must exist; showDetail has
    // checked that.
    const std::map<int32_t, int32_t>& wounded = self().loginReport->wounded;
    const int count = wounded.contains(armyId) ? wounded.at(armyId) : 0;
    label.text(count > 0 ? text("tech", "wounded") + " " + std::to_string(count) : " ");
}
