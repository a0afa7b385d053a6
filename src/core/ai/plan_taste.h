#pragma once
// What makes an opponent play like somebody, whatever a plan is worth: it likes to act, shoots at nobody without hope,
// gives each of its champions a turn, and seldom holds a king.

#include "base/random.h"
#include "core/model/action.h"
#include "core/model/game_state.h"

namespace core {

class PlanTaste {
 public:
  PlanTaste(const GameState& state, base::Name playerId, base::Random& random, float mercy);
  float Of(const PlayerActions& plan) const;

 private:
  const Spell* SpellOf(const GameAction& action) const;
  bool MayHoldKing(const Spell& spell, Position target, base::Name playerId) const;
  const GameState& _state;
  float _mercy;                    // what it takes to hold a king
  std::vector<base::Name> _eager;  // they want to play this turn
};

}  // namespace core
