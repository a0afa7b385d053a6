#pragma once
// The search for a match, which goes on in every scene: it keeps the search alive on the server, and asks the player
// when a match is found.

#include "menu/common.h"
#include "menu/lobby/lobby_model.h"
#include "net/wire/lobby_records.h"
#include "ui/widgets/lasting.h"

namespace net {
class NetworkManager;
}

namespace menu {

class MatchmakingOverlay;

class MatchmakingSession : public ui::Lasting<MatchmakingSession> {
 public:
  static constexpr std::string_view ObjectName = "MatchmakingSession";
  static constexpr double TickIntervalSec = 7;
  static constexpr std::string_view OverlayResourcePath = "MatchmakingOverlay";

  static inline bool PendingOpenLobby = false;

  bool IsSearching() const { return _isSearching; }
  bool InAcceptance() const { return _inAcceptance; }
  bool MayEnd() const { return _inAcceptance || _localDeclined; }  // else a lone player's search is only ever lost
  const std::optional<net::MatchAcceptanceState>& Acceptance() const { return _acceptance; }
  const std::string& GameMode() const { return _gameMode; }
  std::string_view GameModeLabel() const { return _gameMode == "TDMultiplayer" ? "TD Multi" : "1v1"; }
  double SearchStartedAt() const { return _searchStartedAt; }  // in real time
  double SearchElapsed() const;
  bool IsBusy() const;
  bool LobbyPageVisible = false;
  MatchSettings lastWish;                    // the page goes with its scene
  std::optional<MatchSettings> lastBotWish;  // none yet: as usual for a player of his level
  base::Event<> OnStateChanged;

  void NotifyIdleMoment() { SetIdleMoment(true); }  // the player may be interrupted, though on the board
  void NotifyBusy() { SetIdleMoment(false); }
  void SendTick();  // a sign of life, which also tells whether a bot is welcome
  void CancelSearch();
  void Respond(bool accept);
  void DeclineFromLobby();
  void ReturnToLobby();

  void Created() override;

 private:
  void EnsureOverlay();
  void OnSceneLoaded();
  void OnLobbyUpdated(const net::LobbyState& lobby);
  void OnMatchFound(const net::MatchAcceptanceState& state);
  void OnMatchCalledOff(bool isSearchOver);
  void OnConnectionLost();
  void EndSearch();
  void EndAcceptance();
  void Changed();

  void SetIdleMoment(bool isIdle);
  Sequence TickLoop();

  Ref<MatchmakingOverlay> _overlay;
  std::optional<net::MatchAcceptanceState> _acceptance;
  std::string _gameMode = "Duel";
  double _searchStartedAt = 0;
  bool _isSearching = false, _inAcceptance = false, _idleMoment = false, _localDeclined = false;
  bool _isAlone = true;
  bool _isCancelled = false;  // until the server has answered
  engine::SequenceHandle _ticks;
};

}  // namespace menu
