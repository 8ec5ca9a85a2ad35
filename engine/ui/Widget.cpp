/*
 * Gives a widget its box, picture, touches and copies. The picture is a node of its own, the skin,
 * held in `look`. A change of size goes through box to placed, which resizes a skin that fills the
 * widget and lays it over the box. Drawing merges the widget's children with the skin's by z.
 * cover and drawing need a skin, so init or setSkin must come first.
 */
#include "engine/ui/Widget.h"

#include "engine/gfx/canvas.h"
#include "engine/scene/Sprite.h"

namespace eng {

std::function<void()> Widget::pressSound;

Widget::~Widget() {
    if (look) dropPart(look);
}

bool Widget::init() {
    if (!look) initRenderer();
    return true;
}

void Widget::initRenderer() { setSkin(make<Node>()); }

void Widget::setSkin(Node* skin, bool fills) {
    if (look) dropPart(look);
    look = skin;
    skinFills = fills;
    adoptPart(skin);
    placed();
}

void Widget::cover(Sprite* sprite, int z, int tag) {
    if (!sprite || !sprite->size().w || !sprite->size().h) return;
    // A 50 x 50 sprite in a 200 x 100 box is scaled by 4 and 2.
    sprite->setScale(size().w / sprite->size().w, size().h / sprite->size().h);
    sprite->setPos({size().w / 2, size().h / 2});
    look->addChild(sprite, z, tag);
}

void Widget::setAnchor(Point anchor) {
    Node::setAnchor(anchor);
    placed();
}

void Widget::setSize(Size size) {
    // A size set by hand ends the adapting, or the next fit would replace it.
    follows = false;
    box(size);
}

void Widget::setColor(Color color) {
    Node::setColor(color);
    if (look) look->setColor(color);
}

void Widget::setAdapt(bool adapt) {
    follows = adapt;
    fit();
}

void Widget::fit() {
    if (follows) box(contentSize());
}

void Widget::box(Size size) {
    Node::setSize(size);
    placed();
}

void Widget::placed() {
    if (!look) return;
    if (skinFills) look->setSize(size());
    // A skin anchored at its middle goes to (100, 50) in a 200 x 100 box.
    look->setPos({look->anchor().x * size().w, look->anchor().y * size().h});
}

Point Widget::childOrigin() const { return {anchor().x * size().w, anchor().y * size().h}; }

Widget* Widget::clone() { return copy(); }

Widget* Widget::copy() const {
    Widget* copy = blank();
    copy->drop();
    copy->init();
    copyTo(copy);
    // Only the inner copies regain the template mark. Nodes that aren't widgets are left out.
    for (auto* nodes : {&children(), &templates()})
        for (Node* node : *nodes) {
            auto* child = dynamic_cast<Widget*>(node);
            if (!child) continue;
            Widget* own = child->copy();
            copy->addChild(own);
            if (child->isTemplate()) own->setTemplate(true);
        }
    return copy;
}

Widget* Widget::blank() const { return new Widget; }

void Widget::copyTo(Widget* copy) const {
    copy->setName(name());
    copy->setTag(tag());
    copy->setZ(z());
    copy->setPos(pos());
    copy->Node::setAnchor(anchor());
    copy->setScale(scaleX(), scaleY());
    copy->setRotation(rotationX(), rotationY());
    copy->setColor(color());
    copy->setOpacity(opacity());
    copy->setVisible(visible());
    copy->file = file;
    copy->ground = ground;
    copy->follows = follows;
    copy->on = on;
    copy->touched = touched;
    copy->sounds = sounds;
    copy->abreast = abreast;
    copy->spacing = spacing;
    // Not setSize, which would clear the `follows` just copied.
    copy->box(size());
}

bool Widget::hit(Point world) {
    Affine space = worldTransform();
    bool flat = space.a * space.d == space.b * space.c; // scaled to nothing
    return !flat && Rect{0, 0, size().w, size().h}.contains(space.inverse()(world));
}

void Widget::deliver(int event, Point world) {
    Ptr<Widget> alive(this);
    fingerNow = world;
    // Later events keep the start, so a handler can measure the drag.
    if (event == Began) fingerStart = world;
    if (event == Began && sounds && pressSound) pressSound();
    fingered(event);
    if (Handler call = touchCall) call(this, event); // a copy: the handler may replace itself
}

// The children of widget and skin in one order, whoever is lower first; the skin's first among equals.
void Widget::visitInside() {
    static const std::vector<Node*> none;
    const auto& own = shownChildren();
    const auto& worn = look->drawn() ? look->drawingOrder() : none;
    size_t i = 0, j = 0;
    // Draws what lies below z in runs, changing lists where the other has the lower node. With own
    // children at 1 and 3 and the skin's at 1 and 2, the order is skin 1, own 1, skin 2, own 3.
    // INT_MAX marks a list that is used up.
    auto visitBelow = [&](int z) {
        for (;;) {
            int nextOwn = i < own.size() ? own[i]->z() : INT_MAX,
                nextWorn = j < worn.size() ? worn[j]->z() : INT_MAX;
            if (std::min(nextOwn, nextWorn) >= z) return;
            if (nextOwn < nextWorn) {
                visitFrom(own, i, std::min(z, nextWorn));
            } else {
                canvas::push(look->parentTransform(), look->opacity());
                // Adding 1 lets the skin's nodes at an equal z go first. Taking 1 off z beforehand
                // keeps INT_MAX from overflowing.
                visitFrom(worn, j, std::min(z - 1, nextOwn) + 1);
                canvas::pop();
            }
        }
    };
    visitBelow(0);
    draw();
    if (look->drawn()) drawSkin();
    visitBelow(INT_MAX);
}

void Widget::draw() {
    if (ground.a) canvas::fill({0, 0, size().w, size().h}, ground);
}

void Widget::drawSkin() {
    canvas::push(look->parentTransform(), look->opacity());
    look->draw();
    canvas::pop();
}

} // namespace eng
