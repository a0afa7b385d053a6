#pragma once
// What the windows of the moderation share.

#include "base/log.h"
#include "engine/assets/template.h"
#include "features/common.h"

namespace features {

// A window that runs beside its view, which `Init` finds. None where the template is missing.
template <class Window>
Window* SpawnDialog() {
  auto layout = engine::LoadForDevice<engine::Template>(Window::ResourcePath);
  if (layout) return &engine::Spawn(layout)->template Add<Window>();
  base::LogError("[Moderation] Prefab introuvable : " + std::string(Window::ResourcePath));
  return nullptr;
}

// The wait for the server's answer, in real time.
class ReplyWait {
 public:
  void Begin(double seconds) { _until = engine::Time().realTime + seconds; }
  bool IsWaiting() const { return _until.has_value(); }
  bool End() { return std::exchange(_until, std::nullopt).has_value(); }  // false for an answer that comes too late
  bool TakeTimeout() { return _until && engine::Time().realTime > *_until && End(); }

 private:
  std::optional<double> _until;
};

constexpr float notReadyAlpha = 0.6f;  // of a button that may be pressed, though in vain

}  // namespace features
