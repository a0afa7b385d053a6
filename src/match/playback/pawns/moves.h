#pragma once
// Planned moves: both sides' pawns set out in turn and walk tile by tile.

#include "match/playback/stage.h"

namespace match::playback {

class Bombs;

class Moves {
 public:
  Moves(Stage& stage, Bombs& bombs) : _stage(stage), _bombs(bombs) {}
  Sequence PlayMoveEvents(std::vector<core::MoveEvent> moves);

 private:
  struct Pace;
  std::vector<core::MoveEvent> InterleaveMoves(const std::vector<core::MoveEvent>& moves) const;  // the viewer's first
  Sequence AnimatePawnAlongPath(core::MoveEvent move);
  Sequence Step(core::MoveEvent move, Position from, Position to, Pace pace);
  void PlayStepSound() const;

  Stage& _stage;
  Bombs& _bombs;
};

// Turns a pawn that has arrived, and puts it exactly on its tile.
void FaceNearestEnemyKing(const Stage& stage, Name pawnId, Name playerId, Position tile);
void Arrive(const Stage& stage, Name pawnId, Position tile);

}  // namespace match::playback
