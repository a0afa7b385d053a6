#pragma once
// What happens to the program as a whole.

#include "base/event.h"

namespace engine {

struct ApplicationEvents {
  base::Event<bool> paused;  // true: to the background, false: back
  base::Event<> quitting;
};
ApplicationEvents& Application();

}  // namespace engine
