#pragma once
// How good a position is in a player's eyes: who lives and has evolved, the energy, and whose king stands in danger.

#include "base/containers.h"
#include "core/model/game_state.h"

namespace arena {

class PositionJudge {
 public:
  static constexpr double win = 1000;

  double ValueFor(base::Name playerId, base::Name otherId, const core::GameState& state);

 private:
  // How likely the king falls next turn: the tiles that its enemies can strike against those where it may stand.
  double DangerOf(const core::Pawn& king, const core::GameState& state);
  double StrikeOf(const core::Pawn& enemy, const core::Pawn& king);
  double StrikeOf(const core::Spell& spell, const core::Pawn& enemy, const core::Pawn& king);
  double HoldOf(const core::Pawn& enemy, const core::Pawn& king);  // of spells that keep it where it is
  double TilesOf(const core::Spell& spell);

  base::OrderedMap<double, base::Name> _tilesOfSpells;
};

}  // namespace arena
