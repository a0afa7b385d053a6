/*
 * Lets tests play puzzles as a player does, by clicks on the board and its buttons. Each turn has
 * the same cycle: wait until planning is possible, enter the actions, end the turn. The waits
 * matter, since a turn can't be entered while the one before is still resolving.
 */
#pragma once
// The whole program from the menu on, and a player who solves puzzles by clicks.

#include "app/menu/in_menu.h"
#include "content/catalogues.h"
#include "content/puzzles/puzzle_match.h"
#include "match/input/at_mouse.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "net/account/progress_channel.h"
#include "ui/loc/loc.h"

inline std::string PlainSpaces(std::string_view text) { return base::Replace(text, "\u00A0", " "); }

struct AtPuzzles : AtMouse<InMenu> {
  explicit AtPuzzles(Start start = {}) : AtMouse(start) { step = 0.1; }

  static match::PuzzleFlow& Puzzles() { return Match().puzzles(); }
  static std::string PuzzleId() { return Puzzles().CurrentPuzzle()->puzzleId.String(); }
  template <class T>
  T& The() {
    return *world().Find<T>(engine::Inactive::Include);
  }

  // Tries the words as written, then with the punctuation spacing that the game gives its texts.
  bool Shows(const std::string& words) {
    return InMenu::Shows(words) || InMenu::Shows(ui::LocFormat::KeepPunctuation(words));
  }

  bool IsPlanning() {
    const match::GameManager& game = match::GameManager::Instance();
    return game.actionServer && !game.TurnSubmitted && !game.IsResolving && !Controller().InputBlocked &&
           engine::IsInteractable(Hud().SubmitTurnRect());
  }
  void WaitForBoard() {
    Reach("Game");
    RunUntil([&] { return IsPlanning(); });
  }

  // As its author did. It may still be played out when this returns.
  void Solve() {
    for (const content::PuzzleSolutionTurn& turn : content::Get().FindPuzzle(base::Name(PuzzleId()))->solution) {
      RunUntil([&] { return IsPlanning(); });
      // The plan is made from the current state, so the turn before has to be resolved first.
      core::PlayerActions plan = content::PuzzleMatch::ToPlan(turn, "player1", *Match().CurrentState());
      for (const core::GameAction& action : plan.Actions) Enter(action);
      EndTurn();
    }
  }
  void EndTurn() {
    // Clicks again only if the first click hasn't submitted the turn.
    for (int clicks = 0; clicks < 2 && !Match().TurnSubmitted; ++clicks) ClickButton("submitTurnButton");
    REQUIRE(Match().TurnSubmitted);
  }
  void DoNothingUntil(const std::function<bool()>& isOver) {
    for (; !isOver(); RunUntil([&] { return isOver() || IsPlanning(); })) EndTurn();
  }

  // On another device.
  void HasWon(std::string_view listId, std::initializer_list<int> medals) {
    // Medals go to the list's first puzzles in order; there must not be more of them than puzzles.
    auto puzzle = content::Get().FindPuzzleList(base::Name(listId))->puzzles.begin();
    for (int medal : medals) network().progress.SubmitPuzzleProgress((*puzzle++)->puzzleId.String(), medal);
    standIn.Settle();
  }
};
