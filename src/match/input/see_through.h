#pragma once
// In a crowd, whoever stands before the tile that is pointed at grows pale, so that it can be seen who stands there.

#include "match/board/planning_input.h"

namespace match {

class SeeThrough {
 public:
  void LookAt(Position tile, const Pawn* pawn, const PlanningInput& input);  // each frame
  void Clear();

 private:
  struct Pale {
    Name pawnId;
    float alpha = 1;
  };
  std::vector<Pale> _pale;
};

}  // namespace match
