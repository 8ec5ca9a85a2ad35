// The trees, and the sum of their effects.
#include "game/ui/city/techCenterMenu.h"

#include "game/data/RuleInputs.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_Guide.h"

using namespace section;

namespace {

// In the order of Tree. A technology's id is its series times 100 plus its level: 20701 is level 1
// of series 207, in the Military tree.
constexpr TechTree::Series seriesOfTrees[] = {
    {201, 202, 203, 204, 205, 206}, {207, 208, 209, 210, 211, 218}, {212, 213, 214, 215, 216, 217}};

enum Tag { Title = 1, Window = 1000, Heads = 40000, Research = 400, Stop = 500 };

// 0 without a city or a laboratory; `% 100` then gives level 0, and no column counts as reached.
int32_t ownCentre() {
    const UserCity* city = currentCity();
    const UserBuilding* building = city ? city->findBuilding(series::Laboratory) : nullptr;
    return building ? building->id : 0;
}

// What the summary shows of each series from 201 on; of Reconnaissance it is the level.
using I = GameInfluence;
// The place decides the series: the seventeen entries stand for 201 to 217, so 218 has no line in
// the summary. A member that occurs twice, such as `isa` for 207 and 215, is summed apart for
// each. A null entry asks for the level.
constexpr int32_t I::*effects[] = {&I::itsa,  nullptr,       &I::iaaa,  &I::iaa,   &I::ira,  &I::ibsa,
                                   &I::isa,   &I::ibsa,      &I::tdefa, &I::mires, &I::ica,  &I::mires,
                                   &I::wdrec, &I::moffunita, &I::isa,   &I::iahp,  &I::ihwar};

// Of a series the highest level is enough: that is all that spies tell.
std::string effectOf(int series, int32_t I::*effect, const auto& technologies) {
    // Takes the highest known level and adds up the effects of all levels from 1 to it: with only
    // 20103 known, those of 20101, 20102 and 20103. The sign is dropped, so a sum of -15 reads
    // "+15%".
    int sum = 0, level = 0;
    for (const int32_t id : technologies)
        if (id / 100 == series) level = std::max(level, id % 100);
    for (int each = 1; each <= level && effect; ++each)
        if (const I* adds = inputs::effectsOf(series * 100 + each)) sum += adds->*effect;
    return effect ? "+" + std::to_string(std::abs(sum)) + "%" : std::to_string(level);
}

void showEffects(View labels, const auto& technologies) {
    for (int series = 201; const auto effect : effects) {
        labels[series].text(effectOf(series, effect, technologies));
        ++series;
    }
}

} // namespace

void techCenterMenu::initcontrols() {
    panel = ui[10000];
    summary = panel[500];
    std::vector<Tabs::Tab> all;
    for (const int i : {Common, Military, Rear}) {
        // The areas are tagged 10000, 20000 and 30000 and the tabs 100, 200 and 300, both in the
        // order of Tree. That order lets tabs.current() serve as the index into `trees`.
        const View area = panel[Window][10000 * (i + 1)];
        trees[size_t(i)] = TechTree(area, panel[400], panel["#line"], seriesOfTrees[i]);
        all.push_back({panel[100 * (i + 1)], [this] { showTree(); }, area});
    }
    tabs = Tabs(all);

    info = panel[3000];
    needs = Rows(info["#needs"], info["#needs/#need"]);
    goods = Rows(info["#price"], info["#price/#good"]);
    // The technology is copied when the question is put, so the answer stops that one even if the
    // selection has changed meanwhile.
    info[Stop].onTap(
        [this] { ask(msg::AskStopResearch, [technology = selected] { DoCancel(technology); }); });
    // One button for two orders: whether the selected technology has a research timer at the
    // moment of the tap decides which it is.
    info[Research].onTap([this] {
        const auto research = researchOf(selected);
        research ? speedUp(*research) : researchtech();
    });
}

// -- Three ways in

void techCenterMenu::showmanagemenu(int64_t buildingId) {
    // The id is only tested against 0; the centre that opens is that of the current city.
    if (!buildingId) return;
    spied.reset();
    open(Common, ownCentre());
    refreshCity(CityState | Technologies | PlayerTimers, then::OpenTechnologies);
}

