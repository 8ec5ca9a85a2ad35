#include "game/ui/group/TextBox.h"

TextBox::TextBox(View field, eng::EditBoxDelegate* delegate) : View(eng::EditBox::over(field.widget(), 1, field->tag())) {
    field.remove();
    as<eng::EditBox>()->setDelegate(delegate);
}

BlankEraser* BlankEraser::getInstance() {
    static BlankEraser one;
    return &one;
}

void BlankEraser::editBoxEditingDidBegin(eng::EditBox* box) {
    if (box->text() == " ") box->setText("");
}
