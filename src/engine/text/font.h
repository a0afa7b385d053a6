#pragma once
// A font: its measures, and its letters as distance fields that stay sharp at any size.

#include <memory>
#include <unordered_map>

#include "engine/graphics/material.h"

namespace engine {

struct FontData;

// Lengths are fractions of the font size.
struct Glyph {
  int page = 0;
  Rect uv;             // the letter with its rim, on the page
  Rect box;            // the same, seen from the pen on the baseline
  float advance = 0;
};

class Font : public Asset {
 public:
  static constexpr float texelsPerEm = 56, rim = 11;  // of the distance fields

  static std::unique_ptr<Font> Read(const std::string& file);  // a baked one; none for a broken file, after a log line
  Font(const FontData& data, const std::string& file);
  ~Font() override;
  static Ref<Font> Find(std::string_view name);  // among those in memory
  static Ref<Font> Default();  // for texts that name none
  static unsigned Removed();  // how many are gone: layouts point into them

  const std::string& Name() const { return _name; }
  float Ascent() const { return _ascent; }
  float Descent() const { return _descent; }  // negative
  float LineHeight() const { return _lineHeight; }
  float XHeight() const { return _xHeight; }
  float Underline() const { return _underline; }
  float LineThickness() const { return _lineThickness; }

  const Glyph* Own(char32_t letter) const;  // none when the font lacks it
  const Glyph& Block() const { return _block; }  // solid, for lines and marks
  struct Letter {
    const Font* font = nullptr;
    const Glyph* glyph = nullptr;
  };
  // From this font, its fallbacks, then from those that stand in for every font. The replacement sign at last.
  Letter Search(char32_t letter) const;
  void AddFallback(Ref<Font> font);  // itself, none, and one that it has are ignored

  Ref<Texture> Page(int page) const { return _pages[page].get(); }
  Material& OwnMaterial() const { return *_material; }  // plain letters; copy it for other looks

 private:
  Letter SearchFallbacks(char32_t letter, int depth) const;

  std::string _name;
  float _ascent = 0, _descent = 0, _lineHeight = 0, _xHeight = 0, _underline = 0, _lineThickness = 0;
  std::unordered_map<char32_t, Glyph> _glyphs;
  Glyph _block;
  std::vector<std::unique_ptr<Texture>> _pages;
  std::unique_ptr<Material> _material;
  std::vector<Ref<Font>> _fallbacks;
};

// Materials that tags may name: <font="Kanit-Bold" material="Gold">.
void RegisterTextMaterial(Ref<Material> material);
Ref<Material> FindTextMaterial(std::string_view name);

}  // namespace engine
