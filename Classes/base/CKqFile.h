#pragma once

#include "base/CKqString.h"

struct CKqFileMode {
    // WRITE holds the bit of READ, and APPEND those of WRITE: a mode counts when all its bits are there.
    static constexpr int MODE_TEXT = 1, MODE_BINARY = 2, MODE_READ = 4, MODE_WRITE = 12, MODE_APPEND = 28,
                         MODE_COMPRESS = 32;
};

// A file on the C library's streams. Values go as text in text mode and as little-endian bytes in binary mode
// (a text as its 32-bit length and the bytes); in packed mode everything is collected and stored as one
// packed frame.
class CKqFile : public CKqFileMode {
public:
    CKqFile(const CKqString& name, int mode, int level = -1);
    CKqFile(FILE* stream, int mode, int closeFile, int level = -1);
    virtual ~CKqFile();
    CKqFile(const CKqFile&) = delete;
    CKqFile& operator=(const CKqFile&) = delete;

    virtual int Read(void* dst, int len);
    virtual int Write(const void* src, int len);

    bool Good() const { return m_pFile && m_bGood; } // false once something couldn't be read whole
    int Flush();
    int CloseIt(int flush);
    int DeclareCompressMode(int on);
    int Seek(long pos);
    int SeekCurrent(long offset);
    int SeekEnd(long offset);
    int FileSize() const;
    CKqFile& Printf(const char* fmt, ...) __attribute__((format(printf, 2, 3)));

    // long is 4 bytes in the file.
    CKqFile& operator<<(char value);
    CKqFile& operator<<(unsigned char value);
    CKqFile& operator<<(int value);
    CKqFile& operator<<(unsigned int value);
    CKqFile& operator<<(long value);
    CKqFile& operator<<(unsigned long value);
    CKqFile& operator<<(float value);
    CKqFile& operator<<(const char* text);
    CKqFile& operator<<(const CKqString& text);

    // What can't be read whole leaves its target unchanged; a text is empty then.
    CKqFile& operator>>(char& value);
    CKqFile& operator>>(unsigned char& value);
    CKqFile& operator>>(int& value);
    CKqFile& operator>>(unsigned int& value);
    CKqFile& operator>>(long& value);
    CKqFile& operator>>(unsigned long& value);
    CKqFile& operator>>(float& value);
    CKqFile& operator>>(CKqString& text);

protected:
    bool has(int mode) const { return (m_iMode & mode) == mode; }
    bool readWhole(void* dst, int len);
    bool readWord(CKqString& word);
    bool readNumber(int32_t& value);
    void _SkipBlank();
    int _InitCompressData();
    int _CompressData();

    inline static thread_local char m_buf[256]; // for Printf

    CKqString m_sFileName;
    FILE* m_pFile = nullptr;
    int m_bCloseFile;
    int m_iMode;
    int m_iCompressLevel;
    bool m_bGood = true;
    std::string m_pData; // packed mode: what was collected for writing, or what was unpacked
    int m_iDataPos = 0;  // packed mode: the read position
};

// Every byte is XORed with a repeating key; a new object reads the bytes in the order they were written in.
class CKqCryptFile : public CKqFile {
public:
    CKqCryptFile(const CKqString& key, const CKqString& name, int mode);
    CKqCryptFile(const CKqString& key, FILE* stream, int mode, int closeFile);

    int SetSalt(const CKqString& key);
    int Read(void* dst, int len) override;
    int Write(const void* src, int len) override;

private:
    void scramble(char* bytes, int len);

    CKqString m_sSalt;
    int m_iSaltPos = 0;
};

class CKqFileEx {
public:
    static int DeleteFile(const char* path, int = 0, int = 0);
    static int _DeleteDir(const char* path, int = 0, int = 0);
    // Only an empty folder goes: CKqFileFinder finds nothing that could be deleted below it.
    static int DeleteDir(const char* path, int files, int dirs, int = 0, int = 0) { return _DeleteDir(path); }
};
