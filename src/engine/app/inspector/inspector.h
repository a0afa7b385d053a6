#pragma once
// A look inside the running game: what a frame costs, the tree of objects, their fields, which can be written. F12
// opens and closes it; until then it costs nothing.

#include "base/ref.h"
#include "engine/graphics/counters.h"

namespace engine {

class Object;
class World;

class Inspector {
 public:
  explicit Inspector(World& world);  // world.System<Inspector>() listens in every frame from then on

  void SetOpen(bool isOpen) { _isOpen = isOpen; }

 private:
  void Describe();
  void ReadCounters();
  void ShowFrame();
  void ShowTree(Object& object);
  void ShowObject(Object& object);

  World& _world;
  base::Ref<Object> _chosen;
  float _seconds = 0;  // a frame takes, smoothed
  Counters _counted;   // in the last frame
  int _allocated = 0, _allocatedBefore = 0;
  bool _isOpen = false;
};

}  // namespace engine
