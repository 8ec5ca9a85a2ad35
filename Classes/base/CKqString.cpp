/*
 * A byte string that owns its buffer and edits it mostly through splice(), which replaces one
 * stretch of bytes by another and calls _AllocMemory() for the room. A string without a buffer has
 * m_iBufSize 0 and points at a shared zero byte that must stay zero. The length is stored, so zero
 * bytes may stand inside a text, while the number parsers rely on the closing zero to stop.
 * Cutting and searching can respect two-byte characters, with Splits() and isWide() finding their
 * borders.
 */
#include "base/CKqString.h"

#include <algorithm>
#include <cstring>
#include <type_traits>
#include <utility>

#include "base/CKqNumber.h"
#include "base/PackedFrame.h"

namespace {

bool isWide(char c) { return static_cast<unsigned char>(c) >= 0x80; }
bool isDigit(char c) { return c >= '0' && c <= '9'; }

int hexDigit(char c) {
    if (isDigit(c)) return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return 0;
}

} // namespace

char CKqString::_m_cNullPtr[1] = {0};
// Initialized at compile time, so code that runs while other statics are being built can already
// use it.
constinit const CKqString CKqString::BLANK;

CKqString::CKqString(const char* text, int room) : CKqString() {
    int length = text ? int(strlen(text)) : 0;
    _AllocMemory(std::max(room, length), false);
    splice(0, 0, text, length);
}

CKqString::CKqString(const std::string& text) : CKqString() { splice(0, 0, text.data(), int(text.size())); }
CKqString::CKqString(const CKqString& other) : CKqString() { splice(0, 0, other.m_pBuffer, other.m_iLength); }
CKqString::CKqString(CKqString&& other) noexcept : CKqString() { *this = std::move(other); }
CKqString::CKqString(char c) : CKqString() { splice(0, 0, &c, 1); }
CKqString::CKqString(int value) : CKqString(CKqInteger(value).ToString()) {}
CKqString::CKqString(float value) : CKqString(CKqFloat(value).ToString()) {}

CKqString::~CKqString() {
    if (m_iBufSize) delete[] m_pBuffer;
}

CKqString& CKqString::operator=(const CKqString& other) {
    if (this == &other) return *this;
    // keep is false, so a larger buffer is made without copying the old text; one that is large
    // enough is used again with the text still in it, which is why Empty() must follow.
    _AllocMemory(other.m_iLength, false);
    Empty();
    splice(0, 0, other.m_pBuffer, other.m_iLength);
    return *this;
}

CKqString& CKqString::operator=(CKqString&& other) noexcept {
    std::swap(m_iBufSize, other.m_iBufSize);
    std::swap(m_iLength, other.m_iLength);
    std::swap(m_pBuffer, other.m_pBuffer);
    return *this;
}

// The first buffer is exact, for texts that never grow; later ones grow in steps.
void CKqString::_AllocMemory(int n, bool keep) {
    // n leaves out the closing zero, so a buffer of n bytes is too small and n must be below
    // m_iBufSize.
    if (n <= 0 || n < m_iBufSize) return;
    // A first text of 5 bytes gets 6; when it grows to 6, 6 / 16 + 1 steps make 16, and a length
    // of 16 would make 32.
    int size = m_iBufSize ? (n / CKqSTRING_MEN_SIZE + 1) * CKqSTRING_MEN_SIZE : n + 1;
    char* buffer = new char[size];
    if (!keep) m_iLength = 0;
    memcpy(buffer, m_pBuffer, m_iLength);
    buffer[m_iLength] = 0;
    if (m_iBufSize) delete[] m_pBuffer;
    m_pBuffer = buffer;
    m_iBufSize = size;
}

// Puts n bytes, which lie outside this text, in the place of those that go.
void CKqString::splice(int pos, int gone, const char* bytes, int n) {
    int length = m_iLength - gone + n;
    _AllocMemory(length, true);
    // Still no buffer means the result is empty; going on would write into the shared zero byte.
    if (!m_iBufSize) return;
    // The tail moves before the new bytes arrive. Replacing 2 bytes at 1 of "abcdef" by "XYZW"
    // shifts "def" from 3 to 5 and gives "aXYZWdef".
    memmove(m_pBuffer + pos + n, m_pBuffer + pos + gone, m_iLength - pos - gone);
    if (n) memcpy(m_pBuffer + pos, bytes, n);
    m_iLength = length;
    m_pBuffer[length] = 0;
}

