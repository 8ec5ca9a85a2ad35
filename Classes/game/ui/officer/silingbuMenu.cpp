/*
 * Lists the officers of the current city with their posts and salaries, and switches between this
 * list and the pages for one officer, the skills and the wounded. showsilingbu draws the list at
 * once from the data at hand and then orders fresh ones; onRefreshOfficerList draws it again.
 * `selectedOfficer` and the page views are shared with the other parts of the class and are reset
 * on closing. Two orders of officers live here: sortOfficer for showing them, and sort for
 * choosing one for a post.
 */
#include "game/ui/officer/silingbuMenu.h"

#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/figures/officer.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/staff.h"
#include "game/ui/tutorial/steps.h"

namespace {

constexpr size_t MostRows = 50;
constexpr int FirstRow = 50000;

} // namespace

void silingbuMenu::initcontrols() {
    const View list = ui[ListPanel][139];
    rows = Rows(list, list[124], FirstRow);
    ui[100].onTap([this] { showOfficerListHead(); });
}

View silingbuMenu::attach(View parent, const char* layout, int z) {
    // Without a parent nothing is loaded, so no widget is left without an owner. The caller then
    // gets an empty View, which tests as false.
    eng::Widget* page = parent ? eng::ui::load(layout) : nullptr;
    if (page) parent->addChild(page, z);
    return page;
}

void silingbuMenu::showsilingbu() {
    UI_Commonbg::getInstance()->showmenubg(FrameSilingbu);
    show();
    showtitleinfo();
    showOfficerListHead();
    lesson::show(step::Headquarters);
    order([] {
        // The player's data are asked for only if the first request answers true.
        return refreshCity(section::CityOfficers, then::ShowOfficerList) && refreshPlayer(then::Items);
    });
}

void silingbuMenu::closesilingbu() {
    selectedOfficer = 0;
    if (!isLoaded()) return;
    // The equipment badges were hung on widgets of the officer's page, so they go before the
    // layout does.
    for (int type = badge::FirstEquipment; type <= badge::LastEquipment; ++type)
        UI_Remind::getInstance()->hideremindbytype(type);
    unload();
    // These views point into the layout just unloaded. Emptying them also makes tests such as
    // `!equipment` load the page afresh next time.
    officerPage = equipment = skillCards = woundedPage = {};
    if (!staff::ofCity().empty())
        lesson::pointAt(HUD::getInstance()->control(HUD::Government), step::GovernmentButton);
}

void silingbuMenu::refreshPlayerInfo() { refreshCity(section::CityOfficers); }

void silingbuMenu::onRefreshOfficerList() { showOfficerListHead(); }

void silingbuMenu::showtitleinfo() {
    if (const int level = staff::levelOf(series::Headquarters)) ui[1].text(levelText(level));
}

void silingbuMenu::showOnly(View shown) {
    for (const View& each : {ui[ListPanel], officerPage, skillCards, woundedPage}) each.show(each == shown);
}

void silingbuMenu::showOfficerInfoPage() { showOnly(ui[ListPanel]); }

int silingbuMenu::showOfficerListHead() {
    if (!isLoaded() || !currentCity()) return 0;
    showOfficerInfoPage();
    std::list<int64_t> ids = sortOfficer(currentCity()->officerIdList);
    // Cut after sorting, so that holders of a post and officers with many stars keep their rows
    // when there are more than fifty.
    ids.resize(std::min(ids.size(), MostRows));
    int salaries = 0;
    rows.fill(ids, [&](View row, int64_t id) {
        // Dereferenced without a test: sortOfficer lets through only ids that staff::find knows.
        const UserOfficer& officer = *staff::find(id);
        showRow(row, officer);
        salaries += staff::salaryOf(officer);
    });
    rows.rewind();
    const View totals = ui[ListPanel][4689];
    // Both totals cover the rows shown, hence fifty officers at most; their number stands against
    // the level of the headquarters.
    totals[90002].text(shareText(rows.size(), staff::levelOf(series::Headquarters)));
    totals[44807].text(salaries);
    return rows.size();
}

