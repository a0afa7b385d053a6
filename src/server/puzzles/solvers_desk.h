#pragma once
// Wins, records, ratings and comments. A win is believed: the opponent of a puzzle thinks for a time, not to an end,
// so the same plans need not win twice.

#include "server/puzzles/puzzle_counter.h"

namespace server {

bool DeservesValidation(const core::PuzzleData& puzzle);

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

}  // namespace server
