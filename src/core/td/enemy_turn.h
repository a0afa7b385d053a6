#pragma once
// Internal to the enemies' planning: what the pawns of one turn have to know of each other, and who does what.

#include "base/random.h"
#include "core/model/action.h"
#include "core/model/game_state.h"
#include "core/model/spell.h"
#include "core/model/tile_set.h"

namespace core {

struct EnemyTurn {
  const GameState& state;
  base::Name playerId;
  const PlayerActions* humanPlan;  // none when it is not known
  base::Random& random;

  const Pawn& king;             // under attack
  TileDistances kingDistances;  // over walkable tiles

  std::vector<GameAction> actions;
  TileSet occupied;                  // somebody of this plan will stand there
  TileSet targeted;                  // a spell of this plan is aimed there
  std::vector<base::Name> swapped;   // pawns in a swap of this plan

  void Move(const Pawn& pawn, Position tile);
  void Stay(const Pawn& pawn) { occupied.Add(pawn.Position); }
  void Cast(const Pawn& pawn, const Spell& spell, Position target);  // without marking the target
  const GameAction* FindAction(const Pawn& pawn, ActionType type) const;
};

// The first available active spell that passes the test.
template <class Test>
const Spell* FindActiveSpell(const Pawn& pawn, Test test) {
  return pawn.FindAvailableSpell([&](const Spell& spell) { return !spell.IsPassive && test(spell); });
}
const Spell* GetDashSpell(const Pawn& pawn);  // of a pawn that only moves by it
bool IsAnchored(const Pawn& pawn);            // can neither walk nor dash

// --- enemy_spells.cpp: at most one spell from the tile where the pawn will stand ---

void TryAddSpellAction(EnemyTurn& turn, const Pawn& pawn, Position from);
void TryAddJirayaHookAction(EnemyTurn& turn, const Pawn& pawn, Position from);

// --- archer_safety.cpp ---

std::optional<Position> FindSafeTileForArcher(const EnemyTurn& turn, const Pawn& archer);

// --- enemy_collisions.cpp ---

void ResolveFinalCollisions(EnemyTurn& turn, std::span<const Pawn* const> pawns);

}  // namespace core
