/*
 * Shows the guest troops in the current city, counted by class, and how much of the embassy's room
 * they take up. Both opening the page and new data lead to showlistpage, which builds everything
 * afresh from the city's garrison map. Beside that stands a note, typed through a hidden text box
 * whose delegate copies each change into the visible label.
 */
#include "game/ui/city/army/UI_Garrison.h"

#include "game/data/RuleInputs.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"

// The label holds the text between edits, so the box starts from it each time.
void UI_Garrison_Delegate::editBoxEditingDidBegin(eng::EditBox* box) {
    box->setText(note.as<eng::Label>()->text());
}

void UI_Garrison_Delegate::editBoxTextChanged(eng::EditBox*, const std::string& typed) {
    // An emptied box leaves a single space in the note, not an empty text.
    note.text(typed.empty() ? " " : typed);
}

void UI_Garrison::initcontrols() {
    constexpr int AboutTheGarrison = 37, LongestNote = 300;
    const View page = ui[41000];
    tiles = Rows(page[7000], page[7000][100]);
    embassy = page[3000];
    embassy[200].onTap([] { UI_Info::getInstance()->showinfo(AboutTheGarrison); });

    typist.note = page[1000].text("--");
    noteBox = TextBox(typist.note, &typist).atMost(LongestNote);
    noteBox.hide();
    typist.note.show(); // it shows what the box hears
}

void UI_Garrison::touchlabel() const {
    // There is no box until the controls are set up, and a touch before that does nothing.
    if (noteBox) noteBox.hide(), noteBox.openKeyboard();
}

void UI_Garrison::showmanagemenu() {
    show();
    showlistpage();
}

void UI_Garrison::onrefresharmydata() {
    // Comes first because showlistpage returns early without a city, and the mask must go even
    // then.
    UI_Mask::getInstance()->hidemask(1);
    showlistpage();
}

void UI_Garrison::closemenu() { unload(); }

static int roomIn(const UserBuilding* embassy) {
    // Without an embassy, or without effects listed for it, the room is 0.
    const GameInfluence* effects = embassy ? inputs::effectsOf(embassy->id) : nullptr;
    return effects ? effects->matroop : 0;
}

// Guests may be of either side, and the server may name only their class: a tile counts all of its class.
void UI_Garrison::showlistpage() {
    constexpr int FirstClass = 301, Classes = 10;
    const UserCity* city = currentCity();
    if (!city) return;
    std::map<int, int64_t> guests;
    int64_t people = 0;
    for (const auto& [key, count] : city->garrisonMap) {
        // A bare class becomes a full unit id: 20 under key 305 count as 30501 and join 30 under
        // 30502, so class 305 shows 50.
        const int id = key > 0 && key < 10000 ? key * 100 + 1 : key;
        guests[id / 100] += count;
        // A unit missing from the tables still counts on its tile but adds nothing to the people.
        if (const GameArmy* unit = tables().GetGameArmyByID(id)) people += int64_t(unit->bcpopu) * count;
    }
    tiles.fill(Classes, [&](View tile, int i) {
        const int unit = (FirstClass + i) * 100 + self().getPlayerFaction();
        tile->setTag(unit);
        showUnit({tile[2], tile[1], tile[3], tile[5], tile[4]}, unit, guests[FirstClass + i]);
    });
    const UserBuilding* building = city->findBuilding(series::Embassy);
    embassy[100].text(levelText(building ? building->level() : 0));
    embassy[300].text(shareText(people, roomIn(building)));
}
