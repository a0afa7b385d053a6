// bake_fonts FILE.ttf NAME FOLDER [--quick]
// Writes FOLDER/NAME.font with the distance fields of the letters that the game shows. Common ones share the first
// page: the others are read only when somebody uses one of their letters. Quick fields are measured on pixels instead
// of outlines: a little rounder, and many times faster for ornate letters.

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_MODULE_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H
#define STB_RECT_PACK_IMPLEMENTATION
#include <stb/stb_rect_pack.h>

#include <cstdio>
#include <filesystem>

#include "engine/text/baked/font_data.h"

using engine::FontData;
using engine::FontPage;
using engine::GlyphData;

namespace {

constexpr int size = FontData::pixelsPerEm, rim = FontData::rim, pageSize = FontData::pageSize;

struct Range {
  int first, last;
};
constexpr Range common[] = {
    {0x20, 0x7E},     {0xA0, 0xFF},     {0x152, 0x153},   {0x178, 0x178},   {0x2010, 0x2015}, {0x2018, 0x201E},
    {0x2020, 0x2022}, {0x2026, 0x2026}, {0x202F, 0x202F}, {0x2030, 0x2030}, {0x2039, 0x203A}, {0x20AC, 0x20AC},
    {0x2122, 0x2122}, {0x2190, 0x2195}, {0x2212, 0x2212}, {0x221E, 0x221E}, {0x2500, 0x2500}, {0x25A0, 0x25A1},
    {0x25B2, 0x25C6}, {0x25CB, 0x25CB}, {0x25CF, 0x25CF}, {0x2605, 0x2606}, {0x2713, 0x2718}, {0xFFFD, 0xFFFD},
};
// Must not overlap the common ranges, or a letter would be baked twice.
constexpr Range rare[] = {
    {0x100, 0x151},   {0x154, 0x177},   {0x179, 0x17F},   {0x218, 0x21B},   {0x370, 0x3FF},
    {0x400, 0x45F},   {0x1E9E, 0x1E9E}, {0x2032, 0x2033}, {0x21BA, 0x21BB}, {0x2248, 0x2248},
    {0x2260, 0x2260}, {0x2264, 0x2265}, {0x2660, 0x2666}, {0x2794, 0x2794}, {0x279C, 0x279C},
};
constexpr Range emoji[] = {{0x203C, 0x2B55}, {0x1F000, 0x1FAFF}};  // of a font without letters

// Collects glyphs and their pixels, then places them on pages. Open comes first, and AddBlock
// before any letters, because Pack takes index 0 for the block. `font.glyphs` and `cells` grow
// together: the same index means the same glyph in both.
struct Baker {
  FT_Library library = nullptr;
  FT_Face face = nullptr;
  bool isQuick = false;
  FontData font;
  std::vector<FontPage> pages;
  std::vector<std::vector<std::uint8_t>> cells;  // one for each glyph, row 0 at the bottom

  // Frees the face too, since it belongs to the library.
  ~Baker() { FT_Done_FreeType(library); }

  bool Open(const char* file) {
    if (FT_Init_FreeType(&library) || FT_New_Face(library, file, 0, &face)) return false;
    // Both renderers need the same spread: "sdf" measures outlines, "bsdf" the pixels of quick
    // fields.
    FT_Int spread = rim + 1;  // the outermost ring is nothing but zeros and gets cut off
    FT_Bool overlaps = 1;     // letters of merged strokes have edges inside
    FT_Property_Set(library, "sdf", "spread", &spread);
    FT_Property_Set(library, "bsdf", "spread", &spread);
    FT_Property_Set(library, "sdf", "overlaps", &overlaps);
    return FT_Set_Pixel_Sizes(face, 0, size) == 0;
  }

  // From the font's own units to pixels: 500 units of 1000 per em are half of `size`.
  float Scaled(long units) const { return static_cast<float>(units) * size / static_cast<float>(face->units_per_EM); }

