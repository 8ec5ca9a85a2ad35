/*
 * Plays the briefing on a fixed timetable: playBriefing starts the animations together, and their
 * delays, counted from that moment, put them in order. The topic and the arrows also work out when
 * they end, and from that schedule the completion panel of a story or the target of a battle. Map,
 * arrows and target hang on one scene node, which playBriefing has to add before anything asks
 * scene() for it. The helpers at the top turn the tables' lengths into screen units.
 */
#include "game/fight/campaign/UI_Battle.h"

#include "game/fight/campaign/progress.h"
#include "game/fight/campaign/typewriter.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/steps.h"

#include <cmath>

// The briefing as it plays by itself: bars, map, words, arrows, and at last the target.

using namespace eng::act;

namespace {

constexpr int SceneTag = 77;
constexpr float HeadingsAt = 2.5f, HeadingSpacing = 0.08f, ActionAt = 4; // seconds

// The tables measure on a sheet of 2048 x 1536, which stands in the middle of the screen.
constexpr float SheetScale = 1.42f, SheetLeft = 240;
constexpr eng::Point Middle{960, 540};

// Whole units only: 1000 on the sheet gives 704.
float onScreen(int length) { return std::trunc(float(length) / SheetScale); }

// A mask is as large as the screen, where the table thinks of one as large as the sheet.
float maskTravel(int travel, int halfSheet, float halfScreen) {
    // Zero means no movement on this axis, so half a screen must not be added to it.
    if (travel == 0) return 0;
    const int way = travel < 0 ? -1 : 1;
    // Replaces half a sheet by half a screen in the direction of travel. A travel of 1500 with
    // halves of 1024 and 960 gives (1500 - 1024) / 1.42 + 960, cut to 1295; -1500 gives -1295.
    return std::trunc(float(travel - way * halfSheet) / SheetScale + float(way) * halfScreen);
}

// The length with the sign opposite to the travel, for the way back.
float against(float travel, float length) { return travel == 0 ? 0 : travel < 0 ? length : -length; }

void fadeInAfter(eng::Node* node, float delay, float seconds) {
    // Hidden at once, or the node would be seen during the wait.
    node->setOpacity(0);
    node->play(seq({wait(delay), fadeIn(seconds)}));
}

std::string sheetOf(int battle, const char* ending) {
    return "level/level" + std::to_string(battle) + ending;
}

} // namespace

eng::Node* UI_Battle::scene() const { return ui->skin()->child(SceneTag); }

void UI_Battle::playBriefing(const GameBattle& battle) {
    // Order -1 puts the scene behind the layout's widgets.
    ui->skin()->addChild(eng::make<eng::Node>(), -1, SceneTag);
    for (int bar : {2, 3}) ui[Cover][bar]->play(sineOut(scaleTo(1.5f, 1, 65)));
    // The division drops the last two digits: battle 1203 shows level/12.png.
    const View theatre = ui[Cover][4861].picture("level/" + std::to_string(battleId / 100) + ".png");
    fadeInAfter(theatre.widget(), 1.5f, 1);

    BattleLogoAnimate(battle);
    BattleTimeAnimate(battle);
    FightNameAnimate(battle);
    FightTargetAnimate(battle);
    BattleTopicAnimate(battle, ActionAt);
    BattleArrowAnimate(ActionAt);
    BattleMapAnimate();
}

void UI_Battle::BattleMapAnimate() {
    auto* map = eng::make<eng::Sprite>(sheetOf(battleId, ".png"));
    map->setPos(Middle);
    scene()->addChild(map, -1);
}

// A shine passes over it, within its outline.
void UI_Battle::BattleLogoAnimate(const GameBattle& battle) {
    const std::string picture = battle.camp == 1 ? "level/allies.png" : "level/axis.png";
    // The same picture twice: one copy is seen, the other cuts the shine to its shape.
    auto *logo = eng::make<eng::Sprite>(picture), *outline = eng::make<eng::Sprite>(picture);
    for (eng::Sprite* sprite : {logo, outline}) sprite->setScale(0.3f);
    auto* shine = eng::make<eng::Sprite>("level/spark.png");
    // Starts a full logo width to the left and later crosses to a full width on the right, so it
    // is centred on the logo only in passing.
    shine->setPos({-logo->size().w, 0});
    auto* mask = eng::make<eng::ClipNode>(outline);
    mask->setThreshold(0.05f);
    mask->setPos({Middle.x, 1015});
    mask->addChild(logo, 1);
    mask->addChild(shine, 2);
    ui->skin()->addChild(mask, 10);
    fadeInAfter(logo, 1, 1);
    shine->play(seq({wait(2), moveTo(1, {logo->size().w, 0})}));
}

// -- Words

void UI_Battle::BattleNameAnimate() {
    if (battle()) typewriter::play(ui[Cover][4], typewriter::line(battle()->name, 1.5f, 0.1f));
}

void UI_Battle::BattleTimeAnimate(const GameBattle& battle) {
    typewriter::play(ui[Cover][10], typewriter::line(battle.time, HeadingsAt, HeadingSpacing));
}

void UI_Battle::FightNameAnimate(const GameBattle& battle) {
    typewriter::play(ui[Cover][12], typewriter::line(battle.subname, HeadingsAt, HeadingSpacing));
}

