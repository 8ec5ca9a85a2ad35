#pragma once

#include <cstdarg>
#include <cstdint>
#include <cstdio>
#include <string>

// A growable array of bytes with a length and a closing zero byte. It knows no character set; where a
// "dbcs" flag is taken, a byte of 0x80 or above begins a two-byte character that is never split.
class CKqString {
public:
    static constexpr int CKqSTRING_MEN_SIZE = 16;
    static const CKqString BLANK;

    constexpr CKqString() noexcept : m_pBuffer(_m_cNullPtr) {}
    CKqString(const char* text) : CKqString(text, 0) {}
    CKqString(const char* text, int room); // room: bytes to reserve, when the text will grow
    CKqString(const std::string& text);
    CKqString(const CKqString& other);
    CKqString(CKqString&& other) noexcept;
    explicit CKqString(char c);
    explicit CKqString(int value);
    explicit CKqString(float value);
    ~CKqString();

    CKqString& operator=(const CKqString& other);
    CKqString& operator=(CKqString&& other) noexcept;
    operator std::string() const { return {m_pBuffer, size_t(m_iLength)}; }

    const char* GetBuffer() const { return m_pBuffer; }
    int GetLength() const { return m_iLength; }
    void Empty();

    CKqString& operator+=(const CKqString& other);
    CKqString& operator+=(char c);
    CKqString operator+(const CKqString& other) const;
    CKqString operator+(char c) const;
    CKqString& operator-=(const CKqString& other); // removes the first occurrence
    void Insert(int pos, const CKqString& other);
    int ReplaceChar(char from, char to);
    int ReplaceSubString(const CKqString& find, const CKqString& with, int caseSensitive);
    CKqString& Inverse();
    int Upper();
    int Lower();
    CKqString ToUpper() const;
    int AddSlashes();
    CKqString& RemoveLeftString(int n, int dbcs);
    CKqString& RemoveRightString(int n, int dbcs);

    int Find(char c, int start = 0, int backward = 0) const;
    int FindSubString(const CKqString& sub, int caseSensitive = 1, int start = 0, int dbcs = 0) const;
    CKqString SubString(int start, int count, int dbcs = 0) const;
    bool operator==(const CKqString& other) const;
    bool operator==(const char* text) const;
    bool operator==(const char& c) const;
    bool operator<(const CKqString& other) const;
    bool IsNumeral() const;
    bool Splits(int pos) const; // pos lies between the two bytes of a character

    // Store at most 1022 characters; the result is the length before that cut.
    int Printf(const char* fmt, ...) __attribute__((format(printf, 2, 3)));
    int PrintfAppend(const char* fmt, ...) __attribute__((format(printf, 2, 3)));
    int32_t ToInteger() const;
    int32_t ToLong() const { return ToInteger(); }
    int64_t ToLongLong() const;
    float ToFloat() const;
    CKqString ToBig5() const;
    void EncryptWith(const CKqString& key);
    void DecryptWith(const CKqString& key) { EncryptWith(key); }

    int Write(FILE* stream, int withLength) const;
    int Read(FILE* stream, int append);

private:
    void _AllocMemory(int n, bool keep);
    void splice(int pos, int gone, const char* bytes, int n);
    int changeCase(char first, char last);
    int format(const char* fmt, va_list args, int keep);
    template<class T> T parse() const;

    static char _m_cNullPtr[1]; // the buffer of every string that owns none

    int32_t m_iBufSize = 0; // bytes allocated, the closing zero included; 0: none
    int32_t m_iLength = 0;
    char* m_pBuffer;
};
