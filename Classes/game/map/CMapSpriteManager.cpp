/*
 * Holds the pictures of the map's tiles: a group of variants for each tile number, each variant
 * with its sheet, kind and batch. Load or InsertSprite fills the groups. After that a variant is
 * chosen by lot or by index, a sprite is made from it, and the sprite is hung into the batch of a
 * variant. No group may be empty, because the lot divides by its size. The last function needs
 * none of this and derives the kind of ground from two tile numbers alone.
 */
#include "game/map/CMapSpriteManager.h"

#include "base/CKqFile.h"
#include "base/CKqPath.h"
#include "engine/action/Actions.h"
#include "engine/scene/Sprite.h"
#include "game/map/MapFile.h"

#include <algorithm>
#include <cstdlib>

namespace {

// One of those that fit, by lot; any of the group when none does.
template<class Fits> int draw(const std::vector<_map_sprite>& group, Fits fits) {
    std::vector<int> choice;
    for (int i = 0; i < int(group.size()); ++i)
        if (fits(group[i].m_nKind)) choice.push_back(i);
    // lrand48 gives no negative numbers, so the remainder is a valid index as long as the group
    // isn't empty.
    const long lot = lrand48();
    return choice.empty() ? int(lot % long(group.size())) : choice[lot % long(choice.size())];
}

// It shows any of its pictures first. With `outOfStep` it goes on from there, else from the first one.
eng::Sprite* animated(const _map_sprite& variant, bool outOfStep) {
    // The order of the frames may be changed below, which must not reach the animation that the
    // variant keeps for other sprites.
    eng::Ptr<eng::Animation> own(variant.m_pAnimation->copy());
    auto& frames = own->frames;
    if (frames.empty()) return nullptr;
    const auto shown = frames.begin() + lrand48() % long(frames.size());
    auto* sprite = eng::make<eng::Sprite>(shown->texture, shown->rect);
    // The sprite has taken its picture before this, as `shown` points at another frame afterwards.
    // Of four frames with the third shown, the order becomes third, fourth, first, second.
    if (outOfStep) std::rotate(frames.begin(), shown, frames.end());
    sprite->play(eng::act::forever(eng::act::animate(own)));
    return sprite;
}

} // namespace

void _map_sprite::loadPictures() {
    m_pTexture = eng::textures::get(m_strSheet);
    if (!m_bAnimated) return;
    const std::string title = CKqPath(m_strSheet).m_sName;
    eng::frames::load(title + "_load.plist");
    // The animation is fetched as "wave" whatever the sheet, so the cache is emptied first;
    // otherwise one loaded for an earlier sheet could answer.
    eng::animations::clear();
    eng::animations::load(title + ".plist");
    m_pAnimation = eng::animations::get("wave");
}

eng::SpriteBatch& _map_sprite::batch() {
    // Made when first asked for, so a variant that was never drawn may have none.
    if (!m_pBatch) m_pBatch = eng::make<eng::SpriteBatch>(m_strSheet, 1000);
    return *m_pBatch;
}

CMapSpriteManager* CMapSpriteManager::GetInstance() {
    if (!m_pInstane) m_pInstane = new CMapSpriteManager;
    return m_pInstane;
}

bool CMapSpriteManager::Load(const std::string& name, bool requireReady) {
    MapFile file(name);
    m_nVersion = file.number();
    const bool isReady = file.number();
    // Answers before any group is read, so a refused file leaves the groups as they were.
    if (!file.good() || (requireReady && !isReady)) return false;
    file.each(
        [&] {
            std::pair<int, Group> group{file.number(), {}};
            file.each(
                [&] {
                    // The fields have no names in the file: they must be read in the order in
                    // which Save writes them.
                    _map_sprite variant;
                    variant.m_strSheet = file.text();
                    variant.m_bAnimated = file.number();
                    variant.m_nKind = file.number();
                    variant.m_fValue = file.real();
                    return variant;
                },
                [&](_map_sprite variant) { group.second.push_back(std::move(variant)); });
            return group;
        },
        [&](auto group) {
            // Dropping empty groups here keeps the rule that the lot relies on.
            if (group.second.empty()) return;
            const auto [kept, isNew] = m_mapGroups.insert(std::move(group));
            // A tile that is already known keeps its old group, and the one just read is dropped.
            // Pictures are loaded only for what was really added.
            if (isNew)
                for (_map_sprite& variant : kept->second) variant.loadPictures();
        });
    return true;
}

bool CMapSpriteManager::Save(const std::string& name, bool ready) {
    CKqFile file(name.c_str(), CKqFileMode::MODE_BINARY | CKqFileMode::MODE_WRITE);
    // The version rises with each call, whether or not the writing succeeds.
    file << ++m_nVersion << int(ready) << int(m_mapGroups.size());
    for (const auto& [tile, group] : m_mapGroups) {
        file << tile << int(group.size());
        for (const _map_sprite& variant : group)
            file << variant.m_strSheet.c_str() << int(variant.m_bAnimated) << variant.m_nKind
                 << variant.m_fValue;
    }
    return file.CloseIt(1);
}

