#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Ref.h"

#include <climits>
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

namespace eng {

class Action;
struct Doings;

// Anything with a place in the picture. Every getter gives the node's own value, whatever its ancestors say.
class Node : public Ref {
public:
    Node();
    ~Node() override;
    virtual bool init() { return true; }

    // Adding a node that has a parent moves it, its actions go on.
    virtual void addChild(Node* child);
    // Render children are drawn by this node, the last added first, and are unknown to all other child
    // operations.
    virtual void addRenderChild(Node* child, int z, bool add);
    virtual void addOnlyRenderChild(Node* child); // leaves the child's parent as it is
    virtual void removeAllRenderChild();
    virtual void addChild(Node* child, int z, int tag = -1); // tag -1: the child keeps its own
    void sortAllRenderChildren();

    void detach(bool cleanup = true); // cleanup: stops the actions and schedules of everything below
    void removeChild(Node* child);
    void removeChild(int tag);
    virtual void removeChildren();                              // spares templates
    const std::vector<Node*>& children() const { return kids; } // in order of adding, without templates
    Node* parent() const { return above ? above : renderParent.get(); }

    // Direct children only; null when there is none.
    template<class T = Node> T* child(int tag) const { return as<T>(childNode(tag)); }
    template<class T = Node> T* child(const std::string& name) const { return as<T>(childNode(name)); }
    // Anywhere below, the nearest level first.
    template<class T = Node> T* find(int tag) const { return as<T>(findNode(tag)); }
    template<class T = Node> T* find(const std::string& name) const { return as<T>(findNode(name)); }
    // By the way that leads there, tags or #names of direct children: "57/53/#row". Null when there is none.
    Node* at(const char* path) const;
    // A widget the screen can't do without. When it is missing the log says so and a stray T answers for it,
    // so a forgotten tag costs one control and not the program.
    template<class T = Node> T* need(const char* path) const {
        Node* node = at(path);
        if (T* t = dynamic_cast<T*>(node)) return t;
        return static_cast<T*>(stray(path, node, typeid(T), [] {
            T* t = new T;
            t->init();
            return static_cast<Node*>(t);
        }));
    }

    Point pos() const { return place; }
    Point anchor() const { return anchorPoint; }
    Size size() const { return extent; }
    float scale() const { return factorX; }
    float scaleX() const { return factorX; }
    float scaleY() const { return factorY; }
    float rotation() const { return turnX; }
    float rotationX() const { return turnX; }
    float rotationY() const { return turnY; }
    Color color() const { return tint; }
    int opacity() const { return cover; }
    int z() const { return depth; }
    int tag() const { return label; }
    bool visible() const { return shown; }
    const std::string& name() const { return title; }

    virtual void setPos(Point p);
    virtual void setAnchor(Point a);
    virtual void setSize(Size s);
    virtual void setScale(float s) { setScale(s, s); }
    virtual void setScale(float x, float y);
    void setScaleX(float s) { setScale(s, factorY); }
    void setRotation(float degrees) { setRotation(degrees, degrees); } // clockwise
    virtual void setRotation(float x, float y);
    virtual void setColor(Color c) { tint = c; }
    virtual void setOpacity(int o);
    virtual void setZ(int z);
    void setTag(int tag) { label = tag; }
    virtual void setVisible(bool v) { shown = v; }
    void setName(const std::string& name) { title = name; }

    Point worldPos() const; // of the anchor point
    Point toWorld(Point own) const;
    Point toLocal(Point world) const;
    Affine worldTransform() const;  // from this node's box
    Affine parentTransform() const; // from this node's box to its parent's box
    // These add or take off the positions up the tree and leave out all else.
    Point toWorldPosition(Point own) const;
    Point toNodePosition(Point world) const;

    // Actions begin with the next frame and run whether or not the node is shown or on the stage.
    void play(Action*, int tag = -1);
    virtual void stop(); // all of them
    void stop(int tag);
    bool running(int tag = -1) const;

    // Calls `due` whenever this many seconds have passed, at most once a frame.
    void every(float seconds);
    void never();
    virtual void due(float dt) {}

    virtual void visit(); // draws the node and all below it
    virtual void draw() {}
    virtual void updateBatchData() {} // called for render children, before any of them is drawn

    // A template is the hidden model of the rows around it: `child` finds it, all else passes it over.
    void setTemplate(bool on);
    bool isTemplate() const { return model; }
    const std::vector<Node*>& templates() const { return models; }

    // Whether the node is drawn at all; `visible` by itself stays the node's own flag.
    virtual bool drawn() const { return shown; }
    const std::vector<Node*>& drawingOrder() const; // the children, the lowest first

    bool m_bHasRenderChildren = false;
    bool m_bVisitChildren = false; // with render children: own drawing and ordinary children too
    std::unique_ptr<std::vector<Node*>> m_pRenderChildren; // the last one is drawn first

protected:
    // Where the (0, 0) of the children lies in this node's own box, whose origin is its lower left corner.
    virtual Point childOrigin() const { return {}; }
    // Children below z 0, own picture, the others; the canvas is in this node's box.
    virtual void visitInside();
    virtual std::string source() const {
        return above ? above->source() : "";
    }                                 // the layout file, for messages
    virtual void childrenChanged() {} // one came, went, or changed its z or size

    // A part lies in this node's box, not in its child space, and isn't among its children. Its owner holds,
    // visits and drops it.
    void adoptPart(Node* part);
    void dropPart(Node* part);

    static void visitFrom(const std::vector<Node*>& order, size_t& i, int belowZ = INT_MAX);
    void visitRenderChildren();

private:
    template<class T> static T* as(Node* node) {
        if (!node) return nullptr;
        T* t = dynamic_cast<T*>(node);
        if (!t) wrongKind(node, typeid(T));
        return t;
    }
    Node* childNode(int tag) const;
    Node* childNode(const std::string& name) const;
    Node* findNode(int tag) const;
    Node* findNode(const std::string& name) const;
    Node* stray(const char* path, Node* found, const std::type_info&, Node* (*make)()) const;
    static void wrongKind(Node*, const std::type_info&);
    void take(Node* child);
    void release(Node* child); // the reference stays with the caller
    void cleanup();
    void visitOrdinary();

    std::vector<Node*> kids, models;
    mutable std::vector<Node*> sorted; // filled only when the order of adding isn't that of drawing
    mutable bool unsorted = false;
    Node* above = nullptr;
    Weak<Node> renderParent; // of a render child, which nobody tells when its parent goes
    friend struct Doings;
    std::unique_ptr<Doings> doings; // actions and schedule, while there are any
    Point place, anchorPoint{0.5f, 0.5f};
    Size extent;
    float factorX = 1, factorY = 1, turnX = 0, turnY = 0;
    Color tint;
    int cover = 255, depth = 0, label = -1;
    unsigned arrival = 0; // among children of equal z
    bool shown = true, model = false, part = false;
    mutable bool moved = true;
    mutable Affine local;
    std::string title;
};

} // namespace eng
