#include "menu/shell/scene/outgoing_invites.h"

#include "engine/text/rich_text.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/social_windows.h"
#include "net/lobby/lobby_channel.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/sound_manager.h"

namespace menu {
namespace {

using net::NetworkManager, ui::Loc;

void Send(void (net::LobbyChannel::*request)()) {
  (NetworkManager::Instance().lobby.*request)();
}

std::string WhyDisbanded(std::string_view reason) {
  if (reason == "organizerDisconnected") return Loc::T("code.mainmenucontroller.l_organisateur_s_est_deconnecte");
  if (reason == "inviteExpired") return Loc::T("code.mainmenucontroller.l_invitation_a_expire");
  if (reason == "kicked") return Loc::T("code.mainmenucontroller.vous_avez_ete_exclu_du_lobby");
  return Loc::T("code.mainmenucontroller.le_lobby_a_ete_dissous");
}

}  // namespace

void LobbyFollower::Created() {
  if (status) WhileAlive(status->entered, [this](MenuState) { RefreshPanel(); });
}

void LobbyFollower::ListenTo(net::LobbyChannel& lobbies) {
  WhileAlive(lobbies.OnLobbyUpdated, &LobbyFollower::Follow);
  WhileAlive(lobbies.OnLobbyRestored, [this, &lobbies](const net::LobbyState& lobby) {
    Follow(lobby);
    lobbies.LobbyMarkPresent();
  });
  WhileAlive(lobbies.OnLobbyStartPending, &LobbyFollower::OnLobbyStartPending);
  WhileAlive(lobbies.OnLobbyDisbanded, &LobbyFollower::OnLobbyDisbanded);
  WhileAlive(lobbies.OnMatchmaking,
             [this] { status->Say(Loc::T("code.mainmenucontroller.en_attente_d_un_adversaire")); });
}

void LobbyFollower::Follow(const net::LobbyState& lobby) {
  bool hasStoppedSearching = status->lobby && status->lobby->isSearching && !lobby.isSearching;
  status->lobby = lobby;
  status->SetState(MenuState::InLobby);
  if (hasStoppedSearching) ClearReadyIndicators();
  NavigateToLobbyPage();
}

void LobbyFollower::NavigateToLobbyPage() {
  MenuNavigator* navigator = MenuNavigator::Instance();
  if (navigator && status->State() != MenuState::Draft && !navigator->IsPageActive(lobbyPageName))
    navigator->OpenPageAsRoot(lobbyPageName);
}

void LobbyFollower::OnLobbyStartPending(const std::vector<std::string>& missing) {
  std::string names = base::Join(missing, ", ");
  if (missing.empty()) status->Say(Loc::T("code.mainmenucontroller.en_attente_que_l_autre_joueur_revienne_au"));
  else if (missing.size() == 1)
    status->Say(Loc::T("code.mainmenucontroller.en_attente_que_0_revienne_au_lobby", names));
  else status->Say(Loc::T("code.mainmenucontroller.en_attente_que_0_reviennent_au_lobby", names));
}

void LobbyFollower::OnLobbyDisbanded(const std::string& reason) {
  ui::SoundManager::Sfx(&ui::Sounds::lobbyDisbanded);
  status->lobby.reset();
  status->SetState(MenuState::Default);
  status->Warn(Loc::TOr("toast.title.lobby", "Lobby fermé"), WhyDisbanded(reason));
}

// --- the list of players ---

void LobbyFollower::RefreshPanel() {
  const net::LobbyState& lobby = net::OrEmpty(status->lobby);
  bool isShown = status->State() == MenuState::InLobby && lobby.gameMode == "TDMultiplayer" && lobby.isSearching;
  SetActive(lobbyPanel, isShown);
  if (!isShown) return;
  SetText(lobbyTitleText, Loc::T("ui.td_multiplayer"));
  SetText(lobbyPlayerCountText, base::Format("{0}/{1}", lobby.players.size(), lobby.maxPlayers));
  ClearReadyIndicators();
  for (const net::LobbyPlayerInfo& player : lobby.players) {
    if (player.isReady && player.userId == NetworkManager::Instance().UserId())
      SetText(readyButtonText, Loc::T("code.mainmenucontroller.pas_pret"));
    Object* row = playerListContainer ? Clone(playerRow, playerListContainer) : nullptr;
    if (!row) continue;
    row->SetActive(true);
    SetText(row->InChildren<Text>(), engine::EscapeRich(player.username) +
                                         (player.userId == lobby.hostUserId ? " ★" : "") +
                                         (player.isReady ? " <color=#66FF66>✓</color>" : ""));
    _playerEntries.emplace_back(row);
  }
}

void LobbyFollower::ClearReadyIndicators() {
  for (Ref<Object> row : std::exchange(_playerEntries, {})) Destroy(row);
  SetText(readyButtonText, Loc::T("code.mainmenucontroller.pret"));
}

void LobbyFollower::OnReadyClicked() { Send(&net::LobbyChannel::LobbyReady); }
void LobbyFollower::OnSearchPlayersClicked() { Send(&net::LobbyChannel::LobbySearch); }

void LobbyFollower::OnLeaveLobbyClicked() {
  Send(&net::LobbyChannel::LeaveLobby);
  status->lobby.reset();
  status->SetState(MenuState::Default);
}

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
  _searchedUserId.clear();
  _inviteeOfNextLobby.clear();
  if (state == MenuState::InvitePending)
    status->Say(Loc::T("code.mainmenucontroller.invitation_envoyee_a_0", _pendingInviteTargetUsername));
  if (state != MenuState::Search) return;
  SetText(searchResultText, {});
  SetActive(sendInviteButton, false);
  SetActive(gameModeToggle, !_invitingFromLobby);
}

