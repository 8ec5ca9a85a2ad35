#pragma once

#include "base/CKqFileAndroid.h"

#include <vector>

// A file of the map, read value by value. Behind its end everything reads as 0 or "", and a count goes no
// further than the file.
class MapFile {
public:
    explicit MapFile(const std::string& name)
        : file(name.c_str(), CKqFileMode::MODE_BINARY | CKqFileMode::MODE_READ) {}

    bool good() const { return file.Good(); } // false once a value wasn't there whole
    const char* data() const { return file.m_pData; }
    size_t size() const { return size_t(file.m_iDataSize); }
    bool read(void* to, size_t bytes) { return size_t(file.Read(to, int(bytes))) == bytes; }

    int32_t number() { return value<int32_t>(); }
    float real() { return value<float>(); }
    std::string text() {
        CKqString words;
        file >> words;
        return words;
    }
    std::vector<int32_t> numbers() {
        std::vector<int32_t> list;
        each([&] { return number(); }, [&](int32_t n) { list.push_back(n); });
        return list;
    }
    // A count and so many records. One that was cut short isn't kept.
    template<class Read, class Keep> void each(Read read, Keep keep) {
        for (int32_t left = number(); left > 0 && good(); --left)
            if (auto record = read(); good()) keep(std::move(record));
    }

private:
    template<class T> T value() {
        T read{};
        file >> read;
        return read;
    }
    CKqFileAndroid file;
};
