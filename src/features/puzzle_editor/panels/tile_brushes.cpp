/*
 * Lets the author pick what to paint with, through cards or toggles. Both parts write the choice
 * to the shared `tools().tileBrush` and mark the control whose brush equals it. A control's place
 * in its array decides its brush, by way of the table `brushes`, in which the empty optional is
 * the eraser.
 */
#include "features/puzzle_editor/panels/tile_brushes.h"

#include "content/device/art.h"
#include "features/community/board/miniature_builder.h"
#include "features/puzzle_editor/editor_assets.h"

namespace features {

using core::TileType;

namespace {

// In the order of the cards, and of the toggles.
constexpr std::optional<TileType> brushes[] = {TileType::Normal,      TileType::Energy,       std::nullopt,
                                               TileType::KingStart,   TileType::KingStartRed, TileType::PawnStart,
                                               TileType::PawnStartRed};

// Walks the controls and `brushes` by one index, so both must agree in length and order. An unset
// control is skipped without shifting the others: if index 1 is missing, index 2 is still the
// eraser.
template <class Controls, class Visit>
void EachBrush(const Controls& controls, Visit visit) {
  for (std::size_t i = 0; i < controls.size(); ++i)
    if (controls[i]) visit(*controls[i], brushes[i]);
}

}  // namespace

void PuzzleBoardTileCardView::PaintCard(bool isSelected) const {
  if (!panel) return;
  const PuzzleEditorBoardSO& look = PuzzleEditorBoardSO::Load();
  panel->color = isSelected ? look.selectedFill : look.cardFill;
  panel->borderColor = isSelected ? look.selectedBorder : look.cardBorder;
}

// --- cards ------------------------------------------------------------------------------------------------------

std::array<Ref<PuzzleBoardTileCardView>, 7> PuzzleBoardBrushPanelView::Cards() const {
  // The eraser has to stay third, where `brushes` holds `nullopt`.
  return {normalCard, energyCard, eraserCard, kingBlueCard, kingRedCard, pawnBlueCard, pawnRedCard};
}

void PuzzleBoardBrushPanelView::Wire() {
  EachBrush(Cards(), [this](PuzzleBoardTileCardView& card, std::optional<TileType> brush) {
    WhenClicked(card.button, *this, [this, brush] {
      tools().tileBrush = brush;
      Refresh();
    });
  });
  // The sprites depend on the scene's theme and not on the selection, so they are set on opening
  // and left out of `Refresh`.
  WhileAlive(session().opened, &PuzzleBoardBrushPanelView::ApplyBoardTileSprites);
}

void PuzzleBoardBrushPanelView::Refresh() {
  EachBrush(Cards(), [this](PuzzleBoardTileCardView& card, std::optional<TileType> brush) {
    // Two empty optionals are equal, so the eraser card is marked while no tile type is chosen.
    card.PaintCard(brush == tools().tileBrush);
  });
}

void PuzzleBoardBrushPanelView::ApplyBoardTileSprites() {
  const content::TileTheme* theme = ResolveSceneTheme(object());
  EachBrush(Cards(), [theme](PuzzleBoardTileCardView& card, std::optional<TileType> brush) {
    // The eraser has no tile type and gets no look, so its card keeps its own picture. The check
    // below also guarantees that `*brush` holds a value.
    const content::TileTypeData* look = theme && brush ? LookOfTile(*theme, *brush) : nullptr;
    if (!look || !look->baseSprite) return;
    SetSprite(card.tileImage, content::Load(look->baseSprite));
    SetColor(card.tileImage, EditorTintOf(*brush));
  });
}

// --- toggles ----------------------------------------------------------------------------------------------------

std::array<Ref<engine::Toggle>, 7> OlderTileBrushes::Toggles() const {
  return {brushNormalToggle,       brushEnergyToggle,    brushEraserToggle,      brushKingStartToggle,
          brushKingStartRedToggle, brushPawnStartToggle, brushPawnStartRedToggle};
}

void OlderTileBrushes::Wire() {
  EachBrush(Toggles(), [this](engine::Toggle& toggle, std::optional<TileType> brush) {
    // The new state is ignored: a click that unchecks the current toggle chooses its brush again,
    // and `Refresh` checks it back on.
    WhileAlive(toggle.changed, [this, brush](bool) {
      tools().tileBrush = brush;
      Refresh();
    });
  });
}

void OlderTileBrushes::Refresh() {
  EachBrush(Toggles(), [this](engine::Toggle& toggle, std::optional<TileType> brush) {
    toggle.isChecked = brush == tools().tileBrush;
  });
}

}  // namespace features
