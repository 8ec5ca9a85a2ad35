/*
 * Gathers textured quads, moved into the target's units, tinted and clipped on the CPU, and sends
 * them to OpenGL in few draw calls. `quads` and `fill` pass through `gather` and `add` into
 * `gathered`; a change of look closes a batch, which `endBatch` may put beside an earlier one of
 * its kind, and `flush` sends the batches. `spaces` and `clips` are stacks of the present target,
 * so each push or clip needs its counterpart before that target ends. What is gathered belongs to
 * the present target and stencil, hence a `flush` before either changes.
 */
#include "engine/gfx/canvas.h"

#include "engine/gfx/Covers.h"
#include "engine/gfx/Program.h"
#include "engine/gfx/Texture.h"
#include "engine/gfx/cuts.h"
#include "engine/gfx/sheets.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <cmath>
#include <cstring>
#include <span>
#include <utility>

namespace eng {

const Blend Blend::Add{GL_ONE, GL_ONE};

namespace canvas {

// Four vertices a quad make 65536 of them, so the highest index is 65535.
constexpr size_t MostQuads = 16384; // what 16-bit indices reach
constexpr float WorthACall = 50000; // an area that is drawn alone when there is a quicker way to fill it
constexpr int FurthestMove = 100;   // how many batches one may pass to join its like
// Inside out, so that the first box included becomes the result and `meets` is false until then.
constexpr Box Nowhere{INFINITY, INFINITY, -INFINITY, -INFINITY};
constexpr Blend Replace{GL_ONE, GL_ZERO};

struct Space {
    Affine at;
    float opacity = 1;
};
// Its `spaces` and `clips` are not its own: they keep those of whatever was drawn into before,
// until `leaveTarget` swaps them back.
struct Target {
    unsigned framebuffer;
    int w, h;
    Size units; // what w x h pixels show
    std::vector<Space> spaces;
    std::vector<Box> clips;
};
// What quads must share to be drawn together.
struct Look {
    unsigned texture = 0;
    Program* program = nullptr;
    Blend blend;
    bool cut = false; // by `clip`, for quads that can't be cut here
    // Compared even when `cut` is false, so it has to stay zero then, or equal looks would count
    // as different.
    Box clip{};
    bool copy = false; // pixel for pixel: software drivers fill it in half the time
    bool operator==(const Look&) const = default;
};
// Gathered quads of one look. They wait for those after them, which may hide some.
struct Batch {
    Look look;
    Box box;
    size_t first, end;
};

static std::vector<Target>& targets = *new std::vector<Target>;
static std::vector<Space>& spaces = *new std::vector<Space>{{}};
static std::vector<Box>& clips = *new std::vector<Box>{{0, 0, 1920, 1080}};
static Look look;
static std::vector<Quad>& gathered = *new std::vector<Quad>(MostQuads);
static std::vector<Batch>& batches = *new std::vector<Batch>;
static Covers& covers = *new Covers;
static size_t count = 0, batched = 0;
static bool copies = false;   // all since the last batch are
static float copied = 0;      // how much they cover
static Box reached = Nowhere; // by them
static int calls = 0, lastCalls = 0;
static bool stateKnown = false;
static Look sent; // as OpenGL has it
static unsigned vertexBuffer = 0, indexBuffer = 0;
static Program *plainProgram = nullptr, *copyProgram = nullptr, *shapeProgram = nullptr;
static Program* forced = nullptr; // while the shape of a stencil is drawn
static int stencilDepth = 0;

// --- sending ---

static void makeBuffers() {
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    std::vector<uint16_t> indices;
    // Corners are stored top left, bottom left, top right, bottom right; the second quad, with
    // `first` 4, gives the triangles 4 5 6 and 5 7 6.
    for (size_t first = 0; first < MostQuads * 4; first += 4)
        for (int corner : {0, 1, 2, 1, 3, 2}) indices.push_back(uint16_t(first + corner));
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, long(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
}

// The old buffer names died with their context, so new ones are made without deleting those.
// `look` is emptied because it may hold a texture name of that context.
void renew() {
    stateKnown = false;
    look = {};
    if (vertexBuffer) makeBuffers();
}

static void prepare() {
    if (vertexBuffer) return;
    makeBuffers();
    plainProgram = Program::make(Program::stdVertex(), Program::stdFragment());
    copyProgram = Program::make(Program::stdVertex(), R"(
precision mediump float;
varying highp vec2 v_texCoord;
uniform sampler2D u_texture;
void main() { gl_FragColor = texture2D(u_texture, v_texCoord); })");
    // For the shapes of stencils: a discarded fragment doesn't reach the stencil test, so it
    // leaves no mark there.
    shapeProgram = Program::make(Program::stdVertex(), R"(
precision mediump float;
varying highp vec2 v_texCoord;
varying vec4 v_fragmentColor;
uniform sampler2D u_texture;
uniform float u_threshold;
void main() {
    if (v_fragmentColor.a * texture2D(u_texture, v_texCoord).a <= u_threshold) discard;
    gl_FragColor = vec4(1.0);
})");
    for (Program* program : {plainProgram, copyProgram, shapeProgram})
        if (program) program->hold();
}

static void projection(float m[16], const Affine& at) {
    // Leads 0 to `units` onto OpenGL's -1 to 1, column by column: at 1920 units wide, x = 1920
    // becomes 1920 * 2 / 1920 - 1 = 1.
    Size units = targets.back().units;
    float w = 2 / units.w, h = 2 / units.h;
    float all[16] = {at.a * w, at.b * h, 0, 0, at.c * w,      at.d * h,      0, 0,
                     0,        0,        1, 0, at.tx * w - 1, at.ty * h - 1, 0, 1};
    memcpy(m, all, sizeof all);
}

static void scissor(const Look& now) {
    if (!now.cut) return glDisable(GL_SCISSOR_TEST);
    const Target& target = targets.back();
    float x = target.w / target.units.w, y = target.h / target.units.h;
    // Edges are rounded, not the width, so neighbouring clips share an edge. With 1280 pixels for
    // 1920 units, 100 to 200 becomes 67 to 133, which is 66 wide. A negative width would be an
    // OpenGL error, hence the `max`.
    int left = int(std::lround(now.clip.left * x)), bottom = int(std::lround(now.clip.bottom * y));
    glEnable(GL_SCISSOR_TEST);
    glScissor(left, bottom, std::max(0, int(std::lround(now.clip.right * x)) - left),
              std::max(0, int(std::lround(now.clip.top * y)) - bottom));
}

static void setFilter(int filter) {
    for (unsigned when : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, when, filter);
}

static void sendState(const Look& now) {
    bool all = !stateKnown;
    if (all) {
        glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        for (unsigned i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
        auto at = [](size_t offset) { return reinterpret_cast<void*>(offset); };
        glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Vertex), at(0));
        glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), at(12));
        glVertexAttribPointer(2, 2, GL_FLOAT, false, sizeof(Vertex), at(16));
        glActiveTexture(GL_TEXTURE0);
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_CULL_FACE);
    }
    if (all || sent.program != now.program) {
        float m[16];
        projection(m, {});
        now.program->setMatrix(m);
    }
    // The filter belongs to the texture, not to the draw call, so it must be set back while the
    // old texture is still bound, before the next line binds another.
    if (!all && sent.copy && (!now.copy || sent.texture != now.texture))
        setFilter(GL_LINEAR); // as all others
    if (all || sent.texture != now.texture) glBindTexture(GL_TEXTURE_2D, now.texture);
    if (now.copy) setFilter(GL_NEAREST);
    if (all || sent.blend != now.blend) {
        now.blend == Replace ? glDisable(GL_BLEND) : glEnable(GL_BLEND);
        glBlendFunc(now.blend.source, now.blend.target);
    }
    if (all || sent.cut != now.cut || (now.cut && sent.clip != now.clip)) scissor(now);
    sent = now;
    stateKnown = true;
}

