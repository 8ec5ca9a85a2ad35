/*
 * Offers the officers of staff::inClub() in two ways: the first of each type with the chosen star,
 * or up to six as files. Both end in offerToHire, which keeps the id in `hiredOfficer` and hands
 * it to the rules. OnHireOfficer later reads that id to show the card and to ask for a fresh list.
 * A change of `chosenStar` needs showChooseOfficerStar after it, or the columns still show the old
 * star.
 */
#include "game/ui/officer/UI_Club.h"

#include "game/ui/HUD.h"
#include "game/ui/figures/colors.h"
#include "game/ui/figures/officer.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/staff.h"
#include "game/ui/tutorial/functions.h"

// Hiring by stars and strength, and the card of who was hired.
namespace {

enum { Stars = 100, Card = 700, Documents = 4500, FirstDocument = 100, Curtain = 3953 };
enum Type { Military = 1, Wisdom, Rear };

// Types 1 to 3 give the columns 400, 500 and 600. The button inside is 200 + type, so that of
// Wisdom is 202 in column 500.
View columnOf(View hiring, int type) { return hiring[300 + 100 * type]; }

// A strength must beat both others to count, and every tie falls to Military: 50 military, 80
// wisdom and 80 rear is still Military.
int typeOf(const UserOfficer& officer) {
    if (officer.rear > officer.military && officer.rear > officer.wisdom) return Rear;
    return officer.wisdom > officer.military && officer.wisdom > officer.rear ? Wisdom : Military;
}

} // namespace

void UI_Club::initHiring() {
    const View room = ui[Room], hiring = room[Hiring];
    hiring[200].onTap([this] { turnTo(Bar); });
    for (int star = 1; star <= 5; ++star) {
        const View button = hiring[Stars][100 + star].onTap([this, star] { chooseStar(star); });
        // A star out of reach is greyed but can still be tapped, so that chooseStar can tell the
        // player why.
        if (!formulas::clubAttracts(clubLevel(), star)) button[1].color({90, 90, 90});
    }
    for (int type : {Military, Wisdom, Rear})
        columnOf(hiring, type)[200 + type].onTap([this, type] { DoHireOfficerByType(type); });
    room[Card][70].onTap([room] { room[Card].hide(); });
    documents = Rows(room[Documents], room[Documents][99], FirstDocument);
    room[Documents][106].onTap([this] { DoHireOfficerSure(); });
    chosenStar = 1;
}

void UI_Club::OnRefreshClubOfficer() {
    if (!isLoaded()) return;
    showChooseOfficerStar();
    askForPurse();
}

void UI_Club::chooseStar(int star) {
    if (!formulas::clubAttracts(clubLevel(), star)) return say(msg::ClubTooSmall);
    chosenStar = star;
    showChooseOfficerStar();
}

// The first match in the club's order wins, so one type never offers more than one officer at a
// time. Null means nobody of that type has the chosen star.
const UserOfficer* UI_Club::offered(int type) const {
    for (const UserOfficer* officer : staff::inClub())
        if (officer->star == chosenStar && typeOf(*officer) == type) return officer;
    return nullptr;
}

View UI_Club::firstOffer() const {
    for (int type : {Military, Wisdom, Rear})
        if (offered(type)) return columnOf(ui[Room][Hiring], type)[200 + type];
    return {};
}

void UI_Club::showChooseOfficerStar() {
    const View hiring = ui[Room][Hiring];
    hiring[Stars][5050]->setPos(hiring[Stars][100 + chosenStar]->pos());
    const GameOfficerStar* star = tables().GetGameOfficerStarByID(chosenStar);
    // A star without a row in the table is shown as needing 0.
    const int needed = star ? star->sgener : 0;
    for (int type : {Military, Wisdom, Rear}) {
        const View column = columnOf(hiring, type), figures = column[5319];
        const UserOfficer* officer = offered(type);
        column[106].text(needed).color(enoughOrShort(self().getOfficerFriendShip() >= needed));
        // The button depends on there being an officer, not on enough friendship. A player who is
        // short can still tap it and hear from the rules.
        column[200 + type].usable(officer);
        figures.show(officer);
        if (officer)
            AbilityViews{figures[5330], figures[5331], figures[5332]}.show(*officer, strongestOf(*officer),
                                                                           WarningColor);
    }
}

