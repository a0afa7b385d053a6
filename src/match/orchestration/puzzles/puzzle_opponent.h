#pragma once
// Finds the computer's answer to the player's plan in a puzzle, on another thread. The player may call a long search off.

#include "base/worker.h"
#include "content/puzzles/puzzle_so.h"
#include "match/orchestration/match_session.h"

namespace match {

class OpponentKnowledge;

class PuzzleOpponent {
 public:
  PuzzleOpponent(MatchSession& match, const OpponentKnowledge& knowledge) : _match(match), _knowledge(knowledge) {}

  // Afterwards `plan` holds the answer; none when the search was called off or failed.
  Sequence FindPlan(const content::PuzzleSO* puzzle, int turnCount);
  std::optional<core::PlayerActions> plan;
  void Cancel();

  // Around every search: the clock of a sprint stands still.
  std::function<void()> onSearchBegins, onSearchEnds;

 private:
  Sequence Search(const content::PuzzleSO* puzzle, GameState view, core::PlayerActions shown);
  core::PlayerActions ShownPlan(const content::PuzzleSO& puzzle) const;
  bool SurvivesLastTurn(const content::PuzzleSO& puzzle, int turnCount) const;

  MatchSession& _match;
  const OpponentKnowledge& _knowledge;
  base::Job<core::PlayerActions> _search;
};

}  // namespace match
