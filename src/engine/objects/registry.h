#pragma once
// All components of a world by type, inactive ones included.

#include <vector>

namespace engine {

class Component;
enum class Inactive;

class Registry {
 public:
  void Add(Component& component);
  void Remove(Component& component);
  // Those that `is` accepts, in hierarchy order. Asks one component of each type.
  std::vector<Component*> Find(bool (*is)(Component*), Inactive inactive) const;
  Component* FindFirst(bool (*is)(Component*), Inactive inactive) const;

 private:
  template <class Visit>
  void Each(bool (*is)(Component*), Inactive inactive, Visit visit) const;
  std::vector<std::vector<Component*>> _byType;
};

}  // namespace engine
