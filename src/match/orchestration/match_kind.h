#pragma once
// The kinds of match and what each of them has. Panels ask for what they need to know: `game.Kind().hasClock`.

#include "match/common.h"

namespace core {
struct TurnResult;
}

namespace match {

enum class GameMode { Solo, Online, Puzzle, TowerDefense, TDMultiplayer, PuzzleEdit, Trailer, Lesson };
ENUM(GameMode, Solo, Online, Puzzle, TowerDefense, TDMultiplayer, PuzzleEdit, Trailer, Lesson)

struct MatchKind {
  GameMode mode = GameMode::Solo;
  std::string_view goal = {};   // what wins; the first turn of the first such match says it ("hud.goal.duel")
  bool hasClock = true;         // for each turn
  bool hasOpponents = false;    // whose plans are waited for
  bool isTowerDefence = false;  // enemies come in waves
  bool isEndless = false;       // a fallen king decides nothing
  bool hasCompanions = true;    // mascots and boats
  bool hasCeremony = true;      // an opening, and the large end screen
  bool canBeGivenUp = false;
  bool isLostOnLeaving = false;  // without a result
};

const MatchKind& KindOf(GameMode mode);

// What a kind of match does in its own way. It brings its row, which may be one of its own.
class MatchFlow {
 public:
  explicit MatchFlow(const MatchKind& kind) : kind(kind) {}
  const MatchKind& kind;

  virtual void ResolveTurn() = 0;              // the submitted plan, on this device
  virtual void Judge(core::TurnResult&) {}     // of `LocalTurns`: may name a winner before the turn is shown
  virtual int TurnLimit() const { return 0; }  // 0: nobody counts them
  virtual void GiveUp() {}                     // the player did
  virtual void ShowOwnBoard() {}              // of several

 protected:
  ~MatchFlow() = default;
};

}  // namespace match
