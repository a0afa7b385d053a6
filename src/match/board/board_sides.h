#pragma once
// Who plays on which side, as the viewer of a board sees it.

#include "match/board/board_look.h"
#include "match/board/match_info.h"

namespace match {

class BoardSides {
 public:
  explicit BoardSides(const BoardLook& look) : _look(look) {}

  const MatchInfo& match() const { return *_match; }
  void SetMatch(const MatchInfo& match) { _match = &match; }

  int GetPlayerSlotIndex(Name playerId) const;  // seats from the viewer's own (0) on; 1 for an unknown player
  bool IsViewer(Name playerId) const { return playerId == _match->ViewerId(); }
  Color GetTeamColor(Name playerId) const;
  Color GetTeamIndicatorColor(Name playerId) const;

  FacingDirection GetDefaultFacing(Name playerId) const;  // towards the other side
  FacingDirection GetFacingDirection(Position from, Position to, Name playerId) const;

  bool IsTowerDefenseEnemy(const Pawn& pawn) const;

 private:
  const BoardLook& _look;
  const MatchInfo* _match = &MatchInfo::None();
};

FacingDirection ComputeFacingDirection(Position from, Position to);  // South on the same tile

}  // namespace match
