/*
 * Formats times, places, amounts and names for display; the last two functions also fill in or
 * choose parts of texts that come from the tables.
 */
#include "game/ui/kit/words.h"

#include "engine/core/clock.h"
#include "game/data/cells.h"
#include "game/data/vocabulary.h"
#include "game/ui/kit/CommmonOp.h"

#include <algorithm>
#include <cstdio>
#include <regex>

std::string durationText(int64_t seconds) {
    return CommmonOp::LeftTimeToString(std::max<int64_t>(seconds, 0));
}

std::string dateText(int64_t milliseconds) {
    const tm date = eng::clk::local(milliseconds / 1000);
    char text[40];
    // tm counts years from 1900 and months from 0, so 44, 5, 6 becomes 1944-06-06.
    snprintf(text, sizeof text, "%d-%02d-%02d", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday);
    return text;
}

std::string placeText(int x, int y, int digits) {
    char text[40];
    // Each star takes its width from the argument before the number. The width is a minimum: 1234
    // with three digits stays whole.
    snprintf(text, sizeof text, "[%0*d,%0*d]", digits, x, digits, y);
    return text;
}

std::string cellText(int cell, int digits) { return placeText(cellX(cell), cellY(cell), digits); }

std::string shareText(int64_t have, int64_t of) { return std::to_string(have) + "/" + std::to_string(of); }

std::string levelText(int level) { return "Lv." + std::to_string(level); }

std::string gainText(int64_t gain) { return "+" + std::to_string(gain); }

std::string titleText(std::string name, int number) {
    if (number)
        CommmonOp::string_replace(name, "%d", std::to_string(number));
    else
        CommmonOp::string_replace(name, text("tech", "numbercount"), "");
    // The name came by value, so the table's own text is unchanged.
    return name;
}

std::string sideText(const std::string& text) {
    // Matches just two parts in brackets, either of which may be empty. "[7,42]" has no bar and
    // stays as it is. Built once, since compiling a pattern is slow.
    static const std::regex either(R"(\[([^|\]]*)\|([^|\]]*)\])");
    return std::regex_replace(text, either, self().getPlayerFaction() == 2 ? "$2" : "$1");
}
