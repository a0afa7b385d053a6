#pragma once
// Looks for rectangles to arrange, once a frame or on demand.

#include "engine/ui/layout.h"

namespace engine {

class Layouts {
 public:
  explicit Layouts(World& world);  // world.System<Layouts>() works in every frame from then on

  void Run();

 private:
  World& _world;
};

}  // namespace engine
