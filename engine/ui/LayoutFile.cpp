/*
 * Turns a layout file into a tree of widgets. LayoutSource first writes out the file's shorthands,
 * then Builder walks the result depth first: it makes a widget by its kind letter, runs the table
 * of fields over it and goes on to its kids. Mistakes are collected as messages while the building
 * goes on. load() logs them, keeps the finished tree as a model and hands out clones of it;
 * check() goes past the models, looks for the pictures too and returns the messages. tree() and
 * describe() call each other to write a tree back as one line.
 */
#include "engine/ui/LayoutFile.h"

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/ui/LayoutSource.h"
#include "engine/ui/ui.h"

#include <algorithm>
#include <cstring>
#include <map>

namespace eng::ui {
namespace {

using Json::Value;
using Problems = std::vector<std::string>;

// `letter` is what a file writes and what Field::kinds lists. `description` must equal the
// description() of the widgets that `make` returns, because letterOf() finds the letter by
// comparing the two.
struct Kind {
    char letter;
    const char* description;
    Widget* (*make)();
};
template<class W> Widget* fresh() { return make<W>(); }
Widget* blankLabel() {
    auto* label = make<Label>();
    label->setText(" ");
    return label;
}
// 'W' has to stay in front: Builder falls back to the first row when it does not find a letter.
constexpr Kind kinds[] = {
    {'W', "Widget", fresh<Widget>},       {'L', "Layout", fresh<Layout>},
    {'I', "ImageView", fresh<ImageView>}, {'B', "Button", fresh<Button>},
    {'T', "Label", blankLabel},           {'S', "ScrollView", fresh<ScrollView>},
    {'V', "ListView", fresh<ListView>},   {'P', "LoadingBar", fresh<LoadingBar>},
    {'C', "CheckBox", fresh<CheckBox>},   {'D', "Slider", fresh<Slider>},
    {'F', "TextField", fresh<TextField>},
};

// Readers of one value: false, and nothing changed, when it is of another type.
bool read(const Value& v, float& out) { return v.isNumeric() && (out = v.asFloat(), true); }
// By way of double, so a fraction is cut off towards zero: 2.7 becomes 2.
bool read(const Value& v, int& out) { return v.isNumeric() && (out = int(v.asDouble()), true); }
bool read(const Value& v, bool& out) { return v.isBool() && (out = v.asBool(), true); }
bool read(const Value& v, std::string& out) { return v.isString() && (out = v.asString(), true); }
// The length must match exactly; that is how a colour of three numbers is told from one of four.
// All numbers are checked before the first is written, so a bad one in the middle leaves `out` as
// it was.
template<size_t N> bool read(const Value& v, float (&out)[N]) {
    if (!v.isArray() || v.size() != N) return false;
    for (const auto& number : v)
        if (!number.isNumeric()) return false;
    for (Json::ArrayIndex i = 0; i < N; ++i) out[i] = v[i].asFloat();
    return true;
}
bool read(const Value& v, Point& out) {
    float xy[2];
    return read(v, xy) && (out = {xy[0], xy[1]}, true);
}
bool read(const Value& v, Size& out) {
    float wh[2];
    return read(v, wh) && (out = {wh[0], wh[1]}, true);
}
// Three numbers make an opaque colour, four bring their own alpha: [255, 128, 0] becomes 255, 128,
// 0, 255.
bool read(const Value& v, Color& out) {
    float c[4] = {0, 0, 0, 255}, rgb[3];
    if (read(v, rgb))
        std::copy(rgb, rgb + 3, c);
    else if (!read(v, c))
        return false;
    // Clamped before the cast, since a float outside 0..255 has no defined value as a uint8_t. 300
    // becomes 255 and -5 becomes 0.
    auto byte = [](float f) { return uint8_t(std::clamp(f, 0.f, 255.f)); };
    out = {byte(c[0]), byte(c[1]), byte(c[2]), byte(c[3])};
    return true;
}
bool read(const Value& v, Nine& out) {
    float edges[4];
    if (v.isBool())
        out = Nine(v.asBool());
    else if (read(v, edges))
        out = Nine(edges[0], edges[1], edges[2], edges[3]);
    else
        return false;
    return true;
}

// A word out of a few: its place among them.
bool choose(const Value& v, const char* letters, int& out) {
    // A string of any other length than one is refused. Among "nvhb" the word "v" gives 1 and "b"
    // gives 3.
    const char* found =
        v.isString() && v.asString().size() == 1 ? std::strchr(letters, v.asString()[0]) : nullptr;
    return found && (out = int(found - letters), true);
}
// The place of the letter is cast straight to ScrollView::Dir, so the letters must stand in the
// order of that enum's values.
bool setDir(ScrollView& view, const Value& v) {
    int dir = 0;
    return choose(v, "nvhb", dir) && (view.setDir(ScrollView::Dir(dir)), true);
}
// No letter belongs to both directions, so "rt" and "tr" mean the same: alignH 2, alignV 0. An
// unknown letter ends the loop with false, and the letters before it have taken effect by then.
bool setAlign(Label& label, const Value& v) {
    if (!v.isString()) return false;
    for (char letter : v.asString()) {
        int align = 0;
        if (choose(std::string(1, letter), "lcr", align))
            label.setAlignH(align);
        else if (choose(std::string(1, letter), "tmb", align))
            label.setAlignV(align);
        else
            return false;
    }
    return true;
}
// The name in the widget's "id" wins.
bool setName(Widget& widget, const Value& v) {
    // Builder sets the name from "id" before it runs the fields, so a name found here came from
    // there. Passing it over is no mistake, hence true.
    if (!v.isString()) return false;
    if (widget.name().empty()) widget.setName(v.asString());
    return true;
}
bool setScale(Widget& widget, const Value& v) {
    float both, xy[2];
    if (read(v, both))
        widget.setScale(both);
    else if (read(v, xy))
        widget.setScale(xy[0], xy[1]);
    else
        return false;
    return true;
}

using Set = std::function<bool(Widget&, const Value&)>;
// The cast to W is unchecked. What makes it valid is the `kinds` of the table row, which may list
// only letters whose widgets are a W; the same goes for to().
template<class W> Set by(bool (*set)(W&, const Value&)) {
    return [=](Widget& widget, const Value& v) { return set(static_cast<W&>(widget), v); };
}
// The setter's parameter type picks the read() that converts the value. decay_t strips const and
// reference, so for a `const std::string&` a plain string is filled and passed on. The setter is
// not called when the type is wrong.
template<class W, class V> Set to(void (W::*set)(V)) {
    return [=](Widget& widget, const Value& v) {
        std::decay_t<V> value{};
        if (!read(v, value)) return false;
        (static_cast<W&>(widget).*set)(value);
        return true;
    };
}
template<Button::Look look> bool setPicture(Button& button, const Value& v) {
    return v.isString() && (button.setPicture(look, v.asString()), true);
}

// One field that a file may give, for the widget kinds whose letters are in `kinds`. `picture`
// marks a value that names a picture file; check() looks such a file up instead of loading it.
struct Field {
    const char* name;
    const char* kinds; // "" = all
    Set set;
    bool picture = false;
};
// In the order in which they are set: a size of its own comes after the picture or text that would change it.
const std::vector<Field>& fields() {
    // A name may have several rows as long as no letter is in two of them: "text" is
    // Button::setTitle for B, Label::setText for T and TextField::setText for F. "fit" comes after
    // "size" because a label's size is the area into which it fits its text.
    static const std::vector<Field> all{
        {"name", "", by(setName)},
        {"anchor", "", to(&Widget::setAnchor)},
        {"at", "", to(&Widget::setPos)},
        {"z", "", to(&Widget::setZ)},
        {"scale", "", by(setScale)},
        {"rot", "", to<Node, float>(&Widget::setRotation)},
        {"opacity", "", to(&Widget::setOpacity)},
        {"color", "", to(&Widget::setColor)},
        {"touch", "", to(&Widget::setTouch)},
        {"enabled", "", to(&Widget::setEnabled)},
        {"click", "", to(&Widget::setTouchBeginNeedAE)},
        {"fill", "", to(&Widget::setFill)},
        {"columns", "", to(&Widget::setColumns)},
        {"apart", "", to(&Widget::setApart)},
        {"nine", "LIBPDC", to(&PictureWidget::setNine)},
        {"pic", "LIPDC", to(&PictureWidget::load), true},
        {"flip", "I", to(&ImageView::setFlipX)},
        {"pic", "B", by(setPicture<Button::Normal>), true},
        {"press", "B", by(setPicture<Button::Bright>), true},
        {"off", "B", by(setPicture<Button::Off>), true},
        {"font", "B", to(&Button::setTitleFont)},
        {"fs", "B", to(&Button::setTitleSize)},
        {"tcolor", "B", to(&Button::setTitleColor)},
        {"text", "B", to(&Button::setTitle)},
        {"font", "T", to(&Label::setFont)},
        {"fs", "T", to(&Label::setFontSize)},
        {"align", "T", by(setAlign)},
        {"text", "T", to(&Label::setText)},
        {"font", "F", to(&TextField::setFont)},
        {"fs", "F", to(&TextField::setFontSize)},
        {"hint", "F", to(&TextField::setPlaceholder)},
        {"max", "F", to(&TextField::setMaxLength)},
        {"pass", "F", to(&TextField::setPassword)},
        {"text", "F", to(&TextField::setText)},
        {"size", "", to(&Widget::setSize)},
        {"fit", "T", to(&Label::setFits)},
        {"dir", "SV", by(setDir)},
        {"bounce", "SV", to(&ScrollView::setBounce)},
        {"flow", "SV", to(&ScrollView::setFlow)},
        {"inner", "SV", to(&ScrollView::setInnerSize)},
        {"gap", "V", to(&ListView::setGap)},
        {"centre", "V", to(&ListView::setCentred)},
        {"knob", "D", to(&Slider::loadKnob), true},
        {"percent", "P", to(&LoadingBar::setPercent)},
        {"percent", "D", to(&Slider::setPercent)},
        {"mark", "C", to(&CheckBox::loadMark), true},
        {"on", "C", to(&CheckBox::setSelected)},
    };
    return all;
}
bool suits(const Field& field, char kind) { return !*field.kinds || std::strchr(field.kinds, kind); }

// Builds the widgets that a source describes.
class Builder {
public:
    Builder(std::string file, Problems& problems, bool pictures)
        : file(std::move(file)), problems(problems), checkPictures(pictures) {}

