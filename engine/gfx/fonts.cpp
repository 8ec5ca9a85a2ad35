/*
 * Turns text into placed glyphs and draws them. `layout` takes each paragraph through `runsOf`,
 * which chooses font, direction and script and lets HarfBuzz shape the runs, then breaks it into
 * lines and aligns them. `draw` has FreeType paint each glyph once for its font and pixel size,
 * keeps it in a sheet that texts share, and stores the finished quads in the Layout until colour,
 * sharpness or `age` changes. `drawInto` writes into plain pixels, without sheets. Fonts go by
 * their number in `faces`, which stays the same once given.
 */
#include "engine/gfx/fonts.h"

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/gfx/canvas.h"
#include "engine/gfx/sheets.h"

#include <algorithm>
#include <cmath>
#include <fribidi.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ot.h>
#include <hb.h>
#include <unordered_map>

namespace eng::fonts {

struct Face {
    std::string bytes; // both libraries read on in them
    hb_font_t* shape = nullptr;
    FT_Face draw = nullptr;
    float ascent = 0, descent = 0; // for size 1
};
struct Letter { // a glyph in a sheet
    sheets::Place place;
    int left = 0, top = 0; // from its origin to the upper left pixel
};

static std::vector<Face>& faces = *new std::vector<Face>;
static std::unordered_map<std::string, int>& byFile = *new std::unordered_map<std::string, int>;
static std::unordered_map<std::string, std::string>& added =
    *new std::unordered_map<std::string, std::string>;
static std::unordered_map<uint64_t, Letter>& letters = *new std::unordered_map<uint64_t, Letter>;
static unsigned age = 1; // of what `letters` holds
constexpr size_t MostLetters = 6000;

// --- faces ---

static int face(const std::string& file) {
    auto [it, fresh] = byFile.try_emplace(file, -1);
    if (!fresh) return it->second;
    static FT_Library library = [] {
        FT_Library l = nullptr;
        FT_Init_FreeType(&l);
        return l;
    }();
    Face& face = faces.emplace_back();
    bool good = files::read(file, face.bytes) &&
                FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(face.bytes.data()),
                                   long(face.bytes.size()), 0, &face.draw) == 0 &&
                FT_IS_SCALABLE(face.draw);
    if (!good) {
        logLine("%s: not a font", file.c_str());
        faces.pop_back();
        return -1;
    }
    hb_blob_t* blob = hb_blob_create(face.bytes.data(), unsigned(face.bytes.size()), HB_MEMORY_MODE_READONLY,
                                     nullptr, nullptr);
    hb_face_t* shape = hb_face_create(blob, 0);
    face.shape = hb_font_create(shape);
    hb_face_destroy(shape);
    hb_blob_destroy(blob);
    // FreeType counts a descender below the ground line as negative; with 1000 units to the em,
    // 800 and -200 become 0.8 and 0.2.
    float em = face.draw->units_per_EM;
    face.ascent = face.draw->ascender / em;
    face.descent = -face.draw->descender / em;
    return it->second = int(faces.size()) - 1;
}

// Has to come before the name is first used, since `chain` keeps the list it works out then.
void add(const std::string& name, const std::string& file) { added[name] = file; }

// The fonts to try, best first: the named one, then the three common ones. Files that fail and
// fonts already in the list are left out.
static std::vector<int> chainOf(const std::string& name) {
    std::vector<int> chain;
    auto use = [&chain](const std::string& file) {
        int f = face(file);
        if (f >= 0 && std::find(chain.begin(), chain.end(), f) == chain.end()) chain.push_back(f);
    };
    if (auto it = added.find(name); it != added.end())
        use(it->second);
    else if (!name.empty())
        for (const char* kind : {".ttf", ".otf"})
            if (std::string file = "fonts/" + name + kind; files::exists(file)) use(file);
    for (const char* file : {"fonts/text.ttf", "fonts/signs.ttf", "fonts/han.ttf"}) use(file);
    return chain;
}

static const std::vector<int>& chain(const std::string& name) {
    static std::unordered_map<std::string, std::vector<int>>& known =
        *new std::unordered_map<std::string, std::vector<int>>;
    auto it = known.find(name);
    return it != known.end() ? it->second : known[name] = chainOf(name);
}

// --- characters ---

