/*
 * Draws a bar one unit high along a label's foot, as the label's child.
 */
#include "game/ui/kit/UIUtility.h"

#include "engine/ui/ui.h"

void UIUtility::AddUnderline(eng::Label* label) {
    auto* line = eng::make<eng::Layout>();
    line->setFill(label->color());
    line->setSize({label->size().w, 1});
    // Steps back from the anchor to the corner: anchor 0.5 and width 100 give x = -50.
    line->setPos({-label->anchor().x * label->size().w, -label->anchor().y * label->size().h});
    label->addChild(line);
}
