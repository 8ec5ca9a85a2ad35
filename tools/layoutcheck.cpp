// layoutcheck DIR [PACKAGE]: reads every layout file below DIR, prints its widgets and its mistakes, missing
// pictures among them, and exits with 1 when there are any. PACKAGE is the folder with the pictures, DIR
// itself when left out.
#include "engine/core/files.h"
#include "engine/ui/LayoutFile.h"
#include "engine/ui/Widget.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <iterator>
#include <set>
#include <vector>

int main(int argc, char** argv) {
    if (argc < 2) return std::fprintf(stderr, "layoutcheck DIR [PACKAGE]\n"), 2;
    namespace fs = std::filesystem;
    std::set<std::string> layouts;
    std::vector<std::string> paths{fs::absolute(argv[1]), "ui_menu", "scene"};
    std::error_code error;
    for (const auto& file : fs::recursive_directory_iterator(argv[1], error))
        if (file.is_directory())
            paths.insert(paths.begin(), fs::absolute(file.path()));
        else if (file.path().extension() == ".json" && file.path().filename() != "look.json")
            layouts.insert(file.path().filename());
    if (error) return std::fprintf(stderr, "%s: %s\n", argv[1], error.message().c_str()), 2;

    eng::files::setPackage(fs::absolute(argv[argc > 2 ? 2 : 1]));
    eng::files::setPaths(paths);
    std::vector<std::string> mistakes;
    for (const auto& name : layouts) {
        std::string tree;
        std::ranges::copy(eng::ui::check(name, &tree), std::back_inserter(mistakes));
        std::printf("%s  %s\n", name.c_str(), tree.c_str());
    }
    for (const auto& mistake : mistakes) std::printf("%s\n", mistake.c_str()); // last, where they are seen
    std::printf("%zu layouts, %zu mistakes\n", layouts.size(), mistakes.size());
    return !mistakes.empty();
}
