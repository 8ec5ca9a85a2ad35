/*
 * Shows a picture for each of three looks with a title centred on it. The setters change the
 * files, `state`, `rest` or `works` and end in showLook(), which loads the fitting picture, tints
 * it and places the title. Touches arrive in fingered(), which switches to Bright and back to
 * `rest`. `words` is used unchecked, so initRenderer() has to come first.
 */
#include "engine/ui/Button.h"

#include "engine/scene/TextNode.h"

namespace eng {

Button::Button() {
    setTouch(true);
    setTouchBeginNeedAE(true);
}
Button::~Button() {
    if (words) dropPart(words);
}

void Button::initRenderer() {
    words = make<TextNode>();
    adoptPart(words);
    // Comes last, so that `words` exists if the base calls the overridden placed().
    PictureWidget::initRenderer();
}

void Button::load(const std::string& normal, const std::string& pressed, const std::string& off) {
    // These two are only stored; setPicture() then brings the display up to date once.
    pictures[Bright] = pressed;
    pictures[Off] = off;
    setPicture(Normal, normal);
}

void Button::setPicture(Look look, const std::string& file) {
    pictures[look] = file;
    if (look == Normal) {
        // Loaded even while another look is shown, because the button's size comes from the normal
        // picture. Without a texture the former size stays.
        picture()->load(file);
        if (picture()->texture()) normalSize = pictureSize();
        fit();
    }
    showLook();
}

void Button::setLook(Look look) {
    state = look;
    showLook();
}

void Button::setRest(Look look) {
    rest = look;
    // Shows the new resting look at once, but an unusable button stays at Off.
    setUsable(works);
}

void Button::setUsable(bool usable) {
    works = usable;
    setLook(usable ? rest : Off);
}

// A look without its own file falls back to the normal picture. For Off the colour is then halved
// as well: (200, 100, 50) becomes (100, 50, 25), with the alpha kept.
void Button::showLook() {
    bool own = !pictures[state].empty();
    picture()->load(pictures[own ? state : Normal]);
    bool dim = state == Off && !own;
    Color c = color();
    picture()->setColor(dim ? Color{uint8_t(c.r / 2), uint8_t(c.g / 2), uint8_t(c.b / 2), c.a} : c);
    words->setOpacity(state == Off ? 128 : 255);
    placed();
}

void Button::setColor(Color color) {
    Widget::setColor(color);
    showLook();
}

const std::string& Button::title() const { return words->text(); }
void Button::setTitle(const std::string& text) { words->setText(text); }
void Button::setTitleColor(Color color) { words->setColor(color); }
void Button::setTitleSize(float size) { words->setFontSize(size); }
void Button::setTitleFont(const std::string& font) { words->setFont(font); }

void Button::placed() {
    PictureWidget::placed();
    words->setPos({size().w / 2, size().h / 2});
}

void Button::drawSkin() {
    PictureWidget::drawSkin();
    if (!words->text().empty()) words->visit();
}

void Button::fingered(int event) {
    if (!works) return;
    if (event == Began) setLook(Bright);
    if (event == Ended || event == Cancelled) setLook(rest);
}

void Button::copyTo(Widget* copy) const {
    auto* other = static_cast<Button*>(copy);
    for (int look = Normal; look <= Off; ++look) other->pictures[look] = pictures[look];
    other->normalSize = normalSize;
    other->state = state;
    other->rest = rest;
    other->works = works;
    other->words->copy(*words);
    // Set apart because TextNode::copy() leaves the colour out.
    other->words->setColor(words->color());
    PictureWidget::copyTo(copy);
    other->showLook();
}

} // namespace eng
