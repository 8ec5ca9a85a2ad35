/*
 * Chooses a picture's file by the player's side, with a shared one to fall back on for a few
 * names.
 */
#include "game/ui/kit/sidePicture.h"

#include "engine/core/files.h"
#include "game/data/vocabulary.h"

#include <map>

// In a package of before the sides had their own.
static const std::map<std::string, std::string> ofBothSides{
    {"background/adviser", "background/ipad_commander.png"}, {"headbg", "headbg.png"}, {"city", "city1.png"}};

std::string sidePicture(const std::string& name) {
    constexpr int Axis = 2;
    const std::string own = name + (self().getPlayerFaction() == Axis ? "2.png" : "1.png");
    const auto shared = ofBothSides.find(name);
    // The file is looked for only if the name has a shared picture. On side 2 "city" gives
    // "city2.png", or "city1.png" where that is absent; other names return their own file
    // unchecked.
    return shared == ofBothSides.end() || eng::files::exists(own) ? own : shared->second;
}
