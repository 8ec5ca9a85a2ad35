/*
 * Draws small scenes and judges them by the pixels that come back, covering sprites, clipping,
 * stencils, render textures, text, batches, particles and the loss of the GL context. Drawing is
 * at once the test fixture and the App that a Rig drives: a test hangs nodes under root, lets the
 * rig draw, then compares colours at design points. Pictures are painted on the spot and saved in
 * the writable folder before they are loaded. The Window tests run a whole app through runApp
 * instead, push SDL events from a hook before each drawing, and check what the app noted after its
 * loop has ended.
 */
#include "engine/engine.h"
#include "engine/gfx/sheets.h"
#include "engine/host/Rig.h"
#include "support/Scratch.h"
#include "support/folders.h"

#include <GLES2/gl2.h>
#include <SDL_events.h>
#include <SDL_image.h>
#include <filesystem>
#include <gtest/gtest.h>

using namespace eng;

namespace {

constexpr Color Sand{200, 160, 40}, Ink{20, 30, 40};

struct Drawing : testing::Test, App {
    std::unique_ptr<Rig> rig;
    Scene* root = nullptr;

    void SetUp() override {
        files::setPackage(packageFolder());
        // Tests use root right after SetUp, so launched() must have run by the time the Rig is
        // constructed.
        rig = std::make_unique<Rig>(this);
    }
    bool launched() override {
        root = make<Scene>();
        Stage::run(root);
        return true;
    }
    // Without a parent the layer goes under root; with one, r is in that parent's space. The
    // checks count on the position being the layer's lower left corner, whereas a sprite is placed
    // by its middle unless its anchor is set.
    Node* box(Color color, Rect r, Node* parent = nullptr) {
        auto* layer = make<ColorLayer>(color, Size{r.w, r.h});
        layer->setPos({r.x, r.y});
        (parent ? parent : root)->addChild(layer);
        return layer;
    }
    // A picture file of four colours: upper left red, upper right green, lower left blue, lower right half
    // clear.
    std::string fourColours(int side) {
        SDL_Surface* s = SDL_CreateRGBSurfaceWithFormat(0, side, side, 32, SDL_PIXELFORMAT_RGBA32);
        int half = side / 2;
        uint32_t colours[] = {SDL_MapRGBA(s->format, 255, 0, 0, 255), SDL_MapRGBA(s->format, 0, 255, 0, 255),
                              SDL_MapRGBA(s->format, 0, 0, 255, 255),
                              SDL_MapRGBA(s->format, 255, 255, 255, 128)};
        for (int i = 0; i < 4; ++i) {
            // SDL counts rows from the top, so i = 0 and 1 fill the upper row and 2 and 3 the
            // lower one: i = 2 gives column 0, row 1, the blue quarter.
            SDL_Rect part{i % 2 * half, i / 2 * half, half, half};
            SDL_FillRect(s, &part, colours[i]);
        }
        // The side alone names the file, so a second call with the same side writes the same path
        // again.
        std::string file = files::writable() + "four" + std::to_string(side) + ".png";
        IMG_SavePNG(s, file.c_str());
        SDL_FreeSurface(s);
        return file;
    }
    // At a design point, y up.
    Color at(float x, float y) { return rig->pixel({x, 1079 - y}); }
    // Each channel may be off by 2, which leaves room for rounding in blends such as 200 * 128 /
    // 255 = 100.4.
    void expect(float x, float y, Color want) {
        Color got = at(x, y);
        bool near = abs(got.r - want.r) <= 2 && abs(got.g - want.g) <= 2 && abs(got.b - want.b) <= 2;
        EXPECT_TRUE(near) << "at " << x << ", " << y << ": " << int(got.r) << " " << int(got.g) << " "
                          << int(got.b);
    }
    // Compares exactly, without the tolerance of expect(). The right and upper edges of r are left
    // out, so a rect 20 by 20 looks at 400 pixels.
    int inked(Rect r, Color than = Color::Black) { // pixels of another colour
        int n = 0;
        for (float y = r.y; y < r.y + r.h; ++y)
            for (float x = r.x; x < r.x + r.w; ++x) n += !(at(x, y) == than);
        return n;
    }
};

TEST_F(Drawing, PicturesStandUprightInSheetsAndAlone) {
    float x = 0;
    for (int side : {100, 800}) { // a small one shares its texture
        auto* sprite = make<Sprite>(fourColours(side));
        EXPECT_EQ(sprite->size(), (Size{float(side), float(side)}));
        EXPECT_EQ(sheets::isSheet(sprite->texture()->glName()), side == 100);
        sprite->setAnchor({0, 0});
        sprite->setPos({x, 0});
        sprite->setSize({200, 200}); // stretched
        root->addChild(sprite);
        // The rect counts from the top left of the picture, so this is red above blue. Flipped,
        // red comes to the bottom, which is why the point 2 above its lower edge at y = 300 must
        // be red.
        auto* flipped = make<Sprite>(sprite->texture(), Rect{0, 0, side / 2.f, side / 1.f}); // its left half
        flipped->setAnchor({0, 0});
        flipped->setPos({x, 300});
        flipped->setFlipY(true);
        root->addChild(flipped);
        x += 400;
    }
    rig->step();
    for (float left : {0, 400}) {
        expect(left + 50, 150, Color::Red);
        expect(left + 150, 150, Color::Green);
        expect(left + 50, 50, {0, 0, 255});
        expect(left + 150, 50, {128, 128, 128}); // white, half clear, on black
        expect(left + 2, 302, Color::Red);
    }
}

TEST_F(Drawing, OpacityGoesDownTheTreeAndColourStays) {
    Node* panel = make<Node>();
    panel->setOpacity(128);
    panel->setColor(Color::Black);
    root->addChild(panel);
    Node* child = box(Sand, {0, 0, 100, 100}, panel);
    child->setOpacity(128);
    rig->step();
    // Both opacities multiply: 128 / 255 twice is about 0.252, and Sand's 200, 160, 40 become 50,
    // 40, 10 on black. The panel's own black must not tint the child, and the child still reports
    // its own 128 rather than the product.
    expect(50, 50, {50, 40, 10});
    EXPECT_EQ(child->opacity(), 128);
}

TEST_F(Drawing, ClippingCutsWhatCrossesTheEdge) {
    struct Window : Node {
        void visit() override {
            canvas::clip({100, 100, 200, 200});
            Node::visit();
            canvas::unclip();
        }
    };
    auto* window = make<Window>();
    root->addChild(window);
    box(Sand, {0, 150, 1000, 20}, window);
    // The bar turns clockwise about its corner at (200, 200) and runs down to the right. At x =
    // 250 it spans y from 150 to about 178, over the Sand strip; at x = 320 it would span 80 to
    // 108, so the black at (320, 95) is the clip's work.
    Node* turned = box(Ink, {200, 200, 300, 20}, window);
    turned->setRotation(45);
    auto* picture = make<Sprite>(fourColours(100)); // its right half is cut off
    picture->setPos({300, 250});
    window->addChild(picture);
    rig->step();
    expect(99, 160, Color::Black);
    expect(101, 160, Sand);
    expect(301, 160, Color::Black);
    expect(250, 160, Ink); // over it
    expect(320, 95, Color::Black);
    EXPECT_EQ(inked({0, 0, 500, 99}), 0);
    expect(260, 270, Color::Red);
    // The picture spans x from 250 to 350 and is cut at 300. Were it squeezed into the remaining
    // 50, green would begin at 275 and show here.
    expect(298, 270, Color::Red); // cut, not squeezed
    expect(310, 270, Color::Black);
}

TEST_F(Drawing, StencilsShowTheirShapeAndNest) {
    auto* shape = make<Sprite>(fourColours(100));
    shape->setAnchor({0, 0});
    auto* clip = make<ClipNode>(shape);
    // The half clear quarter has an alpha of 128 / 255, about 0.5, which is below 0.6, so nothing
    // shows at (80, 20).
    clip->setThreshold(0.6f); // leaves out the half clear quarter
    root->addChild(clip);
    box(Sand, {0, 0, 300, 300}, clip);
    // The inner clip is inverted: Ink shows outside the strip 20 wide but still only inside the
    // outer shape. So (10, 80) keeps the Sand beneath, (30, 80) turns to Ink, and (150, 150) stays
    // black although both boxes reach it.
    auto* hole = make<ClipNode>(make<ColorLayer>(Color{}, Size{20, 100}));
    hole->setInverted(true);
    clip->addChild(hole);
    box(Ink, {0, 0, 300, 300}, hole);
    box(Ink, {200, 200, 10, 10}); // outside it all is drawn again
    // A clip node without a shape has to get through a frame as well.
    root->addChild(make<ClipNode>());
    rig->step();
    expect(10, 80, Sand);
    expect(30, 80, Ink);
    expect(80, 20, Color::Black);
    expect(150, 150, Color::Black);
    expect(205, 205, Ink);
}

TEST_F(Drawing, RenderTexturesStandUprightAndOutlinesGoRound) {
    auto* sprite = make<Sprite>(fourColours(100));
    auto* target = make<RenderTexture>(200, 200);
    target->begin();
    // A sprite of 100 with its middle at (50, 150) fills x 0 to 100 and y 100 to 200 of the
    // target. The target's middle then goes to (100, 100), so its points and those of the screen
    // are the same, and a picture upside down would show at (25, 175).
    sprite->setPos({50, 150}); // the upper left quarter
    sprite->visit();
    target->end();
    target->setPos({100, 100});
    root->addChild(target);

    sprite->setPos({500, 500});
    root->addChild(sprite);
    // The size grows by the stroke on both sides, 100 + 2 * 6 = 112. The sprite must have its
    // place before this call, as the stroke is never moved here and yet is expected around (500,
    // 500). Its upper edge is at 556, so 553 is green and 558 is black.
    RenderTexture* stroke = RenderTexture::outline(sprite, 6, Color::Green);
    EXPECT_EQ(stroke->size(), (Size{112, 112}));
    EXPECT_EQ(sprite->color(), Color::White);
    root->addChild(stroke, -5);
    rig->step();
    expect(25, 175, Color::Red);
    expect(150, 50, Color::Black);
    expect(475, 525, Color::Red);
    expect(525, 553, Color::Green);
    expect(525, 558, Color::Black);
}

TEST_F(Drawing, AllComesBackAfterALostContext) {
    const auto put = [this](Node* node, float x) {
        node->setPos({x, 500});
        root->addChild(node);
    };
    auto* small = make<Sprite>(fourColours(100));
    put(small, 100);
    put(RenderTexture::outline(small, 6, Color::Green), 200);
    put(make<Sprite>(fourColours(800)), 1400);
    const uint8_t sand[] = {Sand.r, Sand.g, Sand.b};
    auto* made = make<Texture>();
    made->upload(sand, Pix::RGB888, 1, 1, {1, 1});
    auto* stretched = make<Sprite>(made, Rect{0, 0, 1, 1});
    stretched->setScale(50);
    put(stretched, 400);
    auto* blue = make<Sprite>(fourColours(100));
    blue->setProgram(Program::make(Program::stdVertex(), "void main() { gl_FragColor = vec4(0, 0, 1, 1); }"));
    put(blue, 600);
    box(Ink, {0, 0, 50, 50});
    rig->step();

    unsigned mark = 0;
    glGenRenderbuffers(1, &mark);
    // A generated name counts as a renderbuffer only once it has been bound; without this the
    // check below would pass in the old context too.
    glBindRenderbuffer(GL_RENDERBUFFER, mark);
    EXPECT_EQ(rig->loseContext(), 0);
    EXPECT_FALSE(glIsRenderbuffer(mark)) << "it is the old context";
    expect(75, 525, Color::Red);
    // The outline is filled, not just a rim: with no sprite before it, its middle is green.
    expect(200, 500, Color::Green);
    expect(400, 500, Sand);
    expect(600, 500, {0, 0, 255});
    expect(1200, 700, Color::Red);
    expect(25, 25, Ink);

    // Both files are written before the rename puts the small picture under the name of the large
    // one. Reloading then finds 50 by 50 where 800 by 800 is needed, and the count returned is
    // that picture's whole area.
    std::filesystem::rename(fourColours(50), fourColours(800)); // a file that no longer fits leaves a gap
    EXPECT_EQ(rig->loseContext(), 800 * 800);
    EXPECT_EQ(glGetError(), unsigned(GL_NO_ERROR));
}

// The program's own loop, which hears of all from SDL.
static int play(App& game) {
    const Scratch home;
    // runApp takes writable char pointers like main, so the words live in strings that outlast the
    // call. The first word stands where the program's name goes. Scratch must also live until
    // runApp returns, as the app writes to its path.
    std::string words[] = {"qv7", "--headless", "--package", packageFolder(), "--writable", home.path};
    std::vector<char*> options;
    for (std::string& word : words) options.push_back(word.data());
    return runApp(&game, int(options.size()), options.data());
}

TEST(Window, GoesOnInANewContext) {
    struct Game : App {
        unsigned mark = 0;
        int frames = 0;
        uint8_t seen[4] = {};
        // Starts out true so that a loop which ends before the third frame fails the test.
        bool markSeen = true;

        bool launched() override {
            Stage::run(make<Scene>());
            Stage::scene()->addChild(make<ColorLayer>(Sand, Stage::designSize()));
            glGenRenderbuffers(1, &mark);
            glBindRenderbuffer(GL_RENDERBUFFER, mark);
            Stage::beforeDraw([this] { frame(); });
            return true;
        }
        // Runs before each drawing. Frame 1 posts the reset, frame 2 is drawn after the loop has
        // heard of it, and frame 3 reads that picture before drawing over it, then ends the app.
        void frame() {
            SDL_Event lost{.type = SDL_RENDER_DEVICE_RESET};
            if (++frames == 1) SDL_PushEvent(&lost);
            if (frames < 3) return;
            glReadPixels(5, 5, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, seen); // of the frame before
            markSeen = glIsRenderbuffer(mark);
            Stage::end();
        }
    } game;
    EXPECT_EQ(play(game), 0);
    EXPECT_FALSE(game.markSeen);
    EXPECT_EQ((Color{game.seen[0], game.seen[1], game.seen[2]}), Sand);
}

// A mouse button that is released over another window tells this one nothing.
TEST(Window, LetsGoWhenItLosesTheFocusAndComesBackInAnySize) {
    struct Game : App {
        std::string heard;
        int frames = 0;

        bool launched() override {
            Stage::run(make<Scene>());
            auto* ui = make<UiLayer>();
            Stage::scene()->addChild(ui);
            auto* button = make<Button>();
            // The pushed mouse events carry zero coordinates, so the button is made large enough
            // to lie under that point wherever its anchor puts it.
            button->setSize({4000, 4000});
            button->onTouch([this](Widget*, int event) { heard += std::to_string(event); });
            ui->addWidget(button);
            Stage::beforeDraw([this] { frame(); });
            return true;
        }
        void toBackground() override { heard += "away "; }
        void toForeground() override { heard += "back "; }
        void ended() override { heard += "gone"; }
        // Zeroing the whole union first leaves no stray values in the fields not set here, such as
        // the position of the mouse.
        static void push(Uint32 type, int windowEvent = 0) {
            SDL_Event event;
            SDL_zero(event);
            event.type = type;
            if (type == SDL_WINDOWEVENT) event.window.event = Uint8(windowEvent);
            if (type == SDL_MOUSEBUTTONDOWN || type == SDL_MOUSEBUTTONUP)
                event.button.button = SDL_BUTTON_LEFT;
            SDL_PushEvent(&event);
        }
        // One event a frame, so each is heard before the next is sent. The press gives 0 and the
        // lost focus 3; the motion of frame 3 adds nothing, as the touch is already over; a new
        // press and release give 0 and 2. The blank waits for frame 6, when that 2 has been heard.
        // Frame 8 does nothing, and frame 9 ends the app, which adds the last word.
        void frame() {
            switch (++frames) {
            case 1: return push(SDL_MOUSEBUTTONDOWN);
            case 2: return push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_LOST);
            case 3: return push(SDL_MOUSEMOTION);
            case 4: return push(SDL_MOUSEBUTTONDOWN);
            case 5: return push(SDL_MOUSEBUTTONUP);
            case 6: heard += " "; return push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MINIMIZED);
            case 7: return push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MAXIMIZED);
            case 9: Stage::end();
            }
        }
    } game;
    EXPECT_EQ(play(game), 0);
    EXPECT_EQ(game.heard, "0302 away back gone");
}