static bool isBlind = false, inFrame = false;
void blind(bool on) { isBlind = on; }
// Pictures made on the way are needed later.
static bool unseen() { return isBlind && inFrame && targets.size() == 1; }

// It joins the last one of its look if nothing between them is in the way: the cells of a list, which change
// from pictures to letters and back, take a few draw calls together.
static void endBatch() {
    if (count == batched) return;
    Batch batch{look, std::exchange(reached, Nowhere), std::exchange(batched, count), count};
    // Known only now, since one quad that is no copy makes the whole batch an ordinary one.
    batch.look.copy = copies;
    if (copies) batch.look.program = copyProgram;

    const auto furthest = batches.end() - std::min<ptrdiff_t>(std::ssize(batches), FurthestMove);
    // Steps back over batches of other looks as long as their boxes are clear of this one.
    // Picture, letters, picture becomes picture, picture, letters if the second picture doesn't
    // meet the letters. If no batch of the same look is found, the new one goes last.
    auto place = batches.end();
    while (place != furthest && place[-1].look != batch.look && !place[-1].box.meets(batch.box)) --place;
    const bool joins = place != furthest && place[-1].look == batch.look;
    batches.insert(joins ? place : batches.end(), batch);
}

static void send(const Look& now, std::span<const Quad> all) {
    while (!all.empty()) {
        const auto some = all.first(std::min(all.size(), MostQuads));
        sendState(now);
        // New storage each time, so the driver needn't wait for an earlier draw that still reads
        // the old. 20000 quads go out as 16384 and 3616.
        glBufferData(GL_ARRAY_BUFFER, long(some.size_bytes()), some.data(), GL_STREAM_DRAW);
        glDrawElements(GL_TRIANGLES, int(some.size() * 6), GL_UNSIGNED_SHORT, nullptr);
        ++calls;
        all = all.subspan(some.size());
    }
}

