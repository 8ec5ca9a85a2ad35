/*
 * Tables of text cells, each with an id and a list of dimension sizes, are read from a text or a
 * binary file and written back. load() picks the form by the extension and hands the stream to
 * TextReader or _LoadTableBinary(). Both build a CKqTableListData, call Measure() to fix the
 * number of cells, fill them and then add the table to m_lstTables. Cells lie in one flat row,
 * split into blocks that are made on first use. SaveTable() goes the opposite way and reads its
 * own text back before it opens the target.
 */
#include "base/CKqTable.h"

#include <algorithm>
#include <cstdarg>
#include <set>

#include "base/CKqLog.h"
#include "base/CKqPath.h"

int CKqTable::m_bIgnoreTableNotFoundError = 0;

namespace {

using Stream = std::unique_ptr<FILE, int (*)(FILE*)>;

constexpr int mostCells = 1 << 20;
constexpr char loadError[] = "CKqTable: Load Table error !";
constexpr char reserved[] = ",#\t\r\"";

} // namespace

const CKqString* CKqTableListData::GetRawData(int i) const {
    if (i < 0 || i >= m_iCellCount) return nullptr;
    // A block nobody wrote to doesn't exist, and its cells read as BLANK. Null is for an index
    // outside the table.
    const Block* block = m_ppBlocks[i / BlockCells].get();
    return block ? &(*block)[i % BlockCells] : &CKqString::BLANK;
}

CKqString& CKqTableListData::Cell(int i) {
    std::unique_ptr<Block>& block = m_ppBlocks[i / BlockCells];
    // Needs Measure() before it and an index from 0 up to m_iCellCount - 1; neither is tested
    // here.
    if (!block) block = std::make_unique<Block>();
    return (*block)[i % BlockCells];
}

bool CKqTableListData::Measure() {
    int64_t count = 1;
    for (int size : m_piDimension) {
        if (size < 0) return false;
        // Capped at one above the limit after each step, so the product can't overflow: 2000 x
        // 3000 stops at 1048577 and is refused below. Without dimensions the count stays 1.
        count = std::min<int64_t>(count * size, mostCells + 1);
    }
    if (count > mostCells) return false;
    m_iCellCount = int(count);
    m_iBlockCount = (m_iCellCount + BlockCells - 1) / BlockCells;
    m_ppBlocks = std::make_unique<std::unique_ptr<Block>[]>(m_iBlockCount);
    return true;
}

// Reads the text form and reports what is wrong with it.
class CKqTable::TextReader {
public:
    TextReader(CKqParser& parser, CKqTable& tables, std::optional<int> rows)
        : m_pParser(&parser), tables(tables), rows(rows) {}

    int _LoadTableText();

private:
    // The numbers index m_KeyToken, where ":" and "#" stand between the first key and DIMENSION:,
    // hence the 3.
    enum KeyToken { NoKey = -1, TableKey, DimensionKey = 3, RawDataKey }; // places in m_KeyToken
    enum Search { Missing, Found, OtherKey };
    // End, Colon, LoneComma and NoQuote run from -4 to -1, so kind < 0 catches them together.
    enum Kind { Key, Comma, Cell, End = -4, Colon, LoneComma, NoQuote }; // below 0: no token

    static bool _IsKeyToken(const CKqString& token);
    Kind _GetValidToken();
    Search _SeekToKeyToken(KeyToken key);
    Search nextKey();
    bool readTable();
    bool _LoadDimension();
    bool _LoadRawData();
    bool fail(const char* title, const char* fmt, ...) __attribute__((format(printf, 3, 4)));
    int line() const { return m_pParser->m_iLine + 1; }
    const char* file() const { return tables.m_sFileName.GetBuffer(); }

    inline static const CKqString m_KeyToken[] = {"TABLE:", ":", "#", "DIMENSION:", "RAWDATA:"};

