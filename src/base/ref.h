#pragma once
// Checked references to things that may be gone: objects, components, run-time assets. Main thread only.

#include <cstddef>
#include <cstdint>
#include <type_traits>

namespace base {

// What can be referred to. References read none as soon as `Forget` was called, at the latest on destruction.
class Tracked {
 public:
  Tracked();
  Tracked(const Tracked&) : Tracked() {}
  Tracked& operator=(const Tracked&) { return *this; }
  std::uint64_t TrackedId() const { return _id; }  // never used again

 protected:
  ~Tracked() { Forget(); }
  void Forget();

 private:
  std::uint64_t _id;
};

Tracked* FindTracked(std::uint64_t id);

// A trivially copyable handle. Fields, statics, events, registries and coroutines hold only these beyond a call.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : _id(target ? static_cast<const Tracked*>(target)->TrackedId() : 0) {}
  Ref(T& target) : Ref(&target) {}
  template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<T, U>)
  Ref(Ref<U> other) : _id(other.Id()) {}

  static Ref FromId(std::uint64_t id) {
    Ref ref;
    ref._id = id;
    return ref;
  }

  T* Get() const { return _id ? static_cast<T*>(FindTracked(_id)) : nullptr; }
  T* operator->() const { return Get(); }
  T& operator*() const { return *Get(); }
  explicit operator bool() const { return _id && FindTracked(_id); }
  std::uint64_t Id() const { return _id; }

  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

 private:
  std::uint64_t _id = 0;
};

}  // namespace base