static std::span<const Quad> seenOf(std::span<const Batch> joined) {
    const Batch& one = joined.front();
    if (joined.size() == 1 && !covers.anyAfter(one.first)) return {&gathered[one.first], one.end - one.first};
    static std::vector<Quad>& pieces = *new std::vector<Quad>;
    pieces.clear();
    for (const Batch& batch : joined)
        for (size_t i = batch.first; i < batch.end; ++i) covers.uncovered(i, gathered[i], pieces);
    return pieces;
}

static void flush() {
    endBatch();
    for (auto from = batches.begin(), to = from; from != batches.end(); from = to) {
        to = std::find_if(from, batches.end(), [&](const Batch& next) { return next.look != from->look; });
        if (unseen())
            ++calls;
        else
            send(from->look, seenOf({from, to}));
    }
    batches.clear();
    covers.clear();
    count = batched = 0;
}

// OpenGL's state is no longer known.
static void forgetState() {
    // The texture of a copy still has the nearest filter. Once `sent` no longer counts,
    // `sendState` couldn't tell, so it is set back here.
    if (stateKnown && sent.copy) {
        glBindTexture(GL_TEXTURE_2D, sent.texture);
        setFilter(GL_LINEAR);
    }
    stateKnown = false;
}

void raw() {
    flush();
    forgetState();
}

int drawCalls() { return lastCalls; }

// --- frames and targets ---

static void startTarget(Target target) {
    spaces.swap(target.spaces);
    clips.swap(target.clips);
    targets.push_back(std::move(target)); // keeps what was there before
    Size units = targets.back().units;
    spaces = {{}};
    clips = {{0, 0, units.w, units.h}};
    forgetState();
}

static void leaveTarget() {
    spaces.swap(targets.back().spaces);
    clips.swap(targets.back().clips);
    targets.pop_back();
    forgetState();
}

