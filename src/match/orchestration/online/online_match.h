#pragma once
// Matches on the server: how they come onto the board, and back there after a restart of the client.

#include "match/orchestration/hand_offs.h"
#include "match/orchestration/history/history_lines.h"
#include "match/orchestration/match_session.h"

namespace net {
class NetworkManager;
struct Participants;
struct GameResume;
}  // namespace net

namespace match {

class MatchClock;
class MatchEnd;
class Spectating;
class TurnPlayback;
class VersusFlow;

// What the server knows of the player's turn in progress.
struct ResumeSnapshot {
  std::optional<core::PlayerActions> MyActions;  // in the server's frame
  bool MyReady = false;
  std::int64_t TurnDeadlineUtc = 0;
};

class OnlineMatch {
 public:
  static constexpr double DraftShowcaseSeconds = 5;
  using State = base::Shared<GameState>;
  struct Parts {
    MatchClock& clock;
    TurnPlayback& playback;
    Spectating& spectating;
    VersusFlow& versus;
    MatchEnd& ending;
  };
  OnlineMatch(MatchSession& match, Parts parts) : _match(match), _parts(parts) {}

  void ListenTo(net::NetworkManager& network);
  void SetOnlineMode();
  void ConnectToServer(const std::string& idToken);  // these two only in that mode
  void JoinMatchmaking();
  void InitGameFromPending();  // once its scene is there
  void DropPending();
  void HoldForScene(const GameState& state);  // seen from the local player's seat
  bool HasPending() const { return static_cast<bool>(_pendingState); }

  void OnOnlineGameStart(const std::string& gameId, const State& state);
  void OnOnlineTDMultiGameStart(const base::Shared<core::MultiboardGameState>& boards, const State& main);
  void ResumeOnlineGame(const net::GameResume& match);
  void OnOnlineTurnResult(const core::TurnResult& result);
  void OnOnlineGameEnd(Name winnerId, Name forfeiterId);
  void OnOnlineSpectateStart(const std::string& gameId, const State& state, Name slot0PlayerId);
  void OnDraftComplete(const State& state);
  void OnDraftForfeit(const std::string& forfeitPlayerId);
  void TakeParticipants(const net::Participants& participants);

 private:
  net::NetworkManager* NetworkIfOnline() const;
  void LeaveFor(Name gameId);
  void Adopt(const GameState& state);
  void AdoptVersus(base::Shared<core::MultiboardGameState> boards, const State& main);
  void Watch(const State& state, Name slot0PlayerId, std::string_view logLine);  // of game, seat and pawns
  void SelectMap(GameState& state);
  void Resume(const std::string& gameId, const State& state, ResumeSnapshot snapshot);
  void HandDraftToMenu(const std::string& gameId, const State& state, bool isResume);
  void TellTakenBack(const std::string& reason) const;
  void TellUnheard(ResumeSnapshot& snapshot) const;
  bool GoesOnWith(const core::MultiboardGameState& boards) const;
  void ApplyResumeSnapshot(ResumeSnapshot snapshot);
  Sequence RaiseResumedOpponentState();
  Sequence LoadAfterShowcase();
  Sequence WatchAfterShowcase(State state);
  void TakeParticipants();

  MatchSession& _match;
  const Parts _parts;
  State _pendingState;
  std::optional<ResumeSnapshot> _pendingResume;
  std::vector<TurnHistoryEntry> _shownTurns;  // before a break: these only the device knows
  std::vector<core::TurnResult> _earlyResults;  // these came before the scene
  struct End {
    Name winnerId, forfeiterId;
  };
  std::optional<End> _earlyEnd;
};

bool IsInDraft(const GameState& state);
void LoadGameScene();  // with its music

}  // namespace match
