#pragma once
// The front of everything about players' puzzles, and what moderators and developers do with them.

#include "server/desk_parts.h"
#include "server/puzzles/authors_desk.h"
#include "server/puzzles/catalogue_desk.h"
#include "server/puzzles/puzzle_mail.h"
#include "server/puzzles/solvers_desk.h"

namespace server {

class CommunityDesk {
 public:
  explicit CommunityDesk(const DeskParts& parts);

  PuzzleShelf& Shelf() { return _shelf; }
  void StockOnce();  // a new store gets the fixtures

  // The name and description of a puzzle or, with an author, his comment on it.
  std::optional<std::string> FindText(const std::string& puzzleId, const UserId& author);

  // The verdict is "reject", "withdraw", "restore" or "reset" (its record). False when there is nothing to do.
  bool Moderate(const std::string& puzzleId, std::string_view verdict, const std::string& reason);
  void GivePuzzles(const User& author, int count);  // made of the fixtures, in all statuses by turns

 private:
  Store& _store;
  PuzzleShelf _shelf;
  PuzzleMail _mail;
  PuzzleCounter _counter;
  AuthorsDesk _authors{_counter};
  CatalogueDesk _catalogue{_counter};
  SolversDesk _solvers{_counter};
};

}  // namespace server
