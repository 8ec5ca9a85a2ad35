#pragma once

#include "engine/scene/Node.h"
#include "engine/scene/touch.h"

namespace eng {

// A node that can listen to the fingers no widget took.
class Layer : public Node {
public:
    Layer() { Node::setAnchor({0, 0}); }

    // All at once: onTouches...; otherwise each finger by itself, and only those onTouchBegan answered true
    // for.
    void listenTouches(bool allAtOnce = true);
    virtual bool onTouchBegan(Touch*, TouchInfo*) { return false; }
    virtual void onTouchMoved(Touch*, TouchInfo*) {}
    virtual void onTouchEnded(Touch*, TouchInfo*) {}
    virtual void onTouchCancelled(Touch*, TouchInfo*) {}
    // Moved lists all fingers that are down, the others those that came or went.
    virtual void onTouchesBegan(const std::vector<Touch*>&, TouchInfo*) {}
    virtual void onTouchesMoved(const std::vector<Touch*>&, TouchInfo*) {}
    virtual void onTouchesEnded(const std::vector<Touch*>&, TouchInfo*) {}
    virtual void onTouchesCancelled(const std::vector<Touch*>&, TouchInfo*) {}
};

class ColorLayer : public Layer {
public:
    using Layer::init;
    bool init(Color, Size);
    void draw() override;
};

class Scene : public Node {
public:
    Scene() { Node::setAnchor({0, 0}); }
};

} // namespace eng
