#pragma once

#include "engine/scene/Frames.h"
#include "engine/scene/SpriteBatch.h"

#include <map>
#include <string>
#include <vector>

// One picture of a tile.
struct _map_sprite {
    std::string m_strSheet; // its file
    int m_nKind = 0;        // 1: plain ground, 2: plain overlay; others are borders and corners
    bool m_bAnimated = false;
    float m_fValue = 0; // handed on with the picture
    eng::Ptr<eng::Texture> m_pTexture;
    eng::Ptr<eng::Animation> m_pAnimation;
    eng::Ptr<eng::SpriteBatch> m_pBatch; // null until it is asked for

    void loadPictures();
    eng::SpriteBatch& batch();
};

// The pictures of the world map's tiles: a group for each tile, which holds its variants.
class CMapSpriteManager {
public:
    static CMapSpriteManager* GetInstance(); // made at the first call, for good

    // False when there is no library, or it isn't ready and that is asked for.
    bool Load(const std::string& file, bool requireReady);
    bool Save(const std::string& file, bool ready);
    bool InsertSprite(int tile, const std::string& sheet, int kind); // true when it is the tile's first

    // The picture for a cell: the variant, when it is of the kind or `anyKind` is allowed, else another of
    // the group. Writes the kind it has. Null when the tile has no picture.
    eng::Sprite* GetSpriteClone(int tile, int variant, int& kind, bool anyKind) const;
    // Draws lots for a variant. Ground is of kind 1 (`alt`: 2); `wide` takes every kind up to 4 with `low`,
    // else the borders from 9 on (`alt`: from 5 to 7), and writes the kind too. False when there is no such
    // tile.
    bool GetRandomSprite(int tile, int& variant, int& kind, bool low, bool alt, bool wide) const;

    // Each variant has a batch that draws many sprites of its picture at once. A variant that the tile lacks
    // is drawn by lot; nothing happens for a tile that isn't there.
    void AddRoot(eng::Node* root); // all batches become its children
    void AddChild(int tile, int variant, eng::Node* sprite, int z, bool add);
    void AddRenderChild(int tile, int variant, eng::Node* sprite);
    void ClearChild();

    // The kind of ground that a map's export names for a cell.
    static int GetGridType(int groundTile, int overlayTile);

private:
    using Group = std::vector<_map_sprite>;

    eng::SpriteBatch* batchOf(int tile, int variant);

    inline static CMapSpriteManager* m_pInstane = nullptr;
    int m_nVersion = 0;
    std::map<int, Group> m_mapGroups; // by tile
};
