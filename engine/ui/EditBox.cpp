/*
 * Turns a TextEntry into a framed box that reports to a delegate. A finished touch or
 * OpenKeyBoard() begins editing; the base's hooks editingBegan(), typed() and editingEnded() pass
 * the news on if a delegate is set. accepted() and manyLines() shape what may be typed.
 */
#include "engine/ui/EditBox.h"

#include "engine/ui/Label.h"
#include "engine/ui/TextField.h"

#include <algorithm>

namespace eng {

bool EditBox::init(Size size, const std::string& nineSlice) {
    init();
    setNine(true);
    load(nineSlice);
    setSize(size);
    return true;
}

// Returns null without a model or when the model has no parent to add the box to. Place and letter
// style are taken from the model, its text is not.
EditBox* EditBox::over(Widget* model, int z, int tag, Size size) {
    if (!model || !model->parent()) return nullptr;
    auto* box = make<EditBox>(size == Size{} ? model->size() : size);
    box->setAnchor(model->anchor());
    box->setPos(model->pos());
    if (auto* field = dynamic_cast<TextField*>(model)) {
        box->setFontSize(field->fontSize());
        box->setFontColor(field->fontColor());
        box->setPlaceholder(field->placeholder());
        box->setPlaceholderColor(field->placeholderColor());
        box->setMaxLength(field->maxLength());
        box->setFlag(field->password() ? Password : Plain);
    } else if (auto* label = dynamic_cast<Label*>(model)) {
        box->setFontSize(label->fontSize());
        box->setFontColor(label->color());
    }
    model->setVisible(false);
    model->parent()->addChild(box, z, tag);
    return box;
}

void EditBox::setFlag(Flag flag) {
    letters = flag;
    setPassword(flag == Password);
}

// With letters of size 20, a box 60 high takes line breaks and one 59 high doesn't.
bool EditBox::manyLines() const { return lines == Any && size().h >= 3 * fontSize(); }

std::string EditBox::accepted(const std::string& typed) {
    std::string text = typed;
    if (letters == AllCaps)
        for (char& c : text)
            if (c >= 'a' && c <= 'z') c -= 'a' - 'A';
    return text;
}

void EditBox::fingered(int event) {
    if (event == Ended) beginEditing();
}

void EditBox::editingBegan() {
    if (ears) ears->editBoxEditingDidBegin(this);
}
void EditBox::typed(bool) {
    // Hands over a copy, because the delegate may set the box's text during the call.
    if (ears) ears->editBoxTextChanged(this, std::string(text()));
}
void EditBox::editingEnded() {
    if (ears) ears->editBoxEditingDidEnd(this);
    // Checked again, since the call before may have taken the delegate away.
    if (ears) ears->editBoxReturn(this);
}

// The delegate isn't copied, so a clone reports to nobody until one is set.
void EditBox::copyTo(Widget* copy) const {
    auto* other = static_cast<EditBox*>(copy);
    other->lines = lines;
    other->letters = letters;
    TextEntry::copyTo(copy);
}

} // namespace eng
