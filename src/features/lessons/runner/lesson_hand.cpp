/*
 * Acts out the learner's clicks and key presses, and applies each one to the match after its
 * gesture. Board clicks pass through ClickBoard and panel clicks through ClickUI; both move a
 * cursor, ripple, send the input and then pause. Quiet runs draw board gestures with a cursor in
 * the world, others with the lesson HUD's, while Instant runs skip the drawing and the pauses but
 * still apply the effect.
 */
#include "features/lessons/runner/lesson_hand.h"

#include "base/text.h"
#include "core/model/spell.h"
#include "engine/graphics/screen.h"
#include "features/lessons/hud/lesson_hud.h"
#include "match/hud/resolution/spell_phase_order_panel.h"
#include "match/input/player_input_controller.h"
#include "match/input/spell_planning.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace features {

using engine::Seconds, match::GameHUD;

static constexpr double afterClick = 0.35;  // seconds

// Where it was last, once it is hidden.
static LessonHud::Place MiddleOf(Ref<Object> rect) {
  // The lambda remembers the last middle it measured, so the cursor keeps its goal when the
  // rectangle is hidden during the glide. One that was never active yields (0, 0).
  return [rect, last = Vec2{}]() mutable { return IsActive(rect) ? last = LessonStage::UIScreen(*rect) : last; };
}

Sequence LessonHand::ClickTile(int x, int y, float travel) {
  std::optional<Vec2> world = TileWorld({x, y});
  // Only the drawn cursor is raised; the click below still goes to the tile's own coordinates.
  if (world && !Quiet) world->y += 0.25f;
  co_await ClickBoard({x, y}, world, travel);
}

Sequence LessonHand::ClickUnit(base::Name pawnId, float travel) {
  // Tile and chest are passed by value, so the pawn pointer is not needed once the glide begins.
  // An unknown pawn gives no click and no pause.
  if (const core::Pawn* pawn = Live(pawnId)) co_await ClickBoard(pawn->Position, PawnWorld(pawnId), travel);
}

Sequence LessonHand::ClickBoard(core::Position tile, std::optional<Vec2> world, float travel) {
  if (!Instant && Quiet) {
    co_await _worldCursor.MoveTo(world.value_or(Vec2{}), travel);
    _worldCursor.Ripple();
  } else if (!Instant && lessonHud) {
    // The goal is a function, so each call converts the point with the camera as it then stands.
    co_await lessonHud->MoveCursor([this, world] { return ToScreen(world); }, travel);
    lessonHud->Ripple();
  }
  if (Input) Input->SimulateBoardClick(tile);
  if (!Instant) co_await Seconds(afterClick);
}

Sequence LessonHand::ClickUI(Ref<Object> rect, Effect effect, float travel) {
  bool isShown = !Instant && lessonHud;
  if (isShown && rect) co_await lessonHud->MoveCursor(MiddleOf(rect), travel);
  if (isShown) lessonHud->Ripple();
  if (effect) effect();
  if (!Instant) co_await Seconds(isShown ? afterClick : 0.2);
}

Sequence LessonHand::PressKey(std::string labelKey, std::string labelFr, Effect effect) {
  constexpr float shown = 1.1f;  // it goes down in the middle
  // Without a HUD the effect still happens, at once and with no pause.
  if (Instant || !lessonHud) {
    if (effect) effect();
    co_return;
  }
  Vec2 place = engine::CurrentScreen().size * Vec2{0.5f, 0.78f};
  // Started rather than awaited, so that the effect can fall in the middle of the animation: at
  // 0.55 s, after which 0.7 s more pass.
  Start(lessonHud->ShowKey(base::Upper(ui::Loc::TOr(labelKey, labelFr)), place, shown));
  ui::SoundManager::Sfx(&ui::Sounds::lessonKeyPress);
  co_await Seconds(shown / 2);
  if (effect) effect();
  co_await Seconds(shown / 2 + 0.15);
}

void LessonHand::HideCursor() {
  if (lessonHud) lessonHud->HideCursor();
  _worldCursor.Hide();
}

// --- planning ---------------------------------------------------------------------------------------------------

Sequence LessonHand::BlueMove(base::Name pawnId, int x, int y) {
  co_await ClickUnit(pawnId);
  co_await ClickTile(x, y);
  Cancel();
}

Sequence LessonHand::PickSpell(base::Name spellId, float travel) {
  // The click comes after a glide, so the lambda holds its own reference to the input and tests it
  // only then.
  auto pick = [input = Input, spellId] {
    if (input) input->spells().SelectSpellById(spellId);
  };
  co_await ClickUI(ButtonOfSpell(spellId), pick, travel);
}

// The index is the spell's place among the selected pawn's available spells: the third one gives
// button 2. With no pawn selected or no such spell, the whole panel serves as the target.
Object* LessonHand::ButtonOfSpell(base::Name spellId) const {
  if (const core::Pawn* pawn = Input ? Input->SelectedPawn() : nullptr)
    for (int index = 0; const core::Spell& spell : pawn->AvailableSpells()) {
      if (spell.Id == spellId) return Rect(&GameHUD::SpellButtonRect, index);
      ++index;
    }
  return Rect(&GameHUD::SpellPanelRect);
}