void CKqString::Empty() { splice(0, m_iLength, nullptr, 0); }

CKqString& CKqString::operator+=(const CKqString& other) {
    Insert(m_iLength, other);
    return *this;
}

CKqString& CKqString::operator+=(char c) {
    splice(m_iLength, 0, &c, 1);
    return *this;
}

CKqString CKqString::operator+(const CKqString& other) const {
    CKqString sum("", m_iLength + other.m_iLength);
    return (sum += *this) += other;
}

CKqString CKqString::operator+(char c) const {
    CKqString sum("", m_iLength + 1);
    return (sum += *this) += c;
}

CKqString& CKqString::operator-=(const CKqString& other) {
    int at = FindSubString(other);
    if (at >= 0) splice(at, other.m_iLength, nullptr, 0);
    return *this;
}

void CKqString::Insert(int pos, const CKqString& other) {
    // splice() may free or shift the very bytes it is to copy, so a string inserted into itself is
    // copied first.
    if (this == &other) return Insert(pos, CKqString(other));
    splice(std::clamp(pos, 0, m_iLength), 0, other.m_pBuffer, other.m_iLength);
}

int CKqString::ReplaceChar(char from, char to) {
    int count = int(std::count(m_pBuffer, m_pBuffer + m_iLength, from));
    std::replace(m_pBuffer, m_pBuffer + m_iLength, from, to);
    return count;
}

int CKqString::ReplaceSubString(const CKqString& find, const CKqString& with, int caseSensitive) {
    if (!find.m_iLength) return 0;
    CKqString text("", m_iLength);
    int count = 0, from = 0;
    // Searches the unchanged original and goes on behind each match, so inserted text isn't
    // searched again: "a" to "aa" in "aba" gives "aabaa" and a count of 2.
    for (int at; (at = FindSubString(find, caseSensitive, from)) >= 0; from = at + find.m_iLength, ++count) {
        text.splice(text.m_iLength, 0, m_pBuffer + from, at - from);
        text += with;
    }
    text.splice(text.m_iLength, 0, m_pBuffer + from, m_iLength - from);
    if (count) *this = std::move(text);
    return count;
}

CKqString& CKqString::Inverse() {
    std::reverse(m_pBuffer, m_pBuffer + m_iLength);
    return *this;
}

int CKqString::changeCase(char first, char last) {
    int count = 0;
    for (int i = 0; i < m_iLength; ++i) {
        char& c = m_pBuffer[i];
        // The second byte of a two-byte character can look like a letter, so it is skipped with
        // the first; the byte after a zero byte is skipped too.
        if (!c || isWide(c)) {
            ++i;
        } else if (c >= first && c <= last) {
            c ^= 'a' ^ 'A';
            ++count;
        }
    }
    return count;
}

int CKqString::Upper() { return changeCase('a', 'z'); }
int CKqString::Lower() { return changeCase('A', 'Z'); }

CKqString CKqString::ToUpper() const {
    CKqString text = *this;
    text.Upper();
    return text;
}

int CKqString::AddSlashes() {
    // The explicit length 4 brings the zero byte into the set. With it's, the text becomes it\'s
    // and the result is the new length 5.
    static constexpr std::string_view special("\0\"'\\", 4);
    std::string text;
    for (int i = 0; i < m_iLength; ++i) {
        if (special.find(m_pBuffer[i]) != special.npos) text += '\\';
        text += m_pBuffer[i];
    }
    if (int(text.size()) != m_iLength) *this = CKqString(text);
    return m_iLength;
}

bool CKqString::Splits(int pos) const {
    // Must walk from the start, as a second byte can't be told by its value. For the bytes A4 40
    // 41, Splits(1) is true and Splits(2) false. With pos at the length, true means that the last
    // character lacks its second byte.
    int i = 0;
    while (i < pos) i += isWide(m_pBuffer[i]) ? 2 : 1;
    return i > pos;
}