void beginFrame(int w, int h, Size design) {
    prepare();
    int framebuffer = 0;
    // The window's framebuffer isn't 0 on every platform, so its name is asked for; `endTarget`
    // binds it again.
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &framebuffer);
    calls = 0;
    inFrame = true;
    startTarget({unsigned(framebuffer), w, h, design, {}, {}});
    glViewport(0, 0, w, h);
    // Before the clear, which a scissor would confine.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    glClearColor(0, 0, 0, 1);
    if (!isBlind) glClear(GL_COLOR_BUFFER_BIT); // a stencil clears its own bit
}

void endFrame() {
    flush();
    // After `flush`, because `unseen` looks at it: a blind frame would otherwise still draw its
    // last quads.
    inFrame = false;
    leaveTarget();
    lastCalls = calls;
}

void beginTarget(unsigned framebuffer, int w, int h) {
    prepare();
    flush();
    startTarget({framebuffer, w, h, {float(w), float(h)}, {}, {}});
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(0, 0, w, h);
    glDisable(GL_STENCIL_TEST);
}

void endTarget() {
    flush();
    leaveTarget();
    if (targets.empty()) return;
    const Target& before = targets.back();
    glBindFramebuffer(GL_FRAMEBUFFER, before.framebuffer);
    glViewport(0, 0, before.w, before.h);
    if (stencilDepth) glEnable(GL_STENCIL_TEST);
}

// --- spaces and clips ---

void push(const Affine& toParent, int opacity) {
    const Space& outer = spaces.back();
    spaces.push_back(
        {outer.at * toParent, opacity == 255 ? outer.opacity : outer.opacity * (opacity / 255.f)});
}

void pushOnPixels() {
    Space space = spaces.back();
    if (space.at.upright() && !targets.empty()) {
        const Target& t = targets.back();
        float x = float(t.w) / t.units.w, y = float(t.h) / t.units.h;
        // To the nearest pixel and back to units: with 1280 pixels for 1920 units, 100 lies at
        // pixel 66.67, goes to 67 and comes back as 100.5. Spaces that aren't upright stay as they
        // are.
        space.at.tx = std::round(space.at.tx * x) / x;
        space.at.ty = std::round(space.at.ty * y) / y;
    }
    spaces.push_back(space);
}

void pop() { spaces.pop_back(); }
float pixelsPerUnit() { return targets.empty() ? 1 : float(targets.back().h) / targets.back().units.h; }
const Affine& transform() { return spaces.back().at; }
float opacity() { return spaces.back().opacity; }
void matrix(float out[16]) { projection(out, spaces.back().at); }

static Box boxOf(const Rect& own) {
    Rect r = spaces.back().at.box(own);
    return {r.x, r.y, r.x + r.w, r.y + r.h};
}

void clip(const Rect& own) {
    Box box = boxOf(own), outer = clips.back();
    // Cut by the outer clip, so a nested one can't reach beyond it. Where the two don't meet the
    // sides cross, `Box::empty` is true and `gather` draws nothing.
    clips.push_back({std::max(box.left, outer.left), std::max(box.bottom, outer.bottom),
                     std::min(box.right, outer.right), std::min(box.top, outer.top)});
}

void unclip() { clips.pop_back(); }

bool seen(const Rect& own) {
    Box box = boxOf(own), clip = clips.back();
    return box.left < clip.right && clip.left < box.right && box.bottom < clip.top && clip.bottom < box.top;
}

// --- quads ---

static void shade(Vertex& p, float opacity, bool premultiply) {
    // For a premultiplied texture the colour takes on the alpha too: red 255 with alpha 200 at
    // opacity 0.5 becomes red 100, alpha 100. Otherwise the blend multiplies by alpha, and the
    // colour stays.
    float a = p.a * opacity;
    if (premultiply) {
        float k = a / 255;
        p.r = uint8_t(p.r * k + 0.5f);
        p.g = uint8_t(p.g * k + 0.5f);
        p.b = uint8_t(p.b * k + 0.5f);
    }
    p.a = uint8_t(a + 0.5f);
}

static bool white(const Vertex& p) { return (p.r & p.g & p.b & p.a) == 255; }