void UI_Club::DoHireOfficerByType(int type) {
    if (const UserOfficer* officer = offered(type)) offerToHire(officer->id);
}

// The rules ask the player, or tell him what is lacking.
void UI_Club::offerToHire(int64_t officerId) {
    hiredOfficer = officerId;
    rules().HireOfficer(officerId);
}

// No current city counts as full. Otherwise the level of the headquarters is the number of places:
// at level 5, the fifth officer fills the last one.
bool UI_Club::IsOfficerCountMax() {
    return !currentCity() || std::ssize(currentCity()->officerIdList) >= staff::levelOf(series::Headquarters);
}

void UI_Club::OnHireOfficer() {
    // If the officer is not in the store or the club is closed, the card and the new list are left
    // out, but the headquarters are still seen to.
    if (const UserOfficer* officer = store().GetUserOfficerByID(hiredOfficer); officer && isLoaded()) {
        showHired(*officer);
        orderUnmasked([city = currentCityId()] { return hub().DoRefreshClubOfficer(city, then::Nothing); });
    }
    openHeadquartersOnce();
}

void UI_Club::showHired(const UserOfficer& officer) {
    const View card = ui[Room][Card].show(), half = card[50];
    showOfficer({.half = half, .ground = half[1], .frame = half[5493], .name = card[60]}, faceOf(officer));
    AbilityViews{card[80], card[90], card[100]}.show(officer, strongestOf(officer), WarningColor);
    card[6810].text(skillName(officer.skill));
    CommmonOp::getInstance()->ShowRewardParticle(card.widget(), card->size(), {0, card->size().h}, 1.5f);
}

// The first officer brings the way to the headquarters.
void UI_Club::openHeadquartersOnce() {
    if (!staff::ofCity().empty()) function::open(function::Officers);
}

// -- The files

void UI_Club::showDocuments() {
    constexpr size_t Most = 6;
    std::vector<const UserOfficer*> officers = staff::inClub();
    // The smaller of the two sizes only ever shortens the list. A plain resize to six would pad a
    // shorter one with null pointers, which the loop below dereferences.
    officers.resize(std::min(officers.size(), Most));
    // The ids are appended in the order of the rows, so the old ones must go first or the tags
    // would point to the wrong officers.
    filed.clear();
    chosenDocument = 0;
    documents.fill(officers, [this](View file, const UserOfficer* officer) {
        showOfficer({.half = file[1], .ground = file, .frame = file[2], .name = file[3]}, faceOf(*officer));
        file.onTap([this, tag = file->tag()] { DoHireOfficer(tag); });
        filed.push_back(officer->id);
    });
    ui[Room][Documents].show()->setPos({-930, -440});
}

void UI_Club::DoHireOfficer(int tag) {
    // Tags start at FirstDocument, so tag 102 is the third file, filed[2]. A tag outside the list
    // makes at() throw.
    chosenDocument = filed.at(size_t(tag - FirstDocument));
    // The mark is set on every file, which also takes it off the one chosen before.
    for (View file : documents) file[4].show(file->tag() == tag);
}

void UI_Club::DoHireOfficerSure() {
    // 0 means that no file has been chosen yet.
    if (chosenDocument) offerToHire(chosenDocument);
}

// The files slide out in 0.2 s and the curtain is lifted after 0.25 s, so it outlasts the
// movement. If the slide is made longer, the delay in closeMengban must grow with it.
void UI_Club::hideDocuBg() {
    showMengban();
    ui[Room][Documents]->play(eng::act::moveTo(0.2f, {-930, -2200}));
    closeMengban();
}

void UI_Club::showMengban() { ui[Curtain].show(); }

void UI_Club::closeMengban() {
    later(0.25f, [this] { closeMengbanCallBack(); });
}

void UI_Club::closeMengbanCallBack() { ui[Curtain].hide(); }
