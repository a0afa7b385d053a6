#pragma once
// The sky behind the tower: a gradient, a sun, clouds that drift and stars that twinkle.

#include "engine/graphics/texture.h"
#include "engine/ui/picture.h"
#include "features/puzzles/sprint/sprint_ascension_screen_so.h"

namespace features {

class AscSkyView : public Component {
 public:
  Ref<engine::RawPicture> gradient;
  Ref<Graphic> sunGlow;
  std::vector<Ref<Graphic>> stars, clouds;  // the clouds stand on the lower left corner
  float cloudSpeed = 9, parallax = 0.35f, cloudAlpha = 0.34f;
  FIELDS(AscSkyView, gradient, sunGlow, stars, clouds, cloudSpeed, parallax, cloudAlpha)

  void Set(const AscensionSky& sky, float scrolled);

  void Created() override;
  void Frame() override;

 private:
  struct Drift {
    Vec2 base;
    float speed, depth;
  };
  void PaintGradient();

  AscensionSky _sky;
  float _scroll = 0;
  std::unique_ptr<engine::Texture> _texture;
  std::vector<Drift> _drifts;
  std::vector<float> _starPhases;
};

}  // namespace features
