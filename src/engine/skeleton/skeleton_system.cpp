/*
 * Steps its skeletons twice a frame: first with the time passed, then with zero just before
 * meshes, which poses again only those changed in between.
 */
#include "engine/skeleton/skeleton_system.h"

#include "engine/objects/world.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace engine {

SkeletonSystem::SkeletonSystem(World& world) {
  world.frame().At(Step::Skeletons, [this, &world] {
    Each([delta = world.clock().delta](SkeletonGraphic& graphic) { graphic.Step(delta); });
  });
  world.frame().At(Step::Meshes, [this] { Each([](SkeletonGraphic& graphic) { graphic.Step(0); }); });
}

void SkeletonSystem::Remove(SkeletonGraphic& graphic) {
  auto found = std::ranges::find(_graphics, &graphic);
  if (found == _graphics.end()) return;
  // Erasing now would shift the entries and make the walk skip one.
  if (_isWalking) *found = nullptr;
  else _graphics.erase(found);
}

// Events of one skeleton may add and remove others.
template <class Use>
void SkeletonSystem::Each(Use use) {
  _isWalking = true;
  // The count is taken beforehand, so skeletons added meanwhile wait for the next walk.
  for (std::size_t i = 0, count = _graphics.size(); i < count; ++i)
    if (_graphics[i]) use(*_graphics[i]);
  _isWalking = false;
  std::erase(_graphics, nullptr);
}

}  // namespace engine
