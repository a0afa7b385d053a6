#pragma once
// White effect pictures made of formulas, to be tinted by whoever shows them: lights, rings, fades, round panels.
// Each is made once, on first use.

#include "engine/graphics/sprite.h"

namespace ui {

struct ChestOpeningVfx {
  using Sprite = engine::Ref<engine::Sprite>;
  static Sprite Dot();   // soft, brightest in the middle
  static Sprite Ring();  // thin
  static Sprite Rays();
  static Sprite Beam();      // a column of light that rises from the bottom
  static Sprite Vignette();  // clear in the middle, dark towards the corners
  static Sprite Fade();      // clear at the bottom
  static Sprite Rounded();   // to be sliced, as the next one
  static Sprite RoundedOutline();

  // The opacity of a pixel. `nx` and `ny` run from -1 to 1, up and to the right; `r` is the distance from the middle.
  using Shape = float (*)(float nx, float ny, float r, float angle);
  static engine::Sprite& Build(int size, Shape shape);
  static engine::Sprite& BuildSliced(int size, int radius, bool outline);

  static float DotPixel(float nx, float ny, float r, float angle);
  static float RingPixel(float nx, float ny, float r, float angle);
  static float RaysPixel(float nx, float ny, float r, float angle);
  static float BeamPixel(float nx, float ny, float r, float angle);
  static float VignettePixel(float nx, float ny, float r, float angle);
};

}  // namespace ui
