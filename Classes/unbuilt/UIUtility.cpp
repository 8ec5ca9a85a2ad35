/*
 * The label is not touched, so no underline appears.
 */
#include "game/ui/UIUtility.h"

void UIUtility::AddUnderline(eng::Label*) {}
