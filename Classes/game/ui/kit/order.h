#pragma once

#include "game/net/Section.h"
#include "game/net/then.h"

#include <functional>

// Sends a request and masks the screen until its answer. The server takes one order at a time, so while
// another is under way this one waits a moment: capture values, not references. When nothing goes out, the
// mask goes and the adviser says so.
//     order([=, city = currentCityId()] { return hub().DoHireOfficer(city, officer, ability, false); });
void order(std::function<int()> send);
// The same without a mask, for requests whose answer takes none down.
void orderUnmasked(std::function<int()> send);

// Asks for sections of the current city's data, or for the player's own data and items.
int refreshCity(int sections, int screen = then::Nothing);
int refreshPlayer(int screen = then::Nothing);
