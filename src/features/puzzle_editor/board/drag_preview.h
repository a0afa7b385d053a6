#pragma once
// A pawn that is dragged over the board in the world dangles from the pointer, and stands palely where it would land.

#include "features/common.h"
#include "features/puzzle_editor/editor_tools.h"

namespace match {
class BoardRenderer;
}

namespace features {

class EditorDragPreview {
 public:
  static constexpr std::string_view DragPreviewSuffix = "_98765";  // of the pale pawn's id
  static constexpr float DragUiHeight = 105, DragGhostAlpha = 0.6f;

  // `overlay` is where the dangling figure goes; it stands in for the flat `ghost`.
  void Update(const EditorTools& tools, match::BoardRenderer& board, Part overlay, Ref<Picture> ghost);
  void Clear();

  // The preferred animation, else an idle one that faces south, else any idle one. Empty: none.
  static std::string ResolveIdle(const std::vector<std::string>& animations, std::string_view preferred);

 private:
  void MakeFigure(const content::PawnSO& champion, Part overlay);
  void SwingFigure();
  void MakePawn(const content::PawnSO& champion, bool isPlayer, core::Position tile, match::BoardRenderer& board);

  Ref<Picture> _ghost;
  Ref<engine::SkeletonGraphic> _figure;
  float _figureScale = 0;
  Ref<Object> _pawn;
  core::Position _pawnTile;
  const content::PawnSO* _champion = nullptr;
};

}  // namespace features
