#include "AppDelegate.h"
#include "DesktopHost.h"
#include "game/ui/start/UI_Login.h"

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <string>

// The game as a desktop program.

static const char usage[] =
    "qv7 [--server HOST:PORT] [--package DIR] [--writable DIR] [--window WxH] [--headless]\n"
    "  --server HOST:PORT  signs in there and not at the server that the game is shipped with\n"
    "  --package DIR       folder with the game's data\n"
    "  --writable DIR      folder for settings and updates\n"
    "  --window WxH        size of the window\n"
    "  --headless          plays without a window\n";

// False when it isn't HOST:PORT.
static bool signInAt(const std::string& server) {
    const size_t colon = server.rfind(':');
    const int port = colon == std::string::npos ? 0 : atoi(server.c_str() + colon + 1);
    if (colon == 0 || port <= 0 || port > 65535) return false;
    UI_Login::getInstance()->accountServer = {server.substr(0, colon), port};
    return true;
}

int main(int count, char** words) {
    for (int i = 1; i < count; ++i) {
        if (!strcmp(words[i], "--help")) return fputs(usage, stdout), 0;
        if (!strcmp(words[i], "--server") && (++i == count || !signInAt(words[i])))
            return fprintf(stderr, "--server needs HOST:PORT\n%s", usage), 2;
    }
    offerDesktopHost();
    AppDelegate game;
    return eng::runApp(&game, count, words);
}
