#include "match/input/player.h"

#include "engine/assets/template.h"
#include "engine/graphics/camera.h"
#include "engine/ui/devices.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/hud/pawns/champions.h"
#include "match/hud/pawns/king_revive_panel.h"
#include "match/input/action_arrow_renderer.h"
#include "match/input/touch_gesture_detector.h"

using namespace engine;
using core::ActionType;

PlayerAtMouse::PlayerAtMouse() {
  auto& camera = world.Create("Camera").Add<Camera>();
  camera.size = 8;
  camera.transform().SetPosition({1.05f, -0.5f, 0});
  world.Create("Gestures").Add<match::TouchGestureDetector>();
  input = &world.Create("Input").Add<match::PlayerInputController>();
  input->mouseYOffset = 0;
  world.Create("Arrows").Add<match::ActionArrowRenderer>();
  canvas = &world.Create("Interface");
  Spawn("hud/hud", canvas);
  hud = match::GameHUD::Live();
  REQUIRE(hud);
  Input().ReleaseAll();
  StartSolo();
}

void PlayerAtMouse::Point(base::Vec2 pixel) {
  Input().Add({.kind = DeviceEvent::Move, .position = pixel});
  Run(0.05f);
}

void PlayerAtMouse::Click(base::Vec2 pixel) {
  Point(pixel);
  for (auto kind : {DeviceEvent::Down, DeviceEvent::Up}) {
    Input().Add({.kind = kind, .position = pixel});
    Run(0.05f);
  }
}

void PlayerAtMouse::Press(Key key) {
  for (auto kind : {DeviceEvent::KeyDown, DeviceEvent::KeyUp}) {
    Input().Add({.kind = kind, .key = key});
    Run(0.05f);
  }
}

void PlayerAtMouse::ClickOn(Object* part) {
  Run(0.05f);  // its place is known after the first layout
  REQUIRE(IsActive(part));
  Click(part->transform().ToWorld(base::Vec3(part->transform().Rect().Center())).Flat());
}

void PlayerAtMouse::ClickButton(std::string_view name) {
  CAPTURE(name);
  ClickOn(canvas->FindDeep(name));
}

void PlayerAtMouse::ClickSpell(base::Name spellId) {
  auto spells = match::GetAllSpellSOs(*input->SelectedPawn());
  auto slot = std::ranges::find(spells, match::FindSpellSO(*input->SelectedPawn(), spellId));
  ClickOn(hud->SpellButtonRect(static_cast<int>(slot - spells.begin())));
}

base::Vec2 PlayerAtMouse::PixelOf(core::Position tile) const {
  return Camera::Main(const_cast<World&>(world))->WorldToScreen(game->board->grid().GridToWorld(tile).Flat());
}

const core::Pawn& PlayerAtMouse::Pawn(std::string_view champion) const {
  for (const core::Pawn* pawn : game->GetLocalPawns())
    if (pawn->Id.String().find(champion) != std::string::npos) return *pawn;
  FAIL("no " << champion);
  std::abort();
}

void PlayerAtMouse::Select(base::Name pawnId) {
  if (input->selectedPawnId == pawnId) return;
  while (input->HasSomethingToCancel()) Press(Key::Escape);
  Click(game->CurrentState()->RequirePawn(pawnId).Position);
  if (input->selectedPawnId == pawnId) return;
  input->DeselectCurrentPawn();  // somebody stands before it: its portrait leads to it, too
  ClickOn(hud->PastilleRect(pawnId));
  REQUIRE(input->selectedPawnId == pawnId);
}

void PlayerAtMouse::Enter(const core::GameAction& action) {
  Select(action.PawnId);
  switch (action.Type) {
    case ActionType::Move: return Click(action.TargetPosition);
    case ActionType::CastSpell:
      ClickSpell(*action.SpellId);
      if (input->SelectedSpell()) Click(action.TargetPosition);
      return;
    case ActionType::Evolve: return ClickOn(hud->UpgradeRect(static_cast<int>(input->SelectedPawn()->Level)));
    case ActionType::Resurrect:
      ClickOn(hud->KingRevive()->ChampionSlotRect(hud->KingRevive()->SlotOf(*action.TargetPawnId)));
      return Click(action.TargetPosition);
    case ActionType::SendEnemy: return;
  }
}
