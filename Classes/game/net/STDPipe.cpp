/*
 * Carries length-prefixed records through a fixed ring of bytes from one thread to another.
 * AddRecord and TakeRecord copy whole records; PrepareMsg with ConfirmAddMsg, and GetData with
 * ReturnMsgBuff, work on the ring's own memory in two steps, get a place, then move the position.
 * The writer moves writeAt, the reader readAt, and the distance between them is what waits.
 */
#include "game/net/STDPipe.h"

#include "engine/core/log.h"

#include <algorithm>
#include <cstring>

// Each side moves only its own position, and only after the bytes are in place or taken: so the reader never
// sees a length without its record, nor the writer room that is still being read.

STDPipe::STDPipe(size_t size) : size(std::max(size, SmallestSize)), bytes(new uint8_t[this->size]) {}

size_t STDPipe::GetDataLen() const {
    const size_t write = writeAt.load(std::memory_order_acquire),
                 read = readAt.load(std::memory_order_acquire);
    // Once the writer has wrapped, its position is the smaller: with size 4194304, write 100 and
    // read 4194300, 104 bytes wait.
    return write >= read ? write - read : size + write - read;
}

// Without the spare byte a full ring would have equal positions and look empty.
size_t STDPipe::GetFreeLen() const { return size - 1 - GetDataLen(); }

bool STDPipe::AddRecord(std::string_view record, bool withHead) {
    const uint32_t length = record.size();
    const size_t head = withHead ? sizeof length : 0;
    if (GetFreeLen() < head + length) return false;
    const size_t at = put(writeAt.load(std::memory_order_relaxed), &length, head);
    // One store publishes head and body together; its release pairs with the acquire in
    // GetDataLen.
    writeAt.store(put(at, record.data(), length), std::memory_order_release);
    return true;
}

bool STDPipe::TakeRecord(std::string& record) {
    uint32_t length = 0;
    // With under 4 bytes waiting, Peek leaves length at 0 and the test still fails. Nothing is
    // consumed, so the reader can try again later.
    if (Peek(&length, sizeof length) < sizeof length + length) return false; // none, or not all of it yet
    const size_t at = (readAt.load(std::memory_order_relaxed) + sizeof length) % size;
    record.resize(length);
    readAt.store(get(at, record.data(), length), std::memory_order_release);
    return true;
}

uint8_t* STDPipe::PrepareMsg(size_t& length) {
    const size_t free = GetFreeLen(), at = writeAt;
    const bool fits = length <= free;
    // May be less than asked: 4 bytes before the end, a request for 10 gets 4.
    length = fits ? std::min(free, size - at) : 0;
    return fits ? &bytes[at] : nullptr;
}

int STDPipe::ConfirmAddMsg(const uint8_t* place, size_t length) {
    const size_t at = writeAt;
    if (place != &bytes[at]) {
        eng::logLine("Error in STDPipe::ConfirmAddMsg, wrong pMem!");
        return -1;
    }
    if (length > size - at) {
        eng::logLine("something wrong in ConfirmAddMsg");
        writeAt = 0;
        return -1;
    }
    writeAt = (at + length) % size;
    return 0;
}

size_t STDPipe::Peek(void* destination, size_t length) const {
    const size_t waiting = GetDataLen();
    if (length <= waiting) get(readAt, destination, length);
    return waiting;
}

const uint8_t* STDPipe::GetData(size_t& length) const {
    const size_t waiting = GetDataLen(), at = readAt;
    if (length > waiting) return nullptr;
    length = std::min(waiting, size - at);
    return &bytes[at];
}

int STDPipe::ReturnMsgBuff(const uint8_t* place, size_t length) {
    const size_t at = readAt;
    if (length > GetDataLen()) return -3;
    if (place != &bytes[at]) return 0;
    if (length > size - at) {
        eng::logLine("Error in STDPipe::PrepareMsg, wrong format!");
        return -3;
    }
    readAt = (at + length) % size;
    return 0;
}

// Splits at the ring's end: 10 bytes put 4 before it go 4 there and 6 at the start, and 6 is
// returned. The caller checks the room and stores the position.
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
