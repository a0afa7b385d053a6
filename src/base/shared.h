#pragma once
// A value that copies share until one of them writes to it. It may be absent.
//
//   if (state.Map && state.Map->IsWalkable(tile)) state.Map.Edit().SetTile(tile, 0);

#include <atomic>
#include <memory>

#include "base/descriptor.h"

namespace base {

template <class T>
class Shared {
 public:
  using element_type = const T;

  Shared() = default;
  Shared(std::nullptr_t) {}
  Shared(T value) : _value(std::make_shared<T>(std::move(value))) {}
  Shared(const Shared&) = default;
  Shared(Shared&&) = default;
  Shared& operator=(const Shared& other) {
    if (_value != other._value) _value = other._value;  // spares the counter that all threads share
    return *this;
  }
  Shared& operator=(Shared&&) = default;

  explicit operator bool() const { return _value != nullptr; }
  const T* get() const { return _value.get(); }
  const T& operator*() const { return *_value; }
  const T* operator->() const { return _value.get(); }
  void reset() { _value.reset(); }

  // This copy's own value, made if there is none. Good until the next copy is taken.
  T& Edit() {
    if (!_value) _value = std::make_shared<T>();
    else if (_value.use_count() > 1) _value = std::make_shared<T>(*_value);
    else std::atomic_thread_fence(std::memory_order_acquire);  // the last other holder may have been on another thread
    return *_value;
  }

 private:
  std::shared_ptr<T> _value;
};

template <class T>
struct Describe<Shared<T>> {
  using Value = Shared<T>;
  static std::size_t Size(const void* value) { return detail::As<Value>(value) ? 1 : 0; }
  static void Clear(void* value) { detail::As<Value>(value).reset(); }
  static void* At(void* value, std::size_t) { return const_cast<T*>(detail::As<Value>(value).get()); }
  static void* Append(void* value) { return &(detail::As<Value>(value) = T()).Edit(); }
  static constexpr ContainerOps ops{.size = &Size, .clear = &Clear, .at = &At, .append = &Append};
  static constexpr Type Make() {
    return {.kind = Kind::Pointer,
            .name = "shared",
            .size = sizeof(Value),
            .assign = &detail::Assign<Value>,
            .equal = nullptr,
            .element = &typeOf<T>,
            .container = &ops};
  }
};

}  // namespace base
