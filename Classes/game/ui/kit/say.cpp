/*
 * Puts messages into the warning box under the adviser's name and picture. All the variants end in
 * one helper, and differ in the words and the action they hand over.
 */
#include "game/ui/kit/say.h"

#include "game/data/vocabulary.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/sidePicture.h"

static void adviser(int message, int kind, const std::string& words, std::function<void()> onYes) {
    UI_Warning::getInstance()->showMessageBox(message, kind, words, text("quest", "adviser"),
                                              sidePicture("background/adviser"), std::move(onYes));
}

// The table's words for missing diamonds ask for a visit to the mall, which a box without buttons can't.
void say(int message, int kind) {
    // A question has the buttons that the table's words speak of, so it keeps them.
    const bool onlyTold = message == msg::NoDiamonds && kind != Question;
    adviser(message, kind, onlyTold ? text("quest", "nodiamonds") : "", nullptr);
}

void say(int message, int kind, const std::string& words) { adviser(message, kind, words, nullptr); }

void sayNoAnswer(bool orderWentOut) {
    // The connection still has an order out, so its outcome is unknown and gets words of its own.
    say(msg::NoAnswer, Notice, orderWentOut ? text("quest", "orderunknown") : "");
}

void ask(int message, std::function<void()> onYes, int kind, const std::string& words) {
    adviser(message, kind, words, std::move(onYes));
}
