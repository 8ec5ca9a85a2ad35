#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

// A ring of records between one writing and one reading thread, without a lock.
class STDPipe {
public:
    static constexpr size_t SmallestSize = 4 << 20;

    explicit STDPipe(size_t size = SmallestSize);

    // Whole or not at all: false when there is no room. The writer's side. The head is the record's length;
    // bytes without one go on with a record whose head was written before.
    bool AddRecord(std::string_view record, bool withHead = true);
    // False when nothing waits. The reader's side.
    bool TakeRecord(std::string& record);

    // The writer's side, in place. Where to write, and in `length` how far the ring goes on from there in one
    // piece; null and 0 when fewer bytes than `length` are free.
    uint8_t* PrepareMsg(size_t& length);
    int ConfirmAddMsg(const uint8_t* place, size_t length); // -1: the wrong place, or past the ring's end

    // The reader's side, in place. Both do nothing when fewer bytes than `length` wait.
    size_t Peek(void* destination, size_t length) const;    // answers how many wait
    const uint8_t* GetData(size_t& length) const;           // `length` becomes what follows in one piece
    int ReturnMsgBuff(const uint8_t* place, size_t length); // -3: more than waits, or past the ring's end

    size_t GetDataLen() const;
    size_t GetFreeLen() const;

private:
    size_t put(size_t at, const void* from, size_t length);
    size_t get(size_t at, void* to, size_t length) const;

    const size_t size;
    const std::unique_ptr<uint8_t[]> bytes;
    std::atomic<size_t> writeAt = 0; // equal to readAt: empty; one byte stays free
    std::atomic<size_t> readAt = 0;
};
