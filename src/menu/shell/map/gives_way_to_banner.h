#pragma once

#include "menu/common.h"

namespace menu {

// Fades while the banner of a search lies over it.
struct GivesWayToBanner : Component {
  void Late() override;
};

}  // namespace menu
