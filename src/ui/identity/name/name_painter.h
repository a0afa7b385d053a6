#pragma once
// Sets one name in one style and fills its mesh. Capital, ornaments and particles go into the same mesh as the letters:
// a name in motion is one graphic, and needs neither objects nor a new layout.

#include "ui/identity/name/name_capital.h"
#include "ui/identity/name/name_ornaments.h"
#include "ui/identity/name/name_particles.h"

namespace ui {

class NamePainter {
 public:
  static constexpr float SmallestFit = 0.3f;

  NamePainter(const content::NameStyleDef& style, bool animated);
  const content::NameStyleDef& style;
  const bool animated;
  bool isDecorated = true;  // not in the world: there names have only their letters

  bool IsUsable() const { return static_cast<bool>(_font); }
  bool MovesVertices() const;  // else its material does all that moves

  // The name with the tags that space its letters and keep room for capital and ornaments.
  struct Rewritten {
    std::string text;
    char32_t capital = 0;
    bool hasLeftPad = false, hasRightPad = false;
  };
  Rewritten Rewrite(std::string_view text, const engine::TextFormat& format) const;

  base::Vec2 Measure(std::string_view text, const engine::TextFormat& format, float width) const;
  void LayOut(engine::TextLayout& layout, std::string_view text, const engine::TextFormat& format,
              const base::Rect& box);
  void Fill(engine::TextLayout& layout, engine::Mesh& mesh, double time) const;
  const NameBox& Box() const { return _box; }
  const NameCapital& Capital() const { return _capital; }

 private:
  engine::TextFormat Styled(engine::TextFormat format, float fit) const;
  float Share() const;
  float FitFor(const engine::TextLayout& layout, const engine::TextFormat& format, float width) const;
  std::string AlternateLetter(const std::string& letter) const;
  void ComputeExtents(const engine::TextLayout& layout);
  std::span<const engine::GlyphRecord> Letters(const engine::TextLayout& layout) const;
  void MoveLetter(engine::Mesh& mesh, const engine::GlyphRecord& glyph, int index, const WordPose& word,
                  double time) const;

  engine::Ref<engine::Font> _font;
  engine::Ref<engine::Material> _material;
  std::string _altTag;
  NsTexMode _mode;
  NameCapital _capital;
  NameOrnaments _left, _right;
  NameParticles _particles;
  Rewritten _laidOut;
  NameBox _box;
};

}  // namespace ui
