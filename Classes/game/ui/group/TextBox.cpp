/*
 * Replaces a field of the layout by an edit box with the same tag, and uses a single blank for
 * empty text.
 */
#include "game/ui/group/TextBox.h"

#include "game/ui/kit/CommmonOp.h"

TextBox::TextBox(View field, eng::EditBoxDelegate* delegate)
    : View(eng::EditBox::over(field.widget(), 1, field->tag())) {
    // Must follow the base's initialiser, which still reads the field's widget and tag.
    field.remove();
    as<eng::EditBox>()->setDelegate(delegate);
}

std::string TextBox::typedOrBlank() const {
    const std::string words = CommmonOp::Trim(typed());
    return words.empty() ? " " : words;
}

BlankEraser* BlankEraser::getInstance() {
    static BlankEraser one;
    return &one;
}

void BlankEraser::editBoxEditingDidBegin(eng::EditBox* box) {
    // Undoes the blank of typedOrBlank() when editing begins, so the player doesn't type behind
    // it.
    if (box->text() == " ") box->setText("");
}
