/*
 * Rich-text label and its span, image and node elements, reduced to bodies that build and lay out
 * nothing. The create functions return null and the init functions false, so a chain of create,
 * pushBackElement and formatText leaves the label as it was.
 */
#include "game/ui/StyledTextLabel.h"

bool StyledTextElement::init(int, eng::Color, uint8_t) { return {}; }
bool StyledTextSpan::init(int, eng::Color, uint8_t, const std::string&, const std::string&, float) {
    return {};
}
// Does not allocate or call init; the caller gets null and must check it.
StyledTextSpan* StyledTextSpan::create(int, eng::Color, uint8_t, const std::string&, const std::string&,
                                       float) {
    return {};
}
bool StyledTextImage::init(int, eng::Color, uint8_t, const std::string&) { return {}; }
StyledTextImage* StyledTextImage::create(int, eng::Color, uint8_t, const std::string&) { return {}; }
bool StyledTextNode::init(int, eng::Color, uint8_t, eng::Node*) { return {}; }
StyledTextNode* StyledTextNode::create(int, eng::Color, uint8_t, eng::Node*) { return {}; }
StyledTextLabel* StyledTextLabel::create() { return {}; }
// The element is neither kept nor released here, so its lifetime stays with whoever holds it.
void StyledTextLabel::pushBackElement(StyledTextElement*) {}
void StyledTextLabel::insertElement(StyledTextElement*, int) {}
void StyledTextLabel::removeElement(int) {}
void StyledTextLabel::removeElement(StyledTextElement*) {}
void StyledTextLabel::setRightToLeft(bool) {}
void StyledTextLabel::setVerticalSpace(float) {}
void StyledTextLabel::formatText() {}
void StyledTextLabel::setAnchor(eng::Point) {}
void StyledTextLabel::setAdapt(bool) {}
void StyledTextLabel::setSize(eng::Size) {}
// Returns a value-initialised eng::Size, whatever was passed to setSize.
eng::Size StyledTextLabel::contentSize() { return {}; }
void StyledTextLabel::visit() {}
void StyledTextLabel::initRenderer() {}
// The target widget receives nothing from this label.
void StyledTextLabel::copyTo(eng::Widget*) const {}
void StyledTextLabel::startLine() {}
void StyledTextLabel::put(eng::Node*) {}
void StyledTextLabel::wrapText(const StyledTextSpan&) {}
void StyledTextLabel::placeNode(eng::Node*) {}
void StyledTextLabel::layOut() {}
