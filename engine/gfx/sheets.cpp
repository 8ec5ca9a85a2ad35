/*
 * Packs small pictures into shared square textures. put() searches the sheets in order for a free
 * space, adds a sheet when none has one, and fills in a Place that write() and free() take later.
 * Each sheet lists its free rectangles, which take() splits and free() merges again. Sheets are
 * never removed, so the index in a Place stays good, even across renew(), which replaces the
 * textures but keeps the bookkeeping.
 */
#include "engine/gfx/sheets.h"

#include "engine/gfx/Texture.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <cstring>
#include <vector>

namespace eng::sheets {

constexpr int Largest = 640; // more gains nothing: whatever fills the screen is drawn alone
constexpr int WhiteSide = 4;

struct Space {
    int x, y, w, h;
};
struct Sheet {
    unsigned name = 0;
    int occupants = 0;
    std::vector<Space> spaces;
};

// Never destroyed, so other static objects can still give back places while the program ends.
// Adding a sheet may move the others in memory: keep an index across addSheet(), not a reference.
static std::vector<Sheet>& all = *new std::vector<Sheet>;

int side() {
    static const int length = std::min(4096, Texture::maxSize());
    return length;
}

unsigned glName(int sheet) { return all[sheet].name; }
// The middle of the white square, 2 pixels from its edges, so that smooth filtering meets nothing
// but white there.
float white() { return WhiteSide / 2.f / side(); }

bool isSheet(unsigned name) {
    return std::any_of(all.begin(), all.end(), [name](const Sheet& s) { return s.name == name; });
}

// The left WhiteSide columns stay out of the list over the full height, so no picture can cover
// the white square.
static void empty(Sheet& sheet) { sheet.spaces = {{WhiteSide, 0, side() - WhiteSide, side()}}; }

unsigned newTexture() {
    unsigned name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    for (unsigned filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (unsigned axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, axis, GL_CLAMP_TO_EDGE);
    return name;
}

static void create(Sheet& sheet) {
    sheet.name = newTexture();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, side(), side(), 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    uint8_t white[WhiteSide * WhiteSide * 4];
    memset(white, 255, sizeof white);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, WhiteSide, WhiteSide, GL_RGBA, GL_UNSIGNED_BYTE, white);
}

static void addSheet() {
    create(all.emplace_back());
    empty(all.back());
}

void renew() {
    for (Sheet& sheet : all) create(sheet);
}

unsigned anySheet() {
    if (all.empty()) addSheet();
    return all[0].name;
}

// Takes the space that fits most tightly and gives back what remains of it.
static bool take(Sheet& sheet, int w, int h, Space& taken) {
    // Waste is the shorter side left over: for 30 x 20, a space of 100 x 22 (2 left) beats one of
    // 40 x 40 (10 left).
    int best = -1, waste = INT32_MAX;
    for (size_t i = 0; i < sheet.spaces.size(); ++i) {
        const Space& s = sheet.spaces[i];
        if (s.w < w || s.h < h) continue;
        if (int left = std::min(s.w - w, s.h - h); left < waste) {
            waste = left;
            best = int(i);
        }
    }
    if (best < 0) return false;
    Space s = sheet.spaces[best];
    sheet.spaces.erase(sheet.spaces.begin() + best);
    // 30 x 20 out of 100 x 50 leaves 70 beside and 30 above, so right becomes 70 x 50 and above 30
    // x 30; the two never overlap.
    Space right{s.x + w, s.y, s.w - w, h}, above{s.x, s.y + h, s.w, s.h - h};
    if (s.w - w > s.h - h) { // the larger remainder keeps its full length
        right.h = s.h;
        above.w = w;
    }
    for (const Space& rest : {right, above})
        if (rest.w > 0 && rest.h > 0) sheet.spaces.push_back(rest);
    taken = {s.x, s.y, w, h};
    return true;
}

// Only neighbours that share a whole side merge, since the result must be a rectangle again. When
// false, a is unchanged.
static bool join(Space& a, const Space& b) {
    if (a.x == b.x && a.w == b.w && (a.y + a.h == b.y || b.y + b.h == a.y)) {
        a = {a.x, std::min(a.y, b.y), a.w, a.h + b.h};
        return true;
    }
    if (a.y == b.y && a.h == b.h && (a.x + a.w == b.x || b.x + b.w == a.x)) {
        a = {std::min(a.x, b.x), a.y, a.w + b.w, a.h};
        return true;
    }
    return false;
}

bool put(const uint8_t* rgba, int w, int h, Place& place) {
    if (w <= 0 || h <= 0 || w > Largest || h > Largest) return false;
    int wide = w + 2, high = h + 2; // its edge stands twice, so that no neighbour shines in
    Space taken;
    size_t i = 0;
    while (i < all.size() && !take(all[i], wide, high, taken)) ++i;
    if (i == all.size()) {
        addSheet();
        take(all[i], wide, high, taken);
    }
    ++all[i].occupants;
    // The place names the picture without its doubled edge; write() and free() add that pixel on
    // each side again.
    place = {int(i), taken.x + 1, taken.y + 1, w, h};
    write(rgba, place);
    return true;
}

void write(const uint8_t* rgba, const Place& place) {
    const int w = place.w, h = place.h, wide = w + 2, high = h + 2;
    std::vector<uint32_t> pixels(size_t(wide) * high);
    for (int y = 0; y < high; ++y) {
        uint32_t* row = &pixels[size_t(y) * wide];
        // For h = 2 the four rows copy picture rows 0, 0, 1 and 1.
        memcpy(row + 1, rgba + size_t(std::clamp(y - 1, 0, h - 1)) * w * 4, size_t(w) * 4);
        row[0] = row[1];
        row[wide - 1] = row[wide - 2];
    }
    glBindTexture(GL_TEXTURE_2D, all[place.sheet].name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    glTexSubImage2D(GL_TEXTURE_2D, 0, place.x - 1, place.y - 1, wide, high, GL_RGBA, GL_UNSIGNED_BYTE,
                    pixels.data());
}

void free(const Place& place) {
    Sheet& sheet = all[place.sheet];
    // The last one to leave resets the sheet to a single space, which also undoes splits that
    // join() could not mend.
    if (--sheet.occupants == 0) return empty(sheet);
    Space space{place.x - 1, place.y - 1, place.w + 2, place.h + 2};
    for (size_t i = 0; i < sheet.spaces.size(); ++i)
        if (join(space, sheet.spaces[i])) {
            sheet.spaces.erase(sheet.spaces.begin() + i);
            // The loop's ++i wraps this to 0, so the search starts over with the grown space.
            i = size_t(-1); // the larger one may meet others
        }
    sheet.spaces.push_back(space);
}

} // namespace eng::sheets
