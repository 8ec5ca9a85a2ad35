#include "engine/gfx/canvas.h"

#include "engine/gfx/Program.h"
#include "engine/gfx/Texture.h"
#include "engine/gfx/sheets.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <cmath>
#include <cstring>

namespace eng {

const Blend Blend::Add{GL_ONE, GL_ONE};

namespace canvas {

constexpr size_t MostQuads = 16384; // what 16-bit indices reach

struct Space {
    Affine at;
    float opacity = 1;
};
struct Box {
    float left, bottom, right, top;
    bool operator==(const Box&) const = default;
};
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
    Box clip{};
    bool operator==(const Look&) const = default;
};

static std::vector<Target>& targets = *new std::vector<Target>;
static std::vector<Space>& spaces = *new std::vector<Space>{{}};
static std::vector<Box>& clips = *new std::vector<Box>{{0, 0, 1920, 1080}};
static Look look;
static std::vector<Quad>& gathered = *new std::vector<Quad>(MostQuads);
static size_t count = 0;
static int calls = 0, lastCalls = 0;
static bool stateKnown = false;
static Look sent; // as OpenGL has it
static unsigned vertexBuffer = 0, indexBuffer = 0;
static Program *plainProgram = nullptr, *shapeProgram = nullptr;
static Program* forced = nullptr; // while the shape of a stencil is drawn
static int stencilDepth = 0;

// --- sending ---

static void prepare() {
    if (vertexBuffer) return;
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    std::vector<uint16_t> indices;
    for (size_t first = 0; first < MostQuads * 4; first += 4)
        for (int corner : {0, 1, 2, 1, 3, 2}) indices.push_back(uint16_t(first + corner));
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, long(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
    plainProgram = Program::make(Program::stdVertex(), Program::stdFragment());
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
    for (Program* program : {plainProgram, shapeProgram})
        if (program) program->hold();
}

static void projection(float m[16], const Affine& at) {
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
    int left = int(std::lround(now.clip.left * x)), bottom = int(std::lround(now.clip.bottom * y));
    glEnable(GL_SCISSOR_TEST);
    glScissor(left, bottom, std::max(0, int(std::lround(now.clip.right * x)) - left),
              std::max(0, int(std::lround(now.clip.top * y)) - bottom));
}

static void sendState() {
    if (!stateKnown) {
        glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        for (unsigned i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
        auto at = [](size_t offset) { return reinterpret_cast<void*>(offset); };
        glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Vertex), at(0));
        glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), at(12));
        glVertexAttribPointer(2, 2, GL_FLOAT, false, sizeof(Vertex), at(16));
        glActiveTexture(GL_TEXTURE0);
        glEnable(GL_BLEND);
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_CULL_FACE);
    }
    if (!stateKnown || sent.program != look.program) {
        float m[16];
        projection(m, {});
        look.program->setMatrix(m);
    }
    if (!stateKnown || sent.texture != look.texture) glBindTexture(GL_TEXTURE_2D, look.texture);
    if (!stateKnown || sent.blend != look.blend) glBlendFunc(look.blend.source, look.blend.target);
    if (!stateKnown || sent.cut != look.cut || (look.cut && sent.clip != look.clip)) scissor(look);
    sent = look;
    stateKnown = true;
}

static void flush() {
    if (!count) return;
    sendState();
    glBufferData(GL_ARRAY_BUFFER, long(count * sizeof(Quad)), gathered.data(), GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, int(count * 6), GL_UNSIGNED_SHORT, nullptr);
    count = 0;
    ++calls;
}

void raw() {
    flush();
    stateKnown = false;
}

void countDraw() { ++calls; }
int drawCalls() { return lastCalls; }

// --- frames and targets ---

static void startTarget(Target target) {
    spaces.swap(target.spaces);
    clips.swap(target.clips);
    targets.push_back(std::move(target)); // keeps what was there before
    Size units = targets.back().units;
    spaces = {{}};
    clips = {{0, 0, units.w, units.h}};
    stateKnown = false;
}

static void leaveTarget() {
    spaces.swap(targets.back().spaces);
    clips.swap(targets.back().clips);
    targets.pop_back();
    stateKnown = false;
}

