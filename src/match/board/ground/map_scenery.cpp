/*
 * Shows the scenery of one environment and can shrink it around the board's middle. The room's
 * walls are worked out from the sprites themselves, and they limit how far it may shrink before
 * the camera would see past them. RestorePlacements has to run before Fit: it records the authored
 * placement the first time and brings it back later, so that scales don't multiply.
 */
#include "match/board/ground/map_scenery.h"

#include <algorithm>

#include "base/containers.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/objects/world.h"
#include "match/board/ground/camera_adaptateur_sprite_world.h"

namespace match {
namespace {

using base::Rect;
using Boxes = std::vector<Rect>;

Rect FromCorners(Vec2 low, Vec2 high) { return {low.x, low.y, high.x - low.x, high.y - low.y}; }

Rect Union(const Rect& a, const Rect& b) {
  return FromCorners({std::min(a.x, b.x), std::min(a.y, b.y)},
                     {std::max(a.Right(), b.Right()), std::max(a.Top(), b.Top())});
}

Rect Intersection(const Rect& a, const Rect& b) {  // sizes below 0 where they don't meet
  return FromCorners({std::max(a.x, b.x), std::max(a.y, b.y)},
                     {std::min(a.Right(), b.Right()), std::min(a.Top(), b.Top())});
}

bool Holds(const Rect& box, Vec2 point) {  // edges included
  return point.x >= box.x && point.x <= box.Right() && point.y >= box.y && point.y <= box.Top();
}

// One adjoining pair is enough. Two copies of 4 x 3 whose centres are 4 apart across and level
// with each other pass, as both differences are within 2 % of the size. Copies that touch only at
// a corner don't.
bool LieEdgeToEdge(const Boxes& copies) {
  constexpr float tolerance = 0.02f;
  for (std::size_t i = 0; i < copies.size(); ++i)
    for (std::size_t j = i + 1; j < copies.size(); ++j) {
      Vec2 gap = copies[i].Center() - copies[j].Center();
      float across = std::abs(gap.x), up = std::abs(gap.y), width = copies[i].width, height = copies[i].height;
      if (std::abs(across - width) < tolerance * width && up < tolerance * height) return true;
      if (std::abs(up - height) < tolerance * height && across < tolerance * width) return true;
    }
  return false;
}

// The walls of a room that is drawn with sprites. Pictures that stand there once are furniture and lie inside it;
// copies that lie edge to edge are floor or wallpaper, and the one around the middle tells how far the room goes.
std::optional<Rect> FindRoomBox(const Object& scenery, Vec2 middle) {
  // Grouping by sprite tells single pictures from repeated ones. Renderers that are off or have no
  // sprite don't count.
  base::OrderedMap<Boxes, std::uint64_t> boxesOfSprite;
  for (engine::SpriteRenderer* renderer : scenery.AllInChildren<engine::SpriteRenderer>())
    if (renderer->IsOn() && renderer->sprite) boxesOfSprite[renderer->sprite.Id()].push_back(renderer->WorldBounds());

  std::optional<Rect> room;
  for (const auto& [sprite, boxes] : boxesOfSprite)
    if (boxes.size() == 1) room = room ? Union(*room, boxes[0]) : boxes[0];
  // Without a single picture there is nothing to measure the room by, even if floor tiles were
  // found.
  if (!room) return std::nullopt;
  for (const auto& [sprite, boxes] : boxesOfSprite) {
    // Repeated pictures that stand apart, such as two equal chairs, neither widen nor narrow the
    // room.
    if (boxes.size() < 2 || !LieEdgeToEdge(boxes)) continue;
    auto around = std::ranges::find_if(boxes, [middle](const Rect& box) { return Holds(box, middle); });
    // Single pictures from -8 to 9 and a wallpaper copy from -6 to 6 around the middle give a room
    // from -6 to 6. On a seam, the first copy that holds the middle is taken.
    if (around != boxes.end()) room = Intersection(*room, *around);
    if (room->width < 0 || room->height < 0) return std::nullopt;
  }
  return room;
}

// The least scale at which the room still fills what the main camera shows around the middle.
float LeastCoveringScale(engine::World& world, const Rect& room, Vec2 middle) {
  const engine::Camera* camera = engine::Camera::Main(world);
  // Without a camera, 0 sets no lower limit to the scale.
  if (!camera) return 0;
  const auto* adapter = camera->object().Get<CameraAdaptateurSpriteWorld>();
  float half = adapter ? adapter->TargetOrthoSize() : 0;
  if (half <= 0) half = camera->size;
  // The nearer wall on each axis decides. With half a height of 5, an aspect of 1.6 and walls 10
  // away across and 8 up, the scale must be at least max(8 / 10, 5 / 8) = 0.8. A middle on or
  // beyond a wall gives 1, which forbids shrinking.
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
    // A root that is met for the first time is taken to stand as authored, so it must not have
    // been scaled by Fit before.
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
  std::optional<Rect> room = FindRoomBox(root, middle);
  if (room) scale = std::max(scale, LeastCoveringScale(root.world(), *room, middle));
  // Nothing is moved at full size, but the walls that were found still bound the camera.
  if (scale >= 1) return void(_shrunkRoom = room);
  auto towardsMiddle = [&](Vec2 point) { return middle + (point - middle) * scale; };
  engine::Transform& place = root.transform();
  // Moving the root towards the middle and scaling it by the same factor shrinks the whole picture
  // around that middle, wherever the root's own origin lies. Depth is kept.
  place.SetPosition({towardsMiddle(place.Position().Flat()), place.Position().z});
  place.SetLocalScale(place.LocalScale() * scale);
  if (room)
    _shrunkRoom =
        Rect{towardsMiddle(room->Min()).x, towardsMiddle(room->Min()).y, room->width * scale, room->height * scale};
}

}  // namespace match
