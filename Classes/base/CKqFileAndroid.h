#pragma once

#include "base/CKqFile.h"

// One file of the package or of the writable folder, read whole through the engine's search paths and served
// as a little-endian stream. With MODE_COMPRESS it holds what was packed, so a table is read by
//     CKqFileAndroid file(name, CKqFile::MODE_COMPRESS | CKqFile::MODE_READ | CKqFile::MODE_BINARY, -1);
//     parseJson(file.Text(), root);
class CKqFileAndroid : public CKqFileMode {
public:
    CKqFileAndroid(const CKqString& name, int mode, int level = -1);
    CKqFileAndroid(const CKqFileAndroid&) = delete;
    CKqFileAndroid& operator=(const CKqFileAndroid&) = delete;

    int Read(void* dst, int len); // no more than is left; answers how much
    std::string_view Text() const { return {m_pData, size_t(m_iDataSize)}; }
    bool Good() const { return m_pData && m_bGood; } // false once a value wasn't there whole

    // A value that isn't there whole leaves its target unchanged and ends the file; a text is empty then.
    CKqFileAndroid& operator>>(char& value);
    CKqFileAndroid& operator>>(unsigned char& value);
    CKqFileAndroid& operator>>(int& value);
    CKqFileAndroid& operator>>(unsigned int& value);
    CKqFileAndroid& operator>>(long& value);
    CKqFileAndroid& operator>>(unsigned long& value);
    CKqFileAndroid& operator>>(float& value);
    CKqFileAndroid& operator>>(CKqString& text);

    const char* m_pData = nullptr; // the image, closed by a zero byte; null when there is nothing to read
    int m_iDataSize = 0;

private:
    void _InitCompressData();
    void serve(const std::string& image);
    bool readWhole(void* dst, size_t n);

    int m_iMode;
    int m_iDataPos = 0;
    bool m_bGood = true;
    std::string m_pRawData; // the bytes as they are stored
    std::string m_sUnpacked;
};
