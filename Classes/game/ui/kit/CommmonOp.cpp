/*
 * Helpers that screens share: a panel's entrance, numbers made of pictures, sparkles, ability
 * octagons, unfolding tabs and notes that fade. Most of them build or animate widgets handed in by
 * the caller and stand alone. What lasts between calls is the flag for the opening, the last pair
 * of reward sparkles and the table of notes, which is read when a note is first wanted.
 */
#include "game/ui/kit/CommmonOp.h"

#include "base/JsonView.h"
#include "engine/engine.h"
#include "game/data/TableReader.h"
#include "game/ui/officer/UI_PlayerAbilityMapSprite.h"

#include <cmath>
#include <numeric>

using namespace eng::act;

void CommmonOp::FinishOpeningAnimation() {
    // The stored value outlasts this run, while the flag below serves the current one.
    eng::store::setInt("Openinghasplayed", 1);
    getInstance()->openingFinished = true;
}

void CommmonOp::ShowSmallLayoutCommon(View panel) {
    panel->setVisible(true);
    // Starts invisible, so the panel doesn't flash up before the fade begins. The two scalings
    // together last as long as the fade.
    panel->setOpacity(0);
    panel->play(sineOut(both({fadeIn(0.3f), seq({scaleTo(0.15f, 1.1f), scaleTo(0.15f, 1)})})));
}

// -- Numbers as pictures

eng::Widget* CommmonOp::GetArtNumbers(int value, int kind, int sign, float alignX) {
    constexpr int RowTag = 1000000, Ranks = 4;
    static constexpr const char* folders[] = {"pinjia/zhanli_num_", "numbers/g", "numbers/r", "numbers/w",
                                              "rank/num_"};
    static constexpr const char* winners[] = {"", "rank/first.png", "rank/second.png", "rank/third.png"};
    // A kind outside 1 to 4 falls back to the first folder.
    const std::string folder = folders[kind >= 1 && kind <= Ranks ? kind : 0];
    // Widened first, because the lowest int has no positive counterpart. The value's own sign is
    // dropped; a sign appears by `sign` alone, 1 for minus and 2 for plus.
    const std::string digits = std::to_string(std::abs(int64_t(value)));

    auto* row = eng::make<eng::ImageView>();
    row->setTag(RowTag);
    float width = 0;
    const auto add = [&](const std::string& picture, int tag) {
        auto* image = eng::make<eng::ImageView>();
        image->load(picture);
        // Anchored at the right edge, so the width is added before placing: pictures 20 and 30
        // wide stand at 20 and 50.
        image->setAnchor({1, 0.5f});
        width += image->size().w;
        image->setPos({width, 0});
        row->addChild(image, 0, tag);
    };
    if (kind >= 1 && kind < Ranks && (sign == 1 || sign == 2))
        add(folder + (sign == 1 ? "-" : "+") + ".png", 0);
    // Ranks 1 to 3 have a picture of their own; 10 is put together from digits like the rest.
    if (kind == Ranks && digits.size() == 1 && digits[0] >= '1' && digits[0] <= '3') {
        add(winners[digits[0] - '0'], 1);
    } else {
        for (size_t i = 0; i < digits.size(); ++i) add(folder + digits[i] + ".png", int(i) + 1);
    }
    // Done last because the full width is known only now. With `alignX` 0.5, a row 50 wide moves
    // 25 to the left and is centred.
    for (eng::Node* image : row->children()) image->setPos(image->pos() - eng::Point{width * alignX, 0});
    return row;
}

// -- Sparkles

void CommmonOp::ShowRewardParticle(eng::Widget* widget, eng::Size size, eng::Point corner, float seconds) {
    if (!widget) return;
    // Time is split by distance to keep the speed even: 300 by 100 in 2 seconds gives 1.5 across
    // and 0.5 down.
    const float across = seconds * size.w / (size.w + size.h), down = seconds - across;
    for (int i : {0, 1}) {
        auto* sparkle = eng::make<eng::Particles>("effect/reward.plist");
        if (!sparkle) return;
        sparkles[i] = sparkle;
        const float way = i == 0 ? 1 : -1; // the second runs opposite to the first
        // The first starts at `corner` and goes right, then down; the second starts at the
        // opposite corner and goes left, then up.
        sparkle->setPos(i == 0 ? corner : corner + eng::Point{size.w, -size.h});
        widget->skin()->addChild(sparkle);
        sparkle->play(seq({moveBy(across, {way * size.w, 0}), moveBy(down, {0, -way * size.h}),
                           call([this] { HideRewardParticleCallback(); })}));
    }
}

// Stops both sparkles, whichever arrives first; they take equally long.
void CommmonOp::HideRewardParticleCallback() {
    for (const auto& sparkle : sparkles)
        if (sparkle) sparkle->stopEmission();
}

