/*
 * Plans a march to the selected cell: its units, officers and cargo. `showmarchmenu` loads the
 * window, then the errand's own method calls `showKind`, which sets `errand`, `available`, `force`
 * and `road` and fills the window. After that a slider, a typed number or a changed officer alters
 * `force` or `officers` and ends in `onlabelchanged`. While `remarching` the troop is already made
 * up, so its sliders and posts don't answer. The object outlives a visit, so `closemarchmenu` has
 * to clear what was chosen.
 */
#include "game/ui/march/UIMarch.h"

#include "game/data/GridType.h"
#include "game/data/UserGrid.h"
#include "game/data/UserOfficer.h"
#include "game/data/UserTroop.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/figures/officer.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UI_March_Resouce.h"
#include "game/ui/officer/UIMarch_Jumpout.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "game/ui/tutorial/steps.h"

#include <cmath>

namespace {

enum Tag { Units = 100, Posts = 200, Kinds = 600, CargoButton = 12, MarchButton = 20, RemarchPanel = 50007 };
constexpr int Slider = 9, PostFrame = 105; // in a row, in a post

// Steps of the numbered tutorial
enum { CountLesson = 64, PostLesson, OfficerLesson, OrderLesson };
// True only when the tutorial stood at this step, which is then finished; the callers go on to
// point at the next widget.
bool finishes(int step) {
    if (UI_Guide::getInstance()->getguideid() != step) return false;
    UI_Guide::getInstance()->finishguide();
    return true;
}
void pointAt(View widget) { UI_Guide::getInstance()->showguide(widget); }

int signOf(formulas::Errand errand) { // the tag of its picture
    return errand == formulas::Spy ? 3 : errand <= formulas::Conquer ? errand - 1 : errand;
}

formulas::Force citysUnits() { return currentCity() ? marchingUnits(*currentCity()) : formulas::Force(); }

// The first tenth of a slider counts single units, the last three tenths the upper half of them all.
int32_t countAt(int percent, double all) {
    // Of 1000, 10 percent gives 10, 40 gives 255, 70 gives 500 and 85 gives 750. The parts meet at
    // 10 and 70, so the count never falls as the slider rises. Below 100 units it is a plain
    // share, rounded down: 50 percent of 7 is 3.
    const double half = all / 2;
    return int32_t(all < 100       ? all * percent / 100
                   : percent <= 10 ? percent
                   : percent > 70  ? std::ceil(half + half * (percent - 70) / 30)
                                   : std::ceil((half - 10) * (percent - 10) / 60 + 10));
}

int percentAt(int32_t count, int32_t all) {
    // The lowest percentage that reaches the count: 300 of 1000 gives 46, where the slider by
    // itself would say 304.
    int percent = 0;
    while (percent < 100 && countAt(percent, all) < count) ++percent;
    return percent;
}

} // namespace

void UIMarch::initcontrols() {
    panel = ui[50002];
    figures = panel[300];
    option = panel[30];
    advice = panel[50003];
    rows = Rows(panel[Units], panel[500], 501);
    panel[MarchButton].onTap([this] { touchmclimage(); });
    option.onTap([this] { option[1].lit(!comesHome()); });
    for (int slot : {1, 2, 3}) panel[Posts][slot][PostFrame].onTap([=, this] { touchimage(slot); });
    for (View button : {panel[CargoButton], ui[RemarchPanel][4], ui[RemarchPanel][9]})
        button.onTap([this, tag = button->tag()] { touchmarchconfigbutton(tag); });
}

void UIMarch::touchmarchconfigbutton(int tag) {
    // The other two tags are buttons of the remarch panel, and both just close it.
    if (tag == CargoButton)
        UI_March_Resouce::getInstance()->showmenu(0);
    else
        ui[RemarchPanel].hide();
}

// -- Opening and closing

