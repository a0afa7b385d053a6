/*
 * Asks registered handlers in turn, newest first, until one takes the back key.
 */
#include "menu/shell/navigation/back_handlers.h"

namespace menu {

void BackHandlerList::Add(engine::Component& owner, Handler handler) {
  Remove(owner);
  _entries.push_back({owner, std::move(handler)});
}

void BackHandlerList::Remove(const engine::Component& owner) {
  // Also clears out entries whose owner has gone.
  std::erase_if(_entries, [&](const Entry& entry) { return !entry.owner || entry.owner == &owner; });
}

bool BackHandlerList::Ask() {
  const std::vector<Entry> asked(_entries.rbegin(), _entries.rend());  // handlers change the list
  // The owner is checked just before each call, since an earlier handler may have destroyed it.
  return std::ranges::any_of(asked, [](const Entry& entry) { return entry.owner && entry.handler && entry.handler(); });
}

}  // namespace menu
