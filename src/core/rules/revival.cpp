/*
 * Carries out the planned revivals of a turn one after the other, directly on the game state. Each
 * one checks its reviver and its target again, picks a tile, and changes something only when
 * nothing stands in the way. Energy is shared by a player's revivals, so an earlier one can leave
 * too little for a later one. A king brings a pawn back at bronze for energy, while another
 * reviver makes a zombie for free.
 */
#include "core/model/turn_events.h"
#include "core/rules/turn.h"

namespace core {
namespace {

// Null also for a reviver that a spell has displaced this turn, as its plan is cancelled.
Pawn* FindReviver(Turn& turn, base::Name pawnId) {
  Pawn* pawn = turn.state.FindLivingPawn(pawnId);
  if (!pawn || !pawn->CanResurrectNow()) return nullptr;
  if (pawn->HasEffect(StatusEffectType::Silence) || pawn->HasEffect(StatusEffectType::Stun)) return nullptr;
  return turn.memory.displacedPawns.Contains(pawnId) ? nullptr : pawn;
}

// An enemy may stand there: the revived pawn meets it in the second duels.
bool MayAppearOn(const GameState& state, Position tile, base::Name playerId) {
  if (!state.IsValidPosition(tile)) return false;
  const Pawn* holder = state.GetPawnAt(tile);
  return !holder || holder->PlayerId != playerId;
}

std::optional<Position> FindAdjacentFreePosition(const GameState& state, Position center, base::Name playerId) {
  // Empty tiles come first; an enemy's tile is taken when no neighbour is empty.
  for (Position step : directions)
    if (state.IsValidPosition(center + step) && !state.GetPawnAt(center + step)) return center + step;
  for (Position step : directions)
    if (MayAppearOn(state, center + step, playerId)) return center + step;
  return std::nullopt;
}

// An unsuitable wish is no failure: a tile out of reach or held by an ally leads to the search
// around the reviver.
std::optional<Position> SpawnTile(const GameState& state, const GameAction& action, const Pawn& reviver) {
  Position wanted = action.TargetPosition;
  if (action.HasTargetPosition() && reviver.Position.DistanceTo(wanted) <= 1 &&
      MayAppearOn(state, wanted, reviver.PlayerId))
    return wanted;
  return FindAdjacentFreePosition(state, reviver.Position, reviver.PlayerId);
}

// The spells keep the gold values that they have.
void ReturnToBronze(Pawn& pawn) {
  if (pawn.Level <= EvolutionLevel::Bronze) return;
  // One point for each level lost: two levels above bronze cost 2. It has to be read before Level
  // is overwritten.
  pawn.DuelScore -= static_cast<int>(pawn.Level) - static_cast<int>(EvolutionLevel::Bronze);
  pawn.Level = EvolutionLevel::Bronze;
}

// A zombie is of gold, and dies when its reviver does.
void BecomeZombie(GameState& state, Pawn& pawn, const Pawn& reviver) {
  if (pawn.Level < EvolutionLevel::Gold) {
    pawn.DuelScore += static_cast<int>(EvolutionLevel::Gold) - static_cast<int>(pawn.Level);
    pawn.Level = EvolutionLevel::Gold;
    pawn.Spells.ApplyGoldUpgrades(true);
  }
  EnsurePassiveSpellEffects(state);
  pawn.StatusEffects.push_back({.Type = StatusEffectType::Zombified, .RemainingTurns = -1, .SourcePawnId = reviver.Id});
}

void Resurrect(Turn& turn, const GameAction& action) {
  GameState& state = turn.state;
  const Pawn* reviver = FindReviver(turn, action.PawnId);
  Pawn* pawn = state.FindPawn(action.TargetPawnId);
  if (!reviver || !pawn || pawn->IsAlive || pawn->PlayerId != reviver->PlayerId) return;
  Player& player = state.RequirePlayer(reviver->PlayerId);
  int cost = reviver->IsKing ? pawn->RespawnCost : 0;
  auto tile = SpawnTile(state, action, *reviver);
  // Comes before the first change, so a revival that fails costs nothing.
  if (player.Energy < cost || !tile) return;

  player.Energy -= cost;
  pawn->IsAlive = turn.memory.hasPopulationChanged = true;
  pawn->Position = *tile;
  // Has to precede BecomeZombie, whose Zombified mark would be wiped otherwise.
  pawn->StatusEffects.clear();
  pawn->Shield = pawn->MobilityBonus = 0;
  if (reviver->IsKing) ReturnToBronze(*pawn);
  else BecomeZombie(state, *pawn, *reviver);
  turn.Emit([&] {
    return ResurrectEvent{.KingId = reviver->Id, .RevivedPawnId = pawn->Id, .SpawnPosition = *tile, .EnergyCost = cost};
  });
}

}  // namespace

void ExecuteResurrectActions(Turn& turn) {
  for (const GameAction& action : turn.Planned(ActionType::Resurrect)) Resurrect(turn, action);
}

}  // namespace core
