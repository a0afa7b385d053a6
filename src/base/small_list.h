/*
 * Stores up to `inside` elements in the object and moves them to one heap array when more are
 * needed. `_room` tells which of the two is in use, and access to the elements goes through
 * `data`, which asks it. Appending passes through `reserve`, the one place that allocates, so
 * pointers and iterators into the list are good only until it grows or is moved.
 */
#pragma once
// A list that holds its first few elements in itself: no allocation for the lengths that are usual.
// For plain values only, so that copying is copying bytes.

#include <algorithm>
#include <cstring>
#include <initializer_list>
#include <memory>
#include <type_traits>

#include "base/descriptor.h"

namespace base {

template <class T, std::uint32_t inside>
class SmallList {
  // Elements are moved with memcpy and dropped without a destructor call, which only such types
  // allow.
  static_assert(std::is_trivially_copyable_v<T> && std::is_trivially_destructible_v<T>);

 public:
  using value_type = T;
  using iterator = T*;
  using const_iterator = const T*;

  SmallList() {}
  SmallList(std::initializer_list<T> items) : SmallList(items.begin(), items.end()) {}
  template <class Iterator>
  SmallList(Iterator from, Iterator to) {
    for (; from != to; ++from) push_back(*from);
  }
  SmallList(const SmallList& other) { *this = other; }
  SmallList(SmallList&& other) noexcept { *this = std::move(other); }
  ~SmallList() {
    if (_room != inside) delete[] _items.outside;
  }

  SmallList& operator=(const SmallList& other) {
    if (this == &other) return *this;
    // Emptied first, so that `reserve` doesn't copy old elements that are about to be overwritten.
    _size = 0;
    reserve(other._size);
    _size = other._size;
    if (_size) std::memcpy(static_cast<void*>(data()), other.data(), _size * sizeof(T));
    return *this;
  }
  SmallList& operator=(SmallList&& other) noexcept {
    if (this == &other) return *this;
    // Elements within the object can't be handed over as a pointer, so they are copied, and
    // `other` keeps its own. There are at most `inside` of them, for which this list has room, so
    // nothing is allocated and noexcept holds.
    if (other._room == inside) return *this = std::as_const(other);
    if (_room != inside) delete[] _items.outside;
    _items.outside = other._items.outside;
    _size = other._size;
    _room = other._room;
    // `other` goes back to its inner room, or both destructors would delete the same array.
    other._size = 0;
    other._room = inside;
    return *this;
  }

  std::size_t size() const { return _size; }
  bool empty() const { return _size == 0; }
  T* data() { return _room == inside ? reinterpret_cast<T*>(_items.within) : _items.outside; }
  const T* data() const { return const_cast<SmallList*>(this)->data(); }
  T* begin() { return data(); }
  T* end() { return data() + _size; }
  const T* begin() const { return data(); }
  const T* end() const { return data() + _size; }
  T& operator[](std::size_t index) { return data()[index]; }
  const T& operator[](std::size_t index) const { return data()[index]; }
  T& front() { return data()[0]; }
  const T& front() const { return data()[0]; }
  T& back() { return data()[_size - 1]; }
  const T& back() const { return data()[_size - 1]; }

  void reserve(std::size_t room) {
    if (room <= _room) return;
    // At least doubled, so that appending one by one rarely allocates. With `inside` 4, the fifth
    // element makes room for 8 and the ninth for 16.
    room = std::max<std::size_t>(room, _room * 2);
    T* wider = new T[room];
    if (_size) std::memcpy(static_cast<void*>(wider), data(), _size * sizeof(T));
    if (_room != inside) delete[] _items.outside;
    _items.outside = wider;
    _room = static_cast<std::uint32_t>(room);
  }
  void push_back(const T& item) {
    T copy = item;  // it may lie in this very list
    reserve(_size + 1);
    data()[_size++] = copy;
  }
  template <class... Args>
  T& emplace_back(Args&&... args) {
    push_back(T{std::forward<Args>(args)...});
    return back();
  }
  // The list must not be empty, or the unsigned size wraps around.
  void pop_back() { --_size; }
  void clear() { _size = 0; }
  T* erase(const T* at) {
    // Turns the const pointer into one that can be written through. It must point at an element,
    // not at the end. The result points at the element that followed, or at the new end.
    T* place = begin() + (at - begin());
    std::copy(place + 1, end(), place);
    --_size;
    return place;
  }
  // Gives the number of removed elements; the others keep their order.
  template <class Test>
  std::size_t EraseIf(Test test) {
    T* kept = std::remove_if(begin(), end(), test);
    std::size_t removed = static_cast<std::size_t>(end() - kept);
    _size -= static_cast<std::uint32_t>(removed);
    return removed;
  }

  friend bool operator==(const SmallList& a, const SmallList& b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end());
  }

 private:
  union Items {
    alignas(T) std::byte within[inside * sizeof(T)];
    T* outside;
  } _items;
  std::uint32_t _size = 0;
  // Equal to `inside` exactly while the elements lie in `within`. `reserve` keeps this true, since
  // an outside array is larger than the room before it.
  std::uint32_t _room = inside;
};

template <class T, std::uint32_t inside>
struct Describe<SmallList<T, inside>> : detail::SequenceOf<SmallList<T, inside>> {};

}  // namespace base
