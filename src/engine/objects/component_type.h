#pragma once
// What the engine knows of a type of component: made by itself on first use. Templates find types by name,
// so every type that stands in an authored file is listed once: Register<ToastView, HealthBar>().

#include <memory>
#include <vector>

#include "engine/objects/component.h"

namespace engine {

// What authored controls can call by name: OPERATIONS(ShopView, Open, Close) in the component.
struct Operation {
  std::string_view name;
  void (*run)(Component& component);
};
#define OPERATIONS(Self, ...)                                                                       \
  static std::span<const ::engine::Operation> DescribedOperations() {                               \
    using Described_ = Self;                                                                        \
    static constexpr ::engine::Operation operations[] = {BASE_EACH(ENGINE_OPERATION, __VA_ARGS__)}; \
    return operations;                                                                              \
  }
#define ENGINE_OPERATION(name) \
  ::engine::Operation{#name, [](::engine::Component& self) { static_cast<Described_&>(self).name(); }},

struct ComponentType {
  enum Callback : std::uint16_t { Started = 1, Frame = 2, Late = 4, Resized = 8, ChildrenChanged = 16 };

  std::string_view name;
  const base::Type* record;  // its described fields
  std::unique_ptr<Component> (*make)();
  int order;
  std::uint16_t callbacks;   // those that the type overrides
  int index;                 // dense
  bool needsRectangle;
  std::string_view attribute;
  std::span<const Operation> operations;
  std::span<const std::string_view> lookedUp;

  // Where the part of type T begins inside a component of this type, for each T that was asked for.
  static constexpr std::int32_t unknown = -1, none = -2;
  mutable std::vector<std::int32_t> casts;
  std::int32_t& Cast(int asked) const {
    if (asked >= static_cast<int>(casts.size())) casts.resize(asked + 1, unknown);
    return casts[asked];
  }
};

void Register(const ComponentType& type);
const ComponentType* FindComponentType(std::string_view name);
const ComponentType* FindComponentTypeFor(std::string_view attribute);
std::vector<const ComponentType*> RegisteredComponentTypes();

namespace detail {

int NextComponentIndex();
int NextCastIndex();

template <class T>
constexpr std::uint16_t CallbacksOf() {
  using Inherited = void (Component::*)();
  std::uint16_t callbacks = 0;
  if (!std::is_same_v<decltype(&T::Started), Inherited>) callbacks |= ComponentType::Started;
  if (!std::is_same_v<decltype(&T::Frame), Inherited>) callbacks |= ComponentType::Frame;
  if (!std::is_same_v<decltype(&T::Late), Inherited>) callbacks |= ComponentType::Late;
  if (!std::is_same_v<decltype(&T::Resized), Inherited>) callbacks |= ComponentType::Resized;
  if (!std::is_same_v<decltype(&T::ChildrenChanged), Inherited>) callbacks |= ComponentType::ChildrenChanged;
  return callbacks;
}

}  // namespace detail

template <class T>
const ComponentType& ComponentTypeOf() {
  static const ComponentType type{
      .name = base::typeOf<T>.name,
      .record = &base::typeOf<T>,
      .make = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); },
      .order = T::stepOrder,
      .callbacks = detail::CallbacksOf<T>(),
      .index = detail::NextComponentIndex(),
      .needsRectangle = T::needsRectangle,
      .attribute = T::attribute,
      .operations = T::DescribedOperations(),
      .lookedUp = T::lookedUp,
  };
  return type;
}

template <class... T>
void Register() {
  (Register(ComponentTypeOf<T>()), ...);
}

// The component as a T: its own type, a base, or an interface that it carries beside Component.
template <class T>
T* As(Component* component) {
  if (!component) return nullptr;
  static const int asked = detail::NextCastIndex();
  std::int32_t& offset = component->type().Cast(asked);
  if (offset == ComponentType::unknown) {
    T* found = dynamic_cast<T*>(component);
    offset = found ? static_cast<std::int32_t>(reinterpret_cast<char*>(found) - reinterpret_cast<char*>(component))
                   : ComponentType::none;
  }
  return offset < 0 ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(component) + offset);
}

}  // namespace engine
