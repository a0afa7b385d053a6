#include "match/board/ground/map_scenery.h"

#include <algorithm>

#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "match/board/ground/camera_adaptateur_sprite_world.h"
#include "match/board/ground/room_box.h"

namespace match {
namespace {

// The least scale at which the room still fills what the main camera shows around the middle.
float LeastCoveringScale(engine::World& world, const base::Rect& room, Vec2 middle) {
  const engine::Camera* camera = engine::Camera::Main(world);
  if (!camera) return 0;
  const auto* adapter = camera->object().Get<CameraAdaptateurSpriteWorld>();
  float half = adapter ? adapter->TargetOrthoSize() : 0;
  if (half <= 0) half = camera->size;
  Vec2 reach{std::min(middle.x - room.x, room.Right() - middle.x), std::min(middle.y - room.y, room.Top() - middle.y)};
  if (reach.x <= 0 || reach.y <= 0) return 1;
  return std::max(half * camera->Aspect() / reach.x, half / reach.y);
}

}  // namespace

void MapScenery::Show(content::MapEnvironment environment) {
  for (const auto& root : _roots) engine::SetActive(root, root && root->environment == environment);
}

void MapScenery::RestorePlacements() {
  _shrunkRoom.reset();
  for (const auto& background : _roots) {
    if (!background) continue;
    engine::Transform& place = background->transform();
    auto authored = std::ranges::find(_authored, Ref<Object>(background->object()), &Placement::root);
    if (authored == _authored.end()) {
      _authored.push_back({background->object(), place.Position(), place.LocalScale()});
    } else {
      place.SetPosition(authored->position);
      place.SetLocalScale(authored->scale);
    }
  }
}

void MapScenery::Fit(float scale, Vec2 middle) {
  auto shown = std::ranges::find_if(_roots, [](const auto& root) { return root && root->object().IsActive(); });
  if (shown == _roots.end()) return;
  Object& root = (*shown)->object();
  std::optional<base::Rect> room = FindRoomBox(root, middle);
  if (room) scale = std::max(scale, LeastCoveringScale(root.world(), *room, middle));
  if (scale >= 1) return void(_shrunkRoom = room);
  auto towardsMiddle = [&](Vec2 point) { return middle + (point - middle) * scale; };
  engine::Transform& place = root.transform();
  place.SetPosition({towardsMiddle(place.Position().Flat()), place.Position().z});
  place.SetLocalScale(place.LocalScale() * scale);
  if (room) _shrunkRoom = base::Rect{towardsMiddle(room->Min()).x, towardsMiddle(room->Min()).y, room->width * scale, room->height * scale};
}

}  // namespace match
