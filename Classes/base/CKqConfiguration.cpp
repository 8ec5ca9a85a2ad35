/*
 * Keeps labels, each with an ordered list of parameters, and reads and writes them as plain text
 * or as a scrambled file. Whatever the source, the statements end up in one map, where a label
 * read twice keeps its first list. Files, tables and strings add to what is already there; only
 * Empty starts afresh. Callers walk the content with two separate cursors, one for the selected
 * label and its parameters, one for whole lists, and whatever removes a label has to keep both
 * valid.
 */
#include "base/CKqConfiguration.h"

#include <unistd.h>

#include "base/CKqLog.h"
#include "base/CKqParser.h"
#include "base/CKqPath.h"
#include "base/CKqTable.h"

#ifndef CONFIGURATION_KEY // of scrambled files that are saved without a key of their own
// Reading and saving fall back on the same text, so a file saved without a key needs the same
// definition in the program that reads it.
#define CONFIGURATION_KEY "Two roads lead to the old mill;\r\none floods when snow melts."
#endif

namespace {

constexpr char parseError[] = "CKqConfiguration::__Parse(), parse error,";
// Each of these has a meaning of its own in parse or parseParams: a tab is skipped, a comma parts
// parameters, '#' skips the rest of its line.
constexpr char reserved[] = "=;#\",\t";

// The first element is told by its address, not its value, so equal parameters still get their
// commas. For a and b the result is "a","b" with a quote and a,b with an empty one.
CKqString joined(const CKqConfiguration::Params& params, const char* quote) {
    CKqString text;
    for (const CKqString& param : params) {
        if (&param != &params.front()) text += ',';
        ((text += quote) += param) += quote;
    }
    return text;
}

} // namespace

// Empties a file that already exists, but leaves the labels in memory alone. A name without an
// extension gets the one for text, and only BCF, in any case, makes the file binary.
int CKqConfiguration::Create(const CKqString& name) {
    if (!name.GetLength()) return 0;
    CKqString ext = CKqPath(name).m_sExt.ToUpper();
    CKqString file = ext.GetLength() ? name : name + '.' + m_sTextExt;
    FILE* stream = fopen(file.GetBuffer(), "w");
    if (!stream) return 0;
    fclose(stream);
    m_sFileName = file;
    m_bBinary = ext == "BCF";
    return 1;
}

// A given extension decides the form. Without one the binary file is tried first, then the text
// file, then the bare name, and the first readable one is taken even if its parsing then fails.
// Only the first element of names has the address of the array, which is what marks it as binary.
int CKqConfiguration::AppendFile(const CKqString& name, const CKqString* key) {
    CKqString ext = CKqPath(name).m_sExt.ToUpper();
    if (ext.GetLength()) return Append(name, ext == "BCF", key);
    CKqString names[] = {name + '.' + m_sBinaryExt, name + '.' + m_sTextExt, name};
    for (const CKqString& file : names)
        if (!access(file.GetBuffer(), R_OK)) return Append(file, &file == names, key);
    return 0;
}

// For a binary file the stream only proves that the name can be opened, as _ParseBinary opens it
// again by itself. The name and the form are kept even when parsing fails, and so are the labels
// read before the error.
int CKqConfiguration::Append(const CKqString& name, int binary, const CKqString* key) {
    if (binary != 0 && binary != 1) return 0;
    FILE* stream = fopen(name.GetBuffer(), "r");
    if (!stream) return 0;
    m_sFileName = name;
    m_bBinary = binary;
    int good = binary ? _ParseBinary(name, key) : _Parse(stream);
    fclose(stream);
    if (!good)
        debug_out().DisplayMsg(1, "CKqConfiguration::_Parse() error !", "load file - %s fail !",
                               name.GetBuffer());
    return good;
}

// Each cell is parsed by itself, so a statement can't run on into the next cell. The first missing
// cell ends the table.
int CKqConfiguration::Append(const CKqTableListData& table) {
    for (int i = 0; const CKqString* cell = table.GetRawData(i); ++i)
        if (!_Parse(*cell)) return 0;
    return 1;
}

int CKqConfiguration::_Parse(FILE* stream) {
    CKqParser parser(stream, reserved);
    return parse(parser);
}

int CKqConfiguration::_Parse(const CKqString& text) {
    CKqParser parser(text, reserved);
    return parse(parser);
}

// Reads statements such as speed = 3,4; which stores 3 and 4 under speed. A missing '=' or a bad
// parameter ends the parsing with 0, while a duplicate label is only logged and its second list
// dropped.
int CKqConfiguration::parse(CKqParser& parser) {
    CKqString label, token;
    while (parser.GetNextToken(label)) {
        if (label == '#') parser.SkipLine();
        if (label == '#' || label == '\t') continue;
        if (!parser.GetNextToken(token) || !(token == '=')) {
            debug_out() << parseError << "missing '=' after label " << label.GetBuffer() << "\n";
            return 0;
        }
        Params params;
        if (!parseParams(parser, label, params)) return 0;
        if (!store(label, std::move(params)))
            debug_out()
                << "\n************************************ ERROR *************************************\n"
                << "****** " << m_sFileName.GetBuffer() << " , line :" << parser.m_iLine << " ******\n"
                << "****** Duplicate label: " << label.GetBuffer()
                << "****** Memory leak is expected ******\n";
    }
    return 1;
}

