/*
 * Finds an object by a path of names, below one root or in the whole current world, where the
 * first root with a full match wins.
 */
#include "features/tutorials/ui_target_entry.h"

#include "base/text.h"
#include "engine/objects/world.h"

namespace features {

Object* FindByNames(std::string_view names) {
  if (names.empty()) return nullptr;
  for (Object* root : engine::World::Current().Roots())
    if (Object* found = FindByNames(*root, names)) return found;
  return nullptr;
}

Object* FindByNames(Object& root, std::string_view names) {
  Object* found = &root;
  // Takes the first match for each name and never goes back to try another, so a miss further down
  // gives null.
  for (std::string_view name : base::Split(names, "/"))
    if (found) found = found->FindDeep(name);
  return found;
}

}  // namespace features
