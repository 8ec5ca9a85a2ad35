/*
 * Swaps a layout's widget for an edit box that takes over its place, and turns blanks into
 * emptiness for typing and back again for sending.
 */
#include "game/ui/kit/TextBox.h"

#include "engine/ui/TextField.h"
#include "game/ui/kit/CommmonOp.h"

TextBox::TextBox(View field, eng::EditBoxDelegate* delegate, eng::Size size)
    : View(eng::EditBox::over(field.widget(), 1, field->tag(), size)) {
    as<eng::EditBox>()->setDelegate(delegate);
    // Only a text field gives way to the box. Another model, such as a label, stays and keeps its
    // name to itself.
    if (!dynamic_cast<eng::TextField*>(field.widget())) return;
    (*this)->setName(field->name());
    field.remove();
}

const TextBox& TextBox::atMost(int letters) const {
    as<eng::EditBox>()->setMaxLength(letters);
    return *this;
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
    if (box->text() == " ") box->setText("");
}
