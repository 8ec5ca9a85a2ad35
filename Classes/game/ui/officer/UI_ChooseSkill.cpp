/*
 * Shows the skills by type with their prices, and the five grades of a single one.
 * ShowChooseSkillMenu opens the list, where a tap on a card marks the skill and ChooseSure passes
 * it on to silingbuMenu if the points suffice. ShowSkillInfo opens only the grades and makes their
 * close button shut the whole menu. The mode, the officer's level and the chosen id are kept in
 * fields, which have to be set before the lists are drawn. The two functions for a card are static
 * and use nothing of the menu's state.
 */
#include "game/ui/officer/UI_ChooseSkill.h"

#include "game/data/kinds.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/figures/colors.h"
#include "game/ui/figures/officer.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/silingbuMenu.h"

namespace {

enum { Panel = 10000, Info = 60000, Card = 41114, Icon = 44650, Price = 44651, Learn = 9020 };
using enum skill::Type;

// Having exactly the price is enough.
bool affordable(const OfficerSkill& skill) { return self().getPlayerAccPoint() >= skill.ptbuy; }

void showPrice(View label, const OfficerSkill& skill, eng::Color plain) {
    label.text(text("officer", "needpoint") + ": " + std::to_string(skill.ptbuy));
    label.color(affordable(skill) ? plain : ShortColor);
}

} // namespace

std::vector<int> UI_ChooseSkill::learnable() {
    std::vector<int> ids;
    // The grades of a skill have consecutive ids and skills lie ten apart: 1011 to 1015 are one
    // skill, 1021 begins the next. Numbers without a record are passed over.
    for (int id = 1011; id <= 1491; id += 10)
        if (tables().GetOfficerSkillByID(id)) ids.push_back(id);
    return ids;
}

void UI_ChooseSkill::InitControls() {
    UI_Commonbg::show3rdmenubg(ui);
    const View panel = ui[Panel], list = panel[1000];
    cells = Rows(list, list[100]);
    tabs = Tabs({{panel[2000], [this] { ShowSkillsByType(ForBattle); }},
                 {panel[3000], [this] { ShowSkillsByType(ForMarch); }},
                 {panel[4000], [this] { ShowSkillsByType(ForCity); }}},
                SideTabs);
    panel[Learn].onTap([this] { ChooseSure(); });
    panel[9030].onTap([this] { CloseChooseSkillMenu(); });
    ui[Info][45660].onTap([this] {
        ui[Info].hide();
        // With the list hidden behind it, closing the grades would otherwise leave an empty menu
        // open.
        if (infoOnly) CloseChooseSkillMenu();
    });
}

void UI_ChooseSkill::ShowChooseSkillMenu(int forMode, int officerLevel) {
    CloseChooseSkillMenu();
    show();
    // Not before the closing above, which sets the mode back to Looking.
    mode = forMode;
    level = officerLevel;
    chosen = 0;
    tabs.open(0);
}

void UI_ChooseSkill::ShowSkillInfo(int skillId) {
    if (!tables().GetOfficerSkillByID(skillId)) return;
    show();
    infoOnly = true;
    // No officer is concerned, so only the first grade is shown as unlocked.
    level = 1;
    ui[Panel].hide();
    ui[Info][Card][Icon][Price].hide();
    ChooseSkillInfo(skillId);
}

void UI_ChooseSkill::CloseChooseSkillMenu() {
    unload();
    // These would otherwise carry over to the next opening: a list opened after the grades alone
    // would shut together with its info card.
    infoOnly = false;
    mode = Looking;
}

void UI_ChooseSkill::ShowSkillsByType(int type) {
    std::vector<int> ids = learnable();
    // learnable returns only ids that have a record, so the pointers here and below are never
    // null.
    std::erase_if(ids, [&](int id) { return tables().GetOfficerSkillByID(id)->atype != type; });
    cells.fill(ids, [this](View cell, int id) {
        const OfficerSkill& skill = *tables().GetOfficerSkillByID(id);
        // ShowChoosedSkill finds the card to mark by this tag.
        cell->setTag(id);
        cell[10].picture(skillPicture(id));
        cell[20].text(skill.name);
        showPrice(cell[30], skill, WarningColor);
        cell[40].onTap([this, id] { ChooseSkillInfo(id); });
        cell.onTap([this, id] { ShowChoosedSkill(id); });
    });
    cells.rewind();
    // A choice outlasts a change of tab: it is marked again when its own type is shown.
    ShowChoosedSkill(chosen);
}

void UI_ChooseSkill::ShowChoosedSkill(int skillId) {
    chosen = skillId;
    for (View cell : cells) cell.picture(cell->tag() == chosen ? "skill_bg_type2.png" : "skill_bg_type1.png");
    // Id 0 stands for no choice and locks the button.
    ui[Panel][Learn].usable(chosen);
}

void UI_ChooseSkill::ChooseSure() {
    const OfficerSkill* skill = tables().GetOfficerSkillByID(chosen);
    // When the menu was opened for looking, the button does nothing.
    if (mode != Learning || !skill) return;
    // The menu stays open, so that a cheaper skill can be picked.
    if (!affordable(*skill)) return say(msg::NoSkillPoints, Question);
    silingbuMenu::getInstance()->OnChooseSkill(chosen);
    CloseChooseSkillMenu();
}

// -- The grades

void UI_ChooseSkill::ChooseSkillInfo(int skillId) {
    const View card = ui[Info].show()[Card];
    showHeading(card, skillId);
    showGrades(card, skillId, level);
}

void UI_ChooseSkill::showHeading(View card, int skillId) {
    const OfficerSkill* skill = tables().GetOfficerSkillByID(skillId);
    if (!skill) return;
    card[44653].text(skill->name);
    card[Icon].picture(skillPicture(skillId));
    showPrice(card[Icon][Price], *skill, TextColor);
}

void UI_ChooseSkill::showGrades(View card, int skillId, int officerLevel) {
    // The officer's level from which each grade counts. At level 5 the first three are open and
    // the fourth waits for level 8.
    static constexpr int opensAt[] = {1, 2, 5, 8, 12};
    for (int grade = 0; grade < int(std::size(opensAt)); ++grade) {
        const bool open = officerLevel >= opensAt[grade];
        const eng::Color color = open ? TextColor : MuteColor;
        // Right only if skillId is a first grade, as learnable gives them: from 1021 the fourth
        // grade is 1024. A grade without a record gets a blank description.
        const OfficerSkill* record = tables().GetOfficerSkillByID(skillId + grade);
        const View row = card[4415 + grade];
        row.text(levelText(grade + 1) + " (" + text("officer", open ? "unlocked" : "locked") + ")");
        row.color(open ? EnoughColor : MuteColor);
        row[4515].text(rankName(opensAt[grade])).color(color);
        row[44654].text(record ? record->desc : " ").color(color);
    }
}
