/*
 * Wraps a plain number so that it can be passed where a CKqString is expected. The conversion in
 * the base class calls the virtual ToString(), so each class decides its own text, which is made
 * anew on every call.
 */
#pragma once

#include "base/CKqString.h"

// Numbers that turn into text: CKqLongLong(id).ToString().
class CKqNumber {
public:
    virtual ~CKqNumber() = default;
    virtual CKqString ToString() const = 0;
    operator CKqString() const { return ToString(); }
};

class CKqLong : public CKqNumber {
public:
    explicit CKqLong(int32_t value) : m_lValue(value) {}
    CKqString ToString() const override;
    CKqString ToString(int width) const; // zeros in front until it has width characters

    int32_t m_lValue;
};

class CKqInteger : public CKqNumber {
public:
    explicit CKqInteger(int32_t value) : m_iValue(value) {}
    CKqString ToString() const override;
    CKqString ToString(int width) const;

    int32_t m_iValue;
};

class CKqLongLong : public CKqNumber {
public:
    explicit CKqLongLong(int64_t value) : m_llValue(value) {}
    CKqString ToString() const override;
    CKqString ToString(int width) const;
    // The same 64 bits read as unsigned: -1 gives 18446744073709551615.
    CKqString UnsignedLongLongToString() const;

    int64_t m_llValue;
};

class CKqFloat : public CKqNumber {
public:
    explicit CKqFloat(float value) : m_fValue(value) {}
    // Reads the leading number; text without one gives 0, and "12ab" gives 12.
    explicit CKqFloat(const CKqString& text);
    CKqString ToString() const override;
    CKqString ToString(const char* fmt) const; // fmt takes one double, as "%.1f"; null: "%f"

    float m_fValue;
};

class CKqDouble : public CKqNumber {
public:
    explicit CKqDouble(double value) : m_dValue(value) {}
    CKqString ToString() const override; // "%e"

    double m_dValue;
};
