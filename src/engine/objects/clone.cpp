/*
 * Copies an object with all below it, into its parent's world or the current one. `Clone` and
 * `CloneAt` let `Copy` build the tree, then set name or position, and only then does `Show` let it
 * appear, so that its components wake with everything in place. A `Cloner` gathers the ids of one
 * copy and serves only once.
 */
#include <algorithm>

#include "engine/objects/world.h"

namespace engine {

// Copies a subtree in two passes: objects and components first, then their fields, so that references between
// them can be turned to the copies.
class Cloner {
 public:
  Object& Copy(const Object& source, World& world, Object* parent) {
    Object& copy = CopyTree(source, world, nullptr);
    copy.Attach(parent);  // not before: the parent may lie inside the source
    copy._transform.Place();
    // What joins a parent that is about to be destroyed shares its fate.
    if (parent && parent->_isDoomed) copy.MarkDoomed();
    // `Redirect` searches by halves, so the pairs have to be in order before the first field is
    // copied.
    std::ranges::sort(_copies);
    for (auto [from, to] : _components) {
      base::CopyFields(*from->type().record, to, from);
      Redirect(*from->type().record, to);
    }
    return copy;
  }
  static Object* Show(Object& copy) {
    copy.Appear();
    return &copy;
  }

 private:
  Object& CopyTree(const Object& source, World& world, Object* parent) {
    auto* copy = new Object(world, source._name);
    copy->_layer = source._layer;
    copy->_isActiveSelf = source._isActiveSelf;
    if (parent) copy->Attach(parent);
    copy->_transform.CopyFrom(source._transform);
    // Objects and components share this one table, as a reference may point to either.
    _copies.emplace_back(source.TrackedId(), copy->TrackedId());
    copy->_components.reserve(source._components.size());
    for (const auto& component : source._components) {
      Component& made = copy->Attach(component->type());
      made._isEnabled = component->_isEnabled;
      _copies.emplace_back(component->TrackedId(), made.TrackedId());
      _components.emplace_back(component.get(), &made);
    }
    copy->_children.reserve(source._children.size());
    for (const Object* child : source._children) CopyTree(*child, world, copy);
    return *copy;
  }

  // Goes through records and containers down to the references. If object 7 was copied as 21, a
  // reference to 7 now names 21; one to an object outside the source isn't in the table and stays.
  void Redirect(const base::Type& type, void* value) {
    if (const RefType* reference = AsRefType(type)) {
      std::uint64_t id = reference->id(value);
      auto copy = std::ranges::lower_bound(_copies, id, {}, &std::pair<std::uint64_t, std::uint64_t>::first);
      if (copy != _copies.end() && copy->first == id) reference->set(value, copy->second);
    } else if (type.kind == base::Kind::Record) {
      for (const base::Field& field : type.Fields())
        if (!(field.flags & (base::Derived | base::NotCopied))) Redirect(*field.type, field.In(value));
    } else if (type.container && type.kind != base::Kind::Pointer) {  // what pointers share is not ours to change
      const base::ContainerOps& ops = *type.container;
      for (std::size_t i = 0; i < ops.size(value); ++i) Redirect(*type.element, ops.at(value, i));
    }
  }

  std::vector<std::pair<std::uint64_t, std::uint64_t>> _copies;  // ids
  std::vector<std::pair<Component*, Component*>> _components;
};

Object* Clone(Part source, Part parent, std::string_view name) {
  if (!source) return nullptr;
  // Without a parent the copy becomes a root of the current world.
  World& world = parent ? parent->world() : World::Current();
  Object& copy = Cloner().Copy(*source.Get(), world, parent.Get());
  if (!name.empty()) copy.Rename(name);
  return Cloner::Show(copy);
}

Object* CloneAt(Part source, base::Vec3 position, float angle) {
  if (!source) return nullptr;
  Object& copy = Cloner().Copy(*source.Get(), World::Current(), nullptr);
  copy.transform().SetPosition(position);
  copy.transform().SetAngle(angle);
  return Cloner::Show(copy);
}

}  // namespace engine
