/*
 * Shows a battle line as figures on the field and buttons in two lists, and plays the actions
 * between them. Load builds the figures once, drawUp then gives the armies rows and pictures, and
 * refresh or play keeps them up to date. The `rows` array ties the two halves together: it leads
 * from a slot to its button and its height on the field, and -1 marks a slot that has neither.
 * Defences have no row; they belong to the wall of the panel and are reached through the same slot
 * numbers.
 */
#include "game/fight/scene/Armies.h"

#include "engine/engine.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/scene/Weapon.h"

#include <cmath>
#include <numbers>

using namespace eng::act;

namespace fight {
namespace {

constexpr int FirstRowZ = 10, ShotZ = 500, FirstImageTag = 300;
constexpr int CargoSign = 30101; // the army that a loaded carrier's button shows

// The angle of atan2 with its sign turned, in degrees: a way of {1, 1} gives -45, a way of {-1, 0}
// gives -180.
float headingOf(eng::Point way) { return float(-std::atan2(way.y, way.x) * 180 / std::numbers::pi); }

} // namespace

void Armies::Load() {
    ArmyImage::InitSprite();
    AnimationLayer = panel.field;
    // Until drawUp has run, `button` answers null for each slot because of this.
    rows.fill(-1);
    for (int slot = 0; slot < FieldSlots; ++slot) {
        images[slot] = ArmyImage(panel.field, attacks(slot));
        images[slot].view->setTag(FirstImageTag + slot);
    }
}

Figure& Armies::figure(int slot) {
    if (isDefence(slot)) return defence(slot);
    return image(slot);
}

CArmyList& Armies::listOf(int slot) {
    if (attacks(slot)) return panel.leftList;
    return panel.rightList;
}

CArmyButton* Armies::button(int slot) {
    // The test for a defence must come first, as `rows` has no entry for the slots of the wall.
    return isDefence(slot) || rows[slot] < 0 ? nullptr : &listOf(slot).buttons[rows[slot]];
}

// Expects a row of 0 or more: -1 would match the first slot without an army.
int Armies::slotOfRow(t_side side, int row) const {
    for (int slot : BattleLine::armiesOf(side))
        if (rows[slot] == row) return slot;
    return NoSlot;
}

// -- Standing

// Each side from the top, and its ships below the last army on land, where the sea begins.
void Armies::layRows(const BattleLine& line) {
    const auto count = [&](t_side side, bool ships) {
        return int(std::ranges::count_if(BattleLine::armiesOf(side), [&](int slot) {
            return line.slots[slot].known() && (line.slots[slot].type == Navy) == ships;
        }));
    };
    // Both sides share one coast, so it has to suit the side with more armies on land and the side
    // with more ships. With 3 on land and 2 ships against 5 and 1, and enough rows, the coast is
    // row 5: the attacker's ships take rows 5 and 6 and leave 3 and 4 empty. The limit of
    // SideSlots less the ships keeps the lowest ship within the list.
    const int ships = std::max(count(t_side::Attacker, true), count(t_side::Defender, true));
    const int coast =
        std::min(std::max(count(t_side::Attacker, false), count(t_side::Defender, false)), SideSlots - ships);
    int end = 0;
    for (t_side side : {t_side::Attacker, t_side::Defender}) {
        // Where that limit has moved the coast up, a side with more armies on land starts its
        // ships below its own last one, so no row is given twice.
        int row = 0, ship = std::max(coast, count(side, false));
        for (int slot : BattleLine::armiesOf(side)) {
            const fightArmyinfo& army = line.slots[slot];
            rows[slot] = !army.known() ? -1 : army.type == Navy ? ship++ : row++;
            end = std::max(end, rows[slot] + 1);
        }
    }
    // Both lists are arranged for the same number of rows, so that a row has its counterpart on
    // the other side.
    for (CArmyList* list : {&listOf(0), &listOf(SideSlots)}) {
        list->CleanButtons();
        list->arrange(end);
    }
    constexpr float Shallows = 62; // from the last army on land to the water
    // Asks for the height of a row, so it comes after the lists are arranged. With a coast of 0
    // there is no army on land above the ships, and the water fills the whole ground.
    if (ships) panel.ground.flood(coast ? panel.leftList.rowY(coast - 1) - Shallows : Ground::Height);
}

void Armies::drawUp(const BattleLine& line, t_side seenFrom) {
    own = seenFrom;
    // First of all, since `button` and the heights below depend on the rows.
    layRows(line);
    const float size = std::min(panel.leftList.spread(), panel.scale.largestFigure());
    panel.scaleMarkers(size);
    for (int slot = 0; slot < FieldSlots; ++slot) {
        const fightArmyinfo& army = line.slots[slot];
        ArmyImage& figure = image(slot);
        // An unknown army has no row, so `button` would answer null in the next line.
        if (!army.known()) continue;
        button(slot)->setArmyInfo(army.army, army.count);
        figure.army = army.army;
        figure.type = army.type;
        figure.weapon = weaponOf(army.army);
        figure.LoadTexture(FightSysUtil::GetArmyImageFileName2(army.army));
        // The scale and the type have to be set before refresh, which places wrecks by them.
        figure.view->setScale(size);
        figure.idle();
        figure.markOwn(sideOf(slot) == own);
        figure.SetImagePos({panel.scale.frontX(army.position, attacks(slot)), listOf(slot).rowY(rows[slot])});
        figure.view->setZ(FirstRowZ + rows[slot]);
    }
    for (int slot = FieldSlots; slot < LineSlots; ++slot) defence(slot).setArmy(line.slots[slot].army);
    // With 0 seconds: the first state is shown without a walk to it.
    refresh(line, 0);
}

void Armies::refresh(const BattleLine& line, float seconds) {
    for (int slot = FieldSlots; slot < LineSlots; ++slot) defence(slot).settle(line.slots[slot].count);
    for (int slot = 0; slot < FieldSlots; ++slot) {
        const fightArmyinfo& army = line.slots[slot];
        CArmyButton* row = button(slot);
        if (!row) continue;
        row->count.set(army.count);
        row->setDropImg(army.carrier ? CargoSign : 0);
        // Just the player's own armies that still stand can be picked.
        row->view->setTouch(army.stands() && sideOf(slot) == own);
        row->view->setOpacity(army.stands() ? 255 : 200);

        ArmyImage& figure = image(slot);
        figure.SetCommandIcon(army.command);
        figure.settle(panel.scale.frontX(army.position, attacks(slot)), army.stands(), seconds);
        // SetDropped plays the take-off, so it is called just for a figure that was on board until
        // now, not on each refresh.
        if (army.carried)
            sideOf(slot) == own ? figure.SetIsCarried() : figure.SetIsCarriedEnemy();
        else if (figure.carried)
            figure.SetDropped();
    }
}

// -- Fighting

void Armies::play(const ReplayArmyAction& action, const BattleLine& line, int position, bool falls) {
    const int slot = action.slot;
    // The test for NoSlot guards the index after it. A target without an army counts as no target.
    const bool aims = action.target != NoSlot && line.slots[action.target].known();
    Role role{.attack = aims, .order = action.damage > 0 ? AttackOrder::Attacked : AttackOrder::None};
    if (isDefence(slot)) {
        if (aims) defence(slot).PlayAnimationCannon(role, middleOf(action.target));
    } else {
        role.move = true;
        role.newX = panel.scale.frontX(position, attacks(slot));
        role.counter = action.counter;
        // Before PlayAnimation, because a figure that is still carried shows neither its move nor
        // its shot.
        if (action.drop) image(slot).SetDropped();
        image(slot).PlayAnimation(role);
    }
    if (!aims) return;
    if (const Weapon* weapon = figure(slot).weapon) {
        // PlayAnimation has already set the figure's new place, so the muzzle is where the army
        // stands after its move. Shooting before it would start the rounds from the old place.
        shoot(*weapon, isDefence(slot) ? defence(slot).muzzle() : image(slot).muzzle(),
              middleOf(action.target));
        figure(action.target).burst(weapon->burst);
    }
    // A target that falls is shown to do so even when the action carries no damage.
    if (action.damage > 0 || falls) hit(action, line.slots[slot].type, falls);
}

void Armies::hit(const ReplayArmyAction& action, int kind, bool falls) {
    const int slot = action.target;
    const Role blow{
        .hitKind = kind, .damage = action.damage, .death = falls, .order = AttackOrder::WasAttacked};
    if (isDefence(slot)) {
        defence(slot).PlayAnimation(blow);
        return defence(slot).setDamage(action.damage, HitTime);
    }
    // A counterblow fills the second set of fields, so its loss appears on a label of its own and
    // both can show at once.
    const Role counterBlow{
        .counterKind = kind, .counterDamage = action.damage, .counterDeath = falls, .order = blow.order};
    image(slot).PlayAnimation(action.counter ? counterBlow : blow);
    // The target has a button here: `play` comes this far just for a known army, and known armies
    // were given rows.
    button(slot)->setDamage(action.damage, HitTime);
}

// The rounds leave one after another, a little apart, and land about the time of the hit.
void Armies::shoot(const Weapon& weapon, eng::Point from, eng::Point to) {
    constexpr float Flight = 0.42f, Pause = 0.06f, Scatter = 14;
    for (int round = 0; round < weapon.rounds; ++round) {
        // The heights repeat in threes: rounds 0, 1 and 2 end 0, 14 and -14 off the target's
        // middle, and round 3 is back at 0.
        const eng::Point way = to - from + eng::Point{0, Scatter * float((round + 1) % 3 - 1)};
        const eng::Point lift{0, 4 * weapon.arc}; // the arc's slope at both ends
        auto* shot = eng::make<eng::Sprite>(weapon.picture());
        shot->setVisible(false);
        shot->setPos(from);
        // A shot to the left is turned by about 180 degrees and would fly upside down without the
        // flip.
        shot->setFlipY(way.x < 0);
        // For a way of {400, 0} and an arc of 50 the lift is 200: the shot leaves at about -27
        // degrees and turns to 27 by the time it lands.
        shot->setRotation(headingOf(way + lift));
        // Hidden until its turn comes, and detached at the end so that spent shots don't pile up
        // on the layer.
        shot->play(seq({wait(FireTime + Pause * float(round)), show(),
                        both({jumpBy(Flight, way, weapon.arc, 1), rotateTo(Flight, headingOf(way - lift))}),
                        call([shot] { shot->detach(); })}));
        AnimationLayer->addChild(shot, ShotZ);
    }
}

// -- Picking

void Armies::preview(int slot, const fightArmyinfo& army, const BattleLine::Room& room) {
    // The room to the left is passed as a negative length, as it lies before the front in that
    // direction.
    panel.ShowDestination(image(slot).front(), -panel.scale.length(room.left), panel.scale.length(room.right),
                          army.command, army.army, attacks(slot));
    panel.ruler.view.show();
    panel.commands.view.show();
    panel.commands.face(attacks(slot));
    previewCommand(slot, army);
}

void Armies::previewCommand(int slot, const fightArmyinfo& army) {
    image(slot).SetCommandIcon(army.command);
    image(slot).hideTrail();
    panel.commands.SetHighLight(panel.commands.buttonOf(army.command));
    // An army on board has its order shown but no destination or range, since it doesn't move by
    // itself.
    if (army.carried) return;
    panel.ShowDestination(army.command, attacks(slot));
    panel.SetRangeLine(army.command, panel.scale.length(army.range), attacks(slot));
}

void Armies::markPicked(int slot) {
    figure(slot).outline(true);
    if (CArmyButton* row = button(slot)) row->view.lit(true);
}

// Goes over all slots, whichever was picked, so it can be called at any time after drawUp.
void Armies::removeOutlines() {
    for (int slot = 0; slot < FieldSlots; ++slot)
        if (CArmyButton* row = button(slot)) row->view.lit(false);
    for (int slot = 0; slot < LineSlots; ++slot) figure(slot).removeOutline();
}

} // namespace fight