    CKqParser* m_pParser;
    CKqTable& tables;
    // If set, replaces the first dimension of each table read and lets the data end early.
    std::optional<int> rows;
    std::set<int> m_setTableIDs;
    int m_iLastTableID = -1;
    KeyToken m_iSeekKey = NoKey;
    std::unique_ptr<CKqTableListData> table;
    // _GetValidToken() leaves its text here, and the next call overwrites it.
    CKqString token;
};

bool CKqTable::TextReader::fail(const char* title, const char* fmt, ...) {
    char text[512];
    va_list args;
    va_start(args, fmt);
    vsnprintf(text, sizeof text, fmt, args);
    va_end(args);
    debug_out().DisplayMsg(tables.m_iLogLevel, title, 0, "%s", text);
    return false;
}

bool CKqTable::TextReader::_IsKeyToken(const CKqString& token) {
    return std::find(std::begin(m_KeyToken), std::end(m_KeyToken), token.ToUpper()) != std::end(m_KeyToken);
}

CKqTable::TextReader::Kind CKqTable::TextReader::_GetValidToken() {
    do {
        if (!m_pParser->GetNextToken(token)) return End;
        if (token == '#') m_pParser->SkipLine();
    } while (token == '#' || token == '\t' || token == '\r');
    if (token == ',') return Comma;

    if (token == '"') {
        CKqString part;
        char quote;
        for (token.Empty();; token += quote) {
            if (!m_pParser->ReadUntil(part, '"')) {
                fail("CKqTable load error!",
                     "can't find the corresponding(2nd) reserved char - ' \" '. (Line:%d)\n", line());
                return NoQuote;
            }
            token += part;
            m_pParser->_GetNextChar(quote);
            // If the last byte so far begins a two-byte character, the quote found is its second
            // byte; the loop then adds it and reads on to the next quote.
            if (!token.Splits(token.GetLength())) break; // else the quote is half of a character
        }
        if (!(token == ',')) return Cell;
        fail("CKqTable load error!", "sorry, reserved char - ' \" '. (Line:%d) \n", line());
        return LoneComma;
    }

    // Quoted tokens have returned above, so a cell may read TABLE: or hold a colon inside as long
    // as it is quoted.
    if (_IsKeyToken(token)) return Key;
    int colon = token.Find(':');
    // In a bare token the first colon must be its last character: abc: is a cell, while Table:5 is
    // refused.
    if (colon < 0 || colon == token.GetLength() - 1) return Cell;
    fail("CKqTable load error!",
         "you must separate this token as two part - '%s'(location:see the next error message!) (Line:%d)\n",
         token.GetBuffer(), line());
    return Colon;
}

CKqTable::TextReader::Search CKqTable::TextReader::_SeekToKeyToken(KeyToken key) {
    m_iSeekKey = key;
    const Search search = nextKey();
    m_iSeekKey = NoKey;
    return search;
}

CKqTable::TextReader::Search CKqTable::TextReader::nextKey() {
    const CKqString& key = m_KeyToken[m_iSeekKey];
    // Passes over commas and cells up to the first key word, whichever it is; a key other than the
    // wanted one is an error and isn't skipped.
    for (Kind kind = _GetValidToken(); kind >= 0; kind = _GetValidToken()) {
        if (kind != Key) continue;
        if (token.ToUpper() == key) return Found;
        fail(loadError, "Unexpected token - %s when searching %s after tableID:%d, (file: %s, Line:%d)\n",
             token.GetBuffer(), key.GetBuffer(), m_iLastTableID, file(), line());
        return OtherKey;
    }
    return Missing;
}