  void Measure() {
    font.ascent = Scaled(face->ascender);
    font.descent = Scaled(face->descender);
    font.lineHeight = Scaled(face->height);
    font.underline = Scaled(face->underline_position);
    font.underlineThickness = Scaled(face->underline_thickness);
    auto* more = static_cast<TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2));
    // The table holds an x-height since version 2, and FreeType marks a missing table with 0xFFFF.
    // Other fonts get a guess from their ascent.
    bool knows = more && more->version >= 2 && more->version != 0xFFFF;
    font.xHeight = knows ? Scaled(more->sxHeight) : font.ascent * 0.55f;
  }

  // Lines and marks are cut from a block whose inside is as far from its edge as the field tells.
  void AddBlock() {
    // The middle lies rim + 1 from each edge, which is just where the field reaches its highest
    // value.
    constexpr int inner = 2 * rim + 2, side = inner + 2 * rim;
    std::vector<std::uint8_t> cell(side * side);
    for (int y = 0; y < side; ++y)
      for (int x = 0; x < side; ++x) {
        float dx = std::abs(static_cast<float>(x) + 0.5f - side / 2.0f) - inner / 2.0f;
        float dy = std::abs(static_cast<float>(y) + 0.5f - side / 2.0f) - inner / 2.0f;
        // The first part is the distance to the edge or corner for pixels outside, the second is
        // negative for those inside. One of them is zero. The edge itself becomes 128, and each
        // pixel outwards takes 128 / (rim + 1) away, the same slope as the letters have with their
        // spread.
        float outside = std::hypot(std::max(dx, 0.0f), std::max(dy, 0.0f)) + std::min(std::max(dx, dy), 0.0f);
        cell[y * side + x] = static_cast<std::uint8_t>(std::clamp(128 - outside * 128 / (rim + 1), 0.0f, 255.0f));
      }
    // The offset puts the solid part at 0, so the rim hangs over on all sides and isn't part of
    // the advance.
    font.glyphs.push_back({.cell = {0, 0, side, side}, .offset = {-rim, -rim}, .advance = inner});
    cells.push_back(std::move(cell));
  }

  void AddLetters(std::span<const Range> ranges) {
    for (Range range : ranges)
      for (int code = range.first; code <= range.last; ++code) AddLetter(code);
  }

  void AddLetter(int code) {
    FT_UInt index = FT_Get_Char_Index(face, static_cast<FT_ULong>(code));
    // Index 0 means that the font lacks the letter, which is then left out without a word. Hinting
    // would bend the outlines to the pixel grid, and embedded bitmaps have no outlines to measure.
    if (!index || FT_Load_Glyph(face, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return;
    // FreeType gives this advance in 65536ths of a pixel: 655360 is 10 pixels.
    GlyphData glyph{.code = code, .advance = static_cast<float>(face->glyph->linearHoriAdvance) / 65536};
    std::vector<std::uint8_t> cell;
    // A space has no points. It still gets a glyph for its advance, and an empty cell that Pack
    // passes over.
    bool isDrawn = face->glyph->outline.n_points > 0;
    // Once the glyph is a bitmap, the next call measures its pixels instead of its outline.
    if (isDrawn && isQuick) FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL);
    // With two rows or fewer nothing would be left after cutting the outermost ring.
    if (isDrawn && FT_Render_Glyph(face->glyph, FT_RENDER_MODE_SDF) == 0 && face->glyph->bitmap.rows > 2) {
      const FT_Bitmap& field = face->glyph->bitmap;
      int width = static_cast<int>(field.width) - 2, height = static_cast<int>(field.rows) - 2;
      cell.resize(static_cast<std::size_t>(width) * height);
      for (int y = 0; y < height; ++y) {
        // Turns the rows upside down and skips the ring. Of 10 rows, y = 0 takes row 8 and y = 7
        // takes row 1, while 0 and 9 are dropped.
        const std::uint8_t* row = field.buffer + (height - y) * field.pitch + 1;
        std::copy(row, row + width, &cell[static_cast<std::size_t>(y) * width]);
      }
      glyph.cell = {0, 0, static_cast<float>(width), static_cast<float>(height)};
      // The offset is the lower left corner of the cut cell, seen from the baseline. A top of 9
      // with 10 rows leaves a height of 8 and an offset of 9 - 1 - 8 = 0.
      glyph.offset = {static_cast<float>(face->glyph->bitmap_left + 1),
                      static_cast<float>(face->glyph->bitmap_top - 1 - height)};
    }
    font.glyphs.push_back(glyph);
    cells.push_back(std::move(cell));
  }

  // Sorts the cells into three groups by index, which works because the block and the common
  // letters were added before the rare ones. Each rectangle is one pixel wider and higher than its
  // cell, which keeps neighbours apart.
  void Pack(std::size_t commonCount) {
    std::vector<stbrp_rect> wanted[3];  // the block belongs on the first page, and rare letters last
    for (std::size_t i = 0; i < cells.size(); ++i)
      if (!cells[i].empty())
        wanted[i == 0            ? 0
               : i < commonCount ? 1
                                 : 2]
            .push_back({.id = static_cast<int>(i),
                        .w = static_cast<int>(font.glyphs[i].cell.width) + 1,
                        .h = static_cast<int>(font.glyphs[i].cell.height) + 1});
    // Each round opens a page and offers it to the groups in turn, so rare letters fill what the
    // common ones leave. What didn't fit waits for the next page.
    do {
      stbrp_context context;
      // The context works inside these nodes, so they have to live as long as it does. One for
      // each pixel of width is enough for the packer.
      std::vector<stbrp_node> nodes(pageSize);
      stbrp_init_target(&context, pageSize, pageSize, nodes.data(), pageSize);
      pages.emplace_back(pageSize * pageSize);
      for (auto& places : wanted) {
        if (places.empty()) continue;
        stbrp_pack_rects(&context, places.data(), static_cast<int>(places.size()));
        for (const stbrp_rect& place : places)
          if (place.was_packed) Put(place);
        // Only after Put, which still needs the places.
        std::erase_if(places, [](const stbrp_rect& place) { return place.was_packed; });
      }
    } while (!wanted[1].empty() || !wanted[2].empty());
  }

  // Writes to the newest page, so it has to run before another one is added. It copies the size of
  // the cell, not that of the rectangle with its gap.
  void Put(const stbrp_rect& place) {
    GlyphData& glyph = font.glyphs[place.id];
    glyph.page = static_cast<int>(pages.size()) - 1;
    glyph.cell.x = static_cast<float>(place.x);
    glyph.cell.y = static_cast<float>(place.y);
    int width = static_cast<int>(glyph.cell.width), height = static_cast<int>(glyph.cell.height);
    for (int y = 0; y < height; ++y)
      std::copy_n(&cells[place.id][static_cast<std::size_t>(y) * width], width,
                  &pages.back()[(place.y + y) * pageSize + place.x]);
  }
};

}  // namespace

