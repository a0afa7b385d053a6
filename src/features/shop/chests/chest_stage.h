#pragma once
// The chest itself: it waits, shakes, bursts open and sinks away. One of these moves it at a time.

#include "features/shop/chests/chest_effects.h"

namespace features {

struct ChestHoverProbe : Component, engine::HoverHandler {
  std::function<void()> onEnter, onExit;

  void PointerEnter(engine::PointerEvent&) override {
    if (onEnter) onEnter();
  }
  void PointerExit(engine::PointerEvent&) override {
    if (onExit) onExit();
  }
};

class ChestStage : public Component {
 public:
  static constexpr float KickPeriod = 2.4f, MinChargeSeconds = 1.1f;
  static constexpr Color FallbackChestColor{0.62f, 0.66f, 0.72f, 1};

  Ref<ChestAmbience> ambience;
  Ref<ChestBurst> burst;
  Ref<Graphic> halo, floorShadow, floorRing, ripple, flash;
  Ref<Object> chestBox;
  Ref<Picture> chestImage;
  FIELDS(ChestStage, ambience, burst, halo, floorShadow, floorRing, ripple, flash, chestBox, chestImage)

  void ShowClosed(const ChestLook& look);
  void StartCharge();  // until `Burst`
  Sequence Burst();    // once the charge has had its time
  void StartSinking() { _routine.Restart(*this, Sink()); }

  void Created() override;

 private:
  void ApplyChestSprite(bool opened);
  void PlaceChest(Vec2 offset, float degrees, float scale);
  void Idle(float t, float hover);
  void Charge(float t);
  Sequence Idling();
  Sequence Charging();
  Sequence Sink();

  ChestLook _look;
  engine::SequenceHandle _routine;
  bool _isClosed = false, _isHovered = false, _isAnswered = false;
};

}  // namespace features