bool CKqTable::TextReader::_LoadDimension() {
    if (_GetValidToken() != Cell)
        return fail("CKqTable: Diamension without number !", "Diamension without number !\n");
    int count = token.ToInteger();
    if (count <= 0)
        return fail("CKqTable: Diamension with a invalid number !", "Diamension with a invalid number !\n");
    while (count--) {
        if (_GetValidToken() != Comma || _GetValidToken() != Cell)
            return fail("CKqTable: Diamension format error !", "Diamension format error !\n");
        table->m_piDimension.push_back(token.ToInteger());
    }
    // count was above 0, so the first size exists. It has to change before Measure(), which
    // derives the number of cells from it.
    if (rows) table->m_piDimension[0] = *rows;
    return table->Measure() ||
           fail("CKqTable: Diamension with a invalid number !", "Diamension with a invalid number !\n");
}

bool CKqTable::TextReader::_LoadRawData() {
    constexpr char warning[] = "CKqTable: Load Table warning !";
    int id = table->m_iTableID, i = 0;
    for (; i < table->m_iCellCount; ++i) {
        // Each cell but the first has a comma before it; for the first one the comma is taken as
        // read.
        Kind kind = i ? _GetValidToken() : Comma;
        if (kind < 0 && rows) {
            // With a given row count the text may end before the cells do, and those left stay
            // empty. A key word in this place still fails below.
            if (kind == End) return true;
            continue;
        }
        if (kind < 0 || kind == Key)
            return fail(loadError,
                        "Raw data size mismatch with dimension!(tID=%d,i=%d). (file: %s, Line:%d)\n", id, i,
                        file(), line());
        if (kind == Cell)
            return fail(loadError, "Rawdata format error!(tID=%d,i=%d). (file: %s, Line:%d)\n", id, i, file(),
                        line());

        kind = _GetValidToken();
        if (!i && (kind < 0 || kind == Key))
            return fail(loadError, "RawData without data ! (file: %s, Line:%d)\n", file(), line());
        // A comma here means an empty cell and is also the separator before the next, so it goes
        // back: a,,c fills cells 0 and 2. A key goes back for the search that begins the next
        // table.
        if (kind == Comma || kind == Key) m_pParser->UngetToken(token);
        switch (kind) {
        case Cell: table->Cell(i) = token; break;
        case Comma: break;
        case Key:
        case End: return true; // the other cells are empty
        case NoQuote:
            return fail(warning, "Can't find second quote token!(tID=%d,i=%d). (file: %s, Line:%d)\n", id, i,
                        file(), line());
        case LoneComma:
            return fail(warning, "Find comma token in quoted token!(tID=%d,i=%d). (file: %s, Line:%d)\n", id,
                        i, file(), line());
        case Colon:
            return fail(warning, "Find colon at the tail of token!(tID=%d,i=%d). (file: %s, Line:%d)\n", id,
                        i, file(), line());
        }
    }
    // The cells are full, so the text must end or go on with a key word. A further comma or cell
    // means more data than the dimensions allow.
    Kind kind = _GetValidToken();
    if (kind == Key)
        m_pParser->UngetToken(token);
    else if (kind >= 0)
        return fail(loadError, "Raw data size mismatch with dimension!(tID=%d,i=%d). (file: %s, Line:%d)\n",
                    id, i, file(), line());
    else if (m_pParser->HasMoreToken())
        return fail("CKqTable load error!", "error location after tID=%d,i=%d. (file: %s, Line:%d)\n", id, i,
                    file(), line());
    return true;
}

