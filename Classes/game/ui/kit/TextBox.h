#pragma once

#include "engine/ui/EditBox.h"
#include "game/ui/kit/View.h"

// Typed text: an edit box in the place of a layout's field, which gives it its tag, name, letters, hint and
// limit, and its size unless that is given. A label may be the model, too; it stays and can show what is
// typed.
class TextBox : public View {
public:
    TextBox() = default;
    explicit TextBox(View field, eng::EditBoxDelegate* delegate = nullptr, eng::Size size = {});
    const TextBox& atMost(int letters) const;

    const std::string& typed() const { return as<eng::EditBox>()->text(); }
    std::string typedOrBlank() const; // trimmed
    void openKeyboard() const { as<eng::EditBox>()->OpenKeyBoard(); }
};

// The servers know no empty text, only a blank. It is out of the way when the player begins to type.
class BlankEraser : public eng::EditBoxDelegate {
public:
    static BlankEraser* getInstance();

    void editBoxEditingDidBegin(eng::EditBox* box) override;
    void editBoxEditingDidEnd(eng::EditBox*) override {}
    void editBoxTextChanged(eng::EditBox*, const std::string&) override {}
    void editBoxReturn(eng::EditBox*) override {}
};
