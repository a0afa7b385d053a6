#pragma once
// Explains the spell and the loot beside the pastille of a kind of enemies, while the pointer is on them.

#include "match/common.h"

namespace match {

class Pastille;

class EnemyTooltips {
 public:
  explicit EnemyTooltips(Component& owner) : _owner(owner) {}

  void Follow(const Pastille* pastille, const Pawn* enemy, Vec2 pointer);  // none: the pointer is elsewhere
  void ForgetDismissed();  // on phones a tooltip stays until a tap closes it

 private:
  void Show(std::string_view title, std::string_view description);

  Component& _owner;
  Ref<Object> _area;  // whose tooltip shows
};

}  // namespace match
