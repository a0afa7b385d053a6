#pragma once
// The whole program in the scene "Game", and a player who does everything there by clicks.

#include "app/running_game.h"
#include "match/input/at_mouse.h"

struct PlayerInMatch : AtMouse<RunningGame> {
  // `Online`: an empty board, until the server brings a match.
  explicit PlayerInMatch(match::GameMode mode = match::GameMode::Online);
  explicit PlayerInMatch(const Start& start);  // one who is still on the way there, and then has to
  void TakeSeat();

  app::OtherPlayer& StartDuel();  // against Bob, who takes the first seat
  void WaitUntilPlanning(int turn);
  bool IsPlanning();
  void Submit() { ClickButton("submitTurnButton"); }
  void GiveUp() { Do("click BtnOpenSettings; wait 0.5; click leaveButton; wait 0.6; click leaveButton"); }
  void PlayToTheEnd();  // as the computer would
  void WaitForEndScreen();

  static const core::GameState& State() { return *Match().CurrentState(); }
  core::GameAction StepOf(std::string_view champion) const;  // one tile ahead

  std::vector<base::Name> winners;  // of each game over
};
