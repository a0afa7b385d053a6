#pragma once
// Fades and switches everything below it at once.

#include "engine/objects/object.h"

namespace engine {

struct Group : Component {
  static constexpr std::string_view attribute = "alpha blocksPointer";
  float alpha = 1;              // changes neither layout nor hits
  bool isInteractable = true;   // off: the controls below are disabled
  bool blocksPointer = true;    // off: pointers go through everything below
  bool isAlone = false;         // doesn't care about the groups above
  FIELDS(Group, alpha, isInteractable, blocksPointer, isAlone)
};

void SetAlpha(Ref<Group> group, float alpha);
Group& GroupOf(Object& object);        // added where there is none
bool IsInteractable(Part part);        // as far as the groups on and above it say
void SetPointerTargets(Part part, bool areTargets);  // all graphics on and below it, inactive ones included

}  // namespace engine
