#include "base/CKqLList.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "base/CKqLog.h"

namespace {

template<class T> int compare(const void* a, const void* b) {
    T x = *static_cast<const T*>(a), y = *static_cast<const T*>(b);
    return (x > y) - (x < y);
}

} // namespace

int CKqListData::CompareI(const void* a, const void* b) { return compare<int32_t>(a, b); }
int CKqListData::CompareF(const void* a, const void* b) { return compare<float>(a, b); }
int CKqListData::CompareD(const void* a, const void* b) { return compare<double>(a, b); }

// One after another, so that a long chain needs no deep stack.
CKqListData::~CKqListData() {
    for (CKqListData* next = m_bDeleteNext ? m_pNext : nullptr; next;) {
        const std::unique_ptr<CKqListData> going(next);
        next = going->m_bDeleteNext ? std::exchange(going->m_pNext, nullptr) : nullptr;
    }
}

void CKqLList::Reset(bool indexMode) {
    DeEngageIndexMode();
    while (Item item = CKqLList::ExtractList(0))
        if (!m_bOwner) item.release();
    seek(-1, nullptr);
    if (indexMode) EngageIndexMode();
}

void CKqLList::EngageIndexMode() const {
    m_iIndexSize = (m_iCount / 8 + 1) * 8;
    m_ppIndex = std::make_unique<CKqListData*[]>(m_iIndexSize);
    std::ranges::copy(elements(), m_ppIndex.get());
}

void CKqLList::DeEngageIndexMode() {
    m_ppIndex.reset();
    m_iIndexSize = 0;
}

// The element is linked and counted already.
void CKqLList::addToIndex(int index, CKqListData* item) {
    if (m_iCount > m_iIndexSize) return EngageIndexMode();
    std::shift_right(m_ppIndex.get() + index, m_ppIndex.get() + m_iCount, 1);
    m_ppIndex[index] = item;
}

void CKqLList::AddLists(Item chain) {
    while (chain) AddList(std::exchange(chain, Item(chain->m_pNext)));
}

void CKqLList::InsertList(int index, Item item) {
    if (!item) return;
    index = std::clamp(index, 0, m_iCount);
    CKqListData* added = item.release();
    added->m_pNext = std::exchange(linkBehind(at(index - 1)), added);
    if (!added->m_pNext) m_pTail = added;
    if (m_iSeekIndex >= index) ++m_iSeekIndex;
    ++m_iCount;
    if (m_ppIndex) addToIndex(index, added);
}

CKqLList::Item CKqLList::ExtractList(int index) {
    if (index < 0 || index >= m_iCount) return nullptr;
    CKqListData* before = at(index - 1);
    Item item(linkBehind(before));
    linkBehind(before) = std::exchange(item->m_pNext, nullptr);
    if (m_pTail == item.get()) m_pTail = before;
    if (m_pSeek == item.get()) m_pSeek = before;
    if (m_ppIndex) std::shift_left(m_ppIndex.get() + index, m_ppIndex.get() + m_iCount, 1);
    if (m_iSeekIndex >= index) --m_iSeekIndex;
    --m_iCount;
    return item;
}

int CKqLList::DeleteList(int index, int count) {
    constexpr char title[] = "CKqLList::DeleteList warning !";
    if (!m_iCount) return 0;
    if (index < 0 || count < 0) {
        debug_out().DisplayMsg(1, CKqLog::Warnings, title, "iIdx or iCount is illeagle(iIdx:%d, iCount:%d)",
                               index, count);
        return 0;
    }
    if (index >= GetCount() || count > GetCount() - index) {
        debug_out().DisplayMsg(1, CKqLog::Warnings, title,
                               "iIdx or iCount is out of bound(iIdx:%d, iCount:%d, listLen:%d)", index, count,
                               GetCount());
        return 0;
    }
    while (count--) DeleteList(index);
    return 1;
}

CKqLList::Elements CKqLList::elements() const {
    Elements all;
    for (CKqListData* item = m_pHead; item; item = item->m_pNext) all.push_back(item);
    return all;
}

