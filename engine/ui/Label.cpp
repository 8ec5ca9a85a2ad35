/*
 * Shows text through a TextNode and refits the widget after changes of text, font, size or area.
 * With fitting on and an area that has a height, setText() goes through squeeze(), which first
 * shrinks the letters and then cuts the text.
 */
#include "engine/ui/Label.h"

#include <algorithm>
#include <bit>

namespace eng {

void Label::initRenderer() { setSkin(make<TextNode>(), false); }

void Label::setText(const std::string& text) {
    largest&& area().h > 0 ? squeeze(text) : textNode()->setText(text);
    fit();
}
void Label::setFont(const std::string& font) {
    textNode()->setFont(font);
    fit();
}
void Label::setFontSize(float size) {
    if (largest) largest = size;
    textNode()->setFontSize(size);
    fit();
}
void Label::setArea(Size area) {
    textNode()->setArea(area);
    fit();
}

void Label::setFits(bool fits) {
    // 0 means that fitting is off; otherwise this is the size that squeeze() starts from.
    largest = fits ? fontSize() : 0;
    setText(std::string(text()));
}

void Label::squeeze(const std::string& text) {
    const auto standsOut = [this](const std::string& words, float letters) {
        const Size needed = fonts::measure(words, font(), letters, {area().w, 0});
        return needed.w > area().w || needed.h > area().h;
    };
    // The lower limit is half the largest size but at least 18, and never above the largest: 50
    // gives 25, 30 gives 18, and 16 stays 16.
    const float smallest = std::min(largest, std::max(18.f, largest / 2));
    const bool shrinks = standsOut(text, largest), tooLong = shrinks && standsOut(text, smallest);
    float letters = tooLong ? smallest : largest;
    // Goes down by 2 and stops at `smallest`, which is already known to fit here.
    while (shrinks && !tooLong && letters > smallest && standsOut(text, letters))
        letters = std::max(letters - 2, smallest);
    textNode()->setFontSize(letters);
    if (!tooLong) return textNode()->setText(text);

    const auto beginning = [&](size_t bytes) { return fonts::clean(text.substr(0, bytes)) + "…"; };
    size_t fitting = 0;
    // Searches the longest fitting beginning by halving steps. For 10 bytes of which 5 fit, 8
    // fails, 4 is taken, 6 fails and 5 is taken. If nothing fits, only the ellipsis is left.
    for (size_t step = std::bit_floor(text.size()); step; step /= 2)
        if (fitting + step < text.size() && !standsOut(beginning(fitting + step), letters)) fitting += step;
    textNode()->setText(beginning(fitting));
}

void Label::setAlignH(int align) { textNode()->setAlign(align, alignV()); }
void Label::setAlignV(int align) { textNode()->setAlign(alignH(), align); }

void Label::copyTo(Widget* copy) const {
    static_cast<Label*>(copy)->textNode()->copy(*textNode());
    static_cast<Label*>(copy)->largest = largest;
    Widget::copyTo(copy);
}

} // namespace eng
