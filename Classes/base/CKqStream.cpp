/*
 * Values are stored one after another and read back in the same order, in one of three forms.
 * CKqMemoryStream packs them bit by bit into a buffer: typed Write and Read calls move marks and
 * values through put() and get(), which test the room with fits() and share one cursor. A reader
 * must therefore ask for the same kinds and widths in the same order, after Rewind() or Reset();
 * the latter also forgets how much was used. CKqStringStream keeps texts in a queue and parses
 * numbers on reading. CKqBitArray is a fixed row of ints with its own cursor.
 */
#include "base/CKqStream.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>

#include "base/CKqLog.h"

static void trace(const char* what, const auto& value) {
    if (CKqStream::m_sExtraDebug) debug_out() << " <" << what << value << "> ";
}

CKqMemoryStream::CKqMemoryStream(int size, int own) : CKqStream(Memory), m_bOwnBuffer(own) {
    if (size < 0)
        debug_out() << "CKqMemoryStream: creating a bitstream with size < 0\n";
    else
        CreateBuffer(size);
}

CKqMemoryStream::CKqMemoryStream(char* buffer, int size) : CKqStream(Memory), m_bOwnBuffer(0) {
    AttachBuffer(buffer, size);
    // A caller's buffer counts as full from the start, so CopyTo() and IsBlank() take in its
    // content. With size -1 the used mark stays 0.
    if (size > 0) m_iBitUsed = m_iBitCapacity;
}

CKqMemoryStream::~CKqMemoryStream() {
    if (m_bOwnBuffer) DeleteBuffer();
}

void CKqMemoryStream::CreateBuffer(int size) {
    if (m_bOwnBuffer) DeleteBuffer();
    // The brackets after new zero the memory, which WritePack() relies on because it can set bits
    // but not clear them.
    AttachBuffer(size > 0 ? new char[size]() : nullptr, std::max(size, 0));
}

void CKqMemoryStream::DeleteBuffer() {
    // When the buffer lies inside a larger block, m_pAttached is the pointer that new[] returned,
    // and that is the one to free.
    delete[](m_pAttached ? m_pAttached : m_pBuffer);
    DetachBuffer();
}

void CKqMemoryStream::AttachBuffer(char* buffer, int size, char* attached) {
    if (m_pBuffer) debug_out() << "CKqMemoryStream: warning, attach buffer with current buffer non-null\n";
    trace("attach", "");
    m_pBuffer = buffer;
    m_pAttached = attached;
    m_iBitCapacity = size == -1 ? 0x80000 : size * 8;
    Reset();
}

char* CKqMemoryStream::DetachBuffer() {
    trace("detach", "");
    // The caller gets the buffer, not m_pAttached. Both pointers are dropped, so the destructor
    // has nothing left to free.
    char* buffer = m_pBuffer;
    m_pBuffer = m_pAttached = nullptr;
    m_iBitCapacity = 0;
    Reset();
    return buffer;
}

int CKqMemoryStream::AdvanceToNearestByteBoundary() {
    // Rounds up: from bit 11 it goes to byte 2, bit 16, while bit 16 stays. On -1 the cursor has
    // not moved.
    int byte = (m_iBitPos + 7) / 8;
    if (byte * 8 > m_iBitCapacity) return -1;
    m_iBitPos = byte * 8;
    return byte;
}

bool CKqMemoryStream::IsBlank() const {
    return std::all_of(m_pBuffer, m_pBuffer + usedBytes(), [](char c) { return !c; });
}

bool CKqMemoryStream::fits(int64_t bits, const char* operation) {
    return m_iBitPos + bits <= m_iBitCapacity || overflow(operation);
}

int CKqMemoryStream::overflow(const char* operation) {
    debug_out() << "Error, CKqMemoryStream " << operation << " overflow\n";
    m_iError = Overflow;
    return 0;
}

void CKqMemoryStream::movedTo(int pos) {
    m_iBitPos = pos;
    m_iBitUsed = std::max(m_iBitUsed, pos);
}