void beginFrame(int w, int h, Size design) {
    prepare();
    int framebuffer = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &framebuffer);
    calls = 0;
    startTarget({unsigned(framebuffer), w, h, design, {}, {}});
    glViewport(0, 0, w, h);
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    glClearColor(0, 0, 0, 1);
    glStencilMask(0xff);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void endFrame() {
    flush();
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
    clips.push_back({std::max(box.left, outer.left), std::max(box.bottom, outer.bottom),
                     std::min(box.right, outer.right), std::min(box.top, outer.top)});
}

void unclip() { clips.pop_back(); }

bool seen(const Rect& own) {
    Box box = boxOf(own), clip = clips.back();
    return box.left < clip.right && clip.left < box.right && box.bottom < clip.top && clip.bottom < box.top;
}

// --- quads ---

// Cuts an upright quad as a scissor would; false when it isn't one.
static bool cut(Quad& q, const Box& clip) {
    if (q.tl.x != q.bl.x || q.tr.x != q.br.x || q.tl.y != q.tr.y || q.bl.y != q.br.y || q.tl.u != q.bl.u ||
        q.tr.u != q.br.u || q.tl.v != q.tr.v || q.bl.v != q.br.v || q.tl.z != 0)
        return false;
    float left = q.tl.x, top = q.tl.y, u = q.tl.u, v = q.tl.v;
    float du = (q.tr.u - u) / (q.tr.x - left), dv = (q.bl.v - v) / (q.bl.y - top);
    for (Vertex* p : {&q.tl, &q.bl, &q.tr, &q.br}) {
        p->x = std::clamp(p->x, clip.left, clip.right);
        p->y = std::clamp(p->y, clip.bottom, clip.top);
        p->u = u + (p->x - left) * du;
        p->v = v + (p->y - top) * dv;
    }
    return true;
}

static void shade(Vertex& p, float opacity, bool premultiply) {
    float a = p.a * opacity;
    if (premultiply) {
        float k = a / 255;
        p.r = uint8_t(p.r * k + 0.5f);
        p.g = uint8_t(p.g * k + 0.5f);
        p.b = uint8_t(p.b * k + 0.5f);
    }
    p.a = uint8_t(a + 0.5f);
}

static void use(const Look& next) {
    if (count == MostQuads || next != look) flush();
    look = next;
}

// Leaves out the clear borders of the picture; false when nothing remains.
static bool trim(Quad& q, const Texture::Ink& ink) {
    float wide = q.tr.u - q.tl.u, high = q.bl.v - q.tl.v;
    if (wide == 0 || high == 0 || q.tl.u != q.bl.u || q.tl.v != q.tr.v) return true;
    auto [x0, x1] = std::minmax({(ink.left - q.tl.u) / wide, (ink.right - q.tl.u) / wide});
    auto [y0, y1] = std::minmax({(ink.top - q.tl.v) / high, (ink.bottom - q.tl.v) / high});
    float left = std::max(x0, 0.f), right = std::min(x1, 1.f), top = std::max(y0, 0.f),
          bottom = std::min(y1, 1.f);
    if (left >= right || top >= bottom) return false;
    const Quad all = q;
    auto place = [&all, wide, high](Vertex& v, float x, float y) {
        auto between = [](float a, float b, float k) { return a + (b - a) * k; };
        auto within = [&](auto of) {
            return between(between(of(all.tl), of(all.tr), x), between(of(all.bl), of(all.br), x), y);
        };
        float far = within([](const Vertex& p) { return 1 + p.z; });
        v.x = within([](const Vertex& p) { return p.x * (1 + p.z); }) / far;
        v.y = within([](const Vertex& p) { return p.y * (1 + p.z); }) / far;
        v.z = far - 1;
        v.u = all.tl.u + wide * x;
        v.v = all.tl.v + high * y;
    };
    place(q.tl, left, top);
    place(q.bl, left, bottom);
    place(q.tr, right, top);
    place(q.br, right, bottom);
    return true;
}

