#pragma once

#include "engine/ui/PictureWidget.h"

namespace eng {

class TextNode;

class Button : public PictureWidget {
public:
    enum Look { Normal, Bright, Off };

    Button();
    ~Button() override;
    void load(const std::string& normal, const std::string& pressed = "", const std::string& off = "");
    void setPicture(Look look, const std::string& file);
    Look look() const { return state; }
    void setLook(Look look); // `Bright`: the pressed picture, until the next touch ends
    void setRest(Look look); // between touches; `Off`: a touch only tells what is missing
    // Not usable: stays in sight with the off picture or half as bright, and lets touches through.
    bool usable() const { return works; }
    void setUsable(bool usable);
    bool touchable() const override { return works && touch(); }

    const std::string& title() const;
    void setTitle(const std::string& text);
    void setTitleColor(Color color);
    void setTitleSize(float size);
    void setTitleFont(const std::string& font);

    Size contentSize() override { return normalSize; }
    void setColor(Color color) override;
    std::string description() override { return "Button"; }

protected:
    void initRenderer() override;
    void placed() override;
    void drawSkin() override;
    void fingered(int event) override;
    Widget* blank() const override { return new Button; }
    void copyTo(Widget* copy) const override;

private:
    void showLook();

    std::string pictures[3];
    Size normalSize;
    Ptr<TextNode> words;
    Look state = Normal, rest = Normal;
    bool works = true;
};

} // namespace eng
