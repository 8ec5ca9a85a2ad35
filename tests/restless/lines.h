#pragma once

#include "game/fight/FightPresenter.h"
#include "game/net/CMainLoop.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/group/chat/ChatPresenter.h"
#include "support/Tour.h"

// The clients of game, fight and chat server.
void forEachPresenter(const auto& call) {
    if (const auto game = hub().game) call(*game);
    if (const auto fight = hub().fight) call(*fight);
    if (const auto chat = hub().chat) call(*chat);
}

// Stops the server, and waits for the threads that notice it. Answers its port.
inline uint16_t cutTheLines(Tour& tour) {
    const uint16_t port = tour.server.port();
    tour.server.stop();
    forEachPresenter([](auto& presenter) {
        for (auto line = presenter.connection; line && line->IsUsable(); line = presenter.connection) {
            if (!line->IsConnected()) line->GetResponse(); // just opened: no frame has taken it over yet
            std::this_thread::yield();
        }
    });
    return port;
}