    // `path` leads from the root to this widget by the labels of the ids, as in "5L/6I#icon", and
    // is empty for the root. The root is not marked as a template here, so a '^' in its own id
    // does no more than hide it.
    Widget* build(const Value& from, const std::string& path) {
        LayoutId id = LayoutId::of(from);
        const Kind* kind =
            std::find_if(std::begin(kinds), std::end(kinds), [&](auto& k) { return k.letter == id.kind; });
        if (kind == std::end(kinds)) {
            report(path, "\"id\": unknown kind");
            // A plain Widget takes the place of the unknown kind, so that its kids are still
            // built. Fields that a Widget does not know are then reported as well.
            kind = kinds;
        }
        Widget* widget = kind->make();
        widget->setTag(id.tag);
        widget->setName(id.name);
        widget->setVisible(!id.hidden && !id.isTemplate);
        set(*widget, *kind, from, path);
        for (const auto& kid : from["kids"]) {
            LayoutId below = LayoutId::of(kid);
            Widget* child = build(kid, path + (path.empty() ? "" : "/") + below.label());
            widget->addChild(child);
            child->setTemplate(below.isTemplate);
        }
        return widget;
    }

private:
    void report(const std::string& path, const std::string& what) {
        problems.push_back(file + ": " + (path.empty() ? "" : path + ": ") + what);
    }

