/*
 * Keeps a list of components per type index, and a component remembers its place in that list, so
 * adding and removing need no search. The lists have no useful order; Find and FindFirst bring in
 * hierarchy order through Precedes.
 */
#include "engine/objects/registry.h"

#include <algorithm>

#include "engine/objects/object.h"

namespace engine {

void Registry::Add(Component& component) {
  std::size_t type = component.type().index;
  if (type >= _byType.size()) _byType.resize(type + 1);
  component._registryIndex = static_cast<std::uint32_t>(_byType[type].size());
  _byType[type].push_back(&component);
}

void Registry::Remove(Component& component) {
  if (component._registryIndex == Component::unlisted) return;
  auto& list = _byType[component.type().index];
  // The last one fills the gap: removing A from [A, B, C] gives C index 0 and leaves [C, B]. The
  // component's own index is reset at the end, because it may itself be the last.
  list.back()->_registryIndex = component._registryIndex;
  list[component._registryIndex] = list.back();
  list.pop_back();
  component._registryIndex = Component::unlisted;
}

template <class Visit>
void Registry::Each(bool (*is)(Component*), Inactive inactive, Visit visit) const {
  for (const auto& list : _byType) {
    if (list.empty() || !is(list.front())) continue;
    // The list is walked in place, so a visit must not add or remove components.
    for (Component* component : list)
      if (inactive == Inactive::Include || component->object().IsActive()) visit(component);
  }
}

std::vector<Component*> Registry::Find(bool (*is)(Component*), Inactive inactive) const {
  std::vector<Component*> found;
  Each(is, inactive, [&](Component* component) { found.push_back(component); });
  std::ranges::sort(found, [](Component* a, Component* b) { return Precedes(*a, *b); });
  return found;
}

Component* Registry::FindFirst(bool (*is)(Component*), Inactive inactive) const {
  Component* first = nullptr;
  Each(is, inactive, [&](Component* component) {
    if (!first || Precedes(*component, *first)) first = component;
  });
  return first;
}

}  // namespace engine
