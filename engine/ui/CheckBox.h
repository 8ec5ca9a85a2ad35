/*
 * Declares a box that touches tick and untick, with a separate picture as its mark.
 */
#pragma once

#include "engine/ui/PictureWidget.h"

namespace eng {

class CheckBox : public PictureWidget {
public:
    // Passed to the toggle handler as its event and names the state after the change.
    enum Event { Selected, Unselected };

    CheckBox() { setTouch(true); }
    ~CheckBox() override;
    void loadMark(const std::string& file);
    bool selected() const { return ticked; }
    // Doesn't call the toggle handler, so code can set the state without an echo.
    void setSelected(bool selected);
    void onToggle(Handler call) { toggleCall = std::move(call); }
    // Wraps an object and its member function into a Handler for the overload above.
    template<class O, class B, class R, class W> void onToggle(O* object, R (B::*member)(W*, int)) {
        onToggle(handler(object, member));
    }
    std::string description() override { return "CheckBox"; }

protected:
    void initRenderer() override;
    void placed() override;
    void drawSkin() override;
    void fingered(int event) override;
    Widget* blank() const override { return new CheckBox; }
    void copyTo(Widget* copy) const override;

private:
    Ptr<Picture> mark;
    Handler toggleCall;
    bool ticked = false;
};

} // namespace eng
