#pragma once
// What was destroyed and waits to be freed, and what is to be destroyed later.

#include <memory>
#include <vector>

#include "base/ref.h"

namespace engine {

class Callbacks;
class Component;
class Object;

class Graveyard {
 public:
  ~Graveyard();
  void Bury(Object& object) { _objects.push_back(&object); }
  void Bury(std::unique_ptr<Component> component);
  void DestroyAt(double time, Object& object) { _condemned.push_back({time, &object}); }

  void DestroyDue(double time);
  void Free(Callbacks& callbacks);  // calls Destroyed; what is destroyed there goes too

 private:
  struct Condemned {
    double time;
    base::Ref<Object> object;
  };
  std::vector<Object*> _objects;
  std::vector<std::unique_ptr<Component>> _components;
  std::vector<Condemned> _condemned;
};

}  // namespace engine
