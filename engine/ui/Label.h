#pragma once

#include "engine/scene/TextNode.h"
#include "engine/ui/Widget.h"

namespace eng {

class Label : public Widget {
public:
    TextNode* textNode() const { return static_cast<TextNode*>(skin()); }

    const std::string& text() const { return textNode()->text(); }
    void setText(const std::string& text);
    const std::string& font() const { return textNode()->font(); }
    void setFont(const std::string& font);
    float fontSize() const { return textNode()->fontSize(); }
    void setFontSize(float size);
    // (0, 0): as large as the text. Else the text is wrapped into this box, which is then the label's size.
    Size area() const { return textNode()->area(); }
    void setArea(Size area);
    // In an area: a text that would stand out gets smaller letters, and at last loses its end.
    void setFits(bool fits);
    int alignH() const { return textNode()->alignH(); } // 0 left, 1 centre, 2 right
    void setAlignH(int align);
    int alignV() const { return textNode()->alignV(); } // 0 top, 1 centre, 2 bottom
    void setAlignV(int align);

    Size contentSize() override { return textNode()->size(); }
    void setSize(Size size) override { setArea(size); }
    std::string description() override { return "Label"; }

protected:
    void initRenderer() override;
    Widget* blank() const override { return new Label; }
    void copyTo(Widget* copy) const override;

private:
    void squeeze(const std::string& text);

    float largest = 0; // the letters of a label that fits its texts, else 0
};

} // namespace eng
