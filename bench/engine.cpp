/*
 * Draws three scenes with the engine and with a peer: moving specks, a city that stands still and
 * a map being dragged. The scenes and textures are made once, before the measuring. Both sides
 * take their positions from the same small functions, so they draw the same pictures in the same
 * places. In the moving scenes the engine's side advances the shared frame counter and the peer's
 * side only reads it, so the peer repeats the positions of the engine's latest frame.
 */
#include "bench/Bench.h"
#include "bench/Peer.h"

#include "engine/engine.h"
#include "engine/host/Rig.h"
#include "support/folders.h"

using namespace eng;

namespace {

constexpr int Specks = 50000, Places = 4000, Buildings = 60, Side = 24;

// Runs the given scene for one step of its own rig and waits for OpenGL to finish, so that the
// drawing falls within the measured time.
struct Field : App {
    Rig rig{this};
    Field() { rig.drawAll(); }
    bool launched() override { return true; }
    void frame(Scene* scene) {
        Stage::run(scene);
        rig.step();
        glFinish();
    }
};

Rect speck(int i, int frame) {
    // Speck 100 in frame 2 lies at x (3700 + 6) % 1918 = 1788 and y (9100 + 2) % 1078 = 478. The
    // remainders stop at 1917 and 1077, so a speck of 2 by 2 stays within 1920 by 1080.
    return {float((i * 37 + frame * 3) % 1918), float((i * 91 + frame) % 1078), 2, 2};
}
// Places stand 24 apart but are 80 wide, and rows are 21 apart but 40 high, so neighbours overlap
// and blending has real work. The 4000 places fill 50 rows, the last at y 49 * 21 = 1029.
Rect place(int i) { return {float(i % 80 * 24), float(i / 80 * 21), 80, 40}; }
Rect building(int i) { return {float(i % 10 * 180), float(i / 10 * 150), 240, 240}; }
// The corner of a map cell's picture, far cells first.
Point cell(int i, int frame) {
    // Cell 0 is x 0, y 23 and the last one x 23, y 0. In frame 0 cell 0 lies at -23 * 212 + 960 =
    // -3916 and 23 * 108 - 1300 = 1184. The drag moves everything right by one for 99 frames and
    // then jumps back.
    int x = i % Side, y = Side - 1 - i / Side;
    return {float((x - y) * 212 + 960 + frame % 100), float((x + y) * 108 - 1300)};
}

Sprite* put(Scene* scene, const std::string& file, Rect r) {
    auto* sprite = make<Sprite>(file);
    sprite->setAnchor({0, 0});
    sprite->setPos({r.x, r.y});
    sprite->setSize({r.w, r.h});
    scene->addChild(sprite);
    return sprite;
}

} // namespace

int main() {
    files::setPackage(packageFolder());
    const std::string speckFile = "ui_kit/dark.png", placeFile = "background/web_military.png";
    std::vector<std::string> buildingFiles, tileFiles;
    for (int i = 0; i < 18; ++i) buildingFiles.push_back("building/" + std::to_string(101 + i) + "-10.png");
    for (int i = 0; i < 18; ++i) tileFiles.push_back("scene/tile_0_" + std::to_string(i) + ".png");

    Field field;
    int frame = 0;
    Ptr<Scene> specks = make<Scene>(), city = make<Scene>(), map = make<Scene>();
    std::vector<Sprite*> moving, cells;
    for (int i = 0; i < Specks; ++i) moving.push_back(put(specks, speckFile, speck(i, 0)));
    for (int i = 0; i < Places; ++i) put(city, placeFile, place(i));
    for (int i = 0; i < Buildings; ++i) put(city, buildingFiles[i % 18], building(i));
    for (int i = 0; i < Side * Side; ++i) {
        // 7 and 18 share no factor, so 18 cells in a row get 18 different pictures and the texture
        // changes from cell to cell. The peer must use the same formula to draw the same map.
        cells.push_back(make<Sprite>(tileFiles[i * 7 % 18]));
        cells.back()->m_bPerspective = true;
        cells.back()->setAnchor({0, 0});
        map->addRenderChild(cells.back(), 0, true);
    }

    Peer peer; // from here on its OpenGL is the current one between the frames
    SDL_Texture *peerSpeck = peer.picture(speckFile), *peerPlace = peer.picture(placeFile);
    std::vector<SDL_Texture*> peerBuildings, peerTiles;
    for (const std::string& file : buildingFiles) peerBuildings.push_back(peer.picture(file));
    for (const std::string& file : tileFiles) peerTiles.push_back(peer.picture(file));

    return bench::run({
        {"50,000 moving specks / SDL's renderer", 0.7,
         [&] {
             ++frame;
             for (int i = 0; i < Specks; ++i) {
                 Rect r = speck(i, frame);
                 moving[i]->setPos({r.x, r.y});
             }
             field.frame(specks);
         },
         [&] {
             peer.frame([&] {
                 for (int i = 0; i < Specks; ++i) peer.copy(peerSpeck, speck(i, frame));
             });
         }},
        {"a city of 60 buildings and its places / SDL's renderer", 0.8, [&] { field.frame(city); },
         [&] {
             peer.frame([&] {
                 // Places come before buildings, as they were added to the engine's scene, so that
                 // the buildings cover them here too.
                 for (int i = 0; i < Places; ++i) peer.copy(peerPlace, place(i));
                 for (int i = 0; i < Buildings; ++i) peer.copy(peerBuildings[i % 18], building(i));
             });
         }},
        {"dragging 576 cells of the map / SDL's renderer", 0.8,
         [&] {
             ++frame;
             for (int i = 0; i < Side * Side; ++i) cells[i]->setPos(cell(i, frame));
             field.frame(map);
         },
         [&] {
             peer.frame([&] {
                 for (int i = Side * Side; i-- > 0;) { // the last render child is drawn first
                     Point at = cell(i, frame), corners[4];
                     // Gives the corners in strip order: (0, 324), (0, 0), (424, 324), (424, 0)
                     // from the cell's corner. Each is projected by itself, since perspective
                     // turns the rectangle into a general four-sided shape.
                     for (int c = 0; c < 4; ++c)
                         corners[c] = Sprite::project(at + Point{c / 2 * 424.f, c % 2 ? 0.f : 324.f});
                     peer.quad(peerTiles[i * 7 % 18], corners);
                 }
             });
         }},
    });
}
