/*
 * Wraps bytes into a frame with a zlib stream and unwraps them again. The main unpack pulls
 * length, stream and length from a source in just that order; the other one gives it a source that
 * eats a view from the front. The lengths are copied as they lie in memory, so the format holds on
 * little-endian machines.
 */
#include "base/PackedFrame.h"

#include <algorithm>
#include <cstring>

#include <zlib.h>

namespace frame {

bool take(const Source& source, uint32_t n, std::string& bytes) {
    constexpr size_t step = 1 << 16;
    bytes.clear();
    while (bytes.size() < n) {
        size_t had = bytes.size(), more = std::min(n - had, step);
        bytes.resize(had + more);
        if (!source(bytes.data() + had, more)) return bytes.clear(), false;
    }
    return true;
}

Result unpack(const Source& source, std::string& image) {
    constexpr uint64_t mostPerByte = 1032; // what deflate can make of one byte
    uint32_t packed = 0, size = 0;
    std::string stream;
    image.clear();
    if (!source(&packed, sizeof packed) || !take(source, packed, stream) || !source(&size, sizeof size))
        return Result::Short;
    // Refuses an impossible length before memory is taken for it: 10 packed bytes can't make more
    // than 10320.
    if (size > INT32_MAX || size > stream.size() * mostPerByte) return Result::Damaged;

    image.resize(size);
    uLongf inflated = size;
    // A stream that holds more than size also fails here, for want of room. One that holds less
    // passes and ends as Uneven.
    if (uncompress(reinterpret_cast<Bytef*>(image.data()), &inflated,
                   reinterpret_cast<const Bytef*>(stream.data()), stream.size()) != Z_OK) {
        image.clear();
        return Result::Damaged;
    }
    return inflated == size ? Result::Good : Result::Uneven;
}

Result unpack(std::string_view bytes, std::string& image) {
    auto source = [&bytes](void* dst, size_t n) {
        if (n > bytes.size()) return false;
        memcpy(dst, bytes.data(), n);
        bytes.remove_prefix(n);
        return true;
    };
    return unpack(source, image);
}

std::string pack(std::string_view bytes, int level) {
    if (bytes.empty()) return "";
    // The worst case, as the true length is known only afterwards. For a stream of 20 bytes the
    // second length goes to offset 24 and the frame is cut to 28.
    uLongf packed = compressBound(bytes.size());
    std::string frame(packed + 8, '\0');
    if (compress2(reinterpret_cast<Bytef*>(frame.data() + 4), &packed,
                  reinterpret_cast<const Bytef*>(bytes.data()), bytes.size(), level) != Z_OK)
        return "";
    uint32_t lengths[] = {uint32_t(packed), uint32_t(bytes.size())};
    memcpy(frame.data(), &lengths[0], 4);
    memcpy(frame.data() + 4 + packed, &lengths[1], 4);
    frame.resize(packed + 8);
    return frame;
}

} // namespace frame
