#pragma once
// What single controls do when the pointer enters them.

#include <functional>

#include "content/sound_entry.h"
#include "engine/ui/pointer_event.h"
#include "ui/sound/own_sounds.h"

namespace engine {
class Selectable;
}

namespace ui {

// Plays a sound of its own, in place of the usual ones.
class UIHoverSound : public engine::Component,
                     public engine::HoverHandler,
                     public HasOwnHoverSound,
                     public HasOwnClickSound {
 public:
  using EntryGetter = std::function<const content::SoundEntry*()>;
  static UIHoverSound* Attach(engine::Part target, EntryGetter entryGetter);

  void PointerEnter(engine::PointerEvent& event) override;

 private:
  EntryGetter _entryGetter;
  engine::Ref<engine::Selectable> _selectable;
};

// Shows the second of its object's children in place of the first.
class ButtonHoverSwap : public engine::Component, public engine::HoverHandler {
 public:
  void Created() override;
  void PointerEnter(engine::PointerEvent&) override { Show(_child1, _child0); }
  void PointerExit(engine::PointerEvent&) override { Show(_child0, _child1); }

 private:
  static void Show(engine::Part shown, engine::Part hidden);
  engine::Ref<engine::Object> _child0, _child1;
};

}  // namespace ui
