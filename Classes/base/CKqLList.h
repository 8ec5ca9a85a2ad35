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
    // A chain that is in no list goes with its first element, as far as each says so.
    CKqListData* m_pNext = nullptr;
    bool m_bDeleteNext = true;
};

// A linked list that owns its elements, with a cursor that stays on its element while others come and go. In
// index mode an array follows the list, so that a position is found without a walk.
class CKqLList {
public:
    using Item = std::unique_ptr<CKqListData>;
    using Compare = int (*)(const void* a, const void* b);

    // `autoIndex`: the first access by position engages index mode.
    explicit CKqLList(bool indexMode = false, bool autoIndex = false) : m_bAutoIndex(autoIndex) {
        if (indexMode) EngageIndexMode();
    }
    CKqLList(const CKqLList&) = delete;
    CKqLList& operator=(const CKqLList&) = delete;
    virtual ~CKqLList() { CKqLList::Reset(); }

    int GetCount() const { return m_iCount; }
    virtual void Reset(bool indexMode = false);
    void EngageIndexMode() const;
    void DeEngageIndexMode();
    bool IsIndexMode() const { return m_ppIndex != nullptr; }

    void AddList(Item item) { InsertList(m_iCount, std::move(item)); }
    void AddLists(Item chain);
    virtual void InsertList(int index, Item item); // before index; beyond the ends: at the end there
    virtual Item ExtractList(int index);
    virtual Item ExtractList(const CKqListData* item) { return ExtractList(indexOf(item)); }
    virtual int DeleteList(int index) { return ExtractList(index) != nullptr; }
    virtual int DeleteList(const CKqListData* item) { return ExtractList(item) != nullptr; }
    virtual int DeleteList(int index, int count);

    CKqListData* PointTo(int index) const;
    CKqListData* PointEnd() const { return PointTo(m_iCount - 1); }
    CKqListData* SeekBegin() { return seek(0, m_pHead); }
    CKqListData* SeekNext() { return m_pSeek ? seek(m_iSeekIndex + 1, m_pSeek->m_pNext) : SeekBegin(); }
    CKqListData* SeekEnd() { return SeekAt(m_iCount - 1); }
    CKqListData* SeekAt(int index) { return seek(index, PointTo(index)); }
    void SetSeekHeaderPointer(const CKqListData* item);
    CKqListData* SeekFirstKey(const void* key, Compare compare);
    CKqListData* SeekNextKey(const void* key, Compare compare);

    void Sort(Compare compare); // equal keys keep their order
    void CopyLListFrom(const CKqLList& from, const std::function<Item(const CKqListData&)>& copier);

    // The makers read an element's list information; a null element ends the list.
    int Save(unsigned char* buffer) const;
    int Load(const std::function<Item(const unsigned char* at, int& used)>& make,
             const unsigned char* buffer);
    void Save(FILE* stream) const;
    void Load(const std::function<Item(FILE*)>& make, FILE* stream);

protected:
    bool m_bOwner = true; // else the elements outlive Reset and the list

private:
    using Elements = std::vector<CKqListData*>;

    Elements elements() const;
    void addToIndex(int index, CKqListData* item);
    CKqListData* at(int index) const;
    int indexOf(const CKqListData* item) const;
    CKqListData*& linkBehind(CKqListData* item) { return item ? item->m_pNext : m_pHead; }
    CKqListData* seek(int index, CKqListData* item);
    CKqListData* seekKey(const void* key, Compare compare); // from the cursor on

    CKqListData *m_pHead = nullptr, *m_pTail = nullptr;
    int m_iCount = 0;
    mutable std::unique_ptr<CKqListData*[]> m_ppIndex; // null outside index mode
    mutable int m_iIndexSize = 0;                      // its places, a multiple of 8
    bool m_bAutoIndex;
    int m_iSeekIndex = -1;
    CKqListData* m_pSeek = nullptr;
};
