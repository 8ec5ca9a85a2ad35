#include "base/CKqFile.h"

#include <cstdarg>
#include <cstring>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

#include "base/CKqLog.h"
#include "base/PackedFrame.h"

namespace {

constexpr char initError[] = "CKqFile::_InitCompressData() error !";
constexpr int bigImage = 10000000;

} // namespace

CKqFile::CKqFile(const CKqString& name, int mode, int level)
    : m_sFileName(name), m_bCloseFile(1), m_iMode(mode), m_iCompressLevel(level) {
    std::string how = has(MODE_APPEND) ? "a+" : has(MODE_WRITE) ? "w+" : "r";
    if (!has(MODE_WRITE)) m_iMode |= MODE_READ;
    if (has(MODE_BINARY))
        how += "b";
    else
        m_iMode |= MODE_TEXT;
    if (!name.GetLength()) return;
    m_pFile = fopen(name.GetBuffer(), how.c_str());
    if (!m_pFile) {
        debug_out().DisplayMsg(0, "CKqFile::CKqFile()", "open file %s Fail!", name.GetBuffer());
        m_iMode &= ~MODE_COMPRESS;
    }
    _InitCompressData();
}

CKqFile::CKqFile(FILE* stream, int mode, int closeFile, int level)
    : m_pFile(stream), m_bCloseFile(closeFile), m_iMode(mode), m_iCompressLevel(level) {
    if (!has(MODE_WRITE)) m_iMode |= MODE_READ;
    _InitCompressData();
}

CKqFile::~CKqFile() { CloseIt(1); }

int CKqFile::_InitCompressData() {
    if (!has(MODE_COMPRESS)) return 1;
    if (!has(MODE_BINARY)) {
        debug_out().DisplayMsg(1, CKqLog::Errors, initError, "Compress mode must with binary mode !");
        m_iMode &= ~MODE_COMPRESS;
        return 0;
    }
    m_pData.clear();
    m_iDataPos = 0;
    if (has(MODE_WRITE) || !m_pFile) return 1;

    m_bGood = false;
    auto source = [this](void* dst, size_t n) { return fread(dst, 1, n, m_pFile) == n; };
    switch (frame::unpack(source, m_pData)) {
    case frame::Result::Short:
        debug_out().DisplayMsg(1, CKqLog::Errors, initError, "read src. buffer fail !");
        return 0;
    case frame::Result::Damaged:
        debug_out().DisplayMsg(1, CKqLog::Errors, initError, "Uncompress Data fail !");
        return 0;
    case frame::Result::Uneven:
        debug_out().DisplayMsg(1, CKqLog::Errors, initError, "Uncompress Data inconsistant !!");
        break;
    case frame::Result::Good: break;
    }
    if (m_pData.size() > bigImage)
        debug_out().DisplayMsg(1, CKqLog::Errors, initError, "Uncompress Data to big !!");
    m_bGood = true;
    return 1;
}

// Stores what was collected as one frame. After a failure it stays collected.
int CKqFile::_CompressData() {
    if (!has(MODE_WRITE) || !has(MODE_COMPRESS) || m_pData.empty()) return 1;
    std::string packed = frame::pack(m_pData, m_iCompressLevel);
    if (packed.empty()) {
        debug_out().DisplayMsg(1, CKqLog::Errors, "CKqFile::_CompressData() error !", "Compress Data fail !");
        return 0;
    }
    if (fwrite(packed.data(), 1, packed.size(), m_pFile) != packed.size()) return 0;
    std::string().swap(m_pData);
    return 1;
}

int CKqFile::Read(void* dst, int len) {
    if (!m_pFile || len <= 0) return 0;
    if (!has(MODE_COMPRESS)) return int(fread(dst, 1, len, m_pFile));
    if (len > int(m_pData.size()) - m_iDataPos) {
        debug_out().DisplayMsg(1, CKqLog::Errors, "UtFile::Read() error !",
                               "Read compressed file Fail - %s, read size:%d", m_sFileName.GetBuffer(), len);
        return 0;
    }
    memcpy(dst, m_pData.data() + m_iDataPos, len);
    m_iDataPos += len;
    return len;
}

