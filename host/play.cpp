/*
 * Checks the words of the command line one by one, and makes the AppDelegate only when all of them
 * pass. The server to sign in at is set during that walk; the other values are at most checked for
 * their form and go on to eng::runApp with the words as they came.
 */
#include "play.h"

#include "AppDelegate.h"
#include "game/ui/start/UI_Login.h"

#include <cstdio>
#include <cstdlib>
#include <set>
#include <string>

static const char usage[] =
    "qv7 [--server HOST:PORT] [--package DIR] [--writable DIR] [--window WxH] [--headless]\n"
    "  --server HOST:PORT  signs in there and not at the server that the game is shipped with\n"
    "  --package DIR       folder with the game's data\n"
    "  --writable DIR      folder for settings and updates\n"
    "  --window WxH        size of the window\n"
    "  --headless          plays without a window\n"
    "  --shots DIR         draws each layout into a picture there, and ends\n";

// False when it isn't HOST:PORT.
static bool signInAt(const std::string& server) {
    // The last colon parts host and port, so ::1:7000 gives the host ::1 and port 7000. Without a
    // colon the port counts as 0, which is refused below.
    const size_t colon = server.rfind(':');
    const int port = colon == std::string::npos ? 0 : atoi(server.c_str() + colon + 1);
    if (colon == 0 || port <= 0 || port > 65535) return false;
    UI_Login::getInstance()->accountServer = {server.substr(0, colon), port};
    return true;
}

static bool isSize(const char* word) {
    int width = 0, height = 0, end = 0;
    // %n tells where the scan stopped: 800x600 ends at 7, on the closing null, while 800x600a has
    // a letter there and is refused.
    return sscanf(word, "%dx%d%n", &width, &height, &end) == 2 && !word[end] && width > 0 && height > 0;
}

static int refuse(const std::string& why) { return fprintf(stderr, "%s (see --help)\n", why.c_str()), 2; }

int play(int count, char** words) {
    const std::set<std::string> withValue{"--server", "--package", "--writable", "--window", "--shots"};
    for (int i = 1; i < count; ++i) {
        const std::string option = words[i];
        if (option == "--help") return fputs(usage, stdout), 0;
        if (option == "--headless") continue;
        if (!withValue.contains(option)) return refuse(option + " is not understood");
        // Steps onto the value, so that the loop doesn't read it as an option.
        if (++i == count) return refuse(option + " needs a value");
        if (option == "--server" && !signInAt(words[i])) return refuse("--server needs HOST:PORT");
        if (option == "--window" && !isSize(words[i])) return refuse("--window needs WxH");
    }
    AppDelegate game;
    return eng::runApp(&game, count, words);
}
