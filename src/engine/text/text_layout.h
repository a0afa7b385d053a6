#pragma once
// Where the letters of a text stand. Valid as soon as it was built; building again reuses the memory.

#include "engine/graphics/mesh.h"
#include "engine/text/rich_text.h"

namespace engine {

// One for each character that is no tag, in reading order. Effects on letters work from these.
struct GlyphRecord {
  char32_t letter = 0;
  bool isVisible = false;          // has a quad; spaces and line ends have none
  float size = 0;                  // of an em
  float origin = 0, advanceEnd = 0;
  float baseline = 0, ascent = 0, descent = 0;  // of its line's type; heights in the box, not distances
  float scale = 1;                 // small capitals are smaller than their run
  std::uint32_t run = 0;
  std::int32_t part = -1;          // of the mesh
  std::uint32_t firstVertex = 0;   // of four: lower left, upper left, upper right, lower right
  Font::Letter shape;
};

struct TextLine {
  std::size_t first = 0, end = 0;  // glyphs
  float left = 0, right = 0;       // of what is seen: spaces at the end don't count
  float baseline = 0, ascent = 0, descent = 0;
};

// How the quads of a text come out.
struct TextLook {
  Color color;                      // where no tag says otherwise
  Ref<Material> material;           // none: the font's own
  const Properties* own = nullptr;  // the renderer's values
  bool firstOnTop = false;          // each letter covers the next one
};

class TextLayout {
 public:
  // Sets the text into the box, sized to fit where the format says so.
  void Build(std::string_view text, const TextFormat& format, const Rect& box);
  // Adds the quads, as large as the effects of their material want them.
  void Fill(Mesh& mesh, const TextLook& look);

  std::span<GlyphRecord> Glyphs() { return _glyphs; }
  std::span<const GlyphRecord> Glyphs() const { return _glyphs; }
  std::span<const TextLine> Lines() const { return _lines; }
  const RichText& Source() const { return _text; }
  float Size() const { return _size; }    // as chosen
  Vec2 Extent() const { return _extent; } // room that the text wants
  Rect Bounds() const;                    // of the letters as drawn, without effects
  bool IsCut() const { return _isCut; }
  std::string_view LinkAt(Vec2 point) const;  // empty where there is none
  // The gap before a character, for carets: the pen's place and the line.
  Vec2 CaretAt(std::size_t character) const;
  std::size_t CharacterAt(Vec2 point) const;

 private:
  void FindShapes(const TextFormat& format);
  void BreakLines(const TextFormat& format, Vec2 room, float size);
  void EndLine(const TextFormat& format, std::size_t end, float right);
  void FitSize(const TextFormat& format, Vec2 room);
  void Cut(Vec2 room);
  void Place(Align align, const Rect& inner);
  template <class BarOf>
  void AddBars(Mesh& mesh, const TextLook& look, BarOf barOf);
  void AddGlyphs(Mesh& mesh, const TextLook& look);

  RichText _text;
  std::vector<GlyphRecord> _glyphs;
  std::vector<TextLine> _lines;
  Vec2 _extent;
  float _size = 0;
  bool _isCut = false, _splitWord = false;
};

// The room that a text wants, no wider than `width`, margins included.
Vec2 MeasureText(std::string_view text, const TextFormat& format, float width = 1e9f);

// How far outline, underlay and glow of a material go beyond the letters, in texels of the distance field.
float ReachOf(const Material& material, const Properties* own = nullptr);

}  // namespace engine
