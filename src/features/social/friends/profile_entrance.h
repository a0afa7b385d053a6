#pragma once
// The way from the friends window to a player's profile. The profile page sets `Current` in its `Register…`; without
// one the window offers no profiles.

#include <functional>
#include <string>

#include "base/ref.h"

namespace menu {
struct ExternalSurface;
}

namespace features {

struct ProfileEntrance {
  struct WayBack {
    std::function<std::string()> label;
    std::function<void()> reopen, hide;
  };
  virtual ~ProfileEntrance() = default;
  virtual bool IsAvailable() const = 0;
  // Both on its first tab. The surface stands for the caller's window and is passed through on the way back; none
  // where the profile can't be opened so.
  virtual base::Ref<menu::ExternalSurface> OpenFrom(const std::string& userId, WayBack wayBack) = 0;
  virtual bool Open(const std::string& userId) = 0;

  static inline ProfileEntrance* Current = nullptr;
  static ProfileEntrance* Available() { return Current && Current->IsAvailable() ? Current : nullptr; }
};

}  // namespace features
