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

Sequence LessonHand::ClickTile(int x, int y, float travel) {
  std::optional<Vec2> world = _stage.TileWorld({x, y});
  if (world && !_stage.Quiet) world->y += 0.25f;
  co_await ClickBoard({x, y}, world, travel);
}

Sequence LessonHand::ClickUnit(base::Name pawnId, float travel) {
  if (const core::Pawn* pawn = _stage.Live(pawnId))
    co_await ClickBoard(pawn->Position, _stage.PawnWorld(pawnId), travel);
}

Sequence LessonHand::ClickBoard(core::Position tile, std::optional<Vec2> world, float travel) {
  if (!_stage.Instant && _stage.Quiet) {
    co_await _worldCursor.MoveTo(world.value_or(Vec2{}), travel);
    _worldCursor.Ripple();
  } else if (!_stage.Instant && _stage.lessonHud) {
    co_await _stage.lessonHud->MoveCursor(_stage.ToScreen(world), travel);
    _stage.lessonHud->Ripple();
  }
  if (_stage.Input) _stage.Input->SimulateBoardClick(tile);
  if (!_stage.Instant) co_await Seconds(afterClick);
}

Sequence LessonHand::ClickUI(Ref<Object> rect, Effect effect, float travel) {
  bool isShown = !_stage.Instant && _stage.lessonHud;
  if (isShown && rect) co_await _stage.lessonHud->MoveCursor(LessonStage::UIScreen(*rect), travel);
  if (isShown) _stage.lessonHud->Ripple();
  if (effect) effect();
  if (!_stage.Instant) co_await Seconds(isShown ? afterClick : 0.2);
}

Sequence LessonHand::PressKey(std::string labelKey, std::string labelFr, Effect effect) {
  constexpr float shown = 1.1f;  // it goes down in the middle
  if (_stage.Instant || !_stage.lessonHud) {
    if (effect) effect();
    co_return;
  }
  Vec2 place = engine::CurrentScreen().size * Vec2{0.5f, 0.78f};
  _runner.Start(_stage.lessonHud->ShowKey(base::Upper(ui::Loc::TOr(labelKey, labelFr)), place, shown));
  ui::SoundManager::Sfx(&ui::Sounds::lessonKeyPress);
  co_await Seconds(shown / 2);
  if (effect) effect();
  co_await Seconds(shown / 2 + 0.15);
}

void LessonHand::HideCursor() {
  if (_stage.lessonHud) _stage.lessonHud->HideCursor();
  _worldCursor.Hide();
}

// --- planning ---------------------------------------------------------------------------------------------------

Sequence LessonHand::BlueMove(base::Name pawnId, int x, int y) {
  co_await ClickUnit(pawnId);
  co_await ClickTile(x, y);
  Cancel();
}

Sequence LessonHand::PickSpell(base::Name spellId, float travel) {
  auto pick = [input = _stage.Input, spellId] {
    if (input) input->spells().SelectSpellById(spellId);
  };
  co_await ClickUI(ButtonOfSpell(spellId), pick, travel);
}

Object* LessonHand::ButtonOfSpell(base::Name spellId) const {
  if (const core::Pawn* pawn = _stage.Input ? _stage.Input->SelectedPawn() : nullptr)
    for (int index = 0; const core::Spell& spell : pawn->AvailableSpells()) {
      if (spell.Id == spellId) return _stage.Rect(&GameHUD::SpellButtonRect, index);
      ++index;
    }
  return _stage.Rect(&GameHUD::SpellPanelRect);
}

Sequence LessonHand::ClickUpgrade(base::Name pawnId) {
  co_await ClickUI(_stage.Rect(&GameHUD::UpgradeRect, 1), [this, pawnId] { BlueEvolve(pawnId); });
}

Sequence LessonHand::ClickSubmit() {
  co_await ClickUI(_stage.Rect(&GameHUD::SubmitTurnRect), nullptr);
}

void LessonHand::Select(base::Name pawnId) {
  if (_stage.Input) _stage.Input->SelectPawnById(pawnId);
}

void LessonHand::Deselect() {
  if (_stage.Input && _stage.Gm && _stage.Gm->CurrentState()) _stage.Input->DeselectCurrentPawn();
}

void LessonHand::Cancel() {
  if (_stage.Input) _stage.Input->HandleCancel();
}

void LessonHand::BlueEvolve(base::Name pawnId) {
  if (const core::Pawn* pawn = _stage.Live(pawnId); pawn && _stage.Input) _stage.Input->QueueEvolve(*pawn);
}

void LessonHand::CancelPawnActions(base::Name pawnId) {
  if (_stage.Input) _stage.Input->CancelPawnActions(pawnId);
}

// --- panels -----------------------------------------------------------------------------------------------------

void LessonHand::ShowPastilles(std::vector<base::Name> pawnIds) {
  if (_stage.Hud) _stage.Hud->SetForcedPastilleSlide(pawnIds);
}

void LessonHand::ShowPhaseOrder(bool isOpen) {
  if (!_stage.PhaseOrderPanel) return;
  if (_stage.lessonHud) _stage.lessonHud->MakeRoom(isOpen);
  if (isOpen) _stage.PhaseOrderPanel->Show();
  _stage.PhaseOrderPanel->SetCloseLocked(isOpen);
  if (!isOpen) _stage.PhaseOrderPanel->Hide();
}

Sequence LessonHand::OpenPhaseOrderWithCursor() {
  co_await ClickUI(PhaseOrderButtonRect(), [this] { ShowPhaseOrder(true); });
  co_await Seconds(0.25);
}

Sequence LessonHand::ClosePhaseOrderWithCursor() {
  Object* button = _stage.PhaseOrderPanel ? _stage.PhaseOrderPanel->CloseButtonRect() : nullptr;
  co_await ClickUI(button, [this] { ShowPhaseOrder(false); });
  co_await Seconds(0.2);
}

Object* LessonHand::PhaseOrderRect() const {
  const match::SpellPhaseOrderPanel* panel = _stage.PhaseOrderPanel.Get();
  return !panel ? nullptr : panel->window ? panel->window.Get() : &panel->object();
}

Object* LessonHand::PhaseOrderButtonRect() const {
  return _stage.PhaseOrderPanel ? _stage.PhaseOrderPanel->OpenButtonRect() : nullptr;
}

Object* LessonHand::PhaseRowRect(std::string_view phase) const {
  return _stage.PhaseOrderPanel ? _stage.PhaseOrderPanel->PhaseRowRect(phase) : nullptr;
}

}  // namespace features
