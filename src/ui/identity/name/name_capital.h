#pragma once
// The large first letter of a name, with what lies behind it. The text leaves an empty place for it.

#include "ui/identity/name/letter_motion.h"

namespace ui {

class NameCapital {
 public:
  NameCapital(const content::NameStyleDef& style, bool animated);
  static std::vector<std::string_view> SpritesOf(const content::NameStyleDef& style);

  float WidthFor(char32_t letter) const;  // of its place, in ems of the name; 0: this letter can't be the capital
  void Place(char32_t letter, NameBox& name);  // which grows to hold it
  const base::Rect& Box() const { return _box; }
  bool HasMovingBackdrop() const;

  // Two calls, so that the other letters can lie between: no backdrop hides them.
  void AddBackdropTo(engine::Mesh& mesh, const NameBox& name, const WordPose& word, double time) const;
  void AddTo(engine::Mesh& mesh, const NameBox& name, const WordPose& word, double time) const;

  struct Backdrop;

 private:
  base::Rect BoxOfBackdrop() const;
  std::pair<base::Affine, base::Color> PoseAt(const NameBox& name, const WordPose& word, double time) const;
  void AddHorns(engine::Mesh& mesh, const base::Affine& place, float alpha, double time) const;
  void AddLetter(engine::Mesh& mesh, const base::Affine& place, base::Color color, double time) const;
  base::Affine IntoFrame() const;

  const content::NameStyleDef& _style;
  const Backdrop& _backdrop;
  engine::Ref<engine::Font> _font;
  engine::Ref<engine::Material> _material;
  engine::Ref<engine::Sprite> _behind, _rays, _leftHorn, _rightHorn;
  engine::GlyphRecord _glyph;
  base::Rect _box;
};

}  // namespace ui
