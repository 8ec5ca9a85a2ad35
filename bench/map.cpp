/*
 * Measures dragging the map of Europe and loading it. A full round of the drag is played first,
 * and after each frame the sprites on the screen are written down with their files and corners;
 * the peer later replays these records. For the loading, the peer only reads and inflates a packed
 * copy of the same scene. The highest number of draw calls seen in the recorded round is a second
 * condition for success, next to the result of the timed runs.
 */
#include "bench/Bench.h"
#include "bench/Peer.h"
#include "tests/map/MapRig.h"

#include <zlib.h>

#include <filesystem>

namespace {

constexpr int Steps = 100; // of the finger, there and back
constexpr int MostDrawCalls = 80;

// A picture as it lies on the screen, its corners in the order of a triangle strip.
struct Shown {
    std::string file;
    eng::Point corners[4];
};

std::vector<Shown> shownBy(CMap& map) {
    // Built on the first call and kept: the file name for each texture of the scene folder,
    // because a sprite knows its texture only. The search compares addresses, so sprites must
    // share the textures handed out here; a sprite whose texture is not found is left out.
    static const auto files = [] {
        std::map<const eng::Texture*, std::string> files;
        for (const auto& entry : std::filesystem::directory_iterator(eng::files::package() + "scene")) {
            const std::string name = entry.path().filename();
            files[eng::textures::get(name)] = name;
        }
        return files;
    }();
    const eng::Rect screen{0, 0, 1920, 1080};
    std::vector<Shown> all;
    auto add = [&](eng::Sprite* sprite) {
        const auto file = files.find(sprite->texture());
        if (!sprite->drawn() || file == files.end()) return;
        const eng::Quad quad = sprite->quad();
        const eng::Affine place = sprite->worldTransform();
        Shown shown{file->second, {}};
        // The box starts from the opposite edges of the screen. A sprite from x 2000 to 2100
        // therefore gets the box 1920 to 2100, which touches the screen's edge without covering
        // any of it.
        float left = 1920, right = 0, bottom = 1080, top = 0;
        int corner = 0;
        for (const eng::Vertex& v : {quad.tl, quad.bl, quad.tr, quad.br}) {
            const eng::Point p = shown.corners[corner++] = place({v.x, v.y});
            left = std::min(left, p.x), right = std::max(right, p.x);
            bottom = std::min(bottom, p.y), top = std::max(top, p.y);
        }
        if (screen.meets({left, bottom, right - left, top - bottom})) all.push_back(shown);
    };
    const auto& layers = *map.m_pRoot->m_pRenderChildren;
    // Layers are read from the last to the first, but the children of a batch from the first to
    // the last. The peer draws in the order of this list, so a later entry covers an earlier one.
    for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer) {
        if (auto* sprite = dynamic_cast<eng::Sprite*>(*layer)) add(sprite);
        auto* batch = dynamic_cast<eng::SpriteBatch*>(*layer);
        // The cast is unchecked: children of such a batch have to be sprites.
        if (batch && batch->m_pRenderChildren)
            for (eng::Node* child : *batch->m_pRenderChildren) add(static_cast<eng::Sprite*>(child));
    }
    return all;
}

} // namespace

int main() {
    MapRig rig;
    rig.rig.drawAll();
    CMap& map = rig.map();
    // The captured step lives on between calls. Steps 0 to 49 move by (12, 6) and steps 50 to 99
    // by (-12, -6), so a round adds up to no movement. Recording takes exactly one round, which
    // lets the measured frames begin at step 0 again.
    auto drag = [&map, step = 0]() mutable {
        const float way = step++ % Steps < Steps / 2 ? 12 : -12;
        map.ProcDragEvent(nullptr, {way, way / 2}, {}, false);
    };
    auto frame = [&] {
        drag();
        rig.rig.step();
        glFinish();
    };
    // The city must be in the list, as the result is used at once. A cell number is x + y * 600:
    // cell 120250 would be x 250, y 200.
    const _city& start = *std::ranges::find(map.m_listCities, "Berlin", &_city::name);
    map.MovotoTarget(start.cell % 600, start.cell / 600);
    map.setZoom(1);

    std::vector<std::vector<Shown>> frames;
    int drawCalls = 0;
    for (int i = 0; i < Steps; ++i) {
        frame();
        frames.push_back(shownBy(map));
        drawCalls = std::max(drawCalls, eng::canvas::drawCalls());
    }

    Peer peer;
    std::map<std::string, SDL_Texture*> pictures;
    for (const auto& shown : frames)
        for (const Shown& each : shown)
            if (!pictures.count(each.file)) pictures[each.file] = peer.picture(each.file);

    const std::string stored = std::filesystem::temp_directory_path() / "qv7_europe.z";
    std::string bytes;
    eng::files::read("europe.scn", bytes);
    {
        // compressBound gives the largest size the packed bytes can need; the resize below cuts
        // the buffer down to what compress really wrote.
        std::string packed(compressBound(bytes.size()), 0);
        uLongf length = packed.size();
        compress(reinterpret_cast<Bytef*>(packed.data()), &length,
                 reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
        packed.resize(length);
        eng::files::write(stored, packed);
    }

    int step = 0;
    int status = bench::run({
        {"a frame of dragging over Europe / SDL's renderer", 0.8, frame,
         [&] {
             peer.frame([&] {
                 for (const Shown& each : frames[step++ % Steps])
                     peer.quad(pictures[each.file], each.corners);
             });
         }},
        {"loading Europe / reading and inflating its bytes", 3, [&] { CMap().Load("europe.scn"); },
         [&] {
             std::string packed;
             eng::files::read(stored, packed);
             // The peer knows the unpacked size from the bytes read earlier, so the buffer fits
             // without any growing.
             std::string whole(bytes.size(), 0);
             uLongf length = whole.size();
             uncompress(reinterpret_cast<Bytef*>(whole.data()), &length,
                        reinterpret_cast<const Bytef*>(packed.data()), packed.size());
         }},
    });
    std::filesystem::remove(stored);
    std::printf("%-58s %10d %10s %7s %7d%s\n", "draw calls of such a frame", drawCalls, "", "", MostDrawCalls,
                drawCalls > MostDrawCalls ? "  MISSED" : "");
    // Either a failed run or too many draw calls makes the exit code 1.
    return status || drawCalls > MostDrawCalls;
}
