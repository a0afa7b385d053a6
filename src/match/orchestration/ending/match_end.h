#pragma once
// The end of a match: by its last turn, by the server's word, or because somebody gave up.

#include "match/orchestration/match_session.h"

namespace match {

class TurnPlayback;

class MatchEnd {
 public:
  MatchEnd(MatchSession& match, TurnPlayback& playback) : _match(match), _playback(playback) {}

  void OnGameOver(Name winnerId);
  void OnOnlineGameEnd(Name winnerId, Name forfeiterId);
  bool CanForfeit() const;
  void RequestForfeit();
  std::function<void()> leaveToMenu, onStreamEnded, onTowerGivenUp, showOwnBoard;

 private:
  Sequence InvokeGameOverAfterResolution(Name winnerId);
  Sequence PlayForfeitThenGameOver(Name winnerId, Name forfeiterId);
  Sequence PlayLocalForfeit();
  Sequence ForfeitFallbackToMenu(Name gameId);
  Sequence PlayKingDeathResolution(Name playerId);
  Name OpponentIdForDefeatScreen() const;
  bool IsDecided() const;

  MatchSession& _match;
  TurnPlayback& _playback;
  Name _endedGameId;
  Name _forfeitedGameId;      // asked for once a game
  Name _forfeitEndingGameId;  // whose end is being shown
};

}  // namespace match