bool CKqMemoryStream::put(uint32_t value, int bits) {
    if (!fits(bits, "WriteInt")) return false;
    for (int i = 0; i < bits; ++i) {
        // Bit i of the value lands i places behind the cursor, and old bits are cleared as well as
        // set. At bit 6, the value 5 in 3 bits fills bits 6 and 7 of one byte with 1 and 0, and
        // bit 0 of the next with 1.
        char& byte = m_pBuffer[(m_iBitPos + i) / 8];
        int bit = 1 << (m_iBitPos + i) % 8;
        byte = char(value >> i & 1 ? byte | bit : byte & ~bit);
    }
    movedTo(m_iBitPos + bits);
    return true;
}

bool CKqMemoryStream::get(uint32_t& value, int bits) {
    if (!fits(bits, "ReadInt")) return m_igErrCode = 1, false;
    value = 0;
    for (int i = 0; i < bits; ++i, ++m_iBitPos)
        value |= uint32_t(m_pBuffer[m_iBitPos / 8] >> m_iBitPos % 8 & 1) << i;
    return true;
}

int CKqMemoryStream::WritePack(uint32_t value, uint32_t bits) {
    if (bits > 32 || !fits(bits, "WriteBit")) return 0;
    // Takes the highest of the bits first: 5 in 3 bits at an empty byte gives 0xA0. The bits are
    // OR-ed in, so the space must be zero beforehand.
    for (uint32_t i = bits; i--; movedTo(m_iBitPos + 1))
        m_pBuffer[m_iBitPos / 8] |= char((value >> i & 1) << (7 - m_iBitPos % 8));
    return 1;
}

int CKqMemoryStream::ReadPack(uint32_t& value, uint32_t bits) {
    if (bits > 32 || !fits(bits, "ReadBit")) return 0;
    value = 0;
    for (uint32_t i = 0; i < bits; ++i, ++m_iBitPos)
        value = value << 1 | (m_pBuffer[m_iBitPos / 8] >> (7 - m_iBitPos % 8) & 1);
    return 1;
}

bool CKqMemoryStream::putMarks(int type, int bits) { return !m_bTyped || (put(type, 3) && put(bits, 6)); }

int CKqMemoryStream::Write(int value, int bits) {
    trace("write ", value);
    bits = std::clamp(bits, 1, 32);
    // A value that doesn't fit is flagged but still written with its low bits: 300 in 8 bits is
    // stored as 44, and the call can succeed. Negative values pass unflagged only at 32 bits.
    if (bits < 32 && (value < 0 || value >> bits)) {
        debug_out().DisplayMsg(1, CKqLog::Errors, "Integer writing error",
                               "%d bits is insufficient for writing %d \n", bits, value);
        m_bValueError = 1;
    }
    return putMarks(m_iTypeInt, bits) && put(value, bits) && (!m_bTyped || put(m_iEndMark, 3));
}

int CKqMemoryStream::Read(int& value, int bits) {
    constexpr char title[] = "Read Error!";
    // type, count and end start out as the expected values, so an untyped stream, which skips
    // reading them, passes the same tests.
    uint32_t type = m_iTypeInt, count = bits, read = 0, end = m_iEndMark;
    auto fail = [&](const char* why) {
        debug_out().DisplayMsg(0, title, "%s", why);
        return 0;
    };
    if (m_bTyped && !get(type, 3)) return 0;
    if (type != m_iTypeInt) return fail("Unmatched data type! Received data format is not of integer.");
    if (bits < 1 || bits > 32) return fail("The Total bitcnt is large then 32");
    if (m_bTyped && !get(count, 6)) return 0;
    if (int(count) != bits) return fail("The iBitCnt is not equal to nTotalBitCnt");
    if (!get(read, bits) || (m_bTyped && !get(end, 3))) return 0;
    if (end != m_iEndMark) return fail("The iEndMark is not equal to m_iEndMark");
    // The assignment sits in the argument and happens whether or not tracing is on; without this
    // line the caller would get no value.
    trace("read ", value = int(read));
    return 1;
}