void techCenterMenu::showmanagemenufortrain(const IdList& needed) {
    // One military technology among the needed ones is enough to open the Military tree; otherwise
    // it is Common.
    const bool military = std::ranges::any_of(
        needed, [](int32_t id) { return std::ranges::count(seriesOfTrees[Military], id / 100); });
    spied.reset();
    open(military ? Military : Common, ownCentre());
    float farthest = 0;
    for (const int32_t id : needed) {
        tree().markNeeded(id);
        farthest = std::max(farthest, tree().block(id)->pos().x);
    }
    // Puts the farthest needed block a third of the way into the window, held between the right
    // end and 0, the left end. With a window of 900, contents of 2000 and a block at 1000 this is
    // 300 - 1000 = -700; a block at 100 would give 200 and is held at 0. The contents must be at
    // least as wide as the window, or the bounds of clamp would cross.
    auto* window = panel[Window].as<eng::ScrollView>();
    window->setInnerPos(
        {std::clamp(window->size().w / 3 - farthest, window->size().w - window->innerSize().w, 0.f), 0});
}

void techCenterMenu::showmanagemenuforintelligence(const std::vector<int32_t>& known, int32_t centreId) {
    // Must be set before open(), which picks the summary by it. Holding a value, even an empty
    // list, is what makes the screen one to look at: taps, news and renew() all turn back on it.
    spied = known;
    open(Common, centreId);
}

void techCenterMenu::open(Tree first, int32_t centreId) {
    UI_Commonbg::getInstance()->showmenubg(FrameTechCenter);
    unload(); // the trees of another centre
    show();
    // Sets `centre` before a tab is opened, because showTree builds the tree from it.
    showCentre(centreId);
    tabs.open(first);
    spied ? showbuffforintelligence() : showbuff();
}

void techCenterMenu::showCentre(int32_t id) {
    // The last two digits of the id are the centre's level. At level 3, columns 1 to 3 read as
    // available and the others are muted.
    centre = id;
    panel[Title].text(levelText(centre % 100));
    for (int column = 1; column <= TechTree::Columns; ++column) {
        const bool reached = column <= centre % 100;
        panel[Window][Heads][column]
            .text(levelText(column) + " " + text("tech", reached ? "available" : "unavailable"))
            .color(reached ? HeadColor : MuteColor);
    }
    for (const TechTree& each : trees) each.showLocks(centre);
}

void techCenterMenu::closemenu() {
    // `spied` stays as it is; each of the three ways in sets or clears it.
    unload();
    selected = 0;
}

// -- The trees

void techCenterMenu::showTree() {
    // A tree is built when its tab is first shown and kept after that, so later visits only renew
    // the blocks.
    if (!tree().isBuilt()) tree().build(centre, [this](int technology) { touchtechblock(technology); });
    panel[Window].as<eng::ScrollView>()->toLeft();
    resetselectblock();
    if (tabs.current() != Common) doinguidemode(); // on opening, the lesson waits for the server's answer
}

std::optional<_timer> techCenterMenu::researchOf(int technology) {
    // Hands out a copy, so the callbacks that start from it don't depend on the timer list.
    for (const _timer& timer : self().getTechTimerList())
        if (timer.kind == TimerResearch && timer.para1 == technology) return timer;
    return {};
}

TechTree::State techCenterMenu::stateOf(int technology) const {
    // Of another player only the known technologies are told, so nothing there is shown as
    // running.
    if (spied) return std::ranges::count(*spied, technology) ? TechTree::Known : TechTree::Open;
    if (std::ranges::count(self().techList, technology)) return TechTree::Known;
    return researchOf(technology) ? TechTree::Running : TechTree::Open;
}

void techCenterMenu::showBlocks() {
    for (const int technology : tree().technologies()) {
        tree().showState(technology, stateOf(technology), technology == selected);
        if (const auto research = researchOf(technology)) {
            // Total and rest are both in seconds: a research of 600 with 150 left shows 25
            // percent. A total below one second shows 0, which also avoids dividing by zero.
            const int64_t total = (research->finish - research->begin) / 1000;
            tree().showLeft(technology,
                            total < 1 ? 0 : rules().remainingSeconds(research->finish) * 100 / total);
        }
    }
}

