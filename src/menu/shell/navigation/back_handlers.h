#pragma once
// Open windows that want the back key before the pages get it.

#include <functional>
#include <vector>

#include "engine/objects/component.h"

namespace menu {

class BackHandlerList {
 public:
  using Handler = std::function<bool()>;  // true: it took the key

  // One for each owner, gone with it.
  void Add(engine::Component& owner, Handler handler);
  void Remove(const engine::Component& owner);
  bool Ask();  // the newest first

 private:
  struct Entry {
    engine::Ref<engine::Component> owner;
    Handler handler;
  };
  std::vector<Entry> _entries;
};

}  // namespace menu
