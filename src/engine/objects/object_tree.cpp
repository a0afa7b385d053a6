/*
 * Keeps the hierarchy: what hangs under what, in which order, and how objects are found by name or
 * compared by place. A move is a Detach followed by an Attach, which keep the stored sibling
 * indexes equal to the positions and raise the tree version that cached lists compare. Neither
 * calls into the game; SetParent and SetSiblingIndex do so once the links are whole again, because
 * callbacks may change the tree themselves.
 */
#include <algorithm>

#include "engine/objects/world.h"

namespace engine {
namespace {

std::size_t Hash(std::string_view name) { return std::hash<std::string_view>{}(name); }

int Depth(const Object* object) {
  int depth = 0;
  while ((object = object->Parent())) ++depth;
  return depth;
}

}  // namespace

Object::Object(World& world, std::string_view name)
    : _name(name), _nameHash(Hash(name)), _world(&world), _scene(world._scene) {}
Object::~Object() = default;

void Object::Rename(std::string_view name) {
  _name = name;
  _nameHash = Hash(name);
}

std::string Object::Path() const { return _parent ? _parent->Path() + "/" + _name : _name; }

void Object::SetLayer(int layer) {
  if (layer == _layer) return;
  _layer = layer;
  ++_world->_treeVersion;
}

Object& Object::AddChild(std::string_view name) { return _world->Create(name, this); }

std::vector<Object*>& Object::Siblings() { return _parent ? _parent->_children : _world->_roots; }

void Object::Attach(Object* parent, std::size_t index) {
  _parent = parent;
  auto& siblings = Siblings();
  index = std::min(index, siblings.size());
  siblings.insert(siblings.begin() + static_cast<std::ptrdiff_t>(index), this);
  // Everything from the insertion point on has shifted by one. Detach erases by this index without
  // a search, so it must stay exact.
  for (; index < siblings.size(); ++index) siblings[index]->_index = static_cast<std::uint32_t>(index);
  ++_world->_treeVersion;
}

void Object::Detach() {
  auto& siblings = Siblings();
  siblings.erase(siblings.begin() + _index);
  for (std::size_t i = _index; i < siblings.size(); ++i) siblings[i]->_index = static_cast<std::uint32_t>(i);
  // Cleared only now, as Siblings() needs the parent to find the right list.
  _parent = nullptr;
  ++_world->_treeVersion;
}

void Object::ChildrenChanged() {
  if (!_isActive || !(_callbacks & ComponentType::ChildrenChanged)) return;
  // By index, as a callback may add or remove components while this runs.
  for (std::size_t i = 0; i < _components.size(); ++i) {
    Component& component = *_components[i];
    if (component._isOn && (component.type().callbacks & ComponentType::ChildrenChanged))
      component.Call(&Component::ChildrenChanged, "ChildrenChanged");
  }
}

void Object::SetParent(Object* parent, Keep placement) {
  // A parent inside this object would close a loop and cut both off from the roots.
  if (parent == _parent || _isDoomed || (parent && (parent->_isDoomed || parent->IsInside(*this)))) return;
  // Read while the old parent still counts, for PutBack to restore after the move.
  base::Vec3 position = _transform.Position(), scale = _transform.Scale();
  float angle = _transform.Angle();
  // A reference, not a pointer: it empties if a callback destroys the old parent.
  Ref<Object> before = _parent;
  Detach();
  Attach(parent);
  _transform.MarkMoved();
  _transform.Place();
  if (placement == Keep::World) _transform.PutBack(position, angle, scale);
  if (before) before->ChildrenChanged();
  if (_parent) _parent->ChildrenChanged();
  RefreshActive();
}

bool Object::IsInside(const Object& other) const {
  for (const Object* at = this; at; at = at->_parent)
    if (at == &other) return true;
  return false;
}

void Object::SetSiblingIndex(std::size_t index) {
  if (_isDoomed) return;
  auto& siblings = Siblings();
  // Clamped to the last place, which is how MoveLast works. The index is the final one: A in A, B,
  // C moved to 2 leaves B, C, then goes in behind them.
  index = std::min(index, siblings.size() - 1);
  if (index == _index) return;
  Object* parent = _parent;
  Detach();
  Attach(parent, index);
  if (parent) parent->ChildrenChanged();
}

void Object::MoveAfter(const Object& sibling) {
  if (sibling._parent != _parent || &sibling == this) return;
  // Taking this object out shifts later siblings down: from 1 to behind the sibling at 3 the
  // target is 3, from 3 to behind the one at 1 it is 2.
  SetSiblingIndex(sibling._index + (sibling._index < _index ? 1 : 0));
}

void Object::ClearChildren(std::size_t keep) {
  // From the back, so that removing one leaves the indexes of those before it alone.
  for (std::size_t i = _children.size(); i-- > keep;)  // callbacks may take more of them away
    if (i < _children.size()) Destroy(_children[i]);
}

std::string_view Object::Scene() const { return _parent ? _parent->Scene() : _scene.Text(); }

void Object::SurviveScenes() {
  // First to the root, since Scene() asks only the root for its name.
  SetParent(nullptr, Keep::World);
  _scene = {};
}

// --- finds ---

Object* Object::Find(std::string_view path) const {
  std::string_view name = path.substr(0, path.find('/'));
  std::size_t hash = Hash(name);
  for (Object* child : _children) {
    if (child->_nameHash != hash || child->_name != name) continue;
    // No slash was left if the sizes match. Only the first child of that name is followed: a
    // second A is not tried when the first lacks the B of "A/B".
    return name.size() == path.size() ? child : child->Find(path.substr(name.size() + 1));
  }
  return nullptr;
}

Object* Object::FindDeep(std::string_view name) {
  if (_name == name) return this;
  for (Object* child : _children)
    if (Object* found = child->FindDeep(name)) return found;
  return nullptr;
}

Object* Object::FindDeepPrefix(std::string_view prefix) {
  if (_name.starts_with(prefix)) return this;
  for (Object* child : _children)
    if (Object* found = child->FindDeepPrefix(prefix)) return found;
  return nullptr;
}

bool Precedes(const Object& a, const Object& b) {
  const Object *left = &a, *right = &b;
  int leftDepth = Depth(left), rightDepth = Depth(right);
  bool leftIsShallow = leftDepth < rightDepth;
  for (; leftDepth > rightDepth; --leftDepth) left = left->Parent();
  for (; rightDepth > leftDepth; --rightDepth) right = right->Parent();
  // Once level, they meet only if one holds the other or both are the same; the shallower comes
  // first, and an object does not precede itself.
  if (left == right) return leftIsShallow;
  // Climbs to the two ancestors that are siblings, whose order decides. Roots share the null
  // parent, so the climb ends there at the latest.
  while (left->Parent() != right->Parent()) {
    left = left->Parent();
    right = right->Parent();
  }
  return left->SiblingIndex() < right->SiblingIndex();
}

bool Precedes(const Component& a, const Component& b) {
  if (&a.object() != &b.object()) return Precedes(a.object(), b.object());
  // On one object, whichever is met first in its list precedes the other.
  for (const auto& component : a.object().Components())
    if (component.get() == &a || component.get() == &b) return component.get() == &a && &a != &b;
  return false;
}

}  // namespace engine
