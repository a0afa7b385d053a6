#pragma once

#include "menu/common.h"

namespace menu {

// Shows the logo for a while, then goes on to the scene that is listed after its own.
struct LogoStudioLoader : Component {
  float delay = 3;
  FIELDS(LogoStudioLoader, delay)

  void Started() override;
};

}  // namespace menu
