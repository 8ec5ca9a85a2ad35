/*
 * These tests write small JSON layouts to a temporary folder, then compare what ui::load builds
 * and what ui::check reports. The tree is compared as one line of text from ui::tree, while
 * places, sizes and fonts are read from the widgets found by their tag paths. Mistakes are given
 * as a table of broken files with the exact line expected for each. The last test runs the same
 * check over the layouts in the data folder.
 */
#include "engine/engine.h"
#include "support/folders.h"
#include "ui_fixture.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;
using testing::IsEmpty;

// The tree, places and properties that a layout file says, whichever short form it says them in.
TEST(Layout, IsBuiltAsWritten) {
    LayoutFolder folder;
    // The layout below uses "left" without naming this file, so the definitions in look.json hold
    // for other layouts too.
    folder.write("look.json", R"({"defs": {
        "body": {"fs": 32, "color": [1, 2, 3]},
        "left": {"anchor": [0, 0.5]}}})");
    folder.write("part.json", R"({"id": "W", "size": [70, 60], "kids": "1I 2T"})");
    folder.write("ui_mining.json", R"({ // comments are allowed
        "defs": {"tab": {"use": "left", "name": "tab", "size": [180, 64], "touch": true, "kids": ["9T"]}},
        "id": "L", "size": [1920, 1080],
        "kids": [{"id": "10000L", "size": [800, 900], "lay": [110, 850, 195, -10, 2],
                  "kids": [{"id": "10I", "use": "tab"},
                           {"id": "20I#second", "use": "tab", "kids": "8T"},
                           {"id": "30I", "use": "tab", "size": [5, 6]},
                           {"id": "50B", "at": [400, 60], "size": [260, 80], "text": "collect"},
                           {"id": "60W", "file": "part.json"},
                           {"id": "1000S", "at": [20, 120], "size": [760, 680], "flow": true,
                            "kids": [{"id": "100I^#row", "each": {"use": "body", "fs": 26}, "kids": ["1T 2I*{3T}", {"id": "4T", "fs": 50}]}]}]}]})");
    EXPECT_THAT(ui::check("ui_mining.json"), IsEmpty());
    Widget* root = ui::load("ui_mining.json");
    ASSERT_TRUE(root);
    // The root itself isn't printed. A widget's own name replaces the one from its definition, as
    // in 20I#second, but its kids are added to the definition's: 9T comes from "tab", 8T from the
    // widget.
    EXPECT_EQ(ui::tree(root), "10000L{10I#tab{9T} 20I#second{9T 8T} 30I#tab{9T} 50B 60W{1I 2T} "
                              "1000S{100I*^#row{1T 2I*{3T} 4T}}}");

    auto* panel = root->need<Layout>("10000");
    EXPECT_EQ(panel->anchor(), (Point{0, 0}));
    EXPECT_EQ(panel->child(10)->pos(), (Point{110, 850}));
    // From "lay": [110, 850, 195, -10, 2] the second kid stands one step of 195 to the right, at
    // 110 + 195 = 305. The third starts a new row 10 lower.
    EXPECT_EQ(panel->child(20)->pos(), (Point{305, 850}));
    EXPECT_EQ(panel->child(30)->pos(), (Point{110, 840})); // the second row of two columns
    EXPECT_EQ(panel->child(20)->anchor(), (Point{0, 0.5f}));
    EXPECT_EQ(panel->child(30)->size(), (Size{5, 6}));
    EXPECT_TRUE(panel->child<ImageView>(10)->touch());
    EXPECT_EQ(panel->child(60)->size(), (Size{70, 60}));
    EXPECT_EQ(panel->need<Button>("50")->title(), "collect");
    auto* row = panel->need<ImageView>("1000/100");
    // The nearest value wins: "body" says 32, the "each" that uses it says 26, and the fourth
    // label says 50 for itself. The colour is given only in "body" and comes through from there.
    EXPECT_EQ(row->need<Label>("1")->fontSize(), 26);
    EXPECT_EQ(row->need<Label>("1")->color(), (Color{1, 2, 3}));
    EXPECT_EQ(row->need<Label>("4")->fontSize(), 50);
}