// The length of the character at `at`, or 0 when none stands there whole.
static int characterAt(const std::string& s, size_t at, uint32_t& c) {
    // Past the end this gives 0, which is no continuation byte, so a character cut off by the end
    // counts as broken.
    auto byte = [&s](size_t i) { return i < s.size() ? uint8_t(s[i]) : 0; };
    uint8_t first = byte(at);
    if (first < 0x80) return c = first, 1;
    int length = first >= 0xf0 && first < 0xf5   ? 4
                 : first >= 0xe0 && first < 0xf0 ? 3
                 : first >= 0xc2 && first < 0xe0 ? 2
                                                 : 0;
    if (!length) return 0;
    // Keeps the first byte's payload bits: 0x1f, 0x0f or 0x07 for lengths 2 to 4. E2 82 AC goes
    // 0x02, 0x82, 0x20AC.
    c = first & (0x7f >> length);
    for (int i = 1; i < length; ++i) {
        uint8_t next = byte(at + i);
        if ((next & 0xc0) != 0x80) return 0;
        c = c << 6 | (next & 0x3f);
    }
    static constexpr uint32_t least[] = {0, 0, 0x80, 0x800, 0x10000};
    return c < least[length] || (c >= 0xd800 && c < 0xe000) || c > 0x10ffff ? 0 : length;
}

static std::vector<uint32_t> characters(const std::string& s) {
    std::vector<uint32_t> out;
    uint32_t c;
    for (size_t i = 0; i < s.size();) {
        int length = characterAt(s, i, c);
        if (length) out.push_back(c);
        // A broken byte is skipped alone, so reading picks up at the next one: E2 41 still gives
        // the letter A.
        i += size_t(std::max(length, 1));
    }
    return out;
}

std::string clean(const std::string& s) {
    std::string out;
    uint32_t c;
    for (size_t i = 0; i < s.size();) {
        int length = characterAt(s, i, c);
        out.append(s, i, size_t(length));
        i += size_t(std::max(length, 1));
    }
    return out;
}

static bool isSpace(uint32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }
// Scripts without spaces between words.
static bool isHan(uint32_t c) {
    return (c >= 0x2e80 && c < 0xa4d0) || (c >= 0xac00 && c < 0xd7b0) || (c >= 0xf900 && c < 0xfb00) ||
           (c >= 0xff00 && c < 0xff61) || c >= 0x20000;
}
static bool closes(uint32_t c) { // may not begin a line
    static const std::u32string signs = U",.!?:;)]}%»”’、。，．！？：；）］｝》」』】〉";
    return signs.find(char32_t(c)) != signs.npos;
}

// --- shaping ---

struct Shaped {
    // `character` is the number of the first character the glyph stands for. Several glyphs can
    // share one, and a ligature has one for all its letters.
    unsigned index, character;
    Point shift;
    float advance;
};
struct Run {
    int font, level;
    hb_script_t script;
    size_t begin, end;          // characters
    std::vector<Shaped> glyphs; // from left to right
};

