/*
 * Holds what was destroyed until its last callbacks have run and its memory can go, and destroys
 * objects whose time has come.
 */
#include "engine/objects/graveyard.h"

#include "engine/objects/callbacks.h"
#include "engine/objects/object.h"

namespace engine {

Graveyard::~Graveyard() = default;

void Graveyard::Bury(std::unique_ptr<Component> component) { _components.push_back(std::move(component)); }

void Graveyard::DestroyDue(double time) {
  // By index, as callbacks run by Destroy may add entries and move the vector's storage.
  for (std::size_t i = 0; i < _condemned.size(); ++i)
    if (time >= _condemned[i].time) Destroy(_condemned[i].object);
  std::erase_if(_condemned, [](const Condemned& condemned) { return !condemned.object; });
}

void Graveyard::Free(Callbacks& callbacks) {
  while (!_objects.empty() || !_components.empty()) {
    callbacks.Sweep();
    // Taken out first, since Destroyed callbacks may bury more; the outer loop picks those up.
    auto components = std::exchange(_components, {});
    for (const auto& component : components) component->Free();
    for (Object* object : std::exchange(_objects, {})) object->Free();
  }
}

}  // namespace engine
