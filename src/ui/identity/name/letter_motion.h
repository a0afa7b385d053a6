#pragma once
// How the letters of a name stand at a moment, and where their faces lie in the style's texture.

#include "engine/graphics/mesh.h"
#include "engine/text/text_layout.h"
#include "ui/identity/name/face_textures.h"

namespace ui {

constexpr double stillTime = -1;  // the time of names that don't move

// Where a name stands in its label, without ornaments.
struct NameBox {
  float em = 1;
  float left = 0, right = 0, baseline = 0, top = 0, bottom = 0;
  int letterCount = 0;

  base::Vec2 Center() const { return {(left + right) / 2, (top + bottom) / 2}; }
};

struct LetterPose {
  base::Vec2 offset;  // in ems
  float turn = 0;     // degrees, clockwise
  base::Vec2 scale{1, 1};
  bool fromBottom = false;  // what it grows from; else its middle
  float alpha = 1;
  base::Color tint;
};
LetterPose LetterFrame(const content::NameStyleDef& style, int index, int count, double time);

struct WordPose {
  float alpha = 1, scale = 1;
  float shift = 0, slant = 0;  // to the right; the second for each unit above the pivot
  base::Vec2 pivot;

  base::Vec2 Apply(base::Vec2 point) const;
};
WordPose WordFrame(const content::NameStyleDef& style, const NameBox& box, double time);

float SweepImageX(double time, float period, float delay);
float HueColumn(content::NsFaceAnim anim, double time, int index);

// The face of one letter at one moment.
struct LetterFace {
  NsTexMode mode;
  int index;
  float halfHeight;  // ems that the texture reaches above and below the letter's middle
  float sweep, hue;

  base::Vec2 BaseAt(const engine::GlyphRecord& glyph, base::Vec2 point) const;
  base::Vec2 Moved(base::Vec2 base) const;
};

}  // namespace ui
