#pragma once

#include <map>

#include "base/CKqTable.h"

class CKqFile;

class CKqTableEntry {
public:
    virtual ~CKqTableEntry() = default;
    virtual void _UpdateByString(const std::vector<const CKqString*>& cells) = 0;

    int m_iID = 0;
};

struct CKqTblLoadDirective {
    int m_iTableID; // -1 ends a list of these
    class CKqTableLoader* m_pLoader;
    int m_bLoaded;
};

// Makes one entry of each row of a table: numbered by its first cell, which the entry gets as null, or by its
// row.
class CKqTableLoader {
public:
    explicit CKqTableLoader(bool rowID) : m_bRowID(rowID) {}
    virtual ~CKqTableLoader();

    void CleanUp() { m_mapEntries.clear(); }
    CKqTableEntry* FindEntry(int id) const;
    int DeleteEntry(int id) { return int(m_mapEntries.erase(id)); }
    virtual int LoadTable(const CKqTableListData& table);
    int LoadTable(const CKqTable& tables, int id);
    int LoadTable(const char* file, int id);
    static int BatchLoadTable(const CKqString& file, CKqTblLoadDirective* list);

    bool m_bOwnEntries = true; // else the entries outlive the loader, and whoever found them deletes them

protected:
    virtual std::unique_ptr<CKqTableEntry> _MakeEntry() const = 0;

private:
    std::map<int, std::unique_ptr<CKqTableEntry>> m_mapEntries;
    bool m_bRowID;
};

class CKqStringTableEntry : public CKqTableEntry {
public:
    explicit CKqStringTableEntry(int count) : m_iStringCount(count) {}
    void _UpdateByString(const std::vector<const CKqString*>& cells) override;

    std::vector<CKqString> m_Strings;
    int m_iStringCount;
};

class CKqStringTableLoader : public CKqTableLoader {
public:
    explicit CKqStringTableLoader(int count) : CKqTableLoader(true), m_iStringCount(count) {}
    const CKqString* GetString(int id, int index) const;

protected:
    std::unique_ptr<CKqTableEntry> _MakeEntry() const override;

private:
    int m_iStringCount;
};

// A list of texts, stored one a line or as a tagged binary list.
class CKqStringTable {
public:
    int Append(const CKqString& text); // its index
    int Append(const char* text) { return text ? Append(CKqString(text)) : -1; }
    void Empty() { m_Texts.clear(); }
    int Save(const CKqString& name, int binary) const;
    int Load(const CKqString& name); // adds to the texts held

    std::vector<CKqString> m_Texts;

private:
    void _Write(CKqFile& file) const;
    void _BinWrite(CKqFile& file) const;
    void _Read(CKqFile& file);
    void _BinRead(CKqFile& file);
};
