/*
 * Gives single controls their own reaction to the pointer: a sound chosen at the moment of entry,
 * or a swap between two children.
 */
#include "ui/sound/hover_sound.h"

#include "engine/ui/selectable.h"
#include "ui/sound/sound_manager.h"

namespace ui {

UIHoverSound* UIHoverSound::Attach(engine::Part target, EntryGetter entryGetter) {
  if (!target) return nullptr;
  // A second Attach on the same object reuses the component and replaces its getter.
  auto& sound = target->GetOrAdd<UIHoverSound>();
  sound._entryGetter = std::move(entryGetter);
  sound._selectable = target->Get<engine::Selectable>();
  return &sound;
}

void UIHoverSound::PointerEnter(engine::PointerEvent&) {
  // An object without a Selectable plays regardless; one that can't interact stays silent.
  if ((_selectable && !_selectable->CanInteract()) || !_entryGetter) return;
  const content::SoundEntry* entry = _entryGetter();
  if (entry) SoundManager::Instance().PlaySound(*entry);
}

void ButtonHoverSwap::Created() {
  // With fewer than two children nothing is swapped and both references stay empty.
  if (object().ChildCount() < 2) return;
  _child0 = object().Child(0);
  _child1 = object().Child(1);
  Show(_child0, _child1);
}

void ButtonHoverSwap::Show(engine::Part shown, engine::Part hidden) {
  SetActive(hidden, false);
  SetActive(shown, true);
}

}  // namespace ui
