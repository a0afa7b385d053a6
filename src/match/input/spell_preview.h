#pragma once
// Shows what a spell would do, where it is aimed or when its button is pointed at.

#include "match/board/planning_input.h"
#include "match/orchestration/planning/tile_marks.h"

namespace match {

class SpellPreview {
 public:
  SpellPreview(PlanningInput& input, TileMarks& range) : _input(input), _range(range) {}

  void Aim(Position tile);  // each frame, where the pointer is

  void ShowOnSelf(const Pawn& pawn, const core::Spell& spell);
  void ShowPassiveAura(const Pawn& pawn, const core::Spell& spell);  // stays while nothing is aimed
  void Clear();

 private:
  void Show(const Pawn& caster, const core::Spell& spell, Position target);

  PlanningInput& _input;
  TileMarks& _range;  // hidden where icons lie over it
  TileMarks _area;
  std::optional<Position> _aimedAt;
  bool _showsAura = false;
};

}  // namespace match
