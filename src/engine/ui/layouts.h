#pragma once
// Looks for rectangles to arrange, once a frame or on demand.

#include <vector>

#include "engine/ui/layout.h"

namespace engine {

class Layouts {
 public:
  explicit Layouts(World& world);  // world.System<Layouts>() works in every frame from then on

  void Run();

 private:
  World& _world;
  std::vector<LayoutController*> _controllers;  // at work: arranging may change the tree
  bool _isRunning = false;
};

}  // namespace engine
