#pragma once
// Which pawns stand out: one has an outline, others rings in another colour.

#include "engine/skeleton/skeleton_copy.h"
#include "match/board/pawns/board_pawns.h"

namespace match {

class PawnHighlights {
 public:
  PawnHighlights(Object& board, BoardPawns& pawns, const BoardSides& sides, const BoardLook& look);
  ~PawnHighlights();

  void SetPawnOutline(Name pawnId, Color color);  // no id: nobody
  void SetPawnOutline(Name pawnId) { SetPawnOutline(pawnId, _look.outlineColor); }
  void ClearPawnOutline() { SetPawnOutline({}); }
  void Forget();  // the board is cleared

  void SetPawnIndicatorColor(Name pawnId, Color color);
  void ResetPawnIndicatorColor(Name pawnId);
  void SetPawnIndicatorHighlights(std::vector<Name> pawnIds, Color color);  // those before lose theirs
  void ClearPawnIndicatorHighlights();

  void FollowOutlined();  // after everything moved

 private:
  void MakeShadow();
  void DropShadow();

  Object& _board;
  BoardPawns& _pawns;
  const BoardSides& _sides;
  const BoardLook& _look;
  std::unique_ptr<engine::Material> _silhouette;
  base::Connection _replaced;

  Name _outlinedPawnId;
  Color _outlineColor{0, 0, 0, 0};
  Ref<engine::SkeletonCopy> _shadow;
  bool _isShadowNew = false;
  std::vector<Name> _highlighted;
};

}  // namespace match
