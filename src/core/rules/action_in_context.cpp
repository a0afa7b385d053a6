// One action against those already planned.
#include "core/model/spell.h"
#include "core/rules/planned_turn.h"
#include "core/rules/spell_executor.h"

namespace core {
namespace {

// A new action of one player beside the planned ones. Each check gives the refusal that comes first.
class ActionInContext {
 public:
  // Keeps references to the state, the action and the plan, so all three must outlive this object.
  // The tile is copied here; a target that ValidateSpellInContext later writes into the action
  // does not change it.
  ActionInContext(const GameState& state, base::Name playerId, GameAction& action, const Plan& plan)
      : _state(state), _playerId(playerId), _action(action), _plan(plan), _tile(action.TargetPosition) {}

  ValidationResult ValidateMoveInContext() const {
    // A pawn that already has a planned move only changes its goal, so it adds no mover and passes
    // this test even when the limit is reached.
    if (!FindMove(_plan, _action.PawnId) && CountMovers() >= ActionValidator::MaxMovesPerTurn)
      return Fail(reasons::TooManyChampions, ActionValidator::MaxMovesPerTurn);
    if (auto free = CheckNoAllyStaysOnTile(_action.PawnId); !free) return free;
    if (auto free = CheckNoAllyComesToTile(std::nullopt); !free) return free;

    const Pawn* mover = _state.FindPawn(_action.PawnId);
    // A planned spell aimed at this pawn must still reach it on the new tile, measured from where
    // its caster will stand. With MinRange 1 and Range 3, a move that ends 4 away is refused.
    if (mover)
      for (const auto& [cast, caster, spell] : ActionValidator::FindSpellsAimedAtPawn(_state, _plan, *mover))
        if (!ActionValidator::IsWithinSpellRange(*spell, PlannedPosition(*caster), _tile))
          return Fail(reasons::LosesItsTarget, spell->Name, mover->Name);
    return ValidationResult::Success();
  }

  ValidationResult ValidateSpellInContext() const {
    const Pawn* caster = _state.FindPawn(_action.PawnId);
    if (!caster) return Fail(reasons::CasterMissing);
    const Spell* spell = caster->FindAvailableSpellById(_action.SpellId);
    if (!spell) return Fail(reasons::SpellMissing);
    if (auto energy = CheckSpellEnergy(*spell); !energy) return energy;
    if (spell->Type == SpellType::Summon)
      if (auto free = CheckSummonTile(*caster, *spell); !free) return free;

    Position origin = PlannedPosition(*caster);
    if (spell->SelfTarget) {
      // A self-targeted spell lands where the caster will be, not where it is now: with a planned
      // move from (2, 3) to (2, 4), the caller's action gets (2, 4). Range and aim aren't checked,
      // as the tile follows from the caster.
      _action.TargetPosition = origin;
      return ValidationResult::Success();
    }
    if (auto target = CheckSpellTarget(*caster, *spell, origin); !target) return target;
    if (!spell->CasterMovesToTarget) return ValidationResult::Success();
    // The caster arrives on the target tile, so it must be free of the player's other pawns as for
    // a move; the caster is not its own obstacle.
    if (auto free = CheckNoAllyStaysOnTile(_action.PawnId); !free) return free;
    return CheckNoAllyComesToTile(_action.PawnId);
  }

  ValidationResult ValidateResurrectInContext() const {
    const Pawn* target = _state.FindPawn(_action.TargetPawnId);
    if (!target) return Fail(reasons::TargetMissing);
    const Pawn* reviver = _state.FindPawn(_action.PawnId);
    // A missing reviver is reckoned at the full price here and refused below if a tile is named.
    int cost = reviver && RevivesForFree(*reviver) ? 0 : target->RespawnCost;
    int available = EnergyLeftBy(_plan);
    if (available < cost) return Fail(reasons::NoEnergyToRevive, target->Name, cost, available);
    // Planning the same target again passes, so its tile can be changed; a second target for the
    // same reviver does not.
    for (const GameAction& planned : _plan)
      if (planned.Type == ActionType::Resurrect && planned.PawnId == _action.PawnId &&
          planned.TargetPawnId != _action.TargetPawnId)
        return Fail(reasons::OneRevivalEach);

    // Without a tile there is no place to check, and the revival rests on energy and the
    // one-target rule alone.
    if (!_action.HasTargetPosition()) return ValidationResult::Success();
    if (!reviver) return Fail(reasons::KingMissing);
    if (_tile.DistanceTo(PlannedPosition(*reviver)) >= 2) return Fail(reasons::RevivesBesideKing);
    if (!_state.IsValidPosition(_tile)) return Fail(reasons::RevivesOffBoard);
    if (FindMoveTo(_plan, _tile)) return Fail(reasons::AllyComes);
    // The empty name exempts nobody. Distance 0 passes the test above, but the reviver's own tile
    // is still taken unless the plan leads it away.
    if (auto free = CheckNoAllyStaysOnTile(base::Name()); !free) return free;
    if (ActionValidator::HasPendingDashTo(_state, _plan, std::nullopt, _tile)) return Fail(reasons::AllyDashes);
    if (ActionValidator::HasPendingSummonAt(_state, _plan, std::nullopt, _tile)) return Fail(reasons::SummonComes);
    return ValidationResult::Success();
  }

