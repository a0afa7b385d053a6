#pragma once
// A part of the screen that steps call by a key. The parts belong to other templates, so they are given by their names:
// "InGame/Fin Tour" is the first "Fin Tour" at any depth inside the first "InGame".

#include "features/common.h"

namespace features {

struct UITargetEntry {
  std::string key;
  std::string target;        // where the hole goes
  std::string button;        // whose clicks count
  std::string hoverProxy;    // where the pointer counts
  std::string toggleObject;  // that steps hide; none: the target
  FIELDS(UITargetEntry, key, target, button, hoverProxy, toggleObject)
};

Object* FindByNames(std::string_view names);  // in the world that runs, inactive ones included
Object* FindByNames(Object& root, std::string_view names);

template <class T>
T* ComponentOn(Part part) {
  return part ? part->Get<T>() : nullptr;
}

}  // namespace features