void CommmonOp::controlshowMonthCardParticle(eng::Widget* widget, bool show) {
    constexpr int Tag = 10086;
    eng::Node* around = widget->skin();
    if (!show) return around->removeChild(Tag);
    // Asking twice doesn't add a second sparkle.
    if (around->child(Tag)) return;
    auto* sparkle = eng::make<eng::Particles>("effect/monthcard.plist");
    if (!sparkle) return;
    const float w = std::floor(widget->size().w), h = std::floor(widget->size().h);
    around->addChild(sparkle, 0, Tag);
    // Clockwise from the lower left corner, half a second a side whatever its length.
    sparkle->play(forever(
        seq({moveTo(0.5f, {0, h}), moveTo(0.5f, {w, h}), moveTo(0.5f, {w, 0}), moveTo(0.5f, {0, 0})})));
}

// -- The eight abilities

static UI_PlayerAbilityMapSprite::Octagon octagonOf(const std::list<float>& values) {
    // Missing values stay 0 and those after the eighth are ignored: five values leave the last
    // three corners at 0.
    std::array<float, 8> eight{};
    std::copy_n(values.begin(), std::min(values.size(), eight.size()), eight.begin());
    return UI_PlayerAbilityMapSprite::cornersOf(eight);
}

void CommmonOp::AddPlayerAbilityMap(const std::list<float>& values, eng::ImageView* view) {
    UI_PlayerAbilityMapSprite::putOn(view)->setPoints(octagonOf(values));
}

void CommmonOp::AddPlayerAbilityMapAndSelf(const std::list<float>& values, const std::list<float>& own,
                                           eng::ImageView* view) {
    UI_PlayerAbilityMapSprite::putOn(view)->setPointsAndSelfPoints(octagonOf(values), octagonOf(own));
}

// -- Tabs that unfold

int CommmonOp::ChangeTabInWideScreen(const std::vector<View>& tabs, const std::vector<View>& rows,
                                     const std::vector<int>& rowsPerTab, int openTab, int closeTab) {
    constexpr float RowHeight = 115, Seconds = 0.2f;
    const int tabCount = int(tabs.size()), rowCount = int(rows.size());
    if (!tabCount || !rowCount || rowsPerTab.empty()) return 0;
    // Nothing has to move, which counts as success.
    if (openTab == closeTab) return 1;
    const auto known = [&](int tab) { return tab >= 0 && tab <= tabCount; }; // tabCount: none
    // There must be one count for each tab, and together they must cover the rows exactly, or the
    // sums below would point at the wrong rows.
    if (!known(openTab) || !known(closeTab) || int(rowsPerTab.size()) != tabCount ||
        std::accumulate(rowsPerTab.begin(), rowsPerTab.end(), 0) != rowCount)
        return 0;

    // Moves a tab's own rows out of it or back, and all that stands below them.
    const auto fold = [&](int tab, float up, float delay) {
        if (tab == tabCount) return;
        const int first = std::accumulate(rowsPerTab.begin(), rowsPerTab.begin() + tab, 0);
        const int count = rowsPerTab[size_t(tab)];
        const auto slide = [&](View widget, int rowsFar) {
            // The moves are relative, so `closeTab` must be the tab that is really open, or rows
            // and tabs end up displaced.
            widget->play(seq({wait(delay), sineIn(moveBy(Seconds, {0, up * RowHeight * float(rowsFar)}))}));
        };
        for (int i = tab + 1; i < tabCount; ++i) slide(tabs[size_t(i)], count);
        // With counts {2, 3}, opening tab 0 moves its rows by 115 and 230, and the three rows
        // after them by 230, like tab 1.
        for (int i = first; i < rowCount; ++i) slide(rows[size_t(i)], std::min(i - first + 1, count));
    };
    fold(closeTab, 1, 0);
    // Waits until the closing is over, as the same widgets may take part in both.
    fold(openTab, -1, Seconds);
    return 1;
}

// -- Notes

void CommmonOp::InitNoteMap() {
    // Set before reading, so a table that yields nothing isn't read again for each note.
    notesLoaded = true;
    const Json::Value table = readTable("table/note.bct");
    for (JsonView note : JsonView(table)) notes[note["id"].integer()] = note["str"].text();
}

void CommmonOp::ShowNote(int id, eng::Widget* widget) {
    constexpr int Tag = 11000000;
    if (eng::Node* shown = widget->child(Tag)) {
        // A note still in sight isn't disturbed. One that has faded out is still a child of the
        // widget, and is removed here to make way for the new one.
        if (shown->opacity()) return;
        shown->detach();
    }
    if (!notesLoaded) InitNoteMap();
    const auto note = notes.find(id);
    if (note == notes.end()) return;

    auto* words = eng::make<eng::Label>();
    words->setFontSize(30);
    words->setText(note->second);
    words->setPos({0, 5});
    auto* band = eng::make<eng::ImageView>();
    band->load("background/notebg.png");
    // Stretched in nine parts, so the band can widen with its words without distorting its ends.
    band->setNine(true);
    const eng::Size picture = band->pictureSize();
    band->setSize({picture.w + words->size().w - 120, picture.h});
    band->addChild(words, 10);
    // The middle of the widget's top edge, measured from its anchor: 200 by 100 anchored at its
    // centre gives (0, 50).
    band->setPos(
        {widget->size().w * (0.5f - widget->anchor().x), widget->size().h * (1 - widget->anchor().y)});
    band->setOpacity(0);
    widget->addChild(band, Tag, Tag);
    band->play(seq({fadeIn(0.3f), wait(3), fadeOut(0.5f)}));
}
