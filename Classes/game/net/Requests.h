#pragma once

#include "game/net/BaseCommand.h"
#include "game/net/LoginPresenter.h"

#include <boost/make_shared.hpp>

// How a request is written: a class whose constructor is its body, and the function that sends it through
// its gate.

// What must hold before a request goes out. OneAtATime clears the ready flag even when it then refuses: the
// next heartbeat's answer sets it again.
enum class LoginPresenter::Gate {
    LoggedIn,
    Connected,
    OneAtATime,          // ready, then LoggedIn
    OneAtATimeMasked,    // the same, showing the blocking mask when not ready
    OneAtATimeConnected, // ready, then Connected
    AccountServer,       // connects to it when there is no connection
};

template<class Command, class... Arguments>
int LoginPresenter::Request(Gate gate, const Arguments&... arguments) {
    return Send(gate, boost::make_shared<Command>(arguments...));
}