TEST_F(Drawing, AnOutlineMadeBeforeAFrameLeavesItToTheScreen) {
    auto* sprite = make<Sprite>(fourColours(100));
    box(Sand, {0, 0, 50, 50});
    rig->drawAll();
    // The Ptr in the capture keeps the sprite alive until the task has run, as it was never added
    // to the tree. Making the outline draws into a texture in the middle of things, and the box
    // must still reach the screen afterwards.
    onMain([sprite = Ptr(sprite)] { RenderTexture::outline(sprite, 6, Color::Green); }); // as a touch would
    rig->step();
    expect(25, 25, Sand);
}

TEST_F(Drawing, EveryScriptIsShapedAndWrapped) {
    struct Case {
        const char* text;
        Size area;
        int lines;
    } cases[] = {
        {"Attack at dawn", {}, 1},
        {"Attack\nat dawn", {}, 2},
        {"Attack at dawn", {170, 0}, 2},
        {"进攻黎明前", {130, 0}, 2}, // no blanks to break at
        {"مرحبا", {}, 1},
    };
    // One line's height serves as the measure for all cases, so a script that needed a taller line
    // would fail here too.
    float line = fonts::measure("X", "", 40).h, y = 1000;
    for (const Case& c : cases) {
        auto* text = make<TextNode>(c.text, "Arial", 40, c.area);
        // Anchored at the upper left, a text fills y - h to y. The two checks below look inside
        // that area for ink, and in the 40 to the right of it for letters that stick out beyond
        // the measured width.
        text->setAnchor({0, 1});
        text->setPos({20, y});
        root->addChild(text);
        EXPECT_EQ(text->size().h, line * float(c.lines)) << c.text;
        rig->step();
        EXPECT_GT(inked({20, y - text->size().h, text->size().w, text->size().h}), 300) << c.text;
        EXPECT_EQ(inked({20 + text->size().w, y - text->size().h, 40, text->size().h}), 0) << c.text;
        y -= 120;
    }
    // Joined letters are narrower than the same letters apart.
    std::string joined = "مرحبا", apart;
    // Each of these letters takes two bytes in UTF-8, hence the step of 2. A non-joiner after each
    // keeps it from taking its joined form.
    for (size_t i = 0; i < joined.size(); i += 2) apart += joined.substr(i, 2) + "\xe2\x80\x8c"; // non-joiner
    EXPECT_LT(fonts::measure(joined, "", 40).w, fonts::measure(apart, "", 40).w * 0.9f);

    // The byte ff occurs nowhere in UTF-8 and is dropped, the whole three-byte letter stays, and
    // e6 94 lacks its third byte.
    EXPECT_EQ(fonts::clean("a\xff\xe8\xbf\x9b\xe6\x94"), "a\xe8\xbf\x9b"); // the last one is cut in half
    EXPECT_EQ(fonts::measure("a\xe6\x94", "", 40), fonts::measure("a", "", 40));
}

