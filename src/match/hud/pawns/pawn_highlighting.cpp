/*
 * Turns the HUD's focus and the planned actions into marks on the board: an outline for one pawn
 * and small icons over those that have plans. RefreshActionPreviewIcons filters the pending
 * actions, finds an icon for each that passes, gathers the icons by the pawn that bears them,
 * hands them to the board and then clears the rest. The focus is only read here, so callers must
 * update it before they call.
 */
#include "match/hud/pawns/pawn_highlighting.h"

#include "base/containers.h"
#include "base/log.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/action_preview_icons.h"
#include "match/board/pawns/pawn_highlights.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/loc.h"

namespace match {
namespace {

using core::ActionType, core::GameAction, ui::Loc;

const GameState* CurrentState() { return GameManager::Instance().CurrentState(); }

// The test for an empty id matters: with nothing hovered or selected, an empty name could
// otherwise equal an empty one in the action.
bool Concerns(const GameAction& action, Name pawnId) {
  return pawnId && (action.PawnId == pawnId || action.TargetPawnId == pawnId);
}

ActionIconInfo SpellIcon(Name spellId) {
  const content::SpellSO* spell = content::Get().pawns.GetSpellSOById(spellId);
  if (!spell) {
    base::LogWarning("[ActionPreview] SpellSO not found for spellId '" + spellId.String() + "'");
    return {};
  }
  if (!spell->icon) base::LogWarning("[ActionPreview] SpellSO '" + spellId.String() + "' has no icon assigned");
  return PreviewIconOf(*spell);
}

// Other kinds of action, and casts without a spell id, give an empty info, which
// RefreshActionPreviewIcons skips for want of an Icon.
ActionIconInfo IconOf(const GameAction& action, const BoardLook& look) {
  if (action.Type == ActionType::Evolve)
    return {look.evolveIcon, Loc::T("code.gamehud.evolution"), Loc::T("code.gamehud.ameliore_le_niveau_du_pion")};
  if (action.Type == ActionType::Resurrect)
    return {look.resurrectIcon, Loc::T("code.gamehud.resurrection"), Loc::T("code.gamehud.ramene_le_pion_a_la_vie")};
  bool isSpell = action.Type == ActionType::CastSpell && action.SpellId && *action.SpellId;
  return isSpell ? SpellIcon(*action.SpellId) : ActionIconInfo();
}

// A spell shows over its caster, other actions over their target if they have one. King K reviving
// P puts the icon over P; K casting at P puts it over K.
Name BearerOf(const GameAction& action) {
  Name target = action.TargetPawnId.value_or(Name());
  return action.Type != ActionType::CastSpell && target ? target : action.PawnId;
}

}  // namespace

ActionIconInfo PreviewIconOf(const content::SpellSO& spell) {
  return {content::Load(spell.icon), spell.LocalizedName(), spell.LocalizedDescription()};
}

void UpdatePawnOutline(BoardRenderer& board, const HudFocus& focus, Color enemyColor) {
  const GameState* state = CurrentState();
  // A hovered pawn that has died falls through to the selected one.
  if (state && focus.hoveredPawnId && state->FindLivingPawn(focus.hoveredPawnId))
    board.highlights().SetPawnOutline(focus.hoveredPawnId, focus.isHoveredPawnEnemy ? enemyColor : board.outlineColor);
  else board.highlights().SetPawnOutline(focus.selectedPawnId);
}

void RefreshActionPreviewIcons(BoardRenderer& board, const HudFocus& focus, bool showsAll) {
  if (!CurrentState()) return ClearActionPreviewIcons(board, focus);
  base::OrderedMap<std::vector<ActionIconInfo>, Name> icons;
  for (const GameAction& action : GameManager::Instance().PendingActions()) {
    if (!showsAll && !Concerns(action, focus.selectedPawnId) && !Concerns(action, focus.hoveredPawnId)) continue;
    if (ActionIconInfo icon = IconOf(action, board); icon.Icon) icons[BearerOf(action)].push_back(std::move(icon));
  }
  // These pawns have previews that are not drawn here. Without their ids in the list, the final
  // clearing would wipe them.
  std::vector<Name> kept = focus.tdEnemyPreviewPawnIds;
  for (const auto& [pawnId, own] : icons) {
    board.icons().ShowActionPreviewIcons(pawnId, own);
    kept.push_back(pawnId);
  }
  board.icons().ClearActionPreviewIconsExcept(kept);
}

void ClearActionPreviewIcons(BoardRenderer& board, const HudFocus& focus) {
  board.icons().ClearActionPreviewIconsExcept(focus.tdEnemyPreviewPawnIds);
}

}  // namespace match