bool CKqTable::TextReader::readTable() {
    table = std::make_unique<CKqTableListData>();
    if (_GetValidToken() != Cell)
        return fail(loadError, "Table without tableID! after table %d, (file: %s, Line:%d)\n", m_iLastTableID,
                    file(), line());
    int id = table->m_iTableID = token.ToInteger();
    if (!m_setTableIDs.insert(id).second || tables.FindTable(id)) // also of an earlier file
        return fail(loadError, "TableID duplicated(tID=%d) after table %d, (file: %s, Line:%d)\n", id,
                    m_iLastTableID, file(), line());
    if (_SeekToKeyToken(DimensionKey) != Found)
        return fail(loadError, "No token 'Dimension:'!! after table %d, (file: %s, Line:%d)\n",
                    m_iLastTableID, file(), line());
    if (!_LoadDimension()) return false;
    if (_SeekToKeyToken(RawDataKey) != Found)
        return fail(loadError, "No token 'RawData:'!! after table %d (file: %s, Line:%d)\n", m_iLastTableID,
                    file(), line());
    if (!_LoadRawData())
        return fail(loadError, "TableID: %d RawData load error !! (file: %s, Line:%d)\n", id, file(), line());
    m_iLastTableID = id;
    // Only a complete table gets here; when a later one fails, those added before it stay in the
    // list.
    tables.m_lstTables.AddList(std::move(table));
    return true;
}

int CKqTable::TextReader::_LoadTableText() {
    Search search;
    while ((search = _SeekToKeyToken(TableKey)) == Found)
        if (!readTable()) return 0;
    return search == Missing && !m_setTableIDs.empty();
}

int CKqTable::load(const CKqString& name, std::optional<int> rows) {
    CKqPath path(name);
    CKqString ext = path.m_sExt.ToUpper(), found = name;
    auto open = [&found](const char* mode) { return Stream(fopen(found.GetBuffer(), mode), fclose); };
    Stream stream(nullptr, fclose);
    bool binary = ext == "BTB";
    if (!ext.GetLength()) {
        found = name + ".btb";
        // Without an extension the binary file comes first, and the text file is tried only if
        // that can't be opened.
        binary = bool(stream = open("rb"));
        if (!binary) found = name + ".tab";
    } else if (!binary && !(ext == "TAB")) {
        debug_out().DisplayMsg(m_iLogLevel, "CKqTable: file format error !", 0,
                               "Table file - %s load error !\n", name.GetBuffer());
        return 0;
    }
    if (!stream) stream = open("rb");
    if (!stream) {
        if (!m_bIgnoreTableNotFoundError)
            debug_out().DisplayMsg(m_iLogLevel, "CKqTable: file not found!", 0,
                                   "Table file - %s load error !\n", name.GetBuffer());
        return 0;
    }
    // Set before reading, as the reader's messages take the file name from it. rows has no effect
    // on a binary file.
    m_sFileName = found;
    if (binary) return _LoadTableBinary(stream.get());
    CKqParser parser(stream.get(), reserved);
    return TextReader(parser, *this, rows)._LoadTableText();
}

int CKqTable::_LoadTableBinary(FILE* stream) {
    CKqFile file(stream, CKqFile::MODE_READ | CKqFile::MODE_BINARY | CKqFile::MODE_COMPRESS, 0);
    int tables = 0;
    for (file >> tables; file.Good() && tables > 0; --tables) {
        auto table = std::make_unique<CKqTableListData>();
        int dimensions = 0;
        // The sizes are added one by one as they are read, so a damaged count ends at the first
        // failed read instead of asking for memory up front.
        for (file >> table->m_iTableID >> dimensions; file.Good() && dimensions > 0; --dimensions)
            file >> table->m_piDimension.emplace_back();
        if (!file.Good() || !table->Measure()) return 0;
        for (int i = 0; i < table->m_iCellCount && file.Good(); ++i) file >> table->Cell(i);
        if (file.Good()) m_lstTables.AddList(std::move(table));
    }
    return file.Good();
}

void CKqTable::_SaveTableBinary(CKqFile& file) const {
    file << m_lstTables.GetCount();
    for (int t = 0; t < m_lstTables.GetCount(); ++t) {
        const CKqTableListData& table = at(t);
        // The order must match _LoadTableBinary(): id, number of sizes, the sizes, then the cells.
        file << table.m_iTableID << int(table.m_piDimension.size());
        for (int size : table.m_piDimension) file << size;
        for (int i = 0; i < table.m_iCellCount; ++i) file << *table.GetRawData(i);
    }
}

