/*
 * Slides one nearly transparent, screen-filling blocker directly under the lowest open popup of
 * the menu scene. Resolve gathers the popups at each scene load; Late then looks every frame which
 * are open and moves or hides the blocker.
 */
#include "ui/escape/modal_popup_guard.h"

#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "ui/escape/escape_router.h"
#include "ui/style/gold_button_style.h"

namespace ui {

using engine::Object, engine::Ref;

void ModalPopupGuard::Created() {
  WhileAlive(world().scenes().loaded, [this](const std::string&, engine::Scenes::Mode) { Resolve(); });
  Resolve();
}

void ModalPopupGuard::Resolve() {
  _watched.clear();
  _canvas = _blocker = nullptr;
  if (world().scenes().Active() != MenuSceneName) return;
  // Inactive popups are gathered too, as one that is closed now may open later.
  for (ModalPopup* popup : world().All<ModalPopup>(engine::Inactive::Include)) _watched.emplace_back(popup);
}

bool ModalPopupGuard::IsOpen(Ref<ModalPopup> popup) {
  if (!popup) return false;
  if (popup->isOpen) return popup->isOpen();
  const auto* group = popup->object().Get<engine::Group>();
  return IsActive(popup) && (!group || group->alpha > 0.01f);
}

Object* ModalPopupGuard::TopLevelOf(Object& popup) {
  // The canvas comes from the first open popup and is kept until the next Resolve. A popup that
  // isn't under it yields null and is passed over.
  if (!_canvas) _canvas = engine::Part(CanvasOf(popup.Parent())).Get();
  Object* at = _canvas ? &popup : nullptr;
  while (at && _canvas != at->Parent()) at = at->Parent();
  return at;
}

void ModalPopupGuard::Late() {
  const Object* lowest = nullptr;
  for (Ref<ModalPopup> popup : _watched) {
    const Object* top = IsOpen(popup) ? TopLevelOf(popup->object()) : nullptr;
    if (top && (!lowest || top->SiblingIndex() < lowest->SiblingIndex())) lowest = top;
  }
  if (lowest) BlockBelow(*lowest);
  else SetActive(_blocker, false);
}

void ModalPopupGuard::BlockBelow(const Object& lowest) {
  if (!_blocker) {
    _blocker = _canvas->AddChild(BlockerName);
    _blocker->Add<EscapeBlocker>();
    _blocker->Add<engine::Picture>().color = {0, 0, 0, 1 / 255.0f};
    GoldButtonStyle::Stretch(_blocker->transform());
  }
  _blocker->SetActive(true);
  std::size_t popup = lowest.SiblingIndex(), blocker = _blocker->SiblingIndex();
  // Moving the blocker up shifts the popup down by one: with the blocker at 2 and the popup at 5,
  // it goes to 4 and the popup stays at 5. From 7 it goes to 5 and pushes the popup to 6.
  if (blocker + 1 != popup) _blocker->SetSiblingIndex(blocker < popup ? popup - 1 : popup);
}

}  // namespace ui
