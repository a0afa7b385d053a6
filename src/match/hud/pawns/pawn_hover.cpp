/*
 * Works out which pawn the pointer means and passes that on to outline, orbs, icons, group
 * highlight, arrows and tooltips. Two sources write the same HudFocus: the board's hover events,
 * subscribed in Enabled, and UpdatePastilleHover, which polls the columns. While
 * hoveredPastillePawnId is set, leaving a pawn on the board does not reset the focus.
 * HoverPastille makes the switch from one pastille to another or back to the board, and
 * UpdateEnemyMovementPreview reads the resulting focus to choose whose moves to show.
 */
#include "match/hud/pawns/pawn_hover.h"

#include "content/device/device_platform.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointers.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/energy_orbs.h"
#include "match/board/ground/touch_gesture_detector.h"
#include "match/board/pawns/pawn_highlights.h"
#include "match/hud/pawns/champions.h"
#include "match/hud/pawns/enemy_groups.h"
#include "match/hud/pawns/pastille.h"
#include "match/input/action_arrow_renderer.h"
#include "match/input/hover_feedback.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/loc.h"
#include "ui/pointer/input_helper.h"
#include "ui/tooltip/tooltip_manager.h"

namespace match {
namespace {

using content::DevicePlatform, ui::InputHelper, ui::Loc, ui::TooltipManager;

// The spell icon is tested first, so it wins where the two overlap. Null means that the pointer is
// on neither.
Object* AreaAt(const Pastille& pastille, Vec2 pointer) {
  if (!pastille.ShowsMore()) return nullptr;
  for (engine::Part area : {engine::Part(pastille.spellIcon), engine::Part(pastille.loot)})
    if (IsActive(area) && ContainsPixel(area, pointer)) return area.Get();
  return nullptr;
}

}  // namespace

void EnemyTooltips::Follow(const Pastille* pastille, const Pawn* enemy, Vec2 pointer) {
  if (DevicePlatform::IsMobile() && !InputHelper::PressedThisFrame()) return;  // the tap that closes opens nothing
  Object* area = pastille && enemy ? AreaAt(*pastille, pointer) : nullptr;
  // An unchanged area returns early, so a resting pointer does not show the same tooltip again. On
  // phones, leaving the area does not hide it either.
  if (area == _area.Get() || (!area && DevicePlatform::IsMobile())) return;
  // Stored before Show is called, which takes the tooltip's position from it. A non-null area also
  // implies that pastille and enemy are non-null below.
  _area = area;
  if (!area) {
    if (TooltipManager* tooltips = TooltipManager::Instance()) tooltips->Hide();
  } else if (area == pastille->loot.Get()) {
    Show(Loc::T("hud.loot"),
         Loc::T("code.gamehud.quand_cette_unite_meurt_elle_laisse_au_sol", GetEnergyDropAmount(*enemy)));
  } else if (const content::SpellSO* spell = SignatureSpell(*enemy)) {
    Show(spell->LocalizedName(), spell->LocalizedDescription());
  }
}

// Follow ignores an area that it already holds. Once the tooltip is gone the area must be dropped,
// or a second tap on the same icon would open nothing.
void EnemyTooltips::ForgetDismissed() {
  const TooltipManager* tooltips = TooltipManager::Instance();
  if (DevicePlatform::IsMobile() && !(tooltips && tooltips->IsVisible())) _area = nullptr;
}

void EnemyTooltips::Show(std::string_view title, std::string_view description) {
  TooltipManager* tooltips = TooltipManager::Instance();
  if (!tooltips) return;
  Vec2 besidePastille = _area->transform().Position().Flat();
  tooltips->ShowSpellTooltip(title, description, {besidePastille.x, besidePastille.y});
  if (DevicePlatform::IsMobile()) tooltips->SetActiveTrigger(&_owner);
}

void PawnHover::Enabled() {
  GameHUD* hud = Hud();
  // The handlers use Hud() and its inputController without testing them. They are subscribed only
  // when both exist.
  if (!hud || !hud->inputController) return;
  WhileEnabled(hud->inputController->OnPawnHovered, &PawnHover::OnPawnHover);
  WhileEnabled(hud->inputController->OnPawnUnhovered, &PawnHover::OnPawnUnhover);
  WhileEnabled(hud->inputController->OnPawnDeselected, &PawnHover::OnPawnDeselected);
}

// --- on the board -----------------------------------------------------------------------------------------------

void PawnHover::OnPawnHover(const Pawn& pawn) {
  GameHUD& hud = *Hud();
  const GameManager& game = GameManager::Instance();
  hud.focus.hoveredPawnId = pawn.Id;
  hud.focus.hoveredSummonOwnerId = pawn.IsSummon ? pawn.SummonOwnerPawnId.value_or(Name()) : Name();
  // While there is no local player id, nobody counts as an enemy.
  hud.focus.isHoveredPawnEnemy = game.localPlayerId && game.localPlayerId != pawn.PlayerId;
  hud.UpdatePawnOutline();
  if (hud.boardRenderer) hud.boardRenderer->orbs().UpdateOrbValuesForPawn(&pawn);
  hud.RefreshActionPreviewIcons();
  if (hud.focus.isHoveredPawnEnemy && Groups(game)) HighlightGroup(GetTDTypeKey(pawn), game);
}

void PawnHover::OnPawnUnhover() {
  GameHUD& hud = *Hud();
  if (!hud.focus.hoveredPastillePawnId) {  // else the pointer went on to a portrait, which says who is lit
    hud.focus.hoveredPawnId = hud.focus.hoveredSummonOwnerId = {};
    hud.focus.isHoveredPawnEnemy = false;
    hud.UpdatePawnOutline();
    HighlightGroup({}, GameManager::Instance());
  }
  // Done in both cases: the orbs go back to the selected pawn, even if the pointer went on to a
  // portrait.
  if (hud.boardRenderer) hud.boardRenderer->orbs().UpdateOrbValuesForPawn(hud.inputController->SelectedPawn());
}

// A finger still means whom it has tapped, but no longer than he is selected.
void PawnHover::OnPawnDeselected() {
  if (!DevicePlatform::IsMobile()) return;
  Hud()->inputController->hover().Clear();
  if (Hud()->focus.hoveredPastillePawnId) HoverPastille({}, GameManager::Instance());
}

// The new key is stored before the comparison, so asking twice for the same kind does the work
// once. A key that is not empty needs Groups(game) to be non-null, which OnPawnHover checks before
// it calls.
void PawnHover::HighlightGroup(Name typeKey, const GameManager& game) {
  GameHUD& hud = *Hud();
  if (!hud.boardRenderer || std::exchange(hud.focus.hoveredTypeKey, typeKey) == typeKey) return;
  PawnHighlights& highlights = hud.boardRenderer->highlights();
  if (!typeKey) return highlights.ClearPawnIndicatorHighlights();
  highlights.SetPawnIndicatorHighlights(Groups(game)->MembersOf(typeKey, *game.CurrentState()), hud.enemyOutlineColor);
}

// Null means that enemies are not grouped by kind, either for want of columns or because the
// columns say so.
const EnemyGroups* PawnHover::Groups(const GameManager& game) const {
  return Hud()->pawnColumns ? Hud()->pawnColumns->Groups(game) : nullptr;
}

// --- in the columns ---------------------------------------------------------------------------------------------

void PawnHover::UpdatePastilleHover(const GameManager& game) {
  GameHUD& hud = *Hud();
  // Forgetting the press here keeps one that began before a replay from counting as a click after
  // it.
  if (game.isReplayingHistory || !hud.pawnColumns || !hud.inputController) return void(_pressedPawnId = {});
  _tooltips.ForgetDismissed();
  // Without a pointer, the frame of the release still has to pass, since that is when a finger's
  // click is judged.
  if (!InputHelper::HasPointer() && !InputHelper::PrimaryReleased()) return;

  Vec2 pointer = InputHelper::PointerPosition();
  if (hud.pawnColumns->IsPointerOverEffect(pointer)) return;  // it is being read: nothing may move
  PawnColumns::Hit under = hud.pawnColumns->DetectPastilleHover(game, pointer);
  // A press that begins off the pastilles stores an empty id. Press on A, slide to B and release:
  // under is B, the stored id is A, so isPressed is false and B is not selected.
  if (InputHelper::PressedThisFrame()) _pressedPawnId = under.pawnId;
  bool isPressed = under.pawnId && under.pawnId == _pressedPawnId;  // not a tooltip or window that lay over it
  if (under.pawnId && !isPressed && !InputHelper::HasPointer()) return;
  // A forced pastille replaces what is hovered, but clicks below still go by what is really under
  // the pointer. The forced hit carries just the pawn's id, so it has no kind to light and no
  // tooltip.
  Name forced = hud.focus.forcedPastillePawnId;
  PawnColumns::Hit hovered = forced ? PawnColumns::Hit{forced} : under;
  // The kind of an enemy that is hovered on the board is no concern of the columns.
  bool isOtherKind = hovered.pawnId && hovered.typeKey != hud.focus.hoveredTypeKey;
  // The same pastille is entered again if the lit kind differs, as a hover event from the board
  // can light another group while the pointer stays on the pastille.
  if (hovered.pawnId != hud.focus.hoveredPastillePawnId || isOtherKind) HoverPastille(hovered, game);

  // Enemies can be hovered in the columns but not selected there.
  if (isPressed && !under.isEnemy && PastilleClickThisFrame()) ToggleSelection(under.pawnId);
  const Pawn* enemy = hovered.typeKey ? game.CurrentState()->FindPawn(hovered.pawnId) : nullptr;
  _tooltips.Follow(hovered.pastille, enemy, pointer);
}

void PawnHover::HoverPastille(const PawnColumns::Hit& hit, const GameManager& game) {
  GameHUD& hud = *Hud();
  // The old pastille is left first, because LeavePastille clears the hovered pawn and the arrows
  // that the lines below set for the new one.
  if (hud.focus.hoveredPastillePawnId) LeavePastille();
  HighlightGroup(hit.typeKey, game);
  // Written before the event is raised, so that listeners who read the focus find the new
  // pastille.
  hud.focus.hoveredPastillePawnId = hit.pawnId;
  hud.OnHoveredPastilleChanged.Raise(hit.pawnId);
  // LeavePastille has just emptied the focus, and the board will not repeat a hover it has already
  // reported. So its pawn is asked for and the handler run by hand, unless the pointer is over
  // other UI.
  if (!hit.pawnId) {  // the board may have told of its pawn before
    if (InputHelper::IsPointerOverUI()) return hud.inputController->hover().Clear();
    const Pawn* pawn = hud.inputController->HoveredPawn();
    return pawn ? OnPawnHover(*pawn) : void();
  }
  hud.focus.hoveredPawnId = hit.pawnId;
  hud.focus.isHoveredPawnEnemy = hit.isEnemy;
  hud.UpdatePawnOutline();
  if (!hit.isEnemy && hud.arrowRenderer) hud.arrowRenderer->ShowArrowsForPawn(hit.pawnId);
}

// Leaves hoveredPastillePawnId as it is; HoverPastille overwrites it right after.
void PawnHover::LeavePastille() {
  GameHUD& hud = *Hud();
  hud.focus.hoveredPawnId = {};
  hud.focus.isHoveredPawnEnemy = false;
  if (hud.arrowRenderer) hud.arrowRenderer->ClearExternalArrows();
  hud.UpdatePawnOutline();
}

// A finger that is still down is no click yet. Without a touch released in this frame the primary
// button decides; with one, it must have been a tap or at least no running gesture, so a drag that
// ends over a pastille selects nobody.
bool PawnHover::PastilleClickThisFrame() const {
  if (InputHelper::TouchCount() > 0) return false;
  if (!InputHelper::TouchReleasedThisFrame()) return InputHelper::PrimaryPressed();
  Ref<TouchGestureDetector> gestures = Hud()->inputController->gestureDetector;
  return !gestures || gestures->WasTapThisFrame || !gestures->IsGesturing;
}

void PawnHover::ToggleSelection(Name pawnId) {
  PlayerInputController& input = *Hud()->inputController;
  double now = world().clock().realTime;
  if (input.CurrentState != InputState::PawnSelected || input.selectedPawnId != pawnId) {
    input.SelectPawnById(pawnId);
    // Remembered so that the second half of a double click does not undo the first. If
    // doubleClickWithin were 0.3, a pawn selected at 10.0 would ignore a click at 10.2 and be
    // deselected by one at 10.5.
    _selectedAt = now;
  } else if (now - _selectedAt >= engine::doubleClickWithin) {
    input.DeselectCurrentPawn();
  }
}

// --- where an enemy can go --------------------------------------------------------------------------------------

void PawnHover::UpdateEnemyMovementPreview(const GameManager& game) {
  if (Ref<PlayerInputController> input = Hud()->inputController)
    input->hover().ShowEnemyMovementPreview(ResolveEnemyMovementPreviewTarget(game));
}

// Null, for no preview, while turns are played, after the turn is submitted, while a spell is
// aimed and without a local player. Otherwise the board decides when the pointer is off the UI,
// and the hovered pastille when it is over it. Both ways yield living enemies only.
const Pawn* PawnHover::ResolveEnemyMovementPreviewTarget(const GameManager& game) const {
  const GameHUD& hud = *Hud();
  const PlayerInputController& input = *hud.inputController;
  bool isAiming = input.CurrentState == InputState::SpellTargeting && input.SelectedSpell();
  bool isPlayed = game.IsResolving || game.isReplayingHistory;
  if (isPlayed || game.TurnSubmitted || isAiming || !game.localPlayerId) return nullptr;
  if (!InputHelper::IsPointerOverUI()) {
    const Pawn* pawn = input.HoveredPawn();
    return pawn && pawn->IsAlive && pawn->PlayerId != game.localPlayerId ? pawn : nullptr;
  }
  if (!hud.focus.hoveredPastillePawnId || !hud.focus.isHoveredPawnEnemy) return nullptr;
  const Pawn* enemy = game.CurrentState()->FindLivingPawn(hud.focus.hoveredPastillePawnId);
  return enemy && IsPastillePreviewEligible(*enemy, game) ? enemy : nullptr;
}

// A pastille may stand for several enemies of a kind, and then it is open whose moves are meant. A
// group with a count of 1 qualifies, one of 3 does not; ungrouped enemies do.
bool PawnHover::IsPastillePreviewEligible(const Pawn& enemy, const GameManager& game) const {
  const EnemyGroups* groups = Groups(game);
  if (!groups) return true;
  const EnemyGroups::Group* group = groups->Find(GetTDTypeKey(enemy));
  return group && group->count == 1;
}

}  // namespace match
