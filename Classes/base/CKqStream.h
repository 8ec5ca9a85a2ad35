#pragma once

#include <deque>

#include "base/CKqString.h"

// Values one after another. bits: what an int (1 to 32) or a float (10 to 32) takes in a packed stream.
// Everything answers 0 when it fails.
class CKqStream {
public:
    enum Type { Memory = 1, Strings };
    static constexpr int m_iTypeInt = 0, m_iTypeUInt = 1, m_iTypeFloat = 2, m_iTypeStr = 3, m_iTypeBytes = 4,
                         m_iEndMark = 5, m_iMaxStringSize = 1024;
    inline static int m_sExtraDebug = 0; // every value written or read is traced in the log

    explicit CKqStream(Type type) : m_iStreamType(type) {}
    virtual ~CKqStream() = default;
    virtual void Reset() = 0; // to the first value
    virtual int Write(float value, int bits) = 0;
    virtual int Write(int value, int bits) = 0;
    virtual int Write(const CKqString& text, int bits = 0) = 0;
    virtual int Read(float& value, int bits) = 0;
    virtual int Read(int& value, int bits) = 0;
    virtual int Read(CKqString& text, int bits = 0) = 0;

    const Type m_iStreamType;
};

inline int m_igErrCode = 0; // 1 once any stream was read beyond its end

// Packs values into a buffer, each byte filled from its lowest bit and each value starting with its own. A
// typed stream stands guard over its readers: every value has its type and size before and an end mark behind
// it. An int read back has no sign, unless it took all 32 bits.
class CKqMemoryStream : public CKqStream {
public:
    enum Error { Overflow = 1, LengthMismatch = 4 };

    explicit CKqMemoryStream(int size, int own = 1); // bytes; own: the buffer goes with the stream
    CKqMemoryStream(char* buffer, int size);         // a buffer of the caller; -1: of 64 kB
    ~CKqMemoryStream() override;
    CKqMemoryStream(const CKqMemoryStream&) = delete;
    CKqMemoryStream& operator=(const CKqMemoryStream&) = delete;

    void CreateBuffer(int size);
    void DeleteBuffer();
    // attached: what is to be deleted in the buffer's place, when that lies inside something.
    void AttachBuffer(char* buffer, int size, char* attached = nullptr);
    char* DetachBuffer();
    char* GetBuffer() const { return m_pBuffer; }

    void Reset() override { m_iBitPos = m_iBitUsed = 0; }
    void Rewind() { m_iBitPos = 0; }
    int AdvanceToNearestByteBoundary(); // the byte's index, or -1 behind the end
    bool IsBlank() const;

    int Write(float value, int bits) override;
    int Write(int value, int bits) override;
    int Write(const CKqString& text, int bits = 0) override; // at most 1023 bytes
    int Read(float& value, int bits) override;
    int Read(int& value, int bits) override;
    int Read(CKqString& text, int bits = 0) override;
    // The opposite packing, without marks: from the highest bit of a byte and of the value.
    int WritePack(uint32_t value, uint32_t bits);
    int ReadPack(uint32_t& value, uint32_t bits);

    int
    CopyTo(CKqStream* to); // behind what it holds, at a whole byte; a stream of texts has no room for bits
    int CopyFrom(const CKqMemoryStream* from); // over its start

    void Dump() const {}

    int m_bTyped = 1;
    int m_iError = 0;
    int m_bValueError = 0; // a value didn't fit its bits

private:
    bool put(uint32_t value, int bits);
    bool get(uint32_t& value, int bits);
    bool putMarks(int type, int bits);
    bool fits(int64_t bits, const char* operation);
    int overflow(const char* operation);
    void movedTo(int pos);
    int usedBytes() const { return (m_iBitUsed + 7) / 8; }

    int m_iBitPos = 0, m_iBitUsed = 0, m_iBitCapacity = 0;
    int m_bOwnBuffer;
    char* m_pBuffer = nullptr;
    char* m_pAttached = nullptr;
};

// Keeps the values as texts.
class CKqStringStream : public CKqStream {
public:
    CKqStringStream() : CKqStream(Strings) {}
    void Reset() override { m_iIndex = 0; }
    int Write(float value, int bits = 0) override;
    int Write(int value, int bits = 0) override;
    int Write(const CKqString& text, int bits = 0) override; // kept in double quotes
    int Read(float& value, int bits = 0) override;
    int Read(int& value, int bits = 0) override;
    int Read(CKqString& text, int bits = 0) override;
    bool IsEnd() const { return m_iIndex == m_Values.size(); }
    void FormatToSQLValueClause(CKqString& out) const; // 1,"a\\b"

private:
    std::deque<CKqString> m_Values;
    size_t m_iIndex = 0;
};

// Bits with a cursor that reading and writing share.
class CKqBitArray {
public:
    explicit CKqBitArray(int capacity) : m_Bits(capacity) {}
    int WriteBit(int value);
    int ReadBit(int& value);
    bool IsBlank() const;
    void Clear() { m_Bits.assign(m_Bits.size(), 0); }

private:
    std::deque<int> m_Bits;
    size_t m_iIndex = 0;
};
