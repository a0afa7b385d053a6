#pragma once
// Described references: Ref fields to objects, components and assets. In templates a part's id or an asset's path
// stands in their place.

#include <typeinfo>

#include "base/descriptor.h"
#include "base/ref.h"

namespace engine {

class Asset;
class Component;
class Object;

// A flag of reference fields, for the linter: many uses of the type do without this part.
inline constexpr std::uint32_t MayMiss = 1 << 16;

struct RefType {
  enum Target { ToObject, ToComponent, ToAsset };
  Target target;
  const std::type_info* type;
  std::uint64_t (*find)(const Object&);  // components: the id of the one on this object, 0 for none
  std::uint64_t (*id)(const void* ref);
  void (*set)(void* ref, std::uint64_t id);
};

// None for a type that is no reference.
const RefType* AsRefType(const base::Type& type);

namespace detail {

bool ReadRef(const base::Json& from, const base::Type& type, void* value, std::string& error);
void WriteRef(const base::Type& type, const void* value, base::JsonWriter& to);

template <class T>
constexpr RefType::Target TargetOf() {
  if (std::is_same_v<T, Object>) return RefType::ToObject;
  return std::is_base_of_v<Asset, T> ? RefType::ToAsset : RefType::ToComponent;
}
template <class T>
std::uint64_t FindComponent(const Object& object);  // object.h

template <class T>
inline constexpr RefType refType{
    .target = TargetOf<T>(),
    .type = &typeid(T),
    .find =
        [] {
          if constexpr (TargetOf<T>() == RefType::ToComponent) return &FindComponent<T>;
          else return static_cast<std::uint64_t (*)(const Object&)>(nullptr);
        }(),
    .id = [](const void* ref) { return static_cast<const base::Ref<T>*>(ref)->Id(); },
    .set = [](void* ref, std::uint64_t id) { *static_cast<base::Ref<T>*>(ref) = base::Ref<T>::FromId(id); },
};
template <class T>
inline constexpr base::CustomOps refOps{.read = &ReadRef, .write = &WriteRef, .detail = &refType<T>};

}  // namespace detail
}  // namespace engine

template <class T>
struct base::Describe<base::Ref<T>> {
  static constexpr Type Make() {
    return {.kind = Kind::Custom,
            .name = detail::TypeName<T>(),
            .size = sizeof(Ref<T>),
            .assign = &detail::Assign<Ref<T>>,
            .equal = &detail::Same<Ref<T>>,
            .custom = &engine::detail::refOps<T>};
  }
};
