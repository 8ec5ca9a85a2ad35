/*
 * Declares a sprite that shows laid-out letters. The getters return the inputs of the layout, the
 * setters change them and rebuild `lines` where something changed, and draw() paints `lines`.
 */
#pragma once

#include "engine/gfx/fonts.h"
#include "engine/scene/Sprite.h"

namespace eng {

// alignH 0 left 1 centre 2 right; alignV 0 top 1 centre 2 bottom.
class TextNode : public Sprite {
public:
    using Sprite::init;
    bool init(const std::string& text, const std::string& font, float size, Size area = {}, int alignH = 0,
              int alignV = 0);

    const std::string& text() const { return words; }
    const std::string& font() const { return face; }
    float fontSize() const { return letterSize; }
    Size area() const { return box; }
    int alignH() const { return across; }
    int alignV() const { return down; }
    void setText(const std::string& text);
    void setFont(const std::string& font);
    void setFontSize(float size);
    void setArea(Size area); // (0, 0): as large as the text
    void setAlign(int alignH, int alignV);
    void copy(const TextNode& other); // without arranging the letters again
    void draw() override;

private:
    // Has to follow a change of the fields below; otherwise the node draws and measures the old
    // text.
    void arrange();

    std::string words, face;
    float letterSize = 30;
    Size box;
    int across = 0, down = 0;
    // The result of the last arrange(), or taken over whole by copy().
    fonts::Layout lines;
};

} // namespace eng
