/*
 * Plays the introduction for a new player: the story, the choice of a side, the name and the talks
 * before the first battle. Most steps start the next by timer or tap, while playNextTalk() moves
 * on by the counter act. side and nick are chosen in act 2 and used by the request for the new
 * player, the talks and the battle. The server's answers come in through checkNameCallback() and
 * newUserCallback(), which leads to act 3.
 */
#include "game/ui/start/UI_NewUser.h"

#include "game/fight/Local_Fight_Center.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/kit.h"
#include "game/ui/kit/sidePicture.h"
#include "game/ui/start/wayIn.h"

using namespace eng::act;

namespace {

constexpr int NameInput = 0;     // kind of typed text
constexpr float OffStage = 2200; // where the scene's pieces come from: left of it and right of it
constexpr eng::Point CardPlace{960, 1080}, CardAbove{960, 2160};
const char* const SidePictures[] = {"newuser/alside.png", "newuser/axside.png"};
const char* const ChosenPictures[] = {"newuser/alside2.png", "newuser/axside2.png"};

// -1 for the Allies, who stand at the left, 1 for the Axis.
float direction(int i) { return i == 0 ? -1 : 1; }

void moveIn(View node, float wait, float seconds, eng::Point to) {
    // The lambda copies its values, as it runs after this function has returned. The move is built
    // when the wait is over.
    node->play(after(wait, [=] { node->play(sineOut(moveTo(seconds, to))); }));
}

} // namespace

void UI_NewUser::initcontrols() {
    story = ui[5220];
    scene = ui[5231];
    // One row for each side: figure, speech, and the half of the screen to tap.
    constexpr int tags[][3] = {{5232, 5234, 5247}, {5252, 5254, 5248}};
    for (int i : {0, 1}) {
        figures[i] = scene[tags[i][0]];
        speeches[i] = scene[tags[i][1]];
        sides[i] = scene[tags[i][2]];
        // Sides are numbered 1 and 2, the arrays from 0; hence i + 1 here and side - 1 in
        // chooseSide().
        sides[i].onTap([=, this] { chooseSide(i + 1); });
        for (const char* line : {"1/5271", "2/5271", "3/5271", "4/5271"}) sides[i][line]->setSize({420, 70});
    }
    sideQuestion = scene[5253];
    sideQuestion[5301].onTap([this] { confirmSide(); });
    sideQuestion[5302].onTap([this] { cancelSide(); });

    namePanel = scene[4500];
    nameCard = namePanel[4649];
    nameBox = TextBox(nameCard["4744/4707"], UI_NewUser_Delegate::getInstance(), {310, 60}).atMost(30);
    nameCard[4745].onTap([this] { confirmName(); });
    // The first talk is the soldier's, and playNextTalk() answers 1 with the entry of the
    // visitors.
    act = 1;
}

void UI_NewUser::closemenu() {
    unload();
    isIdle = true;
    playing = false;
}

// -- Act 1: the story so far, told in nine lines

void UI_NewUser::playnewuser() {
    wayIn::stopWaiting();
    // playing keeps a second call from starting the story over while it runs; closemenu() and
    // fightEnd() clear it.
    if (playing || !show()) return;
    playing = true;
    isIdle = false;
    scene.hide();
    story.show();
    story->setOpacity(0);
    story->play(fadeIn(1.5f));

    static constexpr struct {
        float in, out;
    } times[] = {{3.3f, 11.9f},  {5.1f, 11.9f},  {6.9f, 11.9f},  {12.7f, 17.5f}, {14.5f, 17.5f},
                 {19.3f, 29.7f}, {21.1f, 29.7f}, {22.9f, 29.7f}, {24.7f, 29.7f}};
    int tag = 1;
    for (const auto& [in, out] : times) {
        const View line = story[tag++];
        line->setOpacity(0);
        // The first line starts at 3.3 seconds, is full at 4.1, waits 7.8 more and fades from 11.9
        // to 12.4, just before the fourth comes at 12.7. The entries of times belong to the tags 1
        // to 9 in order.
        line->play(seq({wait(in), fadeIn(0.8f), wait(out - in - 0.8f), fadeOut(0.5f)}));
    }
    // The last lines are gone at 30.2 seconds, one second earlier.
    later(31.2f, [this] { playact2(); });
}

// -- Act 2: a soldier announces two visitors, who ask the player to join them

