/*
 * Fills the fields of components with the named parts of a template. Bind first settles references
 * that attributes spelled out, then walks the tree and offers each part to the fields around it,
 * and last fills empty fields from components on the same object. The walk keeps a stack of
 * scopes, components and opened records, which it searches from the nearest outwards. Parts that
 * no field wants stay untaken without a complaint.
 */
#include "engine/assets/binder.h"

#include <algorithm>

#include "engine/assets/values.h"

namespace engine {

using base::Kind;

bool HoldsParts(const base::Field& field) { return !(field.flags & base::Derived) && HoldsParts(*field.type); }

bool HoldsParts(const base::Type& type) {
  // Assets come from paths, so only references to objects and components count, also inside lists,
  // arrays and records.
  if (const RefType* reference = AsRefType(type)) return reference->target != RefType::ToAsset;
  if (type.kind == Kind::List || type.kind == Kind::Array) return HoldsParts(*type.element);
  if (type.kind != Kind::Record) return false;
  return std::ranges::any_of(type.Fields(), [](const base::Field& field) { return HoldsParts(field); });
}

void Binder::Bind(Object& root, const std::vector<AttributeWriter::PartReference>& references) {
  // The order matters because Take leaves a field alone that already refers to something:
  // attributes win over names, and names over BindOwn.
  for (const auto& reference : references) BindReference(reference);
  BindTree(root);
  BindOwn(root);
}

// The nearest part of that name: below the component, else below one of its parents.
void Binder::BindReference(const AttributeWriter::PartReference& reference) {
  for (Object* around = &reference.component->object(); around; around = around->Parent()) {
    for (NamedPart& part : _parts) {
      if (part.id != reference.id || !part.object->IsInside(*around)) continue;
      std::size_t taken = 0;
      part.isTaken |= Take(*reference.type, reference.value, taken, part);
      return;
    }
  }
  _complain(reference.component->object(), "there is no part \"" + reference.id + "\"");
}

void Binder::BindTree(Object& object) {
  std::size_t outer = _scopes.size();
  // Offered before the object's own components are on the stack, so an outer field gets the part
  // first. The own ones are asked only if it is still free.
  for (NamedPart& part : _parts)
    if (part.object == &object) Offer(part);
  for (const auto& component : object.Components()) _scopes.push_back({component->type().record, component.get(), {}});
  for (NamedPart& part : _parts)  // a window may name itself
    if (part.object == &object && !part.isTaken) Offer(part);
  for (Object* child : object.Children()) BindTree(*child);
  // Drops this object's components and also the records that its parts opened, which only its
  // descendants may fill.
  _scopes.resize(outer);
}

void Binder::Offer(NamedPart& part) {
  for (std::size_t i = _scopes.size(); i-- > 0;) {
    Scope& scope = _scopes[i];
    auto fields = scope.record->Fields();
    scope.taken.resize(fields.size());
    for (std::size_t f = 0; f < fields.size(); ++f) {
      if (AuthoredName(fields[f].name) != part.id || !HoldsParts(fields[f])) continue;
      // The nearest field of that name claims the part even if Take then refuses it; no outer
      // scope is asked.
      part.isTaken = true;
      Take(*fields[f].type, fields[f].In(scope.value), scope.taken[f], part);
      // Pushed only now, since growing the stack may move the scope that `scope` and its counter
      // lie in. Neither is used after this.
      if (_opened) _scopes.push_back(*std::exchange(_opened, std::nullopt));
      return;
    }
  }
}

bool Binder::Take(const base::Type& type, void* value, std::size_t& taken, NamedPart& part) {
  if (const RefType* reference = AsRefType(type)) {
    if (taken++) _complain(*part.object, "there is another part \"" + part.id + "\" already");
    if (reference->id(value)) return true;  // an attribute said which
    reference->set(value, reference->find ? reference->find(*part.object) : part.object->TrackedId());
    if (!reference->id(value)) _complain(*part.object, "the part \"" + part.id + "\" is no " + std::string(type.name));
    return true;
  }
  if (type.kind == Kind::Record) {
    // Offer puts the record on the stack, so parts below this one can fill its fields. It isn't
    // counted: a second part of that name opens the same record again.
    _opened = Scope{&type, value, {}};
    return true;
  }
  // Each part gets an entry of its own, hence the fresh counter `none`. A list grows by one; in an
  // array of 3 the fourth part has entry 3 and is refused.
  std::size_t entry = taken++, none = 0;
  if (type.kind == Kind::List) return Take(*type.element, type.container->append(value), none, part);
  if (entry < type.container->size(value)) return Take(*type.element, type.container->at(value, entry), none, part);
  _complain(*part.object, "there are more than " + std::to_string(entry) + " parts \"" + part.id + "\"");
  return false;
}

// Where no part is called "group", a field of that name is the Group beside the component.
void Binder::BindOwn(Object& object) {
  for (const auto& component : object.Components()) {
    for (const base::Field& field : component->type().record->Fields()) {
      const RefType* reference = (field.flags & base::Derived) ? nullptr : AsRefType(*field.type);
      if (!reference || !reference->find || !IsSameWord(AuthoredName(field.name), field.type->name)) continue;
      void* value = field.In(component.get());
      if (!reference->id(value)) reference->set(value, reference->find(object));
    }
  }
  for (Object* child : object.Children()) BindOwn(*child);
}

}  // namespace engine
