/*
 * Moves a caster's summons towards the enemy king and works out where they will stop.
 * ProcessSummonCharges runs the planned casts first and the passive charges after them; each
 * builds a short-lived Charge on the current state, and Run then writes the new positions and
 * tells the moves. Charge changes no pawn itself, so ComputeSummonChargeMoves can give the same
 * answer on a const state without paying or telling anything.
 */
#include "core/rules/summon_charges.h"

#include "base/text.h"
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/path_finder.h"
#include "core/rules/turn.h"

namespace core {
namespace {

// One caster's summons on their way to the enemy king. They are planned one after the other, and each blocks the
// tile it ends on for the next.
class Charge {
 public:
  // Keeps references only, so all five arguments must outlive the object. The tile sets fill up
  // during Plan, which makes it good for one call.
  Charge(const GameState& state, std::span<const PlayerActions> plans, const Pawn& caster, const Spell& spell,
         const TurnLog& log)
      : _state(state), _plans(plans), _caster(caster), _spell(spell), _log(log) {}

  SummonChargeMoves Plan() {
    SummonChargeMoves charge;
    std::vector<const Pawn*> summons;
    for (const Pawn& pawn : _state.LivingPawns())
      if (IsOwnSummon(pawn)) summons.push_back(&pawn);
    _log("[ProcessSummonCharges] Found ", summons.size(), " summons for caster ", _caster.Id);
    charge.Target = FindTarget();
    if (!charge.Target) return charge;
    _goal = charge.Target->Position;
    NoteTakenTiles();
    if (_log.IsOn())
      _log("[ProcessSummonCharges] EnemyKing=", charge.Target->Id, " at ", _goal, ", blocked=", _blocked.size(),
           " tiles: [", base::Join(_blocked, ", ", &Position::ToString), "]");

    SortByTurn(summons);
    for (const Pawn* summon : summons) {
      // Own summons are not blocked at the outset, but an ally's planned move or a revival may
      // have claimed this tile; it is freed so that the summon can start from it.
      _blocked.Remove(summon->Position);
      Tiles path = FindPath(*summon);
      if (path.size() > 1) charge.Moves.push_back({summon, path.front(), path.back(), path});
      // A summon that stays put holds its tile as well, so those planned after it must go round.
      _blocked.Add(path.back());
    }
    return charge;
  }

 private:
  bool IsOwnSummon(const Pawn& pawn) const { return pawn.IsSummon && pawn.SummonOwnerPawnId == _caster.Id; }
  bool IsEnemy(const Pawn& pawn) const { return _state.AreEnemies(pawn.PlayerId, _caster.PlayerId); }

  // The enemy king, else the enemy champion that is nearest to the caster.
  const Pawn* FindTarget() const {
    // Nearness is measured from the caster, not from the summons. The strict comparison keeps the
    // first of equally near pawns, and this fallback skips enemy summons.
    const Pawn* nearest = nullptr;
    for (const Pawn& pawn : _state.LivingPawns())
      if (pawn.IsKing && IsEnemy(pawn)) return &pawn;
    for (const Pawn& pawn : _state.LivingPawns()) {
      if (pawn.IsSummon || !IsEnemy(pawn)) continue;
      int distance = _caster.Position.DistanceTo(pawn.Position);
      if (!nearest || distance < _caster.Position.DistanceTo(nearest->Position)) nearest = &pawn;
    }
    return nearest;
  }

  // The spell that a living ally plans to cast with this action, if any.
  const Spell* AlliedSpell(const GameAction& cast) const {
    const Pawn* pawn = _state.FindPawn(cast.PawnId);
    return pawn && pawn->IsAlive && !IsEnemy(*pawn) ? pawn->FindAvailableSpellById(cast.SpellId) : nullptr;
  }

  // Allies hold the tiles where they will stand. Enemies hold none.
  void NoteTakenTiles() {
    // Leaving enemies out keeps the target's tile open, so a summon can end on it. Summons of
    // other casters on the same side do block.
    for (const Pawn& pawn : _state.LivingPawns())
      if (!IsOwnSummon(pawn) && !IsEnemy(pawn)) _blocked.Add(PlannedPosition(pawn));
    for (const GameAction& revival : PlannedActions(_plans, ActionType::Resurrect))
      _blocked.Add(revival.TargetPosition);
    // These tiles get a set of their own because a charging summon may cross them but must not
    // stop there.
    for (const GameAction& cast : PlannedActions(_plans, ActionType::CastSpell))
      if (const Spell* spell = AlliedSpell(cast); spell && spell->Type == SpellType::Summon)
        _summonTiles.Add(cast.TargetPosition);
  }

