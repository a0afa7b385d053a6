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

class PuzzleShelf {
 public:
  PuzzleShelf(Store& store, Users& users);

  std::optional<core::PuzzleData> Find(const std::string& puzzleId);
  const std::vector<core::PuzzleData>& Catalogue();  // the newest first, as are those of an author
  std::vector<core::PuzzleData> Of(const UserId& author);
  std::size_t CountOf(const UserId& author);
  void Keep(core::PuzzleData puzzle);
  void Remove(const core::PuzzleData& puzzle);
  void Forget() { _catalogue.reset(); }         // after the store was rolled back
  bool WasHidden(const std::string& puzzleId);  // by its author, whatever moderators have decided since

  std::optional<core::PuzzleCompletionRecord> FindCompletion(const std::string& puzzleId, const UserId& solver);
  std::vector<core::PuzzleCompletionRecord> Completions(const std::string& puzzleId);
  void Keep(const core::PuzzleCompletionRecord& completion);
  void Recount(core::PuzzleData& puzzle);  // its counts and averages, from its completions

  // With what the reader has done with it. Only its author sees the solutions.
  core::PuzzleData AsSeenBy(const UserId& reader, core::PuzzleData puzzle);
  std::string NameOf(const UserId& userId, const std::string& lastKnown);

  base::Event<const core::PuzzleData&> puzzleKept;  // at every change
  base::Event<const core::PuzzleCompletionRecord&> completionKept;

 private:
  std::vector<core::PuzzleData> Listed(std::string_view list);
  std::optional<core::PuzzleData> WithNames(std::optional<core::PuzzleData> puzzle);  // as they are now

  Store& _store;
  Users& _users;
  std::optional<std::vector<core::PuzzleData>> _catalogue;  // read once, until a puzzle or a name changes
};

}  // namespace server
