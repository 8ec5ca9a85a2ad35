/*
 * Starts the server from the command line and runs it until it is stopped. The options are read
 * first, because --package sets the data folder at once and the check for the game's data depends
 * on it. Then the tables are loaded and handed to the server together with the options. A command
 * line that is not understood ends with 2, missing data or a runtime_error with 1.
 */
#include "engine/core/clock.h"
#include "engine/core/files.h"
#include "server/Server.h"

#include <charconv>
#include <cmath>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <set>
#include <stdexcept>
#include <string>

// The local stand-in for the game's servers.

static const char usage[] =
    "qv7_server [--port N] [--world FILE] [--package DIR] [--speed X] [--listen ADDRESS] [--empty]\n"
    "  --port N          port to listen on; 0, which is also the default, takes any that is free\n"
    "  --world FILE      keeps the world in this file; without it the world ends with the server\n"
    "  --package DIR     folder with the game's tables and maps (package)\n"
    "  --speed X         building, marches and production take X times less time (1)\n"
    "  --listen ADDRESS  lets others in than this machine (127.0.0.1)\n"
    "  --empty           a new world has no commanders of its own\n";

// The whole word must be a number: for \"80x\" from_chars stops before the x, so end is not the
// word's end. A value too large for the type of number fails through error.
static bool isNumber(const std::string& word, auto& number) {
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    return error == std::errc() && end == word.data() + word.size();
}

static server::Server::Options readOptions(int count, char** words) {
    const std::set<std::string> withValue{"--port", "--speed", "--world", "--package", "--listen"};
    server::Server::Options options;
    for (int i = 1; i < count; ++i) {
        const std::string name = words[i];
        if (name == "--empty") {
            options.peopled = false;
            continue;
        }
        if (!withValue.contains(name)) throw std::invalid_argument(name + " is not understood");
        if (i + 1 >= count) throw std::invalid_argument(name + " needs a value");
        const std::string value = words[++i];
        // A number that can't be used matches no branch and so reaches the last else, which
        // reports name and value together. from_chars also reads \"inf\", hence isfinite; \"nan\"
        // already fails the comparison with 0.
        if (name == "--port" && isNumber(value, options.port))
            continue;
        else if (name == "--speed" && isNumber(value, options.speed) && options.speed > 0 &&
                 std::isfinite(options.speed))
            continue;
        else if (name == "--world")
            options.world = value;
        else if (name == "--package")
            eng::files::setPackage(value);
        else if (name == "--listen")
            options.address = value;
        else
            throw std::invalid_argument(name + " " + value + " is not understood");
    }
    return options;
}

int main(int count, char** words) {
    if (count == 2 && !std::strcmp(words[1], "--help")) return std::puts(usage), 0;
    server::Server::Options options;
    try {
        options = readOptions(count, words);
    } catch (const std::logic_error& wrong) {
        std::fprintf(stderr, "%s (see --help)\n", wrong.what());
        return 2;
    }
    if (!eng::files::exists("newbie.scn"))
        return std::fputs("the game's data is missing: name its folder with --package\n", stderr), 1;

    srand48(eng::clk::ms());    // boxes, shelves and officers differ at each start
    // The path is made absolute first, since a bare file name such as \"my.world\" has an empty
    // parent path.
    if (!options.world.empty()) // the logs lie beside it
        eng::files::setWritable(std::filesystem::absolute(options.world).parent_path());

    QV7GameDataSys tables;
    tables.InitArmyData();
    tables.InitGameData();
    try {
        server::Server server(tables, options);
        server.stopOn({SIGINT, SIGTERM});
        // The port is asked of the server and not of the options, where it may be 0 for any free
        // one.
        std::printf("Ready on port %d\n", server.port());
        // Output to a pipe or file is buffered, so without the flush a program waiting for this
        // line might not see it while the server runs.
        std::fflush(stdout);
        server.run();
    } catch (const std::runtime_error& failed) {
        std::fprintf(stderr, "%s\n", failed.what());
        return 1;
    }
}
