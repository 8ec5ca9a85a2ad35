/*
 * Fills and moves the panels around the battlefield, from the top bar and the command buttons to
 * the ruler, the skill banners and the tutorial's shades. A panel's Load finds its widgets by
 * their numbers and has to run before its other methods. Widgets that are needed several times are
 * cloned from a model in the layout. What is shown comes in with the calls; little is remembered
 * between them.
 */
#include "game/fight/scene/panels.h"

#include "game/fight/scene/BattleLine.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_NewGuide.h"

#include <cmath>

using namespace eng::act;

namespace fight {
namespace {

View copyOf(View model) {
    const View copy = model->clone();
    model.parent()->addChild(copy.widget());
    return copy;
}

std::string officerText(int id) {
    const GameOfficer* record = tables().GetGameOfficerByID(id);
    // An unknown id gives an empty string, which makes CU_Officer::show hide the place.
    return record ? record->otvalue : "";
}

} // namespace

std::string battleText(const std::string& key, const std::string& value) {
    std::string words = text("battle", key);
    // npos is the largest size_t, so min picks the mark that is found, or the earlier of two. Just
    // that one is replaced: "Turn %d" with "03" gives "Turn 03".
    if (const size_t at = std::min(words.find("%d"), words.find("%s")); at != std::string::npos)
        words.replace(at, 2, value);
    return words;
}

// -- The top

CU_Officer::CU_Officer(View topPanel, int place) : view(copyOf(topPanel[100049])) {
    constexpr float Step = 90;
    constexpr int Last = 2 * CU_Toppanel::OfficersASide - 1;
    // The second half mirrors the first from the right edge. With first at 60 on a panel 1920
    // wide, place 0 stands at 60 and the last place at 1860, its neighbours on that side 90 apart
    // towards the middle.
    const float first = view->pos().x;
    const float x = place < CU_Toppanel::OfficersASide
                        ? first + Step * float(place)
                        : topPanel->size().w - first - Step * float(Last - place);
    view->setPos({x, view->pos().y});
    view->setTag(1000 + place);
}

void CU_Officer::show(const ReportOfficerinfo& officer) {
    const std::string picture = officerText(officer.picture);
    info = {officerText(officer.lastName), picture.empty() ? "" : "officer/" + picture + "_head.png"};
    view.show(!picture.empty())[100050].picture(info.head);
}

void CU_TurnPanel::showTurn(int turn) const {
    label.text(battleText("turn", (turn < 10 ? "0" : "") + std::to_string(turn)));
}

void CU_Toppanel::Load(View root) {
    view = root[100031];
    exit = view[100048];
    flash = view[1];
    turn.Load(view);
    attacker.Load(view);
    defender.Load(view);
    for (int place = 0; place < std::ssize(officers); ++place) officers[place] = CU_Officer(view, place);
}

void CU_Toppanel::showOfficers(const std::vector<ReportOfficerinfo>& all) {
    // Clears what an earlier report left behind. Officers beyond OfficersASide on their side are
    // dropped.
    for (CU_Officer& place : officers) place.show({});
    int attackers = 0, defenders = 0;
    for (const ReportOfficerinfo& officer : all)
        if (int& placed = officer.attacker ? attackers : defenders; placed < OfficersASide)
            officers[(officer.attacker ? 0 : OfficersASide) + placed++].show(officer);
}

void CU_Toppanel::flashTurn() const {
    flash->stop();
    flash->play(seq({fadeIn(0.2f), fadeOut(0.2f)}));
}

// -- The foot

void CU_ReportCommandpanel::Load(View root) {
    view = root[100001];
    lastTurn = view[100002];
    forward = view[100003];
    nextTurn = view[100004];
    back = view[100005];
}

void CommandPanel::Load(View root) {
    view = root[1500];
    standBy = view[1];
    left = view[2];
    right = view[3];
    launch = view[4];
    confirm = view[5];
    face(true);
}

void CommandPanel::face(bool asAttacker) {
    // Set before the loop, because buttonOf decides by it on which side a command lies.
    attacker = asAttacker;
    for (const int command : {Advance, Retreat}) {
        const View button = buttonOf(command);
        const std::string sign = command == Advance ? "battlefield/advance" : "battlefield/back";
        button[10].as<eng::Button>()->load(sign + "_n.png", sign + "_h.png");
        button[10]->setScaleX(attacker ? 1 : -1);
        button["#advance"].show(command == Advance);
        button["#back"].show(command == Retreat);
    }
}

void CommandPanel::offerLaunch(bool offered) const {
    launch.usable(offered);
    for (eng::Node* part : launch->children()) part->setOpacity(offered ? 255 : 70);
}

View CommandPanel::buttonOf(int command) const {
    if (command == StandBy) return standBy;
    if (command == Launch) return launch;
    // For an attacker Advance is the right button and Retreat the left. For a defender Advance
    // gives true == false, so left, and Retreat gives false == false, so right.
    return (command == Advance) == attacker ? right : left;
}

int CommandPanel::commandOf(View button) const {
    for (const int command : {StandBy, Advance, Retreat, Launch})
        if (buttonOf(command) == button) return command;
    // Tells the caller that the view is no command button.
    return 0;
}

void CommandPanel::SetHighLight(View button) const {
    for (const View& each : {standBy, left, right}) each.lit(each == button)[10].lit(each == button);
}

void DistanceRuler::SetupRuler(float x0, float xD, int distance) const {
    const float width = xD - x0;
    view->setPos({x0, 240});
    for (const View& part : {view, view[10]}) part->setSize({width, part->size().h});
    view[11].text(distance)->setPos({0.99f * width, -32});
    for (int tick = 0; tick <= 10; ++tick) view[20 + tick]->setPos({float(tick) * width / 10, 0});
}

void RangeLine::Load(View field) {
    view = field[2000];
    left = view[11];
    right = view[12];
}

// An attacker's band lies left of its end, a defender's right of it.
void RangeLine::ShowRange(eng::Point start, float endX, bool attacker) const {
    const float length = std::abs(endX - start.x), height = left->size().h;
    // The view's origin is the end of the range. For an attacker from 300 to 700 the band begins
    // at -400 and its part 1 lies 400 into it, at 700 again; a defender's band begins at the end
    // itself.
    view.show()->setPos({endX, start.y + height / 2});
    left.show(attacker);
    right.show(!attacker);
    band()->setSize({length, height});
    band()->setPos({attacker ? -length : 0, 0});
    band()[1]->setPos({attacker ? length : 0, height / 2});
}

// -- Skills

CU_SkillPanel::CU_SkillPanel(View root) : view(copyOf(root[100011])) {}

void CU_SkillPanel::show(const fightSkill& skill) const {
    view[100013].text(skill.name);
    view[100014].text(skill.description);
    view[100015].picture("skill/" + skill.picture);
}

void CU_SkillPanel::PlayAnimation(float delay) const {
    constexpr eng::Point Way{1800, 0};
    // The moves are relative, so a run that is cut short must be stopped and the start set anew. A
    // view 400 wide goes from -400 to 1400, waits two seconds and leaves for 3200.
    view->stop();
    view->setPos({-view->size().w, view->pos().y});
    view.show()->setOpacity(0);
    view->play(seq({wait(delay), both({fadeIn(0.2f), moveBy(0.2f, Way)}), wait(2),
                    both({fadeOut(0.5f), moveBy(0.2f, Way)}), hide()}));
}

CU_SkillDisabledPanel::CU_SkillDisabledPanel(View root) : view(copyOf(root[100009])) {}

void CU_SkillDisabledPanel::PlayAnimation(const std::string& words, float delay) const {
    const float height = view->size().h;
    view.show()[100010].text(words);
    view->stop();
    // Moves to 0 and later back by the same height, so the start must be exact here too.
    view->setPos({view->pos().x, -height});
    view->play(seq({wait(delay), moveBy(0.5f, {0, height}), wait(2), moveBy(0.5f, {0, -height}), hide()}));
}

// -- The tutorial

void TutorialLayer::Load(View root) {
    view = root[2200];
    dialogue = view[50];
    dialogue[2]->play(forever(seq({fadeOut(0.4f), fadeIn(0.05f)})));
    for (View& shade : shades) {
        shade = eng::make<eng::Layout>();
        shade->setFill({0, 0, 0, 150});
        view->addChild(shade.widget());
    }
}

void TutorialLayer::SetDialogue(eng::Point at, const std::string& words, bool showMark) const {
    dialogue[1].text(words);
    dialogue[2].show(showMark);
    dialogue->setPos(at);
}

void TutorialLayer::SetSpaceFor(View widget, eng::Point margin) const {
    const eng::Size size = widget->size();
    // worldPos is where the anchor lies, so the anchor's share of the size is taken off to reach
    // the corner. A negative margin widens the gap before the widget, a positive one behind it:
    // for a widget from 400 to 600, -30 gives 370 to 600 and 30 gives 400 to 630.
    const eng::Point corner =
        widget->worldPos() - eng::Point{widget->anchor().x * size.w, widget->anchor().y * size.h};
    UI_NewGuide::layRound(shades, {corner.x + std::min(margin.x, 0.f), corner.y + std::min(margin.y, 0.f),
                                   size.w + std::abs(margin.x), size.h + std::abs(margin.y)});
}

} // namespace fight