void UIMarch::showmarchmenu() {
    load();
    panel.hide();
    UI_Commonbg::getInstance()->showmenubg(FrameMarch);
}

// One lesson a visit, and none over a message: it would take the place of what isn't read yet.
void UIMarch::teach(const char* step) {
    if (hasTaught || lesson::isDone(step) || UI_Warning::getInstance()->currentId()) return;
    // Stays set until `closemarchmenu`, so of several calls in a row the first with an undone
    // lesson wins.
    hasTaught = true;
    lesson::show(step);
}

void UIMarch::showKind(formulas::Errand kind, formulas::Force units) {
    const UserGrid* target = selected();
    if (!target || !currentCity() || !show()) return;
    errand = kind;
    available = std::move(units);
    // A camped troop goes as a whole and starts from its camp; from a city nothing is chosen yet.
    force = remarching ? available : formulas::Force();
    road = {remarching ? remarchGrid : currentCity()->cell(), selectedGrid,
            relationTo(*target) != OthersCell};

    const CellWords words = describe(*target);
    const bool named = ground::isCity(target->type) && !target->cityName.empty();
    panel.show()["#target"].text((named ? target->cityName : words.name) + "  " + words.place);
    for (int sign = 1; sign <= 5; ++sign) panel[Kinds][sign].show(sign == signOf(kind));
    for (int battle : {10, 11})
        panel[battle].show(kind == formulas::Rob || kind == formulas::Conquer || remarching);
    panel[CargoButton].show(kind != formulas::Spy && !remarching);
    initmarchmenuarmy();
    // Comes after the rows, since it ends by recounting the figures for the units in them.
    showOfficers();
    if (road.route(flies()).empty()) return SearchRoadError(road);

    teach(step::ChooseTroops);
    if (!currentCity()->officerIdList.empty()) teach(step::TakeAnOfficer);
    const GameDesignation* title = tables().GetGameDesignationByID(int32_t(self().getPlayerDesignation()));
    if (title && title->dlv >= 2) teach(step::MoreOfficers);
}

// The people of a land defend it only while it is nobody's.
void UIMarch::showDefenders() {
    const UserGrid* target = selected();
    const bool isWild = target && !ground::isCity(target->type) && !famousCityOn(target->id);
    const int32_t people = isWild ? tables().GetGameGridPopulation(target->level) : 0;
    panel[50].show(people > 0);
    // Owned land still shows the number, but captioned as its population.
    if (isWild && target->ownerId) panel[50].text(text("tech", "population"));
    panel[60].show(people > 0).text(people);
}

void UIMarch::showmarchmenu_spy() {
    formulas::Force scouts = citysUnits();
    // One kind of unit stays, by faction: faction 2 keeps unit 30702.
    std::erase_if(scouts, [](const auto& unit) { return unit.first != 30700 + self().getPlayerFaction(); });
    showKind(formulas::Spy, scouts);
    // `showKind` has had its turn, so this shows only if none of its lessons did.
    teach(step::Scouts);
}

void UIMarch::showmarchmenu_conquer() {
    showKind(formulas::Conquer, citysUnits());
    showDefenders();
    const bool isPass = selected() && ground::isPass(selected()->type);
    const bool isFamous = tables().GetGameNpcCityByID(selectedGrid);
    panel[40].show()["#stays"].show(isPass);
    // A pass offers no such choice; elsewhere the option starts lit each time, whatever was left
    // before.
    option.show(!isPass)[1].lit(true);
    panel[71].show(isFamous);
    advice.show(!isFamous);
}

void UIMarch::showmarchmenu_rob() {
    showKind(formulas::Rob, citysUnits());
    showDefenders();
}

void UIMarch::showmarchmenu_dispatch() {
    showKind(formulas::Dispatch, citysUnits());
    const bool isFamous = tables().GetGameNpcCityByID(selectedGrid);
    panel[72].show(isFamous);
    advice.show(!isFamous);
}

