#include "engine/graphics/screen.h"

namespace engine {
namespace {

Screen& Stored() {
  static Screen screen;
  return screen;
}

}  // namespace

const Screen& CurrentScreen() { return Stored(); }

void SetScreen(const Screen& screen) {
  if (Stored() == screen) return;
  Stored() = screen;
  ScreenChanged().Raise();
}

base::Event<>& ScreenChanged() {
  static auto& event = *new base::Event<>;
  return event;
}

}  // namespace engine
