#pragma once

#include <vector>

#include "engine/objects/object.h"

namespace match {

// Takes out the entries that the test accepts, with the objects that show them. Whether there were any.
template <class Entry, class Test>
bool DestroyWhere(std::vector<Entry>& entries, Test test) {
  return std::erase_if(entries, [&](const Entry& entry) {
           if (!test(entry)) return false;
           if constexpr (requires { entry.object; }) engine::Destroy(entry.object);
           if constexpr (requires { entry.ghost; }) engine::Destroy(entry.ghost);
           if constexpr (requires { entry.indicator; }) engine::Destroy(entry.indicator);
           return true;
         }) > 0;
}

}  // namespace match