// A mistake costs one clear line and its own control, nothing else.
TEST(Layout, SaysWhatIsWrong) {
    // Each line names the file, the tags down to the control, the field and the mistake. The root
    // has no tag and is left out of the path.
    struct {
        const char *kids, *says;
    } const cases[] = {
        {R"([{"id": "10L", "kids": [{"id": "1S", "flwo": true}]}])",
         R"(x.json: 10L/1S: "flwo": unknown field of a ScrollView)"},
        {R"([{"id": "1S", "flow": 1}])", R"(x.json: 1S: "flow": wrong type)"},
        {R"([{"id": "1L#row", "text": "a"}])", R"(x.json: 1L#row: "text": unknown field of a Layout)"},
        {R"([{"id": "1X"}])", R"(x.json: 1X: "id": unknown kind)"},
        {R"([{"id": "1I", "use": "nice"}])", R"(x.json: 1I: "use": nice is unknown)"},
        {R"([{"id": "1I", "use": "loop"}])", R"(x.json: 1I: "use": loop uses itself)"},
        {R"([{"id": "1I", "file": "x.json"}])", R"(x.json: 1I: "file": x.json contains itself)"},
        {R"([{"id": "1I", "file": "none.json"}])", R"(none.json: no such file)"},
        {R"(["1I 1T"])", R"(x.json: 1T: another one here has this tag)"},
        {R"([{"id": "1L", "each": {"kids": "5T"}, "kids": "2I{3T}"}])",
         R"(x.json: 1L/2I: its kids hide those of "each")"},
        {R"(["1L{2I"])", R"(x.json: "kids": a bracket without its partner)"},
        {R"([{"id": "1I", "pic": "none.png"}])", R"(x.json: 1I: "pic": no picture none.png)"},
    };
    for (const auto& c : cases) {
        LayoutFolder folder;
        // The definition "loop" is in every one of these files, but only the case that uses it may
        // complain about it.
        folder.write("x.json", std::string(R"({"defs": {"loop": {"use": "loop"}}, "id": "L", "kids": )") +
                                   c.kids + "}");
        // ElementsAre with one string also fails on a second line, so a mistake may not draw
        // others after it.
        EXPECT_THAT(ui::check("x.json"), ElementsAre(c.says));
        EXPECT_TRUE(ui::load("x.json"));
    }
    LayoutFolder folder;
    // The colon after "at" is missing. Broken JSON gives no tree at all, unlike the mistakes
    // above, and the message must lead to the third line.
    folder.write("x.json", "{\n\"id\": \"L\",\n\"at\" [1]}");
    EXPECT_EQ(ui::load("x.json"), nullptr);
    EXPECT_THAT(ui::check("x.json"), ElementsAre(testing::HasSubstr("Line 3")));
    EXPECT_EQ(ui::load("absent.json"), nullptr);
}

// An update puts its folder in front: its layouts hold from then on.
TEST(Layout, IsReadAgainAfterAnUpdate) {
    LayoutFolder old, update;
    old.write("x.json", R"({"id": "L", "kids": "1I"})");
    update.write("x.json", R"({"id": "L", "kids": "2I"})");
    // Each LayoutFolder sets the search path to itself when it is built, so the update's folder is
    // the current one here. The path must go back to the old folder before the first load.
    files::setPaths({old.path()});
    EXPECT_EQ(ui::tree(ui::load("x.json")), "1I");
    // The old folder stays on the path and still has its x.json, so the second load shows both
    // that the front folder wins and that the first reading isn't used again.
    files::putFirst(update.path());
    EXPECT_EQ(ui::tree(ui::load("x.json")), "2I");
}

// Each load gives a tree of its own, and a forgotten widget costs one control, not the program.
TEST(Layout, GivesFreshTreesAndStrays) {
    LayoutFolder folder;
    folder.write("x.json", R"({"id": "L", "kids": "1T 2I"})");
    Widget *one = ui::load("x.json"), *two = ui::load("x.json");
    one->need<Label>("1")->setText("changed");
    // A label without a text in its layout reads as one space, not as an empty string.
    EXPECT_EQ(two->need<Label>("1")->text(), " ");
    // There is no 7/8 in this tree, and below, 2 is an image and not a label. In both cases need
    // still returns a widget of the asked type that can be set, and the check on child(7) shows
    // that it wasn't added to the tree.
    one->need<Button>("7/8")->setTitle("nobody sees this");
    one->need<Label>("2")->setText("an image is no label");
    EXPECT_EQ(one->child(7), nullptr);
}

// Every screen of the game: no unknown field, no missing picture.
TEST(Layout, ShippedFilesAreSound) {
    const std::string folder = std::filesystem::path(testsFolder()).parent_path() / "data/layouts";
    files::setPackage(packageFolder());
    files::setPaths({"scene", "ui_menu"});
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        std::string name = file.path().filename();
        // look.json holds shared definitions rather than a screen, so it isn't checked as one. The
        // others are looked up by bare file name, whatever subfolder they were found in.
        if (file.is_directory() || name == "look.json") continue;
        EXPECT_THAT(ui::check(name), IsEmpty());
    }
}
