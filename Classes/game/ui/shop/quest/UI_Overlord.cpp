/*
 * Runs a road of missions: it draws a landmark for each, opens the details on a tap and plays the
 * change when a reward is collected. The server's lists go through take(), which boils them down
 * to `completed` and `current`; the road is then drawn anew and the current landmark marked. A
 * collected reward moves `current` on without new lists: the old landmark lights up, its bar
 * fills, and playNormalAnimate() marks the next one. Until then `busy` keeps the details from
 * opening.
 */
#include "game/ui/shop/quest/UI_Overlord.h"

#include "game/ui/GraySprite.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/figures/item.h"
#include "game/ui/kit/kit.h"

#include <algorithm>

using namespace eng::act;

namespace {

constexpr int Last = 14;
enum { Map = 100000, Bars = 7418, Detail = 22222, RewardArea = 4000, Collect = 10 };
// Each with the number of its mission added.
enum { Place = 10000, Landmark = 1000, Bar = 1000 };
// On a landmark.
enum { Frame = 1, Plate, Glow = 50, Chest };

std::string pictureOf(const std::string& name) { return "bawang/" + name + ".png"; }

// Centres the picture on the landmark, or `below` that centre. The tag is how colour() and
// showChest() find a part again, so parts that are to be changed or removed later need one.
template<class Sprite = eng::Sprite>
Sprite* layOn(eng::Node* landmark, const std::string& name, int tag = -1, float below = 0) {
    auto* sprite = eng::make<Sprite>();
    sprite->initWithFile(pictureOf(name));
    sprite->setPos({landmark->size().w / 2, landmark->size().h / 2 - below});
    landmark->addChild(sprite, 0, tag);
    return sprite;
}

// The casts are unchecked: the landmark, its frame and its plate must all be there and be
// GraySprites, as setCompleteProgress() makes them. Call it only after both parts are laid on.
void colour(eng::Node* landmark) {
    for (eng::Node* part : {landmark, landmark->child(Frame), landmark->child(Plate)})
        static_cast<GraySprite*>(part)->setGray(false);
}

void flash(eng::Sprite* light) {
    light->setOpacity(0);
    // Half a second in, one at full light and half a second out make the two seconds that
    // playCompleteAnimate() waits before the bar starts.
    light->play(seq({sineIn(fadeIn(0.5f)), wait(1), sineOut(fadeOut(0.5f))}));
}

} // namespace

void UI_Overlord::initcontrols() {
    for (int mission = 1; mission <= Last; ++mission) {
        const GameOverLord* record = tables().GetGameOverLordByID(mission);
        const View place = ui[Map][Place + mission];
        place[1].text(record ? record->title : " ");
        place.onTap([=, this] { showdetail(mission); });
    }
    const View detail = ui[Detail];
    detail[5000].onTap([=] { detail.hide(); });
    // The number is taken at the tap, so the request still names the same mission if `current`
    // moves on before it is sent.
    detail[RewardArea][Collect].onTap(
        [this] { order([mission = current] { return hub().DoOverlordReward(mission); }); });
}

// It shows with the server's answer.
void UI_Overlord::showmenu() {
    load();
    UI_Commonbg::getInstance()->showmenubg(FrameOverlord);
    hub().DoRefreshOverlord(then::Overlord);
}

void UI_Overlord::closemenu() { unload(); }

// -- What the server says

void UI_Overlord::take(const std::vector<int>& finished, const std::vector<int>& rewarded) {
    completed = finished;
    current = 1;
    // Counts the unbroken run from 1: rewarded 1, 2 and 4 give 3, since 4 never equals `current`.
    // The list must ascend, for a number that comes too early is passed over and not looked at
    // again.
    for (int mission : rewarded) current += mission == current;
}

bool UI_Overlord::rewardWaits() const { return std::ranges::count(completed, current) > 0; }

void UI_Overlord::onRefreshOverlord(const std::vector<int>& finished, const std::vector<int>& rewarded,
                                    int soFar) {
    UI_Mask::getInstance()->hidemask(1);
    take(finished, rewarded);
    progress = soFar;
    // When the screen is gone by the time of the answer, the lists and the progress are still
    // taken, and just the drawing is left out.
    if (!ui.show()) return;
    setCompleteProgress();
    playNormalAnimate(current);
}

void UI_Overlord::onRefreshOverlordRemind(const std::vector<int>& finished,
                                          const std::vector<int>& rewarded) {
    take(finished, rewarded);
    if (rewardWaits())
        UI_Remind::getInstance()->showremindbytype(badge::Overlord,
                                                   HUD::getInstance()->control(HUD::Overlord));
}

void UI_Overlord::onRewardOverlord() {
    UI_Mask::getInstance()->hidemask(1);
    ui[Detail].hide();
    // Must come before `current` moves on, as showChest() looks for the landmark of `current`.
    showChest(false);
    // The animation gets the mission just collected, while `current` is already the next one
    // inside the call and for rewardWaits() below.
    playCompleteAnimate(current++);
    if (!rewardWaits()) UI_Remind::getInstance()->hideremindbytype(badge::Overlord);
}

