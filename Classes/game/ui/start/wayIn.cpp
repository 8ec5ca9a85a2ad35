#include "game/ui/start/wayIn.h"

#include "game/data/kinds.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/kit/kit.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/UI_Register.h"

#include <optional>

namespace wayIn {
namespace {

constexpr float Patience = 12; // seconds

std::optional<Answer> awaited;
float waited = 0;

// A line that has swallowed one request isn't given the next.
void hangUp() {
    hub().dodisconnect();
    UI_Mask::getInstance()->hidemask(1);
    say(msg::NoAnswer);
}

void giveUp(Answer answer) {
    switch (answer) {
    case Code: hangUp(); return UI_Register::getInstance()->offerCode();
    case Account:
    case Name: return hangUp(); // the form is still there
    case Servers:
    case Player: hangUp(); return UI_Login::getInstance()->giveButtonsBack();
    case PlayerAfterBattle:
        hub().dodisconnect();
        return ask(msg::AskReconnect, [] {
            hub().DoReconnet(true);
            askAfterBattle();
        });
    case City: // the heartbeat looks after the line by now
        askForCity();
        hub().DoRequestIntel();
    }
}

} // namespace

void await(Answer answer) {
    awaited = answer;
    waited = 0;
}

void stopWaiting() { awaited.reset(); }

void beginAnew() {
    stopWaiting();
    UI_Login::getInstance()->logInPending = false;
    UI_Register::getInstance()->setrequestingflag(false);
}

bool holdsThePlayer() { return (awaited && awaited != City) || UI_Register::getInstance()->isRequesting; }

// The log-in and the token are asked for three times, by screens that then give up themselves.
void run(float dt) {
    if (UI_Login* login = UI_Login::getInstance(); login->logInPending) login->run();
    if (UI_Register* form = UI_Register::getInstance(); form->isRequesting) form->run();
    if (awaited && (waited += dt) > Patience) giveUp(*std::exchange(awaited, {}));
}

void askAfterBattle() {
    hub().DoSetLoginSuccess(true);
    self().addHelpInfo(function::WayIn); // first, so that the answer vouches for it too
    hub().DoRefreshPlayerInfo(then::Nothing);
    await(PlayerAfterBattle);
}

void askForCity() {
    using namespace section;
    refreshCity(CityState | CityOfficers | Armies | CityTimers | WildLands | Troops | Technologies |
                    PlayerTimers,
                then::CityAndAllOfficers);
    await(City);
}

} // namespace wayIn
