#pragma once
// A tree of objects with its clocks and its frame. The program runs one; a test makes its own, and prototypes of
// templates lie in one that never runs.

#include <map>
#include <memory>
#include <typeindex>

#include "engine/objects/callbacks.h"
#include "engine/objects/frame.h"
#include "engine/objects/graveyard.h"
#include "engine/objects/object.h"
#include "engine/objects/registry.h"
#include "engine/objects/scenes.h"
#include "engine/objects/sequencer.h"

namespace engine {

class World {
 public:
  enum class Kind { Live, Dormant };  // a dormant one holds prototypes: nothing in it is ever active
  explicit World(Kind kind = Kind::Live);
  ~World();
  World(const World&) = delete;
  static World& Current();  // the one that runs, else the latest

  // --- objects ---
  Object& Create(std::string_view name, Part parent = nullptr);
  std::span<Object* const> Roots() const { return _roots; }
  Object* FindObject(std::string_view name) const;  // active ones, in hierarchy order; also "A/B/C"
  template <class T>
  T* Find(Inactive inactive = Inactive::Skip) const {  // the first in hierarchy order
    return As<T>(_registry.FindFirst(&Is<T>, inactive));
  }
  template <class T>
  std::vector<T*> All(Inactive inactive = Inactive::Skip) const {
    std::vector<T*> all;
    for (Component* component : _registry.Find(&Is<T>, inactive)) all.push_back(As<T>(component));
    return all;
  }
  // Grows whenever an object or component comes, goes, moves in the tree or is switched: drawing lists and hit
  // tests are made anew when it does.
  std::uint32_t TreeVersion() const { return _treeVersion; }

  // --- frame ---
  const Clock& clock() const { return _clock; }
  Frame& frame() { return _frame; }
  Sequencer& sequencer() { return _sequencer; }
  Scenes& scenes() { return _scenes; }
  void RunFrame(double realSeconds);
  void FreeDestroyed() { _graveyard.Free(_callbacks); }  // the frame does it

  // A part of the engine that has one instance in each world: made on first use, gone with the world.
  template <class T>
  T& System() {
    std::shared_ptr<void>& system = _systems[typeid(T)];
    if (!system) system = std::make_shared<T>(*this);
    return *static_cast<T*>(system.get());
  }

 private:
  friend class Component;
  friend class Object;
  friend class Scenes;
  template <class T>
  static bool Is(Component* component) {
    return As<T>(component) != nullptr;
  }
  void Advance(double realSeconds);
  void LeaveScene();
  void Build(base::Name scene, const std::function<void()>& build);

  bool _isLive;
  Clock _clock;
  Frame _frame;
  Registry _registry;
  Callbacks _callbacks;
  Graveyard _graveyard;
  Sequencer _sequencer{_clock};
  Scenes _scenes{*this};
  std::vector<Object*> _roots;
  std::map<std::type_index, std::shared_ptr<void>> _systems;
  base::Name _scene;  // the one that new roots belong to
  std::uint32_t _treeVersion = 1;
};

}  // namespace engine
