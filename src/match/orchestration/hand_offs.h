#pragma once
// What a match leaves for the menu. Whoever takes it empties its field.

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

}  // namespace match