CKqString& CKqString::RemoveLeftString(int n, int dbcs) {
    if (n <= 0) return *this;
    n = std::min(n, m_iLength);
    // A cut inside a character takes the whole character; RemoveRightString() does the same by
    // moving end back.
    if (dbcs && n < m_iLength && Splits(n)) ++n;
    splice(0, n, nullptr, 0);
    return *this;
}

CKqString& CKqString::RemoveRightString(int n, int dbcs) {
    if (n <= 0) return *this;
    int end = m_iLength - std::min(n, m_iLength);
    if (dbcs && Splits(end)) --end;
    splice(end, m_iLength - end, nullptr, 0);
    return *this;
}

int CKqString::Find(char c, int start, int backward) const {
    for (int i = start; i >= 0 && i < m_iLength; i += backward ? -1 : 1)
        if (m_pBuffer[i] == c) return i;
    return -1;
}

int CKqString::FindSubString(const CKqString& sub, int caseSensitive, int start, int dbcs) const {
    if (!caseSensitive) return ToUpper().FindSubString(sub.ToUpper(), 1, start, dbcs);
    if (!sub.m_iLength) return -1;
    for (int i = std::max(start, 0); i <= m_iLength - sub.m_iLength;
         i += dbcs && isWide(m_pBuffer[i]) ? 2 : 1)
        if (!memcmp(m_pBuffer + i, sub.m_pBuffer, sub.m_iLength)) return i;
    return -1;
}

CKqString CKqString::SubString(int start, int count, int dbcs) const {
    if (start < 0 || start >= m_iLength || count <= 0 || count > m_iLength - start) return BLANK;
    if (dbcs && Splits(start)) ++start;
    // start may just have moved by one, so start + count can lie one behind the end.
    int end = std::min(start + count, m_iLength);
    if (dbcs && Splits(end)) --end;
    CKqString part;
    if (end > start) part.splice(0, 0, m_pBuffer + start, end - start);
    return part;
}

bool CKqString::operator==(const CKqString& other) const {
    return m_iLength == other.m_iLength && !memcmp(m_pBuffer, other.m_pBuffer, m_iLength);
}

bool CKqString::operator==(const char* text) const {
    return text && strlen(text) == size_t(m_iLength) && !memcmp(m_pBuffer, text, m_iLength);
}

bool CKqString::operator==(const char& c) const { return m_iLength == 1 && *m_pBuffer == c; }

bool CKqString::operator<(const CKqString& other) const {
    int order = memcmp(m_pBuffer, other.m_pBuffer, std::min(m_iLength, other.m_iLength));
    return order ? order < 0 : m_iLength < other.m_iLength;
}

bool CKqString::IsNumeral() const {
    const char* p = m_pBuffer;
    while (*p == ' ') ++p;
    if (*p == '+' || *p == '-') ++p;
    // A digit must come first after blanks and sign, so ".5" is no numeral, while "1 2" is, as
    // later blanks are let through.
    if (!isDigit(*p)) return false;
    int points = 0;
    for (; p < m_pBuffer + m_iLength; ++p) {
        if (*p == '.')
            ++points;
        else if (!isDigit(*p) && *p != ' ')
            return false;
    }
    return points <= 1;
}

int CKqString::format(const char* fmt, va_list args, int keep) {
    char work[1023];
    // vsnprintf() tells the length the whole text would have: 2000 characters are stored as 1022
    // and reported as 2000. Formatting into work first lets the arguments point into this very
    // string.
    int length = std::max(vsnprintf(work, sizeof work, fmt, args), 0);
    splice(keep, m_iLength - keep, work, std::min(length, int(sizeof work) - 1));
    return length;
}

int CKqString::Printf(const char* fmt, ...) {
    va_list args;
    va_start(args, fmt);
    int length = format(fmt, args, 0);
    va_end(args);
    return length;
}

int CKqString::PrintfAppend(const char* fmt, ...) {
    va_list args;
    va_start(args, fmt);
    int length = format(fmt, args, m_iLength);
    va_end(args);
    return length;
}

