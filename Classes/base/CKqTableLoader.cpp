/*
 * Turns table rows into numbered entries, and reads and writes plain lists of texts. The LoadTable
 * overloads build on each other: the one taking a file parses it into a CKqTable, the next picks a
 * table by id, and the last has _MakeEntry create an object per accepted row and hands it the
 * cells through _UpdateByString. The first two empty the loader beforehand; the last, and so
 * BatchLoadTable, adds to what is there. CKqStringTable stands apart and tells its two file
 * formats by a leading tag.
 */
#include "base/CKqTableLoader.h"

#include <cstring>

#include "base/CKqLog.h"

namespace {

// The zero belongs to the tag, so a text file whose first line is just BSD is still read as text.
constexpr char tag[4] = {'B', 'S', 'D', 0};

}

CKqTableLoader::~CKqTableLoader() {
    if (m_bOwnEntries) return;
    // Released pointers leave the map nothing to delete when it is destroyed after this body.
    for (auto& [id, entry] : m_mapEntries) (void)entry.release();
}

CKqTableEntry* CKqTableLoader::FindEntry(int id) const {
    auto at = m_mapEntries.find(id);
    return at == m_mapEntries.end() ? nullptr : at->second.get();
}

int CKqTableLoader::LoadTable(const CKqTableListData& table) {
    if (table.m_piDimension.size() < 2 || !table.m_iCellCount) return 0;
    int rows = table.m_piDimension[0], columns = table.m_piDimension[1];
    for (int row = 0; row < rows; ++row) {
        std::vector<const CKqString*> cells;
        for (int column = 0; column < columns; ++column)
            cells.push_back(table.GetRawData(row * columns + column));
        int id = m_bRowID ? row : cells[0]->ToInteger();
        if (!m_bRowID) cells[0] = nullptr;
        // The first row with an id wins, also against entries from an earlier load.
        if (m_mapEntries.contains(id)) {
            debug_out() << "Warning: CKqTableLoader::LoadTable(). duplicated entry " << id
                        << " found, ignore entry\n";
            continue;
        }
        auto entry = _MakeEntry();
        entry->m_iID = id;
        entry->_UpdateByString(cells);
        m_mapEntries[id] = std::move(entry);
    }
    return 1;
}

int CKqTableLoader::LoadTable(const CKqTable& tables, int id) {
    CleanUp();
    const CKqTableListData* table = tables.FindTable(id);
    if (table && LoadTable(*table)) return 1;
    debug_out() << "CKqTableLoader::LoadTable(), cannot load table with id " << id << "\n";
    return 0;
}

int CKqTableLoader::LoadTable(const char* file, int id) {
    CleanUp();
    CKqTable tables;
    if (!tables.LoadTable(file) || !LoadTable(tables, id)) return 0;
    debug_out().DisplayMsg(0, "LoadTable", "%s %d ok.", file, id);
    return 1;
}

int CKqTableLoader::BatchLoadTable(const CKqString& file, CKqTblLoadDirective* list) {
    CKqTable tables;
    int loaded = tables.LoadTable(file.GetBuffer()), all = loaded;
    // Without a readable file the loop still runs, to clear m_bLoaded in each directive.
    for (auto* line = list; line->m_iTableID != -1; ++line) {
        const CKqTableListData* table = loaded ? tables.FindTable(line->m_iTableID) : nullptr;
        line->m_bLoaded = table && line->m_pLoader->LoadTable(*table);
        if (line->m_bLoaded || !loaded) continue;
        debug_out() << "Error! CKqTableLoader::BatchLoadTable(), table index " << line->m_iTableID
                    << " not loaded\n";
        all = 0;
    }
    return all;
}

void CKqStringTableEntry::_UpdateByString(const std::vector<const CKqString*>& cells) {
    // A row narrower than m_iStringCount gives fewer strings, so GetString checks against the size
    // of m_Strings.
    for (int i = 0; i < m_iStringCount && i < int(cells.size()); ++i) m_Strings.push_back(*cells[i]);
}

std::unique_ptr<CKqTableEntry> CKqStringTableLoader::_MakeEntry() const {
    return std::make_unique<CKqStringTableEntry>(m_iStringCount);
}

const CKqString* CKqStringTableLoader::GetString(int id, int index) const {
    auto* entry = static_cast<const CKqStringTableEntry*>(FindEntry(id));
    return entry && index >= 0 && index < int(entry->m_Strings.size()) ? &entry->m_Strings[index] : nullptr;
}

int CKqStringTable::Append(const CKqString& text) {
    m_Texts.push_back(text);
    return int(m_Texts.size()) - 1;
}

int CKqStringTable::Save(const CKqString& name, int binary) const {
    CKqFile file(name, CKqFile::MODE_WRITE | (binary ? CKqFile::MODE_BINARY : 0));
    if (!file.Good()) return 0;
    binary ? _BinWrite(file) : _Write(file);
    return file.Flush();
}

void CKqStringTable::_BinWrite(CKqFile& file) const {
    file.Write(tag, sizeof tag);
    file << int(m_Texts.size());
    for (const CKqString& text : m_Texts) file << text;
}

void CKqStringTable::_Write(CKqFile& file) const {
    for (const CKqString& text : m_Texts) file << text << '\n';
}

int CKqStringTable::Load(const CKqString& name) {
    CKqFile file(name, CKqFile::MODE_READ | CKqFile::MODE_BINARY);
    char start[sizeof tag];
    if (!file.Good()) return 0;
    // A file shorter than the tag counts as text too; the seek below gives back the bytes taken
    // for this test.
    if (file.Read(start, sizeof start) == sizeof start && !memcmp(start, tag, sizeof tag)) {
        _BinRead(file);
    } else {
        file.Seek(0);
        _Read(file);
    }
    return 1;
}

void CKqStringTable::_BinRead(CKqFile& file) {
    int count = 0;
    CKqString text;
    // Ends at the count or at the first failed read, whose text isn't added.
    for (file >> count; count > 0 && (file >> text).Good(); --count) Append(text);
}

void CKqStringTable::_Read(CKqFile& file) {
    CKqString line;
    for (char c; file.Read(&c, 1);) {
        if (c != '\n') {
            line += c;
            continue;
        }
        Append(line);
        line.Empty();
    }
    // A last line without a line break still counts, while a closing break adds no empty text.
    if (line.GetLength()) Append(line);
}
