#pragma once
// Matches whose board and plans somebody else writes: lessons, scenes for trailers, the puzzle editor.

#include "content/maps/map_data.h"
#include "match/orchestration/match_session.h"

namespace match {

class PuzzleFlow;

class StagedMatch {
 public:
  StagedMatch(MatchSession& match, PuzzleFlow& puzzles) : _match(match), _puzzles(puzzles) {}

  void StartLessonMatch(GameState state, const content::MapData* map);  // the map must outlive its time on the board
  void StartTrailerMatch(GameState state, Name controlledPlayerId) {
    Start(GameMode::Trailer, std::move(state), controlledPlayerId);
  }
  // Whose plan is edited from now on. Gives the one before, which may come back later.
  std::optional<core::PlayerActions> SetControlledPlayerForTrailer(Name playerId,
                                                                   std::optional<core::PlayerActions> restore = {});
  void RaiseTurnResolvedForTrailer() { _match.OnTurnResolved.Raise(); }  // every view looks at the state again
  void DebugSwapTeam();  // the next player is the local one, and the board is turned to that side
  void EnterPuzzleEditMode();
  void SwitchOffAI();  // until the match is left
  void Leave();        // what lessons and the studio switched off comes back

 private:
  void Start(GameMode mode, GameState state, Name controlledPlayerId);
  MatchSession& _match;
  PuzzleFlow& _puzzles;
  std::optional<bool> _disableAIBefore;
};

}  // namespace match