// Below 32 bits: the sign, the exponent + 128 in 8 bits, and what is left for the mantissa.
int CKqMemoryStream::Write(float value, int bits) {
    if (bits < 10 || bits > 32) {
        debug_out().DisplayMsg(0, "Float writing error!",
                               "Incorrect number of bits for storing Float! Value: %f Bits: %d.", value,
                               bits);
        m_bValueError = 1;
        bits = std::clamp(bits, 10, 32);
    }
    trace("write ", value);
    if (!putMarks(m_iTypeFloat, bits)) return 0;
    if (bits == 32) {
        if (!put(std::bit_cast<uint32_t>(value), 32)) return 0;
    } else {
        int exponent = 0;
        // frexp() gives a mantissa from 0.5 up to 1, or 0 for zero. For 6.5 in 16 bits it is
        // 0.8125 with exponent 3, stored as 131 and 0.8125 * 128 = 104. Infinity and NaN are
        // flagged and go out with a zero mantissa.
        float mantissa = std::isfinite(value) ? std::frexp(std::fabs(value), &exponent) : 0;
        if (!std::isfinite(value) || exponent < -128 || exponent > 127) m_bValueError = 1;
        if (!put(std::signbit(value), 1) || !put(std::clamp(exponent + 128, 0, 255), 8) ||
            !put(uint32_t(std::ldexp(mantissa, bits - 9)), bits - 9))
            return 0;
    }
    return !m_bTyped || put(m_iEndMark, 3);
}

int CKqMemoryStream::Read(float& value, int bits) {
    constexpr char title[] = "Float reading error!";
    if (bits < 10 || bits > 32) {
        debug_out().DisplayMsg(1, title, "Incorrect number of bits for reading Float! Value: %f Bits: %d.",
                               value, bits);
        bits = std::clamp(bits, 10, 32);
    }
    auto fail = [&](const char* why) {
        debug_out().DisplayMsg(1, title, "%s", why);
        return 0;
    };
    uint32_t type = m_iTypeFloat, count = bits, sign = 0, exponent = 0, mantissa = 0, end = m_iEndMark;
    if (m_bTyped && !get(type, 3)) return 0;
    const bool whole = bits == 32;
    if (type != m_iTypeFloat)
        return fail(whole ? "Unmatched data type! Received data format is not of float."
                          : "Unmatched data type! Received data format is not of Float.");
    if (m_bTyped && !get(count, 6)) return 0;
    if (int(count) != bits) return fail("iBitCnt != nTotalBitCnt");
    if (!(whole ? get(mantissa, 32) : get(sign, 1) && get(exponent, 8) && get(mantissa, bits - 9))) {
        debug_out().DisplayMsg(1, "Floating reading error!", "Error occurs when reading data bits");
        return 0;
    }
    if (m_bTyped && !get(end, 3)) return 0;
    if (end != m_iEndMark) return fail("iEndMark != m_iEndMark");
    // Undoes the scaling of Write(): 104 with exponent 131 in 16 bits gives 104 * 2^(131 - 128 -
    // 7) = 6.5. At 32 bits, mantissa holds the whole bit pattern.
    value = whole ? std::bit_cast<float>(mantissa)
                  : std::ldexp(float(mantissa), int(exponent) - 128 - (bits - 9)) * (sign ? -1.f : 1.f);
    trace("read ", value);
    return 1;
}

int CKqMemoryStream::Write(const CKqString& text, int) {
    trace("write ", text.GetBuffer());
    int length = text.GetLength();
    if (length >= m_iMaxStringSize) {
        debug_out() << "Error, CKqMemoryStream, String too long\n"
                    << "cut the String to " << m_iMaxStringSize << "\n";
        length = m_iMaxStringSize - 1;
    }
    if (m_bTyped && !put(m_iTypeStr, 3)) return 0;
    // The text starts at a whole byte, and the up to 7 bits of padding aren't in this sum; since
    // the capacity is a multiple of 8, the >= leaves room for them. The end mark is tested by its
    // own put().
    if (11 + m_iBitPos + (length + 1) * 8 >= m_iBitCapacity) return overflow("WriteString");
    put(length + 1, 11);
    int byte = AdvanceToNearestByteBoundary();
    memcpy(m_pBuffer + byte, text.GetBuffer(), length);
    m_pBuffer[byte + length] = 0;
    movedTo((byte + length + 1) * 8);
    return !m_bTyped || put(m_iEndMark, 3);
}

