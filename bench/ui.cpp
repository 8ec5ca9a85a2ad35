/*
 * Makes three comparisons: opening a layout against parsing its text, scrolling a long list
 * against a short one, and setting one long text against ten short ones. The last two set the
 * engine against itself, so they show how its cost grows with the number of rows or letters. The
 * layout is generated, written to the writable folder and used both for the first comparison and
 * as the source of the list's rows.
 */
#include "bench/Bench.h"

#include "engine/engine.h"
#include "engine/host/Rig.h"
#include "support/folders.h"

#include <GLES2/gl2.h>
#include <json/reader.h>
#include <memory>

using namespace eng;

namespace {

// A screen of twelve rows with ten widgets each, as its author would write it.
std::string layoutText() {
    std::string kids;
    // A row has four pictures, four texts and a button, which makes ten widgets with the row
    // itself. Row 2 is 1002I at y 900 - 140 = 760, and its cell 3 stands at x 900 - 900 = 0. The
    // ids of the kids repeat from row to row.
    for (int row = 0; row < 12; ++row) {
        kids += R"({"id": ")" + std::to_string(1000 + row) + R"(I", "use": "row", "at": [960, )" +
                std::to_string(900 - row * 70) + R"(], "size": [1856, 64], "kids": [)";
        for (int cell = 1; cell <= 4; ++cell) {
            std::string tag = std::to_string(cell), x = std::to_string(cell * 300 - 900);
            kids += R"({"id": ")" + tag + R"(I", "at": [)" + x +
                    R"(, 0], "size": [48, 48], "pic": "ui_kit/inset.png"}, )";
            kids += R"({"id": ")" + std::to_string(cell + 10) + R"(T", "use": "value left", "at": [)" + x +
                    R"(, 26], "text": "Yield )" + tag + R"("}, )";
        }
        kids += R"({"id": "20B", "use": "primary", "at": [800, 0], "size": [240, 60], "text": "Collect"}]})";
        if (row < 11) kids += ",\n";
    }
    return "{\"id\": \"L\", \"use\": \"screen\", \"kids\": [\n" + kids + "]}\n";
}

// As a server may send it, into a field that makes any text fit.
void showText(size_t bytes) {
    // Grows by 19 letters at a time, so the length can pass the wanted one: 100,000 becomes 5264 *
    // 19 = 100,016.
    std::string text;
    while (text.size() < bytes) text += "A name without end ";
    auto* label = make<Label>();
    label->setArea({300, 80});
    label->setFits(true);
    label->setText(text);
    // Nothing here holds the label, so it is left to this call, whose work belongs to the measured
    // time.
    Ref::freeUnheld();
}

struct Lists : App {
    Rig rig{this};
    Lists() { rig.drawAll(); }
    Ptr<Scene> shortOne, longOne;
    int frame = 0;

    // Reads the layout file, so main must have written it and set the search paths before. The tag
    // given to the list is the one by which scroll finds it.
    static Scene* scene(int rows) {
        auto* scene = make<Scene>();
        auto* ui = make<UiLayer>();
        auto* list = make<ListView>();
        list->setTag(1);
        list->setSize({1856, 856});
        // The Ptr keeps the row alive while it is cloned; the rest of the layout is not held by
        // anything here.
        Ptr<Widget> row = ui::load("bench_layout.json")->child<Widget>(1000);
        for (int i = 0; i < rows; ++i) list->push(row->clone());
        ui->addWidget(list);
        scene->addChild(ui);
        return scene;
    }
    void scroll(Scene* scene) {
        Stage::run(scene);
        // Each frame goes one percent further, up to 99 and then back to 0. Both lists share the
        // counter, so a scene's position depends on how many frames were scrolled in all.
        scene->find<ScrollView>(1)->toPercent(float(++frame % 100));
        rig.step();
        glFinish();
    }
};

} // namespace

int main() {
    files::setPackage(packageFolder());
    Lists lists;
    std::string text = layoutText();
    files::write(files::writable() + "bench_layout.json", text);
    // The writable folder is in the search paths so that the layout is found by its bare name, in
    // the scenes below and in the timed runs.
    files::setPaths({files::writable(), "ui_menu"});
    lists.shortOne = Lists::scene(30);
    lists.longOne = Lists::scene(3000);
    return bench::run({
        {"a layout of 120 widgets opens again / jsoncpp reads it", 1.0,
         [&] {
             ui::load("bench_layout.json");
             Ref::freeUnheld();
         },
         [&] {
             Json::Value root;
             std::string problem;
             std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
             reader->parse(text.data(), text.data() + text.size(), &root, &problem);
         }},
        {"a list of 3,000 rows scrolls / one of 30", 1.3, [&] { lists.scroll(lists.longOne); },
         [&] { lists.scroll(lists.shortOne); }},
        {"a text of 100,000 letters / ten of 10,000", 2.0, [] { showText(100'000); },
         [] {
             // Ten times 10,000 letters is about as much text as the other side sets at once. If
             // the cost grows evenly with the length, the two sides come out close to each other.
             for (int i = 0; i < 10; ++i) showText(10'000);
         }},
    });
}
