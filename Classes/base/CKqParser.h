#pragma once

#include <deque>
#include <memory>

#include "base/CKqString.h"

class CKqIStream {
public:
    virtual ~CKqIStream() = default;
    virtual bool IsEnd() = 0;
    virtual int GetChar(char& c) = 0; // 0 at the end
};

class CKqIFileStream : public CKqIStream { // the stream stays the caller's
public:
    explicit CKqIFileStream(FILE* stream) : m_pFile(stream), m_iNext(next()) {}
    bool IsEnd() override { return m_iNext == EOF; }
    int GetChar(char& c) override;

private:
    int next() { return m_pFile ? fgetc(m_pFile) : EOF; }

    FILE* m_pFile;
    int m_iNext;
};

class CKqIStringStream : public CKqIStream {
public:
    explicit CKqIStringStream(const CKqString& text) : m_sText(text) {}
    bool IsEnd() override { return m_iPos == m_sText.GetLength(); }
    int GetChar(char& c) override;

private:
    CKqString m_sText;
    int m_iPos = 0;
};

// Cuts a text into tokens: what stands between blanks and line breaks, and each reserved character alone.
class CKqParser {
public:
    explicit CKqParser(const CKqString& text, const char* reserved = "");
    explicit CKqParser(FILE* stream, const char* reserved = "");

    int GetNextToken(CKqString& token); // 0 at the end
    int GetNextTokenU(CKqString& token);
    void UngetToken(const CKqString& token) { m_lstTokens.push_front(token); }
    bool HasMoreToken();
    // Raw text up to the character end, which stays in the input; 0 when it isn't met. With end 0: all the
    // rest.
    int ReadUntil(CKqString& out, char end);
    int ReadWithLength(CKqString& out, int n); // drops one character, then reads up to n
    void SkipLine();

    int _GetNextChar(char& c);
    void _UngetNextChar(char c);
    bool _IsReservedChar(char c) const { return m_sReserved.Find(c) >= 0; }

    int m_iLine = 0; // line feeds read so far

private:
    static constexpr int none = -1;

    std::unique_ptr<CKqIStream> m_pStream;
    CKqString m_sReserved;
    int m_cUnget = none;
    std::deque<CKqString> m_lstTokens; // put back
};
