/*
 * Shrinks a text's letters one unit at a time until it fits the label's present size.
 */
#include "game/ui/kit/fitText.h"

#include "engine/gfx/fonts.h"
#include "engine/ui/Label.h"

void fitText(eng::Label* label, const std::string& text, float letters) {
    constexpr float Smallest = 18;
    const eng::Size room = label->size();
    const auto standsOut = [&] {
        const eng::Size needed = eng::fonts::measure(text, label->font(), letters, {room.w, 0});
        return needed.w > room.w || needed.h > room.h;
    };
    while (letters > Smallest && standsOut()) --letters;
    label->setFontSize(letters);
    label->setText(text);
}