// "0x" makes every later byte a hexadecimal digit; too large values wrap.
template<class T> T CKqString::parse() const {
    // Unsigned, so overflow wraps by rule: both "4294967295" and "0xFFFFFFFF" give -1 as int32_t.
    std::make_unsigned_t<T> value = 0;
    const char* p = m_pBuffer;
    while (*p == ' ') ++p;
    if (p[0] == '0' && (p[1] == 'x' || p[1] == 'X')) {
        for (p += 2; p < m_pBuffer + m_iLength; ++p) value = value * 16 + hexDigit(*p);
        return T(value);
    }
    bool negative = *p == '-';
    if (*p == '+' || *p == '-') ++p;
    for (; isDigit(*p); ++p) value = value * 10 + (*p - '0');
    return T(negative ? 0 - value : value);
}

int32_t CKqString::ToInteger() const { return parse<int32_t>(); }
int64_t CKqString::ToLongLong() const { return parse<int64_t>(); }

float CKqString::ToFloat() const {
    const char* p = m_pBuffer;
    while (*p == ' ') ++p;
    float sign = *p == '-' ? -1.f : 1.f;
    if (*p == '+' || *p == '-') ++p;
    float whole = 0, part = 0;
    for (; isDigit(*p); ++p) whole = whole * 10 + float(*p - '0');
    if (*p == '.') {
        const char* first = ++p;
        for (; isDigit(*p); ++p) part = part * 10 + float(*p - '0');
        // One division for each digit: ".25" collects 25, then 2.5, then 0.25. An exponent isn't
        // read, so "1e3" is 1.
        for (; p > first; --p) part /= 10;
    }
    return sign * (whole + part);
}

// Full-width signs for ASCII letters, digits, plus, minus and blank.
CKqString CKqString::ToBig5() const {
    static constexpr struct {
        char first, last;
        int code; // of the first
    } ranges[] = {{'0', '9', 0xA2AF}, {'A', 'Z', 0xA2CF}, {'a', 'v', 0xA2E9}, {'w', 'z', 0xA340},
                  {'+', '+', 0xA1CF}, {'-', '-', 0xA1D0}, {' ', ' ', 0xA140}};
    CKqString text("", m_iLength * 2);
    for (int i = 0; i < m_iLength; ++i) {
        char c = m_pBuffer[i];
        auto range = std::find_if(std::begin(ranges), std::end(ranges),
                                  [c](auto& r) { return c >= r.first && c <= r.last; });
        if (range != std::end(ranges)) {
            // 'b' is one past 'a', so 0xA2E9 becomes 0xA2EA and goes out high byte first.
            int code = range->code + c - range->first;
            (text += char(code >> 8)) += char(code);
        } else {
            text += c;
            // An existing two-byte character is copied whole, or its second byte could be taken
            // for a letter.
            if (isWide(c) && i + 1 < m_iLength) text += m_pBuffer[++i];
        }
    }
    return text;
}

void CKqString::EncryptWith(const CKqString& key) {
    // The length is a divisor below. Key bytes are taken from the middle on, for a key of 3 in the
    // order 1, 2, 0, and a second pass with the same key restores the text.
    if (!key.m_iLength) return;
    for (int i = 0; i < m_iLength; ++i)
        m_pBuffer[i] ^= key.m_pBuffer[(key.m_iLength / 2 + i) % key.m_iLength];
}

int CKqString::Write(FILE* stream, int withLength) const {
    if (withLength && fwrite(&m_iLength, sizeof m_iLength, 1, stream) != 1) return 0;
    return int(fwrite(m_pBuffer, 1, m_iLength, stream));
}

int CKqString::Read(FILE* stream, int append) {
    int32_t count = 0;
    std::string bytes;
    auto source = [stream](void* dst, size_t n) { return fread(dst, 1, n, stream) == n; };
    if (!source(&count, sizeof count) || count <= 0 || !frame::take(source, count, bytes)) return 0;
    // Comes after the reading, so a failed read leaves the old text.
    if (!append) Empty();
    *this += CKqString(bytes.c_str()); // a text ends at its first zero byte
    return count;
}
