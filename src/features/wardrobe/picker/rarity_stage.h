#pragma once
// A glow, turning rays and rising sparks behind a preview, in the colour of a rarity and livelier with it.

#include "content/cosmetics/cosmetic_rarity.h"
#include "features/common.h"

namespace features {

class RarityStage : public Component {
 public:
  static constexpr bool needsRectangle = true;

  Ref<Picture> rays2, rays, glow;
  std::vector<Ref<Picture>> sparks;
  FIELDS(RarityStage, rays2, rays, glow, sparks)

  // Behind the host's other children. Without a rarity it hides.
  static void Show(Part host, std::optional<content::CosmeticRarity> rarity, float size);

  void Created() override;
  void Frame() override;

 private:
  void Apply(content::CosmeticRarity rarity);
  void MoveSpark(std::size_t index, double time);

  float _rayAlpha = 0, _spin = 0;  // degrees a second
};

}  // namespace features