    // Goes through the table and not through the JSON members, because the table's order is the
    // order of setting. A field of the widget's own beats the one in "given", and an own null wins
    // too: it leaves the field unset, which lets a kid opt out of something in "each".
    void set(Widget& widget, const Kind& kind, const Value& own, const std::string& path) {
        const Value& given = own["given"];
        // These are no settings, but they are still there after the expansion, so they must not
        // count as unknown.
        Problems known{"id", "kids", "given"};
        for (const auto& field : fields()) {
            if (!suits(field, kind.letter)) continue;
            known.push_back(field.name);
            const Value& value = own.isMember(field.name) ? own[field.name] : given[field.name];
            if (value.isNull()) continue;
            // With checkPictures the setter is skipped and nothing is loaded. A value that is no
            // string still goes to the setter, which refuses it and so brings the "wrong type"
            // message.
            if (field.picture && checkPictures && value.isString())
                checkPicture(field.name, value.asString(), path);
            else if (!field.set(widget, value))
                report(path, "\"" + std::string(field.name) + "\": wrong type");
        }
        // Own members alone are looked at. What "each" put into "given" may suit some kids and not
        // others, and is passed over in silence.
        for (const auto& name : own.getMemberNames())
            if (std::find(known.begin(), known.end(), name) == known.end())
                report(path, "\"" + name + "\": unknown field of a " + kind.description);
    }

