#pragma once

#include <ctime>

#include "base/CKqString.h"

// Date and time texts in the device's local time. Numbers have no leading zeros unless said otherwise.
class CKqTime {
public:
    static tm GetCurTime();
    static int GetDayOfWeek(); // 0: Sunday
    static int64_t GetTimeStamp();
    static void GetTimeOfDayStr(CKqString& out, int append); // "2014-3-5 9:5:7"
    static void GetTimeString(CKqString& out, int64_t time, int append);
    static void GetDayOfMonthStr(CKqString& out, int append); // "2014-3-5 "
    // "2014" at level 0, then month, day, "-" and hour, minute, second, one more a level.
    static void GetTimeStrByLevel(CKqString& out, int level, int append);
    static CKqString GetDateString(); // "140305"
    // Seconds since 1970 of a local time; year counts from 1900, month and day from 0, too large values carry
    // over. -1 when it can't be told.
    static int64_t TotalSec(int year, int month, int day, int hour, int minute, int second, int dst);
    static int CheckStarID(int month, int day); // 1: Aries to 12: Pisces
};

// Measures the time since its start against an interval in seconds.
class CKqTimer {
public:
    explicit CKqTimer(float interval);

    void Reset(int step); // step: moves the start on by one interval, so that periodic checks don't drift
    float Seconds() const;
    int OnTime() const; // an interval of 0 is always over, a negative one never
    void Interval(float seconds) { m_fInterval = seconds; }

    int m_bEnabled = 1;

private:
    double m_dStart;
    float m_fInterval;
};
