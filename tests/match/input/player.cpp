#include "match/input/player.h"

#include "engine/assets/template.h"
#include "engine/graphics/camera.h"
#include "engine/ui/devices.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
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
  canvas = Spawn("match/match_canvas", &world.Create("Interface"));
  REQUIRE(canvas);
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

void PlayerAtMouse::ClickButton(std::string_view name) {
  Run(0.05f);  // its place is known after the first layout
  Object* button = canvas->FindDeep(name);
  std::string offered;
  if (Object* choices = canvas->FindDeep("choices"))
    for (Object* choice : choices->Children()) offered += std::string(choice->Name()) + " ";
  const core::Pawn* selected = input->SelectedPawn();
  INFO("button " << name << " of " << offered << (selected ? selected->Id.String() + std::to_string(static_cast<int>(selected->Level)) : "none"));
  REQUIRE(button);
  Click(button->transform().ToWorld(base::Vec3(button->transform().Rect().Center())).Flat());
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
  input->SelectPawnById(pawnId);
  REQUIRE(input->selectedPawnId == pawnId);
}

void PlayerAtMouse::Enter(const core::GameAction& action) {
  Select(action.PawnId);
  switch (action.Type) {
    case ActionType::Move: return Click(action.TargetPosition);
    case ActionType::CastSpell:
      ClickButton(action.SpellId->String());
      if (input->SelectedSpell()) Click(action.TargetPosition);
      return;
    case ActionType::Evolve: return ClickButton("evolve");
    case ActionType::Resurrect:
      ClickButton(action.TargetPawnId->String());
      return Click(action.TargetPosition);
    case ActionType::SendEnemy: return;
  }
}
