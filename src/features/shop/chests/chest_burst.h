#pragma once
// What a chest throws out when it opens: a beam of light, shock rings, sparks, coins and confetti.

#include "features/shop/chests/chest_look.h"

namespace features {

class ChestBurst : public Component {
 public:
  Ref<Picture> beam;
  Ref<Object> effectsRoot;
  FIELDS(ChestBurst, beam, effectsRoot)

  void Play(const ChestLook& look);
  void Clear();

  void Created() override;

 private:
  Picture& Add(std::string_view name, Ref<Sprite> sprite, Color color, Vec2 at, Vec2 size);
  void SpawnRings(const ChestFx& fx);
  void SpawnSparksAndCoins(const ChestFx& fx);
  void SpawnConfetti(const ChestFx& fx);
  Sequence Beam(ChestFx fx);

  std::vector<Ref<Picture>> _effects;
};

}  // namespace features
