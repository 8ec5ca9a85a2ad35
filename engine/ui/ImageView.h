#pragma once

#include "engine/ui/PictureWidget.h"

namespace eng {

class ImageView : public PictureWidget {
public:
    Sprite* sprite() const { return picture(); }
    bool flipX() const { return picture()->flipX(); }
    void setFlipX(bool flip) { picture()->setFlipX(flip); } // the picture, not the children

    // For clones it is off again. Things that stand on slanted ground are touched at their foot: within its
    // diamond, raised by `band`.
    void setBaseHit(bool on, float band);
    bool publicHitTest(Point world);
    bool hit(Point world) override { return publicHitTest(world); }
    std::string description() override { return "ImageView"; }

protected:
    Widget* blank() const override { return new ImageView; }

private:
    bool atFoot = false;
    float footBand = 0;
};

} // namespace eng
