#pragma once
// Draws what the cameras of a world see, in its order.

#include <array>
#include <compare>

#include "engine/graphics/batch.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/graphic.h"
#include "engine/graphics/sorting_group.h"

namespace engine {

class Painter {
 public:
  explicit Painter(World& world);  // world.System<Painter>() draws in every frame from then on

  void DrawCameras();
  void Draw(Camera& camera);
  // Graphics of the world from back to front, as drawn last.
  std::span<Graphic* const> BackToFront();
  Batch& batch() { return _batch; }  // for canvases too

 private:
  static constexpr int depth = 3;  // a graphic in a group in a group; what lies deeper sorts with those
  struct Place {
    int layer = 0, order = 0;
    std::uint64_t serial = 0;
    auto operator<=>(const Place&) const = default;
  };
  struct Item {
    std::array<Place, depth> places;
    std::array<SortingGroup*, depth - 1> groups{};  // outermost first
    Graphic* graphic;
  };
  void Collect();
  void Sort();
  void DrawScaled(Camera& camera, float scale);
  void DrawGraphics(const Camera& camera, const View& view);

  World& _world;
  Batch _batch;
  std::vector<Item> _items;
  std::vector<Graphic*> _sorted;
  std::vector<Camera*> _cameras;
  std::unique_ptr<RenderTexture> _scaled;
  std::uint32_t _treeVersion = 0;
};

}  // namespace engine