TEST_F(Drawing, NeighboursAreDrawnTogetherAndHiddenOnesNotAtAll) {
    auto* batch = make<SpriteBatch>(fourColours(100), 10);
    root->addChild(batch);
    // Holding the sprites here keeps them usable after the batch has let go of them.
    std::vector<Ptr<Sprite>> sprites;
    for (int i = 0; i < 40; ++i) {
        Sprite* s = sprites.emplace_back(make<Sprite>(batch->texture()));
        s->setPos({float(i * 20), 100});
        batch->addRenderChild(s, 0, true);
        root->addChild(make<TextNode>("unit " + std::to_string(i), "", 30));
        box(Sand, {float(i * 20), 500, 10, 10});
    }
    EXPECT_EQ(batch->quads().count(), 40);
    rig->step(2);
    EXPECT_EQ(canvas::drawCalls(), 2); // the batch is large; letters and boxes share a sheet
    expect(10, 130, Color::Red);
    batch->removeRenderChild(sprites[0]);
    sprites[1]->setVisible(false);
    sprites[2]->setPos({2000, 500});
    // Only the removal lowers the count; a hidden sprite and one moved off the screen keep their
    // quads.
    EXPECT_EQ(batch->quads().count(), 39);
    rig->step();
    // Sprites 0, 1 and 2 all covered x = 3. Sprite 3 has its middle at 60 and so begins at x = 10,
    // which leaves this point bare.
    expect(3, 130, Color::Black);
    batch->removeAllRenderChild();
    EXPECT_EQ(batch->quads().count(), 0);
}