static void shape(Run& run, const std::vector<uint32_t>& text, float size) {
    static hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_reset(buffer);
    // The whole paragraph is handed over with the run's part marked: HarfBuzz then sees the
    // neighbours, which joined scripts need at the edges, and its clusters count from the
    // paragraph's start, as `widths` and `lineOf` expect.
    hb_buffer_add_utf32(buffer, text.data(), int(text.size()), unsigned(run.begin), int(run.end - run.begin));
    hb_buffer_set_direction(buffer, run.level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_script(buffer, run.script);
    hb_buffer_set_language(buffer, hb_language_get_default());
    const Face& face = faces[run.font];
    hb_shape(face.shape, buffer, nullptr, 0);
    unsigned count = 0;
    const hb_glyph_info_t* info = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* at = hb_buffer_get_glyph_positions(buffer, nullptr);
    // A new HarfBuzz font measures in the font's own units, so this is the step to `size`.
    float k = size / float(face.draw->units_per_EM);
    for (unsigned i = 0; i < count; ++i)
        run.glyphs.push_back({info[i].codepoint,
                              info[i].cluster,
                              {at[i].x_offset * k, at[i].y_offset * k},
                              at[i].x_advance * k});
}

// One paragraph's characters in runs of one font, direction and script.
static std::vector<Run> runsOf(const std::vector<uint32_t>& text, const std::vector<int>& fonts, float size) {
    std::vector<FriBidiCharType> kinds(text.size());
    std::vector<FriBidiLevel> levels(text.size());
    // Direction follows from the paragraph's first strong character. If the levels can't be worked
    // out, all goes from left to right.
    FriBidiParType base = FRIBIDI_PAR_ON;
    fribidi_get_bidi_types(text.data(), int(text.size()), kinds.data());
    if (!fribidi_get_par_embedding_levels_ex(kinds.data(), nullptr, int(text.size()), &base, levels.data()))
        std::fill(levels.begin(), levels.end(), 0);

    std::vector<Run> runs;
    for (size_t i = 0; i < text.size(); ++i) {
        hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), text[i]);
        bool follows = script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED;
        auto has = [&](int font) {
            unsigned glyph;
            return hb_font_get_nominal_glyph(faces[font].shape, text[i], &glyph) != 0;
        };
        Run* last = runs.empty() ? nullptr : &runs.back();
        int font = fonts[0];
        // Combining marks stay in the font of what they sit on; spaces and signs stay if that font
        // has them, which keeps runs long. Otherwise the first font in the chain that has the
        // character is taken, or the chain's first if none has.
        if (last && (script == HB_SCRIPT_INHERITED || (follows && has(last->font))))
            font = last->font;
        else if (auto it = std::find_if(fonts.begin(), fonts.end(), has); it != fonts.end())
            font = *it;
        if (last && last->font == font && last->level == levels[i] &&
            (follows || last->script == script || last->script == HB_SCRIPT_COMMON)) {
            // A run that began with signs takes the first real script it meets: in "(abc" the
            // bracket opens it and the a makes it Latin.
            if (!follows) last->script = script;
            last->end = i + 1;
        } else {
            runs.push_back({font, levels[i], script, i, i + 1, {}});
        }
    }
    for (Run& run : runs) shape(run, text, size);
    return runs;
}

// --- lines ---

struct Line {
    std::vector<Layout::Glyph> glyphs; // from the line's left end on its ground line
    float width = 0;
};

static Line lineOf(const std::vector<Run>& runs, size_t begin, size_t end) {
    std::vector<const Run*> order;
    for (auto run = std::ranges::upper_bound(runs, begin, {}, &Run::end);
         run != runs.end() && run->begin < end; ++run)
        order.push_back(&*run);
    int highest = 0;
    for (const Run* run : order) highest = std::max(highest, run->level);
    for (int level = highest; level > 0; --level) // turn round what runs from right to left, innermost first
        for (size_t i = 0; i < order.size(); ++i) {
            size_t first = i;
            while (i < order.size() && order[i]->level >= level) ++i;
            std::reverse(order.begin() + first, order.begin() + i);
        }
    Line line;
    for (const Run* run : order) {
        const bool falls = run->level % 2; // its characters' numbers, from left to right
        const auto waits = [=](const Shaped& g) { return falls ? g.character >= end : g.character < begin; };
        const auto belongs = [=](const Shaped& g) { return g.character >= begin && g.character < end; };
        // Character numbers rise along a run, or fall in one from right to left, so `waits` holds
        // for a first stretch of its glyphs and the line's part can be found by halving.
        for (auto g = std::ranges::partition_point(run->glyphs, waits); g != run->glyphs.end() && belongs(*g);
             ++g) {
            line.glyphs.push_back({run->font, g->index, {line.width + g->shift.x, g->shift.y}});
            line.width += g->advance;
        }
    }
    return line;
}

// Where the line that starts at `begin` ends, at most `width` wide.
static size_t breakAt(const std::vector<uint32_t>& text, const std::vector<float>& widths, size_t begin,
                      float width) {
    float sum = 0;
    size_t last = begin; // where it may break
    for (size_t i = begin; i < text.size(); ++i) {
        if (i > begin && !isSpace(text[i]) && !closes(text[i]) &&
            (isSpace(text[i - 1]) || text[i - 1] == '-' || isHan(text[i]) || isHan(text[i - 1])))
            last = i;
        sum += widths[i];
        // Spaces may stand over the edge, and 0.01 makes up for rounding. With characters 10 wide
        // and a width of 35, "ab cd" ends at 3, before the c. A word too long for the line is
        // broken inside it. `i > begin` leaves at least one character to a line, or `addParagraph`
        // would not come to an end.
        if (sum > width + 0.01f && !isSpace(text[i]) && i > begin) return last > begin ? last : i;
    }
    return text.size();
}

