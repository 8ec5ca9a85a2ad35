#include "DesktopHost.h"

#include "engine/core/clock.h"
#include "engine/host/host.h"
#include "game/ui/UI_Setting.h"

#include <SDL_misc.h>
#include <string>
#include <vector>

using Arguments = std::vector<std::string>;

// Nobody takes money here. The order gets a name of its own, and is kept until the server has booked it.
static void pay(const Arguments& arguments) {
    static int made = 0;
    const std::string name = std::to_string(eng::clk::ms()) + "-" + std::to_string(++made);
    UI_Setting::getInstance()->addCheckingOrder(name, arguments[0], "desktop");
    UI_Setting::getInstance()->sendOrders();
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
