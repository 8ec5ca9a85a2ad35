#pragma once

#include "engine/scene/TextNode.h"
#include "engine/scene/touch.h"
#include "engine/ui/PictureWidget.h"

namespace eng {

// What a player types into. One at a time has the keyboard; setters raise no event.
class TextEntry : public PictureWidget {
public:
    TextEntry();
    ~TextEntry() override;

    const std::string& text() const { return words; }
    void setText(const std::string& text);
    const std::string& font() const { return face; }
    void setFont(const std::string& font);
    float fontSize() const { return letterSize; }
    void setFontSize(float size);
    Color fontColor() const { return color(); }
    void setFontColor(Color color) { setColor(color); }
    const std::string& placeholder() const { return hint; } // shown while there is no text
    void setPlaceholder(const std::string& text);
    void setPlaceholderSize(float size);
    Color placeholderColor() const { return hintColor; }
    void setPlaceholderColor(Color color);
    int maxLength() const { return most; } // in characters, 0 = any
    void setMaxLength(int characters) { most = characters; }
    bool password() const { return secret; } // shows dots
    void setPassword(bool on);

    Size contentSize() override { return shown->size(); }
    void setColor(Color color) override;

    static bool sendForm(); // by Enter where nobody types; one that isn't filled in stays
    static void
    leaveFor(Widget* touched); // a finger came down there: whatever else is typed into loses the keyboard

protected:
    void beginEditing();
    void endEditing();
    // What the player did.
    virtual void editingBegan() {}
    virtual void typed(bool inserted) {}
    virtual void editingEnded() {}
    virtual std::string accepted(const std::string& typed) { return typed; }
    virtual bool manyLines() const { return false; } // Enter starts a new line instead of ending

    void initRenderer() override;
    void placed() override;
    void drawSkin() override;
    void due(float dt) override;
    void copyTo(Widget* copy) const override;

private:
    void insert(const std::string& utf8);
    void press(Key key);
    void passOn();
    void erase(size_t from, size_t to);
    size_t step(size_t at, int by) const; // over whole characters
    std::string visibleText() const;
    void show();

    std::string words, hint, face = "Helvetica";
    float letterSize = 30, hintSize = 0;
    Color hintColor{168, 166, 143};
    int most = 0;
    size_t caret = 0; // in bytes
    bool secret = false, blink = false, wasShown = false;
    Ptr<TextNode> shown;
    input::Typing typing;
};

} // namespace eng
