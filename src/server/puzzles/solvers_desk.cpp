/*
 * Takes in wins and ratings and gives out comments. Complete and Rate follow one path: Published
 * lets only puzzles of the catalogue through, the checks refuse before anything is kept, the
 * completion goes to the shelf, which fills in the puzzle's counts, and then the puzzle itself is
 * kept. Comments changes nothing and asks only that the sender may read the puzzle.
 */
#include "server/puzzles/community_desk.h"

#include <algorithm>

#include "server/players/users.h"
#include "server/puzzles/puzzle_bounds.h"
#include "server/puzzles/puzzle_mail.h"
#include "server/social/players_text.h"

namespace server {
namespace {

using core::PuzzleCompletionRecord;
using core::PuzzleData;

constexpr std::size_t longestComment = 500;

// Refuses the 0 that a Rating starts with, so both scores must be given.
bool IsScore(int score) { return score >= 1 && score <= 100; }

}  // namespace

bool DeservesValidation(const PuzzleData& puzzle) {
  using Needs = core::PuzzleConstants;
  // Only a published puzzle passes, so one already validated isn't announced again at its next
  // rating.
  return puzzle.Status == core::PuzzleStatus::Published && puzzle.RatingsCount >= Needs::ValidationRatingThreshold &&
         puzzle.CompletionsCount >= Needs::ValidationCompletionThreshold &&
         puzzle.RatingInterest >= Needs::ValidationMinInterest;
}

struct SolversDesk::Win {
  std::string puzzleId;
  int turns = 0;
  std::vector<core::PuzzleSolutionTurnData> solution;
  FIELDS(Win, puzzleId, turns, solution)
};

struct SolversDesk::Rating {
  std::string puzzleId, comment;
  int difficulty = 0, interest = 0;
  FIELDS(Rating, puzzleId, comment, difficulty, interest)
};

SolversDesk::SolversDesk(PuzzleCounter& counter) : _counter(counter) {
  counter.On("submitPuzzleCompletion", *this, &SolversDesk::Complete);
  counter.On("submitPuzzleRating", *this, &SolversDesk::Rate);
  counter.On("getPuzzleComments", *this, &SolversDesk::Comments);
}

PuzzleData SolversDesk::Published(const UserId& sender, const std::string& puzzleId) {
  PuzzleData puzzle = _counter.Readable(sender, puzzleId);
  if (!IsInCatalogue(puzzle)) throw PuzzleRefusal{"not_public"};
  return puzzle;
}

net::PuzzleCompletionEvent SolversDesk::Complete(const UserId& sender, const Win& win) {
  PuzzleData puzzle = Published(sender, win.puzzleId);
  // A limit below 1 is none: with 0 a win in 40 turns passes, with 5 a win in 6 is refused.
  if (win.turns < 1 || (puzzle.TurnLimit >= 1 && win.turns > puzzle.TurnLimit)) throw PuzzleRefusal{"invalid"};
  net::PuzzleCompletionEvent answer;
  // An author's win leaves no completion and so adds nothing to the counts or the trend, yet it
  // may still set a record below.
  if (sender == puzzle.OwnerId) {
    answer.RatingBlockedReason = "own_puzzle";
  } else {
    auto before = _counter.shelf.FindCompletion(puzzle.PuzzleId, sender);
    // A later win keeps the first one's date and rating, so playing again doesn't raise the trend.
    // Only the best turns can fall: 7, then 9, stays 7.
    auto completion = before.value_or(PuzzleCompletionRecord{puzzle.PuzzleId, sender, win.turns, _counter.Now()});
    completion.BestTurns = std::min(completion.BestTurns, win.turns);
    _counter.shelf.Keep(puzzle, completion);
    answer.FirstCompletion = !before;
    answer.EligibleForRating = true;
    answer.AlreadyRated = completion.RatedAt.has_value();
    answer.YourDifficulty = completion.RatedDifficulty;
    answer.YourInterest = completion.RatedInterest;
    answer.YourComment = completion.RatedComment;
  }
  answer.NewRecord = TakeRecord(puzzle, sender, win);
  // Saves the counts and the record together, since the steps above have changed them only in this
  // copy of the puzzle.
  _counter.shelf.Keep(puzzle);

  answer.PuzzleId = puzzle.PuzzleId;
  answer.NewStatus = base::NameOf(puzzle.Status);
  answer.CompletionsCount = puzzle.CompletionsCount;
  answer.BestSolutionTurns = puzzle.BestSolutionTurns;
  answer.RecordTurns = FewestTurns(puzzle);
  answer.RecordHolder = puzzle.RecordSolutionTurns > 0 ? puzzle.RecordHolderUsername : puzzle.OwnerUsername;
  return answer;
}

// A record needs its plans.
bool SolversDesk::TakeRecord(PuzzleData& puzzle, const UserId& sender, const Win& win) {
  // An equal win takes nothing, and there must be one plan for each turn. Where 6 is the fewest, 5
  // turns with five plans can take the record; 5 without plans count as a win only.
  if (win.turns >= FewestTurns(puzzle) || std::ssize(win.solution) != win.turns || !IsKeepableSolution(win.solution))
    return false;
  puzzle.RecordSolutionTurns = win.turns;
  puzzle.RecordSolution = win.solution;
  puzzle.RecordHolderId = sender;
  puzzle.RecordHolderUsername = _counter.users.Get(sender).username;
  puzzle.RecordSetAt = _counter.Now();
  return true;
}

net::PuzzleRatingRecorded SolversDesk::Rate(const UserId& sender, const Rating& rating) {
  PuzzleData puzzle = Published(sender, rating.puzzleId);
  User rater = _counter.users.Get(sender);
  auto completion = _counter.shelf.FindCompletion(puzzle.PuzzleId, sender);
  std::string comment = PlayersText(rating.comment, longestComment);
  if (sender == puzzle.OwnerId) throw PuzzleRefusal{"own_puzzle"};
  if (!completion) throw PuzzleRefusal{"not_solved"};
  if (!IsScore(rating.difficulty) || !IsScore(rating.interest)) throw PuzzleRefusal{"invalid"};
  // A muted player may still change his scores, with no comment or with the one he already has.
  // The author is told of neither.
  bool saysSomethingNew = !comment.empty() && comment != completion->RatedComment;
  if (saysSomethingNew && rater.isMuted) throw PuzzleRefusal{"muted"};

  completion->RatedDifficulty = rating.difficulty;
  completion->RatedInterest = rating.interest;
  // An empty comment wipes the earlier one.
  completion->RatedComment = comment;
  completion->RatedByUsername = rater.username;
  completion->RatedAt = _counter.Now();
  // Must come before the check for validation, which reads the counts and averages that this
  // rating has just changed.
  _counter.shelf.Keep(puzzle, *completion);
  if (saysSomethingNew) _counter.mail.TellComment(puzzle, rater.username, comment);
  if (DeservesValidation(puzzle)) {
    puzzle.Status = core::PuzzleStatus::Validated;
    puzzle.ValidatedAt = _counter.Now();
    _counter.mail.TellValidated(puzzle);
  }
  _counter.shelf.Keep(puzzle);

  return {puzzle.PuzzleId, puzzle.RatingsCount, puzzle.RatingDifficulty, puzzle.RatingInterest};
}

net::PuzzleComments SolversDesk::Comments(const UserId& sender, const PuzzleIdRequest& ask) {
  net::PuzzleComments answer{_counter.Readable(sender, ask.puzzleId).PuzzleId};
  auto& comments = answer.comments;
  for (const PuzzleCompletionRecord& said : _counter.shelf.Comments(ask.puzzleId))
    comments.push_back({said.UserId, _counter.shelf.NameOf(said.UserId, said.RatedByUsername), said.RatedComment,
                        said.RatedDifficulty, said.RatedInterest, said.RatedAt.value_or("")});
  return answer;
}

}  // namespace server
