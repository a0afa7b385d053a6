/*
 * Keeps two things at the pointer: a tooltip on the hovered pawn and a ghost of what is being
 * dragged. Signals from the tools decide what they show and whether they are active; Late then
 * places them each frame, after that. The tooltip gives way to a drag, so both refreshes depend on
 * the same drag state.
 */
#include "features/puzzle_editor/panels/pointer_followers.h"

#include "engine/text/rich_text.h"
#include "features/puzzle_editor/draft/puzzle_state_catalog.h"
#include "features/puzzle_editor/panels/pawn_palette.h"
#include "ui/loc/loc.h"
#include "ui/pointer/input_helper.h"
#include "ui/tooltip/tooltip_manager.h"

namespace features {

using base::Format, ui::Loc;

namespace {

void FollowPointer(Part part, Vec2 offset) {
  if (!IsActive(part)) return;
  // If the pointer can't be mapped into the parent, the part stays where it was.
  if (auto place = engine::ScreenToLocal(part->Parent(), ui::InputHelper::PointerPosition()))
    part->transform().SetLocalPosition(*place + offset);
}

std::string LevelLine(int level) {
  std::string stars;
  // Level 2 gives two full stars and an empty one.
  for (int star = 1; star <= 3; ++star) stars += star <= level ? "★" : "☆";
  return Format("\n<color=#FFB347>{0}</color>  {1} {2}", stars, Loc::T("code.puzzleeditorui.niveau"), level);
}

// A value of 0 and a duration of 0 or less are left out. Value 3 with 2 turns reads "(3) · 2t"
// after the name.
std::string StateLine(const core::PuzzleStatusEffectData& state) {
  std::string line = "\n  • " + PuzzleStateCatalog::Name(state.Type);
  if (state.Value != 0) line += Format(" ({0})", state.Value);
  if (state.RemainingTurns > 0) line += Format(" · {0}t", state.RemainingTurns);
  return line;
}

}  // namespace

std::string EditorPointerFollowers::BuildPawnTooltipText(const SummonRules& pawns, const core::PuzzlePawnData& pawn,
                                                         bool isPlayer) {
  std::string text = "<b>" + engine::EscapeRich(pawns.PawnDisplayName(pawn.PawnId)) + "</b>\n";
  text += isPlayer ? "<color=#4F8DFB>" + Loc::T("code.puzzleeditorui.equipe_joueur")
                   : "<color=#F25151>" + Loc::T("code.puzzleeditorui.equipe_ennemi");
  text += "</color>";
  // Kings get no level line.
  if (!pawns.IsKing(pawn.PawnId)) text += LevelLine(static_cast<int>(pawn.Level));
  if (pawn.StartsDead) text += "\n<color=#F25151><i>" + Loc::T("ui.commence_mort") + "</i></color>";
  if (!pawn.StatusEffects.empty()) text += "\n<color=#B0B8C5>" + Loc::T("puzzleeditor.effects") + "</color>";
  for (const core::PuzzleStatusEffectData& state : pawn.StatusEffects) text += StateLine(state);
  return text;
}

void EditorPointerFollowers::Wire() {
  WhileAlive(tools().hoverChanged, &EditorPointerFollowers::Refresh);
  WhileAlive(tools().dragChanged, &EditorPointerFollowers::ShowDragGhost);
}

void EditorPointerFollowers::Refresh() {
  std::optional<core::Position> tile = tools().HoveredTile();
  // During a drag the slot is left empty on purpose, which hides the tooltip.
  PuzzlePawnSlot slot = tile && !tools().IsDragging() ? draft().FindPawnAt(*tile) : PuzzlePawnSlot{};
  SetActive(pawnHoverTooltip, static_cast<bool>(slot));
  if (slot) SetText(pawnHoverText, BuildPawnTooltipText(draft().summons, *draft().PawnIn(slot), slot.isPlayer));
}

void EditorPointerFollowers::ShowDragGhost() {
  const EditorTools::Drag& drag = tools().CurrentDrag();
  SetActive(dragGhost, tools().IsDragging());
  // Starting or ending a drag also changes whether the tooltip may show, even if the hovered tile
  // stays the same.
  Refresh();
  if (drag.kind == DragKind::State) {
    SetSprite(dragGhost, PuzzleStateCatalog::Icon(drag.state));
    SetColor(dragGhost, PuzzleStateCatalog::EditorTint(drag.state).WithAlpha(0.9f));
  } else if (drag.CarriesPawn()) {
    Ref<Sprite> portrait = EditorPortrait(draft().summons, drag.pawnId, drag.level);
    SetSprite(dragGhost, portrait);
    // Without a portrait the ghost is a translucent orange patch, so the drag remains visible.
    SetColor(dragGhost, portrait ? Color{1, 1, 1, 0.85f} : Color{1, 0.7f, 0.27f, 0.6f});
  }
}

void EditorPointerFollowers::Late() {
  const ui::TooltipManager* tooltips = ui::TooltipManager::Instance();
  // Scaling to 0 hides it without touching the active flag, which belongs to Refresh.
  SetScale(pawnHoverTooltip, tooltips && tooltips->IsVisible() ? 0 : 1);  // the text of a badge on it goes first
  FollowPointer(pawnHoverTooltip, {16, -16});
  // Must follow the placing, which would otherwise undo the correction at the screen's edge.
  if (IsActive(pawnHoverTooltip)) ui::KeepOnScreen(*pawnHoverTooltip);
  FollowPointer(dragGhost, {});
}

}  // namespace features
