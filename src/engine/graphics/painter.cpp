/*
 * Draws the graphics of a world once per camera in each Draw step. Collect rebuilds the lists of
 * graphics and cameras when the tree version changes, and Sort refreshes their order on each
 * request, as sorting fields may change without a new version. Cameras then draw through one
 * shared batch, either straight to their target or through a smaller texture that is stretched
 * over the screen.
 */
#include "engine/graphics/painter.h"

#include <algorithm>

#include "engine/objects/world.h"

namespace engine {

Painter::Painter(World& world) : _world(world) {
  world.frame().At(Step::Draw, [this] { DrawCameras(); });
  world.scenes().loaded.Connect([this](const auto&...) { _batch.ForgetRoom(); });
}

void Painter::DrawCameras() {
  // Called for its effect on _cameras, which is collected and sorted along with the graphics.
  BackToFront();
  for (Camera* camera : _cameras) Draw(*camera);
  // Cameras with a target sort first, so the last one tells whether any draws to the screen.
  if (!_cameras.empty() && !_cameras.back()->target) return;
  _batch.Begin({.size = CurrentScreen().size, .background = Color{0, 0, 0, 1}});  // canvases need a clean screen
  _batch.End();
}

void Painter::Draw(Camera& camera) {
  float scale = CurrentScreen().worldScale;
  if (!camera.target && scale < 1) return DrawScaled(camera, scale);
  View view{.target = camera.target.Get(), .size = camera.TargetSize(), .toPixels = camera.ToScreen()};
  DrawGraphics(camera, view);
}

// The world at a lower resolution, stretched over the screen.
void Painter::DrawScaled(Camera& camera, float scale) {
  Vec2 screen = CurrentScreen().size;
  // Rounded down, but never to 0: 1281 pixels at 0.5 give 640.
  int width = std::max(1, static_cast<int>(screen.x * scale)), height = std::max(1, static_cast<int>(screen.y * scale));
  if (!_scaled || _scaled->Width() != width || _scaled->Height() != height)
    _scaled = std::make_unique<RenderTexture>("world", width, height);
  Vec2 size = _scaled->Size();
  DrawGraphics(camera, {.target = _scaled.get(),
                        .size = size,
                        .toPixels = Affine{size.x / screen.x, 0, 0, size.y / screen.y, 0, 0} * camera.ToScreen()});
  Mesh whole;
  whole.Use(_scaled.get());
  whole.AddQuad({0, 0, screen.x, screen.y}, {0, 0, 1, 1}, {});
  _batch.Begin({.size = screen});
  _batch.Draw(whole, {});
  _batch.End();
}

void Painter::DrawGraphics(const Camera& camera, const View& from) {
  View view = from;
  if (camera.clears) view.background = camera.background;
  view.time = _world.clock().realTime;
  _batch.Begin(view);
  for (Graphic* graphic : BackToFront())
    if (graphic->isVisible && camera.Sees(graphic->object().Layer())) {
      bool isSeen = _batch.Draw(graphic->CurrentMesh(), graphic->transform().ToWorld().Flat(),
                                {.tint = graphic->Tint(), .own = &graphic->own});
      if (isSeen) graphic->_seenFrame = _world.clock().frame;
    }
  _batch.End();
}

std::span<Graphic* const> Painter::BackToFront() {
  // IsOn is read only while collecting, so switching something on or off takes effect here once
  // the tree version has changed.
  if (_treeVersion != _world.TreeVersion()) Collect();
  Sort();
  return _sorted;
}

void Painter::Collect() {
  _treeVersion = _world.TreeVersion();
  _items.clear();
  for (Graphic* graphic : _world.All<Graphic>()) {
    Item item{.graphic = graphic};
    bool isInWorld = graphic->IsOn();
    std::size_t count = 0;
    for (const Object* at = &graphic->object(); at && isInWorld; at = at->Parent()) {
      // A GraphicHost on the object or on a parent ends the walk and leaves the graphic out.
      isInWorld = !at->Get<GraphicHost>();
      SortingGroup* group = at->Get<SortingGroup>();
      if (!group || !group->IsOn()) continue;
      // The walk goes outwards and keeps the two outermost groups. For C inside B inside A, the
      // full list C, B shifts to make room and becomes B, A; the reversal below gives A, B.
      if (count == item.groups.size()) std::shift_left(item.groups.begin(), item.groups.end(), 1);
      else ++count;
      item.groups[count - 1] = group;
    }
    std::reverse(item.groups.begin(), item.groups.begin() + static_cast<std::ptrdiff_t>(count));
    if (isInWorld) _items.push_back(item);
  }
  _cameras = _world.All<Camera>();
  std::erase_if(_cameras, [](const Camera* camera) { return !camera->IsOn(); });
}

void Painter::Sort() {
  for (Item& item : _items) {
    std::size_t level = 0;
    for (; level < item.groups.size() && item.groups[level]; ++level) {
      const SortingGroup& group = *item.groups[level];
      item.places[level] = {SortingLayerIndex(group.sortingLayer), group.sortingOrder, group.Serial()};
    }
    const Graphic& graphic = *item.graphic;
    // The graphic's own place follows those of its groups. Comparing level by level keeps a
    // group's members together, and the group competes with its neighbours as one.
    item.places[level] = {SortingLayerIndex(graphic.sortingLayer), graphic.sortingOrder, graphic.Serial()};
  }
  auto inOrder = [](const Item& a, const Item& b) { return a.places < b.places; };
  // The order seldom has to change between calls, and checking it takes one pass.
  if (!std::ranges::is_sorted(_items, inOrder)) std::ranges::sort(_items, inOrder);
  _sorted.clear();
  for (const Item& item : _items) _sorted.push_back(item.graphic);
  auto place = [](const Camera* camera) { return std::pair(!camera->target, camera->order); };
  if (!std::ranges::is_sorted(_cameras, {}, place)) std::ranges::stable_sort(_cameras, {}, place);
}

}  // namespace engine
