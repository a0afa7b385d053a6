#pragma once
// Turns a card over while it is pointed at. A click opens it; of a finger the first tap only turns it.

#include "engine/ui/pointer_event.h"
#include "features/common.h"

namespace features {

class ProfileCardFlip : public Component, public engine::HoverHandler, public engine::ClickHandler {
 public:
  Ref<Object> front, back;
  float halfSeconds = 0.12f, hoverScale = 1.04f;
  FIELDS(ProfileCardFlip, front, back, halfSeconds, hoverScale)

  std::function<void()> onOpen;

  void Enabled() override;
  void Frame() override;
  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent& event) override;
  void PointerClick(engine::PointerEvent& event) override;

 private:
  void ShowFace(bool isBack);
  void ApplyScales();

  bool _wantBack = false, _showingBack = false, _closing = false;
  float _phase = 1;  // 0: edge-on
};

}  // namespace features
