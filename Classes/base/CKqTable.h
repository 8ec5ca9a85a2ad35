#pragma once

#include <array>
#include <optional>

#include "base/CKqLList.h"
#include "base/CKqParser.h"

class CKqFile;

// One table of texts with any number of dimensions; the last one runs fastest.
class CKqTableListData : public CKqListData {
public:
    bool Measure(); // makes the cells, all empty; false when the dimensions can't be
    const CKqString* GetRawData(int i) const; // null when there is no such cell
    CKqString& Cell(int i);                   // one that is there, to be written

    int m_iTableID = -1;
    std::vector<int> m_piDimension;
    int m_iCellCount = 0; // the product of the dimensions

private:
    static constexpr int BlockCells = 64;
    using Block = std::array<CKqString, BlockCells>;

    int m_iBlockCount = 0;
    std::unique_ptr<std::unique_ptr<Block>[]> m_ppBlocks; // each is made when a cell of it is written
};

// Numbered tables, in a text file (".tab") or a packed one (".btb"):
//     Table: 7
//        Dimension: 2,2,3
//        RawData: "a","b c",""
//                ,"d","e","f"
class CKqTable {
public:
    int LoadTable(const char* name) { return load(name, {}); }
    // The text form with so many rows, whatever it says itself; it may hold fewer cells.
    int LoadTableE(const char* name, int rows) { return load(name, rows); }
    int SaveTable(const char* name, int binary) const; // 0 when something wouldn't read back
    void Reset();
    const CKqTableListData* FindTable(int id) const;
    bool operator==(const CKqTable& other) const; // the same tables, wherever they came from

    static int m_bIgnoreTableNotFoundError;

    CKqLList m_lstTables{false, true}; // of CKqTableListData
    int m_iLogLevel = 1;

private:
    class TextReader;

    int load(const CKqString& name, std::optional<int> rows);
    int _LoadTableBinary(FILE* stream);
    CKqString _SaveTableText() const;
    void _SaveTableBinary(CKqFile& file) const;
    const CKqTableListData& at(int i) const;

    CKqString m_sFileName;
};
