#pragma once
// What a computer player knows of invisible enemies: where it saw them last.

#include <map>

#include "core/model/action.h"
#include "core/model/game_state.h"

namespace core {

class KnownPositions {
 public:
  explicit KnownPositions(const GameState& start);  // in which everybody is seen once
  void Update(const GameState& state, base::Name aiPlayerId);  // after each turn

  // The state as that player takes it to be.
  GameState View(const GameState& state, base::Name aiPlayerId) const;

 private:
  std::map<std::string_view, Position> _tiles;  // by pawn id
};

// A plan without what invisible pawns do.
PlayerActions WithoutInvisible(const PlayerActions& plan, const GameState& state);

}  // namespace core
