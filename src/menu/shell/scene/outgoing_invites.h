#pragma once
// Inviting somebody to a lobby, with a plain search by name for where there is no invite window.

#include "engine/ui/input_field.h"
#include "menu/shell/scene/lobby_follower.h"

namespace net {
class NetworkManager;
}

namespace menu {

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
  void OnInviteDeclined(const std::string& userId, const std::string& username, bool hasExpired);

  std::string _searchedUserId, _pendingInviteTargetUsername;
  std::string _inviteeOfNextLobby;  // who was chosen before there was a lobby
  bool _invitingFromLobby = false;
};

}  // namespace menu
