#pragma once
// The lobby page as the place where the two players of a tournament's match get ready.

#include "match/tournament/tournament_client.h"
#include "menu/lobby/lobby_page_view.h"

namespace menu {

class TournamentLobbyMode {
 public:
  bool IsOn() const { return static_cast<bool>(_view); }
  void Enter(LobbyPageView& view);
  void Leave(bool sendLeave);
  void Show();
  void ToggleReady();
  void Frame();

 private:
  using Lobby = match::TournamentClient::Lobby;
  Lobby Current() const;
  void OnLobbyState(const net::TournamentLobbyInfo& lobby);
  void ShowOpponent(LobbySlotUI& slot, const net::TournamentLobbyPlayerInfo& opponent);
  void ShowHeader(const net::TournamentLobbyInfo& lobby);
  void ShowPlayButton();
  bool IsReady(const net::TournamentLobbyInfo& lobby) const;
  void Send(const char* op) const;

  Ref<LobbyPageView> _view;
  std::optional<bool> _wishedReady;  // until the server's next word
  double _nextTick = 0, _nextPing = 0, _nextInfo = 0;
};

}  // namespace menu
