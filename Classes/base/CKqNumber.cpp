/*
 * Turns numbers into text and, for CKqFloat, text into a number. The integer classes share
 * decimal() and padded(), the floating ones formatted().
 */
#include "base/CKqNumber.h"

#include <charconv>
#include <cstdlib>

namespace {

template<class T> CKqString decimal(T value) {
    // The longest 64-bit value takes 20 characters, so the ending zero, which to_chars doesn't
    // write, fits too.
    char text[24];
    *std::to_chars(text, std::end(text), value).ptr = 0;
    return text;
}

CKqString padded(const CKqString& text, int width) {
    int missing = width - text.GetLength();
    // The zeros go before a minus sign: -5 with width 4 gives "00-5". A negative count must become
    // 0 here, or it would turn into a huge string size.
    return std::string(missing > 0 ? missing : 0, '0') + std::string(text);
}

CKqString formatted(const char* fmt, double value) {
    char text[256];
    snprintf(text, sizeof text, fmt, value);
    return text;
}

} // namespace

CKqString CKqLong::ToString() const { return decimal(m_lValue); }
CKqString CKqLong::ToString(int width) const { return padded(ToString(), width); }
CKqString CKqInteger::ToString() const { return decimal(m_iValue); }
CKqString CKqInteger::ToString(int width) const { return padded(ToString(), width); }
CKqString CKqLongLong::ToString() const { return decimal(m_llValue); }
CKqString CKqLongLong::ToString(int width) const { return padded(ToString(), width); }
CKqString CKqLongLong::UnsignedLongLongToString() const { return decimal(uint64_t(m_llValue)); }

CKqFloat::CKqFloat(const CKqString& text) : m_fValue(float(strtod(text.GetBuffer(), nullptr))) {}
CKqString CKqFloat::ToString() const { return ToString(nullptr); }
CKqString CKqFloat::ToString(const char* fmt) const { return formatted(fmt ? fmt : "%f", m_fValue); }
CKqString CKqDouble::ToString() const { return formatted("%e", m_dValue); }
