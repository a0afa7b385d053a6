#pragma once
// Shows the names of the pawns that the player points at or has selected.

#include "match/board/pawns/board_pawns.h"
#include "match/board/planning_input.h"

namespace match {

class PawnNames {
 public:
  explicit PawnNames(BoardPawns& pawns) : _pawns(pawns) {}
  ~PawnNames();

  void SetPawnNameVisible(Name pawnId, bool visible);
  void HideAllPawnNames();
  void Follow(PlanningInput& input);
  bool IsFollowing() const { return static_cast<bool>(_input); }

 private:
  void Hover(Name pawnId);
  void Select(Name pawnId);

  BoardPawns& _pawns;
  Ref<PlanningInput> _input;
  std::vector<base::Connection> _connections;
  Name _hovered, _selected;
};

}  // namespace match
