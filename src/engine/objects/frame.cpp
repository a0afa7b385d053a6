/*
 * Keeps one ordered list of hooks per step and calls them in turn; a std::exception from one is
 * logged and the next still runs.
 */
#include "engine/objects/frame.h"

#include <algorithm>
#include <exception>
#include <string>

#include "base/log.h"

namespace engine {

void Frame::At(Step step, std::function<void()> run, int order) {
  auto& hooks = _hooks[static_cast<int>(step)];
  // Stopping at the first greater order keeps equals in order of registration: a new 5 among 0, 5,
  // 9 lands before 9.
  auto after = std::ranges::find_if(hooks, [order](const Hook& hook) { return hook.order > order; });
  hooks.insert(after, {order, std::move(run)});
}

void Frame::Run(Step step) {
  if (_isSkipped[static_cast<int>(step)]) return;
  for (const Hook& hook : _hooks[static_cast<int>(step)]) {
    try {
      hook.run();
    } catch (const std::exception& error) {
      base::LogError("Frame step " + std::to_string(static_cast<int>(step)) + ": " + error.what());
    }
  }
}

}  // namespace engine
