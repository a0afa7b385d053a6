/*
 * Keeps each puzzle as several entries in the store: the whole puzzle, a short cover for lists,
 * marks in its author's list and the catalogue's, its completions and a running tally of them. A
 * completion goes through the Keep that takes both, which renews the tally and the puzzle's
 * counts; the caller then passes the puzzle to the other Keep, which saves it with its cover. The
 * catalogue in memory changes only in Settle, from what was queued until then.
 */
#include "server/puzzles/puzzle_shelf.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "base/date.h"
#include "base/fold.h"
#include "server/players/users.h"
#include "server/store.h"

namespace server {
namespace {

using core::PuzzleCompletionRecord;
using core::PuzzleData;

constexpr std::string_view puzzleKind = "puzzle", catalogueKind = "puzzle in the catalogue";
constexpr std::string_view coverKind = "cover of a puzzle", tallyKind = "tally of a puzzle";
constexpr std::string_view hiddenKind = "puzzle hidden by its author";
constexpr int mostComments = 200;  // the newest ones
std::string PuzzlesOf(const UserId& author) { return "puzzle of " + author; }
std::string CompletionsOf(const std::string& puzzleId) { return "completion of " + puzzleId; }

std::string CommentsOn(const std::string& puzzleId) { return "comment on " + puzzleId; }

// What all who have solved a puzzle come to. A popular one is not counted anew whenever somebody solves it.
struct Tally {
  int solved = 0, rated = 0, commented = 0, difficulty = 0, interest = 0;
  // A moment m weighs 2^m, and this is the log2 of the sum: two completions at m give m + 1, as
  // much as one that comes three days later.
  double trend = 0;  // all their moments, as one that counts as much as these together, in half-lives
  FIELDS(Tally, solved, rated, commented, difficulty, interest, trend)