bool CMapSpriteManager::InsertSprite(int tile, const std::string& sheet, int kind) {
    Group& group = m_mapGroups[tile];
    _map_sprite& variant = group.emplace_back();
    variant.m_strSheet = sheet;
    variant.m_nKind = kind;
    // Comes after the sheet is set, since the pictures are found by it.
    variant.loadPictures();
    // True when this is the first variant of its tile.
    return group.size() == 1;
}

eng::Sprite* CMapSpriteManager::GetSpriteClone(int tile, int index, int& kind, bool anyKind) const {
    const auto found = m_mapGroups.find(tile);
    if (found == m_mapGroups.end()) return nullptr;
    const Group& group = found->second;
    auto fits = [&](int which) { return anyKind || which == kind; };
    // The wanted variant is kept if it exists and its kind fits. Otherwise one that fits is drawn,
    // or any of the group when none does, so `kind` may come back different from what was asked.
    if (index < 0 || index >= int(group.size()) || !fits(group[index].m_nKind)) index = draw(group, fits);
    const _map_sprite& variant = group[index];
    kind = variant.m_nKind;
    auto* sprite =
        variant.m_pAnimation ? animated(variant, anyKind) : eng::make<eng::Sprite>(variant.m_pTexture);
    if (sprite) sprite->m_fLibraryValue = variant.m_fValue;
    return sprite;
}

bool CMapSpriteManager::GetRandomSprite(int tile, int& index, int& kind, bool low, bool alt,
                                        bool wide) const {
    const auto found = m_mapGroups.find(tile);
    if (found == m_mapGroups.end()) return false;
    const Group& group = found->second;
    index = draw(group, [&](int which) {
        // Without `wide` only kind 1 or 2 is looked for, and the caller's `kind` stays untouched.
        if (!wide) return which == (alt ? 2 : 1);
        // `low` wins over `alt`: kinds up to 4, then 5 to 7, then 9 and above. Kind 8 fits none of
        // them and can only come up when the whole group is drawn from.
        return low ? which <= 4 : alt ? which >= 5 && which <= 7 : which >= 9;
    });
    if (wide) kind = group[index].m_nKind;
    return true;
}

eng::SpriteBatch* CMapSpriteManager::batchOf(int tile, int index) {
    const auto found = m_mapGroups.find(tile);
    if (found == m_mapGroups.end()) return nullptr;
    Group& group = found->second;
    // An index outside the group, such as -1, stands for any variant.
    if (index < 0 || index >= int(group.size())) index = draw(group, [](int) { return true; });
    return &group[index].batch();
}

void CMapSpriteManager::AddRoot(eng::Node* root) {
    // Asking for the batch makes it, so from here on each variant loaded so far has one in the
    // scene.
    for (auto& [tile, group] : m_mapGroups)
        for (_map_sprite& variant : group) root->addChild(&variant.batch());
}

void CMapSpriteManager::AddChild(int tile, int index, eng::Node* sprite, int z, bool add) {
    // For an unknown tile nothing is added, and the caller isn't told.
    if (eng::SpriteBatch* batch = batchOf(tile, index)) batch->addRenderChild(sprite, z, add);
}

void CMapSpriteManager::AddRenderChild(int tile, int index, eng::Node* sprite) {
    AddChild(tile, index, sprite, 0, true);
}

void CMapSpriteManager::ClearChild() {
    for (auto& [tile, group] : m_mapGroups)
        for (_map_sprite& variant : group)
            if (variant.m_pBatch) variant.m_pBatch->removeAllRenderChild();
}

int CMapSpriteManager::GetGridType(int ground, int overlay) {
    enum Where { Either, Both, GroundOnly }; // GroundOnly: the overlay decides between the type and the sea
    struct Rule {
        int first, last;
        Where where;
        int type;
    };
    static constexpr int Sea = 50;
    // The first rule that decides wins, so the order matters: 605 on both layers gives 12, because
    // its rule stands before the one for 600 to 699, which would give 9.
    static constexpr Rule rules[] = {
        {81, 85, Either, 23},         {76, 80, Either, 24},       {2, 3, Either, 12},
        {5, 6, Either, 12},           {605, 606, Either, 12},     {31, 32, Both, 2},
        {1150, 1150, GroundOnly, 19}, {10, 10, Both, 10},         {600, 699, Both, 9},
        {90, 93, GroundOnly, 3},      {100, 103, Either, 15},     {13, 20, Either, 4},
        {200, 299, GroundOnly, 5},    {400, 499, GroundOnly, 16}, {300, 399, GroundOnly, 21},
        {500, 599, GroundOnly, 6},    {61, 63, GroundOnly, 7},    {71, 74, Either, 17},
        {75, 75, Either, 22},         {1200, INT32_MAX, Both, 1},
    };
    // Tile 1 counts as 10 on either layer, so 1 with 10 matches the rule that wants 10 on both.
    if (ground == 1) ground = 10;
    if (overlay == 1) overlay = 10;
    for (const auto& [first, last, where, type] : rules) {
        const bool isGround = ground >= first && ground <= last,
                   isOverlay = overlay >= first && overlay <= last;
        if (where == Either ? isGround || isOverlay : isGround && isOverlay) return type;
        // Ends the search: ground 205 with overlay 205 gives 5, but with overlay 0 it is sea at
        // once. A rule for both layers that finds only one of them lets the later rules try.
        if (where == GroundOnly && isGround) return Sea;
    }
    return Sea;
}
