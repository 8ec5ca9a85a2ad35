#include "DesktopHost.h"

#include "engine/host/host.h"
#include "game/net/CMainLoop.h"

#include <SDL_misc.h>
#include <cstdlib>
#include <string>
#include <vector>

using Arguments = std::vector<std::string>;

// The order reads "player|offer|...".
static void pay(const Arguments& arguments) {
    const std::string& order = arguments[0];
    const size_t bar = order.find('|');
    if (bar != std::string::npos) hub().DoBuyMoney("desktop", atoi(order.c_str() + bar + 1), order);
}

static void openPage(const Arguments& arguments) {
    const std::string& address = arguments[0];
    if (address.starts_with("https://") || address.starts_with("http://")) SDL_OpenURL(address.c_str());
}

void offerDesktopHost() {
    eng::host::offer("pay", pay);
    eng::host::offer("openURL", openPage);
    eng::host::offer("addNotify", [](const Arguments&) {});
    eng::host::offer("removeAllNotify", [](const Arguments&) {});
}
