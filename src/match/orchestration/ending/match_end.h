#pragma once
// The end of a match: by its last turn, by the server's word, or because somebody gave up.

#include "match/orchestration/match_session.h"

namespace match {

class TurnPlayback;

class MatchEnd {
 public:
  MatchEnd(MatchSession& match, TurnPlayback& playback) : _match(match), _playback(playback) {}

  void Forget() { _ending = {}; }  // a match that was played may be watched afterwards
  void OnGameOver(Name winnerId);
  void OnOnlineGameEnd(Name winnerId, Name forfeiterId);
  void OnEndBeforeBoard(Name winnerId, Name forfeiterId);
  bool EndedBeforeBoard() const { return Now().isBeforeBoard; }
  bool CanForfeit() const;
  void RequestForfeit();
  int TurnOnShow() const;  // from 1; once a match has ended, its last one
  Name ForfeiterId() const { return Now().forfeiterId; }
  std::function<void()> onStreamEnded;  // of a match that is watched

 private:
  // How far the end of a match has come.
  struct Ending {
    Name gameId;
    bool isBeforeBoard = false;  // it was over before anything of it was shown
    bool isAskedFor = false;     // the player gives up, which can be done once
    bool isForfeit = false;      // somebody has: a king falls once the turn on the board is played
    bool isOver = false;
    Name forfeiterId;  // none where that turn has decided the match
  };
  const Ending& Now() const;  // of the match on the board
  Ending& Now();

  Sequence InvokeGameOverAfterResolution(Name winnerId);
  Sequence PlayForfeitThenGameOver(Name winnerId, Name forfeiterId);
  Sequence PlayLocalForfeit();
  Sequence ForfeitFallbackToMenu(Name gameId);
  Sequence PlayKingDeathResolution(Name playerId);
  Name OpponentIdForDefeatScreen() const;
  bool IsDecided() const;

  MatchSession& _match;
  TurnPlayback& _playback;
  Ending _ending;  // the last one that was heard of
};

}  // namespace match