// A white picture drawn pixel for pixel needs no colour and no smoothing.
static bool isCopy(const Quad& q, Size texels) {
    static constexpr float near = 0.01f; // of a pixel
    const Target& target = targets.back();
    float kx = float(target.w) / target.units.w, ky = float(target.h) / target.units.h;
    float x = q.tl.x * kx, y = q.tl.y * ky;
    // Upright and flat, as many texels as pixels both ways, and the corner on a whole pixel. `v`
    // grows downwards while y grows upwards, hence the reversed difference in height.
    return q.tl.x == q.bl.x && q.tl.y == q.tr.y && q.tl.v == q.tr.v && q.tl.z == 0 &&
           std::abs((q.tr.u - q.tl.u) * texels.w - (q.tr.x * kx - x)) < near &&
           std::abs((q.bl.v - q.tl.v) * texels.h - (y - q.bl.y * ky)) < near &&
           std::abs(x - std::round(x)) < near && std::abs(y - std::round(y)) < near && white(q.tl) &&
           white(q.br);
}

static void use(const Look& next) {
    if (next != look) endBatch();
    look = next;
}

// Large copies are worth a draw call of their own; small ones go with whatever is drawn around them.
static void add(const Quad& quad, bool copy, const Box& box) {
    const float area = box.area();
    if (count == MostQuads) flush();
    // A copy of 300 by 200 (60000) after tinted quads starts a batch, and so does a tinted quad
    // after copies that cover as much. An icon of 40 by 40 stays with the others and is drawn like
    // them.
    if (copy != copies && std::max(copy ? area : 0, copies ? copied : 0) > WorthACall) endBatch();
    if (count == batched) {
        copies = copy;
        copied = 0;
    }
    copies = copies && copy;
    copied += area;
    reached.include(box);
    gathered[count++] = quad;
}

// Nothing shines through it, so what lies below needn't be read.
static void addOpaque(const Quad& quad, bool copy, const Box& box) {
    const Look around = look;
    Look alone = look;
    alone.blend = Replace;
    if (white(quad.tl)) alone.program = copyProgram;
    use(alone);
    add(quad, copy, box);
    use(around);
}

struct Source {
    unsigned texture;
    Size texels;
    bool premultiplied;
    const Texture::Ink* ink = nullptr;
    const Texture* picture = nullptr;
};

static void gather(const Source& source, const Quad* from, int n, Blend blend = {},
                   Program* program = nullptr) {
    const Space space = spaces.back();
    const Box clip = clips.back();
    if (targets.empty() || (space.opacity <= 0 && !program) || clip.empty()) return;
    // Asked before the next line replaces the default blend. Quads with another blend or program
    // don't count as hiding anything, nor do those of a stencil's shape.
    const bool hides = source.picture && blend == Blend{} && !program && !forced;
    if (blend == Blend{}) blend = {source.premultiplied ? 1u : GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA};
    const Affine& at = space.at;
    Look open{source.texture, forced ? forced : program ? program : plainProgram, blend, false, {}};
    Look shut = open;
    shut.cut = true;
    shut.clip = clip;
    // If the scissored look for this very clip is in force, it is kept: it takes nothing from
    // quads inside the clip and saves closing the batch.
    use(look == shut ? shut : open);

    for (const Quad* q = from; q < from + n; ++q) {
        Quad out = *q;
        if (source.ink && !cutToInk(out, *source.ink)) continue;
        Box box = Nowhere;
        for (Vertex* p : {&out.tl, &out.bl, &out.tr, &out.br}) {
            Point place = at({p->x, p->y});
            p->x = place.x;
            p->y = place.y;
            box.include({place.x, place.y, place.x, place.y});
        }
        if (!box.meets(clip)) continue;
        for (Vertex* p : {&out.tl, &out.bl, &out.tr, &out.br})
            if (p->a != 255 || space.opacity != 1) shade(*p, space.opacity, source.premultiplied);
        // Cutting the quad itself keeps it in the common look. One that `cutToBox` can't cut needs
        // the scissor, and the quads after it stay in that look.
        if (clips.size() > 1 && !box.inside(clip) && !cutToBox(out, clip)) use(shut);
        float area = box.area();
        bool copy = look.program == plainProgram && isCopy(out, source.texels);
        bool opaque = hides && area > WorthACall && Covers::isOpaque(out, *source.picture);
        opaque ? addOpaque(out, copy, box) : add(out, copy, box);
        // After `add`, which may flush and start numbering at 0 again, so the quad's number is
        // known only now.
        if (hides && area >= Covers::Worth) covers.add(count - 1, out, *source.picture);
    }
}

