#pragma once
// Which way something on the board looks or flies.

#include "match/board/board_sides.h"
#include "match/playback/stage.h"

namespace match::playback {

FacingDirection DirectionToFacing(Position step);
Position StepOf(FacingDirection direction);
int GetDistanceAlongDirection(Position from, Position to, FacingDirection direction);
// A cast whose target the viewer may not know points at the other side.
FacingDirection HiddenCastFacing(const Stage& stage, Name casterId);

// As the viewer sees the board.
int MaxBoardExtent(const Stage& stage);
int TilesUntilOffBoard(const Stage& stage, Position from, Position step);  // with the first one beyond the edge
std::vector<Position> BuildStraightPath(Position from, Position to);       // both included, along x first

}  // namespace match::playback
