/*
 * Declares two alternative choosers for the brush in the editor's tools, and the card that one of
 * them is made of. Each gathers its named references into an array, which the .cpp pairs with the
 * brushes by index.
 */
#pragma once
// The choice of what tiles are painted with: cards that show the board's own tiles, or the older toggles.

#include "engine/ui/panel.h"
#include "features/puzzle_editor/editor_part.h"

namespace features {

// Keeps no record of being selected; the panel view passes that to `PaintCard` at each refresh.
struct PuzzleBoardTileCardView : Component {
  Ref<Button> button;
  Ref<engine::Panel> panel;  // background and border
  Ref<Picture> tileImage;
  FIELDS(PuzzleBoardTileCardView, button, panel, tileImage)

  void PaintCard(bool isSelected) const;
};

class PuzzleBoardBrushPanelView : public EditorPart {
 public:
  Ref<PuzzleBoardTileCardView> normalCard, energyCard, eraserCard, kingBlueCard, kingRedCard, pawnBlueCard, pawnRedCard;
  FIELDS(PuzzleBoardBrushPanelView, normalCard, energyCard, eraserCard, kingBlueCard, kingRedCard, pawnBlueCard,
         pawnRedCard)

 private:
  void Wire() override;
  void Refresh() override;
  void ApplyBoardTileSprites();
  // A further brush needs a field, a larger array here and an entry at the same place in the table
  // of brushes.
  std::array<Ref<PuzzleBoardTileCardView>, 7> Cards() const;
};

class OlderTileBrushes : public EditorPart {
 public:
  Ref<engine::Toggle> brushNormalToggle, brushEnergyToggle, brushEraserToggle, brushKingStartToggle,
      brushKingStartRedToggle, brushPawnStartToggle, brushPawnStartRedToggle;
  FIELDS(OlderTileBrushes, brushNormalToggle, brushEnergyToggle, brushEraserToggle, brushKingStartToggle,
         brushKingStartRedToggle, brushPawnStartToggle, brushPawnStartRedToggle)

 private:
  void Wire() override;
  void Refresh() override;
  std::array<Ref<engine::Toggle>, 7> Toggles() const;
};

}  // namespace features
