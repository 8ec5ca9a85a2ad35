/*
 * Holds a text with its font, size, area and alignment, and the letter layout made from them. Each
 * setter returns at once when its value is unchanged; otherwise it stores the value and calls
 * arrange(), which lays the text out again and makes the node as large as the result. draw() only
 * paints the stored layout and measures nothing.
 */
#include "engine/scene/TextNode.h"

namespace eng {

bool TextNode::init(const std::string& text, const std::string& font, float size, Size area, int alignH,
                    int alignV) {
    words = text;
    face = font;
    letterSize = size;
    box = area;
    across = alignH;
    down = alignV;
    arrange();
    return true;
}

void TextNode::arrange() {
    lines = fonts::layout(words, face, letterSize, box, across, down);
    Node::setSize(lines.size);
}

void TextNode::setText(const std::string& text) {
    if (text == words) return;
    words = text;
    arrange();
}

void TextNode::setFont(const std::string& font) {
    if (font == face) return;
    face = font;
    arrange();
}

void TextNode::setFontSize(float size) {
    if (size == letterSize) return;
    letterSize = size;
    arrange();
}

void TextNode::setArea(Size area) {
    if (area == box) return;
    box = area;
    arrange();
}

void TextNode::setAlign(int alignH, int alignV) {
    if (alignH == across && alignV == down) return;
    across = alignH;
    down = alignV;
    arrange();
}

// Takes the finished layout and size along with the inputs, so they already agree. The colour is
// not copied; a caller that needs it sets it apart.
void TextNode::copy(const TextNode& other) {
    words = other.words;
    face = other.face;
    letterSize = other.letterSize;
    box = other.box;
    across = other.across;
    down = other.down;
    lines = other.lines;
    Node::setSize(other.size());
}

void TextNode::draw() {
    // The alpha given with the colour is ignored; the letters go out with 255.
    Color c = color();
    c.a = 255;
    fonts::draw(lines, c);
}

} // namespace eng
