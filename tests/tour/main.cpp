/*
 * The areas register themselves, and this program sorts them, checks that no name or number is
 * used twice, and then lists them or plays the one that was asked for. It ends with 0 when all
 * went well, 1 when the tour counted faults and 2 when the areas or the words given are wrong.
 */
#include "support/Tour.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>

// qv7_tour                names the areas of the game
// qv7_tour AREA [FOLDER]  plays one and puts its pictures there; 1 when something was wrong
int main(int count, char** words) {
    auto& areas = Area::all();
    std::ranges::sort(areas, {}, &Area::number);
    const auto named = [&](const std::string& name) {
        return std::ranges::find(areas, name, [](const Area& area) { return std::string(area.name); });
    };
    // The search returns the first area of that name, so a later one with the same name finds
    // somebody else than itself.
    for (auto area = areas.begin(); area != areas.end(); ++area)
        if (named(area->name) != area) return std::fprintf(stderr, "two areas are named %s\n", area->name), 2;
    // After sorting, equal numbers stand side by side, and one more than the last number is sure
    // to be free.
    const auto twin = std::ranges::adjacent_find(areas, {}, &Area::number);
    if (twin != areas.end())
        return std::fprintf(stderr, "two areas have the number %d; %d is free\n", twin->number,
                            areas.back().number + 1),
               2;
    if (count == 1) {
        for (const Area& area : areas) std::puts(area.name);
        return 0;
    }
    const auto area = named(words[1]);
    if (area == areas.end()) return std::fprintf(stderr, "there is no area %s\n", words[1]), 2;

    const std::string pictures = count > 2 ? words[2] : "";
    std::error_code none;
    // With the error code, a missing folder or an empty name gives no entries instead of an
    // exception. A file belongs to the area when its leading number divided by 100 is the area's:
    // 2507 belongs to 25.
    for (const auto& old : std::filesystem::directory_iterator(pictures, none))
        if (std::atoi(old.path().filename().c_str()) / 100 == area->number) std::filesystem::remove(old);
    std::setvbuf(stdout, nullptr, _IOLBF, 0); // seen as it goes
    Tour tour(
        {.home = "", .pictures = pictures, .firstPicture = area->number * 100 + 1, .peopled = area->peopled});
    if (area->inGame) tour.enterGame();
    area->play(tour);
    tour.shot("end");
    std::printf("%s: %d faults\n", area->name, tour.faults());
    return tour.faults() > 0;
}
