#pragma once

#include <cstdint>

class UserCity;

// A city's economy as the screens show it: whole numbers, an hour.
class ResourceDataUtil {
public:
    // Always 0: the people of a city eat nothing.
    static int64_t CalcCropConsumeRate(const UserCity* city);
    static int64_t CalcCityTotalTaxes(const UserCity* city);
    static int64_t CalcCityTotalSalary(const UserCity* city);
    static void CalcResourceProduceRate(const UserCity* city, int64_t& crop, int64_t& steel, int64_t& oil,
                                        int64_t& metal);
    static int64_t CalcCityMaxPopulation(const UserCity* city);
    static void CalcCityMaxResource(const UserCity* city, int64_t& crop, int64_t& steel, int64_t& oil,
                                    int64_t& metal, int64_t& gold);
};
