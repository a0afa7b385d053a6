#include "server/puzzles/puzzle_shelf.h"

#include <algorithm>
#include <cmath>

#include "base/date.h"
#include "server/players/users.h"
#include "server/store.h"

namespace server {
namespace {

using core::PuzzleCompletionRecord;
using core::PuzzleData;

constexpr std::string_view puzzleKind = "puzzle", catalogueKind = "puzzle in the catalogue";
constexpr std::string_view hiddenKind = "puzzle hidden by its author", trendKind = "trend of a puzzle";
std::string PuzzlesOf(const UserId& author) {
  return "puzzle of " + author;
}
std::string CompletionsOf(const std::string& puzzleId) {
  return "completion of " + puzzleId;
}

// As one moment that counts as much as all of them together, in half-lives.
double TrendOf(const std::vector<PuzzleCompletionRecord>& completions) {
  constexpr double halfLife = 3 * 86'400'000.0;
  double trend = 0;
  auto add = [&](const std::string& date) {
    double moment = static_cast<double>(base::ParseDate(date).value_or(0)) / halfLife;
    trend = std::max(trend, moment) + std::log2(1 + std::exp2(-std::abs(trend - moment)));
  };
  for (const PuzzleCompletionRecord& completion : completions) {
    add(completion.CompletedAt);
    if (completion.RatedAt) add(*completion.RatedAt);
  }
  return trend;
}

}  // namespace

int FewestTurns(const PuzzleData& puzzle) {
  return puzzle.RecordSolutionTurns > 0 ? puzzle.RecordSolutionTurns : puzzle.BestSolutionTurns;
}

PuzzleShelf::PuzzleShelf(Store& store, Users& users) : _store(store), _users(users), _catalogue(Listed(catalogueKind)) {
  users.renamed.Connect([this](const User& user) {
    for (const PuzzleCover& cover : _catalogue)
      if (cover.ownerId == user.id) _changed.emplace_back(cover.puzzleId, cover).second->ownerUsername = user.username;
  });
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

std::optional<PuzzleData> PuzzleShelf::FindSound(const std::string& puzzleId) {
  return WithNames(_store.LoadSound<PuzzleData>(puzzleKind, puzzleId));
}

std::vector<PuzzleCover> PuzzleShelf::Of(const UserId& author) {
  return Listed(PuzzlesOf(author));
}

std::size_t PuzzleShelf::CountOf(const UserId& author) { return _store.Count(PuzzlesOf(author)); }

std::vector<PuzzleCover> PuzzleShelf::Listed(std::string_view list) {
  std::vector<PuzzleCover> puzzles;
  for (const std::string& id : _store.Ids(list))
    if (auto puzzle = _store.LoadSound<PuzzleData>(puzzleKind, id)) puzzles.push_back(CoverOf(*puzzle));
  std::ranges::reverse(puzzles);
  return puzzles;
}

PuzzleCover PuzzleShelf::CoverOf(const PuzzleData& puzzle) {
  auto trend = _store.LoadSound<double>(trendKind, puzzle.PuzzleId);
  PuzzleCover cover{.puzzleId = puzzle.PuzzleId,
                    .ownerId = puzzle.OwnerId,
                    .ownerUsername = NameOf(puzzle.OwnerId, puzzle.OwnerUsername),
                    .displayName = puzzle.DisplayName,
                    .status = puzzle.Status,
                    .updatedAt = puzzle.UpdatedAt,
                    .publishedAt = base::ParseDate(puzzle.PublishedAt.value_or("")).value_or(0),
                    .fewestTurns = FewestTurns(puzzle),
                    .ratingsCount = puzzle.RatingsCount,
                    .difficulty = puzzle.RatingDifficulty,
                    .interest = puzzle.RatingInterest,
                    .trend = trend ? *trend : TrendOf(Completions(puzzle.PuzzleId))};
  for (auto* pawns : {&puzzle.PlayerPawns, &puzzle.EnemyPawns})
    for (const core::PuzzlePawnData& pawn : *pawns) cover.champions.insert(pawn.PawnId);
  return cover;
}

void PuzzleShelf::Settle() {
  for (auto& [id, cover] : std::exchange(_changed, {})) {
    auto place = std::ranges::find(_catalogue, id, &PuzzleCover::puzzleId);
    if (!cover && place != _catalogue.end()) _catalogue.erase(place);
    if (!cover) continue;
    if (place == _catalogue.end()) place = _catalogue.emplace(_catalogue.begin());
    *place = std::move(*cover);
  }
}

void PuzzleShelf::Keep(PuzzleData puzzle) {
  puzzle.IsPublic = IsInCatalogue(puzzle);
  _store.Save(puzzleKind, puzzle.PuzzleId, puzzle);
  _store.Save(PuzzlesOf(puzzle.OwnerId), puzzle.PuzzleId, true);
  if (puzzle.IsPublic)
    _store.Save(catalogueKind, puzzle.PuzzleId, true);
  else
    _store.Remove(catalogueKind, puzzle.PuzzleId);
  if (puzzle.Status == core::PuzzleStatus::Hidden) _store.Save(hiddenKind, puzzle.PuzzleId, true);
  auto& cover = _changed.emplace_back(puzzle.PuzzleId, std::nullopt).second;
  if (puzzle.IsPublic) cover = CoverOf(puzzle);
  puzzleKept.Raise(puzzle);
}

bool PuzzleShelf::WasHidden(const std::string& puzzleId) { return _store.Load<bool>(hiddenKind, puzzleId).has_value(); }

void PuzzleShelf::Remove(const PuzzleData& puzzle) {
  _store.Remove(puzzleKind, puzzle.PuzzleId);
  _store.Remove(PuzzlesOf(puzzle.OwnerId), puzzle.PuzzleId);
  _store.Remove(catalogueKind, puzzle.PuzzleId);
  _store.Remove(hiddenKind, puzzle.PuzzleId);
  _store.Remove(trendKind, puzzle.PuzzleId);
  _store.KeepNewest(CompletionsOf(puzzle.PuzzleId), 0);
  _changed.emplace_back(puzzle.PuzzleId, std::nullopt);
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
  std::vector<PuzzleCompletionRecord> completions = Completions(puzzle.PuzzleId);
  _store.Save(trendKind, puzzle.PuzzleId, TrendOf(completions));
  for (const PuzzleCompletionRecord& completion : completions) {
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
  PlayerCard card = _users.CardOf(userId);
  return card.Exists() ? card.username : lastKnown;
}

}  // namespace server
