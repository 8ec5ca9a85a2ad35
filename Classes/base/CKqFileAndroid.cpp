#include "base/CKqFileAndroid.h"

#include <algorithm>
#include <cstring>

#include "base/CKqLog.h"
#include "base/PackedFrame.h"
#include "engine/core/files.h"

CKqFileAndroid::CKqFileAndroid(const CKqString& name, int mode, int) : m_iMode(mode) {
    if (!name.GetLength()) return;
    if (!eng::files::read(name, m_pRawData)) {
        debug_out().DisplayMsg(0, "CKqFileAndroid::CKqFileAndroid()", "open file %s Fail!", name.GetBuffer());
        return;
    }
    m_iMode& MODE_COMPRESS ? _InitCompressData() : serve(m_pRawData);
}

void CKqFileAndroid::serve(const std::string& image) {
    m_pData = image.c_str();
    m_iDataSize = int(image.size());
}

// Serves what the frame holds; nothing when it is damaged.
void CKqFileAndroid::_InitCompressData() {
    constexpr char title[] = "CKqFile::_InitCompressData() error !";
    if (!(m_iMode & MODE_BINARY))
        debug_out().DisplayMsg(1, CKqLog::Errors, title, "Compress mode must with binary mode !");
    if (!(m_iMode & MODE_BINARY) || !(m_iMode & MODE_READ)) return serve(m_pRawData);
    const auto result = frame::unpack(m_pRawData, m_sUnpacked);
    if (result == frame::Result::Good || result == frame::Result::Uneven) return serve(m_sUnpacked);
    debug_out().DisplayMsg(1, CKqLog::Errors, title, "Uncompress Data fail !");
}

int CKqFileAndroid::Read(void* dst, int len) {
    int count = std::clamp(len, 0, m_iDataSize - m_iDataPos);
    if (count) memcpy(dst, m_pData + m_iDataPos, count);
    m_iDataPos += count;
    return count;
}

bool CKqFileAndroid::readWhole(void* dst, size_t n) {
    if (n > size_t(m_iDataSize - m_iDataPos)) {
        m_iDataPos = m_iDataSize;
        return m_bGood = false;
    }
    return Read(dst, int(n)) == int(n);
}

CKqFileAndroid& CKqFileAndroid::operator>>(char& value) {
    readWhole(&value, sizeof value);
    return *this;
}

CKqFileAndroid& CKqFileAndroid::operator>>(int& value) {
    readWhole(&value, sizeof value);
    return *this;
}

CKqFileAndroid& CKqFileAndroid::operator>>(float& value) {
    readWhole(&value, sizeof value);
    return *this;
}

CKqFileAndroid& CKqFileAndroid::operator>>(long& value) {
    int32_t read;
    if (readWhole(&read, sizeof read)) value = read;
    return *this;
}

CKqFileAndroid& CKqFileAndroid::operator>>(unsigned long& value) {
    uint32_t read;
    if (readWhole(&read, sizeof read)) value = read;
    return *this;
}

CKqFileAndroid& CKqFileAndroid::operator>>(CKqString& text) {
    uint32_t length = 0;
    std::string bytes;
    auto source = [this](void* dst, size_t n) { return readWhole(dst, n); };
    text.Empty();
    if (source(&length, sizeof length) && frame::take(source, length, bytes)) text = bytes.c_str();
    return *this;
}

CKqFileAndroid& CKqFileAndroid::operator>>(unsigned char& value) {
    return *this >> reinterpret_cast<char&>(value);
}
CKqFileAndroid& CKqFileAndroid::operator>>(unsigned int& value) {
    return *this >> reinterpret_cast<int&>(value);
}
