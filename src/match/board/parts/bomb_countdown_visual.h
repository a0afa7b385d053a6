#pragma once
// The countdown of a waiting spell. It follows the pawn that carries it.

#include "engine/skeleton/skeleton_graphic.h"
#include "match/common.h"

namespace match {

class BoardRenderer;

class BombCountdownVisual : public Component {
 public:
  void SetTurnsLeft(int turns);
  int TurnsLeft() const { return _turnsLeft; }
  void StartTracking(Name pawnId, BoardRenderer& board);
  void ExplodeAt(Vec3 place);

  float GetCurrentClipLength() const;         // seconds
  float RemainingFirstPlaySeconds() const;    // 0 once it begins anew

  void Created() override;
  void Late() override;

 private:
  engine::SkeletonGraphic* Skeleton() const;
  void Face(FacingDirection facing);
  void ShowStage();

  int _turnsLeft = 0;
  Ref<BoardRenderer> _board;
  Name _pawnId;
  int _order = -1;
  bool _isSouth = true;
};

}  // namespace match
