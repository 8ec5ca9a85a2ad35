#pragma once

#include "engine/scene/Node.h"
#include "engine/scene/touch.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace eng {

class Sprite;
class Widget;

using Handler = std::function<void(Widget* sender, int event)>;

// Any member that takes a widget and an event, whatever it returns.
template<class O, class B, class R, class W> Handler handler(O* object, R (B::*member)(W*, int)) {
    return [=](Widget* sender, int event) { (object->*member)(static_cast<W*>(sender), event); };
}

// What a player sees and touches. It has two child spaces: children stand from its anchor point, those of its
// `skin` from the lower left corner of its box. Both share one z-order.
class Widget : public Node {
public:
    Widget() = default;
    ~Widget() override;
    bool init() override;

    // The node that draws the widget's own picture or text.
    Node* skin() const { return look; }
    // Lays a sprite over the whole box, scaled to it on both axes.
    void cover(Sprite* sprite, int z = 0, int tag = -1);
    Color fill() const { return ground; } // of a rectangle behind the picture
    void setFill(Color rgba) { ground = rgba; }

    void setAnchor(Point anchor) override;
    void setSize(Size size) override;
    void setColor(Color color) override;
    bool adapt() const { return follows; } // whether the size follows the picture or text
    virtual void setAdapt(bool adapt);
    virtual Size contentSize() { return size(); } // of the picture or text itself
    virtual std::string description() { return "Widget"; }
    // The layout file whose root this is; "" for all others.
    std::string layoutFile() const { return file ? *file : ""; }
    void setLayoutFile(const std::string& name) { file = std::make_shared<const std::string>(name); }

    // How the copies of a template are to stand: this many side by side, and this far apart.
    int columns() const { return abreast; }
    void setColumns(int columns) { abreast = columns; }
    Point apart() const { return spacing; }
    void setApart(Point apart) { spacing = apart; }

    // Deep copy without parent, handlers, actions and the skin's children; never a template itself.
    Widget* clone();

    // Switched off it is neither drawn nor touched, and `setVisible(true)` doesn't bring it back.
    bool enabled() const { return on; }
    void setEnabled(bool enabled) { on = enabled; }
    bool drawn() const override { return on && visible(); }
    // Without it touches fall through this widget, not through those below it.
    bool touch() const { return touched; }
    void setTouch(bool touch) { touched = touch; }
    virtual bool touchable() const { return touched; }
    virtual bool hit(Point world); // whether this point lies on the widget's own shape

    void onTouch(Handler call) { touchCall = std::move(call); }
    template<class O, class B, class R, class W> void onTouch(O* object, R (B::*member)(W*, int)) {
        onTouch(handler(object, member));
    }
    // Where the finger came down, and where it is: design points, y up.
    Point touchStart() const { return fingerStart; }
    Point touchNow() const { return fingerNow; }
    // Does what a finger would, whatever the flags.
    void deliver(int event, Point world);
    // Buttons sound when a finger comes down, others only after this.
    void setTouchBeginNeedAE(bool sound) { sounds = sound; }
    static std::function<void()> pressSound;

protected:
    virtual void initRenderer(); // gives the widget its skin
    // `fills`: the skin is always as large as the widget.
    void setSkin(Node* skin, bool fills = true);
    void fit();                         // takes over the size of a new picture or text
    virtual void placed();              // the box changed
    virtual void fingered(int event) {} // the widget's own answer to a finger, before the handler's
    // For `clone`: an empty widget of the same kind, and the properties that this kind adds.
    virtual Widget* blank() const;
    virtual void copyTo(Widget* copy) const;
    virtual const std::vector<Node*>& shownChildren() { return drawingOrder(); }
    virtual void drawSkin(); // the picture or text and what belongs to it

    Point childOrigin() const override;
    std::string source() const override { return file ? *file : Node::source(); }
    void visitInside() override;
    void draw() override;

private:
    void box(Size size);
    Widget* copy() const;

    std::shared_ptr<const std::string> file; // the layout file it comes from
    Ptr<Node> look;
    Color ground{0, 0, 0, 0};
    Handler touchCall;
    Point fingerStart, fingerNow, spacing;
    int abreast = 1;
    bool follows = true, on = true, touched = false, sounds = false, skinFills = true;
};

} // namespace eng
