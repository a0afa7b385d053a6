// The gate for a whole planned turn.
#include "core/model/spell.h"
#include "core/rules/planned_turn.h"
#include "core/rules/spell_executor.h"

namespace core {
namespace {

// --- how often may who do what --------------------------------------------------------------------------

template <class Test>
int Count(const Plan& plan, ActionType type, Test test) {
  return static_cast<int>(
      std::ranges::count_if(plan, [&](const GameAction& action) { return action.Type == type && test(action); }));
}

// Takes every action's pawn in turn and counts that pawn's moves and casts over the whole plan.
// The refusal therefore names the first pawn in plan order that does too much, and a pawn that
// both moves twice and casts twice is refused for its moves.
ValidationResult CheckOneMoveAndSpellEach(const Plan& plan) {
  for (const GameAction& first : plan) {
    auto isOfSamePawn = [&](const GameAction& action) { return action.PawnId == first.PawnId; };
    int moves = Count(plan, ActionType::Move, isOfSamePawn);
    int spells = Count(plan, ActionType::CastSpell, isOfSamePawn);
    if (moves > 1) return Fail(reasons::MovesTwice, first.PawnId, moves);
    if (spells > 1) return Fail(reasons::CastsTwice, first.PawnId, spells);
  }
  return ValidationResult::Success();
}

// Two actions of the given type may not share a target. Actions without a target compare equal as
// well, so two of them are refused too, and the reason then carries an empty name.
ValidationResult CheckTargetsOnce(const Plan& plan, ActionType type, const Reason& refusal) {
  for (const GameAction& first : plan)
    if (first.Type == type &&
        Count(plan, type, [&](const GameAction& action) { return action.TargetPawnId == first.TargetPawnId; }) > 1)
      return Fail(refusal, first.TargetPawnId.value_or(base::Name()));
  return ValidationResult::Success();
}

// Refuses a pawn that revives two different targets. The same target named twice is not counted
// here, because CheckTargetsOnce has refused that before this runs.
ValidationResult CheckOneRevivalEach(const Plan& plan) {
  for (const GameAction& first : plan)
    if (first.Type == ActionType::Resurrect && Count(plan, ActionType::Resurrect, [&](const GameAction& action) {
          return action.PawnId == first.PawnId && action.TargetPawnId != first.TargetPawnId;
        }))
      return Fail(reasons::RevivesTwo, first.PawnId);
  return ValidationResult::Success();
}

// A pawn that casts may be neither evolved nor revived in the same plan, whichever pawn does it:
// the search goes by the target of those actions, not by their actor.
ValidationResult CheckCastersStayAsTheyAre(const Plan& plan) {
  for (const GameAction& cast : plan) {
    if (cast.Type != ActionType::CastSpell) continue;
    auto isTarget = [&](const GameAction& action) { return action.TargetPawnId == cast.PawnId; };
    if (Count(plan, ActionType::Evolve, isTarget)) return Fail(reasons::CastsAndEvolves, cast.PawnId);
    if (Count(plan, ActionType::Resurrect, isTarget)) return Fail(reasons::CastsAndIsRevived, cast.PawnId);
  }
  return ValidationResult::Success();
}

// --- where everybody ends -------------------------------------------------------------------------------

class FinalPositions {
 public:
  // Plays the plan on a list of the player's own pawns, in the order moves, charges, casts,
  // revivals. The order matters because a later step overwrites the tile of an earlier one: a pawn
  // that moves to 2,3 and then casts a spell that carries it to 5,3 ends on 5,3.
  FinalPositions(const GameState& state, const PlayerActions& plan) {
    for (const Pawn& pawn : state.GetPlayerPawns(plan.PlayerId)) _stands.push_back({pawn.Id, pawn.Position});
    for (const GameAction& action : plan.Actions)
      if (action.Type == ActionType::Move) Touch({action.PawnId, action.TargetPosition});
    // A charge changes the tile without setting isTouched. The charging summon is thus never the
    // cause of a collision by itself, but a pawn that the plan puts on the tile where the charge
    // ends does collide with it.
    for (const auto& charge : ActionValidator::ChargeDestinations(state, plan.PlayerId, plan.Actions))
      Find({charge.SummonId}).tile = charge.To;
    AnyCast(state, plan.Actions, [&](const ActionValidator::AimedSpell& cast) {
      if (cast.Spell->CasterMovesToTarget) Touch({cast.Caster->Id, cast.Action->TargetPosition});
      if (cast.Spell->Type == SpellType::Summon) PlaceSummon(state, cast);
      return false;
    });
    // A revived pawn counts on the tile where it comes back. If it has no entry in the list yet,
    // Touch adds one.
    for (const GameAction& action : plan.Actions)
      if (action.Type == ActionType::Resurrect && action.HasTargetPosition())
        Touch({action.TargetPawnId.value_or(base::Name()), action.TargetPosition});
  }

