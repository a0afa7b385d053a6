#pragma once
// Sorts a list in place, smallest key first, and puts equal entries where every client and server puts them: the place
// decides which of two spells of one rank acts first. Lists of three and long lists don't keep equal entries in order.

#include <algorithm>
#include <bit>
#include <span>

namespace core {

template <class Item, class KeyOf>
class ListSorter {
 public:
  explicit ListSorter(KeyOf keyOf) : _keyOf(keyOf) {}

  void Sort(std::span<Item> items, int splitsLeft) const {
    while (items.size() > 16) {
      if (splitsLeft-- == 0) return SortAsHeap(items);
      std::size_t middle = Split(items);
      Sort(items.subspan(middle + 1), splitsLeft);
      items = items.first(middle);
    }
    items.size() == 3 ? Order(items[0], items[1], items[2]) : Insert(items);
  }

 private:
  bool IsLess(const Item& a, const Item& b) const { return _keyOf(a) < _keyOf(b); }
  void Order(Item& first, Item& second) const {
    if (IsLess(second, first)) std::swap(first, second);
  }
  void Order(Item& first, Item& second, Item& third) const {
    Order(first, second);
    Order(first, third);
    Order(second, third);
  }
  void Insert(std::span<Item> items) const {
    for (std::size_t sorted = 1; sorted < items.size(); ++sorted)
      for (std::size_t i = sorted; i > 0 && IsLess(items[i], items[i - 1]); --i) std::swap(items[i], items[i - 1]);
  }
  // Around the median of the first, middle and last entry; gives its place.
  std::size_t Split(std::span<Item> items) const {
    std::size_t last = items.size() - 1, middle = last / 2;
    Order(items[0], items[middle], items[last]);
    std::swap(items[middle], items[last - 1]);
    const Item pivot = items[last - 1];
    std::size_t left = 0, right = last - 1;
    while (true) {
      while (IsLess(items[++left], pivot)) {}
      while (IsLess(pivot, items[--right])) {}
      if (left >= right) break;
      std::swap(items[left], items[right]);
    }
    std::swap(items[left], items[last - 1]);
    return left;
  }
  void SortAsHeap(std::span<Item> items) const {
    auto isLess = [this](const Item& a, const Item& b) { return IsLess(a, b); };
    std::make_heap(items.begin(), items.end(), isLess);
    std::sort_heap(items.begin(), items.end(), isLess);
  }

  KeyOf _keyOf;
};

template <class Item, class KeyOf>
void ListSort(std::span<Item> items, KeyOf keyOf) {
  ListSorter<Item, KeyOf>(keyOf).Sort(items, 2 * static_cast<int>(std::bit_width(items.size())));
}

}  // namespace core
