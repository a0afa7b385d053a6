/*
 * Shows the added windows through one Desk that exists only while at least one of them is open.
 * Describe runs in the Meshes step and makes, replaces or drops the Desk; Draw follows in the Draw
 * step.
 */
#include "engine/app/inspector/developer_windows.h"

#include <imgui.h>

#include <algorithm>

#include "engine/app/inspector/desk.h"
#include "engine/graphics/counters.h"
#include "engine/objects/world.h"

namespace engine {

DeveloperWindows::DeveloperWindows(World& world) : _world(world) {
  world.frame().At(
      Step::Meshes, [this] { Describe(); }, overEverything);
  world.frame().At(
      Step::Draw, [this] { Draw(); }, overEverything);
}
DeveloperWindows::~DeveloperWindows() = default;

void DeveloperWindows::Describe() {
  if (std::ranges::any_of(_windows, [](const Window& window) { return window.isOpen(); })) {
    if (_desk && !_desk->FitsScreen()) _desk.reset();  // before the next one: there is one at a time
    if (!_desk) _desk = std::make_unique<Desk>();
    _desk->Begin(_world.clock().realDelta);
    for (const Window& window : _windows)
      if (window.isOpen()) window.describe();
    _desk->End();
  } else {
    _desk.reset();
  }
  // Comes after the Desk may have been dropped, so closing the last window also ends typing.
  // SetTyping is called only on a change.
  bool isTyping = _desk && ImGui::GetIO().WantTextInput;
  if (std::exchange(_isTyping, isTyping) != isTyping) SetTyping(isTyping);
}

// The counters are those of the game alone.
void DeveloperWindows::Draw() {
  if (!_desk) return;
  Counters counted = Count();
  _desk->Draw();
  Count() = counted;
}

}  // namespace engine
