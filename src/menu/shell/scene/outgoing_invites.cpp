/*
 * Leads an invitation from the search for a player to the answer. If the player has a lobby to
 * invite from, the request goes out at once; otherwise the invitee is remembered, a lobby is
 * created and the invitation follows when the server reports it. Each step ends in a state of
 * MenuStatus, and Enter sets up the panel for that state. Enter also forgets the player found and
 * the invitee, so whatever is still needed of them must be taken out before a state is set.
 */
#include "menu/shell/scene/outgoing_invites.h"

#include "menu/shell/social_windows.h"
#include "net/lobby/lobby_channel.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace menu {

using net::NetworkManager, ui::Loc;

void OutgoingInvites::Created() {
  if (status) WhileAlive(status->entered, &OutgoingInvites::Enter);
}

void OutgoingInvites::ListenTo(NetworkManager& network) {
  WhileAlive(network.friends.OnSearchPlayerResult, &OutgoingInvites::OnSearchPlayerResult);
  WhileAlive(network.lobby.OnLobbyCreated, &OutgoingInvites::OnLobbyCreated);
  WhileAlive(network.lobby.OnInviteSent, &OutgoingInvites::OnInviteSent);
  WhileAlive(network.lobby.OnInviteDeclined, &OutgoingInvites::OnInviteDeclined);
}

void OutgoingInvites::Enter(MenuState state) {
  SetActive(friendInvitePanel, state == MenuState::Search);
  // Cleared on every state entered, so an id from an earlier search can't be invited later by
  // mistake.
  _searchedUserId.clear();
  _inviteeOfNextLobby.clear();
  // The name is copied into the line, so a later search doesn't change what it says.
  if (state == MenuState::InvitePending)
    status->Say([name = _pendingInviteTargetUsername] {
      return Loc::T("code.mainmenucontroller.invitation_envoyee_a_0", name);
    });
  if (state != MenuState::Search) return;
  SetText(searchResultText, {});
  SetActive(sendInviteButton, false);
  // The mode can be chosen only for a lobby that is still to be created; an existing one has its
  // own.
  SetActive(gameModeToggle, !_invitingFromLobby);
}

void OutgoingInvites::OpenInviteForLobby(std::optional<Vec2> anchor) {
  // Set before either window opens, because Enter reads it for the mode switch and later steps
  // read it too.
  _invitingFromLobby = true;
  // The social window comes first. Only if it can't be shown does the menu's own panel open.
  if (SocialWindows::Get().TryShowInviteWindow(anchor)) return;
  status->SetState(MenuState::Search);
  // Placed after the state was set, as that is what shows the panel.
  if (anchor && friendInvitePanel) friendInvitePanel->transform().SetPosition(*anchor);
}

void OutgoingInvites::CloseInvitePanel() {
  SocialWindows::Get().HideInviteWindow();
  SetActive(friendInvitePanel, false);
}

// --- finding the player ---

void OutgoingInvites::BeginSearch(bool fromLobby) {
  // Set first, since Enter runs within SetState and reads it.
  _invitingFromLobby = fromLobby;
  status->SetState(MenuState::Search);
}

void OutgoingInvites::OnSearchClicked() {
  std::string name(searchInput ? base::Trim(searchInput->text) : "");
  // A name of nothing but spaces is trimmed to an empty one and isn't searched for.
  if (name.empty()) return;
  SetText(searchResultText, Loc::T("code.mainmenucontroller.recherche"));
  // Hidden until the answer comes, so the player of the last search can't be invited meanwhile.
  SetActive(sendInviteButton, false);
  NetworkManager::Instance().friends.SearchPlayer(name);
}

void OutgoingInvites::OnSearchPlayerResult(bool found, const std::string& username, const std::string& userId,
                                           bool isOnline) {
  // An answer that arrives after the panel was closed is dropped.
  if (!IsActive(friendInvitePanel)) return;
  // A player who is offline is named in the result but can't be invited from here.
  SetActive(sendInviteButton, found && isOnline);
  if (!found) return SetText(searchResultText, Loc::T("code.mainmenucontroller.joueur_introuvable"));
  _searchedUserId = userId;
  _pendingInviteTargetUsername = username;
  SetText(searchResultText, isOnline ? Loc::T("code.mainmenucontroller.0_est_en_ligne", username)
                                     : Loc::T("code.mainmenucontroller.0_est_hors_ligne", username));
}

void OutgoingInvites::OnCancelSearchClicked() {
  // Back to the lobby if the search began there. With a lobby but a search from elsewhere, the
  // lobby is left, and the state changes when the server answers. Without one, the menu returns to
  // Default.
  if (_invitingFromLobby && status->lobby) status->SetState(MenuState::InLobby);
  else if (status->lobby) lobbies->OnLeaveLobbyClicked();
  else status->SetState(MenuState::Default);
}

// --- inviting ---

void OutgoingInvites::OnSendInviteClicked() {
  NetworkManager& network = NetworkManager::Instance();
  if (_searchedUserId.empty()) return;
  // The lobby is there already, so nothing has to wait for it to be created.
  if (_invitingFromLobby && status->lobby) return network.lobby.InviteToLobby(_searchedUserId);
  // Kept for OnLobbyCreated, as there is no lobby to invite to before the server has reported it.
  _inviteeOfNextLobby = _searchedUserId;
  network.lobby.CreateLobby(gameModeToggle && gameModeToggle->isChecked ? "TDMultiplayer" : "Duel", 45, false, false,
                            0);
}

void OutgoingInvites::OnLobbyCreated(const net::LobbyState& lobby) {
  status->lobby = lobby;
  // Taken out before SetState, where Enter would clear it. Left empty, it means that the lobby was
  // created without an invitation, and the state becomes InLobby.
  std::string invitee = std::exchange(_inviteeOfNextLobby, {});
  if (!invitee.empty()) NetworkManager::Instance().lobby.InviteToLobby(invitee);
  status->SetState(invitee.empty() ? MenuState::InLobby : MenuState::InvitePending);
  lobbies->NavigateToLobbyPage();
}

void OutgoingInvites::OnInviteSent(bool success, const std::string& targetUsername, const std::string&) {
  // The state stays as it is, so the search can be tried again with the same player.
  if (!success) return SetText(searchResultText, Loc::T("code.mainmenucontroller.impossible_d_envoyer_l_invitation"));
  // Stored before the state is set, because Enter puts this name into the line.
  _pendingInviteTargetUsername = targetUsername;
  status->SetState(_invitingFromLobby ? MenuState::InLobby : MenuState::InvitePending);
}

void OutgoingInvites::OnInviteDeclined(const std::string&, const std::string& username, bool hasExpired) {
  std::string expired = Loc::T("code.mainmenucontroller.l_invitation_a_expire");
  std::string message = hasExpired ? expired : Loc::T("code.mainmenucontroller.0_a_decline_l_invitation", username);
  bool wasToasted = SocialWindows::Get().TryShowToast(
      {.title = username,
       .message = hasExpired ? expired : Loc::TOr("social.toast.declined", "a refusé ton invitation"),
       .isAlert = true});
  // Set before any message, since entering another state, or Default again, clears the line.
  status->SetState(status->lobby ? MenuState::InLobby : MenuState::Default);
  // Without a social toast the warning brings its own. If there was one, the line repeats it just
  // on the lobby's page.
  if (!wasToasted) status->Warn(Loc::TOr("toast.title.invite_declined", "Invitation refusée"), message);
  else if (lobbies->IsPageOpen()) status->Say([message] { return message; });
}

}  // namespace menu
