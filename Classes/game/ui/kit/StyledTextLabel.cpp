/*
 * Lays out text runs, pictures and nodes as child nodes of the label's skin. Changes to the label
 * only mark it; formatText() does the work, at the latest when the label is next visited. It walks
 * the elements, collects their pieces in `lines`, breaking them by width unless the widget adapts
 * to its content, and layOut() then gives the pieces their positions and the skin its size. Text
 * is measured by making a text node and asking for its size.
 */
#include "game/ui/kit/StyledTextLabel.h"

#include "engine/scene/TextNode.h"

#include <algorithm>
#include <cctype>

// -- Elements

bool StyledTextElement::init(int ownTag, eng::Color ownColor, uint8_t ownOpacity) {
    tag = ownTag;
    color = ownColor;
    opacity = ownOpacity;
    return true;
}

bool StyledTextSpan::init(int tag, eng::Color color, uint8_t opacity, const std::string& words,
                          const std::string& face, float letters) {
    text = words;
    font = face;
    size = letters;
    return init(tag, color, opacity);
}
StyledTextSpan* StyledTextSpan::create(int tag, eng::Color color, uint8_t opacity, const std::string& text,
                                       const std::string& font, float size) {
    return eng::make<StyledTextSpan>(tag, color, opacity, text, font, size);
}

bool StyledTextImage::init(int tag, eng::Color color, uint8_t opacity, const std::string& picture) {
    file = picture;
    return init(tag, color, opacity);
}
StyledTextImage* StyledTextImage::create(int tag, eng::Color color, uint8_t opacity,
                                         const std::string& file) {
    return eng::make<StyledTextImage>(tag, color, opacity, file);
}

// A null node makes the init fail, so formatText() can count on a node in each element that passed
// it.
bool StyledTextNode::init(int tag, eng::Color color, uint8_t opacity, eng::Node* shown) {
    node = shown;
    return shown && init(tag, color, opacity);
}
StyledTextNode* StyledTextNode::create(int tag, eng::Color color, uint8_t opacity, eng::Node* node) {
    return eng::make<StyledTextNode>(tag, color, opacity, node);
}

// -- The label

StyledTextLabel* StyledTextLabel::create() { return eng::make<StyledTextLabel>(); }

void StyledTextLabel::initRenderer() { setSkin(eng::make<eng::Node>(), false); }

void StyledTextLabel::setAnchor(eng::Point anchor) {
    // The anchor can be set before there is a skin, hence the check.
    if (skin()) skin()->setAnchor(anchor);
    Widget::setAnchor(anchor);
}

void StyledTextLabel::setAdapt(bool on) {
    // Compared before the base class takes the new value; afterwards the two would be equal and no
    // change would be seen. `|=` keeps a formatting that is already due.
    needsFormatting |= on != adapt();
    Widget::setAdapt(on);
}

void StyledTextLabel::setSize(eng::Size size) {
    needsFormatting = true;
    Widget::setSize(size);
}

// The size that the last layOut() gave the skin. After a change it stays the old one until
// formatText() has run.
eng::Size StyledTextLabel::contentSize() { return skin()->size(); }

void StyledTextLabel::copyTo(eng::Widget* copy) const {
    auto* label = static_cast<StyledTextLabel*>(copy);
    // This copies pointers: both labels refer to the same element objects, while the list itself
    // is separate.
    label->elements = elements;
    label->verticalSpace = verticalSpace;
    label->rightToLeft = rightToLeft;
    Widget::copyTo(copy);
}

void StyledTextLabel::visit() {
    if (!enabled()) return;
    // Several changes between two visits cost a single formatting here, since formatText() returns
    // at once when nothing is marked.
    formatText();
    Widget::visit();
}

void StyledTextLabel::pushBackElement(StyledTextElement* element) {
    insertElement(element, int(elements.size()));
    // An enabled label is formatted right away, so its content size is up to date after each push.
    // insertElement() alone waits for the next visit.
    if (enabled()) formatText();
}

void StyledTextLabel::insertElement(StyledTextElement* element, int index) {
    if (!element) return;
    // An index out of range is moved to the nearer end: -1 inserts at the front, 99 in a list of 3
    // at the back.
    elements.insert(elements.begin() + std::clamp(index, 0, int(elements.size())), element);
    needsFormatting = true;
}

void StyledTextLabel::removeElement(int index) {
    if (index < 0 || index >= int(elements.size())) return;
    elements.erase(elements.begin() + index);
    needsFormatting = true;
}

void StyledTextLabel::removeElement(StyledTextElement* element) {
    const auto at = std::find(elements.begin(), elements.end(), element);
    // When the element isn't found the index equals the size, which the other removeElement()
    // ignores.
    removeElement(int(at - elements.begin()));
}

void StyledTextLabel::setRightToLeft(bool on) {
    rightToLeft = on;
    needsFormatting = true;
}

void StyledTextLabel::setVerticalSpace(float space) {
    verticalSpace = space;
    needsFormatting = true;
}

// -- Lines

static eng::Node* newText(const StyledTextSpan& span, const std::string& text) {
    auto* piece = eng::make<eng::TextNode>(text, span.font, span.size);
    piece->setColor(span.color);
    piece->setOpacity(span.opacity);
    return piece;
}