TEST_F(Drawing, CellsAreDrawnTogetherButNothingSlipsUnderItsNeighbour) {
    const std::string file = fourColours(800); // with a texture of its own
    const auto picture = [&](float x) {
        auto* sprite = make<Sprite>(file);
        sprite->setAnchor({0, 0});
        sprite->setPos({x, 100});
        sprite->setSize({100, 100});
        root->addChild(sprite);
    };
    // Pictures and boxes alternate, yet no picture touches a box that came before it. So all
    // pictures can go in one call and all boxes in a second.
    for (float x = 0; x < 1000; x += 200) {
        picture(x);
        box(Sand, {x, 100, 20, 20});
    }
    rig->step();
    EXPECT_EQ(canvas::drawCalls(), 2);
    expect(810, 110, Sand);

    // This one covers the last box, which was added earlier. It may not join the first call, or
    // the box would end up on top, so a third call is needed and blue shows at (810, 110).
    picture(800);
    rig->step();
    EXPECT_EQ(canvas::drawCalls(), 3);
    expect(610, 110, Sand);
    expect(810, 110, {0, 0, 255});
}

TEST_F(Drawing, OnlyWhatIsOpaqueHidesTheGround) {
    box(Sand, {0, 0, 1920, 1080});
    const auto panel = [this](float x, Rect hole) {
        SDL_Surface* s = SDL_CreateRGBSurfaceWithFormat(0, 30, 30, 32, SDL_PIXELFORMAT_RGBA32);
        SDL_FillRect(s, nullptr, SDL_MapRGBA(s->format, 255, 0, 0, 255));
        const SDL_Rect clear{int(hole.x), int(hole.y), int(hole.w), int(hole.h)};
        // An empty hole clears nothing: SDL fills the whole surface for a null rect, but not for
        // one of size zero.
        SDL_FillRect(s, &clear, 0);
        // The name carries x so that each panel gets a picture of its own; under one name they
        // could share a texture.
        const std::string file = files::writable() + "panel" + std::to_string(int(x)) + ".png";
        IMG_SavePNG(s, file.c_str());
        SDL_FreeSurface(s);
        auto* sprite = make<Sprite>(file);
        sprite->setAnchor({0, 0});
        sprite->setPos({x, 100});
        sprite->setScale(10);
        root->addChild(sprite);
        return sprite;
    };
    panel(0, {0, 0, 4, 4});     // a clear corner
    panel(310, {18, 18, 4, 4}); // a hole
    panel(620, {})->setOpacity(128);
    panel(930, {})->setBlend(Blend::Add);
    panel(1240, {});
    box(Ink, {1290, 150, 200, 200});
    rig->step();
    expect(150, 250, Color::Red);
    expect(25, 375, Sand);
    expect(305, 250, Sand);
    expect(510, 200, Sand);
    // Red at 128 / 255 over Sand: 255 * 0.502 + 200 * 0.498 is about 228, and Sand's green and
    // blue are halved. Added in full in the next check, red reaches 455 and stops at 255. In both
    // the ground must still be drawn beneath.
    expect(770, 250, {228, 80, 20});
    expect(1080, 250, {255, 160, 40});
    expect(1390, 250, Ink);
    EXPECT_EQ(inked({1235, 50, 400, 400}, Sand), 300 * 300); // no seam between the pieces
}

