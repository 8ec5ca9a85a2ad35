/*
 * Keeps the tree of nodes, finds nodes in it, places them and draws them. A parent has one hold on
 * each node in `kids` and `models`, the latter being templates, which aren't drawn; parts point to
 * their parent but stand in neither list. Setters only mark the transform or the order as stale,
 * and `parentTransform` and `drawingOrder` work them out when needed. `visit` pushes transform and
 * opacity, then draws children below z 0, the node itself and the other children.
 */
#include "engine/scene/Node.h"

#include "engine/core/log.h"
#include "engine/gfx/canvas.h"
#include "engine/scene/ticks.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <cxxabi.h>

namespace eng {

// Counts up over all nodes and settles the order among equal z: whoever came later is drawn later.
static unsigned arrivals = 0;

Node::Node() = default;

Node::~Node() {
    if (above) above->release(this);
    for (auto* list : {&kids, &models})
        for (Node* child : *list) {
            // Cleared before the drop: a child that dies there would otherwise call `release` on
            // this node and change the list under the loop.
            child->above = nullptr;
            child->cleanup();
            child->drop();
        }
    if (m_pRenderChildren)
        for (Node* child : *m_pRenderChildren) child->drop();
}

// --- the tree ---

void Node::addChild(Node* child) {
    if (!child || child == this) return;
    // Held before the old parent gives up its own hold, or the child could die on the way. Its
    // actions go on, as no cleanup happens here.
    child->hold();
    if (child->above) {
        Node* old = child->above;
        old->release(child);
        child->drop();
        old->childrenChanged();
    }
    take(child);
    childrenChanged();
}

void Node::addChild(Node* child, int z, int tag) {
    if (!child) return;
    // The depth is set first, so that `take` compares the final one. A tag of -1 leaves the
    // child's own tag as it is.
    child->setZ(z);
    if (tag != -1) child->setTag(tag);
    addChild(child);
}

void Node::take(Node* child) {
    child->above = this;
    child->model = false;
    child->arrival = ++arrivals;
    // Appending keeps the order unless the newcomer is lower than the last child: after 0, 0, 5
    // another 5 fits, a 3 doesn't. An existing sorted copy lacks the child and has to be made anew
    // either way.
    unsorted = unsorted || !sorted.empty() || (!kids.empty() && child->depth < kids.back()->depth);
    kids.push_back(child);
}

void Node::release(Node* child) {
    // Only takes the child off the lists; giving back the parent's hold is left to the caller.
    for (auto* list : {&kids, &models, &sorted})
        if (auto it = std::find(list->begin(), list->end(), child); it != list->end()) list->erase(it);
    child->above = nullptr;
    child->model = child->part = false;
}

void Node::detach(bool clean) {
    Node* old = above;
    // A part stays where it is; its owner lets it go through `dropPart`.
    if (!old || part) return;
    old->release(this);
    if (clean) cleanup();
    old->childrenChanged();
    // Comes last, since it may delete this node.
    drop();
}

void Node::removeChild(Node* child) {
    if (child && child->above == this) child->detach();
}

void Node::removeChild(int tag) { removeChild(childNode(tag)); }

void Node::removeChildren() {
    // The list is moved aside and all links are cut before any child is cleaned up or dropped, so
    // a child that detaches itself meanwhile finds no parent. Templates stay.
    std::vector<Node*> old = std::move(kids);
    kids.clear();
    sorted.clear();
    unsorted = false;
    for (Node* child : old) child->above = nullptr;
    for (Node* child : old) {
        child->cleanup();
        child->drop();
    }
    if (!old.empty()) childrenChanged();
}

void Node::cleanup() {
    stop();
    never();
    for (auto* list : {&kids, &models})
        for (Node* child : *list) child->cleanup();
}

void Node::setTemplate(bool on) {
    if (on == model || !above || part) return;
    std::vector<Node*>&from = on ? above->kids : above->models, &to = on ? above->models : above->kids;
    // The parent's hold moves along with the node, so nothing is held or dropped. The node goes to
    // the end of the other list.
    std::erase(from, this);
    to.push_back(this);
    model = on;
    above->sorted.clear();
    above->unsorted = true;
    above->childrenChanged();
}

// Takes no hold: the owner must keep the part alive by a pointer of its own, as ClipNode does with
// its Ptr.
void Node::adoptPart(Node* child) {
    child->above = this;
    child->part = true;
}

void Node::dropPart(Node* child) {
    child->cleanup(); // a running action would keep it alive
    child->above = nullptr;
    child->part = false;
}

// --- looking up ---

template<class F> static Node* firstOf(const std::vector<Node*>& a, const std::vector<Node*>& b, F fits) {
    // Children come before templates, and among equals the one first in the list wins.
    for (auto* list : {&a, &b})
        for (Node* node : *list)
            if (fits(node)) return node;
    return nullptr;
}

Node* Node::childNode(int tag) const {
    return firstOf(kids, models, [tag](Node* n) { return n->label == tag; });
}

Node* Node::childNode(const std::string& name) const {
    return firstOf(kids, models, [&name](Node* n) { return n->title == name; });
}

template<class K> static Node* nearest(const Node* top, const K& key, Node* (*look)(const Node*, const K&)) {
    std::vector<const Node*> level{top};
    // Goes level by level, so a near match beats a deeper one. The list grows while it is walked,
    // hence the index instead of an iterator.
    for (size_t i = 0; i < level.size(); ++i) {
        if (Node* found = look(level[i], key)) return found;
        for (auto* list : {&level[i]->children(), &level[i]->templates()})
            level.insert(level.end(), list->begin(), list->end());
    }
    return nullptr;
}

Node* Node::findNode(int tag) const {
    return nearest<int>(this, tag, [](const Node* n, const int& tag) { return n->childNode(tag); });
}

Node* Node::findNode(const std::string& name) const {
    return nearest<std::string>(this, name,
                                [](const Node* n, const std::string& name) { return n->childNode(name); });
}

Node* Node::at(const char* path) const {
    Node* node = const_cast<Node*>(this);
    while (node && *path) {
        // "10000/#icon" goes to the child with tag 10000 and from there to the child named "icon".
        // An empty path gives this node; a step that finds nothing ends with null.
        std::string step(path, strcspn(path, "/"));
        path += step.size();
        if (*path) ++path;
        node = step[0] == '#' ? node->childNode(step.substr(1)) : node->childNode(atoi(step.c_str()));
    }
    return node;
}

static std::string plain(const std::type_info& type) {
    // The demangled name comes from malloc and is freed here. "eng::Label" becomes "Label"; a name
    // that can't be demangled is used as it is.
    char* text = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    std::string result = text ? text : type.name();
    free(text);
    return result.starts_with("eng::") ? result.substr(5) : result;
}

void Node::wrongKind(Node* node, const std::type_info& wanted) {
    logLine("%s: child %d is a %s and no %s", node->source().c_str(), node->label,
            plain(typeid(*node)).c_str(), plain(wanted).c_str());
}

Node* Node::stray(const char* path, Node* found, const std::type_info& wanted, Node* (*make)()) const {
    if (found)
        logLine("%s: %s is a %s and no %s", source().c_str(), path, plain(typeid(*found)).c_str(),
                plain(wanted).c_str());
    else
        logLine("%s: %s is missing", source().c_str(), path);
    static std::vector<Node*>& all = *new std::vector<Node*>; // the screen keeps the pointer
    // The caller gets a new node from `make` in any case, so it needn't check for null. The list
    // is never emptied.
    return all.emplace_back(make());
}

// --- place and look ---

void Node::setPos(Point p) {
    place = p;
    moved = true;
}

void Node::setAnchor(Point a) {
    anchorPoint = a;
    moved = true;
}

void Node::setSize(Size s) {
    // An unchanged size stops here, so the parent isn't told of a change for nothing.
    if (extent == s) return;
    extent = s;
    moved = true;
    if (above && !part) above->childrenChanged();
}

void Node::setScale(float x, float y) {
    factorX = x;
    factorY = y;
    moved = true;
}

void Node::setRotation(float x, float y) {
    turnX = x;
    turnY = y;
    moved = true;
}

void Node::setOpacity(int o) { cover = std::clamp(o, 0, 255); }

void Node::setZ(int z) {
    if (z == depth) return;
    depth = z;
    // A new z counts as a new arrival: the node comes after the siblings that already have this z.
    arrival = ++arrivals;
    if (!above) return;
    above->unsorted = true;
    if (!part) above->childrenChanged();
}

Affine Node::parentTransform() const {
    if (moved) {
        Point turn{anchorPoint.x * extent.w, anchorPoint.y * extent.h};
        local = {factorX, 0, 0, factorY, 0, 0};
        if (turnX != 0 || turnY != 0) {
            float x = turnX * float(M_PI / 180), y = turnY * float(M_PI / 180);
            // turnY turns the x axis and turnX the y axis: equal angles rotate, different ones
            // skew.
            local = {std::cos(y) * factorX,
                     -std::sin(y) * factorX,
                     std::sin(x) * factorY,
                     std::cos(x) * factorY,
                     0,
                     0};
        }
        // Shifts the node so that its anchor lands on its place. With size 100x40, anchor 0.5/0.5
        // and scale 2, the anchor lies at 100/40 after scaling; for the place 300/200 the origin
        // goes to 200/160.
        Point low = place - local(turn);
        local.tx = low.x;
        local.ty = low.y;
        moved = false;
    }
    if (!above || part) return local;
    Affine result = local;
    // Added outside the kept transform, because the parent's origin can change without marking
    // this node as moved.
    Point origin = above->childOrigin();
    result.tx += origin.x;
    result.ty += origin.y;
    return result;
}

Affine Node::worldTransform() const {
    Affine all = parentTransform();
    for (Node* n = parent(); n; n = n->parent()) all = n->parentTransform() * all;
    return all;
}

Point Node::toWorld(Point own) const { return worldTransform()(own); }
Point Node::toLocal(Point world) const { return worldTransform().inverse()(world); }
Point Node::worldPos() const { return toWorld({anchorPoint.x * extent.w, anchorPoint.y * extent.h}); }

Point Node::toWorldPosition(Point own) const {
    // Adds up places alone; anchors, scales, rotations and child origins don't count here, unlike
    // in `toWorld`.
    for (const Node* n = this; n; n = n->parent()) own = own + n->place;
    return own;
}

Point Node::toNodePosition(Point world) const { return world - toWorldPosition({}); }

// --- drawing ---

const std::vector<Node*>& Node::drawingOrder() const {
    if (unsorted) {
        auto lower = [](Node* a, Node* b) {
            return a->depth != b->depth ? a->depth < b->depth : a->arrival < b->arrival;
        };
        unsorted = false;
        sorted.clear();
        // When the children already lie in order no copy is made, and an empty `sorted` means that
        // `kids` is to be used.
        if (!std::is_sorted(kids.begin(), kids.end(), lower)) {
            sorted = kids;
            std::sort(sorted.begin(), sorted.end(), lower);
        }
    }
    return sorted.empty() ? kids : sorted;
}

void Node::visit() {
    if (!drawn()) return;
    canvas::push(parentTransform(), cover);
    visitInside();
    canvas::pop();
}

void Node::visitInside() {
    bool special = m_bHasRenderChildren && !m_pRenderChildren->empty();
    // Render children take the place of the ordinary ones, unless m_bVisitChildren asks for both.
    if (!special || m_bVisitChildren) visitOrdinary();
    if (special) visitRenderChildren();
}

void Node::visitOrdinary() {
    if (kids.empty()) return draw();
    size_t i = 0;
    // `i` carries over to the second call: with z of -2, -1, 0 and 3 it stops at 2, the node draws
    // itself, and the last two follow.
    visitFrom(drawingOrder(), i, 0);
    draw();
    visitFrom(drawingOrder(), i);
}

void Node::visitFrom(const std::vector<Node*>& order, size_t& i, int belowZ) {
    // INT_MAX means no limit, so even a child with just that z is drawn.
    for (; i < order.size() && (belowZ == INT_MAX || order[i]->depth < belowZ); ++i) order[i]->visit();
}

// --- render children ---

void Node::addRenderChild(Node* child, int, bool add) {
    if (!add || !child) return;
    if (!m_pRenderChildren) {
        m_pRenderChildren = std::make_unique<std::vector<Node*>>();
        m_pRenderChildren->reserve(20000);
    }
    m_bHasRenderChildren = true;
    addOnlyRenderChild(child);
    child->renderParent = this;
}

void Node::addOnlyRenderChild(Node* child) {
    if (!m_pRenderChildren || !child) return;
    // Holds the child but leaves its parent in the tree alone, so a node can be a render child and
    // an ordinary child at once.
    child->hold();
    m_pRenderChildren->push_back(child);
}

void Node::removeAllRenderChild() {
    if (!m_pRenderChildren) return;
    for (Node* child : *m_pRenderChildren) child->drop();
    m_pRenderChildren->clear();
}

void Node::sortAllRenderChildren() {
    if (!m_pRenderChildren) return;
    // Highest z first, because `visitRenderChildren` walks from the end: 5, 1, 3 becomes 5, 3, 1
    // and is drawn as 1, 3, 5.
    std::stable_sort(m_pRenderChildren->begin(), m_pRenderChildren->end(),
                     [](Node* a, Node* b) { return a->depth > b->depth; });
}

void Node::visitRenderChildren() {
    const std::vector<Node*>& list = *m_pRenderChildren;
    // All batch data is brought up to date before the first child is visited.
    for (size_t i = list.size(); i-- > 0;) list[i]->updateBatchData();
    for (size_t i = list.size(); i-- > 0;) list[i]->visit();
}

} // namespace eng
