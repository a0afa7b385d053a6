/*
 * Turns a player's seat into what the viewer of a board sees: a slot counted from the viewer's
 * own, the colours picked by that slot, and the way pawns face. The methods read the match given
 * to SetMatch, and fall back on ids alone while that match has no current state.
 */
#include "match/board/board_sides.h"

namespace match {

using enum FacingDirection;

int BoardSides::GetPlayerSlotIndex(Name playerId) const {
  const GameState* state = _match->CurrentState();
  if (!state) return IsViewer(playerId) ? 0 : 1;
  const core::Player* player = state->GetPlayer(playerId);
  if (!player) return 1;
  if (IsViewer(playerId)) return 0;
  const core::Player* viewer = state->GetPlayer(_match->ViewerId());
  // Seats are counted round the table from the viewer's. With four seats and the viewer on 2, slot
  // 1 gives (1 + 4 - 2) % 4 = 3; adding seats first keeps the sum from going negative. A viewer
  // without a seat counts as slot 0.
  int seats = static_cast<int>(state->Players.size());
  return (player->SlotIndex + seats - (viewer ? viewer->SlotIndex : 0)) % seats;
}

Color BoardSides::GetTeamColor(Name playerId) const {
  switch (GetPlayerSlotIndex(playerId)) {
    case 0: return _look.player1Color;
    case 2: return _look.player3Color;
    case 3: return _look.player4Color;
    default: return _look.player2Color;
  }
}

Color BoardSides::GetTeamIndicatorColor(Name playerId) const {
  switch (GetPlayerSlotIndex(playerId)) {
    case 0: return _look.player1IndicatorColor;
    case 2: return _look.player3IndicatorColor;
    case 3: return _look.player4IndicatorColor;
    default: return _look.player2IndicatorColor;
  }
}

FacingDirection BoardSides::GetDefaultFacing(Name playerId) const {
  const GameState* state = _match->CurrentState();
  const core::Player* player = state ? state->GetPlayer(playerId) : nullptr;
  bool sitsBelow = player ? player->SlotIndex == 0 : playerId != "player2";
  return _match->Mirror().MirrorFacing(sitsBelow ? North : South);
}

FacingDirection BoardSides::GetFacingDirection(Position from, Position to, Name playerId) const {
  return from == to ? GetDefaultFacing(playerId) : ComputeFacingDirection(from, to);
}

FacingDirection ComputeFacingDirection(Position from, Position to) {
  if (from == to) return South;
  Position way = to - from;
  // A tie goes to the vertical: a way of (2, 2) is North, while (3, -2) is East.
  if (std::abs(way.Y) < std::abs(way.X)) return way.X > 0 ? East : West;
  return way.Y > 0 ? North : South;
}

bool BoardSides::IsTowerDefenseEnemy(const Pawn& pawn) const {
  return _match->IsTowerDefenseMode() && !IsViewer(pawn.PlayerId);
}

}  // namespace match
