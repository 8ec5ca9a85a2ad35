/*
 * Turns a texture, or a part of it, into the four corners that the canvas draws. Setters only note
 * the change by clearing `laid`, and `quad` works out the corners when they are asked for: flat
 * ones are kept until the next change, perspective ones are computed on every call. Colour is the
 * exception and goes straight into the corners.
 */
#include "engine/scene/Sprite.h"

#include "engine/gfx/canvas.h"
#include "engine/scene/Frames.h"

#include <cmath>
#include <utility>

namespace eng {

float Sprite::_fCameraPosX = 960, Sprite::_fCameraPosY = 0, Sprite::_fCameraPosZ = 200;
float Sprite::_fCameraNear = 7000, Sprite::_fScale = 1;
void (*Sprite::pieces)(Sprite&) = nullptr;

bool Sprite::init() { return true; }

bool Sprite::init(const std::string& file) {
    initWithFile(file);
    return true;
}

bool Sprite::init(Texture* t) { return init(t, t ? Rect{0, 0, t->size().w, t->size().h} : Rect{}); }

bool Sprite::init(Texture* t, Rect rect) {
    initWithTexture(t, rect);
    return true;
}

bool Sprite::initWithFile(const std::string& file) {
    Texture* t = textures::get(file);
    return t && initWithTexture(t, {0, 0, t->size().w, t->size().h});
}

// `init` with a file or a texture ends here too, so a subclass overriding this sees each picture
// given at creation, but not later calls of `setTexture`.
bool Sprite::initWithTexture(Texture* t, Rect rect) {
    setTexture(t, rect);
    return true;
}

Sprite* Sprite::ofFrame(const std::string& frame) {
    Sprite* sprite = make<Sprite>();
    sprite->setFrame(frame);
    return sprite;
}

void Sprite::setTexture(Texture* t) { setTexture(t, t ? Rect{0, 0, t->size().w, t->size().h} : Rect{}); }

void Sprite::setTexture(Texture* t, Rect rect) {
    picture = t;
    part = rect;
    laid = false;
    // Calls the base on purpose: `Sprite::setSize` would mark the sprite as stretched. Once
    // stretched it keeps its size, so a 50 x 50 sprite given an 80 x 20 frame stays 50 x 50.
    if (!stretched) Node::setSize({rect.w, rect.h});
}

void Sprite::setFrame(const std::string& name) {
    const Frame* frame = frames::get(name);
    frame ? setTexture(frame->texture, frame->rect) : setTexture(nullptr);
}

void Sprite::setSize(Size s) {
    stretched = true;
    laid = false;
    Node::setSize(s);
}

void Sprite::setFlipX(bool f) {
    mirroredX = f;
    laid = false;
}

void Sprite::setFlipY(bool f) {
    mirroredY = f;
    laid = false;
}

void Sprite::setColor(Color c) {
    Node::setColor(c);
    // Laying the quad never touches r, g and b, so they must be written here and no new layout is
    // needed.
    for (Vertex* v : {&corners.tl, &corners.bl, &corners.tr, &corners.br}) {
        v->r = c.r;
        v->g = c.g;
        v->b = c.b;
    }
}

static void spread(Quad& q, const Texture* t, Rect part, bool flipX, bool flipY) {
    Size whole = t->size();
    // A part at x 64, 32 wide, in a texture 256 wide runs from 0.25 to 0.375 before `u` maps it.
    // Flipping swaps these coordinates and leaves the corners in place.
    float left = t->u(part.x / whole.w), right = t->u((part.x + part.w) / whole.w);
    float top = t->v(part.y / whole.h), bottom = t->v((part.y + part.h) / whole.h);
    if (flipX) std::swap(left, right);
    if (flipY) std::swap(top, bottom);
    q.tl.u = q.bl.u = left;
    q.tr.u = q.br.u = right;
    q.tl.v = q.tr.v = top;
    q.bl.v = q.br.v = bottom;
}

void Sprite::layQuad() {
    if (laid || !picture) return;
    laid = true;
    spread(corners, picture, part, mirroredX, mirroredY);
    corners.tl.z = corners.bl.z = corners.tr.z = corners.br.z = 0;
    corners.tl.x = corners.bl.x = corners.bl.y = corners.br.y = 0;
    corners.tr.x = corners.br.x = size().w;
    corners.tl.y = corners.tr.y = size().h;
}

Point Sprite::project(Point p) {
    // With the near value at 7000, a point at y 7000 gets k = 0.5, so x 1360 is seen at 960 + 400
    // * 0.5 = 1160. y must stay above minus the near value, where the divisor becomes 0.
    float k = _fCameraNear / (_fCameraNear + p.y);
    return {_fCameraPosX + (p.x - _fCameraPosX) * k, _fCameraPosY + (p.y - _fCameraPosY) * k};
}

void Sprite::project(Vertex& corner, Point world) {
    Point seen = project(world);
    corner.x = seen.x;
    corner.y = seen.y;
    corner.z = world.y / _fCameraNear;
}

void Sprite::projectQuad() {
    // The corners no longer hold the flat layout, so it must be redone if perspective is switched
    // off.
    laid = false;
    // Takes the whole texture, whatever `textureRect` says, and mirrors by `m_bMirrorX` instead of
    // `flipX`.
    spread(corners, picture, {0, 0, picture->size().w, picture->size().h}, m_bMirrorX, mirroredY);
    float w = float(m_nQuadWidth) * _fScale, h = float(m_nQuadHeight) * _fScale;
    // Overlays and the right half of double cells grow from another place than the cell's corner.
    float aside = m_nQuadWidth == 3000 ? (_fScale - 1) * 212 : 0;
    // At scale 1.5 this shifts by 0.5 * 424 = 212 to the left; at scale 1 neither shift has an
    // effect.
    if (std::abs(anchor().x - 0.75f) < 0.0001f) aside -= (_fScale - 1) * 424;
    // The anchor moves the picture along the plane, not the finished quad over the screen.
    Point origin = toWorldPosition({}) - Point{anchor().x * size().w, anchor().y * size().h};
    auto place = [&](Vertex& v, float x, float y) {
        Point world = origin + Point{x + aside, y};
        project(v, world);
        if (m_nQuadWidth == 13000) { // lies across the whole map
            v.y = world.y;
            v.z = 0;
        }
        // Projection needs world positions, but the canvas is in the sprite's own box, so the
        // origin is taken off again.
        v.x -= origin.x;
        v.y -= origin.y;
    };
    place(corners.bl, 0, 0);
    place(corners.br, w, 0);
    place(corners.tl, 0, h);
    place(corners.tr, w, h);
}

Quad& Sprite::quad() {
    // The projected quad depends on the positions up the tree and on the shared camera values,
    // which change without clearing `laid`.
    m_bPerspective&& picture ? projectQuad() : layQuad();
    return corners;
}

void Sprite::draw() {
    if (m_bDrawSelf && picture) canvas::quads(picture, &quad(), 1, blending, shader);
}

void Sprite::updateBatchData() {
    if (m_bPerspective && pieces) pieces(*this);
}

} // namespace eng
