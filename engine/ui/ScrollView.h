#pragma once

#include "engine/ui/Widget.h"

namespace eng {

// A window on an inner area that may be larger. Children stand from the lower left corner of the inner area.
class ScrollView : public Widget {
public:
    enum Dir { None, Vertical, Horizontal, Both };
    enum Event { Top, Bottom, Left, Right, Scrolling, PulledTop, PulledBottom, PulledLeft, PulledRight };

    ScrollView();
    Dir dir() const { return way; }
    void setDir(Dir dir);
    void setBounce(bool bounce) { springs = bounce; }
    // Rows are stacked from the top (or left) and need no places of their own; hidden ones keep their room.
    bool flow() const { return stacks; }
    void setFlow(bool flow);

    // Never smaller than the view, so that short lists hang from the top.
    Size innerSize() const { return inner; }
    void setInnerSize(Size size); // keeps the distance to the top
    Size askedInnerSize() const { return asked; }
    Point innerPos() const; // of the inner area's lower left corner in the view
    void setInnerPos(Point pos);

    void toTop(float seconds = 0);
    void toBottom(float seconds = 0);
    void toLeft(float seconds = 0);
    void toRight(float seconds = 0, bool slowDown = true);
    void toPercent(float percent, float seconds = 0); // 0 top, 100 bottom; of horizontal ones left and right
    void setBounceMargin(float left, float right);    // how far a pull may go past these ends

    // What the player does; `Pulled...` once a pull, before the inner area springs back.
    void onScroll(Handler call) { scrollCall = std::move(call); }
    template<class O, class B, class R, class W> void onScroll(O* object, R (B::*member)(W*, int)) {
        onScroll(handler(object, member));
    }

    // For the touch router: whether a finger that went this far scrolls here, and the finger's way.
    bool scrollsBy(Point way) const;
    void grab();
    void drag(Point by);
    void release();

    std::string description() override { return "ScrollView"; }

protected:
    virtual void stack(); // puts the rows in their places
    void resizeInner(Size size);
    void placed() override;
    void childrenChanged() override;
    Point childOrigin() const override { return innerPos(); }
    const std::vector<Node*>& shownChildren() override;
    void visitInside() override;
    Widget* blank() const override { return new ScrollView; }
    void copyTo(Widget* copy) const override;

private:
    class Glide;
    Point room() const; // the largest way from the top left
    Point inside(Point way) const;
    void go(Point way, bool byPlayer);
    void glide(Point way, float seconds, bool slowDown, bool byPlayer);
    void report(int event);

    Dir way = Vertical;
    bool springs = false, stacks = false;
    Size inner, asked;
    Point gone;  // the way from the top left of the inner area to that of the view: x right, y down
    Point speed; // of the finger, a second
    double movedAt = 0;
    float marginLeft = -1, marginRight = -1;
    Handler scrollCall;
    std::vector<Node*> inView;
};

} // namespace eng
