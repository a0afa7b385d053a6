#pragma once
// Inviting somebody to a lobby, with a plain search by name for where there is no invite window.

#include "engine/ui/input_field.h"
#include "menu/shell/scene/menu_status.h"

namespace net {
class LobbyChannel;
class NetworkManager;
}  // namespace net

namespace menu {

// Follows the lobby that the server reports and brings its page up. It has a plain list of players of its own, for
// tower-defence lobbies that search.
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
  void Follow(const net::LobbyState& lobby);
  void NavigateToLobbyPage();

  void OnReadyClicked();
  void OnSearchPlayersClicked();
  void OnLeaveLobbyClicked();

  void Created() override;

 private:
  void OnLobbyStartPending(const std::vector<std::string>& missing);
  void OnLobbyDisbanded(const std::string& reason);
  void RefreshPanel();
  void ClearReadyIndicators();

  std::vector<Ref<Object>> _playerEntries;
};

class OutgoingInvites : public Component {
 public:
  Ref<MenuStatus> status;
  Ref<LobbyFollower> lobbies;
  Ref<Object> friendInvitePanel, sendInviteButton;
  Ref<engine::InputField> searchInput;
  Ref<Text> searchResultText;             // reads no tags
  Ref<engine::Toggle> gameModeToggle;     // checked: tower defence
  FIELDS(OutgoingInvites, status, lobbies, friendInvitePanel, searchInput, searchResultText, sendInviteButton,
         gameModeToggle)
  OPERATIONS(OutgoingInvites, OnSearchClicked, OnSendInviteClicked, OnCancelSearchClicked)

  void ListenTo(net::NetworkManager& network);
  void OpenInviteForLobby(std::optional<Vec2> anchor);
  void CloseInvitePanel();

  void OnFriendInviteClicked() { BeginSearch(false); }
  void OnInviteMoreClicked() { BeginSearch(true); }
  void OnSearchClicked();
  void OnSendInviteClicked();
  void OnCancelSearchClicked();

  void Created() override;

 private:
  void BeginSearch(bool fromLobby);
  void Enter(MenuState state);
  void OnSearchPlayerResult(bool found, const std::string& username, const std::string& userId, bool isOnline);
  void OnLobbyCreated(const net::LobbyState& lobby);
  void OnInviteSent(bool success, const std::string& targetUsername, const std::string& lobbyId);
  void OnInviteDeclined(const std::string& userId, const std::string& username);

  std::string _searchedUserId, _pendingInviteTargetUsername;
  std::string _inviteeOfNextLobby;  // who was chosen before there was a lobby
  bool _invitingFromLobby = false;
};

}  // namespace menu
