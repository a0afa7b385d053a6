/*
 * Draws a sky of a painted gradient, drifting clouds and twinkling stars. Created fixes a start,
 * speed and depth per cloud and a phase per star. Set stores the palette and scroll, and repaints
 * the gradient only when its colours change. Frame then works out positions and tints from the
 * clock and those stored values, so no motion adds up from frame to frame.
 */
#include "features/puzzles/sprint/widgets/asc_sky_view.h"

#include "base/maths.h"
#include "base/random.h"

namespace features {

void AscSkyView::Created() {
  // The constant seed gives the same drifts and phases each time; clouds draw first, so adding one
  // also shifts the phases of the stars.
  base::Random random(4242);
  for (const Ref<Graphic>& cloud : clouds)
    _drifts.push_back({cloud->transform().AnchoredPosition(), random.Between(0.4f, 1.3f), random.Between(0.4f, 1.3f)});
  for (std::size_t i = 0; i < stars.size(); ++i) _starPhases.push_back(random.Between(0, 6.28f));
}

void AscSkyView::Set(const AscensionSky& sky, float scrolled) {
  // Compared before _sky is overwritten, or the old colours would be lost.
  bool isSame = _texture && sky.skyTop == _sky.skyTop && sky.skyMid == _sky.skyMid && sky.skyBottom == _sky.skyBottom;
  _sky = sky;
  _scroll = scrolled;
  SetColor(sunGlow, sky.sunColor.WithAlpha(0.55f));
  if (!isSame && gradient) PaintGradient();
}

void AscSkyView::PaintGradient() {
  constexpr float horizon = 0.45f;
  engine::Image image(4, 64);
  for (int y = 0; y < image.height; ++y) {
    // Row 0 gets v = 0 and skyBottom, row 63 gets v = 1 and skyTop.
    float v = static_cast<float>(y) / static_cast<float>(image.height - 1);
    Color color = v < horizon ? base::Lerp(_sky.skyBottom, _sky.skyMid, v / horizon)
                              : base::Lerp(_sky.skyMid, _sky.skyTop, (v - horizon) / (1 - horizon));
    for (int x = 0; x < image.width; ++x)
      std::ranges::transform(std::array{color.r, color.g, color.b, color.a}, image.At(x, y), [](float channel) {
        return static_cast<std::uint8_t>(base::Round(base::Clamp01(channel) * 255));
      });
  }
  if (_texture)
    _texture->Replace(std::move(image));
  else
    _texture = std::make_unique<engine::Texture>("sprint sky", std::move(image));
  SetTexture(gradient, _texture.get());
}

void AscSkyView::Frame() {
  Vec2 size = transform().Size();
  if (size.x <= 0 || size.y <= 0) return;
  float time = static_cast<float>(engine::Time().realTime);
  for (std::size_t i = 0; i < _drifts.size(); ++i) {
    const Drift& drift = _drifts[i];
    float width = clouds[i]->transform().Size().x;
    // A cloud 100 wide in a sky 800 wide wraps over 1000 units, from -100 to 900.
    SetPosition(clouds[i],
                {base::Repeat(width + drift.base.x + time * cloudSpeed * drift.speed, size.x + 2 * width) - width,
                 base::Repeat(drift.base.y - parallax * _scroll * drift.depth, size.y + 400) - 200});
    SetColor(clouds[i], _sky.cloudColor.WithAlpha(cloudAlpha * (1 - 0.5f * _sky.starAlpha)));
  }
  for (std::size_t i = 0; i < _starPhases.size(); ++i) {
    float twinkle = 0.45f + 0.55f * std::abs(std::sin(0.8f * time + _starPhases[i]));
    SetColor(stars[i], {0.9f, 0.94f, 1, _sky.starAlpha * twinkle});
  }
}

}  // namespace features
