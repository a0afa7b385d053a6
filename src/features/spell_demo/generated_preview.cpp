/*
 * Builds a small game situation in which a spell can be demonstrated. ComputePreviewLayout places
 * caster and target in the middle column and measures the space the spell needs, LayoutFocus turns
 * that into cells to keep in view, and BuildPreviewState puts the pawns on the map. The same
 * layout should feed both, so that the view fits the pawns.
 */
#include "features/spell_demo/generated_preview.h"

#include "content/catalogues.h"
#include "core/rules/spell_executor.h"

namespace features {

using core::Position, core::SpellShape;

namespace {

// Gives at most two affected cells that lie on the board and are not the caster's. If there are
// none, the target is used when it is free, so the result can still be empty.
std::vector<Position> DummyCells(const core::Spell& spell, const PreviewLayout& layout, const core::GameState& state) {
  constexpr std::size_t most = 2;
  auto isFree = [&](Position cell) { return state.IsInBounds(cell) && cell != layout.caster; };
  std::vector<Position> cells;
  for (Position cell : core::SpellExecutor::GetAffectedTiles(spell, layout.caster, layout.target))
    if (isFree(cell) && cells.size() < most) cells.push_back(cell);
  if (cells.empty() && isFree(layout.target)) cells.push_back(layout.target);
  return cells;
}

// Takes the first pawn that is neither a king nor the champion, and falls back on the champion
// itself.
const content::PawnSO& DummyFor(const content::PawnSO& champion) {
  for (const content::PawnSO* other : content::Get().pawns.allPawns)
    if (other && !other->isKing && other != &champion) return *other;
  return champion;
}

}  // namespace

int AoeRadius(const core::Spell& spell) {
  if (spell.Shape == SpellShape::Cross || spell.Shape == SpellShape::Diamond || spell.Shape == SpellShape::Star)
    return std::max(spell.AreaWidth, 0);
  // Here the size is a full width, so 5 gives a radius of 2. A size of 0 gives -1 / 2, which
  // truncates to 0.
  return std::max((spell.AreaWidth - 1) / 2, (spell.AreaHeight - 1) / 2);
}

PreviewLayout ComputePreviewLayout(const core::Spell& spell, int boardSize, int maxReach) {
  int radius = AoeRadius(spell), range = spell.Range;
  int behind = std::max(radius - range, 0), ahead = radius + range;
  if (spell.Shape == SpellShape::Line || spell.Shape == SpellShape::Cone) {
    // Lines and cones only reach forward, so the target is placed as near as the spell allows, at
    // least one cell away, to give the direction.
    behind = 0;
    ahead = spell.AreaHeight;
    range = std::max(spell.MinRange, 1);
    radius = std::max((spell.AreaWidth - 1) / 2, 0);
  } else if (spell.SelfTarget || range == 0) {
    behind = ahead = std::max(range, radius);
    range = 0;
  }
  behind = std::min(behind, maxReach);
  ahead = std::min(ahead, maxReach);
  int middle = boardSize / 2;
  // Moves the caster back so that the whole span is centred. On a board of 9 with range 3, radius
  // 1 and maxReach 4, behind is 0 and ahead is 4: the caster stands in row 2, the target in row 5,
  // and the span of rows 2 to 6 has its middle in row 4.
  int casterRow = base::Clamp(middle - (ahead - behind) / 2, 0, boardSize - 1);
  int targetRow = base::Clamp(casterRow + std::min(range, maxReach), 0, boardSize - 1);
  return {{middle, casterRow}, {middle, targetRow}, static_cast<float>(radius), static_cast<float>(ahead + behind) / 2};
}

std::vector<Position> LayoutFocus(const PreviewLayout& layout, int boardSize) {
  int middle = boardSize / 2;
  int x = static_cast<int>(std::ceil(layout.halfWidth)), y = static_cast<int>(std::ceil(layout.halfHeight));
  return {layout.caster, layout.target, {middle - x, middle - y}, {middle + x, middle + y}};
}

core::GameState BuildPreviewState(const content::PawnSO& champion, const core::Spell& spell,
                                  const PreviewLayout& layout, const core::MapDefinition& map, bool withDummies) {
  constexpr int plenty = 99;
  core::GameState state;
  state.GameId = "preview";
  state.Phase = core::GamePhase::Preparation;
  state.Map = map;
  // The size must be set before DummyCells asks the state what is in bounds.
  state.BoardWidth = map.Width;
  state.BoardHeight = map.Height;
  state.Players = {{.Id = "player1", .Energy = plenty}, {.Id = "player2", .Energy = plenty}};

  core::Pawn caster = champion.ToPawnModel("player1", layout.caster);
  caster.Level = spell.RequiredLevel;
  if (caster.Level == core::EvolutionLevel::Gold) caster.Spells.ApplyGoldUpgrades();
  state.Pawns.push_back(caster);
  if (!withDummies) return state;

  for (Position cell : DummyCells(spell, layout, state)) {
    core::Pawn dummy = DummyFor(champion).ToPawnModel("player2", cell);
    // The dummies come from the same pawn type, so an id that is already present gets a suffix to
    // keep the two apart.
    if (state.FindPawn(dummy.Id)) dummy.Id = dummy.Id.String() + "_1";
    state.Pawns.push_back(dummy);
  }
  return state;
}

}  // namespace features
