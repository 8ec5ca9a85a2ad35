#pragma once

#include "engine/ui/TextEntry.h"

namespace eng {

class EditBox;

// Hears what the player does in an edit box, and may set its text from any of these calls.
class EditBoxDelegate {
public:
    virtual ~EditBoxDelegate() = default;
    virtual void editBoxEditingDidBegin(EditBox*) {}
    virtual void editBoxEditingDidEnd(EditBox*) {}
    virtual void editBoxTextChanged(EditBox*, const std::string& text) {}
    virtual void editBoxReturn(EditBox*) {} // once, after the end of editing
};

class EditBox : public TextEntry {
public:
    enum Mode { Any, SingleLine };
    enum Flag { Plain, Password, AllCaps };

    EditBox() { setTouch(true); }
    using TextEntry::init;
    bool init(Size size, const std::string& nineSlice = "");
    // In the place of a text field or label, which is hidden and stays as the model. Without a size the
    // model's.
    static EditBox* over(Widget* model, int z, int tag, Size size = {});

    Mode mode() const { return lines; }
    void setMode(Mode mode) { lines = mode; } // `Any`: line breaks too, where the box has room for them
    Flag flag() const { return letters; }
    void setFlag(Flag flag);
    EditBoxDelegate* delegate() const { return ears; }
    void setDelegate(EditBoxDelegate* delegate) { ears = delegate; }
    void OpenKeyBoard() { beginEditing(); } // also for a hidden box that only feeds a label
    std::string description() override { return "EditBox"; }

protected:
    void fingered(int event) override;
    void editingBegan() override;
    void typed(bool inserted) override;
    void editingEnded() override;
    std::string accepted(const std::string& typed) override;
    bool manyLines() const override;
    Widget* blank() const override { return new EditBox; }
    void copyTo(Widget* copy) const override;

private:
    Mode lines = Any;
    Flag letters = Plain;
    EditBoxDelegate* ears = nullptr;
};

} // namespace eng
