/*
 * Gives a card its corner gem and animates it by rarity. AttachCorner finds or makes the gem and
 * sets it up; Frame then advances its clock and applies ScaleAt, which depends on rarity and time
 * alone and so also serves callers with clocks of their own.
 */
#include "ui/identity/rarity_icon.h"

#include <numbers>

namespace ui {
namespace {

using namespace engine;

// The width of a coin that turns once near the end of each period.
float CoinTurn(float time, float period) {
  // The width dips between 62% and 82% of the period. With a period of 3 it starts at 1.86 s, is
  // narrowest, 0.12, at 2.16 s and is full again at 2.46 s.
  float u = base::Repeat(time, period) / period;
  return 1 - 0.88f * base::Clamp01(1 - std::abs((u - 0.62f) / 0.2f * 2 - 1));
}

}  // namespace

// The period must not be 0, as it is a divisor.
float Swell(float time, float period) { return 0.5f + 0.5f * std::sin(2 * std::numbers::pi_v<float> * time / period); }

Vec2 RarityIcon::ScaleAt(CosmeticRarity rarity, float time) {
  switch (rarity) {
    case CosmeticRarity::Rare: return Vec2{1, 1} * (1 + 0.12f * Swell(time, 2.4f));
    case CosmeticRarity::Epic: return {CoinTurn(time, 3), 1};
    case CosmeticRarity::Legendary: return Vec2{CoinTurn(time, 2), 1} * (1 + 0.1f * Swell(time, 1.4f));
    default: return {1, 1};
  }
}

Ref<RarityIcon> RarityIcon::AttachCorner(Part parent, std::optional<CosmeticRarity> rarity, float size) {
  if (!parent) return nullptr;
  Object* gem = parent->Find("RarityIcon");
  bool shows = rarity && RarityScreenSO::Instance();
  SetActive(gem, shows);
  if (!shows) return nullptr;
  if (!gem) gem = &parent->AddChild("RarityIcon");
  auto& icon = gem->GetOrAdd<RarityIcon>();
  icon.Set(*rarity);
  constexpr float margin = 3;
  gem->transform().SetAnchors({1, 0}, {1, 0});
  // A central pivot lets the gem swell and turn in place. A size of 20 puts its middle at (-13,
  // 13) from the corner, 3 units clear of both edges at scale 1.
  gem->transform().SetPivot({0.5f, 0.5f});
  SetSize(gem, {size, size});
  SetPosition(gem, Vec2{-1, 1} * (margin + size / 2));
  gem->MoveLast();
  return &icon;
}

void RarityIcon::Set(CosmeticRarity newRarity) {
  rarity = newRarity;
  Picture& image = object().GetOrAdd<Picture>();
  if (Ref<RarityScreenSO> config = RarityScreenSO::Instance()) image.sprite = config->IconFor(rarity);
  image.keepsAspect = true;
  image.isPointerTarget = false;
  SetScale(this, 1);
}

void RarityIcon::Frame() {
  _time += static_cast<float>(Time().realDelta);
  transform().SetLocalScale({ScaleAt(rarity, _time), 1});
}

}  // namespace ui
