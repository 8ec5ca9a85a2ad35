#include "game/ui/march/UIMarch.h"

#include "game/data/GridType.h"
#include "game/data/UserGrid.h"
#include "game/data/UserOfficer.h"
#include "game/data/UserTroop.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/figures/officer.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UI_March_Resouce.h"
#include "game/ui/officer/UIMarch_Jumpout.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "game/ui/tutorial/UI_NewGuide.h"

#include <cmath>

namespace {

enum Tag { Units = 100, Posts = 200, Kinds = 600, CargoButton = 12, RemarchPanel = 50007 };

// Steps of the numbered tutorial
enum { CountLesson = 64, PostLesson, OfficerLesson, OrderLesson };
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

} // namespace

void UIMarch::initcontrols() {
    panel = ui[50002];
    figures = panel[300];
    option = panel[30];
    rows = Rows(panel[Units], panel[500], 501);
    panel[20].onTap([this] { touchmclimage(); });
    option.onTap([this] { option[1].lit(!comesHome()); });
    panel[CargoButton].onTap([] { UI_March_Resouce::getInstance()->showmenu(0); });
    for (int slot : {1, 2, 3}) panel[Posts][slot][105].onTap([=, this] { touchimage(slot); });
    for (int close : {4, 9}) ui[RemarchPanel][close].onTap([this] { ui[RemarchPanel].hide(); });
}

// -- Opening and closing

void UIMarch::showmarchmenu() {
    load();
    panel.hide();
    UI_Commonbg::getInstance()->showmenubg(FrameMarch);
    if (!UI_NewGuide::getInstance()->getMGuideFlag("guide12")) return lesson::show("guide12");
    if (currentCity() && !currentCity()->officerIdList.empty()) lesson::show("guide25");
    const GameDesignation* title = tables().GetGameDesignationByID(int32_t(self().getPlayerDesignation()));
    if (title && title->dlv >= 2) lesson::show("guide31");
}

void UIMarch::showKind(formulas::Errand kind, formulas::Force units) {
    const UserGrid* target = selected();
    if (!target || !currentCity() || !show()) return;
    errand = kind;
    available = std::move(units);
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
    showOfficers();
    if (road.route(flies()).empty()) SearchRoadError(road.error());
}

void UIMarch::showDefenders() {
    const UserGrid* target = selected();
    const bool isWild = target && !ground::isCity(target->type) && !famousCityOn(target->id);
    const int32_t people = isWild ? tables().GetGameGridPopulation(target->level) : 0;
    panel[50].show(people > 0);
    panel[60].show(people > 0).text(people);
}

void UIMarch::showmarchmenu_spy() {
    formulas::Force scouts = citysUnits();
    std::erase_if(scouts, [](const auto& unit) { return unit.first != 30700 + self().getPlayerFaction(); });
    showKind(formulas::Spy, scouts);
    lesson::show("guide43");
}

void UIMarch::showmarchmenu_conquer() {
    showKind(formulas::Conquer, citysUnits());
    showDefenders();
    const bool isPass = selected() && ground::isPass(selected()->type);
    const bool isFamous = tables().GetGameNpcCityByID(selectedGrid);
    panel[40].show()["#stays"].show(isPass);
    option.show(!isPass)[1].lit(true);
    panel[71].show(isFamous);
    panel["#advice"].show(!isFamous);
}

void UIMarch::showmarchmenu_rob() {
    showKind(formulas::Rob, citysUnits());
    showDefenders();
}

void UIMarch::showmarchmenu_dispatch() {
    showKind(formulas::Dispatch, citysUnits());
    const bool isFamous = tables().GetGameNpcCityByID(selectedGrid);
    panel[72].show(isFamous);
    panel["#advice"].show(!isFamous);
}

void UIMarch::showmarchmenu_transport() { showKind(formulas::Transport, citysUnits()); }

void UIMarch::showmarchmenu_march() {
    if (hub().hud) hub().hud->widgets().hide();
    remarching = true;
}

const UserTroop* UIMarch::campedTroop() const {
    return remarching ? store().GetUserTroopByID(remarchTroop) : nullptr;
}

void UIMarch::showmarchmenu_remarch(formulas::Errand kind) {
    const UserTroop* troop = campedTroop();
    if (!troop) return;
    officers = {troop->officer1, troop->officer2, troop->officer3};
    cargo = {troop->crop, troop->steel, troop->oil, troop->metal, troop->gold};
    showKind(kind, troop->getTroopArmyListMap());
    panel["#advice"].hide();
}

void UIMarch::showRemarchTroops() { UI_Commonbg::show3rdmenubg(ui[RemarchPanel].show()); }

void UIMarch::closemarchmenu() {
    unload();
    selectedGrid = remarchGrid = NoCell;
    remarching = warnedOfCrop = false;
    remarchTroop = capacity = armyLimit = 0;
    available = force = {};
    officers = {};
    cargo = {};
    costs = {};
    UIMarch_Jumpout::getInstance()->resetofficerid();
}

