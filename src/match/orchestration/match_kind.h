#pragma once
// The kinds of match and what each of them has: a row in match_kind.cpp. Panels ask for what they need to know
// (`game.Kind().hasClock`), so a new kind is a row, a flow that resolves its turns, and whoever begins it.

#include "match/common.h"

namespace match {

enum class GameMode { Solo, Online, Puzzle, TowerDefense, TDMultiplayer, PuzzleEdit, Trailer, Lesson };
ENUM(GameMode, Solo, Online, Puzzle, TowerDefense, TDMultiplayer, PuzzleEdit, Trailer, Lesson)

struct MatchKind {
  GameMode mode;
  bool hasClock = true;         // for each turn
  bool hasOpponents = false;    // whose plans are waited for
  bool isContest = false;       // the line under the turn tells how to win
  bool isTowerDefence = false;  // enemies come in waves
  bool isStaged = false;        // others arrange the scene: no opening, no mascots, no boats
  bool canBeGivenUp = false;
  bool isLostOnLeaving = false;  // without a result
};

const MatchKind& KindOf(GameMode mode);

// Resolves the submitted plan of a match that runs on this device.
class MatchFlow {
 public:
  virtual void ResolveTurn() = 0;

 protected:
  ~MatchFlow() = default;
};

}  // namespace match
