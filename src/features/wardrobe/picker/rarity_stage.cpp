/*
 * Lights a preview from behind. Two white pictures with their shape in the alpha channel are
 * painted in code and shared through `Lights`; each stage only tints them. `Show` finds or spawns
 * the stage under its host and `Apply` sets colours and speeds, after which `Frame` derives every
 * angle and spark from the clock, with nothing added up between frames.
 */
#include "features/wardrobe/picker/rarity_stage.h"

#include <cmath>
#include <numbers>

#include "ui/identity/paint_image.h"
#include "ui/identity/rarity_screen.h"

namespace features {
namespace {

using base::Clamp01;
constexpr float pi = std::numbers::pi_v<float>;

// The floor keeps negative values in range: -0.25 gives 0.75. `RaysAt` needs this, as half of its
// angles are negative.
float Fraction(double value) { return static_cast<float>(value - std::floor(value)); }

// A smooth fall from 1 in the middle to 0 at distance 1; halfway out it is 0.5. The corners stay
// clear.
float GlowAt(Vec2 at) {
  float s = Clamp01(1 - std::hypot(at.x, at.y));
  return s * s * (3 - 2 * s);
}

float RaysAt(Vec2 at) {
  constexpr float rays = 14, lit = 0.35f;
  // Each of the 14 sectors runs from 0 to 1 with its ray at 0.5, fading to nothing 0.175 to either
  // side. The factor 3 darkens the middle, up to a third of the way out.
  float distance = std::hypot(at.x, at.y), across = Fraction(std::atan2(at.y, at.x) / (2 * pi) * rays);
  return Clamp01(1 - distance) * Clamp01(3 * distance) * Clamp01(1 - std::abs(across - 0.5f) * 2 / lit);
}

struct Light {
  Light(std::string name, int side, float (*alphaAt)(Vec2))
      : texture(std::move(name), ui::PaintImage(side, side, [&](int x, int y) {
                  // Takes pixel centres to -1..1: with side 128, x = 0 gives about -0.992 and x =
                  // 127 gives 0.992.
                  return Color{1, 1, 1, alphaAt(Vec2{x + 0.5f, y + 0.5f} * (2.0f / side) - Vec2{1, 1})};
                })) {}
  // Has to stay above `sprite`, which is built from it.
  engine::Texture texture;
  Sprite sprite{texture};
};

struct Lights {
  explicit Lights(engine::World&) {}
  Light glow{"PreviewStageGlow", 128, &GlowAt}, rays{"PreviewStageRays", 256, &RaysAt};
};

Color Paler(Color c, float by) { return {c.r + (1 - c.r) * by, c.g + (1 - c.g) * by, c.b + (1 - c.b) * by, c.a}; }

}  // namespace

void RarityStage::Show(Part host, std::optional<content::CosmeticRarity> rarity, float size) {
  if (!host) return;
  Object* stage = host->Find("PreviewStage");
  // Spawned only once a rarity needs it, and afterwards hidden and reused.
  if (!stage && rarity) stage = engine::Spawn("wardrobe/rarity_stage", host);
  SetActive(stage, rarity.has_value());
  if (!stage || !rarity) return;
  stage->MoveFirst();
  SetSize(stage, {size, size});
  stage->GetOrAdd<RarityStage>().Apply(*rarity);
}

void RarityStage::Created() {
  Lights& lights = world().System<Lights>();
  Ref<ui::RarityScreenSO> config = ui::RarityScreenSO::Instance();
  SetSprite(glow, lights.glow.sprite);
  SetSprite(rays, lights.rays.sprite);
  SetSprite(rays2, lights.rays.sprite);
  for (Ref<Picture> spark : sparks)
    SetSprite(spark, config && config->spark ? config->spark : Ref<Sprite>(lights.glow.sprite));
}

void RarityStage::Apply(content::CosmeticRarity rarity) {
  auto rank = static_cast<std::size_t>(rarity);
  Color tint = content::CosmeticRarityInfo::Border(rarity);
  // Rank 0 has no rays, a spin of 6 and 2 sparks; rank 2 has ray alpha 0.24, a spin of 14 and up
  // to 8 sparks.
  _rayAlpha = rank == 0 ? 0 : 0.1f + 0.07f * rank;
  _spin = 6.0f + 4 * rank;
  SetColor(glow, tint.WithAlpha(0.35f + 0.12f * rank));
  SetColor(rays, Paler(tint, 0.25f).WithAlpha(_rayAlpha));
  SetColor(rays2, tint.WithAlpha(0.6f * _rayAlpha));
  for (std::size_t i = 0; i < sparks.size(); ++i) {
    SetActive(sparks[i], i < 3 * rank + 2);
    SetColor(sparks[i], Paler(tint, 0.5f).WithAlpha(0));
  }
}

void RarityStage::Frame() {
  double time = engine::Time().realTime;
  if (_rayAlpha > 0) {
    SetAngle(rays, static_cast<float>(std::fmod(-_spin * time, 360)));
    // Turns against the first rays at 0.6 of their speed, 11 degrees ahead.
    SetAngle(rays2, static_cast<float>(std::fmod(0.6 * _spin * time + 11, 360)));
  }
  for (std::size_t i = 0; i < sparks.size(); ++i)
    if (IsActive(sparks[i])) MoveSpark(i, time);
}

void RarityStage::MoveSpark(std::size_t index, double time) {
  float angle = 0.4f * (index % 3) + 2 * pi * index / 10, radius = 0.3f + 0.045f * (index % 4);
  // A cycle lasts about 2.2 seconds, shifted for each spark. Halfway, a spark is 22 wide, at alpha
  // 0.9 and 7 up; at both ends its alpha is 0, which hides the jump back.
  float progress = Fraction(0.45 * time + 0.37 * index), bright = Clamp01(std::sin(pi * progress));
  Vec2 rest = Vec2{std::cos(angle), std::sin(angle)} * radius * transform().Size();
  SetAlpha(Ref<Graphic>(sparks[index]), 0.9f * bright);
  SetSize(sparks[index], Vec2{1, 1} * (10 + 12 * bright));
  SetPosition(sparks[index], rest + Vec2{0, 14 * progress});
}

}  // namespace features
