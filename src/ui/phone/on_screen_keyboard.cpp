/*
 * Finds how far the keyboard reaches up the screen and raises panels out of its way. Both panel
 * components note a rest position in Created and let Approach carry the panel towards a target in
 * each Frame. InputFieldLift adds a fixed distance while a field has the focus;
 * MobileKeyboardAdjuster works the distance out from the overlap, with its own fallback height
 * instead of OnScreenKeyboard::Top.
 */
#include "ui/phone/on_screen_keyboard.h"

#include "base/log.h"
#include "base/maths.h"
#include "base/text.h"
#include "content/device/device_platform.h"
#include "engine/objects/world.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/phone/screen_edges.h"
#include "ui/pointer/input_helper.h"

namespace ui {

void OnScreenKeyboard::Close() {
  if (content::DevicePlatform::IsMobile()) engine::Deselect(engine::World::Current());
}

float OnScreenKeyboard::Top() {
  engine::ScreenKeyboard keyboard = Reported();
  if (!keyboard.isVisible) return 0;
  // The system's answer comes first, even if it is 0; then the engine's height, then the usual
  // share of the screen.
  return TopBySystem().value_or(keyboard.height > 0 ? keyboard.height : usualShare * ScreenSize().y);
}

std::optional<float> OnScreenKeyboard::TopBySystem() {
  constexpr int framesBetween = 5;
  if (!AskSystem || _imeInsetsUnavailable) return std::nullopt;
  // Asked at frame 100, the system is asked again from frame 105 on; until then the cached value
  // serves.
  if (engine::Time().frame < _imeNextPollFrame) return _imeTopCache;
  _imeNextPollFrame = engine::Time().frame + framesBetween;
  try {
    auto [viewHeight, keyboard] = AskSystem();
    // Converts from the view's pixels to the screen's: 800 of 2000 on a screen 1000 high gives
    // 400. A view without height gives 0 instead of a division by zero.
    return _imeTopCache = viewHeight < 1 ? 0 : keyboard.value_or(0) * ScreenSize().y / viewHeight;
  } catch (const std::exception& error) {
    // After one failure this instance does not ask again, which also keeps the warning to a single
    // line.
    _imeInsetsUnavailable = true;
    base::LogWarning(std::string("[MobileInputBar] The keyboard's height cannot be read, the engine's area is used: ") +
                     error.what());
    return std::nullopt;
  }
}

using content::DevicePlatform, engine::InputField;

static void Approach(engine::Object& panel, float y, float share) {
  constexpr float arrived = 0.01f;
  if (InputHelper::TouchCount() > 0) return;  // the tap that took the focus is meant for a button that must not move
  base::Vec2 at = panel.transform().AnchoredPosition();
  // Covers a share of the remaining way: from 0 to 300 at 0.25 it goes to 75, then 131.25. Close
  // to the target it snaps, as it would otherwise only creep nearer.
  panel.transform().SetAnchoredPosition({at.x, std::abs(y - at.y) < arrived ? y : base::Lerp(at.y, y, share)});
}

// --- by an authored distance ---

void InputFieldLift::Created() {
  if (!panelToMove) panelToMove = object();
  // Later positions are counted from here, so the panel has to stand at its resting place when
  // this runs.
  _rest = panelToMove->transform().AnchoredPosition();
  for (InputField* field : object().AllInChildren<InputField>(engine::Inactive::Include)) {
    WhileAlive(field->focused, &InputFieldLift::OnSelect);
    WhileAlive(field->left, &InputFieldLift::OnDeselect);
  }
}

void InputFieldLift::Enabled() {
  _focusCount = 0;
  SetPosition(panelToMove, _rest);
}

void InputFieldLift::OnSelect() {
  if (!mobileOnly || DevicePlatform::IsMobile()) ++_focusCount;
}

// Stops at 0 because OnSelect may have skipped counting on a desktop while this still runs.
void InputFieldLift::OnDeselect() { _focusCount = std::max(0, _focusCount - 1); }

float InputFieldLift::MayRise() const {
  if (!panelToMove || !panelToMove->Parent()) return 0;
  // With a rest of 0, a lift of 300 and the panel now at 120, 180 units remain; at a scale of 2
  // that is 360 pixels.
  float units = _rest.y + liftY - panelToMove->transform().AnchoredPosition().y;
  return units * panelToMove->Parent()->transform().Scale().y;
}

void InputFieldLift::Frame() {
  if (!panelToMove) return;
  Approach(*panelToMove, _rest.y + (_focusCount > 0 ? liftY : 0), lerpSpeed > 0 ? RealDelta() * lerpSpeed : 1);
}

// --- by what the keyboard covers ---

void MobileKeyboardAdjuster::Created() {
  // No field is listened to in that case, so Active must be set before the component is created.
  if (!Active) return SetEnabled(false);
  if (!panelToMove) panelToMove = object();
  _rest = panelToMove->transform().AnchoredPosition();
  for (InputField* field : object().AllInChildren<InputField>(engine::Inactive::Include)) {
    WhileAlive(field->focused, [this, field] { _focused = field; });
    WhileAlive(field->left, [this, field] {
      // If the next field reports its focus before this one reports its loss, the newer focus must
      // survive.
      if (_focused == field) _focused = nullptr;
    });
  }
}

void MobileKeyboardAdjuster::Enabled() {
  _focused = nullptr;
  if (Active) SetPosition(panelToMove, _rest);
}

void MobileKeyboardAdjuster::Frame() {
  if (Active && panelToMove) Approach(*panelToMove, _rest.y + WantedLift(), RealDelta() * lerpSpeed);
}

float MobileKeyboardAdjuster::KeyboardTop() const {
  engine::ScreenKeyboard keyboard = OnScreenKeyboard::Reported();
  if ((mobileOnly && !DevicePlatform::IsMobile()) || !keyboard.isVisible) return 0;
  // Without a reported height, a screen of 1080 gives 540 + 80 = 620 with the default values.
  return (keyboard.height > 0 ? keyboard.height : fallbackKeyboardHeightRatio * ScreenSize().y) + keyboardSafetyBuffer;
}

// Measured as if the panel were at rest, or it would sink back as soon as the field is clear.
float MobileKeyboardAdjuster::WantedLift() const {
  float keyboardTop = _focused ? KeyboardTop() : 0;
  float pixelsPerUnit = panelToMove->Parent() ? panelToMove->Parent()->transform().Scale().y : 1;
  if (keyboardTop <= 0 || pixelsPerUnit <= 0) return 0;
  float bottom = _focused->transform().Corners()[0].y;
  // Takes out the rise so far. With a field bottom at 500 and the panel 100 units up at scale 2,
  // the bottom at rest is 300; a keyboard top of 620 and a padding of 40 leave 360 pixels, a lift
  // of 180 units.
  float atRest = bottom - (panelToMove->transform().AnchoredPosition().y - _rest.y) * pixelsPerUnit;
  float overlap = keyboardTop + padding - atRest;
  if (debugLog)
    base::LogInfo(
        base::Format("[MobileKeyboardAdjuster] kbTop={0:F0} fieldBottom={1:F0} (rest={2:F0}) diff={3:F0} screenH={4}",
                     keyboardTop, bottom, atRest, overlap, DevicePlatform::ScreenHeight()));
  return std::max(0.0f, overlap) / pixelsPerUnit;
}

}  // namespace ui