void UI_NewUser::playact2() {
    story->play(fadeOut(1.5f));
    later(1, [this] { act2callback1(); });
    scene.show();
    sideQuestion.hide();
    namePanel.hide();
    for (int i : {0, 1}) {
        // Side 0 waits at x -2200 and y 250, side 1 at x 2200 and y -250. act2callback2() and
        // showSides() work out the same y, so a change has to be made in all three.
        const float x = direction(i) * OffStage, y = -direction(i) * 250;
        figures[i]->setPos({x, y});
        speeches[i]->setPos({x, y - 10});
        speeches[i][5244]->setOpacity(0);
        sides[i]->setPos({x, 0});
        for (const View& part : {figures[i], speeches[i], sides[i]}) part.show();
    }
}

void UI_NewUser::act2callback1() { talk("soldiertalk", text("newuser", "soldier"), "newuser/soldier.png"); }

void UI_NewUser::act2callback2() {
    for (int i : {0, 1}) {
        // The second visitor follows 3.5 seconds after the first: his figure starts at 4.5, his
        // speech at 5 and its child 5244 at 6. All is still by 6.2, before the tap is allowed at
        // 8.
        const float y = -direction(i) * 250, later = i * 3.5f;
        moveIn(figures[i], 1 + later, 0.7f, {0, y});
        moveIn(speeches[i], 1.5f + later, 0.7f, {direction(i) * 132, y - 10});
        speeches[i][5244]->play(seq({wait(2.5f + later), fadeIn(0.2f)}));
    }
    later(8, [this] { act2callback3(); });
}

void UI_NewUser::act2callback3() {
    scene.onTap([this] { showSides(); });
    scene["#next"].show();
    story.hide();
}

void UI_NewUser::showSides() {
    // Off at once, so that a second tap can't start the moves again.
    scene->setTouch(false);
    scene["#next"].hide();
    for (int i : {0, 1}) {
        const float x = direction(i) * OffStage, y = -direction(i) * 250;
        figures[i]->play(sineIn(moveTo(0.7f, {x, y})));
        speeches[i]->play(sineIn(moveTo(0.7f, {x, y - 10})));
        sides[i]->play(seq({wait(1.5f), sineIn(moveTo(0.5f, {direction(i) * 960, 0}))}));
    }
    // The halves wait 1.5 seconds and move for 0.5, so the sparks come as they meet.
    later(2, [this] { playCloseGateEffect(); });
}

void UI_NewUser::playCloseGateEffect() {
    auto* sparks = eng::make<eng::Particles>("effect/closegate.plist");
    if (!sparks) return;
    sparks->setPos({960, 561.6f});
    // A child of the left half, so the sparks leave with it in confirmSide().
    sides[0]->skin()->addChild(sparks, 10000);
}

void UI_NewUser::chooseSide(int chosen) {
    side = chosen;
    // Neither half can be tapped while the question is open; cancelSide() undoes this and the
    // picture.
    for (const View& button : sides) button->setTouch(false);
    sides[side - 1].picture(ChosenPictures[side - 1]);
    sideQuestion.show()["#question"].text(text("newuser", side == 2 ? "join2" : "join1"));
}

void UI_NewUser::cancelSide() {
    sideQuestion.hide();
    for (int i : {0, 1}) {
        sides[i]->setTouch(true);
        sides[i].picture(SidePictures[i]);
    }
}

void UI_NewUser::confirmSide() {
    sideQuestion.hide();
    self().setPlayerFaction(side);
    // The halves wait 0.5 seconds and move for 0.8, so playSetName() at 1.3 finds the stage open.
    // The name panel is shown beforehand and comes into view behind them.
    for (int i : {0, 1}) moveIn(sides[i], 0.5f, 0.8f, {direction(i) * OffStage, 0});
    later(1.3f, [this] { playSetName(); });
    namePanel.show();
    // The layout's own pictures serve side 1.
    if (side == 2) {
        namePanel.picture("select_axis_bg.png");
        nameCard.picture("select_axis.png");
    }
    nameCard->setPos(CardAbove);
}

// -- The player's name

void UI_NewUser::playSetName() {
    namePanel[501].show();
    nameCard->play(seq({wait(0.3f), sineIn(moveTo(0.5f, CardPlace)),
                        call([this] { nameBox.as<eng::EditBox>()->OpenKeyBoard(); })}));
}