  // Those who shared a tile before may go on doing so; the plan must not bring anybody onto another.
  bool Collide() const {
    // One touched partner is enough for a collision, and the inner loop runs over the whole list,
    // so it does not matter which of the two comes first. Entries are told apart by address,
    // because a new summon may carry the id of another entry.
    for (const Stand& stand : _stands)
      for (const Stand& other : _stands)
        if (stand.isTouched && &other != &stand && other.tile == stand.tile) return true;
    return false;
  }

 private:
  struct Stand {
    base::Name pawnId;
    Position tile;
    bool isNew = false;  // a summon that the plan makes, perhaps under the id of a pawn that is there
    bool isTouched = false;
  };

  // An entry is known by its id together with isNew, so a new summon under the id of an existing
  // pawn gets an entry of its own and does not move that pawn. A missing entry is appended as
  // given, which is why Touch works for pawns that are not on the list yet.
  Stand& Find(const Stand& wanted) {
    for (Stand& stand : _stands)
      if (stand.pawnId == wanted.pawnId && stand.isNew == wanted.isNew) return stand;
    return _stands.emplace_back(wanted);
  }
  void Touch(const Stand& wanted) {
    Stand& stand = Find(wanted);
    stand.tile = wanted.tile;
    stand.isTouched = true;
  }
  // Tells where a pawn stands after the steps played so far. New summons are passed over, since
  // they may share the id of the pawn that is asked for, and a pawn without an entry stands where
  // the state has it.
  Position TileOf(const Pawn& pawn) const {
    for (const Stand& stand : _stands)
      if (stand.pawnId == pawn.Id && !stand.isNew) return stand.tile;
    return pawn.Position;
  }
  // A summoning spell either relocates a summon that exists or makes a new one. The choice gets
  // its tiles from TileOf, so it sees the moves, the charges and the earlier casts of this plan
  // instead of the positions at the start of the turn.
  void PlaceSummon(const GameState& state, const ActionValidator::AimedSpell& cast) {
    Position tile = cast.Action->TargetPosition;
    const Pawn* moved = SpellExecutor::FindSummonToRelocate(state, *cast.Caster, *cast.Spell, tile,
                                                            [this](const Pawn& pawn) { return TileOf(pawn); });
    if (moved) Touch({moved->Id, tile});
    else Touch({SpellExecutor::NextSummonId(state, *cast.Caster, *cast.Spell), tile, true});
  }

  base::SmallList<Stand, 16> _stands;
};

}  // namespace

// Returns the first refusal. The rules about the plan as a whole come first, then each action
// alone and, for casts, in the context of the others. Where everybody ends is asked last, when
// every action has passed by itself.
ValidationResult ActionValidator::ValidateActions(const GameState& state, PlayerActions& plan) const {
  if (!state.GetPlayer(plan.PlayerId)) return Fail(reasons::PlayerMissing);
  Plan& actions = plan.Actions;
  if (CountActiveChampions(actions) > MaxMovesPerTurn) return Fail(reasons::TooManyChampions, MaxMovesPerTurn);
  if (auto each = CheckOneMoveAndSpellEach(actions); !each) return each;
  if (auto once = CheckTargetsOnce(actions, ActionType::Evolve, reasons::EvolvedTwice); !once) return once;
  if (auto once = CheckTargetsOnce(actions, ActionType::Resurrect, reasons::RevivedTwice); !once) return once;
  if (auto each = CheckOneRevivalEach(actions); !each) return each;
  if (auto casters = CheckCastersStayAsTheyAre(actions); !casters) return casters;

  for (GameAction& action : actions) {
    if (auto alone = ValidateAction(state, plan.PlayerId, action); !alone) return alone;
    if (action.Type != ActionType::CastSpell) continue;
    if (auto planned = ValidateSpellInContext(state, plan.PlayerId, action, actions); !planned) return planned;
  }
  if (auto positions = CheckFinalPositionCollisions(state, plan); !positions) return positions;
  return EnforceHumanEnterable ? CheckHumanEnterable(state, plan) : ValidationResult::Success();
}

// Compares the player's own pawns and those that the plan itself places. Landing on the tile of an
// enemy is therefore not refused here.
ValidationResult ActionValidator::CheckFinalPositionCollisions(const GameState& state, const PlayerActions& plan) {
  return FinalPositions(state, plan).Collide() ? Fail(reasons::AlliesCollide) : ValidationResult::Success();
}

}  // namespace core