void UIMarch::showmarchmenu_transport() { showKind(formulas::Transport, citysUnits()); }

void UIMarch::showmarchmenu_march() {
    if (hub().hud) hub().hud->widgets().hide();
    // Only switches the mode: `campedTroop` now answers, and planning starts from the camp, until
    // `closemarchmenu`.
    remarching = true;
}

const UserTroop* UIMarch::campedTroop() const {
    // Null also when the troop is no longer in the store.
    return remarching ? store().GetUserTroopByID(remarchTroop) : nullptr;
}

void UIMarch::showmarchmenu_remarch(formulas::Errand kind) {
    const UserTroop* troop = campedTroop();
    if (!troop) return;
    // Officers and cargo go in before `showKind`, which draws the posts and recounts the figures.
    officers = {troop->officer1, troop->officer2, troop->officer3};
    cargo = {troop->crop, troop->steel, troop->oil, troop->metal, troop->gold};
    showKind(kind, troop->getTroopArmyListMap());
    advice["#how"].hide();
    advice["#onwards"].show();
}

void UIMarch::showRemarchTroops() { UI_Commonbg::show3rdmenubg(ui[RemarchPanel].show()); }

void UIMarch::closemarchmenu() {
    unload();
    // `errand` and `road` may stay, as `showKind` sets them anew; the values below would carry
    // over into the next visit.
    selectedGrid = remarchGrid = NoCell;
    remarching = warnedOfCrop = hasTaught = false;
    remarchTroop = capacity = armyLimit = 0;
    available = force = {};
    officers = {};
    cargo = {};
    costs = {};
    UIMarch_Jumpout::getInstance()->resetofficerid();
}

// -- Units

void UIMarch::initmarchmenuarmy() {
    // The labels belong to the rows that are about to be refilled.
    countLabels.clear();
    rows.fill(available, [this](View row, const auto& entry) {
        const auto [unit, count] = entry;
        showUnit({.picture = row[8], .ground = row[2], .name = row[4], .model = row[7], .count = row[1]},
                 unit, remarching ? count : 0);
        row[3].text("/" + std::to_string(count));
        row[2].as<eng::Button>()->setPicture(eng::Button::Bright,
                                             unitGround(self().getPlayerFaction(), true));
        insertarmytolabel(unit, row[1]);
        const View slider = row[Slider].percent(remarching ? 100 : 0).usable(!remarching);
        slider.onSlide([this, unit](int percent) { touchslider(unit, percent); });
        if (!remarching) row[2].onTap([this, unit, slider] { toucharmyinput(unit, slider); });
        // This changes the tag that `row[2]` looks for, so it comes after all other uses of the
        // button.
        row[2]->setTag(unit);
    });
}

void UIMarch::toucharmyinput(int32_t unit, View slider) {
    const int32_t all = available[unit];
    const auto heard = [=, this](int64_t count) {
        slider.percent(percentAt(int32_t(count), all));
        // Last, so the exact number stands even where no percentage gives it: for 300 of 1000 the
        // slider sits at 46.
        choose(unit, int32_t(count));
    };
    UI_NumberPad::getInstance()->onclicknumberinputcontrolls({}, heard, all, 0);
}

void UIMarch::choose(int32_t unit, int32_t count) {
    // Keeps units that aren't on offer out of `force`, where they would count towards the march.
    if (!available.contains(unit)) return;
    force[unit] = count;
    countLabels[unit].text(count);
    onlabelchanged();
}

void UIMarch::touchslider(int32_t unit, int percent) {
    if (remarching || !available.contains(unit)) return;
    choose(unit, countAt(percent, available[unit]));
    if (percent == 100 && finishes(CountLesson)) pointAt(panel[Posts][1][PostFrame]);
}

// -- Officers

