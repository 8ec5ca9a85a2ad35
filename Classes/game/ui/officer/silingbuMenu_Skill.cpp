/*
 * Shows the selected officer's skill, lets him learn or forget one, and turns through the
 * learnable skills as a row of three cards. Learning goes from showexchangeskill() to the choosing
 * screen, and OnChooseSkill() sends the order for the chosen skill. On the cards a swipe runs from
 * touchskilllayout() through skillCCAction() to skillCCCallback(), which moves skillIndex and has
 * showSkillByIndex() redraw the row.
 */
#include "game/ui/officer/silingbuMenu.h"

#include "game/ui/figures/officer.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/UI_ChooseSkill.h"
#include "game/ui/officer/staff.h"

// An officer's skill on his page, and all skills as cards.
namespace {

enum { Block = 4463, Known = 44644, Unknown = 44601, Forget = 44640, Cards = 10 };
constexpr float CardsApart = 1000;

} // namespace

void silingbuMenu::initSkillControls() {
    const View block = officerPage[Sheet][Block];
    block[Known][Forget].onTap([this] { askForgetting(); });
    for (int learn : {44641, 44645}) block[Unknown][learn].onTap([this] { showexchangeskill(0); });
}

void silingbuMenu::showskillpage() {
    if (!isLoaded()) return;
    // Must come before showAccPoint(), which writes into officerPage without checking for it.
    if (!officerPage) initsubcontrols();
    showAccPoint();
    refreshCity(0, then::OfficerPoints);
    const UserOfficer* officer = selected();
    if (!officer) return;

    const OfficerSkill* skill = tables().GetOfficerSkillByID(officer->getOfficerUsefulSkillID());
    const View sheet = officerPage[Sheet], known = sheet[Block][Known].show(skill);
    sheet[Block][Unknown].show(!skill);
    sheet[4281].text(skill ? skill->sklife : text("item", "null"));
    // From here on the skill's record is read; without one, the block for learning is already
    // showing.
    if (!skill) return;
    constexpr int Famous = 4; // they keep what they came with
    known[4045].picture(skillPicture(skill->skid));
    known[44643].text(skill->name + " " + levelText(skill->sklv));
    known[44642].text(skill->desc);
    known[Forget].show(officer->star != Famous);
}

void silingbuMenu::showAccPoint() { officerPage[Sheet][Block][44638].text(self().getPlayerAccPoint()); }

void silingbuMenu::showexchangeskill(int) {
    if (const UserOfficer* officer = selectedIfReady())
        UI_ChooseSkill::getInstance()->ShowChooseSkillMenu(UI_ChooseSkill::Learning, officer->level);
}

void silingbuMenu::OnChooseSkill(int skillId) {
    if (!isLoaded() || !selected()) return;
    order([skillId, city = currentCityId(), officer = selectedOfficer] {
        return hub().DoLearOfficerSkill(city, officer, skillId, false);
    });
}

void silingbuMenu::askForgetting() {
    const UserOfficer* officer = selectedIfReady();
    if (!officer) return;
    // The skill is fixed when the question is asked, so the order names the one the player was
    // asked about.
    ask(msg::AskForgetSkill, [city = currentCityId(), id = officer->id, skill = officer->skill] {
        order([=] { return hub().DoForgetOfficerSkill(city, id, skill); });
    });
}

// -- The cards

void silingbuMenu::showSkillByIndex() {
    if (!isLoaded()) return;
    if (!skillCards) {
        skillCards = attach(ui, "silingbu_skills.json");
        skillCards[Cards]->onTouch(this, &silingbuMenu::touchskilllayout);
        skills = UI_ChooseSkill::learnable();
        skillIndex = 0;
    }
    if (skills.empty()) return;
    showOnly(skillCards);
    const View cards = skillCards[Cards].usable(true);
    cards->setPos({0, 0});
    // Adding the size first keeps the unsigned sum from falling below zero: at index 0 of 5 skills
    // the first card gets (0 + 5 + 0 - 1) % 5 = 4, the last skill.
    for (size_t card = 0; card < 3; ++card) // the one before, this one, the next
        showSkillInfoByID(cards[int(card) + 1],
                          skills[(skillIndex + skills.size() + card - 1) % skills.size()]);
    skillCards[20].text(shareText(int64_t(skillIndex) + 1, std::ssize(skills)));
}

void silingbuMenu::showSkillInfoByID(View card, int skillId) const {
    UI_ChooseSkill::showHeading(card, skillId);
    showSkillByIndexDetail(card, skillId);
}

void silingbuMenu::showSkillByIndexDetail(View card, int skillId) const {
    UI_ChooseSkill::showGrades(card, skillId, selected() ? selected()->level : 1);
}

// The row follows the finger sideways. Let go beyond 200 to the left it turns to the next skill,
// beyond 200 to the right to the one before, and otherwise it slides back.
void silingbuMenu::touchskilllayout(eng::Widget* cards, int event) {
    constexpr float Turning = 200;
    if (event == eng::Moved) cards->setPos({cards->touchNow().x - cards->touchStart().x, 0});
    if (event == eng::Ended || event == eng::Cancelled)
        skillCCAction(cards->pos().x < -Turning ? 1 : cards->pos().x > Turning ? -1 : 0);
}

// Touches are off while the row slides, so a second swipe can't start; showSkillByIndex() turns
// them on again. That is why step 0 takes this way too.
void silingbuMenu::skillCCAction(int step) {
    using namespace eng::act;
    skillCards[Cards].usable(false)->play(
        seq({moveTo(0.2f, {float(-step) * CardsApart, 0}), call([this, step] { skillCCCallback(step); })}));
}

void silingbuMenu::skillCCCallback(int step) {
    // A step of -1 becomes the largest size_t, and the sum wraps round to one less: index 0 of 5
    // gives 4. The list must not be empty here.
    skillIndex = (skillIndex + skills.size() + size_t(step)) % skills.size();
    showSkillByIndex();
}
