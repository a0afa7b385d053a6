#pragma once
// A match on this device, against as many computer players as its mode needs.

#include "match/orchestration/match_session.h"

namespace core {
class OpponentKnowledge;
}

namespace match {

class SoloMatch {
 public:
  using Team = std::vector<Pawn>;
  SoloMatch(MatchSession& match, core::OpponentKnowledge& knowledge) : _match(match), _knowledge(knowledge) {}

  // One team for each player, the local one first; kings go to the kings' tiles.
  void StartNewGame(std::vector<Team> teams, core::GameMode mode = core::GameMode::Duel);
  void RestartGame();  // until the next start there is no match

  int boardWidth = 10, boardHeight = 10;  // without a map

 private:
  GameState MakeState(std::size_t playerCount, core::GameMode mode) const;
  MatchSession& _match;
  core::OpponentKnowledge& _knowledge;
};

}  // namespace match
