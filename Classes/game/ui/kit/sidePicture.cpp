#include "game/ui/kit/sidePicture.h"

#include "game/data/vocabulary.h"

std::string sidePicture(const std::string& name) {
    constexpr int Axis = 2;
    return name + (self().getPlayerFaction() == Axis ? "2.png" : "1.png");
}