// What stands between "=" and ";".
bool CKqConfiguration::parseParams(CKqParser& parser, const CKqString& label, Params& params) {
    // Commas only separate, so 1,,2 gives two parameters and an empty one has to be written as "".
    // A '#' skips to the end of its line, after which the list goes on. If the text ends without
    // ';', the statement still counts when its last token was no tab: a = 5 passes, a = alone
    // fails.
    constexpr char quoteError[] = "CKqConfiguration::__Parse() error !";
    CKqString token;
    bool tab = true; // nothing yet but tabs
    while (parser.GetNextToken(token)) {
        tab = token == '\t';
        if (token == ';') {
            // So a = ; has one empty parameter, and Get finds an empty string where it gives null
            // for an unknown label.
            if (params.empty()) params.emplace_back();
            return true;
        }
        if (token == '#') parser.SkipLine();
        if (tab || token == ',' || token == '#') continue;
        if (!(token == '"')) {
            params.push_back(token);
            continue;
        }
        char quote;
        // The parameter is added before it is read, so "" leaves an empty one. The closing quote
        // is taken off separately, and a token must follow it: unlike a bare value, a quoted one
        // can't be the last thing in the text.
        bool closed = parser.ReadUntil(params.emplace_back(), '"') && parser._GetNextChar(quote);
        if (!closed || !parser.GetNextToken(token)) {
            debug_out().DisplayMsg(1, quoteError, "can't retrieve token after '\"'(Label:%s)",
                                   label.GetBuffer());
            return false;
        }
        if (!(token == '\t' || token == ',' || token == ';')) {
            debug_out().DisplayMsg(1, quoteError,
                                   "the parameter content can't have the symbol - '\"'(Label:%s)",
                                   label.GetBuffer());
            return false;
        }
        // Given back so that the loop sees it as well; otherwise the ';' would be lost and the
        // next statement drawn into this list.
        parser.UngetToken(token);
    }
    if (tab) debug_out() << parseError << "cannot find parameter after " << label.GetBuffer() << " = \n";
    return !tab;
}

// The first definition of a label stays.
bool CKqConfiguration::store(CKqString label, Params params) {
    // Only labels that are read in pass through here. Get, Set and DeleteLabel look for a label
    // just as it is given, so the caller has to match the stored spelling.
    if (m_bUpperLabel) label.Upper();
    return m_mapLabels.try_emplace(std::move(label), std::move(params)).second;
}

// Mirrors the pieces that SaveAs writes: the label, " = ", then for each parameter a quote, the
// text, a quote and either "," or ";\n". The last piece tells whether another parameter follows. A
// statement cut off by the end of the file isn't stored.
int CKqConfiguration::_ParseBinary(const CKqString& name, const CKqString* key) {
    CKqCryptFile file(key ? *key : CONFIGURATION_KEY, name, CKqFile::MODE_READ);
    if (!file.Good()) return 0;
    CKqString label, piece, param;
    while ((file >> label).Good()) {
        Params params;
        file >> piece; // " = "
        do {
            file >> piece >> param >> piece >> piece;
            params.push_back(param);
        } while (file.Good() && !(piece == ";\n"));
        if (file.Good()) store(label, std::move(params));
    }
    return 1;
}

CKqString CKqConfiguration::text() const {
    std::string text;
    for (auto& [label, params] : m_mapLabels) {
        text += std::string(label) + " = ";
        text += params.empty() ? "\"\"" : std::string(joined(params, "\""));
        text += ";\n";
    }
    return text;
}

int CKqConfiguration::SaveAs(const CKqString& name, int binary, const CKqString* key) {
    if (!name.GetLength() || (binary != 0 && binary != 1)) return 0;
    m_sFileName = name;
    m_bBinary = binary;
    if (!binary) {
        // The text is parsed back and compared before the file is opened, so a failed check leaves
        // an existing file untouched. A parameter with a '"' in it is such a case. In the copy an
        // empty list becomes one empty parameter, because that is how it is read back.
        CKqString content = text();
        Labels wanted = m_mapLabels;
        for (auto& [label, params] : wanted)
            if (params.empty()) params.emplace_back();
        CKqConfiguration back(0);
        if (!back._Parse(content) || back.m_mapLabels != wanted) return 0; // it wouldn't read back
        CKqFile file(name, CKqFile::MODE_WRITE);
        return file.Good() && (file << content).Flush();
    }
    CKqPath path(name);
    // The extension of the name is replaced by the binary one, while m_sFileName keeps the name as
    // it was given.
    CKqCryptFile file(key ? *key : CONFIGURATION_KEY, path.DriverDir() + path.m_sName + '.' + m_sBinaryExt,
                      CKqFile::MODE_WRITE);
    if (!file.Good()) return 0;
    for (auto& [label, params] : m_mapLabels) {
        file << label << " = ";
        // An empty list still makes one round and writes an empty parameter, as the reader expects
        // at least one. Each piece has to stay a separate write, for _ParseBinary reads them one
        // by one.
        size_t last = params.empty() ? 0 : params.size() - 1;
        for (size_t i = 0; i <= last; ++i)
            file << "\"" << (params.empty() ? CKqString::BLANK : params[i]) << "\""
                 << (i < last ? "," : ";\n");
    }
    return file.Flush();
}