void StyledTextLabel::formatText() {
    if (!needsFormatting) return;
    skin()->removeChildren();
    lines.clear();
    // One line must exist before any piece comes, because put() uses lines.back() and layOut()
    // uses lines.front(), even without elements.
    startLine();
    for (const auto& element : elements) {
        eng::Node* piece = nullptr;
        if (element->type == StyledTextElement::Text) {
            const auto& span = static_cast<const StyledTextSpan&>(*element);
            if (adapt())
                piece = newText(span, span.text);
            else
                wrapText(span);
        } else if (element->type == StyledTextElement::Picture) {
            piece = eng::make<eng::Sprite>(static_cast<const StyledTextImage&>(*element).file);
        } else {
            piece = static_cast<const StyledTextNode&>(*element).node;
        }
        if (!piece) continue;
        if (!adapt()) {
            placeNode(piece);
            continue;
        }
        piece->setColor(element->color);
        piece->setOpacity(element->opacity);
        put(piece);
    }
    layOut();
    lines.clear();
    // Cleared last, so that a setSize() reached during the layout would not leave the label marked
    // again.
    needsFormatting = false;
}

void StyledTextLabel::startLine() {
    lines.emplace_back();
    leftSpace = size().w;
}

void StyledTextLabel::put(eng::Node* piece) { lines.back().push_back(piece); }

void StyledTextLabel::placeNode(eng::Node* node) {
    // A node wider than the whole line is placed all the same and makes leftSpace negative: 120 in
    // a line of 100 leaves -20, and the next node with a width starts a new line.
    if (node->size().w > leftSpace) startLine();
    leftSpace -= node->size().w;
    put(node);
}

// Bytes of the form 10xxxxxx continue a UTF-8 character; all others count as a beginning.
static bool beginsCharacter(char byte) { return (byte & 0xC0) != 0x80; }

// The bytes of the first characters. A damaged one counts like any other.
static size_t bytesOf(const std::string& text, int characters) {
    // Each round moves to the next beginning: 2 characters of "aéb" take 3 bytes. It stops at the
    // end of the text when there are fewer.
    size_t at = 0;
    for (; characters > 0 && at < text.size(); --characters)
        at = size_t(std::find_if(text.begin() + long(at) + 1, text.end(), beginsCharacter) - text.begin());
    return at;
}

// Where to cut a text of which `most` bytes fit: before the word there, if that can stand on the next line.
static size_t wholeWords(const StyledTextSpan& span, const std::string& text, size_t most, float lineWidth,
                         bool lineIsEmpty) {
    // In "hello world" with 8 bytes fitting, the blank at 5 makes begin 6, so "hello " stays and
    // "world" moves down.
    const size_t blank = text.rfind(' ', most), begin = blank == text.npos ? 0 : blank + 1;
    // The blank stands right at the cut. Returning begin takes it into this line, so the next one
    // doesn't start with it.
    if (begin > most) return begin;
    const std::string word = text.substr(begin, text.find(' ', most) - begin);
    // A word wider than a full line would fit nowhere, so it is cut where the space ends.
    if (newText(span, word)->size().w > lineWidth) return most;
    // Without a blank before the cut, the text stays here if the line is empty or an ASCII letter
    // or digit doesn't follow. Otherwise the result is 0 and the whole word moves to the next
    // line.
    return begin == 0 && (lineIsEmpty || !isalnum(uint8_t(text[most]))) ? most : begin;
}

void StyledTextLabel::wrapText(const StyledTextSpan& span) {
    for (std::string rest = span.text; !rest.empty();) {
        eng::Node* piece = newText(span, rest);
        const float width = piece->size().w;
        if (width <= std::max(leftSpace, 0.f)) {
            leftSpace -= width;
            return put(piece);
        }
        const bool lineIsEmpty = lines.back().empty();
        const auto characters = std::ranges::count_if(rest, beginsCharacter);
        // A first guess from the average width: 10 characters of 200 in all with 90 left give 4.
        // The loop below only lowers it until the piece really fits. A negative leftSpace counts
        // as 0.
        int fitting = int(float(characters) * std::max(leftSpace, 0.f) / width);
        while (fitting > 0 && newText(span, rest.substr(0, bytesOf(rest, fitting)))->size().w > leftSpace)
            --fitting;
        if (lineIsEmpty) fitting = std::max(fitting, 1); // or there would be no end of lines
        // A cut of 0 happens only on a line that already holds something; the same text is then
        // tried again with the full width.
        const size_t cut =
            fitting ? wholeWords(span, rest, bytesOf(rest, fitting), size().w, lineIsEmpty) : 0;
        if (cut) put(newText(span, rest.substr(0, cut)));
        rest.erase(0, cut);
        startLine();
    }
}

void StyledTextLabel::layOut() {
    const auto heightOf = [](const Line& line) {
        float height = 0;
        for (const auto& piece : line) height = std::max(height, piece->size().h);
        return height;
    };
    float total = 0, width = 0;
    for (const Line& line : lines) total += heightOf(line);
    for (const auto& piece : lines.front()) width += piece->size().w;
    if (!adapt()) width = size().w;

    // Lines are placed from the top down, with y upwards. Heights of 20 and 30 without extra space
    // give baselines of 30 and 0.
    float baseline = total;
    for (size_t i = 0; i < lines.size(); ++i) {
        baseline -= heightOf(lines[i]) + (adapt() ? 0 : verticalSpace);
        float x = rightToLeft ? width : 0;
        for (size_t j = 0; j < lines[i].size(); ++j) {
            eng::Node* piece = lines[i][j];
            // Pieces of a line share their lower edge. From right to left they hang by their right
            // edge, and x runs down from the full width.
            piece->setAnchor({rightToLeft ? 1.f : 0.f, 0});
            piece->setPos({x, baseline});
            x += rightToLeft ? -piece->size().w : piece->size().w;
            skin()->addChild(piece, 1, int(i * 10 + j));
        }
    }
    // contentSize() reports this size, so it is set before the widget fits itself to its content.
    skin()->setSize({width, total});
    fit();
    placed();
}
