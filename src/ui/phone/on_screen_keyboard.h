#pragma once
// How much of the screen a phone's keyboard hides.

#include <functional>
#include <optional>

#include "engine/ui/devices.h"
#include "engine/ui/input_field.h"

namespace ui {

class OnScreenKeyboard {
 public:
  struct Insets {  // in the pixels of the system's view of the game
    float viewHeight = 0;
    std::optional<float> keyboard;
  };
  static inline std::function<engine::ScreenKeyboard()> Reported = &engine::CurrentScreenKeyboard;
  static inline std::function<Insets()> AskSystem;  // exact, where a port fills it; it may throw

  static constexpr float usualShare = 0.45f;  // of the screen's height

  static void Close();  // for what it would cover
  float Top();          // pixels; 0 while it is not there

 private:
  std::optional<float> TopBySystem();

  bool _imeInsetsUnavailable = false;
  float _imeTopCache = 0;
  std::int64_t _imeNextPollFrame = 0;
};

// Panels that move up while one of their fields is written in, so that the keyboard doesn't hide it: by an authored
// distance.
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
  float MayRise() const;  // pixels above where it stands now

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
