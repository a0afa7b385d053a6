/*
 * Appends elements into blocks that stay where they are; only the vector of pointers to them may
 * move. `emplace_back` adds a block when all are full, indexing finds block and place by division,
 * and a `Walker` goes from block to block. Removing elements destroys them but keeps the blocks
 * for later ones, so `_size` alone tells which places hold a living element.
 */
#pragma once
// A list whose elements keep their address while others are appended. Elements lie in blocks of 32, so most
// lists are one allocation, and a list that is assigned to again reuses its memory.

#include <algorithm>
#include <iterator>
#include <memory>
#include <vector>

#include "base/descriptor.h"

namespace base {

template <class T>
class StableList {
  static constexpr std::size_t blockSize = 32;
  // Raw bytes, so an element is constructed only when it is appended and T needs no default
  // constructor.
  struct Block {
    alignas(T) std::byte bytes[blockSize * sizeof(T)];
  };

  // Sees the elements that were there when the walk began; appending during a walk is fine.
  template <class Item>
  class Walker {
   public:
    using iterator_category = std::forward_iterator_tag;
    using value_type = T;
    using difference_type = std::ptrdiff_t;
    using pointer = Item*;
    using reference = Item&;
    Walker() = default;  // the end
    // The size is copied, so don't remove elements during a walk: it would still visit their
    // places.
    explicit Walker(const StableList& list) : _list(&list), _size(list._size) { EnterNextBlock(); }
    Item& operator*() const { return *_at; }
    Item* operator->() const { return _at; }
    Walker& operator++() {
      if (++_at == _blockEnd) EnterNextBlock();
      return *this;
    }
    Walker operator++(int) {
      Walker before = *this;
      ++*this;
      return before;
    }
    // Only the address counts: `_at` is null at the end of a walk and in a default `Walker`, which
    // is how `end` works.
    friend bool operator==(const Walker& a, const Walker& b) { return a._at == b._at; }

   private:
    void EnterNextBlock() {
      std::size_t first = _block * blockSize;
      // With 40 elements the first block is walked from 0 to 32 and the second from 32 to 40. Then
      // `first` is 64, not below 40, and the walk ends.
      _at = first < _size ? reinterpret_cast<Item*>(_list->_blocks[_block++]->bytes) : nullptr;
      if (_at) _blockEnd = _at + std::min(blockSize, _size - first);
    }
    Item* _at = nullptr;
    Item* _blockEnd = nullptr;
    const StableList* _list = nullptr;
    std::size_t _size = 0;
    std::size_t _block = 0;  // the next one
  };

 public:
  using value_type = T;
  using iterator = Walker<T>;
  using const_iterator = Walker<const T>;

  StableList() = default;
  StableList(std::initializer_list<T> items) {
    for (const T& item : items) push_back(item);
  }
  StableList(const StableList& other) { *this = other; }
  StableList(StableList&& other) noexcept { swap(other); }
  // The blocks know nothing of the elements in them, so those must be destroyed first.
  ~StableList() { clear(); }

  StableList& operator=(const StableList& other) {
    if (this == &other) return *this;
    while (_size > other._size) pop_back();
    // Both lists have these elements, so they are assigned in place. Before this the surplus is
    // removed, and after it what is missing is appended, into blocks already there if possible.
    for (std::size_t i = 0; i < _size; ++i) (*this)[i] = other[i];
    while (_size < other._size) push_back(other[_size]);
    return *this;
  }
  StableList& operator=(StableList&& other) noexcept {
    // The old elements of this list live on in `other` until that is cleared, assigned to or
    // destroyed.
    swap(other);
    return *this;
  }
  void swap(StableList& other) noexcept {
    _blocks.swap(other._blocks);
    std::swap(_first, other._first);
    std::swap(_size, other._size);
  }

  std::size_t size() const { return _size; }
  bool empty() const { return _size == 0; }
  T& operator[](std::size_t index) {
    // Spares the division and the way through the vector for the first block. Index 70 takes the
    // other path: block 2, place 6.
    if (index < blockSize) return _first[index];
    return reinterpret_cast<T*>(_blocks[index / blockSize]->bytes)[index % blockSize];
  }
  const T& operator[](std::size_t index) const { return const_cast<StableList&>(*this)[index]; }
  T& front() { return (*this)[0]; }
  T& back() { return (*this)[_size - 1]; }
  const T& front() const { return (*this)[0]; }
  const T& back() const { return (*this)[_size - 1]; }
  iterator begin() { return iterator(*this); }
  iterator end() { return {}; }
  const_iterator begin() const { return const_iterator(*this); }
  const_iterator end() const { return {}; }

  template <class... Args>
  T& emplace_back(Args&&... args) {
    // Blocks outlast their elements, so after a `clear` this stays false until the old ones are
    // full again.
    if (_size == _blocks.size() * blockSize) AddBlock();
    T* place = &(*this)[_size];
    if constexpr (std::is_aggregate_v<T>) ::new (place) T{std::forward<Args>(args)...};
    else ::new (place) T(std::forward<Args>(args)...);
    // Counted only once it is constructed: if the constructor throws, the list is as long as
    // before.
    ++_size;
    return *place;
  }
  // The item may lie in this very list, as appending moves no element.
  void push_back(const T& item) { emplace_back(item); }
  void push_back(T&& item) { emplace_back(std::move(item)); }
  void pop_back() {
    back().~T();
    --_size;
  }
  void clear() {
    while (_size) pop_back();
  }
  // The later elements move up: this is the one operation that moves them.
  void Erase(std::size_t index) {
    // The index must be below the size. Erasing 1 of 4 moves element 2 to 1 and 3 to 2, then
    // destroys the last place.
    for (; index + 1 < _size; ++index) (*this)[index] = std::move((*this)[index + 1]);
    pop_back();
  }

 private:
  void AddBlock() {
    _blocks.push_back(std::make_unique_for_overwrite<Block>());
    _first = reinterpret_cast<T*>(_blocks[0]->bytes);
  }

  std::vector<std::unique_ptr<Block>> _blocks;
  T* _first = nullptr;
  std::size_t _size = 0;
};

template <class T>
struct Describe<StableList<T>> : detail::SequenceOf<StableList<T>> {};

}  // namespace base
