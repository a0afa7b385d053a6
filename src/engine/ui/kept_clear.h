#pragma once
// Marks what players must keep seeing, so that nothing that floats lies over it: bars, clocks, the goal, headlines; or
// all of a window that nothing may disturb.

#include <vector>

#include "engine/objects/object.h"

namespace engine {

class KeptClear : public Component {
 public:
  static constexpr bool needsRectangle = true;
  static const std::vector<const KeptClear*>& All() { return _all; }

  void Enabled() override { _all.push_back(this); }
  void Disabled() override { std::erase(_all, this); }

 private:
  static inline std::vector<const KeptClear*> _all;
};

}  // namespace engine