void UI_Overlord::showdetail(int mission) {
    if (busy) return;
    const GameOverLord* known = tables().GetGameOverLordByID(mission);
    const GameOverLord record = known ? *known : GameOverLord();
    const View detail = ui[Detail].show(), area = detail[RewardArea];
    UI_Commonbg::show3rdmenubg(detail);
    detail[1000].text(record.title);
    // Missions are completed in order, so the one under way follows the completed ones: with five
    // done, only the sixth shows its share.
    const bool underWay = progress != Untold && mission == std::ssize(completed) + 1;
    detail[2000].text(sideText(record.target) +
                      (underWay ? " (" + shareText(progress, record.conditionnum) + ")" : ""));
    showLongText(detail[2669], detail[2669][3000], record.description);
    area[20].show(mission < current);
    area[Collect].show(mission == current && rewardWaits());

    const auto rewards = record.rewards();
    // Runs until the layout has no further slot. Slots without a reward are hidden, so none keeps
    // the picture of the mission opened before; rewards beyond the last slot aren't drawn.
    for (size_t i = 0; const View slot = area.optional(30 + int(i)); ++i) {
        if (!slot.show(i < rewards.size()).shown()) continue;
        showItem({.picture = slot}, rewards[i].first);
        slot[1].text("x" + std::to_string(rewards[i].second));
    }
}

// -- The road

eng::Node* UI_Overlord::landmark(int mission) const {
    return ui ? ui[Map]->skin()->child(Landmark + mission) : nullptr;
}

void UI_Overlord::setCompleteProgress() {
    for (int mission = 1; mission <= Last; ++mission) {
        // Every answer from the server draws the road again, so the old landmark goes first, and
        // its frame, plate, chest and marker with it. Otherwise they would pile up under the same
        // tag.
        if (eng::Node* old = landmark(mission)) old->detach();
        GraySprite* sprite = GraySprite::create(pictureOf("mission_" + std::to_string(mission)));
        // Without its picture a mission gets no landmark. landmark() then gives null, which the
        // animations check for.
        if (!sprite) continue;
        const View place = ui[Map][Place + mission];
        sprite->setPos(place->pos());
        sprite->setScale(place->scaleX());
        ui[Map]->skin()->addChild(sprite, -1, Landmark + mission);
        layOn<GraySprite>(sprite, mission == Last ? "kuang_14" : "kuang_normal", Frame);
        layOn<GraySprite>(sprite, "word_bg", Plate, 90)->setZ(1);
        if (mission < current) colour(sprite);
        ui[Bars].optional(Bar + mission).percent(mission < current ? 100 : 0);
    }
}

void UI_Overlord::showChest(bool shown) {
    eng::Node* sprite = landmark(current);
    if (!sprite) return;
    // Both are taken off whichever way the call goes, so showing the chest twice doesn't lay a
    // second one over the first.
    for (int tag : {Glow, Chest})
        if (eng::Node* old = sprite->child(tag)) old->detach();
    if (!shown) return;
    layOn(sprite, "baoxiang_bg", Glow)->play(forever(seq({fadeOut(1), fadeIn(1)})));
    layOn(sprite, "baoxiang", Chest);
}

void UI_Overlord::playNormalAnimate(int mission) {
    // Cleared before the landmark is looked up: after the last mission `current` is 15, which has
    // no landmark, and the return below would leave the details locked.
    busy = false;
    stopNormalAnimate();
    showChest(rewardWaits());
    eng::Node* sprite = landmark(mission);
    if (!sprite) return;
    marker = layOn(sprite, mission == Last ? "mission_now_14" : "mission_now");
    marker->setOpacity(0);
    // Two actions run side by side: the turning never ends, so a fade placed after it in a
    // sequence would never start.
    marker->play(forever(rotateBy(5, 360)));
    marker->play(sineIn(fadeIn(2)));
}

void UI_Overlord::stopNormalAnimate() {
    if (marker) marker->detach();
}

// It lights up for two seconds, and the road to the next one fills in three.
void UI_Overlord::playCompleteAnimate(int mission) {
    stopNormalAnimate();
    eng::Node* sprite = landmark(mission);
    // Leaves before `busy` is set, because the timer that clears it again is started further down.
    if (!sprite) return;
    busy = true;
    colour(sprite);
    const std::string tint = mission == Last ? "_blue" : "";
    flash(layOn(sprite, "guang1" + tint));
    eng::Sprite* rays = layOn(sprite, "guang2" + tint);
    flash(rays);
    rays->play(forever(rotateBy(3, 360)));
    later(2, [=, this] { startLoadingbarAnimate(mission); });
    // The two seconds of light and three of the bar make five. The last mission has no road after
    // it and waits for the light alone. `current` is read when the timer fires, not now.
    later(mission == Last ? 2 : 5, [this] { playNormalAnimate(current); });
}

void UI_Overlord::startLoadingbarAnimate(int mission) {
    const View bar = ui[Bars].optional(Bar + mission);
    const auto grow = [bar] { bar.percent(bar.as<eng::LoadingBar>()->percent() + 1); };
    // A hundred steps of one percent, 0.03 seconds apart, take three seconds. They add to what the
    // bar shows, so it has to start at 0, as setCompleteProgress() leaves it for a mission not yet
    // collected.
    bar->play(times(100, after(0.03f, grow)));
}
