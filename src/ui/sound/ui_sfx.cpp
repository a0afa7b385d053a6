/*
 * Follows the pointer once a frame and plays the hover and click sounds for the control beneath
 * it. A press remembers its control and place, and the release sounds only if it still fits both.
 * Code that plays its own sound marks the current frame number, and the usual sound is dropped
 * when it finds that mark, which is why Late has to run after the click handlers.
 */
#include "ui/sound/ui_sfx.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "engine/objects/world.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/pointers.h"
#include "engine/ui/slider.h"
#include "ui/pointer/input_helper.h"
#include "ui/sound/own_sounds.h"

namespace ui {
namespace {

// A control entered sooner than this after the last hover sound stays silent.
constexpr double minHoverInterval = 0.06;  // seconds

// Where it isn't, the usual sound stays.
bool IsRecorded(SoundPicker picker) { return picker && content::Load((content::Get().sounds.*picker).clip); }

std::int64_t FrameNumber() { return engine::Time().frame; }

}  // namespace

void UiSfx::Boot() {
  if (_instance) return;
  engine::Object& object = engine::World::Current().Create("UiSfx");
  object.SurviveScenes();
  _instance = object.Add<UiSfx>();
}

void UiSfx::Replace(SoundPicker picker) {
  if (!IsRecorded(picker)) return;
  SuppressClick();
  SoundManager::Sfx(picker);
}

void UiSfx::ReplaceHover(SoundPicker picker) {
  if (!IsRecorded(picker)) return;
  _hoverHandledFrame = FrameNumber();
  SoundManager::Sfx(picker);
}

// The mark holds for the current frame only; set in a later frame than the release, it comes too
// late for that click.
void UiSfx::SuppressClick() { _clickHandledFrame = FrameNumber(); }

void UiSfx::Late() {
  // When a finger lifts there may be no pointer any more, yet Release still has to see that frame.
  if (!InputHelper::HasPointer() && !InputHelper::TouchReleasedThisFrame()) return;
  base::Vec2 place = InputHelper::PointerPosition();
  bool isMouse = !InputHelper::IsTouchActive() && !InputHelper::TouchReleasedThisFrame();
  if (isMouse) Hover(place);
  // The press is handled before the release, so a tap that begins and ends within one frame still
  // counts.
  if (InputHelper::PressedThisFrame()) {
    _pressed = SelectableUnder(place);
    _pressPlace = place;
  }
  if (InputHelper::PrimaryReleased()) Release(place);
}

void UiSfx::Hover(base::Vec2 place) {
  // Moves up to about 0.7 units are ignored, as 0.5 * 0.5 + 0.5 * 0.5 = 0.5. _lastPointer stays
  // put meanwhile, so a slow drift adds up until it counts. A control that slides under a resting
  // pointer makes no sound.
  if (base::Vec2 way = place - _lastPointer; way.x * way.x + way.y * way.y <= 0.5f) return;
  _lastPointer = place;
  engine::Selectable* control = SelectableUnder(place);
  if (_hovered == control) return;
  // Noted before the checks below: a control that was silent on entry doesn't sound later while
  // the pointer stays on it.
  _hovered = control;
  double now = world().clock().realTime;
  if (!control || !SoundsOnHover(*control) || _hoverHandledFrame == FrameNumber() ||
      now - _lastHoverTime < minHoverInterval)
    return;
  SoundManager::Sfx(&Sounds::uiHover);
  _lastHoverTime = now;
}

bool UiSfx::SoundsOnHover(const engine::Selectable& control) const {
  auto* asked = control.object().Get<UiSfxOverride>();
  return control.CanInteract() && !control.object().Get<HasOwnHoverSound>() && !(asked && asked->noHover);
}

void UiSfx::Release(base::Vec2 place) {
  engine::Selectable* control = SelectableUnder(place);
  // _pressed is cleared whatever the outcome, so each press serves one release at most.
  bool isSame = std::exchange(_pressed, nullptr) == control;
  // The pointer may stray up to twice the drag threshold: with a threshold of 10, a distance of 20
  // still clicks and 21 doesn't.
  if (!control || !isSame || !control->CanInteract() || (place - _pressPlace).Length() > 2 * engine::DragThreshold())
    return;
  if (_clickHandledFrame != FrameNumber() && !control->object().Get<HasOwnClickSound>()) PlayClick(*control);
}

void UiSfx::PlayClick(const engine::Selectable& control) {
  using Kind = UiSfxOverride::Kind;
  auto* asked = control.object().Get<UiSfxOverride>();
  switch (asked ? asked->kind : Kind::Default) {
    case Kind::None: return;
    case Kind::Back: return SoundManager::Sfx(&Sounds::uiBack);
    case Kind::Tab: return SoundManager::Sfx(&Sounds::uiTab);
    case Kind::Confirm: return SoundManager::Sfx(&Sounds::uiConfirm);
    // asked can't be null here, since without an override the kind is Default.
    case Kind::Custom: SoundManager::Instance().PlaySound(asked->custom); return;
    case Kind::Default: break;
  }
  const engine::Object& object = control.object();
  // Reached only for the default kind; an override that names another kind does sound on these
  // controls.
  if (object.Get<engine::Slider>() || object.Get<engine::Scrollbar>() || object.Get<engine::InputField>()) return;
  SoundManager::Sfx(object.Get<engine::Toggle>() ? &Sounds::uiToggle : &Sounds::uiClick);
}

// The control that a click there would reach, or else a press.
engine::Selectable* UiSfx::SelectableUnder(base::Vec2 place) const {
  engine::Pointers& pointers = world().System<engine::Pointers>();
  engine::Object* target = pointers.IsOverUi(place) ? pointers.Find(place) : nullptr;
  if (engine::Object* clicked = engine::ClickTarget(target)) target = clicked;
  else
    while (target && !target->Get<engine::PressHandler>()) target = target->Parent();
  // Parents are not searched for a Selectable: a handler without one counts as no control, even
  // inside a button.
  return target ? target->Get<engine::Selectable>() : nullptr;
}

}  // namespace ui