    void checkPicture(const std::string& field, const std::string& picture, const std::string& path) {
        // "" and " " both stand for no picture, as in Picture::load().
        if (!picture.empty() && picture != " " && !files::exists(picture))
            report(path, "\"" + field + "\": no picture " + picture);
    }

    std::string file;
    Problems& problems;
    bool checkPictures;
};

// Builder writes into the source's own list, so its messages follow those of the expansion. The
// list may be moved out only after Builder is done with it. The result is null when the file could
// not be read or parsed.
Ptr<Widget> build(const std::string& file, Problems& problems, bool pictures) {
    LayoutSource source;
    Ptr<Widget> root;
    if (source.read(file)) root = Builder(file, source.problems, pictures).build(source.root, "");
    problems = std::move(source.problems);
    return root;
}

// A class with a description of its own that is not in the table counts as a plain widget.
char letterOf(Widget* widget) {
    for (const auto& kind : kinds)
        if (widget->description() == kind.description) return kind.letter;
    return 'W';
}

// Writes the parts in the order in which LayoutId::of() reads them: a hidden template image with
// tag 100, name "row" and one label inside gives "100I*^#row{1T}".
std::string describe(Widget* widget) {
    std::string out = widget->tag() == -1 ? "" : std::to_string(widget->tag());
    out += letterOf(widget);
    if (!widget->visible()) out += '*';
    if (widget->isTemplate()) out += '^';
    if (!widget->name().empty()) out += '#' + widget->name();
    std::string below = tree(widget);
    return below.empty() ? out : out + '{' + below + '}';
}

} // namespace

// Models hold no pictures: what no screen shows any more can be freed.
void rest(Widget* widget) {
    // Kinds without a picture, such as a plain Widget, fail the cast and just pass the call on to
    // what is below them. The static_cast further down relies on a tree from Builder, which holds
    // nothing but widgets.
    if (auto* shown = dynamic_cast<PictureWidget*>(widget)) shown->rest();
    for (auto* nodes : {&widget->children(), &widget->templates()})
        for (Node* node : *nodes) rest(static_cast<Widget*>(node));
}

// Files are read once; every load copies the first tree, which costs less than reading a file again.
Widget* load(const std::string& file) {
    static std::map<std::string, Ptr<Widget>> models;
    static unsigned order = 0;
    // Another search order can make the same name lead to another file, so all models go, not just
    // the one asked for.
    if (order != files::searchOrder()) models.clear(); // an update may have brought another version
    order = files::searchOrder();

    Ptr<Widget>& model = models[file];
    // A file that failed leaves a null entry, so the next load() tries it again and logs again.
    // The mistakes of a file that did load are logged once per model, not for every clone.
    if (!model) {
        Problems problems;
        model = build(file, problems, false);
        for (const auto& problem : problems) logLine("%s", problem.c_str());
        if (model) {
            model->setLayoutFile(file);
            rest(model);
        }
    }
    // Callers get a clone and may change it; the model stays as the file describes it.
    return model ? model->clone() : nullptr;
}

// `treeOut` is left alone when there is no tree. A tree and messages can come together, as most
// mistakes do not stop the building.
std::vector<std::string> check(const std::string& file, std::string* treeOut) {
    Problems problems;
    Ptr<Widget> root = build(file, problems, true);
    if (root && treeOut) *treeOut = tree(root);
    return problems;
}

// The root itself is left out. Children come before templates, and a node that is no Widget is
// skipped with everything below it.
std::string tree(Widget* root) {
    std::string out;
    for (auto* nodes : {&root->children(), &root->templates()})
        for (Node* node : *nodes)
            if (auto* widget = dynamic_cast<Widget*>(node))
                out += (out.empty() ? "" : " ") + describe(widget);
    return out;
}

} // namespace eng::ui
