/*
 * Splits text from a string or an open file into tokens, one character at a time. Two stores come
 * before the stream: whole tokens put back, which GetNextToken() looks at first, and a single
 * character put back, which _GetNextChar() takes first. The raw reads work on characters and don't
 * see a token that was put back.
 */
#include "base/CKqParser.h"

#include <utility>

namespace {

bool separates(char c) { return c == ' ' || c == '\r' || c == '\n'; }
bool isWide(char c) { return static_cast<unsigned char>(c) >= 0x80; }

} // namespace

int CKqIFileStream::GetChar(char& c) {
    if (IsEnd()) return 0;
    // One character is read ahead, so IsEnd() knows the end beforehand; the constructor already
    // takes the first one from the file.
    c = char(std::exchange(m_iNext, next()));
    return 1;
}

int CKqIStringStream::GetChar(char& c) {
    if (IsEnd()) return 0;
    c = m_sText.GetBuffer()[m_iPos++];
    return 1;
}

CKqParser::CKqParser(const CKqString& text, const char* reserved)
    : m_pStream(std::make_unique<CKqIStringStream>(text)), m_sReserved(reserved) {}

CKqParser::CKqParser(FILE* stream, const char* reserved)
    : m_pStream(std::make_unique<CKqIFileStream>(stream)), m_sReserved(reserved) {}

int CKqParser::_GetNextChar(char& c) {
    if (m_cUnget != none)
        c = char(std::exchange(m_cUnget, none));
    else if (!m_pStream->GetChar(c))
        return 0;
    if (c == '\n') ++m_iLine;
    return 1;
}

// Holds one character; a second call before the next read would replace it. The line count goes
// back because reading the character again raises it anew.
void CKqParser::_UngetNextChar(char c) {
    if (c == '\n') --m_iLine;
    m_cUnget = static_cast<unsigned char>(c);
}

int CKqParser::GetNextToken(CKqString& token) {
    token.Empty();
    if (!m_lstTokens.empty()) {
        token = m_lstTokens.front();
        m_lstTokens.pop_front();
        return 1;
    }
    char c;
    do
        if (!_GetNextChar(c)) return 0;
    while (separates(c));
    if (_IsReservedChar(c)) {
        token += c;
        return 1;
    }
    // A byte from 0x80 on takes the next one along unexamined, so the second half of a two-byte
    // character can't end the token. With "=" reserved, "a=1" gives a, = and 1: the = is put back
    // for the next call, while a separator is used up.
    do {
        token += c;
        if (isWide(c) && _GetNextChar(c)) token += c;
        if (!_GetNextChar(c) || separates(c)) return 1;
    } while (!_IsReservedChar(c));
    _UngetNextChar(c);
    return 1;
}

int CKqParser::GetNextTokenU(CKqString& token) {
    int found = GetNextToken(token);
    token.Upper();
    return found;
}

bool CKqParser::HasMoreToken() {
    CKqString token;
    if (!GetNextToken(token)) return false;
    UngetToken(token);
    return true;
}

int CKqParser::ReadUntil(CKqString& out, char end) {
    std::string text;
    bool met = false;
    for (char c; !met && _GetNextChar(c);) {
        met = end && c == end;
        if (met)
            _UngetNextChar(c);
        else
            text += c;
    }
    out = text;
    return met || !end;
}

int CKqParser::ReadWithLength(CKqString& out, int n) {
    char c;
    out.Empty();
    if (!_GetNextChar(c)) return 0;
    while (out.GetLength() < n && _GetNextChar(c)) out += c;
    return out.GetLength();
}

void CKqParser::SkipLine() {
    for (char c; _GetNextChar(c) && c != '\n';) {
    }
}
