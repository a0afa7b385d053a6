/*
 * Answers a client that wants the next puzzle, hands in a sprint's result or asks for the
 * leaderboard. What lasts between requests is one stored `Run` a player: `HandOut` makes it and
 * adds to its list of puzzles, `KeepResult` checks a claimed score against that list and closes
 * the run with an outcome. Both save before they send, so a client that missed the answer can ask
 * again and is served from what is stored. `playersPuzzles` has to be set before the first puzzle
 * is asked for.
 */
#include "server/sprint/sprint_desk.h"

#include <algorithm>
#include <set>

#include "base/random.h"
#include "content/catalogues.h"
#include "content/puzzles/puzzle_data_converter.h"
#include "core/rules/xp_rewards.h"
#include "server/actions.h"
#include "server/clock.h"
#include "server/connections/connections.h"
#include "server/players/account_messages.h"
#include "server/players/growth.h"
#include "server/players/users.h"
#include "server/puzzles/puzzle_shelf.h"
#include "server/store.h"

namespace server {
namespace {

constexpr std::string_view runKind = "sprint run";  // a player's latest
constexpr int harderBy = 2, asGoodWithin = 3;       // difficulties

struct LastResult {
  std::string puzzleId;
  bool success = false;
  FIELDS(LastResult, puzzleId, success)
};

// A record has no place for an opponent's script or habits, nor for a fallen pawn that stands on no tile.
bool FitsRecord(const content::PuzzleSO& puzzle) {
  return puzzle.scriptedAIActions.empty() && puzzle.aiKnowsKingMovement && !puzzle.aiRetryLastTurnBlind &&
         std::ranges::none_of(puzzle.playerPawns, &content::PuzzlePawnEntry::startsDead) &&
         std::ranges::none_of(puzzle.enemyPawns, &content::PuzzlePawnEntry::startsDead);
}

// Converting them takes longer than all else that a request does.
std::vector<core::PuzzleData> ConvertAuthored() {
  std::vector<core::PuzzleData> supply;
  for (const auto& file : content::Get().puzzleFiles)
    for (const content::PuzzleSO& puzzle : file.puzzles) {
      if (!FitsRecord(puzzle)) continue;
      std::optional<core::PuzzleData> record = content::PuzzleDataConverter::FromPuzzleSO(&puzzle, {});
      if (!record) continue;
      // `Nearest` chooses by this field and `SendPuzzle` reports it, so it takes the authored
      // value.
      record->RatingDifficulty = static_cast<float>(puzzle.difficulty);
      supply.push_back(std::move(*record));
    }
  return supply;
}
// Converted at the first call, then kept. `SendPuzzle` compares iterators from separate calls,
// which needs one and the same vector.
const std::vector<core::PuzzleData>& AuthoredPuzzles() {
  static const std::vector<core::PuzzleData> puzzles = ConvertAuthored();
  return puzzles;
}

}  // namespace

struct SprintDesk::PuzzleRequest {
  std::string runId;  // none: a new run
  std::optional<LastResult> result;
  std::optional<int> currentDifficulty;  // with the next: from a client that keeps its run itself
  std::vector<std::string> alreadyPlayed;
  FIELDS(PuzzleRequest, runId, result, currentDifficulty, alreadyPlayed)
};

struct SprintDesk::ResultRequest {
  struct Attempt {
    std::string PuzzleId;
    bool Success = false;
    FIELDS(Attempt, PuzzleId, Success)
  };
  std::string runId;
  int score = 0;
  std::vector<Attempt> attempts;  // one a puzzle
  FIELDS(ResultRequest, runId, score, attempts)
};

// Stored under the player's id, so a new run replaces the one before, finished or not.
struct SprintDesk::Run {
  std::string id;
  std::vector<std::string> handedOut;             // all but the last are solved
  std::optional<net::SprintResultSaved> outcome;  // once it has ended
  FIELDS(Run, id, handedOut, outcome)
};

// `board` is declared before `_parts` and so is built first: it has to take its parts from the
// parameter. The handlers keep `this`, so the desk must stay where it is for as long as actions
// can arrive.
SprintDesk::SprintDesk(const DeskParts& parts) : board(parts.store, parts.users), _parts(parts) {
  parts.actions.On<PuzzleRequest>("getSprintPuzzle", std::bind_front(&SprintDesk::HandOut, this));
  parts.actions.On<ResultRequest>("submitSprintResult", std::bind_front(&SprintDesk::KeepResult, this));
  parts.actions.On("getSprintLeaderboard", [this](const UserId& sender) {
    _parts.connections.Send(sender, net::SprintLeaderboard{board.StandingOf(sender)});
  });
}

// --- puzzles ---

SprintDesk::Supply SprintDesk::AllPuzzles() const {
  // Built anew for each request and returned by value, so `Nearest` is free to erase from it.
  Supply supply;
  for (const PuzzleCover& puzzle : playersPuzzles->Catalogue())
    if (puzzle.status == core::PuzzleStatus::Validated) supply.push_back({puzzle.puzzleId, puzzle.difficulty});
  for (const core::PuzzleData& puzzle : AuthoredPuzzles()) supply.push_back({puzzle.PuzzleId, puzzle.RatingDifficulty});
  return supply;
}

// Any of those that are about as near, so that no two runs are alike.
std::string SprintDesk::Nearest(Supply& supply, int target, std::span<const std::string> played) {
  std::set<std::string_view> known(played.begin(), played.end());
  std::erase_if(supply, [&known](const Choice& puzzle) { return known.contains(puzzle.puzzleId); });
  // The minimum below needs at least one element.
  if (supply.empty()) return {};
  auto distance = [target](const Choice& puzzle) { return std::abs(puzzle.difficulty - float(target)); };
  // With target 6 and difficulties 5, 8, 9 and 11 the distances are 1, 2, 3 and 5. The least is 1,
  // so up to 4 is good enough: 11 drops out and chance picks among the rest. An easier puzzle than
  // the last can come up.
  float least = distance(*std::ranges::min_element(supply, {}, distance));
  std::erase_if(supply, [&](const Choice& puzzle) { return distance(puzzle) > least + asGoodWithin; });
  return _parts.random.Pick(supply).puzzleId;
}

void SprintDesk::HandOut(const UserId& player, const PuzzleRequest& ask) {
  Supply supply = AllPuzzles();
  // Nothing is loaded or saved here: the client's own list says what was played, and the answer
  // bears no run id.
  if (ask.currentDifficulty) return SendPuzzle(player, {}, Nearest(supply, *ask.currentDifficulty, ask.alreadyPlayed));

  std::optional<Run> run = ask.runId.empty() ? Run{base::NewUuid()} : _parts.store.Load<Run>(runKind, player);
  // A run that has ended, or that a newer one has replaced, gets no more puzzles. A new run has an
  // id that the client can't know yet, hence the check for an empty one.
  if (!run || run->outcome || (!ask.runId.empty() && run->id != ask.runId)) return SendPuzzle(player, ask.runId, {});
  // Who asks again without having solved the last one has missed the answer.
  if (!run->handedOut.empty() &&
      !(ask.result && ask.result->success && ask.result->puzzleId == run->handedOut.back())) {
    // Say A was solved and B handed out, but B got lost: the client reports A again, which is not
    // the last one, and gets B once more. The run stays as it was, so repeating a request never
    // skips a puzzle or makes the next one harder.
    bool isThere = std::ranges::count(supply, run->handedOut.back(), &Choice::puzzleId);
    return SendPuzzle(player, run->id, isThere ? run->handedOut.back() : "");
  }
  // The length of the list sets the target: 0 for the first puzzle, 2 for the second, 10 for the
  // sixth.
  std::string next = Nearest(supply, harderBy * static_cast<int>(run->handedOut.size()), run->handedOut);
  if (!next.empty()) run->handedOut.push_back(next);
  // Saved before sending: a puzzle that is missing from the stored list would not count in
  // `KeepResult`.
  _parts.store.Save(runKind, player, *run);
  SendPuzzle(player, run->id, next);
}

void SprintDesk::SendPuzzle(const UserId& player, const std::string& runId, const std::string& puzzleId) {
  // An authored puzzle is copied out of the shared list, so clearing its solutions below leaves
  // the list intact.
  auto authored = std::ranges::find(AuthoredPuzzles(), puzzleId, &core::PuzzleData::PuzzleId);
  std::optional<core::PuzzleData> puzzle =
      authored == AuthoredPuzzles().end() ? playersPuzzles->FindSound(puzzleId) : std::optional(*authored);
  net::SprintPuzzle message{.runId = runId, .exhausted = !puzzle};
  if (puzzle) {
    // The player must not receive the solution along with the puzzle.
    puzzle->BestSolution.clear();
    puzzle->RecordSolution.clear();
    message.sprintDifficulty = puzzle->RatingDifficulty;
    message.puzzle = std::move(*puzzle);
  }
  _parts.connections.Send(player, message);
}

// --- results ---

void SprintDesk::Refuse(const UserId& player, std::string why) {
  _parts.connections.Send(player, net::SprintError{std::move(why)});
}

void SprintDesk::KeepResult(const UserId& player, const ResultRequest& result) {
  std::optional<Run> run = _parts.store.Load<Run>(runKind, player);
  if (!run || run->id != result.runId) return Refuse(player, "unknown run");
  if (run->outcome) return _parts.connections.Send(player, *run->outcome);  // he has missed the answer
  if (result.attempts.size() > run->handedOut.size()) return Refuse(player, "more attempts than puzzles");
  // A set, so that a puzzle reported twice counts once. Counting goes over the puzzles handed out:
  // of A, B and C handed out, with A, A and X reported as solved, the score has to be 1.
  std::set<std::string_view> solved;
  for (const auto& tried : result.attempts)
    if (tried.Success) solved.insert(tried.PuzzleId);
  auto counts = [&solved](const std::string& id) { return solved.contains(id); };
  if (result.score != std::ranges::count_if(run->handedOut, counts))
    return Refuse(player, "the score is not that of the run");

  const Economy& economy = _parts.data.economy;
  User user = _parts.users.Get(player);
  int xp = core::XpRewards::ComputeSprintXp(result.score);
  auto levels = GainXp(user, xp, economy);
  _parts.users.Save(user);
  bool isBest = board.Enter(player, result.score, _parts.clock.Now());

  // The standing is asked for after `Enter`, so that it takes this score into account. A stored
  // outcome also bars a second reward: the same result sent again meets the early return above,
  // which repeats this answer without the XP and level messages.
  run->outcome = {board.StandingOf(player), xp, result.score, isBest};
  _parts.store.Save(runKind, player, *run);

  _parts.connections.Send(player, *run->outcome);
  if (xp > 0) _parts.connections.Send(player, XpMessage(user, xp, "sprint", economy));
  if (!levels.empty()) _parts.connections.Send(player, LevelUpMessage(user, levels));
}

}  // namespace server
