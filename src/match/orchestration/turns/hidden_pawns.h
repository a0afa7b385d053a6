#pragma once
// Where those pawns stand that the player can't see. A match on this device shows and keeps his view of each turn, but
// the rules go on with the whole state.

#include "base/containers.h"
#include "core/model/turn_result.h"
#include "match/common.h"

namespace match {

class HiddenPawns {
 public:
  core::TurnResult Hide(const core::TurnResult& result, Name playerId, const GameState& before);
  GameState PutBack(const GameState& view) const;

 private:
  base::OrderedMap<Position, Name> _places;  // after the last turn
};

}  // namespace match
