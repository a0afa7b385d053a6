/*
 * Finds the parts of the match that a lesson plays on, and turns tiles, pawns and panels into
 * points of the world or the screen. FindServices fills the references, and the lookups test those
 * they need, so a missing part yields none or the middle of the screen.
 */
#include "features/lessons/runner/lesson_stage.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "features/tutorials/spotlight/tutorial_overlay.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/hud/resolution/spell_phase_order_panel.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"

namespace features {

void LessonStage::FindServices() {
  config = ArenaLessonsConfigSO::Load();
  Gm = &match::GameManager::Instance();
  Input = world().Find<match::PlayerInputController>();
  Hud = world().Find<match::GameHUD>();
  Board = world().Find<match::BoardRenderer>();
  Overlay = TutorialOverlay::InScene();
  // Inactive ones count too, since the panel may be closed when the lesson starts.
  PhaseOrderPanel = world().Find<match::SpellPhaseOrderPanel>(engine::Inactive::Include);
  camera = engine::Camera::Main(world());
}

match::GameHUD* LessonStage::hudOrNone() const { return Hud.Get(); }

const core::Pawn* LessonStage::Live(base::Name pawnId) const {
  return Gm && Gm->CurrentState() ? Gm->CurrentState()->FindPawn(pawnId) : nullptr;
}

std::optional<Vec2> LessonStage::TileWorld(core::Position tile) const {
  if (!Board) return std::nullopt;
  return Board->grid().GridToWorld(tile).Flat();
}

std::optional<Vec2> LessonStage::PawnWorld(base::Name pawnId) const {
  if (!Board || !pawnId) return std::nullopt;
  // The object on the board comes first, as it shows where the pawn is seen; the state's tile
  // serves only when there is none.
  if (Object* shown = Board->pawns().GetPawnObject(pawnId)) return shown->transform().Position().Flat() + chest;
  if (const core::Pawn* pawn = Live(pawnId)) return *TileWorld(pawn->Position) + chest;
  return std::nullopt;
}

Vec2 LessonStage::ToScreen(std::optional<Vec2> world) const {
  return camera && world ? camera->WorldToScreen(*world) : engine::CurrentScreen().size / 2;
}

Vec2 LessonStage::UIScreen(Object& rect) {
  std::array<Vec2, 4> corners = rect.transform().Corners();
  // Corners 0 and 2 lie opposite: (100, 50) and (300, 150) give (200, 100).
  return (corners[0] + corners[2]) / 2;
}

std::optional<Vec2> LessonStage::FocusScreen(const Focus& focus) const {
  using enum Focus::Kind;
  if (focus.What == UI && focus.Rect) return UIScreen(*focus.Rect);
  std::optional<Vec2> world;
  if (focus.What == Tile || focus.What == ArrowTile) world = TileWorld(focus.Tile);
  if (focus.What == Pawn) world = PawnWorld(focus.PawnId);
  // Tested here because ToScreen would answer with the middle of the screen, which callers would
  // take for a real place.
  if (!world || !camera) return std::nullopt;
  return ToScreen(world);
}

}  // namespace features
