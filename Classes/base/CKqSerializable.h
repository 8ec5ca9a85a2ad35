#pragma once

#include <list>
#include <map>
#include <memory>

#include "base/CKqStream.h"

// An object that a stream can bring: its type id comes first, in m_iTypeIDLength bits.
class CKqSerializable {
public:
    static constexpr int m_iTypeIDLength = 16, m_iDestIDLength = 32;

    virtual ~CKqSerializable() = default;
    virtual int TypeID() const = 0;
    virtual CKqString ClassName() const = 0;
    virtual CKqString Description() const = 0;
    virtual CKqString CommandLine() const = 0;
    CKqString DumpString() const;
    void Dump() const;
};

// Makes the objects of one type.
class CKqSerializableEntry {
public:
    virtual ~CKqSerializableEntry() = default;
    virtual int TypeID() const = 0;
    virtual CKqString Name() const = 0;
    virtual std::unique_ptr<CKqSerializable> Make(CKqStream& stream, int mode) const = 0;
    virtual std::unique_ptr<CKqSerializableEntry> Copy() const = 0;
    virtual const CKqSerializable& Sample() const = 0;
};

// Knows an entry for each type id and lets the one that a stream names make the object.
class CKqSerializableFactory {
public:
    using Entry = std::unique_ptr<CKqSerializableEntry>;

    void _RegisterFactory(Entry entry); // an entry that is there already stays
    void _ReplaceFactory(Entry entry);
    void _InsertFactorySet(const CKqSerializableFactory& set);
    void _RemoveFactory(const CKqSerializableFactory& set);
    void CleanUp() { m_Entries.clear(); }

    std::unique_ptr<CKqSerializable> Construct(CKqStream* stream, int mode) const;
    std::unique_ptr<CKqSerializable> Construct(CKqStringStream* stream, int mode) const; // by name
    void GetFactoryDesc(std::list<CKqString>& out) const;

    int m_bDumpDebug = 0;

private:
    std::map<int, Entry> m_Entries;
};
