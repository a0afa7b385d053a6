#pragma once
// While a new player is shown around, the menu keeps only what is needed: the map, and a reduced top bar.

#include "menu/common.h"

namespace menu {

// Marks what goes away meanwhile: <rect hiddenInOnboarding="yes">.
struct HiddenInOnboarding : Component {};

class MenuOnboardingChrome {
 public:
  static constexpr std::int32_t TopbarOrder = 4800, PopupOrder = 4900;

  static bool Active() { return _active; }
  static void Set(bool on);
  static void Enforce();  // once a frame: against layouts, and for what has come since
  static void RaiseAbove(Part window);

 private:
  struct Saved {
    Ref<Object> object;
    base::Vec3 scale;
  };
  static inline bool _active = false;
  static inline std::vector<Saved> _hidden;
  static inline double _nextSearch = 0;
};

}  // namespace menu