// A line for each row of the last dimension, and an empty one more for each higher dimension that ends there.
CKqString CKqTable::_SaveTableText() const {
    std::string text;
    for (int t = 0; t < m_lstTables.GetCount(); ++t) {
        const CKqTableListData& table = at(t);
        text += "Table: " + std::to_string(table.m_iTableID) + "\n   Dimension: ";
        text += std::to_string(table.m_piDimension.size());
        for (int size : table.m_piDimension) text += "," + std::to_string(size);
        text += "\n   RawData: ";
        for (int i = 0; i < table.m_iCellCount; ++i) {
            text += (i ? ",\"" : "\"") + std::string(*table.GetRawData(i)) + "\"";
            // row grows to the number of cells in each higher dimension. With sizes 2,3 the third
            // cell ends a row (3 % 3) but not the table (3 % 6), while the sixth ends both and
            // gets two line breaks.
            int row = 1;
            for (size_t d = table.m_piDimension.size();
                 d-- && (i + 1) % (row *= table.m_piDimension[d]) == 0;)
                text += "\n           ";
        }
        text += "\n\n";
    }
    return text;
}

int CKqTable::SaveTable(const char* name, int binary) const {
    CKqString content;
    if (!binary) {
        content = _SaveTableText();
        CKqParser parser(content, reserved);
        CKqTable back;
        // Cells go out in quotes without escapes, so one that holds a quote or is a lone comma may
        // not come back. Reading the text again finds this before the target is opened and
        // truncated. Without tables the test is left out, since _LoadTableText() answers 0 for
        // such a text.
        if (m_lstTables.GetCount() && !(TextReader(parser, back, {})._LoadTableText() && back == *this))
            return 0;
    }
    CKqPath path(name);
    CKqString target = path.DriverDir() + path.m_sName + (binary ? ".btb" : ".tab");
    Stream stream(fopen(target.GetBuffer(), binary ? "wb" : "w"), fclose);
    if (!stream) {
        debug_out().DisplayMsg(m_iLogLevel, "CKqTable: can't open file !", 0,
                               "Table file - %s save error !\n", target.GetBuffer());
        return 0;
    }
    // fflush() is part of the result because a full disk may show only when the buffered bytes are
    // written.
    if (!binary) return content.Write(stream.get(), 0) == content.GetLength() && !fflush(stream.get());
    // Declared after stream, so it is destroyed first, before stream closes the FILE.
    CKqFile file(stream.get(), CKqFile::MODE_WRITE | CKqFile::MODE_BINARY | CKqFile::MODE_COMPRESS, 0);
    _SaveTableBinary(file);
    return file.Flush();
}

void CKqTable::Reset() {
    m_sFileName.Empty();
    m_lstTables.Reset();
}

const CKqTableListData& CKqTable::at(int i) const {
    // The cast is unchecked, so the list must hold nothing but CKqTableListData.
    return static_cast<const CKqTableListData&>(*m_lstTables.PointTo(i));
}

const CKqTableListData* CKqTable::FindTable(int id) const {
    for (int t = 0; t < m_lstTables.GetCount(); ++t)
        if (at(t).m_iTableID == id) return &at(t);
    return nullptr;
}

bool CKqTable::operator==(const CKqTable& other) const {
    if (m_lstTables.GetCount() != other.m_lstTables.GetCount()) return false;
    for (int t = 0; t < m_lstTables.GetCount(); ++t) {
        const CKqTableListData &a = at(t), &b = other.at(t);
        // Equal dimensions mean equal cell counts, so GetRawData() can't give null for b below.
        // The order of the tables counts; the file name doesn't.
        if (a.m_iTableID != b.m_iTableID || a.m_piDimension != b.m_piDimension) return false;
        for (int i = 0; i < a.m_iCellCount; ++i)
            if (!(*a.GetRawData(i) == *b.GetRawData(i))) return false;
    }
    return true;
}
