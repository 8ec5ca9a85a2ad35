#pragma once

#include "engine/ui/Picture.h"
#include "engine/ui/Widget.h"

namespace eng {

// A widget that shows one picture. Without a size of its own it is as large as the picture.
class PictureWidget : public Widget {
public:
    void load(const std::string& file); // "" or " ": no picture, the size stays
    const std::string& file() const { return picture()->file(); }
    Size pictureSize() const { return picture()->pictureSize(); }
    Size contentSize() override { return pictureSize(); }
    const Nine& nine() const { return picture()->nine(); }
    void setNine(const Nine& nine) { picture()->setNine(nine); }
    void rest() { picture()->rest(); } // see there

protected:
    Picture* picture() const { return static_cast<Picture*>(skin()); }
    void initRenderer() override;
    void copyTo(Widget* copy) const override;
};

} // namespace eng
