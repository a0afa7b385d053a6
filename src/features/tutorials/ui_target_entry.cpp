#include "features/tutorials/ui_target_entry.h"

#include "base/text.h"
#include "engine/objects/world.h"

namespace features {

Object* FindByNames(std::string_view names) {
  if (names.empty()) return nullptr;
  for (Object* found : engine::World::Current().Roots()) {
    for (std::string_view name : base::Split(names, "/"))
      if (found) found = found->FindDeep(name);
    if (found) return found;
  }
  return nullptr;
}

}  // namespace features
