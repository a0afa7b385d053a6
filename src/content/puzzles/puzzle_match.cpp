/*
 * Plays a puzzle turn by turn: both plans are resolved into a new state, the state is judged, and
 * if nothing is decided it is prepared for the next turn. Judging and preparing are static and get
 * the turn count passed in, so a state can also be judged without a running match. Two further
 * helpers translate between authored plans and those of the rules.
 */
#include "content/puzzles/puzzle_match.h"

#include "base/text.h"
#include "core/rules/energy_tiles.h"
#include "core/rules/win_conditions.h"

namespace content {

using core::GameState;

// Only a reference to the puzzle is kept, so the puzzle must outlive the match. A puzzle that
// yields no state makes value() throw. Pickups and passive effects are added here for the first
// turn; Continue adds the pickups for later ones.
PuzzleMatch::PuzzleMatch(const PuzzleSO& puzzle) : _puzzle(puzzle), _state(puzzle.ToGameState().value()) {
  core::SpawnEnergyPickups(_state);
  core::TurnResolver::EnsurePassiveSpellEffects(_state);
}

PuzzleOutcome PuzzleMatch::Play(const core::PlayerActions& player, const core::PlayerActions& opponent) {
  _state = _resolver.Resolve(_state, player, opponent).NewState;
  // The count goes up before the judging, so the first turn is judged as turn 1.
  return Continue(_puzzle, _state, ++_turnCount);
}

PuzzleOutcome PuzzleMatch::Continue(const PuzzleSO& puzzle, GameState& after, int turnCount) {
  PuzzleOutcome outcome = CheckConditions(puzzle, after, turnCount).outcome;
  // A won or lost state stays as the resolver left it.
  if (outcome == PuzzleOutcome::Undecided) {
    core::GoOnUndecided(after);
    core::SpawnEnergyPickups(after);
  }
  return outcome;
}

// The order of the tests settles ties. If both kings die in one turn, the player loses, because
// the player's king is looked at first. With a limit of 3, meeting the conditions on turn 3 still
// wins, because the limit is tested after them.
PuzzleVerdict PuzzleMatch::CheckConditions(const PuzzleSO& puzzle, const GameState& state, int turnCount) {
  using enum PuzzleOutcome;
  auto mustKeepAll = [](const PuzzleWinRule& rule) { return rule.Condition == PuzzleWinCondition::DontLoseAnyPawn; };
  auto isMet = [&](const PuzzleWinRule& rule) { return IsMet(rule, state, turnCount); };

  const core::Pawn* king = state.GetKing("player1");
  if (king && !king->IsAlive) return {Lost, "FAIL: Player king is dead"};
  if (std::ranges::any_of(puzzle.winConditions, mustKeepAll))
    for (const core::Pawn& pawn : state.Pawns)
      if (pawn.PlayerId == "player1" && !pawn.IsAlive)
        return {Lost, base::Format("FAIL: Player pawn '{0}' died (DontLoseAnyPawn)", pawn.Id)};
  // All conditions have to hold in the same state; an empty list counts as met.
  if (std::ranges::all_of(puzzle.winConditions, isMet)) return {Won, ""};
  if (state.GetPlayerPawns("player1").empty()) return {Lost, "FAIL: No player pawns alive and no king to resurrect"};
  if (puzzle.turnLimit >= 1 && turnCount >= puzzle.turnLimit)
    return {Lost, base::Format("FAIL: Turn limit reached ({0}/{1})", turnCount, puzzle.turnLimit)};
  return {Undecided, base::Format("In progress - turn {0}/{1}, conditions not yet met", turnCount, puzzle.turnLimit)};
}

bool PuzzleMatch::IsMet(const PuzzleWinRule& rule, const GameState& state, int turnCount) {
  switch (rule.Condition) {
    case PuzzleWinCondition::KillEnemyKing: {
      const core::Pawn* king = state.GetKing("player2");
      // A side without a king counts as having lost him.
      return !king || !king->IsAlive;
    }
    case PuzzleWinCondition::SurviveNTurns: return turnCount >= rule.TurnCount;
    case PuzzleWinCondition::KillAllEnemyChampions:
      for (const core::Pawn& pawn : state.GetPlayerPawns("player2"))
        if (!pawn.IsKing) return false;
      return true;
    case PuzzleWinCondition::CollectNOrbs: {
      const core::Player* player = state.GetPlayer("player1");
      return player && player->TotalOrbsCollected >= rule.TargetValue;
    }
    case PuzzleWinCondition::ReachTileWithPawn: {
      const core::Pawn* pawn = state.FindLivingPawn(PuzzleSO::ResolveSourceRef(rule.TargetPawnRef).value_or(""));
      // The pawn has to be alive and on the tile when the turn is over, so passing across it is
      // not enough.
      return pawn && pawn->Position == rule.TargetTile;
    }
    // DontLoseAnyPawn ends up here. CheckConditions has already judged it, so it must not hold up
    // a win.
    default: return true;
  }
}

core::PlayerActions PuzzleMatch::ToPlan(const PuzzleSolutionTurn& turn, base::Name playerId, const GameState& state) {
  // Authored actions write a missing spell or target as empty text, the rules as an empty
  // optional. ToSolution translates the other way.
  auto optional = [](const std::string& id) { return id.empty() ? std::nullopt : std::optional<base::Name>(id); };
  core::PlayerActions plan{playerId, {}};
  for (const PuzzleSolutionAction& action : turn.Actions) {
    const core::Pawn* pawn = state.FindPawn(base::Name(action.PawnId));
    // Only a pawn that is found dead loses its action; an id that finds nobody is passed on.
    if (!pawn || pawn->IsAlive)
      plan.Actions.push_back(
          {action.Type, action.PawnId, action.TargetPosition, optional(action.SpellId), optional(action.TargetPawnId)});
  }
  return plan;
}

PuzzleSolutionTurn PuzzleMatch::ToSolution(const core::PlayerActions& plan) {
  auto text = [](std::optional<base::Name> id) { return id ? id->String() : ""; };
  PuzzleSolutionTurn turn;
  for (const core::GameAction& action : plan.Actions)
    turn.Actions.push_back(
        {action.Type, action.PawnId.String(), action.TargetPosition, text(action.SpellId), text(action.TargetPawnId)});
  return turn;
}

}  // namespace content