void UI_Battle::FightTargetAnimate(const GameBattle& battle) {
    if (battle.hasTarget())
        typewriter::play(ui[Cover][14], typewriter::line(battle.target, HeadingsAt, HeadingSpacing));
}

void UI_Battle::BattleTopicAnimate(const GameBattle& battle, float start) {
    const auto strokes = typewriter::pages(battle.topic, start + 1.5f, 0.12f);
    typewriter::play(ui[Cover][5], strokes);
    // The panel comes two seconds after the last stroke. back() needs at least one stroke, so a
    // story must have a topic.
    if (battle.isStory()) later(strokes.back().time + 2, [this] { showBattleComplete(); });
}

// -- Arrows and target

void UI_Battle::BattleArrowAnimate(float start) {
    float end = 0;
    // The ids must run from 1 without a gap, as the first missing one ends the search for all
    // battles.
    for (int id = 1; const GameBattleArrow* arrow = tables().GetGameBattleArrowByID(id); ++id) {
        if (arrow->battleid != battleId) continue;
        drawArrow(*arrow, start);
        // Start 4, delay 1 and movedelay 2 bring the target at 8 seconds. The last matching arrow
        // in the table sets the time.
        end = start + arrow->delay + arrow->movedelay + 1;
    }
    later(end, [this] { showTarget(); });
}

// A part of the battle's picture of arrows, seen through a mask that moves over it or off it.
void UI_Battle::drawArrow(const GameBattleArrow& arrow, float start) {
    // The sheet shrinks to about 1442 x 1082, which fills the height and leaves some 240 on either
    // side; so only x is shifted.
    const float x = onScreen(arrow.x) + SheetLeft, y = onScreen(arrow.y);
    const float width = onScreen(arrow.width), height = onScreen(arrow.height);
    const eng::Point travel{maskTravel(arrow.stencilX, 1024, Middle.x),
                            maskTravel(arrow.stencilY, 768, Middle.y)};

    auto* picture = eng::make<eng::Sprite>(sheetOf(battleId, "a.png"));
    // Cut out at the same numbers that place it on the screen, so the picture of arrows is
    // measured in screen units, not in those of the sheet.
    picture->setTexture(picture->texture(), {x, y, width, height});
    auto* stencil = eng::make<eng::Sprite>("level/stencil.png");
    auto* mask = eng::make<eng::ClipNode>(stencil);
    // The table counts y from the top, the scene from the bottom, and the position is the part's
    // centre: y 100 and height 200 give 1080 - 100 - 100 = 880.
    mask->setPos({x + width / 2, 2 * Middle.y - y - height / 2});
    mask->addChild(picture);
    scene()->addChild(mask, 5001);

    eng::Action* pause = wait(start + arrow.delay);
    // With inv 1 the stencil starts out at its travel and comes back by the size of the part: from
    // 1295 with a width of 200 to 1095. Otherwise it starts centred and moves out to the travel,
    // while the picture fades in.
    if (arrow.inv == 1) {
        stencil->setPos(travel);
        stencil->play(
            seq({pause, moveBy(arrow.movedelay, {against(travel.x, width), against(travel.y, height)})}));
    } else {
        fadeInAfter(picture, start, 1);
        stencil->play(seq({pause, moveTo(arrow.movedelay, travel)}));
    }
}

void UI_Battle::showTarget() {
    // The timer runs for stories too, and they have no target to show.
    if (!battle() || battle()->isStory()) return;
    // Used as they are, without the flip of y that drawArrow makes.
    const eng::Point point{float(battle()->coordinater) / SheetScale + SheetLeft,
                           float(battle()->subcoordinater) / SheetScale};
    const View marker = ui[Cover][Target].show();
    marker->setPos(point);
    lesson::pointAt(marker, step::BattleTarget);

    auto* aim = eng::make<eng::Sprite>("level/mzj.png");
    aim->setPos(point);
    scene()->addChild(aim, 6000);
    fadeInAfter(aim, 0, 0.2f);
    aim->play(forever(seq({sineOut(scaleTo(0.3f, 1.2f)), wait(0.5f), sineIn(scaleTo(0.3f, 1))})));

    if (auto* blast = eng::make<eng::Particles>("level/boom.plist")) {
        blast->setPos(point);
        // Kept still until the loop below restarts it, which then happens every 4.5 seconds.
        blast->stopEmission();
        scene()->addChild(blast, 5000);
        const auto resetParticle = [blast] { blast->restart(); };
        blast->play(forever(seq({call(resetParticle), wait(4.5f)})));
    }
}

void UI_Battle::showBattleComplete() {
    const View panel = ui[Cover]["#complete"].show()["#panel"];
    CommmonOp::ShowSmallLayoutCommon(panel);
    CommmonOp::getInstance()->ShowRewardParticle(panel.widget(), panel->size(), {0, panel->size().h}, 1.5f);
    // Here the dialogue starts without a tap, and its end leads to the menu of UI_LeaveNewbie
    // instead of a key point.
    if (campaign::endsFirstChapter(battleId) && self().capitalRegion == 0) beginDialogue();
}
