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
  void OnEndBeforeBoard(Name winnerId, Name forfeiterId);
  bool EndedBeforeBoard() const { return _match.IsCurrentGame(_endedBeforeBoardId); }
  bool CanForfeit() const;
  void RequestForfeit();
  int TurnOnShow() const;  // from 1; once a match has ended, its last one
  Name ForfeiterId() const { return _match.IsCurrentGame(_forfeitEndingGameId) ? _forfeiterId : Name(); }
  std::function<void()> onStreamEnded;  // of a match that is watched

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
  Name _endedGameId, _endedBeforeBoardId;
  Name _forfeitedGameId;      // asked for once a game
  Name _forfeitEndingGameId;  // whose end is being shown
  Name _forfeiterId;          // none where the turn that was still played has decided the match
};

}  // namespace match
