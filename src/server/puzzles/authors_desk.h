#pragma once
// What a player does with his own puzzles. Only drafts change; what was published is copied to be changed.

#include "server/puzzles/puzzle_counter.h"

namespace server {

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

}  // namespace server