int CKqFile::Write(const void* src, int len) {
    if (!m_pFile || len <= 0) return 0;
    if (!has(MODE_COMPRESS)) return int(fwrite(src, 1, len, m_pFile));
    m_pData.append(static_cast<const char*>(src), len);
    return len;
}

int CKqFile::Flush() {
    if (!m_pFile) return 0;
    int packed = _CompressData();
    return fflush(m_pFile) == 0 && packed;
}

int CKqFile::CloseIt(int flush) {
    if (!m_pFile) return 0;
    if (!m_bCloseFile) return has(MODE_WRITE) && flush ? Flush() : 1;
    int packed = _CompressData();
    return fclose(std::exchange(m_pFile, nullptr)) == 0 && packed;
}

int CKqFile::DeclareCompressMode(int on) {
    if (!has(MODE_BINARY)) return 0;
    if (has(MODE_COMPRESS) == bool(on)) return 1;
    if (on) {
        m_iMode |= MODE_COMPRESS;
        return _InitCompressData();
    }
    int packed = _CompressData();
    m_iMode &= ~MODE_COMPRESS;
    return packed;
}

int CKqFile::Seek(long pos) { return m_pFile && !fseek(m_pFile, pos, SEEK_SET); }
int CKqFile::SeekCurrent(long offset) { return m_pFile && !fseek(m_pFile, offset, SEEK_CUR); }
int CKqFile::SeekEnd(long offset) { return m_pFile && !fseek(m_pFile, offset, SEEK_END); }

int CKqFile::FileSize() const {
    if (!m_pFile) return -1;
    struct stat info;
    if (!fstat(fileno(m_pFile), &info)) return int(info.st_size);
    gout() << "Get filesize error\n";
    return -1;
}

CKqFile& CKqFile::Printf(const char* fmt, ...) {
    va_list args;
    va_start(args, fmt);
    vsnprintf(m_buf, sizeof m_buf, fmt, args);
    va_end(args);
    return *this << m_buf;
}

// A file that holds less has ended: what is left of it is no value.
bool CKqFile::readWhole(void* dst, int len) {
    if (Read(dst, len) == len) return true;
    m_bGood = false;
    if (has(MODE_COMPRESS))
        m_iDataPos = int(m_pData.size());
    else
        SeekEnd(0);
    return false;
}

void CKqFile::_SkipBlank() {
    int c;
    do c = fgetc(m_pFile);
    while (c == '\n' || c == '\r' || c == ' ');
    ungetc(c, m_pFile);
}

bool CKqFile::readWord(CKqString& word) {
    if (!m_pFile) return false;
    _SkipBlank();
    int c = fgetc(m_pFile);
    if (c == EOF) return false;
    for (; c != EOF && !strchr("\t\n\r ", c); c = fgetc(m_pFile)) word += char(c);
    return true;
}

bool CKqFile::readNumber(int32_t& value) {
    if (has(MODE_BINARY)) return readWhole(&value, sizeof value);
    CKqString word;
    if (!readWord(word)) return false;
    value = word.ToInteger();
    return true;
}

CKqFile& CKqFile::operator<<(char value) {
    Write(&value, 1);
    return *this;
}

CKqFile& CKqFile::operator<<(int value) {
    if (!has(MODE_BINARY)) return *this << CKqString(value);
    Write(&value, sizeof value);
    return *this;
}

CKqFile& CKqFile::operator<<(float value) {
    if (!has(MODE_BINARY)) return *this << CKqString(value);
    Write(&value, sizeof value);
    return *this;
}

