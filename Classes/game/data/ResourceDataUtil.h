#pragma once

#include <cstdint>

class UserCity;

// A city's economy as the screens show it. The live recount (UI_DataSimulate) has rules of its own, which
// differ on purpose: the two follow two different counts of the server.
class ResourceDataUtil {
public:
    // Always 0: the people of a city eat nothing.
    static int64_t CalcCropConsumeRate(const UserCity* city);
    static int64_t CalcCityTotalSalary(const UserCity* city);
    // Production per hour.
    static void CalcResourceProduceRate(const UserCity* city, int64_t& crop, int64_t& steel, int64_t& oil,
                                        int64_t& metal);
    static int64_t CalcCityMaxPopulation(const UserCity* city);
    static void CalcCityMaxResource(const UserCity* city, int64_t& crop, int64_t& steel, int64_t& oil,
                                    int64_t& metal, int64_t& gold);
};
