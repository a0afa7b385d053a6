#include "engine/text/font.h"

#include <algorithm>

#include "base/log.h"
#include "engine/graphics/streamed_texture.h"
#include "engine/text/baked/font_data.h"

namespace engine {
namespace {

constexpr const char* defaultFont = "fonts/Kanit-Medium";
// Loaded when a letter is missing.
constexpr const char* standIns[] = {"fonts/LiberationSans", "fonts/DejaVuSans", "fonts/NotoEmoji"};

unsigned removed = 0;

std::vector<Ref<Font>>& Known() {
  // Allocated and never freed, so the list still exists while other statics are destroyed at exit.
  static auto& fonts = *new std::vector<Ref<Font>>;
  return fonts;
}

std::vector<Ref<Material>>& TextMaterials() {
  static auto& materials = *new std::vector<Ref<Material>>;
  return materials;
}

template <class T>
Ref<T> FindNamed(std::vector<Ref<T>>& all, std::string_view name) {
  // Empty references go first, because the search below dereferences each one. Of several with the
  // same name the earliest entry wins.
  std::erase_if(all, [](const Ref<T>& one) { return !one; });
  auto found = std::ranges::find_if(all, [&](const Ref<T>& one) { return one->Name() == name; });
  return found == all.end() ? nullptr : *found;
}

Glyph InEms(const GlyphData& from) {
  constexpr float em = FontData::pixelsPerEm, page = FontData::pageSize;
  // Two scales: `uv` is a share of the page, `box` a share of the font size. A cell 78 pixels wide
  // gives 78 / 1024 = 0.076 and 78 / 56 = 1.39.
  return {.page = from.page,
          .uv = {from.cell.x / page, from.cell.y / page, from.cell.width / page, from.cell.height / page},
          .box = {from.offset.x / em, from.offset.y / em, from.cell.width / em, from.cell.height / em},
          .advance = from.advance / em};
}

}  // namespace

std::unique_ptr<Font> Font::Read(const std::string& file) {
  std::string error;
  if (auto data = ReadFont(file, error)) return std::make_unique<Font>(*data, file);
  base::LogError(file + ": " + error);
  return nullptr;
}

Font::Font(const FontData& data, const std::string& file) : _name(data.name) {
  constexpr float em = FontData::pixelsPerEm;
  _ascent = data.ascent / em;
  _descent = data.descent / em;
  _lineHeight = data.lineHeight / em;
  _xHeight = data.xHeight / em;
  _underline = data.underline / em;
  _lineThickness = data.underlineThickness / em;
  for (const GlyphData& glyph : data.glyphs) _glyphs.emplace(glyph.code, InEms(glyph));
  // ReadFont refuses files whose first glyph isn't code 0; without one, this would insert an empty
  // glyph.
  _block = _glyphs[0];
  for (int page = 0; page < static_cast<int>(data.pages.size()); ++page)
    _pages.push_back(std::make_unique<StreamedTexture>(_name + " " + std::to_string(page), FontData::pageSize,
                                                       FontData::pageSize, [file, page](int) -> std::optional<Image> {
                                                         // Reads the file again for this page alone. Path and
                                                         // number are captured by value, since the
                                                         // constructor's arguments may be gone when this
                                                         // runs.
                                                         auto pixels = ReadFontPage(file, page);
                                                         if (!pixels) return std::nullopt;
                                                         Image image(0, 0, 1);
                                                         image.width = image.height = FontData::pageSize;
                                                         image.pixels = std::move(*pixels);
                                                         return image;
                                                       }));
  _material = std::make_unique<Material>("Text", _name);
  // Needs the pages made above, and at least one of them, which ReadFont ensures.
  _material->Set("_MainTex", Page(0));
  Known().push_back(this);
}

Font::~Font() { ++removed; }
unsigned Font::Removed() { return removed; }

Ref<Font> Font::Find(std::string_view name) { return FindNamed(Known(), name); }
Ref<Font> Font::Default() {
  static Ref<Font> font;
  // Loads again whenever the reference is empty, be it on first use or after a failed load.
  if (!font) font = Load<Font>(defaultFont);
  return font;
}

const Glyph* Font::Own(char32_t letter) const {
  auto found = _glyphs.find(letter);
  // Code 0 is the solid block and no letter, so it counts as missing.
  return found == _glyphs.end() || letter == 0 ? nullptr : &found->second;
}

Font::Letter Font::Search(char32_t letter) const {
  if (const Glyph* own = Own(letter)) return {this, own};
  if (Letter found = SearchFallbacks(letter, 0); found.glyph) return found;
  for (const char* name : standIns)
    if (Ref<Font> font = Load<Font>(name))
      if (const Glyph* glyph = font->Own(letter)) return {font.Get(), glyph};
  constexpr char32_t replacement = 0xFFFD;
  // A letter found nowhere starts the whole search again as U+FFFD. If that is missing too, the
  // block is returned, so the glyph is never null and the recursion goes one step deep.
  return letter == replacement ? Letter{this, &_block} : Search(replacement);
}

Font::Letter Font::SearchFallbacks(char32_t letter, int depth) const {
  constexpr int deepest = 4;  // fonts may stand in for each other
  for (const Ref<Font>& font : _fallbacks) {
    if (!font) continue;
    if (const Glyph* glyph = font->Own(letter)) return {font.Get(), glyph};
    // Depth first: a fallback's own fallbacks come before the next one in the list. From depth 0
    // this reaches five levels, which also ends the search when two fonts name each other.
    if (depth < deepest)
      if (Letter found = font->SearchFallbacks(letter, depth + 1); found.glyph) return found;
  }
  return {};
}

void Font::AddFallback(Ref<Font> font) {
  if (font && font != this && std::ranges::find(_fallbacks, font) == _fallbacks.end()) _fallbacks.push_back(font);
}

void RegisterTextMaterial(Ref<Material> material) {
  // A living material keeps its name; a later one with the same name is ignored.
  if (material && !FindTextMaterial(material->Name())) TextMaterials().push_back(material);
}
Ref<Material> FindTextMaterial(std::string_view name) { return FindNamed(TextMaterials(), name); }

}  // namespace engine