TEST_F(Drawing, WhatIsMissingCostsOneLine) {
    files::write(files::writable() + "broken.png", "no picture");
    std::string broken = files::writable() + "broken.png";
    rig->log();
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(make<Sprite>("none.png")->size(), Size{});
        EXPECT_FALSE(make<Sprite>()->initWithFile(broken));
        root->addChild(make<Sprite>("none.png"));
        root->addChild(Sprite::ofFrame("no frame"));
        EXPECT_EQ(make<Particles>("none.plist"), nullptr);
    }
    rig->step();
    // The missing picture, the broken one and the unknown frame give one line each, however often
    // they are asked for; the particle file gives three.
    EXPECT_EQ(rig->log().size(), 3u + 3u); // a particle file is reported each time
    Ptr<Image> image = make<Image>();
    ASSERT_TRUE(image->load(fourColours(10)));
    // Alpha is in the highest byte and red in the lowest. Row 1 is the top one, so column 10 is
    // green, and a place outside the picture gives 0.
    EXPECT_EQ(image->colorAt(1, 1), 0xff0000ffu); // counted from 1
    EXPECT_EQ(image->colorAt(10, 1), 0xff00ff00u);
    EXPECT_EQ(image->colorAt(0, 1), 0u);
}

TEST_F(Drawing, UnusedPicturesGoAndTheirRoomIsUsedAgain) {
    std::string file = fourColours(300);
    Ptr<Texture> texture = textures::get(file);
    float u = texture->u(0);
    textures::dropUnused();
    // While the Ptr holds the texture, dropUnused() must leave it, and the same object comes back.
    EXPECT_EQ(textures::get(file), texture.get());
    texture = nullptr;
    textures::dropUnused();
    rig->step();
    // The file is loaded anew, and the same left edge shows that it got its old place.
    EXPECT_EQ(textures::get(file)->u(0), u);
}

TEST_F(Drawing, ParticlesStayBehindAndEnd) {
    std::string list = files::writable() + "spark.plist";
    files::write(list, R"({"rate": 100, "life": 0.5, "size": 10, "duration": -1, "picture": ")" +
                           fourColours(10) + "\"}");
    auto* sparks = make<Particles>(list);
    ASSERT_NE(sparks, nullptr);
    sparks->setPos({200, 200});
    root->addChild(sparks);
    // With a life of 0.5, the sparks made here are at most 0.3 old at the second look, so they
    // still show at the old place after the move. The duration of -1 keeps them coming until
    // stopEmission(). The last run of 0.6 outlasts the youngest.
    rig->run(0.2);
    EXPECT_GT(inked({190, 190, 20, 20}), 0);
    sparks->setPos({500, 200});
    rig->run(0.1);
    EXPECT_GT(inked({190, 190, 20, 20}), 0);
    EXPECT_GT(inked({490, 190, 20, 20}), 0);
    sparks->stopEmission();
    rig->run(0.1);
    EXPECT_GT(inked({490, 190, 20, 20}), 0);
    rig->run(0.6);
    EXPECT_EQ(inked({190, 190, 320, 20}), 0);
}

} // namespace
