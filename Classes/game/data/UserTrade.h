#pragma once

#include "game/data/QV7UserDataBase.h"

#include <cstdint>
#include <string>

// A market offer or an own sale.
class UserTrade : public QV7UserDataBase {
public:
    UserTrade() : QV7UserDataBase(13) {}

    int64_t id = 0;           // "tid"
    int32_t resourceKind = 0; // "restype": 1 crop, 2 steel, 4 metal, 8 oil, 16 gold
    float price = 0;          // "tprice"
    int64_t endDate = 0;      // "edate"
    int64_t amount = 0;       // "rescount"

    // The market's middle prices, the same for every offer.
    static inline float cropMiddlePrice = 0;  // "cmp"
    static inline float steelMiddlePrice = 0; // "smp"
    static inline float metalMiddlePrice = 0; // "mmp"
    static inline float oilMiddlePrice = 0;   // "omp"
    static inline float goldMiddlePrice = 0;  // "gmp"
};
