/*
 * Plans a turn for the enemy pawns of a board, one after another: they walk, leap or stand still
 * and perhaps cast. GenerateActions measures the ways to the king once and keeps them in an
 * EnemyTurn, together with the tiles and targets already taken. The pawns read and extend that
 * shared record, so the order of planning decides who gets the better tile. Remaining clashes are
 * handled when all have been planned.
 */
#include "core/td/tower_defence_ai.h"

#include <tuple>

#include "core/model/spell.h"
#include "core/rules/path_finder.h"
#include "core/td/enemy_turn.h"

namespace core {

void EnemyTurn::Move(const Pawn& pawn, Position tile) {
  actions.push_back({.Type = ActionType::Move, .PawnId = pawn.Id, .TargetPosition = tile});
  occupied.Add(tile);
}

// Does not touch occupied either, so a spell that carries the pawn along needs the caller to mark
// its landing tile.
void EnemyTurn::Cast(const Pawn& pawn, const Spell& spell, Position target) {
  actions.push_back({.Type = ActionType::CastSpell, .PawnId = pawn.Id, .TargetPosition = target, .SpellId = spell.Id});
}

// The pointer leads into actions and is good only until an action is added or removed.
const GameAction* EnemyTurn::FindAction(const Pawn& pawn, ActionType type) const {
  for (const GameAction& action : actions)
    if (action.PawnId == pawn.Id && action.Type == type) return &action;
  return nullptr;
}

const Spell* GetDashSpell(const Pawn& pawn) {
  if (pawn.EffectiveMobility() != 0) return nullptr;
  return FindActiveSpell(pawn, [](const Spell& spell) { return spell.CasterMovesToTarget; });
}

bool IsAnchored(const Pawn& pawn) {
  return pawn.IsMovementBlocked() || (pawn.EffectiveMobility() == 0 && !GetDashSpell(pawn));
}

namespace {

bool IsKamikazePawn(const Pawn& pawn) {
  return FindActiveSpell(pawn, [](const Spell& spell) {
    return spell.SelfTarget && spell.Delay > 0 && spell.DestroysEnergyTiles && spell.KillsCasterOnImpact;
  });
}

bool IsKind(const Pawn& pawn, std::string_view kind) { return pawn.Id.Text().find(kind) != std::string_view::npos; }

// The free tile in reach that lies nearest to the goal, if it lies nearer than the pawn's own.
std::optional<Position> FindBestMoveToward(const EnemyTurn& turn, const Pawn& pawn, const TileDistances& distances) {
  if (!distances.Has(pawn.Position)) return std::nullopt;
  // Only a strictly nearer tile replaces the pawn's own, which keeps it from stepping sideways:
  // from distance 6, other tiles at 6 are ignored, and of two tiles at 4 the first one found wins.
  Position best = pawn.Position;
  for (Position tile : PathFinder::GetReachableTiles(turn.state, pawn.Position, pawn.EffectiveMobility()))
    if (!turn.occupied.Contains(tile) && distances[tile] < distances[best]) best = tile;
  return best == pawn.Position ? std::nullopt : std::optional(best);
}

// Moves or stays, and gives the tile to cast from.
Position Advance(EnemyTurn& turn, const Pawn& pawn, std::optional<Position> tile) {
  if (tile) turn.Move(pawn, *tile);
  else turn.Stay(pawn);
  return tile.value_or(pawn.Position);
}

// The nearest energy, or the king where the map has none.
Position FindKamikazeGoal(const EnemyTurn& turn, const Pawn& pawn) {
  Position goal = turn.king.Position;
  if (!turn.state.Map || turn.state.Map->EnergySpawnLocations.empty()) return goal;
  // Measured from the pawn, so a single search compares all the locations. They count whether or
  // not energy lies there now.
  TileDistances distances = PathFinder::GetBfsDistances(turn.state, pawn.Position);
  int nearest = INT32_MAX;
  for (Position tile : turn.state.Map->EnergySpawnLocations)
    if (distances[tile] < nearest) nearest = distances[tile], goal = tile;
  return goal;
}

void PlanKamikaze(EnemyTurn& turn, const Pawn& pawn) {
  // Measured from the goal this time, as FindBestMoveToward compares tiles by their distance to
  // it. A ticking pawn keeps walking but casts nothing more.
  TileDistances distances = PathFinder::GetBfsDistances(turn.state, FindKamikazeGoal(turn, pawn));
  Position from = Advance(turn, pawn, FindBestMoveToward(turn, pawn, distances));
  const auto& pending = turn.state.PendingDelayedSpells;
  bool isTicking = std::ranges::find(pending, pawn.Id, &PendingDelayedSpell::CasterId) != pending.end();
  if (!isTicking && !pawn.HasEffect(StatusEffectType::KamikazeCountdown)) TryAddSpellAction(turn, pawn, from);
}

// Leaps only where that brings it nearer to the king, counted in leaps.
void HandleDashPawn(EnemyTurn& turn, const Pawn& pawn, const Spell& dash) {
  if (pawn.HasEffect(StatusEffectType::Silence)) return turn.Stay(pawn);
  TileDistances leaps =
      PathFinder::GetLeapBfsDistances(turn.state, turn.king.Position, dash.MinRange, dash.Range, &turn.occupied);
  Position best = pawn.Position;
  // The loops below cover a diamond: with reach 2, x = -2 allows y = 0 alone and x = 0 allows -2
  // to 2, 13 tiles in all.
  int reach = std::min(dash.Range, maxBoardSide);
  for (int x = -reach; x <= reach; ++x)
    for (int y = std::abs(x) - reach; y <= reach - std::abs(x); ++y) {
      Position tile = pawn.Position + Position{x, y};
      bool isFree = turn.state.IsValidPosition(tile) && !turn.occupied.Contains(tile);
      if (std::abs(x) + std::abs(y) >= dash.MinRange && isFree && leaps[tile] < leaps[best]) best = tile;
    }
  if (best == pawn.Position) {
    turn.Stay(pawn);
    return TryAddSpellAction(turn, pawn, pawn.Position);
  }
  turn.Cast(pawn, dash, best);
  turn.occupied.Add(best);
}

void PlanPawn(EnemyTurn& turn, const Pawn& pawn) {
  // GenerateActions has already marked the tile of a blocked pawn, so no Stay is needed.
  if (pawn.IsMovementBlocked()) return TryAddSpellAction(turn, pawn, pawn.Position);
  if (const Spell* dash = GetDashSpell(pawn)) return HandleDashPawn(turn, pawn, *dash);
  if (IsKamikazePawn(pawn)) return PlanKamikaze(turn, pawn);
  if (IsKind(pawn, "_td_archer_")) {
    std::optional<Position> tile = FindSafeTileForArcher(turn, pawn);
    return TryAddSpellAction(turn, pawn, Advance(turn, pawn, tile == pawn.Position ? std::nullopt : tile));
  }
  Position from = Advance(turn, pawn, FindBestMoveToward(turn, pawn, turn.kingDistances));
  if (IsKind(pawn, "_td_jiraya_")) TryAddJirayaHookAction(turn, pawn, from);
  else TryAddSpellAction(turn, pawn, from);
}

// The nearest to the king first, then the slower; those without a way come last.
std::vector<const Pawn*> SortPawns(const GameState& state, base::Name playerId, const TileDistances& kingDistances) {
  std::vector<const Pawn*> pawns;
  for (const Pawn& pawn : state.GetPlayerPawns(playerId)) pawns.push_back(&pawn);
  std::ranges::stable_sort(pawns, {}, [&](const Pawn* pawn) {
    // At equal distance, mobility 1 goes before mobility 2. For pawns without a way mobility is
    // left out of the comparison by counting it as 0.
    bool hasWay = kingDistances.Has(pawn->Position);
    return std::tuple(kingDistances[pawn->Position], hasWay ? pawn->EffectiveMobility() : 0);
  });
  return pawns;
}

}  // namespace

PlayerActions TowerDefenseAI::GenerateActions(const GameState& state, base::Name playerId,
                                              const PlayerActions* playerActions) {
  const Pawn* king = nullptr;
  for (const Pawn& pawn : state.LivingPawns())
    if (!king && pawn.IsKing && pawn.PlayerId != playerId) king = &pawn;
  if (!king) return {playerId, {}};

  EnemyTurn turn{state, playerId, playerActions, _random, *king, PathFinder::GetBfsDistances(state, king->Position)};
  std::vector<const Pawn*> pawns = SortPawns(state, playerId, turn.kingDistances);
  // Done before anyone is planned, since a pawn earlier in the order could otherwise choose the
  // tile of one that cannot leave.
  for (const Pawn* pawn : pawns)
    if (IsAnchored(*pawn)) turn.Stay(*pawn);
  for (const Pawn* pawn : pawns) PlanPawn(turn, *pawn);
  // Stay does not ask whether the tile is taken, so two pawns can still end on one. This has to
  // wait until all moves are known.
  ResolveFinalCollisions(turn, pawns);
  return {playerId, std::move(turn.actions)};
}

}  // namespace core
