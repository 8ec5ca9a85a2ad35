#pragma once

#include "game/data/messages.h"

#include <functional>
#include <string>

// The adviser says a message of the table. What follows when the player confirms it stands in
// dialogs/UI_Warning_Actions.cpp, unless the box brings its own action.
void say(int message, int kind = Notice);
void say(int message, int kind, const std::string& words); // instead of the table's
// Who has given an order that went out looks whether it was carried out, before he tries again.
void sayNoAnswer(bool orderWentOut);
// Yes or no. The action waits with its box, so capture ids, not records.
void ask(int message, std::function<void()> onYes, int kind = Question, const std::string& words = "");