  void Add(const PuzzleCompletionRecord& completion, int sign = 1) {
    solved += sign;
    rated += sign * completion.RatedAt.has_value();
    commented += sign * !completion.RatedComment.empty();
    difficulty += sign * completion.RatedDifficulty;
    interest += sign * completion.RatedInterest;
    AddMoment(completion.CompletedAt, sign);
    if (completion.RatedAt) AddMoment(*completion.RatedAt, sign);
  }
  // Both powers are taken relative to the later moment, since 30 years after 1970 are over 3,600
  // half-lives, and 2^3600 would overflow a double. Something must remain when a moment is taken
  // away, as the logarithm of zero is minus infinity.
  void AddMoment(const std::string& date, int sign) {
    constexpr double halfLife = 3 * 86'400'000.0;
    // A date that can't be read counts as moment 0, which weighs nothing beside a present one.
    double moment = static_cast<double>(base::ParseDate(date).value_or(0)) / halfLife, later = std::max(trend, moment);
    trend = later + std::log2(std::exp2(trend - later) + sign * std::exp2(moment - later));
  }
};

// Counted anew where there is none, or a broken one.
Tally TallyOf(Store& store, const std::string& puzzleId) {
  if (auto tally = store.LoadSound<Tally>(tallyKind, puzzleId)) return *tally;
  Tally tally;
  for (const auto& completion : store.LoadAll<PuzzleCompletionRecord>(CompletionsOf(puzzleId))) tally.Add(completion);
  store.Save(tallyKind, puzzleId, tally);
  return tally;
}

}  // namespace

int FewestTurns(const PuzzleData& puzzle) {
  return puzzle.RecordSolutionTurns > 0 ? puzzle.RecordSolutionTurns : puzzle.BestSolutionTurns;
}

// Must follow each load and each change of either name, or searches compare old or empty ones.
void PuzzleCover::Fold() {
  foldedName = base::Fold(displayName);
  foldedOwner = base::Fold(ownerUsername);
}

// Listed runs while the members are still being made and uses _store and _users, so both must stay
// declared before _catalogue.
PuzzleShelf::PuzzleShelf(Store& store, Users& users) : _store(store), _users(users), _catalogue(Listed(catalogueKind)) {
  users.renamed.Connect([this](const User& user) {
    for (const PuzzleCover& listed : _catalogue) {
      if (listed.ownerId != user.id) continue;
      // This is a queued copy: the catalogue shows the old name until Settle. An author's own list
      // needs nothing here, as Listed asks for names anew.
      PuzzleCover& cover = *_changed.emplace_back(listed.puzzleId, listed).second;
      cover.ownerUsername = user.username;
      cover.Fold();
    }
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

std::vector<PuzzleCover> PuzzleShelf::Of(const UserId& author) { return Listed(PuzzlesOf(author)); }

std::size_t PuzzleShelf::CountOf(const UserId& author) { return _store.Count(PuzzlesOf(author)); }

std::vector<PuzzleCover> PuzzleShelf::Listed(std::string_view list) {
  std::vector<PuzzleCover> puzzles;
  for (const std::string& id : _store.Ids(list))
    if (auto cover = _store.LoadSound<PuzzleCover>(coverKind, id)) {
      cover->ownerUsername = NameOf(cover->ownerId, cover->ownerUsername);
      cover->Fold();
      puzzles.push_back(std::move(*cover));
    }
  std::ranges::reverse(puzzles);
  return puzzles;
}

PuzzleCover PuzzleShelf::KeepCover(const PuzzleData& puzzle) {
  // The trend comes from the stored tally, so a new completion must be kept before the cover is
  // made.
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
                    .trend = TallyOf(_store, puzzle.PuzzleId).trend};
  // The set sorts the ids and drops repeats: b, a and b over both sides become a, b.
  std::set<std::string> champions;
  for (auto* pawns : {&puzzle.PlayerPawns, &puzzle.EnemyPawns})
    for (const core::PuzzlePawnData& pawn : *pawns) champions.insert(pawn.PawnId);
  cover.champions.assign(champions.begin(), champions.end());
  cover.Fold();
  _store.Save(coverKind, puzzle.PuzzleId, cover);
  return cover;
}

void PuzzleShelf::Settle() {
  // Changes apply in the order they came, so the last one for a puzzle wins. A listed puzzle keeps
  // its place, and a new one goes to the front.
  for (auto& [id, cover] : std::exchange(_changed, {})) {
    auto place = std::ranges::find(_catalogue, id, &PuzzleCover::puzzleId);
    if (!cover && place != _catalogue.end()) _catalogue.erase(place);
    if (!cover) continue;
    if (place == _catalogue.end()) place = _catalogue.emplace(_catalogue.begin());
    *place = std::move(*cover);
  }
}

void PuzzleShelf::Keep(PuzzleData puzzle) {
  // Follows from the status, whatever the caller has set.
  puzzle.IsPublic = IsInCatalogue(puzzle);
  _store.Save(puzzleKind, puzzle.PuzzleId, puzzle);
  _store.Save(PuzzlesOf(puzzle.OwnerId), puzzle.PuzzleId, true);
  if (puzzle.IsPublic) _store.Save(catalogueKind, puzzle.PuzzleId, true);
  else _store.Remove(catalogueKind, puzzle.PuzzleId);
  // No later status takes this mark back; only Remove does.
  if (puzzle.Status == core::PuzzleStatus::Hidden) _store.Save(hiddenKind, puzzle.PuzzleId, true);
  PuzzleCover cover = KeepCover(puzzle);
  _changed.emplace_back(puzzle.PuzzleId, puzzle.IsPublic ? std::optional(std::move(cover)) : std::nullopt);
  puzzleKept.Raise(puzzle);
}

bool PuzzleShelf::WasHidden(const std::string& puzzleId) { return _store.Load<bool>(hiddenKind, puzzleId).has_value(); }

void PuzzleShelf::Remove(const PuzzleData& puzzle) {
  _store.Remove(puzzleKind, puzzle.PuzzleId);
  _store.Remove(PuzzlesOf(puzzle.OwnerId), puzzle.PuzzleId);
  _store.Remove(catalogueKind, puzzle.PuzzleId);
  _store.Remove(coverKind, puzzle.PuzzleId);
  _store.Remove(hiddenKind, puzzle.PuzzleId);
  _store.Remove(tallyKind, puzzle.PuzzleId);
  _store.KeepNewest(CompletionsOf(puzzle.PuzzleId), 0);
  _store.KeepNewest(CommentsOn(puzzle.PuzzleId), 0);
  _changed.emplace_back(puzzle.PuzzleId, std::nullopt);
}

std::optional<PuzzleCompletionRecord> PuzzleShelf::FindCompletion(const std::string& puzzleId, const UserId& solver) {
  return _store.Load<PuzzleCompletionRecord>(CompletionsOf(puzzleId), solver);
}

// Puts the completion in place of the solver's earlier one. The counts and averages change only in
// the caller's puzzle, so the other Keep must follow to save them.
void PuzzleShelf::Keep(PuzzleData& puzzle, const PuzzleCompletionRecord& completion) {
  const std::string &id = puzzle.PuzzleId, &solver = completion.UserId;
  // Read before the completion is saved: a recount after that would include it, and Add would
  // count it twice.
  Tally tally = TallyOf(_store, id);
  auto before = FindCompletion(id, solver);
  // The new one goes in before the old goes out, so the trend's sum stays above zero. When a sole
  // win at m is bettered, the trend goes from m to m + 1 and back, and solved from 1 to 2 to 1.
  tally.Add(completion);
  if (before) tally.Add(*before, -1);
  // A better win alone leaves the order of comments as it is. After a new rating, removing the
  // entry first lets it come back as the newest.
  if (!before || before->RatedAt != completion.RatedAt || before->RatedComment != completion.RatedComment) {
    _store.Remove(CommentsOn(id), solver);
    if (!completion.RatedComment.empty()) _store.Save(CommentsOn(id), solver, true);
    // Older comments leave this list but not their completions, so CommentsCount may exceed what
    // Comments gives.
    _store.KeepNewest(CommentsOn(id), mostComments);
  }
  _store.Save(CompletionsOf(id), solver, completion);
  _store.Save(tallyKind, id, tally);

  // Without ratings the sums are 0, and dividing by 1 gives 0. Difficulties of 60 and 81 give 141
  // / 2 = 70.5.
  auto ratings = static_cast<float>(std::max(tally.rated, 1));
  puzzle.CompletionsCount = tally.solved;
  puzzle.RatingsCount = tally.rated;
  puzzle.CommentsCount = tally.commented;
  puzzle.RatingDifficulty = static_cast<float>(tally.difficulty) / ratings;
  puzzle.RatingInterest = static_cast<float>(tally.interest) / ratings;
  completionKept.Raise(completion);
}

std::vector<PuzzleCompletionRecord> PuzzleShelf::Comments(const std::string& puzzleId) {
  std::vector<PuzzleCompletionRecord> comments;
  for (const UserId& solver : _store.Ids(CommentsOn(puzzleId)))
    if (auto said = _store.LoadSound<PuzzleCompletionRecord>(CompletionsOf(puzzleId), solver))
      comments.push_back(std::move(*said));
  std::ranges::reverse(comments);
  return comments;
}

PuzzleData PuzzleShelf::AsSeenBy(const UserId& reader, PuzzleData puzzle) {
  // Blanks only this copy, which must not go back to Keep, or the stored solutions would be lost.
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
