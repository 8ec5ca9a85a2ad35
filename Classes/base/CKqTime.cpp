/*
 * Formats local time, turns local calendar values into seconds since 1970 and measures intervals.
 * The text methods split the engine clock's time into fields; those with an append argument empty
 * the caller's string first when it is 0. TotalSec goes the other way and applies its own daylight
 * saving rule. CKqTimer compares the clock with a stored start, which only Reset moves.
 */
#include "base/CKqTime.h"

#include <utility>

#include "engine/core/clock.h"

namespace {

double now() {
    double seconds = 0;
    eng::clk::now(seconds);
    return seconds;
}

// The rule of the United States before 2007: 2:00 on a Sunday in April to 2:00 on the last one in October.
bool isDaylightSaving(const tm& t) {
    constexpr int april = 3, october = 9;
    if (t.tm_mon != april && t.tm_mon != october) return t.tm_mon > april && t.tm_mon < october;
    // The first Sunday: tm_mday - tm_wday is the Sunday on or before t, at least -5, and 34 keeps
    // the sum positive. Wednesday the 10th gives (10 - 3 + 34) % 7 + 1 = 7.
    int first = (t.tm_mday - t.tm_wday + 34) % 7 + 1;
    int last = first + ((t.tm_mon == april ? 30 : 31) - first) / 7 * 7;
    int change = t.tm_mon == april && t.tm_year >= 87 ? first : last;
    bool after = std::pair(t.tm_mday, t.tm_hour) >= std::pair(change, 2);
    return after == (t.tm_mon == april);
}

} // namespace

tm CKqTime::GetCurTime() { return eng::clk::local(GetTimeStamp()); }
int CKqTime::GetDayOfWeek() { return GetCurTime().tm_wday; }
int64_t CKqTime::GetTimeStamp() { return eng::clk::sec(); }
void CKqTime::GetTimeOfDayStr(CKqString& out, int append) { GetTimeString(out, GetTimeStamp(), append); }

void CKqTime::GetTimeString(CKqString& out, int64_t time, int append) {
    tm t = eng::clk::local(time);
    if (!append) out.Empty();
    out.PrintfAppend("%d-%d-%d %d:%d:%d", t.tm_year + 1900, t.tm_mon + 1, t.tm_mday, t.tm_hour, t.tm_min,
                     t.tm_sec);
}

void CKqTime::GetDayOfMonthStr(CKqString& out, int append) {
    tm t = GetCurTime();
    if (!append) out.Empty();
    out.PrintfAppend("%d-%d-%d ", t.tm_year + 1900, t.tm_mon + 1, t.tm_mday);
}

void CKqTime::GetTimeStrByLevel(CKqString& out, int level, int append) {
    tm t = GetCurTime();
    if (!append) out.Empty();
    out.PrintfAppend("%d", t.tm_year + 1900);
    if (level >= 1) out.PrintfAppend("%d", t.tm_mon + 1);
    if (level >= 2) out.PrintfAppend("%d", t.tm_mday);
    if (level >= 3) out.PrintfAppend("-%d", t.tm_hour);
    if (level >= 4) out.PrintfAppend("%d", t.tm_min);
    if (level >= 5) out.PrintfAppend("%d", t.tm_sec);
}

CKqString CKqTime::GetDateString() {
    tm t = GetCurTime();
    CKqString date;
    date.Printf("%02d%02d%02d", t.tm_year - 100, t.tm_mon + 1, t.tm_mday);
    return date;
}

int64_t CKqTime::TotalSec(int year, int month, int day, int hour, int minute, int second, int dst) {
    if (year < 70 || year > 138) return -1;
    tm t{};
    t.tm_year = year, t.tm_mon = month, t.tm_mday = day + 1;
    t.tm_hour = hour, t.tm_min = minute, t.tm_sec = second;
    tzset();
    // timegm takes the fields as UTC, and timezone, set by tzset, shifts the result to local time.
    // It also fills in tm_wday, which isDaylightSaving needs, so it must run first.
    int64_t total = timegm(&t) + timezone;
    if (dst == -1 ? daylight && isDaylightSaving(t) : dst != 0) total -= 3600;
    return total > 0 ? total : -1;
}

int CKqTime::CheckStarID(int month, int day) {
    static constexpr struct {
        int last, sign;
    } signs[] = {{120, 10}, {219, 11}, {320, 12}, {420, 1},  {521, 2},  {621, 3},
                 {722, 4},  {823, 5},  {923, 6},  {1023, 7}, {1122, 8}, {1221, 9}};
    // Month and day count from 1 here. 21 March is 321, past 320, so it gets 1; 25 December passes
    // every row and gets 10, as early January does.
    for (auto& s : signs)
        if (month * 100 + day <= s.last) return s.sign;
    return 10;
}

CKqTimer::CKqTimer(float interval) : m_dStart(now()), m_fInterval(interval) {}

// With start 100 and interval 5, a step at 106 sets the start to 105, so the next check is due at
// 110.
void CKqTimer::Reset(int step) { m_dStart = step ? m_dStart + m_fInterval : now(); }
float CKqTimer::Seconds() const { return float(now() - m_dStart); }

int CKqTimer::OnTime() const {
    if (!m_bEnabled || m_fInterval < 0) return 0;
    return m_fInterval == 0 || Seconds() >= m_fInterval;
}
