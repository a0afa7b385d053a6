/*
 * Draws the puzzle as square cells with tile colour, pawn, level and state icons, and passes
 * pointer events on to the editor tools. BuildGrid spawns the cells, places and refreshes them,
 * then lays the grid lines over them. After that, the session's tileChanged refreshes just the
 * cell at the changed position. A cell keeps no copy of the puzzle: Refresh reads draft and
 * session anew each time.
 */
#include "features/puzzle_editor/board/flat_grid.h"

#include "features/parts.h"
#include "features/puzzle_editor/draft/puzzle_state_catalog.h"
#include "features/puzzle_editor/panels/pawn_palette.h"
#include "ui/pointer/input_helper.h"
#include "ui/style/rgb.h"

namespace features {

using base::Format, core::Position, core::PuzzlePawnData, core::TileType, ui::Rgb;

namespace {

// Only the default case follows the chequered pattern; the types named here look the same on light
// and dark squares.
Color ColorOf(TileType type, bool isLight) {
  switch (type) {
    case TileType::Hole: return Rgb(0x080E24);
    case TileType::Energy: return Rgb(0xD6AA48);
    case TileType::KingStart: return {0.4f, 0.78f, 1};
    case TileType::PawnStart: return {0.18f, 0.4f, 0.82f};
    case TileType::KingStartRed: return {1, 0.62f, 0.62f};
    case TileType::PawnStartRed: return {0.72f, 0.18f, 0.18f};
    default: return Rgb(isLight ? 0x3A4B8C : 0x2F3F78);
  }
}

std::string ShortLabel(const SummonRules& pawns, const std::string& pawnId) {
  // Kings are tested first, then the empty id and summons, which have labels of their own. Any
  // other id is cut to three UTF-16 units, so "archer" would become "ARC".
  if (pawns.IsKing(pawnId)) return "K";
  if (pawnId.empty() || pawns.IsSummon(pawnId)) return SummonRules::SummonShortLabel(pawnId);
  return base::Upper(base::CutToUtf16(pawnId, 3));
}

}  // namespace

// --- a tile -----------------------------------------------------------------------------------------------------

void PuzzleEditorTile::SetCellSize(float size) {
  // The lower limits keep badge and icons readable in small cells: a size of 50 gives 17 and 15, a
  // size of 30 gives 12 and 11 instead of 10.2 and 9.
  float badge = std::max(0.34f * size, 12.0f), effect = std::max(0.3f * size, 11.0f);
  SetSize(*this, {size, size});
  SetSize(levelBadge, {badge, badge});
  if (levelText) levelText->size = 0.72f * badge;
  SetSize(effectRow, {size, effect});
  for (Ref<Graphic> back : effectBacks) SetSize(back, {effect, effect});
}

void PuzzleEditorTile::PointerEnter(engine::PointerEvent&) {
  // A button that went down just now is left to PointerDown; only one held from before counts as
  // dragging across cells.
  if (ui::InputHelper::PrimaryHeld() && !ui::InputHelper::PrimaryPressed()) tools().OnTileDragEnter(GridPosition);
  tools().OnTileHoverEnter(GridPosition);
}

void PuzzleEditorTile::PointerExit(engine::PointerEvent&) {
  // The next cell's enter may come before this exit, and its newer hover must not be wiped out.
  if (tools().HoveredTile() == GridPosition) tools().OnTileHoverExit();
}

void PuzzleEditorTile::Refresh() {
  SetColor(background, ColorOf(draft().TileAt(GridPosition), (GridPosition.X + GridPosition.Y) % 2 == 0));
  PuzzlePawnSlot slot = draft().FindPawnAt(GridPosition);
  const PuzzlePawnData* pawn = draft().PawnIn(slot);
  for (Part part : std::initializer_list<Part>{pawnOverlay, teamBorder, label, levelBadge, effectRow})
    SetActive(part, pawn);
  // The pawn is tested too, since the slot of a vacant cell could equal an empty selection.
  SetActive(selectionHighlight, pawn && slot == session().Selection());
  if (!pawn) return;
  bool isDimmed = !session().ShowsPawns();
  SetPawn(*pawn, slot.isPlayer, isDimmed ? DimmedAlpha : 1);
  SetEffects(*pawn, isDimmed);
}

void PuzzleEditorTile::SetPawn(const PuzzlePawnData& pawn, bool isPlayer, float alpha) {
  const SummonRules& pawns = draft().summons;
  Color team = isPlayer ? Color{0.3f, 0.5f, 1} : Color{1, 0.3f, 0.3f};
  Ref<Sprite> portrait = EditorPortrait(pawns, pawn.PawnId, pawn.Level);
  SetSprite(pawnOverlay, portrait);
  // Without a portrait the overlay is a plain area in the team's colour. A pawn that starts dead
  // is fainter by a further factor: when dimmed too, 0.35 * 0.35 is about 0.12.
  SetColor(pawnOverlay, (portrait ? Color{} : team).WithAlpha(pawn.StartsDead ? alpha * 0.35f : alpha));
  SetBorder(teamBorder, team.WithAlpha(alpha));
  SetText(label, portrait ? "" : ShortLabel(pawns, pawn.PawnId));
  // Level 0 means no badge, as for kings. The clamp keeps other levels between 1 and 3, so that
  // the index into the three metals stays valid.
  SetLevel(pawns.IsKing(pawn.PawnId) ? 0 : std::clamp(static_cast<int>(pawn.Level), 1, 3), alpha);
}

void PuzzleEditorTile::SetLevel(int level, float alpha) {
  constexpr Color metals[] = {{0.8f, 0.5f, 0.2f}, {0.75f, 0.78f, 0.82f}, {1, 0.8f, 0.15f}};
  SetActive(levelBadge, level > 0);
  if (level == 0) return;
  SetColor(levelBadge, metals[level - 1].WithAlpha(alpha));
  SetText(levelText, std::to_string(level));
  SetAlpha(levelText, alpha);
}

void PuzzleEditorTile::SetEffects(const PuzzlePawnData& pawn, bool isDimmed) {
  // States beyond the last icon are not shown: with three icons and five states, the first three
  // appear. Icons left over are switched off, as the cell may have shown more before.
  for (std::size_t i = 0; i < std::min(effectBacks.size(), effectIcons.size()); ++i) {
    SetActive(effectBacks[i], i < pawn.StatusEffects.size());
    if (i >= pawn.StatusEffects.size()) continue;
    PuzzleStateCatalog::ShowIcon(effectIcons[i], pawn.StatusEffects[i].Type);
    SetAlpha(effectIcons[i], isDimmed ? DimmedAlpha : 1);
    SetAlpha(effectBacks[i], isDimmed ? 0.3f : 0.85f);
  }
}

// --- the grid ---------------------------------------------------------------------------------------------------

void EditorFlatGrid::Wire() {
  WhileAlive(session().tileChanged, [this](Position tile) {
    for (Ref<PuzzleEditorTile> view : _tileViews)
      if (view->GridPosition == tile) view->Refresh();
  });
}

void EditorFlatGrid::BuildGrid() {
  object().ClearChildren();
  // Emptied along with the children, because the tileChanged handler follows these references
  // without testing them.
  _tileViews.clear();
  auto sizeOf = [this](int x, int y) { return Vec2{static_cast<float>(x), static_cast<float>(y)} * cellSize; };
  Vec2 size = sizeOf(draft().data.GridWidth, draft().data.GridHeight);
  for (int y = 0; y < draft().data.GridHeight; ++y)
    for (int x = 0; x < draft().data.GridWidth; ++x) {
      auto* view = SpawnPart<PuzzleEditorTile>(tilePrefab, *this, Format("Cell_{0}_{1}", x, y));
      // A template that yields no cell ends the whole build, before any lines are drawn.
      if (!view) return;
      view->GridPosition = {x, y};
      view->SetCellSize(cellSize);
      // Places count from the centre: with 4 columns of 50 the width is 200, so column 0 lies at
      // (50 - 200) / 2 = -75 and column 3 at 75.
      SetPosition(view, sizeOf(x, y) + (sizeOf(1, 1) - size) / 2);
      view->Refresh();
      _tileViews.push_back(view);
    }
  BuildGridLines(size);
}

void EditorFlatGrid::BuildGridLines(Vec2 size) {
  Object& lines = object().AddChild("GridLines");
  SetSize(lines, size);
  auto add = [&](const std::string& name, Vec2 place, Vec2 extent) {
    auto& line = lines.AddChild(name).Add<Picture>();
    line.color = gridLineColor;
    // The lines lie over the cells and would otherwise take their pointer events.
    line.isPointerTarget = false;
    SetPosition(line, place);
    SetSize(line, extent);
  };
  // One line more than there are columns closes the far edge: 4 columns of 50 give five lines,
  // from -100 to 100.
  for (int i = 0; i <= draft().data.GridWidth; ++i)
    add(Format("V{0}", i), {cellSize * static_cast<float>(i) - size.x / 2, 0}, {gridLineThickness, size.y});
  for (int j = 0; j <= draft().data.GridHeight; ++j)
    add(Format("H{0}", j), {0, cellSize * static_cast<float>(j) - size.y / 2}, {size.x, gridLineThickness});
}

}  // namespace features