  ValidationResult ValidateEvolveInContext() const {
    const Pawn* target = _state.FindPawn(_action.TargetPawnId);
    if (!target) return Fail(reasons::TargetMissing);
    // An evolution already planned for this target is taken out, or its price would count twice.
    // With 5 energy and 3 reserved for the same evolution, 5 are available rather than 2.
    int available = EnergyLeftBy(PlanWithout([&](const GameAction& planned) {
      return planned.Type == ActionType::Evolve && planned.TargetPawnId == _action.TargetPawnId;
    }));
    if (available < target->NextEvolutionCost())
      return Fail(reasons::NoEnergyToEvolve, target->Name, target->NextEvolutionCost(), available);
    return ValidationResult::Success();
  }

 private:
  Position PlannedPosition(const Pawn& pawn) const { return ActionValidator::PlannedPosition(pawn, _plan); }

  int CountMovers() const {
    // Spells and other actions are stripped first, so a champion that only casts doesn't fill a
    // place among the movers.
    Plan moves = PlanWithout([](const GameAction& planned) { return planned.Type != ActionType::Move; });
    return ActionValidator::CountActiveChampions(moves);
  }

  // --- energy ---

  template <class Test>
  Plan PlanWithout(Test test) const {
    Plan rest = _plan;
    std::erase_if(rest, test);
    return rest;
  }
  int EnergyLeftBy(const Plan& plan) const {
    return _state.RequirePlayer(_playerId).Energy - ActionValidator::ComputeReservedEnergy(_state, plan);
  }
  // The caster's earlier spell gives way to this one, so it doesn't count.
  ValidationResult CheckSpellEnergy(const Spell& spell) const {
    // A free spell passes even when the rest of the plan has reserved all energy.
    if (spell.EnergyCost <= 0) return ValidationResult::Success();
    const Player* player = _state.GetPlayer(_playerId);
    // An unknown player counts as having 0 energy. With 4 energy, 3 reserved for this caster's
    // earlier spell and 1 for another's, 3 are available.
    int available = (player ? player->Energy : 0) -
                    ActionValidator::ComputeReservedEnergy(_state, PlanWithout([&](const GameAction& planned) {
                                                             return planned.Type == ActionType::CastSpell &&
                                                                    planned.PawnId == _action.PawnId;
                                                           }));
    return available < spell.EnergyCost ? Fail(reasons::NoEnergyForSpell, spell.Name, spell.EnergyCost, available)
                                        : ValidationResult::Success();
  }

  // --- the tile ---

  bool WillLeave(const Pawn& pawn) const {
    return FindMove(_plan, pawn.Id) || ActionValidator::IsSummonBeingMoved(_state, _plan, pawn);
  }
  ValidationResult CheckNoAllyStaysOnTile(base::Name except) const {
    const Pawn* holder = _state.GetPawnAt(_tile);
    // An enemy on the tile is no obstacle, nor is a pawn that will be gone by the plan.
    if (!holder || holder->PlayerId != _playerId || holder->Id == except || WillLeave(*holder))
      return ValidationResult::Success();
    return Fail(reasons::AllyStands, holder->Name);
  }
  ValidationResult CheckNoAllyComesToTile(std::optional<base::Name> ownSummonsBy) const {
    if (FindMoveTo(_plan, _tile, _action.PawnId)) return Fail(reasons::AllyComes);
    if (ActionValidator::HasPendingDashTo(_state, _plan, _action.PawnId, _tile)) return Fail(reasons::AllyDashes);
    if (ActionValidator::HasPendingResurrectAt(_plan, _tile)) return Fail(reasons::AllyRevives);
    if (ActionValidator::HasPendingSummonAt(_state, _plan, ownSummonsBy, _tile)) return Fail(reasons::SummonComes);
    return ValidationResult::Success();
  }

