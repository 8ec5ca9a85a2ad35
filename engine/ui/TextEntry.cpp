/*
 * Edits a UTF-8 string at a caret that is a byte offset and must stand between whole characters.
 * While an entry is the holder, the callbacks in typing bring it text for insert() and keys for
 * press(). Changes of text or look end in show(), which fills the text node anew and fits the
 * widget to it. Enter and Tab lead through the entries in sight, which are gathered from the scene
 * each time.
 */
#include "engine/ui/TextEntry.h"

#include "engine/gfx/canvas.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Stage.h"
#include "engine/ui/TouchRouter.h"

#include <algorithm>

namespace eng {
namespace {

// The entry that has the keyboard, or null. It changes together with input::typeAt().
TextEntry* holder = nullptr;
constexpr float blinkSeconds = 0.5f;

// In UTF-8 the later bytes of a character have the form 10xxxxxx, so counting the others counts
// characters: "é" is two bytes and one character.
bool startsCharacter(char c) { return (c & 0xC0) != 0x80; }
int characters(const std::string& text) {
    return int(std::count_if(text.begin(), text.end(), startsCharacter));
}

bool ancestorsShown(Node* node) {
    for (node = node->parent(); node; node = node->parent())
        if (!node->drawn()) return false;
    return true;
}

} // namespace

TextEntry::TextEntry() {
    typing.text = [this](const std::string& utf8) { insert(utf8); };
    typing.key = [this](Key key) { press(key); };
}

// The input holds a pointer to typing, which has to be withdrawn before it dies. endEditing()
// wouldn't do here, as its virtual call no longer reaches a derived class.
TextEntry::~TextEntry() {
    if (holder == this) {
        holder = nullptr;
        input::typeAt(nullptr);
    }
    if (shown) dropPart(shown);
}

void TextEntry::leaveFor(Widget* touched) {
    if (holder && holder != touched) holder->endEditing();
}

void TextEntry::initRenderer() {
    shown = make<TextNode>("", face, letterSize);
    adoptPart(shown);
    PictureWidget::initRenderer();
}

// --- the keyboard ---

void TextEntry::beginEditing() {
    if (holder == this || !enabled()) return;
    // The old holder lets go first, or its typeAt(nullptr) would take away the keyboard just
    // gained.
    if (holder) holder->endEditing();
    holder = this;
    input::typeAt(&typing);
    caret = words.size();
    // Remembered so that an entry begun under a hidden ancestor isn't ended by due() for that
    // reason.
    wasShown = ancestorsShown(this);
    blink = true;
    every(blinkSeconds);
    editingBegan();
    show();
}

void TextEntry::endEditing() {
    if (holder != this) return;
    Ptr<TextEntry> alive(this);
    // Cleared before show(), so that the placeholder can return, and before editingEnded(), which
    // may begin another entry.
    holder = nullptr;
    input::typeAt(nullptr);
    never();
    show();
    editingEnded();
}

void TextEntry::due(float) {
    if (!enabled() || (wasShown && !ancestorsShown(this))) return endEditing();
    blink = !blink;
}

void TextEntry::insert(const std::string& utf8) {
    Ptr<TextEntry> alive(this);
    std::string fresh = accepted(fonts::clean(utf8));
    // Without the cast, a signed char would make bytes of non-ASCII characters negative and drop
    // them as control characters.
    std::erase_if(fresh, [this](char c) { return (unsigned char)c < ' ' && !(c == '\n' && manyLines()); });
    if (most > 0) {
        int room = most - characters(words);
        size_t end = 0;
        // Cuts at whole characters: with room for one, "éa" keeps both bytes of "é" and stops at
        // "a". A text already too long leaves no room, and nothing is added.
        while (end < fresh.size() && (room > 0 || !startsCharacter(fresh[end])))
            if (startsCharacter(fresh[end++])) --room;
        fresh.resize(end);
    }
    if (fresh.empty()) return;
    words.insert(caret, fresh);
    caret += fresh.size();
    show();
    // Told last, when text and caret are up to date, since the handler may change them.
    typed(true);
}

void TextEntry::erase(size_t from, size_t to) {
    if (from == to) return;
    Ptr<TextEntry> alive(this);
    words.erase(from, to - from);
    caret = from;
    show();
    typed(false);
}

// Moves by bytes until a character starts or an end is reached: in "aé", back from 3 passes 2 and
// stops at 1. Adding size_t(-1) wraps to one less, so callers must not step back from 0 or on from
// the end.
size_t TextEntry::step(size_t at, int by) const {
    do at += size_t(by);
    while (at > 0 && at < words.size() && !startsCharacter(words[at]));
    return at;
}

// The entries that a finger could reach, in the order of reading.
static void gatherReachable(Node* node, std::vector<TextEntry*>& found) {
    if (!node || !node->drawn()) return;
    if (auto* entry = dynamic_cast<TextEntry*>(node); entry && isReachable(entry)) found.push_back(entry);
    for (Node* child : node->children()) gatherReachable(child, found);
}

static std::vector<TextEntry*> formInSight() {
    std::vector<TextEntry*> entries;
    gatherReachable(Stage::scene(), entries);
    std::ranges::stable_sort(entries, {}, [](const TextEntry* entry) {
        // y points up, so its negative puts higher entries first; at equal height the left one
        // leads.
        return std::pair(-entry->worldPos().y, entry->worldPos().x);
    });
    return entries;
}

// To the next entry, and from the last to the first.
void TextEntry::passOn() {
    const std::vector<TextEntry*> entries = formInSight();
    const auto own = std::ranges::find(entries, this);
    if (own != entries.end()) (own + 1 == entries.end() ? entries.front() : own[1])->beginEditing();
}

static bool hasFollower(const TextEntry* entry) {
    const std::vector<TextEntry*> entries = formInSight();
    // The count comes first: it is 0 for an entry out of sight and keeps back() from an empty
    // list.
    return std::ranges::count(entries, entry) && entries.back() != entry;
}

bool TextEntry::sendForm() {
    // With no entry in sight none_of is true, so the button is pressed all the same.
    return std::ranges::none_of(formInSight(), &std::string::empty, &TextEntry::text) && pressNamed("enter");
}

void TextEntry::press(Key key) {
    switch (key) {
    case Key::Enter:
        if (manyLines()) return insert("\n");
        if (hasFollower(this)) return passOn();
        // Nothing of the entry is used after this, as editingEnded() may have removed it.
        endEditing();
        pressNamed("enter"); // the button after the last entry: "300B#enter"
        return;
    case Key::Tab: return passOn();
    case Key::Escape: return endEditing();
    case Key::Backspace: return erase(caret ? step(caret, -1) : 0, caret);
    case Key::Delete: return erase(caret, caret < words.size() ? step(caret, 1) : caret);
    case Key::Left: caret = caret ? step(caret, -1) : 0; break;
    case Key::Right: caret = caret < words.size() ? step(caret, 1) : caret; break;
    case Key::Home: caret = 0; break;
    case Key::End: caret = words.size(); break;
    }
    // Keeps the caret visible right after it moved.
    blink = true;
}

// --- the look ---

void TextEntry::setText(const std::string& text) {
    words = text;
    caret = words.size();
    show();
}
void TextEntry::setFont(const std::string& font) {
    face = font;
    show();
}
void TextEntry::setFontSize(float size) {
    letterSize = size;
    show();
}
void TextEntry::setColor(Color color) {
    Node::setColor(color);
    show();
}
void TextEntry::setPlaceholder(const std::string& text) {
    hint = text;
    show();
}
void TextEntry::setPlaceholderSize(float size) {
    hintSize = size;
    show();
}
void TextEntry::setPlaceholderColor(Color color) {
    hintColor = color;
    show();
}
void TextEntry::setPassword(bool on) {
    secret = on;
    show();
}

std::string TextEntry::visibleText() const {
    if (!secret) return words;
    std::string dots;
    for (int i = characters(words); i > 0; --i) dots += "\u2022";
    return dots;
}

void TextEntry::show() {
    bool hinting = words.empty() && holder != this;
    // Only an entry of many lines with a size of its own gives the text an area to fill.
    Size area = manyLines() && !adapt() ? size() : Size{};
    shown->init(hinting ? hint : visibleText(), face, hinting && hintSize > 0 ? hintSize : letterSize, area);
    shown->setColor(hinting ? hintColor : color());
    fit();
    placed();
}

void TextEntry::placed() {
    PictureWidget::placed();
    shown->setAnchor({0, 0.5f});
    shown->setPos({0, size().h / 2});
}

void TextEntry::drawSkin() {
    PictureWidget::drawSkin();
    bool typing = holder == this;
    // Each dot takes three bytes in UTF-8, so a caret after two characters stands at byte 6 of the
    // dots.
    std::string before = secret ? visibleText().substr(0, size_t(characters(words.substr(0, caret))) * 3)
                                : words.substr(0, caret);
    // Without a line break rfind() gives npos, and adding 1 wraps to 0, the start of the text.
    size_t line = before.rfind('\n') + 1;
    float caretX = typing ? fonts::measure(before.substr(line), face, letterSize).w : 0;
    // With a width of 200 and the caret at 230 the text moves by -34, which puts the caret, 3
    // wide, at 196.
    float shift =
        typing && !manyLines() ? std::min(0.f, size().w - 4 - caretX) : 0; // the caret stays in sight
    canvas::clip({0, 0, size().w, size().h});
    shown->setPos({shift, size().h / 2});
    shown->visit();
    if (typing && blink && !manyLines())
        canvas::fill({shift + caretX, (size().h - letterSize) / 2, 3, letterSize}, color());
    canvas::unclip();
}

void TextEntry::copyTo(Widget* copy) const {
    auto* other = static_cast<TextEntry*>(copy);
    other->words = words;
    other->hint = hint;
    other->face = face;
    other->letterSize = letterSize;
    other->hintSize = hintSize;
    other->hintColor = hintColor;
    other->most = most;
    other->secret = secret;
    PictureWidget::copyTo(copy);
    other->show();
}

} // namespace eng
