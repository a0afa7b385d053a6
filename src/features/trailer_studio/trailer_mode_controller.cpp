/*
 * Turns three keys into three switches, each with its own record of what it hid. A key press flips
 * a group in Frame, and while a group is on, Late repeats its hiding pass to catch newcomers. The
 * passes therefore run over the same things again and again and note each of them once. Restore
 * works from those notes alone, and disabling the controller restores all three groups.
 */
#include "features/trailer_studio/trailer_mode_controller.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/devices.h"
#include "features/trailer_studio/trailer_studio_director.h"
#include "match/board/parts/pawn_effect_display.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using base::Format, engine::Inactive, engine::Input, engine::Key;

// Compares by address, so that the repeated passes do not let a list grow with the same item.
template <class T>
void Remember(std::vector<Ref<T>>& list, T& item) {
  if (std::ranges::count(list, &item, &Ref<T>::Get) == 0) list.push_back(item);
}

}  // namespace

// A component that is off already is not noted, or Restore would switch on what somebody else had
// switched off.
void TrailerModeController::Hidden::Disable(Component& component) {
  if (!component.IsEnabled()) return;
  component.SetEnabled(false);
  Remember(disabled, component);
}

void TrailerModeController::Hidden::Undraw(Graphic& graphic) {
  if (std::exchange(graphic.isVisible, false)) Remember(undrawn, graphic);
}

// Empties the group first, isOn included, and works from the old copy. That is why Toggles sets
// isOn only when it switches a group on.
void TrailerModeController::Hidden::Restore() {
  Hidden was = std::exchange(*this, {});
  for (Ref<Object> object : was.deactivated) SetActive(object, true);
  for (Ref<Graphic> graphic : was.undrawn)
    if (graphic) graphic->isVisible = true;
  for (Ref<Component> component : was.disabled)
    if (component) component->SetEnabled(true);
  for (Ref<match::PawnEffectDisplay> display : was.badges)
    if (display) display->SetVisible(true);
}

// --- the keys ---------------------------------------------------------------------------------------------------

void TrailerModeController::Frame() {
  if (requireCtrl && !Input()[Key::LeftControl].isHeld && !TrailerStudioDirector::OwnGame()) return;
  // Toggles has run the hiding pass by now, so the count is that of this press. After a restore
  // the list is empty and the count reads 0.
  if (Toggles(toggleCanvasKey, _canvases))
    Log(Format("UI écran {0} ({1} canvas)", _canvases.isOn ? "masquée" : "restaurée", _canvases.disabled.size()));
  if (Toggles(toggleCustomKey, _custom))
    Log(Format("Objets personnalisés {0} {1}", _custom.isOn ? "masqués" : "restaurés",
               ui::Loc::T("code.trailermodecontroller.0_references_mode_1", customHideTargets.size(),
                          base::NameOf(customHideMode))));
  if (Toggles(toggleBoardOverlaysKey, _overlays))
    Log(Format("Overlays de plateau {0} ({1} renderers, {2} PawnEffectDisplay)",
               _overlays.isOn ? "masqués" : "restaurés", _overlays.undrawn.size(), _overlays.badges.size()));
}

bool TrailerModeController::Toggles(Key key, Hidden& group) {
  if (key == Key::None || !Input()[key].wentDown) return false;
  if (group.isOn) group.Restore();
  else group.isOn = true;
  // Hides at once, so that the caller can log the counts. After a restore, another group that is
  // still on hides again what the two share and notes it as its own.
  Late();
  return true;
}

void TrailerModeController::Log(const std::string& message) const {
  if (logToggles) base::LogInfo("[TrailerMode] " + message);
}

void TrailerModeController::Disabled() {
  for (Hidden* group : {&_canvases, &_custom, &_overlays}) group->Restore();
}

// --- hiding -----------------------------------------------------------------------------------------------------

void TrailerModeController::Late() {
  if (_canvases.isOn) HideCanvases();
  if (_custom.isOn) HideCustom();
  if (_overlays.isOn) HideOverlays();
}

void TrailerModeController::HideCanvases() {
  for (engine::Canvas* canvas : world().All<engine::Canvas>()) _canvases.Disable(*canvas);
}

void TrailerModeController::HideCustom() {
  for (Ref<Object> target : customHideTargets) {
    if (!target) continue;
    // Restore walks the lists of both modes, so the mode may change while the group is on.
    if (customHideMode == CustomHideMode::SetActive) {
      // Asked before SetActive, so a target that was inactive from the start stays so after
      // Restore.
      if (target->IsActiveSelf()) Remember(_custom.deactivated, *target);
      target->SetActive(false);
      continue;
    }
    for (engine::Canvas* canvas : target->AllInChildren<engine::Canvas>(Inactive::Include)) _custom.Disable(*canvas);
    for (Graphic* graphic : target->AllInChildren<Graphic>(Inactive::Include))
      graphic->IsInWorld() ? _custom.Undraw(*graphic) : _custom.Disable(*graphic);
  }
}

void TrailerModeController::HideOverlays() {
  if (hidePawnEffectDisplays)
    for (auto* display : world().All<match::PawnEffectDisplay>(Inactive::Include)) {
      display->SetVisible(false);
      Remember(_overlays.badges, *display);
    }
  for (Graphic* graphic : world().All<Graphic>())
    if (graphic->isVisible && graphic->IsInWorld() && IsBoardOverlay(*graphic)) _overlays.Undraw(*graphic);
}

bool TrailerModeController::IsBoardOverlay(const Graphic& graphic) const {
  auto isNamedSo = [this](const Object* object) {
    return std::ranges::any_of(overlayNamePrefixes, [object](const std::string& prefix) {
      // An empty prefix would match every name. Case is ignored: "highlight_3" matches
      // "Highlight".
      return !prefix.empty() && base::EqualAnyCase(object->Name().substr(0, prefix.size()), prefix);
    });
  };
  auto* badges = graphic.object().InParents<match::PawnEffectDisplay>(Inactive::Include);
  // A badge's own graphics are left to its SetVisible. With hidePawnEffectDisplays off they stay
  // on show, even with a sorting order in the range below.
  if (badges && badges->Contains(graphic)) return false;
  if (graphic.sortingOrder >= overlayMinSortingOrder && graphic.sortingOrder <= overlayMaxSortingOrder) return true;
  for (const Object* part = &graphic.object(); part; part = part->Parent())
    if (isNamedSo(part)) return true;
  return false;
}

}  // namespace features
