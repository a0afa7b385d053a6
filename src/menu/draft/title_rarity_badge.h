/*
 * Declares the title plate as a component that is first given its text and rarity and then shown,
 * either with an entrance or already settled. The rarity kept here steers both the drawing and the
 * idle movement.
 */
#pragma once
// A player's title on a plate, <title-badge/>: the fewer hold the title, the grander it looks and enters.

#include "content/cosmetics/cosmetic_rarity.h"
#include "menu/common.h"

namespace menu {

class TitleRarityBadge : public Component {
 public:
  using CosmeticRarity = content::CosmeticRarity;

  Ref<Object> badge, gloss, fx;
  Ref<Group> group;
  Ref<Graphic> frame, rim, core, coreTop, glow, rays, halo, ring;
  Ref<Picture> icon;
  Ref<Text> label;
  // Sprites are looked up by the numeric value of the rarity, so their order in the layout
  // matters.
  std::vector<Ref<Graphic>> sparks, twinkles;
  std::vector<Ref<Sprite>> rarityIcons;
  FIELDS(TitleRarityBadge, badge, group, frame, rim, core, coreTop, icon, label, gloss, glow, fx, rays, halo, ring,
         sparks, twinkles, rarityIcons)

  static CosmeticRarity RarityFromPercent(float percent);

  CosmeticRarity Rarity() const { return _rarity; }
  void Set(std::string_view text, CosmeticRarity rarity);
  // The delay is in real seconds, and a call during an entrance starts it over from hidden.
  void Play(float delay);
  void ShowStatic();
  void Hide();
  void MoveFxTo(Part layer);
  void LateFollowNow();

  void Frame() override;
  void Late() override { LateFollowNow(); }

 private:
  bool IsLegendary() const { return _rarity == CosmeticRarity::Legendary; }
  Sequence Enter(float delay);
  void DrawPlate(float a);
  void DrawBurst(float t);
  void DrawRays(float t);
  void Settle();
  void Shine(float u);

  CosmeticRarity _rarity = CosmeticRarity::Common;
  // Empty while the plate is hidden or entering; afterwards the real time at which it settled.
  std::optional<float> _idleStart;
};

}  // namespace menu
