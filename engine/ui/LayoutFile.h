#pragma once

#include <string>
#include <vector>

namespace eng {

class Widget;

// Layout files: JSON that says which widgets a screen consists of and how they look.
namespace ui {

// A new parentless tree each time, null when the file is absent or broken. A mistake in the file costs a log
// line, never the screen.
Widget* load(const std::string& file);
// The mistakes of a file, missing pictures included; needs no screen. `tree` becomes its tree.
std::vector<std::string> check(const std::string& file, std::string* tree = nullptr);
// Tags, kinds and marks below a root in one line: "10I 20I 100I*^{1T 2T}".
std::string tree(Widget* root);

} // namespace ui
} // namespace eng