// -- Units

void UIMarch::initmarchmenuarmy() {
    rows.fill(available, [this](View row, const auto& entry) {
        const auto [unit, count] = entry;
        showUnit({.picture = row[8], .ground = row[2], .name = row[4], .model = row[7], .count = row[1]},
                 unit, remarching ? count : 0);
        row[3].text("/" + std::to_string(count));
        row[2].as<eng::Button>()->setPicture(eng::Button::Bright,
                                             unitGround(self().getPlayerFaction(), true));
        if (!remarching) row[2].onTap([this, unit] { toucharmyinput(unit); });
        row[2]->setTag(unit);
    });
}

void UIMarch::toucharmyinput(int32_t unit) {
    const auto heard = [=, this](int64_t count) { choose(unit, int32_t(count)); };
    UI_NumberPad::getInstance()->onclicknumberinputcontrolls({}, heard, available[unit], 0);
}

void UIMarch::choose(int32_t unit, int32_t count) {
    const auto entry = available.find(unit);
    if (entry == available.end()) return;
    force[unit] = count;
    rows[int(std::distance(available.begin(), entry))][1].text(count);
    onlabelchanged();
}

// The first tenth of the way counts single units, the last three tenths the upper half of them all.
void UIMarch::touchslider(int32_t unit, int percent) {
    if (remarching || !available.contains(unit)) return;
    const double all = available[unit], half = all / 2;
    choose(unit, int32_t(all < 100       ? all * percent / 100
                         : percent <= 10 ? percent
                         : percent > 70  ? std::ceil(half + half * (percent - 70) / 30)
                                         : std::ceil((half - 10) * (percent - 10) / 60 + 10)));
    if (percent == 100) finishes(CountLesson);
}

// -- Officers

void UIMarch::touchimage(int slot) {
    if (remarching) return;
    const bool taught = slot == 1 && finishes(PostLesson);
    if (officers[size_t(slot - 1)] && !taught) return ResetMarchOfficer(0, slot);
    UIMarch_Jumpout::getInstance()->showjumpoutlayoutbytype(slot);
}

void UIMarch::setmarchofficer(int64_t officerId, int slot, bool) {
    if (slot < 1 || slot > std::ssize(officers) || !marchingOfficer(officerId)) return;
    officers[size_t(slot - 1)] = officerId;
    showOfficers();
    if (finishes(OfficerLesson)) pointAt(panel[Units]);
}

void UIMarch::ResetMarchOfficer(int64_t officerId, int slot) {
    if (slot < 1 || slot > std::ssize(officers)) return;
    officers[size_t(slot - 1)] = UIMarch_Jumpout::getInstance()->marchOfficers[size_t(slot - 1)] = officerId;
    showOfficers();
}

static void showPost(View post, const UserOfficer* officer, int32_t ability, bool addsToLimit) {
    constexpr int FullBar = 450;
    for (int part : {101, 102, 103, 107, 108, 200}) post[part].show(officer);
    post[106].part(ability, FullBar);
    post[108].text(ability);
    post[107].text(addsToLimit ? std::to_string(ability) + "%" : " ");
    post[104][4].text(skillName(officer ? officer->skill : 0, "--"));
    post[103].text(officer ? rankName(officer->level) : " ");
    if (officer)
        showOfficer({.head = post[101], .ground = post[102], .frame = post[105]}, faceOf(*officer));
    else
        post[105].picture("intelligence/k1_136.png");
}

void UIMarch::showOfficers() {
    int skills = 0;
    for (size_t place = 0; place < officers.size(); ++place) {
        const UserOfficer* officer = marchingOfficer(officers[place]);
        const int32_t ability = officer ? abilityOf(*officer, Ability(place)) : 0;
        const bool addsToLimit = place < 2;
        showPost(panel[Posts][int(place) + 1], officer, ability, addsToLimit);
        if (addsToLimit) figures[9 + int(place)].text(ability);
        skills += officer && officer->skill;
    }
    figures[11].text(shareText(skills, std::ssize(officers)));
    recountmarcharmymax();
    onlabelchanged();
}

void UIMarch::checkcitycommanders(int64_t id) const {
    const UserCity* city = currentCity();
    if (!city || !id) return;
    const bool leavesAsMayor = id == city->mayorId && errand == formulas::Dispatch;
    if (leavesAsMayor || id == city->mOfficerId || id == city->wOfficerId || id == city->rOfficerId)
        say(msg::OfficerOnDuty);
}

// -- The numbered tutorial

void UIMarch::shownewbiefightrob() {
    showKind(formulas::Rob, citysUnits());
    UI_Guide::getInstance()->finishguide();
    pointAt(panel["#btn_setnum_0"]);
}

void UIMarch::callback_guide() {
    if (finishes(OrderLesson)) pointAt(panel[Kinds][signOf(formulas::Rob)]);
}

void UIMarch::startwithhistorymode() {}
