/*
 * Builds evasive plans from the state alone. For delayed spells, the tiles struck next turn are
 * gathered first, and Dodge then gives threatened pawns one escape each, a step or a dash, while
 * it keeps book of the tiles already taken. For the king, the free tiles in its reach are ranked
 * by distance from the chaser's pawns, and each of the best becomes a plan of its own. Ties are
 * broken by coordinates or ids, so the order of plans does not hang on chance.
 */
#include "core/ai/scripted_replies.h"

#include <tuple>

#include "core/ai/pawn_options.h"
#include "core/model/spell.h"
#include "core/rules/action_validator.h"
#include "core/rules/path_finder.h"
#include "core/rules/spell_executor.h"

namespace core {
namespace {

// The nearest first, then those with smaller X, then with smaller Y.
void SortAround(Position from, std::vector<Position>& tiles) {
  std::ranges::sort(tiles, {}, [from](Position tile) { return std::tuple(tile.DistanceTo(from), tile.X, tile.Y); });
}

// Keeps the zone by reference, so the zone must outlive it. Build moves the plan out and is good
// for one call.
class Dodge {
 public:
  Dodge(const GameState& state, base::Name playerId, const TileSet& zone)
      : _state(state), _zone(zone), _plan{playerId, {}} {
    for (const Pawn& pawn : state.LivingPawns()) _taken.Add(pawn.Position);
  }

  // The limit counts escapes, not pawns: one that finds no way out is passed over and leaves its
  // share to the next. With a limit of 1, a trapped king and a pawn that can step out, the pawn
  // acts.
  PlayerActions Build(int maxActions) {
    for (const Pawn* pawn : FindThreatened()) {
      if (std::ssize(_plan.Actions) >= maxActions) break;
      std::optional<GameAction> escape = pawn->IsMovementBlocked() ? DashOutOf(*pawn) : StepOutOf(*pawn);
      if (!escape) continue;
      // Later pawns must not pick the new tile as well. The old one lies in the zone, so IsSafe
      // still bars it.
      _taken.Remove(pawn->Position);
      _taken.Add(escape->TargetPosition);
      _plan.Actions.push_back(*escape);
    }
    return std::move(_plan);
  }

 private:
  std::vector<const Pawn*> FindThreatened() const {
    std::vector<const Pawn*> threatened;
    for (const Pawn& pawn : _state.GetPlayerPawns(_plan.PlayerId))
      if (_zone.Contains(pawn.Position) && (!pawn.IsMovementBlocked() || pawn.HasEscapeDash()))
        threatened.push_back(&pawn);
    // False sorts before true, so the king is first in line when actions are scarce.
    std::ranges::sort(threatened, {}, [](const Pawn* pawn) { return std::tuple(!pawn->IsKing, pawn->Id.Text()); });
    return threatened;
  }

  bool IsSafe(Position tile) const { return !_zone.Contains(tile) && !_taken.Contains(tile); }

  std::optional<GameAction> StepOutOf(const Pawn& pawn) const {
    std::vector<Position> tiles;
    std::ranges::copy_if(PathFinder::GetMoveTiles(_state, pawn), std::back_inserter(tiles),
                         [&](Position tile) { return IsSafe(tile); });
    if (tiles.empty()) return std::nullopt;
    SortAround(pawn.Position, tiles);
    return GameAction{.Type = ActionType::Move, .PawnId = pawn.Id, .TargetPosition = tiles[0]};
  }

  std::optional<GameAction> DashOutOf(const Pawn& pawn) const {
    for (const Spell& spell : pawn.Spells) {
      if (!spell.CasterMovesToTarget || spell.IsPassive || spell.SelfTarget || !pawn.FindAvailableSpellById(spell.Id))
        continue;
      std::vector<Position> tiles;
      // A range of 2 gives the 25 tiles of a square, corners included; the validator below decides
      // which of them the spell may target. The cap keeps the loops small for huge ranges.
      int reach = std::min(spell.Range, maxBoardSide);
      for (int x = -reach; x <= reach; ++x)
        for (int y = -reach; y <= reach; ++y)
          if (Position tile = pawn.Position + Position{x, y}; IsSafe(tile) && _state.IsValidPosition(tile))
            tiles.push_back(tile);
      SortAround(pawn.Position, tiles);
      for (Position tile : tiles) {
        // Validated alone against the unchanged state, so escapes planned before are respected
        // only through IsSafe.
        GameAction dash{.Type = ActionType::CastSpell, .PawnId = pawn.Id, .TargetPosition = tile, .SpellId = spell.Id};
        PlayerActions alone{_plan.PlayerId, {dash}};
        if (ActionValidator().ValidateActions(_state, alone)) return dash;
      }
    }
    return std::nullopt;
  }

  const GameState& _state;
  const TileSet& _zone;
  TileSet _taken;
  PlayerActions _plan;
};

}  // namespace

TileSet DelayedImpactZoneNextTurn(const GameState& state, base::Name casterPlayerId) {
  TileSet zone;
  for (const PendingDelayedSpell& pending : state.PendingDelayedSpells) {
    // A spell with 2 turns left is passed over, one with 1 counts. If the caster or its spell
    // can't be found, no tiles are added.
    const Pawn* caster = pending.TurnsRemaining <= 1 ? state.FindPawn(pending.CasterId) : nullptr;
    const Spell* spell = caster && caster->PlayerId == casterPlayerId ? caster->Spells.Find(pending.SpellId) : nullptr;
    if (!spell) continue;
    Position center = spell->ResolvesAtCasterPosition ? caster->Position : pending.TargetPosition;
    for (Position tile : SpellExecutor::GetAffectedTiles(*spell, caster->Position, center)) zone.Add(tile);
  }
  return zone;
}

PlayerActions BuildDelayedSpellDodge(const GameState& state, base::Name casterPlayerId, base::Name playerId,
                                     int maxActions) {
  TileSet zone = DelayedImpactZoneNextTurn(state, casterPlayerId);
  return zone.empty() ? PlayerActions{playerId, {}} : Dodge(state, playerId, zone).Build(maxActions);
}

std::vector<PlayerActions> BuildKingFleeOptions(const GameState& state, base::Name playerId, base::Name chaserId,
                                                int count, bool jumpsToBombMarks) {
  const Pawn* king = state.GetKing(playerId);
  std::vector<Position> threats;
  for (const Pawn& pawn : state.GetPlayerPawns(chaserId))
    if (!pawn.IsKing) threats.push_back(pawn.Position);
  if (!king || !king->IsAlive || king->IsMovementBlocked() || threats.empty()) return {};

  std::vector<Position> tiles;
  for (Position tile : jumpsToBombMarks
                           ? PathFinder::GetMoveTiles(state, *king)
                           : PathFinder::GetReachableTiles(state, king->Position, king->EffectiveMobility()))
    if (tile != king->Position && !state.GetPawnAt(tile)) tiles.push_back(tile);
  // Distances are negated to put the largest first: a tile 5 away from its nearest threat has -5
  // and precedes one with -3.
  std::ranges::sort(tiles, {},
                    [&](Position tile) { return std::tuple(-NearestDistance(tile, threats), tile.X, tile.Y); });
  // The count must not be negative, as resize takes an unsigned size.
  if (std::ssize(tiles) > count) tiles.resize(count);

  std::vector<PlayerActions> plans;
  for (Position tile : tiles)
    plans.push_back({playerId, {{.Type = ActionType::Move, .PawnId = king->Id, .TargetPosition = tile}}});
  return plans;
}

}  // namespace core
