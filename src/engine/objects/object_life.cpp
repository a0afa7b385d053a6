// How objects and components come to life, rest and go. Every step may call back into the game, which may
// switch, move or destroy anything: so each step looks again at what is still true.

#include <algorithm>
#include <cassert>

#include "engine/objects/sequencer.h"
#include "engine/objects/world.h"

namespace engine {

void Object::SetActive(bool active) {
  if (active == _isActiveSelf || _isDoomed) return;
  _isActiveSelf = active;
  RefreshActive();
}

void Object::RefreshActive() {
  bool active = _isActiveSelf && !_isDoomed && (_parent ? _parent->_isActive : _world->_isLive);
  if (active == _isActive) return;
  ++_world->_treeVersion;
  Ref<Object> parent = _parent;
  active ? Activate() : Deactivate();
  if (parent) parent->ChildrenChanged();
}

// A finished newcomer under its parent.
void Object::Appear() { _isDoomed ? Doom() : RefreshActive(); }

void Object::MarkActive(bool active, std::vector<Component*>& touched) {
  _isActive = active;
  for (const auto& component : _components) touched.push_back(component.get());
  for (Object* child : _children)
    if (child->_isActiveSelf && !child->_isDoomed && child->_isActive != active) child->MarkActive(active, touched);
}

// Created for the whole subtree, then enabled, parents first.
void Object::Activate() {
  std::vector<Component*> touched;
  MarkActive(true, touched);
  Wake(touched);
}

void Object::Wake(const std::vector<Component*>& touched) {
  for (Component* component : touched) component->Wake();
  for (Component* component : touched) component->Refresh();
}

void Object::Deactivate() {
  std::vector<Component*> touched;
  MarkActive(false, touched);
  std::uint64_t now = _world->sequencer().Now();
  for (Component* component : touched) component->Refresh();
  // A callback may have activated the object again: what it started since goes on.
  for (Component* component : touched) component->StopSequencesBefore(now);
}

// --- components ---

Component& Object::Attach(const ComponentType& type) {
  Component& component = *_components.emplace_back(type.make());
  assert(dynamic_cast<void*>(&component) == &component);  // Component is the first base: fields count from there
  component._object = this;
  component._type = &type;
  _callbacks |= type.callbacks;
  if (type.needsRectangle) _transform.MakeRectangle();
  ++_world->_treeVersion;
  if (_isDoomed) component.Doom();  // somebody still works on an object that is gone
  else _world->_registry.Add(component);
  return component;
}

Component& Object::Add(const ComponentType& type) {
  Component& component = Attach(type);
  component.Wake();
  component.Refresh();
  return component;
}

void Component::Wake() {
  if (_isCreated || _isDoomed || !_object->_isActive) return;
  _isCreated = true;
  Call(&Component::Created, "Created");
}

void Component::Refresh() {
  bool on = _isEnabled && _isCreated && !_isDoomed && _object->_isActive;
  if (on == _isOn) return;
  _isOn = on;
  ++world()._treeVersion;
  if (!on) {
    EndLinks(true);
    return Call(&Component::Disabled, "Disabled");
  }
  world()._callbacks.Enlist(*this);
  if (_object->_isSizeNew) _object->NoteResized();
  Call(&Component::Enabled, "Enabled");
}

void Component::SetEnabled(bool enabled) {
  if (enabled == _isEnabled) return;
  _isEnabled = enabled;
  Refresh();
}

void Remove(Ref<Component> component) {
  if (component) component->object().Remove(*component);
}

void Object::Remove(Component& component) {
  if (component._isDoomed) return;
  component._isDoomed = true;
  component.Refresh();
  component.Doom();
  auto own = std::ranges::find(_components, &component, &std::unique_ptr<Component>::get);
  _world->_graveyard.Bury(std::move(*own));
  _components.erase(own);
}

// --- destruction ---

void Destroy(Part part) {
  if (part) part->DestroySelf();
}

void Object::DestroySelf() {
  if (_isDoomed) return;
  _isDoomed = true;
  RefreshActive();
  MarkDoomed();
  Detach();
  Doom();
  _world->_graveyard.Bury(*this);
}

// From here on nothing below can be switched, moved or destroyed any more.
void Object::MarkDoomed() {
  _isDoomed = true;
  for (Object* child : _children) child->MarkDoomed();
}

// Everything goes but the memory: callers further up the stack may still stand in these objects.
void Object::Doom() {
  for (std::size_t i = 0; i < _components.size(); ++i) _components[i]->Doom();
  for (std::size_t i = 0; i < _children.size(); ++i) _children[i]->Doom();
  Forget();
}

void Component::Doom() {
  _isDoomed = true;
  EndLinks(false);
  StopSequences();
  world()._registry.Remove(*this);
  Forget();
}

void Object::Free() {
  for (const auto& component : _components) component->Free();
  for (Object* child : _children) child->Free();
  delete this;
}

void Component::Free() {
  if (_isCreated) Call(&Component::Destroyed, "Destroyed");
}

void DestroyAfter(Part part, float seconds) {
  if (part) part->DestroyAfter(seconds);
}

void Object::DestroyAfter(float seconds) { _world->_graveyard.DestroyAt(_world->_clock.time + seconds, *this); }

// --- sizes ---

void Object::SizeChanged() {
  NoteResized();
  if (_parent && _isActive) _parent->ChildrenChanged();
}

void Object::NoteResized() {
  _isSizeNew = true;
  if (!_isActive || _isResizeNoted || !(_callbacks & ComponentType::Resized)) return;
  _isResizeNoted = true;
  _world->_callbacks.NoteResized(*this);
}

bool Object::CallResized() {
  _isResizeNoted = false;
  if (!_isActive) return false;
  _isSizeNew = false;
  for (std::size_t i = 0; i < _components.size(); ++i) {
    Component& component = *_components[i];
    if (component._isOn && (component.type().callbacks & ComponentType::Resized))
      component.Call(&Component::Resized, "Resized");
  }
  return true;
}

}  // namespace engine
