#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

// The packed frame of table files and packed files: a 32-bit packed length, that many bytes of zlib stream,
// a 32-bit unpacked length; both lengths little-endian.
namespace frame {

enum class Result {
    Good,
    Short,   // the source ends before the frame does
    Damaged, // the stream doesn't inflate into the length it declares
    Uneven,  // it inflates to less than declared: the rest of the image is zero
};

using Source = std::function<bool(void* dst, size_t n)>; // fills dst whole or answers false

// Takes n bytes whole. Memory grows with what really comes, so a damaged length costs none.
bool take(const Source& source, uint32_t n, std::string& bytes);

// Reads one frame. The image is empty after Short and Damaged.
Result unpack(const Source& source, std::string& image);
Result unpack(std::string_view bytes, std::string& image);

// The frame around the bytes; empty when there are none or zlib refuses.
std::string pack(std::string_view bytes, int level = -1);

} // namespace frame
