/*
 * Turns the place under the pointer into what the board shows: pale pawns, a highlighted tile, lit
 * bomb marks, tooltips of planned actions and the reach of an enemy. Look asks the pointer once
 * and hands the answer down. It writes the hovered tile and pawn into the shared PlanningInput,
 * and the bomb marks read them from there, so those writes come first. LookAway and Leave let go
 * of a part of this, Clear of what belongs to hovering. The enemy preview has marks of its own,
 * which stay until that preview is replaced or cleared.
 */
#include "match/input/hover_feedback.h"

#include <algorithm>

#include "base/maths.h"
#include "content/catalogues.h"
#include "content/device/device_platform.h"
#include "core/rules/path_finder.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "engine/skeleton/skeleton_hit.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/board_sides.h"
#include "match/board/contents/action_preview_icons.h"
#include "match/board/contents/bomb_marks.h"
#include "match/board/contents/energy_orbs.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_figure.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/input/board_pointer.h"
#include "match/orchestration/game_manager.h"
#include "ui/notice/on_screen.h"
#include "ui/pointer/input_helper.h"
#include "ui/tooltip/tooltip_manager.h"

namespace match {
namespace {

constexpr Color hoverColor{1, 1, 1, 0.25f};

// Follows the pointer without a check, so there must be a match; LightBombMarks asks for one
// before it comes here.
const GameState& State() { return *GameManager::Instance().CurrentState(); }

// Going from 1 to 0.4 takes 0.6 / 5 = 0.12 seconds.
constexpr float paleAlpha = 0.4f, changePerSecond = 5;

// Its middle, or one of the halves that lie beside it.
bool Hides(const BoardPawn& pawn, Position tile, BoardRenderer& board) {
  const BoardGrid& grid = board.grid();
  // A pawn on the tile itself does not hide it, nor does one whose sorting order is the same or
  // lower.
  if (pawn.Tile() == tile || grid.GetPawnSortingOrder(pawn.Tile()) <= grid.GetPawnSortingOrder(tile)) return false;
  engine::SkeletonGraphic* figure = PawnFigure(pawn.object).Skeleton();
  // A quarter of the width to each side: on a diamond 2 wide the points lie at -0.5, 0 and 0.5
  // from the middle.
  Vec2 middle = grid.GridToWorld(tile).Flat(), half{grid.GetTileDiamondSize().x / 4, 0};
  return figure && (engine::Covers(*figure, middle) || engine::Covers(*figure, middle - half) ||
                    engine::Covers(*figure, middle + half));
}

}  // namespace

void SeeThrough::LookAt(Position tile, const Pawn* pointedAt, const PlanningInput& input) {
  GameManager& game = GameManager::Instance();
  if (!game.board) return;
  // While nothing is selected, an empty tile makes nobody pale; a pawn must be pointed at.
  bool isOfInterest = State().IsInBounds(tile) && (input.CurrentState != InputState::Idle || pointedAt);
  for (const BoardPawn& pawn : game.board->pawns().All()) {
    auto pale = std::ranges::find(_pale, pawn.data.Id, &Pale::pawnId);
    bool isPointedAt = pointedAt && pointedAt->Id == pawn.data.Id;
    bool isInTheWay = isOfInterest && !isPointedAt && Hides(pawn, tile, *game.board);
    // Whoever is whole and hides nothing has no entry. Those with an entry go on, so that they can
    // fade back.
    if (!isInTheWay && pale == _pale.end()) continue;
    if (pale == _pale.end()) pale = _pale.insert(pale, {pawn.data.Id});
    // The pawn that is pointed at is whole at once, the others change by steps. At 50 frames a
    // second a step is 5 * 0.02 = 0.1, so 1 becomes 0.9 and 0.4 is reached after six frames.
    pale->alpha = isPointedAt ? 1
                              : base::MoveTowards(pale->alpha, isInTheWay ? paleAlpha : 1,
                                                  changePerSecond * engine::Time().delta);
    SetPawnAlpha(pawn.object.Get(), pale->alpha);  // also on a new object of the pawn
  }
  // Only after the loop, when the object has been given its full alpha too.
  std::erase_if(_pale, [](const Pale& pale) { return pale.alpha == 1; });
  game.board->orbs().SetPawnTransparentForOrb(pointedAt);
}

void SeeThrough::Clear() {
  GameManager& game = GameManager::Instance();
  // The list is emptied before the pawns are restored, and they are whole at once instead of
  // fading.
  for (const Pale& pale : std::exchange(_pale, {}))
    if (game.board) SetPawnAlpha(game.board->pawns().GetPawnObject(pale.pawnId), 1);
  if (game.board) game.board->orbs().SetPawnTransparentForOrb(nullptr);
}

// --- what is pointed at -----------------------------------------------------------------------------------------

void HoverFeedback::Look(bool marksTile) {
  // The tile and then the pawn are stored before LightBombMarks reads both; in another order the
  // marks would lag a frame behind.
  BoardPointer::Target target = _pointer.Under();
  _input.hoveredTile = target.tile;
  _seeThrough.LookAt(target.tile, target.pawn, _input);
  HoverPawn(target.pawn);
  LightBombMarks();
  ShowTooltip();
  if (marksTile) MarkTile(target.tile);
  else _tile.Clear();
}

void HoverFeedback::HoverPawn(const Pawn* pawn) {
  // No pawn counts as the empty name, so one comparison covers entering, leaving and staying.
  Name pawnId = pawn ? pawn->Id : Name();
  if (pawnId == _input.hoveredPawnId) return;
  if (!pawnId && _pointer.Find<ActionPreviewIcon>()) return;  // the icon belongs to the pawn
  // The new id is stored before anyone is told. From one pawn to another both events are raised,
  // the unhovering first; from no pawn only the second.
  if (std::exchange(_input.hoveredPawnId, pawnId)) _input.OnPawnUnhovered.Raise();
  if (pawn) _input.OnPawnHovered.Raise(*pawn);
}

void HoverFeedback::LightBombMarks() {
  GameManager& game = GameManager::Instance();
  // Clear also comes here, perhaps when the match is already gone.
  if (!game.board || !game.CurrentState()) return;
  auto hasMarks = [&](Name pawnId) {
    const Pawn* pawn = pawnId ? State().FindLivingPawn(pawnId) : nullptr;
    return pawn && pawn->PlayerId == game.localPlayerId &&
           std::ranges::any_of(State().BombMarks,
                               [pawnId](const core::BombMark& mark) { return mark.OwnerPawnId == pawnId; });
  };
  BombMarks& marks = game.board->bombMarks();
  // Without a selection both names could be empty and would seem equal, hence the first condition.
  bool isSpellHovered = _input.selectedPawnId && BombMarkHover::SpellHoverPawnId == _input.selectedPawnId;
  marks.SetBombMarkHighlight(!State().BombMarks.empty() &&
                             (hasMarks(_input.selectedPawnId) || hasMarks(_input.hoveredPawnId) || isSpellHovered ||
                              marks.HasLocalBombMarkAt(_input.hoveredTile.value_or(Position::None))));
}

// --- tooltips of planned actions --------------------------------------------------------------------------------

void HoverFeedback::ShowTooltip() {
  bool isPhone = content::DevicePlatform::IsMobile();
  // On a phone a tooltip changes only with a new press; in between it stays as it is.
  if (isPhone && !ui::InputHelper::PrimaryPressed()) return;
  auto* icon = _pointer.Find<ActionPreviewIcon>();
  if (!icon) return ClearTooltip();
  std::string text = icon->TooltipName + "\n" + icon->TooltipDescription;
  // The text decides, not the icon: a mouse that moves on to an icon with the same words leaves
  // the tooltip where it is.
  bool isShown = !isPhone && _icon && text == _tooltip;
  _icon = icon;
  ui::TooltipManager* tooltips = ui::TooltipManager::Instance();
  // Without a manager the text is not remembered, so the next look tries again.
  if (isShown || !tooltips) return;
  // A second tap on the icon whose tooltip is open closes it.
  if (isPhone && tooltips->ActiveTrigger() == icon) return tooltips->Hide();
  _tooltip = std::move(text);
  const engine::Camera* camera = engine::Camera::Main(_input.world());
  auto* picture = icon->object().InChildren<engine::Graphic>();
  base::Rect place = camera && picture ? ui::OnScreen(*picture, *camera) : base::Rect();
  tooltips->ShowSpellTooltip(icon->TooltipName, icon->TooltipDescription, place);
  tooltips->SetActionPreviewSource();
  if (isPhone) tooltips->SetActiveTrigger(Ref<Component>(icon));
}

void HoverFeedback::ClearTooltip() {
  // An empty text means that no tooltip was shown from here, so this may be called each frame
  // without touching those of others.
  if (_tooltip.empty()) return;
  _tooltip.clear();
  _icon = nullptr;
  if (ui::TooltipManager* tooltips = ui::TooltipManager::Instance()) tooltips->HideIfActionPreview();
}

// --- tiles ------------------------------------------------------------------------------------------------------

void HoverFeedback::MarkTile(Position tile) {
  if (_tile.Has(tile)) return;
  // Before the tile is checked, so that an invalid one leaves no old mark behind.
  _tile.Clear();
  const content::TileIndicatorBank& bank = content::Get().indicators;
  if (!State().IsValidPosition(tile)) return;
  content::TileIndicator mark = bank.selectedHighlight ? bank.selectedHighlight : bank.moveHighlight;
  mark.color = hoverColor;
  _tile.Add(tile, mark, {.boost = -1});
}

void HoverFeedback::Clear() {
  _tile.Clear();
  ClearTooltip();
  _seeThrough.Clear();
  _input.hoveredTile.reset();
  // Raised only if a pawn was hovered. Tile and pawn are forgotten before the bomb marks are lit
  // anew, which leaves the selection and the spell button to decide.
  if (std::exchange(_input.hoveredPawnId, {})) _input.OnPawnUnhovered.Raise();
  LightBombMarks();
}

// A finger that goes on to a button still means the figure that it touched, a mouse no longer does.
void HoverFeedback::Leave() {
  if (!content::DevicePlatform::IsMobile()) return Clear();
  // LookAway keeps the tooltip on phones, so it has to go here. The hovered pawn and tile stay as
  // they are.
  ClearTooltip();
  LookAway();
}

void HoverFeedback::LookAway() {
  // Without a place of interest the pale pawns fade back over the next frames, so this has to be
  // called again until they are whole.
  _seeThrough.LookAt(Position::None, nullptr, _input);
  LightBombMarks();
  if (!content::DevicePlatform::IsMobile()) ClearTooltip();
}

// The ground decides: a figure that turned away from the pointer because of itself would turn back at once.
void HoverFeedback::TurnSelectedPawn() {
  const Pawn* pawn = _input.SelectedPawn();
  GameManager& game = GameManager::Instance();
  Position tile = _pointer.Ground();
  if (!pawn || !game.board || _facedTile == tile) return;
  // Stored before the bounds are checked: outside the board the pawn keeps its direction, and
  // coming back to the former tile turns it again.
  _facedTile = tile;
  if (State().IsInBounds(tile))
    game.board->pawns().UpdatePawnFacing(
        pawn->Id, game.board->sides().GetFacingDirection(pawn->Position, tile, game.localPlayerId));
}

// --- where an enemy can go --------------------------------------------------------------------------------------

void HoverFeedback::ShowEnemyMovementPreview(const Pawn* pawn) {
  if (!pawn || !pawn->IsAlive) return ClearEnemyMovementPreview();
  // The tiles are worked out once per pawn; to show them for a changed state, clear the preview
  // first.
  if (pawn->Id == _enemyPawnId) return;
  // This also empties the remembered id, so it must come before the new one is stored.
  ClearEnemyMovementPreview();
  const GameManager& game = GameManager::Instance();
  const content::TileIndicatorBank& bank = content::Get().indicators;
  if (!game.CurrentState()) return;
  _enemyPawnId = pawn->Id;
  for (Position tile : core::PathFinder::GetMoveTiles(*game.CurrentState(), *pawn)) {
    _enemyMoves.Add(tile, bank.enemyMovePreview ? bank.enemyMovePreview : bank.moveHighlight);
    _enemyMoves.Add(tile, bank.enemyMoveIcon, {.boost = 2});
  }
}

void HoverFeedback::ClearEnemyMovementPreview() {
  _enemyPawnId = {};
  _enemyMoves.Clear();
}

}  // namespace match
