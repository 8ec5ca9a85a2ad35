/*
 * These tests type into an EditBox through a whole UI stage and compare the delegate calls it
 * makes with one expected string. Form lays the box over a text field, and its helpers send text
 * or a key and then run one frame. Ears joins each call to one running text, so the order of
 * events is checked along with their content. Keys pressed while nobody edits must leave no trace
 * there.
 */
#include "ui_fixture.h"

#include <gtest/gtest.h>

using namespace eng;

namespace {

struct Ears : EditBoxDelegate {
    std::string heard;
    // The value "any" stands for no cutting, so an empty string can still be asked for.
    std::string keep = "any"; // what the box is cut to while typing
    void editBoxEditingDidBegin(EditBox*) override { heard += "began "; }
    void editBoxEditingDidEnd(EditBox*) override { heard += "ended "; }
    void editBoxTextChanged(EditBox* box, const std::string& text) override {
        heard += text + " ";
        if (keep != "any") box->setText(keep);
    }
    void editBoxReturn(EditBox*) override { heard += "return"; }
    std::string take() { return std::exchange(heard, ""); }
};

struct Form : UiStage {
    Layout* window = place<Layout>(ui, {0, 0}, {1000, 500});
    TextField* model = place<TextField>(window, {100, 100}, {300, 60});
    EditBox* box = nullptr;
    Ears ears;

    Form() {
        model->setPlaceholder("Your name");
        box = EditBox::over(model, 5, 9);
        box->setDelegate(&ears);
    }
    void type(const std::string& text) {
        input::text(text);
        step();
    }
    void press(Key key) {
        input::key(key);
        step();
    }
};

} // namespace

TEST(EditBox, TakesThePlaceOfItsModelAndReportsTyping) {
    Form form;
    EXPECT_FALSE(form.model->visible());
    EXPECT_EQ(form.box, form.window->child(9));
    EXPECT_EQ(form.box->size(), form.model->size());
    EXPECT_EQ(form.box->placeholder(), "Your name");

    form.type("lost"); // nobody edits
    form.tap({150, 130});
    form.box->setMaxLength(4);
    // The limit counts characters, not bytes, and the control character is dropped. So "a张" leaves
    // room for two of the next four, giving "a张éx"; Left and Backspace then take out the é before
    // the x.
    form.type("a张\x01");
    form.type("éxyz");
    form.press(Key::Left);
    form.press(Key::Backspace);
    form.press(Key::Enter);
    form.type("late");
    EXPECT_EQ(form.box->text(), "a张x");
    EXPECT_EQ(form.ears.take(), "began a张 a张éx a张x ended return");

    // The delegate replaces the text from inside its own change call. Only "a张x!" is heard, so
    // that setText must not report a change again.
    form.ears.keep = "cut";
    form.box->OpenKeyBoard();
    form.type("!");
    EXPECT_EQ(form.box->text(), "cut");
    form.tap({900, 400}); // elsewhere
    EXPECT_EQ(form.ears.take(), "began a张x! ended return");
}

// Closing its window ends the typing, freeing the box ends it in silence; a hidden box may feed a label.
TEST(EditBox, LosesTheKeyboardWithItsWindow) {
    Form form;
    form.box->setVisible(false);
    form.box->OpenKeyBoard();
    form.type("x");
    EXPECT_EQ(form.ears.take(), "began x ");
    form.window->setVisible(false);
    form.step(60);
    EXPECT_EQ(form.ears.take(), "ended return");
    form.type("y");
    EXPECT_EQ(form.box->text(), "x");

    form.window->setVisible(true);
    form.box->OpenKeyBoard();
    form.box->detach();
    form.step(2);
    form.type("z");
    EXPECT_EQ(form.ears.take(), "began ");
    EXPECT_EQ(input::typedAt(), nullptr);
}
