#pragma once
// The parts of a match's screen that steps know by key, and which of them they keep hidden.

#include <map>
#include <set>
#include <span>

#include "features/tutorials/ui_target_entry.h"

namespace features {

class StepRegistry {
 public:
  void Build(std::span<const UITargetEntry> entries);
  Object* ResolveUITarget(const std::string& key);
  Object* ResolveKeyObject(const std::string& key);

  void Capture(std::span<const std::string> managedKeys);  // as they are now, they will come back
  void Hide(std::span<const std::string> keys);            // in place of those before; none changes nothing
  void KeepHidden();                                       // against panels that show themselves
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
