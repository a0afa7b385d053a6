#pragma once
// Panels that move up while one of their fields is written in, so that the keyboard doesn't hide it.

#include "engine/ui/input_field.h"

namespace ui {

// By an authored distance.
class InputFieldLift : public engine::Component {
 public:
  engine::Ref<engine::Object> panelToMove;  // none: its own
  float liftY = 300;
  float lerpSpeed = 14;  // 0: it jumps
  bool mobileOnly = true;
  FIELDS(InputFieldLift, (panelToMove, engine::MayMiss), liftY, lerpSpeed, mobileOnly)

  void OnSelect();
  void OnDeselect();
  OPERATIONS(InputFieldLift, OnSelect, OnDeselect)

  void Created() override;
  void Enabled() override;
  void Frame() override;

 private:
  int _focusCount = 0;
  base::Vec2 _rest;
};

// By as much as the keyboard would cover of the field.
class MobileKeyboardAdjuster : public engine::Component {
 public:
  static inline bool Active = false;

  engine::Ref<engine::Object> panelToMove;        // none: its own
  float padding = 40, keyboardSafetyBuffer = 80;  // pixels
  float fallbackKeyboardHeightRatio = 0.5f;
  float lerpSpeed = 14;
  bool mobileOnly = true, debugLog = false;
  FIELDS(MobileKeyboardAdjuster, (panelToMove, engine::MayMiss), padding, keyboardSafetyBuffer,
         fallbackKeyboardHeightRatio, lerpSpeed, mobileOnly, debugLog)

  void Created() override;
  void Enabled() override;
  void Frame() override;

 private:
  float KeyboardTop() const;
  float WantedLift() const;

  engine::Ref<engine::InputField> _focused;
  base::Vec2 _rest;
};

}  // namespace ui
