/*
 * Declares a horizontal control whose skin picture is the track, with a second picture as the knob
 * drawn over it.
 */
#pragma once

#include "engine/ui/PictureWidget.h"

namespace eng {

class Slider : public PictureWidget {
public:
    enum Event { PercentChanged };

    Slider() { setTouch(true); }
    ~Slider() override;
    void loadKnob(const std::string& file);
    int percent() const { return part; }
    void setPercent(int percent); // cut to 0..100
    // Called for the player's changes, not for setPercent().
    void onSlide(Handler call) { slideCall = std::move(call); }
    template<class O, class B, class R, class W> void onSlide(O* object, R (B::*member)(W*, int)) {
        onSlide(handler(object, member));
    }
    bool hit(Point world) override; // also on the knob where it stands out
    std::string description() override { return "Slider"; }

protected:
    void initRenderer() override;
    void placed() override;
    void drawSkin() override;
    void fingered(int event) override;
    Widget* blank() const override { return new Slider; }
    void copyTo(Widget* copy) const override;

private:
    // A part and not a child: adopted in initRenderer(), dropped in the destructor.
    Ptr<Picture> knob;
    Handler slideCall;
    // In percent, kept within 0..100 by setPercent().
    int part = 0;
};

} // namespace eng
