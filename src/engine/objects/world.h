#pragma once
// A tree of objects with its clocks and its frame. The program runs one; a test makes its own, and prototypes of
// templates lie in one that never runs.

#include <memory>
#include <typeindex>

#include "engine/objects/clock.h"
#include "engine/objects/frame.h"
#include "engine/objects/object.h"

namespace engine {

class Scenes;
class Sequencer;

class World {
 public:
  World();
  ~World();
  World(const World&) = delete;
  static World& Current();  // the one that runs, else the latest

  // --- objects ---
  Object& Create(std::string_view name, Part parent = nullptr);
  std::span<Object* const> Roots() const { return _roots; }
  Object* FindObject(std::string_view name) const;  // active ones, in hierarchy order; also "A/B/C"
  template <class T>
  T* Find(Inactive inactive = Inactive::Skip) const {
    for (Object* root : _roots)
      if (T* found = root->InChildren<T>(inactive)) return found;
    return nullptr;
  }
  template <class T>
  std::vector<T*> All(Inactive inactive = Inactive::Skip) const {
    std::vector<T*> all;
    for (Object* root : _roots) root->CollectInChildren(all, inactive);
    return all;
  }
  // Grows whenever an object or component comes, goes, moves in the tree or is switched: drawing lists and hit
  // tests are made anew when it does.
  std::uint32_t TreeVersion() const { return _treeVersion; }

  // --- frame ---
  const Clock& clock() const { return _clock; }
  Frame& frame() { return _frame; }
  void RunFrame(double realSeconds);

  // A part of the engine that has one instance in each world: made on first use, gone with the world.
  template <class T>
  T& System() {
    std::shared_ptr<void>& system = SystemSlot(typeid(T));
    if (!system) system = std::make_shared<T>(*this);
    return *static_cast<T*>(system.get());
  }

 private:
  friend class Object;
  friend class Component;
  std::shared_ptr<void>& SystemSlot(std::type_index type);

  Clock _clock;
  Frame _frame;
  std::vector<Object*> _roots;
  std::uint32_t _treeVersion = 1;
};

}  // namespace engine
