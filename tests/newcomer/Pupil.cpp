/*
 * Plays an obedient player by touches alone: a place is found through the tour, touched, and then
 * listen() runs the game until the talk is over. The public touches and wait() all end in
 * listen(), so the next order finds a quiet screen. follow() also demands an arrow in sight before
 * the touch and its absence afterwards. Leaving and waiting move the rig's clock and the server's
 * by the same amount, and the two must stay together. Faults go to tour.fail().
 */
#include "newcomer/Pupil.h"

#include "engine/engine.h"
#include "engine/ui/TouchRouter.h"
#include "game/net/CMainLoop.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/dialogs/UI_Mask.h"

namespace {

const std::string Speech = "ui_guide:4533", Reward = "ui_jiangli:4000/3000",
                  Box = "ui_questwarning:4111/5218/12";

// With onlyDrawn a hidden node cuts off all that lies below it. The nodes above the start are not
// looked at, so follow() checks those itself. Findings are appended, hence the caller clears the
// list before a second search.
void collectArrows(eng::Node* node, bool onlyDrawn, std::vector<eng::Node*>& arrows) {
    if (!node || (onlyDrawn && !node->drawn())) return;
    if (node->name() == "guidearrow") arrows.push_back(node);
    for (eng::Node* child : node->children()) collectArrows(child, onlyDrawn, arrows);
}

} // namespace

void Pupil::listen() {
    constexpr double Step = 0.1, Silence = 0.55, Patience = 20;
    const double begun = tour.rig->time();
    // Whatever is busy moves last to the present, so the silence must be unbroken: with steps of
    // 0.1, about six quiet ones reach 0.55.
    for (double last = begun; tour.rig->time() - last < Silence; tour.run(Step)) {
        if (last - begun > Patience) return tour.fail("the talk never ends");
        const eng::Widget* front =
            eng::widgetAt({960, 540}); // the adviser takes all touches before he speaks
        bool busy = UI_Mask::getInstance()->isShown() ||
                    (front && (front == tour.rig->at("ui_guide") || front == tour.rig->at("ui_guide:5519")));
        const bool asks = tour.shows(Box + "/4816/81"); // the answer is the caller's
        for (const std::string& place : {Speech, Reward, Box}) {
            // A box that asks for an answer does not count as busy. listen() can therefore return
            // while it is open, and the caller then uses answerBox().
            if (!tour.shows(place) || (place == Box && asks)) continue;
            busy = true;
            if (tour.rig->tap(tour.at(place))) break;
        }
        if (busy) last = tour.rig->time();
    }
}

void Pupil::hearOneLine() {
    tour.until([this] { return tour.shows(Speech) || tour.shows(Box); }, "somebody speaks");
    tour.tap(tour.shows(Speech) ? Speech : Box);
    tour.run(1);
}

void Pupil::leaveAndReturn() {
    hub().restartGame(false);
    tour.server.settle(); // it hears the farewell before its clock jumps
    tour.server.pass(away);
    tour.rig->setTime(tour.rig->time() + away);
    tour.takeUp();
    constexpr double LongAbsence = 600;
    // Only a longer absence brings the report: with 0 the work ends here, with 700 the report must
    // open.
    if (away <= LongAbsence) return;
    tour.opens("ui_denglubaogao");
    if (tour.shows(Box)) tour.readBox(); // the general's welcome
    const auto speaksNobody = [this] {
        if (tour.shows(Speech)) tour.fail("a lesson stands over the news");
    };
    speaksNobody();
    tour.closeFrame();
    tour.run(1);
    speaksNobody();
    tour.shot("protection");
    tour.tap("ui_newprotect:30000/5000");
}

void Pupil::tap(const std::string& place) {
    tour.tap(place);
    listen();
}

// The buildings' buttons are folded away, and the column at the side scrolls.
eng::Widget* Pupil::reach(HUD::Control control) {
    const HUD& hud = *HUD::getInstance();
    eng::Widget* button = hud.control(control).widget();
    if (button->parent() == hud.control(HUD::ManagePanel).widget() && !button->parent()->visible())
        tap(HUD::Manage);
    // At most four touches scroll the column, until the button itself is what a touch at its
    // middle would meet.
    for (int step = 0; step < 4 && control > HUD::Mall && eng::widgetAt(middleOf(button)) != button; ++step)
        tap(button->worldPos().y < 540 ? "ui_hud:1002" : "ui_hud:1001");
    return button;
}

void Pupil::tap(HUD::Control control) {
    tour.tap(reach(control), "button " + std::to_string(control));
    listen();
}

void Pupil::follow(const std::string& place) { follow(tour.at(place), place); }

void Pupil::follow(HUD::Control control) { follow(reach(control), "button " + std::to_string(control)); }

void Pupil::follow(eng::Widget* within, const std::string& name) {
    std::vector<eng::Node*> found;
    const auto isInSight = [&] {
        for (eng::Node* above = within; above; above = above->parent())
            if (!above->drawn()) return false;
        collectArrows(within, true, found);
        return !found.empty();
    };
    if (!tour.until(isInSight, "an arrow points at " + name, 2)) return;
    // Held across the touch, because its address is compared again after the game may have dropped
    // the arrow.
    const eng::Ptr<eng::Node> arrow(found.front());
    const eng::Point at = middleOf(arrow->parent()), sign = middleOf(arrow);
    if (sign.x < 0 || sign.x > 1920 || sign.y < 0 || sign.y > 1080)
        tour.fail("off the screen: arrow at " + name);
    tour.shot("arrow");
    tour.rig->tap(eng::inView(at));
    listen();
    found.clear();
    // Hidden arrows count too, so one that is merely covered has not gone.
    collectArrows(eng::Stage::scene(), false, found);
    if (std::ranges::count(found, arrow.get())) tour.fail("the arrow stays at " + name);
}

// A heartbeat that was answered before the jump and heard after it would set the game's clock back.
void Pupil::wait(double seconds) {
    tour.until([] { return !hub().game->unansweredHeartbeats; }, "the heartbeat is answered");
    tour.rig->setTime(tour.rig->time() + seconds);
    tour.server.pass(seconds);
    tour.run(1.1); // the clock ticks once
    listen();
}

int Pupil::arrows() const {
    std::vector<eng::Node*> found;
    collectArrows(eng::Stage::scene(), false, found);
    return int(found.size());
}