static void addParagraph(std::vector<Line>& lines, const std::vector<uint32_t>& text,
                         const std::vector<int>& fonts, float size, float width) {
    // Shaped once as a whole; the lines pick their glyphs from these runs. In `widths` a
    // ligature's whole advance falls to its first character.
    std::vector<Run> runs = runsOf(text, fonts, size);
    std::vector<float> widths(text.size());
    for (const Run& run : runs)
        for (const Shaped& g : run.glyphs) widths[g.character] += g.advance;
    size_t begin = 0;
    // Runs once for an empty paragraph too, so a blank line takes its height.
    do {
        size_t end = width > 0 ? breakAt(text, widths, begin, width) : text.size(), seen = end;
        if (end < text.size())
            while (seen > begin && isSpace(text[seen - 1])) --seen; // of a wrapped line
        lines.push_back(lineOf(runs, begin, seen));
        begin = end;
    } while (begin < text.size());
}

Layout layout(const std::string& text, const std::string& font, float size, Size area, int alignH,
              int alignV) {
    Layout result;
    result.fontSize = size;
    result.size = area;
    const std::vector<int>& fonts = chain(font);
    // `!(size > 0)` turns away NaN as well. The result then has the asked size and no glyphs.
    if (fonts.empty() || !(size > 0) || size > 2000) return result;

    std::vector<Line> lines;
    std::vector<uint32_t> all = characters(text);
    std::erase(all, uint32_t('\r'));
    for (auto from = all.begin();;) {
        auto to = std::find(from, all.end(), uint32_t('\n'));
        addParagraph(lines, {from, to}, fonts, size, area.w);
        if (to == all.end()) break;
        from = to + 1;
    }
    const Face& face = faces[fonts[0]];
    // The chain's first font sets the height of each line, whichever fonts its letters come from:
    // 0.9 and 0.25 at size 21 give 24.15, rounded up to 25.
    float lineHeight = std::ceil((face.ascent + face.descent) * size), widest = 0;
    float height = lineHeight * float(lines.size());
    for (const Line& line : lines) widest = std::max(widest, line.width);
    if (area.w <= 0) result.size.w = std::ceil(widest);
    if (area.h <= 0) result.size.h = height;
    if (text.empty() && area == Size{}) result.size = {0, lineHeight};

    // y counts upwards and `alignV` goes 0 top, 1 middle, 2 bottom: 40 of text in a height of 100
    // starts at 100, 70 or 40. `alignH` works likewise from the left.
    float top = result.size.h - (result.size.h - height) * float(alignV) / 2;
    for (const Line& line : lines) {
        Point start{(result.size.w - line.width) * float(alignH) / 2, top - face.ascent * size};
        for (Layout::Glyph g : line.glyphs) {
            g.at = g.at + start;
            result.glyphs.push_back(g);
        }
        top -= lineHeight;
    }
    return result;
}

Size measure(const std::string& text, const std::string& font, float size, Size area) {
    return layout(text, font, size, area).size;
}

// --- drawing ---

