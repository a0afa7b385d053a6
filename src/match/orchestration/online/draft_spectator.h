#pragma once
// A component of the menu that shows the draft of somebody else's match. The orchestrator finds it in the world.

#include <string>

namespace match {

struct DraftSpectator {
  // Whether it is that game's, and whose side is shown as the own.
  virtual bool TryGetDraftSpectate(const std::string& gameId, std::string& slot0PlayerId) const = 0;

 protected:
  ~DraftSpectator() = default;
};

}  // namespace match
