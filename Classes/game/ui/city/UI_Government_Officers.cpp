// The mayor, his three assistants, and what they add to the city's work.
#include "game/ui/city/UI_Government.h"

#include "game/data/UserOfficer.h"
#include "game/data/kinds.h"
#include "game/ui/GraySprite.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/figures/colors.h"
#include "game/ui/figures/officer.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/UIMarch_Jumpout.h"
#include "game/ui/tutorial/steps.h"

namespace {

enum Tag {
    Posts = 10000,
    AppointAssistant = 2000,
    AppointMayor = 3000,
    Additions = 100,
    Portrait = 600,
    Skill = 800
};
constexpr int blocks[] = {400, 200, 300}; // of the assistants, in the order of their posts
constexpr eng::Color Helping{144, 196, 143}, Idle{128, 128, 128}, White{255, 255, 255};

// Null both for an empty post and for a skill the tables don't know, so each caller has to test
// the result.
const OfficerSkill* skillOf(const UserOfficer* officer) {
    return officer ? tables().GetOfficerSkillByID(officer->getOfficerUsefulSkillID()) : nullptr;
}

// Draws a post whether or not it is held. The mayor's caller gives a half portrait and the
// assistants' a head, so one of the two is left at its default.
void showPost(const OfficerViews& face, View skill, const AbilityViews& abilities,
              const UserOfficer* officer) {
    skill.text(skillOf(officer) ? skillOf(officer)->name : text("officer", "noskill"));
    if (officer) {
        showOfficer(face, faceOf(*officer));
        return abilities.show(*officer);
    }
    face.name.text(text("officer", "nodefenceofficer")).color(White);
    // The empty post has to overwrite every view that an officer may have filled before, or his
    // picture and figures would stay after he has left.
    for (const View& portrait : {face.head, face.half}) portrait.picture("headback_bg.png");
    for (const View& quality : {face.ground, face.frame}) quality.picture("alphazero.png");
    for (const View& label : {abilities.military, abilities.wisdom, abilities.rear}) label.text("-");
}

// Takes the highest ability, not the sum, and skips empty posts: 40, none, 65 and 50 give 65. With
// nobody there it is 0.
int bestOf(const std::vector<const UserOfficer*>& staff, Ability ability) {
    int best = 0;
    for (const UserOfficer* officer : staff)
        if (officer) best = std::max(best, abilityOf(*officer, ability));
    return best;
}

} // namespace

void UI_Government::initOfficersPage() {
    constexpr int AboutPosts = 12;
    posts = ui[Posts][1000];
    posts[Additions][90].onTap([] { UI_Info::getInstance()->showinfo(AboutPosts); });
    // The counter moves on once for each block while the handlers are made, so block 400 gets post
    // 2, block 200 post 3 and block 300 post 4.
    for (int held = ForSoldiers; const int block : blocks)
        posts[block].onTap([this, held = Post(held++)] { markPost(held); });
    const auto pickFor = [this](Post wanted) {
        // The post must be marked before the list opens, since OnChooseOfficer gets only the
        // officer and takes the post from here.
        markPost(wanted);
        UIMarch_Jumpout::getInstance()->ShowOfficerList(0, UIMarch_Jumpout::CityPost);
    };
    // When the mayor was meant last, this button turns to the first assistant: the greater of 1
    // and 2 is 2. The post is read at the tap, not when the page is set up.
    ui[Posts][AppointAssistant].onTap([=, this] { pickFor(std::max(post, ForSoldiers)); });
    ui[Posts][AppointMayor].onTap([=, this] {
        pickFor(Mayor);
        lesson::touched(ui[Posts][AppointMayor], step::MayorButton);
    });
    markPost(post);
}

// The same button serves whatever step is asked for.
View UI_Government::guideWidget(const std::string&) const { return ui[Posts][AppointMayor]; }