void UI_NewUser::confirmName() {
    // Kept in the object, as checkNameCallback() sends it with the request and talk() puts it into
    // the texts.
    nick = nameBox.typed();
    if (!CommmonOp::checkInputValidity(nick, NameInput, 6)) return say(msg::BadName);
    UI_Mask::getInstance()->showbigmask();
    wayIn::await(wayIn::Name);
    // Until he has a name, no heartbeat keeps his line open.
    if (!hub().DoCheckUsername(nick) && hub().DoReconnet(true)) hub().DoCheckUsername(nick);
}

void UI_NewUser::checkNameCallback(bool taken) {
    if (self().getPlayerID()) return; // an earlier try has made him after all
    if (!taken) {
        // Mask and waiting stay until newUserCallback() hears how this went.
        hub().DoNewUser(nick, side, 0);
        return;
    }
    wayIn::stopWaiting();
    // The card is still in place, so the player can type another name.
    UI_Mask::getInstance()->hidemask(1);
    say(msg::NameTaken);
}

void UI_NewUser::newUserCallback(bool success) {
    wayIn::stopWaiting();
    UI_Mask::getInstance()->hidemask(1);
    if (!success) return say(msg::BadName);
    // Act 3 begins when the card has left the screen.
    nameCard->play(seq({wait(0.3f), sineOut(moveTo(0.5f, CardAbove)), call([this] { playact3(); })}));
}

// -- Act 3: general and adviser, then the first battle

void UI_NewUser::playact3() {
    wayIn::stopWaiting();
    if (!show()) return;
    isIdle = false;
    scene.show();
    for (const View& part : {story, namePanel, sideQuestion}) part.hide();
    // With a fresh layout nothing from act 2 has been hidden yet, so every piece is put away here.
    for (int i : {0, 1})
        for (const View& part : {figures[i], speeches[i], sides[i]}) part.hide();
    // Set outright, because a fresh layout starts with act at 1 and the next talk must be the
    // adviser's.
    act = 2;
    generalTalks("officertalk1");
}

void UI_NewUser::playNextTalk() {
    // Each call uses up one number: 1 brings the visitors, 2 to 4 the talks after the general's
    // first, and 5 the battle. Higher numbers do nothing.
    switch (act++) {
    case 1: return act2callback2();
    case 2: return adviserTalks("advisertalk1");
    case 3: return generalTalks("officertalk2");
    case 4: return later(1.5f, [this] { act3Callback1(); });
    case 5: return playFight();
    }
}

void UI_NewUser::act3Callback1() { adviserTalks("advisertalk2"); }

void UI_NewUser::talk(const char* key, const std::string& speaker, const std::string& portrait) {
    std::string words = text("newuser", key);
    // Each & stands for the player's name. The search goes on behind the inserted name, so a name
    // with an & in it can't make the loop endless.
    for (size_t at = 0; (at = words.find('&', at)) != std::string::npos; at += nick.size())
        words.replace(at, 1, nick);
    UI_Warning::getInstance()->showMessageBox(msg::IntroductionTalk, Information, words, speaker, portrait);
}

void UI_NewUser::generalTalks(const char* key) {
    talk(key, text("newuser", side == 2 ? "general2" : "general1"), sidePicture("newuser/battleofficer"));
}

void UI_NewUser::adviserTalks(const char* key) {
    talk(key, text("quest", "adviser"), sidePicture("background/adviser"));
}

void UI_NewUser::playFight() {
    Local_Side_Data own, enemy;
    // The side's number completes the unit id: for side 1 the player gets 30201 and 30801, the
    // enemy 30102 and 30402.
    own.add(30200 + side, 300);
    own.add(30800 + side, 300);
    const int otherSide = side == 1 ? 2 : 1;
    enemy.add(30100 + otherSide, 300);
    enemy.add(30400 + otherSide, 200);
    Local_Fight_Center* fight = Local_Fight_Center::getInstance();
    fight->setSides(own, enemy);
    fight->initiallocalfight(Local_Fight_Type::Attack, Local_Fight_Initial_Type::FirstBattle);
}

void UI_NewUser::fightEnd() {
    // Without the layout there is no introduction to end, so nothing is asked or unloaded.
    if (!ui) return;
    wayIn::askAfterBattle();
    unload();
    eng::textures::dropUnused();
    playing = false;
}
