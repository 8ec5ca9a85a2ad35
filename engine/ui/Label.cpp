#include "engine/ui/Label.h"

namespace eng {

void Label::initRenderer() { setSkin(make<TextNode>(), false); }

void Label::setText(const std::string& text) {
    textNode()->setText(text);
    fit();
}
void Label::setFont(const std::string& font) {
    textNode()->setFont(font);
    fit();
}
void Label::setFontSize(float size) {
    textNode()->setFontSize(size);
    fit();
}
void Label::setArea(Size area) {
    textNode()->setArea(area);
    fit();
}
void Label::setAlignH(int align) { textNode()->setAlign(align, alignV()); }
void Label::setAlignV(int align) { textNode()->setAlign(alignH(), align); }

void Label::copyTo(Widget* copy) const {
    static_cast<Label*>(copy)->textNode()->copy(*textNode());
    Widget::copyTo(copy);
}

} // namespace eng
