#pragma once

namespace eng {

// One line to the standard error output, from any thread: never cut, exactly one line feed at its end.
[[gnu::format(printf, 1, 2)]] void logLine(const char* format, ...);

} // namespace eng
