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
    void setDir(Dir dir) { way = dir; }
    bool bounce() const { return springs; }
    void setBounce(bool bounce) { springs = bounce; }
    // Rows are stacked from the top and need no places of their own.
    bool flow() const { return stacks; }
    void setFlow(bool flow);

    // Never smaller than the view, so that short lists hang from the top.
    Size innerSize() const { return inner; }
    void setInnerSize(Size size);
    Size askedInnerSize() const { return asked; }
    Point innerPos() const { return innerAt; }
    void setInnerPos(Point pos);

    void toTop(float seconds = 0);
    void toBottom(float seconds = 0);
    void toLeft(float seconds = 0);
    void toRight(float seconds = 0, bool slowDown = true);
    void toPercent(float percent, float seconds = 0);  // 0 top, 100 bottom
    void setBounceMargin(float left, float right);     // how far a pull may go past these ends

    void onScroll(Handler call) { scrollCall = std::move(call); }
    template<class O, class B, class R, class W> void onScroll(O* object, R (B::*member)(W*, int)) {
        onScroll(handler(object, member));
    }

    // The touch router's side: whether a finger that went this way scrolls here, and what it does then.
    bool scrolls(Point way) const;
    void drag(int event, Point by);
    bool meetsView(Point world) const;

    void setSize(Size size) override;
    std::string description() override { return "ScrollView"; }

protected:
    virtual void stack();  // puts the rows in their places
    void childrenChanged() override;
    Point childOrigin() const override { return innerAt; }
    void visitInside() override;
    const std::vector<Node*>& shownChildren() override;
    Widget* blank() const override { return new ScrollView; }
    void copyTo(Widget* copy) const override;

private:
    class Glide;
    Point clamped(Point pos) const;
    void moveTo(Point pos, bool report);
    void glideTo(Point pos, float seconds, bool slowDown = true);
    void settle();
    void report(int event);

    Dir way = Vertical;
    bool springs = false, stacks = false, stacking = false;
    Size inner, asked;
    Point innerAt, speed;
    float marginLeft = -1, marginRight = -1;
    double draggedAt = 0;
    Handler scrollCall;
    std::vector<Node*> inView;
};

}  // namespace eng