int CKqMemoryStream::Read(CKqString& text, int) {
    uint32_t type = m_iTypeStr, size = 0, end = m_iEndMark;
    if (m_bTyped && !get(type, 3)) return 0;
    if (type != m_iTypeStr) {
        debug_out() << "Unmatched data type! Received data format is not of string.\n";
        return 0;
    }
    if (!get(size, 11)) return 0;
    int byte = AdvanceToNearestByteBoundary();
    bool inside = byte >= 0 && byte + int64_t(size) <= m_iBitCapacity / 8;
    // inside is tested first, so strnlen() stays within the buffer. The closing zero has to be the
    // last of the size bytes, which refuses size 0 and texts with a zero byte inside.
    if (!inside || strnlen(m_pBuffer + byte, size) + 1 != size) {
        debug_out() << "Error, string length mismatch\n";
        m_iError = LengthMismatch;
        return 0;
    }
    text = m_pBuffer + byte;
    trace("read ", text.GetBuffer());
    m_iBitPos += size * 8;
    return !m_bTyped || (get(end, 3) && end == m_iEndMark);
}

int CKqMemoryStream::CopyTo(CKqStream* stream) {
    auto* to = dynamic_cast<CKqMemoryStream*>(stream);
    int byte = to ? to->AdvanceToNearestByteBoundary() : -1;
    if (byte < 0 || m_iBitUsed > to->m_iBitCapacity - byte * 8) {
        debug_out() << "CKqMemoryStream::CopyTo(), memory overflow\n";
        m_iError = Overflow;
        return 0;
    }
    if (m_iBitUsed) memcpy(to->m_pBuffer + byte, m_pBuffer, usedBytes());
    // 20 used bits copied to byte 2 leave the target's cursor and used mark at 36.
    to->m_iBitPos = to->m_iBitUsed = byte * 8 + m_iBitUsed;
    return 1;
}

int CKqMemoryStream::CopyFrom(const CKqMemoryStream* from) {
    if (from->m_iBitUsed > m_iBitCapacity) return 0;
    if (from->m_iBitUsed) memcpy(m_pBuffer, from->m_pBuffer, from->usedBytes());
    m_iBitPos = std::min(m_iBitPos + from->m_iBitUsed, m_iBitCapacity);
    m_iBitUsed = from->m_iBitUsed;
    return 1;
}

int CKqStringStream::Write(float value, int) {
    m_Values.emplace_back(value);
    return 1;
}

int CKqStringStream::Write(int value, int) {
    m_Values.emplace_back(value);
    return 1;
}

int CKqStringStream::Write(const CKqString& text, int) {
    // The quotes are part of the stored text and come back with Read().
    m_Values.push_back(CKqString("\"") + text + '"');
    return 1;
}

int CKqStringStream::Read(CKqString& text, int) {
    if (IsEnd()) return 0;
    text = m_Values[m_iIndex++];
    return 1;
}

int CKqStringStream::Read(float& value, int) {
    CKqString text;
    if (!Read(text)) return 0;
    value = text.ToFloat();
    return 1;
}

int CKqStringStream::Read(int& value, int) {
    CKqString text;
    if (!Read(text)) return 0;
    value = text.ToInteger();
    return 1;
}

void CKqStringStream::FormatToSQLValueClause(CKqString& out) const {
    for (const CKqString& value : m_Values) {
        if (&value != &m_Values.front()) out += ',';
        const char* text = value.GetBuffer();
        for (int i = 0, last = value.GetLength() - 1; i <= last; ++i) {
            // The first and last quote are the ones Write() added and stay bare; a"b, kept as
            // "a"b", comes out as "a\"b".
            if (text[i] == '\\' || (text[i] == '"' && i > 0 && i < last)) out += '\\';
            out += text[i];
        }
    }
}

int CKqBitArray::WriteBit(int value) {
    if (m_iIndex == m_Bits.size()) {
        debug_out() << "CKqBitArray::WriteBit(), index overflow\n";
        return 0;
    }
    m_Bits[m_iIndex++] = value;
    return 1;
}

int CKqBitArray::ReadBit(int& value) {
    if (m_iIndex == m_Bits.size()) {
        debug_out() << "CKqBitArray::ReadBit(), index overflow\n";
        return 0;
    }
    value = m_Bits[m_iIndex++];
    return 1;
}

// Elements are whole ints, and a stored value other than 1 doesn't count.
bool CKqBitArray::IsBlank() const { return std::count(m_Bits.begin(), m_Bits.end(), 1) == 0; }
