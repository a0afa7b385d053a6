#pragma once
// Marks the card that a kind of match hangs beside the player's column, such as a puzzle's panel. The board stands
// beside it, and a duel that is fought under it is seen all the same, as is the order of the spells. On phones it
// reaches under the players' bar, and the banners there give way to it.

#include "match/common.h"

namespace match {

class CameraController;

class SideCard : public Component {
 public:
  static constexpr bool needsRectangle = true;
  static Object* Shown() { return IsActive(_last) ? &_last->object() : nullptr; }

  void Enabled() override { _last = this; }
  void Late() override;
  void Disabled() override;

 private:
  float RaisedOffPlan() const;
  bool HidesDuel() const;
  bool HidesSpellOrder() const;

  static inline Ref<SideCard> _last;
  Ref<CameraController> _view;
  float _down = 0;  // from its own place: with the players' bar, under which it hangs, and off the plan
};

}  // namespace match
