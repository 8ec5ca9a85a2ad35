#pragma once

#include "engine/scene/TextNode.h"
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
    Color fontColor() const { return letterColor; }
    void setFontColor(Color color);
    const std::string& placeholder() const { return hint; }  // shown while there is no text
    void setPlaceholder(const std::string& text);
    const std::string& placeholderFont() const { return hintFace.empty() ? face : hintFace; }
    void setPlaceholderFont(const std::string& font);
    float placeholderSize() const { return hintSize ? hintSize : letterSize; }
    void setPlaceholderSize(float size);
    Color placeholderColor() const { return hintColor; }
    void setPlaceholderColor(Color color);
    int maxLength() const { return most; }  // in characters, 0 = any
    void setMaxLength(int characters) { most = characters; }
    bool password() const { return secret; }
    void setPassword(bool on);

    bool editing() const;
    Size contentSize() override;

protected:
    void beginEditing();
    void endEditing();
    // What the player did.
    virtual void editingBegan() {}
    virtual void typed(bool inserted) {}
    virtual void editingEnded() {}
    virtual std::string accept(const std::string& typed) { return typed; }
    virtual bool manyLines() const { return false; }

    void initRenderer() override;
    void placed() override;
    void fingered(int event) override;
    void draw() override;
    void copyTo(Widget* copy) const override;

private:
    struct Keyboard;
    void insert(const std::string& utf8);
    void key(int key);
    void show();

    std::string words, hint, face = "Helvetica", hintFace;
    float letterSize = 30, hintSize = 0;
    Color letterColor, hintColor{168, 166, 143};
    int most = 0;
    size_t caret = 0;  // byte
    bool secret = false;
    Ptr<TextNode> shown;
};

}  // namespace eng
