#pragma once

#include "engine/ui/PictureWidget.h"

namespace eng {

// Shows as much of its picture, from the left, as its percentage says.
class LoadingBar : public PictureWidget {
public:
    int percent() const { return part; }
    void setPercent(int percent); // cut to 0..100
    std::string description() override { return "LoadingBar"; }

protected:
    void drawSkin() override;
    Widget* blank() const override { return new LoadingBar; }
    void copyTo(Widget* copy) const override;

private:
    int part = 0;
};

} // namespace eng
