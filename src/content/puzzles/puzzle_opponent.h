#pragma once
// Plays the computer's side of a puzzle: its authored turns, and its own answers to the player's plan in all others.

#include <stop_token>

#include "content/puzzles/puzzle_so.h"
#include "core/ai/opponent_knowledge.h"

namespace content {

class PuzzleOpponent {
 public:
  PuzzleOpponent(const PuzzleSO& puzzle, const core::GameState& start) : _puzzle(puzzle) {
    _knowledge.InitAILastKnownPositions(start);
  }

  // Takes long, so it belongs on a worker. A search that is stopped throws base::JobCancelled.
  core::PlayerActions Plan(const core::GameState& state, const core::PlayerActions& playerPlan, int turn,
                           std::stop_token stop = {}) const;

  // Its steps. A king that knows of the attack gets away; one that is expected to stand still may not.
  core::PlayerActions FirstPlan(const core::GameState& state, const core::PlayerActions& playerPlan, int turn,
                                std::stop_token stop) const;
  bool RetriesBlind(const core::GameState& state, const core::PlayerActions& playerPlan, int turn,
                    const core::PlayerActions& firstPlan) const;
  core::PlayerActions BlindPlan(const core::GameState& state, std::stop_token stop) const;
  void SeeTurn(const core::GameState& after) { _knowledge.UpdateAILastKnownPositions(after, "player2"); }

 private:
  core::PlayerActions Search(const core::GameState& view, const core::PlayerActions& shown, std::stop_token stop) const;

  const PuzzleSO& _puzzle;
  core::OpponentKnowledge _knowledge;
};

}  // namespace content
