/*
 * Turns steps on the board into facings and back, and counts tiles along lines. Board sizes come
 * from the state before the turn, or are 10 by 10 without one, and are given as the viewer sees
 * them.
 */
#include "match/playback/directions.h"

namespace match::playback {
namespace {

struct Size {
  int width = 10, height = 10;
};

Size BoardSize(const Stage& stage) {
  const GameState* state = stage.StateBefore();
  Size size = state ? Size{state->Width(), state->Height()} : Size();
  // An odd rotation lays the board on its side: 12 by 8 becomes 8 by 12.
  if (stage.match().Mirror().EffectiveRotation() % 2) std::swap(size.width, size.height);
  return size;
}

}  // namespace

FacingDirection DirectionToFacing(Position step) {
  // Any vertical part decides alone, so {3, -1} is South; a zero step comes out as West.
  if (step.Y != 0) return step.Y > 0 ? FacingDirection::North : FacingDirection::South;
  return step.X > 0 ? FacingDirection::East : FacingDirection::West;
}

Position StepOf(FacingDirection direction) {
  switch (direction) {
    case FacingDirection::North: return {0, 1};
    case FacingDirection::South: return {0, -1};
    case FacingDirection::East: return {1, 0};
    case FacingDirection::West: return {-1, 0};
  }
  return {};
}

int GetDistanceAlongDirection(Position from, Position to, FacingDirection direction) {
  Position way = to - from, step = StepOf(direction);
  // From {2, 2} to {5, 1} this is 3 for East, -3 for West and 1 for South.
  return way.X * step.X + way.Y * step.Y;
}

FacingDirection HiddenCastFacing(const Stage& stage, Name casterId) {
  bool isViewers = casterId && core::OwnerOf(casterId) == stage.match().ViewerId().Text();
  return isViewers ? FacingDirection::North : FacingDirection::South;
}

int MaxBoardExtent(const Stage& stage) {
  Size size = BoardSize(stage);
  return std::max({size.width, size.height, 1});
}

int TilesUntilOffBoard(const Stage& stage, Position from, Position step) {
  // A zero step would never leave the board and would count up to the limit.
  if (step == Position{}) return 1;
  Size size = BoardSize(stage);
  int limit = std::max(1, size.width + size.height + 2), count = 0;
  bool isOnBoard = true;
  // From {8, 0} by {1, 0} on a width of 10: 9 is on the board, 10 is not, so the count is 2.
  while (isOnBoard && count < limit) {
    from = from + step;
    ++count;
    isOnBoard = from.X >= 0 && from.Y >= 0 && from.X < size.width && from.Y < size.height;
  }
  return count;
}

std::vector<Position> BuildStraightPath(Position from, Position to) {
  std::vector<Position> path{from};
  // The first argument refers into from, so each push records the tile just reached.
  auto walk = [&](int& at, int aim) {
    while (at != aim) {
      at += at < aim ? 1 : -1;
      path.push_back(from);
    }
  };
  walk(from.X, to.X);
  walk(from.Y, to.Y);
  return path;
}

}  // namespace match::playback
