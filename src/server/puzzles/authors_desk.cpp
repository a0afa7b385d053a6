/*
 * Lets authors save, publish, copy, hide, delete and list their own puzzles. The constructor
 * registers each of these with the shared counter; a method answers with its return value or
 * refuses by throwing PuzzleRefusal. Content can be rewritten only while a puzzle is a draft, and
 * publishing ends that. Each change is made on a local copy and reaches the shelf in one last
 * step, so a refusal leaves the stored puzzle as it was.
 */
#include "server/puzzles/community_desk.h"

#include <algorithm>

#include "base/random.h"
#include "server/players/users.h"
#include "server/puzzles/puzzle_bounds.h"
#include "server/social/players_text.h"

namespace server {
namespace {

using core::PuzzleData;
using core::PuzzleStatus;

constexpr std::size_t longestName = 80, longestDescription = 1000;
constexpr int mostPuzzles = 100, mostInCatalogue = 50;  // of one author

}  // namespace

struct AuthorsDesk::Submission {
  PuzzleData puzzle;
  FIELDS(Submission, puzzle)
};

AuthorsDesk::AuthorsDesk(PuzzleCounter& counter) : _counter(counter) {
  counter.On("submitPuzzle", *this, &AuthorsDesk::Save);
  counter.On("publishPuzzle", *this, &AuthorsDesk::Publish);
  counter.On("duplicatePuzzle", *this, &AuthorsDesk::Duplicate);
  counter.On("hidePuzzle", *this, &AuthorsDesk::Hide);
  counter.On("deletePuzzle", *this, &AuthorsDesk::Delete);
  counter.On("getMyPuzzles", *this, &AuthorsDesk::List);
}

PuzzleData AuthorsDesk::Own(const UserId& sender, const std::string& puzzleId) {
  // Readable settles who may see the puzzle; the check of the owner on top of it settles who may
  // change it.
  PuzzleData puzzle = _counter.Readable(sender, puzzleId);
  if (puzzle.OwnerId != sender) throw PuzzleRefusal{"forbidden"};
  return puzzle;
}

// Takes what an author decides. Owner, status, dates and counts are the server's.
PuzzleData AuthorsDesk::DraftOf(const PuzzleData& made, const UserId& author) {
  // Whatever isn't listed, such as Status and PublishedAt, falls back to its default, so what a
  // client sent there is dropped. A new field that authors may set has to be added here, or it is
  // lost on saving. BestSolutionTurns is counted from the solution: four entries give 4, whatever
  // number came along.
  return {.PuzzleId = made.PuzzleId,
          .OwnerId = author,
          .OwnerUsername = _counter.users.Get(author).username,
          .DisplayName = PlayersText(made.DisplayName, longestName),
          .Description = PlayersText(made.Description, longestDescription),
          .GridWidth = made.GridWidth,
          .GridHeight = made.GridHeight,
          .Tiles = made.Tiles,
          .PlayerPawns = made.PlayerPawns,
          .EnemyPawns = made.EnemyPawns,
          .WinConditions = made.WinConditions,
          .TurnLimit = made.TurnLimit,
          .ActionsPerTurn = made.ActionsPerTurn,
          .ActionsPerTurnBot = made.ActionsPerTurnBot,
          .PlayerStartEnergy = made.PlayerStartEnergy,
          .EnemyStartEnergy = made.EnemyStartEnergy,
          .OrbsPerEnergyTile = made.OrbsPerEnergyTile,
          .BestSolutionTurns = static_cast<int>(made.BestSolution.size()),
          .BestSolution = made.BestSolution,
          .CreatedAt = _counter.Now(),
          .UpdatedAt = _counter.Now()};
}

void AuthorsDesk::CheckRoom(const UserId& author) {
  // With 99 puzzles there is room for one more, with 100 there isn't. Asked only when a puzzle is
  // added, so an author with a full shelf can still save existing drafts.
  if (_counter.shelf.CountOf(author) >= mostPuzzles) throw PuzzleRefusal{"too_many"};
}

net::PuzzleSubmitted AuthorsDesk::Save(const UserId& sender, const Submission& ask) {
  PuzzleData draft = DraftOf(ask.puzzle, sender);
  // A client may also bring an id of its own; whether that means a new puzzle or an older one is
  // decided by the shelf below.
  if (draft.PuzzleId.empty()) draft.PuzzleId = base::NewUuid();
  if (!IsKeepableDraft(draft)) throw PuzzleRefusal{"invalid"};
  if (auto before = _counter.shelf.Find(draft.PuzzleId)) {
    // Without this, sending somebody else's id would replace that author's puzzle.
    if (before->OwnerId != sender) throw PuzzleRefusal{"forbidden"};
    if (before->Status != PuzzleStatus::Draft) throw PuzzleRefusal{"locked"};
    // DraftOf has stamped both dates with the present, so the first one is put back and only
    // UpdatedAt moves.
    draft.CreatedAt = before->CreatedAt;
  } else {
    CheckRoom(sender);
  }
  _counter.shelf.Keep(draft);
  return {draft.PuzzleId, draft.UpdatedAt};
}

net::PuzzlePublished AuthorsDesk::Publish(const UserId& sender, const PuzzleIdRequest& ask) {
  PuzzleData puzzle = Own(sender, ask.puzzleId);
  if (_counter.users.Get(sender).isMuted) throw PuzzleRefusal{"muted"};
  if (puzzle.Status != PuzzleStatus::Draft) throw PuzzleRefusal{"locked"};
  if (!IsPlayablePuzzle(puzzle)) throw PuzzleRefusal{"unplayable"};
  // A limit below 1 is no limit. A solution of 4 turns is too long for a limit of 3, but fits a
  // limit of 4 or 0.
  bool isTooLong = puzzle.TurnLimit >= 1 && puzzle.BestSolutionTurns > puzzle.TurnLimit;
  if (puzzle.BestSolution.empty() || isTooLong) throw PuzzleRefusal{"no_solution"};
  // Counted by owner over the whole catalogue: 49 there still admit this one, 50 don't.
  if (std::ranges::count(_counter.shelf.Catalogue(), sender, &PuzzleCover::ownerId) >= mostInCatalogue)
    throw PuzzleRefusal{"too_many"};
  puzzle.Status = PuzzleStatus::Published;
  // One reading of the clock for both, so the two dates are equal right after publishing.
  puzzle.PublishedAt = puzzle.UpdatedAt = _counter.Now();
  _counter.shelf.Keep(puzzle);
  return {puzzle.PuzzleId, puzzle.PublishedAt};
}

net::PuzzleDuplicated AuthorsDesk::Duplicate(const UserId& sender, const PuzzleIdRequest& ask) {
  PuzzleData source = Own(sender, ask.puzzleId);
  CheckRoom(sender);
  // Cleared before DraftOf counts it, so the copy's BestSolutionTurns becomes 0 as well and
  // Publish refuses the copy until it has a new solution. The source on the shelf keeps its own.
  if (source.Status == PuzzleStatus::Withdrawn) source.BestSolution.clear();  // it no longer works
  PuzzleData copy = DraftOf(source, sender);
  // DraftOf carries the id over, so without a new one the copy would be kept in place of its
  // source.
  copy.PuzzleId = base::NewUuid();
  _counter.shelf.Keep(copy);
  return {source.PuzzleId, copy};
}

net::PuzzleHidden AuthorsDesk::Hide(const UserId& sender, const PuzzleIdRequest& ask) {
  PuzzleData puzzle = Own(sender, ask.puzzleId);
  // Hiding can't be undone from this desk, since Save and Publish both demand a draft; a duplicate
  // is the way to go on working with the puzzle.
  if (!IsInCatalogue(puzzle)) throw PuzzleRefusal{"not_public"};
  puzzle.Status = PuzzleStatus::Hidden;
  _counter.shelf.Keep(puzzle);
  return {{puzzle.PuzzleId}};
}

net::PuzzleDeleted AuthorsDesk::Delete(const UserId& sender, const PuzzleIdRequest& ask) {
  // The status isn't asked for: an owner may delete a puzzle whether it is a draft or published.
  PuzzleData puzzle = Own(sender, ask.puzzleId);
  _counter.shelf.Remove(puzzle);
  return {{puzzle.PuzzleId}};
}

net::MyPuzzles AuthorsDesk::List(const UserId& sender, const PuzzlePageRequest& ask) {
  PuzzleSearch search(ask.search);
  std::vector<PuzzleCover> puzzles = _counter.shelf.Of(sender);
  // These point into the vector above, which must stay unchanged until the page has been made.
  std::vector<const PuzzleCover*> found;
  for (const PuzzleCover& puzzle : puzzles)
    if (search.Finds(puzzle)) found.push_back(&puzzle);
  // The latest change comes first, and puzzles changed at the same moment stay in the shelf's
  // order. Sorting has to come before the page is cut from the list.
  std::ranges::stable_sort(found, std::greater(), &PuzzleCover::updatedAt);
  return {_counter.Page(sender, ask, found)};
}

}  // namespace server
