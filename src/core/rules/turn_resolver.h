#pragma once
// Resolves one turn: a state and every player's plan go in, the next state and what happened come out. A resolver
// serves one thread at a time; every user has its own.

#include <functional>
#include <span>

#include "core/model/action.h"
#include "core/model/turn_events.h"
#include "core/model/turn_result.h"
#include "core/rules/summon_charges.h"

namespace core {

struct TurnMemory;

class TurnResolver {
 public:
  TurnResolver();
  ~TurnResolver();
  TurnResolver(TurnResolver&&) noexcept;

  TurnResult Resolve(const GameState& state, std::span<const PlayerActions> allPlayerActions);
  TurnResult Resolve(const GameState& state, const PlayerActions& player1Actions, const PlayerActions& player2Actions);
  // Into a result that is used again and again: a search then allocates next to nothing. `into` must not hold `state`.
  void Resolve(const GameState& state, std::span<const PlayerActions> allPlayerActions, TurnResult& into);

  // The events that this resolver's user reads. Others are numbered but never built.
  EventKinds Wanted = EventKinds::All();
  bool WantsPaths = true;  // of moves: a search for each
  // Takes diagnostic lines. No rule depends on it.
  std::function<void(std::string_view)> Log;

  // Gives living pawns the permanent effects of their spells, for states that were just built.
  static void EnsurePassiveSpellEffects(GameState& state);

 private:
  std::unique_ptr<TurnMemory> _memory;
};

}  // namespace core
