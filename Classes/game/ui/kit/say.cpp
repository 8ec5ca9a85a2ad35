#include "game/ui/kit/say.h"

#include "game/data/LangTable.h"
#include "game/ui/dialogs/UI_Warning.h"

void say(int number, int kind) {
    UI_Warning::getInstance()->showMessageBox(number, kind, "",
                                              LangTable::getInstance()->getString("quest", "adviser"),
                                              "background/ipad_commander.png");
}
