/*
 * Builds widgets inside a shell and checks where they land and how they look, down to a single
 * pixel. The rich-text tests push elements into a label and read the lines back from the pieces on
 * its skin, whose tags hold ten times the line plus the place within it. Movements and changes of
 * colour need shell.run() before they can be read.
 */
#include "support/Shell.h"

#include "game/ui/GraySprite.h"
#include "game/ui/kit/CommmonOp.h"
#include "game/ui/kit/StyledTextLabel.h"
#include "game/ui/kit/UIUtility.h"

#include <cmath>
#include <gtest/gtest.h>

namespace {

StyledTextSpan* span(const std::string& text, float size = 34) {
    return StyledTextSpan::create(1, {255, 160, 0}, 255, text, "Helvetica", size);
}

// What stands on each line, top down, as the pieces' tags number them.
std::vector<std::string> linesOf(const StyledTextLabel* label) {
    // Tag 11 is the second piece of the second line. A line without pieces would stay in the
    // result as an empty text, as does one that holds pictures alone.
    std::vector<std::string> lines;
    for (eng::Node* piece : label->skin()->children()) {
        const size_t line = size_t(piece->tag()) / 10;
        if (lines.size() <= line) lines.resize(line + 1);
        if (auto* text = dynamic_cast<eng::TextNode*>(piece)) lines[line] += text->text();
    }
    return lines;
}

} // namespace

TEST(StyledText, WrapsWithoutLosingOrCuttingAnything) {
    Shell shell;
    const std::string plain = "Every army takes one order a turn. ", marked = "Touch it, then choose. ",
                      han = "指挥官你好指挥官你好指挥官你好指挥官你好";
    for (float width : {1.f, 120.f, 333.f, 5000.f}) {
        StyledTextLabel* label = StyledTextLabel::create();
        label->setSize({width, 200});
        for (const auto& text : {plain, marked, han}) label->pushBackElement(span(text));
        std::string all;
        for (const std::string& line : linesOf(label)) {
            EXPECT_FALSE(line.empty()) << width;
            all += line;
        }
        EXPECT_EQ(all, plain + marked + han) << width;
        for (eng::Node* piece : label->skin()->children()) {
            const std::string text = dynamic_cast<eng::TextNode*>(piece)->text();
            // A character can't be cut, so pieces of one or two may stick out, which a width of 1
            // forces; the rest get a leeway of 12.
            const bool single = CommmonOp::getRealCharacterNumInString(text) <= 2;
            EXPECT_TRUE(single || piece->pos().x + piece->size().w <= width + 12) << width << " " << text;
        }
    }
    StyledTextLabel* label = StyledTextLabel::create();
    label->setSize({333, 200});
    label->pushBackElement(span(plain));
    // The break comes behind the blank before "order", and the blank stays at the end of the upper
    // line, so the joined lines give back the text.
    EXPECT_EQ(linesOf(label).front(), "Every army takes one ");
}

TEST(StyledText, LosesNothingThatIsTooWideOrDamaged) {
    Shell shell;
    const auto wrapped = [](StyledTextElement* first, const std::string& text) {
        StyledTextLabel* label = StyledTextLabel::create();
        label->setSize({300, 200});
        label->pushBackElement(first);
        label->pushBackElement(span(text));
        return linesOf(label);
    };
    // Forty w are wider than a line, so the word is cut and begins right behind "to " instead of
    // moving down whole.
    EXPECT_TRUE(wrapped(span("Go "), "to " + std::string(40, 'w')).front().starts_with("Go to w"));

    auto* wide = eng::make<eng::Node>();
    wide->setSize({500, 40});
    EXPECT_EQ(wrapped(StyledTextNode::create(0, {}, 255, wide), "behind it").back(), "behind it");

    // Bytes that aren't UTF-8 at the start and half a character at the end: wrapping has to pass
    // them on unchanged.
    const std::string damaged = "\x80\xff some words that need more than one line \xe6\x8c";
    std::string all;
    for (const std::string& line : wrapped(span("a"), damaged)) all += line;
    EXPECT_EQ(all, "a" + damaged);
}

TEST(StyledText, PicturesTakeTheNextLineWhenTheyMust) {
    Shell shell;
    const auto node = [](float w, float h) {
        auto* made = eng::make<eng::Node>();
        made->setSize({w, h});
        return StyledTextNode::create(0, {}, 255, made);
    };
    StyledTextLabel* label = StyledTextLabel::create();
    label->setSize({300, 100});
    // 200 + 150 is over 300, so the second goes to the next line, where 150 + 100 leaves room for
    // the third. y counts from the bottom: the first stands at 34, the height of the line below
    // it, and 40 + 34 make the 74 of the content.
    for (auto* element : {node(200, 40), node(150, 34), node(100, 20)}) label->pushBackElement(element);
    const auto& pieces = label->skin()->children();
    ASSERT_EQ(pieces.size(), 3u);
    EXPECT_EQ(pieces[0]->pos(), (eng::Point{0, 34}));
    EXPECT_EQ(pieces[1]->pos(), (eng::Point{0, 0}));
    EXPECT_EQ(pieces[2]->pos(), (eng::Point{150, 0}));
    EXPECT_EQ(pieces[2]->tag(), 11);
    EXPECT_EQ(label->contentSize(), (eng::Size{300, 74}));

    StyledTextLabel* fitting = StyledTextLabel::create(); // one line, as wide as its content
    for (auto* element : {node(200, 40), node(150, 34)}) fitting->pushBackElement(element);
    EXPECT_EQ(fitting->size(), (eng::Size{350, 40}));
}

