#pragma once
// A node of the one tree that holds world and interface. Its children have an order that shows: in drawing, in
// finds, in Tab order. Whatever activates an object runs the callbacks before it returns.

#include <string>

#include "base/name.h"
#include "engine/objects/component_type.h"
#include "engine/objects/reference.h"
#include "engine/objects/transform.h"

namespace engine {

class Part;
enum class Inactive { Skip, Include };

class Object final : public base::Tracked {
 public:
  std::string_view Name() const { return _name; }
  void Rename(std::string_view name);
  World& world() const { return *_world; }
  Transform& transform() { return _transform; }
  const Transform& transform() const { return _transform; }

  // --- switches ---
  bool IsActiveSelf() const { return _isActiveSelf; }
  bool IsActive() const { return _isActive; }  // and so are all its parents
  void SetActive(bool active);
  int Layer() const { return _layer; }         // seen by the cameras that show it; new children inherit it
  void SetLayer(int layer);

  // --- tree ---
  Object* Parent() const { return _parent; }
  std::span<Object* const> Children() const { return _children; }
  std::size_t ChildCount() const { return _children.size(); }
  Object* Child(std::size_t index) const { return index < _children.size() ? _children[index] : nullptr; }
  Object& AddChild(std::string_view name);  // a rectangle where this is one
  enum class Keep { Local, World };
  void SetParent(Object* parent, Keep placement = Keep::Local);  // none: a root of the scene
  bool IsInside(const Object& other) const;  // or the same
  std::size_t SiblingIndex() const { return _index; }
  void SetSiblingIndex(std::size_t index);
  void MoveFirst() { SetSiblingIndex(0); }
  void MoveLast() { SetSiblingIndex(static_cast<std::size_t>(-1)); }
  void MoveAfter(const Object& sibling);
  void ClearChildren(std::size_t keep = 0);  // destroys all but the first ones

  // --- finds, inactive objects included ---
  Object* Find(std::string_view path) const;            // a child by name, or "A/B/C"
  Object* FindDeep(std::string_view name);              // itself first, depth first
  Object* FindDeepPrefix(std::string_view prefix);

  // --- components ---
  std::span<const std::unique_ptr<Component>> Components() const { return _components; }
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(ComponentTypeOf<T>()));
  }
  Component& Add(const ComponentType& type);
  void Remove(Component& component);
  template <class T>
  T* Get() const {
    for (const auto& component : _components)
      if (T* found = As<T>(component.get())) return found;
    return nullptr;
  }
  template <class T>
  T& GetOrAdd() {
    T* found = Get<T>();
    return found ? *found : Add<T>();
  }
  template <class T>
  T* InParents(Inactive inactive = Inactive::Skip) const {  // itself first
    for (const Object* at = this; at; at = at->_parent)
      if (at->_isActive || inactive == Inactive::Include)
        if (T* found = at->Get<T>()) return found;
    return nullptr;
  }
  template <class T>
  T* InChildren(Inactive inactive = Inactive::Skip) const {  // itself first, depth first
    if (!_isActive && inactive == Inactive::Skip) return nullptr;
    if (T* found = Get<T>()) return found;
    for (const Object* child : _children)
      if (T* found = child->InChildren<T>(inactive)) return found;
    return nullptr;
  }
  template <class T>
  std::vector<T*> AllInChildren(Inactive inactive = Inactive::Skip) const {
    std::vector<T*> all;
    CollectInChildren(all, inactive);
    return all;
  }
  template <class T>
  void CollectInChildren(std::vector<T*>& all, Inactive inactive = Inactive::Skip) const {
    if (!_isActive && inactive == Inactive::Skip) return;
    for (const auto& component : _components)
      if (T* found = As<T>(component.get())) all.push_back(found);
    for (const Object* child : _children) child->CollectInChildren(all, inactive);
  }

  // --- scenes ---
  std::string_view Scene() const;  // the one it came with; empty for what survives them
  void SurviveScenes();            // moves to the root and stays when the scene changes

  bool IsDoomed() const { return _isDoomed; }  // destroyed, though its memory lasts until the end of the frame
  std::string Path() const;  // "Canvas/Window/Title", for log lines

 private:
  friend class Callbacks;
  friend class Cloner;
  friend class Component;
  friend class Transform;
  friend class Graveyard;
  friend class World;
  friend void Destroy(Part part);
  friend void DestroyAfter(Part part, float seconds);
  Object(World& world, std::string_view name);
  ~Object();

  // object_tree.cpp
  std::vector<Object*>& Siblings();
  void Attach(Object* parent, std::size_t index = static_cast<std::size_t>(-1));
  void Detach();
  void ChildrenChanged();

  // object_life.cpp
  Component& Attach(const ComponentType& type);
  void Appear();
  void RefreshActive();
  void Activate();
  static void Wake(const std::vector<Component*>& touched);
  void Deactivate();
  void MarkActive(bool active, std::vector<Component*>& touched);
  void DestroySelf();
  void DestroyAfter(float seconds);
  void MarkDoomed();
  void Doom();
  void Free();
  void SizeChanged();
  void NoteResized();
  bool CallResized();

  std::string _name;
  std::size_t _nameHash = 0;
  World* _world;
  base::Name _scene;         // counts for roots; none: survives them all
  Object* _parent = nullptr;
  std::uint32_t _index = 0;  // among the siblings
  int _layer = 0;
  std::vector<Object*> _children;
  std::vector<std::unique_ptr<Component>> _components;
  Transform _transform{*this};
  std::uint16_t _callbacks = 0;  // those of all its components
  bool _isActiveSelf = true, _isActive = false, _isDoomed = false;
  bool _isSizeNew = true, _isResizeNoted = false;
};

// Hierarchy order: parents before children, earlier siblings before later ones.
bool Precedes(const Object& a, const Object& b);
bool Precedes(const Component& a, const Component& b);

// An object, given by itself or by one of its components, as a value or a reference. What is done to none
// does nothing, so a view may lack any of its parts.
class Part {
 public:
  Part(std::nullptr_t) {}
  Part(Object* object) : _object(object) {}
  Part(Object& object) : _object(&object) {}
  Part(Component* component) : _object(component ? &component->object() : nullptr) {}
  Part(Component& component) : _object(&component.object()) {}
  template <class T>
  Part(const Ref<T>& reference) : Part(reference.Get()) {}

  Object* Get() const { return _object; }
  Object* operator->() const { return _object; }
  explicit operator bool() const { return _object; }

 private:
  Object* _object = nullptr;
};

void SetActive(Part part, bool active);
bool IsActive(Part part);
void SetPosition(Part part, base::Vec2 position);  // a rectangle's anchored position, else the local one
void SetSize(Part part, base::Vec2 size);
void SetScale(Part part, float scale);
void SetAngle(Part part, float degrees);

// Deactivates it, takes it out of the tree and empties all references to it before this returns. It is freed at
// the end of the frame, so a handler may destroy the object it runs in. Twice is harmless.
void Destroy(Part part);
void DestroyAfter(Part part, float seconds);  // game time, counted while inactive too
void Remove(Ref<Component> component);        // only the component, with effect at once

// A copy of the whole subtree: all described fields, references inside it lead into the copy. A copy of an
// inactive object stays inactive. Keeps the name unless it gets one.
Object* Clone(Part source, Part parent = nullptr, std::string_view name = {});
Object* CloneAt(Part source, base::Vec3 position, float angle = 0);  // without parent, placed in the world

template <class T>
std::uint64_t detail::FindComponent(const Object& object) {
  const T* found = object.Get<T>();
  return found ? found->TrackedId() : 0;
}

}  // namespace engine
