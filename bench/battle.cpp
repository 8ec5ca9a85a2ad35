/*
 * Times a frame of a full battle with shots in flight against SDL drawing the same pictures. The
 * battle is played up to a moment when shots are in the air; then the tree of nodes is walked once
 * and each visible sprite noted with its picture and place. From there on the time stands still,
 * so both sides draw the same scene in every turn.
 */
#include "bench/Bench.h"
#include "bench/Peer.h"
#include "game/fight/scene/Weapon.h"
#include "support/BattlePlayer.h"

using namespace fight;

namespace {

struct Shown {
    SDL_Texture* picture;
    eng::Rect part, place; // y from above, as the peer counts
};

// All pictures that can be seen, in the order of their drawing. The peer is spared the texts.
class Pictures {
public:
    Pictures(Peer& peer, const eng::Node* root) : peer(peer) {
        // Sprites that aren't a Picture can't tell their file, so the files they draw from are
        // made known here, before collect() meets them.
        for (const char* file : {"background/bg.png", "background/sea.png", "fight_animation0.png"})
            know(file);
        for (const char sign : std::string("-0123456789")) know(std::string("numbers/r") + sign + ".png");
        // Kinds 30100 to 31300, in steps of 100.
        for (int kind = 301; kind <= 313; ++kind) know(weaponOf(kind * 100)->picture());
        collect(root);
    }

    std::vector<Shown> shown;
    int shots = 0;

private:
    void know(const std::string& file) {
        // The key is the engine's own texture, the one thing a sprite surely has; each file is
        // loaded for the peer once.
        if (SDL_Texture*& theirs = known[eng::textures::get(file)]; !theirs) theirs = peer.picture(file);
    }
    void add(const eng::Sprite* sprite) {
        if (!sprite || !sprite->texture()) return;
        if (auto* picture = dynamic_cast<const eng::Picture*>(sprite)) know(picture->file());
        // The upright box around the sprite: a turned one is drawn by the peer unturned, over the
        // whole box.
        const eng::Rect box = sprite->worldTransform().box({0, 0, sprite->size().w, sprite->size().h});
        // at() throws for a texture that nobody made known; its file then belongs in the
        // constructor's list. The y is turned over: a box at 100 with height 80 lands at 1080 -
        // 100 - 80 = 900.
        shown.push_back({known.at(sprite->texture()),
                         sprite->textureRect(),
                         {box.x, 1080 - box.y - box.h, box.w, box.h}});
        // A sprite that is turned counts as a shot; main() uses the count only to see that there
        // are some.
        shots += sprite->rotation() != 0;
    }
    // Follows the engine's order: children with negative z, then the node itself, then the others.
    // A hidden or fully transparent node takes its whole subtree with it.
    void collect(const eng::Node* node) {
        if (!node->drawn() || !node->opacity()) return;
        const auto* widget = dynamic_cast<const eng::Widget*>(node);
        for (const eng::Node* child : node->drawingOrder())
            if (child->z() < 0) collect(child);
        // A widget's picture hangs in its skin, which is a tree of its own.
        widget ? collect(widget->skin()) : add(dynamic_cast<const eng::Sprite*>(node));
        if (dynamic_cast<const eng::ScrollView*>(node)) return; // the trails are mostly cut away
        for (const eng::Node* child : node->drawingOrder())
            if (child->z() >= 0) collect(child);
    }

    Peer& peer;
    std::map<const eng::Texture*, SDL_Texture*> known;
};

// All have come within range, and each fires at the one opposite.
Turninfo volley(const BattleLine& line) {
    Turninfo turn;
    for (int slot = 0; slot < FieldSlots; ++slot)
        turn.actions.push_back(
            {slot, (attacks(slot) ? 1 : -1) * line.distance / 4, (slot + SideSlots) % FieldSlots, 12});
    // These slots stay where they are and aim at the field slot with the same place in the count.
    for (int slot = FieldSlots; slot < LineSlots; ++slot)
        turn.actions.push_back({slot, 0, slot - FieldSlots, 12});
    return turn;
}

} // namespace

int main() {
    Tour tour({});
    tour.enterGame();
    BattlePlayer player(tour);
    player.enter(player.besiege(BattlePlayer::fullSiege()));
    Turninfo turn = volley(player.battle().line);
    player.battle().SetAction(&turn);
    // Long enough for shots to have left and short enough that some still fly; the check below
    // fails the run if none do.
    tour.run(2.1);

    tour.rig->drawAll();
    Peer peer;
    const Pictures pictures(peer, tour.at("ui_combat_field"));
    if (tour.faults() || !pictures.shots) return std::puts("no shots are in the air"), 1;
    return bench::run({
        {"a battle of 33 slots, shots in the air / SDL's renderer", 0.8,
         [&] {
             tour.rig->step(1, 0); // the time stands
             // Waits for the drawing to end, as the peer's frame does, so that both times cover
             // the same.
             glFinish();
         },
         [&] {
             peer.frame([&] {
                 for (const Shown& each : pictures.shown) peer.copy(each.picture, each.part, each.place);
             });
         }},
    });
}