void CKqConfiguration::Empty() {
    m_mapLabels.clear();
    // Clearing the map invalidates both cursors, and the end stands for nothing selected.
    m_itLabel = m_itParams = m_mapLabels.end();
}

// A cursor on the erased label goes to the end, which also ends its walk. Whoever deletes the
// selected label while walking has to select the next one first.
void CKqConfiguration::DeleteLabel(const CKqString& label) {
    auto at = m_mapLabels.find(label);
    if (at == m_mapLabels.end()) return;
    if (at == m_itLabel) m_itLabel = m_mapLabels.end();
    if (at == m_itParams) m_itParams = m_mapLabels.end();
    m_mapLabels.erase(at);
}

// Creates the label if need be and replaces only the first parameter; further ones stay.
void CKqConfiguration::Set(const CKqString& label, const CKqString& value) {
    Params& params = m_mapLabels[label];
    if (params.empty())
        params.push_back(value);
    else
        params.front() = value;
}

const CKqString* CKqConfiguration::Get(const CKqString& label) const {
    auto at = m_mapLabels.find(label);
    return at == m_mapLabels.end() || at->second.empty() ? nullptr : &at->second.front();
}

// Leaves out as it was when there is no value, so a caller can put a default in beforehand.
int CKqConfiguration::Get(const CKqString& label, CKqString& out) const {
    const CKqString* value = Get(label);
    if (value) out = *value;
    return value != nullptr;
}

const CKqString* CKqConfiguration::select(Labels::iterator label) {
    m_itLabel = label;
    m_itParam = 0;
    return selected() ? &label->first : nullptr;
}

// Stops at the end instead of stepping past it, so it can be called again after it gave null.
const CKqString* CKqConfiguration::SelectNextLabel() {
    return selected() ? select(std::next(m_itLabel)) : nullptr;
}

const CKqString* CKqConfiguration::GetFirstParam() {
    m_itParam = 0;
    return GetNextParam();
}

// Hands out the current parameter and moves on, null after the last. With nothing selected the
// size must be 0, as m_itLabel then has no list to look into.
const CKqString* CKqConfiguration::GetNextParam() {
    bool there = m_itParam >= 0 && m_itParam < GetCurSelLabelParamSize();
    return there ? &m_itLabel->second[m_itParam++] : nullptr;
}

// An index past the end adds the value at the end: with two parameters, index 5 puts it at 2. A
// negative one is ignored.
void CKqConfiguration::SetParam(int index, const CKqString& value) {
    if (index >= GetCurSelLabelParamSize())
        InsertParam(index, value);
    else if (index >= 0)
        m_itLabel->second[index] = value;
}

// The place of GetNextParam isn't moved along. After the first parameter was read, an insertion at
// 0 makes the next call return that same parameter again.
void CKqConfiguration::InsertParam(int index, const CKqString& value) {
    if (!selected() || index < 0) return;
    Params& params = m_itLabel->second;
    params.insert(params.begin() + std::min(index, int(params.size())), value);
}

// The label must be the one just selected, since the parameters are taken from m_itLabel. They are
// joined without quotes, so a comma within a parameter looks like a separator.
int CKqConfiguration::copy(const CKqString* selected, CKqString& label, CKqString& params) const {
    if (!selected) return 0;
    label = *selected;
    params = joined(m_itLabel->second, "");
    return 1;
}

int CKqConfiguration::GetCurrentLine(CKqString& line) const {
    if (!selected()) return 0;
    line = m_itLabel->first + " = " + joined(m_itLabel->second, "") + ';';
    return 1;
}

const CKqConfiguration::Params* CKqConfiguration::GetFirstParams(CKqString& label) {
    m_itParams = m_mapLabels.begin();
    return GetNextParams(label);
}

// The cursor has already moved on when the list is returned, so the label just handed out can be
// deleted without ending the walk. The list belongs to the map and lasts as long as its label.
const CKqConfiguration::Params* CKqConfiguration::GetNextParams(CKqString& label) {
    if (m_itParams == m_mapLabels.end()) return nullptr;
    label = m_itParams->first;
    return &(m_itParams++)->second;
}
