/*
 * Compares, copies and looks things up in values known only by their run-time description.
 * Comparison and copying descend through the description, from a record to its fields, and
 * comparison also goes into the elements of containers.
 */
#include "base/descriptor.h"

#include <algorithm>

namespace base {

const Field* Type::FindField(std::string_view fieldName) const {
  for (const Field& field : Fields())
    if (field.name == fieldName) return &field;
  return nullptr;
}

// When names share a value, the one listed first wins.
std::string_view NameOf(const Type& enumeration, int value) {
  for (const EnumValue& known : enumeration.values())
    if (known.value == value) return known.name;
  return {};
}

std::optional<int> ValueOf(const Type& enumeration, std::string_view name) {
  for (const EnumValue& known : enumeration.values())
    if (known.name == name) return known.value;
  return std::nullopt;
}

namespace {

// A polymorphic element names its own type, so the element must exist; containers without `typeOf`
// use the declared one.
const Type& ElementType(const Type& container, const void* element) {
  return container.container->typeOf ? container.container->typeOf(element) : *container.element;
}

bool EqualElements(const Type& type, const void* a, const void* b) {
  const ContainerOps& ops = *type.container;
  std::size_t size = ops.size(a);
  if (size != ops.size(b)) return false;
  for (std::size_t i = 0; i < size; ++i) {
    // Keys are compared position by position, so insertion-ordered maps with the same entries in
    // another order differ.
    if (ops.keyAt && ops.keyAt(a, i) != ops.keyAt(b, i)) return false;
    const void* left = ops.at(const_cast<void*>(a), i);
    const void* right = ops.at(const_cast<void*>(b), i);
    // Two pointers that share one object need no deeper look.
    if (left == right) continue;
    const Type& element = ElementType(type, left);
    // Types are told apart by address, and objects of different types are never compared field by
    // field.
    if (&element != &ElementType(type, right) || !Equal(element, left, right)) return false;
  }
  return true;
}

}  // namespace

bool Equal(const Type& type, const void* a, const void* b) {
  if (type.equal) return type.equal(a, b);
  if (type.container) return EqualElements(type, a, b);
  // Derived fields are skipped because they have no storage of their own. Fields marked NotCopied
  // still count.
  return std::ranges::all_of(type.Fields(), [&](const Field& field) {
    return (field.flags & Derived) || Equal(*field.type, field.In(a), field.In(b));
  });
}

// Skipped fields keep the value that `to` already had.
void CopyFields(const Type& type, void* to, const void* from) {
  for (const Field& field : type.Fields()) {
    if (field.flags & (Derived | NotCopied)) continue;
    if (field.type->assign) {
      field.type->assign(field.In(to), field.In(from));
    } else if (field.type->kind == Kind::Record) {
      // Reached for records that can't be assigned whole. Other kinds without `assign`, such as
      // lists of move-only values, are left untouched.
      CopyFields(*field.type, field.In(to), field.In(from));
    }
  }
}

namespace detail {

std::vector<Field> Join(std::span<const Field> first, std::span<const Field> second) {
  std::vector<Field> all(first.begin(), first.end());
  all.insert(all.end(), second.begin(), second.end());
  return all;
}

}  // namespace detail
}  // namespace base
