#pragma once

#include <functional>
#include <string>

namespace eng {

// One line to the standard error output, from any thread: never cut, exactly one line feed at its end.
[[gnu::format(printf, 1, 2)]] void logLine(const char* format, ...);

// Also hands every line, without its line feed, to this reader; from the thread that logs.
void readLog(std::function<void(const std::string& line)> reader);

} // namespace eng