// While the mayor is meant, the mark rests on the first assistant.
void UI_Government::markPost(Post marked) {
    post = marked;
    // Each of the blocks is drawn anew, which also takes the mark off the one that had it.
    for (int held = ForSoldiers; const int block : blocks)
        posts[block].picture(held++ == std::max(post, ForSoldiers) ? "shizhen/shizhang-jg2.png"
                                                                   : "shizhen/shizhang-jg1.png");
}

void UI_Government::OnChooseOfficer(int64_t officerId) {
    // City and post are copied now, so marking another post later doesn't redirect the
    // appointment.
    order([=, city = currentCityId(), held = post] { return hub().DoAppointOfficer(city, officerId, held); });
}

void UI_Government::ShowCityOfficer() {
    const UserCity* city = currentCity();
    if (!city) return;
    std::vector<const UserOfficer*> staff;
    // The order is that of the posts: the mayor first, then the assistants as in blocks. An empty
    // post keeps its place as null, or the officers after it would slide into the wrong blocks.
    for (const int64_t id : {city->mayorId, city->mOfficerId, city->wOfficerId, city->rOfficerId})
        staff.push_back(store().GetUserOfficerByID(id));
    showMayor(staff[0]);
    // Counting starts at 1 because showMayor has already drawn staff[0].
    for (size_t i = 1; const int tag : blocks) {
        const View block = posts[tag], head = block[60];
        showPost({.head = head, .ground = head[5485], .frame = head[5486], .name = block[20]}, block[10],
                 {block[40][1], block[30][1], block[50][1]}, staff[i++]);
    }
    const OfficerSkill* skill = skillOf(staff[0]);
    // Only a skill that works for the city adds to its figures; for others the defaults of
    // GameInfluence are used.
    const GameInfluence* effects =
        skill && skill->atype == skill::ForCity ? tables().GetGameInfluenceByID(skill->iid) : nullptr;
    showAdditions(staff, effects ? *effects : GameInfluence());
}

void UI_Government::showMayor(const UserOfficer* mayor) const {
    const View portrait = posts[Portrait], about = posts[Skill];
    showPost({.half = portrait, .ground = portrait[5484], .frame = portrait[5483], .name = portrait[20][1]},
             portrait[10], {portrait[80][1], portrait[60][1], portrait[70][1]}, mayor);
    const OfficerSkill* skill = skillOf(mayor);
    // A skill of another kind is still named and described, but in the idle colour and with the
    // text for one that is of no use here.
    const bool helps = skill && skill->atype == skill::ForCity;
    showPicture(about[10]["#icon"], skill ? skillPicture(skill->skid) : "", !helps);
    about[20].text(skill ? skill->name : " ");
    about[30].text(skill ? skill->desc : " ").color(helps ? White : Idle);
    about[1].text(skill ? text("officer", helps ? "useful" : "unuseful") : " ").color(helps ? Helping : Idle);
}

void UI_Government::showAdditions(const std::vector<const UserOfficer*>& staff,
                                  const GameInfluence& skill) const {
    // It doesn't matter which post the best officer holds; a mayor can set the military figure as
    // well as an assistant.
    const int military = bestOf(staff, Ability::Military), wisdom = bestOf(staff, Ability::Wisdom),
              rear = bestOf(staff, Ability::Rear);
    const View panel = posts[Additions];
    panel[80][1].text(military);
    panel[60][1].text(wisdom);
    panel[70][1].text(rear);
    const auto write = [&](int label, const char* work, int percent) {
        panel[label].text(text("officer", work) + " + " + std::to_string(percent) + " %");
    };
    write(40, "trainspeed", military + skill.itsa);
    write(20, "researchspeed", wisdom + skill.irsa);
    write(50, "buildspeed", rear + skill.ibsa);
    // Farming gets a third of the rear ability, rounded down, before the mayor's skill is added: a
    // rear of 50 and a cropi of 5 give 16 + 5 = 21, while building counts the full 50.
    write(30, "farmspeed", rear / 3 + skill.cropi);
}
