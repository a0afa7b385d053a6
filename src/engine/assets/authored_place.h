#pragma once

#include "engine/objects/component.h"

namespace engine {

// The line of a template that an object comes from, for a tool that tells what is wrong with it.
struct AuthoredPlace : Component {
  static inline bool isNoted = false;  // set before templates are read
  std::string file;
  int line = 0;
  FIELDS(AuthoredPlace, file, line)
};

}  // namespace engine