  // The summon that comes to the tile may itself stand there or be on its way.
  base::Name FindExpectedSummon(const Pawn& caster, const Spell& spell) const {
    auto charges = ActionValidator::ChargeDestinations(_state, _playerId, _plan);
    // Summons with a planned charge are placed where it ends, since the spell will meet them
    // there; the others count where they stand.
    auto positionOf = [&](const Pawn& pawn) {
      auto charge = std::ranges::find(charges, pawn.Id, &ActionValidator::ChargeDestination::SummonId);
      return charge == charges.end() ? pawn.Position : charge->To;
    };
    const Pawn* relocated = SpellExecutor::FindSummonToRelocate(_state, caster, spell, _tile, positionOf);
    // Either a summon in play is relocated or a new one comes under the next id, so
    // CheckSummonTile has one id to exempt in both cases.
    return relocated ? relocated->Id : SpellExecutor::NextSummonId(_state, caster, spell);
  }
  ValidationResult CheckSummonTile(const Pawn& caster, const Spell& spell) const {
    if (!_state.IsValidPosition(_tile)) return Fail(reasons::SummonsOffBoard);
    base::Name expected = FindExpectedSummon(caster, spell);
    const Pawn* holder = _state.GetPawnAt(_tile);
    // By AreAllies, pawns of an allied player block the tile too, while CheckNoAllyStaysOnTile
    // compares player ids. The expected summon may already stand there.
    if (holder && holder->Id != expected && _state.AreAllies(holder->PlayerId, _playerId) && !WillLeave(*holder))
      return Fail(reasons::SummonsOntoAlly);
    const GameAction* move = FindMoveTo(_plan, _tile, expected);
    const Pawn* mover = move ? _state.FindPawn(move->PawnId) : nullptr;
    if (mover && _state.AreAllies(mover->PlayerId, _playerId)) return Fail(reasons::SummonsUnderMover);
    if (ActionValidator::HasPendingDashTo(_state, _plan, caster.Id, _tile)) return Fail(reasons::AllyDashes);
    if (ActionValidator::HasPendingResurrectAt(_plan, _tile)) return Fail(reasons::AllyRevives);
    if (ActionValidator::HasPendingSummonAt(_state, _plan, caster.Id, _tile)) return Fail(reasons::SummonsTwice);
    return ValidationResult::Success();
  }

  // --- aiming ---

  ValidationResult CheckSpellTarget(const Pawn& caster, const Spell& spell, Position origin) const {
    int distance = origin.DistanceTo(_tile);
    if (distance > spell.Range) return Fail(reasons::TooFar, spell.Name, spell.Range, distance);
    if (distance < spell.MinRange) return Fail(reasons::TooNear, spell.Name, spell.MinRange, distance);
    // A spell that may aim at unwalkable tiles need only stay in bounds; the others need a tile
    // that IsValidPosition accepts.
    if (spell.CanTargetNonWalkable && !_state.IsInBounds(_tile)) return Fail(reasons::AimsOutside);
    if (!spell.CanTargetNonWalkable && !_state.IsValidPosition(_tile)) return Fail(reasons::AimsOffBoard);
    if (ActionValidator::IsRepeatedDelayedTarget(_state, caster.Id, spell, _tile))
      return Fail(reasons::AimsThereAlready, spell.Name);
    if (spell.AllyTargetOnly && !IsAllyExpectedOnTile(caster)) return Fail(reasons::AimsAtNoAlly, spell.Name);
    return ValidationResult::Success();
  }
  bool IsAllyExpectedOnTile(const Pawn& caster) const {
    // An ally is looked for where it will stand: one that moves from (1, 1) to (1, 2) can be aimed
    // at on (1, 2) and no longer on (1, 1).
    for (const Pawn& pawn : _state.GetPlayerPawns(_playerId))
      if (pawn.Id != caster.Id && PlannedPosition(pawn) == _tile) return true;
    return false;
  }

  const GameState& _state;
  base::Name _playerId;
  GameAction& _action;
  const Plan& _plan;
  Position _tile;  // where the action goes
};

}  // namespace

ValidationResult ActionValidator::ValidateActionInContext(const GameState& state, base::Name playerId,
                                                          GameAction& action, const Plan& plan) const {
  if (action.Type == ActionType::SendEnemy) return ValidationResult::Success();
  // The limit is tested on a copy in which this action has replaced those it supersedes, so
  // changing a plan isn't counted as an extra champion.
  Plan planned = plan;
  ApplyDedup(planned, action);
  planned.push_back(action);
  if (GetActiveChampionId(action) && CountActiveChampions(planned) > MaxMovesPerTurn)
    return Fail(reasons::TooManyChampions, ActionValidator::MaxMovesPerTurn);

  // The context gets the plan as it was, without that replacement, so checks such as
  // CheckSpellEnergy take out the superseded actions themselves.
  ActionInContext context(state, playerId, action, plan);
  switch (action.Type) {
    case ActionType::Move: return context.ValidateMoveInContext();
    case ActionType::CastSpell: return context.ValidateSpellInContext();
    case ActionType::Resurrect: return context.ValidateResurrectInContext();
    case ActionType::Evolve: return context.ValidateEvolveInContext();
    default: return ValidationResult::Success();
  }
}

ValidationResult ActionValidator::ValidateSpellInContext(const GameState& state, base::Name playerId,
                                                         GameAction& action, const Plan& plan) {
  // Skips the count of active champions; a self-targeted spell still writes its tile into the
  // caller's action.
  return ActionInContext(state, playerId, action, plan).ValidateSpellInContext();
}

}  // namespace core