static void gather(unsigned texture, const Texture::Ink* ink, bool premultiplied, const Quad* from, int n,
                   Blend blend, Program* program) {
    const Space space = spaces.back();
    const Box clip = clips.back();
    if ((space.opacity <= 0 && !program) || clip.left >= clip.right || clip.bottom >= clip.top) return;
    if (blend == Blend{}) blend = {premultiplied ? 1u : GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA};
    const Affine& at = space.at;
    Look open{texture, forced ? forced : program ? program : plainProgram, blend, false, {}};
    Look shut = open;
    shut.cut = true;
    shut.clip = clip;
    use(look == shut ? shut : open);

    for (const Quad* q = from; q < from + n; ++q) {
        if (count == MostQuads) flush();
        Quad& out = gathered[count];
        out = *q;
        if (ink && !trim(out, *ink)) continue;
        Box box{INFINITY, INFINITY, -INFINITY, -INFINITY};
        for (Vertex* p : {&out.tl, &out.bl, &out.tr, &out.br}) {
            float x = at.a * p->x + at.c * p->y + at.tx, y = at.b * p->x + at.d * p->y + at.ty;
            p->x = x;
            p->y = y;
            box = {std::min(box.left, x), std::min(box.bottom, y), std::max(box.right, x),
                   std::max(box.top, y)};
        }
        if (!(box.left < clip.right && clip.left < box.right && box.bottom < clip.top &&
              clip.bottom < box.top))
            continue;
        for (Vertex* p : {&out.tl, &out.bl, &out.tr, &out.br})
            if (p->a != 255 || space.opacity != 1) shade(*p, space.opacity, premultiplied);
        bool inside = box.left >= clip.left && box.right <= clip.right && box.bottom >= clip.bottom &&
                      box.top <= clip.top;
        if (!inside && clips.size() > 1 && !cut(out, clip) && !look.cut) {
            Quad keep = out;
            use(shut);
            gathered[count] = keep;
        }
        ++count;
    }
}

void quads(Texture* texture, const Quad* from, int n, Blend blend, Program* program) {
    if (texture && texture->glName())
        gather(texture->glName(), texture->ink(), texture->premultiplied(), from, n, blend, program);
}

void quads(unsigned texture, const Quad* from, int n) {
    gather(texture, nullptr, true, from, n, {}, nullptr);
}

void fill(const Point corners[4], Color color) {
    float white = sheets::white();
    unsigned sheet = look.texture && sheets::isSheet(look.texture) ? look.texture : sheets::anySheet();
    auto vertex = [&](Point p) {
        return Vertex{p.x, p.y, 0, color.r, color.g, color.b, color.a, white, white};
    };
    Quad quad{vertex(corners[0]), vertex(corners[1]), vertex(corners[2]), vertex(corners[3])};
    gather(sheet, nullptr, true, &quad, 1, {}, nullptr);
}

void fill(const Rect& r, Color color) {
    Point corners[4] = {{r.x, r.y + r.h}, {r.x, r.y}, {r.x + r.w, r.y + r.h}, {r.x + r.w, r.y}};
    fill(corners, color);
}

// --- stencils: a bit for each level of nesting ---

static void testStencil() {
    int bits = (1 << stencilDepth) - 1;
    stencilDepth ? glEnable(GL_STENCIL_TEST) : glDisable(GL_STENCIL_TEST);
    glStencilFunc(GL_EQUAL, bits, unsigned(bits));
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
}

void stencil(const std::function<void()>& shape, const std::function<void()>& content, float threshold,
             bool inverted) {
    if (stencilDepth == 8) return content();
    flush();
    int bit = 1 << stencilDepth;
    glDisable(GL_SCISSOR_TEST);
    glEnable(GL_STENCIL_TEST);
    glStencilMask(unsigned(bit));
    glClearStencil(inverted ? bit : 0);
    glClear(GL_STENCIL_BUFFER_BIT);
    glStencilFunc(GL_NEVER, inverted ? 0 : bit, unsigned(bit));
    glStencilOp(GL_REPLACE, GL_KEEP, GL_KEEP);
    stateKnown = false;
    Program* outer = std::exchange(forced, shapeProgram);
    forced->setValue("u_threshold", threshold);
    shape();
    flush();
    forced = outer;
    stateKnown = false;
    ++stencilDepth;
    testStencil();
    content();
    flush();
    --stencilDepth;
    testStencil();
}

} // namespace canvas
} // namespace eng
