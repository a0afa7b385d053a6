#pragma once
// How menus and messages of the server hand a match over to the scene "Game": they fill these, then load it. Whoever
// takes a match empties its fields.

#include "base/shared.h"
#include "match/common.h"

namespace core {
struct MultiboardGameState;
}

namespace match {

// What the orchestrator runs. The last two only say how the scene begins; such matches run as `Solo`.
enum class GameMode { Solo, Online, Puzzle, TowerDefense, TDMultiplayer, PuzzleEdit, Trailer, Lesson };
ENUM(GameMode, Solo, Online, Puzzle, TowerDefense, TDMultiplayer, PuzzleEdit, Trailer, Lesson)

struct HandOffs {
  using PlayerIds = std::vector<std::string>;

  static inline std::optional<GameMode> PendingBootMode;  // none: a solo match, unless one below waits

  static inline std::string PendingOnlineGameId;
  static inline PlayerIds PendingOnlinePlayerIds;
  static inline base::Shared<GameState> PendingOnlineGameState;
  static inline base::Shared<core::MultiboardGameState> PendingMultiboardState;
  struct End {
    base::Name winnerId, forfeiterId;
  };
  static inline std::optional<End> PendingOnlineEnd;  // of a match that was over before its board stood

  static inline std::string PendingSpectateGameId, PendingSpectateSlot0PlayerId;
  static inline PlayerIds PendingSpectatePlayerIds;
  static inline base::Shared<GameState> PendingSpectateState;

  static inline std::string PendingReplayGameId, PendingReplayViewerId;
  static inline base::Shared<GameState> PendingReplayState;

  // The other way: a match whose draft the main menu goes on with.
  static inline std::string PendingDraftGameId;
  static inline base::Shared<GameState> PendingDraftState;
  static inline bool PendingDraftIsResume = false;
  static bool TryConsumePendingDraftHandoff(std::string& gameId, base::Shared<GameState>& state);
  static bool ConsumePendingDraftIsResume() { return std::exchange(PendingDraftIsResume, false); }

  static inline std::string PendingReturnLobby;  // "duel", "duel_bot" or "td_multi": the lobby that opens again

  static void ClearPendingMatches();  // all but drafts
  static void ForgetPlayer();         // all of them
};

}  // namespace match
