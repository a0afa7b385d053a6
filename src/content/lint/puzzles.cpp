/*
 * Checks the puzzles in two ways. CheckPuzzles looks only at the data: playable bounds, medals,
 * texts, and whether the lists hold the puzzles that they should. PlayPuzzles plays each puzzle's
 * own plan against the opponent on many threads, then asks JudgePuzzle whether turns and
 * difficulty are stated rightly. There a helper reports through a PlayedFault or an exception, and
 * FindFaultOfSolution makes faults of both. They reach complain only after the threads are done.
 */
#include <atomic>
#include <set>
#include <thread>

#include "base/text.h"
#include "content/lint/checks.h"
#include "content/lint/puzzle_judge.h"
#include "content/puzzles/puzzle_match.h"
#include "content/puzzles/puzzle_opponent.h"
#include "core/achievements/achievement_catalog.h"
#include "core/model/bounds.h"
#include "core/rules/action_validator.h"

namespace content {
namespace {

// One by one, as a player does. A refused action throws.
core::Plan Enter(const core::Plan& actions, const core::GameState& state) {
  // TryQueue is given the actions accepted so far, so each action is judged after those before it
  // and their order matters. What comes back is the list that the validator built up, not the
  // argument.
  core::ActionValidator validator;
  core::PlayerActions entered{"player1", {}};
  for (const core::GameAction& action : actions)
    if (auto answer = validator.TryQueue(state, "player1", entered.Actions, action); !answer)
      throw std::runtime_error("has a plan that is refused: " + answer.ErrorMessage().value_or(""));
  // The finished plan is checked once more as a whole, against the same state that its actions
  // were queued on.
  if (auto answer = validator.ValidateActions(state, entered); !answer)
    throw std::runtime_error("has a plan that is refused: " + answer.ErrorMessage().value_or(""));
  return entered.Actions;
}

// How many turns a player needs who follows these plans and then waits. A loss is 0, a refused plan throws.
int TurnsToWin(const PuzzleSO& puzzle, const std::vector<PuzzleSolutionTurn>& plans) {
  PuzzleMatch match(puzzle);
  PuzzleOpponent opponent(puzzle, match.State());
  auto outcome = PuzzleOutcome::Undecided;
  while (outcome == PuzzleOutcome::Undecided) {
    // The count of turns played is the index of the next plan: 0 takes plans[0]. With two plans,
    // from index 2 on the plan stays empty, which is the waiting.
    auto turn = static_cast<std::size_t>(match.TurnCount());
    core::PlayerActions plan{"player1", {}};
    if (turn < plans.size()) plan = PuzzleMatch::ToPlan(plans[turn], "player1", match.State());
    plan.Actions = Enter(plan.Actions, match.State());
    // The opponent is handed the entered plan, so it answers knowing what the player does.
    // Therefore the plan must be complete before this call.
    core::PlayerActions reply = opponent.Plan(match.State(), plan, match.TurnCount());
    outcome = match.Play(plan, reply);
    // Only after Play, so that the opponent sees the state that the turn led to.
    opponent.SeeTurn(match.State());
  }
  return outcome == PuzzleOutcome::Won ? match.TurnCount() : 0;
}

struct PlayedFault {
  std::string problem;  // none: it is as it should be
  // Only a view, and the fault outlives the function that made it: give it string literals.
  std::string_view field = "plan";
};

// What can't be judged within seconds is left to its author, and so is what only a mistake of the opponent solves.
// Whoever knew an opponent's script would need no plan.
PlayedFault FindFaultOfDifficulty(const PuzzleSO& puzzle) {
  if (!puzzle.scriptedAIActions.empty()) return {};
  // A difference of exactly 10 still passes: for a puzzle that states 40, a finding of 50 is fine
  // and 51 is reported.
  constexpr int tolerance = 10;
  PuzzleFindings found = JudgePuzzle(puzzle, {.turns = 200'000});
  if (!found.turns) return {};
  // Asked before isUnsure: one quicker way to win is enough to disprove the gold medal, however
  // unsure the difficulty is. With gold at 3 turns, a win in 2 is reported.
  if (found.turns < puzzle.goldNbTurns) return {base::Format("can be won in {0} turns", found.turns), "goldNbTurns"};
  if (found.isUnsure || std::abs(found.difficulty - puzzle.difficulty) <= tolerance) return {};
  return {base::Format("has a difficulty of {0}, not of {1}", found.difficulty, puzzle.difficulty), "difficulty"};
}

PlayedFault FindFaultOfSolution(const PuzzleSO& puzzle) {
  // An exception that left a thread of PlayPuzzles would end the program, so a refused plan
  // becomes the fault of its puzzle here.
  try {
    int turns = TurnsToWin(puzzle, puzzle.solution);
    if (!turns) return {"is not solved by its plan"};
    if (turns > puzzle.goldNbTurns) return {"has a plan that misses the gold medal"};
    // A copy, since the catalogue is const and other threads read it meanwhile.
    PuzzleSO unplayed = puzzle;
    unplayed.aiMaxEvaluations = 500;  // nothing to think about
    // Without plans the player waits in every turn, so a win here needs no solution at all. The
    // long judgement comes last, for puzzles that passed all the rest.
    return TurnsToWin(unplayed, {}) ? PlayedFault{"solves itself"} : FindFaultOfDifficulty(puzzle);
  } catch (const std::exception& refused) { return {refused.what()}; }
}

void CheckPuzzle(const DrawnPuzzle& puzzle, Faults& complain) {
  auto fault = [&](const std::string& problem, std::string_view field = {}) {
    complain(puzzle, "the puzzle " + puzzle.puzzleId.String() + " " + problem, field);
  };
  auto state = puzzle.ToGameState();
  // A state out of bounds ends the check of this puzzle. The faults below don't exclude each other
  // and are all reported.
  if (auto problem = core::CheckBounds(*state)) return fault("cannot be played: " + *problem);
  if (puzzle.winConditions.empty()) fault("is won from the start", "winConditions");
  if (!puzzle.HasMedals()) fault("has no medals", "goldNbTurns");
  // Equal limits are allowed: 2, 3, 3 passes, while 3, 2, 4 is reported.
  if (puzzle.goldNbTurns > puzzle.silverNbTurns || puzzle.silverNbTurns > puzzle.bronzeNbTurns)
    fault("gives better medals for more turns", "goldNbTurns");
  if (puzzle.description.empty()) fault("has no description", "description");
  if (puzzle.turnLimit < 1) fault("never ends", "turnLimit");
}

// Achievements count the puzzles that the code names: in the lists there must be these, in their order.
void CheckCountedPuzzles(const Catalogues& all, Faults& complain) {
  using Game = core::AchievementCatalog::Game;
  auto check = [&](const std::string& listId, Game::List counted) {
    const PuzzleListSO* list = all.FindPuzzleList(listId);
    // With no list to point at, the complaint goes to the catalogue of lists. The return leaves
    // only this check; the other lists are still compared.
    if (!list) return complain(all.puzzleLists, "there is no list " + listId);
    auto ids = [](const auto& puzzles, auto textOf) { return base::Join(puzzles, ", ", textOf); };
    std::string offered = ids(list->puzzles, [](const auto& puzzle) { return puzzle->puzzleId.Text(); });
    std::string wanted = ids(counted, std::identity());
    // Comparing the joined ids finds a missing, an extra and a misplaced puzzle alike, and the
    // message can show the wanted order.
    if (offered != wanted)
      complain(*list, "the list " + listId + " has other puzzles than achievements count: " + wanted, "puzzles");
  };
  check("kill_the_king", Game::KillTheKingPuzzles);
  check("tutos", Game::KingTutorialPuzzles);
  for (const Game::Tutorial& tutorial : Game::ChampionTutorialPuzzles)
    check("tuto_" + std::string(tutorial.champion), tutorial.puzzles);
}

}  // namespace

void CheckPuzzles(const Catalogues& all, Faults& complain) {
  // Holds addresses, not ids: a puzzle is listed only if a list links to this very object.
  std::set<const PuzzleSO*> listed;
  for (const PuzzleListSO& list : all.puzzleLists.lists) {
    if (list.puzzles.empty()) complain(list, "the list is empty", "puzzles");
    listed.insert(list.puzzles.begin(), list.puzzles.end());
  }
  for (const auto& file : all.puzzleFiles)
    for (const DrawnPuzzle& puzzle : file.puzzles) {
      // The check builds a game state, so puzzles without a map are left out of it. They still
      // have to be in a list.
      if (puzzle.mapData) CheckPuzzle(puzzle, complain);
      if (!listed.contains(&puzzle)) complain(puzzle, "the puzzle " + puzzle.puzzleId.String() + " is in no list");
    }
  CheckCountedPuzzles(all, complain);
}

// The opponent takes its time, so all cores play.
void PlayPuzzles(const Catalogues& all, Faults& complain) {
  std::vector<const DrawnPuzzle*> puzzles;
  for (const auto& file : all.puzzleFiles)
    for (const DrawnPuzzle& puzzle : file.puzzles) puzzles.push_back(&puzzle);
  // One slot for each puzzle, made before the threads start. Each thread writes only to slots that
  // it has claimed, so no lock is needed.
  std::vector<PlayedFault> faults(puzzles.size());
  std::atomic<std::size_t> next = 0;
  {
    // The number of cores may be reported as 0, hence at least one thread. The threads join at the
    // end of this block, before the faults are read and before anything that they refer to is
    // gone.
    std::vector<std::jthread> players(std::max(1u, std::thread::hardware_concurrency()));
    for (std::jthread& player : players)
      player = std::jthread([&] {
        // The atomic increment gives each index to one thread only. Whoever finishes early takes
        // the next puzzle, so one slow puzzle doesn't hold up the others.
        for (std::size_t i; (i = next++) < puzzles.size();) faults[i] = FindFaultOfSolution(*puzzles[i]);
      });
  }
  // Back on one thread, so complain needs no lock and the faults come in the order of the
  // catalogue, whichever thread was first.
  for (std::size_t i = 0; i < puzzles.size(); ++i)
    if (const auto& [problem, field] = faults[i]; !problem.empty())
      complain(*puzzles[i], "the puzzle " + puzzles[i]->puzzleId.String() + " " + problem, field);
}

}  // namespace content
