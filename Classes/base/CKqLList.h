#pragma once

#include <cstdio>
#include <functional>
#include <memory>
#include <vector>

// What a CKqLList holds. The list's file or buffer has the count, every element's list information and then
// every element's data; the buffer operations answer the bytes they used, and only count them without a
// buffer.
class CKqListData {
public:
    virtual ~CKqListData();
    virtual void SaveLListInfo(FILE*) {}
    virtual void Save(FILE*) {}
    virtual void Load(FILE*) {}
    virtual int SaveLListInfoBuf(unsigned char*) { return 0; }
    virtual int SaveBuf(unsigned char*) { return 0; }
    virtual int LoadBuf(const unsigned char*) { return 0; }

    // For keys that point to an int, a float and a double: 1 when a comes after b, 0 when equal, else -1.
    static int CompareI(const void* a, const void* b);
    static int CompareF(const void* a, const void* b);
    static int CompareD(const void* a, const void* b);

    const void* m_pKey = nullptr; // what compare functions get
    // Of a chain that is in no list. It goes with its first element, as far as each says so.
    CKqListData* m_pNext = nullptr;
    bool m_bDeleteNext = true;
};

// A list that owns its elements, with a cursor that stays on its element while others come and go.
class CKqLList {
public:
    using Item = std::unique_ptr<CKqListData>;
    using Compare = int (*)(const void* a, const void* b);

    // Elements are reached by position at once in either mode; `autoIndex`: the first such access engages it.
    explicit CKqLList(bool indexMode = false, bool autoIndex = false)
        : m_bIndexed(indexMode), m_bAutoIndex(autoIndex) {}

    int GetCount() const { return int(m_Items.size()); }
    void Reset(bool indexMode = false);
    void EngageIndexMode() { m_bIndexed = true; }
    void DeEngageIndexMode() { m_bIndexed = false; }
    bool IsIndexMode() const { return m_bIndexed; }

    void AddList(Item item);
    void AddLists(Item chain);
    void InsertList(int index, Item item); // before index; beyond the ends: at the end there
    Item ExtractList(int index);
    Item ExtractList(const CKqListData* item) { return ExtractList(indexOf(item)); }
    int DeleteList(int index) { return ExtractList(index) != nullptr; }
    int DeleteList(const CKqListData* item) { return ExtractList(item) != nullptr; }
    int DeleteList(int index, int count);

    CKqListData* PointTo(int index) const;
    CKqListData* PointEnd() const { return PointTo(GetCount() - 1); }
    CKqListData* SeekBegin() { return SeekAt(0); }
    CKqListData* SeekNext() { return SeekAt(PointTo(m_iSeekIndex) ? m_iSeekIndex + 1 : 0); }
    CKqListData* SeekEnd() { return SeekAt(GetCount() - 1); }
    CKqListData* SeekAt(int index) { return PointTo(m_iSeekIndex = index); }
    void SetSeekHeaderPointer(const CKqListData* item);
    CKqListData* SeekFirstKey(const void* key, Compare compare) { return seekKey(0, key, compare); }
    CKqListData* SeekNextKey(const void* key, Compare compare);

    void Sort(Compare compare); // equal keys keep their order
    void CopyLListFrom(const CKqLList& from, const std::function<Item(const CKqListData&)>& copier);

    // The makers read an element's list information; a null element ends the list.
    int Save(unsigned char* buffer) const;
    int Load(const std::function<Item(const unsigned char* at, int& used)>& make,
             const unsigned char* buffer);
    void Save(FILE* stream) const;
    void Load(const std::function<Item(FILE*)>& make, FILE* stream);

private:
    int indexOf(const CKqListData* item) const;
    CKqListData* seekKey(int from, const void* key, Compare compare);

    std::vector<Item> m_Items;
    int m_iSeekIndex = -1;
    mutable bool m_bIndexed;
    bool m_bAutoIndex;
};
