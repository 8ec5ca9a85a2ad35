/*
 * Prepares officers for display. faceOf() resolves ids into a portrait and a name, showOfficer()
 * writes these to a screen's widgets with pictures and colours chosen by star, and the ability
 * functions add up, compare and mark the three figures. Ids without a record give blanks or the
 * caller's own word.
 */
#include "game/ui/figures/officer.h"

#include "game/data/UserOfficer.h"
#include "game/data/vocabulary.h"
#include "game/ui/figures/colors.h"

#include <algorithm>

namespace {

constexpr struct Star {
    const char* word; // in the names of its pictures
    eng::Color color;
} stars[] = {
    {"green", {87, 235, 72}},
    {"blue", {133, 217, 241}},
    {"purple", {255, 0, 255}},
    {"famous", {255, 160, 0}},
};

// Stars count from 1, the array from 0. Values outside are pulled in: 0 looks like 1, green, and 7
// like 4, famous.
const Star& lookOf(int star) { return stars[std::clamp<int>(star, 1, std::size(stars)) - 1]; }

const char* frameSize(eng::Size size) {
    // Nearly square counts as square: for 140 by 140 the limit is 154, which gives 136x136. For
    // 342 by 424 it is about 376, so the tall 342x424 is taken.
    if (size.h < size.w * 1.1f) return size.w < 150 ? "136x136" : "156x156";
    return size.w < 420 ? "342x424" : "492x612";
}

std::string piece(int id) {
    const GameOfficer* record = tables().GetGameOfficerByID(id);
    return record ? record->otvalue : "";
}

} // namespace

Face faceOf(const UserOfficer& officer, Named named) {
    return faceOf(officer.picture, officer.star,
                  {officer.firstName, named == Named::InFull ? officer.secondName : 0, officer.lastName});
}

Face faceOf(int pictureId, int star, std::initializer_list<int> nameIds) {
    Face face{.portrait = piece(pictureId), .star = star};
    // The pieces are joined without a separator, and an id without a record adds nothing.
    for (int id : nameIds) face.name += piece(id);
    return face;
}

void showOfficer(const OfficerViews& views, const Face& face, StarLook look) {
    const auto portrait = [&](const char* ending) {
        return face.portrait.empty() ? "" : "officer/" + face.portrait + ending;
    };
    views.head.picture(portrait("_head.png"));
    views.half.picture(portrait("_half.png"));
    views.name.text(face.name);
    // Without a star look the ground, the frame and the colour of the name stay as they are.
    if (look == StarLook::None) return;

    const Star& star = lookOf(face.star);
    const std::string word = star.word;
    views.ground.picture("officerlv/touxiangBG-" + word + ".png");
    // The frame is tested because its size is read through it to choose the picture.
    if (views.frame)
        views.frame.picture("officerlv/BK-" + word + "-" + frameSize(views.frame->size()) + ".png");
    views.name.color(star.color);
}

eng::Color starColor(int star) { return lookOf(star).color; }

int abilityOf(const UserOfficer& officer, Ability ability) {
    return ability == Ability::Military ? officer.military + officer.addedMilitary
           : ability == Ability::Wisdom ? officer.wisdom + officer.addedWisdom
                                        : officer.rear + officer.addedRear;
}

Ability strongestOf(const UserOfficer& officer, std::initializer_list<Ability> order) {
    // On a tie the ability named earlier in `order` wins: {Wisdom, Military} at 80 each gives
    // Wisdom. The list must not be empty.
    return std::ranges::max(order, {}, [&](Ability ability) { return abilityOf(officer, ability); });
}

View AbilityViews::operator[](Ability ability) const {
    return ability == Ability::Military ? military : ability == Ability::Wisdom ? wisdom : rear;
}

void AbilityViews::show(const UserOfficer& officer) const {
    for (Ability ability : {Ability::Military, Ability::Wisdom, Ability::Rear})
        (*this)[ability].text(abilityOf(officer, ability));
}

void AbilityViews::show(const UserOfficer& officer, Ability marked, eng::Color mark) const {
    show(officer);
    // All three go back to the plain colour first, or the mark of an officer shown before would
    // remain.
    for (const View& figure : {military, wisdom, rear}) figure.color(TextColor);
    (*this)[marked].color(mark);
}

std::string rankName(int level) {
    const GameOfficerRank* rank = tables().GetGameOfficerRankByID(std::max(level, 1));
    return rank ? rank->name : " ";
}

std::string stateText(int state) {
    static constexpr const char* keys[] = {"camp",    "idle", "march",    "camp", "fight",    "free",
                                           "captive", "wait", "exercise", "camp", "clubidle", "clubwork"};
    // The state is the position in `keys`, so their order is fixed: 4 gives "fight". A negative or
    // too large state is read as 0, "camp".
    return text("item", keys[size_t(state) < std::size(keys) ? state : 0]);
}

std::string skillName(int skillId, const char* none) {
    const OfficerSkill* skill = tables().GetOfficerSkillByID(skillId);
    // `none` must not be null, since it becomes a std::string when the skill is unknown.
    return skill ? skill->name : none;
}

std::string skillPicture(int skillId) {
    const OfficerSkill* skill = tables().GetOfficerSkillByID(skillId);
    return skill ? "skill/" + skill->ski : "";
}