  Position PlannedPosition(const Pawn& pawn) const {
    // The last planned move counts. Casts are read after moves, so a pawn that moves to B and also
    // casts a spell that carries it to C is expected on C, whatever the order in the plan.
    Position planned = pawn.Position;
    for (const GameAction& move : PlannedActions(_plans, ActionType::Move))
      if (move.PawnId == pawn.Id) planned = move.TargetPosition;
    for (const GameAction& cast : PlannedActions(_plans, ActionType::CastSpell))
      if (const Spell* spell = cast.PawnId == pawn.Id ? AlliedSpell(cast) : nullptr;
          spell && spell->CasterMovesToTarget)
        planned = cast.TargetPosition;
    return planned;
  }

  // The nearest goes first; among equals that of the caster's later spell, then by id.
  void SortByTurn(std::vector<const Pawn*>& summons) const {
    if (summons.size() < 2) return;
    TileDistances distances = PathFinder::GetBfsDistances(_state, _goal, &_blocked);
    // The smallest key leads, hence the negated spell index: of two summons equally near, with
    // spells 0 and 2, the keys are 0 and -2 and the second goes first. A summon that fits no spell
    // has index -1, so key 1, and follows the others.
    std::ranges::stable_sort(summons, {}, [&](const Pawn* summon) {
      return std::tuple(distances[summon->Position], -SpellIndex(*summon), summon->Id.Text());
    });
  }
  int SpellIndex(const Pawn& summon) const {
    const SpellView& spells = _caster.AvailableSpells();
    for (int i = 0; i < spells.size(); ++i)
      if (base::Name kind = spells[i].SummonPawnId.value_or(base::Name());
          kind && summon.Id.Text().find(kind.Text()) != std::string_view::npos)
        return i;
    return -1;
  }

  // The summon's own tile first. It does not end where an ally summons this turn.
  Tiles FindPath(const Pawn& summon) const {
    // Searched anew for each summon, since those planned before it have changed the blocked tiles.
    TileDistances distances = PathFinder::GetBfsDistances(_state, _goal, &_blocked);
    Tiles path{summon.Position};
    bool isReachable = distances.Has(summon.Position);
    _log("[ProcessSummonCharges] Summon ", summon.Id, " at ", summon.Position, ": reachable=", isReachable,
         ", bfsDist=", isReachable ? std::to_string(distances[summon.Position]) : "N/A",
         ", maxSteps=", _spell.SummonChargeMobility);
    if (!isReachable) {
      _log("[ProcessSummonCharges] Summon ", summon.Id, " at ", summon.Position,
           " NOT REACHABLE from king! Checking: isValid=", _state.IsValidPosition(summon.Position),
           ", isBlocked=", _blocked.Contains(summon.Position));
      return path;
    }
    // Only the last allowed step avoids allied summoning tiles, so a walk that ends early can
    // stand on one, and the loop below backs off. With mobility 3, if the second tile is such a
    // tile and no third step is open, the path shrinks to the first. The summon's own tile is
    // never dropped.
    for (int left = _spell.SummonChargeMobility; left > 0 && path.back() != _goal; --left) {
      Position next = NextTile(path.back(), distances, left == 1);
      _log("[ProcessSummonCharges]   Step ", path.size() - 1, ": current=", path.back(), ", best=", next,
           ", bestDist=", distances[next]);
      if (next == path.back()) break;
      path.push_back(next);
    }
    while (path.size() > 1 && _summonTiles.Contains(path.back())) path.pop_back();
    _log("[ProcessSummonCharges] Summon ", summon.Id, ": destination=", path.back(), ", moved=", path.size() > 1);
    return path;
  }

  // The neighbour nearest to the goal; among equals the one with the most room around it.
  Position NextTile(Position tile, const TileDistances& distances, bool isLastStep) const {
    // Starting from the tile itself admits only strictly nearer steps. From distance 5, two
    // neighbours at 4 compete by room and one at 5 is ignored; without the best != tile test the
    // summon could drift sideways.
    Position best = tile;
    for (Position step : directions) {
      Position next = tile + step;
      if (!distances.Has(next) || _blocked.Contains(next) || (isLastStep && _summonTiles.Contains(next))) continue;
      bool isNearer = distances[next] < distances[best];
      bool isAsNear = best != tile && distances[next] == distances[best];
      if (isNearer || (isAsNear && Freedom(next) > Freedom(best))) best = next;
    }
    return best;
  }
  int Freedom(Position tile) const {
    return static_cast<int>(
        std::ranges::count_if(directions, [&](Position step) { return _state.IsValidPosition(tile + step); }));
  }

