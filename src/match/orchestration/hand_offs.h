#pragma once
// What a match leaves for the menu. Whoever takes it empties its field.

#include "base/shared.h"
#include "match/common.h"

namespace match {

struct HandOffs {
  // A match whose draft the menu goes on with.
  struct Draft {
    std::string gameId;
    base::Shared<GameState> state;
    bool isResume = false;
    std::optional<std::string> watchedFrom;  // the seat, for a spectator
  };
  static inline std::optional<Draft> PendingDraft;

  static inline std::string PendingReturnLobby;  // "duel", "duel_bot" or "td_multi": the lobby that opens again

  static void ForgetPlayer();
};

}  // namespace match
