#pragma once
// Finds the items of a catalogue by id. Of two with one id the later one counts.

#include <mutex>
#include <unordered_map>

#include "base/name.h"

namespace content {

template <class Item, class Id = base::Name>
class Lookup {
 public:
  Lookup() = default;
  Lookup(const Lookup&) {}  // the items of a copied catalogue lie elsewhere
  Lookup& operator=(const Lookup&) { return Clear(), *this; }

  // Built on first use, from the items or links to items that the catalogue holds then. Nameless ones are left out.
  // Matches that are computed side by side ask at the same time.
  template <class Items>
  const Item* Find(const Id& id, const Items& items, Id Item::*idOf) const {
    std::scoped_lock lock(_mutex);
    if (_byId.empty())
      for (const auto& entry : items)
        if (const Item* item = At(entry); item && IsSet(item->*idOf)) _byId[item->*idOf] = item;
    auto found = _byId.find(id);
    return found == _byId.end() ? nullptr : found->second;
  }
  void Clear() {
    std::scoped_lock lock(_mutex);
    _byId.clear();
  }

 private:
  static bool IsSet(const Id& id) {
    if constexpr (requires { id.Empty(); }) return !id.Empty();
    else return true;
  }
  static const Item* At(const Item& item) { return &item; }
  static const Item* At(const Item* item) { return item; }

  mutable std::mutex _mutex;
  mutable std::unordered_map<Id, const Item*> _byId;
};

}  // namespace content