void OutgoingInvites::OpenInviteForLobby(std::optional<Vec2> anchor) {
  _invitingFromLobby = true;
  if (SocialWindows::Get().TryShowInviteWindow(anchor)) return;
  status->SetState(MenuState::Search);
  if (anchor && friendInvitePanel) friendInvitePanel->transform().SetPosition(*anchor);
}

void OutgoingInvites::CloseInvitePanel() {
  SocialWindows::Get().HideInviteWindow();
  SetActive(friendInvitePanel, false);
}

// --- finding the player ---

void OutgoingInvites::BeginSearch(bool fromLobby) {
  _invitingFromLobby = fromLobby;
  status->SetState(MenuState::Search);
}

void OutgoingInvites::OnSearchClicked() {
  std::string name(searchInput ? base::Trim(searchInput->text) : "");
  if (name.empty()) return;
  SetText(searchResultText, Loc::T("code.mainmenucontroller.recherche"));
  SetActive(sendInviteButton, false);
  NetworkManager::Instance().friends.SearchPlayer(name);
}

void OutgoingInvites::OnSearchPlayerResult(bool found, const std::string& username, const std::string& userId,
                                           bool isOnline) {
  if (!IsActive(friendInvitePanel)) return;
  SetActive(sendInviteButton, found && isOnline);
  if (!found) return SetText(searchResultText, Loc::T("code.mainmenucontroller.joueur_introuvable"));
  _searchedUserId = userId;
  _pendingInviteTargetUsername = username;
  SetText(searchResultText, isOnline ? Loc::T("code.mainmenucontroller.0_est_en_ligne", username)
                                     : Loc::T("code.mainmenucontroller.0_est_hors_ligne", username));
}

void OutgoingInvites::OnCancelSearchClicked() {
  if (_invitingFromLobby && status->lobby) status->SetState(MenuState::InLobby);
  else if (status->lobby) lobbies->OnLeaveLobbyClicked();
  else status->SetState(MenuState::Default);
}

// --- inviting ---

void OutgoingInvites::OnSendInviteClicked() {
  NetworkManager& network = NetworkManager::Instance();
  if (_searchedUserId.empty()) return;
  if (_invitingFromLobby && status->lobby) return network.lobby.InviteToLobby(_searchedUserId);
  _inviteeOfNextLobby = _searchedUserId;
  network.lobby.CreateLobby(gameModeToggle && gameModeToggle->isChecked ? "TDMultiplayer" : "Duel", 45, false, false,
                            0);
}

void OutgoingInvites::OnLobbyCreated(const net::LobbyState& lobby) {
  status->lobby = lobby;
  std::string invitee = std::exchange(_inviteeOfNextLobby, {});
  if (!invitee.empty()) NetworkManager::Instance().lobby.InviteToLobby(invitee);
  status->SetState(invitee.empty() ? MenuState::InLobby : MenuState::InvitePending);
  lobbies->NavigateToLobbyPage();
}

void OutgoingInvites::OnInviteSent(bool success, const std::string& targetUsername, const std::string&) {
  if (!success) return SetText(searchResultText, Loc::T("code.mainmenucontroller.impossible_d_envoyer_l_invitation"));
  _pendingInviteTargetUsername = targetUsername;
  status->SetState(_invitingFromLobby ? MenuState::InLobby : MenuState::InvitePending);
}

void OutgoingInvites::OnInviteDeclined(const std::string&, const std::string& username) {
  std::string message = Loc::T("code.mainmenucontroller.0_a_decline_l_invitation", username);
  bool wasToasted = SocialWindows::Get().TryShowToast(
      {.title = username, .message = Loc::TOr("social.toast.declined", "a refusé ton invitation"), .isAlert = true});
  if (status->State() != MenuState::InLobby || !status->lobby) lobbies->OnLeaveLobbyClicked();
  if (wasToasted) status->Say(message);
  else status->Warn(Loc::TOr("toast.title.invite_declined", "Invitation refusée"), message);
}

}  // namespace menu
