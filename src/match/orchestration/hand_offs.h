#pragma once
// How menus and messages of the server hand a match over to the scene "Game": they fill these, then load it. Whoever
// takes a match empties its fields.

#include "base/shared.h"
#include "match/common.h"

namespace match {

// What the orchestrator runs. The last two only say how the scene begins; such matches run as `Solo`.
enum class GameMode { Solo, Online, Puzzle, TowerDefense, TDMultiplayer, PuzzleEdit, Trailer, Lesson };
ENUM(GameMode, Solo, Online, Puzzle, TowerDefense, TDMultiplayer, PuzzleEdit, Trailer, Lesson)

struct HandOffs {
  static inline std::optional<GameMode> PendingBootMode;  // none: a solo match, unless one below waits

  // The other way: a match whose draft the main menu goes on with.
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
