// What the older friends panel does with one player: a friend who was picked, or somebody who was found.
#include "features/social/friends/friend_deeds.h"
#include "features/social/older/friends_panel.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"
#include "ui/loc/loc.h"

namespace features {

using net::FriendInfo, ui::Loc;
using Id = const std::string&;

// Friend buttons go through withFriend, which looks up _selectedUserId at the moment of the click.
// No FriendInfo pointer is kept, so a list that changed in the meantime does no harm: when the id
// is no longer found, the click does nothing.
void FriendsPanel::WireActions() {
  // The act is copied into the click handler, because the handler runs long after this function
  // has returned.
  auto withFriend = [this](Ref<Button> button, auto act) {
    WhenClicked(button, *this, [this, act] {
      if (const FriendInfo* one = _lists.Find(_selectedUserId)) act(*one);
    });
  };
  withFriend(inviteButton, [this](const FriendInfo& one) { Invite(one); });
  withFriend(spectateButton, [this](auto& one) { SetText(inviteFeedbackText, FriendDeeds::Spectate(one).text); });
  withFriend(removeFriendButton, [this](const FriendInfo& one) {
    SetText(removeConfirmText, Loc::T("code.friendspanel.retirer_0_de_tes_amis", one.username));
    SetActive(removeConfirmPopup, true);
  });
  withFriend(removeConfirmYesButton, [this](const FriendInfo& one) {
    FriendLists::Remove(one.userId);
    CloseActionPanel();
  });
  // The yes button gets this second handler besides the removal above, so the popup closes even
  // when the friend is no longer in the lists.
  for (Ref<Button> button : {removeConfirmYesButton, removeConfirmNoButton})
    WhenClicked(button, *this, [this] { SetActive(removeConfirmPopup, false); });
  WhenClicked(actionInfoOkButton, *this, [this] { SetActive(actionInfoPopup, false); });
  WhenClicked(searchAddButton, *this, &FriendsPanel::Search);
  WhenClicked(sendRequestButton, *this, &FriendsPanel::SendRequest);
}

void FriendsPanel::FollowActions(net::NetworkManager& network) {
  // Both a new lobby and a changed one can be the moment at which a waiting invitation goes out.
  // The panel hides only when SendWaiting reports true; other lobby changes leave it open.
  auto onLobbyState = [this](const net::LobbyState&) {
    if (_invitation.SendWaiting()) Hide();
  };
  WhileEnabled(network.lobby.OnLobbyCreated, onLobbyState);
  WhileEnabled(network.lobby.OnLobbyUpdated, onLobbyState);
  // Forgets the waiting invitation with its lobby, so that the next OnLobbyCreated does not set it
  // off.
  WhileEnabled(network.lobby.OnLobbyDisbanded, [this](Id) { _invitation.Forget(); });
  WhileEnabled(network.lobby.OnInviteSent, [this](bool success, Id username, Id) {
    SetText(inviteFeedbackText, FriendDeeds::InviteResult(success, username));
  });
  WhileEnabled(network.spectating.OnSpectateError,
               [this](const net::Text& reason) { SetText(inviteFeedbackText, FriendDeeds::SpectateRefusal(reason)); });
  WhileEnabled(network.friends.OnSearchPlayerResult, &FriendsPanel::OnSearchResult);
  WhileEnabled(network.friends.OnFriendRequestSent, &FriendsPanel::OnRequestSent);
}

// --- a friend ---

void FriendsPanel::Select(Id userId) {
  FriendInfo* one = _lists.Find(userId);
  // An unknown id closes the panel, and so does a second click on the friend who is already
  // selected: the row works as a switch.
  if (!one || userId == _selectedUserId) return CloseActionPanel();
  _selectedUserId = userId;
  if (chatPanel) chatPanel->Show(userId, one->username);
  // The action panel is shown inside the chat panel. CloseActionPanel hangs it back under this
  // object, so the two moves belong together.
  if (chatPanel && friendActionPanel) {
    friendActionPanel->SetParent(&chatPanel->object());
    friendActionPanel->SetActive(true);
    SetText(inviteFeedbackText, "");
  }
  SetActive(spectateButton, one->isInGame);
  // Here one points into _lists, so the flag is cleared in the list itself and the new rows lose
  // their dot. This stays the last step: rebuilding clears the row that was clicked, and userId
  // may refer to the id held by that row's click handler.
  if (std::exchange(one->hasUnread, false)) BuildFriendRows();
}

// Clearing the id also disarms the friend buttons, since their lookup then has nobody to find.
void FriendsPanel::CloseActionPanel() {
  _selectedUserId.clear();
  SetActive(friendActionPanel, false);
  if (friendActionPanel) friendActionPanel->SetParent(&object());
}

void FriendsPanel::Invite(const FriendInfo& one) {
  // An empty obstacle means that the friend can be invited; otherwise its text goes straight into
  // the popup.
  if (std::string obstacle = FriendDeeds::WhyNotInvite(one); !obstacle.empty()) {
    SetText(actionInfoText, obstacle);
    return SetActive(actionInfoPopup, true);
  }
  // Written before there is an answer; OnInviteSent later overwrites the same text with the real
  // result.
  SetText(inviteFeedbackText, Loc::T("code.friendspanel.invitation_envoyee"));
  _invitation.SendFromLobbyPage(one.userId);
}

// --- somebody new ---

void FriendsPanel::Search() {
  std::string name = SocialUi::Typed(addFriendInput);
  if (name.empty()) return;
  SetText(addFriendStatusText, Loc::T("code.friendspanel.recherche"));
  SetActive(sendRequestButton, false);
  // Drops the player found before, so SendRequest has no target until a new result arrives.
  _searchedUserId.clear();
  FriendLists::Search(name);
}

void FriendsPanel::OnSearchResult(bool found, Id username, Id userId, bool isOnline) {
  // The answer comes later, when the player may have moved on to another tab; it is then ignored.
  if (_currentTab != Tab::Add) return;
  bool isStranger = found && !_lists.Find(userId);
  SetActive(sendRequestButton, isStranger);
  if (!found) return SetText(addFriendStatusText, Loc::T("code.friendspanel.joueur_introuvable"));
  if (!isStranger) return SetText(addFriendStatusText, Loc::T("code.friendspanel.0_est_deja_votre_ami", username));
  // Reached only for a found player who is not in the lists, so SendRequest never gets the id of
  // somebody who is already there.
  _searchedUserId = userId;
  std::string presence = isOnline ? Loc::T("code.friendspanel.en_ligne_2") : Loc::T("code.friendspanel.hors_ligne_2");
  SetText(addFriendStatusText, username + " (" + presence + ")");
}

void FriendsPanel::SendRequest() {
  if (_searchedUserId.empty()) return;
  FriendLists::Request(_searchedUserId);
  SetText(addFriendStatusText, Loc::T("code.friendspanel.envoi_de_la_demande"));
  // Blocks a second click while the request is under way; OnRequestSent unlocks the button on
  // success and on failure alike.
  SetInteractable(sendRequestButton, false);
}

void FriendsPanel::OnRequestSent(bool success, Id, Id username, Id error) {
  SetInteractable(sendRequestButton, true);
  SetText(addFriendStatusText, success ? Loc::T("code.friendspanel.demande_envoyee_a_0", username) : error);
  if (!success) return;
  SetActive(sendRequestButton, false);
  FriendLists::AskAnew();
}

}  // namespace features
