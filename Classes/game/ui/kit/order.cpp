/*
 * Sends requests one after another, behind a mask if wanted. An order that finds the connection
 * busy tries again after each pause, with its turn token travelling along in the waiting call.
 * Whether something went out is judged by the connection's counter.
 */
#include "game/ui/kit/order.h"

#include "engine/action/Actions.h"
#include "game/data/vocabulary.h"
#include "game/net/CMainLoop.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/kit/say.h"
#include "game/ui/kit/turn.h"

#include <memory>

static constexpr float Pause = 0.1f;
// Thirty pauses of 0.1 make about three seconds; then send is called even if the connection is
// still busy.
static constexpr int Pauses = 30; // less than the mask's own patience

using Turn = std::shared_ptr<bool>; // goes with its order, also when a restart drops that
static std::weak_ptr<bool> nextTurn;

// True from order() until just before its send is called.
bool orderWaits() { return !nextTurn.expired(); }

static void sendWhenFree(std::function<int()> send, const Turn& turn, int pausesLeft) {
    const bool masked = turn != nullptr;
    UI_Mask* mask = UI_Mask::getInstance();
    if (masked && !mask->isShown()) mask->showbigmask(); // again, when the other order's answer took it down
    if (hub().game && !hub().game->ready && pausesLeft > 0)
        return mask->play(eng::act::after(Pause, [=] { sendWhenFree(send, turn, pausesLeft - 1); }));
    // The next answer is this order's own, so it must no longer count as waiting, or its mask
    // would stay up.
    if (masked) nextTurn.reset();
    const int64_t before = Connection::sent;
    const bool claimed = send(); // some forwarders say so whatever happened
    if (Connection::sent != before) return;
    if (masked) mask->hidemask(1);
    // A send that claims success with the connection free ends quietly, without the adviser.
    if (!claimed || (hub().game && !hub().game->ready))
        sayNoAnswer(hub().game && hub().game->connection && hub().game->connection->hasSentOrder());
}

void order(std::function<int()> send) {
    const auto turn = std::make_shared<bool>();
    nextTurn = turn;
    sendWhenFree(std::move(send), turn, Pauses);
}

// Without a turn the mask is neither shown nor hidden and orderWaits() is untouched; waiting and
// the adviser's message stay the same.
void orderUnmasked(std::function<int()> send) { sendWhenFree(std::move(send), nullptr, Pauses); }

int refreshCity(int sections, int screen) {
    return hub().DoRefreshData(sections, currentCityId(), screen, 0);
}

int refreshPlayer(int screen) { return hub().DoRefreshData(0, 0, screen, self().getPlayerID()); }
