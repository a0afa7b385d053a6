/*
 * Keeps one screen for the whole process and raises the event after storing a new one, provided
 * something other than worldScale differs.
 */
#include "engine/graphics/screen.h"

#include <utility>

namespace engine {
namespace {

Screen& Stored() {
  static Screen screen;
  return screen;
}

}  // namespace

const Screen& CurrentScreen() { return Stored(); }

void SetScreen(const Screen& screen) {
  Screen before = std::exchange(Stored(), screen);
  before.worldScale = screen.worldScale;  // nothing lies elsewhere for it
  if (!(before == screen)) ScreenChanged().Raise();
}

base::Event<>& ScreenChanged() {
  static auto& event = *new base::Event<>;
  return event;
}

}  // namespace engine
