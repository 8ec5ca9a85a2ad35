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
    m_bIndexed = indexMode;
    m_Items.clear();
    m_iSeekIndex = -1;
}

void CKqLList::AddList(Item item) {
    if (!item) return;
    item->m_pNext = nullptr;
    m_Items.push_back(std::move(item));
}

void CKqLList::AddLists(Item chain) {
    while (chain) AddList(std::exchange(chain, Item(chain->m_pNext)));
}

void CKqLList::InsertList(int index, Item item) {
    if (!item) return;
    item->m_pNext = nullptr;
    index = std::clamp(index, 0, GetCount());
    m_Items.insert(m_Items.begin() + index, std::move(item));
    if (m_iSeekIndex >= index) ++m_iSeekIndex;
}

CKqLList::Item CKqLList::ExtractList(int index) {
    if (!PointTo(index)) return nullptr;
    Item item = std::move(m_Items[index]);
    m_Items.erase(m_Items.begin() + index);
    if (m_iSeekIndex >= index) --m_iSeekIndex;
    return item;
}

int CKqLList::DeleteList(int index, int count) {
    constexpr char title[] = "CKqLList::DeleteList warning !";
    if (m_Items.empty()) return 0;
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

CKqListData* CKqLList::PointTo(int index) const {
    m_bIndexed |= m_bAutoIndex;
    return index >= 0 && index < GetCount() ? m_Items[index].get() : nullptr;
}

// The count when absent.
int CKqLList::indexOf(const CKqListData* item) const {
    auto at = std::find_if(m_Items.begin(), m_Items.end(), [item](auto& i) { return i.get() == item; });
    return int(at - m_Items.begin());
}

void CKqLList::SetSeekHeaderPointer(const CKqListData* item) { m_iSeekIndex = indexOf(item); }

CKqListData* CKqLList::seekKey(int from, const void* key, Compare compare) {
    auto at = std::find_if(m_Items.begin() + std::min(from, GetCount()), m_Items.end(),
                           [&](auto& item) { return compare(item->m_pKey, key) == 0; });
    return SeekAt(int(at - m_Items.begin()));
}

CKqListData* CKqLList::SeekNextKey(const void* key, Compare compare) {
    return seekKey(PointTo(m_iSeekIndex) ? m_iSeekIndex + 1 : 1, key, compare);
}

void CKqLList::Sort(Compare compare) {
    std::stable_sort(m_Items.begin(), m_Items.end(),
                     [compare](auto& a, auto& b) { return compare(b->m_pKey, a->m_pKey) > 0; });
}

void CKqLList::CopyLListFrom(const CKqLList& from, const std::function<Item(const CKqListData&)>& copier) {
    for (int i = 0, count = from.GetCount(); i < count; ++i) AddList(copier(*from.m_Items[i]));
}

int CKqLList::Save(unsigned char* buffer) const {
    int32_t count = GetCount(), used = sizeof count;
    if (buffer) memcpy(buffer, &count, sizeof count);
    auto at = [&] { return buffer ? buffer + used : nullptr; };
    for (auto& item : m_Items) used += item->SaveLListInfoBuf(at());
    for (auto& item : m_Items) used += item->SaveBuf(at());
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
    for (int i = first; i < GetCount(); ++i) used += m_Items[i]->LoadBuf(buffer + used);
    return used;
}

void CKqLList::Save(FILE* stream) const {
    int32_t count = GetCount();
    fwrite(&count, sizeof count, 1, stream);
    for (auto& item : m_Items) item->SaveLListInfo(stream);
    for (auto& item : m_Items) item->Save(stream);
}

void CKqLList::Load(const std::function<Item(FILE*)>& make, FILE* stream) {
    int32_t count = 0, first = GetCount();
    if (fread(&count, sizeof count, 1, stream) != 1) return;
    while (count-- > 0) {
        Item item = make(stream);
        if (!item) break;
        AddList(std::move(item));
    }
    for (int i = first; i < GetCount(); ++i) m_Items[i]->Load(stream);
}
