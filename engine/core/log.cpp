/*
 * Measures the formatted text first and so allocates exactly what it needs; one mutex keeps lines
 * and reader changes from different threads apart.
 */
#include "engine/core/log.h"

#include <cstdarg>
#include <cstdio>
#include <mutex>

namespace eng {

static std::mutex guard;
static std::function<void(const std::string&)>& reader = *new std::function<void(const std::string&)>;

void logLine(const char* format, ...) {
    va_list args, again;
    va_start(args, format);
    va_copy(again, args);
    int length = vsnprintf(nullptr, 0, format, args);
    va_end(args);
    std::string line(length > 0 ? length : 0, '\0');
    vsnprintf(line.data(), line.size() + 1, format, again);
    va_end(again);
    while (line.ends_with('\n')) line.pop_back();

    // The reader runs under this lock, so it must not call logLine or readLog itself.
    std::lock_guard lock(guard);
    if (reader) reader(line);
    line += '\n';
    fwrite(line.data(), 1, line.size(), stderr);
}

void readLog(std::function<void(const std::string&)> r) {
    std::lock_guard lock(guard);
    reader = std::move(r);
}

} // namespace eng
