#pragma once
// The portrait of a champion where the fallen are picked.

#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "match/common.h"

namespace match {

struct ReviveSlot : engine::Button {
  Ref<engine::Picture> iconPawn;
  FIELDS_AFTER(Button, ReviveSlot, iconPawn)

  base::Event<> entered, left;  // by the pointer, while it is interactable

  void PointerEnter(engine::PointerEvent& event) override {
    Button::PointerEnter(event);
    if (CanInteract()) entered.Raise();
  }
  void PointerExit(engine::PointerEvent& event) override {
    Button::PointerExit(event);
    if (CanInteract()) left.Raise();
  }
};

}  // namespace match
