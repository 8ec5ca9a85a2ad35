/*
 * Shows a numbered message in the warning box, with the adviser's name and picture as its speaker.
 */
#include "game/ui/say.h"

#include "game/data/LangTable.h"
#include "game/ui/UI_Warning.h"

void say(int number, int kind) {
    UI_Warning::getInstance()->showMessageBox(number, kind, "",
                                              LangTable::getInstance()->getString("quest", "adviser"),
                                              "background/ipad_commander.png");
}