Sequence LessonHand::ClickUpgrade(base::Name pawnId) {
  // The button belongs to the selected pawn's sheet but the order goes to pawnId, so that pawn
  // must be selected first for the two to agree.
  co_await ClickUI(Rect(&GameHUD::UpgradeRect, 1), [this, pawnId] { BlueEvolve(pawnId); });
}

Sequence LessonHand::ClickSubmit() { co_await ClickUI(Rect(&GameHUD::SubmitTurnRect), nullptr); }

void LessonHand::Select(base::Name pawnId) {
  if (Input) Input->SelectPawnById(pawnId);
}

void LessonHand::Deselect() {
  if (Input && Gm && Gm->CurrentState()) Input->DeselectCurrentPawn();
}

void LessonHand::Cancel() {
  if (Input) Input->HandleCancel();
}

void LessonHand::BlueEvolve(base::Name pawnId) {
  if (const core::Pawn* pawn = Live(pawnId); pawn && Input) Input->QueueEvolve(*pawn);
}

void LessonHand::CancelPawnActions(base::Name pawnId) {
  if (Input) Input->CancelPawnActions(pawnId);
}

// --- panels -----------------------------------------------------------------------------------------------------

void LessonHand::ShowPastilles(std::vector<base::Name> pawnIds) {
  if (Hud) Hud->SetForcedPastilleSlide(pawnIds);
}

void LessonHand::ShowPhaseOrder(bool isOpen) {
  if (!PhaseOrderPanel) return;
  if (isOpen) {
    PhaseOrderPanel->Show();
    PhaseOrderPanel->StandAside();
  }
  // Locked while open; on closing, the lock comes off before Hide, so that it does not last into
  // the next use.
  PhaseOrderPanel->SetCloseLocked(isOpen);
  if (!isOpen) PhaseOrderPanel->Hide();
}

Sequence LessonHand::OpenPhaseOrderWithCursor() {
  co_await ClickUI(PhaseOrderButtonRect(), [this] { ShowPhaseOrder(true); });
  co_await Seconds(0.25);
}

Sequence LessonHand::ClosePhaseOrderWithCursor() {
  Object* button = PhaseOrderPanel ? PhaseOrderPanel->CloseButtonRect() : nullptr;
  co_await ClickUI(button, [this] { ShowPhaseOrder(false); });
  co_await Seconds(0.2);
}

Object* LessonHand::PhaseOrderRect() const {
  const match::SpellPhaseOrderPanel* panel = PhaseOrderPanel.Get();
  return !panel ? nullptr : panel->window ? panel->window.Get() : &panel->object();
}

Object* LessonHand::PhaseOrderButtonRect() const {
  return PhaseOrderPanel ? PhaseOrderPanel->OpenButtonRect() : nullptr;
}

Object* LessonHand::PhaseRowRect(std::string_view phase) const {
  return PhaseOrderPanel ? PhaseOrderPanel->PhaseRowRect(phase) : nullptr;
}

// --- the cursor in the world ----------------------------------------------------------------------------------------

void LessonWorldCursor::EnsureWorldCursor() {
  // Both MoveTo and Ripple come through here, so either may be called first.
  if (_cursor) return;
  _cursor = engine::Spawn("lessons/world_cursor", _stage);
  _ripple = engine::Spawn<engine::SpriteRenderer>("lessons/world_ripple", _stage);
  if (!_stage.config) return;
  SetSprite(_ripple, _stage.config->diamondSprite);
  auto* arrow = _cursor ? _cursor->InChildren<engine::SpriteRenderer>(engine::Inactive::Include) : nullptr;
  if (!arrow || !_stage.config->cursorSprite) return;
  SetSprite(arrow, _stage.config->cursorSprite);
  base::Rect bounds = arrow->sprite->WorldRect();
  // Bounds at (-0.5, -0.5) and 1 by 1 in size have their upper left corner at (-0.5, 0.5); the
  // arrow goes to (0.5, -0.5), which brings that corner to zero.
  engine::SetPosition(arrow, {-bounds.x, -(bounds.y + bounds.height)});  // its tip is the upper left corner
}

Sequence LessonWorldCursor::MoveTo(Vec2 target, float seconds) {
  constexpr Vec2 entry{2.2f, -1.4f};
  EnsureWorldCursor();
  // Must be read before the cursor is made active. A hidden cursor enters from the lower right:
  // for a target at (3, 2) it starts at (5.2, 0.6).
  Vec2 from = IsActive(_cursor) ? _cursor->transform().Position().Flat() : target + entry;
  SetActive(_cursor, true);
  co_await GlideCursor(_cursor, from, target, seconds);
}

void LessonWorldCursor::Ripple() {
  EnsureWorldCursor();
  if (_cursor) SetPosition(_ripple, _cursor->transform().Position().Flat());
  _spreading.Restart(_stage, RippleOut(_ripple, 0.6f, 2.4f));
}

void LessonWorldCursor::Hide() {
  // Stopped first, so that a ripple under way does not go on driving a sprite that is being
  // hidden.
  _spreading.Stop();
  SetActive(_cursor, false);
  SetActive(_ripple, false);
}

}  // namespace features