CKqListData* CKqLList::at(int index) const {
    if (index < 0 || index >= m_iCount) return nullptr;
    if (m_ppIndex) return m_ppIndex[index];
    if (index == m_iCount - 1) return m_pTail;
    CKqListData* item = m_pHead;
    while (index--) item = item->m_pNext;
    return item;
}

CKqListData* CKqLList::PointTo(int index) const {
    if (m_bAutoIndex && !m_ppIndex) EngageIndexMode();
    return at(index);
}

// The count when absent.
int CKqLList::indexOf(const CKqListData* item) const {
    int index = 0;
    for (const CKqListData* each = m_pHead; each && each != item; each = each->m_pNext) ++index;
    return index;
}

CKqListData* CKqLList::seek(int index, CKqListData* item) {
    m_iSeekIndex = index;
    return m_pSeek = item;
}

void CKqLList::SetSeekHeaderPointer(const CKqListData* item) {
    const int index = indexOf(item);
    seek(index, at(index));
}

CKqListData* CKqLList::seekKey(const void* key, Compare compare) {
    while (m_pSeek && compare(m_pSeek->m_pKey, key)) SeekNext();
    return m_pSeek;
}

CKqListData* CKqLList::SeekFirstKey(const void* key, Compare compare) {
    SeekBegin();
    return seekKey(key, compare);
}

CKqListData* CKqLList::SeekNextKey(const void* key, Compare compare) {
    if (!m_pSeek) SeekBegin();
    SeekNext();
    return seekKey(key, compare);
}

void CKqLList::Sort(Compare compare) {
    Elements sorted = elements();
    std::ranges::stable_sort(sorted,
                             [compare](auto* a, auto* b) { return compare(b->m_pKey, a->m_pKey) > 0; });
    m_pTail = nullptr;
    for (CKqListData* item : sorted) m_pTail = linkBehind(m_pTail) = item;
    linkBehind(m_pTail) = nullptr;
    if (m_ppIndex) std::ranges::copy(sorted, m_ppIndex.get());
    if (m_pSeek) m_iSeekIndex = indexOf(m_pSeek);
}

void CKqLList::CopyLListFrom(const CKqLList& from, const std::function<Item(const CKqListData&)>& copier) {
    for (const CKqListData* item : from.elements()) AddList(copier(*item));
}

int CKqLList::Save(unsigned char* buffer) const {
    int32_t count = GetCount(), used = sizeof count;
    if (buffer) memcpy(buffer, &count, sizeof count);
    auto end = [&] { return buffer ? buffer + used : nullptr; };
    for (CKqListData* item : elements()) used += item->SaveLListInfoBuf(end());
    for (CKqListData* item : elements()) used += item->SaveBuf(end());
    return used;
}

int CKqLList::Load(const std::function<Item(const unsigned char*, int&)>& make, const unsigned char* buffer) {
    int32_t count, used = sizeof count, first = GetCount();
    memcpy(&count, buffer, sizeof count);
    for (int size = 0; count-- > 0; used += size) {
        Item item = make(buffer + used, size = 0);
        if (!item) break;
        AddList(std::move(item));
    }
    for (CKqListData* item = at(first); item; item = item->m_pNext) used += item->LoadBuf(buffer + used);
    return used;
}

void CKqLList::Save(FILE* stream) const {
    int32_t count = GetCount();
    fwrite(&count, sizeof count, 1, stream);
    for (CKqListData* item : elements()) item->SaveLListInfo(stream);
    for (CKqListData* item : elements()) item->Save(stream);
}

void CKqLList::Load(const std::function<Item(FILE*)>& make, FILE* stream) {
    int32_t count = 0, first = GetCount();
    if (fread(&count, sizeof count, 1, stream) != 1) return;
    while (count-- > 0) {
        Item item = make(stream);
        if (!item) break;
        AddList(std::move(item));
    }
    for (CKqListData* item = at(first); item; item = item->m_pNext) item->Load(stream);
}
