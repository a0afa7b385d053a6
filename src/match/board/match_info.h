#pragma once
// What boards, cameras and panels ask about the match that they show. Whoever runs a match answers. These are the
// answers where none runs: in menus, demonstrations and tools.

#include <span>

#include "core/model/action.h"
#include "match/board/ground/position_mirror.h"
#include "match/common.h"

namespace match {

class MatchInfo {
 public:
  virtual const PositionMirror& Mirror() const;
  virtual const GameState* CurrentState() const { return nullptr; }
  virtual Name LocalPlayerId() const { return {}; }
  virtual std::span<const core::GameAction> PendingActions() const { return {}; }  // the local player's plan

  // While a turn is played: the state that it began with, brought up to date by what is shown, and the one it leads to.
  virtual GameState* StateBeforeTurn() const { return nullptr; }
  virtual const GameState* StateAfterTurn() const { return nullptr; }

  virtual bool IsTowerDefenseMode() const { return false; }
  virtual bool IsTDMultiplayerMode() const { return false; }  // a board for each player
  virtual bool IsPuzzleMode() const { return false; }
  virtual bool IsPuzzleSprint() const { return false; }  // it brings maps of its own, one after the other
  virtual bool IsLiveSpectator() const { return false; }
  virtual bool IsReplayingHistory() const { return false; }

  static const MatchInfo& None();
  // At whose side of the board the viewer sits.
  Name ViewerId() const { return LocalPlayerId() ? LocalPlayerId() : Name("player1"); }

 protected:
  ~MatchInfo() = default;
};

}  // namespace match
