/*
 * Simulates and draws an emitter's grains from `draw` alone, so nothing ages while the node isn't
 * drawn. `init` reads the recipe from a plist; each `draw` then moves the living grains, removes
 * those whose life is over, lets `emit` add new ones and builds one quad for each that is left.
 * Grains are kept in the parent's space: the emitter's transform is applied once, at their birth.
 */
#include "engine/scene/Particles.h"

#include "engine/core/Plist.h"
#include "engine/gfx/canvas.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>
#include <random>

namespace eng {

struct Particles::Recipe {
    struct Value {
        float middle, spread;
    };
    Ptr<Texture> picture;
    Value life, speed, size;
    float rate, angle, spread, gravity, duration;
    size_t most;
    Rect from; // centre and half extent of where they begin
    Color color;
};
struct Particles::Grain {
    Point at, speed; // in the space of the emitter's parent
    float age, life, size;
};

Particles::Particles() = default;
Particles::~Particles() = default;

// Their own generator: the game's seeded numbers must not depend on what is drawn.
static float around(float middle, float spread) {
    static std::minstd_rand dice;
    return middle + spread * std::uniform_real_distribution<float>(-1, 1)(dice);
}

bool Particles::init(const std::string& file) {
    Plist list;
    if (!Plist::load(file, list)) return false;
    auto number = [&list](const char* key, float otherwise) { return float(list[key].number(otherwise)); };
    // Takes a list as middle and spread, or a plain number as the middle.
    auto value = [&list](const char* key) -> Recipe::Value {
        const Plist& v = list[key];
        return {float(v.size() ? v[0].number() : v.number()), float(v[1].number())};
    };
    auto byte = [&list](size_t i) { return uint8_t(std::clamp(list["color"][i].number(255), 0., 255.)); };
    const Plist& from = list["from"];
    recipe = std::make_unique<Recipe>(Recipe{
        textures::get(list["picture"].text()),
        value("life"),
        value("speed"),
        value("size"),
        number("rate", 10),
        number("angle", 90),
        number("spread", 0),
        number("gravity", 0),
        number("duration", -1),
        0,
        {float(from[0].number()), float(from[1].number()), float(from[2].number()), float(from[3].number())},
        {byte(0), byte(1), byte(2), byte(3)}});
    // Without a "max" the limit is what can be alive at once: rate 10 and a life of 2 with spread
    // 0.5 give 10 * 2.5 + 1 = 26.
    float longest = recipe->life.middle + recipe->life.spread;
    recipe->most = size_t(std::clamp(number("max", recipe->rate * longest + 1), 0.f, 10000.f));
    last = Stage::time();
    return true;
}

void Particles::stopEmission() { emitting = false; }

void Particles::restart() {
    grains.clear();
    running = owed = 0;
    emitting = true;
    last = Stage::time();
}

void Particles::emit(float dt) {
    const Recipe& r = *recipe;
    // The last step is cut to what is left of the duration: with 0.05 s to go, a step of 0.1 s
    // emits for 0.05 s. A negative duration sets no end.
    if (r.duration >= 0) dt = std::min(dt, r.duration - running);
    if (r.duration >= 0 && running >= r.duration) emitting = false;
    running += dt;
    owed += r.rate * dt;
    Affine place = parentTransform();
    float scale = std::hypot(place.a, place.b);
    // The fraction stays owed: at 25 a second a step of 0.1 s owes 2.5, which makes two grains and
    // carries 0.5 over. At the limit the debt is still counted down, so no burst follows when
    // there is room again.
    for (; owed >= 1; --owed) {
        if (grains.size() >= r.most) continue;
        float angle = around(r.angle, r.spread) * float(M_PI / 180),
              speed = around(r.speed.middle, r.speed.spread);
        Point start = place({around(r.from.x, r.from.w), around(r.from.y, r.from.h)});
        // The floor under life keeps `age / life` in `draw` from dividing by zero.
        grains.push_back({start, Point{std::cos(angle), std::sin(angle)} * (speed * scale), 0,
                          std::max(0.01f, around(r.life.middle, r.life.spread)),
                          around(r.size.middle, r.size.spread) * scale});
    }
}

void Particles::draw() {
    if (!recipe) return;
    double now = Stage::time();
    float dt =
        std::clamp(float(now - std::exchange(last, now)), 0.f, 0.1f); // hidden meanwhile: goes on from there
    for (Grain& g : grains) {
        g.age += dt;
        g.speed.y += recipe->gravity * dt;
        g.at = g.at + g.speed * dt;
    }
    // Has to come before the quads are built: with age below life the fade factor stays above 0
    // and the alpha fits its byte.
    std::erase_if(grains, [](const Grain& g) { return g.age >= g.life; });
    if (emitting) emit(dt);
    Texture* picture = recipe->picture;
    if (!picture || grains.empty()) return;

    quads.clear();
    Color c = recipe->color;
    float tall = picture->size().h / picture->size().w;
    for (const Grain& g : grains) {
        // With a colour alpha of 200, a grain at three quarters of its life gets 200 * 0.25 * 2 =
        // 100.
        uint8_t alpha =
            uint8_t(float(c.a) * std::min(1.f, (1 - g.age / g.life) * 2)); // fades in its second half
        float w = g.size / 2, h = w * tall;
        auto vertex = [&](float x, float y) {
            return Vertex{g.at.x + x * w,          g.at.y + y * h,         0, c.r, c.g, c.b, alpha,
                          picture->u((x + 1) / 2), picture->v((1 - y) / 2)};
        };
        quads.push_back({vertex(-1, 1), vertex(-1, -1), vertex(1, 1), vertex(1, -1)});
    }
    // The canvas is in this node's box; the inverse takes it back to the parent's space, where the
    // grains are.
    canvas::push(parentTransform().inverse());
    canvas::quads(picture, quads.data(), int(quads.size()));
    canvas::pop();
}

} // namespace eng
