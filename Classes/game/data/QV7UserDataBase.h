#pragma once

#include <cstdint>

// Base of every record of the player's state. The kind documents the record; nothing branches on it.
class QV7UserDataBase {
public:
    explicit QV7UserDataBase(int32_t kind) : recordKind(kind) {}
    virtual ~QV7UserDataBase() = default;

    int32_t recordKind;
};
