#pragma once
// Follows the lobby that the server reports and brings its page up. It has a plain list of players of its own, for
// tower-defence lobbies that search.

#include "menu/shell/scene/menu_status.h"

namespace net {
class LobbyChannel;
}

namespace menu {

class LobbyFollower : public Component {
 public:
  Ref<MenuStatus> status;
  std::string lobbyPageName = "Lobby";
  Ref<Object> lobbyPanel, playerListContainer, playerRow;
  Ref<Text> lobbyTitleText, lobbyPlayerCountText, readyButtonText;
  FIELDS(LobbyFollower, status, lobbyPageName, lobbyPanel, playerListContainer, playerRow, lobbyTitleText,
         lobbyPlayerCountText, readyButtonText)
  OPERATIONS(LobbyFollower, OnReadyClicked, OnSearchPlayersClicked, OnLeaveLobbyClicked)

  void ListenTo(net::LobbyChannel& lobbies);
  void Follow(net::LobbyState lobby);
  void NavigateToLobbyPage();
  bool IsPageOpen() const;

  void OnReadyClicked();
  void OnSearchPlayersClicked();
  void OnLeaveLobbyClicked();

  void Created() override;

 private:
  void OnLobbyStartPending(const std::vector<std::string>& missing);
  void ForgetLobby();
  void OnLobbyDisbanded(const std::string& reason);
  void RefreshPanel();
  void ClearReadyIndicators();

  std::vector<Ref<Object>> _playerEntries;
};

}  // namespace menu
