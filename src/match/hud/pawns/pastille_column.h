#pragma once
// The pawns of one side, down an edge of the screen. Each child is a slot that holds a pastille.

#include "base/small_list.h"
#include "match/hud/hud_focus.h"

namespace match {

class EnemyGroups;
class Pastille;

// The king first, then the champions in the order of the state, the fallen too. None for a slot that stays empty.
using ColumnOrder = base::SmallList<const Pawn*, 12>;
ColumnOrder GetOrderedPawnsForPanel(Name playerId, const GameState& state, std::size_t slotCount);
Pastille* GetPastilleFromSlot(const Object* slot);

class PastilleColumn : public Component {
 public:
  static constexpr bool needsRectangle = true;

  void ShowTeam(Name playerId, const GameState& state, const HudFocus& focus);
  void ShowGroups(const EnemyGroups& groups, const GameState& state, const HudFocus& focus);
  void SlideTeam(const HudFocus& focus, float offset, float speed);
  void SlideGroups(const EnemyGroups& groups, const HudFocus& focus, float offset, float speed);

  Pastille* At(std::size_t slot) const { return GetPastilleFromSlot(object().Child(slot)); }
  Pastille* Find(const Pawn& pawn, const GameState& state) const;
  std::optional<std::size_t> SlotAt(Vec2 pixel) const;
};

// Shrinks the slots of a column until all that show fit its height.
class PastilleColumnFit : public Component {
 public:
  static constexpr bool needsRectangle = true;
  float minScale = 0.5f;
  FIELDS(PastilleColumnFit, minScale)

  void Late() override;

 private:
  float _applied = 1;
};

}  // namespace match
