#include "game/net/STDPipe.h"

#include <algorithm>
#include <cstring>

// Each side moves only its own position, and only after the bytes are in place or taken: so the reader never
// sees a length without its record, nor the writer room that is still being read.

STDPipe::STDPipe(size_t size) : size(std::max(size, SmallestSize)), bytes(new uint8_t[this->size]) {}

size_t STDPipe::GetDataLen() const {
    const size_t write = writeAt.load(std::memory_order_acquire),
                 read = readAt.load(std::memory_order_acquire);
    return write >= read ? write - read : size + write - read;
}

size_t STDPipe::GetFreeLen() const { return size - 1 - GetDataLen(); }

bool STDPipe::AddRecord(std::string_view record) {
    const uint32_t length = record.size();
    if (GetFreeLen() < sizeof length + length) return false;
    const size_t at = put(writeAt.load(std::memory_order_relaxed), &length, sizeof length);
    writeAt.store(put(at, record.data(), length), std::memory_order_release);
    return true;
}

bool STDPipe::TakeRecord(std::string& record) {
    if (!GetDataLen()) return false;
    uint32_t length;
    const size_t at = get(readAt.load(std::memory_order_relaxed), &length, sizeof length);
    record.resize(length);
    readAt.store(get(at, record.data(), length), std::memory_order_release);
    return true;
}

size_t STDPipe::put(size_t at, const void* from, size_t length) {
    const size_t first = std::min(length, size - at);
    std::memcpy(&bytes[at], from, first);
    std::memcpy(&bytes[0], static_cast<const uint8_t*>(from) + first, length - first);
    return (at + length) % size;
}

size_t STDPipe::get(size_t at, void* to, size_t length) const {
    const size_t first = std::min(length, size - at);
    std::memcpy(to, &bytes[at], first);
    std::memcpy(static_cast<uint8_t*>(to) + first, &bytes[0], length - first);
    return (at + length) % size;
}