CKqFile& CKqFile::operator<<(const CKqString& text) {
    if (has(MODE_BINARY)) *this << text.GetLength();
    Write(text.GetBuffer(), text.GetLength());
    return *this;
}

CKqFile& CKqFile::operator<<(unsigned char value) { return *this << char(value); }
CKqFile& CKqFile::operator<<(unsigned int value) { return *this << int(value); }
CKqFile& CKqFile::operator<<(long value) { return *this << int(value); }
CKqFile& CKqFile::operator<<(unsigned long value) { return *this << int(value); }
CKqFile& CKqFile::operator<<(const char* text) { return *this << CKqString(text); }

CKqFile& CKqFile::operator>>(char& value) {
    readWhole(&value, 1);
    return *this;
}

CKqFile& CKqFile::operator>>(int& value) {
    int32_t read;
    if (readNumber(read)) value = read;
    return *this;
}

CKqFile& CKqFile::operator>>(long& value) {
    int32_t read;
    if (readNumber(read)) value = read;
    return *this;
}

CKqFile& CKqFile::operator>>(unsigned long& value) {
    int32_t read;
    if (readNumber(read)) value = uint32_t(read);
    return *this;
}

CKqFile& CKqFile::operator>>(float& value) {
    CKqString word;
    float read;
    if (has(MODE_BINARY) ? readWhole(&read, sizeof read) : readWord(word))
        value = has(MODE_BINARY) ? read : word.ToFloat();
    return *this;
}

CKqFile& CKqFile::operator>>(CKqString& text) {
    text.Empty();
    if (!has(MODE_BINARY)) {
        readWord(text);
        return *this;
    }
    int32_t length = 0;
    std::string bytes;
    auto source = [this](void* dst, size_t n) { return readWhole(dst, int(n)); };
    if (readNumber(length) && frame::take(source, length, bytes)) text = bytes.c_str();
    return *this;
}

CKqFile& CKqFile::operator>>(unsigned char& value) { return *this >> reinterpret_cast<char&>(value); }
CKqFile& CKqFile::operator>>(unsigned int& value) { return *this >> reinterpret_cast<int&>(value); }

CKqCryptFile::CKqCryptFile(const CKqString& key, const CKqString& name, int mode)
    : CKqFile(name, (mode | MODE_BINARY) & ~MODE_COMPRESS), m_sSalt(key) {}

CKqCryptFile::CKqCryptFile(const CKqString& key, FILE* stream, int mode, int closeFile)
    : CKqFile(stream, (mode | MODE_BINARY) & ~MODE_COMPRESS, closeFile), m_sSalt(key) {}

int CKqCryptFile::SetSalt(const CKqString& key) {
    if (!key.GetLength()) return 0;
    m_sSalt = key;
    m_iSaltPos %= key.GetLength();
    return 1;
}

void CKqCryptFile::scramble(char* bytes, int len) {
    for (int i = 0; m_sSalt.GetLength() && i < len; ++i) {
        bytes[i] ^= m_sSalt.GetBuffer()[m_iSaltPos];
        m_iSaltPos = (m_iSaltPos + 1) % m_sSalt.GetLength();
    }
}

int CKqCryptFile::Write(const void* src, int len) {
    if (len <= 0) return 0;
    std::string bytes(static_cast<const char*>(src), len);
    scramble(bytes.data(), len);
    return CKqFile::Write(bytes.data(), len);
}

int CKqCryptFile::Read(void* dst, int len) {
    if (len <= 0) return 0;
    std::string bytes(len, '\0');
    int count = CKqFile::Read(bytes.data(), len);
    if (count == len) {
        scramble(bytes.data(), len);
        memcpy(dst, bytes.data(), len);
    }
    return count;
}

int CKqFileEx::DeleteFile(const char* path, int, int) { return !chmod(path, 0750) && !unlink(path); }
int CKqFileEx::_DeleteDir(const char* path, int, int) { return !chmod(path, 0750) && !rmdir(path); }
