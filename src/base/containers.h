/*
 * Entries sit in one vector in the order they came, and a key is turned into an index into that
 * vector. Past a dozen entries, a hash table with open addressing holds positions in the vector,
 * so lookups stop walking it. The map and the set share this base and look a key up before they
 * append, because appending doesn't check for duplicates. The descriptions at the end let run-time
 * algorithms reach the map entry by entry and treat a set of strings as one custom value.
 */
#pragma once
// Maps and sets that keep the order in which entries came, wherever that order shows or decides.
// References to entries hold until the next one is added or removed.

#include <bit>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/descriptor.h"

namespace base {
namespace detail {

// A list whose entries are found by key: a short one is walked, a longer one has a table of places.
template <class Entry, class Key>
class KeyedList {
 public:
  using KeyView = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, const Key&>;

  std::size_t size() const { return _entries.size(); }
  bool empty() const { return _entries.empty(); }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }
  const Entry& At(std::size_t index) const { return _entries[index]; }
  void clear() {
    _entries.clear();
    _places.clear();
  }

  bool Contains(KeyView key) const { return IndexOf(key) != none; }
  // Erasing moves all later entries down by one, so their stored positions go stale and the table
  // is rebuilt.
  bool Remove(KeyView key) {
    std::size_t index = IndexOf(key);
    if (index == none) return false;
    _entries.erase(_entries.begin() + static_cast<std::ptrdiff_t>(index));
    MakePlaces();
    return true;
  }
  template <class Test>
  std::size_t RemoveIf(Test test) {
    // The table is rebuilt once for the whole batch, and left alone when nothing matched.
    std::size_t removed = std::erase_if(_entries, test);
    if (removed) MakePlaces();
    return removed;
  }
  // Order counts: the same entries added in another order compare unequal.
  friend bool operator==(const KeyedList& a, const KeyedList& b) { return a._entries == b._entries; }

 protected:
  static constexpr std::size_t none = SIZE_MAX, walkable = 12;

  std::size_t IndexOf(KeyView key) const {
    // The subtraction is done in size_t, so a free place's 0 wraps to SIZE_MAX, which is `none`. A
    // missing key therefore needs no test of its own.
    if (!_places.empty()) return _places[PlaceOf(key)] - std::size_t{1};  // 0 is a free place
    for (std::size_t i = 0; i < _entries.size(); ++i)
      if (KeyOf(_entries[i]) == key) return i;
    return none;
  }
  // The key must not be in the list yet.
  Entry& Append(Entry entry) {
    _entries.push_back(std::move(entry));
    // Keeps the table at most half full. The 13th entry makes 64 places, which last until the 33rd
    // asks for 128. While the list is short the table is empty, so this branch is taken and
    // MakePlaces returns early.
    if (_entries.size() * 2 > _places.size()) MakePlaces();
    else _places[PlaceOf(KeyOf(_entries.back()))] = static_cast<std::uint32_t>(_entries.size());
    return _entries.back();
  }
  std::vector<Entry> _entries;

 private:
  // A set's entry is its own key; a map's entry is a pair that starts with it.
  static const Key& KeyOf(const Entry& entry) {
    if constexpr (std::is_same_v<Entry, Key>) return entry;
    else return entry.first;
  }
  // Where the key stands in the table, or the free place where it would.
  std::size_t PlaceOf(KeyView key) const {
    // The table must not be empty here. Its size is a power of two, so `& last` replaces a modulo
    // and also wraps the walk from the last place to the first. The walk ends because free places
    // are always left.
    std::size_t last = _places.size() - 1, place = std::hash<std::remove_cvref_t<KeyView>>()(key) & last;
    while (_places[place] && !(KeyOf(_entries[_places[place] - 1]) == key)) place = (place + 1) & last;
    return place;
  }
  void MakePlaces() {
    _places.clear();
    if (_entries.size() <= walkable) return;
    // Thirteen entries ask for 39 places and get 64, the next power of two.
    _places.resize(std::bit_ceil(_entries.size() * 3));
    for (std::uint32_t i = 0; i < _entries.size(); ++i) _places[PlaceOf(KeyOf(_entries[i]))] = i + 1;
  }
  std::vector<std::uint32_t> _places;
};

}  // namespace detail

template <class T, class Key = std::string>
class OrderedMap : public detail::KeyedList<std::pair<Key, T>, Key> {
  using List = detail::KeyedList<std::pair<Key, T>, Key>;
  using List::_entries;

 public:
  using Entry = std::pair<Key, T>;
  using List::At, List::begin, List::end;
  using typename List::KeyView;

  auto begin() { return _entries.begin(); }  // keys stay as they are
  auto end() { return _entries.end(); }
  // The pair's key can be written through this, but a changed key would still be filed in the
  // table under its old hash.
  Entry& At(std::size_t index) { return _entries[index]; }

  const T* Find(KeyView key) const {
    std::size_t index = List::IndexOf(key);
    return index == List::none ? nullptr : &_entries[index].second;
  }
  T* Find(KeyView key) { return const_cast<T*>(std::as_const(*this).Find(key)); }
  // A missing key is added at the end with a value-initialised T, so a plain read through this can
  // grow the map.
  T& operator[](KeyView key) {
    if (T* found = Find(key)) return *found;
    return List::Append({Key(key), T()}).second;
  }
};

template <class Key = std::string>
class OrderedSet : public detail::KeyedList<Key, Key> {
  using List = detail::KeyedList<Key, Key>;

 public:
  using typename List::KeyView;
  OrderedSet() = default;
  // A key listed twice keeps its first position.
  OrderedSet(std::initializer_list<Key> keys) {
    for (const Key& key : keys) Add(key);
  }
  // False when it was already in.
  bool Add(KeyView key) {
    if (List::Contains(key)) return false;
    List::Append(Key(key));
    return true;
  }
};

// The map has no value_type, so the general test would ask only whether it can be assigned. A
// vector of move-only values claims that it can, and the assignment would then fail to compile.
template <class T>
constexpr bool detail::copyable<OrderedMap<T>> = copyable<T>;

template <class T>
struct Describe<OrderedMap<T>> {
  using Map = OrderedMap<T>;
  static std::size_t Size(const void* map) { return detail::As<Map>(map).size(); }
  static void Clear(void* map) { detail::As<Map>(map).clear(); }
  static void* At(void* map, std::size_t index) { return &detail::As<Map>(map).At(index).second; }
  // An existing key gives its present value, not a fresh one.
  static void* Insert(void* map, std::string_view key) { return &detail::As<Map>(map)[key]; }
  static std::string_view KeyAt(const void* map, std::size_t index) { return detail::As<Map>(map).At(index).first; }
  static constexpr ContainerOps ops{.size = &Size, .clear = &Clear, .at = &At, .insert = &Insert, .keyAt = &KeyAt};
  static constexpr Type Make() {
    return {.kind = Kind::Map,
            .name = "map",
            .size = sizeof(Map),
            .assign = detail::AssignOf<Map>(),
            .equal = nullptr,
            .element = &typeOf<T>,
            .container = &ops};
  }
};

// A list in JSON. Entries that come twice count once.
template <>
struct Describe<OrderedSet<std::string>> {
  static const CustomOps ops;
  static constexpr Type Make() {
    using Set = OrderedSet<std::string>;
    // Compared as a whole with ==, so sets with the same members in another order differ.
    return {.kind = Kind::Custom,
            .name = "set",
            .size = sizeof(Set),
            .assign = &detail::Assign<Set>,
            .equal = &detail::Same<Set>,
            .custom = &ops};
  }
};

}  // namespace base