int main(int count, char** arguments) {
  bool isQuick = count == 5 && arguments[4] == std::string_view("--quick");
  if (count != 4 && !isQuick) {
    std::fprintf(stderr, "bake_fonts FILE.ttf NAME FOLDER [--quick]\n");
    return 2;
  }
  Baker baker;
  baker.isQuick = isQuick;
  if (!baker.Open(arguments[1])) {
    std::fprintf(stderr, "%s: no font\n", arguments[1]);
    return 1;
  }
  baker.font.name = arguments[2];
  baker.Measure();
  baker.AddBlock();
  // A font without an "A" is taken for an emoji font.
  bool hasLetters = FT_Get_Char_Index(baker.face, 'A') != 0;
  baker.AddLetters(hasLetters ? std::span<const Range>(common) : emoji);
  // Counts the block as well, as Pack compares it with indices. Without letters every emoji is
  // below it and counts as common.
  std::size_t commonCount = baker.cells.size();
  if (hasLetters) baker.AddLetters(rare);
  baker.Pack(commonCount);
  std::filesystem::create_directories(arguments[3]);
  std::string file = std::string(arguments[3]) + "/" + arguments[2] + ".font";
  if (engine::WriteFont(baker.font, baker.pages, file)) return 0;
  std::fprintf(stderr, "%s can't be written\n", file.c_str());
  return 1;
}
