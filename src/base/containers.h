#pragma once
// Containers whose order is part of what they say.

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/descriptor.h"

namespace base {

// A map with text keys that keeps the order of insertion. Made for tens of entries: finds walk through them.
template <class T>
class OrderedMap {
 public:
  using Entry = std::pair<std::string, T>;

  std::size_t size() const { return _entries.size(); }
  bool empty() const { return _entries.empty(); }
  void clear() { _entries.clear(); }
  auto begin() { return _entries.begin(); }
  auto end() { return _entries.end(); }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }
  Entry& At(std::size_t index) { return _entries[index]; }
  const Entry& At(std::size_t index) const { return _entries[index]; }

  const T* Find(std::string_view key) const {
    for (const Entry& entry : _entries)
      if (entry.first == key) return &entry.second;
    return nullptr;
  }
  T* Find(std::string_view key) { return const_cast<T*>(std::as_const(*this).Find(key)); }
  T& operator[](std::string_view key) {
    if (T* found = Find(key)) return *found;
    return _entries.emplace_back(std::string(key), T()).second;
  }
  bool Remove(std::string_view key) {
    return std::erase_if(_entries, [&](const Entry& entry) { return entry.first == key; }) > 0;
  }
  friend bool operator==(const OrderedMap&, const OrderedMap&) = default;

 private:
  std::vector<Entry> _entries;
};

template <class T>
struct Describe<OrderedMap<T>> {
  using Map = OrderedMap<T>;
  static std::size_t Size(const void* map) { return detail::As<Map>(map).size(); }
  static void Clear(void* map) { detail::As<Map>(map).clear(); }
  static void* At(void* map, std::size_t index) { return &detail::As<Map>(map).At(index).second; }
  static void* Insert(void* map, std::string_view key) { return &detail::As<Map>(map)[key]; }
  static std::string_view KeyAt(const void* map, std::size_t index) { return detail::As<Map>(map).At(index).first; }
  static constexpr ContainerOps ops{.size = &Size, .clear = &Clear, .at = &At, .insert = &Insert, .keyAt = &KeyAt};
  static constexpr Type Make() {
    return {.kind = Kind::Map, .name = "map", .size = sizeof(Map), .assign = &detail::Assign<Map>, .equal = nullptr,
            .element = &typeOf<T>, .container = &ops};
  }
};

}  // namespace base
