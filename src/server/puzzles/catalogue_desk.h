#pragma once
// The published puzzles, filtered and in one of six orders.

#include "server/puzzles/puzzle_counter.h"

namespace server {

class CatalogueDesk {
 public:
  explicit CatalogueDesk(PuzzleCounter& counter);

 private:
  struct Query;
  net::Puzzle Get(const UserId& sender, const PuzzleIdRequest& ask);
  net::PublicPuzzles List(const UserId& sender, const Query& ask);
  bool Passes(const core::PuzzleData& puzzle, const UserId& reader, const Query& ask);
  // None for a puzzle that has no place in that list.
  std::optional<double> Standing(const core::PuzzleData& puzzle, std::string_view sort, double usualInterest);
  double RecentActivity(const core::PuzzleData& puzzle);

  PuzzleCounter& _counter;
};

}  // namespace server
