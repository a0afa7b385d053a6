/*
 * Moves the backdrop with real time. MatchEndBackdrop works each frame out from the clock instead
 * of adding steps, so Refresh can draw any moment. It hands the motes their color, and UiMotes
 * places its child pictures by the values drawn when it was enabled.
 */
#include "match/end/screen/match_end_backdrop.h"

#include "base/random.h"
#include "match/end/screen/parts.h"

namespace match {

void UiMotes::Enabled() {
  // Enabling again starts over, so no picture is listed twice, and the same seed gives the same
  // motes.
  _motes.clear();
  base::Random random(static_cast<std::uint64_t>(seed));
  auto within = [&](Vec2 range) { return random.Between(range.x, range.y); };
  for (Object* child : object().Children()) {
    auto* picture = child->Get<engine::Picture>();
    if (!picture) continue;
    // Frame counts positions from the lower left corner, which these anchors make the origin.
    child->transform().SetAnchors({0, 0}, {0, 0});
    child->transform().SetPivot({0.5f, 0.5f});
    picture->isPointerTarget = false;
    // Braces evaluate from left to right, so the draws keep a fixed order. Moving one changes what
    // a seed gives.
    _motes.push_back({picture, within({0.06f, 0.94f}), random.Real(), within(riseSpeed), within(size), within(sway),
                      within({0.4f, 1.2f})});
  }
}

void UiMotes::Frame() {
  constexpr float beyond = 80;  // below and above the rectangle
  Vec2 area = transform().Size();
  auto t = static_cast<float>(engine::Time().realTime);
  float way = area.y + 2 * beyond;
  for (const Mote& mote : _motes) {
    // With a height of 1000 the way is 1160. Phase 0.5 at speed 40 starts at 580 - 80 = 500 and is
    // back at -80 after 14.5 seconds, out of sight.
    float y = base::Repeat(way * mote.phase + t * mote.speed, way) - beyond;
    SetPosition(mote.img, {area.x * mote.x + mote.sway * std::sin(mote.phase * 9 + t * mote.freq), y});
    SetSize(mote.img, {mote.size, mote.size});
    // The nearer edge decides: nothing at 80 below, full once fadeIn has been covered, and nothing
    // again from the top edge on.
    float seen = base::Clamp01(std::min((y + beyond) / fadeIn, (area.y - y) / fadeOut));
    SetColor(mote.img, color.WithAlpha(color.a * seen));
  }
}

void MatchEndBackdrop::SetColors(Color accent, Color secondary, Color light) {
  _colors = {accent, secondary, light, Color()};
  // Applies the colors at once, without waiting for the next frame.
  Refresh(0);
}

Sequence MatchEndBackdrop::Fade(float delay, float seconds) {
  SetOpacity(this, 0);
  if (delay > 0) co_await engine::RealSeconds(delay);
  // The minimum keeps the tween from having no length.
  co_await RealTween(std::max(seconds, 0.01f), [this](float k) { SetOpacity(this, base::Smoothstep(k)); });
}

void MatchEndBackdrop::Frame() { Refresh(static_cast<float>(engine::Time().realTime)); }

void MatchEndBackdrop::Refresh(float t) {
  for (std::size_t i = 0; i < layers.size(); ++i)
    if (layers[i]) Drift(*layers[i], static_cast<float>(i), t);
  for (std::size_t i = 0; i < rings.size(); ++i) {
    const Ref<BackdropRing>& ring = rings[i];
    if (!ring) continue;
    SetAngle(ring, 52 * static_cast<float>(i) + ring->degreesPerSecond * t);
    engine::SetColor(ring->object().Get<engine::Graphic>(), ColorOf(ring->tint).WithAlpha(ring->alpha * intensity));
  }
  if (motes) motes->color = ColorOf(motesTint).WithAlpha(motesAlpha * intensity);
}

void MatchEndBackdrop::Drift(const BackdropLayer& layer, float index, float t) const {
  auto* image = layer.object().Get<engine::RawPicture>();
  if (!image) return;
  Vec2 tile{std::max(layer.tileSize.x, 1.0f), std::max(layer.tileSize.y, 1.0f)}, size = image->transform().Size();
  // The offset wraps within one tile, which the repeating texture hides. The size counts tiles:
  // 2300 over a tile of 1150 shows two.
  image->uv = {base::Repeat(-layer.speed.x * t / tile.x, 1.0f), base::Repeat(layer.speed.y * t / tile.y, 1.0f),
               size.x / tile.x, size.y / tile.y};
  // The sine is brought to 0 to 1, and the index sets the layers out of step. A twinkle of 0.4
  // dims a layer to 60% at most.
  float twinkle = (0.5f * std::sin(0.9f * t + 1.7f * index) + 0.5f) * layer.twinkle;
  image->color = ColorOf(layer.tint).WithAlpha((layer.floor + layer.alpha * intensity) * (1 - twinkle));
}

}  // namespace match
