#pragma once
// What a match leaves for the menu. Whoever takes it empties its field.

#include <string>

#include "base/shared.h"
#include "engine/objects/world.h"
#include "match/common.h"

namespace match {

struct HandOffs {
  explicit HandOffs(engine::World&) {}
  static HandOffs& Get() { return engine::World::Current().System<HandOffs>(); }

  // A match whose draft the menu goes on with.
  struct Draft {
    std::string gameId;
    base::Shared<GameState> state;
    bool isResume = false;
    std::optional<std::string> watchedFrom;  // the seat, for a spectator
  };
  std::optional<Draft> PendingDraft;

  std::string PendingReturnLobby;  // "duel", "duel_bot" or "td_multi": the lobby that opens again
};

// A component of the menu that shows the draft of somebody else's match. The orchestrator finds it in the world.
struct DraftSpectator {
  // Whether it is that game's, and whose side is shown as the own.
  virtual bool TryGetDraftSpectate(const std::string& gameId, std::string& slot0PlayerId) const = 0;

 protected:
  ~DraftSpectator() = default;
};

}  // namespace match
