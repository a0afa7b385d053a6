#pragma once
// The parts of a match's screen that steps know by key, and which of them they keep hidden.

#include <map>
#include <set>
#include <span>

#include "features/common.h"

namespace features {

// A part of the screen that steps call by a key. The parts belong to other templates, so they are given by their names:
// "InGame/Fin Tour" is the first "Fin Tour" at any depth inside the first "InGame".
struct UITargetEntry {
  std::string key;
  std::string target;  // where the hole goes
  std::string button;  // whose clicks count
  std::string hoverProxy;  // where the pointer counts
  std::string toggleObject;  // that steps hide; none: the target
  FIELDS(UITargetEntry, key, target, button, hoverProxy, toggleObject)
};

Object* FindByNames(std::string_view names);  // in the world that runs, inactive ones included
Object* FindByNames(Object& root, std::string_view names);

template <class T>
T* ComponentOn(Part part) {
  return part ? part->Get<T>() : nullptr;
}

class StepRegistry {
 public:
  void Build(std::span<const UITargetEntry> entries);
  Object* ResolveUITarget(const std::string& key);
  Object* ResolveKeyObject(const std::string& key);

  void Capture(std::span<const std::string> managedKeys);  // as they are now, they will come back
  void Hide(std::span<const std::string> keys);  // in place of those before; none changes nothing
  void KeepHidden();  // against panels that show themselves
  void RestoreAll();

 private:
  struct Known {
    UITargetEntry entry;
    Ref<Object> target, toggled;
  };

  Known* Find(const std::string& key);
  void Restore(const std::string& key);

  std::map<std::string, Known> _known;
  std::map<std::string, bool> _initialActiveState;
  std::set<std::string> _hidden;
};

}  // namespace features
