#pragma once
// What an authored control does: a named operation, looked up when it is called.

#include "engine/objects/object.h"

namespace engine {

// In templates "Close" is the operation of the nearest component above the control that has one of this name,
// "shop.Open" the one on the part "shop".
struct Action {
  Ref<Object> target;
  std::string operation;
  FIELDS(Action, (target, MayMiss), operation)

  explicit operator bool() const { return !operation.empty(); }
  void Call(Part control) const;
};

}  // namespace engine
