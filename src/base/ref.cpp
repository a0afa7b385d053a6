/*
 * Gives each living object an id and turns an id back into its object, or into null once that is
 * gone. The constructor takes a slot from one shared table, `Forget` empties it and raises its
 * generation, and `FindTracked` compares generations, so an old id misses a slot that was reused.
 */
#include "base/ref.h"

#include <vector>

namespace base {
namespace {

// An id is a slot and the number of times the slot was used before.
struct Slot {
  Tracked* target = nullptr;
  std::uint32_t generation = 1;
};
struct Slots {
  // Slot 0 is taken from the start: no object gets index 0, and id 0 can mean none.
  std::vector<Slot> all{1};
  std::vector<std::uint32_t> free;
};
Slots& AllSlots() {
  static Slots& slots = *new Slots;
  return slots;
}

}  // namespace

Tracked::Tracked() {
  Slots& slots = AllSlots();
  std::uint32_t index;
  if (slots.free.empty()) {
    index = static_cast<std::uint32_t>(slots.all.size());
    slots.all.emplace_back();
  } else {
    index = slots.free.back();
    slots.free.pop_back();
  }
  slots.all[index].target = this;
  _id = std::uint64_t{slots.all[index].generation} << 32 | index;
}

void Tracked::Forget() {
  Slots& slots = AllSlots();
  auto index = static_cast<std::uint32_t>(_id);
  Slot& slot = slots.all[index];
  // The destructor calls this again after an early `Forget`, when the slot may already belong to
  // another object.
  if (slot.target != this) return;
  slot.target = nullptr;
  if (++slot.generation != 0) slots.free.push_back(index);  // a worn-out slot retires
}

Tracked* FindTracked(std::uint64_t id) {
  const Slots& slots = AllSlots();
  auto index = static_cast<std::uint32_t>(id);
  if (index >= slots.all.size()) return nullptr;
  const Slot& slot = slots.all[index];
  return slot.generation == id >> 32 ? slot.target : nullptr;
}

}  // namespace base
