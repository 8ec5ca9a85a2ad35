#pragma once

namespace eng {
class Label;
}

struct UIUtility {
    // A line of the label's colour under it.
    static void AddUnderline(eng::Label* label);
};