void techCenterMenu::resetallblocks() const {
    for (const TechTree& each : trees) each.showReach(centre);
}

// -- The selected block, and the page to the right

void techCenterMenu::touchtechblock(int technology) {
    if (spied) return;
    // A second tap on the same block takes the selection back and returns to the summary.
    if (technology == selected) return resetselectblock();
    // Set first, since the blocks, the page and the lines all read it.
    selected = technology;
    showBlocks();
    callback_showinfopage();
    doinguidemode();
}

void techCenterMenu::resetselectblock() {
    selected = 0;
    showBlocks();
    tree().hiderelationline();
    callback_showbuff();
}

void techCenterMenu::callback_showinfopage() {
    showinfopage();
    showdeps();
    ShowRight(info, summary);
}

void techCenterMenu::showdeps() {
    tree().hiderelationline();
    if (const GameBuilding* technology = tables().GetGameBuildingByID(selected))
        for (const int32_t need : technology->bdep) tree().drawrelationline(need, selected);
}

void techCenterMenu::callback_showdeps() {
    const GameBuilding* technology = tables().GetGameBuildingByID(selected);
    if (technology && !rules().researchdependencecheck(technology->bdep)) showdeps();
}

void techCenterMenu::ShowRight(View shown, View hidden) {
    shown.show();
    hidden.hide();
}

void techCenterMenu::showbuff() const {
    // This list, not the `techList` that stateOf reads: the blocks tell what the player knows, the
    // sum what works in this city.
    if (const UserCity* city = currentCity()) showEffects(summary[100], city->usableTechList);
}

void techCenterMenu::showbuffforintelligence() const { showEffects(summary[100], *spied); }

// -- News

void techCenterMenu::onrefreshtechdata() {
    // The answer may come when the screen has closed, or while a spied centre is shown that the
    // player's own data must not overwrite.
    if (!isLoaded() || spied) return;
    resetselectblock();
    showbuff();
    doinguidemode();
}

// The centre may grow, and the stores fill, under the player's eyes.
void techCenterMenu::renew() {
    if (spied) return;
    // Heads, locks and the sum are redone only when the centre's id has changed; the page of the
    // selected technology is written each time.
    if (ownCentre() != centre) {
        showCentre(ownCentre());
        showbuff();
    }
    showinfopage();
}

void techCenterMenu::update() {
    const std::list<_timer> timers = self().getTechTimerList();
    if (timers.empty()) return;
    const bool own = isShown() && !spied;
    if (own) showBlocks();
    // Asks nothing about the screen: `selected` is 0 once closemenu has run, and stays 0 while
    // spying because taps are ignored then.
    if (const auto research = researchOf(selected)) showHaste(*research);
    const bool ended = std::ranges::any_of(timers, [](const _timer& timer) {
        return timer.kind == TimerResearch && rules().remainingSeconds(timer.finish) <= 0;
    });
    // Asked again at every call for as long as a timer that has run out stays in the list. With
    // the centre closed or spied, the answer is led elsewhere than to this screen.
    if (ended) refreshCity(Technologies | PlayerTimers, own ? then::OpenTechnologies : then::CityAndTroops);
}

void techCenterMenu::doinguidemode() {
    constexpr int Motorisation = 20701;
    UI_Guide* guide = UI_Guide::getInstance();
    const int step = guide->getguideid();
    // Step 87 is pointing at the frame's close button, which the frame does itself.
    if (step == 87) return UI_Commonbg::getInstance()->callback_guide();
    if (step < 82 || step > 86) return;
    // Step 82 points at the tab of the Military tree, and opening that tab builds the tree with
    // the block for step 83. Steps 85 and 86 have no target here and are finished without one.
    const View target = step == 82   ? panel[200]
                        : step == 83 ? trees[Military].block(Motorisation)
                        : step == 84 ? info[Research]
                                     : View();
    if (target) guide->showguide(target);
    guide->finishguide();
}
