/*
 * Points an arrow at the arena's building on the menu map, once after each Arm. The wish is kept
 * in the stored settings, so it outlasts a restart until the menu scene is there. Spawn runs on
 * arming, at the start and after each scene load, and creates the hint only when all its
 * conditions hold. Point then uses up the wish, waits for a clear view, moves the arrow and
 * finally destroys its own object.
 */
#include "features/tutorials/onboarding/arena_training_hint.h"

#include "base/storage.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "features/tutorials/spotlight/tutorial_overlay.h"
#include "menu/shell/map/map_action_button.h"
#include "menu/sign_in/login_flow_panel.h"
#include "ui/notice/free_room.h"
#include "ui/phone/root_space.h"

namespace features {

using base::StoredSettings, engine::Time, engine::World;

static bool IsMenuCovered() { return menu::LoginFlowPanel::Overlay() || IsActive(TutorialOverlay::InScene()); }

static Object* FindArenaBuilding() {
  for (auto* button : World::Current().All<menu::MapActionButton>())
    if (button->action == menu::MapAction::OpenArenaEntrainement) return &button->object();
  return nullptr;
}

void ArenaTrainingHint::Arm() {
  StoredSettings().SetInt(PendingKey, 1);
  StoredSettings().Flush();
  Spawn();
}

void ArenaTrainingHint::Spawn() {
  World& world = World::Current();
  // The search for an existing hint keeps a second call from making another.
  if (engine::ActiveScene() == MenuScene && StoredSettings().Int(PendingKey) == 1 && !world.Find<ArenaTrainingHint>())
    world.Create("~ArenaTrainingHint").Add<ArenaTrainingHint>();
}

void ArenaTrainingHint::Bootstrap() {
  World::Current().scenes().loaded.Connect([](const std::string&, engine::Scenes::Mode) { Spawn(); });
  Spawn();
}

Sequence ArenaTrainingHint::Point() {
  // Removed before the waiting starts, so a hint that is cut short doesn't come back at the next
  // start.
  StoredSettings().Remove(PendingKey);
  StoredSettings().Flush();
  co_await engine::RealSeconds(0.5);
  // Waits 180 real seconds at most, then goes on even if the menu is still covered.
  double latest = Time().realTime + 180;
  co_await engine::Until([&] { return !IsMenuCovered() || Time().realTime >= latest; });
  co_await engine::RealSeconds(0.3);

  Ref<Object> building = FindArenaBuilding();
  if (building) SpawnArrow(*building);
  Vec2 baseline = _arrow ? _arrow->transform().AnchoredPosition() : Vec2{};
  // Ends when the arrow is gone or the building is no longer active. Each position is taken from
  // the baseline, at most 12 units above or below it, one swing taking about 2.1 seconds.
  while (_arrow && IsActive(building)) {
    SetPosition(_arrow, baseline + Vec2{0, 12 * static_cast<float>(std::sin(3 * Time().realTime))});
    co_await engine::NextFrame();
  }
  Destroy(object());
}

// The arrow's art is made for the world; its ring on the ground, wider than tall, stays there.
void ArenaTrainingHint::SpawnArrow(Object& building) {
  auto art = engine::Load<engine::Template>(ArrowPrefabPath);
  if (!art || !building.Parent()) return;
  _arrow = building.Parent()->AddChild("~ArenaTrainingArrow");
  const engine::Transform& below = building.transform();
  // With the building's own anchors and parent, its anchored position means the same spot for the
  // arrow.
  _arrow->transform().SetAnchors(below.AnchorMin(), below.AnchorMax());
  _arrow->transform().SetPivot({0.5f, 0});
  // On its front: over it stands the sprint tower.
  SetPosition(_arrow, below.AnchoredPosition() - Vec2{0, 0.18f * below.Size().y});
  SetSize(_arrow, {110, 140});
  // The player's card may hang over that spot.
  const Object& screen = engine::CanvasOf(_arrow)->Root().object();
  // Only the height is corrected, and by nothing when no way out is found.
  ui::RootSpace(screen).Shift(*_arrow, {0, ui::FreeRoom::WayOut(*_arrow).value_or(0)});

  for (auto* renderer : art->Prototype()->AllInChildren<engine::SpriteRenderer>(engine::Inactive::Include)) {
    // Keeps only sprites taller than wide, which leaves out the ring. A square one is skipped too.
    if (!renderer->sprite || renderer->sprite->size.y <= renderer->sprite->size.x) continue;
    auto& picture = _arrow->AddChild(renderer->object().Name()).Add<Picture>();
    // Stretched over the whole arrow, so the art follows its size.
    picture.transform().SetAnchors({0, 0}, {1, 1});
    picture.transform().SetOffsets({}, {});
    picture.sprite = renderer->sprite;
    picture.color = renderer->color;
    picture.keepsAspect = true;
    // A tap on the arrow passes through to what is under it.
    picture.isPointerTarget = false;
  }
}

}  // namespace features