void quads(Texture* texture, const Quad* from, int n, Blend blend, Program* program) {
    if (texture && texture->glName())
        gather({texture->glName(), texture->texels(), texture->premultiplied(), texture->ink(), texture},
               from, n, blend, program);
}

static Source sheetSource(unsigned sheet) {
    return {sheet, {float(sheets::side()), float(sheets::side())}, true};
}

void quads(unsigned sheet, const Quad* from, int n) { gather(sheetSource(sheet), from, n); }

void fill(const Point corners[4], Color color) {
    if (targets.empty()) return; // no frame, no picture
    float white = sheets::white();
    // The sheet in use is preferred, so that coloured areas go into one batch with the letters
    // around them.
    unsigned sheet = look.texture && sheets::isSheet(look.texture) ? look.texture : sheets::anySheet();
    auto vertex = [&](Point p) {
        return Vertex{p.x, p.y, 0, color.r, color.g, color.b, color.a, white, white};
    };
    Quad quad{vertex(corners[0]), vertex(corners[1]), vertex(corners[2]), vertex(corners[3])};
    gather(sheetSource(sheet), &quad, 1);
}

void fill(const Rect& r, Color color) {
    Point corners[4] = {{r.x, r.y + r.h}, {r.x, r.y}, {r.x + r.w, r.y + r.h}, {r.x + r.w, r.y}};
    fill(corners, color);
}

// --- stencils: a bit for each level of nesting ---

static void testStencil() {
    // At depth 2 the bits are 3: a pixel passes where both shapes have set theirs.
    int bits = (1 << stencilDepth) - 1;
    stencilDepth ? glEnable(GL_STENCIL_TEST) : glDisable(GL_STENCIL_TEST);
    glStencilFunc(GL_EQUAL, bits, unsigned(bits));
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
}

void stencil(const std::function<void()>& shape, const std::function<void()>& content, float threshold,
             bool inverted) {
    // Levels 0 to 7 use the bits 1 to 128. A ninth has none left, so its content is drawn without
    // its own shape but still within the outer eight.
    if (stencilDepth == 8) return content();
    flush();
    int bit = 1 << stencilDepth;
    glDisable(GL_SCISSOR_TEST);
    glEnable(GL_STENCIL_TEST);
    // Clearing and writing touch this level's bit alone, so the outer shapes survive.
    glStencilMask(unsigned(bit));
    glClearStencil(inverted ? bit : 0);
    if (!unseen()) glClear(GL_STENCIL_BUFFER_BIT);
    // The test fails everywhere, so the shape paints no colour and GL_REPLACE writes instead: on a
    // cleared 0 it sets the bit, and when inverted it takes a set one away.
    glStencilFunc(GL_NEVER, inverted ? 0 : bit, unsigned(bit));
    glStencilOp(GL_REPLACE, GL_KEEP, GL_KEEP);
    forgetState();
    Program* outer = std::exchange(forced, shapeProgram);
    forced->setValue("u_threshold", threshold);
    shape();
    // The shape has to be sent while the writing test is still in force; the same goes for
    // `content` before the depth falls.
    flush();
    forced = outer;
    forgetState();
    ++stencilDepth;
    testStencil();
    content();
    flush();
    --stencilDepth;
    testStencil();
}

} // namespace canvas
} // namespace eng
