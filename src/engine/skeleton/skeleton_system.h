#pragma once
// Moves all skeletons of a world, in the steps of its frame made for it.

#include <vector>

namespace engine {

class SkeletonGraphic;
class World;

class SkeletonSystem {
 public:
  explicit SkeletonSystem(World& world);
  void Add(SkeletonGraphic& graphic) { _graphics.push_back(&graphic); }
  void Remove(SkeletonGraphic& graphic);

 private:
  template <class Use>
  void Each(Use use);

  std::vector<SkeletonGraphic*> _graphics;  // none for those that left during a walk
  bool _isWalking = false;
};

}  // namespace engine
