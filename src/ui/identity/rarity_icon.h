#pragma once
// The small gem in the corner of a card. The rarer, the livelier.

#include "engine/objects/object.h"
#include "ui/identity/rarity_screen.h"

namespace ui {

// From 0 to 1 and back, once in a period; at time 0 it is half way up.
float Swell(float time, float period);

class RarityIcon : public engine::Component {
 public:
  CosmeticRarity rarity = CosmeticRarity::Common;
  FIELDS(RarityIcon, rarity)

  // Inside the lower right corner. Without a rarity the one that is there hides.
  static engine::Ref<RarityIcon> AttachCorner(engine::Part parent, std::optional<CosmeticRarity> rarity, float size);
  static base::Vec2 ScaleAt(CosmeticRarity rarity, float time);
  void Set(CosmeticRarity newRarity);

  void Created() override { Set(rarity); }
  void Frame() override;

 private:
  float _time = 0;
};

}  // namespace ui
