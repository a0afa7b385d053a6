// Where an archer stands out of harm's way.
#include "core/model/spell.h"
#include "core/rules/path_finder.h"
#include "core/rules/planned_turn.h"
#include "core/rules/spell_executor.h"
#include "core/td/enemy_turn.h"

namespace core {
namespace {

// Rates tiles for one side by where the visible opposing pawns are expected to stand and what
// their planned and pending spells will cover. The threats must be gathered first, since planned
// spells are measured from the tiles predicted there.
class Danger {
 public:
  explicit Danger(const EnemyTurn& turn) : _turn(turn) {
    for (const Pawn& pawn : turn.state.LivingPawns())
      if (pawn.PlayerId != turn.playerId && !pawn.HasEffect(StatusEffectType::Invisibility))
        _threats.push_back({&pawn, PredictTile(pawn)});
    if (turn.humanPlan)
      AnyCast(turn.state, turn.humanPlan->Actions, [this](const ActionValidator::AimedSpell& cast) {
        AddPlannedHit(cast);
        return false;
      });
    for (const PendingDelayedSpell& pending : turn.state.PendingDelayedSpells) AddPendingHit(pending);
  }

  bool IsAnyoneThere() const { return !_threats.empty(); }

  int DistanceToThreat(Position tile) const {
    // Stays at INT32_MAX without threats, which is why FindSafeTileForArcher asks IsAnyoneThere
    // first.
    int nearest = INT32_MAX;
    for (const Threat& threat : _threats) nearest = std::min(nearest, tile.DistanceTo(threat.tile));
    return nearest;
  }

  // 0 for a safe tile. To be hit is worse than to be scratched, and to be met is worse than to be hit.
  int Of(Position tile) const {
    bool isMet = DistanceToThreat(tile) == 0;
    if (_harmful.Contains(tile)) return isMet ? 4 : 2;
    if (isMet) return 3;
    return _harmless.Contains(tile) ? 1 : 0;
  }

 private:
  struct Threat {
    const Pawn* pawn;
    Position tile;  // where it will stand
  };

  Position PredictTile(const Pawn& pawn) const {
    // Without a plan to go by, the pawn is expected to stay where it is.
    if (!_turn.humanPlan) return pawn.Position;
    const Plan& plan = _turn.humanPlan->Actions;
    auto cast = std::ranges::find_if(plan, [&](const GameAction& action) {
      return action.Type == ActionType::CastSpell && action.PawnId == pawn.Id;
    });
    const Spell* spell = cast == plan.end() ? nullptr : pawn.FindAvailableSpellById(cast->SpellId);
    // A spell that carries its caster along decides where the pawn ends up, ahead of its planned
    // moves.
    if (spell && spell->CasterMovesToTarget) return cast->TargetPosition;
    return ActionValidator::PlannedPosition(pawn, plan);
  }

  void AddPlannedHit(const ActionValidator::AimedSpell& cast) {
    // Finds the caster by address, so the cast must point into the same state as the threats.
    // Casts of invisible pawns find no threat and are dropped.
    auto threat = std::ranges::find(_threats, cast.Caster, &Threat::pawn);
    if (threat == _threats.end() || cast.Spell->IsPassive || cast.Spell->SelfTarget || cast.Spell->CasterMovesToTarget)
      return;
    AddArea(*cast.Spell, threat->tile, cast.Action->TargetPosition);
  }

  void AddPendingHit(const PendingDelayedSpell& pending) {
    const Pawn* caster = _turn.state.FindPawn(pending.CasterId);
    // Looks at the caster's side but not at invisibility, so a delayed spell of an unseen pawn
    // still counts.
    const Spell* spell =
        caster && caster->PlayerId != _turn.playerId ? caster->FindAvailableSpellById(pending.SpellId) : nullptr;
    if (spell)
      AddArea(*spell, pending.CasterPosition,
              spell->ResolvesAtCasterPosition ? caster->Position : pending.TargetPosition);
  }

  void AddArea(const Spell& spell, Position from, Position target) {
    // A tile can land in both sets; Of asks for the harmful one first.
    for (Position tile : SpellExecutor::GetAffectedTiles(spell, from, target))
      (spell.NoDamage ? _harmless : _harmful).Add(tile);
  }

  const EnemyTurn& _turn;
  std::vector<Threat> _threats;
  TileSet _harmful, _harmless;
};

}  // namespace

// Gives nothing when no threat is visible or every candidate tile is occupied.
std::optional<Position> FindSafeTileForArcher(const EnemyTurn& turn, const Pawn& archer) {
  Danger danger(turn);
  if (!danger.IsAnyoneThere()) return std::nullopt;
  TileSet tiles = PathFinder::GetReachableTiles(turn.state, archer.Position, archer.EffectiveMobility());
  // Staying put is a choice as well.
  tiles.Add(archer.Position);
  std::optional<Position> best;
  std::pair<int, int> bestValue;
  for (Position tile : tiles) {
    if (turn.occupied.Contains(tile)) continue;
    // Pairs compare danger first, then the negated distance, so the farther tile wins among
    // equals: (0, -5) beats (0, -3), and both beat (1, -9). On a full tie the first tile found
    // stays.
    std::pair value(danger.Of(tile), -danger.DistanceToThreat(tile));
    if (!best || value < bestValue) best = tile, bestValue = value;
  }
  return best;
}

}  // namespace core
