/*
 * Chooses at most one spell for an enemy pawn and adds it to the plan, cast from the tile where
 * the pawn will stand, so its move has to be settled first. One entry point tries the pawn's
 * spells in turn until one can be used, the other only throws a hook. What earlier pawns aimed at,
 * swapped with or set ticking is read from the shared EnemyTurn, and this spreads the attacks of
 * the plan.
 */
#include "core/model/spell.h"
#include "core/td/enemy_turn.h"

#include "core/rules/action_validator.h"

namespace core {
namespace {

void AddSpellAction(EnemyTurn& turn, const Pawn& pawn, const Spell& spell, Position target) {
  turn.targeted.Add(target);
  turn.Cast(pawn, spell, target);
}

bool IsTicking(const GameState& state, const Pawn& pawn, const Spell& spell) {
  return pawn.HasEffect(StatusEffectType::KamikazeCountdown) ||
         std::ranges::any_of(state.PendingDelayedSpells, [&](const PendingDelayedSpell& pending) {
           return pending.CasterId == pawn.Id && pending.SpellId == spell.Id;
         });
}

// Those who explode at once live on, so only one of them lights its fuse in a turn.
bool IsFuseLit(const EnemyTurn& turn, const Spell& spell) {
  return spell.KillsCasterOnImpact && std::ranges::count(turn.actions, spell.Id, &GameAction::SpellId);
}

bool TrySelfCast(EnemyTurn& turn, const Pawn& pawn, const Spell& spell, Position from) {
  // Only delayed spells are held back. False sends TryAddSpellAction on to the pawn's next spell.
  if (spell.Delay > 0 && (IsTicking(turn.state, pawn, spell) || IsFuseLit(turn, spell))) return false;
  turn.Cast(pawn, spell, from);
  return true;
}

// Changes places with the ally that is nearest to the enemy's king, where that one will stand.
bool TrySwap(EnemyTurn& turn, const Pawn& pawn, const Spell& spell) {
  auto isSwapped = [&](const Pawn& ally) { return std::ranges::find(turn.swapped, ally.Id) != turn.swapped.end(); };
  const Pawn* nearest = nullptr;
  for (const Pawn& ally : turn.state.GetPlayerPawns(turn.playerId)) {
    if (&ally == &pawn || isSwapped(ally)) continue;
    int distance = ally.Position.DistanceTo(turn.king.Position);
    if (!nearest || distance < nearest->Position.DistanceTo(turn.king.Position)) nearest = &ally;
  }
  if (!nearest) return false;
  turn.swapped.insert(turn.swapped.end(), {nearest->Id, pawn.Id});
  // Pawns nearer to the king are planned first, so the ally's Move may already be in the plan; the
  // swap then aims at its end, not at the tile it leaves.
  const GameAction* move = turn.FindAction(*nearest, ActionType::Move);
  AddSpellAction(turn, pawn, spell, move ? move->TargetPosition : nearest->Position);
  return true;
}

// A tile near the king that no spell of this turn is aimed at yet, in the nearest ring that has one.
std::optional<Position> FindFreshRingTile(EnemyTurn& turn, Position from, const Spell& spell) {
  // Rings count steps along x plus y: ring 0 is the king's own tile, ring 1 its 4 neighbours, ring
  // 2 has 8 tiles. The first ring with a usable tile ends the search, and chance picks within it.
  for (int ring = 0; ring <= std::min(spell.Range, turn.state.Width()); ++ring) {
    std::vector<Position> tiles;
    for (int x = -ring; x <= ring; ++x)
      for (int y = -ring; y <= ring; ++y) {
        Position tile = turn.king.Position + Position{x, y};
        if (std::abs(x) + std::abs(y) == ring && turn.state.IsValidPosition(tile) && !turn.targeted.Contains(tile) &&
            ActionValidator::IsWithinSpellRange(spell, from, tile))
          tiles.push_back(tile);
      }
    if (!tiles.empty()) return turn.random.Pick(tiles);
  }
  return std::nullopt;
}

// Attackers spread over the defenders in range; when each has its spell, over the tiles around the king.
bool TryAttack(EnemyTurn& turn, const Pawn& pawn, const Spell& spell, Position from) {
  std::vector<Position> inRange, fresh;
  for (const Pawn& defender : turn.state.LivingPawns()) {
    if (defender.PlayerId == turn.playerId || !ActionValidator::IsWithinSpellRange(spell, from, defender.Position))
      continue;
    inRange.push_back(defender.Position);
    if (!turn.targeted.Contains(defender.Position)) fresh.push_back(defender.Position);
  }
  if (inRange.empty()) return false;
  std::optional<Position> target = fresh.empty() ? FindFreshRingTile(turn, from, spell) : turn.random.Pick(fresh);
  // With no fresh tile left either, a defender is targeted once more rather than leaving the spell
  // unused.
  AddSpellAction(turn, pawn, spell, target ? *target : turn.random.Pick(inRange));
  return true;
}

// --- the hook -------------------------------------------------------------------------------------------

const Pawn* ScanFirstEnemy(const EnemyTurn& turn, Position from, Position direction, int scanLength) {
  // Starts one tile away from the pawn. Allies and invisible pawns do not stop the scan, so a
  // visible enemy behind them is found.
  for (int i = 0; i < scanLength; ++i) {
    from = from + direction;
    if (!turn.state.IsInBounds(from)) return nullptr;
    for (const Pawn& pawn : turn.state.GetPawnsAt(from))
      if (!turn.state.AreAllies(pawn.PlayerId, turn.playerId) && !pawn.HasEffect(StatusEffectType::Invisibility))
        return &pawn;
  }
  return nullptr;
}

// Walking distance where there is a way, else the straight one plus withoutWay. With 10000, a tile
// without a way at distance 4 counts 10004 and loses to tiles that have one; with 0 both kinds
// compare directly.
int DistanceToKing(const EnemyTurn& turn, Position tile, int withoutWay) {
  return turn.kingDistances.Has(tile) ? turn.kingDistances[tile] : withoutWay + tile.DistanceTo(turn.king.Position);
}

// Towards a king if one can be caught, else towards the defender that is nearest to it.
std::optional<Position> FindHookDirection(const EnemyTurn& turn, Position from, int scanLength) {
  std::optional<Position> best;
  std::pair<bool, int> bestValue;
  for (Position direction : directions) {
    const Pawn* pawn = ScanFirstEnemy(turn, from, direction, scanLength);
    if (!pawn) continue;
    // false sorts before true, so a king at (false, 6) beats a defender at (true, 1). Distance
    // decides only among pawns of the same sort, and the earlier direction wins a tie.
    std::pair value(!pawn->IsKing, DistanceToKing(turn, pawn->Position, 0));
    if (!best || value < bestValue) best = direction, bestValue = value;
  }
  return best;
}

Position PickCardinalTowardKing(const EnemyTurn& turn, Position from) {
  constexpr int farther = 10'000;  // than any tile with a way
  Position best = directions[0];
  int nearest = INT32_MAX;
  for (Position direction : directions) {
    Position tile = from + direction;
    if (!turn.state.IsInBounds(tile)) continue;
    int distance = DistanceToKing(turn, tile, farther);
    if (distance < nearest) nearest = distance, best = direction;
  }
  return best;
}

}  // namespace

void TryAddSpellAction(EnemyTurn& turn, const Pawn& pawn, Position from) {
  if (pawn.HasEffect(StatusEffectType::Silence)) return;
  for (const Spell& spell : pawn.AvailableSpells()) {
    if (spell.IsPassive) continue;
    bool isCast = spell.SelfTarget                ? TrySelfCast(turn, pawn, spell, from)
                  : spell.Type == SpellType::Swap ? TrySwap(turn, pawn, spell)
                                                  : TryAttack(turn, pawn, spell, from);
    if (isCast) return;
  }
}

void TryAddJirayaHookAction(EnemyTurn& turn, const Pawn& pawn, Position from) {
  if (pawn.HasEffect(StatusEffectType::Silence)) return;
  const Spell* hook = FindActiveSpell(pawn, [](const Spell& spell) { return spell.Type == SpellType::Displacement; });
  if (!hook) return;
  // The scan may reach far, but the target is just the neighbouring tile, which gives the
  // direction: with AreaHeight 5 an enemy 4 tiles off is found, yet the tile next to the pawn is
  // aimed at.
  int scanLength =
      hook->Shape == SpellShape::Line && hook->AreaHeight >= 1 ? hook->AreaHeight : std::max(hook->Range, 1);
  std::optional<Position> direction = FindHookDirection(turn, from, scanLength);
  Position target = from + (direction ? *direction : PickCardinalTowardKing(turn, from));
  if (turn.state.IsInBounds(target)) AddSpellAction(turn, pawn, *hook, target);
}

}  // namespace core
