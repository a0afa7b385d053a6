/*
 * Writes recorded turns to the log as two lines each, the state before the turn and then both
 * sides' actions with the state after it. The describing methods are static and need no recorded
 * turns, so they also serve for a single state or plan.
 */
#include "match/orchestration/puzzles/solution_log.h"

#include "base/log.h"
#include "base/text.h"

namespace match {
namespace {

using base::Format;

// The separator is added only once there is text before it: "a", "b" and "c" with ", " give "a, b,
// c".
std::string Joined(const std::vector<std::string>& parts, std::string_view separator) {
  std::string all;
  for (const std::string& part : parts) all += (all.empty() ? "" : std::string(separator)) + part;
  return all;
}

std::string Describe(const core::GameAction& action) {
  // A missing id becomes empty text instead of failing.
  auto text = [](std::optional<base::Name> id) { return id ? id->String() : std::string(); };
  core::Position to = action.TargetPosition;
  // Resurrect and Evolve name the target pawn, not the acting one.
  switch (action.Type) {
    case core::ActionType::Move: return Format("Move {0}→({1},{2})", action.PawnId, to.X, to.Y);
    case core::ActionType::CastSpell:
      return Format("Spell {0}:{1}→({2},{3})", action.PawnId, text(action.SpellId), to.X, to.Y);
    case core::ActionType::Resurrect: return "Resurrect " + text(action.TargetPawnId);
    case core::ActionType::Evolve: return "Evolve " + text(action.TargetPawnId);
    default: return Format("{0} {1}", base::NameOf(action.Type), action.PawnId);
  }
}

}  // namespace

// A king "a" on turn 3 reads "T3 | aK@(2,0)HP5Lv1 | player1:E4"; a dead pawn has "DEAD" in place
// of its health.
std::string SolutionLog::DescribePuzzleState(const core::GameState& state) {
  std::vector<std::string> parts{Format("T{0}", state.TurnNumber)};
  for (const core::Pawn& pawn : state.Pawns)
    parts.push_back(Format("{0}{1}@({2},{3}){4}Lv{5}", pawn.Id, pawn.IsKing ? "K" : "", pawn.Position.X,
                           pawn.Position.Y, pawn.IsAlive ? Format("HP{0}", pawn.Health) : std::string("DEAD"),
                           static_cast<int>(pawn.Level)));
  for (const core::Player& player : state.Players) parts.push_back(Format("{0}:E{1}", player.Id, player.Energy));
  return Joined(parts, " | ");
}

std::string SolutionLog::DescribePuzzleActions(const core::PlayerActions& actions) {
  if (actions.Actions.empty()) return "(nothing)";
  std::vector<std::string> parts;
  for (const core::GameAction& action : actions.Actions) parts.push_back(Describe(action));
  return Joined(parts, ", ");
}

void SolutionLog::Dump() const {
  std::string rule;
  // Appended as a string, since this character takes several bytes in UTF-8 and doesn't fit the
  // fill constructor of std::string.
  for (int i = 0; i < 51; ++i) rule += "═";
  base::LogInfo(rule);
  base::LogInfo("[Puzzle] WINNING SOLUTION (solver format):");
  for (std::size_t depth = 0; depth < _turns.size(); ++depth) {
    const Turn& turn = _turns[depth];
    // Two spaces per depth, so depth 2 is indented by four.
    std::string indent(depth * 2, ' ');
    base::LogInfo(Format("{0}[Solver] Depth {1}: {2}", indent, depth, DescribePuzzleState(turn.StateBefore)));
    base::LogInfo(indent + "  Player: " + DescribePuzzleActions(turn.PlayerActions) + " | Enemy: " +
                  DescribePuzzleActions(turn.EnemyActions) + " → " + DescribePuzzleState(turn.StateAfter));
  }
  base::LogInfo(rule);
}

}  // namespace match
