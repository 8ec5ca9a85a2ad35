/*
 * Builds objects from a stream by means of a map from type id to entry. Construct() reads an id or
 * a name, finds the entry and lets it make the object from the same stream. The caller owns the
 * result and must expect null for a missing stream, a failed read or an unknown type.
 */
#include "base/CKqSerializable.h"

#include "base/CKqLog.h"

CKqString CKqSerializable::DumpString() const {
    CKqString text("{ Obj: ", 64);
    text += ClassName() + "(#" + CKqString(TypeID()) + "),[ " + Description() +
            " ], cmdline: " + CommandLine() + "}\n";
    return text;
}

void CKqSerializable::Dump() const { debug_out() << DumpString().GetBuffer(); }

void CKqSerializableFactory::_RegisterFactory(Entry entry) {
    int id = entry->TypeID();
    // try_emplace does nothing when the id is taken, and the new entry is then destroyed with the
    // parameter.
    m_Entries.try_emplace(id, std::move(entry));
}

void CKqSerializableFactory::_ReplaceFactory(Entry entry) {
    int id = entry->TypeID();
    m_Entries[id] = std::move(entry);
}

void CKqSerializableFactory::_InsertFactorySet(const CKqSerializableFactory& set) {
    // The other set keeps its own entries, so copies go in.
    for (auto& [id, entry] : set.m_Entries) _RegisterFactory(entry->Copy());
}

void CKqSerializableFactory::_RemoveFactory(const CKqSerializableFactory& set) {
    // The id alone decides: an entry goes even if the set holds a different one under the same id.
    std::erase_if(m_Entries, [&](auto& entry) { return set.m_Entries.contains(entry.first); });
}

std::unique_ptr<CKqSerializable> CKqSerializableFactory::Construct(CKqStream* stream, int mode) const {
    constexpr char title[] = "Fatal, CKqSerializableFactory::ConstructMessage(), ";
    int id = 0;
    if (!stream) {
        debug_out() << title << "pStream is null\n";
        return nullptr;
    }
    if (!stream->Read(id, CKqSerializable::m_iTypeIDLength)) return nullptr;
    auto at = m_Entries.find(id);
    if (at == m_Entries.end()) {
        debug_out() << title << "factory " << id << "not found\n";
        return nullptr;
    }
    auto object = at->second->Make(*stream, mode);
    if (m_bDumpDebug && object) {
        debug_out() << "CKqSerializableFactory::Construct(), constructs a msg:\n";
        object->Dump();
    }
    return object;
}

std::unique_ptr<CKqSerializable> CKqSerializableFactory::Construct(CKqStringStream* stream, int mode) const {
    CKqString name;
    if (!stream || !stream->Read(name, 32)) return nullptr;
    name.ReplaceSubString("\"", "", 1);
    // The map is ordered by id, so of two entries with the same name the one with the lower id is
    // used.
    for (auto& [id, entry] : m_Entries)
        if (entry->Name() == name) return entry->Make(*stream, mode);
    return nullptr;
}

void CKqSerializableFactory::GetFactoryDesc(std::list<CKqString>& out) const {
    for (auto& [id, entry] : m_Entries) out.push_back(entry->Sample().DumpString());
}
