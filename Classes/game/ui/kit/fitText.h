#pragma once

#include <string>

namespace eng {
class Label;
}

// Gives a label of fixed size a text in letters of this size, or smaller ones when it would stand out.
void fitText(eng::Label* label, const std::string& text, float letters);