void UIMarch::touchimage(int slot) {
    if (remarching) return;
    // The tap that finishes this lesson opens the picker even if an officer holds the post;
    // otherwise a tap on a taken post empties it.
    const bool taught = slot == 1 && finishes(PostLesson);
    if (officers[size_t(slot - 1)] && !taught) return ResetMarchOfficer(0, slot);
    UIMarch_Jumpout::getInstance()->showjumpoutlayoutbytype(slot);
    if (taught) pointAt(UIMarch_Jumpout::getInstance()->widgets()[50003]);
}

void UIMarch::setmarchofficer(int64_t officerId, int slot, bool) {
    // Slots count from 1, places in `officers` from 0. An id that finds no officer is ignored
    // here, whereas `ResetMarchOfficer` takes 0 to empty a post.
    if (slot < 1 || slot > std::ssize(officers) || !marchingOfficer(officerId)) return;
    officers[size_t(slot - 1)] = officerId;
    showOfficers();
    if (finishes(OfficerLesson)) pointAt(panel[Units]);
}

void UIMarch::ResetMarchOfficer(int64_t officerId, int slot) {
    if (slot < 1 || slot > std::ssize(officers)) return;
    // Written to the picker's list too, so that both agree.
    officers[size_t(slot - 1)] = UIMarch_Jumpout::getInstance()->marchOfficers[size_t(slot - 1)] = officerId;
    showOfficers();
}

static void showPost(View post, const UserOfficer* officer, int32_t ability, bool addsToLimit) {
    constexpr int FullBar = 450;
    for (int part : {101, 102, 103, 107, 108, 200}) post[part].show(officer);
    // Measured against 450: an ability of 90 comes to a fifth.
    post[106].part(ability, FullBar);
    post[108].text(ability);
    post[107].text(addsToLimit ? std::to_string(ability) + "%" : " ");
    post[104][4].text(skillName(officer ? officer->skill : 0, "--"));
    post[103].text(officer ? rankName(officer->level) : " ");
    if (officer)
        showOfficer({.head = post[101], .ground = post[102], .frame = post[PostFrame]}, faceOf(*officer));
    else
        post[PostFrame].picture("intelligence/k1_136.png");
}

void UIMarch::showOfficers() {
    int skills = 0;
    for (size_t place = 0; place < officers.size(); ++place) {
        // The place decides which ability counts, so the same officer can show another number in
        // another post.
        const UserOfficer* officer = marchingOfficer(officers[place]);
        const int32_t ability = officer ? abilityOf(*officer, Ability(place)) : 0;
        const bool addsToLimit = place < 2;
        showPost(panel[Posts][int(place) + 1], officer, ability, addsToLimit);
        if (addsToLimit) figures[9 + int(place)].text(ability);
        skills += officer && officer->skill;
    }
    figures[11].text(shareText(skills, std::ssize(officers)));
    // The limit depends on the officers, so it is renewed before the other figures.
    recountmarcharmymax();
    onlabelchanged();
}

void UIMarch::checkcitycommanders(int64_t id) const {
    const UserCity* city = currentCity();
    // Id 0 stands for no officer and could match a duty that nobody holds.
    if (!city || !id) return;
    // The mayor matters only for a dispatch, the other three duties for any errand. This gives a
    // message and stops nothing.
    const bool leavesAsMayor = id == city->mayorId && errand == formulas::Dispatch;
    if (leavesAsMayor || id == city->mOfficerId || id == city->wOfficerId || id == city->rOfficerId)
        say(msg::OfficerOnDuty);
}

// -- The numbered tutorial

void UIMarch::shownewbiefightrob() {
    showKind(formulas::Rob, citysUnits());
    UI_Guide::getInstance()->finishguide();
    // The first row is filled by `showKind`, so pointing at it has to wait until here.
    pointAt(rows[0]["#btn_setnum_0"]);
}

void UIMarch::callback_guide() {
    if (finishes(OrderLesson)) pointAt(panel[MarchButton]);
}

void UIMarch::startwithhistorymode() {}