  const GameState& _state;
  std::span<const PlayerActions> _plans;
  const Pawn& _caster;
  const Spell& _spell;
  const TurnLog& _log;
  Position _goal;
  TileSet _blocked;
  TileSet _summonTiles;
};

void TellCast(Turn& turn, const Pawn& caster, const Spell& spell) {
  turn.Emit([&] {
    return SpellCastEvent{.CasterId = caster.Id,
                          .SpellId = spell.Id,
                          .TargetPosition = caster.Position,
                          .CasterPosition = caster.Position};
  });
}

void Run(Turn& turn, const SummonChargeMoves& charge, const Spell& spell) {
  for (const auto& [summon, from, to, path] : charge.Moves) {
    // The plan holds const pointers into the state it was asked about, which here is the turn's
    // own changeable state. The position is set outside Emit, whose function is skipped when
    // nobody reads move events.
    const_cast<Pawn*>(summon)->Position = to;
    turn.Emit([&] {
      return MoveEvent{.PawnId = summon->Id,
                       .From = from,
                       .To = to,
                       .Path = path,
                       .Mobility = spell.SummonChargeMobility,
                       .PlayerId = summon->PlayerId};
    });
  }
}

void LogCast(const Turn& turn, const PlannedCast& cast) {
  if (!turn.log.IsOn()) return;
  const auto& [action, caster] = cast;
  if (!caster || !caster->IsAlive)
    return turn.log("[ProcessSummonCharges] Caster not found or dead: PawnId=", action->PawnId);
  const Spell* spell = caster->FindAvailableSpellById(action->SpellId);
  turn.log("[ProcessSummonCharges] PawnId=", action->PawnId, ", SpellId=", action->SpellId.value_or(base::Name()),
           ", spell=", spell ? spell->Id.Text() : "NULL", ", IsSummonCharge=", spell && spell->IsSummonCharge,
           ", casterLevel=", caster->Level, ", availableSpells=[",
           base::Join(caster->AvailableSpells(), ",", [](const Spell& known) { return known.Id.Text(); }), "]");
}

// Without the energy the action stays for the spell phase, which has rules of its own.
void ChargeByAction(Turn& turn, const PlannedCast& cast) {
  LogCast(turn, cast);
  const Spell* spell = cast.UsableSpell(SpellTrait::SummonCharge);
  if (!spell) return;
  // A passive spell is neither paid nor run here: its action is only marked as consumed, and
  // ProcessPassiveSummonCharges does the charging.
  if (!spell->IsPassive) {
    const Pawn& caster = *cast.caster;
    // Payment comes before planning, so a charge that finds no target or moves nobody still costs
    // its energy, is told and uses up the action.
    if (!PayForSpell(turn.state, caster, *spell)) return;
    TellCast(turn, caster, *spell);
    SummonChargeMoves charge = Charge(turn.state, turn.plans, caster, *spell, turn.log).Plan();
    if (!charge.Target) turn.log("[ProcessSummonCharges] No enemy target found!");
    Run(turn, charge, *spell);
  }
  turn.memory.consumedChargeActions.push_back(cast.action);
}

void ProcessPassiveSummonCharges(Turn& turn) {
  for (const Pawn& caster : turn.state.LivingPawns()) {
    const Spell* spell = caster.IsSummon ? nullptr : caster.First(SpellTrait::PassiveSummonCharge);
    if (!spell) continue;
    SummonChargeMoves charge = Charge(turn.state, turn.plans, caster, *spell, turn.log).Plan();
    // Unlike a paid charge, a passive one is told only when some summon really moves.
    if (charge.Moves.empty()) continue;
    TellCast(turn, caster, *spell);
    Run(turn, charge, *spell);
  }
}

void LogPlans(const Turn& turn) {
  if (!turn.log.IsOn()) return;
  turn.log("[ProcessSummonCharges] Start — ", turn.plans.size(), " player action sets");
  for (const PlayerActions& plan : turn.plans) {
    turn.log("[ProcessSummonCharges] Player=", plan.PlayerId, ", spellActions=", plan.Spells().size(),
             ", allActions=", plan.Actions.size());
    for (const GameAction& action : plan.Actions)
      turn.log("  Action: Type=", action.Type, ", PawnId=", action.PawnId,
               ", SpellId=", action.SpellId.value_or(base::Name()));
  }
}

}  // namespace

// The result points to pawns of the given state, so that state must outlive it. Neither energy nor
// the spell's trait is checked here.
SummonChargeMoves ComputeSummonChargeMoves(const GameState& state, std::span<const PlayerActions> plans,
                                           const Pawn& caster, const Spell& spell) {
  // An empty function keeps the log off. TurnLog refers to it without copying, so it must outlive
  // the log.
  static const std::function<void(std::string_view)> silent;
  return Charge(state, plans, caster, spell, TurnLog(silent)).Plan();
}

void ProcessSummonCharges(Turn& turn) {
  LogPlans(turn);
  for (const PlannedCast& cast : turn.casts) ChargeByAction(turn, cast);
  ProcessPassiveSummonCharges(turn);
}

}  // namespace core
