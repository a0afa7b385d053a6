#pragma once
// What one resolved turn hands back, and what a player may see of it.

#include "core/model/game_state.h"

namespace core {

// How a drawn match of two players was decided.
struct TiebreakInfo {
  std::optional<std::string> Rule;  // "pawnsAlive", "energy", "pawnLevels", "closestToKing", "resolutionOrder", "seed"
  std::optional<base::Name> WinnerId;
  std::optional<base::Name> LoserId;
  int WinnerValue = 0;
  int LoserValue = 0;
  FIELDS(TiebreakInfo, Rule, WinnerId, LoserId, WinnerValue, LoserValue)
};

struct TurnEvent;
using TurnEvents = std::vector<std::shared_ptr<TurnEvent>>;

struct TurnResult {
  GameState NewState;
  TurnEvents Events;
  std::optional<base::Name> WinnerId;
  std::optional<TiebreakInfo> Tiebreak;

  static std::span<const base::Field> DescribedFields();

  // One player's view. `before` is the state that the turn started from; without it only the player's own pawns
  // count as allied.
  TurnResult FilterForPlayer(base::Name playerId, const GameState* before) const;
};

// What a server may send of a state: also the hidden targets of delayed spells are masked.
struct GameStateFilter {
  static GameState FilterForObserver(const GameState& state, base::Name observerPlayerId);
};

}  // namespace core
