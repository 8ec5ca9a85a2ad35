/*
 * Turns the masks that sprites carry into quads for marches and borders. The first call of `all`
 * makes the batches and sets two hooks: one empties the batches before each frame, the other,
 * `layPieces`, reads a sprite's masks and adds its pieces through `lay`. Pieces of one picture
 * share a batch, whichever cell they belong to.
 */
#include "game/map/MapPieces.h"

#include "engine/scene/Stage.h"
#include "game/map/MapTypes.h"

#include <cstdlib>
#include <utility>

using eng::Sprite;

namespace {

// Bits, so that `layEdges` can add Sideways to the flip that a piece already has.
enum Flip { Plain = 0, Sideways = 1, Upright = 2, Both = 3 };

// From `x` on, in half cells from the left corner of the carrier's cell or half cell.
void lay(eng::SpriteBatch& batch, const Sprite& carrier, float x, float width, int flip) {
    const eng::Texture* picture = batch.texture();
    if (!picture) return;
    const float unit = HalfCell * Sprite::_fScale, height = CellHeight * Sprite::_fScale;
    float left = picture->u(0), right = picture->u(1), top = picture->v(0), bottom = picture->v(1);
    if (flip & Sideways) std::swap(left, right);
    if (flip & Upright) std::swap(top, bottom);
    const eng::Point corner = carrier.toWorldPosition({x * unit - HalfCell, 0});
    // Each corner is projected by itself, so that the piece takes the slant of the ground.
    auto place = [&](eng::Vertex& v, float dx, float dy, float u, float w) {
        Sprite::project(v, corner + eng::Point{dx, dy});
        v.u = u;
        v.v = w;
    };
    eng::Quad quad;
    place(quad.tl, 0, height, left, top);
    place(quad.bl, 0, 0, left, bottom);
    place(quad.tr, width * unit, height, right, top);
    place(quad.br, width * unit, 0, right, bottom);
    batch.quads().updateQuad(quad);
}

void layArrows(const Sprite& carrier) {
    // Indexed by the bit's number, so the order must be that of `MapPieces::Arrow`. Width 2 spans
    // the whole cell, width 1 a half.
    static constexpr struct {
        int batch;
        float width;
        int flip;
    } looks[] = {{3, 2, Plain},   {3, 2, Upright},  {3, 2, Sideways}, {3, 2, Both},    {4, 2, Plain},
                 {4, 2, Upright}, {4, 2, Sideways}, {4, 2, Both},     {1, 2, Upright}, {1, 2, Plain},
                 {0, 1, Plain},   {0, 1, Sideways}, {2, 2, Plain},    {2, 2, Sideways}};
    const bool isLeft = (carrier.m_nArrowMask & MapPieces::RightCarrier) == 0;
    const int drawn = isLeft ? ~MapPieces::TurnAboveRight : MapPieces::TurnAboveRight;
    MapPieces& pieces = MapPieces::all();
    for (const bool isEnemy : {false, true}) {
        auto& batches = isEnemy ? pieces.m_pArrow_enemy : pieces.m_pArrow;
        // Shifts an enemy's pieces down to the same bits as the others: `EndRight` of an enemy is
        // bit 18, becomes bit 4, and so takes `looks[4]`. The carrier marks lie above both groups
        // and are never drawn.
        const int mask = (carrier.m_nArrowMask >> (isEnemy ? MapPieces::EnemyShift : 0)) & drawn;
        for (int bit = 0; bit < MapPieces::EnemyShift; ++bit)
            if (mask >> bit & 1)
                lay(*batches[looks[bit].batch], carrier, 0, looks[bit].width, looks[bit].flip);
    }
}

void layEdges(const Sprite& carrier) {
    enum Picture { Line1, Line2, SmallCircle1, SmallCircle2, BigCircle1, BigCircle2, Pictures };
    const bool isLeft = carrier.m_nEdgeMask < 0;
    const int mask = std::abs(carrier.m_nEdgeMask), colour = mask / MapPieces::EdgeColour;
    // There are four colours; a higher number would reach behind the end of `m_pEdge`.
    if (colour > 3) return;
    auto add = [&](Picture picture, bool isOuter, int flip) {
        // The right half mirrors the left: its outer piece lies at 0.5 and its inner one at 0,
        // both flipped sideways. Colour 2 with Line2 takes batch 2 * 6 + 1 = 13.
        lay(*MapPieces::all().m_pEdge[colour * Pictures + picture], carrier, isOuter == isLeft ? 0 : 0.5f,
            0.5f, flip | (isLeft ? Plain : Sideways));
    };
    switch (mask & 7) { // the left or right corner
    case 1: add(Line1, true, Plain); break;
    case 2: add(Line1, true, Upright); break;
    case 3: add(SmallCircle1, true, Plain); break;
    case 4: add(BigCircle2, true, Upright); break;
    case 5: add(BigCircle2, true, Plain); break;
    }
    static constexpr Picture inner[] = {Pictures, Line2, SmallCircle2, BigCircle1};
    // Bits 3 and 4 choose the inner piece at the top, bits 5 and 6 the one at the bottom, which is
    // the same picture upside down. 0 draws none, so `inner[0]` only fills the place.
    if (const int top = mask >> 3 & 3) add(inner[top], false, Plain);
    if (const int bottom = mask >> 5 & 3) add(inner[bottom], false, Upright);
}

void layPieces(Sprite& carrier) {
    if (carrier.m_nArrowMask) layArrows(carrier);
    if (carrier.m_nEdgeMask) layEdges(carrier);
}

MapPieces::Batch batch(const std::string& picture, int capacity) {
    return eng::make<eng::SpriteBatch>(picture + ".png", capacity);
}

} // namespace

MapPieces& MapPieces::all() {
    // Never deleted, because the hook set in the constructor keeps `this`.
    static MapPieces& pieces = *new MapPieces;
    return pieces;
}

MapPieces::MapPieces() {
    for (size_t i = 0; i < m_pArrow.size(); ++i) {
        const std::string name = "arrow" + std::to_string(i);
        const int capacity = i < 3 ? 1000 : 100;
        m_pArrow[i] = batch(name, capacity);
        m_pArrow_enemy[i] = batch(name + "_enemy", capacity);
    }
    size_t i = 0;
    // Colours outside, pictures inside, both in the order that `layEdges` counts on for its index.
    for (const std::string colour : {"", "red", "green", "white"})
        for (const char* piece :
             {"line1", "line2", "smallcircle1", "smallcircle2", "bigcircle1", "bigcircle2"})
            m_pEdge[i++] = batch(colour + piece, 4000);
    Sprite::pieces = layPieces;
    eng::Stage::beforeDraw([this] {
        for (const Batch& each : m_pArrow) each->quads().clear();
        for (const Batch& each : m_pArrow_enemy) each->quads().clear();
        for (const Batch& each : m_pEdge) each->quads().clear();
    });
}
