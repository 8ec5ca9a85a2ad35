/*
 * Declares a label for mixed content and the elements it is made of. An element only describes a
 * piece: text with its font, a picture file or a ready node, each with tag, colour and opacity.
 * The label keeps an ordered list of them and builds the nodes to be drawn from it when it is
 * formatted. Its setters mark the layout as outdated, and visit() renews it before drawing.
 */
#pragma once

#include "engine/core/Ref.h"
#include "engine/ui/Widget.h"

#include <string>
#include <vector>

namespace eng {
class Node;
}

// A piece of a styled text.
class StyledTextElement : public eng::Ref {
public:
    enum Type { Text, Picture, Node };

    virtual bool init(int tag, eng::Color color, uint8_t opacity);

    // formatText() chooses its static_cast by this value, so it must match the class. Each
    // subclass passes its own in the constructor, and const keeps it.
    const Type type;
    int tag = 0;
    eng::Color color;
    uint8_t opacity = 255;

protected:
    explicit StyledTextElement(Type type) : type(type) {}
};

// A run of text in a font of its own.
class StyledTextSpan : public StyledTextElement {
public:
    StyledTextSpan() : StyledTextElement(Text) {}
    using StyledTextElement::init;
    // The `using` above keeps the init with three arguments visible, which this one would
    // otherwise hide and which it calls for the common fields.
    bool init(int tag, eng::Color color, uint8_t opacity, const std::string& text, const std::string& font,
              float size);
    static StyledTextSpan* create(int tag, eng::Color color, uint8_t opacity, const std::string& text,
                                  const std::string& font, float size);

    std::string text, font;
    float size = 0;
};

class StyledTextImage : public StyledTextElement {
public:
    StyledTextImage() : StyledTextElement(Picture) {}
    using StyledTextElement::init;
    bool init(int tag, eng::Color color, uint8_t opacity, const std::string& file);
    static StyledTextImage* create(int tag, eng::Color color, uint8_t opacity, const std::string& file);

    std::string file;
};

class StyledTextNode : public StyledTextElement {
public:
    StyledTextNode() : StyledTextElement(Node) {}
    using StyledTextElement::init;
    bool init(int tag, eng::Color color, uint8_t opacity, eng::Node* node);
    static StyledTextNode* create(int tag, eng::Color color, uint8_t opacity, eng::Node* node);

    // A counted reference, because the label takes this very node off its skin and puts it back
    // with each formatting.
    eng::Ptr<eng::Node> node;
};

// Text runs, pictures and nodes one after another: in lines as wide as the widget, or in a single line while
// the widget adapts to its content.
class StyledTextLabel : public eng::Widget {
public:
    static StyledTextLabel* create();

    void pushBackElement(StyledTextElement* element);
    void insertElement(StyledTextElement* element, int index);
    void removeElement(int index);
    void removeElement(StyledTextElement* element);
    void setRightToLeft(bool on);
    void setVerticalSpace(float space); // between lines
    // Does nothing unless a change has marked the label.
    void formatText();

    void setAnchor(eng::Point anchor) override;
    void setAdapt(bool adapt) override;
    void setSize(eng::Size size) override;
    eng::Size contentSize() override;
    std::string description() override { return "StyledTextLabel"; }
    void visit() override;

protected:
    void initRenderer() override;
    // copyTo() casts its target to StyledTextLabel, so the blank must be one.
    eng::Widget* blank() const override { return new StyledTextLabel; }
    void copyTo(eng::Widget* copy) const override;

private:
    using Line = std::vector<eng::Ptr<eng::Node>>;

    void startLine();
    void put(eng::Node* piece);
    void wrapText(const StyledTextSpan& span);
    void placeNode(eng::Node* node);
    void layOut();

    std::vector<eng::Ptr<StyledTextElement>> elements;
    // Working data of formatText(), empty again when it is done.
    std::vector<Line> lines;
    // leftSpace is what remains of the last line's width; an overwide node makes it negative.
    float leftSpace = 0, verticalSpace = 0;
    // Starts out true, so the first visit lays out a label that nobody has changed.
    bool needsFormatting = true, rightToLeft = false;
};