TEST(Widgets, NumbersInPictures) {
    Shell shell;
    const auto filesOf = [](int value, int kind, int sign) {
        std::string files;
        for (eng::Node* digit : CommmonOp::GetArtNumbers(value, kind, sign, 0.5f)->children())
            files += dynamic_cast<eng::ImageView*>(digit)->file() + " ";
        return files;
    };
    EXPECT_EQ(filesOf(-25, 1, 1), "numbers/g-.png numbers/g2.png numbers/g5.png ");
    EXPECT_EQ(filesOf(2, 4, 0), "rank/second.png ");
    EXPECT_EQ(filesOf(40, 4, 0), "rank/num_4.png rank/num_0.png ");
    EXPECT_EQ(filesOf(0, 9, 2), "pinjia/zhanli_num_0.png ");

    const auto& digits = CommmonOp::GetArtNumbers(4711, 3, 0, 0.5f)->children();
    const eng::Node *first = digits.front(), *last = digits.back();
    // The left end lies one width before the first digit's position, the right end at the last
    // one's; both must be equally far from 0.
    EXPECT_FLOAT_EQ(first->pos().x - first->size().w, -last->pos().x) << "centred";
}

TEST(Widgets, TabsUnfoldAndFoldBack) {
    Shell shell;
    std::vector<View> tabs, rows;
    std::vector<eng::Ptr<eng::Widget>> held;
    const auto make = [&](std::vector<View>& list, float y) {
        held.push_back(eng::make<eng::ImageView>());
        list.push_back(held.back());
        list.back()->setPos({0, y});
    };
    for (int i = 0; i < 3; ++i) make(tabs, float(-100 * i));
    for (int i = 0; i < 5; ++i) make(rows, 0);
    // Rows 0 and 1 belong to the first tab, row 2 to the second, rows 3 and 4 to the third. A
    // result lists the three tabs and then the five rows.
    const std::vector<int> counts{2, 1, 2};
    const auto change = [&](int open, int close) {
        const int result = CommmonOp::ChangeTabInWideScreen(tabs, rows, counts, open, close);
        shell.run(0.6);
        std::string places;
        for (const auto& widget : held) places += std::to_string(int(std::lround(widget->pos().y))) + " ";
        return std::to_string(result) + ": " + places;
    };
    // 3, one past the last tab, stands for none. Two rows of 115 unfold, so the tabs below sink by
    // 230, from -100 to -330 and from -200 to -430.
    EXPECT_EQ(change(0, 3), "1: 0 -330 -430 -115 -230 -230 -230 -230 ") << "none was open";
    EXPECT_EQ(change(2, 0), "1: 0 -100 -200 0 0 0 -115 -230 ");
    EXPECT_EQ(change(2, 2), "1: 0 -100 -200 0 0 0 -115 -230 ");
    // 4 is neither a tab nor none: 0 comes back and nothing moves.
    EXPECT_EQ(change(4, 2), "0: 0 -100 -200 0 0 0 -115 -230 ");
    EXPECT_EQ(change(3, 2), "1: 0 -100 -200 0 0 0 0 0 ");
}

TEST(Widgets, GreyPicturesTurnColouredAndLabelsAreUnderlined) {
    Shell shell;
    auto* sprite = GraySprite::create("ui_kit/close.png");
    ASSERT_TRUE(sprite);
    EXPECT_FALSE(GraySprite::create("ui_kit/no_such_picture.png"));
    shell.rig->takeMissing();
    sprite->setPos({960, 540});
    hub().rootLayer->addChild(sprite);
    const auto isGrey = [&] {
        shell.run(0.05);
        const eng::Color seen = shell.rig->pixel({925, 540});
        // Black has equal channels too, so the sum makes sure that something is drawn there at
        // all.
        EXPECT_GT(seen.r + seen.g + seen.b, 60);
        return seen.r == seen.g && seen.g == seen.b;
    };
    EXPECT_TRUE(isGrey());
    sprite->setGray(false);
    EXPECT_FALSE(isGrey());
    sprite->setGray(true);
    EXPECT_TRUE(isGrey());

    auto* label = eng::make<eng::Label>();
    label->setText("Marlow");
    label->setColor({10, 200, 30});
    UIUtility::AddUnderline(label);
    auto* line = dynamic_cast<eng::Widget*>(label->children().front());
    EXPECT_EQ(line->fill(), label->color());
    EXPECT_EQ(line->size(), (eng::Size{label->size().w, 1}));
    EXPECT_EQ(line->toWorld({0, 0}), label->toWorld({0, 0})) << "along its lower edge";
}
