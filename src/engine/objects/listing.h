#pragma once
// The components of a type that are switched on, in hierarchy order: looked up anew only after the tree changed.
//
//   for (Camera* camera : world.System<Listing<Camera>>().All()) ...

#include "engine/objects/world.h"

namespace engine {

template <class T>
class Listing {
 public:
  explicit Listing(World& world) : _world(world) {}

  std::span<T* const> All() {  // valid until the tree changes
    if (_treeVersion != _world.TreeVersion()) {
      _treeVersion = _world.TreeVersion();
      _all = _world.All<T>();
      std::erase_if(_all, [](const T* component) { return !component->IsOn(); });
    }
    return _all;
  }

 private:
  World& _world;
  std::vector<T*> _all;
  std::uint32_t _treeVersion = 0;
};

}  // namespace engine
