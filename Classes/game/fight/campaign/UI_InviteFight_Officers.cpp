/*
 * Runs the chooser from the tap on a place to the finished officer. openChooser() notes the place
 * that the later steps read, and both tabs end in appoint(), which writes the officer into the
 * edited side, repaints that place and hides the pop-up. A tap on an own officer only stores his
 * id, which takeOwnOfficer() looks up again. The other tab keeps its choices in the member custom,
 * and each change goes through showCustom(), which works the officer out anew and repaints the
 * panel.
 */
#include "game/fight/campaign/UI_InviteFight.h"

#include "game/data/UserOfficer.h"
#include "game/data/formulas/officers.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/kit.h"

// The pop-up that fills one of a side's three places: with an officer of the city, or with one made to
// measure.
namespace InviteFight {
namespace {

enum { OwnList = 58, TakeOwn = 104, CustomPanel = 57 };                        // in the chooser
enum { Ranks = 99, Specialties = 98, Skills = 97, List = 54, Outside = 5590 }; // in the custom panel
constexpr size_t MostListed = 10;

// By place, and as the list of specialties has them.
constexpr struct {
    Ability ability;
    const char *name, *title;
} specialties[] = {
    {Ability::Military, "customcommander", "military"},
    {Ability::Wisdom, "customstaff", "wisdom"},
    {Ability::Rear, "customquartermaster", "rear"},
};

// The first grade of each, behind "none".
std::vector<int> baseSkills() {
    // Skill 0 stands for "none" and comes first. Ids go up in tens, and those the tables don't
    // have are passed over, so the list has no empty rows.
    std::vector<int> skills = {0};
    for (int id = 1011; id <= 1491; id += 10)
        if (tables().GetOfficerSkillByID(id)) skills.push_back(id);
    return skills;
}

std::string nameOfSkill(int skill) { return skill ? skillName(skill) : text("officer", "noskill"); }

} // namespace

void UI_InviteFight::initChooser() {
    const View chooser = ui[Chooser];
    chooser[90003].onTap([chooser] { chooser.hide(); });
    sourceTabs = Tabs({{chooser[4564], [this] { showchooseofficer(OwnOfficers); }, chooser["#own"]},
                       {chooser[4566], [this] { showchooseofficer(CustomOfficer); }, chooser[CustomPanel]}});
    // This button is no tab: it only brings up a message, and the page that was open stays.
    chooser[4565].onTap([this] { showchooseofficer(LentOfficers); });
    const View list = chooser["#own"][OwnList];
    ownOfficers = Rows(list, list[37], 500);
    chooser["#own"][TakeOwn].onTap([this] { takeOwnOfficer(); });
    initCustomPanel();
}

void UI_InviteFight::openChooser(int place) {
    // Has to come before the tabs open, because the custom page takes its first specialty from the
    // place.
    chosenPlace = place;
    UI_Commonbg::popUp(ui[Chooser].show());
    sourceTabs.open(0);
}

void UI_InviteFight::showchooseofficer(Source source) {
    if (source == LentOfficers) return say(msg::NotOpenYet, Information);
    if (source == OwnOfficers) return listOwnOfficers();
    // Quality, rank and skill fall back to their defaults (3, 1 and none), so nothing is left from
    // an earlier visit. Place 1, for example, starts with Wisdom.
    custom = {.specialty = specialties[chosenPlace].ability};
    const View panel = ui[Chooser][CustomPanel];
    // Choosing from a list overwrites these two labels, so the prompts are put back along with the
    // defaults.
    panel[Ranks][52].text(text("officer", "chooselv"));
    panel[Specialties][52].text(text("officer", "choosetype"));
    showCustom();
}

void UI_InviteFight::appoint(const FightData::Officer& officer) {
    edited().officers[chosenPlace] = officer;
    showOfficerInfo(chosenPlace);
    ui[Chooser].hide();
}

// -- An officer of the city

void UI_InviteFight::listOwnOfficers() {
    std::vector<const UserOfficer*> officers;
    // Without a city the list is simply empty. Ids the store doesn't know are skipped and don't
    // count towards the ten.
    if (const UserCity* city = currentCity())
        for (int64_t id : city->officerIdList)
            if (const UserOfficer* officer = store().GetUserOfficerByID(id);
                officer && officers.size() < MostListed)
                officers.push_back(officer);
    // Forgets the choice of an earlier visit, so that the take button can't appoint somebody who
    // isn't marked in the new list.
    chosenOfficer = 0;
    ownOfficers.fill(officers, [this](View row, const UserOfficer* officer) {
        showOfficer({.head = row[21], .ground = row[5488], .frame = row[20], .name = row[19]},
                    faceOf(*officer));
        row[11].text(rankName(officer->level));
        row[12].text(skillName(officer->skill));
        AbilityViews{row[17], row[15], row[13]}.show(*officer, strongestOf(*officer), WarningColor);
        // The row keeps the id and not the pointer, so a tap doesn't depend on the officer still
        // being where he was.
        row.onTap([this, row, id = officer->id] { touchselfoflayout(row, id); });
    });
}

void UI_InviteFight::touchselfoflayout(View row, int64_t officerId) {
    chosenOfficer = officerId;
    for (const View& each : ownOfficers)
        each.picture(each == row ? "select_roll1_bg.png" : "unselect_roll2_bg.png");
}

void UI_InviteFight::takeOwnOfficer() {
    const UserOfficer* officer = store().GetUserOfficerByID(chosenOfficer);
    // If no officer is found for the id, the chooser closes and the place keeps whom it had.
    if (!officer) return void(ui[Chooser].hide());
    appoint({.face = faceOf(*officer),
             .level = officer->level,
             .skill = officer->getOfficerUsefulSkillID(),
             .military = abilityOf(*officer, Ability::Military),
             .wisdom = abilityOf(*officer, Ability::Wisdom),
             .rear = abilityOf(*officer, Ability::Rear)});
}

// -- An officer made to measure

void UI_InviteFight::initCustomPanel() {
    const View panel = ui[Chooser][CustomPanel], ranks = panel[Ranks], specialty = panel[Specialties];
    for (int quality : {1, 2, 3})
        panel[100 + quality].onTap([=, this] {
            custom.quality = quality;
            showCustom();
        });
    ranks.onTap([=, this] { toggleList(ranks[List]); });
    // Rows count from 0 and ranks from 1, so index 0 is rank 1. The inner handlers copy what they
    // use, since they run long after this method has returned.
    Rows(ranks[List], ranks[List][53], 81).fill(formulas::HighestRank, [&](View button, int index) {
        button.text(rankName(index + 1)).onTap([=, this] {
            ranks[52].text(rankName(custom.rank = index + 1));
            showCustom();
        });
    });
    specialty.onTap([=, this] { toggleList(specialty[List]); });
    Rows(specialty[List], specialty[List][53], 1).fill(specialties, [&](View button, const auto& choice) {
        button.text(text("officer", choice.title)).onTap([=, this] {
            specialty[52].text(text("officer", choice.title));
            custom.specialty = choice.ability;
            showCustom();
        });
    });
    skills = Rows(panel[Skills][List], panel[Skills][List][53], 600);
    panel[Skills].onTap([this] { showdefofficerskill(); });
    panel[Outside].onTap([this] { toggleList({}); });
    panel[56].onTap([this] {
        FightData::Officer officer = custom.officer();
        // The name follows the place and not the specialty: in place 1 even an officer with
        // Military is called "customstaff".
        officer.face.name = text("officer", specialties[chosenPlace].name);
        appoint(officer);
    });
}

void UI_InviteFight::showdefofficerskill() {
    skills.fill(baseSkills(), [this](View button, int skill) {
        button.text(nameOfSkill(skill)).onTap([=, this] {
            custom.baseSkill = skill;
            showCustom();
        });
    });
    toggleList(skills.list);
}

// An empty view counts as nothing to open, so toggleList({}) closes whatever is open.
void UI_InviteFight::toggleList(View list) {
    const View panel = ui[Chooser][CustomPanel];
    // Must be asked before the lists are hidden. Afterwards each would count as closed, and a
    // second tap on the same list would open it again instead of closing it.
    const bool opens = list && !list.shown();
    for (int choice : {Ranks, Specialties, Skills}) panel[choice][List].hide();
    list.show(opens);
    // The catcher for taps beside the list is there only while one is open, so it doesn't get in
    // the way of the other buttons.
    panel[Outside].show(opens);
}

void UI_InviteFight::showCustom() {
    // Every choice from a list ends here, and this is what closes the list.
    toggleList({});
    const View panel = ui[Chooser][CustomPanel];
    for (int quality : {1, 2, 3}) {
        const bool chosen = quality == custom.quality;
        panel[100 + quality].picture(chosen ? "select_roll1_bg.png" : "unselect_roll2_bg.png")[1].color(
            chosen ? starColor(quality) : MuteColor);
    }
    // The same calculation that the confirm button uses, so the values on the panel are the ones
    // that get appointed.
    const FightData::Officer officer = custom.officer();
    panel[44].text(officer.military);
    panel[42].text(officer.wisdom);
    panel[40].text(officer.rear);
    // With no skill, or one the tables don't know, the panel shows the bare background and a blank
    // description.
    const OfficerSkill* skill = tables().GetOfficerSkillByID(officer.skill);
    panel[55].picture(skill ? skillPicture(officer.skill) : "skill_bg.png");
    panel[50].text(nameOfSkill(officer.skill));
    panel[51].text(skill ? skill->desc : " ");
}

} // namespace InviteFight
