#include "server/puzzles/puzzle_shelf.h"

#include <algorithm>

#include "server/players/users.h"
#include "server/store.h"

namespace server {
namespace {

using core::PuzzleCompletionRecord;
using core::PuzzleData;

constexpr std::string_view puzzleKind = "puzzle", catalogueKind = "puzzle in the catalogue";
constexpr std::string_view hiddenKind = "puzzle hidden by its author";
std::string PuzzlesOf(const UserId& author) {
  return "puzzle of " + author;
}
std::string CompletionsOf(const std::string& puzzleId) {
  return "completion of " + puzzleId;
}

}  // namespace

int FewestTurns(const PuzzleData& puzzle) {
  return puzzle.RecordSolutionTurns > 0 ? puzzle.RecordSolutionTurns : puzzle.BestSolutionTurns;
}

PuzzleShelf::PuzzleShelf(Store& store, Users& users) : _store(store), _users(users) {
  users.renamed.Connect([this] { Forget(); });
}

std::optional<PuzzleData> PuzzleShelf::Find(const std::string& puzzleId) {
  return WithNames(_store.Load<PuzzleData>(puzzleKind, puzzleId));
}

std::optional<PuzzleData> PuzzleShelf::WithNames(std::optional<PuzzleData> puzzle) {
  if (!puzzle) return puzzle;
  puzzle->OwnerUsername = NameOf(puzzle->OwnerId, puzzle->OwnerUsername);
  if (!puzzle->RecordHolderId.empty())
    puzzle->RecordHolderUsername = NameOf(puzzle->RecordHolderId, puzzle->RecordHolderUsername);
  return puzzle;
}

const std::vector<PuzzleData>& PuzzleShelf::Catalogue() {
  if (!_catalogue) _catalogue = Listed(catalogueKind);
  return *_catalogue;
}
std::vector<PuzzleData> PuzzleShelf::Of(const UserId& author) {
  return Listed(PuzzlesOf(author));
}

std::size_t PuzzleShelf::CountOf(const UserId& author) { return _store.Ids(PuzzlesOf(author)).size(); }

std::vector<PuzzleData> PuzzleShelf::Listed(std::string_view list) {
  std::vector<PuzzleData> puzzles;
  for (const std::string& id : _store.Ids(list))
    if (auto puzzle = WithNames(_store.LoadSound<PuzzleData>(puzzleKind, id))) puzzles.push_back(std::move(*puzzle));
  std::ranges::reverse(puzzles);
  return puzzles;
}

void PuzzleShelf::Keep(PuzzleData puzzle) {
  Forget();
  puzzle.IsPublic = IsInCatalogue(puzzle);
  _store.Save(puzzleKind, puzzle.PuzzleId, puzzle);
  _store.Save(PuzzlesOf(puzzle.OwnerId), puzzle.PuzzleId, true);
  if (puzzle.IsPublic)
    _store.Save(catalogueKind, puzzle.PuzzleId, true);
  else
    _store.Remove(catalogueKind, puzzle.PuzzleId);
  if (puzzle.Status == core::PuzzleStatus::Hidden) _store.Save(hiddenKind, puzzle.PuzzleId, true);
  puzzleKept.Raise(puzzle);
}

bool PuzzleShelf::WasHidden(const std::string& puzzleId) { return _store.Load<bool>(hiddenKind, puzzleId).has_value(); }

void PuzzleShelf::Remove(const PuzzleData& puzzle) {
  _store.Remove(puzzleKind, puzzle.PuzzleId);
  _store.Remove(PuzzlesOf(puzzle.OwnerId), puzzle.PuzzleId);
  _store.Remove(catalogueKind, puzzle.PuzzleId);
  _store.Remove(hiddenKind, puzzle.PuzzleId);
  _store.KeepNewest(CompletionsOf(puzzle.PuzzleId), 0);
  Forget();
}

std::optional<PuzzleCompletionRecord> PuzzleShelf::FindCompletion(const std::string& puzzleId, const UserId& solver) {
  return _store.Load<PuzzleCompletionRecord>(CompletionsOf(puzzleId), solver);
}

std::vector<PuzzleCompletionRecord> PuzzleShelf::Completions(const std::string& puzzleId) {
  return _store.LoadAll<PuzzleCompletionRecord>(CompletionsOf(puzzleId));
}

void PuzzleShelf::Keep(const PuzzleCompletionRecord& completion) {
  _store.Save(CompletionsOf(completion.PuzzleId), completion.UserId, completion);
  completionKept.Raise(completion);
}

void PuzzleShelf::Recount(PuzzleData& puzzle) {
  int difficulty = 0, interest = 0;
  puzzle.CompletionsCount = puzzle.RatingsCount = puzzle.CommentsCount = 0;
  for (const PuzzleCompletionRecord& completion : Completions(puzzle.PuzzleId)) {
    ++puzzle.CompletionsCount;
    puzzle.RatingsCount += completion.RatedAt.has_value();
    puzzle.CommentsCount += !completion.RatedComment.empty();
    difficulty += completion.RatedDifficulty;
    interest += completion.RatedInterest;
  }
  auto ratings = static_cast<float>(std::max(puzzle.RatingsCount, 1));
  puzzle.RatingDifficulty = static_cast<float>(difficulty) / ratings;
  puzzle.RatingInterest = static_cast<float>(interest) / ratings;
}

PuzzleData PuzzleShelf::AsSeenBy(const UserId& reader, PuzzleData puzzle) {
  if (reader != puzzle.OwnerId) puzzle.BestSolution = puzzle.RecordSolution = {};
  if (auto completion = FindCompletion(puzzle.PuzzleId, reader)) {
    puzzle.YouCompleted = true;
    puzzle.YouRated = completion->RatedAt.has_value();
    puzzle.YourBestTurns = completion->BestTurns;
  }
  return puzzle;
}

std::string PuzzleShelf::NameOf(const UserId& userId, const std::string& lastKnown) {
  User user = _users.Get(userId);
  return user.Exists() ? user.username : lastKnown;
}

}  // namespace server
