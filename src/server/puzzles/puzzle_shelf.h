#pragma once
// The puzzles that players have made, and who has solved and rated them, in the store.

#include "base/event.h"
#include "core/model/puzzle_data.h"
#include "server/players/user.h"

namespace server {

class Store;
class Users;

inline bool IsInCatalogue(const core::PuzzleData& puzzle) {
  return puzzle.Status == core::PuzzleStatus::Published || puzzle.Status == core::PuzzleStatus::Validated;
}
int FewestTurns(const core::PuzzleData& puzzle);  // the record, or the author's solution while nobody has beaten it

// What lists are searched and sorted by: a puzzle without its board and plans, which may be long.
struct PuzzleCover {
  std::string puzzleId, ownerId, ownerUsername, displayName;
  core::PuzzleStatus status = core::PuzzleStatus::Draft;
  core::DateText updatedAt;
  std::int64_t publishedAt = 0;
  int fewestTurns = 0, ratingsCount = 0;
  float difficulty = 0, interest = 0;
  std::vector<std::string> champions;  // sorted
  double trend = 0;  // see PuzzleShelf::Keep
  FIELDS(PuzzleCover, puzzleId, ownerId, ownerUsername, displayName, status, updatedAt, publishedAt, fewestTurns,
         ratingsCount, difficulty, interest, champions, trend)

  std::u32string foldedName, foldedOwner;  // as searches compare them; the store doesn't keep them
  void Fold();
};

class PuzzleShelf {
 public:
  PuzzleShelf(Store& store, Users& users);

  std::optional<core::PuzzleData> Find(const std::string& puzzleId);
  std::optional<core::PuzzleData> FindSound(const std::string& puzzleId);  // see Store::LoadSound
  // The newest first, as are those of an author. A message sees the catalogue as the one before has left it.
  const std::vector<PuzzleCover>& Catalogue() const { return _catalogue; }
  std::vector<PuzzleCover> Of(const UserId& author);
  std::size_t CountOf(const UserId& author);
  void Keep(core::PuzzleData puzzle);
  PuzzleCover KeepCover(const core::PuzzleData& puzzle);  // which `Keep` does, too
  void Remove(const core::PuzzleData& puzzle);
  void Settle();                                // once the store has kept what was changed
  void Forget() { _changed.clear(); }           // or was rolled back
  bool WasHidden(const std::string& puzzleId);  // by its author, whatever moderators have decided since

  std::optional<core::PuzzleCompletionRecord> FindCompletion(const std::string& puzzleId, const UserId& solver);
  // With the puzzle's counts and averages. Completions tell its trend, too: each counts half as much as one that comes
  // three days later. So who is ahead stays ahead until somebody plays, and no list has to count anew.
  void Keep(core::PuzzleData& puzzle, const core::PuzzleCompletionRecord& completion);
  std::vector<core::PuzzleCompletionRecord> Comments(const std::string& puzzleId);  // the newest first

  // With what the reader has done with it. Only its author sees the solutions.
  core::PuzzleData AsSeenBy(const UserId& reader, core::PuzzleData puzzle);
  std::string NameOf(const UserId& userId, const std::string& lastKnown);

  base::Event<const core::PuzzleData&> puzzleKept;  // at every change
  base::Event<const core::PuzzleCompletionRecord&> completionKept;

 private:
  std::vector<PuzzleCover> Listed(std::string_view list);
  std::optional<core::PuzzleData> WithNames(std::optional<core::PuzzleData> puzzle);  // as they are now

  Store& _store;
  Users& _users;
  std::vector<PuzzleCover> _catalogue;
  std::vector<std::pair<std::string, std::optional<PuzzleCover>>> _changed;  // none for what is no longer listed
};

}  // namespace server
