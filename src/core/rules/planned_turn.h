#pragma once
// Internal to the checks of planned actions: what several of them ask.

#include <functional>

#include "core/rules/action_validator.h"
#include "core/rules/reasons.h"

namespace core {

inline constexpr auto Fail = [](const Reason& why, const auto&... about) {
  return ValidationResult::Fail(why, about...);
};

// Whether a planned cast passes the test. Casts of missing pawns or of spells that they can't use now are left out.
template <class Test>
bool AnyCast(const GameState& state, const Plan& plan, Test test) {
  for (const GameAction& action : plan) {
    const Pawn* caster = action.Type == ActionType::CastSpell ? state.FindPawn(action.PawnId) : nullptr;
    const Spell* spell = caster ? caster->FindAvailableSpellById(action.SpellId) : nullptr;
    if (spell && test(ActionValidator::AimedSpell{&action, caster, spell})) return true;
  }
  return false;
}

inline const GameAction* FindMove(const Plan& plan, base::Name pawnId) {
  for (const GameAction& action : plan)
    if (action.Type == ActionType::Move && action.PawnId == pawnId) return &action;
  return nullptr;
}

// The first planned move to a tile by a pawn other than this one.
inline const GameAction* FindMoveTo(const Plan& plan, Position tile, base::Name exceptBy = {}) {
  for (const GameAction& action : plan)
    if (action.Type == ActionType::Move && action.TargetPosition == tile && action.PawnId != exceptBy) return &action;
  return nullptr;
}

// Spells of other pawns of the player that want an ally, and want this one on that tile.
std::vector<ActionValidator::AimedSpell> FindSpellsAimedAt(const GameState& state, const Plan& plan, const Pawn& pawn,
                                                           Position tile);

// A pawn that a plan moves. It waits until whoever stands on its target has left.
struct Mover {
  base::Name id;
  Position to;
  Position from = Position::None;  // where it stands, if it is on the board
  bool isWaiting = true;
};
using Movers = base::SmallList<Mover, 8>;

// Whether all of them can go, one after another. Those that wait for one another in a ring can when one of them has
// somewhere to step aside meanwhile: onto a free tile that the plan doesn't claim.
bool CanMoveOneByOne(const GameState& state, Movers movers, const std::function<bool(Position)>& isClaimed);

// A champion that revives for free, unlike a king.
inline bool RevivesForFree(const Pawn& reviver) { return !reviver.IsKing && reviver.CanResurrectNow(); }

}  // namespace core
