#include "game/ui/kit/order.h"

#include "engine/action/Actions.h"
#include "game/data/vocabulary.h"
#include "game/net/CMainLoop.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/kit/say.h"

static constexpr float Pause = 0.1f;
static constexpr int Pauses = 30; // less than the mask's own patience

static void sendWhenFree(std::function<int()> send, bool masked, int pausesLeft) {
    UI_Mask* mask = UI_Mask::getInstance();
    if (masked && !mask->isShown()) mask->showbigmask(); // again, when the other order's answer took it down
    if (hub().game && !hub().game->ready && pausesLeft > 0)
        return mask->play(eng::act::after(Pause, [=] { sendWhenFree(send, masked, pausesLeft - 1); }));
    const int64_t before = Connection::sent;
    const bool claimed = send(); // some forwarders say so whatever happened
    if (Connection::sent != before) return;
    if (masked) mask->hidemask(1);
    if (!claimed || (hub().game && !hub().game->ready)) say(msg::NoAnswer);
}

void order(std::function<int()> send) { sendWhenFree(std::move(send), true, Pauses); }

void orderUnmasked(std::function<int()> send) { sendWhenFree(std::move(send), false, Pauses); }

int refreshCity(int sections, int screen) {
    return hub().DoRefreshData(sections, currentCityId(), screen, 0);
}

int refreshPlayer(int screen) { return hub().DoRefreshData(0, 0, screen, self().getPlayerID()); }
