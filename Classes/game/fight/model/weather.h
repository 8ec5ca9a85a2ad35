#pragma once

// The weather of a battle, as a city has it. The second chapter of the campaign is fought in winter.
namespace fight::weather {

constexpr int Sun = 1, Snow = 4;
constexpr int ofCampaign(int battle) { return battle / 10000 == 2 ? Snow : Sun; }

} // namespace fight::weather
