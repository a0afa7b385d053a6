#pragma once
// The front of everything about players' puzzles, and what moderators and developers do with them.

#include "server/desk_parts.h"
#include "server/puzzles/puzzle_counter.h"
#include "server/puzzles/puzzle_mail.h"

namespace server {

// Wins, records, ratings and comments. A win is believed: the opponent of a puzzle thinks for a time, not to an end,
// so the same plans need not win twice.
class SolversDesk {
 public:
  explicit SolversDesk(PuzzleCounter& counter);

 private:
  struct Win;
  struct Rating;
  net::PuzzleCompletionEvent Complete(const UserId& sender, const Win& win);
  bool TakeRecord(core::PuzzleData& puzzle, const UserId& sender, const Win& win);
  net::PuzzleRatingRecorded Rate(const UserId& sender, const Rating& rating);
  net::PuzzleComments Comments(const UserId& sender, const PuzzleIdRequest& ask);
  core::PuzzleData Published(const UserId& sender, const std::string& puzzleId);

  PuzzleCounter& _counter;
};
bool DeservesValidation(const core::PuzzleData& puzzle);

// The published puzzles, filtered and in one of six orders.
class CatalogueDesk {
 public:
  explicit CatalogueDesk(PuzzleCounter& counter);

 private:
  struct Query;
  net::Puzzle Get(const UserId& sender, const PuzzleIdRequest& ask);
  net::PublicPuzzles List(const UserId& sender, const Query& ask);
  bool Passes(const PuzzleCover& puzzle, const UserId& reader, const Query& ask);
  // None for a puzzle that has no place in that list.
  std::optional<double> Standing(const PuzzleCover& puzzle, std::string_view sort, double usualInterest);

  PuzzleCounter& _counter;
};

// What a player does with his own puzzles. Only drafts change; what was published is copied to be changed.
class AuthorsDesk {
 public:
  explicit AuthorsDesk(PuzzleCounter& counter);

 private:
  struct Submission;
  net::PuzzleSubmitted Save(const UserId& sender, const Submission& ask);
  net::PuzzlePublished Publish(const UserId& sender, const PuzzleIdRequest& ask);
  net::PuzzleDuplicated Duplicate(const UserId& sender, const PuzzleIdRequest& ask);
  net::PuzzleHidden Hide(const UserId& sender, const PuzzleIdRequest& ask);
  net::PuzzleDeleted Delete(const UserId& sender, const PuzzleIdRequest& ask);
  net::MyPuzzles List(const UserId& sender, const PuzzlePageRequest& ask);
  core::PuzzleData Own(const UserId& sender, const std::string& puzzleId);
  void CheckRoom(const UserId& author);  // for one more
  core::PuzzleData DraftOf(const core::PuzzleData& made, const UserId& author);

  PuzzleCounter& _counter;
};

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