void silingbuMenu::showRow(View row, const UserOfficer& officer) {
    showOfficer({.head = row[111][5159], .ground = row[111], .frame = row[110], .name = row[113]},
                faceOf(officer));
    const Ability best = strongestOf(officer, {Ability::Wisdom, Ability::Rear, Ability::Military});
    AbilityViews{row[120][119], row[115][114], row[122][121]}.show(officer, best, {255, 255, 0});
    row[118][117].text(rankName(officer.level));
    row[4458][116].text(stateText(officer.state));
    const std::string post = staff::postOf(officer.id);
    row[44581][1123].text(post.empty() ? "-" : post);
    row[44583][44593].text(skillName(officer.skill));
    // Keeps the id, not the officer, whose record may have been replaced by the time of the tap.
    // Moving changes nothing, whatever else ends the touch restores the picture, and only a proper
    // end opens his page.
    row->onTouch([this, id = officer.id](eng::Widget* touched, int event) {
        if (event == eng::Moved) return;
        View(touched).picture(event == eng::Began ? "select_roll1_bg.png" : "unselect_roll_bg.png");
        if (event == eng::Ended) showofficerstatuspage(id);
    });
}

eng::Widget* silingbuMenu::guideWidget(const std::string& step) const {
    return (step == "43" ? rows[0] : officerPage[Sheet].find(44641)).widget(); // else the button that learns
}

// -- Orders of the list

void silingbuMenu::insert_sortOfficer(int64_t id, std::list<int64_t>& ids) {
    if (!std::ranges::count(ids, id)) ids.push_back(id);
}

std::list<int64_t> silingbuMenu::sortOfficer(const std::list<int64_t>& ids) {
    // Gives 0 for an id that is not in `ids` or has no officer, and both passes below skip 0. More
    // than five stars count as five, or the loop from 5 down would miss them.
    const auto starOf = [&](int64_t id) {
        const UserOfficer* officer = std::ranges::count(ids, id) ? staff::find(id) : nullptr;
        return officer ? std::min(officer->star, 5) : 0;
    };
    std::list<int64_t> sorted;
    if (const UserCity* city = currentCity())
        for (int64_t holder : {city->mayorId, city->mOfficerId, city->wOfficerId, city->rOfficerId})
            if (starOf(holder) > 0) insert_sortOfficer(holder, sorted);
    // Post holders turn up here again, but insert_sortOfficer refuses an id that is already in.
    // Within one star the given order stays: with A (3 stars, mayor), B (5) and C (5) the result
    // is A, B, C.
    for (int star = 5; star > 0; --star)
        for (int64_t id : ids)
            if (starOf(id) == star) insert_sortOfficer(id, sorted);
    return sorted;
}

std::list<int64_t> silingbuMenu::sort(int post, const std::list<int64_t>& ids) {
    constexpr size_t Most = 30;
    std::list<int64_t> ready;
    for (int64_t id : ids)
        if (const UserOfficer* officer = staff::find(id); officer && officer->state == UserOfficer::Idle)
            ready.push_back(id);
    // Cut before the sorting: the first thirty idle officers are ranked, and a fitter one further
    // back is not considered.
    ready.resize(std::min(ready.size(), Most));
    const auto fitness = [&](int64_t id) {
        const UserOfficer& officer = *staff::find(id);
        return post == MilitaryPost ? officer.military
               : post == WisdomPost ? officer.wisdom
               : post == RearPost   ? officer.rear
                                    : 0;
    };
    // list::sort is stable, so equals keep their order. For a post without an ability of its own,
    // such as the mayor's, every fitness is 0 and nothing moves.
    ready.sort([&](int64_t one, int64_t other) { return fitness(one) > fitness(other); });
    return ready;
}

void silingbuMenu::AppointOfficer(int64_t officerId, int post) {
    // The title is checked before anything is sent. Only the wisdom and rear posts name a title of
    // their own; the others pass AnyTitle.
    if (!staff::titleAllows(post == WisdomPost ? staff::WisdomOfficer
                            : post == RearPost ? staff::RearOfficer
                                               : staff::AnyTitle))
        return say(msg::TitleTooLowForPost);
    order([=, city = currentCityId()] { return hub().DoAppointOfficer(city, officerId, post); });
}
