#pragma once
// Does something when it is clicked:
//
//   <button click="Close">FERMER</button>                 an operation of the view above
//   WhenClicked(buyButton, *this, &ShopView::Buy);        or a handler, for as long as the view lives

#include "engine/objects/action.h"
#include "engine/ui/selectable.h"

namespace engine {

struct Button : Selectable, ClickHandler {
  Action click;
  FIELDS_AFTER(Selectable, Button, click)

  base::Event<> clicked;
  void Invoke();                    // as a click does, whether it is interactable or not

  void PointerClick(PointerEvent& event) override;
};

// Nothing for a missing button. The same handler under the same key replaces the earlier one.
template <class Owner, class Handler>
void WhenClicked(Ref<Button> button, Owner& owner, Handler handler, std::string_view key = {}) {
  if (button) owner.WhileAlive(button->clicked, handler, key);
}

// Two states: its mark shows when it is checked.
struct Toggle : Selectable, ClickHandler {
  bool isChecked = false;           // may be written: nobody is told then
  Ref<Object> mark;
  Action change;
  FIELDS_AFTER(Selectable, Toggle, isChecked, (mark, MayMiss), change)

  base::Event<bool> changed;
  void Set(bool checked);           // tells

  void Enabled() override;
  void Late() override;
  void PointerClick(PointerEvent& event) override;
};

void SetChecked(Ref<Toggle> toggle, bool isChecked);  // tells nobody

}  // namespace engine
