#pragma once
// What follows the pointer: a card about the pawn under it, and the picture of what it drags.

#include "features/puzzle_editor/editor_part.h"

namespace features {

class EditorPointerFollowers : public EditorPart {
 public:
  Ref<Object> pawnHoverTooltip;
  Ref<Text> pawnHoverText;
  Ref<Picture> dragGhost;
  FIELDS(EditorPointerFollowers, pawnHoverTooltip, pawnHoverText, dragGhost)

  static std::string BuildPawnTooltipText(const SummonRules& pawns, const core::PuzzlePawnData& pawn, bool isPlayer);

  void Late() override;

 private:
  void Wire() override;
  void Refresh() override;
  void ShowDragGhost();
};

}  // namespace features