static const FT_Bitmap* paint(int font, unsigned glyph, int pixels, Point& corner) {
    FT_Face face = faces[font].draw;
    FT_Set_Pixel_Sizes(face, 0, unsigned(pixels));
    if (FT_Load_Glyph(face, glyph, FT_LOAD_RENDER | FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0)
        return nullptr;
    corner = {float(face->glyph->bitmap_left), float(face->glyph->bitmap_top)};
    // Belongs to the face and is overwritten by the next glyph loaded there, so callers copy it at
    // once.
    return &face->glyph->bitmap;
}

static const Letter& letter(int font, unsigned glyph, int pixels) {
    uint64_t key = uint64_t(font) << 48 | uint64_t(pixels) << 32 | glyph;
    auto [it, fresh] = letters.try_emplace(key);
    Letter& own = it->second;
    Point corner;
    if (!fresh) return own;
    const FT_Bitmap* map = paint(font, glyph, pixels, corner);
    // A glyph without pixels, such as a space, stays in `letters` with its empty place, so it
    // isn't painted again.
    if (!map || !map->width || !map->rows) return own;
    // The coverage goes into all four bytes: premultiplied white, which the vertex colour tints.
    // Rows of the bitmap are `pitch` apart, which may be more than its width.
    std::vector<uint8_t> rgba(size_t(map->width) * map->rows * 4);
    for (unsigned y = 0; y < map->rows; ++y)
        for (unsigned x = 0; x < map->width; ++x)
            std::fill_n(&rgba[(size_t(y) * map->width + x) * 4], 4,
                        map->buffer[int(y) * map->pitch + int(x)]);
    own.left = int(corner.x);
    own.top = int(corner.y);
    // Gathered quads go out and the canvas forgets OpenGL's state before the sheet is written to.
    canvas::raw();
    sheets::put(rgba.data(), int(map->width), int(map->rows), own.place);
    return own;
}

void forgetLetters() {
    // Quads still gathered point to places that are about to be freed, so they are sent first. The
    // new `age` makes each Layout build its quads again when it is next drawn.
    canvas::raw();
    for (const auto& [key, l] : letters)
        if (l.place.sheet >= 0) sheets::free(l.place);
    letters.clear();
    ++age;
}

static void build(const Layout& text, Color color, float sharpness) {
    text.drawn = {{}, color, sharpness, age};
    // Font size 30 at 2/3 of a pixel to the unit is painted at size 20, with pixels of 1.5 units.
    int pixels = std::clamp(int(std::lround(text.fontSize * sharpness)), 1, 500);
    float side = float(sheets::side()), unit = text.fontSize / float(pixels); // of one pixel
    for (const Layout::Glyph& g : text.glyphs) {
        const Letter& l = letter(g.font, g.index, pixels);
        if (l.place.sheet < 0) continue;
        // On whole pixels, or the letters blur.
        float x = (std::round(g.at.x / unit) + float(l.left)) * unit;
        float y = (std::round(g.at.y / unit) + float(l.top)) * unit;
        float w = float(l.place.w), h = float(l.place.h);
        float u = float(l.place.x) / side, v = float(l.place.y) / side;
        auto vertex = [&](float right, float down) {
            return Vertex{x + right * w * unit, y - down * h * unit, 0, color.r, color.g, color.b, color.a,
                          u + right * w / side, v + down * h / side};
        };
        unsigned name = sheets::glName(l.place.sheet);
        std::vector<Layout::Part>& parts = text.drawn.parts;
        auto part = std::find_if(parts.begin(), parts.end(), [name](auto& p) { return p.texture == name; });
        if (part == parts.end()) part = parts.insert(parts.end(), {name, {}});
        part->quads.push_back({vertex(0, 0), vertex(0, 1), vertex(1, 0), vertex(1, 1)});
    }
}

void draw(const Layout& text, Color color) {
    if (text.glyphs.empty()) return;
    // Before `build`, not within it: the quads of a half-built text would point to freed places.
    if (letters.size() > MostLetters) forgetLetters();
    float sharpness = canvas::pixelsPerUnit();
    const Layout::Drawn& drawn = text.drawn;
    if (drawn.age != age || drawn.sharpness != sharpness || drawn.color != color)
        build(text, color, sharpness);
    // `build` has put the letters on whole pixels from the text's origin; this puts the origin on
    // one too.
    canvas::pushOnPixels();
    for (const Layout::Part& part : drawn.parts)
        canvas::quads(part.texture, part.quads.data(), int(part.quads.size()));
    canvas::pop();
}

void drawInto(std::vector<uint8_t>& rgba, int w, int h, const Layout& text) {
    int pixels = std::clamp(int(std::lround(text.fontSize)), 1, 500);
    for (const Layout::Glyph& g : text.glyphs) {
        Point corner;
        const FT_Bitmap* map = paint(g.font, g.index, pixels, corner);
        if (!map) continue;
        // Rows count from the top here and y from the bottom. The loops skip what lies outside the
        // picture: with `left` at -3 they begin at x = 3.
        int left = int(std::lround(g.at.x + corner.x)), top = int(std::lround(float(h) - g.at.y - corner.y));
        for (int y = std::max(0, -top); y < int(map->rows) && top + y < h; ++y)
            for (int x = std::max(0, -left); x < int(map->width) && left + x < w; ++x) {
                uint8_t* pixel = &rgba[(size_t(top + y) * size_t(w) + size_t(left + x)) * 4];
                // The greater of both, so that overlapping letters don't wipe each other out.
                std::fill_n(pixel, 4, std::max(pixel[3], map->buffer[y * map->pitch + x]));
            }
    }
}

} // namespace eng::fonts
